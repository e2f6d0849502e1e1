/*
 * Fills a sheet from the selected PVP player's data: level, stage, a character preview, cards of
 * worn costumes and the bonuses these add up to. The worn costumes are first turned into
 * PlayerCostumeData, the form that the rarity lookup and the cards take. Preview and cards share
 * one list with at most one costume per type, while the bonuses are summed over the whole worn
 * list. A player at stage 0 gets the mask instead, and nothing else is filled.
 */
#include "app/ui/BaseSheet.h"
#include "characters/preview/FigurePreviews.h"
#include "characters/ui/CharacterStatInfoControl.h"
#include "characters/ui/CostumeWindow.h"
#include "characters/ui/EquipmentShowProfitData.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "data/documents/ResourceRecords.h"
#include "pvp/ui/ArenaWindow.h"

namespace Runtime {
namespace {

Ref<PlayerCostumeData> AsOwnedCostume(const PVPPlayerCostumeData& worn) {
    const Ref<PlayerCostumeData> costume = SampleCostume(worn.Id, worn.Level);
    costume->Stars = worn.Stars;
    // Zero keeps the rarity that SampleCostume gave; another value replaces it.
    if (worn.RarityType != 0) costume->RarityType = RarityType(worn.RarityType);
    return costume;
}

std::map<Gameplay::StatType, float> BonusesOfWorn(const engine::List<PVPPlayerCostumeData>& costumes) {
    std::map<Gameplay::StatType, float> bonuses;
    for (const PVPPlayerCostumeData& costume : costumes) {
        // A stat missing from the map starts at 0, so += also works for its first costume. The
        // rarity's profit and any buff of type AllProfitMultiplier end up in the same sum.
        bonuses[Gameplay::StatType::AllProfitMultiplier] +=
            RarityRowOf(*AsOwnedCostume(costume)).GetBuffProfit(costume.Level);
        for (const StatBuffItem& buff : CostumeRow(costume.Id).buffs) bonuses[buff.statType] += buff.statBuffValue;
    }
    return bonuses;
}

/// The first of each type.
std::vector<Ref<PlayerCostumeData>> CardsOfWorn(const engine::List<PVPPlayerCostumeData>& costumes) {
    std::vector<Ref<PlayerCostumeData>> cards;
    for (const CostumeType type :
         {CostumeType::LeftTool, CostumeType::RightTool, CostumeType::Hat, CostumeType::Cloth}) {
        // The thousands of an id give its type: 3002 / 1000 is 3. Cards follow the order of types
        // above, not that of the worn list, and a type that isn't worn is skipped.
        const auto worn = std::ranges::find(costumes, int(type), [](const auto& costume) { return costume.Id / 1000; });
        if (worn != costumes.end()) cards.push_back(AsOwnedCostume(*worn));
    }
    return cards;
}

/// A profile's chef: how far it has come, what it wears, and what that brings.
struct PVPArenaPlayerInfoTycoonInfoSheet : BaseSheet<PVPArenaPlayerInfoModalData> {
    Ref<CharacterPreview> _preview;
    Ref<Text> _levelText, _stageText, _totalProfitText;
    Ref<Object> _noDataMask, _noBonusNotice;
    Ref<ControlContainer> _statsContainer, _gearContainer;

    Task<> BaseInitialize(Ref<PVPArenaPlayerInfoModalData> data) override {
        co_await StopOnClose();
        const Ref<PVPPlayer> player = data->selectedPVPPlayer;
        _noDataMask->setActive(player->Stage == 0);
        if (player->Stage == 0) co_return;
        _levelText->setText(LevelText(player->PlayerLevel));
        // Stage 12034 reads "12-34", and 12005 reads "12-5", as the remainder isn't padded.
        _stageText->setText(formatText("{0}-{1}", player->Stage / 1000, player->Stage % 1000));

        const std::vector<Ref<PlayerCostumeData>> cards = CardsOfWorn(player->Costumes);
        std::vector<int32_t> wornIds;
        for (const auto& card : cards) wornIds.push_back(card->CostumeId);
        // Started without waiting, so a slow preview doesn't hold up the cards and bonuses.
        run(_preview->ShowCharacter(player->PlayerAvatarId, wornIds, Life()));
        for (const auto& card : cards) {
            const Args args{make<EquipmentShowProfitData>(card, nullptr, true)};
            co_await _gearContainer->show({ControlIds::EQUIPMENT_SHOW_PROFIT}, args);
        }

        auto bonuses = BonusesOfWorn(player->Costumes);
        _totalProfitText->setText(BonusText(bonuses[Gameplay::StatType::AllProfitMultiplier]));
        // The lambda refers to the local map, which lives on because ShowAll is awaited here. It
        // inserts 0 for a stat that no costume raises.
        co_await CharacterStatInfoControl::ShowAll(_statsContainer,
                                                   [&](Gameplay::StatType stat) { return bonuses[stat]; });
        // Right only after the wait above, once the container holds its rows.
        _noBonusNotice->setActive(_statsContainer->count() == 0);
    }

    FIELDS_AND_BASE(PVPArenaPlayerInfoTycoonInfoSheet, BaseSheet, _preview, _levelText, _stageText, _totalProfitText,
                    _noDataMask, _noBonusNotice, _statsContainer, _gearContainer)
};
COMPONENT(PVPArenaPlayerInfoTycoonInfoSheet);

}  // namespace
}  // namespace Runtime
