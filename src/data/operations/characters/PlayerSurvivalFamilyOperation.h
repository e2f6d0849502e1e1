#pragma once
#include "data/operations/Refusal.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"

namespace Runtime {

class PlayerResourceOperation;
struct CharacterFamilyDetailConfigItem;
struct PVPPlayerCostumeData;
struct PlayerCharacterData;
struct PlayerResourceInventoryData;

/// A family has the level of its lowest member, and none until all are there. Not saved.
struct PlayerCharacterFamilyData {
    int32_t Id = 0;
    int32_t Level = 0;
};

/// The survivors and their families. Callers grant rewards and save.
class PlayerSurvivalFamilyOperation : public engine::Shared {
public:
    PlayerSurvivalFamilyOperation(engine::Ref<PlayerResourceInventoryData> data,
                                  engine::Ref<PlayerResourceOperation> resourceOperation);

    engine::Map<int32_t, engine::Ref<PlayerCharacterData>> OwnedCharacters() const;
    engine::Map<int32_t, PlayerCharacterFamilyData> Families() const { return _families; }
    engine::Ref<PlayerCharacterData> TryGetPlayerCharacterData(int characterId) const;
    const PlayerCharacterFamilyData* TryGetPlayerFamilyData(int familyId) const { return _families.find(familyId); }
    engine::List<PVPPlayerCostumeData> GetPVPCharacterData() const;

    /// The first card of a survivor makes it the player's own.
    void AddCardCharacter(int characterId, int64_t card);
    /// Refuses only whom the player doesn't have. Cards that are missing are forgiven.
    Refusal LevelUpCharacter(int characterId, int requiredCard);
    Refusal BuyLevel(int characterId);  ///< for the cards that it takes
    bool CanLevelUpCharacter(int characterId) const;
    bool CanLevelUpAnyCharacter() const;

    // A claim covers all levels up to its own.
    int LevelCanReceiveFamilyReward(int familyId) const;  ///< 0 when there is nothing to claim
    bool CanReceiveFamilyReward(int familyId) const { return LevelCanReceiveFamilyReward(familyId) > 0; }
    bool CanReceiveAnyFamilyReward() const;
    int GetHighestClaimedFamilyLevel(int familyId) const;
    void ClaimFamilyReward(int familyId, int level);

private:
    void AddStartingCharacters();
    void TakeOverOldSkins();
    /// True when it changed.
    bool UpdateFamilyLevel(const CharacterFamilyDetailConfigItem& family);
    void UpdateFamilyOf(int characterId);

    engine::Ref<PlayerResourceInventoryData> _data;
    engine::Ref<PlayerResourceOperation> _resourceOperation;
    engine::Map<int32_t, PlayerCharacterFamilyData> _families = decltype(_families)::make();
    engine::Map<int32_t, int32_t> _familyOfCharacter = decltype(_familyOfCharacter)::make();
};

}  // namespace Runtime
