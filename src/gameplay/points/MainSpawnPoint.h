#pragma once
#include "gameplay/actors/ITarget.h"

namespace Runtime {

/// Where the main character stands and rests.
class MainSpawnPoint : public TargetPoint {
public:
    void Initialize() { _isSelected = false; }
    bool IsSelected() const { return _isSelected; }
    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;
    void SetSelected(engine::Object&) override { _isSelected = true; }
    void UnSelect() override { _isSelected = false; }
    FIELDS(MainSpawnPoint)

private:
    bool _isSelected = false;
};

}  // namespace Runtime
