// How far the player has come in the season: the way to the next stage, and the rank.
#include "data/cloud/AuthenticationManager.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "engine/debug/DeveloperScene.h"
#include "engine/input/Input.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/home/EventHomeWidget.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

struct EventHomeProgress : EventHomeWidget {
    Ref<Countdown> _eventOfferRemainTimeText;
    Ref<engine::Slider> _eventOfferProgressSlider;
    Ref<Text> _stageText, _eventOfferProgressText;
    Ref<Button> _rewardButton;
    // The stage that the score is measured against. It is kept between changes of the score, so
    // the season's progress is worked out again only once this stage is reached.
    EventOfferProgress::Stage _goal;

    void Initialize() override {
        BeginLife();
        Get<TutorialManager>().DefineButton(TutorialKey::HOME_EVENT_OFFER_REWARDS_BUTTON,
                                            _rewardButton->get<engine::Rect>());
        UIExtensions::SetClickListener(_rewardButton, [] { OpenModal(ModalIds::EVENT_OFFER_STAGE_REWARDS); });
        // The countdown gets a function instead of a number, so the remaining time can be asked
        // for afresh.
        _eventOfferRemainTimeText->Show([] { return RunningEvent().GetRemainTime(); });
        // An empty goal requires nothing, so the first update below passes its check and looks up
        // the real one, also when the screen is opened again.
        _goal = {};
        EventMap::OnChange(*this, MoneyType::EventRankCurrency, [this] { UpdateCurrentStageState(); });
        UpdateCurrentStageState();
    }

    void UpdateCurrentStageState() {
        const BigInt score = RunningEvent().Score();
        // With a goal of 500, a score of 480 only moves the text and slider, while 500 looks up
        // the next stage. Past the last stage the check passes on each change, and the last
        // reached stage stays the goal.
        if (score >= _goal.requireCurrencyMilestoneBigInt) {
            const EventOfferProgress progress = RunningEvent().Progress();
            _goal = progress.HasNext() ? progress.next : progress.reached;
            // The tier must belong to the same stage as _goal, so both choices turn on HasNext.
            // The label gives the goal's id and the id of the tier's last stage: goal 7 in a tier
            // that ends with 20 gives 7/20. A tier without stages gives 0 as the end.
            const auto& stages = (progress.HasNext() ? progress.nextTier : progress.reachedTier).rewards;
            _stageText->setText(
                formatText(Words("stage_with_value"),
                           formatText("{0}/{1}", _goal.rewardId, stages.empty() ? 0 : stages.back().rewardId)));
        }
        _eventOfferProgressText->setText(NumberExtensions::GetFormatNumber(score) + "/" +
                                         _goal.requireCurrencyMilestone);
        EventMap::ShowShare(*_eventOfferProgressSlider, score, _goal.requireCurrencyMilestoneBigInt);
    }

    FIELDS_AND_BASE(EventHomeProgress, EventHomeWidget, _eventOfferRemainTimeText, _eventOfferProgressSlider,
                    _stageText, _eventOfferProgressText, _rewardButton)
};
COMPONENT(EventHomeProgress);

/// The player's rank, kept fresh by the hosted table.
struct EventHomeRankBadge : EventHomeWidget {
    static constexpr float SECONDS_TO_NEXT_TRY = 30;

    Ref<Text> _eventOfferRankText, _downRankText, _upRankText;
    Ref<Object> _downRankTextGameObject, _upRankTextGameObject;
    // The rank drawn last. UpdateRankState compares the new one with it to find the rise or fall.
    int _currentRankOrder = 0;
    std::string _shownTable;  ///< in which that place was

    void Initialize() override {
        BeginLife();
        // The rank states are brought up to date before the rank is read, so the badge starts with
        // the current place. The table is joined afterwards in a task of its own, and the screen
        // doesn't wait for it.
        RunningEvent().CheckAndUpdateRankStates();
        _currentRankOrder = RunningEvent().RankOrder();
        Listen<EventOfferUpdatedRankOrderMessage>(EventOfferScope{}, [this] { UpdateRankState(); });
        UpdateRankState();
        run(ListenToTable());
    }

    // Waits until the player has a table, then listens to it for as long as the widget lives. It
    // ends without listening if the event can no longer be shown and no table was joined.
    Task<> ListenToTable() {
        co_await StopOnClose();
        const auto hasTable = [] { return !RunningEvent().CurrentDocumentId().empty(); };
        while (!hasTable() && RunningEvent().IsCanShow()) {  // the player was quicker than the gate, or the host failed
            // Joining waits for an account. After a failed join the loop pauses for
            // SECONDS_TO_NEXT_TRY, then checks the table and the event again before another try.
            co_await engine::waitUntil([] { return !Get<AuthenticationManager>().NotHaveAccount(); }, Life());
            if (!co_await EventMap::JoinTable()) co_await engine::delay(SECONDS_TO_NEXT_TRY, Life());
        }
        if (!hasTable()) co_return;
        const PlayerEventOfferOperation& rules = RunningEvent();
        const RankBoard board(EventId::EventOffer, rules.EventId());
        // The callback is used after this task has ended, so it keeps its own copy of the target
        // instead of a reference to the local board.
        const auto onTable = [target = board.targetId](const Ref<CloudRankData>& table) {
            // The new table has to be stored before the rank states are worked out from it, and
            // the save comes last to keep both. The badge isn't redrawn here but by the listener
            // for the rank message.
            Get<SaveLoadManager>().PlayerGeneralRankOperation->UpdateCloudRankData(target, table);
            RunningEvent().CheckAndUpdateRankStates();
            EventMap::Save();
        };
        Get<GeneralRankService>().StartListen(board, rules.CurrentDocumentId(), onTable, Life());
    }

    /// V shows a fall and G a rise.
    void onUpdate() override {
        if (!engine::isDeveloperBuild()) return;
        if (engine::input().wentDown(engine::Key::V)) DisplayEffectRank(-10);
        if (engine::input().wentDown(engine::Key::G)) DisplayEffectRank(10);
    }

    void UpdateRankState() {
        // The old rank is taken and replaced in one step. Moving from 12 to 9 in the same table
        // gives 12 - 9 = 3, a rise. While there is no table, _shownTable stays untouched and the
        // effect is 0.
        const int rank = RunningEvent().RankOrder(), before = std::exchange(_currentRankOrder, rank);
        const std::string table = RunningEvent().CurrentDocumentId();
        // The first place in a table is no change: whoever plays alone is the first.
        DisplayEffectRank(!table.empty() && std::exchange(_shownTable, table) == table ? before - rank : 0);
        _eventOfferRankText->setText(formatText("#{0}", rank));
    }

    // Positive means a rise, as a smaller rank number is better. Both marks are hidden first, so
    // an earlier change doesn't stay beside the new one, and 0 leaves both hidden. For -10 the
    // falling mark reads 10.
    void DisplayEffectRank(int risen) {
        _downRankTextGameObject->setActive(false);
        _upRankTextGameObject->setActive(false);
        if (risen == 0) return;
        (risen > 0 ? _upRankText : _downRankText)->setText(std::to_string(std::abs(risen)));
        (risen > 0 ? _upRankTextGameObject : _downRankTextGameObject)->setActive(true);
    }

    FIELDS_AND_BASE(EventHomeRankBadge, EventHomeWidget, _eventOfferRankText, _downRankText, _upRankText,
                    _downRankTextGameObject, _upRankTextGameObject)
};
COMPONENT(EventHomeRankBadge);

}  // namespace Runtime
