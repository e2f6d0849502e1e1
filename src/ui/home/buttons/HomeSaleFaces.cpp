/*
 * Shows the running flash sale and exclusive sale one at a time. Initialize wires the buttons,
 * registers with both sale timers and shows a first face; DeInitialize must undo the registration,
 * since the timers were given a pointer to this object. In between, Rotate adds up the time and
 * CheckAndDisplaySale picks the next face, with _displaying as the memory of whose turn it was.
 * Pictures and remaining times come in through the two timer interfaces.
 */
#include "ui/home/buttons/HomeSaleFaces.h"

#include "app/launch/GameManager.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/StringExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "shop/ui/OfferWindowData.h"
#include "ui/home/buttons/HomeOfferBadge.h"

namespace Runtime {

COMPONENT(HomeSaleFaces);

namespace {

const PlayerShopOperation& Shop() { return *Get<SaveLoadManager>().PlayerShopOperation; }
bool HasFlashSale() { return Shop().IsShowingFlashSale(); }
bool HasExclusiveSale() { return Shop().IsShowingExclusiveSale(); }

// Rewards that are not money are left out, so the list can be shorter than the pack's and even
// empty; the callers check for that.
std::vector<std::string> MoneyIcons(const IAPConfigItem& pack) {
    std::vector<std::string> icons;
    for (const ResourceData& reward : pack.rewards)
        if (reward.resourceType == ResourceType::Money)
            icons.push_back(UISpriteKeys::GetSpriteResourceSimple(reward.ResourceId()));
    return icons;
}

void Visit(const char* screenName, const char* modalId, engine::Ref<IModalData> data) {
    Get<FirebaseManager>().LogVisitPackScreen("HOME_SCREEN", screenName);
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(modalId, std::move(data)));
}

}  // namespace

void HomeSaleFaces::describe(engine::Fields<HomeSaleFaces>& f) {
    FIELD_LIST(HomeSaleFaces, _intervalDisplaySale, _exclusiveSaleFace, _flashSaleFace, _exclusiveSaleButton,
               _flashSaleButton, _exclusiveSaleRemainTimeText, _flashSaleRemainTimeText, _exclusiveResourceIcons,
               _flashSaleResourceIcon)
}

void HomeSaleFaces::Initialize() {
    // Acting as if the exclusive sale had just been on lets a running flash sale come first in the
    // call at the end.
    _displaying = Sale::Exclusive;
    // One loader per image: SetExclusiveSaleVisual uses the same index for both lists, so this
    // comes before the timers know this object.
    _exclusiveIcons.resize(_exclusiveResourceIcons.size());
    UIExtensions::SetClickListener(_exclusiveSaleButton, [] {
        Visit("exclusive_sale", ModalIds::EXCLUSIVE_SALE, engine::make<EmptyModalData>());
    });
    UIExtensions::SetClickListener(_flashSaleButton, [] {
        Visit("flash_sale", ModalIds::FLASH_SALE, engine::make<FlashSaleModalData>(MoneyType::None, false, false));
    });
    Get<GameManager>().FlashSaleTimer->RegisterUI(this);
    Get<GameManager>().ExclusiveSaleTimer->RegisterUI(this);
    CheckAndDisplaySale();
}

void HomeSaleFaces::DeInitialize() {
    Get<GameManager>().FlashSaleTimer->UnregisterUI(this);
    Get<GameManager>().ExclusiveSaleTimer->UnregisterUI(this);
}

void HomeSaleFaces::Rotate(float deltaTime) {
    _currentDisplaySale += deltaTime;
    if (_currentDisplaySale >= _intervalDisplaySale) CheckAndDisplaySale();
}

void HomeSaleFaces::CheckAndDisplaySale() {
    _currentDisplaySale = 0;
    // With both sales running the turns go Exclusive, Flash, Exclusive. A single one keeps its
    // place, and showing it again does nothing. With none, both faces are hidden.
    if (HasFlashSale() && (_displaying == Sale::Exclusive || !HasExclusiveSale()))
        _displaying = Sale::Flash;
    else
        _displaying = HasExclusiveSale() ? Sale::Exclusive : Sale::None;
    HideAndShow(_displaying);
}

// _displaying is left as it was, so the next CheckAndDisplaySale goes on with the turns.
void HomeSaleFaces::HideAllSales() { HideAndShow(Sale::None); }

/// A face that is replaced goes at once: two of them would push the column down for a moment.
void HomeSaleFaces::HideAndShow(Sale sale) {
    sale == Sale::Flash ? _flashSaleFace->Show() : _flashSaleFace->ForceHide();
    sale == Sale::Exclusive ? _exclusiveSaleFace->Show() : _exclusiveSaleFace->ForceHide();
}

void HomeSaleFaces::SetFlashSaleVisual() {
    // A sale that has ended shrinks away here, but the other face waits for the next
    // CheckAndDisplaySale.
    if (!HasFlashSale()) return _flashSaleFace->Leave();
    const auto icons = MoneyIcons(Shop().GetCurrentFlashSaleIAPConfigItem());
    // Of several money rewards the last one gives the picture; without one the image stays as it
    // is.
    if (!icons.empty()) _flashIcon.Show(_flashSaleResourceIcon, icons.back(), destroyToken());
}

void HomeSaleFaces::SetExclusiveSaleVisual() {
    if (!HasExclusiveSale()) return _exclusiveSaleFace->Leave();
    const auto icons = MoneyIcons(Shop().GetCurrentExclusiveIAPConfigItem());
    for (size_t i = 0; i < _exclusiveResourceIcons.size(); ++i) {
        // With three images and two icons, the third image is switched off; icons beyond the
        // number of images are dropped.
        _exclusiveResourceIcons[i]->object().setActive(i < icons.size());
        if (i < icons.size()) _exclusiveIcons[i].Show(_exclusiveResourceIcons[i], icons[i], destroyToken());
    }
}

void HomeSaleFaces::UpdateCurrentFlashSaleTime(double time) {
    _flashSaleRemainTimeText->setText(StringExtensions::GetFormatedTime(time));
}

void HomeSaleFaces::UpdateCurrentExclusiveSaleTime(double time) {
    _exclusiveSaleRemainTimeText->setText(StringExtensions::GetFormatedTime(time));
}

}  // namespace Runtime
