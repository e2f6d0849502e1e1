#pragma once
#include <map>

#include "app/world/IClickable.h"
#include "core/time/IUpdateTime.h"
#include "core/types/Resources.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/IShouldInitialize.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

struct IntervalActivityEventConfigItem;

/// Where a coin of the activity event waits for a tap.
class SpawnIntervalActivityCoinPoint : public engine::Component, public IClickable {
public:
    using Payout = std::function<void(engine::vec3 position, int amount)>;

    void Initialize(Payout spawnAction, MoneyType moneyType);  ///< a coin that waits is lost
    int StallId() const;
    int CoinPoint() const { return _coinPoint; }  ///< waiting or on its way; 0: the spot is free
    void SetCoin(int amount) { _coinPoint = amount; }
    void UpdateCoin();  ///< it has landed
    void Empty();

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    /// One tap may come twice, through the button and through the world.
    void Click() override;
    void UnClick(bool) override {}
    void onCreate() override { Empty(); }

    static void describe(engine::Fields<SpawnIntervalActivityCoinPoint>& f);

private:
    int _stallId = 0;  ///< 0: of the stall that it is part of
    engine::Ref<engine::Text> _coinPointText;
    engine::Ref<engine::Image> _iconImage;
    engine::Ref<engine::Object> _visualCoinContainer;
    engine::Ref<engine::Button> _clickButton;
    int _coinPoint = 0;
    Payout _spawnAction;
    LoadedIcon _icon;
};

/// Lets the stalls of a map drop coins while its activity event runs. It serves all spots below it.
class SpawnIntervalActivityCoinContainer : public engine::Component,
                                           public IShouldInitialize,
                                           public IShouldDeInitialize,
                                           public IUpdateTime {
public:
    void Initialize() override;
    void DeInitialize() override;
    void UpdateTime(float deltaTime) override;
    /// A stall has finished something. It drops a coin if it has waited long enough for its level, and there is room.
    void CheckGen(int stallId, engine::vec3 spawnPosition);

    FIELDS(SpawnIntervalActivityCoinContainer, _spawnPrefab, _spawnImpactPrefab)

private:
    using Spot = engine::Ref<SpawnIntervalActivityCoinPoint>;

    void InitData();
    const IntervalActivityEventConfigItem& Row() const;
    int StallLevel(int stallId) const;  ///< -1 while it is locked
    int MaxStallLevel(int stallId) const;
    Spot ChooseFreeSpot(int stallId) const;
    engine::Task<> SpawnPoint(Spot spot, engine::vec3 spawnPosition, engine::Token token);
    void OnClickSpawnAction(engine::vec3 spawnPosition, int coinAmount) const;

    std::string _spawnPrefab = "prefab-spawn-activity-coin";
    std::string _spawnImpactPrefab = "prefab-spawn-activity-coin-impact";
    bool _isTycoon = true;
    std::vector<Spot> _availableCoinPoints;
    std::map<int, float> _cooldowns;  ///< by stall: seconds since its last coin
    engine::Subscriptions _subscriptions;
    engine::CancelSource _cts;  ///< of the flights
};

}  // namespace Runtime
