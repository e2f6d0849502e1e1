#pragma once
#include "core/resources/ResourceData.h"

namespace Runtime {

/// The event currency that an ad brings.
struct EventGift {
    static double Buff();
    static ResourceData Of(int reward);
};

}  // namespace Runtime
