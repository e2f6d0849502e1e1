/*
 * Offers a reward for watching an ad. The window shows the reward and binds its buttons, and the
 * payment is handed to WatchAd as a callback, which books, saves and then displays it.
 */
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "shop/ads/AdRewardModal.h"
#include "shop/ui/ZombieOfferGemModalData.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

/// The money that a beaten zombie has dropped. It is had for an ad, or not at all.
struct ZombieOfferGemModal : AdRewardModal<ZombieOfferGemModalData> {
    Ref<ResourceItemControl> _resourceControl;

    Task<> BaseInitialize(Ref<ZombieOfferGemModalData> data) override {
        // Capturing data keeps the reward alive for as long as the button is bound.
        BindButtons([this, data] { OnClickAds(data->reward); });
        return _resourceControl->Initialize({engine::make<ResourceItemControl::Data>(
            data->reward.ResourceId(), data->reward.resourceNumber, RarityType::Legendary)});
    }

    void OnClickAds(const ResourceData& reward) {
        // The reward and the position are copied, so paying doesn't need this window or its
        // control to be there still.
        const auto pay = [reward, place = _resourceControl->object().position()] {
            Get<SaveLoadManager>().PlayerResourceOperation->AddResource(reward,
                                                                        ResourceEarnSourceType::KillZombieGameplay);
            // Saved before the display, so the reward doesn't hang on the animation.
            Get<SaveLoadManager>().Save(false, false);
            DataUtils::DisplayRewards({reward}, place);
        };
        WatchAd(RewardAdsType::KillZombieGameplay, pay, DataUtils::ShowOfferAds);
    }

    FIELDS_AND_BASE(ZombieOfferGemModal, AdRewardModal, _resourceControl)
};
COMPONENT(ZombieOfferGemModal);

}  // namespace Runtime
