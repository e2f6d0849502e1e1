#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/types/Tutorials.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class Rect;
}

namespace Runtime {

/// Leads the player through what is new.
class TutorialManager : public engine::Component {
public:
    engine::Task<> Initialize() { return {}; }
    void DeInitialize() {}
    bool IsShowing() const { return false; }  ///< a tutorial is on the screen
    /// Whether the game has this lesson. Nothing waits for one that it lacks.
    virtual bool HasTutorial(int /*tutorialId*/) const { return false; }
    bool IsRunning(int /*tutorialId*/) const { return false; }

    /// What a stage has to teach, in this order: values of TutorialId, and conversations, which have ids of their own.
    void SetupTutorialSteps(std::vector<int> tutorialIds) { _tutorialSteps = std::move(tutorialIds); }
    /// A single lesson at once, beside those of the stage.
    void StartQuickTutorial(TutorialId) {}
    void TurnOnTutorial() {}
    void TurnOffTutorial() { _tutorialSteps.clear(); }
    const std::vector<int>& TutorialSteps() const { return _tutorialSteps; }
    /// Windows name the controls that tutorials point at.
    void DefineButton(const std::string& key, engine::Ref<engine::Rect> control);
    void DefineButton(TutorialKey key, engine::Ref<engine::Rect> control);

    FIELDS(TutorialManager)

private:
    std::vector<int> _tutorialSteps;
    std::map<std::string, engine::Ref<engine::Rect>> _defineButtons;
};

}  // namespace Runtime
