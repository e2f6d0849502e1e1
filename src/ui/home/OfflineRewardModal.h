#pragma once
#include "app/ui/BaseModal.h"
#include "core/types/Resources.h"
#include "engine/number/BigInt.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

class PriceButton;

class AbstractCommonButton;

/// What the stalls have earned while the player was away: as it is, doubled for an ad or tripled for gems. However it
/// is closed, it pays, and it pays once.
class OfflineRewardModal : public BaseModal<EmptyModalData> {
public:
    static void RestartAbsence();  ///< the time away begins anew
    void ShowEarnings();           ///< again when the time away has grown
    static void describe(engine::Fields<OfflineRewardModal>& f);

private:
    engine::Task<> BaseInitialize(engine::Ref<EmptyModalData> data) override;
    void OnConfirm();
    void ReceiveGold(int factor);

    engine::Ref<AbstractCommonButton> _closeButton, _confirmButton;
    engine::Ref<PriceButton> _gemPriceButton;
    engine::Ref<engine::Slider> _progressSlider;  ///< how much of the longest time that counts was used
    engine::Ref<engine::Text> _goldValue, _maxTimeText, _scaleGoldText, _scaleMaxTimeText;
    engine::Ref<engine::Image> _goldImage;
    engine::Ref<engine::Object> _goldBuffContainer, _maxOfflineTimeContainer;
    bool _isWatchedAds = false;
    bool _isClaimed = false;
    MoneyType _moneyType = MoneyType::Gold;
    engine::BigInt _goldCanReceive;
};

}  // namespace Runtime
