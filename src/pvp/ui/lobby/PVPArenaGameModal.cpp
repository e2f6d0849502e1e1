/*
 * Runs the arena's lobby: it brings the player up to date with the season, then shows rank, podium
 * and opponents. A load is started by the arena's timer, by a reroll or by the loading panel's
 * button, and the panel covers the lobby meanwhile. Load checks that a season runs, takes the
 * service's steps in order and only then fills the window from the saved arena data. The timer's
 * ticks also notice when a season begins or ends and start a new load. Waiting rewards of the last
 * season are offered once the window is filled and the player is free.
 */
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "core/messages/ArenaMessages.h"
#include "core/messages/CharacterMessages.h"
#include "core/tracking/FirebaseManager.h"

#include "core/util/StringExtensions.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PVPUtil.h"
#include "engine/input/EventSystem.h"
#include "engine/ui/Rect.h"
#include "events/leaderboards/LoadingPanel.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/ui/LootingWindowData.h"
#include "looting/ui/StatList.h"
#include "pvp/service/PVPService.h"
#include "pvp/ui/lobby/MasterPointStrip.h"
#include "pvp/ui/lobby/Podium.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/MayInterrupt.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

struct PVPArenaFightPlayerData : CellData {
    PVPArenaFightPlayerData(int index, Ref<PVPPlayer> pvpPlayer, float localPlayerCombatPower)
        : CellData(index), pvpPlayer(std::move(pvpPlayer)), localPlayerCombatPower(localPlayerCombatPower) {}
    Ref<PVPPlayer> pvpPlayer;
    // The player's own power when the cards were made; the card colours the opponent's power by
    // it.
    float localPlayerCombatPower;
};

/// The card of an opponent.
struct PVPArenaFightPlayerControl : BaseCell<PVPArenaFightPlayerData> {
    Ref<PVPPlayerBlock> _player;
    Ref<Button> _infoButton;
    Ref<PriceButton> _fightButton;

    Task<> Fill(Ref<PVPArenaFightPlayerData> data) override {
        const Ref<PVPPlayer> opponent = data->pvpPlayer;
        // The opponent's id is part of the key, so that each card has a button of its own for the
        // tutorial to find.
        Get<TutorialManager>().DefineButton(
            std::string(engine::enumName(TutorialKey::ARENA_INFO_BUTTON)) + "_" + opponent->PlayerId,
            _fightButton->get<engine::Rect>());
        _player->Show(*opponent, data->localPlayerCombatPower);
        // With a ticket this opens the profile as the way into a fight, whereas the info button
        // opens the same profile just to look at.
        OfferFight(*_fightButton, [opponent] { OpenProfile(opponent, true); });
        UIExtensions::SetClickListener(_infoButton, [opponent] { OpenProfile(opponent); });
        co_return;
    }

    FIELDS(PVPArenaFightPlayerControl, _player, _infoButton, _fightButton)
};
COMPONENT(PVPArenaFightPlayerControl);

/// The lobby. It brings the player's side up to date with the hosted one before it shows anything.
struct PVPArenaGameModal : BaseModal<EmptyModalData>, IPVPArenaUI {
    // The second number is compared with the current fight's count: at 2 the tutorial's bots still
    // come, at 3 real choices begin.
    static constexpr int MOST_OPPONENT_CARDS = 10, LAST_FIGHT_AGAINST_TUTORIAL_BOTS = 2;

    Ref<LoadingPanel> _loadingPanel;
    Ref<Text> _eloPointText, _combatPowerText, _rankText, _warningText, _arenaNameText, _seasonEndTimeText;
    Ref<Text> _masterPointResetRemainingTimeText;
    Ref<PriceButton> _rerollButton;
    Ref<Button> _warningBtn, _arenaScenaryButton, _infoButton, _arenaLogButton, _arenaLeaderboardButton,
        _arenaSeasonRewardButton, _arenaMasterRewardButton;
    Ref<BaseUnlimitedScroller> _fightPlayersHolderScoller;
    Ref<MasterPointStrip> _masterPointStrip;

    // Lets the timer tell a lobby that waits for a season from one whose load has failed; only the
    // first is loaded again by a tick.
    bool _isRefused = false;  ///< no season runs

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Get<AudioManager>().SetEnvironmentType(AudioEnvironmentType::Arena);
        Get<AudioManager>().PlayMusic(MusicIds::ARENA_BACKGROUND);
        WhenClosed([] {
            Get<GameplayManager>().PlayMusic();
            Get<AudioManager>().BackToPreviousEnvironment();
        });
        _loadingPanel->object().setActive(false);
        _isRefused = false;
        BindButtons();
        Listen<ShowPowerChangeMessage>(UIScope{},
                                       [this] { _combatPowerText->setText(StatList::WholeText(OwnPower())); });
        Listen<ChangedPlayerNameMessage>(CharacterScope{}, [this] { UpdatePodium(); });
        Listen<ChangedSkinMessage>(EquipmentScope{}, [this] { UpdatePodium(); });
        Listen<ChangeLootingSkinMessage>(LootingScope{}, [this] { UpdatePodium(); });
        // Comes last, when the panel, the flag and the buttons are ready, because the timer calls
        // back into this window. No load is started here directly.
        FollowArenaTimer(*this, this);
        co_return;
    }

    void BindButtons() {
        // The id is copied into each listener, as the list does not outlive the loop.
        for (const auto& [button, window] : {std::pair(_warningBtn, ModalIds::PVP_ARENA_RULES),
                                             {_arenaLogButton, ModalIds::PVP_ARENA_LOG_PLAYER_INFO},
                                             {_arenaLeaderboardButton, ModalIds::PVP_ARENA_RANKING_PLAYER_INFO},
                                             {_arenaMasterRewardButton, ModalIds::PVP_ARENA_TASKS},
                                             {_arenaScenaryButton, ModalIds::PVP_ARENA_SCENARY_INFO}})
            UIExtensions::SetClickListener(button, [id = window] { OpenModal(id); });
        UIExtensions::SetClickListener(_arenaSeasonRewardButton, [] {
            OpenModal(ModalIds::PVP_ARENA_REWARDS, make<PVPArenaRewardsModalData>(PVPArenaRewardSheetType::None));
        });
        UIExtensions::SetClickListener(_infoButton, [] {
            OpenModal(ModalIds::LOOTING_PLAYER_STATS_INFO,
                      make<LootingPlayerStatsInfoModalData>(Loot().GetLootingPlayerStatsDictionary()));
        });
        _rerollButton->SetPrice(RerollPrice());
        _rerollButton->OnCanPay([this] { OnClickRerollButton(); });
    }

    // Both the button's label and the payment use this, so the price shown is the price taken.
    static ResourceData RerollPrice() { return {MoneyType::Gem, PVPArenaConstant::PVP_REROLL_GEM_REQUIRED}; }

    void OnClickRerollButton() {
        // The cover is checked before the payment, so a tap during a load costs nothing.
        if (IsCovered() || !Payment::TryPay(RerollPrice(), ResourceSpendSourceType::RerollPvp)) return;
        Arena().Reroll();
        engine::the<engine::EventSystem>().renew(_rerollButton->object());  // the new opponents want to be seen
        // Payment and reroll are saved together, before the load that may fail.
        Get<SaveLoadManager>().Save();
        CheckLoadPVP();
    }

    // ---- The timer

    void SetUpArenaVisual() override { CheckLoadPVP(); }
    void SetUpMasterPoint() override { _masterPointStrip->Initialize(); }
    void UpdateArenaSeasonResetTimer(double time) override {
        _seasonEndTimeText->setText(ArenaCountdown("season_ends_in", time));
        // A refused lobby is still covered, so StartLoading is called directly; CheckLoadPVP would
        // do nothing.
        const bool hasBegun = _isRefused && Get<PVPUtil>().IsInPlayTime();
        // The load that this starts finds no running season and puts up the refusal. From then on
        // the lobby is covered, so the next ticks do not repeat it.
        const bool hasEnded = !IsCovered() && !Get<PVPUtil>().IsInPlayTime();
        if (hasBegun || hasEnded) StartLoading();
    }
    void UpdateMasterPointResetTimer(double time) override {
        _masterPointResetRemainingTimeText->setText(StringExtensions::GetFormatedTime(std::max(time, 0.0)));
    }

    // ---- Loading

    /// While a load runs, and after one that didn't get through: then only the panel's own button tries again.
    bool IsCovered() const { return _loadingPanel->object().active(); }

    void CheckLoadPVP() {
        // A load that is already running is not started a second time.
        if (!IsCovered()) StartLoading();
    }
    void StartLoading() {
        // Cleared at once, so the next tick does not take the lobby for one that still waits and
        // start another load.
        _isRefused = false;
        _loadingPanel->Load([this] { return Load(); });
    }

    // Gives false when the lobby may not be used, which leaves it covered. It gives true only
    // after the content stands, so the cover does not lift from a half-filled window.
    Task<bool> Load() {
        PVPService& service = Get<PVPService>();
        // The id is 0 without a season. This is not marked as refused, so the timer does not try
        // again by itself.
        if (service.GetNewestSeasonId() < 1) co_return false;
        // Must come before the steps, since they work in the season that is set here.
        service.SetNewestSeason(service.GetNewestSeasonId());
        _isRefused = !Get<PVPUtil>().IsInPlayTime();
        if (_isRefused) {
            _loadingPanel->Refuse(WhyClosed());
            co_return false;
        }
        // The window's life goes along as the token, which ties these steps to this opening of the
        // lobby.
        const bool isUpToDate = co_await CatchUpWithTheSeason(Life());
        if (!isUpToDate) co_return false;
        // Done once the ranking is in and before anything is drawn, so that the window shows the
        // updated state.
        co_await service.UpdateDailyRewardAndRank();
        co_await DisplayMainContentAsync();
        co_return true;
    }

    static std::string WhyClosed() {
        // An arena that is not available at all is announced as coming soon; otherwise the time
        // until the next season is told.
        const PVPUtil& seasons = Get<PVPUtil>();
        if (!seasons.IsAvailable()) return Words("coming_soon");
        return formatText(Words(LocalizeKeys::KEY_PVP_SEASON_START_AFTER), seasons.GetLeftTimeToPlayString());
    }

    // Takes the steps strictly in order and stops at the first failure. A later load starts from
    // the top, and the checks below decide anew whether the change of season is still to be made.
    static Task<bool> CatchUpWithTheSeason(engine::Token opening) {
        using enum PVPResultType;
        PVPService& service = Get<PVPService>();
        // Who left on the way into the next season enters his own again, should the clock have been set right since.
        if (Arena().SeasonId() != service.NewestPVPSeasonId() || Arena().IsBetweenSeasons()) {
            // The old season is settled before the player enters the new one. Within the same
            // season both steps are skipped.
            if (co_await service.CheckRankOldSeason(opening) == Failed) co_return false;
            if (co_await service.CheckAndInitPlayerInNewSeason(opening) == Failed) co_return false;
        }
        // Needed on each load, also without a change of season, as it finds the opponents and
        // updates the player.
        if (co_await service.RunFindOpponentPlayersAndUpdateCurrentPlayerAsync(opening) == Failed) co_return false;
        Get<FirebaseManager>().LogEvent("tracking_crash", {{"step", 7}});
        co_return co_await service.GetPlayersRankingInNewestSeasonAsync(opening) == Successful;
    }

    // ---- What is shown

    Task<> DisplayMainContentAsync() {
        co_await StopOnClose();
        UpdateSeasonInfo();
        co_await ShowPodium();
        co_await LoadPVPArenaFightPlayerItems();
        // Not awaited, because it may wait until the player is free, and Load would keep the lobby
        // covered for as long.
        run(CheckAndDisplaySeasonalRewards());
        run(SendMessageAsync());
    }

    static Task<> ShowPodium() {
        // The podium shows the group in which the current player is ranked, not the whole season.
        const PVPPlayers ranking = Arena().GetPlayerCurrentRank(Arena().GetMyCurrentPlayer()).players;
        return Get<PVPArenaGameContainer>().SetVisual(Arena().Rank(), ranking);
    }
    void UpdatePodium() const {
        // Skipped under the cover: a load that gets through draws the podium itself.
        if (!IsCovered()) run(ShowPodium());
    }

    /// With the arena's bell, as it counts in a fight.
    static float OwnPower() { return PlayerPVPArenaOperation::GetCombatPower(*Arena().GetMyCurrentPlayer()); }

    // Reads everything from the saved arena data, so it must run after the service's steps have
    // updated that.
    void UpdateSeasonInfo() {
        const PlayerPVPArenaOperation& arena = Arena();
        _arenaNameText->setText(formatText("{0}.{1}", arena.Rank(), Words(LocalizeKeys::GetArenaName(arena.Rank()))));
        _eloPointText->setText(std::to_string(arena.Elo()));
        _combatPowerText->setText(StatList::WholeText(OwnPower()));
        _rankText->setText(formatText("#{0}", arena.RankOrder()));
        _warningText->setText(arena.GetCurrentRankWarning(arena.RankOrder()));
    }

    Task<> LoadPVPArenaFightPlayerItems() {
        co_await StopOnClose();
        // The first fights are led by bots that are made for the tutorial. They must be created
        // before the list of them is read below.
        const bool isLearning = Arena().CurrentFight() <= LAST_FIGHT_AGAINST_TUTORIAL_BOTS;
        if (isLearning) co_await Arena().CreateBotsForTuts(Life());
        // Taken once for all cards, so that each opponent is measured against the same power.
        const float ownPower = OwnPower();
        std::vector<Ref<CellData>> cards;
        for (const Ref<PVPPlayer>& opponent :
             isLearning ? Arena().PlayersForTut().items() : Arena().ChooseOpponents(MOST_OPPONENT_CARDS))
            cards.push_back(make<PVPArenaFightPlayerData>(int(cards.size()), opponent, ownPower));
        co_await _fightPlayersHolderScoller->Generate(ControlIds::PVP_ARENA_FIGHT_PLAYER, cards);
    }

    // Offers the last season's rewards at most once per run, and not while one of their windows is
    // already open.
    Task<> CheckAndDisplaySeasonalRewards() {
        co_await Newest();
        if (Arena().ClaimedPreviousSeasonalRankRewards()) co_return;
        // A rank order below 1 means that the player has no place in a previous season.
        if (Arena().PreviousSeasonRankOrder() < 1) {
            // A new player has no season behind, and only one that counts as claimed makes room for the next.
            Arena().ClaimPreviousSeasonRewards();
            Get<SaveLoadManager>().Save();
            co_return;
        }
        // Windows that are still opening or closing must settle first, or the search below could
        // miss one.
        co_await UIManager::Idle(Life());
        const UIManager& windows = Get<UIManager>();
        if (windows.FindModal(ModalIds::PVP_ARENA_FINISHED_SEASON_RANK_INFO) ||
            windows.FindModal(ModalIds::PVP_ARENA_FINISHED_SEASON_REWARDS))
            co_return;
        // This can take long, for example while another window is open, hence the second look at
        // the claim below.
        co_await engine::waitUntil([this] { return IsPlayerFree(this); }, Life());
        // The rewards may have been claimed during the wait, and then nothing is opened.
        if (!Arena().ClaimedPreviousSeasonalRankRewards()) OpenModal(ModalIds::PVP_ARENA_FINISHED_SEASON_RANK_INFO);
    }

    // Tells others that the lobby stands, but only once the windows have come to rest, so that
    // whoever listens finds it in place.
    Task<> SendMessageAsync() {
        co_await UIManager::Idle(Life());
        WorldMessenger::Publish(PVPArenaScope{}, FinishedSetupVisualArenaMessage{});
    }

    FIELDS_AND_BASE(PVPArenaGameModal, BaseModal, _loadingPanel, _eloPointText, _combatPowerText, _rankText,
                    _warningText, _arenaNameText, _seasonEndTimeText, _masterPointResetRemainingTimeText,
                    _fightPlayersHolderScoller, _masterPointStrip, _rerollButton, _warningBtn, _arenaScenaryButton,
                    _infoButton, _arenaLogButton, _arenaLeaderboardButton, _arenaSeasonRewardButton,
                    _arenaMasterRewardButton)
};
COMPONENT(PVPArenaGameModal);

}  // namespace
}  // namespace Runtime
