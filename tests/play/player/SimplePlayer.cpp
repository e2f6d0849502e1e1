#include "play/player/SimplePlayer.h"

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerQuestData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/app/Finger.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "play/player/EventMap.h"

namespace Runtime {

using engine::Ref;

namespace {

// In seconds of income:
constexpr double PATIENCE = 10;     // it saves so long for something better
constexpr double SMALL_CHANGE = 2;  // and spends so much without thinking

GameplayManager& World() { return Get<GameplayManager>(); }
PlayerResourceOperation& Purse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }
double Gold() { return Purse().GetResource(MoneyType::Gold).toDouble(); }
int LevelOf(const Ref<Stall>& stall) { return stall->PlayerData() ? stall->PlayerData()->Level : 0; }

double ProfitOf(int stallId) {
    const Ref<PlayerStallData> stall = World().TryGetStallData(stallId);
    return stall && stall->Level > 0 ? stall->GetGoldGainIncludeBonusProfit().toDouble() : 0;
}

/// The quest that the home screen shows.
Ref<PlayerQuestData> CurrentQuest() {
    if (World().IsFirstStage()) return nullptr;
    for (const QuestConfigItem& config : World().CurrentStageQuestsConfig()) {
        const auto quest = Get<SaveLoadManager>().PlayerWorldOperation->TryGetPlayerQuestData(config.questId);
        if (quest && quest->QuestStateType != QuestStateType::Claimed) return quest;
    }
    return nullptr;
}

/// For seats and speed it is a guess.
double GainOf(const StageUpgradeConfigItem& upgrade, double allProfits) {
    if (upgrade.upgradeType == UpgradeType::BonusProfit) return ProfitOf(upgrade.target) * (upgrade.buffValue - 1);
    if (upgrade.upgradeType == UpgradeType::BonusProfitAll) return allProfits * (upgrade.buffValue - 1);
    if (upgrade.upgradeType == UpgradeType::BonusCashier)
        return allProfits / double(World().CurrentCharacters().size());
    return allProfits * 0.3;
}

bool BuyUpgrade(const StageUpgradeConfigItem& upgrade) {
    if (!World().CompleteUpgrade(upgrade.upgradeId)) return false;
    Purse().RemoveResource(MoneyType::Gold, upgrade.goldRequiredBigInt, ResourceSpendSourceType::None, "", true);
    WorldMessenger::Publish(DataScope{}, UpdatedUpgradeMessage{upgrade});
    return true;
}

}  // namespace

void SimplePlayer::Act() {
    if (_pupil.Follow()) {
        ++_novelties;
        ++_chances;
        return;
    }
    if (_interest == Interest::Stalls)
        CloseWindows();
    else if (_windows.Act())
        return;
    if (engine::finger::find(ScreenIds::HOME_EVENT_OFFER)) return EventMap::Work();
    if (!World().StageContainer()) return;
    if (std::exchange(_stage, World().CurrentStageId()) != World().CurrentStageId()) {
        _isLeaving = false;
        _income = 0;
        _goldLeft = Gold();
    }
    if (_isLeaving) return;
    OpenBoxes();
    TakeTips();
    ClaimQuest();
    Buy();
    if (_interest == Interest::Stalls) GoOn();
}

int SimplePlayer::PurchasesLeft() const {
    int left = 0;
    for (const Ref<Stall>& stall : World().CurrentStalls()) left += World().CurrentStallMaxLevel() - LevelOf(stall);
    return left;
}

void SimplePlayer::CloseWindows() {
    if (!Get<UIManager>().IsOpenedAModal() || Get<UIManager>().IsTransitioning()) return;
    const std::string top = Get<UIManager>().CurrentModal()->path();
    if (top == ModalIds::PVP_ARENA_GAME && engine::finger::find(top + "/_loadingPanel")) return;
    for (const char* button :
         {"ui-modal-new-stage/_startButton", "ui-modal-new-stage-receive-rewards/_collectButton",
          "ui-modal-tutorial-select-character/_confirmButton", "ui-modal-pvp-arena-battle-result/_nextButton",
          "ui-modal-fight-select-reward/_claimButton"})
        if (std::string_view(button).starts_with(top + "/") && engine::finger::find(button))
            return run(engine::finger::tap(button));
    run(engine::finger::pressBack());
}

void SimplePlayer::OpenBoxes() {
    for (const Ref<NewBox>& box : engine::scene().findAll<NewBox>()) box->Click();
}

void SimplePlayer::TakeTips() {
    for (const Ref<TipPoint>& point : World().StageContainer()->TipPoints())
        if (point->HaveTip()) point->Click();
}

void SimplePlayer::ClaimQuest() {
    if (_quest && _quest->QuestStateType == QuestStateType::Claimed) ++_claims;
    _quest = CurrentQuest();
    if (CanClaim() && _tap.isDone() && !Get<UIManager>().IsOpenedAModal())
        _tap = engine::finger::tap("ui-screen-home/_claimButton");
}

bool SimplePlayer::CanClaim() const { return _quest && _quest->QuestStateType == QuestStateType::CanClaim; }

void SimplePlayer::Buy() {
    _income += (std::max(Gold() - _goldLeft, 0.0) - _income) / 15;
    _chances += std::ranges::any_of(Offers(), [](const Offer& offer) { return offer.price.toDouble() <= Gold(); });
    while (BuyBest()) {
    }
    _goldLeft = Gold();
}

std::vector<SimplePlayer::Offer> SimplePlayer::Offers() {
    std::vector<Offer> offers;
    double allProfits = 0;
    for (const Ref<Stall>& stall : World().CurrentStalls()) {
        const Ref<PlayerStallData>& data = stall->PlayerData();
        if (!data || !stall->UI()->object().active()) continue;  // not for sale yet
        const StallConfigItem& config = stall->ConfigData();
        const double profit = ProfitOf(config.stallId);
        allProfits += profit;
        const bool isStar =
            std::ranges::count(World().CurrentStarsConfig(), data->Level + 1, &StallStarConfig::starLevelRequired) > 0;
        if (data->Level < 1)
            offers.push_back({config.unlockGoldRequiredBigInt, config.baseGoldProfitBigInt.toDouble(), true,
                              [stall] { return stall->UI()->OnUnlock(); }});
        else if (data->Level < World().CurrentStallMaxLevel())
            offers.push_back({data->GetGoldUpgrade(), profit * (isStar ? 1.2 : 0.1), isStar,
                              [stall] { return stall->UI()->OnUpgrade(); }});
    }
    for (const StageUpgradeConfigItem& upgrade : World().UpgradeConfigItems())
        if (const double gain = GainOf(upgrade, allProfits); gain > 0 && !World().IsCompletedUpgrade(upgrade.upgradeId))
            offers.push_back({upgrade.goldRequiredBigInt, gain, true, [upgrade] { return BuyUpgrade(upgrade); }});
    return offers;
}

bool SimplePlayer::BuyBest() {
    std::vector<Offer> offers = Offers();
    std::ranges::stable_sort(offers, {}, [this](const Offer& offer) {
        const double price = offer.price.toDouble();
        return price < _income * SMALL_CHANGE ? 0 : price / offer.gain;
    });
    for (const Offer& offer : offers) {
        if (!Purse().IsEnoughResource(MoneyType::Gold, offer.price)) {
            if (offer.price.toDouble() <= Gold() + _income * PATIENCE) return false;
        } else if (offer.buy()) {  // some are refused: the first stage leads to its upgrades
            _novelties += offer.isNovel;
            return true;
        }
    }
    return false;
}

void SimplePlayer::GoOn() {
    if (PurchasesLeft() > 0 || World().CurrentStageIsFinal() || Get<UIManager>().IsOpenedAModal()) return;
    if (!Purse().IsEnoughResource(MoneyType::Gold, World().CurrentCompleteStageGoldRequired())) return;
    if (CanClaim()) return;
    _isLeaving = true;
    for (const StageInfo& stage : World().CurrentStagesInWorldConfig())
        if (stage.stageId == _stage) Purse().AddResources(stage.completeRewards, ResourceEarnSourceType::CompleteStage);
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{World().CurrentWorldId(), World().CurrentWorldId(),
                                                                World().CurrentStageId() + 1, false, true});
}

}  // namespace Runtime
