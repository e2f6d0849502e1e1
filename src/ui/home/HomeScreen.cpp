#include "ui/home/HomeScreen.h"

namespace Runtime {

COMPONENT(HomeScreen);

}  // namespace Runtime
