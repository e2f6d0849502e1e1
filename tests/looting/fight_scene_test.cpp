/*
 * Plays crates, boss fights and arena fights with scripted stats and checks what they leave
 * behind: tickets, chests, health and the number of rented scene objects. A test starts something,
 * lets frames run until a condition holds and then reads the result. Requests for windows gather
 * in `asked`, and setting `IsHaveVisual` to false stands for a player who looks elsewhere, so that
 * rewards wait. Two tests near the end need no scene and check the arithmetic of zombie skills,
 * ratings and power. The last group records pictures and films and has no expectations of its own.
 */
#include "app/launch/GameManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/ArenaMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/RowMessages.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/types/LootingGearExtensions.h"
#include "data/documents/PVPPlayer.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "gameplay/objects/LootingBackground.h"
#include "looting/CharacterLootingExtensions.h"
#include "looting/FightSceneTest.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/fighters/BattlePet.h"
#include "looting/fighters/BossBridge.h"
#include "looting/fighters/LootingWeaponHolder.h"
#include "looting/fighters/PVPArenaHeroBridge.h"
#include "looting/scene/BattlePoints.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/LootingWindowData.h"
#include "pvp/service/PVPPlayerEloCalculator.h"

namespace Runtime {
namespace {

using Stat = Looting::StatType;
using FighterState = Looting::CharacterStateType;

// ---- Crates

struct CrateRunTest : FightSceneTest {
    /// Leaves the piece that was found.
    void closeReward() {
        // Waits for the next request, so it can be called again for each crate of an auto-loot
        // run. An ASSERT that fails here ends this helper, not the test that called it.
        runUntil([&] { return !asked.empty(); });
        // The exchange empties `asked` while taking the first request. Without that, the next call
        // would find the old request and return before a new piece was found.
        const ShowModalMessage reward = std::exchange(asked, {}).front();
        ASSERT_EQ(reward.ResourcePath, ModalIds::LOOTING_EQUIPMENT_REWARD);
        settle();
        closeWindows();
        // The action is what tells the scene that the player is done with the piece, and payment
        // follows from it. The cast is to a reference, so arguments of another type throw instead
        // of giving null.
        dynamic_cast<LootingEquipmentRewardModalData&>(*reward.Args).completedHandleNewEquipmentAction();
    }
    // Starts a run that opens up to `crowbars` crates per roll and stops for pieces that match
    // `wanted`. The settings and the mode are in place before StartLooting, because the first roll
    // already depends on them.
    void startAutoLoot(int crowbars, RarityType wanted) {
        PlayerLootingAutoLootSettingsData settings;
        settings.crowbarNumber = crowbars;
        settings.rarityType = wanted;
        settings.matchAllSelectedSettings = true;
        looting().UpdateAutoLootSettings(settings);
        looting().IsInAutoLootMode = true;
        EXPECT_TRUE(finish(scene().StartLooting(true, true)));
    }
};

TEST_F(CrateRunTest, ACrateWaitsForThePlayerAndIsPaidWhenItsWindowCloses) {
    // Without a ticket the start is refused. The later refusal has another cause: three tickets
    // are there, but a crate is already under way.
    setOwned(MoneyType::LootingTicket, 0);
    EXPECT_FALSE(finish(scene().StartLooting(true, false)));
    setOwned(MoneyType::LootingTicket, 3);
    const int experience = looting().CurrentLevelLootingTimes();
    const engine::BigInt gold = owned(MoneyType::Gold);
    EXPECT_TRUE(finish(scene().StartLooting(true, false)));
    EXPECT_FALSE(finish(scene().StartLooting(true, false))) << "a second tap";
    // With nobody looking, the reward becomes ready but no window is asked for, and the ticket
    // count stays at 3. Payment belongs to the closing of the window, not to the opening of the
    // crate.
    scene().IsHaveVisual = false;
    runUntil([] { return scene().IsHaveRewardsToShow(); });
    run(1);
    EXPECT_TRUE(asked.empty());
    EXPECT_EQ(owned(MoneyType::LootingTicket), 3);

    scene().IsHaveVisual = true;
    closeReward();
    EXPECT_EQ(owned(MoneyType::LootingTicket), 2);
    EXPECT_GT(owned(MoneyType::Gold), gold);
    EXPECT_EQ(looting().CurrentLevelLootingTimes(), experience + 1);
    EXPECT_TRUE(isIdle());
    EXPECT_FALSE(scene().IsHaveRewardsToShow());
    EXPECT_EQ(rented("looting_crate"), 0);
    // With the crate settled, the hero has to walk on by himself.
    runUntil([] { return hero().CurrentStateType() == FighterState::MoveForNothing; });
}

TEST_F(CrateRunTest, AutoLootUsesUpTheTicketsWhileThePlayerIsAtTheStalls) {
    // Seven tickets with three crowbars go 7, 4, 1, 0: two full rolls and a last one with the
    // single ticket that remains. The numbers hold as long as no find stops the run, hence the
    // high rarity that is asked for.
    setOwned(MoneyType::LootingTicket, 7);
    startAutoLoot(3, RarityType::Mythic);
    scene().IsHaveVisual = false;
    Get<GameManager>().SetUpDefaultScene();
    runUntil([] { return owned(MoneyType::LootingTicket) < 7; });
    EXPECT_EQ(owned(MoneyType::LootingTicket), 4);
    runUntil(isIdle);
    EXPECT_EQ(owned(MoneyType::LootingTicket), 0) << "the last crate has one roll";
    EXPECT_FALSE(looting().IsInAutoLootMode);
}

TEST_F(CrateRunTest, AutoLootPausesAtAMatchAndCanBeStopped) {
    // Rolls of three would take 9 to 6, but a match in the first roll is paid alone, so 8 remain.
    // The mode is switched off before the second piece is closed, which lets that piece be paid as
    // well (7) and then ends the run.
    setOwned(MoneyType::LootingTicket, 9);
    startAutoLoot(3, RarityType::Common);
    closeReward();
    EXPECT_EQ(owned(MoneyType::LootingTicket), 8) << "the first roll matched";
    EXPECT_FALSE(isIdle());
    looting().IsInAutoLootMode = false;
    closeReward();
    EXPECT_EQ(owned(MoneyType::LootingTicket), 7);
    EXPECT_TRUE(isIdle());
}

// Scrolls the road in small steps with a jump of 30 at each hundredth. The three tiles are 8 wide,
// 24 together, so a jump is longer than the whole strip and a tile has to be moved by more than
// one strip length at once.
TEST_F(CrateRunTest, TheRoadHasNoSeam) {
    LootingBackground& road = *engine::scene().find<LootingBackground>();
    for (int i = 0; i < 20000; ++i) {
        road.Scroll(i % 100 == 0 ? 30.f : 0.083f, 6.4f);
        std::vector<float> middles;
        for (const auto& tile : road.BackgroundTransforms) middles.push_back(tile->localPosition().x);
        // Which tile is leftmost changes as they wrap round, so they are sorted first. With
        // middles at -8, 0 and 8 the strip reaches from -12 to 12 and covers the view from -3.2 to
        // 3.2. A span of 16 between the outer middles means two gaps of 8, without hole or
        // overlap.
        std::ranges::sort(middles);
        ASSERT_LE(middles[0] - 4, -3.2f);
        ASSERT_GE(middles[2] + 4, 3.2f);
        ASSERT_NEAR(middles[2] - middles[0], 16, 0.001f);
    }
}

// ---- Bosses

using BossFightTest = FightSceneTest;

TEST_F(BossFightTest, AWinLeavesAStoneAndItsWindowWaitsUntilThePlayerLooks) {
    // Both sides kill with one blow, 500 against 100, so whoever strikes first wins. A hero who
    // still has all his 100 health must have begun.
    startBossFight({{Stat::Health, 100}, {Stat::Attack, 500}}, {{Stat::Health, 100}, {Stat::Attack, 500}});
    scene().IsHaveVisual = false;
    runUntil([] { return scene().IsHaveRewardsToShow(); }, 20);
    EXPECT_EQ(hero().CurrentHp(), 100) << "at equal speed the hero begins";
    EXPECT_EQ(rented("tomb_stone"), 1);
    EXPECT_EQ(rented("looting_enemy"), 0);
    EXPECT_TRUE(asked.empty());

    scene().IsHaveVisual = true;
    finishFight();
    EXPECT_EQ(looting().LootingEnemyIdNumber(), 2);
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].ResourcePath, ModalIds::FIGHT_SELECT_REWARD);
    runUntil([] { return rented("tomb_stone") == 0 && scene().TombStones.empty(); });

    run(11);  // until it is saved
    // The window was asked for but nothing in it was chosen, so the chest found after the restart
    // comes from what was saved at the win.
    killAndRestart();
    EXPECT_EQ(owned(ResourceId(ResourceType::GachaBox, 107)), 1) << "the chest that wasn't chosen yet";
}

TEST_F(BossFightTest, AWinThatThePlayerHasNotSeenIsKept) {
    const ResourceId chest(ResourceType::GachaBox, 107), ofWorldTwo(ResourceType::GachaBox, 207);
    // Wins a fight while nobody looks and stops at the moment when the reward is waiting. The
    // stats make it a win by the first blow.
    const auto winElsewhere = [this] {
        startBossFight({{Stat::Health, 100}, {Stat::Attack, 500}}, {{Stat::Health, 100}, {Stat::Attack, 500}});
        scene().IsHaveVisual = false;
        runUntil([] { return scene().IsHaveRewardsToShow(); }, 20);
    };
    winElsewhere();
    // The world changes between the win and the window. The chest is picked when the window is
    // due, so it is 207 of world two and not 107 of the world where the fight was won.
    player().PlayerData->World()->CurrentWorldId = 2;
    scene().IsHaveVisual = true;
    finishFight();
    EXPECT_EQ(owned(chest), 0);
    EXPECT_EQ(owned(ofWorldTwo), 1) << "what he may choose now";

    winElsewhere();
    // Taking the chest away before the window is shown proves that the showing grants no second
    // one: the count must still be 0 afterwards.
    setOwned(ofWorldTwo, 0);  // he has opened it
    scene().IsHaveVisual = true;
    finishFight();
    EXPECT_EQ(asked.size(), 1u);
    EXPECT_EQ(owned(ofWorldTwo), 0);

    winElsewhere();
    run(11);  // until it is saved
    killAndRestart();
    // Three wins have raised the number from 1 to 4, and the last of them was not looked at before
    // the restart.
    EXPECT_EQ(looting().LootingEnemyIdNumber(), 4);
    EXPECT_EQ(owned(ofWorldTwo), 1);
}

TEST_F(BossFightTest, AHeroWithoutGearLosesAndMustWait) {
    engine::run(scene().StartFightBoss());
    // The second start must not lead to a second fight, which would show as another window in
    // `asked`.
    engine::run(scene().StartFightBoss());  // a double tap
    finishFight();
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_FALSE(looting().CanFightBoss());
    EXPECT_EQ(looting().LootingEnemyIdNumber(), 1);
    EXPECT_EQ(hero().HealthShare(), 0);
    // Counts can't be negative, so a sum of 0 means that both are 0.
    EXPECT_EQ(rented("looting_enemy") + rented("zombie_1"), 0);
}

TEST_F(BossFightTest, EndsAtEverySpeedAndFrameRateAndLeavesNothingBehind) {
    wear(1001);
    wear(2008);
    equipPet(1);
    // Gives both sides a chance of everything at once, so that dodges, stuns, poison, combos and
    // healing interrupt one another in many orders. Only the attack differs, 90 for the hero and
    // 60 for the boss.
    const auto everything = [](float attack) -> LootingStats {
        return {{Stat::Health, 500}, {Stat::Attack, attack}, {Stat::Dodge, 0.2f},
                {Stat::Crit, 0.3f},  {Stat::Stun, 0.2f},     {Stat::Poison, 0.3f},
                {Stat::Combo, 0.4f}, {Stat::Steal, 0.1f},    {Stat::Regen, 0.02f}};
    };
    for (const auto& [speedUp, frame] : {std::pair{1, 0.1f}, {2, 1 / 30.f}, {4, 0.1f}, {8, 1 / 60.f}, {8, 0.1f}}) {
        // A win raises the enemy number, so it is put back to let all five rounds meet the same
        // enemy. The pairs range from normal speed to eightfold, the last with long frames, where
        // much of the fight falls into a single step.
        looting().SetEnemyIdNumber(1);
        startBossFight(everything(90), everything(60), speedUp);
        hero().BattlePet()->ChanceToAttack = 0.5f;
        finishFight(120, frame);
        closeWindows();
    }
    // Effects may outlive the fight by a moment. After this pause a count above 0 is an object
    // that was not given back.
    run(2);
    for (const char* effect : {"OpponentGetPoisonStatusEffect", "OpponentGetStunStatusEffect", "RegenStatusEffect",
                               "DealDamageTextDamage", "ComboTextEffect", "TargetHitExplosion", "bullet-arrow"})
        EXPECT_EQ(rented(effect), 0) << effect;
}

TEST_F(BossFightTest, TwoWhoCannotHurtEachOtherStopAtLast) {
    // Blows of 1 and 2 against a million can't decide the fight, so a limit on its length must.
    // Thirty blows of 2 cost the hero 60 and leave 999,940, while as many blows of 1 leave the
    // boss about 999,970, and the one with less left loses.
    startBossFight({{Stat::Health, 1e6f}, {Stat::Attack, 1}}, {{Stat::Health, 1e6f}, {Stat::Attack, 2}}, 8);
    run(10);
    // The comparison is exact, so both have to be set down precisely on their places and not
    // merely near them.
    runUntil([] { return hero().Position() == hero().OwnSide().fight && boss().Position() == boss().OwnSide().fight; });
    finishFight(300, 0.1f);
    EXPECT_NEAR(hero().CurrentHp(), 1e6f - 60, 5) << "thirty blows";
    EXPECT_FALSE(looting().CanFightBoss()) << "the hero had less left";
}

TEST_F(BossFightTest, ChancesPoisonAndHealingFollowTheirRules) {
    // A chance is the hero's stat less the boss's counter-stat. Dodge is 0.3 - 0.5, below zero,
    // and so never happens. Crit is 1.2 - 0.1, above one, and so always happens. Regen is 0.3 -
    // 0.05 = 0.25 of the full health.
    startBossFight(
        {{Stat::Health, 1000}, {Stat::Dodge, 0.3f}, {Stat::Crit, 1.2f}, {Stat::Combo, 1}, {Stat::Regen, 0.3f}},
        {{Stat::Health, 1000}, {Stat::AntiDodge, 0.5f}, {Stat::AntiCrit, 0.1f}, {Stat::AntiRegen, 0.05f}});
    int secondCombos = 0;
    for (int i = 0; i < 400; ++i) {
        ASSERT_TRUE(!hero().CanDodge() && hero().CanCrit() && hero().CanComboAttack(0));
        secondCombos += hero().CanComboAttack(1);
    }
    // The second combo in a row has half the chance of the first, so 200 of 400 are expected. The
    // standard deviation is 10, and a tolerance of 40 makes a failure by bad luck very rare.
    EXPECT_NEAR(secondCombos, 200, 40);
    // At full health there is nothing to heal, whatever the chance is.
    EXPECT_FALSE(hero().CanRegen());

    // Poisoning twice adds to the harm but not to the picture: one effect is rented, and it goes
    // when the poison has run out.
    finish(hero().GetPoisoned({}));
    finish(hero().GetPoisoned({}));
    EXPECT_EQ(rented("OpponentGetPoisonStatusEffect"), 1);
    while (hero().IsPoisoned()) finish(hero().TakePoisonDamage(8, {}));
    EXPECT_NEAR(hero().CurrentHp(), 504, 0.01f);
    EXPECT_EQ(rented("OpponentGetPoisonStatusEffect"), 0);
    finish(hero().RegenHealth(8, {}));
    // A quarter of 1000 is added to 504. The next healing would reach 1004 and is cut off at the
    // full 1000.
    EXPECT_NEAR(hero().CurrentHp(), 754, 0.01f);
    finish(hero().RegenHealth(8, {}));
    EXPECT_EQ(hero().CurrentHp(), 1000);

    for (int fight = 0; fight < 3; ++fight) {
        // The reset has to restore the health and also clear the poison. Then a single dose takes
        // 100 from 1000 in each of the three rounds, whereas poison carried over would change the
        // later ones.
        hero().ResetOnStartFight();
        finish(hero().GetPoisoned({}));
        finish(hero().TakePoisonDamage(8, {}));
        EXPECT_EQ(hero().CurrentHp(), 900) << "the poison of a fight that is over has no effect";
    }
}

TEST_F(BossFightTest, AStunCostsTheTurnAndADodgeSparesAll) {
    // The hero begins at equal speed and needs four blows of 30 for 100 health. One answer of 500
    // would kill him, so an untouched hero shows that each blow that left the boss alive also cost
    // it its turn.
    startBossFight({{Stat::Health, 100}, {Stat::Attack, 30}, {Stat::Stun, 1}},
                   {{Stat::Health, 100}, {Stat::Attack, 500}}, 8);
    finishFight();
    EXPECT_EQ(hero().CurrentHp(), 100);
    closeWindows();

    // The first win has raised the number. Starting from 1 again makes the 2 at the end proof of a
    // second win.
    looting().SetEnemyIdNumber(1);
    // A dodge must also keep off what comes with a blow: the poison and the stun, both certain
    // here, would otherwise harm him or take his turn.
    startBossFight({{Stat::Health, 100}, {Stat::Attack, 30}, {Stat::Dodge, 1}},
                   {{Stat::Health, 100}, {Stat::Attack, 500}, {Stat::Poison, 1}, {Stat::Stun, 1}}, 8);
    finishFight();
    EXPECT_EQ(hero().CurrentHp(), 100);
    EXPECT_EQ(looting().LootingEnemyIdNumber(), 2);
}

TEST_F(BossFightTest, NewGearAndANewPetWaitForTheEndOfTheFight) {
    equipPet(1);
    startBossFight({{Stat::Health, 100}, {Stat::Attack, 30}}, {{Stat::Health, 100}, {Stat::Attack, 10}}, 2);
    hero().BattlePet()->ChanceToAttack = 1;
    const auto pet = hero().BattlePet()->object().findBelow<Looting::ModelHolder>();
    // Waits for a moment when the hero is hurt and the pet is in the middle of its attack, the
    // worst time to exchange either of them.
    runUntil([&] { return hero().CurrentHp() < 100 && pet->IsPlaying("Attack"); }, 20);

    // The displayed power follows the new gear at once, while the fighting hero keeps his health
    // below 100. Both the 5000 health and the new pet arrive after the end, and a chance below 1
    // shows that the pet with the value set by hand is gone.
    const int power = scene().CurrentCombatPower;
    wear(4001, 5000);
    equipPet(1);
    EXPECT_GT(scene().CurrentCombatPower, power);
    EXPECT_LT(hero().CurrentHp(), 100);
    finishFight();
    EXPECT_GE(hero().MaxHp(), 5000);
    EXPECT_LT(hero().BattlePet()->ChanceToAttack, 1);
}

TEST_F(BossFightTest, AReloadInTheMiddleLeavesOneHeroWhoCanGoOn) {
    startBossFight({{Stat::Health, 100}, {Stat::Poison, 1}}, {{Stat::Health, 100}, {Stat::Poison, 1}});
    runUntil([] { return hero().IsPoisoned(); }, 20);
    // Reloads while a fight and its poison effects are running. Afterwards there must be one hero
    // and one pet, not an old and a new pair, and the scene must accept a crate.
    finish(DataUtils::ReloadGame());
    run(2);
    EXPECT_TRUE(isIdle());
    EXPECT_EQ(rented("looting_hero"), 1);
    EXPECT_EQ(rented("looting_pet"), 1);
    EXPECT_EQ(rented("looting_enemy") + rented("OpponentGetPoisonStatusEffect"), 0);
    setOwned(MoneyType::LootingTicket, 1);
    EXPECT_TRUE(finish(scene().StartLooting(true, false)));
    runUntil([] { return scene().IsHaveRewardsToShow(); });
}

TEST_F(BossFightTest, EveryWeaponFitsItsKindAndLandsItsBlow) {
    wear(4001, 1e6f);
    startBossFight({{Stat::Health, 1e6f}, {Stat::Attack, 10}}, {{Stat::Health, 1e6f}}, 8);
    for (const auto& row : Get<DataConfigManager>().GetData<LootingEquipmentConfig>()->_items) {
        // Relies on the order of the enum: the slot types up to Melee are the weapons, and the
        // gear after it is passed over.
        if (row.slotType > LootingEquipmentCostumeType::Melee) continue;
        SCOPED_TRACE(row.name);
        const bool isGun = row.slotType == LootingEquipmentCostumeType::Gun;
        EXPECT_EQ(CharacterAnimTypeExtensions::IsRangedAnimation(row.animType), isGun);
        wear(row.id);
        // Fills in just the hand under test, so that the hero can't strike with the weapon of the
        // other kind.
        Looting::CharacterEquipmentStatInfo weapons;
        (isGun ? weapons.equipmentRangedAttackType : weapons.equipmentMeleeAttackType) = row.animType;
        hero().UpdateEquipments(weapons);
        // The new weapon must be in use before the boss's health is read. Otherwise a late blow of
        // the previous weapon could pass for one of this weapon.
        runUntil([&] { return hero().CurrentEquipmentAttackType() == row.animType; });
        const float before = boss().CurrentHp();
        runUntil([&] { return boss().CurrentHp() < before; });
        const auto held = hero().object().findAllBelow<Looting::LootingWeaponHolder>();
        // A weapon left over from an earlier row of the same kind would make this 2.
        EXPECT_EQ(std::ranges::count_if(held, [&](const auto& one) { return one->IsRangedWeapon() == isGun; }), 1);
    }
}

// ---- The arena

struct ArenaFightTest : FightSceneTest {
    // The opponent and the scene type are set before the battle scene is built. Two tickets are
    // given so that a test can tell a fight that was paid for (1) from one that was not (2).
    void startFightAgainst(engine::Ref<PVPPlayer> opponent) {
        setOwned(MoneyType::PVPTicker, 2);
        player().PlayerPVPArenaOperation->SetCurrentOpponentPlayerId(opponent);
        Get<GameManager>().SetCurrentStateType(GameSceneType::PVPArenaBattle);
        Get<GameManager>().SetupArenaBattleScene();
    }
    // Adds up all that an arena fight may rent; 0 means that not one of them is left.
    static int leftInArena() {
        return rented("pvp_arena_hero") + rented("pvp_arena_fight_hero") + rented("pvp_zombie_pet") +
               rented("pvp_pet") + rented("pvp_fight_pet") + rented("pvp_tomb_stone");
    }
};

TEST_F(ArenaFightTest, ATrialUsesAllZombiesChangesNothingAndLeadsHome) {
    int skills = 0;
    // Declared after `skills`, so the subscription ends before the counter that its handler writes
    // to.
    engine::Subscriptions heard;
    heard += WorldMessenger::Subscribe<PVPArenaZombieSkillActivatedMessage>(PVPArenaScope{}, [&] { ++skills; });
    setOwned(MoneyType::PVPTicker, 2);
    startTrialFight();
    EXPECT_EQ(rented("pvp_zombie_pet"), 6);
    for (int i = 0; i < 3; ++i) scene().PVPFightManager().IncreaseSpeedUp();
    runUntil([&] { return !asked.empty(); }, 60);
    // One activation for each of the six zombies that stood there at the start.
    EXPECT_EQ(skills, 6);
    EXPECT_EQ(rented("pvp_tomb_stone"), 1);
    EXPECT_EQ(owned(MoneyType::PVPTicker), 2);
    closeWindows();
    EXPECT_EQ(Get<GameManager>().CurrentGameSceneType(), GameSceneType::DefaultGame);
    EXPECT_EQ(leftInArena(), 0);
}

TEST_F(ArenaFightTest, LeavingEarlyEndsTheFightAndTakesTheZombiesAlong) {
    startTrialFight();
    // Five of six means that one zombie has already been used, so the fight is left in the middle
    // and not before it began.
    runUntil([] { return rented("pvp_zombie_pet") == 5; });
    wear(1016);
    run(0.2f);
    EXPECT_EQ(rented("looting-equipment-gun-1016"), 1) << "only the hero on the road wears it";
    scene().HandlePVPArenaBattleEnded();
    EXPECT_EQ(leftInArena(), 0);
    // Gives anything that still runs from the broken-off fight time to show itself, such as a late
    // result window, before the second fight starts with six zombies again.
    run(3);
    startTrialFight();
    EXPECT_EQ(rented("pvp_zombie_pet"), 6);
    EXPECT_TRUE(asked.empty());
}

TEST_F(ArenaFightTest, AProfileFromANewerGameFightsWithWhatWeKnowAndCostsATicket) {
    const auto stranger = engine::make<PVPPlayer>();
    stranger->PlayerId = "stranger";
    // Ids that the tables don't have must fall back to something that can be shown; the opponent
    // then has entity 1.
    stranger->PlayerAvatarId = stranger->Pet.Id = stranger->Flag.Id = 999;
    // The unknown gun carries a million health, and the limit of 1e5 below shows that it is left
    // out of the sum.
    stranger->Equipments = {{.Slot = 1, .Id = 1999, .Hp = 1e6f}, {.Slot = 2, .Id = 2008, .Hp = 100}};
    // Five entries lead to three zombies: the one with id 999 is dropped, and of the four with id
    // 1 only three are taken.
    stranger->ZombiePets = {{0, 999, 1}, {1, 1, 1}, {2, 1, 1}, {3, 1, 1}, {4, 1, 1}};
    startFightAgainst(stranger);
    runUntil([] { return scene().PVPFightManager().FinishedPrepared; });
    const Looting::PVPArenaHeroBridge& opponent = *scene().FightPVPArenaHeroBridge;
    EXPECT_EQ(opponent.EntityId(), 1);
    EXPECT_EQ(opponent.ZombiePets().size(), 3u);
    EXPECT_LT(opponent.MaxHp(), 1e5f);
    // Being ready to fight costs nothing yet. The ticket is gone once the result is there, and the
    // restart shows that this was saved.
    EXPECT_EQ(owned(MoneyType::PVPTicker), 2);

    runUntil([&] { return !asked.empty(); }, 30);
    EXPECT_EQ(asked.front().ResourcePath, ModalIds::PVP_ARENA_BATTLE_RESULT);
    killAndRestart();
    EXPECT_EQ(owned(MoneyType::PVPTicker), 1);
}

TEST_F(ArenaFightTest, AStartThatFailsCostsNothing) {
    // Announced before the start, because the missing opponent makes the start itself fail. The
    // player must then be led out of the arena with a message, both tickets and no leftovers.
    expectTrouble("an arena fight broke off");
    startFightAgainst(nullptr);
    runUntil([] { return Get<GameManager>().CurrentGameSceneType() != GameSceneType::PVPArenaBattle; });
    EXPECT_FALSE(lastToast.empty());
    EXPECT_EQ(owned(MoneyType::PVPTicker), 2);
    EXPECT_EQ(leftInArena(), 0);
}

struct FightRules : engine::EngineTest {
    // The members are built before this body runs, so `singles` is installed by the time the
    // messenger is initialized.
    FightRules() { WorldMessenger::Initialize(); }
    engine::Installed<Singles> singles;
};

TEST_F(FightRules, ZombieSkillsLastTheirTurns) {
    Looting::ZombieSkillEffects effects;
    // Crit is blocked for 2 turns and then for 1. The longer block has to win: Crit is still 0
    // after one countdown and back after the second.
    effects.GetReducedStatZero({Stat::Crit, 2});
    effects.GetReducedStatZero({Stat::Crit, 1});
    effects.GetReducedStatZero({Stat::Dodge, 1});
    effects.DictAttackBuffed[0] = {0.2f, 2};
    effects.DictAttackReduced[0] = {0.1f, 1};
    // The buff and the reduction are added up, 100 * (1 + 0.2 - 0.1) = 110. After one countdown
    // the reduction has run out and 120 remains.
    EXPECT_FLOAT_EQ(effects.Apply(Stat::Attack, 100), 110);
    effects.CountDownAsAttacker();
    EXPECT_FLOAT_EQ(effects.Apply(Stat::Attack, 100), 120);
    EXPECT_EQ(effects.Apply(Stat::Crit, 1), 0);
    effects.CountDownAsAttacker();
    EXPECT_EQ(effects.Apply(Stat::Crit, 1), 1);
    // The block on Dodge is still there after two countdowns as attacker, because a stat for
    // defending is counted down on the defender's turn.
    EXPECT_EQ(effects.Apply(Stat::Dodge, 1), 0);
    effects.CountDownAsDefender();
    EXPECT_EQ(effects.Apply(Stat::Dodge, 1), 1);
    EXPECT_EQ(effects.Apply(Stat::Steal, 1), 1);
    effects.GetReducedStatZero({Stat::Regen, 1});
    EXPECT_EQ(effects.Apply(Stat::Steal, 1), 0) << "who can't heal";

    // A blow of 20 against 50 health passes unchanged and doesn't use up the help. One of 80 is
    // cut to 49, which leaves 1 health, and the next one of 80 comes through in full.
    effects.ZombieHelpSurvive = true;
    EXPECT_EQ(effects.Soften(20, 50), 20);
    EXPECT_EQ(effects.Soften(80, 50), 49);
    EXPECT_EQ(effects.Soften(80, 50), 80);
}

TEST_F(FightRules, RatingsAndPowerRead) {
    // Each row holds both ratings, the gain and the loss. The favourite has little to win and much
    // to lose (3 and -14), the outsider the reverse (24 and -1).
    for (const auto& [mine, other, win, loss] :
         {std::array{1000, 1000, 12, -8}, {1500, 1000, 3, -14}, {1000, 1500, 24, -1}}) {
        EXPECT_EQ(PVPPlayerEloCalculator::GetElo(true, mine, other), win);
        EXPECT_EQ(PVPPlayerEloCalculator::GetElo(false, mine, other), loss);
    }
    // The unit is chosen before rounding, so 999.99 becomes 1000 and not 1.00k.
    for (const auto& [power, words] : {std::pair{999.99f, "1000"}, {1234, "1.23k"}, {1.5e6f, "1.50m"}, {2e9f, "2.00b"}})
        EXPECT_EQ(CharacterLootingExtensions::ToFormatString(power), words);
}

// ---- To look at

using FightPictures = FightSceneTest;

TEST_F(FightPictures, Road) {
    for (const int id : {1001, 2008, 3003}) wear(id);
    equipPet(1);
    setOwned(MoneyType::LootingTicket, 1);
    finish(scene().StartLooting(true, false));
    saveFilm("fight-crate", 4, 0.3f);
    savePicture("fight-road");
}

TEST_F(FightPictures, Boss) {
    for (const int id : {1001, 2008, 3003}) wear(id);
    equipPet(1);
    startBossFight({{Stat::Health, 300},
                    {Stat::Attack, 40},
                    {Stat::Crit, 0.5f},
                    {Stat::Steal, 0.3f},
                    {Stat::Stun, 0.4f},
                    {Stat::Combo, 0.5f},
                    {Stat::Dodge, 0.5f}},
                   {{Stat::Health, 400}, {Stat::Attack, 40}, {Stat::Poison, 1}, {Stat::Regen, 0.05f}});
    hero().BattlePet()->ChanceToAttack = 1;
    saveFilm("fight-boss-1", 24, 0.3f);
    saveFilm("fight-boss-2", 24, 0.3f);
    // Both films may end before the fight does, so this waits until the boss is gone before the
    // ending is filmed.
    runUntil([] { return !scene().CurrentBossBridge; }, 60);
    saveFilm("fight-boss-end", 8, 0.22f);
}

TEST_F(FightPictures, Arena) {
    startTrialFight();
    saveFilm("fight-arena", 16, 0.8f);
    savePicture("fight-arena-whole");
    runUntil([] { return rented("pvp_tomb_stone") == 1; }, 90);
    saveFilm("fight-arena-end", 4, 0.2f);
}

}  // namespace
}  // namespace Runtime
