#pragma once
#include "core/resources/ResourceData.h"
#include "core/time/IUpdateTime.h"
#include "gameplay/stalls/StallPanel.h"

namespace Runtime {

class EventOfferStall;
struct EventsOfferStallsMachineStarConfigItem;
struct PlayerEventOfferStallData;
class StallUIFeature;

/// The panel over a stall of the event. Closed, it is a ring that fills as the stall works, and the button that claims
/// the gold until a manager does.
class EventOfferStallUI : public StallPanel, public IUpdateTime {
public:
    void Initialize(engine::Ref<EventOfferStall> stall, const engine::Ref<engine::Sprite>& icon);
    void DeInitialize();
    bool Show();  ///< false when it was open

    void UpdateTime(float deltaTime) override;
    /// `forTest`: the gold is score at once, without the way over a guest.
    void OnClaimHoldingGold(bool shouldShow, bool forTest);
    const engine::BigInt& CurrentHoldingGold() const { return _currentHoldingGold; }
    engine::BigInt CalculateCurrentGoldProfit() const;

    // EventOfferStallPurchases.cpp. Each answers whether the stall gained a level.
    bool OnUpgrade();
    bool OnUnlock();
    bool IsEnoughToUpgrade() const;  ///< or to unlock
    bool IsAtTop() const override;   ///< without the mini-game, levels go on beyond the last star

    engine::Ref<IClickable> Parent() const override;
    static void describe(engine::Fields<EventOfferStallUI>& f);

private:
    PlayerEventOfferStallData& Data() const;
    const engine::BigInt& Price() const;
    int MaxStar() const;

    void FinishProduction(float length);
    void OnClosed() override;
    engine::BigInt Profit() const override { return CalculateCurrentGoldProfit(); }
    double Seconds() const override;
    void CheckDisplayProgress();
    void CheckDisplayNoti();
    engine::Ref<StallUIStar> ApplyDataToVisual();
    void ShowProgress();
    void UpdateButtons();
    engine::Task<> LoadCharacters();

    void BuyLevel(const engine::BigInt& price) const;
    void LoadStarRewards(const EventsOfferStallsMachineStarConfigItem& star);
    ResourceRows GiveStarCards(const EventsOfferStallsMachineStarConfigItem& star) const;
    engine::Task<> SpawnFlyIcons(ResourceRows cards) const;

    float _offsetTimeToTriggeredFinished = 0.3f;  ///< seconds before the food is done
    engine::Ref<engine::Object> _productionGO, _claimGO;
    engine::Ref<AbstractCommonButton> _claimFoodMoneyButton;
    engine::Ref<engine::Text> _currentPriceFoodText, _claimText;  ///< what the last production brought
    engine::Ref<engine::Image> _stallProduceFoodProgressImage, _productionIconImage;
    engine::Ref<StallUIFeature> _boostUI;  ///< the boost just gained
    engine::Ref<engine::Object> _nextBigBoostUI;
    engine::Ref<engine::Text> _boostText, _nextBoostText, _nextBoostLevelText;

    engine::Ref<EventOfferStall> _stall;
    engine::BigInt _currentHoldingGold;
    engine::Ref<engine::ControlContainer> _side;  ///< of the open panel
    std::vector<int> _managersBeside;             ///< shown there
    bool _isProcessing = false, _isTriggeredFinished = false;
    float _currentTimeLast = 0;
};

}  // namespace Runtime
