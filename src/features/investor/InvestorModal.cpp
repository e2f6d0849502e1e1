/*
 * Shows the investor's offer, lets the player take it for an ad, and pays it out. The window fills
 * itself from InvestorModalData and the loaded config, then draws how far the player is in the
 * current round of ads. A claim picks the currency and the ad placement for the map being played,
 * and hands WatchAd an Investment that carries all that the payout needs. The payout counts the ad
 * first and then works out the bonus from the new count, so both the display and the reward rest
 * on the one saved number of watched ads.
 */
#include "features/investor/InvestorModal.h"

#include "core/audio/AudioManager.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/tables/event_offer/EventsOfferMiniGameConfig.h"
#include "core/tables/features/InvestorConfig.h"
#include "core/util/StringExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/text/Format.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ads/AdRewardModal.h"
#include "ui/common/LoadedIcon.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::Text;
using engine::vec3;

namespace {

constexpr float DELAY_DISPLAY_CLOSE = 1.5f;

/// The ads of the round that leads to the bonus.
int WatchedInRound(const InvestorConfigItem& config) {
    // The count runs on for good and the remainder gives the place in the round: with 5 ads
    // required, 7 watched give 2, and 5 give 0. The lower bound of 1 keeps a config value of 0
    // from dividing by zero.
    return Get<SaveLoadManager>().PlayerGeneralOperation->NumberOfWatchedInvestorAds() %
           std::max(1, config.adsBonusNumberRequired);
}

/// What a watched ad brings, and where on the screen it flies from.
struct Investment {
    // Everything is held by value or by Ref and nothing points to the window, so the payout does
    // not depend on its widgets.
    Ref<InvestorModalData> offer;
    InvestorConfigItem config;
    MoneyType money;
    vec3 coinPlace, gemPlace, bonusPlace;

    void operator()() const {
        SaveLoadManager& save = Get<SaveLoadManager>();
        // Must come before WatchedInRound is read below, or the ad that completes a round would
        // miss its bonus.
        save.PlayerGeneralOperation->WatchInvestorAds();
        constexpr auto source = ResourceEarnSourceType::Investor;
        PayMoney(money, offer->coinGain, source, coinPlace);
        // In the event offer the same amount is paid a second time as rank currency, except while
        // the mini game is open.
        if (money == MoneyType::GoldEventOffer && !Get<GameplayManager>().EventOfferMiniGameItem().isOpen)
            PayMoney(MoneyType::EventRankCurrency, offer->coinGain, source, coinPlace);

        const int gems = std::max(0, offer->gemGain);
        // A remainder of 0 right after counting means that this ad closed the round: with 5
        // required, the fifth and the tenth ad bring the bonus.
        const int bonus = WatchedInRound(config) == 0 ? config.finalAdsBonusGem : 0;
        // The two gem amounts fly from their own places on the screen, but are booked together in
        // one AddResource below.
        FlyMoney(MoneyType::Gem, gems, gemPlace);
        FlyMoney(MoneyType::Gem, bonus, bonusPlace);
        if (gems + bonus > 0) save.PlayerResourceOperation->AddResource(MoneyType::Gem, gems + bonus, source);
        save.Save(false, false);
        engine::run(Get<AudioManager>().PlaySfx(SoundIds::REWARD_CLAIM));
    }
};

}  // namespace

/// A step on the way to the bonus.
struct InvestorAdWatchedItem : engine::Component {
    Ref<engine::Object> _watched, _unwatched;

    void ToggleWatched(bool value) {
        _watched->setActive(value);
        _unwatched->setActive(!value);
    }

    FIELDS(InvestorAdWatchedItem, _watched, _unwatched)
};
COMPONENT(InvestorAdWatchedItem);

/// The investor's gold for an ad, and gems on top for every few of them.
struct InvestorModal : AdRewardModal<InvestorModalData> {
    Ref<engine::Object> _closeContainer, _gemContainer;
    Ref<engine::Image> _coinImage;
    Ref<Text> _gemText, _coinText, _finalAdsBonusGemText, _requiredAdsText;
    Ref<engine::Slider> _progressSlider;
    std::vector<Ref<InvestorAdWatchedItem>> _items;
    InvestorConfigItem _investorConfigItem;
    Ref<InvestorModalData> _data;
    LoadedIcon _coinIcon;

    Task<> BaseInitialize(Ref<InvestorModalData> data) override {
        _data = data;
        // An empty std::function throws when called, so it is registered only if it holds
        // something.
        if (data->hideAction) WhenClosed(data->hideAction);
        // The config is awaited before the buttons are bound, since Claim copies it into the
        // Investment.
        _investorConfigItem = (co_await Get<DataConfigManager>().Load<InvestorConfig>())->Data();
        BindButtons([this] { Claim(); });
        _coinText->setText(NumberExtensions::GetFormatNumber(data->coinGain));
        _coinIcon.Show(_coinImage, UISpriteKeys::GetSpriteMoney(Get<GameplayManager>().MapGold()), Life());
        _gemContainer->setActive(data->gemGain >= 1);
        _gemText->setText(std::to_string(data->gemGain));
        ShowRound();
        // Started without being awaited, so that initialization does not last as long as the
        // delay.
        run(DisplayCloseButtonAsync());
    }

    void ShowRound() {
        const int required = _investorConfigItem.adsBonusNumberRequired, bonus = _investorConfigItem.finalAdsBonusGem;
        const int watched = WatchedInRound(_investorConfigItem);
        for (int i = 0; i < std::ssize(_items); ++i) _items[i]->ToggleWatched(i < watched);
        // The bar spans the gaps between the steps, not the steps: 3 of 5 watched give 2 / 4 =
        // 0.5. With a single step there is no gap, and the test avoids a division by zero.
        _progressSlider->setValue(required > 1 ? float(watched - 1) / float(required - 1) : 0);
        _finalAdsBonusGemText->setText(std::to_string(bonus));
        _requiredAdsText->setText(engine::formatText(
            LocalizationManager::GetLocalize(LocalizeKeys::KEY_INVESTOR_NEED_ADS), required - watched, bonus));
    }

    Task<> DisplayCloseButtonAsync() {
        _closeContainer->setActive(false);
        co_await engine::delay(DELAY_DISPLAY_CLOSE, Life());
        _closeContainer->setActive(true);
    }

    void Claim() {
        SaveLoadManager& save = Get<SaveLoadManager>();
        if (save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_INVESTOR))
            save.Save(false, false);
        const GameplayManager& game = Get<GameplayManager>();
        // The currency is fixed here, before the ad, and travels with the Investment, so the
        // payout does not ask again which map is played.
        const auto [placement, money] =
            game.IsInEventWorld()   ? std::pair(RewardAdsType::InvestorInWorldEvent, MoneyType::GoldWorldEvent)
            : game.IsInEventOffer() ? std::pair(RewardAdsType::InvestorEventOffer, MoneyType::GoldEventOffer)
                                    : std::pair(RewardAdsType::Investor, MoneyType::Gold);
        WatchAd(placement,
                Investment{_data, _investorConfigItem, money, _coinText->object().position(),
                           _gemText->object().position(), _finalAdsBonusGemText->object().position()},
                DataUtils::ShowOffserBunkerClub);
    }

    FIELDS_AND_BASE(InvestorModal, AdRewardModal, _closeContainer, _gemContainer, _coinImage, _gemText, _coinText,
                    _finalAdsBonusGemText, _requiredAdsText, _progressSlider, _items)
};
COMPONENT(InvestorModal);

}  // namespace Runtime
