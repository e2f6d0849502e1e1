#include "ui/rewards/GachaRateContent.h"

#include "app/ui/Window.h"
#include "core/tables/characters/ChestConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/util/FieldLists.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "engine/number/Round.h"
#include "ui/common/ItemFace.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {

/// One rarity of a box. The compact look has no estimate of profit.
struct CostumeGachaRateItemControl : engine::Component {
    RarityType _rarityType{};
    Ref<ItemFace> _face;
    Ref<Text> _rarityDescriptionText, _percentText, _introduceProfitText;
    Ref<Button> _infoButton;

    void Initialize(const ChestRateConfigItem& row) {
        UIExtensions::SetClickListener(_infoButton, [row] {
            OpenModal(ModalIds::COSTUME_SHOW_CASE, make<CostumeShowCaseModalData>(row.boxRarity, row.isBlueprint));
        });
        _face->Show(row.isBlueprint ? "blueprint-sheet" : "unknown-gear", row.boxRarity);
        _percentText->setText(formatText("{0}%", engine::roundEven(row.rate * 100, 3)));
        _rarityDescriptionText->setText(Description(row));
        if (!_introduceProfitText) return;
        _introduceProfitText->object().setActive(row.showProfitEstimate);
        if (!row.showProfitEstimate) return;
        const auto& rarity = Get<DataConfigManager>().GetData<CostumeRarityConfig>()->GetData(row.boxRarity, 0);
        const double percent = engine::roundEven(rarity.GetBuffProfit(rarity.maxLevel) * 100, 0);
        _introduceProfitText->setText(
            formatText(Words("introduce_profit_on_max_level"), InColor("#78A72E", formatText("{0}%", percent))));
    }

    static std::string Description(const ChestRateConfigItem& row) {
        if (row.isBlueprint) return Words(LocalizeKeys::GetRarityBlueprintDescription(row.boxRarity));
        if (row.rate != 1) return Words(LocalizeKeys::GetRarityGearDescription(row.boxRarity));
        return formatText(Words(LocalizeKeys::GetRarityItemsDescription(row.boxRarity)), row.itemNumber);
    }

    static void describe(engine::Fields<CostumeGachaRateItemControl>& f) {
        FIELD_LIST(CostumeGachaRateItemControl, _rarityType, _face, _rarityDescriptionText, _percentText, _infoButton)
        OPTIONAL_LIST(CostumeGachaRateItemControl, _introduceProfitText)
    }
};

COMPONENT(CostumeGachaRateItemControl);
COMPONENT(GachaRateContent);

namespace {

/// Events that are open add their own.
ResourceRows BonusesOfBox(const ChestConfigItem& chest) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    ResourceRows rows = chest.bonusRewards;
    if (chest.bonusZombieHunt > 0 && player.PlayerZombieHuntEventOperation->CanAccess()) {
        rows.emplace_back(MoneyType::ZombieSerum, chest.bonusZombieHunt);
        if (ChestConfigItemExtentions::IsBossFightReward(chest)) rows.emplace_back(MoneyType::ZombieHuntTicket, 1);
    }
    if (chest.bonusTournamentPoint > 0 && player.PlayerIntervalTournamentEventOperation->CanAccess())
        rows.emplace_back(MoneyType::IntervalTournamentCoin, chest.bonusTournamentPoint);
    return rows;
}

}  // namespace

void GachaRateContent::describe(engine::Fields<GachaRateContent>& f){
    FIELD_LIST(GachaRateContent, _iconImage, _iconContainer, _bonusGo, _rarityItems, _bonusContainer)}

Task<> GachaRateContent::Initialize(const ChestConfigItem& chest) {
    BeginLife();
    _iconContainer->setActive(false);  // starts its animation anew
    _iconContainer->setActive(true);
    _icon.Replace({_iconImage}, ResourceInfo::Icon({ResourceType::GachaBox, uint16_t(chest.id)}), Life());
    for (const auto& item : _rarityItems) {
        const auto rate = std::ranges::find(chest.rates, item->_rarityType, &ChestRateConfigItem::boxRarity);
        item->object().setActive(rate != chest.rates.end());
        if (rate != chest.rates.end()) item->Initialize(*rate);
    }
    const ResourceRows bonuses = BonusesOfBox(chest);
    _bonusGo->setActive(!bonuses.empty());
    return ResourceItemControl::ShowAll(_bonusContainer, bonuses);
}

}  // namespace Runtime
