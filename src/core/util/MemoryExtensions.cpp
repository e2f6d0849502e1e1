/*
 * Holds the parts of argument passing that need the full engine types: the error for a wrong type,
 * and the start of an embedded control.
 */
#include "core/util/MemoryExtensions.h"

#include "engine/base/TypeName.h"
#include "engine/scene/Object.h"
#include "engine/windows/View.h"

namespace Runtime {

void MemoryExtensions::ObjectGetter::ThrowWrongType(const engine::Shared& argument,
                                                    const std::type_info& wanted) const {
    // Without a reader the message simply starts at "was handed".
    const std::string who = _reader ? _reader->object().name() + " " : "";
    throw std::invalid_argument(who + "was handed " + engine::shortTypeName(typeid(argument)) + ", expected " +
                                engine::shortTypeName(wanted));
}

engine::Task<> MemoryExtensions::InitializeControl(engine::Ref<engine::ControlView> control,
                                                   engine::Ref<engine::Shared> data) {
    // The data becomes the one entry of the argument list, where ObjectGetter reads it at index 0.
    return control->Initialize({data});
}

}  // namespace Runtime
