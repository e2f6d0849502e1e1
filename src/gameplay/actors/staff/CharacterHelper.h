/*
 * Declares the invited helper and the data that it starts from. The helper is a worker, a listener
 * of the invitation timer and a clickable object at once. Two flags carry its state between these
 * roles: one lets it work, the other lets it be clicked.
 */
#pragma once
#include <map>

#include "app/world/IClickable.h"
#include "core/tables/world/DefaultConfig.h"
#include "gameplay/actors/staff/Staff.h"
#include "gameplay/timers/world/StageTimers.h"

namespace engine {
class BoxCollider;
}

namespace Runtime {

// Holds its own copy of the config row and of the costume levels, so it doesn't depend on how long
// the caller keeps them.
struct HelperCharacterData : CharacterData {
    HelperCharacterData(WorkerRole role, engine::Ref<BaseCharacter> characterMain,
                        const DefaultConfigItem& defaultConfig, std::map<int, int> equipmentItems, float highOffset)
        : CharacterData(highOffset),
          role(std::move(role)),
          defaultConfig(defaultConfig),
          characterMain(std::move(characterMain)),
          equipmentItems(std::move(equipmentItems)) {}

    WorkerRole role;
    DefaultConfigItem defaultConfig;
    engine::Ref<BaseCharacter> characterMain;
    // The key is the costume's id.
    std::map<int, int> equipmentItems;  ///< levels of its costumes
};

/// Another survivor whom the player invited for some time.
class CharacterHelper : public RoleWorker, public IInviteHelperUI, public IClickable {
public:
    static constexpr int SKIN = 1;

    engine::Ref<BaseCharacter> Main() const override { return _main; }
    // One fixed id for whichever survivor is invited; it must differ from 0 of the main character
    // and 20000 of the extra worker.
    int Id() const override { return 10000; }
    engine::Task<> Initialize(engine::Ref<CharacterData> characterData) override;
    void DeInitialize() override;
    // Asks for a running invitation on top of what each character needs.
    bool IsAvailable() const override;
    bool IsActive() const { return _isInTime; }  ///< the invitation runs

    // Nothing to do here: the SetupInviteHelper calls below already switch the work on and off.
    void EnableInviteHelper() override {}
    void DisableInviteHelper() override {}
    void SetupInviteHelperWhenAvailableToInvite() override;
    void SetupInviteHelperWhenWaitingToAvailable() override;
    void SetupInviteHelperWhenInInviteDuration() override;
    void SetupInviteHelperWhenInExtendDuration() override;
    void SetupInviteHelperWhenInAskForExtendDuration() override;
    void UpdateCurrentInviteHelperTimeRemain(double, bool, bool, bool, bool) override {}

    bool IgnoreWhenClickThroughUI() const override { return false; }
    bool ShouldGetParent() const override { return false; }
    // True only while the helper waits for an answer about the extension.
    bool IsBeforeClosedPanels() const override { return _canClick; }
    void Click() override;
    void UnClick(bool) override {}

    static void describe(engine::Fields<CharacterHelper>& f);

private:
    void BuffStatByEquipment(int costumeId, int level);
    void Work();   ///< and quicken the main character
    void Leave();  ///< off the stage
    void StopWork();
    void ShowWarning(bool shown);

    engine::Ref<engine::BoxCollider> _collider;
    engine::Ref<engine::Object> _warning, _warningAura;
    // Null until Initialize has run.
    engine::Ref<BaseCharacter> _main;
    // Set by Work and cleared by StopWork.
    bool _isInTime = false;
    // Never true together with _isInTime: Work clears it, and the asking state sets it after
    // StopWork.
    bool _canClick = false;
};

}  // namespace Runtime
