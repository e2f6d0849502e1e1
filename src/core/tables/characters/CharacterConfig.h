#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

/// A survivor that can be collected; its id is also that of its looks as a skin.
struct CharacterConfigItem {
    int32_t characterId = 0;
    RarityType rarityType{};
    bool ignoredNormalPool = false;  ///< only in boxes that name it
    int32_t unlockWorldId = 0, unlockStageId = 0;
    int32_t eventId = 0;
    bool canCollect = false, isShowInShop = false;
    bool allowChangeHat = false, allowChangeGlass = false;
    bool isFemale = false;
    int32_t headId = 0, clothId = 0, bodyId = 0, eyeId = 0, hatId = 0, glassId = 0;  ///< parts of the model
    ResourceData cost;

    /// Lists sort by it; characters without a world come last.
    int WorldToCompareId() const { return unlockWorldId < 1 ? 1000 : unlockWorldId; }
    FIELDS(CharacterConfigItem, characterId, rarityType, ignoredNormalPool, unlockWorldId, unlockStageId, eventId,
           canCollect, isShowInShop, allowChangeHat, allowChangeGlass, isFemale, headId, clothId, bodyId, eyeId, hatId,
           glassId, cost)
};

struct CharacterConfig : engine::Table {
    std::vector<CharacterConfigItem> items;
    engine::Map<int32_t, CharacterConfigItem> map;

    const CharacterConfigItem& GetItem(int characterId) const {
        const CharacterConfigItem* item = map.find(characterId);
        return item ? *item : EmptyRow<CharacterConfigItem>();
    }
    void buildIndex() override;
    FIELDS(CharacterConfig, items)
};

}  // namespace Runtime
