// Upgrades, the way to the next stage, the boost, and the film at the stage's end.
#include "app/ui/VideoPlayerManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/RowMessages.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageUpgradeSale.h"
#include "gameplay/stalls/Stall.h"
#include "tutorial/lessons/Lesson.h"

namespace Runtime::Lesson {
namespace {

/// In the table's order; 0 for none.
int64_t FirstPayableUpgrade() {
    // The first upgrade that the sale does not refuse is taken, without comparing prices. If 4 is
    // refused while 7 and 9 can be paid, the answer is 7. The 0 below works as "none" only while
    // no upgrade has that id.
    for (const StageUpgradeConfigItem& upgrade : Get<GameplayManager>().UpgradeConfigItems())
        if (StageUpgradeSale::WhyNot(upgrade) == Refusal::None) return upgrade.upgradeId;
    return 0;
}

bool CanPayAnUpgrade() { return FirstPayableUpgrade() != 0; }

// Keeps its own copy of the level and reads the stall at every call, so it can be built at setup
// and turn true later. Without a stall the level counts as 0, which fails any positive limit.
Condition FirstStallAt(int level) {
    return [level] { return FirstStallLevel() >= level; };
}

/// Who has come so far needs the first hands no more.
Task<> RetireFirstHints(engine::Token) {
    // A save follows only where the call reports true, so a hint that yields false costs no write.
    // Both hints are tried in any case.
    for (const auto hint : {TutorialSoftId::INTRODUCE_UPGRADE_MAP1_AGAIN, TutorialSoftId::OPEN_NEW_BOX_CHARACTER})
        if (Player().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(hint)) Player().Save(false, false);
    // There is no co_await here, so this is a plain function: the loop has run by the time the
    // caller gets the task, even before it is awaited.
    return {};
}

// Joins both preparations in one task, since a gate takes a single prepare. The hints are retired
// first, before any wait for windows.
Task<> RetireHintsAndCloseWindows(engine::Token token) {
    co_await RetireFirstHints(token);
    co_await CloseAllWindows(token);
}

// Plays the film, waits for its end and then puts the player away. The three steps must keep this
// order, for the screen stays taken until DisableVideo.
Task<> PlayEndOfMapFilm(engine::Token token) {
    VideoPlayerManager& films = Get<VideoPlayerManager>();
    // An empty callback: the end of the film is awaited below instead of being reported through
    // it.
    const std::function<void()> nothingMore;
    co_await films.LoadAndPlayVideoAsync(false, nothingMore);
    // The lesson's token is tested inside the condition, so cancelling merely ends the wait and
    // DisableVideo still runs. The token handed to the wait itself is the manager's own.
    co_await engine::waitUntil([&] { return films.VideoFinished() || token.isCancelled(); }, films.destroyToken());
    co_await films.DisableVideo();
}

// Shows the upgrade button and then the first upgrade that can be paid. One upgrade bought by the
// player makes it needless.
struct TutorialStep_UnlockUpgrade : TutorialStepController {
    bool IsNeedless() const override {
        return IsPastStage(1) || Player().PlayerWorldOperation->GetUpgrades().size() > 0;
    }

    void SetupTutorial() override {
        // Both steps ask for a payable upgrade on their own, since the money may be spent between
        // them. This one is passed over when the list is on top already.
        Add(Focus{.gate = {.when = CanPayAnUpgrade,
                           .showsWhileWaiting = true,
                           .skipIf = OnTop(ModalIds::UPGRADES),
                           .over = {ModalIds::UPGRADES},
                           .interrupts = true},
                  .control = TutorialKey::HOME_UPGRADE_BUTTON,
                  .border = {15, 15},
                  .hand = Hand::Down,
                  .handShift = -20});
        // Button and panel take the same function, so hand and frame meet on the same upgrade. The
        // step's end is the data message about the changed upgrade, not the tap.
        Add(Focus{.gate = {.when = CanPayAnUpgrade, .showsWhileWaiting = true, .in = ModalIds::UPGRADES},
                  .control = {TutorialKey::UNLOCK_UPGRADE_BUTTON, FirstPayableUpgrade},
                  .framed = {TutorialKey::UPGRADE_INFO_PANEL, FirstPayableUpgrade},
                  .offset = {0, -5},
                  .endsOn = Message<UpdatedUpgradeMessage>(DataScope{})});
    }
};
LESSON(UNLOCK_UPGRADE, TutorialStep_UnlockUpgrade);

// Explains the renovation panel once the first stall has reached the set level, in two talks with
// a tap after each.
struct TutorialStep_IntroduceNextMap : TutorialStepController {
    bool IsNeedless() const override {
        constexpr int LAST_LEVEL_THAT_NEEDS_IT = 24;
        // Any stall counts here, not just the first: at level 24 the lesson is still wanted, at 25
        // it is needless. IsTooLate, by contrast, looks at the first stall alone.
        for (const auto& [id, stall] : Player().PlayerWorldOperation->Stalls())
            if (stall->Level > LAST_LEVEL_THAT_NEEDS_IT) return true;
        return IsPastStage(1);
    }
    bool IsTooLate() const override { return IsFirstStallAtItsTop(); }

    void SetupTutorial() override {
        // One gate copied into both steps that take place in CURRENT_WORLD, so they cannot drift
        // apart.
        const Gate inTheList{.in = ModalIds::CURRENT_WORLD};
        Add(Talk{.gate = {.when = FirstStallAt(TutorialConstants::LEVEL_STALL_INTRODUCE_NEXT_WORLD_BUTTON),
                          .prepare = RetireHintsAndCloseWindows},
                 .lines = {First("unlock_map_renovation_1")},
                 .characters = 1});
        Add(Focus{.control = TutorialKey::HOME_NEXT_MAP_BUTTON, .border = {15, 15}});
        Add(Talk{.gate = inTheList, .lines = {First("unlock_map_renovation_2")}, .characters = 1});
        Add(Focus{.gate = inTheList, .control = TutorialKey::RENOVATE_PANEL, .looksFor = 1.5f});
    }
};
LESSON(INTRODUCE_NEXT_MAP, TutorialStep_IntroduceNextMap);

struct TutorialStep_IntroduceBoostAds : TutorialStepController {
    // HasBoosted stands in this test and in the next, so whichever of them is asked, a player
    // whose free boost is gone is not led to the button.
    bool IsNeedless() const override { return IsPastStage(1) || HasBoosted(); }
    bool IsTooLate() const override { return IsFirstStallAtItsTop() || HasBoosted(); }

    /// Only the first boost is a present: the next tap starts an ad.
    static bool HasBoosted() {
        return Player().PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::INTRODUCE_BOOST_ADS);
    }

    void SetupTutorial() override {
        // Only the hints are retired here; unlike the next-map lesson, this one leaves open
        // windows alone.
        Add(Talk{.gate = {.when = FirstStallAt(TutorialConstants::BOOST_ADS_UNLOCK_STALL_LEVEL),
                          .prepare = RetireFirstHints},
                 .lines = {First("convo_unlock_x2_char1_1"), Second("convo_unlock_x2_char2_1")},
                 .firstCharacterId = 100,
                 .secondCharacterId = 1});
        Add(Focus{.control = TutorialKey::HOME_BOOST_ADS_BUTTON,
                  .border = {6, 20},
                  .offset = {0, -14},  // with the minutes below it
                  .hand = Hand::Down});
    }
};
LESSON(INTRODUCE_BOOST_ADS, TutorialStep_IntroduceBoostAds);

/// The change of stage waits for its record.
struct TutorialStep_EndmapVideo : TutorialStepController {
    // Reports the lesson as complete on every stage but the first, as the film belongs to the end
    // of that one.
    bool CheckConditionAndAutoComplete() override { return !Get<GameplayManager>().IsFirstStage(); }

    void SetupTutorial() override {
        // Must stand before the film: the wait holds the lesson until the game asks for the
        // end-of-map scene.
        Add(Wait{.on = Message<ShouldPresentEndMapTutMessage>(GameplayScope{})});
        Add(Act{.work = PlayEndOfMapFilm, .blocks = false});  // it has a button to skip it
    }
};
LESSON(MAP1_END_MAP_CUTSCENE, TutorialStep_EndmapVideo);

}  // namespace
}  // namespace Runtime::Lesson
