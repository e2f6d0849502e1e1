#pragma once
namespace Runtime {

struct StageUpgradeConfigItem;

/// Somebody who taps what can be tapped and buys what is worth it. Acts once a second.
class SimplePlayer {
public:
    void Act();
    int Purchases() const { return _purchases; }

private:
    void OpenBoxes();
    void TakeTips();
    void CloseWindows();
    void Buy();
    bool BuyBest();
    static bool BuyUpgrade(const StageUpgradeConfigItem& upgrade);
    void GoOn();

    bool _isLeaving = false;
    int _stage = 0;
    int _purchases = 0;
};

}  // namespace Runtime
