#pragma once
namespace Runtime {

struct StageUpgradeConfigItem;

/// Somebody who taps what can be tapped and buys what is worth it. Acts once a second.
class SimplePlayer {
public:
    void Act();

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
};

}  // namespace Runtime
