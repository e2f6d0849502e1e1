/*
 * Lists the families in a scroller, with a count of those started and a lock over the feature
 * until its stage is reached. Each cell shows a family's card, level and buffs, and offers the
 * reward of a level that is still to be claimed. A change to a family refreshes its cell through
 * the card and the count through the sheet's own listener, but doesn't sort the rows again. On
 * opening, the sheet scrolls to the family that the tutorial teaches or, outside a lesson, to the
 * first with a reward.
 */
#include "characters/survivors/families/FamilyCard.h"
#include "core/messages/RowMessages.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/ui/Rect.h"
#include "looting/ui/StatList.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

// The family whose buttons the tutorial can point at and to which the sheet scrolls during a
// lesson.
constexpr int TAUGHT_FAMILY_ID = 1;

struct SurvivalFamilyItemControlData : CellData {
    explicit SurvivalFamilyItemControlData(int familyId) : CellData(-1), familyId(familyId) {}
    int familyId;
};

struct SurvivalFamilyItemControl : BaseCell<SurvivalFamilyItemControlData> {
    Ref<FamilyCard> _card;
    Ref<Text> _levelText, _statBuffText, _rewardTitleText;
    Ref<Button> _infoButton, _claimRewardButton;
    Ref<Object> _cover, _canClaimRewardContainer;
    Ref<ControlContainer> _rewardContainer;

    int _id = 0;

    Task<> Fill(Ref<SurvivalFamilyItemControlData> data) override {
        _id = data->familyId;
        // The tutorial knows these buttons by fixed keys, so no cell but that of the taught family
        // may register them.
        if (_id == TAUGHT_FAMILY_ID) {
            TutorialManager& tutorial = Get<TutorialManager>();
            tutorial.DefineButton("CHARACTER_COLLECTION_CLAIM_REWARD_BUTTON_1",
                                  _claimRewardButton->get<engine::Rect>());
            tutorial.DefineButton("CHARACTER_COLLECTION_INFO_BUTTON_1", _infoButton->get<engine::Rect>());
        }
        UIExtensions::SetClickListener(_claimRewardButton, [this] { OnClaimReward(); });
        // The id is read from the cell at the tap, not captured, so the window opens for the
        // family that the cell holds then.
        UIExtensions::SetClickListener(_infoButton, [this] {
            OpenModal(ModalIds::SURVIVAL_FAMILY_INFO, make<SurvivalFamilyDetailModalData>(_id));
        });
        co_await _card->Show(_id, [this] { run(UpdateWhenFamilyUpdate()); });
        co_await UpdateWhenFamilyUpdate();
    }

    Task<> UpdateWhenFamilyUpdate() {
        co_await Newest();
        // Two different levels: the one that the family has reached, and the one whose reward can
        // be claimed now. The title and rewards below use the second; a value below 1 means that
        // nothing waits.
        const int level = FamilyLevel(_id), claimable = Survivors().LevelCanReceiveFamilyReward(_id);
        _levelText->setText(LevelText(level));
        _cover->setActive(level == 0);
        // A family not yet started shows the buffs of level 1, as a foretaste under its cover.
        _statBuffText->setText(BuffText(std::max(level, 1)));
        _canClaimRewardContainer->setActive(claimable > 0);
        // The container was just hidden, so its old title and rewards may stay as they are.
        if (claimable < 1) co_return;
        _rewardTitleText->setText(formatText(Words(LocalizeKeys::KEY_LEVEL_WITH_VALUE), claimable) + "-" +
                                  Words(LocalizeKeys::GetCharacterFamilyName(_id)));
        co_await ResourceItemControl::ShowAll(_rewardContainer, RewardsOf(claimable));
    }

    // Joins the battle buffs into one line, with a separator before each but the first: two buffs
    // read as "A+x  |B+y". Tycoon buffs aren't included here.
    std::string BuffText(int level) const {
        std::string text;
        for (const BuffBattleStatByStepConfigItem& buff : FamilyTable().GetFamily(_id).battleBuffs)
            text += formatText("{0}{1}+{2}", text.empty() ? "" : "  |", StatList::Name(buff.battleBuffStatType),
                               StatList::PercentText(buff.GetBuffValue(level)));
        return text;
    }

    // Used for both the list on display and the grant, so the player gets what was shown, the
    // tournament's coins included.
    ResourceRows RewardsOf(int level) const {
        return WithTournamentCoin(FamilyTable().GetLevelReward(FamilyTable().GetFamily(_id).rarityType, level),
                                  IntervalTournamentActivityType::ClaimSquadCollection);
    }

    void OnClaimReward() {
        // Asked again at the tap instead of kept from the last refresh, so a tap after the reward
        // is gone does nothing.
        const int level = Survivors().LevelCanReceiveFamilyReward(_id);
        if (level < 1) return;
        // Claimed before the grant. The level was saved in a local first, since the next question
        // about a claimable level may have another answer; RewardsOf takes it as an argument for
        // the same reason.
        Survivors().ClaimFamilyReward(_id, level);
        const ResourceRows granted = Get<SaveLoadManager>().PlayerResourceOperation->AddResources(
            RewardsOf(level), ResourceEarnSourceType::FamilyLevelUp, std::to_string(_id));
        DataUtils::DisplayRewards(granted, engine::vec3(0), {.shouldOpenPopup = true});
    }

    FIELDS(SurvivalFamilyItemControl, _card, _levelText, _statBuffText, _rewardTitleText, _infoButton,
           _claimRewardButton, _cover, _canClaimRewardContainer, _rewardContainer)
};
COMPONENT(SurvivalFamilyItemControl);

/// All families. Their order stays as it was when the page was opened.
struct SurvivalFamilySheet : BaseSheet<EmptySheetData> {
    using Row = Ref<SurvivalFamilyItemControlData>;

    Ref<Text> _survivalText, _requiredUnlockText;
    Ref<Object> _lockContainer;
    Ref<BaseUnlimitedScroller> _unlimitedScroller;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        Listen<UpdatedCharacterFamilyMessage>(CharacterScope{}, [this] { UpdateUI(); });
        ShowLock();
        UpdateUI();
        std::vector<Row> rows;
        for (const CharacterFamilyDetailConfigItem& family : FamilyTable().families)
            rows.push_back(make<SurvivalFamilyItemControlData>(family.familyId));
        // Highest rank first, by rarity and by whether the family has been started. Stable, so
        // equal ranks keep the order of the table.
        std::ranges::stable_sort(rows, std::greater(), [](const Row& row) {
            return CollectionRank(FamilyTable().GetFamily(row->familyId).rarityType, FamilyLevel(row->familyId) > 0);
        });
        co_await ShowRows(*_unlimitedScroller, ControlIds::SURVIVAL_FAMILY_ITEM, rows);

        // The lesson points at its family; a dot leads to one with a reward, often far down.
        const bool isTaught = Get<TutorialManager>().IsShowing();
        const auto isSought = [isTaught](const Row& row) {
            return isTaught ? row->familyId == TAUGHT_FAMILY_ID : Survivors().CanReceiveFamilyReward(row->familyId);
        };
        // Searches the sorted rows, so of several families with a reward the topmost is found. If
        // there is none, the list stays where it is.
        const auto sought = std::ranges::find_if(rows, isSought);
        // Follows ShowRows, because the scroller must hold the rows before it can jump to one.
        if (sought != rows.end()) _unlimitedScroller->JumpTo((*sought)->Index);
        // Sent after the jump, so that a lesson which waits for it finds its family already
        // scrolled to.
        if (isTaught) WorldMessenger::Publish(UIScope{}, SurvivorCharacterCollectionSheetReadyMessage{});
    }

    // Called once on opening. The required stage is written even when the lock is hidden, which
    // does no harm as the lock's state is set from the same feature.
    void ShowLock() {
        constexpr UnlockFeatureType FEATURE = UnlockFeatureType::SquadCollection;
        const UnlockFeatureConfigItem& row = Get<DataConfigManager>().GetData<UnlockFeatureConfig>()->GetData(FEATURE);
        _lockContainer->setActive(
            !Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(FEATURE));
        _requiredUnlockText->setText(
            formatText(Words(LocalizeKeys::UNLOCK_AT_WITH_VALUE), StageHint(row.unlockWorldId, row.unlockStageId)));
    }

    // A family counts as started from level 1: with 3 of 12 started, the title ends in "(3/12)".
    void UpdateUI() {
        const auto& families = FamilyTable().families;
        const auto started =
            std::ranges::count_if(families, [](const auto& row) { return FamilyLevel(row.familyId) > 0; });
        _survivalText->setText(formatText("{0} ({1}/{2})", Words(LocalizeKeys::KEY_CHARACTER_FAMILY_TITLE),
                                          int(started), int(families.size())));
    }

    FIELDS_AND_BASE(SurvivalFamilySheet, BaseSheet, _survivalText, _requiredUnlockText, _lockContainer,
                    _unlimitedScroller)
};
COMPONENT(SurvivalFamilySheet);

}  // namespace
}  // namespace Runtime
