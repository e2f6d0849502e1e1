#pragma once
#include <set>

#include "core/types/Resources.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"

namespace Runtime {

struct HomeMoneyDisplayItem {
    MoneyType moneyType{};
    engine::Ref<engine::Object> moneyDisplayer;
    FIELDS(HomeMoneyDisplayItem, moneyType, moneyDisplayer)
};

/// The counters at the top of the home screen. The first stages show only what the player has met.
class HomeMoneyDisplayerContainer : public engine::Component {
public:
    void Initialize();
    void DeInitialize() { _subscriptions.dispose(); }
    void SetUpForHome();

    FIELDS(HomeMoneyDisplayerContainer, _items)

private:
    void Display(const std::set<MoneyType>& displaySettings);

    std::vector<HomeMoneyDisplayItem> _items;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
