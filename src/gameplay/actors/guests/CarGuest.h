#pragma once
#include "gameplay/actors/guests/Guest.h"

namespace Runtime {

/// A guest that drives: orders at one place, waits in a lane and is served at its end.
class CarGuest : public Guest {
public:
    Runtime::CharacterType CharacterType() const override { return Runtime::CharacterType::CarGuest; }

    int WaitingPointIndex() const { return waitingPointIndex; }  ///< of the place it had last
    void SetWaitingPointIndex(int index) { waitingPointIndex = index; }

    FIELDS_AND_BASE(CarGuest, Guest)

protected:
    engine::Task<> SetupStates() override;

private:
    int waitingPointIndex = 0;
};

}  // namespace Runtime
