/*
 * Keeps the tournament button in step with the player's place among his rivals and gives flying
 * cups a place to land. The event's setup drops the old table and asks the tournament to check its
 * rank. A rank message then leads to UpdateRankState, which starts listening when the table is a
 * new one. Each change of that table is stored and checked again, which can bring the next rank
 * message. _shownTable and _currentRankOrder remember what was last shown, so a gain or loss can
 * be worked out.
 */
#include "ui/home/buttons/TournamentButton.h"

#include "app/launch/GameManager.h"
#include "app/ui/Window.h"
#include "core/messages/EventMessages.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "engine/reflect/FieldLists.h"
#include "ui/common/Showing.h"
#include "ui/common/money/CurrencyParticleTarget.h"

namespace Runtime {
namespace {

// Looks the operation up at each call, so no reference to it is kept between calls. It must exist:
// the pointer is dereferenced without a check.
PlayerIntervalTournamentEventOperation& Tournament() {
    return *Get<SaveLoadManager>().PlayerIntervalTournamentEventOperation;
}

}  // namespace

/// Where cups land, on the tournament's button.
struct TournamentCupTarget : CurrencyParticleTarget {
    Ref<Text> _bonusText;

    Runtime::MoneyType MoneyType() const override { return Runtime::MoneyType::IntervalTournamentCoin; }
    Ref<Object> TargetTransform() const override { return &object(); }
    int32_t Priority() const override { return 2; }
    // Shows the sum as the cups set out, such as "+50" for 50; the later particle callbacks have
    // nothing left to do.
    void StartWaitingParticle(const BigInt& value) override {
        _bonusText->setText("+" + NumberExtensions::GetFormatNumber(value));
        ShowAgain(_bonusText->object());
    }
    void TriggerWhenAnyParticleFinished(const BigInt&) override {}
    void TriggerWhenLastParticleFinished() override {}
    void TriggerWhenParticleStop() override {}
    void onDisable() override { _bonusText->object().setActive(false); }  // or it would play again with the button

    FIELDS(TournamentCupTarget, _bonusText)
};
COMPONENT(TournamentCupTarget);

COMPONENT(HomeTournamentActivityEventItemControl);

void HomeTournamentActivityEventItemControl::describe(engine::Fields<HomeTournamentActivityEventItemControl>& f) {
    f.base<HomeButtonControl>();
    FIELD_LIST(HomeTournamentActivityEventItemControl, _rankText, _upRankText, _downRankText, _upMarker, _downMarker,
               _accessLook, _claimLook)
}

std::string HomeTournamentActivityEventItemControl::Window() const { return ModalIds::INTERVAL_TOURNAMENT_EVENT; }

// Rank messages touch only the place and its markers, while both reward messages redraw the looks.
// The farewell cancels the table's listener, whose life is not tied to these subscriptions.
void HomeTournamentActivityEventItemControl::SetUp() {
    On<IntervalTournamentUpdatedRankOrderMessage>(TournamentScope{}, [this] { UpdateRankState(); });
    On<TournamentUpdatePreviousEventRewardStateMessage>(TournamentScope{}, [this] { UpdateUI(); });
    On<UpdateMiniEventRankRewardsMessage>(MiniEventScope{}, [this] { UpdateUI(); });
    AtFarewell([this] { _listening.cancel(); });
    Follow(this, [] { return Get<GameManager>().TryGetMiniGameEventTimer(EventId::WeeklyTournament); });
}

// Forgetting the table makes the next rank message treat it as new, so listening resumes even if
// its id is the same as before. The clearing has to come before the check, or a rank message sent
// during it would still meet the old id.
void HomeTournamentActivityEventItemControl::SetupMiniGameEventVisual() {
    _listening.cancel();
    _shownTable.clear();
    if (Tournament().CanAccess()) Tournament().CheckAndUpdateRankStates();
    UpdateUI();
}

// Replaces the running listener, so there is at most one. With no table it only stops the old one.
void HomeTournamentActivityEventItemControl::ListenToTable() {
    _listening.cancel();
    if (_shownTable.empty()) return;
    const RankBoard board = Tournament().Board();
    // Copies the target's id, because the callback outlives the local board. The table is stored
    // first, so that the check after it works on the new rows.
    const auto onChange = [target = board.targetId](const Ref<CloudRankData>& table) {
        Get<SaveLoadManager>().PlayerGeneralRankOperation->UpdateCloudRankData(target, table);
        Tournament().CheckAndUpdateRankStates();
    };
    // The former source has just been cancelled, so its token could not serve a new listener.
    _listening = engine::CancelSource();
    Get<GeneralRankService>().StartListen(board, _shownTable, onChange, _listening.token());
}

// Exactly one of the two looks is active: the claim look stays until the previous rewards have
// been claimed.
void HomeTournamentActivityEventItemControl::UpdateUI() {
    Show(Tournament().CanAccess());
    _accessLook->setActive(Tournament().ClaimedPreviousRewards());
    _claimLook->setActive(!Tournament().ClaimedPreviousRewards());
}

/// The first place in a table is no change: whoever plays alone is the first.
void HomeTournamentActivityEventItemControl::UpdateRankState() {
    const int place = Tournament().RankOrder();
    const std::string& table = Tournament().CurrentDocumentId();
    // Stores the new id and compares the old one in a single step.
    const bool isNewTable = std::exchange(_shownTable, table) != table;
    if (isNewTable) ListenToTable();
    // A smaller number is a better place. From 5 to 3 gives 2 and the up marker with "2"; from 3
    // to 7 gives -4 and the down marker with "4".
    const int gained = table.empty() || isNewTable ? 0 : _currentRankOrder - place;
    _currentRankOrder = place;
    _rankText->object().setActive(!table.empty());  // nobody has a place before he has rivals
    _rankText->setText(formatText("#{0}", place));
    // Both markers go off first, so an unchanged place leaves none and a turn of fortune never
    // leaves two.
    _upMarker->setActive(false);
    _downMarker->setActive(false);
    if (gained == 0) return;
    (gained > 0 ? _upRankText : _downRankText)->setText(std::to_string(std::abs(gained)));
    (gained > 0 ? _upMarker : _downMarker)->setActive(true);
}

}  // namespace Runtime
