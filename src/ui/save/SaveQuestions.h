#pragma once

namespace Runtime {

/// Gives loading and saving their windows. The launch calls it once the interface stands.
void ConnectSaveDialogs();

}  // namespace Runtime
