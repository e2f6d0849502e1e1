/*
 * Decides which features are open and records completed tutorials. A feature is checked against
 * its config row and the player's world progress, and once recorded as unlocked it stays open
 * without further checks. Tutorials go to one of two lists, the main game's or the event's, chosen
 * in one place for both reading and writing. Soft tutorials have a single list. Completing either
 * kind stores the id first and then publishes a message in the TutorialScope.
 */
#include "data/operations/PlayerTrackingOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/QuestMessages.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/types/TypeExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/world/PlayerWorldOperation.h"

namespace Runtime {
namespace {

const UnlockFeatureConfigItem& row(UnlockFeatureType type) {
    return Get<DataConfigManager>().GetData<UnlockFeatureConfig>()->GetData(type);
}

}  // namespace

PlayerTrackingOperation::PlayerTrackingOperation(engine::Ref<PlayerGeneralData> generalData,
                                                 engine::Ref<PlayerEventOfferData> eventOfferData,
                                                 engine::Ref<PlayerWorldOperation> worldOperation)
    : _generalData(std::move(generalData)),
      _eventOfferData(std::move(eventOfferData)),
      _worldOperation(std::move(worldOperation)) {
    // Documents without these lists get empty ones, as the methods below search and extend them
    // without checking.
    if (!_generalData->CompletedTutorialIds)
        _generalData->CompletedTutorialIds = decltype(_generalData->CompletedTutorialIds)::make();
    if (!_generalData->CompletedSoftTutorialIds)
        _generalData->CompletedSoftTutorialIds = decltype(_generalData->CompletedSoftTutorialIds)::make();
    if (!_generalData->UnlockedFeatures)
        _generalData->UnlockedFeatures = decltype(_generalData->UnlockedFeatures)::make();
    if (!_eventOfferData->TutCompleteIds)
        _eventOfferData->TutCompleteIds = decltype(_eventOfferData->TutCompleteIds)::make();
}

bool PlayerTrackingOperation::IsReachedWorldDataForUnlock(UnlockFeatureType type, bool ignoreStallCondition) {
    // Also when its row was moved to a later stage.
    if (_generalData->UnlockedFeatures.contains(int32_t(type))) return true;
    const UnlockFeatureConfigItem& feature = row(type);
    const int worldId = feature.unlockWorldId, stageId = feature.unlockStageId;
    // This way out also skips the tutorial to wait for, and neither records nor logs the feature.
    // Zeros stand for no stall condition.
    if (ignoreStallCondition) return IsReachedWorldDataForUnlock(worldId, stageId, 0, 0);
    // An id of 0 means that there is no tutorial to wait for.
    if (feature.shouldWaitTutId != 0 && !IsCompletedTutorialId(TutorialId(feature.shouldWaitTutId))) return false;

    // These three are introduced on their stage as soon as its target is reached.
    const bool opensWithTarget =
        type == UnlockFeatureType::Arena || type == UnlockFeatureType::Looting || type == UnlockFeatureType::Equipments;
    // Holds only on exactly the unlock stage, and passes over the stall condition. The feature
    // isn't recorded here, so it is worked out anew on the next call.
    if (opensWithTarget && _worldOperation->IsFinishedTarget() && _worldOperation->CurrentWorldId() == worldId &&
        _worldOperation->CurrentStageId() == stageId)
        return true;

    if (!IsReachedWorldDataForUnlock(worldId, stageId, feature.unlockStallId, feature.unlockStallLevel)) return false;
    // Once the id is in the list, the check at the top returns early, so the event below is logged
    // once per feature rather than on each query.
    _generalData->UnlockedFeatures.add(int32_t(type));
    Get<FirebaseManager>().LogEventUnlockFeature(type);
    return true;
}

bool PlayerTrackingOperation::IsReachedWorldDataForUnlock(int worldId, int stageId, int stallId, int stallLevel) const {
    return DataUtils::CheckNormalTriggeredCondition(worldId, stageId, stallId, stallLevel, *_worldOperation);
}

bool PlayerTrackingOperation::IsReachedWorldDataForIntroduce(UnlockFeatureType type) const {
    return IsReachedWorldDataForUnlock(row(type).introduceWorldId, row(type).introduceStageId, 0, 0);
}

// The returned list shares its items with the document: CompleteTutorialId adds through it, and a
// deep copy would lose the new id. During the event the event's list is chosen, unless
// `isCheckMain` is set or the tutorial is one of the two that belong to the main list.
engine::List<int32_t> PlayerTrackingOperation::CompletedTutorials(int32_t tutorialId, bool isCheckMain) const {
    const bool isAlwaysMain = tutorialId == int32_t(TutorialId::INTRODUCE_EVENT_OFFER_PLAY_MINI_GAME) ||
                              tutorialId == int32_t(TutorialId::INTRODUCE_LEVEL_UP_MANAGER_EVENT_OFFER);
    const bool isEvents = _eventOfferData->IsInEvent && !isCheckMain && !isAlwaysMain;
    return isEvents ? _eventOfferData->TutCompleteIds : _generalData->CompletedTutorialIds;
}

bool PlayerTrackingOperation::IsCompletedTutorialId(TutorialId tutorialId, bool isCheckMain) const {
    return IsCompletedTutorialId(int32_t(tutorialId), isCheckMain);
}

bool PlayerTrackingOperation::IsCompletedTutorialId(int32_t tutorialId, bool isCheckMain) const {
    // The range is tested before the cast, since a larger id would be cut to 16 bits: 65537 would
    // turn into 1 and be taken for another tutorial. Mini game tutorials are reported as not
    // completed even when their id is in the list.
    const bool alwaysComes = tutorialId <= UINT16_MAX && TutorialIdExtensions::IsMiniGameEvent(TutorialId(tutorialId));
    return !alwaysComes && CompletedTutorials(tutorialId, isCheckMain).contains(tutorialId);
}

void PlayerTrackingOperation::CompleteTutorialId(TutorialId tutorialId, bool followFlow) {
    CompleteTutorialId(int32_t(tutorialId), followFlow);
}

void PlayerTrackingOperation::CompleteTutorialId(int32_t tutorialId, bool followFlow) {
    if (tutorialId == int32_t(TutorialId::INTRODUCE_LOOTING_AFTER_LOSE)) return;  // may come again
    const engine::List<int32_t> completed = CompletedTutorials(tutorialId, false);
    // A repeated completion ends here, so no second message goes out.
    if (completed.contains(tutorialId)) return;
    // Added before publishing, so that a handler asking for this tutorial already finds it
    // completed.
    completed.add(tutorialId);
    WorldMessenger::Publish(TutorialScope{}, CompleteTutorialMessage{TutorialId(tutorialId), followFlow});
}

bool PlayerTrackingOperation::IsCompletedSoftTutorialId(TutorialSoftId softTutorialId) const {
    return _generalData->CompletedSoftTutorialIds.contains(int32_t(softTutorialId));
}

// Adds and publishes on each call without looking first; CheckAndCompleteSoftTutorial is the way
// to do it only once.
void PlayerTrackingOperation::CompleteSoftTutorialId(TutorialSoftId softTutorialId) {
    _generalData->CompletedSoftTutorialIds.add(int32_t(softTutorialId));
    WorldMessenger::Publish(TutorialScope{}, CompleteSoftTutorialMessage{softTutorialId});
}

bool PlayerTrackingOperation::CheckAndCompleteSoftTutorial(TutorialSoftId softTutorialId) {
    if (IsCompletedSoftTutorialId(softTutorialId)) return false;
    CompleteSoftTutorialId(softTutorialId);
    return true;
}

}  // namespace Runtime
