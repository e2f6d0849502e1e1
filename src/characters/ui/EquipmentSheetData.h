/*
 * Hands over a single costume type, which has to be given when it is made.
 */
#pragma once
#include "app/ui/WindowData.h"
#include "core/types/Actors.h"

namespace Runtime {

struct EquipmentSheetData : engine::Shared {
    explicit EquipmentSheetData(CostumeType costumeType) : costumeType(costumeType) {}
    CostumeType costumeType;
};

}  // namespace Runtime
