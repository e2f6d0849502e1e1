#pragma once
#include <functional>
#include <vector>

#include "engine/controls/Toggle.h"
#include "engine/task/Task.h"

namespace Runtime {

/// A tab of a window: `<tab/>`, in a row with a `ToggleGroup`.
///
///     const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
///     co_await CharacterTabToggle::InitAll(_toggles, 0, show, Life());
class CharacterTabToggle : public engine::Toggle {
public:
    /// Sets up a whole row, and ends when the page of the selected tab is shown.
    static engine::Task<> InitAll(std::vector<engine::Ref<CharacterTabToggle>> tabs, int selected,
                                  std::function<engine::Task<>(int index)> show, engine::Token whileOpen);
    /// `listener` hears every later change, and nobody else does.
    void Init(bool isOn, std::function<void(bool isOn)> listener);
    void Clean() { onValueChanged.removeAll(); }

    static void describe(engine::Fields<CharacterTabToggle>& f);
};

}  // namespace Runtime
