/*
 * Builds and clears the looting scene, keeps its hero up to date and supplies the steps that road
 * and arena fights share. Initialize clears what was there, subscribes to the messages that drive
 * the scene, starts the road and spawns the hero. News about gear, pets and levels ends in
 * HandleUpdateHeroStats, which marks the hero as outdated; RefreshHero works off such marks as
 * soon as it is called with a hero who is not fighting. Long steps carry a token, mostly from
 * LifeTime(), through which DeInitialize or a reload of the player's data cancels them.
 */
#include "looting/scene/LootingPVPArenaEntitiesManager.h"

#include "app/ui/Window.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/messages/ArenaMessages.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/RowMessages.h"
#include "data/documents/PVPPlayer.h"
#include "data/operations/PlayerAuthOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/objects/FightEffects.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/fighters/BattlePet.h"
#include "looting/fighters/BossBridge.h"
#include "looting/fighters/HeroBridge.h"
#include "looting/fighters/RoadThings.h"
#include "looting/scene/BattlePoints.h"
#include "looting/scene/FighterRecords.h"
#include "looting/scene/LootingBackgroundManager.h"
#include "ui/common/MayInterrupt.h"

namespace Runtime {

using Looting::CharacterStateType;

COMPONENT(LootingPVPArenaEntitiesManager);

// Defined here because the header only forward-declares the types its references point to.
LootingPVPArenaEntitiesManager::LootingPVPArenaEntitiesManager() = default;
LootingPVPArenaEntitiesManager::~LootingPVPArenaEntitiesManager() = default;

void LootingPVPArenaEntitiesManager::describe(engine::Fields<LootingPVPArenaEntitiesManager>& f){
    FIELD_LIST(LootingPVPArenaEntitiesManager, _lootingPoints, _arenaPoints, _lootCrateSpawnPositionTransform,
               _lootCrateMeetingPositionTransform, _crateStopPosition, _pvpArenaScenaryHolder,
               _pvpArenaLeftFlagContainer, _pvpArenaRightFlagContainer, _lootingFightManager, _pvpFightManager)}

PlayerLootingOperation& LootingPVPArenaEntitiesManager::Rules() {
    return *Get<SaveLoadManager>().PlayerLootingOperation;
}

// ---- Lifetime

Task<> LootingPVPArenaEntitiesManager::Initialize() {
    // Makes Initialize repeatable: old tasks are cancelled and old subscriptions dropped before
    // new ones are made.
    DeInitialize();
    // DeInitialize has just cancelled the old source, so the new scene needs a fresh one;
    // otherwise the hero's spawn would start with a cancelled token.
    _lifeTimeCts = {};
    Rules().IsInAutoLootMode = false;
    Subscribe();
    IsHaveVisual = false;
    SetHaveRewardsToShow(false);
    // The power is 0 after DeInitialize, so this call only fills it in and announces no change.
    LoadPlayerStats();
    Get<LootingBackgroundManager>().Initialize();
    co_await SpawnHeroAsync();
}

// Cancels first and removes afterwards, so that running tasks are told to stop before their
// fighters, crate and stones go. The marks for an outdated hero and pet are dropped as well, since
// the next hero is spawned from current records.
void LootingPVPArenaEntitiesManager::DeInitialize() {
    _lifeTimeCts.cancel();
    _arenaCts.cancel();
    _subscriptions.dispose();
    LootingStateType = LootingStateType::None;
    CurrentCombatPower = 0;
    _isHeroOutdated = _isPetOutdated = false;
    if (!isRunning()) return;  // the whole scene goes, pools and all
    HandlePVPArenaBattleEnded();
    // HeroBridge is already null while Destroy runs, so nothing called from there finds a hero
    // that is on its way out.
    if (const auto hero = std::exchange(HeroBridge, nullptr)) hero->Destroy();
    RemoveBoss();
    RemoveCrate();
    // Goes through a copy, which keeps the loop valid when stones leave TombStones and holds each
    // one until its removal is done.
    for (const auto& stone : std::vector(TombStones)) RemoveTombeStone(*stone);
}

// Subscribes once for each message type in the pack. The content of the message is ignored: its
// arrival alone causes a full update.
template <class... Message>
void LootingPVPArenaEntitiesManager::UpdateHeroOn() {
    ((_subscriptions += WorldMessenger::Subscribe<Message>(LootingScope{}, [this] { HandleUpdateHeroStats(); })), ...);
}

void LootingPVPArenaEntitiesManager::Subscribe() {
    using Bus = WorldMessenger;
    // Until a reload brings the next player's road, a fight of the one before is won for nobody.
    _subscriptions += Bus::Subscribe<FinishedInitPlayerDataMessage>(GameplayScope{}, [this] {
        _lifeTimeCts.cancel();
        _arenaCts.cancel();
    });
    _subscriptions += Bus::Subscribe<ReachedLootingCrateMessage>(
        LootingScope{}, [this] { engine::run(HeroBridge->TransitionToState(CharacterStateType::Loot, LifeTime())); });
    _subscriptions += Bus::Subscribe<CrateLootingCompletedMessage>(
        LootingScope{}, [this] { engine::run(ProcessFinishingLootCrateAsync()); });
    _subscriptions += Bus::Subscribe<EnemyFightCompletedMessage>(
        LootingScope{}, [this](const auto& message) { engine::run(PresentFightCompleteAsync(message.IsPlayerWin)); });
    _subscriptions += Bus::Subscribe<PVPBattleFightCompletedMessage>(
        PVPArenaScope{}, [this](const auto& message) { engine::run(PresentPVPFightCompleteAsync(message)); });

    // Each of these can change the hero's stats or look, so none is filtered.
    UpdateHeroOn<UpdatedLootingEquipmentMessage, ChangeLootingSkinMessage, UpdatedLootingTacticalEquipmentMessage,
                 ChangeLootingTacticalEquipmentsNumberMessage, LevelUpFlagMessage, EquipFlagMessage>();
    _subscriptions += Bus::Subscribe<UpdatedZombiePetMessage>(LootingScope{}, [this](const auto& message) {
        // Pets that stay in the bag are ignored. A pet just taken off passes by its UnEquipped
        // flag, whatever IsZombieEquipped says of it by now.
        if (message.Equipped || message.UnEquipped || Rules().IsZombieEquipped(message.Uid)) HandleUpdateHeroStats();
    });
    _subscriptions += Bus::Subscribe<UpdatedLootingPetMessage>(LootingScope{}, [this](const auto& message) {
        // A fusion names only the pet that rises, also when it has used up the hero's own.
        const bool isUsedUp = HeroBridge && HeroBridge->BattlePet()->Id >= 1 && !Rules().GetEquippedLootingPetData();
        if (message.Uid != Rules().EquippedPetUid() && !isUsedUp) return;
        // Set before the call below, because RefreshHero, at its end, reads this mark to decide
        // whether the pet's visual is replaced. During a fight the mark stays for a later refresh.
        _isPetOutdated = true;
        HandleUpdateHeroStats();
    });
    // Families and characters report other changes too; only a level-up leads to an update here.
    const auto afterLevelUp = [this](const auto& message) {
        if (message.LevelUp) HandleUpdateHeroStats();
    };
    _subscriptions += Bus::Subscribe<UpdatedCharacterFamilyMessage>(CharacterScope{}, afterLevelUp);
    _subscriptions += Bus::Subscribe<UpdatedCharacterMessage>(CharacterScope{}, afterLevelUp);
}

// ---- The hero

Task<> LootingPVPArenaEntitiesManager::SpawnHeroAsync() {
    // Taken once, so that the whole spawn belongs to the lifetime in which it began, even if a new
    // one starts during a wait.
    const engine::Token token = LifeTime();
    const Fighter hero = co_await SpawnFighter(CharacterLootingConstant::GetLootingHeroPrefabKey(),
                                               FighterRecords::OfHero(), GetBattleSide(false, false).spawn, token);
    co_await hero->TransitionToState(CharacterStateType::MoveForNothing, token);
    // Published only after the hero is set up and walking; until then others see null. Updates
    // that came in meanwhile have left their marks, since RefreshHero returns early without a
    // hero, and the call below catches up on them.
    HeroBridge = hero->get<Looting::HeroBridge>();
    RefreshHero();
}

void LootingPVPArenaEntitiesManager::HandleUpdateHeroStats() {
    LoadPlayerStats();
    _isHeroOutdated = true;
    RefreshHero();
}

// Not during a fight: new stats refill the health, and a pet that is replaced never ends its bite.
void LootingPVPArenaEntitiesManager::RefreshHero() {
    // Returns before either mark is cleared, so a change during a fight is not lost: the next call
    // outside the fight applies it.
    if (!HeroBridge || LootingStateType == LootingStateType::Fight) return;
    // The mark is cleared as it is read, so each change of pet starts one visual update. That
    // update is not awaited, and stats and weapons below do not wait for it.
    if (std::exchange(_isPetOutdated, false))
        engine::run(HeroBridge->BattlePet()->UpdateVisual(Rules().GetPetInfo(), LifeTime()));
    if (!std::exchange(_isHeroOutdated, false)) return;
    HeroBridge->UpdateStats(Rules().GetLootingPlayerStatsDictionary());
    HeroBridge->UpdateEquipments(FighterRecords::HeroWeapons());
}

void LootingPVPArenaEntitiesManager::LoadPlayerStats() {
    // The limit is applied in double, which holds INT32_MAX exactly; a float would round it up to
    // 2147483648, too large for the cast. A power of 3000000000 becomes 2147483647.
    const auto power = int32_t(std::min(double(Rules().GetCombatPower()), double(INT32_MAX)));
    const int32_t previous = std::exchange(CurrentCombatPower, power);
    // A previous power of 0 means the first load after DeInitialize, which is no change to save or
    // show. Going from 1200 to 1500 saves 1500 and announces 1500 with +300; going back announces
    // 1200 with -300.
    if (previous == 0 || previous == power) return;
    Get<SaveLoadManager>().PlayerAuthOperation->UpdatePower(float(power));
    Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(UIScope{}, ShowPowerChangeMessage{float(power), float(power - previous)});
}

// ---- What the player is shown

void LootingPVPArenaEntitiesManager::PlayMusic(bool isHaveVisual) {
    if (!IsHaveVisual && !isHaveVisual) return;
    const bool isFight = LootingStateType == LootingStateType::Fight;
    Get<AudioManager>().PlayMusic(isFight ? MusicIds::LOOTING_BATTLE : MusicIds::LOOTING_BACKGROUND);
}

// Publishes even when the value stays the same. The message carries no value, and the field is set
// first, so listeners who ask IsHaveRewardsToShow() get the new one.
void LootingPVPArenaEntitiesManager::SetHaveRewardsToShow(bool value) {
    _isHaveRewardsToShow = value;
    WorldMessenger::Publish(LootingScope{}, UpdatedHaveLootingRewardsToShowMessage{});
}

// Ask for the window in the very frame in which this holds, or the request may be dropped.
bool LootingPVPArenaEntitiesManager::CanShowWindow() const {
    return IsHaveVisual && !Get<UIManager>().IsCovered() && MayInterrupt();
}

// ---- What both kinds of fight share

BattleSide LootingPVPArenaEntitiesManager::GetBattleSide(bool isPvp, bool isEnemy) const {
    return (isPvp ? _arenaPoints : _lootingPoints)->InWorld(isEnemy);
}

// The caller owns the fighter once this returns. If Initialize throws, the body is destroyed here
// and the error passed on, so a failed spawn leaves nothing in the scene.
Task<Ref<Looting::CharacterBridge>> LootingPVPArenaEntitiesManager::SpawnFighter(const char* address,
                                                                                 Ref<Looting::CharacterData> data,
                                                                                 engine::vec3 position,
                                                                                 engine::Token token) {
    const Ref<Object> body = co_await Get<PoolManager>().Rent(address, true, token);
    const Fighter fighter = body->get<Looting::CharacterBridge>();
    try {
        co_await fighter->Initialize(data, position, token);
    } catch (...) {
        // The fighter may have been destroyed during the wait, hence the test.
        if (fighter) fighter->Destroy();  // nobody else knows of it yet
        throw;
    }
    co_return fighter;
}

// Takes two spawned fighters from the walk to the last turn. `fight` is held by reference across
// the waits, so it must outlive this task.
Task<> LootingPVPArenaEntitiesManager::WalkInAndFight(Looting::CharacterBattleFightingManager& fight, Fighter player,
                                                      Fighter opponent, engine::Token token) {
    // Cleared before the walk starts. Done after the transitions, this could wipe out an arrival
    // already noted, and the wait below would go on until the token ends it.
    player->IsReachedFightPosition = opponent->IsReachedFightPosition = false;
    co_await player->TransitionToState(CharacterStateType::MoveToFight, token);
    co_await opponent->TransitionToState(CharacterStateType::MoveToFight, token);
    // The fight knows both fighters before the setup message goes out, so arena listeners can rely
    // on it while the two are still walking.
    fight.PrepareForFight(player, opponent);
    if (fight.IsPvp()) WorldMessenger::Publish(PVPArenaScope{}, PVPBattleFightFinishedSetupMessage{});
    // Both must have arrived; whoever is first waits for the other. The references captured here
    // point into this coroutine's own frame, which lasts as long as the wait.
    co_await engine::waitUntil([&] { return player->IsReachedFightPosition && opponent->IsReachedFightPosition; },
                               token);
    if (fight.IsPvp()) Get<AudioManager>().PlayMusic(MusicIds::ARENA_BATTLE, 1, true);
    co_await player->TransitionToState(CharacterStateType::Fight, token);
    co_await opponent->TransitionToState(CharacterStateType::Fight, token);
    co_await fight.ExecuteBattleFightingAsync(token);
}

Task<Ref<Object>> LootingPVPArenaEntitiesManager::PlaceTombStone(const char* address, engine::vec3 position,
                                                                 engine::Token token) {
    // The appearing effect is placed first, at the same spot, and its object is not kept; the
    // caller gets only the stone.
    co_await PlaceEffect(PrefabKeys::PREFAB_NEW_BOX_APPEAR, position, token);
    co_return co_await PlaceEffect(address, position, token);
}

}  // namespace Runtime
