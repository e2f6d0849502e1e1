#pragma once
#include "tutorial/sub_steps/SubSteps.h"

namespace Runtime::Lesson {

/// What talks and focuses share: they wait for their moment, and block the screen only while that can lead somewhere.
class GatedSubStep : public TutorialSubStepController {
protected:
    GatedSubStep(Gate gate, bool restrictsBackKey) : _gate(std::move(gate)), _restrictsBackKey(restrictsBackKey) {}

    engine::Task<bool> PassGate();  ///< false when the sub-step has ended instead
    /// Until the windows are as the gate says and `isReady` holds; the screen is blocked then. False when that hasn't
    /// come for some seconds, or when the sub-step was skipped.
    engine::Task<bool> AwaitTurn(Condition isReady);
    bool AreWindowsInPlace() const;
    void Block(bool blocks);

private:
    bool IsPlayerBusy() const;
    bool IsCovered() const;  ///< by a window that the player has to close first, or by a lesson beside this one
    bool Skips();

    const Gate _gate;
    const bool _restrictsBackKey;
    bool _blocks = false;
};

}  // namespace Runtime::Lesson
