#include "data/operations/PlayerTrackingOperation.h"

#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/operations/PlayerWorldOperation.h"

namespace Runtime {

PlayerTrackingOperation::PlayerTrackingOperation(engine::Ref<PlayerGeneralData> generalData,
                                                 engine::Ref<PlayerEventOfferData> eventOfferData,
                                                 engine::Ref<PlayerWorldOperation> worldOperation)
    : _generalData(std::move(generalData)),
      _eventOfferData(std::move(eventOfferData)),
      _worldOperation(std::move(worldOperation)) {
    if (!_generalData->CompletedTutorialIds)
        _generalData->CompletedTutorialIds = decltype(_generalData->CompletedTutorialIds)::make();
    if (!_generalData->CompletedSoftTutorialIds)
        _generalData->CompletedSoftTutorialIds = decltype(_generalData->CompletedSoftTutorialIds)::make();
}

bool PlayerTrackingOperation::IsReachedWorldDataForUnlock(UnlockFeatureType, bool) { return false; }
bool PlayerTrackingOperation::IsReachedWorldDataForUnlock(int, int, int, int) const { return false; }
bool PlayerTrackingOperation::IsReachedWorldDataForIntroduce(UnlockFeatureType) const { return false; }

bool PlayerTrackingOperation::IsCompletedTutorialId(TutorialId tutorialId, bool) const {
    return _generalData->CompletedTutorialIds.contains(int32_t(tutorialId));
}
void PlayerTrackingOperation::CompleteTutorialId(TutorialId tutorialId, bool) {
    if (!IsCompletedTutorialId(tutorialId)) _generalData->CompletedTutorialIds.add(int32_t(tutorialId));
}
bool PlayerTrackingOperation::IsCompletedSoftTutorialId(TutorialSoftId softTutorialId) const {
    return _generalData->CompletedSoftTutorialIds.contains(int32_t(softTutorialId));
}
void PlayerTrackingOperation::CompleteSoftTutorialId(TutorialSoftId softTutorialId) {
    _generalData->CompletedSoftTutorialIds.add(int32_t(softTutorialId));
}
bool PlayerTrackingOperation::CheckAndCompleteSoftTutorial(TutorialSoftId softTutorialId) {
    if (IsCompletedSoftTutorialId(softTutorialId)) return false;
    CompleteSoftTutorialId(softTutorialId);
    return true;
}

}  // namespace Runtime
