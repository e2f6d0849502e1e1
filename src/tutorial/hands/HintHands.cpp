// Small hands that ask for a tap on a button until its lesson or hint is recorded.
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/RemoteConfigManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/scene/Object.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {
namespace {

/// Follows what the player has recorded. A reload builds the operations anew, so none is kept.
class ProgressWatcher : public engine::Component {
public:
    // Refreshes once after subscribing, since nothing that was recorded while it was disabled
    // reached it. Subclasses that add messages of their own must still call this.
    void onEnable() override {
        UpdateOn<StartTutorialMessage>(TutorialScope{});
        UpdateOn<CompleteTutorialMessage>(TutorialScope{});
        UpdateOn<CompleteSoftTutorialMessage>(TutorialScope{});
        UpdateUI();
    }

    void onDisable() override { _subscriptions.dispose(); }

protected:
    virtual void UpdateUI() = 0;

    template <class Message, class Scope>
    void UpdateOn(Scope scope) {
        _subscriptions += WorldMessenger::Subscribe<Message>(scope, [this] { UpdateUI(); });
    }

    // May be empty, so UpdateUI tests it before IsAnyPending, which dereferences it without
    // asking.
    static const engine::Ref<PlayerTrackingOperation>& Records() {
        return Get<SaveLoadManager>().PlayerTrackingOperation;
    }

    // True as soon as one id is not recorded: with one lesson done and another open it holds. An
    // empty list has nothing pending and gives false.
    static bool IsAnyPending(const std::vector<TutorialId>& ids) {
        return std::ranges::any_of(ids, [](TutorialId id) { return !Records()->IsCompletedTutorialId(id); });
    }

    static bool IsAnyPending(const std::vector<TutorialSoftId>& ids) {
        return std::ranges::any_of(ids, [](TutorialSoftId id) { return !Records()->IsCompletedSoftTutorialId(id); });
    }

private:
    engine::Subscriptions _subscriptions;
};

/// Shown while one of its lessons is pending; with `_isDisplay` off, once none is.
struct ToggleWhenTutorial : ProgressWatcher {
    bool _isDisplay = true;
    engine::Ref<engine::Object> _graphic;
    std::vector<TutorialId> _tuts;

    // With `_isDisplay` off and a lesson pending, true == false hides the graphic; once none is
    // pending, false == false shows it. Without records it is hidden either way. A disabled
    // component hears no messages, so `_graphic` has to be an object that can be switched off
    // while this component stays enabled.
    void UpdateUI() override { _graphic->setActive(Records() && IsAnyPending(_tuts) == _isDisplay); }
    FIELDS(ToggleWhenTutorial, _isDisplay, _graphic, _tuts)
};
COMPONENT(ToggleWhenTutorial);

/// The same for hints.
struct ToggleWhenSoftTutorial : ProgressWatcher {
    bool _isDisplay = true;
    std::vector<engine::Ref<engine::Object>> _graphics;
    std::vector<TutorialSoftId> _tuts;

    void UpdateUI() override {
        for (const auto& graphic : _graphics) graphic->setActive(Records() && IsAnyPending(_tuts) == _isDisplay);
    }
    FIELDS(ToggleWhenSoftTutorial, _isDisplay, _graphics, _tuts)
};
COMPONENT(ToggleWhenSoftTutorial);

// A hand whose subclasses say in IsDue when it is wanted. UpdateUI asks for the records and the
// remote configuration first, so IsDue runs only when records exist and may use them freely.
class HintHand : public ProgressWatcher {
public:
    engine::Ref<engine::Object> _graphic;
    std::vector<TutorialId> _tuts;
    std::vector<TutorialSoftId> _softIds;
    // Read only by IsWithinStages, so they have no effect on a hand whose IsDue doesn't call it.
    int32_t _minWorldId = 0, _maxWorldId = 0, _maxStageId = 0;

    FIELDS(HintHand, _graphic, _tuts, _softIds, _minWorldId, _maxWorldId, _maxStageId)

protected:
    virtual bool IsDue() const = 0;

    bool IsLessonPending() const { return IsAnyPending(_tuts); }
    bool IsHintPending() const { return IsAnyPending(_softIds); }

    bool IsWithinStages() const {
        const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
        const std::pair<int, int> stage(world.CurrentWorldId(), world.CurrentStageId());
        // The lower bound looks at the world alone, the upper one at world and stage in that
        // order. With a minimum of 1 and a maximum of world 2, stage 5, both (1, 9) and (2, 5) are
        // within, while (0, 9) and (2, 6) are not.
        return stage.first >= _minWorldId && stage <= std::pair<int, int>(_maxWorldId, _maxStageId);
    }

private:
    void UpdateUI() override {
        _graphic->setActive(Records() && !Get<RemoteConfigManager>().GetIAPEnableForReview() && IsDue());
    }
};

struct HardTutorialHand : HintHand {
    bool IsDue() const override { return IsWithinStages() && IsLessonPending(); }
    FIELDS_AND_BASE(HardTutorialHand, HintHand)
};
COMPONENT(HardTutorialHand);

struct HardAndSoftTutorialHand : HintHand {
    // One list is enough: the hand stays until both the lessons and the hints are recorded, and
    // only within the stages.
    bool IsDue() const override { return IsWithinStages() && (IsLessonPending() || IsHintPending()); }
    FIELDS_AND_BASE(HardAndSoftTutorialHand, HintHand)
};
COMPONENT(HardAndSoftTutorialHand);

/// Waits until its lessons are over.
struct SoftAndIgnoreHardTutorial : HintHand {
    // The stages play no part here. With no lessons listed, the hint alone decides.
    bool IsDue() const override { return IsHintPending() && !IsLessonPending(); }
    FIELDS_AND_BASE(SoftAndIgnoreHardTutorial, HintHand)
};
COMPONENT(SoftAndIgnoreHardTutorial);

/// Gives way to any lesson.
struct SoftTutorialHand : HintHand {
    // IsShowing covers both runners. Each change of their flags through SetShowing publishes
    // StartTutorialMessage, and that refresh hides the hand or brings it back.
    bool IsDue() const override { return IsHintPending() && !Get<TutorialManager>().IsShowing(); }
    FIELDS_AND_BASE(SoftTutorialHand, HintHand)
};
COMPONENT(SoftTutorialHand);

/// Waits until other hints are recorded.
struct SoftAndIgnoreSoftTutorialHand : HintHand {
    std::vector<TutorialSoftId> _ignoredSoftIds;

    // An empty list of ignored hints holds nothing back.
    bool IsDue() const override { return IsHintPending() && !IsAnyPending(_ignoredSoftIds); }
    FIELDS_AND_BASE(SoftAndIgnoreSoftTutorialHand, HintHand, _ignoredSoftIds)
};
COMPONENT(SoftAndIgnoreSoftTutorialHand);

/// Waits for the first stall pet.
struct TutorialPetHand : HintHand {
    void onEnable() override {
        // Getting a pet records no lesson or hint, so the hand needs this message as well. The
        // inherited onDisable drops it with the others.
        UpdateOn<ChangePetsNumberMessage>(PetScope{});
        HintHand::onEnable();
    }

    bool IsDue() const override {
        const PlayerPetOperation& pets = *Get<SaveLoadManager>().PlayerPetOperation;
        return pets.IsOpenedPet() && pets.HasPet() && IsHintPending();
    }
    FIELDS_AND_BASE(TutorialPetHand, HintHand)
};
COMPONENT(TutorialPetHand);

}  // namespace
}  // namespace Runtime
