#include "ui/common/ToolTipContainer.h"

namespace Runtime {

COMPONENT(ToolTipContainer);

}  // namespace Runtime
