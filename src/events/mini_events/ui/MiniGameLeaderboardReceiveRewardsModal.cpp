/*
 * Pays out the rank rewards of an event's previous season. The window opens with its claim button
 * hidden and looks up the final place; ShowPlace then either says that there is no rank, or shows
 * the rank and its rewards and brings the button out. A claim checks the season once more before
 * it grants anything, as the season's state can change while the window is open.
 */
#include "events/leaderboards/LoadingPanel.h"
#include "events/mini_events/ui/MiniEventWindow.h"

namespace Runtime {
namespace {

struct MiniGameLeaderboardReceiveRewardsModal : BaseModal<MiniGameLeaderboardReceiveRewardsModalData> {
    Ref<LoadingPanel> _loading;
    Ref<Text> _rankText, _rankDescriptionText, _eventNameText;
    Ref<ControlContainer> _rankContainer;
    Ref<Button> _closeButton, _claimButton;
    EventId _eventId{};

    Task<> BaseInitialize(Ref<MiniGameLeaderboardReceiveRewardsModalData> data) override {
        _eventId = data->eventId;
        UIExtensions::SetClickListener(_claimButton, [this] { run(OnClaim()); });
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        const int look = MiniEventClaims::Season(_eventId).PreviousVisualId();
        // A previous visual id below 1 counts as 1, so an id of 0 gives the name of look 1.
        const std::string name = Words(LocalizeKeys::GetMiniGameEvent(_eventId, std::max(look, 1)));
        _eventNameText->setText(name);
        _rankDescriptionText->setText(formatText(Words("event_offer_rewards_description"), name));
        _rankText->setText("");
        _claimButton->object().setActive(false);
        LoadPlace();
        return {};
    }

    void LoadPlace() {
        // The lookup copies the id and so doesn't depend on the window, while the follow-up has to
        // write into it.
        _loading->Load([id = _eventId] { return MiniEventClaims::Season(id).FindFinalPlace(); },
                       [this] { return ShowPlace(); });
    }

    Task<> ShowPlace() {
        co_await StopOnClose();
        const MiniEventSeason& event = MiniEventClaims::Season(_eventId);
        // With the rewards already marked as claimed, the method ends here and the button stays
        // hidden.
        if (event.PreviousSeasonClaimedRewards()) co_return _rankText->setText(Words("mini_event_no_rank"));
        _rankText->setText(formatText(Words("event_offer_reached_rank"), event.RankOrder()));
        co_await ResourceItemControl::ShowAll(_rankContainer, MiniEventClaims::RankRewardsOf(_eventId));
        _claimButton->object().setActive(true);
    }

    Task<> OnClaim() {
        // The button's visibility doubles as the state: until ShowPlace has finished, a claim does
        // nothing.
        if (!_claimButton->object().active()) co_return;
        // The clock was set right: that season isn't over.
        if (MiniEventClaims::Season(_eventId).PreviousSeasonClaimedRewards()) co_return CloseOnceOpen();
        if (MiniEventClaims::Season(_eventId).RankOrder() <= 0) co_return LoadPlace();  // it went on, and is over again
        const ResourceRows granted = MiniEventClaims::Rank(_eventId);
        // Read before the window closes, because the claimed rewards are shown from the button's
        // place afterwards.
        const engine::vec3 place = _claimButton->object().position();
        co_await CloseOnceOpenAsync(false);
        ShowClaimed(granted, place);
    }

    FIELDS_AND_BASE(MiniGameLeaderboardReceiveRewardsModal, BaseModal, _loading, _rankText, _rankDescriptionText,
                    _eventNameText, _rankContainer, _closeButton, _claimButton)
};
COMPONENT(MiniGameLeaderboardReceiveRewardsModal);

}  // namespace
}  // namespace Runtime
