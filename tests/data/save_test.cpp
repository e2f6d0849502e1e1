/*
 * Plays the life of a save on simulated devices: a player starts, time runs, the process is killed
 * and loaded again, and the tests check what came back. Some tests stay on the device's own
 * storage; others sign in and exchange saves through a folder that two devices share as their
 * cloud. run() and step() let the automatic save do its work. Documents are reached through a
 * static manager and fetched again after a restart or a load, because what was held before may be
 * out of date.
 */
#include "PlayerDevice.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveDialogs.h"
#include "engine/base/Log.h"
#include "engine/number/Random.h"
#include "support/FailingCloud.h"
#include "support/Zone.h"

using namespace Runtime;

namespace {

// The folder is declared before the device, which is built from its path and destroyed first.
// quiet keeps the sink that setSink returned, so that the destructor can put it back for later
// tests.
struct Saving : testing::Test {
    TempFolder hosted;
    PlayerDevice phone{hosted.path()};
    engine::log::Sink quiet = engine::log::setSink({});

    ~Saving() override { engine::log::setSink(quiet); }

    // Answers for the current device: once a test has created a tablet, this reads the tablet's
    // save and not the phone's.
    static engine::Ref<PlayerResourceInventoryData> resources() {
        return PlayerDevice::manager().PlayerData->Resource();
    }
    static engine::BigInt gold() { return resources()->GetResource(MoneyType::Gold); }
};

TEST_F(Saving, ANewPlayerIsRegisteredOnce) {
    EXPECT_EQ(phone.load(), SaveLoadStateType::Success);
    const auto auth = phone.manager().PlayerData->Auth();
    const std::string name = auth->PlayerName;
    EXPECT_EQ(auth->PlayerId, engine::the<engine::Device>().uniqueId());
    EXPECT_EQ(name.size(), std::string("Player1234").size());
    phone.kill();
    EXPECT_FALSE(phone.manager().CreateOrInitPlayer());
    EXPECT_EQ(phone.load(), SaveLoadStateType::Success);
    EXPECT_EQ(phone.manager().PlayerData->Auth()->PlayerName, name);
}

// Whenever the process ends, whoever comes back has lost less than eleven seconds, and nothing is mixed up.
TEST_F(Saving, AKilledPlayerLosesElevenSecondsAtMost) {
    phone.load();
    for (int kill = 0; kill < 12; ++kill) {
        // Pairs a moment with the gold held then. Gold only grows here, so an amount older than 11
        // seconds at the kill is the least that must come back: after a run of 20 seconds,
        // whatever was held before second 9.
        std::vector<std::pair<engine::DateTime, engine::BigInt>> earned;
        const float length = engine::Random::range(0.f, 30.f);
        for (float passed = 0; passed < length; passed += 0.05f) {
            resources()->AddResource(MoneyType::Gold, 1);
            earned.emplace_back(phone.now, gold());
            phone.step();
        }
        const engine::DateTime end = phone.now;
        phone.kill();
        ASSERT_EQ(phone.load(), SaveLoadStateType::Success);
        for (const auto& [time, amount] : earned)
            if ((end - time).totalSeconds() > 11) {
                ASSERT_GE(gold(), amount) << "killed after " << length << " s";
            }
    }
}

TEST_F(Saving, APurchaseIsKeptWholeOrNotAtAll) {
    phone.load();
    const auto world = [] { return PlayerDevice::manager().PlayerData->World(); };
    for (const float length : {1.f, 2.f, 5.f, 11.2f, 12.f}) {
        for (float passed = 0; passed < length; passed += 0.05f) {
            resources()->AddResource(MoneyType::Gold, 1);
            // Gold is already up here and the world's counter is not. A save that wrote the
            // resources alone at this point could come back with one gold too many, so both
            // documents have to return from the same moment.
            if (length == 5) phone.manager().SaveForResourceOnly(true);
            ++world()->SelectedFavoriteStallId;
            phone.step();
        }
        phone.kill();
        phone.load();
        // Without this, losing both numbers would pass as 0 equals 0.
        EXPECT_GT(gold(), 0);
        EXPECT_EQ(gold(), world()->SelectedFavoriteStallId) << "killed after " << length << " s";
    }
}

TEST_F(Saving, GoesOnAfterTheClockWasSetBack) {
    phone.load();
    phone.run(12);
    // A timer that compares the clock with the time of the last save would now wait five hours;
    // the 11 seconds below must be enough all the same.
    phone.now -= engine::TimeSpan::fromHours(5);
    resources()->AddResource(MoneyType::Gem, 7);
    phone.run(11);
    phone.kill();
    phone.load();
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 7);
}

TEST_F(Saving, WritesOnlyWhatChanged) {
    phone.load();
    phone.run(20);
    auto& store = engine::the<engine::Preferences>();
    const std::string shop = store.getString("player_shop"), resource = store.getString("player_resource");
    resources()->AddResource(MoneyType::Gold, 5);
    phone.run(11);
    EXPECT_EQ(store.getString("player_shop"), shop);
    EXPECT_NE(store.getString("player_resource"), resource);
}

TEST_F(Saving, KeepsWhatItCannotRead) {
    phone.load();
    resources()->AddResource(MoneyType::Gem, 7);
    phone.manager().Save(true, false);
    // An id unlike the device's own, so that the check below can tell that unreadable settings
    // fall back to uniqueId().
    phone.manager().SetUserId("somebody");
    auto& store = engine::the<engine::Preferences>();
    store.setString("player_world", "{\"1\": 5, ");
    store.setString("player_settings", "nonsense");
    store.save();
    phone.kill();
    EXPECT_FALSE(phone.manager().CreateOrInitPlayer());
    EXPECT_EQ(phone.load(), SaveLoadStateType::Success);
    EXPECT_EQ(phone.manager().PlayerSettingsOperation->PlayerId(), engine::the<engine::Device>().uniqueId());
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 7);
    EXPECT_TRUE(phone.manager().PlayerWorldOperation->IsNew());
    // Gives the automatic save time to write a new world. The text that could not be read must
    // still be there under its own key.
    phone.run(12);
    EXPECT_EQ(engine::the<engine::Preferences>().getString("player_world_damaged"), "{\"1\": 5, ");
}

TEST_F(Saving, AReloadKeepsTheLastSecondsAndALogOutNothing) {
    phone.load();
    resources()->AddResource(MoneyType::Gem, 7);
    phone.finish(Get<AuthenticationManager>().LoadPlayer(true, true, false, false));
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 7);
    // Above, the load followed the grant at once, so the gems had to be saved on the way. Here the
    // 12 seconds after clearing would let an automatic save write the old gems back, and the next
    // load shows that it did not.
    phone.manager().ClearData();
    phone.run(12);
    phone.finish(Get<AuthenticationManager>().LoadPlayer(true, true, false, false));
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 0);
}

// Swaps the save dialogs for ones that count the questions and give a prepared answer.
// SaveDialogs::Current is shared by the whole process, so before takes a copy for the destructor
// to restore.
struct CloudSaving : Saving {
    int questions = 0;
    bool answer = true;
    std::string deviceQuestion;

    SaveDialogs before = SaveDialogs::Current;

    CloudSaving() {
        // The answer comes a frame later, which lets other tasks run while the question is open. A
        // coroutine lambda reaches its captures through the lambda object, so the copies in
        // SaveDialogs::Current have to outlive the question.
        const auto ask = [this]() -> engine::Task<bool> {
            ++questions;
            co_await engine::nextFrame();
            co_return answer;
        };
        SaveDialogs::Current = {[](bool) {}, ask,
                                [this, ask](auto, std::string question) {
                                    deviceQuestion = question;
                                    return ask();
                                }};
    }
    ~CloudSaving() override { SaveDialogs::Current = before; }

    static SaveLoadManager::LoadAnswer signInOn(PlayerDevice& device) {
        device.signIn.user = engine::SignIn::User{"abcdefghijklmnopqrst", false};
        return device.finish(Get<AuthenticationManager>().LoadPlayer(false, true, false, true));
    }
    static SaveLoadStateType saveToCloud(PlayerDevice& device) {
        return device.finish(PlayerDevice::manager().TryToSaveCloud(false, true));
    }
};

TEST_F(CloudSaving, ThePlayerMovesToAnotherDevice) {
    phone.load();
    resources()->AddResource(MoneyType::Gem, 7);
    EXPECT_EQ(saveToCloud(phone), SaveLoadStateType::Failed);  // not signed in
    resources()->AddResource(MoneyType::Gem, 2);
    EXPECT_EQ(signInOn(phone).State, SaveLoadStateType::Success);
    EXPECT_EQ(questions, 0);  // the cloud is empty: what is on the device goes on
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 9);
    EXPECT_EQ(saveToCloud(phone), SaveLoadStateType::Success);

    // Built on the same hosted folder, so it finds the phone's save in the cloud. From here on the
    // static manager speaks for the tablet.
    PlayerDevice tablet(hosted.path());
    tablet.load();
    const std::string ownId = PlayerDevice::manager().PlayerSettingsOperation->PlayerId();
    resources()->AddResource(MoneyType::Gem, 1);
    // A refusal must leave the guest's gem and id as they were. Agreeing later replaces his 1 gem
    // with the 9 from the cloud; they are not added up to 10.
    answer = false;
    EXPECT_EQ(signInOn(tablet).State, SaveLoadStateType::Failed);
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 1);
    EXPECT_EQ(PlayerDevice::manager().PlayerSettingsOperation->PlayerId(), ownId);
    answer = true;
    EXPECT_EQ(signInOn(tablet).State, SaveLoadStateType::Success);
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 9);
    EXPECT_EQ(questions, 2);
    EXPECT_EQ(deviceQuestion, LocalizationManager::GetLocalize(LocalizeKeys::KEY_LOGIN_DATA_WARNING))
        << "his progress as a guest goes";
    tablet.kill();
    tablet.load();
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 9);
    EXPECT_EQ(PlayerDevice::manager().PlayerSettingsOperation->PlayerId(), "abcdefghijklmnopqrst");
}

TEST_F(CloudSaving, AnAutomaticSaveKeepsOutOfALoad) {
    phone.load();
    signInOn(phone);
    saveToCloud(phone);
    {
        // Leaves a newer save with 7 gems in the cloud. The block ends the tablet before the phone
        // is used again.
        PlayerDevice tablet(hosted.path());
        tablet.load();
        signInOn(tablet);
        resources()->AddResource(MoneyType::Gem, 7);
        saveToCloud(tablet);
    }
    phone.kill();
    phone.load();
    questions = 0;
    // The three tasks are started before the first is finished. Both saves, the one begun before
    // the load and the one after it, must give way, or the phone's older state could replace the 7
    // gems in the cloud.
    const auto early = phone.manager().TryToSaveCloud(false, false);
    const auto load = Get<AuthenticationManager>().LoadPlayer(false, true, false, false);
    const auto late = phone.manager().TryToSaveCloud(false, false);
    EXPECT_EQ(phone.finish(load).State, SaveLoadStateType::Success);
    EXPECT_EQ(phone.finish(early), SaveLoadStateType::Failed) << "the answer was for the load";
    EXPECT_EQ(phone.finish(late), SaveLoadStateType::Failed);
    EXPECT_EQ(questions, 1);
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 7);
}

TEST_F(CloudSaving, ThePlayerIsToldTheTimeOnHisClock) {
    const Zone tokyo("Asia/Tokyo");
    phone.load();
    signInOn(phone);
    saveToCloud(phone);
    // Tokyo is nine hours ahead of UTC all year, so 21 here means a snapshot taken at 12 UTC.
    EXPECT_EQ(phone.finish(phone.manager().GetCloudSnapshotTime()).second.hour(), 21);
}

TEST_F(CloudSaving, OneQuestionIsEnough) {
    auto& authentication = Get<AuthenticationManager>();
    const auto first = authentication.ProcessToFinalState(SaveLoadStateType::DifferentDevice, "phone", false, false);
    // Started before the first call is finished, this one must share its question and answer. The
    // two calls further down, with one of the last flags true, succeed without asking.
    const auto second = authentication.ProcessToFinalState(SaveLoadStateType::DifferentDevice, "phone", false, false);
    EXPECT_EQ(phone.finish(first), SaveLoadStateType::Success);
    EXPECT_EQ(phone.finish(second), SaveLoadStateType::Success);
    EXPECT_EQ(questions, 1);
    EXPECT_EQ(
        phone.finish(authentication.ProcessToFinalState(SaveLoadStateType::DifferentDevice, "phone", true, false)),
        SaveLoadStateType::Success);
    EXPECT_EQ(phone.finish(authentication.ProcessToFinalState(SaveLoadStateType::NewAccount, "", false, true)),
              SaveLoadStateType::Success);
    EXPECT_EQ(questions, 1);
}

void refuse(FailingCloud& client, std::string collections) {
    // The prefix is copied into the function, which is called after refuse has returned. A short
    // prefix such as player_ hits every path that begins with it.
    client.fails = [collections](FailingCloud::Request, const std::string& path) {
        return path.starts_with(collections);
    };
}

TEST_F(CloudSaving, AFailureIsNoSuccess) {
    phone.load();
    signInOn(phone);
    FailingCloud client;
    // One refused document makes the whole save fail, and a look into the cloud then finds a new
    // account instead of half a player.
    refuse(client, "player_segment");
    EXPECT_EQ(saveToCloud(phone), SaveLoadStateType::Failed);
    const auto inCloud = [&] {
        return phone.finish(PlayerDevice::manager().LoadAuthPlayerCloud(phone.signIn.user->id)).State;
    };
    EXPECT_EQ(inCloud(), SaveLoadStateType::NewAccount);
    EXPECT_GT(phone.manager().PlayerSettingsOperation->GetLastTimeAutoSaveSuccessToCloud(), -1);
    client.mend();
    EXPECT_EQ(saveToCloud(phone), SaveLoadStateType::Success);
    EXPECT_EQ(inCloud(), SaveLoadStateType::Success);

    resources()->AddResource(MoneyType::Gem, 7);
    // The gems just added are newer than the cloud save, so a load that replaced documents before
    // failing here would lose them.
    refuse(client, "player_world");
    EXPECT_EQ(signInOn(phone).State, SaveLoadStateType::Failed);
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 7);
}

TEST_F(CloudSaving, ANewDeviceWaitsForItsPlayerOverRestarts) {
    phone.load();
    signInOn(phone);
    resources()->AddResource(MoneyType::Gem, 7);
    EXPECT_EQ(saveToCloud(phone), SaveLoadStateType::Success);

    PlayerDevice tablet(hosted.path());
    tablet.signIn.user = phone.signIn.user;
    {
        // The tablet is signed in before its first load, but the cloud refuses. A fresh player
        // kept at that point could stand in the way of the real one after the restart; the load
        // has to fail and leave the next one free to fetch the 7 gems.
        FailingCloud client;
        refuse(client, "player_");
        EXPECT_EQ(tablet.load(), SaveLoadStateType::Failed);
    }
    tablet.kill();
    EXPECT_EQ(tablet.load(), SaveLoadStateType::Success);
    EXPECT_EQ(resources()->GetResource(MoneyType::Gem), 7);
}

}  // namespace
