#pragma once
#include "engine/controls/InputField.h"
#include "engine/debug/DebugPanel.h"
#include "engine/debug/DeveloperScene.h"
#include "support/FeatureTest.h"

namespace Runtime {

/// Stands before a fixture of the game, which must be launched as a developers' build.
struct AsDeveloper {
    std::optional<engine::Installed<engine::DeveloperBuild>> developer{std::in_place};
};

/// Adds the developers' tools to a fixture of the whole game, and hears the log, in which they answer.
template <class Fixture>
class WithTools : protected AsDeveloper, public Fixture {
protected:
    using Inputs = std::vector<std::pair<std::string, std::string>>;

    WithTools()
        : before_(engine::log::setSink([this](engine::log::Level level, std::string_view line) {
              if (level != engine::log::Level::Info) troubles += std::string(line) + "\n";
          })) {}
    ~WithTools() override {
        engine::log::setSink(before_);
        if (this->HasFailure()) std::cerr << troubles;
    }

    std::vector<engine::DebugPage> pages() {
        if (!engine::scene().find<engine::DebugPanel>(true)) {
            Get<engine::DeveloperScene>().toggle();
            this->step();
            this->fit.excuse("b__debug-scene");
        }
        std::vector<engine::DebugPage> all;
        for (const auto& group : engine::scene().findAll<engine::DebugGroup>(true))
            group->describePage(all.emplace_back());
        return all;
    }

    /// Fills inputs of a page and runs a command, as the panel does.
    void cheat(const std::string& title, const std::string& name, const Inputs& inputs = {}) {
        const std::vector<engine::DebugPage> all = pages();
        const auto page = std::ranges::find(all, title, &engine::DebugPage::title);
        ASSERT_NE(page, all.end()) << title;
        for (const auto& [label, value] : inputs) {
            const auto input = std::ranges::find(page->inputs, label, &engine::DebugPage::Input::label);
            ASSERT_NE(input, page->inputs.end()) << label;
            if (input->type->kind == engine::Kind::Text)
                input->type->setText(input->value, value);
            else
                engine::setInteger(value, *input->type, input->value);
        }
        const auto command = std::ranges::find(page->commands, name, &engine::DebugPage::Command::name);
        ASSERT_NE(command, page->commands.end()) << name;
        this->lastToast.clear();
        troubles.clear();
        command->call();
        this->run(0.2f);
    }

    void fill(const std::string& field, const std::string& words) {
        this->find(field)->template get<engine::InputField>()->setText(words);
    }
    bool logged(const std::string& words) const { return troubles.find(words) != std::string::npos; }

    std::string troubles;  ///< since the last command began

private:
    engine::log::Sink before_;
};

}  // namespace Runtime
