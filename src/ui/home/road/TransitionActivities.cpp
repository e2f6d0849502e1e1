/*
 * Drives two covers, one for loading and one for the way between stages. In both, Initialize
 * begins a life and resets the widgets, and DidEnter then starts a timed bar that is bound to that
 * life. The loading cover also listens for the message that the player's data is there, and shows
 * the id and the copy button only from then on.
 */
#include "ui/home/road/TransitionActivities.h"

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/UIExtensions.h"
#include "engine/frame/FrameLoop.h"
#include "engine/scene/Object.h"
#include "engine/services/Device.h"
#include "engine/services/Links.h"
#include "engine/task/Scheduler.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::Args;
using engine::Ref;
using engine::Task;

COMPONENT(LoadingActivity);
COMPONENT(NextStageActivity);

namespace {

/// The bar only looks like progress: how long the work takes is known to nobody.
Task<> FillByTime(Ref<engine::Slider> bar, float duration, engine::Token token) {
    // Adds up the frame times, so the bar takes equally long at any frame rate: with a duration of
    // 2.5, one second passed shows 0.4.
    for (float passed = 0; passed <= duration; passed += engine::frameTime().delta) {
        bar->setValue(passed / duration);
        co_await engine::nextFrame(token);
    }
    // The steps seldom land exactly on the duration, so the full value is set by hand.
    bar->setValue(1);
}

}  // namespace

Task<> LoadingActivity::Initialize(Args) {
    BeginLife();
    _inited = false;
    _progressSlider->setValue(0);
    _version->setText(
        engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::KEY_VERSION), engine::Application::Version));
    _userIdText->setText("");  // it may be another player who is loaded
    _copyButton->object().setActive(false);
    UIExtensions::SetClickListener(_copyButton, [this] { CopyToClipBoard(); });
    Listen<FinishedInitPlayerDataMessage>(GameplayScope{}, [this] { OnPlayerKnown(); });
    return {};
}

void LoadingActivity::DidEnter(Args) { engine::run(FillByTime(_progressSlider, 4.5f, Life())); }

void LoadingActivity::OnPlayerKnown() {
    _inited = true;
    _copyButton->object().setActive(true);
    const std::string id = CurrentPlayer::PlayerId();
    // Only the label is cut: an id of 10 characters shows its first 8 and three dots, while
    // CopyToClipBoard takes it whole.
    _userIdText->setText("Uid:" + (id.size() > 8 ? id.substr(0, 8) + "..." : id));
}

void LoadingActivity::CopyToClipBoard() {
    // Stands beside the hidden button: before OnPlayerKnown has run, the id of this player isn't
    // settled.
    if (!_inited) return;
    engine::Clipboard::setText(CurrentPlayer::PlayerId());
    WorldMessenger::Publish(UIScope{},
                            ShowToastMessage{LocalizationManager::GetLocalize("copied"), ToastType::Success});
}

Task<> NextStageActivity::Initialize(Args args) {
    BeginLife();
    Ref<Data> data;
    MemoryExtensions::BeginGet(args).Get(data);
    const int visualWorldId = Constants::GetVisualWorldId(data->worldId);
    _nextStageText->setText(LocalizationManager::GetLocalize(LocalizeKeys::GetStageName(visualWorldId, data->stageId)));
    _chasingZombieObject->setActive(!data->isChased);
    _beChasedObject->setActive(data->isChased);
    Get<UIManager>().SetRestrictBySpecial(true);  // the back key would close the greeting that waits behind, unseen
    // The restriction is held by the UI manager and not by this activity, so without this it would
    // outlast the cover.
    WhenClosed([] { Get<UIManager>().SetRestrictBySpecial(false); });
    _progressSlider->setValue(0);
    return {};
}

void NextStageActivity::DidEnter(Args) { engine::run(FillByTime(_progressSlider, 2.5f, Life())); }

}  // namespace Runtime
