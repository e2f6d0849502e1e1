/*
 * Lists the saved members of the things a player owns: amounts, costumes, blueprints, characters
 * and pets. Each record has its own keys, so the same number may stand for different members in
 * different records. Several members that the code uses, such as rarities and equipped flags, are
 * left out of some lists and must be set again after loading.
 */
#include "data/documents/ResourceRecords.h"

namespace Runtime {

void PlayerResourceData::describe(engine::Fields<PlayerResourceData>& f) {
    f.saved<&PlayerResourceData::Number>("Number", "1", "number", engine::CloudForm::BigStrict);
}

// IsEquipped, CostumeType and IsGlass are not saved. IsEquipped is part of GetCheckDuplicateKey,
// so it has to be restored before stacks are compared, or an equipped stack would look equal to a
// spare one.
void PlayerCostumeData::describe(engine::Fields<PlayerCostumeData>& f) {
    f.saved<&PlayerCostumeData::CostumeUid>("CostumeUid", "0", "costume_uid");
    f.saved<&PlayerCostumeData::CostumeId>("CostumeId", "1", "costume_id");
    f.saved<&PlayerCostumeData::CurrentExp>("CurrentExp", "2", "current_exp");
    f.saved<&PlayerCostumeData::Level>("Level", "3", "level");
    f.saved<&PlayerCostumeData::IsNew>("IsNew", "4", "is_new");
    f.saved<&PlayerCostumeData::Number>("Number", "5", "5");
    f.saved<&PlayerCostumeData::Stars>("Stars", "6", "6");
    f.saved<&PlayerCostumeData::RarityType>("RarityType", "7", "7");
}

void PlayerCostumeBluePrintData::describe(engine::Fields<PlayerCostumeBluePrintData>& f) {
    f.saved<&PlayerCostumeBluePrintData::CostumeId>("CostumeId", "0", "costume_id");
    f.saved<&PlayerCostumeBluePrintData::Number>("Number", "1", "number");
}

void PlayerCharacterData::describe(engine::Fields<PlayerCharacterData>& f) {
    f.saved<&PlayerCharacterData::Id>("Id", "0", "id");
    f.saved<&PlayerCharacterData::Level>("Level", "1", "level");
    f.saved<&PlayerCharacterData::CurrentCard>("CurrentCard", "2", "card");
}

void PlayerPetData::describe(engine::Fields<PlayerPetData>& f) {
    f.saved<&PlayerPetData::PetUid>("PetUid", "0", "uid");
    f.saved<&PlayerPetData::PetId>("PetId", "1", "id");
    f.saved<&PlayerPetData::PetRarity>("PetRarity", "2", "rarity");
    f.saved<&PlayerPetData::CurrentExp>("CurrentExp", "3", "current_exp");
    f.saved<&PlayerPetData::Level>("Level", "4", "level");
    f.saved<&PlayerPetData::IsNew>("IsNew", "5", "is_new");
}

}  // namespace Runtime
