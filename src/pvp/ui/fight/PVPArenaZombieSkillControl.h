#pragma once
#include "engine/tween/Tween.h"
#include "pvp/ui/ArenaWindow.h"
#include "ui/rewards/FlyIconTarget.h"

namespace Runtime {

/// Shows a zombie's lasting skill and counts its turns down. It serves one skill in a fight.
class PVPArenaZombieSkillControl : public BaseWidget, public IBaseFlyIconTriggered {
public:
    void Init();
    bool IsSelected() const { return _zombiePosition >= 0; }
    /// Keeps it free for the icon that is on its way. The fighters know effects by the zombie's position on its side.
    void SetSelected(int zombiePosition);

    bool Receives(FlyIconType) const override { return false; }  // only the icon that is sent to it
    engine::vec3 Position() const override { return _content->position(); }
    void ToggleContainer(bool) override {}
    void Triggered(Ref<FlyIconTriggeredData> data) override;

    static void describe(engine::Fields<PVPArenaZombieSkillControl>& f);

private:
    std::optional<int> TurnsLeft() const;  ///< none while the fighters don't tell
    void OnEffectUpdated();
    Task<> UpdateTextTurnNumber(int turnNumber);
    Task<> PlayVfxDisappear();
    void Punch();

    Ref<Object> _content, _textContainer, _vfxDisappear;
    Ref<Image> _imageIcon;
    Ref<Text> _textTurn;

    const LootingZombieConfigItem* _shownSkill = nullptr;
    int _zombiePosition = -1, _turns = 0;
    bool _isPlayer = false;
    LoadedIcon _icon;
    engine::Tween _tween;
};

}  // namespace Runtime
