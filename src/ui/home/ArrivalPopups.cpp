/*
 * Decides which windows the home screen should bring up, and in which order. Gather makes a Checks
 * object, whose Run picks the checks by occasion; each check looks at the player's data, and those
 * that find a window due add it to _popups in the order they run. Large windows use up _budget,
 * which the offers look at before they join. Some checks also change data: they start offers,
 * grant the sign-in gems or save. Each popup carries a condition that can be asked again when its
 * turn comes.
 */
#include "ui/home/ArrivalPopups.h"

#include <algorithm>

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/world/RatingTriggerConfig.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/number/Random.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ui/OfferWindowData.h"
#include "ui/common/resources/ReceivedItemsModal.h"
#include "ui/home/StallLevels.h"

namespace Runtime {
namespace {

constexpr int SIGN_IN_GEMS = 10;
constexpr int LEVEL_THAT_ASKS_FOR_RATING = 60;

using Condition = std::function<bool()>;
constexpr auto ALWAYS = [] { return true; };

const IAPConfigItem& Product(IAPProductId id) { return Get<DataConfigManager>().GetData<IAPConfig>()->GetData(id); }
PlayerShopOperation& Shop() { return *Get<SaveLoadManager>().PlayerShopOperation; }
Condition IsOnSale(IAPProductId id) {
    // Keeps only the id and asks the shop at each call, so a later call sees what was bought
    // meanwhile.
    return [id] { return Shop().CanShowOfferBasedOnBuyTimeAndUnlockCondition(Product(id), true); };
}

/// One walk through all checks.
class Checks {
public:
    explicit Checks(const PopupOccasion& occasion) : _occasion(occasion) {}

    std::vector<ArrivalPopup> Run() {
        // Offline earnings come first, and are the only thing a return from another app can bring.
        // TutorialEnd gets an empty list.
        if (IsArrival() || _occasion.kind == PopupOccasion::Return) Try({&Checks::OfflineEarnings});
        if (_occasion.kind == PopupOccasion::Return || _occasion.kind == PopupOccasion::TutorialEnd) return _popups;
        // The order matters: TriggerExclusiveSale has to start a sale before ExclusiveSale asks
        // whether one is showing, and SevenDays and Tournament take their share of the budget
        // before the offers look at it.
        Try({&Checks::TriggerPiggyBank, &Checks::SevenDays, &Checks::TriggerExclusiveSale});
        if (IsArrival())
            Try({&Checks::Tournament, &Checks::SpecialOffer, &Checks::FlashSale, &Checks::CheckSaveLoadRewards,
                 &Checks::TriggerSubscription, &Checks::ReturnRewards});
        Try({&Checks::ExclusiveSale, &Checks::CheckAndDisplayOffers, &Checks::Rating});
        if (_occasion.stallId == 0) Try({&Checks::WorldEventGate});
        return _popups;
    }

private:
    /// One that fails doesn't take the others with it.
    void Try(std::initializer_list<void (Checks::*)()> checks) {
        // What a check did before it threw stays done: a window already queued remains, and budget
        // already spent isn't given back.
        for (const auto check : checks) {
            try {
                (this->*check)();
            } catch (const std::exception&) {
                engine::log::exception("a check for popups failed");
            }
        }
    }

    bool IsArrival() const { return _occasion.kind == PopupOccasion::Arrival; }
    /// Once a session: the player may open and decline it himself before its turn comes.
    static Condition Once(SessionDisplayPopupType type, Condition isOn) {
        // Used twice: the check calls it at once, and the popup carries a copy for later. It must
        // capture by value and not the Checks object, which is gone when Gather returns.
        return [type, isOn = std::move(isOn)] {
            return Get<SaveLoadManager>().PlayerSettingsOperation->ShouldSessionDisplay(type) && isOn();
        };
    }
    void Save() { _player.Save(false, false); }

    void Queue(const std::string& window, const Condition& isDue = ALWAYS,
               engine::Ref<IModalData> data = engine::make<EmptyModalData>()) {
        _popups.push_back({{window, std::move(data)}, isDue});
    }
    // For the windows that count against the budget; Queue alone leaves it as it is. Nothing here
    // tests what is left, so the budget goes from 2 to -1 when seven days, tournament and return
    // reward are all due. That is why the offers ask for more than zero.
    void Promote(const std::string& window, const Condition& isDue = ALWAYS,
                 engine::Ref<IModalData> data = engine::make<EmptyModalData>()) {
        Queue(window, isDue, std::move(data));
        --_budget;
    }

    // ---- What the player is owed comes whatever is left of the budget

    void OfflineEarnings() {
        if (ArrivalPopups::HasOfflineEarnings()) Queue(ModalIds::OFFLINE_REWARDS);
    }

    void SevenDays() {
        PlayerDailyRewardsOperation& rewards = *_player.PlayerDailyRewardsOperation;
        // A reward triggered just now is shown after a purchase too; one that was already waiting
        // is shown only on arrival, so it doesn't come back with each purchase.
        if (rewards.CheckAndTriggerSevenDayRewards() || (IsArrival() && rewards.CanClaimSevenDaysRewards()))
            Promote(ModalIds::SEVEN_DAYS_REWARD);
    }

    void Tournament() {
        const PlayerIntervalTournamentEventOperation& tournament = *_player.PlayerIntervalTournamentEventOperation;
        if (tournament.CanAccess() && !tournament.ClaimedPreviousRewards())
            Promote(ModalIds::INTERVAL_TOURNAMENT_EVENT);
    }

    void CheckSaveLoadRewards() {
        if (Get<AuthenticationManager>().NotLoggedIn() ||
            !_player.PlayerSettingsOperation->ShouldReceiveLoginRewards() ||
            _player.PlayerGeneralOperation->IsReceivedLoggedInRewards())
            return;
        const ResourceData gems(MoneyType::Gem, SIGN_IN_GEMS);
        // The gems and both marks go in before the one Save, and the window comes last, so the
        // grant doesn't depend on the window being opened.
        _player.PlayerResourceOperation->AddResource(gems, ResourceEarnSourceType::SaveLoadReward);
        _player.PlayerSettingsOperation->SetShouldReceiveLoginRewards(false);
        _player.PlayerGeneralOperation->SetReceiveLoginReward();
        Save();
        const std::string title = LocalizationManager::GetLocalize("logged_in_reward_title");
        Queue(ModalIds::RECEIVED_ITEMS, ALWAYS, engine::make<ReceivedItemsModalData>(ResourceRows{gems}, title));
    }

    void ReturnRewards() {
        if (!_player.PlayerReturnRewardOperation->CheckAndTriggerReturnReward().IsTriggered) return;
        Save();
        Promote(ModalIds::RETURN_REWARD);
    }

    // ---- Offers that start without a popup

    void TriggerPiggyBank() {
        if (Shop().CanShowOfferBasedOnBuyTimeAndUnlockCondition(Product(IAPProductId::PiggyBank), false) &&
            Shop().CheckAndTriggerPiggyBank())
            Save();
    }

    void TriggerExclusiveSale() {
        if (Shop().CheckAndTriggerExclusiveSale()) Save();
    }

    void TriggerSubscription() { Shop().CheckAndTriggerSubscription(IAPProductId::SkipAdsSub); }

    // ---- Offers

    void SpecialOffer() {
        const Condition isDue = Once(SessionDisplayPopupType::SpecialOffer, [] {
            return Get<SaveLoadManager>().PlayerSpecialOfferEventOperation->IsCanShow();
        });
        // How far the player has come in the worlds is tested only here; the condition that goes
        // with the popup covers the session and the event.
        if (_budget > 0 && isDue() &&
            _player.PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::MiniGameEvent))
            Promote(ModalIds::GetSpecialOfferEvent(_player.PlayerSpecialOfferEventOperation->VisualId()), isDue);
    }

    void FlashSale() {
        const Condition isDue = Once(SessionDisplayPopupType::FlashSale, [] { return Shop().IsShowingFlashSale(); });
        if (_budget > 0 && isDue())
            Promote(ModalIds::FLASH_SALE, isDue, engine::make<FlashSaleModalData>(MoneyType::None, false, false));
    }

    void ExclusiveSale() {
        const Condition isDue =
            Once(SessionDisplayPopupType::ExclusiveSale, [] { return Shop().IsShowingExclusiveSale(); });
        if (_budget > 0 && isDue()) Promote(ModalIds::EXCLUSIVE_SALE, isDue);
    }

    void CheckAndDisplayOffers() {
        // These tests have effects: each may start its package. The chain stops at the first that
        // fails, so Amethyst isn't started unless Topaz passes, nor Ruby unless both do.
        const bool hasStarterPack = CheckNormalIAPPackageShouldBeTriggered(IAPProductId::StarterPackTopaz) &&
                                    CheckNormalIAPPackageShouldBeTriggered(IAPProductId::StarterPackAmethyst) &&
                                    CheckNormalIAPPackageShouldBeTriggered(IAPProductId::StarterPackRuby);
        // Only Ruby's sale is asked about again later. The starter pack needs no budget and shuts
        // out the other packs, which get their chance only when it isn't queued, on arrival and
        // with budget left.
        const Condition isDue = Once(SessionDisplayPopupType::StarterPack, IsOnSale(IAPProductId::StarterPackRuby));
        if (hasStarterPack && isDue())
            Queue(ModalIds::SHOP_OFFER_STARTER_PACK, isDue);
        else if (_budget > 0 && IsArrival())
            Packs();
    }

    bool CheckNormalIAPPackageShouldBeTriggered(IAPProductId id) {
        const IAPConfigItem& row = Product(id);
        if (!Shop().CanShowOfferBasedOnBuyTimeAndUnlockCondition(row, false)) return false;
        if (Shop().CheckAndTriggerIAPPackage(id)) Save();
        // Asked after the start above, so a package started just now is judged with its time
        // already set. A duration of zero or less means no limit.
        return row.duration <= 0 || Shop().CanShowOfferBasedOnDurationLimit(row);
    }

    /// Chance picks among them when the budget doesn't reach.
    void Packs() {
        std::vector<std::pair<const char*, Condition>> offers;
        const auto consider = [&](IAPProductId id, SessionDisplayPopupType type, const char* window) {
            if (const Condition isDue = Once(type, IsOnSale(id)); isDue()) offers.emplace_back(window, isDue);
        };
        consider(IAPProductId::ArenaPack1, SessionDisplayPopupType::ArenaOffer, ModalIds::SHOP_OFFER_ARENA_PACK);
        consider(IAPProductId::FlagPack, SessionDisplayPopupType::FlagOffer, ModalIds::SHOP_OFFER_FLAG);
        consider(IAPProductId::PetPack, SessionDisplayPopupType::PetOffer, ModalIds::SHOP_OFFER_PET);
        // The budget is above zero whenever this runs, so at least one offer stays if one is due.
        // With three due and a budget of 1, two are dropped by chance; those left keep their
        // order. The budget needn't be lowered for them, since Rating and WorldEventGate don't
        // read it.
        while (int(offers.size()) > _budget)
            offers.erase(offers.begin() + engine::Random::range(0, int(offers.size())));
        for (const auto& [window, isDue] : offers) Queue(window, isDue);
    }

    /// Asked at a proud moment: the stage's last stall has come far.
    void Rating() {
        const GameplayManager& game = Get<GameplayManager>();
        // The level must be exactly 60, so raising the stall further doesn't ask again. The id
        // must equal the number of stalls: with six of them, only stall 6 will do. An occasion
        // without a stall has level 0 and stops here.
        if (_occasion.stallLevel != LEVEL_THAT_ASKS_FOR_RATING ||
            _occasion.stallId != int(game.CurrentStallsConfig().size()))
            return;
        const RatingTriggerConfigItem& from = Get<DataConfigManager>().GetData<RatingTriggerConfig>()->Data();
        if (game.CurrentWorldId() >= from.unlockWorldId && game.CurrentStageId() >= from.unlockStageId &&
            !_player.PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::OPENED_RATING) &&
            _player.PlayerSettingsOperation->ShouldDailyDisplay(DailyDisplayPopupType::Rating))
            Queue(ModalIds::RATING);
    }

    void WorldEventGate() {
        const auto& event = Get<GameplayManager>().WorldEventOperation;
        PlayerSettingsOperation& settings = *_player.PlayerSettingsOperation;
        if (!event || !event->IsCanShow(false) || !settings.ShouldDailyDisplay(DailyDisplayPopupType::WorldEvent))
            return;
        // The day's mark is set and saved when the window is queued, not when it is shown.
        settings.SetDisplayPopup(DailyDisplayPopupType::WorldEvent);
        settings.SaveData();
        Queue(ModalIds::WORLD_EVENT_GATE);
    }

    const PopupOccasion _occasion;
    SaveLoadManager& _player = Get<SaveLoadManager>();
    std::vector<ArrivalPopup> _popups;
    int _budget = 2;  ///< how many more of the large ones the player may be shown
};

}  // namespace

std::vector<ArrivalPopup> ArrivalPopups::Gather(const PopupOccasion& occasion) { return Checks(occasion).Run(); }

bool ArrivalPopups::HasOfflineEarnings() {
    const GameplayManager& game = Get<GameplayManager>();
    // Takes a stall past level 1, enough time away, measured for an event world or an ordinary
    // one, and an income above zero, without which there would be nothing to collect.
    return HighestStallLevel() > 1 &&
           Get<SaveLoadManager>().PlayerGeneralOperation->IsEnoughTimeToShowOffline(game.IsInEventWorld()) &&
           game.CalculateGoldGainInSecond() > 0;
}

}  // namespace Runtime
