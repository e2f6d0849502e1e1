/*
 * Sets up two working stalls with real managers and a real player, but without a stage map around
 * them. The constructor does it in a fixed order: the objects are loaded, then the interface, the
 * clock and the tables, then the player, the gameplay manager and the camera, and the stalls last,
 * as they draw on the data of the others. The small helpers read and change the same player and
 * stall data that the stalls were initialised with, and buyFirst() opens the first stall for a
 * test.
 */
#pragma once
#include "app/ui/SplashScreen.h"
#include "app/ui/UIManager.h"
#include "app/world/CameraManager.h"
#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/OrderMessages.h"
#include "core/time/TimeManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/physics/BoxCollider.h"
#include "engine/services/Services.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallMachine.h"
#include "gameplay/stalls/StallUI.h"
#include "support/EngineTest.h"
#include "support/TempFolder.h"

namespace Runtime {

/// The two stalls of the first stage on an empty field, with the player's own camera over them.
struct StallsTest : engine::EngineTest {
    /// `tutorials`: the component that stands for the lessons.
    explicit StallsTest(const std::string& tutorials = "TutorialManager") {
        WorldMessenger::Initialize();
        engine.load("interface");
        // The text is joined from two halves around `tutorials`, which lands between a bracket and
        // a closing slash. It must therefore be the bare name of a component, perhaps followed by
        // its attributes.
        engine.define("field", R"(<template>
            <object name="managers">
              <TimeManager _timeTickSecond="@managers"/><TimeTickSecond/><GameConfig/><FirebaseManager/><PoolManager/>
              <CameraManager _virtualCamera="@world-view"/>
              <InputManager _cameraTarget="@world-target" _virtualCamera="@world-view" _touchInputController="@managers"/><Gestures/>
              <OrderProcessManager/><GameplayManager/><)" +
                                   tutorials + R"(/>
            </object>
            <AudioManager _musicAudioSource="@music" _sfxLoopAudioSource="@loop"/>
            <object name="music"><AudioSource/></object><object name="loop"><AudioSource/></object>
            <object name="world-camera"><Camera isMain="true" farthest="200"/></object>
            <object name="world-target"/>
            <object name="world-view" rotation="45 0 0"><VirtualCamera follow="@world-target" followOffset="0 40 -40"/></object>
            <object name="bound" layer="Camera" position="0 40 -40"><BoxCollider size="14 10 30"/></object>
            <object name="ground"><Model><shape at="0 -0.5 0" size="40 1 90" round="0.01" colour="grass"/></Model></object>
            <stall name="stall1" _stallId="1" position="-2.2 0 0"/>
            <stall name="stall2" _stallId="2" position="2.2 0 0" awning="sea"/>
            <waiter name="worker" position="-2.2 0.06 0.4" rotation="0 180 0"/>
          </template>)");
        engine.load("field");
        finish(Get<UIManager>().Initialize());
        Get<SplashScreen>().Initialize(false, false);
        // The clock runs before the player is created, and the tables below are loaded one after
        // the other, each finished before the next.
        Get<TimeManager>().StartUpdateTime();
        for (const char* table :
             {"DefaultConfig", "HelperConfig", "DummyHelperConfig", "CharacterConfig", "LootingTacticalChestAdsConfig"})
            finish(Get<DataConfigManager>().Load(*TableTypes::Find("Runtime.DataConfig." + std::string(table))));
        player().Initialize();
        player().CreateOrInitPlayer();
        finish(Get<AuthenticationManager>().LoadPlayer(true, false, false, false));
        finish(game().Initialize());
        Get<InputManager>().Initialize();
        Get<InputManager>().SetupCamera(find("bound")->get<engine::BoxCollider>());
        Get<CameraManager>().SetupCamera(12);
        Get<InputManager>().FinishedSetUp();
        finish(Get<InputManager>().ForceScrollToPosition(engine::vec3(0), {}));
        // This has to come before setUp(), which looks up the data of each stall and hands it on.
        game().CheckAndAddStalls(true);
        for (int id : {1, 2}) finish(setUp(id));
        run(0.5f);
    }

    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
    static GameplayManager& game() { return Get<GameplayManager>(); }
    static engine::Ref<Stall> stall(int id) { return find("stall" + std::to_string(id))->get<Stall>(); }
    // The pointer isn't checked, so the stall must have been added already. The constructor sees
    // to that for stalls 1 and 2.
    static PlayerStallData& data(int id) { return *game().TryGetStallData(id); }
    static engine::BigInt gold() { return player().PlayerResourceOperation->GetResource(MoneyType::Gold); }
    static void setGold(int64_t amount) {
        player().PlayerResourceOperation->SetResource(MoneyType::Gold, amount, true);
    }
    // Only returns the task; whoever calls it has to finish it, as the constructor does.
    engine::Task<> setUp(int id) {
        return stall(id)->Initialize(game().TryGetStallData(id), game().GetStallConfig(id), game().CurrentStarsConfig(),
                                     game().DefaultConfig());
    }
    // The lesson about upgrades is marked as done first. The level is then raised in the data, and
    // the message is published by hand to tell the listeners. The short run gives the stall time
    // to react.
    void buyFirst() {
        player().PlayerTrackingOperation->CompleteTutorialId(TutorialId::UNLOCK_UPGRADE, false);
        game().AddLevelToStall(1, game().GetStallConfig(1), 1);
        WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{1, 1});
        run(0.1f);
    }
    // Takes a fresh guest through the end of an order. The exception is part of the expected
    // course, and a call that returned normally would fail the test.
    static void processFirstOrder() {
        // There is no stage on which the order could go on.
        EXPECT_ANY_THROW(
            Get<OrderProcessManager>().FinishedProcessOrderAsync(engine::Component::create<Guest>(), nullptr));
    }
    engine::Subscriptions subscriptions;

private:
    // These three are built in this order before the constructor's body runs: the services need
    // the paths in the folder. They are destroyed in reverse, so the folder outlasts the services
    // that use it.
    TempFolder folder_;
    engine::Services services_{engine::Settings(), {folder_ / "data", folder_ / "hosted"}};
    engine::Installed<Singles> singles_;
};

}  // namespace Runtime
