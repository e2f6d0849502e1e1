#pragma once
#include "gameplay/actors/ITarget.h"

namespace Runtime {

/// Where a worker without a task stands, one at a time.
class RestPoint : public TargetPoint {
public:
    bool IsSelected() const { return _isSelected; }

    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;
    void SetSelected(engine::Object&) override { _isSelected = true; }
    void UnSelect() override { _isSelected = false; }

private:
    bool _isSelected = false;
};

}  // namespace Runtime
