#pragma once
#include <vector>

#include "engine/bus/Hub.h"
#include "engine/task/Task.h"

namespace Runtime {

class BaseTutorialManager;
class TutorialOverlay;
class TutorialStepController;

/// One piece of a lesson. It is entered once, and nothing of it outlives its exit.
class TutorialSubStepController : public engine::Shared {
public:
    virtual bool IsAvailable() const { return true; }
    virtual engine::Task<> OnEnter() { return {}; }
    /// Clears the overlay, lifts the restrictions and ends the waits.
    virtual void OnExit();

protected:
    // Both do nothing after the exit, so that a sub-step ends only once.
    void Finish();
    void GiveUp(const std::string& reason);  ///< leaves the lesson without recording it

    engine::Token Life() const { return cts.token(); }  ///< for every wait
    BaseTutorialManager& Runner() const;
    TutorialOverlay& Overlay() const;

    TutorialStepController* stepController = nullptr;
    engine::Subscriptions _subscriptions;

private:
    friend class TutorialStepController;
    engine::Task<> Enter();
    void Stop();

    engine::CancelSource cts;
};

/// A lesson: sub-steps in their order. It is made anew for each queue.
class TutorialStepController : public engine::Shared {
public:
    void Bind(int id, BaseTutorialManager& runner);
    int Id() const { return tutorialID; }
    BaseTutorialManager& Runner() const { return *tutorialManager; }

    /// Asked when the queue is set up: true leaves it out. As a rule it is recorded then.
    virtual bool CheckConditionAndAutoComplete();
    /// Asked at its turn: false passes over it, to come again with the next queue.
    virtual bool IsAvailable() const;
    /// Asked before each talk and focus: true passes over it. The player has done by himself what it teaches.
    virtual bool IsTooLate() const { return false; }

    void Start();
    bool IsRunning() const { return bool(CurrentSubStep()); }
    void NextToSubTutorial();  ///< after the last one the runner records it; nothing once it has ended
    void DisableStep();
    void GiveUp();        ///< the runner goes on, and records nothing
    void Drop();          ///< at the game's end: stops without touching anything
    void LogStartOnce();  ///< by the first sub-step that shows something

protected:
    virtual bool IsNeedless() const { return false; }  ///< the player is past it
    virtual void SetupTutorial() = 0;                  ///< adds the sub-steps

    void Add(engine::Ref<TutorialSubStepController> subStep);
    /// One of the kinds in tutorial/sub_steps, by its record.
    template <class Record>
        requires requires(Record record) { MakeSubStep(record); }
    void Add(Record record) {
        Add(MakeSubStep(std::move(record)));
    }

private:
    engine::Ref<TutorialSubStepController> CurrentSubStep() const;
    void EnterSubStep(int index);

    int tutorialID = 0;
    BaseTutorialManager* tutorialManager = nullptr;
    std::vector<engine::Ref<TutorialSubStepController>> subSteps;
    int subStepIndex = -1;
    bool _hasLoggedStart = false;
};

}  // namespace Runtime
