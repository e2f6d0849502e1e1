#pragma once
#include "app/ui/BaseModal.h"
#include "app/ui/CommonButton.h"
#include "core/Get.h"
#include "data/operations/PlayerResourceOperation.h"
#include "shop/ads/IAAManager.h"

namespace Runtime {

/// From a place of the screen to its counter; just before it is granted.
void FlyMoney(MoneyType money, const engine::BigInt& amount, engine::vec3 from);
/// Lets it fly and grants it. The caller saves.
void PayMoney(MoneyType money, const engine::BigInt& amount, ResourceEarnSourceType source, engine::vec3 from);

/// Base of the windows that give something for an ad. An opening pays once at most.
template <class T>
class AdRewardModal : public BaseModal<T> {
public:
    FIELDS_AND_BASE(AdRewardModal, BaseModal<T>, _adsButton, _closeButton)

protected:
    using FollowUp = engine::Task<> (*)(bool useTicket);

    /// Call it in BaseInitialize.
    void BindButtons(std::function<void()> onClaim) {
        _closeButton->SetClickListener([this] { this->CloseOnceOpen(); });
        _adsButton->SetClickListener(std::move(onClaim));
    }

    /// Shows the ad; once it is watched pays, closes and follows up. The window may have gone by then, and the ad still
    /// pays: `pay` takes copies of all that it needs.
    void WatchAd(RewardAdsType placement, std::function<void()> pay, FollowUp followUp = nullptr) {
        const auto close = this->IfStillOpen([this] { this->CloseOnceOpen(); });
        Get<IAAManager>().WatchFor(placement, [=](const IAACallbackData& ad) {
            pay();
            close();
            if (followUp) engine::run(followUp(ad.useTicket));
        });
    }

    engine::Ref<AbstractCommonButton> _adsButton, _closeButton;
};

}  // namespace Runtime
