/*
 * Lets the player type a gift code and turns it into rewards. The window only trims the text and
 * holds the running task; the rest is done by free functions that work on copies and don't touch
 * the window. A code passes a check against those already received, then the service, then a check
 * that this game can grant its contents. Only after that is it recorded, granted and saved, and
 * what was received is shown in a popup.
 */
#include "app/ui/BaseModal.h"
#include "app/ui/CommonButton.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/types/ProductExtensions.h"
#include "core/util/StringExtensions.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/GiftCode.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "engine/base/Log.h"
#include "engine/controls/InputField.h"
#include "shop/purchase/IAPManager.h"
#include "ui/common/resources/ReceivedItemsModal.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/routes/Route.h"
#include "ui/save/Toast.h"

namespace Runtime {
namespace {

using engine::Ref;
using engine::Task;

/// Shown while the service is asked, however that ends.
struct Processing {
    Processing() { WorldMessenger::Publish(IAPScope{}, StartIAPProcessMessage{}); }
    ~Processing() { WorldMessenger::Publish(IAPScope{}, StopIAPProcessMessage{}); }
    Processing(const Processing&) = delete;
};

// The guard spans the request alone, so the processing display has ended before a message is shown
// or anything is granted. An exception ends it as well.
Task<GiftCodeResponseData> Ask(std::string code) {
    const Processing processing;
    co_return co_await GiftCodes::Redeem(code, Get<SaveLoadManager>().PlayerSettingsOperation->PlayerId());
}

// Packs are asked for first and have their own way of granting. Another subscription adds no rows,
// and everything else is granted from the product table.
Task<ResourceRows> GrantProduct(IAPProductId productId) {
    const std::string name(engine::enumName(productId));
    if (IAPProductIdExtensions::IsSubscriptionPack(productId))
        co_return co_await Get<IAPManager>().ProcessPackGrantValid(name);
    if (IAPProductIdExtensions::IsSubscription(productId)) co_return ResourceRows();
    const Ref<IAPConfig> table = co_await Get<DataConfigManager>().Load<IAPConfig>();
    co_return co_await Get<IAPManager>().ProcessPurchaseValid(name, table->items);
}

/// A code may be newer than the game. It stays unused while its product, or all else that it holds, can't be granted.
/// Asking also loads every table that granting reads, so that no save holds the used code without its gift.
Task<bool> CanServe(Ref<GiftCodeData> data) {
    // With rows, one known row is enough: of two rows with one unknown the answer is yes, with
    // both unknown it is no. A code without rows starts as yes.
    bool canServe = data->GiveResourceContent.empty();
    // Don't stop at the first known row: the remaining calls load the tables that Grant will need.
    for (const GiftCodeResourceContent& row : data->GiveResourceContent)
        if (co_await ResourceInfo::IsKnown(ResourceId(row.Type, row.Id))) canServe = true;
    // For a code with a product, the product alone decides, whatever the rows gave. Its event pack
    // has to be loaded before CanGrant is asked.
    if (!data->IsIAP) co_return canServe;
    const Ref<IAPConfig> products = co_await Get<DataConfigManager>().Load<IAPConfig>();
    co_await IAPManager::LoadEventPack(products->GetData(data->ProductIAPId));
    co_return IAPManager::CanGrant(data->ProductIAPId);
}

/// What this version doesn't know doesn't keep the player from the rest.
Task<ResourceRows> Grant(GiftCodeResourceContent row) {
    const ResourceId id(row.Type, row.Id);
    if (co_await ResourceInfo::IsKnown(id))
        co_return Get<SaveLoadManager>().PlayerResourceOperation->AddResource(id, row.Value,
                                                                              ResourceEarnSourceType::GiftCode);
    engine::log::warning("a gift code holds something that this version doesn't know");
    co_return ResourceRows();
}

/// For developers: counted nowhere and not shown.
void GrantCheat(const GiftCodeData& data) {
    const ResourceId money(ResourceType::Money, uint16_t(data.MoneyType));
    const engine::BigInt amount = StringExtensions::ParseToBigInteger(data.CheatResource);
    Get<SaveLoadManager>().PlayerResourceOperation->AddResource(money, amount, ResourceEarnSourceType::None, "", true);
}

// The order is record, product, rows, cheat amount, save. The single save at the end puts the
// record and the gift on disk together. The record parameter is held by this coroutine, so the
// reference into it stays valid across the waits.
Task<ResourceRows> Receive(std::string code, Ref<GiftCodeData> record) {
    const GiftCodeData& data = *record;
    // Before anything is granted, so that no failure lets the code pay twice.
    if (data.CheatResource.empty()) Get<SaveLoadManager>().PlayerGeneralOperation->ReceiveGiftCode(code);
    std::vector<ResourceRows> granted;
    if (data.IsIAP) granted.push_back(co_await GrantProduct(data.ProductIAPId));
    for (const GiftCodeResourceContent& row : data.GiveResourceContent) granted.push_back(co_await Grant(row));
    if (!data.CheatResource.empty()) GrantCheat(data);
    Get<SaveLoadManager>().Save(true, false);
    co_return ResourceDataExtenstions::MergeRewards(granted);
}

// Each way out but two tells the player something: without a signed-in user nothing happens, and a
// gift without rows opens no popup.
Task<> Redeem(std::string code) {
    if (!Get<AuthenticationManager>().IsAuthenticated()) co_return;
    // Asked before the service, so a code that is known to be used costs no request.
    if (Get<SaveLoadManager>().PlayerGeneralOperation->IsReceiveGiftCode(code)) {
        Toast(LocalizeKeys::GetServerCode(ErrCode::IsExpired), ToastType::Err);
        co_return;
    }
    try {
        const GiftCodeResponseData answer = co_await Ask(code);
        const bool isAccepted = answer.Code == ErrCode::Success;
        // The contents are looked at only for an accepted code. Leaving here skips Receive, so the
        // code is neither recorded nor granted and can be entered again after an update.
        if (isAccepted && !co_await CanServe(answer.Data)) {
            Toast("gift_code_too_new", ToastType::Warning);
            co_return;
        }
        Toast(LocalizeKeys::GetServerCode(answer.Code), isAccepted ? ToastType::Success : ToastType::Err);
        if (!isAccepted) co_return;
        const ResourceRows granted = co_await Receive(code, answer.Data);
        // A cheat amount adds no row, so a code that holds nothing else ends here after its
        // success message.
        if (granted.empty()) co_return;
        // The popup is awaited as part of the same task, so the window takes no other code until
        // this wait is over.
        co_await Route::Follow(
            Route::HomePopup(ModalIds::RECEIVED_ITEMS, engine::make<ReceivedItemsModalData>(granted)));
    } catch (const std::exception&) {
        engine::log::exception("a gift code was not redeemed");
        Toast("have_err_occured", ToastType::Err);
    }
}

/// Takes a text that grants rewards. What it started goes on when it is closed.
class GiftCodeModal : public BaseModal<EmptyModalData> {
public:
    FIELDS_AND_BASE(GiftCodeModal, BaseModal<>, _codeInputField, _redeemButton, _closeButton)

protected:
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _redeemButton->SetClickListener([this] { OnClickRedeem(); });
        _codeInputField->setText("");
        _codeInputField->focus();
        // This is no coroutine: everything above has run by the time the empty task is returned.
        return {};
    }

    void onCreate() override {
        BaseModal::onCreate();
        // The handler is added when the window is created, not in BaseInitialize, because add
        // appends: adding it twice would make one submission count twice.
        _codeInputField->submitted.add([this] {
            OnClickRedeem();
            _codeInputField->focus();  // a slip can be mended at once
        });
    }

private:
    // Reached by the button and by submitting the field. Text of nothing but blanks is empty once
    // trimmed and gets the error. While a code is being redeemed, another attempt is dropped
    // without a message. The initial empty task has to count as done, or the first tap would do
    // nothing.
    void OnClickRedeem() {
        const std::string code = GiftCodes::Trimmed(_codeInputField->text());
        if (code.empty())
            Toast("please_enter_valid_code", ToastType::Err);
        else if (_redeeming.isDone())
            _redeeming = Redeem(code);
    }

    Ref<engine::InputField> _codeInputField;
    Ref<AbstractCommonButton> _redeemButton;
    Ref<engine::Button> _closeButton;
    Task<> _redeeming;  ///< a second tap must not use the code again
};
COMPONENT(GiftCodeModal);

}  // namespace
}  // namespace Runtime
