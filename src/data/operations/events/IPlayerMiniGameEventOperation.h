#pragma once
#include "core/types/Events.h"
#include "core/types/Products.h"
#include "engine/base/Ref.h"

namespace Runtime {

/// What windows and lists know of any mini event.
class IPlayerMiniGameEventOperation {
public:
    virtual ~IPlayerMiniGameEventOperation() = default;

    virtual Runtime::EventId EventId() const = 0;
    virtual int DataId() const = 0;
    virtual int VisualId() const = 0;
    virtual bool PreviousSeasonClaimedRewards() const = 0;
    virtual bool IsCanShow() const = 0;
    virtual double GetRemainTimeToStart() const = 0;  ///< seconds
    virtual void BuyIAPProduct(IAPProductId productId) = 0;

    // Of this season. An event that has no packs sells none.
    virtual bool CanBoughtProductId(IAPProductId) const { return false; }
    virtual int GetProductBuyTimeLimit(IAPProductId) const { return 0; }
    virtual int GetCurrentBoughtTime(IAPProductId) const { return 0; }
};

}  // namespace Runtime
