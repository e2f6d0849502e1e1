/*
 * Draws a pass as rows of milestones with one slot for each track, and beside them a cover that
 * uncovers the bar as points come in. The rows share one TrackPass and ask it for points, tracks
 * and claims whenever they draw, so a refresh needs no new data. A claim goes from the slot's
 * button to the pass and then through the row's callback back to the list, which redraws its cells
 * and places cover and scroll anew. The heads above the tracks deal with the sale of a track and
 * refresh after a purchase.
 */
#include "features/quests/TrackList.h"

#include "core/messages/RowMessages.h"
#include "engine/reflect/FieldLists.h"
#include "features/quests/RewardWindow.h"
#include "shop/ui/StoreButton.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {

// The size is checked before the index is used, as a milestone may list fewer tracks than there
// are. A track without rewards can't be claimed.
bool TrackPass::CanClaim(Track track, const Milestone& milestone) const {
    return size_t(track) < milestone.rewards.size() && !milestone.rewards[size_t(track)].empty() &&
           milestone.required <= points() && hasTrack(track) && !isClaimed(track, milestone.id);
}

// Needs milestones that rise by required. Exactly enough points count as reached: with 10, 20 and
// 30 required, 20 points give 2.
size_t TrackPass::ReachedCount() const {
    return size_t(std::ranges::upper_bound(milestones, points(), {}, &Milestone::required) - milestones.begin());
}

// With 5 milestones, 3 of them reached and all claimed, this is 3, the next to reach. With all 5
// reached and claimed it is 4, so that the index stays in the list. An empty list gives 0.
size_t TrackPass::FocusIndex() const {
    const size_t reached = ReachedCount();
    for (size_t i = 0; i < reached; ++i)
        for (const Track track : {Track::Free, Track::Premium, Track::Elite})
            if (CanClaim(track, milestones[i])) return i;
    return reached == milestones.size() && reached > 0 ? reached - 1 : reached;
}

// ---- Rows

namespace {

struct TrackRowData : CellData {
    TrackRowData(int index, Ref<TrackPass> pass, std::function<void()> claimed)
        : CellData(index), pass(std::move(pass)), claimed(std::move(claimed)) {}
    Ref<TrackPass> pass;
    std::function<void()> claimed;
};

}  // namespace

/// What one track gives for one milestone.
struct TrackSlot : engine::Component {
    TrackPass::Track _track{};
    std::vector<Ref<ResourceItemControl>> _rewards;
    Ref<Button> _claimButton;
    Ref<Object> _claimed, _locked, _ready;

    FIELDS(TrackSlot, _track, _rewards, _claimButton, _claimed, _locked, _ready)
};
COMPONENT(TrackSlot);

class TrackRow : public BaseCell<TrackRowData> {
public:
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    void UpdateUI() {
        if (!IsAlive()) return;
        const TrackPass& pass = *_data->pass;
        const int reached = int(pass.ReachedCount());
        // With 3 reached, rows 0 to 2 are passed and row 2 is the last reached.
        _passed->setActive(_data->Index < reached);
        _lastReached->setActive(_data->Index + 1 == reached);
        for (const Ref<TrackSlot>& slot : _slots) {
            const bool canClaim = pass.CanClaim(slot->_track, Milestone());
            slot->_claimButton->object().setActive(canClaim);
            slot->_ready->setActive(canClaim);
            slot->_locked->setActive(!pass.hasTrack(slot->_track));
            slot->_claimed->setActive(pass.isClaimed(slot->_track, Milestone().id));
        }
    }

    FIELDS(TrackRow, _slots, _passed, _lastReached, _milestoneText)

private:
    // The index points into the full list of milestones, and so also holds for the final control,
    // whose row isn't in the scroller.
    const TrackPass::Milestone& Milestone() const { return _data->pass->milestones.at(size_t(_data->Index)); }

    Task<> Fill(Ref<TrackRowData> data) override {
        _data = data;
        _milestoneText->setText(Milestone().label);
        for (const Ref<TrackSlot>& slot : _slots) FillSlot(*slot);
        UpdateUI();
        return {};
    }

    void FillSlot(TrackSlot& slot) {
        const size_t track = size_t(slot._track);
        // A track that the milestone doesn't list is treated like one without rewards, and its
        // slot is hidden.
        const ResourceRows rewards = track < Milestone().rewards.size() ? Milestone().rewards[track] : ResourceRows();
        slot.object().setActive(!rewards.empty());
        // The markup sets the number of controls. With 3 controls and 2 rewards the third is
        // hidden, which matters when a cell is used again.
        for (size_t i = 0; i < slot._rewards.size(); ++i) {
            slot._rewards[i]->object().setActive(i < rewards.size());
            if (i < rewards.size()) run(RewardWindow::ShowReward(slot._rewards[i], rewards[i]));
        }
        UIExtensions::SetClickListener(slot._claimButton, [this, &slot] {
            // The held row also keeps the pass alive, and with it the milestone that is handed
            // over by reference.
            const Ref<TrackRowData> row = _data;  // the claim may scroll the list, which fills this cell anew
            row->pass->claim(slot._track, Milestone(), slot._rewards.front()->object().position());
            row->claimed();
        });
    }

    std::vector<Ref<TrackSlot>> _slots;
    Ref<Object> _passed, _lastReached;
    Ref<Text> _milestoneText;
    Ref<TrackRowData> _data;
};
COMPONENT(TrackRow);

// ---- The list

COMPONENT(TrackList);

void TrackList::describe(engine::Fields<TrackList>& f){FIELD_LIST(TrackList, _scroller, _rewardSlider, _magicValue)
                                                           OPTIONAL_LIST(TrackList, _finalItemControl)}

Task<> TrackList::Show(std::string cell, Ref<TrackPass> pass) {
    BeginLife();
    co_await StopOnClose();
    _pass = pass;
    std::vector<Ref<CellData>> rows;
    // Goes to every row, for one claim can change the focus and the look of others. The wrapper
    // keeps it from running once the window has closed.
    const auto claimed = IfStillOpen([this] { UpdateCurrentCellStates(); });
    for (size_t i = 0; i < pass->milestones.size(); ++i) rows.push_back(make<TrackRowData>(int(i), pass, claimed));
    // The last row is taken out only after the final control has received it, so the scroller gets
    // one row fewer than there are milestones.
    if (_finalItemControl && !rows.empty()) {
        co_await _finalItemControl->GenerateAsync(rows.back());
        rows.pop_back();
    }
    co_await _scroller->Generate(cell, rows);
    // The first placing has no animation, so the list opens in its present state; the second
    // corrects the scroll position.
    Place(true);
    co_await engine::delay(0.1f, Life());  // by then the window has its size
    Place(false);
}

void TrackList::UpdateCurrentCellStates() {
    if (!IsAlive() || !_scroller->Generated()) return;
    for (const BaseUnlimitedScroller::Cell& cell : _scroller->CurrentCells()) cell.go->get<TrackRow>()->UpdateUI();
    if (_finalItemControl) _finalItemControl->UpdateUI();
    Place(false);
}

void TrackList::Place(bool atOnce) {
    const size_t reached = _pass->ReachedCount(), count = _pass->milestones.size();
    _rewardSlider->object().setActive(reached < count);
    // The share still covered. With 5 milestones, 2 reached and a _magicValue of 0.5 it is 1 - 2 /
    // 4.5, about 0.56; with none reached it is 1.
    const float target = reached < count ? 1 - std::min(float(reached) / (float(count - 1) + _magicValue), 1.f) : 0;
    // Stopped in both cases, or a running tween would overwrite the value that is set at once.
    _rewardTween.kill();
    if (atOnce)
        ShowUnreached(target);
    else
        _rewardTween =
            engine::tween(this, &TrackList::Unreached, &TrackList::ShowUnreached, target, 0.5f).token(Life());
    _scroller->JumpTo(int(_pass->FocusIndex()));
}

// The cover's upper anchor is itself the stored share, so a new tween starts from where the last
// one stopped.
float TrackList::Unreached() const { return _rewardSlider->anchorMax.y; }
void TrackList::ShowUnreached(float share) { _rewardSlider->setAnchors({0, 0}, {1, share}); }

// ---- Heads

COMPONENT(TrackHead);

void TrackHead::describe(engine::Fields<TrackHead>& f) {
    FIELD_LIST(TrackHead, _active, _inactive)
    OPTIONAL_LIST(TrackHead, _buyButton)
}

void TrackHead::Sell(IAPProductId productId, std::function<void()> refresh) {
    // Copied here because the original is moved into the button below.
    _refresh = refresh;
    // Selling again replaces the subscription and doesn't add a second one.
    _bought.dispose();
    // Only notes the purchase; the refresh waits until onEnable.
    _bought += WorldMessenger::Subscribe<BoughtIAPMessage>(ShopScope{}, [this] { _isOutdated = true; });
    _buyButton->Sell(productId, {.refresh = std::move(refresh), .showsRewards = false});
}

void TrackHead::onEnable() {
    // The flag is cleared before the call, so several purchases lead to one refresh. It is set
    // only after Sell, so _refresh has been assigned by then.
    if (std::exchange(_isOutdated, false)) _refresh();
}

void TrackHead::ShowHeld(bool isHeld) {
    _active->setActive(isHeld);
    _inactive->setActive(!isHeld);
}

}  // namespace Runtime
