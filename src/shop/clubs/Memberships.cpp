// The bunker club and the subscription of skip tickets: bought for some days or for ever, with a reward each day.
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/types/ProductExtensions.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "gameplay/timers/shop/ProductTimers.h"
#include "gameplay/timers/shop/ShopTimers.h"
#include "shop/offers/OfferParts.h"
#include "shop/ui/ProductCards.h"

namespace Runtime {
namespace {

// The result refers into the config table and is not a copy. BaseInitialize and SetUp keep it
// across their awaits, so the table must stay loaded while a window or a card fills itself.
const SubscriptionIAPConfigItem& SellingRow(IAPProductId membership) {
    return Get<DataConfigManager>().GetData<SubscriptionIAPConfig>()->GetSellingData(membership);
}

// Base of both membership windows. A subclass gives the product, books the reward through Grant,
// and registers with its clock once BaseInitialize is through. From then on the clock drives the
// window through UpdateUI, ShowTimeToClaim and ShowTimeToExpiry.
struct MembershipModal : BaseModal<EmptyModalData> {
    static constexpr const char* TIME_COLOUR = "countdown";

    // Fixed by the subclass's constructor and therefore not in the field list below.
    const IAPProductId membership;
    Ref<Button> _closeButton, _claimDailyButton;
    Ref<StoreButton> _purchaseButton, _permanentPurchaseButton;
    Ref<Text> _oldPriceText, _durationText, _remainTimeToClaimText, _remainTimeToExpireText;
    Ref<Object> _claimedDailyButton, _firstPurchaseObject, _timedOfferObject, _permanentOfferObject;
    Ref<ControlContainer> _claimRightNowContainer, _claimDailyContainer;
    // Two views that exclude each other: UpdateUI shows the first set to those without a running
    // membership and the second to members.
    std::vector<Ref<Object>> _offerViewObjects, _memberViewObjects;

    explicit MembershipModal(IAPProductId membership) : membership(membership) {}

    // Called by OnClaimDaily after the claim has been recorded. The subclasses differ in the
    // source and id under which the rewards are booked.
    virtual void Grant(const ResourceRows& dailyRewards, engine::vec3 from) const = 0;

    // What stays the same while the window is open is set here once; whatever a purchase, a claim
    // or the clock can change belongs in UpdateUI. That runs before the awaits, so the right view
    // stands while the reward cells are still being filled.
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const SubscriptionIAPConfigItem& row = SellingRow(membership);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_claimDailyButton, [this] { OnClaimDaily(); });
        // PermanentPack may be None at this point; UpdateUI then keeps _permanentOfferObject
        // hidden.
        _permanentPurchaseButton->Sell(PermanentPack(), {.refresh = [this] { UpdateUI(); }});
        _durationText->setText(StringExtensions::GetUppercaseDurationInDays(row.durationInDays));
        ProductCard::ShowOldPrice(*_oldPriceText, row.productId, row.sale);
        UpdateUI();
        co_await ResourceItemControl::ShowAll(_claimRightNowContainer, row.rewards);
        co_await ResourceItemControl::ShowAll(_claimDailyContainer, row.claimRewards);
    }

    /// None when the table lacks it.
    IAPProductId PermanentPack() const {
        // The pack's id follows from the membership alone and says nothing about whether it is on
        // sale. Taking productId from the found row, instead of the id itself, is what turns a
        // missing row into None.
        return ProductCard::Row(IAPProductIdExtensions::GetPermanentSubscriptionPackId(membership)).productId;
    }

    // Derives the whole state from the shop data and remembers nothing, so it may run at any time
    // and any number of times: on opening, after either purchase, after a claim and when the clock
    // asks for it.
    void UpdateUI() {
        const PlayerShopOperation& shop = Offer::Shop();
        const bool isPermanent = shop.IsSubscriptionPermanent(membership);
        const bool isMember = !shop.IsSubscriptionExpired(membership);
        const bool isDue = shop.CanClaimDailyClaimSubscription(membership);
        _purchaseButton->Sell(SellingRow(membership).productId, {.refresh = [this] { UpdateUI(); }});  // its VIP points
        _firstPurchaseObject->setActive(shop.CanClaimFirstTimeSubscription(membership));
        _timedOfferObject->setActive(!isPermanent);
        // Needs all three: the pack is in the table, the membership is not permanent yet, and the
        // player has come far enough to unlock it. A membership that merely has days left does not
        // hide this offer or the timed one.
        _permanentOfferObject->setActive(PermanentPack() != IAPProductId::None && !isPermanent &&
                                         Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(
                                             UnlockFeatureType::SubPackPermanent));
        TransformExtensions::SetActive(_offerViewObjects, !isMember);
        TransformExtensions::SetActive(_memberViewObjects, isMember);
        // The button and the claimed mark are opposites of one flag, so one of them is active
        // after each update, never both.
        _claimDailyButton->object().setActive(isDue);
        _claimedDailyButton->setActive(!isDue);
    }

    /// Nothing on the last day: the next reward would come after the membership's end.
    void ShowTimeToClaim(double seconds) {
        const PlayerShopOperation& shop = Offer::Shop();
        // With 18000 seconds of membership left and the next reward in 72000, the text is empty;
        // with 259200 left it shows the 72000. Equal times count as too late. A permanent
        // membership is tested first, so its remaining time does not matter.
        const bool comes =
            shop.IsSubscriptionPermanent(membership) || shop.GetRemainTimeExpiredSubscription(membership) > seconds;
        _remainTimeToClaimText->setText(comes ? formatText(Words("claim_in"), TimeText(seconds)) : "");
    }

    // A permanent membership ignores the seconds it is given, so the clock may go on calling this.
    void ShowTimeToExpiry(double seconds) {
        _remainTimeToExpireText->setText(Offer::Shop().IsSubscriptionPermanent(membership)
                                             ? Words("permanently")
                                             : formatText(Words("expire_in"), TimeText(seconds)));
    }

    static std::string TimeText(double seconds) {
        // A tick that arrives after the end may bring a negative time; it is shown as zero.
        return InColor(TIME_COLOUR, StringExtensions::GetFormatedTime(std::max(seconds, 0.)));
    }

    // The button's look dates from the last UpdateUI, so the right to claim is tested again. The
    // claim is recorded before Grant, because Offer::Hand saves the rewards together with what its
    // caller has recorded. UpdateUI comes last and reads the state after the claim.
    void OnClaimDaily() {
        if (!Offer::Shop().CanClaimDailyClaimSubscription(membership)) return;
        Offer::Shop().ClaimDailySubscription(membership);
        Grant(SellingRow(membership).claimRewards, _claimDailyButton->object().position());
        Get<SaveLoadManager>().Save(false, false);
        UpdateUI();
    }

    FIELDS_AND_BASE(MembershipModal, BaseModal, _closeButton, _claimDailyButton, _purchaseButton,
                    _permanentPurchaseButton, _oldPriceText, _durationText, _remainTimeToClaimText,
                    _remainTimeToExpireText, _claimedDailyButton, _firstPurchaseObject, _timedOfferObject,
                    _permanentOfferObject, _claimRightNowContainer, _claimDailyContainer, _offerViewObjects,
                    _memberViewObjects)
};

// Their clocks tell them of every change, also of one that a purchase or a claim makes.

struct SkipAdsSubModal : MembershipModal, ISubscriptionUI {
    SkipAdsSubModal() : MembershipModal(IAPProductId::SkipAdsSub) {}

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        co_await MembershipModal::BaseInitialize(data);
        // Registered after the base has filled the window, so the clock's calls meet finished
        // widgets. Follow also arranges the removal on closing, and does nothing when there is no
        // such timer.
        Offer::Follow(this, Get<GameManager>().TryGetSubscriptionTimer(membership));
    }

    void Grant(const ResourceRows& rewards, engine::vec3 from) const override {
        // The source type is not tied to one product, so the product's enum name goes along as the
        // id. The bunker club has a source of its own and leaves the id empty.
        Offer::Hand(rewards, ResourceEarnSourceType::Subscription, std::string(engine::enumName(membership)), from);
    }

    void SetUpSubscription() override { UpdateUI(); }
    void UpdateCurrentSubscriptionRemainToClaimDaily(double time) override { ShowTimeToClaim(time); }
    void UpdateCurrentSubscriptionToExpired(double time) override { ShowTimeToExpiry(time); }

    FIELDS_AND_BASE(SkipAdsSubModal, MembershipModal)
};
COMPONENT(SkipAdsSubModal);

struct BunkerClubModal : MembershipModal, IBunkerClubUI {
    BunkerClubModal() : MembershipModal(IAPProductId::BunkerClub) {}

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        // Stands before the first await, so the opening counts for this session even if the window
        // closes while it is still loading.
        Offer::MarkAsShown(SessionDisplayPopupType::BunkerClub);
        co_await MembershipModal::BaseInitialize(data);
        Offer::Follow(this, Get<GameManager>().BunkerClubTimer);
    }

    // No coroutine: sound and flight are started within the call and an empty task goes back, so
    // closing does not wait for the icon to arrive.
    Task<> WillPopExit(Args) override {
        PlaySfx(SoundIds::UNBOX);
        Offer::FlyHome(FlyIconType::BunkerClub, 0.4f);
        return {};
    }

    void Grant(const ResourceRows& rewards, engine::vec3 from) const override {
        Offer::Hand(rewards, ResourceEarnSourceType::BunkerClub, "", from);
    }

    void SetUpBunkerClub() override { UpdateUI(); }
    void UpdateCurrentBunkerClubRemainToClaimDaily(double time) override { ShowTimeToClaim(time); }
    void UpdateCurrentBunkerClubToExpired(double time) override { ShowTimeToExpiry(time); }

    FIELDS_AND_BASE(BunkerClubModal, MembershipModal)
};
COMPONENT(BunkerClubModal);

// ---- Their cards in the shop

struct MembershipCard : ShopCard {
    const IAPProductId membership;
    bool _isAuto = false;  ///< sets itself up whenever it appears
    std::vector<Ref<Button>> _infoButtons;
    Ref<ControlContainer> _container;

    explicit MembershipCard(IAPProductId membership) : membership(membership) {}

    virtual void OnClick() const = 0;
    bool FollowsPurchases() const override { return true; }

    void onEnable() override {
        // Without the flag the card stays as it is until other code calls SetUp.
        if (_isAuto) run(SetUp());
    }

    Task<> SetUp() override {
        BeginLife();
        co_await Newest();
        for (const Ref<Button>& button : _infoButtons) UIExtensions::SetClickListener(button, [this] { OnClick(); });
        ShowIf(Offer::Shop().IsTriggeredSubscriptions(membership));
        // A hidden card ends here and spends nothing on filling its reward cells.
        if (!object().active()) co_return;
        const SubscriptionIAPConfigItem& row = SellingRow(membership);
        // The one-time rewards come first, and only for those who can still get them; the daily
        // ones follow. With two one-time rows and three daily rows a newcomer sees five, others
        // three. The rows are appended and not merged, so a resource in both lists appears twice.
        ResourceRows shown = Offer::Shop().CanClaimFirstTimeSubscription(membership) ? row.rewards : ResourceRows();
        shown.insert(shown.end(), row.claimRewards.begin(), row.claimRewards.end());
        co_await ResourceItemControl::ShowAll(_container, shown);
    }

    FIELDS_AND_BASE(MembershipCard, ShopCard, _isAuto, _infoButtons, _container)
};

struct ShopSkipAdsSubscriptionItemControl : MembershipCard {
    ShopSkipAdsSubscriptionItemControl() : MembershipCard(IAPProductId::SkipAdsSub) {}

    void OnClick() const override {
        Get<FirebaseManager>().LogVisitPackScreen("SHOP_SCREEN", std::string(engine::enumName(membership)));
        OpenModal(ModalIds::SHOP_OFFER_SKIP_ADS_SUBSCRIPTION);
    }

    FIELDS_AND_BASE(ShopSkipAdsSubscriptionItemControl, MembershipCard)
};
COMPONENT(ShopSkipAdsSubscriptionItemControl);

struct ShopBunkerClubItemControl : MembershipCard {
    ShopBunkerClubItemControl() : MembershipCard(IAPProductId::BunkerClub) {}
    void OnClick() const override { OpenModal(ModalIds::SHOP_OFFER_BUNKER_CLUB); }

    FIELDS_AND_BASE(ShopBunkerClubItemControl, MembershipCard)
};
COMPONENT(ShopBunkerClubItemControl);

}  // namespace
}  // namespace Runtime
