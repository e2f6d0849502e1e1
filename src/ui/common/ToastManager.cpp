/*
 * Turns messages on the UI scope into notices in _container. Words are shown at once; changes of
 * power or profit go through ShowChange, which waits for the windows to rest, hides the previous
 * notice of its kind, looks for a free place and only then opens the new one. Every notice is
 * given a callback to CleanItem, through which it asks to be hidden. The subscriptions capture
 * this, so Deinitialize has to end them.
 */
#include "ui/common/ToastManager.h"

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/util/MathHelper.h"
#include "engine/controls/Button.h"
#include "engine/frame/Screen.h"
#include "engine/graphics/Text.h"
#include "engine/task/Scheduler.h"
#include "engine/ui/Canvases.h"
#include "engine/windows/ControlContainer.h"
#include "ui/common/ToastControl.h"

namespace Runtime {

using engine::make;

COMPONENT(ToastManager);

void ToastManager::describe(engine::Fields<ToastManager>& f) {
    f.field<&ToastManager::_defaultPosition>("_defaultPosition");
    f.field<&ToastManager::_changePosition>("_changePosition");
    f.field<&ToastManager::_container>("_container");
}

void ToastManager::Initialize() {
    // A second Initialize would otherwise handle each message twice.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<ShowToastMessage>(UIScope{}, [this](const ShowToastMessage& message) {
        engine::run(Show(ControlIds::TOAST, make<ToastControlData>(message.Message, _defaultPosition, message.Type,
                                                                   [this](int32_t id) { CleanItem(id); })));
    });
    _subscriptions +=
        WorldMessenger::Subscribe<ShowPowerChangeMessage>(UIScope{}, [this](const ShowPowerChangeMessage& message) {
            engine::run(ShowChange(ControlIds::TOAST_POWER_CHANGE, message.CurrentPower, message.DeltaPower));
        });
    _subscriptions +=
        WorldMessenger::Subscribe<ShowProfitChangeMessage>(UIScope{}, [this](const ShowProfitChangeMessage& message) {
            engine::run(ShowChange(ControlIds::TOAST_PROFIT_CHANGE, message.CurrentProfit, message.DeltaProfit));
        });
}

void ToastManager::Deinitialize() {
    if (_container) engine::run(_container->cleanup());
    _subscriptions.dispose();
}

void ToastManager::CleanItem(int32_t controlId) { engine::run(_container->hide(controlId, true)); }

engine::Task<> ToastManager::Show(std::string path, engine::Ref<engine::Shared> data) {
    co_await _container->show({path}, {data});
}

engine::Task<> ToastManager::ShowChange(std::string path, float current, float delta) {
    co_await engine::nextFrame(destroyToken());  // what brought the change may close its window now
    co_await UIManager::Idle(destroyToken());
    co_await engine::delay(0.1f, destroyToken());  // another window may have waited for the same moment
    co_await UIManager::Idle(destroyToken());
    // Starts at 0 for a path not seen before. The reference stays valid over the waits below,
    // since a std::map does not move its entries when others are added.
    int& last = _changes[path];
    // Reset before the wait, so another change of the same kind arriving meanwhile does not hide
    // the same notice again.
    co_await _container->hide(std::exchange(last, 0), false);
    // Comes after the hiding, or the text of the old notice could count as something in the way.
    FindFreePlace();
    const auto data = make<ToastChangePowerData>(MathHelper::Truncate(current), MathHelper::Truncate(delta),
                                                 _changePosition, [this](int32_t id) { CleanItem(id); });
    last = co_await _container->show({path}, {data});
}

namespace {

// An empty text never counts, even inside a button; any other graphic counts only if it takes hits
// and has a Button above it.
bool IsReadOrTapped(const engine::Graphic& graphic) {
    const auto* text = dynamic_cast<const engine::Text*>(&graphic);
    return text ? !text->text().empty() : graphic.hit && graphic.object().findAbove<engine::Button>();
}

}  // namespace

/// Moves `_changePosition` to the lowest place in the middle of the screen where a notice hides the least.
void ToastManager::FindFreePlace() const {
    using engine::vec2;
    // Half the size of the space kept for a notice, which is 600 by 132.
    constexpr vec2 HALF(300, 66);
    constexpr float STEP = 20;
    std::vector<engine::Canvases::Seen> inUse = engine::the<engine::Canvases>().seenOnTop();
    std::erase_if(inUse, [](const auto& seen) { return !IsReadOrTapped(*seen.graphic); });
    // Sums the overlaps, so graphics lying over each other count more than once. Around (540, 66)
    // the notice spans 240 to 840 and 0 to 132; a button from (800, 100) to (1000, 200) shares 40
    // by 32, which adds 1280.
    const auto hiddenAt = [&](vec2 middle) {
        float area = 0;
        for (const auto& [graphic, low, high] : inUse) {
            const vec2 shared = glm::min(high, middle + HALF) - glm::max(low, middle - HALF);
            // Both sides are tested, because two negative ones would multiply to a positive area.
            if (shared.x > 0 && shared.y > 0) area += shared.x * shared.y;
        }
        return area;
    };
    const auto width = float(engine::screen().width()), height = float(engine::screen().height());
    float best = HALF.y, least = hiddenAt({width / 2, best});
    // Climbs from the bottom edge in steps of 20 and stops at the first place that hides nothing.
    // If there is none, the strict comparison keeps the lowest of equally good places.
    for (float y = best + STEP; least > 0 && y < height - HALF.y; y += STEP)
        if (const float hidden = hiddenAt({width / 2, y}); hidden < least) std::tie(best, least) = std::pair(y, hidden);
    engine::Rect::of(*_changePosition)->setAnchoredPos(vec2(0, best));
}

}  // namespace Runtime
