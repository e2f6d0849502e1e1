/*
 * Shows a marker where the first stall's second machine will stand, with a progress ring and a
 * panel that names the level needed. Stall levels and finished tutorials refresh marker and
 * progress, and a change of language rewrites the text. A tap opens the panel, and the tap's
 * release from it closes it with a short tween that a new tap can interrupt.
 */
#include "app/world/IClickable.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerWorldData.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/localize/Strings.h"
#include "engine/text/Format.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/IShouldInitialize.h"
#include "ui/common/Lessons.h"

namespace Runtime {
namespace {

using engine::Object;
using engine::Ref;
using engine::Task;

constexpr int STALL_ID = 1;
constexpr int TARGET_LEVEL = 10;

/// Marks the place of the first stall's second machine, and tells on a tap which level brings it.
struct OpenMachineStageGuide : engine::Component, IClickable, IShouldInitialize, IShouldDeInitialize {
    Ref<Object> _visualObject, _uiObject, _iconObject, _uiPanelObject;
    std::vector<Ref<engine::Image>> _icons;
    Ref<engine::Image> _progressImage;
    Ref<engine::Text> _upgradeConditionText;
    Ref<engine::CanvasGroup> _uiCanvasGroup;
    engine::Subscriptions _subscriptions;
    int _localeListener = -1;
    engine::CancelSource _closing;

    void Initialize() override {
        // Drops the subscriptions and the listener of an earlier call first; otherwise a repeated
        // start would react to each message twice.
        DeInitialize();
        _uiObject->setActive(false);
        _subscriptions +=
            WorldMessenger::Subscribe<UpdatedStallLevelMessage>(DataScope{}, [this](const UpdatedStallLevelMessage& m) {
                if (m.StallId == STALL_ID) Refresh();
            });
        // The marker waits for a lesson, so finishing a tutorial can be what makes it appear.
        _subscriptions += WorldMessenger::Subscribe<CompleteTutorialMessage>(TutorialScope{}, [this] { Refresh(); });
        _localeListener = engine::the<engine::Strings>().selectedChanged.add([this] { ShowCondition(); });
        ShowCondition();
        Refresh();
        run(LoadIcons());
    }

    void DeInitialize() override {
        _subscriptions.dispose();
        _closing.cancel();
        // Also runs on destruction, when the strings may be gone already, so their presence is
        // tested first. Before the first start the listener is still -1.
        if (engine::has<engine::Strings>()) engine::the<engine::Strings>().selectedChanged.remove(_localeListener);
    }

    void onDestroy() override { DeInitialize(); }

    Task<> LoadIcons() {
        const std::string food = UISpriteKeys::GetSpriteFood(Get<GameplayManager>().GetStallConfig(STALL_ID).foodType);
        // The token ties the load to this component's life, as the icons are set after the wait.
        const Ref<engine::Sprite> sprite = co_await Get<AssetLoader>().LoadSprite(food, destroyToken());
        for (const Ref<engine::Image>& icon : _icons) icon->setSprite(sprite);
    }

    void ShowCondition() {
        _upgradeConditionText->setText(engine::formatText(
            LocalizationManager::GetLocalize(LocalizeKeys::KEY_TUTORIAL_UPGRADE_STALL_GUIDE_TO_OPEN_MACHINE),
            TARGET_LEVEL));
    }

    void Refresh() {
        // A stall without saved data counts as level 0. At level 4 the fill is 0.4; at level 10
        // the marker disappears. The cast matters, since whole-number division would give 0 all
        // the way to 10.
        const Ref<PlayerStallData> stall = Get<GameplayManager>().TryGetStallData(STALL_ID);
        const int level = stall ? stall->Level : 0;
        _visualObject->setActive(level < TARGET_LEVEL && IsLessonDone(TutorialId::UNLOCK_UPGRADE));
        _progressImage->setFill(float(level) / TARGET_LEVEL);
    }

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }

    void Click() override {
        Get<AudioManager>().PlayClick();
        // Switching the icon off and on again restarts whatever it plays when enabled.
        _iconObject->setActive(false);
        _iconObject->setActive(true);
        // Stops a closing that is still under way, which could otherwise shrink and hide the panel
        // just opened.
        _closing.cancel();
        _uiPanelObject->setLocalScale(1);  // closing has shrunk and faded it
        _uiCanvasGroup->setAlpha(1);
        _uiObject->setActive(true);
    }

    void UnClick(bool) override {
        // Nothing to close if the panel is not open.
        if (_uiObject->active()) run(Close());
    }

    Task<> Close() {
        _closing.cancel();
        // A cancelled source stays cancelled, so each closing needs a new one for its tweens.
        _closing = {};
        // Not awaited: it fades beside the scaling below, which takes the same 0.1 seconds, so
        // waiting for that one covers both.
        tweenAlpha(_uiCanvasGroup, 0, 0.1f).easing(engine::Easing::InOutSine).token(_closing.token());
        co_await tweenScale(_uiPanelObject, 0, 0.1f).easing(engine::Easing::InOutSine).token(_closing.token());
        _uiObject->setActive(false);
    }

    FIELDS(OpenMachineStageGuide, _visualObject, _uiObject, _iconObject, _uiPanelObject, _icons, _progressImage,
           _upgradeConditionText, _uiCanvasGroup)
};
COMPONENT(OpenMachineStageGuide);

}  // namespace
}  // namespace Runtime
