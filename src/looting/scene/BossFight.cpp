/*
 * Runs a boss fight on the road from spawning the boss to the window after it. The looting state
 * guards it: a fight begins from the idle state alone and holds the state until EndBossFight gives
 * it back, after a win, a loss or a fight that broke off. Once the boss lesson is done, a win is
 * booked and saved before the animations, whereas a loss is booked after them. The result windows
 * wait until one may be shown.
 */
#include "app/ui/Window.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/tables/looting/LootingEnemyConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/looting/FightPrize.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/base/Log.h"
#include "engine/services/Tracking.h"
#include "looting/LootingLessons.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/fighters/BossBridge.h"
#include "looting/fighters/HeroBridge.h"
#include "looting/fighters/RoadThings.h"
#include "looting/scene/BattlePoints.h"
#include "looting/scene/FighterRecords.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/LootingWindowData.h"
#include "shop/ui/OfferWindowData.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {

using Looting::CharacterStateType;

namespace {

constexpr float WAIT_TO_SHOW_FIGHT_VICTORY_RESULT_DURATION = 1.75f, WAIT_TO_SHOW_FIGHT_LOSE_RESULT_DURATION = 1.5f;

void TrackBossFight(int boss, bool isPlayerWin) {
    const char* result = isPlayerWin ? "Win" : "Lose";
    Get<FirebaseManager>().LogEvent(FirebaseEvents::ADVENTURE_BOSS_FIGHT, {{"boss", boss}, {"result", result}});
    engine::the<engine::Attribution>().send(
        "af_level_achieved",
        {{"event_type", FirebaseEvents::ADVENTURE_BOSS_FIGHT}, {"boss", std::to_string(boss)}, {"result", result}});
}

void BookWin() {
    PlayerLootingOperation& looting = *Get<SaveLoadManager>().PlayerLootingOperation;
    // Read before DefeatEnemy, so that the quest is credited with the boss just beaten, whatever
    // that call does to the current number.
    const int boss = looting.LootingEnemyIdNumber();
    looting.DefeatEnemy();
    // Counted under the boss's own number and again under 0: beating boss 7 makes one call with 7
    // and one with 0.
    Get<QuestManager>().UpdateQuests(QuestType::KillBoss, boss, 1);
    Get<QuestManager>().UpdateQuests(QuestType::KillBoss, 0, 1);
    Get<SaveLoadManager>().Save();
}

/// The lesson about bosses gives its box without a choice. It is over then, also for who was taught only half of it.
void GrantFirstBossBox() {
    const ResourceId box(ResourceType::GachaBox, 1);
    Get<SaveLoadManager>().PlayerResourceOperation->AddResource(box, 1, ResourceEarnSourceType::LootingTut);
    Get<SaveLoadManager>().PlayerTrackingOperation->CompleteTutorialId(TutorialId::FIGHT_BOSS, true);
    Get<SaveLoadManager>().Save();
    OpenModal(ModalIds::GACHA_PRESENTING, make<GachaPresentingModalData>(box, false));
}

/// One offer of help, if any is due; otherwise the news itself.
Task<> ShowAfterDefeat(int boss, engine::Token token) {
    constexpr int firstBossWithBoxOffer = 5;
    const PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
    // The first case that fits wins: the arena item, then the box level-up, then a flash sale, and
    // the plain defeat window if the sale check answers false. With boss 4 the box offer is passed
    // over even when it is due; from boss 5 on it can appear.
    if (shop.ShouldShowIAPArenaItem()) {
        WorldMessenger::Publish(DataScope{}, UpdatedShopDailyRewardMessage{ShopDailyRewardType::Shovels});
        OpenModal(ModalIds::SHOP_OFFER_ARENA_ITEM);
    } else if (boss >= firstBossWithBoxOffer && shop.ShouldShowIAPLootingBoxLevelUp()) {
        OpenModal(ModalIds::SHOP_OFFER_LOOTING_BOX_LEVEL_UP, make<ShopLootingBoxLevelUpModalData>("pvp"));
    } else if (!co_await DataUtils::CheckTriggerAndDisplayFlashSale(MoneyType::None, false, true, true)) {
        // The sale check takes no token, so cancellation is looked up here before a window is
        // opened.
        token.throwIfCancelled();
        OpenModal(ModalIds::LOOTING_FIGHT_ENEMY_LOSE_RESULT);
    }
}

}  // namespace

Looting::CharacterBattleFightingManager& LootingPVPArenaEntitiesManager::LootingFightManager() const {
    return *_lootingFightManager;
}

Task<> LootingPVPArenaEntitiesManager::StartFightBoss() {
    // Does nothing without a hero or while a crate run or another fight holds the state.
    if (!HeroBridge || LootingStateType != LootingStateType::None) co_return;
    const engine::Token token = LifeTime();
    // Claimed before the first wait, so a second call during the spawn returns at once.
    LootingStateType = LootingStateType::Fight;
    try {
        co_await SpawnBossAsync();
        PlayMusic(false);
        engine::run(Get<AudioManager>().PlaySfx(SoundIds::BATTLE_START, AudioEnvironmentType::None, 0.8f));
        co_await WalkInAndFight(*_lootingFightManager, HeroBridge, CurrentBossBridge, token);
    } catch (...) {
        // A cancellation goes on up to the caller, and neither the toast nor the return to the
        // road follows it.
        token.throwIfCancelled();
        // Neither won nor lost, and the mode stays playable.
        engine::log::exception("a boss fight broke off");
        ShowToast(Words("have_err_occured"));
        HeroBridge->ResetOnEnd();
        // Started without waiting, as a handler can't contain co_await; the state is freed while
        // the hero is still on his way back.
        engine::run(HeroBridge->TransitionToState(CharacterStateType::MoveBack, token));
        EndBossFight();
    }
}

Task<> LootingPVPArenaEntitiesManager::SpawnBossAsync() {
    // Setting the field below would otherwise lose hold of a boss that still stands.
    RemoveBoss();
    const Ref<Looting::CharacterData> data = FighterRecords::OfBoss(Rules().GetCurrentEnemyConfigItem());
    const Fighter boss = co_await SpawnFighter(CharacterLootingConstant::GetLootingEnemyPrefabKey(), data,
                                               GetBattleSide(false, true).spawn, LifeTime());
    CurrentBossBridge = boss->get<Looting::BossBridge>();
}

void LootingPVPArenaEntitiesManager::RemoveBoss() {
    // Emptying the field first makes a repeated call harmless. EndBossFight relies on that, since
    // a tomb stone may already have taken the boss's place.
    if (const auto boss = std::exchange(CurrentBossBridge, nullptr)) boss->Destroy();
}

// ---- The result

Task<> LootingPVPArenaEntitiesManager::PresentFightCompleteAsync(bool isPlayerWin) {
    const engine::Token token = LifeTime();
    // Comes before the result is booked, so that the event names the boss that was fought.
    TrackBossFight(Rules().LootingEnemyIdNumber(), isPlayerWin);
    const Task<> presented = isPlayerWin ? PresentWin(token) : PresentLoss(token);
    co_await presented;
    co_await engine::delay(0.1f, token);
    EndBossFight();
}

Task<> LootingPVPArenaEntitiesManager::PresentWin(engine::Token token) {
    // The player may have left the road, and the game may end before he comes back to choose his prize.
    std::optional<ResourceId> prize;
    // With the lesson done, prize and win are booked before the animations. Otherwise the prize
    // stays empty and the booking waits until the first box can be given, so a game that ends in
    // between leaves this win unbooked.
    if (IsLessonDone(TutorialId::FIGHT_BOSS)) {
        prize = FightPrize::Keep(false);
        BookWin();
    }
    co_await CurrentBossBridge->TransitionToState(CharacterStateType::Lose, token);
    co_await HeroBridge->TransitionToState(CharacterStateType::Win, token);
    co_await engine::delay(WAIT_TO_SHOW_FIGHT_VICTORY_RESULT_DURATION, token);
    co_await HeroBridge->TransitionToState(CharacterStateType::MoveBack, token);
    SetHaveRewardsToShow(true);
    co_await engine::waitUntil([this] { return CanShowWindow(); }, token);
    SetHaveRewardsToShow(false);

    HeroBridge->PlaySound(SoundIds::WIN);
    // An empty prize means that the lesson's win is still unbooked. Otherwise the win is saved
    // already, and the choice opens if Renew accepts the prize kept earlier; if it answers false,
    // no window opens.
    if (!prize) {
        BookWin();
        GrantFirstBossBox();
    } else if (FightPrize::Renew(*prize, false)) {
        OpenModal(ModalIds::FIGHT_SELECT_REWARD, make<FightSelectRewardModalData>(false));
    }
}

Task<> LootingPVPArenaEntitiesManager::PresentLoss(engine::Token token) {
    co_await HeroBridge->TransitionToState(CharacterStateType::Lose, token);
    co_await CurrentBossBridge->TransitionToState(CharacterStateType::Win, token);
    co_await engine::delay(WAIT_TO_SHOW_FIGHT_LOSE_RESULT_DURATION, token);
    co_await CurrentBossBridge->TransitionToState(CharacterStateType::MoveBack, token);
    co_await HeroBridge->TransitionToState(CharacterStateType::MoveBack, token);
    // Saved before the wait for a window, so the defeat is on record even if the player stays away
    // from the road.
    Rules().DefeatedByEnemy();
    Get<SaveLoadManager>().Save();
    // Waits for the boss's way back as well as for a moment when a window may open.
    co_await engine::waitUntil([this] { return EnemyIsReachedMovebackPosition && CanShowWindow(); }, token);
    HeroBridge->PlaySound(SoundIds::LOSE_LOOTING);
    co_await ShowAfterDefeat(Rules().LootingEnemyIdNumber(), token);
}

// The common end of a won, lost or broken-off fight. The state is freed before the message goes
// out, so a listener may start the next fight or crate at once.
void LootingPVPArenaEntitiesManager::EndBossFight() {
    RemoveBoss();
    LootingStateType = LootingStateType::None;
    RefreshHero();
    PlayMusic(false);
    WorldMessenger::Publish(LootingScope{}, FinishedFightMessage{});
}

// ---- Tomb stones

Task<> LootingPVPArenaEntitiesManager::RemoveCurrentBossAndSpawnTombStone(engine::vec3 spawnPosition,
                                                                          engine::Token token) {
    // The boss is removed after the stone has been placed, so it stays in sight while the stone
    // loads. Several stones can stand at a time, hence the list.
    const Ref<Object> stone =
        co_await PlaceTombStone(CharacterLootingConstant::GetTombStonePrefabKey(), spawnPosition, token);
    TombStones.push_back(stone->get<Looting::TombStone>());
    RemoveBoss();
}

void LootingPVPArenaEntitiesManager::RemoveTombeStone(Looting::TombStone& tombStone) {
    // Leaves the list before going back to the pool, so the list doesn't hold a stone that the
    // pool may hand out again.
    std::erase(TombStones, &tombStone);
    Get<PoolManager>().Return(&tombStone.object());
}

}  // namespace Runtime
