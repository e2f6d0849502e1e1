#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// For an arrow between two things in a row: both turn round in languages that are read from the right.
class PointsForward : public Component {
public:
    FIELDS(PointsForward)
    void onEnable() override;
};

}  // namespace engine
