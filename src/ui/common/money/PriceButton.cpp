/*
 * Checks and takes prices, and keeps a button in step with its price and the player's balance.
 * SetPrice stores the price, and from then on Watch listens for changes of that resource while the
 * component is enabled. ShowLook derives the button's state from price, balance and availability.
 * A tap checks the balance again, since OnBuy builds on OnCanPay and then pays through
 * Payment::TryPay, so callers needn't check it themselves.
 */
#include "ui/common/money/PriceButton.h"

#include "app/ui/Window.h"
#include "engine/input/EventSystem.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {

COMPONENT(PriceButton);

namespace {

std::string PriceButtonText(ResourceId id, const BigInt& amount) {
    // Zero and negative amounts both count as free, here as in SetPrice and TryPay.
    if (amount <= 0) return Words(LocalizeKeys::KEY_FREE);
    return id == MoneyType::Gem ? amount.toString() : NumberExtensions::GetFormatNumber(amount);  // every gem counts
}

}  // namespace

bool Payment::CanPay(const ResourceData& price) {
    return Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(price.ResourceId(),
                                                                            price.ResourceNumberBigInt());
}

bool Payment::CanPayElseLead(const ResourceData& price, bool direct) {
    if (CanPay(price)) return true;
    // Only money has a place to lead the player to; a lack of anything else is told in a toast.
    if (price.resourceType == ResourceType::Money)
        DataUtils::TriggerGoToLackResource(MoneyType(price.resourceId), direct);
    else
        ShowToast(Words(LocalizeKeys::KEY_NOT_ENOUGH_RESOURCE));
    return false;
}

bool Payment::TryPay(const ResourceData& price, ResourceSpendSourceType source, const std::string& sourceId,
                     bool direct) {
    if (!CanPayElseLead(price, direct)) return false;
    const BigInt amount = price.ResourceNumberBigInt();
    // A free price succeeds without a spending being booked.
    if (amount > 0)
        Get<SaveLoadManager>().PlayerResourceOperation->RemoveResource(price.ResourceId(), amount, source, sourceId);
    return true;
}

void PriceButton::describe(engine::Fields<PriceButton>& f) {
    f.field<&PriceButton::direct>("direct");
    f.optional<&PriceButton::_priceIcon>("_priceIcon");
    f.field<&PriceButton::_priceLabel>("_priceLabel");
}

void PriceButton::SetPrice(const ResourceData& price) {
    const BigInt amount = price.ResourceNumberBigInt();
    _priceLabel->setText(PriceButtonText(price.ResourceId(), amount));
    if (_priceIcon) {
        _priceIcon->object().setActive(amount > 0);
        if (amount > 0) _loadedIcon.Show(_priceIcon, ResourceInfo::Icon(price.ResourceId()), destroyToken());
    }
    // This must be read before `_price` is overwritten, and so must the comparison below, which
    // needs the old price.
    const bool isFirst = !_price;
    const auto isFree = [](const ResourceData& cost) { return cost.ResourceNumberBigInt() <= 0; };
    const bool costsOtherThings =
        _price && (isFree(*_price) != isFree(price) || _price->ResourceId() != price.ResourceId());
    // Going from free to 50 gems, or from gems to gold, renews the object in the event system;
    // going from 50 to 60 gems doesn't, nor does the first price.
    if (costsOtherThings) engine::the<engine::EventSystem>().renew(object());
    _price = price;
    // onEnable returns early while there is no price, so the first one starts the watch here. If
    // the component isn't running yet, onEnable will do it.
    if (isFirst && isRunning()) Watch();
    ShowLook();
}

void PriceButton::OnBuy(ResourceSpendSourceType source, std::string sourceId, std::function<void()> bought) {
    OnCanPay([this, source, sourceId = std::move(sourceId), bought = std::move(bought)] {
        // The price is read at the time of the tap, so a later SetPrice holds for this listener
        // too. Saving comes last, so that the payment and what `bought` grants are stored
        // together.
        if (!Payment::TryPay(*_price, source, sourceId, direct)) return;
        bought();
        Get<SaveLoadManager>().Save();
    });
}

void PriceButton::OnCanPay(std::function<void()> buy) {
    get<AbstractCommonButton>()->SetClickListener([this, buy = std::move(buy)] {
        // What was bought now couldn't open its window: this is the second half of a double tap.
        if (Get<UIManager>().IsTransitioning()) return;
        // Without a price, or when switched off, the tap does nothing. A player who lacks the
        // price is led to more, and `buy` isn't called.
        if (_price && _isAvailable && Payment::CanPayElseLead(*_price, direct)) buy();
    });
}

void PriceButton::SetAvailable(bool isAvailable) {
    _isAvailable = isAvailable;
    ShowLook();
}

void PriceButton::onEnable() {
    if (!_price) return;
    Watch();
    ShowLook();
}

void PriceButton::Watch() {
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            // `_price` is set whenever this runs, as Watch is called only after a price is there.
            // Its resource is read anew for each message, so a change of currency needs no new
            // subscription.
            if (message.ResourceId == _price->ResourceId()) ShowLook();
        });
}

void PriceButton::ShowLook() {
    // A button that is switched off never counts as lacking, so it gets false for all four values.
    // Without a price nothing can be lacking either.
    const bool lacks = _isAvailable && _price && !Payment::CanPay(*_price);
    get<AbstractCommonButton>()->SetInteractable(_isAvailable && !lacks, lacks, lacks, lacks);
}

}  // namespace Runtime
