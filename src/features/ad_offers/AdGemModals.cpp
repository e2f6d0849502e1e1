/*
 * Two windows that pay gems around an ad. The first offers them while a cooldown runs: it
 * registers with the time manager, counts down on each tick and closes itself at the end, and its
 * gems are paid and saved inside the callback handed to WatchAd. The second adds its gems to the
 * save while it opens, so its closing handler has only the flying gems left to show.
 */
#include "app/ui/UIManager.h"
#include "core/time/TimeManager.h"
#include "core/util/Constants.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/AdsStall.h"
#include "shop/ads/AdRewardModal.h"
#include "shop/offers/ShopOfferItemControl.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

namespace {

// Saves right after paying, so the gems don't wait for a later save.
void PayGems(int gems, ResourceEarnSourceType source, engine::vec3 from) {
    PayMoney(MoneyType::Gem, gems, source, from);
    Get<SaveLoadManager>().Save(false, false);
}

}  // namespace

/// Gems for an ad, as long as the bubble beside a new machine lasts.
struct OpenMachineAdsModal : AdRewardModal<OpenMachineAdsModalData>, IUpdateTime {
    Ref<engine::Text> _bonusGemText;
    Ref<engine::Slider> _cooldownSlider;
    float _currentTime = 0;

    Task<> BaseInitialize(Ref<OpenMachineAdsModalData> data) override {
        _currentTime = data->currentCooldown;
        // A zero step takes no time off but sets the slider, so the window doesn't wait for its
        // first tick to show the right value.
        UpdateTime(0);
        const int gems = Get<GameplayManager>().DefaultConfig().openStallAdsGem;
        _bonusGemText->setText("+" + std::to_string(gems));
        BindButtons([this, gems] {
            // The place is read at the press and copied, so the payment doesn't reach back into
            // the window for it.
            WatchAd(RewardAdsType::OpenNewMachine, [gems, place = _adsButton->object().position()] {
                PayGems(gems, ResourceEarnSourceType::OpenNewMachineAds, place);
            });
        });
        Get<TimeManager>().RegisterUpdateTime(Ref<IUpdateTime>(this));
        WhenClosed([this, data] {
            // The stall may show something else by now. It is cleared only if it still shows what
            // this window was opened for.
            if (data->adsStall && data->adsStall->Showing() == data->showing)
                engine::run(data->adsStall->DeInitializeAsync());
            Get<TimeManager>().UnRegisterUpdateTime(Ref<IUpdateTime>(this));
        });
        return {};
    }

    // With 0.01 left and a step of 0.02 the time becomes -0.01, and the next tick takes the other
    // branch. Close is called only while this window is the current modal. Under another one the
    // time stays negative, so each later tick tries again.
    void UpdateTime(float deltaTime) override {
        if (_currentTime >= 0) {
            _currentTime -= deltaTime;
            _cooldownSlider->setValue(_currentTime / Constants::COOLDOWN_OPEN_MACHINE_GEM_ADS);
        } else if (Get<UIManager>().CurrentModal() == Ref<BaseModal<>>(this)) {
            Close();
        }
    }

    FIELDS_AND_BASE(OpenMachineAdsModal, AdRewardModal, _bonusGemText, _cooldownSlider)
};
COMPONENT(OpenMachineAdsModal);

/// Thanks for an ad that the player didn't ask for. It has paid when it opens, and lets the gems fly when it closes.
struct InterstitialAdsRewardModal : BaseModal<EmptyModalData> {
    Ref<engine::Text> _rewardText;
    Ref<AbstractCommonButton> _claimButton;
    Ref<ShopOfferItemControl> _offerItemControl;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        constexpr int GEMS = Constants::INTERSTITAL_ADS_GEM_REWARDS;
        _rewardText->setText("+" + std::to_string(GEMS));
        _claimButton->SetClickListener([this] { CloseOnceOpen(); });
        SaveLoadManager& save = Get<SaveLoadManager>();
        // Added on opening and not on the claim button, so the reward doesn't depend on how the
        // window is left.
        save.PlayerResourceOperation->AddResource(MoneyType::Gem, GEMS, ResourceEarnSourceType::InterstitialAds);
        save.SaveAtEndOfFrame();
        WhenClosed([this] { FlyMoney(MoneyType::Gem, GEMS, _claimButton->object().position()); });
        return _offerItemControl->Initialize(ProductCard::Row(_offerItemControl->ProductId()), {.closesWindow = true});
    }

    FIELDS_AND_BASE(InterstitialAdsRewardModal, BaseModal, _rewardText, _claimButton, _offerItemControl)
};
COMPONENT(InterstitialAdsRewardModal);

}  // namespace Runtime
