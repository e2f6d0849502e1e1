/*
 * Wraps one equipment id as a row, for lists of ids in tables.
 */
#pragma once
#include "engine/reflect/Fields.h"

namespace Runtime {

struct EquipmentId {
    int32_t equipmentId = 0;
    FIELDS(EquipmentId, equipmentId)
};

}  // namespace Runtime
