#pragma once
#include "core/types/Features.h"
#include "core/types/Tutorials.h"
#include "engine/base/List.h"

namespace Runtime {

class PlayerWorldOperation;
struct PlayerEventOfferData;
struct PlayerGeneralData;

/// Which features are unlocked and which tutorials complete.
class PlayerTrackingOperation : public engine::Shared {
public:
    PlayerTrackingOperation(engine::Ref<PlayerGeneralData> generalData,
                            engine::Ref<PlayerEventOfferData> eventOfferData,
                            engine::Ref<PlayerWorldOperation> worldOperation);

    /// Records the feature when it is found unlocked for the first time.
    bool IsReachedWorldDataForUnlock(UnlockFeatureType type, bool ignoreStallCondition = false);
    bool IsReachedWorldDataForUnlock(int worldId, int stageId, int stallId, int stallLevel) const;
    bool IsReachedWorldDataForIntroduce(UnlockFeatureType type) const;

    /// `isCheckMain` looks in the main game's list even while the event world is played.
    bool IsCompletedTutorialId(TutorialId tutorialId, bool isCheckMain = false) const;
    void CompleteTutorialId(TutorialId tutorialId, bool followFlow);
    // The ids of conversations don't fit into a TutorialId.
    bool IsCompletedTutorialId(int32_t tutorialId, bool isCheckMain = false) const;
    void CompleteTutorialId(int32_t tutorialId, bool followFlow);
    bool IsCompletedSoftTutorialId(TutorialSoftId softTutorialId) const;
    void CompleteSoftTutorialId(TutorialSoftId softTutorialId);
    /// True when this call completed it.
    bool CheckAndCompleteSoftTutorial(TutorialSoftId softTutorialId);
    bool IsTutorialAvailable(TutorialId) const { return true; }

private:
    /// The event world's tutorials run again in each of its seasons, so that they have a list of their own.
    engine::List<int32_t> CompletedTutorials(int32_t tutorialId, bool isCheckMain) const;

    engine::Ref<PlayerGeneralData> _generalData;
    engine::Ref<PlayerEventOfferData> _eventOfferData;
    engine::Ref<PlayerWorldOperation> _worldOperation;
};

}  // namespace Runtime
