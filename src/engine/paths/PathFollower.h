#pragma once
#include "engine/paths/CurvePath.h"

namespace engine {

/// Moves its object along a path while it is enabled.
class PathFollower : public Component {
public:
    Ref<CurvePath> path;
    float speed = 1;      ///< world units a second
    float delay = 0;      ///< seconds before it sets off
    float turnSpeed = 5;  ///< how quickly it turns towards the path's direction
    PathEnd end = PathEnd::Loop;
    std::vector<Ref<Object>> turned;  ///< turns these instead of its object

    /// Sets off anew, after the delay, from the point of the path that is nearest to where the object stands.
    void UpdateCurrentState(float rotateSpeed);

    void onUpdate() override;
    static void describe(Fields<PathFollower>& f);

private:
    void turn(Object& object) const;

    float travelled_ = 0;
    float waited_ = 0;
};

}  // namespace engine
