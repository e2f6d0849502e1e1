/*
 * Runs the rules for costumes, pets and survivors against a few small tables and checks how saved
 * records change. Each test acts through the operations that the player's save manager holds, then
 * looks at the stacks, the inventory document, quest counters or bus messages. InitOperations
 * stands for loading the save again, so tests damage or age the records first and call it
 * afterwards. Uids are given out from 1 in each fresh inventory, which is why some tests use plain
 * numbers for them.
 */
#include "PlayerTest.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/RowMessages.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"

using namespace Runtime;

namespace {

// Every level takes ten points of experience.
struct Characters : PlayerTest {
    // The tables are kept small so that results can be worked out by hand. Costumes 1001 and 1002
    // share the lowest rarity, which can rise by one star; 1003 is rarer and is forged from two
    // pieces of 1001. Pet 2 starts one rarity above pet 1, where a level costs 20 points instead
    // of 10. Ids that are missing here, such as 99 or 1999, play the content of a newer game.
    Characters()
        : PlayerTest({
              {"CostumeConfig",
               R"({"_items": [{"costumeId": 1001, "rarityType": 1}, {"costumeId": 1002, "rarityType": 1},
                                               {"costumeId": 1003, "rarityType": 2}]})"},
              {"CostumeRarityConfig", R"({"items": [
                   {"rarityType": 1, "star": 0, "maxLevel": 5, "baseExp": 10, "expStep": 1, "canTierUp": true,
                    "baseUsedUpgradeExp": 10, "blueprintUsedUpgradeExp": 5},
                   {"rarityType": 1, "star": 1, "maxLevel": 8, "baseExp": 10, "expStep": 1, "tierUpRequired":
                    [{"requiredLevelUpRarityType": 1, "requiredLevelUpStar": 0, "requiredLevelUpNumber": 2}]},
                   {"rarityType": 2, "star": 0, "maxLevel": 5, "baseExp": 10, "expStep": 1}]})"},
              {"CostumeForgeConfig", R"({"_items": [{"costumeId": 1003, "requiredItems":
                   [{"requiredCostumeId": 1001, "requiredNumber": 2}]}]})"},
              {"PetConfig", R"({"_items": [{"petId": 1, "startRarity": 1}, {"petId": 2, "startRarity": 2}]})"},
              {"PetRarityConfig", R"({"items": [
                   {"rarityType": 1, "maxLevel": 5, "expRequiredUnlock": 20, "baseExp": 10, "expStep": 1},
                   {"rarityType": 2, "maxLevel": 5, "expRequiredUnlock": 20, "baseExp": 20, "expStep": 1,
                    "baseBuffProfit": 0.1}]})"},
              {"CharacterConfig",
               R"({"items": [{"characterId": 1, "rarityType": 1}, {"characterId": 3, "rarityType": 1},
                   {"characterId": 4, "rarityType": 1}, {"characterId": 7, "rarityType": 1}]})"},
              {"CharacterLevelUpConfig", R"({"items": [{"rarityType": 1, "baseCardRequired": 5}]})"},
              {"CharacterFamilyConfig", R"({"items": [{"families": [{"familyId": 1, "familyCharacterIds":
                   [{"familyCharacterId": 1}, {"familyCharacterId": 7}]}]}]})"},
          }) {}

    static PlayerCostumeOperation& costumes() { return *player().PlayerCostumeOperation; }
    static PlayerPetOperation& pets() { return *player().PlayerPetOperation; }
    static PlayerSurvivalFamilyOperation& survivors() { return *player().PlayerSurvivalFamilyOperation; }
    static engine::Ref<PlayerResourceInventoryData> inventory() { return documents()->Resource(); }
    /// Each stack as number × id, with an asterisk when it is worn.
    static std::string stacks() {
        // The stacks come in the order of GetAllEquipments, so an expected text fixes their order
        // as well as their contents. A space follows each stack, the last one too.
        std::string text;
        for (const auto& costume : costumes().GetAllEquipments())
            text += std::to_string(costume->Number) + "x" + std::to_string(costume->CostumeId) +
                    (costume->IsEquipped ? "* " : " ");
        return text;
    }
};

TEST_F(Characters, EqualCostumesLieInOneStack) {
    const auto opened = count(QuestType::OpenCostume);
    const auto hat = costumes().AddEquipment(1001, 1, 1, true);
    // Same costume and same level, so the pieces join the existing stack and its record is
    // returned.
    EXPECT_EQ(costumes().AddEquipment(1001, 2, 1, true), hat);
    costumes().AddEquipment(1002, 1, 1, true);
    EXPECT_EQ(stacks(), "3x1001 1x1002 ");
    // The quest counts pieces, not calls: 1 + 2 + 1.
    EXPECT_EQ(opened->CurrentValue, 4);
    // Only one piece can be worn, so it is split from the stack of three. The worn piece keeps the
    // record and uid of hat, and the other two move to a new stack at the end.
    costumes().Equip(hat->CostumeUid);
    EXPECT_EQ(stacks(), "1x1001* 1x1002 2x1001 ");
    EXPECT_EQ(costumes().TryGetEquippedData(CostumePositionType::Hat), hat);
    player().InitOperations();
    EXPECT_EQ(stacks(), "1x1001* 1x1002 2x1001 ") << "as it was loaded";
    // Putting on another hat takes the first one off, and the freed piece joins its equals again:
    // 1 + 2 makes 3.
    costumes().Equip(costumes().GetEquipmentsButNotEquipped(1002)[0]->CostumeUid);
    EXPECT_EQ(stacks(), "3x1001 1x1002* ");
    costumes().UnEquip(costumes().TryGetEquippedData(CostumePositionType::Hat)->CostumeUid, false, true);
    EXPECT_EQ(stacks(), "3x1001 1x1002 ");
    EXPECT_TRUE(costumes().GetEquippedEquipments().empty());
}

TEST_F(Characters, WhatIsLoadedFitsItsLevel) {
    // The third argument is the level. With ten points a level, and CurrentExp counted from level
    // 1, level 3 covers 20 to 29 and level 5 is the last of this tier.
    const auto low = costumes().AddEquipment(1001, 1, 3, false), high = costumes().AddEquipment(1002, 1, 3, false);
    const auto top = costumes().AddEquipment(1001, 1, 5, false);
    const auto pet = pets().AddPet(1, false);
    pet->Level = 5;
    low->CurrentExp = 3;
    high->CurrentExp = top->CurrentExp = pet->CurrentExp = 99;
    high->Number = 0;
    // Loading trusts the level and moves the points into its range: 3 is raised to 20, and 99 is
    // lowered to 29, one short of level 4. At the last level a surplus stays, for costume and pet
    // alike. A stack of 0 becomes 1.
    player().InitOperations();
    EXPECT_EQ(low->CurrentExp, 20);
    EXPECT_EQ(high->CurrentExp, 29);
    EXPECT_EQ(top->CurrentExp, 99) << "the next tier raises the last level";
    EXPECT_EQ(pet->CurrentExp, 99);
    EXPECT_EQ(high->Number, 1);
}

TEST_F(Characters, CostumesOfANewerGameAreKeptUnseen) {
    costumes().AddEquipment(1001, 1, 1, false);
    costumes().Equip(costumes().AddEquipment(1002, 1, 1, false)->CostumeUid);
    costumes().AddBlueprint(1003, false);
    // Uid 2 is the hat being worn. Its new id has no row in the tables, so the position must read
    // as empty although the record still says it is worn.
    inventory()->Equipments.at(2)->CostumeId = 1999;
    inventory()->BluePrints[1999] = inventory()->BluePrints.at(1003);
    player().InitOperations();
    EXPECT_EQ(stacks(), "1x1001 ");
    EXPECT_FALSE(costumes().TryGetEquippedData(CostumePositionType::Hat));
    EXPECT_EQ(costumes().GetBluePrints(CostumeType::Hat).size(), 1u);
    // Asking about fragments walks over the blueprints, and the unknown one among them must not
    // break it.
    EXPECT_FALSE(costumes().IsFragmentOfABlueprint(99));
    costumes().Equip(1);
    EXPECT_EQ(stacks(), "1x1001* ");
    // Two costumes and two blueprints: what the tables do not know is hidden from the operations
    // but stays in the save.
    EXPECT_EQ(inventory()->Equipments.size() + inventory()->BluePrints.size(), 4u);
}

TEST_F(Characters, ASurvivorOfANewerGameNeitherAsksForALevelNorIsWorn) {
    // Nine cards would pay for a level that costs five, but character 99 has no row to give it a
    // price.
    survivors().AddCardCharacter(99, 9);
    inventory()->CurrentSkinId = 99;
    EXPECT_FALSE(survivors().CanLevelUpAnyCharacter());
    // A skin without a row falls back to 1.
    EXPECT_EQ(costumes().CurrentSkinId(), 1);
}

TEST_F(Characters, PetsOfANewerGameAreKeptUnseen) {
    pets().Equip(pets().AddPet(1, false)->PetUid);
    pets().AddPet(1, false);
    // The first pet is the one being worn, and it now has an unknown id; the third gets an unknown
    // rarity instead. Only the second remains visible, yet all three records stay.
    inventory()->Pets.at(1)->PetId = 999;
    pets().AddPet(1, false)->PetRarity = RarityType(99);
    player().InitOperations();
    EXPECT_EQ(pets().GetPets().size(), 1u);
    EXPECT_FALSE(pets().TryGetEquippedData(PetPositionType::Left));
    EXPECT_EQ(inventory()->Pets.size(), 3u);
}

TEST_F(Characters, CostumesRiseByUsingUpOthers) {
    const auto hat = costumes().AddEquipment(1001, 4, 1, false), other = costumes().AddEquipment(1002, 2, 1, false);
    const auto reached = count(QuestType::UpgradeItemToLevel, 2), used = count(QuestType::SalvageItem);
    costumes().AddBlueprint(1003, false);
    // One piece of hat is set apart to rise, and each listed stack gives one piece: 4 - 1 - 1
    // leaves two of 1001, and 2 - 1 leaves one of 1002. Each piece is worth 10 points, so 20
    // points lift level 1 to level 3.
    auto answer = costumes().Upgrade(hat->CostumeUid, {hat, other}, {{1003, 1}});
    EXPECT_EQ(answer.Levels, 2);
    EXPECT_EQ(hat->Level, 3);
    // Level 3 lies past the target of 2, and the rise counts once, not once per level.
    EXPECT_EQ(reached->CurrentValue, 1);
    EXPECT_EQ(stacks(), "1x1001 1x1002 2x1001 ");
    EXPECT_EQ(costumes().TryGetBlueprintData(1003)->Number, 0);

    EXPECT_TRUE(costumes().CanTierUp(*hat));
    // The star asks for two pieces of this rarity without stars, and the risen piece is itself one
    // of them, so a single other is enough. That was the last of its stack, so the stack
    // disappears.
    costumes().TierUp(hat->CostumeUid, {other});
    EXPECT_EQ(hat->Stars, 1);
    EXPECT_EQ(hat->Level, 4);
    EXPECT_EQ(stacks(), "1x1001 2x1001 ");
    // The row for one star does not allow a further rise.
    EXPECT_FALSE(costumes().CanTierUp(*hat));
    // In the first upgrade hat could be listed because its stack had spare pieces. Now it is a
    // single piece, and using it up would destroy what is being raised.
    answer = costumes().Upgrade(hat->CostumeUid, {hat}, {});
    EXPECT_EQ(answer.Levels, 0) << "nothing is its own material";
    EXPECT_EQ(costumes().Upgrade(99, {hat}, {}).Levels, 0);
    EXPECT_EQ(used->CurrentValue, 3);
}

TEST_F(Characters, ForgingUsesBlueprintAndParts) {
    costumes().AddEquipment(1001, 3, 2, false);
    // Without a blueprint, forging changes nothing, and the parts stay.
    costumes().Forge(1003);
    EXPECT_EQ(stacks(), "3x1001 ");
    EXPECT_FALSE(costumes().IsFragmentOfABlueprint(99));
    costumes().AddBlueprint(1003, false);
    EXPECT_TRUE(costumes().IsFragmentOfABlueprint(1001));
    // Both quests start after the parts were added, so they count only what forging does.
    const auto reached = count(QuestType::UpgradeItemToLevel, 2), used = count(QuestType::SalvageItem);
    costumes().Forge(1003);
    // Two of the three parts are used up, and the new costume gets a stack of its own.
    EXPECT_EQ(stacks(), "1x1001 1x1003 ");
    EXPECT_EQ(reached->CurrentValue, 1) << "with what its parts had learned";
    EXPECT_EQ(used->CurrentValue, 2);
}

TEST_F(Characters, EggsHatchAndPetsMerge) {
    const auto egg = pets().AddEgg(RarityType::Rare, true), second = pets().AddEgg(RarityType::Rare, true);
    EXPECT_TRUE(egg->IsNew);
    // Only the first egg of a rarity is marked as new.
    EXPECT_FALSE(second->IsNew);
    // An egg that is not ready stays an egg, which is a record with pet id 0.
    EXPECT_EQ(pets().HatchEgg(egg)->PetId, 0);
    // The egg needs 20 points: one portion of 15 falls short, and the second reaches it.
    EXPECT_FALSE(pets().AddExp(egg, 20, 15));
    EXPECT_TRUE(pets().AddExp(egg, 20, 15));
    // The outcome is certain because pet 2 is the only one in the tables that starts at this
    // rarity.
    EXPECT_EQ(pets().HatchEgg(egg)->PetId, 2);
    EXPECT_FALSE(pets().HatchEgg(egg));

    const auto pet = pets().AddPet(1, true), other = pets().AddPet(1, true);
    pet->Level = 4;
    pet->CurrentExp = other->CurrentExp = 30;
    // The points of both pets are added, 30 + 30, and the rarity rises by one. There a level costs
    // 20, so 60 points make three steps up from level 1.
    EXPECT_EQ(pets().MergePets(pet, {other}), pet);
    EXPECT_EQ(pet->PetRarity, RarityType::Rare);
    EXPECT_EQ(pet->Level, 4) << "60 points on the new curve";
    EXPECT_FALSE(pets().TryGetData(other->PetUid));
    // The refusal must come before any material is taken, or pet would be lost to a partner that
    // no longer exists.
    EXPECT_FALSE(pets().MergePets(other, {pet})) << "it is gone";
    EXPECT_TRUE(pets().TryGetData(pet->PetUid));
    pet->PetRarity = RarityType::Ultimate;
    // Nothing lies above this rarity in the tables, so the merge is refused and the material
    // survives. The hatched pet still has the uid of its egg.
    EXPECT_FALSE(pets().MergePets(pet, {egg}));
    EXPECT_TRUE(pets().TryGetData(egg->PetUid));
}

TEST_F(Characters, TwoPetsWalkAlong) {
    std::string told;
    subscriptions += WorldMessenger::Subscribe<UpdatedPetMessage>(
        PetScope{}, [&](const auto& message) { told += (message.Equipped ? "+" : "-") + std::to_string(message.Uid); });
    for (int i = 0; i < 3; ++i) pets().Equip(pets().AddPet(1, false)->PetUid);
    pets().Equip(1);
    // With both places taken and equal pets, the third replaces the second, not the first, and
    // taking off is told before putting on. Equipping pet 1 again sends nothing, as it is already
    // worn.
    EXPECT_EQ(told, "+1+2-2+3");
    player().InitOperations();
    EXPECT_TRUE(pets().TryGetData(1)->IsEquipped);
    pets().Unequip(1);
    // An emptied place stays empty; the pet on the right does not move over.
    EXPECT_FALSE(pets().TryGetEquippedData(PetPositionType::Left));
    EXPECT_EQ(pets().TryGetEquippedData(PetPositionType::Right)->PetUid, 3);

    pets().Equip(1);
    const int64_t better = pets().AddPet(2, false)->PetUid;
    // The better pet takes the right place from 3. After that 2 and 3 each displace the weaker pet
    // on the left, so the better one is still there at the end.
    for (const int64_t next : {better, int64_t(2), int64_t(3)}) pets().Equip(next);
    EXPECT_EQ(pets().TryGetEquippedData(PetPositionType::Right)->PetUid, better) << "the weaker one makes room";
}

TEST_F(Characters, FamiliesHaveTheLevelOfTheirLowestMember) {
    std::string told;
    subscriptions += WorldMessenger::Subscribe<UpdatedCharacterFamilyMessage>(
        CharacterScope{},
        [&](const auto& message) { told += std::to_string(message.CurrentLevel) + (message.LevelUp ? "+ " : " "); });
    const auto collected = count(QuestType::CollectCharacter), families = count(QuestType::CollectCharacterFamily);
    // A new player already owns three of the four characters, and 7 is the one missing from the
    // family.
    EXPECT_EQ(survivors().OwnedCharacters().size(), 3u);
    survivors().AddCardCharacter(7, 5);
    // The first card unlocks the character, and the other four are kept.
    EXPECT_EQ(survivors().TryGetPlayerCharacterData(7)->CurrentCard, 4);
    EXPECT_EQ(collected->CurrentValue, 1);
    EXPECT_EQ(survivors().LevelCanReceiveFamilyReward(1), 1);
    survivors().ClaimFamilyReward(1, 1);
    EXPECT_EQ(families->CurrentValue, 1);
    EXPECT_FALSE(survivors().CanReceiveAnyFamilyReward());

    // Four cards are left and a level costs five.
    EXPECT_FALSE(survivors().CanLevelUpAnyCharacter());
    survivors().AddCardCharacter(1, 5);
    EXPECT_TRUE(survivors().CanLevelUpCharacter(1));
    EXPECT_EQ(survivors().BuyLevel(1), Refusal::None);
    // The purchase used up the cards, so the second is refused for payment; a character without a
    // record is refused for another reason.
    EXPECT_EQ(survivors().BuyLevel(1), Refusal::CantPay);
    EXPECT_EQ(survivors().BuyLevel(99), Refusal::NotOwned);
    survivors().LevelUpCharacter(7, 5);
    EXPECT_EQ(survivors().TryGetPlayerCharacterData(7)->CurrentCard, 0);
    // Both members have now risen, so the lowest level among them is 2.
    EXPECT_EQ(survivors().LevelCanReceiveFamilyReward(1), 2);
    // The plus marks messages that raised the family. It stays at 1 while only character 1 has
    // risen, and follows once 7 does.
    EXPECT_EQ(told, "1+ 1 1 2+ ");
    // Setting the counter back plays a quest that missed the first claim: the claim for level 2
    // has to count for it, too.
    families->CurrentValue = 0;
    survivors().ClaimFamilyReward(1, 2);
    EXPECT_EQ(families->CurrentValue, 1) << "its page may have opened too late for the first reward";
}

TEST_F(Characters, OldSkinsBecomeSurvivors) {
    inventory()->OwnedSkinIds = {7, 1};
    // Each old skin is worth one card: it unlocks 7 and leaves nothing over, while 1 is already
    // owned and keeps its card. The list is emptied so that another load does not pay it out
    // again.
    player().InitOperations();
    EXPECT_EQ(survivors().TryGetPlayerCharacterData(7)->CurrentCard, 0);
    EXPECT_EQ(survivors().TryGetPlayerCharacterData(1)->CurrentCard, 1);
    EXPECT_TRUE(inventory()->OwnedSkinIds.empty());
    EXPECT_EQ(survivors().TryGetPlayerFamilyData(1)->Level, 1);
}

TEST_F(Characters, TheFirstStageHasItsOwnLooks) {
    costumes().ChangeSkin(4, false);
    EXPECT_EQ(costumes().CurrentSkinId(), 4);
    documents()->World()->CurrentWorldId = documents()->World()->CurrentStageId = 1;
    // The chosen skin 4 gives way to a fixed one while the first stage of the first world is
    // current.
    EXPECT_EQ(costumes().CurrentSkinId(), 32);
}

}  // namespace
