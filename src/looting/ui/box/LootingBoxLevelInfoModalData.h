/*
 * Tells the modal of box levels which of its two pages opens first.
 */
#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

struct LootingBoxLevelInfoModalData : IModalData {
    static constexpr int BOX_SHEET = 0, CHARM_SHEET = 1;

    explicit LootingBoxLevelInfoModalData(int sheetIndex) : sheetIndex(sheetIndex) {}
    int sheetIndex;
};

}  // namespace Runtime
