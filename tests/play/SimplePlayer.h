#pragma once
#include "engine/number/BigInt.h"

namespace Runtime {

/// Somebody who taps what can be tapped and buys what costs least. Acts once a second.
class SimplePlayer {
public:
    void Act();

private:
    void OpenBoxes();
    void TakeTips();
    void CloseWindows();
    void Buy();
    bool BuyUpgrade();
    bool BuyLevel();
    void GoOn();

    bool _isLeaving = false;
    int _stage = 0;
};

}  // namespace Runtime
