// What the games of the mini events share.
#pragma once
#include <string>
#include <vector>

#include "core/resources/ResourceData.h"
#include "engine/scene/Component.h"

namespace Runtime {

/// Lets what was granted fly to its counter, and never opens a window.
void FlyReward(const ResourceData& reward, const engine::vec3& from);
std::string CountToGoal(int count, int goal);  ///< "2/3", the count in red until it is there

/// Shows the one at this place, counted from 1, and hides the others.
void ShowOnlyNumber(const std::vector<engine::Ref<engine::Object>>& objects, int number);

/// A star for each piece of a set: `<set-stars/>`.
struct SetStars : engine::Component {
    std::vector<engine::Ref<engine::Object>> _lit;

    void Show(int pieces);

    FIELDS(SetStars, _lit)
};

}  // namespace Runtime
