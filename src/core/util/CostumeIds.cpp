/*
 * Translates between looting gear types, positions on the body and costume types. Gear reaches a
 * costume type in two steps, first through ConvertToCostumePositionType and then through
 * GetCostumeType. Positions are the widest of the three sets here: Shoe and Glove exist for gear
 * but turn into CostumeType::None. The mappings keep no state, and a value without a case ends as
 * None instead of an error.
 */
#include "core/util/CostumeIds.h"

namespace Runtime {

CostumePositionType CostumeConfigExtensions::ConvertToCostumePositionType(LootingEquipmentCostumeType type) {
    switch (type) {
        // Guns take the right hand and melee weapons the left, so one of each can be worn
        // together.
        case LootingEquipmentCostumeType::Gun:
            return CostumePositionType::RightTool;
        case LootingEquipmentCostumeType::Melee:
            return CostumePositionType::LeftTool;
        case LootingEquipmentCostumeType::Hat:
            return CostumePositionType::Hat;
        case LootingEquipmentCostumeType::Shirt:
            return CostumePositionType::Cloth;
        case LootingEquipmentCostumeType::Shoe:
            return CostumePositionType::Shoe;
        case LootingEquipmentCostumeType::Glove:
            return CostumePositionType::Glove;
        default:
            return CostumePositionType::None;
    }
}

CostumeType CostumePositionTypeExtenstions::GetCostumeType(CostumePositionType position) {
    switch (position) {
        case CostumePositionType::Hat:
            return CostumeType::Hat;
        case CostumePositionType::RightTool:
            return CostumeType::RightTool;
        case CostumePositionType::LeftTool:
            return CostumeType::LeftTool;
        case CostumePositionType::Cloth:
            return CostumeType::Cloth;
        // Shoe and Glove land here, so going to a costume type and back loses them. Hat, Cloth and
        // both tools survive the round trip.
        default:
            return CostumeType::None;
    }
}

CostumePositionType CostumePositionTypeExtenstions::GetCostumePositionType(CostumeType type) {
    switch (type) {
        case CostumeType::Hat:
            return CostumePositionType::Hat;
        case CostumeType::Cloth:
            return CostumePositionType::Cloth;
        case CostumeType::LeftTool:
            return CostumePositionType::LeftTool;
        case CostumeType::RightTool:
            return CostumePositionType::RightTool;
        default:
            return CostumePositionType::None;
    }
}

}  // namespace Runtime
