// Cards whose reward is free once in a while, and in between had for a few ads.
#include "app/launch/GameManager.h"
#include "app/ui/Window.h"
#include "core/config/DataConfigKeys.h"
#include "core/tables/event_offer/EventsOfferShopConfig.h"
#include "core/tables/shop/ShopIntervalRewardsConfig.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "gameplay/timers/shop/ProductTimers.h"
#include "shop/ads/IAAManager.h"
#include "shop/ui/ShopCard.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// A reward and its rules. It knows no card, so that an ad still pays when the shop has closed.
struct FreeReward {
    ResourceData reward;
    std::string sourceId;
    ResourceEarnSourceType freeSource{}, adSource{};
    RewardAdsType placement{};
    // Rules are kept as functions and asked at each tap or redraw, so a copy of the offer still
    // answers with the current state.
    std::function<bool()> canClaim, canWatchAds;
    std::function<void()> claim, countAd;
    std::function<double()> secondsLeft;
    // By default there is another free claim to wait for. A card whose rewards run out replaces
    // this.
    std::function<bool()> comesAgain = [] { return true; };

    // Callers mark the claim or count the ad first, so the one Save here stores that together with
    // the reward. It comes before the display, so what has been granted doesn't depend on the
    // animation.
    void Pay(ResourceEarnSourceType source, engine::vec3 from) const {
        Get<SaveLoadManager>().PlayerResourceOperation->AddResource(reward, source, sourceId);
        Get<SaveLoadManager>().Save();
        DataUtils::DisplayRewards({reward}, from);
    }
};

// Shared behaviour of the free cards. A derived card passes its rules and its timer to Offer; from
// then on the timer calls the derived card's overrides, which forward to ShowState and ShowTime. A
// tap doesn't wait for the timer: it redraws through the same two methods.
class DailyRewardCard : public ShopCard {
public:
    static void describe(engine::Fields<DailyRewardCard>& f) {
        f.base<ShopCard>();
        FIELD_LIST(DailyRewardCard, _freeButton, _watchAdsButton, _remainTimeText, _simpleRemainTimeText, _freeObjects,
                   _adsObjects, _emptyObjects)
        OPTIONAL_LIST(DailyRewardCard, _infoButton, _resourceItemControl)
    }

protected:
    // A template because the timer's interface is implemented by the derived card, which this base
    // doesn't know. `card` is that same object under its own type.
    template <class Timer, class Card>
    Task<> Offer(FreeReward offer, const Ref<Timer>& timer, Card* card) {
        BeginLife();
        // Stored before the timer is registered: a callback that came at once would otherwise call
        // empty functions, which throws std::bad_function_call.
        _offer = std::move(offer);
        _freeButton->SetClickListener([this] { OnClickFree(); });
        _watchAdsButton->SetClickListener([this] { OnWatchAds(); });
        if (_infoButton) UIExtensions::SetClickListener(_infoButton, [this] { ShowRatesOf(_offer.reward); });
        timer->RegisterUI(Ref<Card>(card));
        // Captures the timer itself, so the card can be unregistered without looking the timer up
        // again.
        WhenClosed([timer, card] { timer->UnregisterUI(Ref<Card>(card)); });
        if (!_resourceItemControl) return {};
        return MemoryExtensions::InitializeControl(_resourceItemControl,
                                                   make<ResourceItemControl::Data>(_offer.reward));
    }

    // Shows at most one of the three groups. A free claim goes before ads, and the empty group
    // appears when neither is left but a next claim is to come. If no claim is to come either, all
    // three are hidden.
    void ShowState(bool canFreeClaim) {
        const bool canWatchAds = !canFreeClaim && _offer.canWatchAds();
        const auto show = [](const std::vector<Ref<Object>>& objects, bool isShown) {
            for (const Ref<Object>& object : objects) object->setActive(isShown);
        };
        show(_freeObjects, canFreeClaim);
        show(_adsObjects, canWatchAds);
        show(_emptyObjects, !canFreeClaim && !canWatchAds && _offer.comesAgain());
    }

    void ShowTime(double remainTime) {
        // The time may have run past zero before the next update, so a remainder of -2 is shown as
        // 0.
        const std::string time = StringExtensions::GetFormatedTime(std::max(remainTime, 0.));
        // The sentence about the next claim is left blank when there won't be one; the plain text
        // below still gets the time.
        _remainTimeText->setText(_offer.comesAgain() ? formatText(Words("next_free_in"), time) : "");
        _simpleRemainTimeText->setText(time);
    }

private:
    void Redraw() {
        ShowState(_offer.canClaim());
        ShowTime(_offer.secondsLeft());
    }

    void OnClickFree() {
        // Asked again at the tap, because the button may have been drawn under an older state.
        if (_offer.canClaim()) {
            // Uses up the claim before paying, so that the save inside Pay includes it.
            _offer.claim();
            _offer.Pay(_offer.freeSource, _freeButton->object().position());
        }
        // Also after a refusal, so that an outdated free button goes away.
        Redraw();
    }

    void OnWatchAds() {
        if (!_offer.canWatchAds()) return Redraw();
        // The ad may end after the shop has closed. Therefore the offer is copied and the position
        // is read now, and the redraw alone depends on the card being open.
        const auto onEarned = [offer = _offer, from = _watchAdsButton->object().position(),
                               redraw = IfStillOpen([this] { Redraw(); })](const IAACallbackData& ad) {
            // Counted before Pay for the same reason as a claim: its save has to include the used
            // ad.
            offer.countAd();
            offer.Pay(offer.adSource, from);
            redraw();
            engine::run(DataUtils::ShowOfferAds(ad.useTicket));
        };
        Get<IAAManager>().WatchFor(_offer.placement, onEarned);
    }

    Ref<AbstractCommonButton> _freeButton, _watchAdsButton;
    Ref<Button> _infoButton;
    Ref<Text> _remainTimeText, _simpleRemainTimeText;
    std::vector<Ref<Object>> _freeObjects, _adsObjects, _emptyObjects;
    Ref<ResourceItemControl> _resourceItemControl;
    // Its functions are empty until Offer has run, so the show methods must not be called before
    // that.
    FreeReward _offer;
};

struct ShopDailyRewardItemControl : DailyRewardCard, IShopDailyRewardUI {
    ShopDailyRewardType _type = ShopDailyRewardType::Gem;

    // Looks the operation up at each call, which lets the rules below do without the card.
    static PlayerShopOperation& Rules() { return *Get<SaveLoadManager>().PlayerShopOperation; }

    Task<> SetUp() override {
        // A local copy, so that the functions capture the value and not `this`. The ad's callback
        // keeps them after the card may be gone.
        const ShopDailyRewardType type = _type;
        ShowIf(Rules().IsUnlocked(type));
        // A locked reward stops here, hidden, before it has a life, listeners or a timer.
        if (!Rules().IsUnlocked(type)) return {};
        return Offer({.reward = Get<DataConfigManager>().GetData<ShopIntervalRewardsConfig>()->GetData(type).reward,
                      .sourceId = std::string(engine::enumName(type)),
                      .freeSource = ResourceEarnSourceType::DailyShop,
                      .adSource = ResourceEarnSourceType::ShopAds,
                      .placement = RewardAdsType::ShopAds,
                      .canClaim = [type] { return Rules().CanClaimDailyRewards(type); },
                      .canWatchAds = [type] { return Rules().CanWatchAdsDailyRewards(type); },
                      .claim = [type] { Rules().ClaimDailyRewards(type); },
                      .countAd = [type] { Rules().WatchAdsDailyReward(type); },
                      .secondsLeft = [type] { return Rules().GetRemainTimeToTheNextDailyRewards(type); }},
                     Get<GameManager>().TryGetShopDailyRewardTimer(type), this);
    }

    void SetUpVisualShopDailyReward(bool canFreeClaim) override { ShowState(canFreeClaim); }
    void UpdateCurrentShopDailyReward(double remainTime) override { ShowTime(remainTime); }

    FIELDS_AND_BASE(ShopDailyRewardItemControl, DailyRewardCard, _type)
};
COMPONENT(ShopDailyRewardItemControl);

/// The one in the shop of the event world.
struct ShopEventOfferDailyRewardItemControl : DailyRewardCard, IShopEventOfferDailyRewardUI {
    Ref<Image> _iconImage;
    LoadedIcon _icon;

    static PlayerEventOfferOperation& Rules() { return *Get<SaveLoadManager>().PlayerEventOfferOperation; }

    Task<> SetUp() override {
        // The table depends on the running event, so its name is built from the event's id and it
        // is loaded on demand.
        const std::string name = DataConfigKeys::GetEventOfferShopConfig(Rules().DataId());
        const Ref<EventsOfferShopConfig> table = co_await Get<DataConfigManager>().Load<EventsOfferShopConfig>(name);
        co_await Initialize(table->GetData());
    }

    // Reads the row only before it returns; what is needed later is copied into the offer.
    Task<> Initialize(const EventsOfferShopConfigItem& row) {
        // The task is kept, not awaited, so that the icon can start loading before the reward's
        // cell is filled. With data id 2, visual id 5 and row 1 the source id is "2_5_1". If the
        // next claim is 20 hours away and the event ends in 12, `comesAgain` is false and the card
        // announces no further claim.
        const Task<> filled =
            Offer({.reward = row.reward,
                   .sourceId = formatText("{0}_{1}_{2}", Rules().DataId(), Rules().VisualId(), row.dataId),
                   .freeSource = ResourceEarnSourceType::EventOfferDailyFree,
                   .adSource = ResourceEarnSourceType::ShopAdsEventOffer,
                   .placement = RewardAdsType::ShopAdsEventOffer,
                   .canClaim = [] { return Rules().CanClaimDailyRewards(); },
                   .canWatchAds = [] { return Rules().CanWatchAdsDailyRewards(); },
                   .claim = [] { Rules().ClaimDailyRewards(); },
                   .countAd = [] { Rules().WatchAdsDailyRewards(); },
                   .secondsLeft = [] { return Rules().GetRemainTimeToTheNextDailyRewards(); },
                   .comesAgain = [] { return Rules().GetRemainTimeToTheNextDailyRewards() < Rules().GetRemainTime(); }},
                  Get<GameplayManager>().ShopEventOfferDailyRewardTimer(), this);
        // Needs the life that Offer has just begun.
        if (_iconImage) _icon.Show(_iconImage, ResourceInfo::Icon(row.reward.ResourceId()), Life());
        return filled;
    }

    void SetUpVisualShopEventOfferDailyReward(bool canFreeClaim) override { ShowState(canFreeClaim); }
    void UpdateCurrentShopEventOfferDailyReward(double remainTime) override { ShowTime(remainTime); }

    // Written out because the icon is optional in the markup, unlike the field of the card above.
    static void describe(engine::Fields<ShopEventOfferDailyRewardItemControl>& f) {
        f.base<DailyRewardCard>();
        OPTIONAL_LIST(ShopEventOfferDailyRewardItemControl, _iconImage)
    }
};
COMPONENT(ShopEventOfferDailyRewardItemControl);

}  // namespace
}  // namespace Runtime
