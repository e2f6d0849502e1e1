/*
 * Runs two kinds of notice: one with fixed words, one with a number that counts to its new value.
 * Both take their place and clean action from the data in Initialize and move to the place in
 * DidEnter. They also make way for others: the first skips to the end of its animation when
 * another toast is announced, the second returns itself when a modal window is about to open.
 */
#include "ui/common/ToastControl.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/util/StringExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Object.h"
#include "engine/task/Scheduler.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::Args;
using engine::Ref;
using engine::Task;

COMPONENT(ToastControl);
COMPONENT(ToastChangePowerControl);

/// More than can be read in a moment. Colours are not read.
static bool IsLong(const std::string& words) {
    constexpr int GLANCE = 28;
    int letters = 0;
    bool isRead = true;
    // Whatever stands between < and > is skipped, brackets included: "<b>Hi</b>" counts 2. The
    // count is in bytes, so a letter of several bytes in UTF-8 counts more than once.
    for (const char c : words) {
        if (c == '<') isRead = false;
        letters += isRead;
        if (c == '>') isRead = true;
    }
    return letters > GLANCE;
}

Task<> ToastControl::Initialize(Args args) {
    Ref<ToastControlData> data;
    MemoryExtensions::BeginGet(args).Get(data);
    _place = data->place;
    _cleanAction = data->cleanAction;
    _contentText->setText(data->message);
    _failedObject->setActive(data->type == ToastType::Err);
    _warningObject->setActive(data->type == ToastType::Warning);
    _successObject->setActive(data->type == ToastType::Success);
    return BaseControl::Initialize(args);
}

void ToastControl::DidEnter(Args) {
    object().setPosition(_place->position());
    if (IsLong(_contentText->text())) object().get<engine::Animator>()->play("LongToast", 0);
    // The flag lives in the listener, so only the first newer toast sends this one off; later ones
    // would otherwise start the leaving part again.
    Listen<ShowToastMessage>(UIScope{}, [this, isLeaving = false]() mutable {
        constexpr float END = 3.7f;  // where it begins to leave; the newer one has its place
        if (!std::exchange(isLeaving, true)) object().get<engine::Animator>()->play("LongToast", 0, END);
    });
}

Task<> ToastChangePowerControl::Initialize(Args args) {
    co_await BaseControl::Initialize(args);
    Ref<ToastChangePowerData> data;
    MemoryExtensions::BeginGet(args).Get(data);
    _place = data->place;
    _cleanAction = data->cleanAction;
    // Widened first, because the absolute value of the lowest int32_t does not fit in 32 bits.
    const int64_t size = std::abs(int64_t(data->deltaPower));
    _deltaText->setText(engine::formatText(_textBonusFormat, StringExtensions::ParseToString(size)));
    // The text shows the size without a sign, so colour and mark carry the direction; 0 counts as
    // down.
    const bool isUp = data->deltaPower >= 1;
    _deltaText->setColour(isUp ? _upColor : _downColor);
    _upObject->setActive(isUp);
    _downObject->setActive(!isUp);
    // Not awaited, so the notice can enter while the number is still counting.
    engine::run(Count(data->currentPower, data->deltaPower));
    Listen<WillEnterModalMessage>(UIScope{}, [this] { ReturnPool(); });  // its place was free only of what was open
}

void ToastChangePowerControl::DidEnter(Args) { object().setPosition(_place->position()); }

Task<> ToastChangePowerControl::Count(int32_t target, int32_t delta) {
    const engine::Token token = lifeCycleCts.token();
    // At most 20 steps of 0.02 seconds. A target of 150 with a delta of 50 starts from 100 and
    // shows 102, 104 and so on up to 140; a delta of 7 takes 7 steps of 1.
    const int64_t steps = std::min<int64_t>(std::abs(int64_t(delta)), 20);
    const int64_t increment = steps > 0 ? delta / steps : 0;
    int64_t value = int64_t(target) - delta;
    for (int64_t step = 0; step < steps; ++step) {
        ShowNumber(value += increment);
        co_await engine::delay(0.02f, token);
    }
    // Makes up what the whole-number division dropped, here from 140 to 150, and is the only
    // number shown when delta is 0.
    ShowNumber(target);
    // Off and on again, so that whatever plays when the number appears starts anew.
    _currentText->object().setActive(false);
    _currentText->object().setActive(true);
}

void ToastChangePowerControl::ShowNumber(int64_t value) {
    _currentText->setText(engine::formatText(_textFormat, value));
}

}  // namespace Runtime
