/*
 * Takes the player from one stage to another behind a covered screen. ChangeStage checks the
 * request and hands it to SwapStage, which settles rewards, records the new stage, covers the
 * screen, tears the old map down and has the next one prepared; ChangeStage then uncovers it and
 * announces the result. Progress is recorded before the long waits, so a break in the middle does
 * not lose it. The choice of music and the effect of a newly bought upgrade are handled here as
 * well.
 */
#include <array>

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/util/Constants.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/features/PlayerOnboardEventOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/number/Random.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageQuestRewards.h"
#include "gameplay/upgrades/UpgradeFactory.h"
#include "ui/home/road/TransitionActivities.h"
#include "ui/home/road/WorldActivitiesData.h"

namespace Runtime {
namespace {

using engine::Ref;
using engine::Task;

/// Also one that opened by itself just as the player went on.
Task<> HideAllWindows(engine::Token session) {
    co_await UIManager::Idle(session);
    co_await WorldMessenger::PublishAsync(UIScope{}, HideAllModalMessage{false, 0});
}

/// A season that was made for this player wipes the event's purse when it begins: before he gains anything there.
void BeginOwnSeasons() {
    SaveLoadManager& save = Get<SaveLoadManager>();
    save.LoadTournamentEvent();
    save.LoadZombieHuntEvent();
    engine::run(save.PlayerZombieHuntEventOperation->InitQuests());
}

const char* MusicOf(int worldId, int stageId) {
    using Music = MusicIds;
    if (worldId == 2) return Music::BACKGROUND_W2;
    if (worldId == 4) return Music::BACKGROUND_W4;
    // The draw is made anew on each call, so the same stage can start with a different track next
    // time.
    if (worldId != 1) return engine::Random::range(0, 2) == 0 ? Music::BACKGROUND_W1_1 : Music::BACKGROUND_W1_2;
    switch (stageId) {
        case 2:
        case 5:
            return Music::BACKGROUND_W1_2;
        case 3:
            return Music::BACKGROUND_W1_3;
        case 4:
            return Music::BACKGROUND_W1_4;
        case 6:
            return Music::BACKGROUND_W1_5;
        default:
            return Music::BACKGROUND_W1_1;
    }
}

/// Empty: silence.
const char* MusicOf(const PlayerEventOfferOperation& event) {
    using Music = MusicIds;
    constexpr std::array tracks{Music::BACKGROUND_EVENT_1, Music::BACKGROUND_EVENT_2, Music::BACKGROUND_EVENT_3,
                                Music::BACKGROUND_EVENT_4};
    const int look = event.VisualId();
    // Looks count from 1 and the array from 0: look 3 plays tracks[2]. A look outside the array,
    // such as 0 or 9, falls back to the second track.
    if (look != 5) return look >= 1 && look <= int(tracks.size()) ? tracks[look - 1] : Music::BACKGROUND_EVENT_2;

    // This one's music grows with each stall that opens.
    constexpr std::array parts{Music::BACKGROUND_EVENT_5_1, Music::BACKGROUND_EVENT_5_2, Music::BACKGROUND_EVENT_5_3,
                               Music::BACKGROUND_EVENT_5_4, Music::BACKGROUND_EVENT_5_5};
    // The highest id among the open stalls counts, not their number: with stalls 1 and 4 open,
    // part 4 plays. With none open, last stays 0 and the result is silence.
    int last = 0;
    if (const auto stalls = event.Stalls())
        for (const auto& [id, stall] : stalls)
            if (stall->Level > 0) last = std::max(last, stall->StallId);
    return last >= 1 && last <= int(parts.size()) ? parts[last - 1] : "";
}

/// The world of the event that is entered or left; 0 when the change has nothing to do with one.
int EventWorldOf(const ChangeStageMessage& message) {
    // The destination is tried first, then the world being left, so a return from an event to
    // world 1 still yields the event's world.
    for (const int worldId : {message.WorldId, message.CurrentWorldId})
        if (ConstanstExtensions::IsWorldEventId(worldId)) return worldId;
    return 0;
}

Task<> Uncover(const ChangeStageMessage& message) {
    // Must pick the same activity as CoverScreen, or the cover would stay up; both therefore
    // decide by EventWorldOf.
    const bool isEvent = EventWorldOf(message) != 0;
    return WorldMessenger::PublishAsync(
        UIScope{}, HideActivityMessage(isEvent ? ActivityIds::TRANSITION_TO_EVENT : ActivityIds::NEXT_STAGE, isEvent));
}

}  // namespace

void GameplayManager::PlayMusic() {
    switch (Get<UIManager>().CurrentGameSceneType) {
        case GameSceneType::LootingGame:
        case GameSceneType::PVPArenaGame:
        case GameSceneType::PVPArenaBattle:
        case GameSceneType::ReceiveStageRewards:
            return;  // they have music of their own
        default:
            break;
    }
    Get<AudioManager>().PlayMusic(IsInEventOffer() ? MusicOf(*Get<SaveLoadManager>().PlayerEventOfferOperation)
                                                   : MusicOf(CurrentWorldId(), CurrentStageId()));
}

void GameplayManager::OnUpgradeBought(const StageUpgradeConfigItem& upgrade) {
    // Asks IsCompletedUpgrade, so the purchase has to be recorded before this method is called.
    UpdateStageRider();
    if (const auto effect = UpgradeFactory::TryGetUpgrade(upgrade.upgradeType))
        effect->Execute(upgrade.target, upgrade.buffValue, false, upgrade.upgradeId);
}

Task<> GameplayManager::ChangeStage(ChangeStageMessage message) {
    if (message.WorldId >= Constants::WORLD_EVENT_ID && !IsHeldWorldEvent(message.WorldId)) {
        engine::log::error("no running event has the world " + std::to_string(message.WorldId));
        co_return;
    }
    // The destructor clears the flag on each way out, including a cancellation thrown from a wait.
    // As part of the coroutine's frame it lives until the uncovering is over.
    struct Changing {
        explicit Changing(bool& flag) : flag(flag) { flag = true; }
        ~Changing() { flag = false; }
        bool& flag;
    } const changing(_isChangingStage);
    // The manager's own token, not the stage's: this change tears the stage down itself and would
    // otherwise cancel its own work.
    const engine::Token session = _lifeTime.token();
    bool isNew = false;
    try {
        isNew = co_await SwapStage(message, session);
    } catch (const engine::Cancelled&) {
        // A reload builds a stage of its own, and must not stay hidden.
        if (session.isCancelled() && !destroyToken().isCancelled()) run(Uncover(message));
        throw;
    }
    co_await Uncover(message);
    session.throwIfCancelled();
    WorldMessenger::Publish(GameplayScope{}, FinishedPrepareStageTransitionMessage{});
    Get<AudioManager>().StopMusic();
    run(Get<AudioManager>().PlaySfx(SoundIds::END_TRANSITION));
    // A new stage is started by the window that greets the player.
    if (!isNew) WorldMessenger::Publish(GameplayScope{}, StartStageMessage{});
}

/// Covers the screen and builds the other stage behind it. Answers whether that one begins afresh.
Task<bool> GameplayManager::SwapStage(ChangeStageMessage message, engine::Token session) {
    // Read now, because RecordNewStage moves the player on, and the checks below need the stage he
    // is leaving.
    const int previousStageId = CurrentStageId();
    const int previousWorldId = CurrentWorldId();
    const bool entersEvent = ConstanstExtensions::IsWorldEventId(message.WorldId);
    // True when an event is entered or left. Going from world 1 to world 2 does not count, as
    // neither is an event.
    const bool crossesWorlds = entersEvent != IsInEventWorld();
    ResourceRows rewards;
    if (message.ShouldApplyStartData) {
        for (const StageInfo& stage : _currentStagesInWorldConfig)
            if (stage.stageId == previousStageId && !crossesWorlds) rewards = stage.completeRewards;
        // Quest rewards are claimed before RecordNewStage saves, and before the stage's quests are
        // cleared further down; after that there would be nothing left to claim.
        if (!entersEvent && !crossesWorlds)
            rewards = ResourceDataExtenstions::MergeRewards({rewards, StageQuestRewards::ClaimAll()});
        RecordNewStage(message);
    }

    if (message.ChangeWorld && !EventWorldOf(message))
        Get<QuestManager>().UpdateQuests(QuestType::UnlockNewWorld, 0, 1);

    const bool leavesFirstStage = previousWorldId == 1 && previousStageId == 1;
    const bool isChased = previousWorldId == 1 && previousStageId == 2;
    co_await CoverScreen(message, leavesFirstStage, isChased, session);
    session.throwIfCancelled();
    // Waits for the cover, so that the player does not see the map vanish.
    DeInitializeCurrentMap(true, false);
    Get<QuestManager>().ClearQuestsInGroup(QuestGroupType::StageQuests);
    Get<QuestManager>().ClearQuestsInGroup(QuestGroupType::EventOffer);
    Get<SaveLoadManager>().Save(true);
    co_await HideAllWindows(session);
    session.throwIfCancelled();
    // An event that has ended behind the cover leads back to the main stage, which must not begin anew.
    const bool isAfresh = message.ShouldApplyStartData && (!entersEvent || IsHeldWorldEvent(message.WorldId));
    const bool isNew = co_await PrepareStage(isAfresh, std::move(rewards));
    co_await Get<UIManager>().LoadHomeScreenIfNeeded();
    // Still behind the cover, which ChangeStage lifts after this method returns.
    co_await engine::delay(2.5f, session);
    co_return isNew;
}

void GameplayManager::RecordNewStage(const ChangeStageMessage& message) {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    // An event keeps its own stage and purse: the quests, seasons and ordinary gold below are left
    // alone.
    if (ConstanstExtensions::IsWorldEventId(message.WorldId)) {
        WorldEventOperation->SetStageId(message.WorldId, message.StageId, false);
        return save.PlayerResourceOperation->SetResource(MoneyType::GoldWorldEvent, 0, false);
    }
    QuestManager& quests = Get<QuestManager>();
    // Stage 1 means that a new world begins. This has to precede SetStageId, while CurrentWorldId
    // still names the finished world: going from world 1 to world 2 credits world 1.
    if (message.StageId == 1) quests.UpdateQuests(QuestType::PassWorld, CurrentWorldId(), 1, {.setValue = true});
    save.PlayerWorldOperation->SetStageId(message.WorldId, message.StageId, false);
    save.PlayerResourceOperation->SetResource(MoneyType::Gold, 0, false);
    save.PlayerOnboardEventOperation->CheckAndSetOnboardForEvent();
    BeginOwnSeasons();
    quests.UpdateQuests(QuestType::FinishMap, 0, 1);
    Get<SaveLoadManager>().Save(true);  // the stage, its rewards and the empty purse: together or not at all
}

Task<> GameplayManager::CoverScreen(ChangeStageMessage message, bool leavesFirstStage, bool isChased,
                                    engine::Token session) {
    if (const int eventWorld = EventWorldOf(message)) {
        Get<AudioManager>().PlayMusic(MusicIds::TRANSITION);
        const ShowActivityMessage way(ActivityIds::TRANSITION_TO_EVENT, false,
                                      engine::make<TransitionToEventActivityData>(eventWorld));
        co_await WorldMessenger::PublishAsync(UIScope{}, way);
        co_return co_await engine::delay(0.75f, session);
    }
    const auto data =
        engine::make<NextStageActivity::Data>(message.WorldId, message.StageId, leavesFirstStage || isChased);
    const ShowActivityMessage cover(ActivityIds::NEXT_STAGE, false, data);
    // Leaving the first stage of world 1 takes the longer way below, with a film before the cover.
    if (!leavesFirstStage) {
        Get<AudioManager>().PlayMusic(MusicIds::TRANSITION);
        co_await WorldMessenger::PublishAsync(UIScope{}, cover);
        co_return;
    }
    Get<AudioManager>().StopMusic();
    // The map goes before the film starts. SwapStage tears down once more after the cover, so
    // DeInitializeCurrentMap has to bear a second call.
    DeInitializeCurrentMap(true, true);
    const Ref<engine::Object> home = engine::scene().findNamed(ScreenIds::HOME);
    co_await PresentEndOfFirstStage(home, session);
    co_await WorldMessenger::PublishAsync(UIScope{}, cover);
    Get<AudioManager>().PlayMusic(MusicIds::TRANSITION);
    // Shown again after the cover is up, so that it does not flash between film and cover.
    if (home) home->setActive(true);
}

/// A film, which belongs to the tutorials.
Task<> GameplayManager::PresentEndOfFirstStage(Ref<engine::Object> home, engine::Token session) {
    WorldMessenger::Publish(GameplayScope{}, ShouldPresentEndMapTutMessage{});
    constexpr TutorialId film = TutorialId::MAP1_END_MAP_CUTSCENE;
    co_await HideAllWindows(session);
    session.throwIfCancelled();
    if (home) home->setActive(false);
    // The wait gets no token, so the condition tests the session itself; otherwise a cancelled
    // change could hang here. A film that is not running ends the wait at once.
    co_await engine::waitUntil([&] { return session.isCancelled() || !IsTutorialRunning(film); });
    // CoverScreen does not reach its own reactivation when this throws, and the home screen would
    // stay hidden.
    if (session.isCancelled() && home) home->setActive(true);
    session.throwIfCancelled();
    Get<SaveLoadManager>().PlayerTrackingOperation->CompleteTutorialId(film, false);  // also if it never had its turn
}

}  // namespace Runtime
