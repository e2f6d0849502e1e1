#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/bus/WorldMessenger.h"
#include "core/types/Tutorials.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class Rect;
}

namespace Runtime {

class TutorialOverlay;
class TutorialStepController;

/// A channel of the bus for whatever lessons want to tell each other.
enum class TutorialEvent : int32_t {};

/// Runs a queue of lessons, one at a time, over an overlay of its own, and records each at its end (README.md).
class BaseTutorialManager : public engine::Component {
public:
    using Steps = std::vector<engine::Ref<TutorialStepController>>;

    virtual engine::Task<> Initialize();  ///< again after each reload of the player
    virtual void DeInitialize();

    /// A lesson has the player's attention: popups, offers and hints hold back.
    virtual bool IsShowing() const { return _isShowing; }
    void SetShowing(bool value);
    virtual bool IsRunning(int tutorialId) const;  ///< it has its turn, also while it only waits

    // The queue

    /// Replaces it. Those that the player is past are left out.
    void SetupTutorialSteps(Steps steps);
    /// The same from values of TutorialId and the ids of conversations. Those that the game lacks are left out.
    void SetupTutorialSteps(const std::vector<int>& tutorialIds);
    std::vector<int> TutorialSteps() const;
    void TurnOnTutorial();
    void TurnOffTutorial(bool save = true);  ///< `save` records the lesson that runs
    void MoveToNextStep(bool shouldSave);
    bool IsCompletedAllTutorial() const;
    static bool CheckStepAvailable(int tutorialId);
    void ResetTutorial();
    void DisableTutorial();

    // Controls that lessons point at

    /// Windows name them whenever they are filled.
    virtual void DefineButton(const std::string& key, engine::Ref<engine::Rect> control);
    void DefineButton(TutorialKey key, engine::Ref<engine::Rect> control);
    /// Windows and cells are pooled: a control counts only while it is active in the scene.
    engine::Ref<engine::Rect> TryGetButton(const std::string& key) const;
    void SetupDragTutorial(const std::string& buttonKeyStart, const std::string& buttonKeyEnd,
                           bool isPointToButton = true, bool isUp = true);

    // For sub-steps

    TutorialOverlay& Overlay() const;
    static void EnableRestrictInputManager(bool value);
    static void EnableRestrictUIBackKey(bool value);
    static void UnClickAllUI();
    static engine::Task<> ScrollToPosition(engine::vec3 worldPosition, engine::Token token, bool overrideSpeed = false,
                                           float overrideSpeedValue = 0);
    static void SetBackInputManagerScrollSpeed();
    template <class Record>
    static void PublishTutorial(TutorialEvent tutorialEvent, const Record& message) {
        WorldMessenger::Publish(tutorialEvent, message);
    }

    static void describe(engine::Fields<BaseTutorialManager>& f);

protected:
    engine::Ref<TutorialOverlay> _overlay;  ///< without one it teaches nothing

private:
    engine::Ref<TutorialStepController> CurrentStep() const;
    void DoStep();
    void SaveTutorialStep();

    Steps _tutorialSteps;
    int _currentStepIndex = -1;
    bool _isShowing = false;
    engine::Subscriptions _subscriptions;
    std::map<std::string, engine::Ref<engine::Rect>> _defineButtons;
};

/// The runner of what each stage has to teach. A second one beside it serves the lessons that windows start.
class TutorialManager : public BaseTutorialManager {
public:
    engine::Task<> Initialize() override;
    void DeInitialize() override;
    bool IsShowing() const override;
    bool IsRunning(int tutorialId) const override;
    using BaseTutorialManager::DefineButton;
    void DefineButton(const std::string& key, engine::Ref<engine::Rect> control) override;

    /// False for the lessons of the stages while a store reviews the game. Nothing waits for one that doesn't come.
    virtual bool HasTutorial(int tutorialId) const;
    /// A single lesson at once, beside those of the stage; nothing if it is known.
    void StartQuickTutorial(TutorialId tutorialId);
    BaseTutorialManager& QuickTut() const { return *_quickTut; }

    static void describe(engine::Fields<TutorialManager>& f);

private:
    engine::Ref<BaseTutorialManager> _quickTut;
};

}  // namespace Runtime
