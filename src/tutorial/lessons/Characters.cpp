// The first chest and its hat, the first survivor and his family.
#include "characters/ui/EquipmentControl.h"
#include "core/tables/characters/ChestConfig.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "tutorial/lessons/Lesson.h"

namespace Runtime::Lesson {
namespace {

// The ids of the one survivor and the one family that the later lessons here ask about and point
// at. Checks and control keys share them, so the cell that is framed belongs to the survivor whose
// level was tested.
constexpr int SURVIVOR = TutorialConstants::TUTORIAL_SURVIVOR_ID;
constexpr int FAMILY = TutorialConstants::TUTORIAL_SURVIVOR_COLLECTION_ID;

PlayerCostumeOperation& Wardrobe() { return *Player().PlayerCostumeOperation; }
PlayerSurvivalFamilyOperation& Survivors() { return *Player().PlayerSurvivalFamilyOperation; }

// Shared by the two lessons that go on inside PLAYER_INFO. It is passed over when that window is
// on top already, so their next steps start from the same place either way.
Focus ToThePlayerWindow() {
    return OnTile(TutorialKey::HOME_AVATAR_BUTTON,
                  {.skipIf = OnTop(ModalIds::PLAYER_INFO), .over = {ModalIds::PLAYER_INFO}});
}

// A single tap on the chest tile. It has nothing to teach once any equipment is owned, because a
// chest must then have given something already or is no longer needed for the hat.
struct TutorialStep_OpenGachaChest : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(3) || Wardrobe().HasEquipment(); }

    /// Not to an empty storage.
    static bool HasAChestOrItsContent() {
        // IsShown only builds a condition; the second pair of brackets asks it. Without the tile
        // on screen there is nothing to point at, whatever the player owns.
        if (!IsShown(TutorialKey::HOME_GACHA_BUTTON)()) return false;
        const auto isOwned = [](const ChestConfigItem& chest) {
            return Player().PlayerResourceOperation->IsEnoughResource({ResourceType::GachaBox, uint16_t(chest.id)}, 1);
        };
        // Equipment counts as well as an unopened chest, since the content may be out already. The
        // search stops at the first chest of the table with at least one box, and an empty table
        // gives false.
        return Wardrobe().HasEquipment() ||
               std::ranges::any_of(Get<DataConfigManager>().GetData<ChestConfig>()->items, isOwned);
    }
    // Three signs that the tap is no longer needed: equipment is owned, the storage is on top, or
    // a chest is being presented. Any one of them passes the step over.
    static bool HasFoundTheWay() {
        return Wardrobe().HasEquipment() || OnTop(ModalIds::CHEST_STORAGE)() || OnTop(ModalIds::GACHA_PRESENTING)();
    }

    void SetupTutorial() override {
        Add(OnTile(TutorialKey::HOME_GACHA_BUTTON, {.when = HasAChestOrItsContent, .skipIf = HasFoundTheWay}));
    }
};
LESSON(OPEN_GACHA_CHEST, TutorialStep_OpenGachaChest);

// Leads from a short talk to the character window, then to an item and its equip button. One
// equipped item of any kind makes it both needless and too late.
struct TutorialStep_EquipItem : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(3) || IsTooLate(); }
    bool IsTooLate() const override { return Wardrobe().GetEquippedEquipments().size() > 0; }

    /// A hat if there is one: no chest promises that. The first in its list, for others may be out of sight.
    static int64_t FirstItem() {
        using enum CostumeType;
        // The order of the pages decides before quality does: the first page that holds anything
        // wins. With no hat, two cloths and a fine right tool, the answer is the better of the two
        // cloths.
        for (const CostumeType page : {Hat, Cloth, RightTool, LeftTool}) {
            EquipmentControl::Rows rows = EquipmentControl::Copies(Wardrobe().GetEquipments(page), false);
            // Must come before rows[0] is read, as only the sorted list has its best item in
            // front.
            EquipmentControl::SortBestFirst(rows);
            if (!rows.empty()) return rows[0]->playerData->CostumeUid;
        }
        // Zero means that all four pages are empty. The talk's needs tests for exactly this value,
        // so the two must change together.
        return 0;
    }

    /// The chest may be opened long after the player was led to it.
    static bool HasFirstClothes() { return Wardrobe().HasEquipment() && Unlocked(UnlockFeatureType::Equipments)(); }

    void SetupTutorial() override {
        // The when asks for any equipment and for the unlocked feature; needs asks more closely
        // whether FirstItem finds something to point at in its four pages.
        Add(Talk{
            .gate = {.when = HasFirstClothes,
                     .over = {ModalIds::LOOTING_GAME},
                     .needs = [] { return FirstItem() != 0; }},
            .lines = {First("convo_unlock_zombie_victory_char1_1"), Second("convo_unlock_zombie_victory_char2_1")}});
        Add(Focus{.gate = {.over = {ModalIds::LOOTING_GAME}},
                  .control = TutorialKey::HOME_CHARACTER_BUTTON,
                  .hand = Hand::Down});
        // FirstItem is handed over uncalled. At setup the chest may still be closed, and a call
        // made there would fix the id at 0.
        Add(Focus{.gate = {.in = ModalIds::CHARACTER},
                  .control = {TutorialKey::EQUIPMENT_BUTTON, FirstItem},
                  .border = {20, 20}});
        Add(Focus{.gate = {.in = ModalIds::EQUIPMENT_INFO}, .control = TutorialKey::EQUIP_EQUIPMENT_BUTTON});
    }
};
LESSON(EQUIP_ITEM, TutorialStep_EquipItem);

// Talks, leads to the chest storage and has one chest opened. The tile step is passed over if the
// storage is on top already.
struct TutorialStep_OpenGachaCharacterChest : TutorialStepController {
    // Either record may be null, and a missing one does not make the lesson needless. A survivor
    // at level 1, no family record and one box leave it to run; level 2, a family above level 0 or
    // no box drops it.
    bool IsNeedless() const override {
        const auto* family = Survivors().TryGetPlayerFamilyData(FAMILY);
        const auto survivor = Survivors().TryGetPlayerCharacterData(SURVIVOR);
        return IsPastStage(5) || (family && family->Level > 0) || (survivor && survivor->Level > 1) ||
               !Player().PlayerResourceOperation->IsEnoughResource({ResourceType::CharacterGachaBox, 10}, 1);
    }

    void SetupTutorial() override {
        Add(Talk{.lines = {First("conversation_map5_char1_tut1_1"), Second("conversation_map5_char2_tut1_1")}});
        Add(OnTile(TutorialKey::HOME_GACHA_BUTTON, {.skipIf = OnTop(ModalIds::CHEST_STORAGE)}));
        // Its end is the message of the gacha window in UIScope, so it is tied to the opening of
        // the chest and not to the tap alone.
        Add(Focus{.gate = {.in = ModalIds::CHEST_STORAGE},
                  .control = TutorialKey::OPEN_1_GACHA_CHEST_BUTTON,
                  .endsOn = Message<InitializedGachaModalMessage>(UIScope{})});
    }
};
LESSON(OPEN_GACHA_CHARACTER_CHEST, TutorialStep_OpenGachaCharacterChest);

// Goes from the stalls through the player window and the survivor's cell to the upgrade button.
// Each step names the window it belongs to, so their order has to follow the order in which the
// windows open.
struct TutorialStep_IntroduceCharacter : TutorialStepController {
    bool IsNeedless() const override {
        const auto survivor = Survivors().TryGetPlayerCharacterData(SURVIVOR);
        // For whole levels this is the same limit as in the chest lesson: level 1 still needs the
        // upgrade, level 2 has had it.
        return IsPastStage(5) || (survivor && survivor->Level >= 2);
    }
    bool IsAvailable() const override {
        // The lesson adds its own condition to the base test and does not replace it. Without the
        // second half, whatever the base asks of every lesson would be lost for this one.
        return Survivors().CanLevelUpCharacter(SURVIVOR) && TutorialStepController::IsAvailable();
    }

    // False while a window is moving, as the count may be about to change. Zero or one window
    // passes, two do not.
    static bool HasAtMostOneWindow() {
        return !Get<UIManager>().IsTransitioning() && Get<UIManager>().NumberOfModals() < 2;
    }

    void SetupTutorial() override {
        Add(Talk{.gate = {.when = HasAtMostOneWindow, .prepare = BackToTheStalls},
                 .lines = {First("conversation_map5_char1_tut2_1"), Second("conversation_map5_char2_tut2_1")}});
        Add(ToThePlayerWindow());
        Add(OnTile({TutorialKey::CHARACTER_ITEM_BUTTON, SURVIVOR}, {.in = ModalIds::PLAYER_INFO}, 0.5f));
        Add(Focus{.gate = {.in = ModalIds::SURVIVAL_INFO}, .control = TutorialKey::CHARACTER_UPGRADE_BUTTON});
    }
};
LESSON(INTRODUCE_CHARACTER, TutorialStep_IntroduceCharacter);

// Shows the family tab, has the first reward claimed if there is one, then opens the family's
// details for a closing talk.
struct TutorialStep_IntroduceCharacterCollection : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(5); }

    // True when level 1 or higher has been claimed, or when nothing can be received now. With 0
    // claimed and a reward ready it is false, and the claim button is shown; otherwise the lesson
    // goes straight on to the info button.
    static bool LacksFirstReward() {
        return Survivors().GetHighestClaimedFamilyLevel(FAMILY) >= 1 || !Survivors().CanReceiveFamilyReward(FAMILY);
    }

    void SetupTutorial() override {
        Add(Talk{.gate = {.over = {ModalIds::PLAYER_INFO}},
                 .lines = {First("conversation_map5_char1_tut3_1"), Second("conversation_map5_char2_tut3_1")}});
        Add(ToThePlayerWindow());
        Add(OnTile(TutorialKey::CHARACTER_COLLECTION_TAB_BUTTON, {.in = ModalIds::PLAYER_INFO}, 0.3f));
        Add(OnTile({TutorialKey::CHARACTER_COLLECTION_CLAIM_REWARD_BUTTON, FAMILY},
                   {.skipIf = LacksFirstReward, .in = ModalIds::PLAYER_INFO}, 0.5f));
        Add(OnTile({TutorialKey::CHARACTER_COLLECTION_INFO_BUTTON, FAMILY}, {.in = ModalIds::PLAYER_INFO}, 0.5f));
        Add(Talk{.gate = {.in = ModalIds::SURVIVAL_FAMILY_INFO},
                 .lines = {First("conversation_map5_char1_tut4_1"), Second("conversation_map5_char2_tut4_1")}});
    }
};
LESSON(INTRODUCE_CHARACTER_COLLECTION, TutorialStep_IntroduceCharacterCollection);

}  // namespace
}  // namespace Runtime::Lesson
