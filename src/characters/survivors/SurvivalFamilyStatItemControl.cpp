/*
 * Fills a cell with the name, icon and two values of one buff. Show packs the arguments into the
 * cell's data, and BaseInitialize chooses name and icon by which kind of buff the variant holds.
 * The values are written apart from that, in UpdateUI, so that UpdateAll can move existing cells
 * to another level without building them anew.
 */
#include "characters/survivors/SurvivalFamilyStatItemControl.h"

#include "app/ui/Window.h"
#include "core/ids/AssetKeys.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/StatList.h"

namespace Runtime {

COMPONENT(SurvivalFamilyStatItemControl);

void SurvivalFamilyStatItemControl::describe(engine::Fields<SurvivalFamilyStatItemControl>& f) {
    f.base<BaseControl>();
    FIELD_LIST(SurvivalFamilyStatItemControl, _statNameText, _statValueText, _nextLevelStatValueText,
               _battleStatIconImage, _tycoonIcon)
}

Task<int> SurvivalFamilyStatItemControl::Show(ControlContainer& container, int level, Data::Buff buff,
                                              bool isFromFamily) {
    return container.show({ControlIds::SURVIVAL_FAMILY_STAT_ITEM, false}, Args{make<Data>(level, buff, isFromFamily)});
}

void SurvivalFamilyStatItemControl::UpdateAll(ControlContainer& container, int level) {
    // Only the level is handed on, since each cell keeps its own buff.
    for (const auto& cell : container.object().findAllBelow<SurvivalFamilyStatItemControl>(true)) cell->UpdateUI(level);
}

Task<> SurvivalFamilyStatItemControl::BaseInitialize(Ref<Data> data) {
    _data = data;
    const auto* battle = std::get_if<BuffBattleStatByStepConfigItem>(&data->buff);
    // Just one of the two icons is on, and both are set each time.
    _battleStatIconImage->object().setActive(battle != nullptr);
    _tycoonIcon->setActive(!battle);
    if (battle) {
        _statNameText->setText(StatList::Name(battle->battleBuffStatType));
        _icon.Replace({_battleStatIconImage}, UISpriteKeys::GetLootingStatIcon(battle->battleBuffStatType), Life());
    } else {
        const Gameplay::StatType stat = std::get<BuffTycoonStatByStepConfigItem>(data->buff).tycoonBuffStatType;
        _statNameText->setText(Words(LocalizeKeys::GetStatDescription(stat)));
    }
    UpdateUI(data->level);
    co_return;
}

void SurvivalFamilyStatItemControl::UpdateUI(int level) {
    // UpdateAll may reach a cell that has no data yet; BaseInitialize writes its values later.
    if (!_data) return;
    _statValueText->setText("+" + ValueText(level));
    _nextLevelStatValueText->setText("+" + ValueText(level + 1));
}

std::string SurvivalFamilyStatItemControl::ValueText(int level) const {
    // Both kinds of buff offer GetBuffValue, so one generic lambda serves them. Only a battle buff
    // that isn't from a family is then written in the manner of its stat; the others are
    // percentages.
    const float value = std::visit([level](const auto& buff) { return buff.GetBuffValue(level); }, _data->buff);
    const auto* battle = std::get_if<BuffBattleStatByStepConfigItem>(&_data->buff);
    return battle && !_data->isFromFamily ? StatList::ValueText(battle->battleBuffStatType, value)
                                          : StatList::PercentText(value);
}

}  // namespace Runtime
