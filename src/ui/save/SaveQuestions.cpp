#include "ui/save/SaveQuestions.h"

#include "app/ui/BlockScreen.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/l10n/LocalizationManager.h"
#include "engine/task/Scheduler.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/save/SaveLoadDifferenceDeviceWarningModal.h"

namespace Runtime {

COMPONENT(SaveQuestions);

namespace {

using engine::make;
using engine::Task;
using Action = std::function<void()>;

enum class Answer { None, No, Yes };

/// Both actions of a window hold it. When they are gone and neither ran, the window was never opened.
struct Asked {
    engine::Completion<Answer> answer;
    ~Asked() { answer.finish(Answer::None); }
};

/// `open(yes, no)` requests the window. A request may be dropped, for example while the same window is open for another
/// reason; then it is repeated, since whoever asks can't go on without an answer.
Task<bool> ask(std::function<void(Action yes, Action no)> open) {
    while (true) {
        co_await UIManager::Idle();
        auto asked = std::make_shared<Asked>();
        const Task<Answer> answered = asked->answer.task();
        open([asked] { asked->answer.finish(Answer::Yes); }, [asked] { asked->answer.finish(Answer::No); });
        asked.reset();
        const Answer answer = co_await answered;
        if (answer != Answer::None) co_return answer == Answer::Yes;
        co_await engine::delay(0.5f);
    }
}

Task<bool> confirmWarning(const char* title, const char* description) {
    return ask([title, description](Action yes, Action no) {
        const auto words = LocalizationManager::GetLocalize;
        ConfirmActionModal::Ask(
            make<ConfirmActionModal::Data>(words(title), words(description), std::move(no), std::move(yes)),
            ModalIds::CONFIRM_ACTION_CUSTOM);
    });
}

Task<bool> confirmLogin() { return confirmWarning("warning_loading", "login_data_warning"); }
Task<bool> confirmUpload() { return confirmWarning("save_upload_title", "save_upload_description"); }

Task<bool> confirmChangeDevice(std::string deviceModel, std::string question) {
    return ask([deviceModel, question](Action yes, Action no) {
        auto data = make<DifferenceDeviceData>();
        data->deviceModel = deviceModel;
        data->question = question;
        data->confirmAction = std::move(yes);
        data->cancelAction = std::move(no);
        WorldMessenger::Publish(UIScope{},
                                ShowModalMessage{ModalIds::SAVE_LOAD_DIFFERENCE_DEVICE_WARNING, data, true, true});
    });
}

/// Also those that follow when one closes; no player needs that many.
Task<> endWindows() {
    UIManager& windows = Get<UIManager>();
    for (int rounds = 0; rounds < 10; ++rounds) {
        co_await UIManager::Idle();
        if (rounds > 0 && !windows.IsOpenedAModal()) co_return;
        co_await windows.HideAllModals(0, false, false, false);
        co_await engine::frames(2);  // meanwhile those go on who waited for their turn
    }
}

}  // namespace

void SaveQuestions::onCreate() {
    const auto block = [](bool isBlocked) {
        BlockScreen& screen = Get<BlockScreen>();
        isBlocked ? screen.Show() : screen.Hide();
    };
    _before = std::exchange(SaveDialogs::Current,
                            SaveDialogs{block, confirmLogin, confirmChangeDevice, confirmUpload, endWindows});
}

void SaveQuestions::onDestroy() { SaveDialogs::Current = _before; }

}  // namespace Runtime
