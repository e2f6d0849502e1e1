#pragma once
#include "core/types/Events.h"
#include "core/types/Products.h"
#include "engine/base/Ref.h"

namespace Runtime {

/// A world event. They are retired: the game starts none.
class PlayerWorldEventOperation : public engine::Shared {
public:
    virtual Runtime::EventId EventId() const { return Runtime::EventId::None; }
    virtual bool IsCanShow(bool /*ignoreStageCondition*/) const { return false; }
    virtual bool IsBoughtIAPPackage(IAPProductId) const { return false; }
};

}  // namespace Runtime
