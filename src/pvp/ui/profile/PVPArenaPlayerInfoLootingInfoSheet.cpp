/*
 * Builds the page of a profile that shows the hero and its equipment. The heading comes first,
 * then the figure starts loading on its own while gear, skin sets, tactical items, zombies, pet
 * and flag are filled in from the profile. Slots ask the profile for their entry and get a default
 * one if there is none, which the controls then show as empty. The stats are summed once, for the
 * best stats, the full stats window and the main list, and that list is what the page waits for.
 */
#include "app/ui/BaseSheet.h"
#include "characters/preview/FigurePreviews.h"
#include "core/assets/PoolManager.h"
#include "core/ids/AssetKeys.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/util/TransformExtensions.h"
#include "data/operations/looting/LootingStatTotals.h"
#include "engine/graphics/Effects.h"
#include "looting/ui/LootingWindowData.h"
#include "looting/ui/StatList.h"
#include "looting/ui/collections/tactical/LootingTacticalEquipmentInUsedControl.h"
#include "looting/ui/collections/zombies/ZombieWindowData.h"
#include "looting/ui/gear/LootingEquippedEquipmentControl.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "pvp/ui/ArenaWindow.h"
#include "ui/common/resources/SimpleBattleItemModal.h"

namespace Runtime {
namespace {

/// What a pet or a flag adds by itself.
SimpleBattleItemModalData::Stats StatsAddedTo(const LootingStatTotals& withIt) {
    // Totals with nothing added serve as the baseline: a stat of 100 there and 130 with the pet is
    // listed as 30. A stat that the item doesn't change stays in the result as 0.
    const LootingStats bare = LootingStatTotals().Result();
    SimpleBattleItemModalData::Stats added;
    for (const auto& [type, value] : withIt.Result())
        added[type] = value - CharacterLootingConstant::GetStat(bare, type);
    return added;
}

/// The place of a profile's pet, flag or zombie. Empty, it takes no taps.
struct PVPArenaPlayerInfoEquippedControl : engine::Component {
    Ref<ItemFace> _face;
    Ref<Button> _clickButton;
    Ref<Image> _skillIcon;
    LoadedIcon _skill;

    // Callers leave on false, with face and tap handler untouched. The skill icon is hidden in
    // either case, and ShowZombie turns it on again.
    bool ShowIf(bool isFilled) {
        _clickButton->object().setActive(isFilled);
        _skillIcon->object().setActive(false);
        return isFilled;
    }

    void Explain(std::string name, const LootingStatTotals& withIt, RarityType rarity, int stars) {
        const auto data = make<SimpleBattleItemModalData>(std::move(name), StatsAddedTo(withIt), rarity, stars);
        UIExtensions::SetClickListener(_clickButton, [data] { OpenModal(ModalIds::SIMPLE_BATTLE_ITEM, data); });
    }

    void ShowPet(const PVPPlayerPetData& pet) {
        if (!ShowIf(pet.Id >= 1)) return;
        _face->Show(UISpriteKeys::GetLootingPetIcon(pet.Id), pet.RarityType, pet.Stars, std::to_string(pet.Level));
        LootingStatTotals totals;
        totals.AddPet(pet.RarityType, pet.Stars, pet.Level, pet.UnlockedStatsData);
        Explain(Words(LocalizeKeys::GetBattlePetName(pet.Id)), totals, pet.RarityType, pet.Stars);
    }

    void ShowFlag(const PVPPlayerFlagData& flag) {
        if (!ShowIf(flag.Id >= 1)) return;
        _face->Show(UISpriteKeys::GetLootingFlagIcon(flag.Id), flag.RarityType, flag.Stars);
        LootingStatTotals totals;
        totals.AddFlag(flag.Id, flag.RarityType, flag.Stars, flag.Level);
        Explain(Words(LocalizeKeys::GetFlagName(flag.Id)), totals, flag.RarityType, flag.Stars);
    }

    void ShowZombie(const PVPPlayerZombiePetData& zombie, engine::Token token) {
        // An empty slot arrives as a default entry with Id 0 and has to leave here, before its id
        // is looked up in the config.
        if (!ShowIf(zombie.Id != 0)) return;
        const auto& row = Get<DataConfigManager>().GetData<LootingZombieConfig>()->GetData(zombie.Id);
        _face->Show(UISpriteKeys::GetLootingZombiePetIcon(zombie.Id), row.rarity);
        _skillIcon->object().setActive(true);
        _skill.Replace({_skillIcon}, UISpriteKeys::GetZombieSkillIcon(row.skillIconName), token);
        // Copies the zombie, because the parameter refers to a temporary of
        // LoadCharacterEquipments that is gone by the time of a tap.
        UIExtensions::SetClickListener(_clickButton, [zombie] {
            GoToWindow(ModalIds::LOOTING_ZOMBIE_INFO, make<ZombieDetailModalData>(0, zombie.Id, zombie.Level, true));
        });
    }

    FIELDS(PVPArenaPlayerInfoEquippedControl, _face, _clickButton, _skillIcon)
};
COMPONENT(PVPArenaPlayerInfoEquippedControl);

/// The first entry that fits, else one of zeros.
template <class Entry, class Fits>
Entry FirstInProfile(const engine::List<Entry>& entries, Fits fits) {
    const auto found = std::ranges::find_if(entries, fits);
    return found == entries.end() ? Entry() : *found;
}

// Turns worn gear into the type that the equipment controls take; null stands for an empty slot.
Ref<PlayerLootingEquipmentData> AsOwnedGear(const PVPPlayerEquipmentData& worn) {
    if (worn.Id < 1) return nullptr;
    const auto gear = make<PlayerLootingEquipmentData>();
    // Ties the same fields of both types in one order, so a single assignment copies them all. A
    // field added here must exist under that name in both; one not listed, such as Slot, isn't
    // carried over.
    const auto parts = [](auto& g) {
        return std::tie(g.Id, g.Level, g.Hp, g.Atk, g.EffectStatsData, g.RarityType, g.Stars, g.TurnOffVisual);
    };
    parts(*gear) = parts(worn);
    return gear;
}

/// A profile's hero, with all that it fights with.
struct PVPArenaPlayerInfoLootingInfoSheet : BaseSheet<PVPArenaPlayerInfoModalData> {
    Ref<HeroPreview> _preview;
    Ref<PVPPlayerBlock> _player;
    Ref<Text> _rankText;
    Ref<BestStatsPanel> _bestStats;
    Ref<ControlContainer> _statsContainer;
    Ref<Button> _openStatsPanelButton;
    std::vector<Ref<LootingEquippedEquipmentControl>> _lootingEquippedEquipmentControls;
    std::vector<Ref<LootingTacticalEquipmentInUsedControl>> _tacticalControls;
    Ref<PVPArenaPlayerInfoEquippedControl> _petControl, _flagControl;
    std::vector<Ref<PVPArenaPlayerInfoEquippedControl>> _zombieControls;
    std::vector<Ref<LootingSkinSetTag>> _skinSetTags;
    Ref<Object> _noSetGameObject;
    Ref<engine::GradientFill> _fullSetGradientFilter;

    Task<> BaseInitialize(Ref<PVPArenaPlayerInfoModalData> data) override {
        const Ref<PVPPlayer> player = data->selectedPVPPlayer;
        // A profile from outside the arena is looked up by player id alone. Place 0 means that no
        // place is known, and it is shown as question marks.
        const int place = data->isFromNoArena ? Arena().GetPlayerCurrentRankOrder(player->PlayerId)
                                              : Arena().GetPlayerCurrentRank(player).rankOrder;
        _player->Show(*player, PlayerPVPArenaOperation::GetCombatPower(*data->localPVPPlayer));
        _rankText->setText(place == 0 ? "???" : formatText("#{0}", place));
        // Has to come after the block's Show, so that nothing written there replaces the dashes.
        if (place == 0) _player->_eloPointText->setText("---");
        run(LoadPlayerVisualAsync(player));
        LoadCharacterEquipments(*player);

        const LootingStats stats = PlayerPVPArenaOperation::GetPVPPlayerStatsDictionary(*player);
        _bestStats->Show(stats);
        // The handler keeps its own copy of the stats, as the local one ends with this call.
        UIExtensions::SetClickListener(_openStatsPanelButton, [stats] {
            OpenModal(ModalIds::LOOTING_PLAYER_STATS_INFO, make<LootingPlayerStatsInfoModalData>(stats));
        });
        co_await StatList::Show(_statsContainer, StatList::Main(stats, 1), ControlIds::SIMPLE_STAT_PANEL_ITEM);
    }

    // Loads the hero before the flag, since the flag is hung on the preview's turntable.
    Task<> LoadPlayerVisualAsync(Ref<PVPPlayer> player) {
        co_await StopOnClose();
        co_await _preview->ShowHero(HeroLook::OfProfile(*player), Life());
        if (player->Flag.Id < 1) co_return;
        const Ref<Object> flag = co_await Get<PoolManager>().Rent(PrefabKeys::GetFlag(player->Flag.Id), true, Life());
        // The turntable may be gone after the wait for the flag. The rented flag then goes back to
        // the pool, as nobody else here would return it.
        if (!_preview->Turntable()) co_return Get<PoolManager>().Return(flag);
        TransformExtensions::SetAnchorZero(*flag, *_preview->Turntable());
        // Offset and scale are local, so they are set once the flag has its anchor.
        flag->setLocalPosition({0.55f, 0, -0.55f});
        flag->setLocalScale(engine::vec3(0.9f));
        TransformExtensions::SetUpVisual(*flag, true);
    }

    void LoadCharacterEquipments(const PVPPlayer& player) {
        const std::vector<WornSkinSet> sets = PlayerPVPArenaOperation::GetCurrentSetsSkin(player.Equipments);
        LootingSkinSetTag::ShowAll(sets, _skinSetTags, *_noSetGameObject, _fullSetGradientFilter);
        for (const auto& slot : _lootingEquippedEquipmentControls) {
            // Gear is found by slot type, so the order of the controls doesn't matter. If nothing
            // fits, the default entry has Id 0, AsOwnedGear makes null of it, and the slot is
            // initialised empty.
            const auto isHere = [&](const auto& gear) { return gear.Slot == slot->SlotTypeIndex(); };
            slot->Initialize(AsOwnedGear(FirstInProfile(player.Equipments, isHere)), false);
            slot->UpdateVisualSet(sets);
        }
        for (int i = 0; i < std::ssize(_tacticalControls); ++i) {
            // The control's position is the slot number. Items that are owned but not equipped are
            // passed over: if an unequipped and an equipped one both have slot 1, control 1 shows
            // the equipped one.
            const auto item = FirstInProfile(player.TacticalEquipments,
                                             [i](const auto& it) { return it.IsEquipped && it.Slot == i; });
            _tacticalControls[i]->ShowInfoOnly(item.Id, item.Level);
        }
        for (int i = 0; i < std::ssize(_zombieControls); ++i)
            _zombieControls[i]->ShowZombie(
                FirstInProfile(player.ZombiePets, [i](const auto& zombie) { return zombie.SlotId == i; }), Life());
        _petControl->ShowPet(player.Pet);
        _flagControl->ShowFlag(player.Flag);
    }

    FIELDS_AND_BASE(PVPArenaPlayerInfoLootingInfoSheet, BaseSheet, _preview, _player, _rankText, _bestStats,
                    _statsContainer, _openStatsPanelButton, _lootingEquippedEquipmentControls, _tacticalControls,
                    _petControl, _flagControl, _zombieControls, _skinSetTags, _noSetGameObject, _fullSetGradientFilter)
};
COMPONENT(PVPArenaPlayerInfoLootingInfoSheet);

}  // namespace
}  // namespace Runtime
