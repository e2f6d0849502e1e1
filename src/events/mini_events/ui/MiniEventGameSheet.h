#pragma once
#include "app/ui/BaseSheet.h"
#include "app/ui/WindowData.h"
#include "core/types/Events.h"
#include "core/types/Tracking.h"
#include "core/types/Tutorials.h"
#include "ui/common/PendingPrize.h"

namespace engine {
class Button;
}

namespace Runtime {

class MiniEventGameMilestoneContainer;
class PlayerMiniGameEventOperationBase;
class ResourceItemControl;

/// Base of the game of a board event (`mini-event-game`): start coins, the milestones and the info button. It chooses
/// the season's track, announces the progress whenever points are granted, and names the track for the lesson.
class MiniEventGameSheet : public BaseSheet<EmptySheetData> {
public:
    Runtime::EventId EventId() const { return _eventId; }
    PlayerMiniGameEventOperationBase& MiniGameEventOperation() const;

    /// Pays a turn that is still being shown: the player leaves, or the season ends and with it what the turn earns.
    void SettleEarly() { _prize.SettleEarly(); }
    void onFocus(bool hasFocus) override;
    void onQuit() override { SettleEarly(); }
    static void describe(engine::Fields<MiniEventGameSheet>& f);

protected:
    MiniEventGameSheet(Runtime::EventId eventId, TutorialId lesson, TutorialKey milestonesKey)
        : _eventId(eventId), _lesson(lesson), _milestonesKey(milestonesKey) {}

    virtual engine::Task<> BaseInitializeAfterInit() = 0;
    virtual void ClaimStartReward();
    virtual void UpdateUIStart();
    /// Who lacks them is told so and sent to the packs.
    bool TryPayCoins(int coins, ResourceSpendSourceType source, const std::string& sourceId = "");

    PendingPrize _prize;  ///< settled early by this base
    engine::Ref<engine::Object> _claimRewardGameObject, _claimStartRewardGameObject;
    engine::Ref<engine::Object> _congratsParticleSystem;  ///< plays with ShowAgain
    engine::Ref<MiniEventGameMilestoneContainer> _milestoneContainer;

private:
    engine::Task<> BaseInitialize(engine::Ref<EmptySheetData> data) final;
    engine::Task<> LeadToPacks();

    engine::Ref<engine::Button> _infoButton, _claimStartRewardButton;
    engine::Ref<ResourceItemControl> _startReward;
    Runtime::EventId _eventId;
    TutorialId _lesson;
    TutorialKey _milestonesKey;
};

}  // namespace Runtime
