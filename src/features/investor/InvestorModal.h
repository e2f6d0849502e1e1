#pragma once
#include <functional>
#include "app/ui/WindowData.h"
#include "engine/number/BigInt.h"

namespace Runtime {

struct InvestorModalData : IModalData {
    InvestorModalData(engine::BigInt coinGain, int gemGain, std::function<void()> hideAction)
        : coinGain(std::move(coinGain)), gemGain(gemGain), hideAction(std::move(hideAction)) {}

    engine::BigInt coinGain;
    int gemGain;
    std::function<void()> hideAction;  ///< when the window closes, claimed or not
};

}  // namespace Runtime
