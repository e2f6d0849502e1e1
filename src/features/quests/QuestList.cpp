/*
 * Lists the quests of a book as rows that can be claimed, sorted by their state. Show wraps the
 * claim, subscribes to the two quest messages and loads the rows; a progress message redraws only
 * the matching cells, while a claim state message builds all rows anew from a fresh book. A cell
 * reads its row's live record whenever it draws, and hands a claim back through the row to the
 * function that Show wrapped. The time until which taps rest is kept in the list and copied into
 * the rows, since these don't outlive a reload.
 */
#include "features/quests/QuestList.h"

#include "core/ids/AssetKeys.h"
#include "core/messages/QuestMessages.h"
#include "core/types/TypeExtensions.h"
#include "engine/controls/Slider.h"
#include "engine/frame/FrameLoop.h"
#include "engine/reflect/FieldLists.h"
#include "features/quests/RewardWindow.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

// Counted from each claim, in seconds of the unscaled frame clock.
constexpr double SECONDS_OF_REST = 0.3;

/// One quest: its sentence, progress and reward, and one thing to do. It fills those optional parts that its markup
/// has.
class CommonQuestItemControl : public BaseCell<QuestRow> {
public:
    // IsAlive comes first, because Quest() reads through _data.
    bool Shows(QuestType type, int targetId) const {
        return IsAlive() && Quest().questType == type && Quest().questTargetId == targetId;
    }

    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    void UpdateUI() {
        if (!IsAlive()) return;
        const auto [value, required] = Progress();
        // Progress beyond the goal is cut off: 7 of 5 reads "5/5".
        const BigInt shown = std::min(value, required);
        // Only the text is divided. A play time of 120 out of 600 reads "2/10", while the slider
        // below gets 120 / 600 = 0.2.
        const int unit = _showsMinutes && Quest().questType == QuestType::PlayTime ? 60 : 1;
        _currentProgressText->setText((shown / unit).toString() + "/" + (required / unit).toString());
        // A quest that requires nothing shows a full bar, which also avoids a division by zero.
        _slider->setValue(required > 0 ? float(shown.toDouble() / required.toDouble()) : 1);
        if (_currentCompletedText) ShowRepeats();

        const bool isClaimed = _data->book.IsClaimed(Quest().GetSavedId(0));
        _claimed->setActive(isClaimed);
        _notClaimed->setActive(!isClaimed);
        const bool isReached = _data->book.CanClaim(Quest());
        _ready->setActive(isReached);
        // The two claim buttons exclude each other: claimByAds picks which one a reached quest
        // shows. Both lead to OnClaim.
        _claimButton->object().setActive(isReached && !_data->claimByAds);
        _claimAdsButton->object().setActive(isReached && _data->claimByAds);
        _goToButton->object().setActive(!isReached);
    }

    static void describe(engine::Fields<CommonQuestItemControl>& f) {
        FIELD_LIST(CommonQuestItemControl, _descriptionText, _currentProgressText, _slider, _claimButton,
                   _claimAdsButton, _goToButton, _claimed, _notClaimed, _ready, _isShort, _usesCustomKey, _showsMinutes,
                   _showsLevels)
        OPTIONAL_LIST(CommonQuestItemControl, _resourceItemControl, _rewardContainer, _icon, _currentCompletedText)
    }

private:
    const QuestConfigItem& Quest() const { return _data->questConfigItem; }
    const BigInt& Required() const { return Quest().DefaultLevel().questRequireNumberBigInt; }

    // Both sides are on the unscaled clock, so a changed time scale neither stretches nor shortens
    // the rest.
    bool IsResting() const { return engine::frameTime().unscaledTime < _data->restsUntil; }

    // _data has to be set first, for the description, the icon and UpdateUI all read it. The click
    // listeners look it up only when tapped, and so act on the row that the cell holds by then.
    // The rewards use the parameter instead, which stays the same if the cell is filled again
    // during a wait.
    Task<> Fill(Ref<QuestRow> data) override {
        _data = data;
        _descriptionText->setText(Description());
        UIExtensions::SetClickListener(_claimButton, [this] { OnClaim(); });
        UIExtensions::SetClickListener(_claimAdsButton, [this] { OnClaim(); });
        UIExtensions::SetClickListener(_goToButton, [this] {
            if (!IsResting()) DataUtils::TriggerGoToQuest(Quest().questType, Quest().questTargetId, Required(), true);
        });
        if (_icon) _loadedIcon.Replace({_icon}, IconAddress(), Life());
        UpdateUI();
        if (_rewardContainer) co_await ResourceItemControl::ShowAll(_rewardContainer, data->rewards, "quest-reward");
        if (_resourceItemControl && !data->rewards.empty())
            co_await RewardWindow::ShowReward(_resourceItemControl, data->rewards.front());
    }

    std::string Description() const {
        const QuestConfigItem& quest = Quest();
        if (_isShort) return DataUtils::GetQuestShortDescription(quest.questType, quest.questTargetId, Required());
        return DataUtils::GetQuestDescription(quest.questType, quest.questTargetId, Required(), FoodType::None,
                                              _usesCustomKey ? quest.questCustomDescriptionKey : "");
    }

    std::string IconAddress() const {
        const QuestType type = Quest().questType;
        // For these two types the target id names an event offer, whose own icon is used.
        if (type == QuestType::PassTierOneEventOffer || type == QuestType::PassTierTwoEventOffer)
            return UISpriteKeys::GetEventOfferIcon(Quest().questTargetId);
        return UISpriteKeys::GetSpriteQuest(type, Quest().questTargetId);
    }

    /// What the player has, and what is asked for.
    std::pair<BigInt, BigInt> Progress() const {
        const QuestConfigItem& quest = Quest();
        const PlayerQuestData& record = *_data->playerQuestData;
        const bool countsLevels = _showsLevels && QuestExtensions::IsShouldDisplayProgressByTarget(quest.questType);
        // Both numbers must count the same thing: where levels are shown, the goal is the target
        // id and not the required number of the first level.
        const BigInt required = countsLevels ? BigInt(quest.questTargetId) : Required();
        // Also without the progress: of what it counts nothing may be left.
        const bool isReached =
            record.QuestStateType == QuestStateType::CanClaim || record.QuestStateType == QuestStateType::Claimed;
        if (isReached) return {required, required};
        if (!countsLevels) return {record.CurrentValue, required};
        return {DataUtils::GetQuestProgressSpecialForDisplay(quest.questType, quest.questTargetId, record), required};
    }

    void ShowRepeats() {
        // The counter of repeats is only of use for a quest that can be claimed more than once.
        _currentCompletedText->object().setActive(Quest().questMaxClaimed > 1);
        const std::string count = formatText("{0}/{1}", _data->playerQuestData->MaxClaimed, Quest().questMaxClaimed);
        _currentCompletedText->setText(formatText(Words("completed_with_value"), count));
    }

    void OnClaim() {
        const Ref<QuestRow> row = _data;  // the claim sorts the list, which fills this cell anew
        // The state is asked again, as it may have changed since the button was drawn. During the
        // rest only claims by ad are refused; a plain claim of the next quest goes through.
        if (!IsAlive() || (row->claimByAds && IsResting()) || !row->book.CanClaim(row->questConfigItem)) return;
        // Rewards fly from the first reward's control, or from the cell itself if its markup has
        // none.
        const Object& from = _resourceItemControl ? _resourceItemControl->object() : object();
        row->claimAction(row->questConfigItem, from.position());
    }

    Ref<Text> _descriptionText, _currentProgressText, _currentCompletedText;
    Ref<engine::Slider> _slider;
    Ref<Button> _claimButton, _claimAdsButton, _goToButton;
    Ref<Object> _claimed, _notClaimed, _ready;
    Ref<ResourceItemControl> _resourceItemControl;  ///< the first reward
    Ref<ControlContainer> _rewardContainer;         ///< all of them
    Ref<Image> _icon;                               ///< of the quest's type
    bool _isShort = false, _usesCustomKey = false;  ///< the sentence
    bool _showsMinutes = true;                      ///< of time played
    bool _showsLevels = false;                      ///< a quest for level 5 reads "3/5" in place of "0/1"
    Ref<QuestRow> _data;
    LoadedIcon _loadedIcon;
};
COMPONENT(CommonQuestItemControl);

}  // namespace

// Members are set in the order of their declaration, on which this list relies: the record is
// looked up before questBook is moved away, and the id and rewards are read from questConfigItem
// because quest is already moved from.
QuestRow::QuestRow(int index, QuestConfigItem quest, QuestBook questBook, Claim claim)
    : CellData(index),
      questConfigItem(std::move(quest)),
      playerQuestData(questBook.Find(questConfigItem.questId)),
      book(std::move(questBook)),
      claimAction(std::move(claim)),
      rewards(questConfigItem.DefaultLevel().rewards) {}

COMPONENT(QuestList);

void QuestList::describe(engine::Fields<QuestList>& f){FIELD_LIST(QuestList, _scroller)}

Task<> QuestList::Show(Listing listing) {
    BeginLife();
    // The rest is set before the claim runs, since the claim can cause a reload whose rows copy
    // _restsUntil. A claim at 10.0 makes them rest until 10.3.
    listing.claim = [this, claim = listing.claim](const QuestConfigItem& quest, engine::vec3 place) {
        _restsUntil = engine::frameTime().unscaledTime + SECONDS_OF_REST;
        claim(quest, place);
    };
    // Progress changes no order here, so redrawing the cells is enough.
    Listen<UpdateQuestProgressMessage>(QuestScope{}, [this](const UpdateQuestProgressMessage& message) {
        Redraw(message.QuestType, message.QuestTargetId);
    });
    // The listing is copied into the handler, which outlives this call. The copy holds the wrapped
    // claim, so rows of later loads start a rest too.
    Listen<UpdateQuestClaimStateMessage>(listing.book().Group(), [this, listing] {
        run(LoadItemAsync(listing));
        if (listing.changed) listing.changed();
    });
    _scroller->Clear();
    return LoadItemAsync(listing);
}

Task<> QuestList::LoadItemAsync(const Listing& listing) {
    const QuestBook book = listing.book();
    Rows rows;
    // The index is the quest's place in the listing. Quests without a record are left out, so
    // indices may have gaps, and after sorting they don't tell the place on screen.
    for (size_t i = 0; i < listing.quests.size(); ++i)
        if (book.Find(listing.quests[i].questId))
            rows.push_back(make<QuestRow>(int(i), listing.quests[i], book, listing.claim));
    // New rows start with no rest, so one that a claim has just begun must be carried over.
    for (const Ref<QuestRow>& row : rows) row->restsUntil = _restsUntil;
    if (listing.adjust) listing.adjust(rows);
    // Sorts by the numeric order of the states. Being stable, it keeps the listing's order, or the
    // one that adjust made, among quests of the same state.
    std::ranges::stable_sort(rows, {}, [](const Ref<QuestRow>& row) { return row->playerQuestData->QuestStateType; });
    return _scroller->Generate(listing.cell, {rows.begin(), rows.end()});
}

void QuestList::Redraw(QuestType type, int targetId) {
    // Rows without a cell need nothing: they are drawn from the live record once they become
    // visible.
    for (const BaseUnlimitedScroller::Cell& cell : _scroller->CurrentCells())
        if (const auto row = cell.go->get<CommonQuestItemControl>(); row->Shows(type, targetId)) row->UpdateUI();
}

}  // namespace Runtime
