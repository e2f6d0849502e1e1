/*
 * Builds lines that pair a stat's description with its raise. ShowAll asks the caller's function
 * for the raise of each listed stat and passes those worth showing to Show, which packs text and
 * number into a Data and has the container make the control. BaseInitialize then copies that Data
 * into the widgets.
 */
#include "characters/ui/CharacterStatInfoControl.h"

#include "characters/ui/CostumeWindow.h"
#include "engine/reflect/FieldLists.h"

namespace Runtime {

COMPONENT(CharacterStatInfoControl);

void CharacterStatInfoControl::describe(engine::Fields<CharacterStatInfoControl>& f) {
    f.base<BaseControl>();
    FIELD_LIST(CharacterStatInfoControl, _nameText, _valueText, _emptyMarker, _filledRow)
}

Task<int> CharacterStatInfoControl::Show(ControlContainer& container, Gameplay::StatType stat, float raise) {
    const Args args{make<Data>(Words(LocalizeKeys::GetStatDescription(stat)), raise)};
    return container.show({ControlIds::CHARACTER_STAT_ITEM, false}, args);
}

Task<> CharacterStatInfoControl::ShowAll(Ref<ControlContainer> container,
                                         std::function<float(Gameplay::StatType)> raiseOf) {
    using enum Gameplay::StatType;
    // Lines are requested in this order. AllProfitMultiplier isn't among them:
    // CharacterStatInfoModal shows it in a text of its own.
    static constexpr Gameplay::StatType LISTED[] = {MoveSpeed,
                                                    ProduceFoodTime,
                                                    InstantFoodRate,
                                                    PerfectFoodRate,
                                                    DoubleFoodRate,
                                                    DivineFoodRate,
                                                    GreedyCustomerRate,
                                                    GoldenCustomerRate,
                                                    AnotherOrderRate,
                                                    PerfectFoodProfitMultiplier,
                                                    DivineFoodProfitMultiplier,
                                                    AllMoveSpeedMultiplier,
                                                    AllProduceFoodTime,
                                                    AllInstantFoodRate,
                                                    AllPerfectFoodRate,
                                                    AllDoubleFoodRate,
                                                    AllDivineFoodRate};
    // The limit is half a percent: a raise of 0.004 gets no line, 0.08 does, and zero or a fall is
    // left out too. Each line is awaited before the next is begun; container and function are
    // taken by value so that they last through the waits.
    for (const Gameplay::StatType stat : LISTED)
        if (raiseOf(stat) > 0.005f) co_await Show(*container, stat, raiseOf(stat));
}

Task<> CharacterStatInfoControl::BaseInitialize(Ref<Data> data) {
    _nameText->setText(data->description);
    _valueText->setText(BonusText(data->raise));
    // Exactly one of these two objects is active. Show leaves isEmpty at false, so its lines get
    // the filled row.
    _emptyMarker->setActive(data->isEmpty);
    _filledRow->setActive(!data->isEmpty);
    co_return;
}

}  // namespace Runtime
