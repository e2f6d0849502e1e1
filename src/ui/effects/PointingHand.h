#pragma once

namespace engine {
class Object;
}

namespace Runtime {

/// The one `<pointer/>` or hand that asks for a tap now; none while there is none.
const engine::Object* SeenHand();

}  // namespace Runtime
