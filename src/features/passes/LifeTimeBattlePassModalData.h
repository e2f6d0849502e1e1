#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

struct LifeTimeBattlePassModalData : IModalData {
    explicit LifeTimeBattlePassModalData(int openedSheetIndex) : openedSheetIndex(openedSheetIndex) {}
    int openedSheetIndex;  ///< -1: the first that has something to claim
};

}  // namespace Runtime
