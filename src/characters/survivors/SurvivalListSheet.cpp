/*
 * Lists the collectable survivors under three filters, with the counts and the stat totals.
 * LoadItemAsync makes a row for each survivor, counts them, filters and sorts, hands the rows to
 * the scroller and jumps to the one that matters. A chosen filter or a new survivor runs all of
 * this again, while an updated survivor redraws only its own cell and the totals.
 */
#include "characters/survivors/SurvivorFace.h"
#include "characters/survivors/SurvivorWindow.h"
#include "core/ids/AssetKeys.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/reflect/AtLeast.h"
#include "engine/ui/Rect.h"
#include "looting/ui/StatList.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/Showing.h"

namespace Runtime {
namespace {

// A toggle's index is cast straight to this type, so the order here must be that of the toggles in
// _filters.
enum class SurvivalListFilterType { All, Owned, UnOwned };

// filterLevel is read once, when the row is made, and serves counting, filtering and sorting. The
// cell asks for the current level itself, so it can show a newer one until the list is loaded
// again.
struct SurvivalCharacterItemControlData : CellData {
    explicit SurvivalCharacterItemControlData(const CharacterConfigItem& configItem)
        : CellData(-1), configItem(configItem), filterLevel(SurvivorLevel(configItem.characterId)) {}
    CharacterConfigItem configItem;
    int filterLevel;
};

struct SurvivalCharacterItemControl : BaseCell<SurvivalCharacterItemControlData> {
    Ref<SurvivorFace> _survivorFace;
    Ref<Text> _levelText;
    Ref<Object> _lockedLook, _inUseLook;

    Task<> Fill(Ref<SurvivalCharacterItemControlData> data) override {
        const int id = data->configItem.characterId;
        // The id is part of the name, as in CHARACTER_ITEM_BUTTON_7, so a lesson can point at the
        // button of one survivor.
        Get<TutorialManager>().DefineButton(formatText("CHARACTER_ITEM_BUTTON_{0}", id),
                                            _survivorFace->ClickButton()->get<engine::Rect>());
        // The message reaches every cell that listens; each redraws only for its own id.
        Listen<UpdatedCharacterMessage>(CharacterScope{}, [this, id](const UpdatedCharacterMessage& message) {
            if (message.Id == id) UpdateUI(id);
        });
        UpdateUI(id);
        co_return;
    }

    void UpdateUI(int id) {
        const int level = SurvivorLevel(id);
        _survivorFace->Show(id, UISpriteKeys::GetLootingCharacterBigIcon(id), true);
        _levelText->setText(level > 0 ? LevelText(level) : WhereToFind(SurvivorRow(id)));
        _lockedLook->setActive(level == 0);
        _inUseLook->setActive(level > 0 && IsSkinInUse(id));
    }

    static std::string WhereToFind(const CharacterConfigItem& survivor) {
        // The order decides: an event survivor is announced as such even if a stage is set too. A
        // stage that the player has reached already is no longer a hint, so only one still ahead
        // is written, as in 2-5.
        if (survivor.eventId >= 1) return Words(LocalizeKeys::KEY_EVENT);
        if (!IsUnlockStageAhead(survivor)) return Words(LocalizeKeys::KEY_NOT_OWNED);
        return formatText("{0}-{1}", survivor.unlockWorldId, survivor.unlockStageId);
    }

    FIELDS(SurvivalCharacterItemControl, _survivorFace, _levelText, _lockedLook, _inUseLook)
};
COMPONENT(SurvivalCharacterItemControl);

/// All survivors that can be collected, and what those that are owned add to the hero.
struct SurvivalListSheet : BaseSheet<EmptySheetData> {
    using Row = Ref<SurvivalCharacterItemControlData>;

    engine::AtLeast<3, Ref<CharacterTabToggle>> _filters;  ///< by SurvivalListFilterType
    Ref<Text> _ownedText, _unOwnedText, _hpStatTotalText, _attackStatTotalText;
    Ref<BaseUnlimitedScroller> _unlimitedScroller;

    SurvivalListFilterType _filterType{};

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        Listen<AddNewCharacterMessage>(CharacterScope{}, [this] { run(LoadItemAsync()); });
        Listen<UpdatedCharacterMessage>(CharacterScope{}, [this] { UpdateStatsTotal(); });
        UpdateStatsTotal();
        // The choice is stored before loading, so a reload caused by a new survivor stays on the
        // same filter.
        const auto filter = [this](int index) {
            _filterType = SurvivalListFilterType(index);
            return LoadItemAsync();
        };
        co_await CharacterTabToggle::InitAll(_filters, int(SurvivalListFilterType::All), filter, Life());
    }

    Task<> LoadItemAsync() {
        co_await Newest();
        std::vector<Row> rows;
        for (const CharacterConfigItem& survivor : Get<DataConfigManager>().GetData<CharacterConfig>()->items)
            if (survivor.canCollect) rows.push_back(make<SurvivalCharacterItemControlData>(survivor));
        // Has to come before FilterAndSort, which erases rows; the counts are for the whole
        // collection under each filter.
        ShowCounts(rows);
        FilterAndSort(rows);
        co_await ShowRows(*_unlimitedScroller, ControlIds::SURVIVAL_ITEM, rows);

        // The lesson points at the first survivor; a dot leads to who can rise, often far down.
        const bool isTaught = Get<TutorialManager>().IsShowing();
        const auto isSought = [isTaught](const Row& row) {
            const int id = row->configItem.characterId;
            return isTaught ? id == 1 : Survivors().CanLevelUpCharacter(id);
        };
        // Searches the rows as filtered and sorted, so it finds the topmost match on display.
        // Without a match, or with no rows, the list goes to its start.
        const auto sought = std::ranges::find_if(rows, isSought);
        _unlimitedScroller->JumpTo(sought != rows.end() ? (*sought)->Index : 0);
        // Sent last, when the rows are handed over and the jump is made.
        if (isTaught) WorldMessenger::Publish(UIScope{}, SurvivorCharacterSheetReadyMessage{});
    }

    void ShowCounts(const std::vector<Row>& all) {
        // With 12 of 40 owned, the texts carry (12/40) and (28).
        const int total = int(all.size());
        const int owned = int(std::ranges::count_if(all, [](const Row& row) { return row->filterLevel > 0; }));
        _ownedText->setText(formatText("{0}({1}/{2})", Words(LocalizeKeys::KEY_OWNED), owned, total));
        _unOwnedText->setText(formatText("{0}({1})", Words(LocalizeKeys::KEY_NOT_OWNED), total - owned));
    }

    void FilterAndSort(std::vector<Row>& rows) const {
        if (_filterType == SurvivalListFilterType::All) {
            // The sort is ascending, so the rank is negated to bring the highest to the top. Equal
            // ranks go by world, then stage; the id comes last and settles what is still equal,
            // since this sort doesn't keep the earlier order of equals.
            std::ranges::sort(rows, {}, [](const Row& row) {
                const CharacterConfigItem& item = row->configItem;
                return std::tuple(-CollectionRank(item.rarityType, row->filterLevel > 0), item.WorldToCompareId(),
                                  item.unlockStageId, item.characterId);
            });
            return;
        }
        const bool wantsOwned = _filterType == SurvivalListFilterType::Owned;
        std::erase_if(rows, [=](const Row& row) { return (row->filterLevel > 0) != wantsOwned; });
        // What is left is all owned or all not owned, so rarity alone leads, from the lowest value
        // up. Owned survivors therefore stand the other way round than under All.
        std::ranges::sort(rows, {}, [](const Row& row) {
            return std::pair(row->configItem.rarityType, row->configItem.characterId);
        });
    }

    void UpdateStatsTotal() {
        // The sums come from the looting operation and not from the rows, so the filter has no
        // influence on them.
        const PlayerLootingOperation& looting = *Get<SaveLoadManager>().PlayerLootingOperation;
        _hpStatTotalText->setText("+" +
                                  StatList::WholeText(looting.GetStatBuffFromCharacters(Looting::StatType::Health)));
        _attackStatTotalText->setText(
            "+" + StatList::WholeText(looting.GetStatBuffFromCharacters(Looting::StatType::Attack)));
    }

    FIELDS_AND_BASE(SurvivalListSheet, BaseSheet, _filters, _ownedText, _unOwnedText, _hpStatTotalText,
                    _attackStatTotalText, _unlimitedScroller)
};
COMPONENT(SurvivalListSheet);

}  // namespace
}  // namespace Runtime
