#pragma once
#include "engine/base/Map.h"

namespace Runtime {

class PlayerResourceOperation;
struct PlayerCharacterData;
struct PlayerResourceInventoryData;

/// A family's level follows from its members. Not saved.
struct PlayerCharacterFamilyData {
    int32_t Id = 0;
    int32_t Level = 0;
};

/// The survivors and their families.
class PlayerSurvivalFamilyOperation : public engine::Shared {
public:
    PlayerSurvivalFamilyOperation(engine::Ref<PlayerResourceInventoryData> data,
                                  engine::Ref<PlayerResourceOperation> resourceOperation);

    /// The first card of a survivor makes it the player's own.
    void AddCardCharacter(int characterId, int64_t card);
    engine::Map<int32_t, engine::Ref<PlayerCharacterData>> OwnedCharacters() const;
    const PlayerCharacterFamilyData* TryGetPlayerFamilyData(int) const { return nullptr; }

private:
    engine::Ref<PlayerResourceInventoryData> _data;
    engine::Ref<PlayerResourceOperation> _resourceOperation;
};

}  // namespace Runtime
