#pragma once
#include "engine/task/Task.h"
#include "engine/windows/Args.h"

namespace engine {
class ControlView;
}

namespace Runtime {

/// Reads what windows, tabs and cells are handed.
///
///     MemoryExtensions::BeginGet(args).Get(_data);
struct MemoryExtensions {
    class ObjectGetter {
    public:
        explicit ObjectGetter(const engine::Args& memory) : _memory(memory) {}

        /// Doesn't move on. "None" is handed out as such; something of another type, or nothing at all, is an error.
        template <class T>
        const ObjectGetter& Get(engine::Ref<T>& value) const {
            const engine::Ref<engine::Shared>& argument = _memory[_index];
            value = argument.as<T>();
            if (argument.raw() && !value.raw()) ThrowWrongType(*argument.raw(), typeid(T));
            return *this;
        }

    private:
        [[noreturn]] static void ThrowWrongType(const engine::Shared& argument, const std::type_info& wanted);

        const engine::Args& _memory;
        size_t _index = 0;
    };

    static ObjectGetter BeginGet(const engine::Args& args) { return ObjectGetter(args); }
    /// Starts a control that stands in a window's own template.
    static engine::Task<> InitializeControl(engine::Ref<engine::ControlView> control, engine::Ref<engine::Shared> data);
};

}  // namespace Runtime
