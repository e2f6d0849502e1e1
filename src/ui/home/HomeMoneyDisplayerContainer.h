#pragma once
#include <set>

#include "core/types/Resources.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"

namespace Runtime {

/// The window that decides which counters are shown.
enum class CurrentMoneyStateType { None, Arena, Looting, Shop, Character, CurrentWorld };

struct HomeMoneyDisplayItem {
    MoneyType moneyType{};
    engine::Ref<engine::Object> moneyDisplayer;
    FIELDS(HomeMoneyDisplayItem, moneyType, moneyDisplayer)
};

/// The top row of the home screen. It shows what matters in the open mode, and on the first stages only what the
/// player has met.
class HomeMoneyDisplayerContainer : public engine::Component {
public:
    void Initialize();
    void DeInitialize() { _subscriptions.dispose(); }
    void SetUpForHome();

    FIELDS(HomeMoneyDisplayerContainer, _items)

private:
    void OnWindowOpens(const std::string& window);
    void OnWindowClosed(const std::string& window);
    void UpdateUI();
    void Display(std::set<MoneyType> displaySettings);

    std::vector<HomeMoneyDisplayItem> _items;
    CurrentMoneyStateType _currentStateType{}, _previousStateType{};
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
