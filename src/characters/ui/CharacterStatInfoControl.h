#pragma once
#include "app/ui/BaseControl.h"
#include "core/types/Stats.h"

namespace engine {
class ControlContainer;
class Text;
}  // namespace engine

namespace Runtime {

struct CharacterStatInfoControlData : engine::Shared {
    CharacterStatInfoControlData(std::string description, float raise, bool isEmpty = false)
        : description(std::move(description)), raise(raise), isEmpty(isEmpty) {}

    std::string description;
    float raise;   ///< a fraction
    bool isEmpty;  ///< only fills a gap
};

/// A line that tells by how much a stat of the stalls is raised.
class CharacterStatInfoControl : public DataControl<CharacterStatInfoControlData> {
public:
    using Data = CharacterStatInfoControlData;

    /// Adds a line to a column, with the fraction in whole percent.
    static engine::Task<int> Show(engine::ControlContainer& container, Gameplay::StatType stat, float raise);
    /// One for each stat that is raised at all, but for the profit.
    static engine::Task<> ShowAll(engine::Ref<engine::ControlContainer> container,
                                  std::function<float(Gameplay::StatType)> raiseOf);

    static void describe(engine::Fields<CharacterStatInfoControl>& f);

private:
    engine::Task<> BaseInitialize(engine::Ref<Data> data) override;

    engine::Ref<engine::Text> _nameText, _valueText;
    engine::Ref<engine::Object> _emptyMarker, _filledRow;
};

}  // namespace Runtime
