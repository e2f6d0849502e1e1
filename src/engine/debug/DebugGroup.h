#pragma once
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {

/// What a group shows on its page of the debug panel.
class DebugPage {
public:
    enum Reading { Once, EveryFrame };  ///< of an input's value while the page is shown

    struct Input {
        std::string label;
        const TypeInfo* type;
        void* value;
        Reading reading;
    };
    struct Command {
        std::string name;
        std::function<void()> call;
    };

    /// A whole number, a text, a flag or an ENUM; it must live as long as the group.
    template <class T>
        requires(std::is_integral_v<T> || NamedEnum<T> || std::is_same_v<T, std::string>)
    void input(std::string label, T& value, Reading reading = Once) {
        inputs.push_back({std::move(label), &typeInfo<T>(), &value, reading});
    }
    /// One that answers a task goes on by itself. Failures go to the log.
    template <class Call>
    void command(std::string name, Call call) {
        if constexpr (std::is_void_v<std::invoke_result_t<Call>>)
            commands.push_back({std::move(name), std::move(call)});
        else
            commands.push_back({std::move(name), [call] { run(call); }});
    }

    std::string title;
    std::vector<Input> inputs;
    std::vector<Command> commands;
};

/// Every running one, wherever it stands in the scene, is a page of the debug panel.
///
///     void describePage(DebugPage& page) override {
///         page.title = "Resource";
///         page.input("Value", _value, DebugPage::EveryFrame);
///         page.command("AddMoney", [this] { AddMoney(); });
///     }
class DebugGroup : public Component {
public:
    virtual void describePage(DebugPage& page) = 0;
};

}  // namespace engine
