#pragma once
#include "features/quests/MilestoneStrip.h"

namespace Runtime {

/// The milestones of the master points.
class MasterPointStrip : public MilestoneStrip {
public:
    void Initialize();  ///< again when the milestones start anew

    FIELDS_AND_BASE(MasterPointStrip, MilestoneStrip)

private:
    std::string PointsText() const override;
};

}  // namespace Runtime
