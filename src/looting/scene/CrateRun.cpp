/*
 * Runs the opening of crates on the road, singly or as an automatic run. StartLooting brings a
 * crate and sends the hero to it; ProcessFinishingLootCrateAsync then rolls the gear and leads to
 * PayAndGoOn, either directly or when the reward window closes. That pays the tickets, books
 * skins, experience and gold, saves, and starts the next crate or ends the run. What a run finds
 * is gathered in _finds from crate to crate and shown after its end, when the road's window is in
 * front.
 */
#include "app/ui/Window.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/types/Tutorials.h"
#include "core/util/CostumeIds.h"
#include "core/util/TransformExtensions.h"
#include "data/operations/QuestManager.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/number/Random.h"
#include "gameplay/objects/FightEffects.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/LootingLessons.h"
#include "looting/fighters/HeroBridge.h"
#include "looting/fighters/RoadThings.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/LootingWindowData.h"

namespace Runtime {

using Looting::CharacterStateType;

namespace {

PlayerResourceOperation& LootPurse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

bool HasLootingTickets(int number = 1) { return LootPurse().IsEnoughResource(MoneyType::LootingTicket, number); }

/// The window of the road is not covered by another.
bool IsRoadOnTop() {
    const auto modal = Get<UIManager>().CurrentModal();
    return modal && modal->path() == ModalIds::LOOTING_GAME;
}

/// The slot's look is the player's choice, and he may have changed it while the find waited for him.
void KeepLook(PlayerLootingEquipmentData& found, const PlayerLootingEquipmentData& worn) {
    // Without a known piece in the slot, the find keeps its own look.
    if (!Get<DataConfigManager>().GetData<LootingEquipmentConfig>()->map.contains(worn.Id)) return;
    found.Id = worn.Id;
    found.TurnOffVisual = worn.TurnOffVisual;
}

void FlyFromCrate(MoneyType money, const BigInt& amount, const engine::vec3& place, int particles) {
    WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{true, amount, place, money, particles});
}

}  // namespace

// ---- One crate

Task<bool> LootingPVPArenaEntitiesManager::StartLooting(bool isFromUi, bool isFromAutoLoot) {
    // A call from the window is refused while anything else is going on; the run's own call comes
    // while the state is still Looting and is let through. Tickets are just checked here and paid
    // in PayAndGoOn.
    if (!HeroBridge || (isFromUi && LootingStateType != LootingStateType::None)) co_return false;
    if (!HasLootingTickets()) {
        LootingStateType = LootingStateType::None;
        co_return false;
    }
    // Cleared for a new run alone, so that an automatic run adds up its finds over several crates.
    if (isFromUi) _finds = {};
    CrateIsReachedMeetingPosition = false;
    // Set before the first wait, so that a second tap is refused while the crate loads.
    LootingStateType = LootingStateType::Looting;
    _isLootSkinFromAutoLoot = isFromAutoLoot;
    const engine::Token token = LifeTime();
    co_await SpawnLootCrateAsync();
    co_await HeroBridge->TransitionToState(CharacterStateType::MoveToLoot, token);
    co_return true;
}

Task<> LootingPVPArenaEntitiesManager::SpawnLootCrateAsync() {
    RemoveCrate();
    const Ref<Object> crate = co_await PlaceEffect(CharacterLootingConstant::GetLootingCratePrefabKey(),
                                                   _lootCrateSpawnPositionTransform->position(), LifeTime());
    CurrentLootCrate = crate->get<Looting::LootCrate>();
}

void LootingPVPArenaEntitiesManager::RemoveCrate() {
    if (const auto crate = std::exchange(CurrentLootCrate, nullptr)) Get<PoolManager>().Return(&crate->object());
}

Task<> LootingPVPArenaEntitiesManager::ProcessFinishingLootCrateAsync() {
    const PlayerLootingOperation& rules = Rules();
    if (!rules.IsInAutoLootMode) return ShowGearReward(rules.CreateNewLootingEquipmentData(), 1);

    const PlayerLootingAutoLootSettingsData settings = rules.PlayerLootingAutoLootSettingsData();
    int number = 0;
    // One crate stands for several rolls here, at a ticket each, until a find matches the settings
    // or the limit or the tickets run out. With a limit of 5, 3 tickets and no match, the check
    // after the third roll asks for a fourth ticket, the loop ends and 3 are paid. The first roll
    // needs no check, since StartLooting made it. A find that doesn't match is dropped.
    do {
        const PlayerLootingOperation::Gear found = rules.CreateNewLootingEquipmentData();
        ++number;
        if (rules.CheckNewLootingEquipmentMatched(found, settings)) return ShowGearReward(found, number);
    } while (number < settings.crowbarNumber && HasLootingTickets(number + 1));
    return PayAndGoOn(number, 0.1f);
}

Task<> LootingPVPArenaEntitiesManager::ShowGearReward(Ref<PlayerLootingEquipmentData> found, int number) {
    const engine::Token token = LifeTime();
    SetHaveRewardsToShow(true);
    co_await engine::waitUntil([this] { return CanShowWindow(); }, token);
    SetHaveRewardsToShow(false);
    const LootingEquipmentCostumeType slot = CostumeConfigExtensions::GetLootingCostumeType(found->Id);
    // Read after the wait, because the player may change his gear while the find waits.
    const PlayerLootingOperation::Gear worn = Rules().GetLootingEquipmentData(uint8_t(slot));
    if (worn) KeepLook(*found, *worn);
    // Payment follows the closing of the window. The lambda remembers whose save it was: with
    // another one loaded meanwhile, nothing is paid from it and the run just ends.
    const auto whenClosed = [this, number, token, owner = Get<SaveLoadManager>().PlayerData] {
        if (token.isCancelled()) return;
        if (Get<SaveLoadManager>().PlayerData != owner) return EndRun();  // it isn't the loaded player's crate
        engine::run(PayAndGoOn(number, 0));
    };
    OpenModal(ModalIds::LOOTING_EQUIPMENT_REWARD, make<LootingEquipmentRewardModalData>(slot, worn, found, whenClosed));
}

// ---- What it costs and brings

Task<> LootingPVPArenaEntitiesManager::PayAndGoOn(int number, float pause) {
    // Cost and gains are booked in one stretch without a wait and saved together at its end, so
    // leaving the game can't separate them.
    LootPurse().RemoveResource(MoneyType::LootingTicket, number, ResourceSpendSourceType::Looting);
    CheckAndGenerateSkin(number);
    Get<QuestManager>().UpdateQuests(QuestType::Looting, 0, number, {.force = true});
    RemoveCrateAndReceiveExp(number);
    Get<SaveLoadManager>().Save();

    // Asked after the gains, because tickets may have come back: a run that spent its last one can
    // still go on. If StartLooting refuses, the run ends as well.
    if (Rules().IsInAutoLootMode && HasLootingTickets()) {
        if (pause > 0) co_await engine::delay(pause, LifeTime());
        if (co_await StartLooting(false, true)) co_return;
    }
    EndRun();
}

void LootingPVPArenaEntitiesManager::CheckAndGenerateSkin(int number) {
    // Until both lessons are done, crates give no skins.
    if (!IsLessonDone(TutorialId::LOOTING) || !IsLessonDone(TutorialId::FIGHT_BOSS)) return;
    const auto skins = Rules().GenerateSkins(number, !IsLessonDone(TutorialId::INTRODUCE_LOOTING_SKIN));
    LootPurse().AddResource(MoneyType::CharmCoin, skins.CharmCoins, ResourceEarnSourceType::Looting);
    _finds.numberOfDuplicates += skins.Duplicates;
    _finds.numberOfDuplicateCoin += skins.CharmCoins;
    std::ranges::copy(skins.NewSkinIds, std::back_inserter(_finds.newSkinIds));
    // 0 stands for none yet, so the first skin given in the run stays.
    if (_finds.firstSkinId == 0 && !skins.GivenSkinIds.empty()) _finds.firstSkinId = skins.GivenSkinIds.front();
}

void LootingPVPArenaEntitiesManager::RemoveCrateAndReceiveExp(int number) {
    constexpr int goldUnitsOfACrate = 8;
    // From another mode the crate is far outside the picture, and what flies would hide the words of a window.
    const bool isSeen = IsHaveVisual && IsRoadOnTop();
    // Taken before RemoveCrate empties the field; without a crate, its stopping place serves
    // instead.
    const engine::vec3 position = CurrentLootCrate ? CurrentLootCrate->object().position() : CrateStopPosition();
    const engine::vec3 above = position + engine::vec3(0, 0.5f, 0);
    if (CurrentLootCrate) TransformExtensions::SpawnEffect(position, PrefabKeys::PREFAB_NEW_BOX_APPEAR);
    RemoveCrate();

    // The task is kept because the skin windows wait for it. It waits for the road's window by
    // itself, so the booking here goes on at once.
    if (Rules().AddPlayerExp(number)) _levelUpBanner = PresentLevelUpVisualAsync();
    // 3 rolls give 8 * 3 = 24 units. The returned rows tell which money flies from the crate
    // below.
    const ResourceRows gold = LootPurse().AddResource(ResourceId(ResourceType::GivingGold, 0),
                                                      goldUnitsOfACrate * number, ResourceEarnSourceType::Looting);
    // One draw decides for the whole lot: with a number of 3, either 3 tickets come back or none.
    if (Get<GameplayManager>().GetMainStatValue(Gameplay::StatType::LootGenerateTicketRate) >=
        engine::Random::value()) {
        LootPurse().AddResource(MoneyType::LootingTicket, number, ResourceEarnSourceType::Looting);
        _finds.numberOfTicketGenerated += number;
        if (isSeen) FlyFromCrate(MoneyType::LootingTicket, number, above, 10);
    }
    // The rest is sound and particles; the gains are booked already, seen or not.
    if (!isSeen) return;
    engine::run(Get<AudioManager>().PlaySfx(SoundIds::REWARD_CLAIM, AudioEnvironmentType::None, 0.75f));
    WorldMessenger::Publish(UIScope{}, DisplayLevelUpParticleMessage{true, 4, above});
    for (const ResourceData& row : gold)
        if (row.resourceType == ResourceType::Money)
            FlyFromCrate(MoneyType(row.resourceId), row.ResourceNumberBigInt(), above, 4);
}

bool LootingPVPArenaEntitiesManager::IsLootingWindowOnTop() const { return CanShowWindow() && IsRoadOnTop(); }

Task<> LootingPVPArenaEntitiesManager::PresentLevelUpVisualAsync() {
    co_await engine::waitUntil([this] { return IsLootingWindowOnTop(); }, LifeTime());
    co_await WorldMessenger::PublishAsync(UIScope{}, ShowActivityMessage{ActivityIds::CHARACTER_LEVEL_UP, false});
}

// ---- The end of a run

void LootingPVPArenaEntitiesManager::EndRun() {
    Rules().IsInAutoLootMode = false;
    LootingStateType = LootingStateType::None;
    engine::run(HeroBridge->TransitionToState(CharacterStateType::MoveBack, LifeTime()));
    // The finds are handed over as a copy: the windows may wait for long, and a new run started by
    // hand clears _finds in the meantime.
    engine::run(CheckAndPresentSkinRewards(_finds, _isLootSkinFromAutoLoot));
    WorldMessenger::Publish(LootingScope{}, FinishedLootMessage{});
}

Task<> LootingPVPArenaEntitiesManager::CheckAndPresentSkinRewards(RunFinds finds, bool isFromAutoLoot) {
    // The player may be elsewhere, such as in the middle of an arena fight, and a new level is told first.
    co_await engine::waitUntil([this] { return _levelUpBanner.isDone() && IsLootingWindowOnTop(); }, LifeTime());
    const bool hasSkins = finds.numberOfDuplicateCoin > 0 || !finds.newSkinIds.empty();
    // Returned tickets alone are worth a window after an automatic run, but not after a single
    // crate. With nothing to show, a flash sale is tried if the tickets have run out.
    if (!hasSkins && !(isFromAutoLoot && finds.numberOfTicketGenerated > 0)) {
        if (!HasLootingTickets())
            co_await DataUtils::CheckTriggerAndDisplayFlashSale(MoneyType::LootingTicket, false, false);
        co_return;
    }
    if (isFromAutoLoot)
        OpenModal(ModalIds::LOOTING_AUTO_LOOT_SKINS,
                  make<LootingAutoLootSkinsResultModalData>(finds.numberOfDuplicates, finds.numberOfDuplicateCoin,
                                                            finds.numberOfTicketGenerated, finds.newSkinIds));
    else
        OpenModal(ModalIds::LOOTING_SKIN_REVIEW,
                  make<LootingSkinReviewModalData>(finds.numberOfDuplicateCoin, finds.numberOfDuplicateCoin > 0,
                                                   finds.firstSkinId));
}

}  // namespace Runtime
