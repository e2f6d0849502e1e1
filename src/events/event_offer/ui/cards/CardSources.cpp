// Where more cards come from: for gems, and out of the event's boxes.
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/cards/EventOfferCards.h"
#include "ui/common/ItemFace.h"
#include "ui/common/RarityTypeExtensions.h"
#include "ui/rewards/storage/RateWords.h"

namespace Runtime {

/// Sells what the next level lacks. The level-up itself is left to the window below.
struct EventOffersBuyMissingModal : BaseModal<EventOfferCardModalData> {
    Ref<EventOfferCard> _managerItemControl, _renovateItemControl;
    Ref<LevelStepView> _step;
    Ref<Text> _titleText;
    Ref<ControlContainer> _missingContainer;
    Ref<PriceButton> _buyButton;
    Ref<Button> _closeButton;

    // Set once a purchase has begun. Granting the cards changes just what the listeners follow,
    // and this keeps them from redrawing or closing the window in the middle of OnBought.
    bool _isBought = false;

    Task<> BaseInitialize(Ref<EventOfferCardModalData> data) override {
        const ResourceId card = data->card;
        const bool isManager = card.ResourceType() == ResourceType::EventCharacterCard;
        // A pooled instance keeps its fields, so the purchase of an earlier opening has to be
        // forgotten.
        _isBought = false;
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _titleText->setText(ResourceInfo::Name(card));
        _managerItemControl->object().setActive(isManager);
        _renovateItemControl->object().setActive(!isManager);
        // Runs after each change of the card or the event currency. If nothing is missing any
        // more, there is nothing to sell and the window closes; otherwise the rows and the price
        // are worked out anew.
        const auto follow = [this, card] {
            if (!_isBought) EventMap::LadderOf(card).Missing().empty() ? CloseOnceOpen() : run(ShowMissing(card));
        };
        // Registered before the first wait, so that a change while the controls are being filled
        // isn't missed.
        EventMap::OnChange(*this, card, follow);
        EventMap::OnChange(*this, MoneyType::EventCurrency, follow);
        co_await (isManager ? _managerItemControl : _renovateItemControl)->Show(card.Id());
        co_await ShowMissing(card);
    }

    Task<> ShowMissing(ResourceId card) {
        co_await Newest();
        // Read after the wait, so that the price and the rows come from the ladder as it is now.
        const LevelLadder ladder = EventMap::LadderOf(card);
        // Manager 7 becomes 107 and renovation 7 stays 7, which keeps the two apart in the spend
        // and earn records.
        const int target = card.Id() + (card.ResourceType() == ResourceType::EventCharacterCard ? 100 : 0);
        const ResourceRows missing = ladder.Missing();
        _step->ShowNext(ladder);
        _buyButton->SetPrice({MoneyType::Gem, ladder.GemsForMissing()});
        _buyButton->SetAvailable(true);
        // The callback holds its own copy of the missing rows, so a purchase grants exactly those
        // that this price was worked out for.
        _buyButton->OnBuy(ResourceSpendSourceType::EventOfferBuyMissing, std::to_string(target),
                          [this, missing, target] { run(OnBought(missing, target)); });
        co_await ResourceItemControl::ShowAll(_missingContainer, missing);
    }

    // Takes the rows by value, because the coroutine goes on after the button's callback has
    // returned. The order counts: first the flag and the button, then the grant, then the closing,
    // and the display of the rewards last.
    Task<> OnBought(ResourceRows missing, int target) {
        _isBought = true;
        // Switched off before the grant, so that a second tap while the window closes doesn't buy
        // again.
        _buyButton->SetAvailable(false);
        // Read while the window is still open, since the rewards are shown from this place after
        // it has closed.
        const engine::vec3 place = _missingContainer->object().position();
        const ResourceRows granted =
            EventMap::Purse().AddResources(missing, ResourceEarnSourceType::EventOfferBuyMissing,
                                           formatText("{0}_{1}", EventMap::SeasonSourceId(), target));
        co_await CloseOnceOpenAsync(false);
        DataUtils::DisplayRewards(granted, place);
    }

    FIELDS_AND_BASE(EventOffersBuyMissingModal, BaseModal, _managerItemControl, _renovateItemControl, _step, _titleText,
                    _missingContainer, _buyButton, _closeButton)
};
COMPONENT(EventOffersBuyMissingModal);

/// A kind of cards in a box: managers of one rarity, or without a rarity the renovations.
struct EventOffersGachaDetail : engine::Component {
    RarityType rarityType{};
    Ref<ItemFace> face;
    Ref<Text> chanceText, descriptionText;

    /// Answers the most cards that it gives.
    int Show(const EventsOfferChestsChestConfigItem& chest) {
        constexpr const char* green = "marked";
        const bool isRenovation = rarityType == RarityType::None;
        const auto& cards = FirstRow(chest.cards, &EventsOfferChestsChestCardConfigItem::cardRarityType, rarityType);
        // The row that was found counts only if it has the rarity asked for. A box without such
        // cards, or with a shard chance of 0, hides this entry and adds nothing to the total.
        const bool isGiven = isRenovation ? chest.shardChance > 0 : cards.cardRarityType == rarityType;
        object().setActive(isGiven);
        if (!isGiven) return 0;
        // An upper limit, as the description below says, and not a promised number.
        const int most = isRenovation ? chest.shardNumber : cards.cardNumber;
        const std::string kind = isRenovation ? InColor(green, Words("renovation"))
                                              : InColor(RarityTypeExtensions::GetRarityColorString(rarityType),
                                                        Words(LocalizeKeys::GetRarity(rarityType)));
        face->Show(
            isRenovation ? UISpriteKeys::SPRITE_UI_EVENT_OFFER_RENOVATE : UISpriteKeys::SPRITE_UI_EVENT_OFFER_MANAGER,
            rarityType);
        chanceText->setText(RateText(isRenovation ? chest.shardChance : cards.cardChance));
        descriptionText->setText(formatText(Words("card_up_to"), kind, InColor(green, std::to_string(most))));
        return most;
    }

    FIELDS(EventOffersGachaDetail, rarityType, face, chanceText, descriptionText)
};
COMPONENT(EventOffersGachaDetail);

// Shows what one box can give. The entries in _cards each decide from their own rarity whether
// they appear, and the window adds up their answers.
struct EventOffersGachaDetailModal : BaseModal<EventOffersGachaDetailModalData> {
    Ref<Button> _closeButton;
    Ref<Text> _chestNameText, _totalCardText;
    Ref<Image> _iconImage;
    Ref<ResourceItemControl> _goldItemControl, _currencyItemControl;
    std::vector<Ref<EventOffersGachaDetail>> _cards;
    LoadedIcon _icon;

    Task<> BaseInitialize(Ref<EventOffersGachaDetailModalData> data) override {
        const EventsOfferChestsChestConfigItem chest =
            FirstRow(EventTables().chests.chests, &EventsOfferChestsChestConfigItem::chestId, data->chestId);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _chestNameText->setText(Words(LocalizeKeys::GetEventOfferChestName(data->chestId, RunningEvent().VisualId())));
        _icon.Show(_iconImage,
                   UISpriteKeys::GetSpriteResource({ResourceType::EventOfferGachaBox, uint16_t(data->chestId)}),
                   Life());
        int total = 0;
        // Entries that answer 10, 3 and 0 make a total of 13; the one with 0 isn't given by this
        // box.
        for (const Ref<EventOffersGachaDetail>& row : _cards) total += row->Show(chest);
        _totalCardText->setText(std::to_string(total));
        co_await ShowAmount(_goldItemControl, ResourceId(ResourceType::GivingGold, 0), chest.givingGold);
        // The upper bound is treated as exclusive, so a range from 5 to 11 shows 10. Equal bounds
        // give 0, which hides the cell.
        co_await ShowAmount(_currencyItemControl, MoneyType::EventCurrency,
                            chest.minGivingCurrency < chest.maxGivingCurrency ? chest.maxGivingCurrency - 1 : 0);
    }

    // The cell is switched on or off at each opening, because a pooled window may still have it as
    // the last box left it. Without an amount the control isn't filled and the returned task is
    // empty.
    static Task<> ShowAmount(const Ref<ResourceItemControl>& cell, ResourceId resource, int amount) {
        cell->object().setActive(amount > 0);
        if (amount <= 0) return {};
        return MemoryExtensions::InitializeControl(
            cell, make<ResourceItemControl::Data>(resource, amount, RarityType::Legendary));
    }

    FIELDS_AND_BASE(EventOffersGachaDetailModal, BaseModal, _closeButton, _chestNameText, _totalCardText, _iconImage,
                    _goldItemControl, _currencyItemControl, _cards)
};
COMPONENT(EventOffersGachaDetailModal);

}  // namespace Runtime
