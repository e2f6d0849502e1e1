#pragma once
#include "app/ui/WindowData.h"
#include "core/types/Resources.h"

namespace Runtime {

struct PetInfoModalData : IModalData {
    PetInfoModalData(int32_t petId, int64_t petUid, bool noplayerData, int32_t level, RarityType rarityType)
        : petId(petId), petUid(petUid), noplayerData(noplayerData), level(level), rarityType(rarityType) {}
    int32_t petId;  ///< 0 for an egg
    int64_t petUid;
    bool noplayerData;  ///< only a preview, at `level`
    int32_t level;
    RarityType rarityType;
};

}  // namespace Runtime
