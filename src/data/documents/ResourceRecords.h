#pragma once
#include <tuple>

#include "core/types/Actors.h"
#include "core/types/Resources.h"
#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// An amount.
struct PlayerResourceData : engine::Shared {
    engine::BigInt Number;

    static void describe(engine::Fields<PlayerResourceData>& f);
};

/// A stack of equal copies of a costume.
struct PlayerCostumeData : engine::Shared {
    int64_t CostumeUid = 0;
    int32_t CostumeId = 0;
    int32_t CurrentExp = 0;  ///< counted from level 1
    int32_t Level = 0;
    bool IsNew = false;
    int32_t Number = 0;
    int32_t Stars = 0;  ///< within the rarity
    Runtime::RarityType RarityType{};
    bool IsEquipped = false;
    Runtime::CostumeType CostumeType{};
    bool IsGlass = false;

    /// Equal for two stacks that can become one.
    auto GetCheckDuplicateKey() const { return GetCheckDuplicateKey(CurrentExp); }
    std::tuple<int32_t, int32_t, int32_t, Runtime::RarityType, bool> GetCheckDuplicateKey(int32_t checkExp) const {
        return {CostumeId, checkExp, Stars, RarityType, IsEquipped};
    }

    static void describe(engine::Fields<PlayerCostumeData>& f);
};

/// The blueprints of one costume.
struct PlayerCostumeBluePrintData : engine::Shared {
    int32_t CostumeId = 0;
    int32_t Number = 0;
    Runtime::RarityType RarityType{};

    static void describe(engine::Fields<PlayerCostumeBluePrintData>& f);
};

/// A survivor.
struct PlayerCharacterData : engine::Shared {
    int32_t Id = 0;
    int32_t Level = 0;
    int64_t CurrentCard = 0;  ///< held toward the next level
    Runtime::RarityType RarityType{};

    static void describe(engine::Fields<PlayerCharacterData>& f);
};

/// A pet of the stalls, or an egg.
struct PlayerPetData : engine::Shared {
    int64_t PetUid = 0;
    int32_t PetId = 0;  ///< 0 for an egg
    Runtime::RarityType PetRarity{};
    int32_t CurrentExp = 0;  ///< counted from level 1, for an egg toward hatching
    int32_t Level = 0;
    bool IsNew = false;
    bool IsEquipped = false;

    static void describe(engine::Fields<PlayerPetData>& f);
};

}  // namespace Runtime
