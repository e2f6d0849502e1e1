#include "core/Get.h"

namespace Runtime {

Singles::Singles() {
    ++run_;
}

}  // namespace Runtime
