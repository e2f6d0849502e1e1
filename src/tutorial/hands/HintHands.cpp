// Small hands that ask for a tap on a button until its lesson or hint is recorded.
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/RemoteConfigManager.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/scene/Object.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {
namespace {

class HintHand : public engine::Component {
public:
    engine::Ref<engine::Object> _graphic;
    std::vector<TutorialId> _tuts;
    std::vector<TutorialSoftId> _softIds;
    int32_t _minWorldId = 0, _maxWorldId = 0, _maxStageId = 0;

    void onEnable() override {
        const auto update = [this] { UpdateUI(); };
        _subscriptions += WorldMessenger::Subscribe<StartTutorialMessage>(TutorialScope{}, update);
        _subscriptions += WorldMessenger::Subscribe<CompleteTutorialMessage>(TutorialScope{}, update);
        _subscriptions += WorldMessenger::Subscribe<CompleteSoftTutorialMessage>(TutorialScope{}, update);
        UpdateUI();
    }
    void onDisable() override { _subscriptions.dispose(); }

    FIELDS(HintHand, _graphic, _tuts, _softIds, _minWorldId, _maxWorldId, _maxStageId)

protected:
    virtual bool IsDue() const = 0;

    bool IsLessonPending() const {
        return std::ranges::any_of(_tuts, [](TutorialId id) { return !Records()->IsCompletedTutorialId(id); });
    }
    bool IsHintPending() const {
        return std::ranges::any_of(_softIds,
                                   [](TutorialSoftId id) { return !Records()->IsCompletedSoftTutorialId(id); });
    }
    bool IsWithinStages() const {
        const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
        const std::pair<int, int> stage(world.CurrentWorldId(), world.CurrentStageId());
        return stage.first >= _minWorldId && stage <= std::pair<int, int>(_maxWorldId, _maxStageId);
    }

private:
    static const engine::Ref<PlayerTrackingOperation>& Records() {
        return Get<SaveLoadManager>().PlayerTrackingOperation;
    }
    void UpdateUI() {
        _graphic->setActive(Records() && !Get<RemoteConfigManager>().GetIAPEnableForReview() && IsDue());
    }

    engine::Subscriptions _subscriptions;
};

struct HardTutorialHand : HintHand {
    bool IsDue() const override { return IsWithinStages() && IsLessonPending(); }
    FIELDS_AND_BASE(HardTutorialHand, HintHand)
};
COMPONENT(HardTutorialHand);

struct HardAndSoftTutorialHand : HintHand {
    bool IsDue() const override { return IsWithinStages() && (IsLessonPending() || IsHintPending()); }
    FIELDS_AND_BASE(HardAndSoftTutorialHand, HintHand)
};
COMPONENT(HardAndSoftTutorialHand);

/// Waits until its lessons are over.
struct SoftAndIgnoreHardTutorial : HintHand {
    bool IsDue() const override { return IsHintPending() && !IsLessonPending(); }
    FIELDS_AND_BASE(SoftAndIgnoreHardTutorial, HintHand)
};
COMPONENT(SoftAndIgnoreHardTutorial);

/// Gives way to any lesson.
struct SoftTutorialHand : HintHand {
    bool IsDue() const override { return IsHintPending() && !Get<TutorialManager>().IsShowing(); }
    FIELDS_AND_BASE(SoftTutorialHand, HintHand)
};
COMPONENT(SoftTutorialHand);

}  // namespace
}  // namespace Runtime
