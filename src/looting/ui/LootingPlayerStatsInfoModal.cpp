/*
 * Lists a fighter's stats, each in an item that already knows which stat it stands for. The window
 * picks the best attribute and the best resistance, then gives every item its value and whether it
 * is one of those two. It works only on the stats passed in, so it can show any fighter.
 */
#include "core/types/LootingStatExtensions.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {
namespace {

/// One stat's total; a tap explains the stat.
struct LootingPlayerStatsInfoItem : engine::Component {
    // Set in the layout through the field list and not by the window, so the order of the items is
    // free.
    Looting::StatType _statType{};
    Ref<Text> _statNameText, _statValueText;
    Ref<Image> _statIcon;
    Ref<Object> _isTopGameObject;
    Ref<Button> _infoButton;
    LoadedIcon _icon;

    void UpdateUI(float value, bool isTop) {
        UIExtensions::SetClickListener(_infoButton, [this] {
            ConfirmActionModal::Tell(Words(LocalizeKeys::GetLootingStatDescription(_statType)));
        });
        _icon.Show(_statIcon, UISpriteKeys::GetLootingStatIcon(_statType), destroyToken());
        _statNameText->setText(StatList::Name(_statType));
        // In single precision, where 0.29 comes to 29.
        const float percent = std::floor(value * 100.f);
        _statValueText->setText(CharacterLootingStatTypeExtensions::IsPercentValue(_statType)
                                    ? formatText("{0}%", percent)
                                    : StatList::WholeText(value));
        _isTopGameObject->setActive(isTop);
    }

    FIELDS(LootingPlayerStatsInfoItem, _statType, _statNameText, _statValueText, _statIcon, _isTopGameObject,
           _infoButton)
};
COMPONENT(LootingPlayerStatsInfoItem);

/// All stats of a fighter: the hero, a boss or a rival.
struct LootingPlayerStatsInfoModal : BaseModal<LootingPlayerStatsInfoModalData> {
    std::vector<Ref<LootingPlayerStatsInfoItem>> _items;
    Ref<BestStatsPanel> _highlightAttributePanel;
    Ref<Button> _closeButton;

    Task<> BaseInitialize(Ref<LootingPlayerStatsInfoModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        const LootingStats& stats = data->playerStatsDictionary;
        // Found once for the whole list, so that at most these two kinds of stat are marked as
        // top.
        const Looting::StatType attribute = StatList::BestAttribute(stats),
                                resistance = StatList::BestResistance(stats);
        for (const auto& item : _items)
            item->UpdateUI(CharacterLootingConstant::GetStat(stats, item->_statType),
                           item->_statType == attribute || item->_statType == resistance);
        _highlightAttributePanel->Show(stats);
        co_return;
    }

    FIELDS_AND_BASE(LootingPlayerStatsInfoModal, BaseModal, _items, _highlightAttributePanel, _closeButton)
};
COMPONENT(LootingPlayerStatsInfoModal);

}  // namespace
}  // namespace Runtime
