/*
 * Dresses character and hero rigs by id, then compares the names of the parts hanging on their
 * holders with strings such as "glass_2 hat_10". finish waits until a request is done, while
 * engine::run starts it and goes on, so that later requests overlap it until run(seconds) gives
 * them time. The first test walks through the tables; the others use a rig, a played stage or a
 * page of previews that they load themselves.
 */
#include <set>

#include "characters/CharacterEquipmentHolder.h"
#include "characters/CharacterLootingEquipmentHolder.h"
#include "characters/preview/FigurePreviews.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/util/CostumeIds.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "engine/camera/Camera.h"
#include "engine/render/ModelPicture.h"
#include "engine/sprites/Sprites.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/FeatureTest.h"

namespace Runtime {
namespace {

using engine::Object;
using engine::Ref;
using engine::the;
using Slot = CostumePositionType;

struct Figures : FeatureTest {
    static constexpr int CHEF = 1, DOCTOR = 9, PILOT = 11, PRINCE = 13;

    template <class Table>
    static const Table& table() {
        return *Get<DataConfigManager>().GetData<Table>();
    }
    /// What hangs on the holders whose names begin like these.
    static std::string worn(const Object& figure, std::initializer_list<std::string> holders) {
        // Names come in the order of the list passed in, not in that of the rig, joined by one
        // space. An empty or absent holder adds nothing, so an empty string means that none of
        // them carries a part.
        std::string parts;
        for (const std::string& holder : holders)
            figure.visitBelow(true, [&](const Object& object) {
                if (object.name() != holder + "Holder") return false;
                for (const Ref<Object>& part : object.children()) parts += (parts.empty() ? "" : " ") + part->name();
                return true;
            });
        return parts;
    }
};

TEST_F(Figures, TheTablesNameOnlyWhatHasAModelAndAPictureOfItsOwn) {
    const auto model = [](const std::string& address) {
        EXPECT_FALSE(engine::meshOf(*the<engine::Templates>().get(address)->create()).corners.empty()) << address;
    };
    std::set<std::vector<uint8_t>> pictures;
    const auto picture = [&](const std::string& address) {
        // The last layer is the one that must be a model. ASSERT_EQ leaves just this lambda, so
        // the loops below go on with the next address.
        const engine::SpriteLayer& layer = the<engine::Sprites>().find(address)->layers.back();
        ASSERT_EQ(layer.kind, engine::SpriteLayer::Model) << address;
        engine::ModelView view = layer.model;
        view.pixels = 24;
        EXPECT_TRUE(pictures.insert(engine::takePicture(view).pixels).second) << address << " looks like another";
    };

    // Goes in first, so that a character whose icon equals that of an unknown id fails at the
    // insert.
    picture(UISpriteKeys::GetLootingCharacterBigIcon(9999));  // one whom the table doesn't know
    for (const CharacterConfigItem& row : table<CharacterConfig>().items)
        picture(UISpriteKeys::GetLootingCharacterBigIcon(row.characterId));
    for (const CostumeConfigItem& row : table<CostumeConfig>()._items) {
        const CostumeType type = CostumeConfigExtensions::GetCostumeType(row.costumeId);
        if (type != CostumeType::Cloth) model(PrefabKeys::GetEquipment(type, row.costumeId));
        picture(UISpriteKeys::GetEquipmentIcon(row.costumeId));
    }
    // The comparison leans on the order of the enum: slots that come after Hat are checked for an
    // icon, not for a model.
    for (const LootingEquipmentConfigItem& row : table<LootingEquipmentConfig>()._items) {
        if (row.slotType <= LootingEquipmentCostumeType::Hat)
            model(PrefabKeys::GetLootingEquipment(row.slotType, row.id));
        picture(UISpriteKeys::GetLootingEquipmentIcon(row.id));
    }
    // A set of four ids asks for four auras, one for each number of pieces from 1 to 4.
    for (const LootingSkinSetConfigItem& set : table<LootingSkinSetConfig>().items)
        for (int pieces = 1; pieces <= int(set.equipmentIds.size()); ++pieces)
            model(PrefabKeys::GetAura(set.id, pieces));
    for (const int bell : {1, 2}) model(PrefabKeys::GetBell(bell));
}

TEST_F(Figures, ACostumeReplacesOnlyWhatTheSkinAllows) {
    const Ref<Object> rig = engine.load("character-rig");
    const auto holder = rig->get<CharacterEquipmentHolder>();
    // Each row holds skin, costume and what glass and hat must show. Costume 0 takes off the one
    // before and brings hat_10 back. 1100 is asked for at the hat slot but lands on the glass
    // holder, where it replaces glass_2 and leaves hat_10 alone. PRINCE keeps hat_6 in spite of
    // 1001.
    for (const auto& [skin, costume, head] : std::vector<std::tuple<int, int, std::string>>{
             {PILOT, 0, "glass_2 hat_10"},
             {PILOT, 1001, "glass_2 equipment-hat-1001"},
             {PILOT, 1100, "equipment-glass-1100 hat_10"},
             {DOCTOR, 1100, "equipment-glass-1100"},
             {PRINCE, 1001, "hat_6"},
         }) {
        finish(holder->Initialize(skin, false));
        finish(holder->Equip(Slot::Hat, 1002, false));
        finish(holder->Equip(Slot::Hat, costume, false));
        EXPECT_EQ(worn(*rig, {"glass", "hat"}), head);
    }
    EXPECT_TRUE(holder->IsInitialized());
    EXPECT_THROW(finish(holder->Equip(Slot::RightTool, 4999, false)), engine::InputError);
}

// Each part is asked for here for the first time, so that it takes a while.
TEST_F(Figures, OfOverlappingRequestsTheLastOneWins) {
    const Ref<Object> rig = engine.load("character-rig");
    const auto holder = rig->get<CharacterEquipmentHolder>();
    // None of these calls is waited for. The second Initialize also drops the left tool asked for
    // before it: 3001 is absent from the expected parts.
    engine::run(holder->Initialize(PRINCE, false));
    engine::run(holder->Equip(Slot::LeftTool, 3001, false));
    engine::run(holder->Initialize(PILOT, false));
    for (const int tool : {4001, 4002, 4002}) engine::run(holder->Equip(Slot::RightTool, tool, false));
    for (const int hat : {1101, 1003}) engine::run(holder->Equip(Slot::Hat, hat, false));
    EXPECT_FALSE(holder->IsInitialized());
    run(0.5f);
    EXPECT_EQ(worn(*rig, {"cloth", "glass", "hat", "leftHand", "rightHand"}),
              "cloth_20 glass_2 equipment-hat-1003 equipment-right_tool-4002");
    EXPECT_TRUE(holder->IsInitialized());
}

TEST_F(Figures, TheHeroWearsTheAuraOfItsBestSetAndNothingAfterItsRelease) {
    const Ref<Object> rig = engine.load("hero-rig");
    const auto hero = rig->get<CharacterLootingEquipmentHolder>();
    // 3011 stands in both lists, and the hat holder shows hat_1 in its place. The aura's name ends
    // in the set and the number of its pieces, here 4 and 2.
    finish(hero->Dress({CHEF, {1014, 2011, 3011, 4014, 5012}, {3011}, 2}, false));
    EXPECT_EQ(worn(*rig, {"rightHand", "leftHand", "hat", "bell", "aura"}),
              "looting-equipment-gun-1014 looting-equipment-melee-2011 hat_1 arena_bell_2 looting-skin-aura-4-2");

    // Both calls overlap and carry their own list of worn ids. The later list decides, even if
    // parts of the former request arrive after it.
    engine::run(hero->Equip(Slot::RightTool, 1015, false, {1015}));
    engine::run(hero->Equip(Slot::Bell, 3, false, {1001}));
    run(0.2f);
    EXPECT_EQ(worn(*rig, {"bell", "aura"}), "") << "the slower request brings no older aura";

    int steps = 0;
    // Counts how often it is asked and always answers true; one second of Walk must ask twice.
    hero->isWalkingToLoot = [&] { return ++steps > 0; };
    hero->SetAnimation("Walk", 1, false);
    run(1);
    EXPECT_EQ(steps, 2);

    // Released while the parts are still on their way. The time that follows would let them
    // arrive, and they must not be hung on.
    engine::run(hero->Dress({PILOT, {1020, 3020}}, false));
    hero->DeInitialize();
    run(0.3f);
    EXPECT_EQ(worn(*rig, {"body", "head", "cloth", "hat", "glass", "rightHand", "aura"}), "");
}

TEST_F(Figures, TheCookWearsItsCostumesAtTheStallsAlsoAfterARestart) {
    goToStage(1, 2);
    PlayerCostumeOperation& costumes = *player().PlayerCostumeOperation;
    for (const int id : {1005, 3009, 4009}) costumes.Equip(costumes.AddEquipment(id, 1, 1, true)->CostumeUid);
    // The first pass checks the running cook, the second the one built after the restart, so
    // CharacterMain is asked for inside the loop.
    for (const bool restarted : {false, true}) {
        if (restarted) restart();
        run(0.3f);
        EXPECT_EQ(worn(Get<GameplayManager>().CharacterMain()->object(), {"cloth", "hat", "leftHand", "rightHand"}),
                  "cloth_1 equipment-hat-1005 equipment-left_tool-3009 equipment-right_tool-4009");
    }
}

TEST_F(Figures, PreviewsAreFilledWhileHiddenTurnAndGiveTheirModelsBack) {
    the<engine::Templates>().define("page",
                                    R"(<template active="false"><Rect/><Canvas sortingLayer="Overlay"/><RayReceiver/>
        <image plain="true" colour="azure" stretch="all"/>
        <grid stretch="all" gap="0 0" cellSize="540 620">
          <hero-preview/><character-preview/><model-preview fits="true" yaw="-20"/>
        </grid></template>)");
    const Ref<Object> root = engine.load("page");
    const auto hero = root->findBelow<HeroPreview>(true);
    const auto cook = root->findBelow<CharacterPreview>(true);
    const auto thing = root->findAllBelow<ModelPreview>(true).back();
    // Taken before anything is shown, as the measure for the counts while hidden and after the
    // cancel.
    const size_t cameras = engine::runningCameras().size();
    engine::CancelSource open;
    // Not waited for, so the chest overtakes it. Its result is then false, and the turntable holds
    // one child, not two.
    const auto overtaken = thing->Show("gift", open.token());
    finish(thing->Show("treasure-chest", open.token()));
    finish(hero->ShowHero({DOCTOR, {1017, 2017, 3017, 4017}}, open.token()));
    finish(cook->ShowCharacter(CHEF, {1101, 3004, 4008}, open.token()));
    EXPECT_FALSE(overtaken.result());
    EXPECT_EQ(thing->Turntable()->childCount(), 1u);
    EXPECT_EQ(engine::runningCameras().size(), cameras) << "nothing is drawn for a hidden one";

    root->setActive(true);
    run(1);
    savePicture("previews");
    // Hiding the hat leaves the aura at four pieces: 3017 still counts.
    hero->ShowHat(false);
    EXPECT_EQ(worn(*hero->Shown(), {"hat", "aura"}), "looting-skin-aura-7-4");
    const engine::vec3 before = cook->Shown()->forward();
    // Stays within the hero's cell, 540 wide. A negative dot product means more than 90 degrees
    // away from the cook's direction, which the drag leaves as it was.
    drag("200 300", "400 300");
    EXPECT_LT(glm::dot(hero->Shown()->forward(), before), 0);
    EXPECT_EQ(cook->Shown()->forward(), before);

    // Keeps hold of the rig, because after the cancel it has to be found inactive and stripped.
    const Ref<Object> rig = hero->Shown();
    open.cancel();
    run(0.1f);
    EXPECT_TRUE(rig && !rig->active() && worn(*rig, {"rightHand"}).empty());
    EXPECT_EQ(engine::runningCameras().size(), cameras);
}

}  // namespace
}  // namespace Runtime
