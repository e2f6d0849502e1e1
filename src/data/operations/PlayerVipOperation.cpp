/*
 * Gives access to the player's VIP level, which is kept in the segment document.
 */
#include "data/operations/PlayerVipOperation.h"

#include "data/documents/PlayerSegmentData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"

namespace Runtime {

// Takes over the Refs and reads nothing yet, so `data` must be set by the time the level is asked
// for.
PlayerVipOperation::PlayerVipOperation(engine::Ref<PlayerSegmentData> data,
                                       engine::Ref<PlayerResourceOperation> resourceOperation,
                                       engine::Ref<PlayerTrackingOperation> trackingOperation)
    : _data(std::move(data)),
      _resourceOperation(std::move(resourceOperation)),
      _trackingOperation(std::move(trackingOperation)) {}

// Returns the stored level as it is, without working it out anew.
int PlayerVipOperation::GetCurrentVipLevel() const { return _data->CurrentVipLevel; }

}  // namespace Runtime
