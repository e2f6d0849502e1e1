// The game's discount and its ranking: their windows and their buttons on the home screen.
#include "data/documents/EventRankRecords.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/home/EventHomeWidget.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "ui/common/PVPArenaRankItemControl.h"

namespace Runtime {

/// Base of a window that tells how long a period lasts, and leads to the game. It ends with its period.
struct MiniGamePeriodModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton, _goToButton;
    Ref<Countdown> _remainTimeText;

    // The derived windows call this first in BaseInitialize and pass a function instead of a
    // number, so that the time left is read from the running event when the countdown asks for it.
    // The listeners are in place before a derived window awaits anything.
    void ShowPeriod(Countdown::Seconds left) {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_goToButton, [] { EventMap::GoTo(GameSceneType::EventOfferPlayMiniGame); });
        // The end of the period closes the window by the same call as the close button, so both
        // ways out behave alike. Life() ties the countdown to this window.
        _remainTimeText->Show(std::move(left), Life(), [this] { CloseOnceOpen(); });
    }

    FIELDS_AND_BASE(MiniGamePeriodModal, BaseModal, _closeButton, _goToButton, _remainTimeText)
};

struct EventOffersMiniGameDiscountModal : MiniGamePeriodModal {
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        ShowPeriod([] { return RunningEvent().GetRemainTimeToDiscountMiniGame(); });
        return {};
    }

    FIELDS_AND_BASE(EventOffersMiniGameDiscountModal, MiniGamePeriodModal)
};
COMPONENT(EventOffersMiniGameDiscountModal);

struct EventOffersMiniGameRankPlayerItemControl : engine::Component {
    Ref<PVPArenaRankItemControl> _place;
    Ref<Image> _playerCharacterAvatarImage;
    Ref<Text> _playerNameText, _playerScoreText;
    Ref<Object> _yourLook;
    LoadedIcon _avatar;

    // Fills one line of the ranking. The token comes from the window that owns the row, so the
    // avatar's loading is bound to that window and not to the row.
    void Initialize(const PlayerEventOfferRankDisplayData& row, engine::Token whileOpen) {
        _place->UpdateUI(row.RankOrder);
        // The player's own line is found by elimination: a row that is not a bot gets the
        // highlight.
        _yourLook->setActive(!row.IsBot);
        _playerNameText->setText(row.Name);
        _playerScoreText->setText(row.CurrentValue.toString());
        _avatar.Replace({_playerCharacterAvatarImage}, UISpriteKeys::GetLootingCharacterIcon(row.AvatarId), whileOpen);
    }

    FIELDS(EventOffersMiniGameRankPlayerItemControl, _place, _playerCharacterAvatarImage, _playerNameText,
           _playerScoreText, _yourLook)
};
COMPONENT(EventOffersMiniGameRankPlayerItemControl);

struct EventOffersMiniGameRankModal : MiniGamePeriodModal {
    std::vector<Ref<EventOffersMiniGameRankPlayerItemControl>> _playerItemControls;
    std::vector<Ref<ControlContainer>> _rewardContainers;  ///< of the places 1, 2, 3 and 4 to 10

    // The rows are filled without waiting, then the rewards are awaited container by container.
    // The countdown, the close button and the ranking are therefore ready while reward icons may
    // still be loading.
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        ShowPeriod([] { return RunningEvent().GetRemainTimeToRankMiniGame(); });
        const auto rows = RunningEvent().GetDisplayMiniGameBots();
        // The number of controls is fixed by the layout, while the number of rows can vary. With
        // 10 controls and 7 rows, controls 0 to 6 are filled and 7 to 9 are hidden; rows beyond
        // the last control are not shown.
        for (int i = 0; i < std::ssize(_playerItemControls); ++i) {
            _playerItemControls[size_t(i)]->object().setActive(i < int(rows.size()));
            // The bound is tested again because rows[i] would read past the end for a surplus
            // control.
            if (i < int(rows.size())) _playerItemControls[size_t(i)]->Initialize(*rows[i], Life());
        }
        const auto bands = EventTables().miniGame.rankRewards;
        // Band i goes into container i, so the table and the layout must keep the same order. The
        // shorter of the two lists sets the end, which leaves a surplus container untouched.
        for (size_t i = 0; i < std::min(bands.size(), _rewardContainers.size()); ++i)
            co_await ResourceItemControl::ShowAll(_rewardContainers[i], bands[i].rankRewards,
                                                  ControlIds::RESOURCE_ITEM_SIMPLE);
    }

    FIELDS_AND_BASE(EventOffersMiniGameRankModal, MiniGamePeriodModal, _playerItemControls, _rewardContainers)
};
COMPONENT(EventOffersMiniGameRankModal);

// ---- On the home screen

struct EventOffersMiniGameHomeDiscountControl : EventHomeButton, IEventOfferDiscountMiniGameUI {
    // EventHomeButton::Initialize hides the button just before this call. If the game is not open,
    // no timer is followed and the button stays hidden.
    void SetUp() override {
        if (EventTables().miniGame.isOpen)
            Offer::Follow(this, Get<GameplayManager>().EventOfferDiscountMiniGameTimer());
    }
    void OnClick() override { OpenModal(ModalIds::EVENT_OFFER_MINI_GAME_DISCOUNT); }
    void SetupEventOfferDiscountMiniGameVisual() override { Show(RunningEvent().IsDiscountMiniGame()); }
    void UpdateEventOfferDiscountMiniGameVisual(double remainTime) override { ShowTime(remainTime); }

    FIELDS_AND_BASE(EventOffersMiniGameHomeDiscountControl, EventHomeButton)
};
COMPONENT(EventOffersMiniGameHomeDiscountControl);

struct EventOffersMiniGameHomeRankControl : EventHomeButton, IEventOfferRankMiniGameUI {
    Ref<Object> _normalVisual, _rewardVisual;

    void SetUp() override {
        if (EventTables().miniGame.isOpen) Offer::Follow(this, Get<GameplayManager>().EventOfferRankMiniGameTimer());
    }

    // The button is wanted in two cases: while the ranking runs, and while a reward waits to be
    // claimed, even if no ranking is running. A waiting reward decides the look, so exactly one of
    // the two visuals is active.
    void SetupEventOfferRankMiniGameVisual() override {
        const bool canClaim = RunningEvent().CanClaimMiniGameRankReward();
        Show(canClaim || RunningEvent().IsRankingMiniGame());
        _rewardVisual->setActive(canClaim);
        _normalVisual->setActive(!canClaim);
    }
    void UpdateEventOfferRankMiniGameVisual(double remainTime) override { ShowTime(remainTime); }

    // A reward that can be claimed goes first, and that tap does not open the ranking window.
    // Otherwise the appear flag is cleared and saved only if it was still set, so later taps open
    // the window without another save.
    void OnClick() override {
        PlayerEventOfferOperation& rules = RunningEvent();
        if (rules.CanClaimMiniGameRankReward()) return Claim();
        if (rules.IsMiniGameAppear()) {
            rules.SetEventMiniGameAppear(false);
            EventMap::Save();
        }
        OpenModal(ModalIds::EVENT_OFFER_MINI_GAME_RANK);
    }

    // The rank is read once, before the claim is recorded, and serves both the reward lookup and
    // the popup's title. The popup shows the rows that the purse returned, not the rows of the
    // table.
    static void Claim() {
        PlayerEventOfferOperation& rules = RunningEvent();
        const int rank = rules.PreviousMiniGameRank();
        const ResourceRows granted = EventMap::Purse().AddResources(
            rules.Tables().miniGame.GetRankRewards(rank).rankRewards, ResourceEarnSourceType::MiniGameRankRewards,
            std::to_string(rules.EventId()));
        // The grant and the claim both come before the single save, so one save holds both. Saving
        // between them could keep the reward without its claim.
        rules.ClaimMiniGameRankReward();
        EventMap::Save();
        DataUtils::DisplayRewards(
            granted, {}, {.shouldOpenPopup = true, .title = formatText(Words("event_offer_reached_rank"), rank)});
    }

    FIELDS_AND_BASE(EventOffersMiniGameHomeRankControl, EventHomeButton, _normalVisual, _rewardVisual)
};
COMPONENT(EventOffersMiniGameHomeRankControl);

}  // namespace Runtime
