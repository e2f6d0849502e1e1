/*
 * Draws the cards of timed sales and keeps them in step with the shop's timers. Initialize stores
 * a callback and follows the timer; the timer's interface calls then arrive in the subclass and go
 * on to Rebuild or ShowTime. Rebuild holds the common course and asks the subclass whether the
 * sale runs, which row it sells and how to draw its contents. The quick control wraps a flash sale
 * card and uses that callback to swap the usual offer for the sale.
 */
#include "shop/sales/SaleCards.h"

#include "core/ids/AssetKeys.h"
#include "shop/offers/OfferParts.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {

void SaleCard::describe(engine::Fields<SaleCard>& f) {
    f.base<ProductCard>();
    FIELD_LIST(SaleCard, _remainTimeText, _resourceImages)
}

void SaleCard::Initialize(std::function<void()> setupAction) {
    // Comes first, because a rebuild passes Life() to the icons that it loads.
    BeginLife();
    // Stored before the timer is followed, since that may rebuild the card at once and the first
    // call would otherwise be missed.
    _setupAction = std::move(setupAction);
    FollowTimer();
}

Task<> SaleCard::SetUp() {
    Initialize(nullptr);
    return {};
}

void SaleCard::Rebuild() {
    ShowIf(IsShowing());
    // The row is asked for only while the sale runs; without one there is no current product to
    // read.
    if (IsShowing()) {
        const IAPConfigItem& row = CurrentRow();
        run(Fill(row, {}));
        // Started without waiting, so the callback below can run before the contents are drawn.
        run(ShowContents(row));
        ShowCurrencies(row);
    }
    // Runs for a hidden card too, which is how an owner learns that the sale is over.
    if (_setupAction) _setupAction();
}

void SaleCard::ShowCurrencies(const IAPConfigItem& row) {
    // A copy, because the filter below removes rows and the table's own list must stay whole.
    ResourceRows currencies = row.rewards;
    std::erase_if(currencies, [](const ResourceData& reward) { return reward.resourceType != ResourceType::Money; });
    // Icons pair with images by index, so there must be as many before the loop uses them.
    _icons.resize(_resourceImages.size());
    for (size_t i = 0; i < _resourceImages.size(); ++i) {
        // With three images and one currency, the first image shows and two hide. Currencies
        // beyond the images are left out.
        _resourceImages[i]->object().setActive(i < currencies.size());
        if (i < currencies.size())
            _icons[i].Show(_resourceImages[i], UISpriteKeys::GetSpriteResourceSimple(currencies[i].ResourceId()),
                           Life());
    }
}

void SaleCard::ShowTime(double seconds) { Offer::ShowTime(*_remainTimeText, seconds); }

// ---- The flash sale

COMPONENT(ShopFlashSaleItemControl);

void ShopFlashSaleItemControl::describe(engine::Fields<ShopFlashSaleItemControl>& f) {
    f.base<SaleCard>();
    FIELD_LIST(ShopFlashSaleItemControl, _mainReward, _bonusReward, _bonusItemObjects, _bonusResourceObjects)
    OPTIONAL_LIST(ShopFlashSaleItemControl, _weaponImage)
}

bool ShopFlashSaleItemControl::IsShowing() const { return Offer::Shop().IsShowingFlashSale(); }
void ShopFlashSaleItemControl::FollowTimer() { Offer::Follow(this, Get<GameManager>().FlashSaleTimer); }

const IAPConfigItem& ShopFlashSaleItemControl::CurrentRow() const {
    return Offer::Shop().GetCurrentFlashSaleIAPConfigItem();
}

Task<> ShopFlashSaleItemControl::ShowContents(const IAPConfigItem& row) {
    // Rebuild does not wait for this task, so a second run can start while an earlier one is still
    // loading a reward. This wait stands before the first change to the card for that reason.
    co_await Newest();
    const auto isWeapon = [](const ResourceData& it) { return it.resourceType == ResourceType::LootingItemPack; };
    const ResourceRows& rewards = row.rewards;
    const auto weapon = std::ranges::find_if(rewards, isWeapon);
    // The bonus is searched from the back: a pack followed by gold and gems gives the pack as main
    // reward and gems as bonus.
    const auto bonus = std::find_if_not(rewards.rbegin(), rewards.rend(), isWeapon);
    // The size check keeps a single currency from being shown as both main reward and bonus. Two
    // packs and nothing else give no bonus.
    const bool hasBonus = rewards.size() > 1 && bonus != rewards.rend();
    const bool hasWeapon = weapon != rewards.end();
    TransformExtensions::SetActive(_bonusItemObjects, hasBonus && hasWeapon);
    TransformExtensions::SetActive(_bonusResourceObjects, hasBonus);
    // The image is optional in the layout, hence the test before use.
    if (hasWeapon && _weaponImage) _weapon.Show(_weaponImage, ResourceInfo::Icon(weapon->ResourceId()), Life());
    // Without a weapon the first reward is the main one, so gold and gems show gold here and gems
    // as bonus.
    if (!rewards.empty()) co_await Offer::ShowReward(_mainReward, hasWeapon ? *weapon : rewards.front());
    if (hasBonus) co_await Offer::ShowReward(_bonusReward, *bonus);
}

COMPONENT(QuickFlashSaleItemControl);

void QuickFlashSaleItemControl::describe(engine::Fields<QuickFlashSaleItemControl>& f) {
    FIELD_LIST(QuickFlashSaleItemControl, _disableObjects, _enableObjects, _flashSaleItemControl, _isAuto, _moneyType)
}

void QuickFlashSaleItemControl::Initialize(MoneyType moneyType) {
    // Set before the card is initialized, because the callback may run at once and UpdateUI reads
    // it.
    _currentMoneyType = moneyType;
    _flashSaleItemControl->Initialize([this] { UpdateUI(); });
}

void QuickFlashSaleItemControl::Deinitialize() { run(_flashSaleItemControl->CloseWithWindow()); }

void QuickFlashSaleItemControl::UpdateUI() {
    // One answer drives both groups, so the usual offer and the sale replace each other.
    const bool sellsIt = Offer::Shop().IsCurrentFlashSaleOpenedForLackResource(_currentMoneyType);
    TransformExtensions::SetActive(_disableObjects, !sellsIt);
    TransformExtensions::SetActive(_enableObjects, sellsIt);
}

void QuickFlashSaleItemControl::onEnable() {
    // Without _isAuto the owner has to call Initialize and Deinitialize itself.
    if (_isAuto) Initialize(_moneyType);
}

void QuickFlashSaleItemControl::onDisable() {
    if (_isAuto) Deinitialize();
}

// ---- The exclusive sale

struct ShopExclusiveSaleItemControl : SaleCard, IExclusiveSaleUI {
    Ref<ControlContainer> _container;

    bool IsShowing() const override { return Offer::Shop().IsShowingExclusiveSale(); }
    void SetExclusiveSaleVisual() override { Rebuild(); }
    void UpdateCurrentExclusiveSaleTime(double time) override { ShowTime(time); }
    void FollowTimer() override { Offer::Follow(this, Get<GameManager>().ExclusiveSaleTimer); }
    const IAPConfigItem& CurrentRow() const override { return Offer::Shop().GetCurrentExclusiveIAPConfigItem(); }

    Task<> ShowContents(const IAPConfigItem& row) override {
        co_await Newest();
        // Old cells are cleared, and that is awaited, before new ones come; otherwise a rebuild
        // would add to the previous list.
        co_await _container->cleanup();
        for (const ResourceData& reward : row.rewards) {
            // Cells use the Legendary look whatever the reward is.
            const Args cell{
                make<ResourceItemControl::Data>(reward.ResourceId(), reward.resourceNumber, RarityType::Legendary)};
            // Awaited one by one, which keeps the cells in the order of the row.
            co_await _container->show({ControlIds::RESOURCE_ITEM, false}, cell);
        }
    }

    FIELDS_AND_BASE(ShopExclusiveSaleItemControl, SaleCard, _container)
};
COMPONENT(ShopExclusiveSaleItemControl);

}  // namespace Runtime
