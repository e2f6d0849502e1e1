/*
 * Counts the runs and keeps one instance for each type, made when it is first asked for.
 */
#include "core/Get.h"

namespace Runtime {

// The first run is 1 and so differs from the 0 in `Get`, which makes its first call look the
// instance up.
Singles::Singles() { ++run_; }

Singles::~Singles() = default;

engine::Shared& Singles::find(const std::type_info& type, engine::Ref<engine::Shared> (*make)()) {
    // A reference into the map, so the assignment below stores the instance. It stays valid even
    // if `make` asks for other singles and the map grows.
    engine::Ref<engine::Shared>& kept = all_[type];
    if (!kept.raw()) kept = make();
    return *kept.raw();
}

}  // namespace Runtime
