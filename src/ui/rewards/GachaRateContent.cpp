/*
 * Fills the view of a box's odds: its icon, one item per rarity and the bonuses.
 * GachaRateContent::Initialize matches the box's rates to the rarity items laid out in the
 * template and lets each matched item show its own row. The bonuses come last, joined from the
 * box's config and from running events.
 */
#include "ui/rewards/GachaRateContent.h"

#include "app/ui/Window.h"
#include "core/tables/characters/ChestConfig.h"
#include "data/operations/characters/BoxRolls.h"
#include "engine/reflect/FieldLists.h"
#include "ui/common/ItemFace.h"
#include "ui/common/RarityTypeExtensions.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/rewards/RewardWindowData.h"
#include "ui/rewards/storage/RateWords.h"

namespace Runtime {

/// One rarity of a box. The compact look has no estimate of profit.
struct CostumeGachaRateItemControl : engine::Component {
    RarityType _rarityType{};
    Ref<ItemFace> _face;
    Ref<Text> _rarityDescriptionText, _percentText, _introduceProfitText;
    Ref<Button> _infoButton;

    void Initialize(const ChestRateConfigItem& row) {
        // The row is copied into the listener, because a click can come long after the reference
        // passed in here has ended.
        UIExtensions::SetClickListener(_infoButton, [row] {
            OpenModal(ModalIds::COSTUME_SHOW_CASE, make<CostumeShowCaseModalData>(row.boxRarity, row.isBlueprint));
        });
        _face->Show(row.isBlueprint ? "unknown-blueprint" : "unknown-gear", row.boxRarity);
        _percentText->setText(RateText(row.rate));
        _rarityDescriptionText->setText(Description(row));
        // Everything below concerns the profit text alone, so the compact look is finished here.
        if (!_introduceProfitText) return;
        // Set in both cases, so an item that is filled again does not keep the estimate of an
        // earlier row.
        _introduceProfitText->object().setActive(row.showProfitEstimate);
        if (!row.showProfitEstimate) return;
        _introduceProfitText->setText(
            formatText(Words("introduce_profit_on_max_level"), InColor("marked", BestProfitText(row.boxRarity))));
    }

    // Blueprints are settled first, whatever their rate.
    static std::string Description(const ChestRateConfigItem& row) {
        const std::string colour = RarityTypeExtensions::GetRarityColorString(row.boxRarity);
        if (row.isBlueprint)
            return formatText(Words(LocalizeKeys::GetRarityBlueprintDescription(row.boxRarity)), colour);
        // A rate of exactly 1 means the rarity is certain, so the text tells how many items come
        // instead of naming the colour. At 0.25 or even 0.99 the gear text is used.
        if (row.rate != 1) return formatText(Words(LocalizeKeys::GetRarityGearDescription(row.boxRarity)), colour);
        return formatText(Words(LocalizeKeys::GetRarityItemsDescription(row.boxRarity)), row.itemNumber);
    }

    static void describe(engine::Fields<CostumeGachaRateItemControl>& f) {
        FIELD_LIST(CostumeGachaRateItemControl, _rarityType, _face, _rarityDescriptionText, _percentText, _infoButton)
        OPTIONAL_LIST(CostumeGachaRateItemControl, _introduceProfitText)
    }
};

COMPONENT(CostumeGachaRateItemControl);
COMPONENT(GachaRateContent);

void GachaRateContent::describe(engine::Fields<GachaRateContent>& f) {
    FIELD_LIST(GachaRateContent, _iconImage, _iconContainer, _bonusGo, _rarityItems, _bonusContainer);
}

Task<> GachaRateContent::Initialize(const ChestConfigItem& chest) {
    BeginLife();
    _iconContainer->setActive(false);  // starts its animation anew
    _iconContainer->setActive(true);
    const ResourceId box(ResourceType::GachaBox, uint16_t(chest.id));
    _icon.Replace({_iconImage}, ResourceInfo::Icon(box), Life());
    for (const auto& item : _rarityItems) {
        // Matched by rarity and not by place, so the order of the rates does not matter. With
        // items for three rarities and rates for two of them, the third item is hidden. If a
        // rarity had two rows, only the first would show.
        const auto rate = std::ranges::find(chest.rates, item->_rarityType, &ChestRateConfigItem::boxRarity);
        item->object().setActive(rate != chest.rates.end());
        if (rate != chest.rates.end()) item->Initialize(*rate);
    }
    // A copy, because the event bonuses are appended to it and the shared config must stay as it
    // is.
    ResourceRows bonuses = chest.bonusRewards;
    std::ranges::copy(BoxRolls::EventBonuses(box), std::back_inserter(bonuses));
    // Decided after the event bonuses are added, so a box without bonuses of its own still shows
    // the section during an event that grants some.
    _bonusGo->setActive(!bonuses.empty());
    return ResourceItemControl::ShowAll(_bonusContainer, bonuses);
}

}  // namespace Runtime
