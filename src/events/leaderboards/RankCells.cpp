/*
 * Turns an event's ranking into rows on screen. A RankView filters the ranking through ListedRows,
 * wraps what is left in data objects that each carry a copy of the view, and hands them to a
 * scroller or to a single pinned cell. The cell's Fill then draws a member or a threshold from
 * that data. Player, PlayerIndex and ShowIn share the one filter, so an index found by one fits
 * the list shown by another.
 */
#include "events/leaderboards/RankCells.h"

#include "app/ui/Window.h"
#include "core/ids/AssetKeys.h"
#include "data/operations/pvp/PVPProfiles.h"
#include "engine/reflect/FieldLists.h"
#include "ui/common/PVPArenaRankItemControl.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// A threshold says nothing once all its places are taken by more, nor does one that is open to all.
std::vector<RankRow> ListedRows(const RankRows& rows) {
    // Relies on the order of the rows, since each threshold is compared with the last member
    // before it. After a member at place 5, a threshold for 1-3 is dropped (5 < 3 fails) and one
    // for 4-10 stays (5 < 10). An open range has a lowest rank below 1, so it never passes.
    std::vector<RankRow> listed;
    int lastPlace = 0;
    if (rows)
        for (const RankRow& row : rows) {
            if (!row->IsConfig) lastPlace = row->RankOrder;
            if (!row->IsConfig || lastPlace < row->Threshold.thresholdLowestRank) listed.push_back(row);
        }
    return listed;
}

}  // namespace

RankRow RankView::Player() const {
    for (const RankRow& row : ListedRows(rows))
        if (row->IsPlayer) return row;
    return nullptr;
}

int RankView::PlayerIndex() const {
    // Counts in the filtered list, because dropped thresholds would otherwise shift the index away
    // from the cell that ShowIn made.
    const std::vector<RankRow> listed = ListedRows(rows);
    const auto found = std::ranges::find_if(listed, [](const RankRow& row) { return row->IsPlayer; });
    return found == listed.end() ? 0 : int(found - listed.begin());
}

Task<> RankView::ShowIn(Ref<BaseUnlimitedScroller> list, std::string cellId) const {
    std::vector<Ref<RankRowData>> cells;
    // The copied view brings its clickReward along, so whatever that callback captures must live
    // as long as the cells.
    for (const RankRow& row : ListedRows(rows)) cells.push_back(make<RankRowData>(*this, row));
    return ShowRows(*list, cellId, cells);
}

Task<> RankView::Pin(Ref<EventOffersLeaderboardItemControl> cell) const {
    const RankRow player = Player();
    cell->object().setActive(bool(player));
    return player ? cell->GenerateAsync(make<RankRowData>(*this, player)) : Task<>();
}

Task<> RankView::ShowRewardsIn(Ref<BaseUnlimitedScroller> list,
                               std::span<const RushEventRankRewardConfigItem> ranges) const {
    const RankRow player = Player();
    // Place 0 stands for no player, and lies outside any range that starts at 1 or later.
    const int rank = player ? player->RankOrder : 0;
    std::vector<Ref<RankRewardData>> cells;
    for (const RushEventRankRewardConfigItem& range : ranges) {
        // The highest rank is the smaller number: place 7 marks the range 4-10, because 4 <= 7 and
        // 7 <= 10.
        const bool isCurrent = range.lowestRank >= 1 && range.highestRank <= rank && rank <= range.lowestRank;
        cells.push_back(make<RankRewardData>(isCurrent, range));
    }
    return ShowRows(*list, ControlIds::RUSH_EVENT_REWARD_ITEM, cells);
}

std::string RankView::RangeText(int highestRank, int lowestRank) {
    const std::string best = std::to_string(highestRank);
    // Equality is tested first, so (2, 2) gives "2". A lowest rank below 1 means no end, so (11,
    // 0) gives "11+".
    if (highestRank == lowestRank) return best;
    return lowestRank < 1 ? best + "+" : best + "-" + std::to_string(lowestRank);
}

COMPONENT(EventOffersLeaderboardItemControl);

void EventOffersLeaderboardItemControl::describe(engine::Fields<EventOffersLeaderboardItemControl>& f){
    FIELD_LIST(EventOffersLeaderboardItemControl, _member, _yourLook, _rankItemControl, _avatarImage, _nameText,
               _pointText, _rewardButton, _playerInfoButton, _yourColor, _otherColor)
        OPTIONAL_LIST(EventOffersLeaderboardItemControl, _currencyImages, _separator, _locked, _unlocked, _requiredText,
                      _rankRangeText)}

Task<> EventOffersLeaderboardItemControl::Fill(Ref<Data> data) {
    // A template without the separator must get no threshold rows, as ShowThreshold uses its
    // optional parts unchecked.
    const bool isSeparator = data->displayData->IsConfig;
    if (_separator) _separator->setActive(isSeparator);
    _member->setActive(!isSeparator);
    if (isSeparator)
        ShowThreshold(*data);
    else
        ShowMember(*data);
    // Calling an empty std::function throws, so the button is hidden when the view has no
    // callback.
    _rewardButton->object().setActive(bool(data->view.clickReward));
    UIExtensions::SetClickListener(
        _rewardButton, [this, data] { data->view.clickReward(data->displayData, _rewardButton->object()); });
    _points.Replace(_currencyImages, data->view.pointsIcon, Life());
    return {};
}

void EventOffersLeaderboardItemControl::ShowMember(const Data& data) {
    const RankRow row = data.displayData;
    _rankItemControl->UpdateUI(row->RankOrder);
    _nameText->setText(PVPProfiles::PlainName(row->Name));
    _pointText->setText(NumberExtensions::GetFormatNumber(row->CurrentValue));
    for (const Ref<Text>& text : {_nameText, _pointText}) text->setColour(row->IsPlayer ? _yourColor : _otherColor);
    _yourLook->setActive(row->IsPlayer);
    _avatar.Replace({_avatarImage}, UISpriteKeys::GetLootingCharacterIcon(row->AvatarId), Life());
    // Captures the row and the event id by value, since `data` is a reference that need not last
    // until the tap.
    UIExtensions::SetClickListener(_playerInfoButton, [this, row, target = data.view.targetEventId] {
        run(DataUtils::ShowUserInfo(target, row->Id, row->Name, row->AvatarId, row->IsBot, row->RankOrder, Life()));
    });
}

void EventOffersLeaderboardItemControl::ShowThreshold(const Data& data) {
    const EventsOfferRankThresholdConfigItem& threshold = data.displayData->Threshold;
    _requiredText->setText(threshold.requireCurrency);
    _rankRangeText->setText(RankView::RangeText(threshold.thresholdHighestRank, threshold.thresholdLowestRank));
    // Compares the numeric form, while the label shows the text form. A score equal to the
    // requirement already unlocks it.
    const bool isReached = threshold.requireCurrencyBigInt <= data.view.currentResource;
    _locked->setActive(!isReached);
    _unlocked->setActive(isReached);
}

COMPONENT(RushEventRankRewardItemControl);

void RushEventRankRewardItemControl::describe(engine::Fields<RushEventRankRewardItemControl>& f){
    FIELD_LIST(RushEventRankRewardItemControl, _container, _medals, _yourLook, _rankText)}

Task<> RushEventRankRewardItemControl::Fill(Ref<Data> data) {
    const RushEventRankRewardConfigItem& range = data->rewardConfigItem;
    // Medals count from 1: with three of them, id 2 lights the second, and ids 0 or 4 light none
    // and bring up the text instead.
    for (int id = 1; const Ref<Object>& medal : _medals) medal->setActive(id++ == range.rankRewardId);
    _rankText->object().setActive(range.rankRewardId < 1 || range.rankRewardId > std::ssize(_medals));
    _rankText->setText(RankView::RangeText(range.highestRank, range.lowestRank));
    _yourLook->setActive(data->isCurrent);
    return ResourceItemControl::ShowAll(_container, range.rankRewards);
}

}  // namespace Runtime
