#pragma once
#include <functional>

#include "app/ui/WindowData.h"

namespace Runtime {

struct PlayerCostumeData;

struct CharacterModalData : IModalData {
    explicit CharacterModalData(int sheetIndex) : sheetIndex(sheetIndex) {}
    int sheetIndex;  ///< the page that it opens on
};

struct EquipmentInfoModalData : IModalData {
    EquipmentInfoModalData(int32_t costumeId, int64_t costumeUid, bool noplayerData, int32_t level)
        : costumeId(costumeId), costumeUid(costumeUid), noplayerData(noplayerData), level(level) {}
    int32_t costumeId;
    int64_t costumeUid;  ///< of a piece that the player owns
    bool noplayerData;   ///< only to be looked at; what the player doesn't own is shown at `level`
    int32_t level;
    engine::Ref<PlayerCostumeData> ofAnother;  ///< a piece of another player's, shown as it is
};

struct EquipmentForgeModalData : IModalData {
    EquipmentForgeModalData(int32_t costumeId, bool isInfo) : costumeId(costumeId), isInfo(isInfo) {}
    int32_t costumeId;
    bool isInfo;  ///< shows the recipe, but can't forge
};

struct EquipmentUpgradeModalData : IModalData {
    EquipmentUpgradeModalData(int64_t uid, int32_t id) : uid(uid), id(id) {}
    int64_t uid;
    int32_t id;
};

struct SurvivalCharacterDetailModalData : IModalData {
    explicit SurvivalCharacterDetailModalData(int32_t characterId, bool canNotUpgrade = false)
        : characterId(characterId), canNotUpgrade(canNotUpgrade) {}
    int32_t characterId;
    bool canNotUpgrade;  ///< hides the level-up and its rewards
};

struct SurvivalFamilyDetailModalData : IModalData {
    explicit SurvivalFamilyDetailModalData(int32_t familyId) : familyId(familyId) {}
    int32_t familyId;
};

struct TutorialSelectCharacterModalData : IModalData {
    explicit TutorialSelectCharacterModalData(std::function<void()> closeAction = {})
        : closeAction(std::move(closeAction)) {}
    std::function<void()> closeAction;  ///< once the pick is worn
};

struct SkinInfoModalData : IModalData {
    explicit SkinInfoModalData(int32_t characterId) : characterId(characterId) {}
    int32_t characterId;
};

struct EditUserNameModalData : IModalData {
    explicit EditUserNameModalData(std::function<void()> updateUIAction = {})
        : updateUIAction(std::move(updateUIAction)) {}
    std::function<void()> updateUIAction;  ///< may be empty
};

struct CharacterGachaRateModalData : IModalData {
    explicit CharacterGachaRateModalData(int32_t boxId) : boxId(boxId) {}
    int32_t boxId;
};

}  // namespace Runtime
