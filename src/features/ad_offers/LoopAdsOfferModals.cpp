/*
 * Five windows that each offer one prize for watching an ad. The shared base shows the prize, adds
 * an arena ticket where one is due, and on a claim asks the kind for its Prize: the ad placement
 * and a function that gives it. That function runs inside the callback passed to WatchAd, followed
 * by the ticket, one save and the caller's hideAction. The kinds differ in what they show and
 * give, and they leave saving to the base.
 */
#include "features/ad_offers/LoopAdsOfferModals.h"

#include "core/audio/AudioManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/l10n/LocalizationManager.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "shop/ads/AdRewardModal.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

namespace {

// Adds to the save data in memory and returns the granted rows for display. It doesn't save, so
// the caller has to.
ResourceRows Grant(MoneyType money, int amount) {
    return Get<SaveLoadManager>().PlayerResourceOperation->AddResource(money, amount, ResourceEarnSourceType::LoopAds);
}

Task<> ShowItem(ResourceItemControl& item, MoneyType money, int amount) {
    return item.Initialize({engine::make<ResourceItemControl::Data>(money, amount)});
}

}  // namespace

/// What the five offers share. Each kind shows its prize and says how it is given.
struct LoopAdsOfferModal : AdRewardModal<LoopAdsOfferModalData> {
    // What a kind hands to OnClaim. `give` must not count on a save of its own: OnClaim saves
    // after calling it.
    struct Prize {
        RewardAdsType placement;
        std::function<void()> give;
    };
    virtual Task<> ShowPrize() = 0;
    virtual Prize GetPrize() const = 0;

    // Templates have those that their kind needs.
    Ref<ResourceItemControl> _controlItem, _ticketControlItem;
    Ref<engine::Object> _ticketContainer;
    Ref<engine::Text> _durationText;
    Ref<LoopAdsOfferModalData> _data;

    Task<> BaseInitialize(Ref<LoopAdsOfferModalData> data) override {
        // Set before anything else, because ShowPrize, HasTicketBeside and OnClaim read it.
        _data = data;
        BindButtons([this] { OnClaim(); });
        co_await ShowPrize();
        // The container and the ticket control are separate optional fields, so each is tested
        // before use.
        if (_ticketContainer) _ticketContainer->setActive(HasTicketBeside());
        if (HasTicketBeside()) co_await ShowItem(*_ticketControlItem, MoneyType::PVPTicker, 1);
    }

    // True only if the offer carries a ticket and the template has a control for it. OnClaim pays
    // a ticket on this answer, so a kind that counts the ticket in its own prize must have no such
    // control, or it would be paid twice.
    bool HasTicketBeside() const { return _data->isShouldGiveTicket && _ticketControlItem; }

    // Collects the prize and the screen places at the press, then leaves the paying to the ad's
    // callback.
    void OnClaim() {
        const Prize prize = GetPrize();
        std::optional<engine::vec3> ticketPlace;
        if (HasTicketBeside()) ticketPlace = _ticketControlItem->object().position();
        // Holds copies and the shared data instead of the window, so paying needs none of the
        // window's controls. The save comes after both the prize and the ticket and covers the two
        // together. hideAction comes last and may be empty.
        const auto pay = [prize, ticketPlace, data = _data] {
            prize.give();
            if (ticketPlace) DataUtils::DisplayRewards(Grant(MoneyType::PVPTicker, 1), *ticketPlace);
            Get<SaveLoadManager>().Save(false, false);
            if (data->hideAction) data->hideAction();
        };
        WatchAd(prize.placement, pay, DataUtils::ShowOfferAds);
    }

    // Makes the `give` of the kinds that pay money. The place is read now, while the claim is
    // being prepared, and not when the money is paid. It needs _controlItem in the template.
    std::function<void()> Money(MoneyType money, int amount) const {
        return [=, place = _controlItem->object().position()] {
            PayMoney(money, amount, ResourceEarnSourceType::LoopAds, place);
        };
    }

    // Takes seconds and shows minutes: 600 goes into the inner text as 10, and 90 as 1.5, since
    // the division is in floats. The result is then set into the outer sentence.
    Task<> ShowDuration(float seconds) {
        _durationText->setText(
            engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::KEY_DURATION_WITH_TIME),
                               engine::formatText(LocalizationManager::GetLocalize("time_minutes"), seconds / 60)));
        return {};
    }

    // The fields are listed as optional, since a money kind has no use for _durationText and a
    // duration kind none for _controlItem.
    static void describe(engine::Fields<LoopAdsOfferModal>& f) {
        f.base<AdRewardModal>();
        OPTIONAL_LIST(LoopAdsOfferModal, _controlItem, _ticketControlItem, _ticketContainer, _durationText)
    }
};

struct LoopAdsOfferGemModal : LoopAdsOfferModal {
    Task<> ShowPrize() override { return ShowItem(*_controlItem, MoneyType::Gem, _data->data.gemOfferValue); }
    Prize GetPrize() const override {
        return {RewardAdsType::LoopAdsGem, Money(MoneyType::Gem, _data->data.gemOfferValue)};
    }
    FIELDS_AND_BASE(LoopAdsOfferGemModal, LoopAdsOfferModal)
};
COMPONENT(LoopAdsOfferGemModal);

struct LoopAdsOfferLootModal : LoopAdsOfferModal {
    Task<> ShowPrize() override {
        return ShowItem(*_controlItem, MoneyType::LootingTicket, _data->data.lootingOfferValue);
    }
    Prize GetPrize() const override {
        return {RewardAdsType::LoopAdsLoot, Money(MoneyType::LootingTicket, _data->data.lootingOfferValue)};
    }
    FIELDS_AND_BASE(LoopAdsOfferLootModal, LoopAdsOfferModal)
};
COMPONENT(LoopAdsOfferLootModal);

/// The ticket on top is simply one more of its own.
struct LoopAdsOfferArenaModal : LoopAdsOfferModal {
    // The flag converts to 0 or 1, so an offer of 3 tickets becomes 4 when it is set. ShowPrize
    // and GetPrize both use this sum, which keeps the number shown and the number paid equal.
    int Tickets() const { return _data->data.arenaTicketOfferValue + int(_data->isShouldGiveTicket); }
    Task<> ShowPrize() override { return ShowItem(*_controlItem, MoneyType::PVPTicker, Tickets()); }
    Prize GetPrize() const override {
        return {RewardAdsType::LoopAdsArena, [tickets = Tickets(), place = _controlItem->object().position()] {
                    DataUtils::DisplayRewards(Grant(MoneyType::PVPTicker, tickets), place);
                }};
    }
    FIELDS_AND_BASE(LoopAdsOfferArenaModal, LoopAdsOfferModal)
};
COMPONENT(LoopAdsOfferArenaModal);

struct LoopAdsOfferProductiveModal : LoopAdsOfferModal {
    Task<> ShowPrize() override { return ShowDuration(_data->data.speedUpDuration); }
    // Switches the boost on in the world's data, which the base then saves. The sound is started
    // without waiting for it, so the save isn't held up.
    Prize GetPrize() const override {
        return {RewardAdsType::LoopAdsProductive, [seconds = _data->data.speedUpDuration] {
                    Get<SaveLoadManager>().PlayerWorldOperation->SetEnableProductive(seconds);
                    engine::run(Get<AudioManager>().PlaySfx(SoundIds::LEVEL_UP_BIG));
                }};
    }
    FIELDS_AND_BASE(LoopAdsOfferProductiveModal, LoopAdsOfferModal)
};
COMPONENT(LoopAdsOfferProductiveModal);

struct LoopAdsOfferExtraWorkerModal : LoopAdsOfferModal {
    Task<> ShowPrize() override { return ShowDuration(_data->data.extraWorkerDuration); }
    // The duration is copied into the function, so the prize is fixed at the press.
    Prize GetPrize() const override {
        return {RewardAdsType::LoopAdsExtraWorker, [seconds = _data->data.extraWorkerDuration] {
                    Get<SaveLoadManager>().PlayerWorldOperation->SetEnableExtraWorker(seconds);
                }};
    }
    FIELDS_AND_BASE(LoopAdsOfferExtraWorkerModal, LoopAdsOfferModal)
};
COMPONENT(LoopAdsOfferExtraWorkerModal);

}  // namespace Runtime
