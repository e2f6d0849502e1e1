#pragma once
#include "engine/scene/Component.h"

namespace Runtime {
class CharacterUI;
}

namespace Runtime::Looting {

class LootCrate : public engine::Component {
public:
    FIELDS(LootCrate)
};

/// Fills over the hero's head while a crate is opened.
class CrateLootingTimeBar : public engine::Component {
public:
    void UpdateProgress(float ratio);
    void SetVisibility(bool isVisible);

    static void describe(engine::Fields<CrateLootingTimeBar>& f);

private:
    engine::Ref<CharacterUI> _healthBarUI;
};

/// Stands where a boss fell, and goes by with the road.
class TombStone : public engine::Component {
public:
    float duration = 1;
    bool notDead = false;  ///< it doesn't go by itself

    void InvokeReturnPool();
    void onEnable() override;

    FIELDS(TombStone, duration, notDead)
};

/// Stands until the arena is left.
class PVPTombStone : public engine::Component {
public:
    FIELDS(PVPTombStone)
};

}  // namespace Runtime::Looting
