#pragma once
#include "core/messages/WindowMessages.h"
#include "core/util/CharacterLootingConstant.h"
#include "support/FeatureTest.h"

namespace Runtime {

class LootingPVPArenaEntitiesManager;
class PlayerLootingOperation;
namespace Looting {
class CharacterBridge;
}

/// The road and the arena as the player sees them, without their windows.
class FightSceneTest : public FeatureTest {
protected:
    FightSceneTest();

    static LootingPVPArenaEntitiesManager& scene();
    static PlayerLootingOperation& looting();
    static Looting::CharacterBridge& hero();
    static Looting::CharacterBridge& boss();
    static bool isIdle();

    static void wear(int gearId, float health = 0);
    static void equipPet(int petId);
    /// Both walk in, with these stats in place of their own.
    void startBossFight(LootingStats ofHero, LootingStats ofBoss, int speedUp = 1);
    void finishFight(float limit = 60, float frame = 1 / 60.f);
    /// Between the first two fighters of the developers' table.
    void startTrialFight();

    /// How many of a template are out of their pool.
    static int rented(const std::string& address);
    /// build/pictures/NAME.png: the fight's part of so many frames, side by side.
    void saveFilm(const std::string& name, int frames, float secondsApart);

    std::vector<ShowModalMessage> asked;  ///< windows, in order

private:
    engine::Subscriptions listening_;
};

}  // namespace Runtime
