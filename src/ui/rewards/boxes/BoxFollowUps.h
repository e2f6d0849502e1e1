#pragma once
#include <functional>

namespace Runtime {

struct GachaPresentingModalData;

/// Ask when the window of a box opens, and call the answer when it has closed: it starts what follows such a box, if
/// anything does. That is the window of battle pets, the name editor, a flash sale or a lesson.
std::function<void()> FollowUpOf(const GachaPresentingModalData& box);

}  // namespace Runtime
