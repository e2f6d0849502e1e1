#include "app/ui/UIManager.h"
#include "app/ui/WindowData.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/GiftCode.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "engine/controls/InputField.h"
#include "engine/localize/Strings.h"
#include "support/GameTest.h"

namespace Runtime {
namespace {

struct Account : GameTest {
    Account() { start(); }

    static PlayerSettingsOperation& settings() { return *Get<SaveLoadManager>().PlayerSettingsOperation; }
    static int64_t gems() {
        return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(ResourceId(MoneyType::Gem)).toInt64();
    }
    static bool isSignedIn() { return Get<AuthenticationManager>().IsAuthenticated(); }

    /// The hosted documents need real time, which the game's own outruns.
    void waitFor(const std::function<bool()>& condition) {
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
        waitFor([&] { return bool(find("ui-activity-loading")); });
        waitFor([&] { return !find("ui-activity-loading") && isAtHome(); });
        run(1);
    }
    void signIn() {
        open(ModalIds::SAVE_LOAD);
        tapWindow("_loginWithGoogleButton");
        tapWindow("accounts[0]");
    }
};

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
    owned += 10;
    EXPECT_EQ(gems(), owned) << "the reward for signing in, which comes only this once";
    waitFor([&] { return find(ModalIds::RECEIVED_ITEMS) && !Get<UIManager>().IsTransitioning(); });
    pressBack();

    open(ModalIds::SAVE_LOAD);
    savePicture("account");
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
    tapWindow("ui-modal-confirm-action-custom/cancelButton");
    waitForReload();
    EXPECT_FALSE(isSignedIn());
    EXPECT_EQ(settings().PlayerId(), newId);

    signIn();
    tapWindow("ui-modal-confirm-action-custom/confirmButton");
    waitForReload();
    EXPECT_TRUE(isSignedIn());
    EXPECT_EQ(gems(), owned);
}

TEST_F(Account, GiftCodesPayOnce) {
    const auto write = [&](const char* code, const char* fields) {
        const auto written = engine::the<engine::cloud::Client>().set(std::string("gift_code/") + code,
                                                                      engine::json::Value::parse(fields));
        waitFor([&] { return written.isDone(); });
    };
    write("hello", R"({"limit": 5, "rewards": [{"type": 1, "id": 2, "value": 30}, {"type": 999, "id": 1, "value": 1},
                                               {"type": 1, "id": 2, "value": 20}]})");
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
    expectTrouble("doesn't know");
    redeem("HELLO");
    waitFor([&] { return gems() == before + 50; });
    run(1);
    savePicture("gift-received");
    finish(WorldMessenger::PublishAsync(UIScope{}, HideAllModalMessage{}));
    redeem("hello");
    savePicture("gift-code");
    EXPECT_EQ(gems(), before + 50);
    EXPECT_EQ(finish(GiftCodes::Redeem("old", "me")).Code, ErrCode::IsExpired);
    EXPECT_EQ(finish(GiftCodes::Redeem("none", "me")).Code, ErrCode::NotFound);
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
