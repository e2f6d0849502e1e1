/*
 * Shows small notices about the state of the save and offers the choice between the player on the
 * device and the one in the cloud. KeepPlayerInformed first reports a pending repair, then watches
 * for failing writes until its token ends it. Each notice is made from a template, waits for one
 * answer and is destroyed again.
 */
#include "ui/save/SaveNotice.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/util/UIExtensions.h"
#include "data/save/SaveRecovery.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/input/Input.h"
#include "engine/task/Scheduler.h"
#include "engine/templates/Templates.h"
#include "ui/save/Toast.h"

namespace Runtime {

using engine::Task;

COMPONENT(SaveNotice);

void SaveNotice::describe(engine::Fields<SaveNotice>& f) {
    f.field<&SaveNotice::_title>("_title");
    f.field<&SaveNotice::_description>("_description");
    f.field<&SaveNotice::_icon>("_icon");
    f.field<&SaveNotice::_okButton>("_okButton");
    f.field<&SaveNotice::_deviceButton>("_deviceButton");
    f.field<&SaveNotice::_cloudButton>("_cloudButton");
}

// Each round tells of a failure once and of the recovery once. The notice has to be answered
// before the recovery is looked for, so the two messages can't overlap. After the recovery the
// state is left alone for 120 seconds: a failure 10 seconds in is told some 110 seconds later if
// it still lasts, and not at all if it has passed.
Task<> SaveNotice::KeepPlayerInformed(engine::Token token) {
    constexpr float QUIET_TIME = 120;  // a disk that is nearly full fails on and off
    const auto isFailing = [] { return engine::the<engine::Preferences>().isFailing(); };
    const auto isSaving = [isFailing] { return !isFailing(); };
    co_await TellRepairs(token);
    while (true) {
        co_await engine::waitUntil(isFailing, token);
        co_await Tell("save_failing", "💾", token);
        co_await engine::waitUntil(isSaving, token);
        Toast("save_works_again", ToastType::Success);
        co_await engine::unscaledDelay(QUIET_TIME, token);
    }
}

Task<> SaveNotice::TellRepairs(engine::Token token) {
    switch (SaveRecovery::PendingNotice()) {
        case SaveRecovery::Notice::None:
            co_return;
        case SaveRecovery::Notice::Repaired:
            co_await Tell("save_repaired", "🔧", token);
            break;
        case SaveRecovery::Notice::SignedOut:
            co_await Tell("save_signed_out", "🔑", token);
            break;
        case SaveRecovery::Notice::Restored:
            co_await Tell("save_restored", "🔧", token);
            break;
        case SaveRecovery::Notice::BegunAnew:
            co_await Tell("save_anew", "💔", token);
            break;
    }
    // Forgotten only after the player has answered. If Tell throws, the notice stays pending.
    SaveRecovery::ForgetNotice();
}

// The subject gives both text keys: "save_anew" becomes "save_anew_title" and
// "save_anew_description".
Task<> SaveNotice::Tell(std::string subject, const char* icon, engine::Token token) {
    const Content content{subject + "_title", subject + "_description", icon};
    co_await Show(content, token);
}

// True means the cloud was chosen, false the device. An earlier failure changes only the
// description.
Task<bool> SaveNotice::OfferCloud(bool hasJustFailed, engine::Token token) {
    const char* description = hasJustFailed ? "save_offer_failed_description" : "save_offer_description";
    return Show({"save_offer_title", description, "⛅", true}, token);
}

Task<bool> SaveNotice::Show(Content content, engine::Token token) {
    // Loaded before the object is created, so a notice never appears without its icon, and a
    // failed load leaves nothing in the scene.
    const auto icon = co_await Get<AssetLoader>().LoadSprite(content.icon, token);
    const engine::Ref<engine::Object> object = engine::the<engine::Templates>().get("save-notice")->create();
    engine::scene().add(*object);
    const engine::Ref<SaveNotice> notice = object->get<SaveNotice>();
    notice->_icon->setSprite(icon);
    const bool answer = co_await notice->WaitForAnswer(content);
    token.throwIfCancelled();
    engine::scene().destroy(*object);
    co_return answer;
}

// A plain notice has the OK button only, an offer has the two choices instead.
Task<bool> SaveNotice::WaitForAnswer(Content content) {
    _title->setText(Words(content.title));
    _description->setText(Words(content.description));
    _okButton->object().setActive(!content.isOffer);
    _deviceButton->object().setActive(content.isOffer);
    _cloudButton->object().setActive(content.isOffer);
    UIExtensions::SetClickListener(_okButton, [this] { _answer = true; });
    UIExtensions::SetClickListener(_deviceButton, [this] { _answer = false; });
    UIExtensions::SetClickListener(_cloudButton, [this] { _answer = true; });
    const engine::KeyFocus keys;
    // This tests whether there is an answer, not what it is, so the false of the device button
    // ends the wait too. Escape closes a plain notice but not an offer, which needs a real choice.
    const auto isAnswered = [&] { return _answer || (!content.isOffer && keys.wentDown(engine::Key::Escape)); };
    co_await engine::waitUntil(isAnswered, destroyToken());
    // Only Escape gets here without an answer; it gives false, which Tell ignores.
    co_return _answer.value_or(false);
}

}  // namespace Runtime
