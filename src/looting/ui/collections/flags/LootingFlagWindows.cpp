/*
 * Shows the player's flags in three windows: a list to choose, carry and raise from, one flag's
 * details with its sale, and a comparison of tiers. Level, rarity and stars are shared by the
 * flags, so each window reads a FlagProgress and turns its rows into texts through the ValuesOf
 * overloads; a flag id adds just the words, icon, model and own stat. Purchases go through
 * LootingUpgrades, which may refuse, and are saved on success. The list redraws itself from
 * messages rather than from the code that buys or equips.
 */
#include "characters/preview/ModelPreview.h"
#include "core/tables/looting/LootingFlagConfig.h"
#include "data/operations/looting/FlagProgress.h"
#include "data/operations/looting/LootingUpgrades.h"
#include "engine/reflect/AtLeast.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"
#include "looting/ui/collections/CollectionParts.h"
#include "looting/ui/collections/flags/LootingFlagModalData.h"
#include "ui/common/ItemFace.h"

namespace Runtime {
namespace {

using Looting::StatType;
using Resistance = float LootingRarityFlagConfigItem::*;
// A Resistance names a column of the rarity table, so one ValuesOf reads either the flag's own
// stat or the rest from the same row.
constexpr Resistance OWN_RESISTANCE = &LootingRarityFlagConfigItem::highlightStatValue;
constexpr Resistance OTHER_RESISTANCE = &LootingRarityFlagConfigItem::normalStatValue;
// Entry i fills _resistanceLines[i] in the two info windows, so a longer array needs a larger
// minimum than the 7 in their AtLeast.
constexpr std::array RESISTANCES{StatType::AntiStun,  StatType::AntiCombo, StatType::AntiSteal, StatType::AntiPoison,
                                 StatType::AntiDodge, StatType::AntiRegen, StatType::AntiCrit};

// StatType::None stands for a flag without a resistance of its own; callers hide the lines
// concerned instead of showing it.
StatType OwnStatOf(int flagId) { return LootTable<LootingFlagConfig>().GetData(flagId).OwnedBattleStatType(); }

// Past the last step there is no next row, so the current one stands in and a line with `withNext`
// repeats its present value. Without `withNext` the text is empty, which hides that part of the
// StatLine.
StatLine::Values ValuesOf(const FlagProgress& flags, Resistance value, bool withNext) {
    const LootingRarityFlagConfigItem& next = flags.HasNextStep() ? flags.nextStep : flags.step;
    return {StatList::PercentText(flags.step.*value), withNext ? StatList::PercentText(next.*value) : "",
            StatList::PercentText(flags.lastStep.*value)};
}

/// Of health or attack.
StatLine::Values ValuesOf(const FlagProgress& flags, StatType stat, bool withNext) {
    // Stats other than Health read the atk column, so pass just Health or Attack.
    const auto text = [stat](const auto& row) {
        return StatList::ValueText(stat, stat == StatType::Health ? row.hp : row.atk);
    };
    return {text(flags.Now()), withNext ? text(flags.Next()) : "", text(flags.Top())};
}

/// `<flag-words/>`: a flag's name, level, rarity and what it is best at.
struct LootingFlagWords : engine::Component {
    Ref<Text> _nameText, _levelText, _descriptionText, _highlightText;
    Ref<RarityTag> _rarityTag;
    Ref<Object> _highlightObject;

    void Show(int flagId, const FlagProgress& flags) {
        _nameText->setText(Words(LocalizeKeys::GetFlagName(flagId)));
        _descriptionText->setText(Words(LocalizeKeys::GetFlagDescription(flagId)));
        _levelText->setText(LevelText(flags.level, flags.step.GetMaxLevel()));
        _rarityTag->Show(flags.step.rarity, flags.step.star);
        const StatType own = OwnStatOf(flagId);
        _highlightObject->setActive(own != StatType::None);
        if (own != StatType::None) _highlightText->setText(StatList::Name(own));
    }

    FIELDS(LootingFlagWords, _nameText, _levelText, _descriptionText, _highlightText, _rarityTag, _highlightObject)
};
COMPONENT(LootingFlagWords);

struct LootingFlagControl : engine::Component {
    Ref<ItemFace> _face;
    Ref<CellMarks> _marks;

    // A null `owned` means the player lacks the flag: the cell is then locked and the other three
    // marks stay off, even if its id is the selected one. The face takes the shared rarity whether
    // the flag is owned or not.
    void UpdateGeneralUI(int flagId, bool isSelected) {
        _face->Show(UISpriteKeys::GetLootingFlagIcon(flagId), Loot().FlagRarity());
        const auto owned = Loot().GetLootingFlagData(flagId);
        _marks->Show(owned && isSelected, owned && flagId == Loot().EquippedFlagId(), !owned,
                     owned && owned == Loot().BetterFlag());
    }

    FIELDS(LootingFlagControl, _face, _marks)
};
COMPONENT(LootingFlagControl);

/// Every flag of the game. The chosen one can be carried, and all of them rise together.
struct LootingFlagModal : BaseModal<EmptyModalData> {
    Ref<ModelPreview> _preview;
    Ref<LootingFlagWords> _words;
    Ref<StatLine> _healthLine, _attackLine, _ownLine, _otherLine;
    std::vector<Ref<LootingFlagControl>> _flagControls;
    Ref<PriceButton> _levelUpButton, _rarityUpButton;
    Ref<CommonButton> _equipButton;
    Ref<Button> _infoButton, _tierBuffInfoButton, _closeBtn;
    Ref<Text> _warningText;
    Ref<Object> _betterMark;

    int selectedLootingFlagId = 1;

    // Cells follow the order of the config rows, not the ids: cell 0 shows the first row whatever
    // its id. `at` throws if the markup has more cells than the table has rows.
    static int FlagIdAt(size_t place) { return LootTable<LootingFlagConfig>()._items.at(place).id; }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        BindButtons();
        Listen<ChangeLootingFlagsNumberMessage>(LootingScope{}, [this] { UpdateCells(); });
        Listen<EquipFlagMessage>(LootingScope{}, [this] { UpdateCurrentItemUI(); });
        // A rarity rise changes the two resistance lines, a level rise health and attack, and just
        // that pair replays its appearance. The redraw comes first because it decides whether the
        // resistance lines are active.
        Listen<LevelUpFlagMessage>(LootingScope{}, [this](const LevelUpFlagMessage& message) {
            UpdateCurrentItemUI();
            for (const auto& line :
                 {message.IsRarity ? _ownLine : _healthLine, message.IsRarity ? _otherLine : _attackLine})
                if (line->object().active()) ShowAgain(line->object());
        });
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == MoneyType::GoldThread) UpdateButtonState(FlagProgress::OfPlayer());
        });
        // With nothing equipped the window starts on flag 1. The call comes last, as it does the
        // first full draw.
        Select(Loot().GetEquippedLootingFlagData() ? Loot().EquippedFlagId() : 1);
        co_return;
    }

    void BindButtons() {
        // The selected id is read at the tap, not while binding, so the window that opens is about
        // the flag chosen by then.
        const auto opens = [this](const Ref<Button>& button, const char* window) {
            UIExtensions::SetClickListener(
                button, [this, window] { OpenModal(window, make<LootingFlagModalData>(selectedLootingFlagId)); });
        };
        CloseOnTap(_closeBtn, *this);
        opens(_infoButton, ModalIds::LOOTING_FLAG_INFO);
        opens(_tierBuffInfoButton, ModalIds::LOOTING_FLAG_TIER_BUFF_INFO);
        _levelUpButton->OnCanPay([] { Raise(LootingUpgrade::FlagLevel, SoundIds::LEVEL_UP); });
        _rarityUpButton->OnCanPay([] { Raise(LootingUpgrade::FlagRarity, SoundIds::LEVEL_UP_BIG); });
        _equipButton->SetClickListener([this] {
            Loot().EquipLootingFlag(selectedLootingFlagId);
            Get<SaveLoadManager>().Save(false, false);
            PlaySfx(SoundIds::WEAPON_EQUIP);
        });
        for (size_t i = 0; i < _flagControls.size(); ++i)
            UIExtensions::SetClickListener(_flagControls[i]->get<Button>(),
                                           [this, i] { OnSelectFlagItem(FlagIdAt(i)); });
    }

    // A tap on a flag the player lacks opens its details, where it is sold, and leaves the
    // selection alone. A tap on the selected flag does nothing, so its model is not shown afresh.
    void OnSelectFlagItem(int flagId) {
        if (!Loot().HasLootingFlagData(flagId))
            OpenModal(ModalIds::LOOTING_FLAG_INFO, make<LootingFlagModalData>(flagId));
        else if (flagId != selectedLootingFlagId)
            Select(flagId);
    }

    // The id is stored first because the redraw reads it. The model is shown in its own task,
    // bound to the window's life, so the texts do not wait for it.
    void Select(int flagId) {
        selectedLootingFlagId = flagId;
        run(_preview->Show(PrefabKeys::GetFlag(flagId), Life()));
        UpdateCurrentItemUI();
    }

    void UpdateCells() {
        for (size_t i = 0; i < _flagControls.size(); ++i)
            _flagControls[i]->UpdateGeneralUI(FlagIdAt(i), FlagIdAt(i) == selectedLootingFlagId);
    }

    void UpdateCurrentItemUI() {
        const FlagProgress flags = FlagProgress::OfPlayer();
        _words->Show(selectedLootingFlagId, flags);
        // The next value appears on these lines while the level can rise, on the resistance lines
        // below while the rarity can.
        for (const auto& [line, stat] : {std::pair(_healthLine, StatType::Health), {_attackLine, StatType::Attack}})
            line->Show(stat, ValuesOf(flags, stat, flags.RisesInLevel()), StatList::Name(stat) + ":");
        const StatType own = OwnStatOf(selectedLootingFlagId);
        _ownLine->object().setActive(own != StatType::None);
        _otherLine->object().setActive(own != StatType::None);
        if (own != StatType::None) {
            _ownLine->Show(own, ValuesOf(flags, OWN_RESISTANCE, flags.RisesInRarity()), StatList::Name(own) + ":");
            _otherLine->Show(StatType::None, ValuesOf(flags, OTHER_RESISTANCE, flags.RisesInRarity()),
                             Words("other_stats") + ":");
        }
        _warningText->object().setActive(LootingUpgrades::WhyNot(LootingUpgrade::FlagRarity) == Refusal::NotReached);
        if (_warningText->object().active())
            _warningText->setText(UnlocksAtWorldText(flags.nextStep.unlockWorldRequired));
        UpdateCells();
        UpdateButtonState(flags);

        std::vector<MoneyType> lacking;
        if (!Payment::CanPay(flags.RarityPrice())) lacking.push_back(MoneyType::GoldThread);
        if (!Payment::CanPay(flags.LevelPrice())) lacking.push_back(MoneyType::Thread);
        OfferSale(lacking);
    }

    void UpdateButtonState(const FlagProgress& flags) {
        _levelUpButton->object().setActive(flags.RisesInLevel());
        _levelUpButton->SetPrice(flags.LevelPrice());
        _rarityUpButton->object().setActive(flags.RisesInRarity());
        _rarityUpButton->SetPrice(flags.RarityPrice());
        // The button is marked unavailable in one case out of four: the price can be paid but the
        // world is not reached. With too little currency it stays available, world or not.
        _rarityUpButton->SetAvailable(flags.IsWorldReached() || !Payment::CanPay(flags.RarityPrice()));
        _equipButton->SetInteractable(Loot().EquippedFlagId() != selectedLootingFlagId);
        const auto better = Loot().BetterFlag();
        _betterMark->setActive(better && better->Id == selectedLootingFlagId);
    }

    // A refusal ends it before the sound and the save, so neither follows an upgrade that did not
    // happen. The screen is left to the message listeners.
    static void Raise(LootingUpgrade upgrade, const char* sound) {
        if (LootingUpgrades::Buy(upgrade) != Refusal::None) return;
        PlaySfx(sound);
        Get<SaveLoadManager>().Save(false, false);
    }

    FIELDS_AND_BASE(LootingFlagModal, BaseModal, _preview, _words, _healthLine, _attackLine, _ownLine, _otherLine,
                    _flagControls, _levelUpButton, _rarityUpButton, _equipButton, _infoButton, _tierBuffInfoButton,
                    _closeBtn, _warningText, _betterMark)
};
COMPONENT(LootingFlagModal);

/// One flag with all that it gives. Sells it to a player who lacks it.
struct LootingFlagInfoModal : BaseModal<LootingFlagModalData> {
    Ref<ItemFace> _face;
    Ref<LootingFlagWords> _words;
    Ref<StatLine> _ownLine, _levelBuffLine, _healthLine, _attackLine;
    engine::AtLeast<7, Ref<StatLine>> _resistanceLines;
    Ref<Object> _unlockPanel;
    Ref<PriceButton> _unlockButton;
    Ref<Button> _closeBtn;

    // Words and stats are filled before the ownership check, so an owned flag shows them too and
    // then stops with the sale panel hidden.
    Task<> BaseInitialize(Ref<LootingFlagModalData> data) override {
        CloseOnTap(_closeBtn, *this);
        LoadInfo(data->flagId, FlagProgress::OfPlayer());
        const int id = data->flagId;
        const bool isForSale = !Loot().HasLootingFlagData(id);
        _unlockPanel->setActive(isForSale);
        if (!isForSale) co_return;
        _unlockButton->SetPrice(LootingUpgrades::FlagPrice());
        _unlockButton->OnCanPay([id] { OnClickUnlockButton(id); });
        // Bought here, or a pack brought it first.
        Listen<ChangeLootingFlagsNumberMessage>(LootingScope{}, [this, id] {
            // The listener ignores what the message holds and asks for ownership again, so getting
            // another flag leaves the window open.
            if (Loot().HasLootingFlagData(id)) CloseOnceOpen();
        });
    }

    void LoadInfo(int flagId, const FlagProgress& flags) {
        const StatType own = OwnStatOf(flagId);
        _face->Show(UISpriteKeys::GetLootingFlagIcon(flagId), flags.step.rarity, flags.step.star);
        _words->Show(flagId, flags);
        _ownLine->object().setActive(own != StatType::None);
        // Keeps the present and the highest value without a next one, and strips the percent sign
        // from the highest: "12%" and "30%" become "12%" and "30".
        const auto summary = [&](Resistance value) {
            StatLine::Values values = ValuesOf(flags, value, false);
            std::erase(values.most, '%');
            return values;
        };
        if (own != StatType::None) _ownLine->Show(own, summary(OWN_RESISTANCE), StatList::Name(own) + ":");
        _levelBuffLine->Show(StatType::None, summary(OTHER_RESISTANCE), Words("level_buff") + ":");
        _healthLine->Show(StatType::Health, ValuesOf(flags, StatType::Health, false));
        _attackLine->Show(StatType::Attack, ValuesOf(flags, StatType::Attack, false));
        // The flag's own stat takes the highlight column and the rest the normal one. For a flag
        // whose own stat is AntiSteal, i = 2 reads highlightStatValue and the other six read
        // normalStatValue; with None all seven read normalStatValue.
        for (size_t i = 0; i < RESISTANCES.size(); ++i)
            _resistanceLines[i]->Show(
                RESISTANCES[i], ValuesOf(flags, RESISTANCES[i] == own ? OWN_RESISTANCE : OTHER_RESISTANCE, false));
    }

    static void OnClickUnlockButton(int flagId) {
        if (LootingUpgrades::BuyFlag(flagId) != Refusal::None) return;
        PlaySfx(SoundIds::REWARD_CLAIM);
        Get<SaveLoadManager>().Save(false, false);
    }

    FIELDS_AND_BASE(LootingFlagInfoModal, BaseModal, _face, _words, _ownLine, _levelBuffLine, _healthLine, _attackLine,
                    _resistanceLines, _unlockPanel, _unlockButton, _closeBtn)
};
COMPONENT(LootingFlagInfoModal);

/// What the resistances are at this step of the flags, at the next and at the last.
struct LootingFlagTierBuffInfoModal : BaseModal<LootingFlagModalData> {
    Ref<Text> _tierLevelText, _currentTierText, _nextTierText;
    Ref<CountBar> _levelBar;
    Ref<Object> _tierContainer;
    Ref<StatLine> _ownLine;
    engine::AtLeast<7, Ref<StatLine>> _resistanceLines;
    Ref<Button> _closeBtn;

    Task<> BaseInitialize(Ref<LootingFlagModalData> data) override {
        const FlagProgress flags = FlagProgress::OfPlayer();
        CloseOnTap(_closeBtn, *this);
        _tierLevelText->setText(formatText(Words("level_with_value"), flags.step.id));
        _levelBar->Show(flags.level, flags.step.GetMaxLevel());
        // Even the flag's own resistance is listed here at the normal rate; its highlighted rate
        // has its own line below. At the last step the next value equals the present one.
        for (size_t i = 0; i < RESISTANCES.size(); ++i)
            _resistanceLines[i]->Show(RESISTANCES[i], ValuesOf(flags, OTHER_RESISTANCE, true));
        const StatType own = OwnStatOf(data->flagId);
        _tierContainer->setActive(own != StatType::None);
        if (own == StatType::None) co_return;
        // With step ids 4 and 5 the texts are "4" and "5"; at the last step both say max.
        _currentTierText->setText(flags.HasNextStep() ? std::to_string(flags.step.id) : Words("max"));
        _nextTierText->setText(flags.HasNextStep() ? std::to_string(flags.nextStep.id) : Words("max"));
        _ownLine->Show(own, ValuesOf(flags, OWN_RESISTANCE, true));
    }

    FIELDS_AND_BASE(LootingFlagTierBuffInfoModal, BaseModal, _tierLevelText, _currentTierText, _nextTierText, _levelBar,
                    _tierContainer, _ownLine, _resistanceLines, _closeBtn)
};
COMPONENT(LootingFlagTierBuffInfoModal);

}  // namespace
}  // namespace Runtime
