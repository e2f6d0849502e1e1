#include "looting/FightSceneTest.h"

#include "app/launch/GameManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/pvp/SimulateBattleConfig.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/camera/Camera.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/fighters/BossBridge.h"
#include "looting/fighters/HeroBridge.h"
#include "looting/scene/FightCamera.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "support/StandInWindow.h"

namespace Runtime {

FightSceneTest::FightSceneTest() {
    for (const char* id :
         {ModalIds::LOOTING_EQUIPMENT_REWARD, ModalIds::LOOTING_SKIN_REVIEW, ModalIds::FIGHT_SELECT_REWARD,
          ModalIds::LOOTING_FIGHT_ENEMY_LOSE_RESULT, ModalIds::PVP_ARENA_BATTLE_RESULT})
        StandInWindow::define(id);
    Get<GameManager>().SetUpLootingScene();
    scene().IsHaveVisual = true;
    // The lambda captures this, so the subscription is held in a member of the same fixture.
    listening_ += WorldMessenger::Subscribe<ShowModalMessage>(
        UIScope{}, [this](const ShowModalMessage& message) { asked.push_back(message); });
}

LootingPVPArenaEntitiesManager& FightSceneTest::scene() { return Get<LootingPVPArenaEntitiesManager>(); }
PlayerLootingOperation& FightSceneTest::looting() { return *player().PlayerLootingOperation; }
Looting::CharacterBridge& FightSceneTest::hero() { return *scene().HeroBridge; }
Looting::CharacterBridge& FightSceneTest::boss() { return *scene().CurrentBossBridge; }
bool FightSceneTest::isIdle() { return scene().LootingStateType == LootingStateType::None; }

void FightSceneTest::wear(int gearId, float health) {
    const auto gear = looting().CreateNewLootingEquipmentData(gearId, 1, RarityType::Common, 1);
    gear->Hp = health;
    looting().AddLootingEquipment(gear);
}

void FightSceneTest::equipPet(int petId) {
    looting().EquipLootingPet(looting().CreateNewLootingPetData(petId, RarityType::Common, 1)->Uid);
}

void FightSceneTest::startBossFight(LootingStats ofHero, LootingStats ofBoss, int speedUp) {
    engine::run(scene().StartFightBoss());
    // The boss need not be there when StartFightBoss is launched; boss() below would dereference
    // an empty pointer without this wait.
    runUntil([] { return bool(scene().CurrentBossBridge); });
    hero().UpdateStats(ofHero);
    // The loop after this raises the speed step by step and stops at the first value not below
    // speedUp.
    boss().UpdateStats(ofBoss);
    while (scene().LootingFightManager().SpeedUp < float(speedUp)) scene().LootingFightManager().IncreaseSpeedUp();
}

void FightSceneTest::finishFight(float limit, float frame) {
    // limit is counted down in simulated seconds: 60 at 1/60 a frame allows about 3600 steps
    // before the test fails.
    for (; limit > 0 && !isIdle(); limit -= frame) step(frame);
    EXPECT_TRUE(isIdle()) << "the fight goes on";
}

void FightSceneTest::startTrialFight() {
    const auto table = finish(Get<DataConfigManager>().Load<SimulateBattleConfig>());
    Looting::CharacterBattleFightingManager& fight = scene().PVPFightManager();
    // Both fighters and the simulate flag are set before the scene changes, so they are in place
    // when the arena is set up.
    fight.IsSimulate = true;
    fight.FirstSimulateCharacterData = table->GetItem(1).GetCharacterData(false);
    fight.SecondSimulateCharacterData = table->GetItem(2).GetCharacterData(true);
    Get<GameManager>().SetCurrentStateType(GameSceneType::PVPArenaBattle);
    Get<GameManager>().SetupArenaBattleScene();
    runUntil([&] { return fight.FinishedPrepared; });
}

int FightSceneTest::rented(const std::string& address) {
    int count = 0;
    engine::scene().root().visitBelow(false, [&](const engine::Object& object) {
        count += object.name() == address;
        return false;
    });
    return count;
}

void FightSceneTest::saveFilm(const std::string& name, int frames, float secondsApart) {
    constexpr int columns = 4;
    if (const auto home = find(ScreenIds::HOME)) home->setActive(false);
    const engine::ivec2 screen = engine.picture().size, cell(screen.x, screen.x * 7 / 10);
    // Rows count from the bottom.
    const int low = int(float(screen.y) * (1 - engine::mainCamera()->get<FightCamera>()->groundLine)) - cell.y / 5;
    // The row count is rounded up: 6 frames in 4 columns give (6 + 3) / 4 = 2 rows.
    engine::Picture film{{cell.x * columns, cell.y * ((frames + columns - 1) / columns)}, {}};
    film.pixels.resize(size_t(film.size.x * film.size.y * 4));
    for (int i = 0; i < frames; ++i) {
        run(secondsApart);
        const engine::Picture frame = engine.picture();
        // Rows count upwards, so frame 0 lands in the top row of the film. With 6 frames, frame 5
        // goes to column 1 of the bottom row, at height 2h - 2h = 0.
        for (int y = 0; y < cell.y; ++y)
            std::copy_n(frame.at(0, low + y), cell.x * 4,
                        film.pixels.begin() +
                            ((film.size.y - (i / columns + 1) * cell.y + y) * film.size.x + i % columns * cell.x) * 4);
    }
    const std::filesystem::path folder = engine.assets().parent_path() / "build" / "pictures";
    std::filesystem::create_directories(folder);
    engine::writePng(film, folder / (name + ".png"));
}

}  // namespace Runtime
