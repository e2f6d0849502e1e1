#pragma once
#include "engine/task/Task.h"
#include "engine/windows/Args.h"

namespace engine {
class Component;
class ControlView;
}  // namespace engine

namespace Runtime {

/// Reads what windows, tabs and cells are handed.
///
///     MemoryExtensions::BeginGet(args, this).Get(_data);
struct MemoryExtensions {
    class ObjectGetter {
    public:
        ObjectGetter(const engine::Args& memory, const engine::Component* reader) : _memory(memory), _reader(reader) {}

        /// Doesn't move on. "None" is handed out as such; something of another type, or nothing at all, is an error.
        template <class T>
        const ObjectGetter& Get(engine::Ref<T>& value) const {
            const engine::Ref<engine::Shared>& argument = _memory[_index];
            value = argument.as<T>();
            if (argument.raw() && !value.raw()) ThrowWrongType(*argument.raw(), typeid(T));
            return *this;
        }

    private:
        [[noreturn]] void ThrowWrongType(const engine::Shared& argument, const std::type_info& wanted) const;

        const engine::Args& _memory;
        const engine::Component* _reader;
        size_t _index = 0;
    };

    /// An error names the `reader`.
    static ObjectGetter BeginGet(const engine::Args& args, const engine::Component* reader = nullptr) {
        return ObjectGetter(args, reader);
    }
    /// Starts a control that stands in a window's own template.
    static engine::Task<> InitializeControl(engine::Ref<engine::ControlView> control, engine::Ref<engine::Shared> data);
};

}  // namespace Runtime
