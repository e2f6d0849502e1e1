#include "core/assets/PoolManager.h"
#include "core/config/GameConfig.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/GiftCode.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "engine/controls/InputField.h"
#include "support/WindowTest.h"

namespace Runtime {
namespace {

struct AccountWindow : WindowTest {
    AccountWindow() {
        engine::Ref<engine::Object> object = engine::scene().create("game");
        object->add<TimeManager>();
        object->add<PoolManager>();
        object->add<GameConfig>();
        object->add<FirebaseManager>();
        engine::scene().add(*object);
        Get<TimeManager>().StartUpdateTime();
        finish(Get<RemoteConfigManager>().Initialize());
        Get<SaveLoadManager>().Initialize();
        Get<SaveLoadManager>().CreateOrInitPlayer();
        finish(Get<AuthenticationManager>().LoadPlayer(true, false, false, false));
    }
    void signIn() {
        engine::SignIn& service = engine::the<engine::SignIn>();
        const auto asked = service.askProvider();
        run(0.1f);
        tap("accounts[0]");
        finish(service.signIn(*finish(asked)));
    }
};

TEST_F(AccountWindow, Pictures) {
    open(ModalIds::SAVE_LOAD);
    run(1);
    savePictures("account-signed-out");
    tap("_loginWithGoogleButton");
    run(1);
    savePictures("account-panel");
    tap("account-panel/closeButton");
    run(1);
    tap("ui-modal-save-load/_closeButton");
    runUntil([] { return !windows().IsOpenedAModal(); });
    signIn();
    open(ModalIds::SAVE_LOAD);
    run(1);
    savePictures("account");
}

TEST_F(AccountWindow, GiftCodesPayOnce) {
    GiftCodes::AnswerLocally();
    engine::cloud::Client& documents = engine::the<engine::cloud::Client>();
    finish(documents.set("gift_code/hello", engine::json::Value::parse(R"({"limit": 5, "rewards": [
        {"type": 1, "id": 2, "value": 30}, {"type": 999, "id": 1, "value": 1}, {"type": 1, "id": 2, "value": 20}]})")));
    finish(documents.set("gift_code/old", engine::json::Value::parse(
                                              R"({"has_expired": true, "expired_time": "2020-01-01T00:00:00Z"})")));
    signIn();
    const auto gems = [] {
        return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(ResourceId(MoneyType::Gem)).toInt64();
    };
    const int64_t before = gems();
    const auto redeem = [&](const char* code) {
        open(ModalIds::GIFT_CODE);
        find("_codeInputField")->get<engine::InputField>()->setText(code);
        tap("_redeemButton");
        run(1);
    };
    expectTrouble("doesn't know");
    redeem("HELLO");
    EXPECT_EQ(gems(), before + 50);
    runUntil([] { return !windows().IsOpenedAModal() && !windows().IsTransitioning(); });
    redeem("hello");
    savePictures("gift-code");
    EXPECT_EQ(gems(), before + 50);
    for (const auto& [code, answer] : {std::pair("old", ErrCode::IsExpired), {"none", ErrCode::NotFound}})
        EXPECT_EQ(finish(GiftCodes::Redeem(code, "me")).Code, answer);
}

}  // namespace
}  // namespace Runtime
