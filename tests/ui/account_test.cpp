/*
 * Plays through what happens to a player's data when he signs in or out, deletes his account,
 * saves or loads by hand, or redeems a gift code. The fixture works the windows as a player would
 * and waits for the reload in which the game starts anew with the chosen player. Many tests bring
 * the device's player and the cloud's copy into different states, often told apart by their gems,
 * let an answer or a failure decide between them, and check that nothing of one reaches the other.
 */
#include "app/launch/GameManager.h"
#include "app/ui/UIManager.h"
#include "app/ui/VideoPlayerManager.h"
#include "app/ui/WindowData.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/APIUrl.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/SceneMessages.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/GiftCode.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerShopData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/audio/AudioSource.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/localize/Strings.h"
#include "engine/services/Http.h"
#include "engine/services/Store.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/shop/ShopTimers.h"
#include "support/FailingCloud.h"
#include "support/GameTest.h"
#include "ui/common/Words.h"
#include "ui/home/road/NewStageModals.h"
#include "ui/save/AccountActions.h"

namespace Runtime {
namespace {

struct Account : GameTest {
    Account() {
        start();
        heard += WorldMessenger::Subscribe<ShowToastMessage>(
            UIScope{}, [this](const ShowToastMessage& message) { toasts.push_back(message.Message); });
    }

    static PlayerSettingsOperation& settings() { return *Get<SaveLoadManager>().PlayerSettingsOperation; }
    static int64_t gems() {
        return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(ResourceId(MoneyType::Gem)).toInt64();
    }
    static bool isSignedIn() { return Get<AuthenticationManager>().IsAuthenticated(); }

    /// The hosted documents need real time, which the game's own outruns.
    void waitFor(const std::function<bool()>& condition) {
        // Sleeps 2 ms of real time before each check and then yields the condition's value, so
        // hosted answers can arrive between the game's frames.
        const auto patient = [&] { return usleep(2000), condition(); };
        runUntil(patient, 60);
    }
    void open(const char* modalId) {
        waitFor([] { return !Get<UIManager>().IsTransitioning(); });
        WorldMessenger::Publish(UIScope{}, ShowModalMessage{modalId, engine::make<EmptyModalData>()});
        waitFor([&] { return find(modalId) && !Get<UIManager>().IsTransitioning(); });
    }
    void tapWindow(const char* button) {
        waitFor([&] { return find(button) && !Get<UIManager>().IsTransitioning(); });
        tap(button);
    }
    /// Until the game has started anew and the notice of how it went is seen.
    void waitForReload() {
        // The loading screen must have been seen first, else the second wait would be satisfied at
        // once by the home screen of the old game.
        waitFor([&] { return bool(find("ui-activity-loading")); });
        waitFor([&] {
            // The film is stopped so that it doesn't hold up the way home, and that it came is
            // kept for the test to ask.
            if (find("cut-scenes/_skipButton")) hasSeenFilm = true, Get<VideoPlayerManager>().ForceStop();
            return !find("ui-activity-loading") && isAtHome();
        });
        run(1);
    }
    // Ends with the choice of the account and does not wait: depending on the player, a reload or
    // a question follows, which the caller handles.
    void signIn() {
        open(ModalIds::SAVE_LOAD);
        tapWindow("_loginWithGoogleButton");
        tapWindow("accounts[0]");
    }
    // For a first sign-in, which ends with a window of received items. It is closed and the toasts
    // are cleared, so the test can compare the exact list of those that follow.
    void signInAndCollect() {
        signIn();
        waitForReload();
        tapWindow("ui-modal-received-items/_closeButton");
        toasts.clear();
    }
    static void setGems(int amount) {
        Get<SaveLoadManager>().PlayerResourceOperation->SetResource(MoneyType::Gem, amount, true);
    }
    // Calls the button's handler directly, without a tap and without waiting for a transition or a
    // frame.
    static void press(const char* button) { find(button)->get<engine::Button>()->onClick(); }

    engine::Subscriptions heard;
    std::vector<std::string> toasts;
    bool hasSeenFilm = false;
};

TEST_F(Account, IsSavedInTheCloudByItself) {
    signInAndCollect();
    run(300);
    waitFor([] { return settings().GetLastTimeAutoSaveSuccessToCloud() < 100; });
}

TEST_F(Account, FollowsThePlayerThroughTheCloud) {
    Get<SaveLoadManager>().PlayerResourceOperation->AddResource(ResourceId(MoneyType::Gem), 77,
                                                                ResourceEarnSourceType::None);
    int64_t owned = gems();
    open(ModalIds::SAVE_LOAD);
    savePicture("account-signed-out");
    tap("ui-modal-save-load/_closeButton");
    signIn();
    waitForReload();
    savePicture("account-welcome");
    ASSERT_TRUE(isSignedIn());
    EXPECT_EQ(settings().PlayerId(), Get<AuthenticationManager>().CurrentUser()->id);
    // The gems brought along from the device are kept and 10 are added for signing in. With the 77
    // given above, a player who had none would now have 87.
    owned += 10;
    EXPECT_EQ(gems(), owned) << "the reward for signing in, which comes only this once";
    waitFor([&] { return find(ModalIds::RECEIVED_ITEMS) && !Get<UIManager>().IsTransitioning(); });
    pressBack();

    open(ModalIds::SAVE_LOAD);
    savePicture("account");
    // Saved by hand, so that the cloud holds these gems when the account is loaded again at the
    // end.
    tapWindow("_saveWhenHaveAutoSaveButton");
    tapWindow("ui-modal-confirm-action/confirmButton");
    waitFor([&] { return !find("ui-modal-save-load"); });

    open(ModalIds::SAVE_LOAD);
    tapWindow("_logoutButton");
    tapWindow("confirmButton");
    waitForReload();
    EXPECT_FALSE(isSignedIn());
    EXPECT_NE(gems(), owned);
    const std::string newId = settings().PlayerId();

    signIn();
    // The device now has a new player, so signing in asks first; a no leaves him as he is and
    // signed out.
    tapWindow("ui-modal-confirm-action-custom/cancelButton");
    waitForReload();
    EXPECT_FALSE(isSignedIn());
    EXPECT_EQ(settings().PlayerId(), newId);

    // The player closes the game instead of answering.
    const auto credential = engine::the<engine::SignIn>().askProvider();
    tapWindow("accounts[0]");
    // Signs in at the service alone, past the game's own handling, so the next start meets a
    // session whose question was left unanswered.
    finish(engine::the<engine::SignIn>().signIn(*finish(credential)));
    start();
    EXPECT_FALSE(isSignedIn()) << "the next automatic save would put the new player in the account's place";
    EXPECT_EQ(settings().PlayerId(), newId);

    signIn();
    tapWindow("ui-modal-confirm-action-custom/confirmButton");
    waitForReload();
    EXPECT_TRUE(isSignedIn());
    EXPECT_EQ(gems(), owned);
}

TEST_F(Account, EachPlayerFindsAllThatAStartSetsUp) {
    // Takes the place of the flash sale's display and counts the timer's updates, which tells
    // whether the timer is running.
    struct Clock : engine::Shared, IFlashSaleUI {
        int ticks = 0;
        void SetFlashSaleVisual() override {}
        void UpdateCurrentFlashSaleTime(double) override { ++ticks; }
    };
    const auto ticks = [&] {
        const auto clock = engine::make<Clock>();
        Get<GameManager>().FlashSaleTimer->RegisterUI(clock);
        // Reset after registering, so an update made by the registration itself doesn't count.
        clock->ticks = 0;
        run(3);
        return clock->ticks;
    };
    const auto isSilent = [] { return find("music")->get<engine::AudioSource>()->mute(); };
    const auto hasVipGifts = [] { return !Get<GameManager>().VipClaimItemTimerMap.empty(); };
    signInAndCollect();
    const engine::Ref<PlayerData> data = Get<SaveLoadManager>().PlayerData;
    data->Segment()->CurrentVipLevel = 1;
    data->Shop()->IsTriggeredFlashSale = true;
    Get<SaveLoadManager>().PlayerShopOperation->ForceTriggeredFlashSale(IAPProductId::LootingFomoPacket1);
    settings().SetMusicSettings(0);
    Get<AudioManager>().UpdateSettings(false);
    EXPECT_TRUE(isSilent());
    // Saved with VIP level 1, a flash sale and the music off. The new player must inherit none of
    // these, and the account must get its VIP gifts and timer back.
    const auto saved = Get<SaveLoadManager>().TryToSaveCloud(false, true);
    waitFor([&] { return saved.isDone(); });

    open(ModalIds::SAVE_LOAD);
    tapWindow("_logoutButton");
    tapWindow("confirmButton");
    waitForReload();
    EXPECT_TRUE(hasSeenFilm) << "it greets whoever is new";
    EXPECT_FALSE(isSilent());
    EXPECT_FALSE(hasVipGifts());
    EXPECT_EQ(ticks(), 0);

    signIn();
    tapWindow("ui-modal-confirm-action-custom/confirmButton");
    waitForReload();
    EXPECT_TRUE(hasVipGifts());
    EXPECT_GE(ticks(), 2);
}

TEST_F(Account, AGreetingThatWasDueGoesWithItsPlayer) {
    WorldMessenger::Publish(UIScope{}, ShowModalMessage{ModalIds::NEW_STAGE_RECEIVE_REWARDS,
                                                        engine::make<NewStageReceiveRewardsModalData>(ResourceRows())});
    waitFor([] { return find(ModalIds::NEW_STAGE_RECEIVE_REWARDS) && !Get<UIManager>().IsTransitioning(); });
    // Started without waiting for it: the player goes while the rewards window is still open, and
    // the greeting after it must not reach the next one.
    engine::run(AccountActions::LogOut());
    waitForReload();
    EXPECT_FALSE(find(ModalIds::NEW_STAGE));
}

TEST_F(Account, AStageThatWasNeverGreetedIsGreetedAfterAReload) {
    Get<SaveLoadManager>().PlayerWorldOperation->SetStageId(1, 2, false);
    finish(DataUtils::ReloadGame());
    waitFor([] { return find(ModalIds::NEW_STAGE) && !Get<UIManager>().IsTransitioning(); });
    run(1);
    EXPECT_TRUE(Get<GameplayManager>().CurrentGuests().empty());
    tap("_startButton");
    run(3);
    EXPECT_FALSE(Get<GameplayManager>().CurrentGuests().empty());
}

TEST_F(Account, AnotherDevicesCopyIsTouchedOnlyWhenThePlayerAgrees) {
    signInAndCollect();
    setGems(500);
    const auto auth = Get<SaveLoadManager>().PlayerData->Auth();
    // The cloud copy is written as if by another device, with 500 gems. The true id is kept and
    // put back below, when the local player gets 1 gem, so the two can be told apart.
    const std::string device = std::exchange(auth->DeviceId, "another");
    auth->DeviceModel = "Tablet";
    Get<SaveLoadManager>().Save(true, true);
    const auto look = [&] { return Get<SaveLoadManager>().LoadAuthPlayerCloud(settings().PlayerId()); };
    auto answer = look();
    // The result of Save isn't waited for, so the cloud is asked again after each finished answer
    // until it reports the other device.
    waitFor([&] {
        if (answer.isDone() && answer.result().State == SaveLoadStateType::DifferentDevice) return true;
        if (answer.isDone()) answer = look();
        return false;
    });
    auth->DeviceId = device;
    setGems(1);

    const auto automatic = Get<SaveLoadManager>().TryToSaveCloud(false, false);
    waitFor([] { return find("_refuseButton") && !Get<UIManager>().IsTransitioning(); });
    savePicture("account-replace-question");
    EXPECT_EQ(find("_questionText")->get<engine::Text>()->text(),
              engine::formatText(Words("save_warning"), answer.result().SavedAt));
    pressBack();
    EXPECT_EQ(finish(automatic), SaveLoadStateType::Failed);

    open(ModalIds::SAVE_LOAD);
    tapWindow("_saveWhenHaveAutoSaveButton");
    waitFor([] { return find("confirmButton") && !Get<UIManager>().IsTransitioning(); });
    savePicture("account-save-question");
    tap("confirmButton");
    waitFor([] { return bool(find("_refuseButton")); });
    // The refusal is the first answer, so the late click on confirm must not count: one failure
    // toast and nothing after it.
    tap("_refuseButton");
    find("_confirmButton")->get<engine::Button>()->onPointerClick({});  // while it leaves
    waitFor([&] { return !toasts.empty(); });
    run(1);
    EXPECT_EQ(toasts, std::vector{Words("saved_failed")});
    EXPECT_TRUE(find(ModalIds::SAVE_LOAD));

    // The first turn declines, the second agrees. The check at the head of the second turn shows
    // that declining left the 1 gem in place.
    for (const bool agrees : {false, true}) {
        EXPECT_EQ(gems(), 1);
        tapWindow("_loadButton");
        tapWindow("confirmButton");
        waitFor([] { return find("_confirmButton") && !Get<UIManager>().IsTransitioning(); });
        savePicture("account-other-device");
        if (agrees) {  // the store still owed a first purchase
            engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "BuyGem1", "earlier", true});
            run(0.2f);
        }
        agrees ? tap("_confirmButton") : pressBack();
        agrees ? waitForReload() : run(1);
    }
    // 500 from the cloud and 160 from the purchase: the gem of the device is replaced, but what
    // was paid for during the question is not lost.
    EXPECT_EQ(gems(), 660) << "with 160 that came while he was asked";
}

TEST_F(Account, WhatTheStoreOwesWaitsForTheAnswerOfAGuestWhoSignsIn) {
    signInAndCollect();
    const int64_t owned = gems();
    engine::run(AccountActions::LogOut());
    waitForReload();
    finish(engine::the<engine::SignIn>().signInAnonymously());
    Get<AuthenticationManager>().SetUpPlayerIdAndNotReload();

    signIn();
    waitFor([] { return find("ui-modal-confirm-action-custom") && !Get<UIManager>().IsTransitioning(); });
    // Delivered while the question is open. The gems belong to whoever is there after the answer,
    // so they are looked for on top of the account's own.
    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "BuyGem1", "earlier", true});
    run(0.2f);
    tap("ui-modal-confirm-action-custom/confirmButton");
    waitForReload();
    EXPECT_EQ(gems(), owned + 160) << "else they went with the guest";
}

TEST_F(Account, WhoHasLoggedOutLeavesNoQuestionToTheNewPlayer) {
    signInAndCollect();
    const auto auth = Get<SaveLoadManager>().PlayerData->Auth();
    const std::string device = std::exchange(auth->DeviceId, "another");
    // Just this one document is changed in the cloud, which is enough for the save to find another
    // device there.
    const auto saved = engine::the<engine::cloud::Client>().set("player_auth/" + settings().PlayerId(),
                                                                engine::cloud::toFields(*auth));
    waitFor([&] { return saved.isDone(); });
    auth->DeviceId = device;

    FailingCloud cloud;
    cloud.isSilent = true;
    // The silent cloud keeps this save waiting until after the logout. When the answer comes at
    // last, the save must end by itself instead of asking the new player.
    const auto save = Get<SaveLoadManager>().TryToSaveCloud(false, false);
    engine::run(AccountActions::LogOut());
    waitForReload();
    cloud.isSilent = false;
    // Either outcome ends the wait, so an unwanted question fails the check below and not by
    // running out of time.
    waitFor([&] { return save.isDone() || find(ModalIds::SAVE_LOAD_DIFFERENCE_DEVICE_WARNING); });
    EXPECT_TRUE(save.isDone());
}

TEST_F(Account, WhatAWindowDoesAsItClosesIsNotDoneForWhoIsLoadedBeneathIt) {
    signInAndCollect();
    const auto claimed = [] {
        return Get<SaveLoadManager>().PlayerPVPArenaOperation->ClaimedPreviousSeasonalRankRewards();
    };
    Get<SaveLoadManager>().PlayerPVPArenaOperation->UnClaimSeasonPVPRank();
    const auto saved = Get<SaveLoadManager>().TryToSaveCloud(false, true);
    waitFor([&] { return saved.isDone(); });
    open(ModalIds::PVP_ARENA_FINISHED_SEASON_RANK_INFO);
    // Loading closes the open window, and what closing does, marking the reward as claimed, must
    // not touch the player who has just been loaded.
    const auto loaded = AccountActions::Load();
    waitFor([&] { return loaded.isDone(); });
    run(1);
    EXPECT_FALSE(claimed()) << "the season's reward is still his";
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
}

TEST_F(Account, ACopyFromAStageOfALaterVersionIsNotLoaded) {
    signInAndCollect();
    const auto world = Get<SaveLoadManager>().PlayerData->World();
    world->CurrentStageId = 99;
    const auto saved = Get<SaveLoadManager>().TryToSaveCloud(false, true);
    waitFor([&] { return saved.isDone(); });
    world->CurrentStageId = 1;
    expectTrouble("doesn't have");
    const auto loaded = AccountActions::Load();
    waitFor([&] { return loaded.isDone(); });
    EXPECT_EQ(Get<GameplayManager>().CurrentStageId(), 1);
    EXPECT_EQ(toasts, std::vector{Words("pvp_failed_to_load")});
}

TEST_F(Account, OneWhosePlayerCannotBeLoadedLeavesTheOneOfTheDevice) {
    signInAndCollect();
    Get<SaveLoadManager>().PlayerData->Resource()->Pets[99] = engine::make<PlayerPetData>();  // of no rarity
    const auto saved = Get<SaveLoadManager>().TryToSaveCloud(false, true);
    waitFor([&] { return saved.isDone(); });
    engine::run(AccountActions::LogOut());
    waitForReload();
    setGems(5);

    // The copy fails during the load that the confirmation starts. The device's player with 5 gems
    // has to remain, signed out, also after one more start.
    expectTrouble("not loaded from the cloud");
    signIn();
    tapWindow("ui-modal-confirm-action-custom/confirmButton");
    waitForReload();
    EXPECT_FALSE(isSignedIn());
    EXPECT_EQ(gems(), 5);
    start();
    EXPECT_EQ(gems(), 5);
}

TEST_F(Account, ACloudThatDoesntAnswerIsNotTakenForAnEmptyOne) {
    signInAndCollect();
    FailingCloud cloud;
    // Reading is refused here, and both buttons depend on it: the save, too, looks at the cloud's
    // copy before writing.
    cloud.fail(FailingCloud::Request::Get);
    open(ModalIds::SAVE_LOAD);
    for (const auto& [button, words] :
         {std::pair("_loadButton", "pvp_failed_to_load"), {"_saveWhenHaveAutoSaveButton", "saved_failed"}}) {
        toasts.clear();
        expectTrouble("refused on purpose");
        tapWindow(button);
        waitFor([&] { return !toasts.empty(); });
        EXPECT_EQ(toasts, std::vector{Words(words)});
    }
    cloud.mend();
    // Silence is another case than failure: no error arrives, so the player needs a sign of
    // waiting and a way out by the back key.
    cloud.isSilent = true;
    tap("_loadButton");
    run(1.2f);
    savePicture("account-waiting");
    EXPECT_TRUE(find("_blockingLayer/_waitingIndicator")) << "an impatient tap would ask for something else";
    pressBack();
    run(0.5f);
    EXPECT_FALSE(find("_blockingLayer"));
    cloud.isSilent = false;
    run(0.5f);
}

TEST_F(Account, ADeletedAccountLeavesNothingToTheNewPlayer) {
    signInAndCollect();
    const std::string oldId = settings().PlayerId();
    // Holding the old data keeps its address in use, so the comparison below can't mistake new
    // data for it.
    const engine::Ref<PlayerData> before = Get<SaveLoadManager>().PlayerData;
    int prepared = 0, framesOfTheOldStage = 0;
    heard += WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [&] { ++prepared; });
    const auto stall = Get<GameplayManager>().CurrentStalls().front();
    open(ModalIds::SAVE_LOAD);
    tapWindow("_deleteAccountButton");
    tapWindow("confirmButton");
    waitFor([&] {
        const auto& stalls = Get<GameplayManager>().CurrentStalls();
        // Runs on each check of the wait and counts the moments in which the new player's data is
        // in place while the old stage's first stall still stands.
        if (!prepared && Get<SaveLoadManager>().PlayerData != before && !stalls.empty() && stalls.front() == stall)
            ++framesOfTheOldStage;
        return prepared && isAtHome();
    });
    EXPECT_EQ(framesOfTheOldStage, 0) << "its guests would pay the new player";
    EXPECT_FALSE(isSignedIn());
    EXPECT_NE(settings().PlayerId(), oldId);
    EXPECT_EQ(gems(), 0);

    // The deleted account is met like an unknown one: the window of received items comes again,
    // which signInAndCollect waits for.
    signInAndCollect();
    EXPECT_NE(settings().PlayerId(), oldId) << "the same account begins anew";
}

TEST_F(Account, AnOddAnswerDoesntUseACodeUp) {
    signInAndCollect();
    engine::HttpResponse answer;
    std::string sent;
    // The handler returns whatever answer holds at the time of the request, so the loop changes
    // the reply by assigning to that variable.
    engine::the<engine::Http>().answer(APIUrl::GIFT_CODE_URL(),
                                       [&](engine::HttpRequest request) -> engine::Task<engine::HttpResponse> {
                                           sent = engine::json::Value::parse(request.body)["code_id"].text();
                                           co_return answer;
                                       });
    open(ModalIds::GIFT_CODE);
    find("_codeInputField")->get<engine::InputField>()->setText(R"(A"\b)");
    // A success without data, a body that isn't JSON, and a good body under status 500. In each
    // case the code must stay unused.
    for (const engine::HttpResponse& odd :
         {engine::HttpResponse{200, R"({"code": 200})"}, {200, "<html>"}, {500, R"({"code": 200, "data": {}})"}}) {
        answer = odd;
        toasts.clear();
        expectTrouble("not redeemed");
        tap("_redeemButton");
        run(0.3f);
        EXPECT_EQ(toasts, std::vector{Words("have_err_occured")}) << odd.text;
    }
    // Lower-cased, and the quote and backslash come through the JSON unchanged.
    EXPECT_EQ(sent, R"(a"\b)");
    EXPECT_FALSE(Get<SaveLoadManager>().PlayerGeneralOperation->IsReceiveGiftCode(sent));
}

TEST_F(Account, GiftCodesPayOnce) {
    const auto write = [&](const char* code, const char* fields) {
        const auto written = engine::the<engine::cloud::Client>().set(std::string("gift_code/") + code,
                                                                      engine::json::Value::parse(fields));
        waitFor([&] { return written.isDone(); });
    };
    // The two gem rewards are 30 and 20, so 50 are expected. The three that the game doesn't know
    // are reported one by one and left out, without spoiling the rest.
    write("hello", R"({"limit": 5, "rewards": [{"type": 1, "id": 2, "value": 30}, {"type": 999, "id": 1, "value": 1},
                                               {"type": 2, "id": 60000, "value": 1}, {"type": 13, "id": 900, "value": 1},
                                               {"type": 13, "id": 1, "value": 1}, {"type": 1, "id": 2, "value": 20}]})");
    write("old", R"({"has_expired": true, "expired_time": "2020-01-01T00:00:00Z"})");
    signIn();
    waitForReload();
    const int64_t before = gems();
    const auto redeem = [&](const char* code) {
        open(ModalIds::GIFT_CODE);
        find("_codeInputField")->get<engine::InputField>()->setText(code);
        tapWindow("_redeemButton");
        run(1);
    };
    for (int unknown = 0; unknown < 3; ++unknown) expectTrouble("doesn't know");
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::LootingGame, true});
    waitFor([] { return bool(find("_lootButton")); });
    // Blanks and capitals are taken off, so this is the code hello. It is redeemed from the
    // looting scene to show that the gift brings the player back to the stalls.
    redeem(" HELLO\n");
    waitFor([&] { return gems() == before + 50; });
    run(1);
    savePicture("gift-received");
    EXPECT_TRUE(find("ui-modal-received-items/ui-control-resource-item#2"));
    EXPECT_FALSE(find("ui-modal-received-items/ui-control-resource-item#3"));
    EXPECT_EQ(Get<UIManager>().CurrentGameSceneType, GameSceneType::DefaultGame) << "the stalls are there again, too";
    finish(WorldMessenger::PublishAsync(UIScope{}, HideAllModalMessage{}));
    redeem("hello ");
    savePicture("gift-code");
    EXPECT_EQ(gems(), before + 50);

    // The save never holds the code without its gift, which waits for its event here.
    write("pack",
          (R"({"is_iap": true, "product_iap_id": )" + std::to_string(int(IAPProductId::EventOfferAutomatePack)) + "}")
              .c_str());
    open(ModalIds::GIFT_CODE);
    find("_codeInputField")->get<engine::InputField>()->setText("pack");
    // Pressed directly, so that the wait stops at the first moment the code is marked as used; the
    // gift must already be kept then.
    press("_redeemButton");
    waitFor([] { return Get<SaveLoadManager>().PlayerGeneralOperation->IsReceiveGiftCode("pack"); });
    EXPECT_EQ(Get<SaveLoadManager>().PlayerShopOperation->KeptProducts().size(), 1u);
    run(1);

    // What only a later version can grant waits for it, with the game and with the service.
    write("product", R"({"limit": 1, "is_iap": true, "product_iap_id": 60000})");
    write("news", R"({"limit": 1, "rewards": [{"type": 999, "id": 1, "value": 1}]})");
    for (const char* code : {"product", "news"}) {
        toasts.clear();
        redeem(code);
        waitFor([&] { return !toasts.empty(); });
        EXPECT_EQ(toasts, std::vector{Words("gift_code_too_new")});
        EXPECT_FALSE(Get<SaveLoadManager>().PlayerGeneralOperation->IsReceiveGiftCode(code));
        // The game refused the code, yet the service still grants it to the same player, so his
        // try cost him nothing. This is the single use that limit 1 allows, and another player
        // then finds it expired.
        EXPECT_EQ(finish(GiftCodes::Redeem(code, settings().PlayerId())).Code, ErrCode::Success);
        EXPECT_EQ(finish(GiftCodes::Redeem(code, "another")).Code, ErrCode::IsExpired);
    }
    EXPECT_EQ(finish(GiftCodes::Redeem("old", "me")).Code, ErrCode::IsExpired);
    EXPECT_EQ(GiftCodes::IdOf(" ЛЕТО"), "лето");
    // The code becomes part of a document path, so dots and slashes must end as not found instead
    // of leading to another place.
    for (const char* code : {"none", "..", "a/b"})
        EXPECT_EQ(finish(GiftCodes::Redeem(code, "me")).Code, ErrCode::NotFound) << code;
}

TEST_F(Account, AnotherLanguageReloadsTheGame) {
    open(ModalIds::LANGUAGE);
    tapWindow("ui-modal-language/_container/_clickBtn");
    Get<SaveLoadManager>().PlayerResourceOperation->SetResource(MoneyType::Gem, 77, true);  // not written yet
    tapWindow("confirmButton");
    waitForReload();
    EXPECT_EQ(settings().Language(), engine::the<engine::Strings>().selected());
    EXPECT_EQ(gems(), 77);
}

}  // namespace
}  // namespace Runtime
