/*
 * Sells levels of a stall and settles what follows from a sale. The first level goes through
 * OnUnlock, later ones through OnUpgrade for gold or OnFastUpgrade for a watched ad. The last two
 * meet in FinishLevels, which counts quests, shows the gains, hands out a star's reward, saves,
 * announces the new level and then redraws the panel. For gold sales the level is added before the
 * gold is taken, so a gold update that refreshes the buttons finds the new level.
 */
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/TransformExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/input/EventSystem.h"
#include "gameplay/stalls/PressedButton.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "gameplay/stalls/StallUIParts.h"
#include "shop/ads/IAAManager.h"
#include "ui/common/Lessons.h"

namespace Runtime {

using engine::Ref;

namespace {

PlayerResourceOperation& Purse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

// The quest takes the level itself as its value because of setValue: a stall at level 12 reports
// 12, not one more step. Call it after the level has been added.
void CountLevel(const PlayerStallData& stall) {
    const int target = Get<GameplayManager>().QuestTargetOfStall(stall.StallId);
    Get<QuestManager>().UpdateQuests(QuestType::UpgradeStallToLevel, target, stall.Level, {.setValue = true});
}

/// On the very first stage a lesson leads the player to the stage's upgrades, and needs the gold for one.
bool MustBuyStageUpgradeFirst() {
    const GameplayManager& gameplay = Get<GameplayManager>();
    if (!gameplay.IsFirstStage() || IsLessonDone(TutorialId::UNLOCK_UPGRADE)) return false;
    // One unfinished upgrade within reach is enough to hold back levels. If the cheapest costs
    // 100, a player with 120 gold must buy it first, while one with 80 may go on levelling.
    return std::ranges::any_of(gameplay.UpgradeConfigItems(), [&](const StageUpgradeConfigItem& upgrade) {
        return !gameplay.IsCompletedUpgrade(upgrade.upgradeId) &&
               Purse().IsEnoughResource(MoneyType::Gold, upgrade.goldRequiredBigInt);
    });
}

}  // namespace

// Publishing what was bought makes others rewrite this panel while its own method still runs: read the stall's data
// before, or anew.

bool StallUI::OnUpgrade() {
    const Ref<Runtime::PlayerStallData> stall = PlayerStallData();
    if (stall->Star >= MaxStar() || MustBuyStageUpgradeFirst() || !IsEnoughToUpgrade()) return false;
    GameplayManager& gameplay = Get<GameplayManager>();
    // Read the price before AddLevelToStall changes the stall's data; afterwards it may already be
    // that of the next level.
    const engine::BigInt price = stall->GetGoldUpgrade();
    const GameplayManager::StallChange change = gameplay.AddLevelToStall(stall->StallId, _stall->ConfigData(), 1);
    Purse().RemoveResource(_goldResourceId, price, ResourceSpendSourceType::None, "", true);
    FinishLevels(change, gameplay.CurrentStageStarResourceData());
    return true;
}

// Expects the new level in the stall's data already. However many levels the change holds, the
// UpgradeStall quest advances by one. A star's reward joins the purse before Save, so level and
// reward are stored together.
void StallUI::FinishLevels(const GameplayManager::StallChange& change, const ResourceData& starReward) {
    const Ref<Runtime::PlayerStallData> stall = PlayerStallData();
    CountLevel(*stall);
    Get<QuestManager>().UpdateQuests(QuestType::UpgradeStall, 0, 1);
    ShowGains(change);
    if (change.starChanged) CelebrateStar(starReward);
    Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{stall->StallId, stall->Level});
    const Ref<StallUIStar> star = ApplyDataToVisual();
    // The burst waits for the redraw, because a star that becomes active switches its burst off in
    // onEnable.
    if (change.starChanged && star) star->Burst();
}

void StallUI::ShowGains(const GameplayManager::StallChange& change) {
    SpawnEffect();
    Replay(_levelText->object());
    Replay(_profitGoldText->object());
    if (change.bonusRatio > 1) _stallUIFeatures.at(1)->Show();
    if (change.addedMachines < 1) return;
    _stallUIFeatures.at(0)->Show();
    const Runtime::PlayerStallData& stall = *PlayerStallData();
    // Machines count from zero and new ones sit at the end: with 5 machines of which 2 are new,
    // indexes 4 and 3 are marked. OnUnlock marks index 0 likewise.
    for (int i = 1; i <= change.addedMachines; ++i)
        Get<GameplayManager>().AddJustOpened(stall.StallId, stall.MachineNumber - i);
}

void StallUI::SpawnEffect() const {
    const bool isEvent = Get<GameplayManager>().IsInEventWorld();
    TransformExtensions::SpawnEffect(
        _stall->Icon().position(),
        isEvent ? PrefabKeys::PREFAB_LEVEL_UP_STALL_EVENT : PrefabKeys::PREFAB_LEVEL_UP_STALL, 0, destroyToken());
}

// Runs before the panel is redrawn, while the icon still stands for the star just won. The reward
// depends on the caller: the stage's star resource for a bought level, one gem after an ad.
void StallUI::CelebrateStar(const ResourceData& reward) {
    Cheer();
    WorldMessenger::Publish(UIScope{},
                            DisplayCurrencyParticleMessage{true, reward.resourceNumber, _gemIconGO->position(),
                                                           MoneyType(reward.resourceId), 0});
    GiveEventRewardsOfStar(IntervalTournamentActivityType::UpgradeStar);
    Replay(*_gemIconGO);
    Purse().AddResource(reward, ResourceEarnSourceType::StallStarUp);
}

bool StallUI::OnUnlock() {
    const Ref<Runtime::PlayerStallData> stall = PlayerStallData();
    const engine::BigInt price = _stall->ConfigData().unlockGoldRequiredBigInt;
    if (stall->Star >= MaxStar() || !Purse().IsEnoughResource(_goldResourceId, price)) return false;
    GameplayManager& gameplay = Get<GameplayManager>();
    gameplay.AddLevelToStall(stall->StallId, _stall->ConfigData(), 1);
    gameplay.AddJustOpened(stall->StallId, 0);
    Purse().RemoveResource(_goldResourceId, price, ResourceSpendSourceType::None, "", true);
    const SaveLoadManager& save = Get<SaveLoadManager>();
    Get<SaveLoadManager>().Save();
    Get<QuestManager>().UpdateQuests(QuestType::UnlockStall, gameplay.QuestTargetOfStall(stall->StallId), 1);
    CountLevel(*stall);
    GiveTournamentCoins(IntervalTournamentActivityType::UnlockGenerator, _upgradeButton->object());
    Cheer();
    WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{stall->StallId, stall->Level});
    engine::the<engine::EventSystem>().renew(_upgradeButton->object());  // it sells a level now
    run(Hide());
    if (save.PlayerGeneralOperation->ShouldDisplayInterstitialAds())
        Get<IAAManager>().ShowInterstitial(IntertisialAdsType::UnlockNewStall);
    return true;
}

void StallUI::OnFastUpgrade() {
    const RewardAdsType type = Get<GameplayManager>().IsInEventWorld() ? RewardAdsType::FastUpgradeStall
                                                                       : RewardAdsType::FastUpgradeStallEvent;
    const Ref<StallUI> self(this);
    // The panel may be gone when the ad ends, so the callback holds a Ref and tests it first.
    Get<IAAManager>().WatchFor(type, [self](auto&) {
        if (self) self->OnFastUpgradeAdsCallback();
    });
}

void StallUI::OnFastUpgradeAdsCallback() {
    const Ref<Runtime::PlayerStallData> stall = PlayerStallData();
    GameplayManager& gameplay = Get<GameplayManager>();
    Get<SaveLoadManager>().PlayerSettingsOperation->WatchAdsFastUpgradeStall(gameplay.IsInEventWorld());
    const GameplayManager::StallChange change =
        gameplay.AddLevelToStall(stall->StallId, _stall->ConfigData(), _stall->DefaultConfig().numberLevelFastUpgrade);
    FinishLevels(change, {MoneyType::Gem, 1});
    // An ad level costs no gold, so no spending update refreshes the buttons; it has to be done
    // here.
    UpdateButtons(false);
}

}  // namespace Runtime
