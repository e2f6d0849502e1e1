// The windows about the player's table: its ranking, its rules, and who has attacked the player.
#include "core/time/TimeManager.h"
#include "core/util/StringExtensions.h"
#include "pvp/service/PVPService.h"
#include "pvp/ui/ArenaWindow.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

// The player appears twice, in a control of its own and as a row of the scrolled table. Both take
// the place from one Standing, so they agree.
struct PVPArenaPlayerRankingModal : BaseModal<EmptyModalData>, IPVPArenaUI {
    Ref<BaseUnlimitedScroller> _rankingPlayersHolderScoller;
    Ref<PVPArenaRankingPlayerControl> _currnetPlayerControl;
    Ref<Text> _warningText, _remainTimeText;
    Ref<Button> _warningButton, _closeButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_warningButton, [] { OpenModal(ModalIds::PVP_ARENA_RULES); });
        FollowArenaTimer(*this, this);
        const Ref<PVPPlayer> own = Arena().GetMyCurrentPlayer();
        const PlayerPVPArenaOperation::Standing standing = Arena().GetPlayerCurrentRank(own);
        _warningText->setText(Arena().GetCurrentRankWarning(standing.rankOrder));
        co_await _currnetPlayerControl->Show(standing.rankOrder, own);
        std::vector<Ref<CellData>> rows;
        for (int i = 0; i < std::ssize(standing.players); ++i)
            rows.push_back(make<PVPArenaRankingPlayerData>(i, i + 1, standing.players[i]));
        co_await _rankingPlayersHolderScoller->Generate(ControlIds::PVP_ARENA_RANKING_PLAYER, rows);
        // Places count from 1 and rows from 0, so place 3 jumps to row 2. This has to follow
        // Generate, as there is no row to jump to before.
        _rankingPlayersHolderScoller->JumpTo(standing.rankOrder - 1);
    }

    // Called through IPVPArenaUI once BaseInitialize has handed this window to FollowArenaTimer;
    // nothing else here writes the remaining time.
    void UpdateArenaSeasonResetTimer(double time) override {
        _remainTimeText->setText(ArenaCountdown("season_ends_in", time));
    }

    FIELDS_AND_BASE(PVPArenaPlayerRankingModal, BaseModal, _rankingPlayersHolderScoller, _currnetPlayerControl,
                    _warningText, _remainTimeText, _warningButton, _closeButton)
};
COMPONENT(PVPArenaPlayerRankingModal);

struct PVPArenaRulesModal : BaseModal<EmptyModalData> {
    struct VisualData {
        Ref<Text> _descriptionText;
        Ref<Object> _container;
        int32_t rankId = 0;
        FIELDS(VisualData, _descriptionText, _container, rankId)
    };

    std::vector<VisualData> _visualData;
    Ref<Button> _closeButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        const std::vector<PVPRankingRemote>& ranks = Arena().RankingRemoteConfig().Ranks;
        // Lines are matched to the config by rank id, not by position. A line whose rank isn't in
        // the config is hidden and its text left as it was.
        for (const VisualData& line : _visualData) {
            const auto row = std::ranges::find(ranks, line.rankId, &PVPRankingRemote::RankId);
            line._container->setActive(row != ranks.end());
            if (row != ranks.end()) line._descriptionText->setText(RuleOf(*row));
        }
        co_return;
    }

    // Picks the sentence by which way the rank can move. With lastPromoted 10 and lastSafe 40, a
    // rank without demotion names 10, one without promotion names 40, and one with both names 10
    // and 41, the first place after lastSafe. Demotion is tested first, so a rank with neither
    // gets the first sentence. The rank must have bands, since the result is dereferenced at once.
    static std::string RuleOf(const PVPRankingRemote& row) {
        const auto [lastPromoted, lastSafe] = *Arena().TryGetRankBands(row.RankId);
        if (row.PercentDown <= 0)
            return formatText(Words(LocalizeKeys::KEY_ARENA_PROMOTION_AND_DEMOTION_DETAIL_1), lastPromoted);
        if (row.PercentUp <= 0)
            return formatText(Words(LocalizeKeys::KEY_ARENA_PROMOTION_AND_DEMOTION_DETAIL_3), lastSafe);
        return formatText(Words(LocalizeKeys::KEY_ARENA_PROMOTION_AND_DEMOTION_DETAIL_2), lastPromoted, lastSafe + 1);
    }

    FIELDS_AND_BASE(PVPArenaRulesModal, BaseModal, _visualData, _closeButton)
};
COMPONENT(PVPArenaRulesModal);

struct PVPArenaLogPlayerData : CellData {
    PVPArenaLogPlayerData(int index, PVPLogItemData fight, Ref<PVPPlayer> playerData, float localPlayerCombatPower)
        : CellData(index),
          fight(std::move(fight)),
          playerData(std::move(playerData)),
          localPlayerCombatPower(localPlayerCombatPower) {}
    PVPLogItemData fight;
    Ref<PVPPlayer> playerData;
    float localPlayerCombatPower;
};

struct PVPArenaLogPlayerControl : BaseCell<PVPArenaLogPlayerData> {
    Ref<PVPPlayerBlock> _player;
    Ref<Object> _winPanel, _defeatPanel;
    Ref<Text> _winEloIncreaseText, _defeatEloDecreaseText, _logTimeText;
    Ref<PriceButton> _revengeButton;
    Ref<Button> _infoButton;

    Task<> Fill(Ref<PVPArenaLogPlayerData> data) override {
        const PVPLogItemData& fight = data->fight;
        const Ref<PVPPlayer> attacker = data->playerData;
        _player->Show(*attacker, data->localPlayerCombatPower);
        _winPanel->setActive(fight.IsWin);
        _defeatPanel->setActive(!fight.IsWin);
        // Both texts are set whatever the outcome. A delta of 12 reads +12 in the first; the
        // second prints the number with the sign it has.
        _winEloIncreaseText->setText(formatText("+{0}", fight.DeltaEloPoint));
        _defeatEloDecreaseText->setText(std::to_string(fight.DeltaEloPoint));
        const int64_t now = Get<TimeManager>().NowInSeconds();
        // The log time is held between 0 and now, so the age can't be negative: with now at 1000,
        // a fight at 940 is 60 seconds old and one at 1030 is 0.
        _logTimeText->setText(
            StringExtensions::GetFormatedTime(double(now - std::clamp<int64_t>(fight.LogTime, 0, now))));
        _revengeButton->object().setActive(!fight.IsWin);
        // Both buttons open the same profile; only the second argument differs, true for a revenge
        // and false for a look.
        OfferFight(*_revengeButton, [attacker] { OpenProfile(attacker, true, true); });
        UIExtensions::SetClickListener(_infoButton, [attacker] { OpenProfile(attacker, false, true); });
        co_return;
    }

    FIELDS(PVPArenaLogPlayerControl, _player, _winPanel, _defeatPanel, _winEloIncreaseText, _defeatEloDecreaseText,
           _logTimeText, _revengeButton, _infoButton)
};
COMPONENT(PVPArenaLogPlayerControl);

struct PVPArenaPlayerLogModal : BaseModal<EmptyModalData> {
    Ref<BaseUnlimitedScroller> _logPlayersHolderScoller;
    Ref<Object> _emptyLogPanel;
    Ref<Button> _closeButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        run(ShowFights(Arena().GetLogs()));  // a silent server holds up only the list
        co_return;
    }

    // Fetches the attackers one after another in the order of the log and hands the rows over
    // together, so the list appears once the last answer is in.
    Task<> ShowFights(std::vector<PVPLogItemData> log) {
        // BaseInitialize doesn't wait for this task, so it may still be running when the window
        // closes.
        co_await StopOnClose();
        _emptyLogPanel->setActive(log.empty());
        const float ownPower = PlayerPVPArenaOperation::GetCombatPower(*Arena().GetMyCurrentPlayer());
        std::vector<Ref<CellData>> rows;
        for (const PVPLogItemData& fight : log) {
            const Ref<PVPPlayer> attacker = co_await Get<PVPService>().GetLogPlayer(fight.PlayerId, Life());
            // A fight whose attacker comes back empty is left out. The index counts the rows made
            // so far and has no gaps: of 3 fights without the second, the rows are 0 and 1.
            if (attacker) rows.push_back(make<PVPArenaLogPlayerData>(int(rows.size()), fight, attacker, ownPower));
        }
        co_await _logPlayersHolderScoller->Generate(ControlIds::PVP_ARENA_LOG_PLAYER, rows);
    }

    FIELDS_AND_BASE(PVPArenaPlayerLogModal, BaseModal, _logPlayersHolderScoller, _emptyLogPanel, _closeButton)
};
COMPONENT(PVPArenaPlayerLogModal);

}  // namespace
}  // namespace Runtime
