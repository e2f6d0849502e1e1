#pragma once
#include "app/ui/WindowData.h"
#include "core/resources/ResourceData.h"

namespace Runtime {

/// The gems that a tapped zombie offers for an advertisement.
struct ZombieOfferGemModalData : IModalData {
    explicit ZombieOfferGemModalData(ResourceData reward) : reward(std::move(reward)) {}
    ResourceData reward;
};

}  // namespace Runtime
