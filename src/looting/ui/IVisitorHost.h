#pragma once
#include "engine/base/Ref.h"
#include "engine/task/Task.h"

namespace engine {
class Rect;
}

namespace Runtime {

/// The looting window covers the home screen and shows its visitors meanwhile. The home screen takes them back.
class IVisitorHost {
public:
    virtual ~IVisitorHost() = default;
    virtual engine::Task<> MoveAdsOfferToVisual(engine::Ref<engine::Rect> adsOfferVisual,
                                                engine::Ref<engine::Rect> investorVisual) = 0;
};

}  // namespace Runtime
