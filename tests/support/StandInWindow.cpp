/*
 * Registers a template made of a Rect and this modal under an id of the caller's choice, so that
 * opening the id gives a window that merely keeps its data.
 */
#include "support/StandInWindow.h"

#include "engine/base/The.h"
#include "engine/templates/Templates.h"

namespace Runtime {

COMPONENT(StandInWindow);

void StandInWindow::define(const std::string& id, const std::string& settings) {
    // `settings` is inserted as it stands, so it must be well-formed attribute text.
    engine::the<engine::Templates>().define(id, "<template><Rect/><StandInWindow " + settings + "/></template>");
}

engine::Task<> StandInWindow::BaseInitialize(engine::Ref<IModalData> given) {
    data = std::move(given);
    return {};
}

}  // namespace Runtime
