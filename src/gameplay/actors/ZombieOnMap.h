#pragma once
#include "app/world/IClickable.h"
#include "core/resources/ResourceData.h"
#include "gameplay/actors/guests/Guest.h"

namespace Runtime {

class CharacterHUD;
class ZombieOnMapPath;

struct ZombieOnMapData : GuestData {
    ZombieOnMapData(bool cantClick, float defaultMoveSpeed, engine::Ref<ZombieOnMapPath> path, ResourceData reward,
                    float highOffset);
    ~ZombieOnMapData() override;

    ResourceData clickResourceData;  ///< what its end pays
    engine::Ref<ZombieOnMapPath> path;
    bool cantClick;
};

/// Roams its field until guests' food or the player's taps have hit it often enough.
class ZombieOnMap : public Guest, public IClickable {
public:
    Runtime::CharacterType CharacterType() const override { return Runtime::CharacterType::ZombieOnMap; }
    engine::Task<> Initialize(engine::Ref<CharacterData> characterData) override;

    const engine::Ref<ZombieOnMapPath>& Path() const { return path; }
    float CurrentHealth() const { return currentHealth; }
    /// `active`: by the player's own tap.
    void MinusHealth(float value, bool active);
    void SetToIdle();
    void SetToWalk();

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    void Click() override;
    void UnClick(bool) override {}

    static void describe(engine::Fields<ZombieOnMap>& f);

protected:
    void SetUpGuestData(const engine::Ref<Runtime::GuestData>& guestData) override;
    engine::Task<> SetupStates() override;

private:
    /// Its `prize` is read at its death: by the time the effect is there, it may live again.
    engine::Task<> SpawnEffect(engine::vec3 position, ResourceData prize, bool active);

    int maxHealth = 3;  ///< hits
    engine::Ref<CharacterHUD> characterHUD;
    engine::Ref<ZombieOnMapPath> path;
    ResourceData reward;
    float currentHealth = 0;
    bool cantClick = false;
};

}  // namespace Runtime
