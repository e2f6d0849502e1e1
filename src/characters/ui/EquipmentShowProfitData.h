#pragma once
#include <functional>
#include "engine/base/Ref.h"

namespace Runtime {

struct PlayerCostumeData;

/// What the cell is handed that shows a costume with its bonus of profit.
struct EquipmentShowProfitData : engine::Shared {
    EquipmentShowProfitData(engine::Ref<PlayerCostumeData> playerData, std::function<void()> updateUIAction,
                            bool noPlayerData)
        : playerData(std::move(playerData)), updateUIAction(std::move(updateUIAction)), noPlayerData(noPlayerData) {}

    engine::Ref<PlayerCostumeData> playerData;
    std::function<void()> updateUIAction;  ///< when the costume has changed; may be empty
    bool noPlayerData;
};

}  // namespace Runtime
