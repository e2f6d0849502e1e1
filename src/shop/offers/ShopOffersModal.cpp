// The pop-ups that sell one pack or boost each: one class, a markup for each.
#include "core/messages/ShopMessages.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "shop/offers/OfferParts.h"
#include "shop/offers/ShopOfferItemControl.h"

namespace Runtime {
namespace {

/// Leads to a sibling offer while that is on sale.
struct ShopOfferRedirectItem : engine::Component {
    Ref<Button> _redirectButton;
    std::string _modalOpenName;
    IAPProductId _iapProductId{};

    // The listener is set once here; after a purchase the window repeats only ShowIfOnSale.
    void Initialize() {
        UIExtensions::SetClickListener(_redirectButton, [this] { run(OnClick()); });
        ShowIfOnSale();
    }
    void ShowIfOnSale() {
        object().setActive(Offer::Shop().CanShowOfferBasedOnBuyTimeAndUnlockCondition(_iapProductId, false));
    }

    // Waits until the window around the link has closed before the sibling opens. A link to
    // IncreaseAllProfitX4Forever ignores _modalOpenName, while other products need that name set.
    Task<> OnClick() {
        co_await object().findAbove<BaseModal<>>()->CloseOnceOpenAsync(false);
        OpenModal(_iapProductId == IAPProductId::IncreaseAllProfitX4Forever ? ModalIds::SHOP_OFFER_X4_PROFIT_FOREVER
                                                                            : _modalOpenName);
    }

    FIELDS(ShopOfferRedirectItem, _redirectButton, _modalOpenName, _iapProductId)
};
COMPONENT(ShopOfferRedirectItem);

// Cards and links come from the markup, and a window may hold several of both. BaseInitialize
// fills them, and WillPopExit adds a farewell for the arena and pet packs.
struct ShopOffersModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton;
    std::vector<Ref<ShopOfferItemControl>> _offerItems;
    std::vector<Ref<ShopOfferRedirectItem>> _redirectItems;
    Ref<Object> _purchasedAllObject;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        for (const auto& link : _redirectItems) link->Initialize();
        Listen<BoughtIAPMessage>(ShopScope{}, [this] {  // the store may deliver the sibling late
            for (const auto& link : _redirectItems) link->ShowIfOnSale();
        });
        // Each card is awaited in turn, so all have settled their visibility before the check
        // below.
        for (const auto& card : _offerItems) {
            MarkPopupOf(card->ProductId());
            co_await card->Initialize(ProductCard::Row(card->ProductId()), {.closesWindow = true});
        }
        // Must follow the loop, because IsActive reads what UpdateUI decided during each card's
        // setup. With no cards at all none_of is true, and the object shows.
        _purchasedAllObject->setActive(
            std::ranges::none_of(_offerItems, [](const auto& card) { return card->IsActive(); }));
    }

    // Both profit boosts map to BuffProfit, so opening either marks the same pop-up. A product
    // without a row here marks nothing, which means a new pack needs its own row to be recorded as
    // shown.
    static void MarkPopupOf(IAPProductId product) {
        using enum SessionDisplayPopupType;
        constexpr std::pair<IAPProductId, SessionDisplayPopupType> popups[] = {
            {IAPProductId::IncreaseAllProfit, BuffProfit},
            {IAPProductId::IncreaseAllProfitX4Forever, BuffProfit},
            {IAPProductId::BuySkipAds3, OfferAds},
            {IAPProductId::ArenaPack1, ArenaOffer},
            {IAPProductId::PetPack, PetOffer},
            {IAPProductId::FlagPack, FlagOffer}};
        for (const auto& [sold, popup] : popups)
            if (sold == product) Offer::MarkAsShown(popup);
    }

    // The icons are started before the base goes on with the exit. Windows without these two packs
    // go straight to the base.
    Task<> WillPopExit(Args args) override {
        for (const auto& card : _offerItems) {
            if (card->ProductId() == IAPProductId::ArenaPack1)
                Introduce(TutorialSoftId::PACK_ARENA, FlyIconType::ArenaPack);
            if (card->ProductId() == IAPProductId::PetPack) Introduce(TutorialSoftId::PACK_PET, FlyIconType::PetPack);
        }
        return BaseModal::WillPopExit(args);
    }

    // The check also gates the animation: when it returns false, the window leaves without a
    // flying icon.
    static void Introduce(TutorialSoftId lesson, FlyIconType icon) {
        if (Get<SaveLoadManager>().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(lesson))
            Offer::FlyHome(icon, 0.75f);
    }

    FIELDS_AND_BASE(ShopOffersModal, BaseModal, _closeButton, _offerItems, _redirectItems, _purchasedAllObject)
};
COMPONENT(ShopOffersModal);

}  // namespace
}  // namespace Runtime
