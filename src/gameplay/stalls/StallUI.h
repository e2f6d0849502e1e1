#pragma once
#include "core/resources/ResourceData.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/StallPanel.h"

namespace Runtime {

class CommonAdsButton;
class Stall;
class StallUIFeature;

/// The panel over a stall, in which the player unlocks and levels it. Closed, it is a dot when there is something to
/// buy.
class StallUI : public StallPanel {
public:
    void Initialize(engine::Ref<Stall> stall, const engine::Ref<engine::Sprite>& icon);
    void DeInitialize();

    bool Show();  ///< false when it was open

    // Each answers whether the stall gained a level.
    bool OnUpgrade();
    bool OnUnlock();
    void OnFastUpgrade();  ///< several levels for an ad

    void CheckDisplayNoti();
    /// Answers the last star that is filled, or none.
    engine::Ref<StallUIStar> ApplyDataToVisual();
    /// `isDecreased`: because the player has spent gold.
    void UpdateButtons(bool isDecreased);
    bool IsEnoughToUpgrade() const;
    bool IsAtTop() const override;
    const engine::Ref<Runtime::PlayerStallData>& PlayerStallData() const;

    engine::Ref<IClickable> Parent() const override;
    void UnClick(bool forceClick) override;

    static void describe(engine::Fields<StallUI>& f);

private:
    int MaxStar() const;
    void FinishLevels(const GameplayManager::StallChange& change, const ResourceData& starReward);
    void ShowGains(const GameplayManager::StallChange& change);
    void CelebrateStar(const ResourceData& reward);
    void OnFastUpgradeAdsCallback();
    void SpawnEffect() const;

    void OnClosed() override;
    engine::BigInt Profit() const override;
    double Seconds() const override;
    void ShowProgress();
    engine::Task<> LoadEquipments(engine::Ref<engine::ControlContainer> side);
    void DisplayOffer() const;
    bool ShouldOfferProfit() const;

    std::vector<engine::Ref<StallUIFeature>> _stallUIFeatures;  ///< new machines, more profit
    engine::Ref<engine::Object> _fastUpgradeButtonContainer;
    engine::Ref<engine::Rect> _coinDisplayTransform;
    engine::Ref<CommonAdsButton> _fastUpgradeCommonButton;
    engine::Ref<engine::Text> _fastUpgradeText;
    std::vector<engine::Ref<engine::Object>> _turnOffWhenShowed;

    engine::Ref<Stall> _stall;
    ResourceId _goldResourceId;
    bool _shouldDisplayOffer = false;
};

}  // namespace Runtime
