/*
 * Shows how an arena fight ended: both players with their Elo and its change, the master points,
 * and the ways on from here. One flag, isWin, decides the colours, the objects that are visible
 * and where the next button leads. The values are read from the player's current state, and the
 * changes that come with the window's data are only written beside them.
 */
#include "core/messages/SceneMessages.h"
#include "looting/ui/LootingWindowData.h"
#include "pvp/ui/ArenaWindow.h"
#include "shop/ui/ShopArenaItem.h"

namespace Runtime {
namespace {

constexpr const char *RESULT_WIN_COLOUR = "dark-green", *RESULT_LOSE_COLOUR = "dark-red";

// The sign comes from isGain and the number from the absolute change, so 1200 with a loss of 15
// reads "1200 (-15)" whether the change is passed as 15 or as -15. The change is not added to the
// value.
std::string WithChange(const std::string& value, bool isGain, int change) {
    return value + " " +
           InColor(isGain ? RESULT_WIN_COLOUR : RESULT_LOSE_COLOUR,
                   formatText("({0}{1})", isGain ? "+" : "-", std::abs(change)));
}

struct PVPArenaResultSide : engine::Component {
    Ref<PVPPlayerBlock> _player;
    Ref<Text> _titleText;
    Ref<Object> _winnerLook;

    void Show(const PVPPlayer& player, bool hasWon, int change) {
        _player->Show(player);
        // Replaces the plain Elo that Show has just written, so the block in this layout must have
        // an Elo text.
        _player->_eloPointText->setText(WithChange(std::to_string(player.Elo), hasWon, change));
        _titleText->setText(
            InColor(hasWon ? RESULT_WIN_COLOUR : RESULT_LOSE_COLOUR, Words(hasWon ? "winner" : "loser")));
        _winnerLook->setActive(hasWon);
    }

    FIELDS(PVPArenaResultSide, _player, _titleText, _winnerLook)
};
COMPONENT(PVPArenaResultSide);

/// All that it shows is booked already. A win leads on to its chest and nowhere else.
struct PVPArenaBattleResultModal : BaseModal<PVPArenaBattleResultModalData> {
    Ref<PVPArenaResultSide> _localSide, _opponentSide;
    Ref<Text> _masterPointText;
    std::vector<Ref<Object>> _winObjects, _loseObjects;
    Ref<Button> _nextButton, _tapToNextButton, _lootingButton, _tacticalButton, _petButton;
    Ref<ShopArenaItemControl> _shopArenaItemControl;

    Task<> BaseInitialize(Ref<PVPArenaBattleResultModalData> data) override {
        const bool isWin = data->isWin;
        // One number serves both sides with opposite signs: after a win worth 20 the player reads
        // +20 and the opponent -20.
        const int change = isWin ? data->deltaEloPointWhenWin : data->deltaEloPointWhenLose;
        _localSide->Show(*Arena().GetMyCurrentPlayer(), isWin, change);
        _opponentSide->Show(*data->fightPVPPlayer, !isWin, change);
        const BigInt points = Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::MasterPoint);
        // Master points are shown as a gain after a defeat as well.
        _masterPointText->setText(WithChange(points.toString(), true, data->deltaMasterPoint));
        SetAllActive(_winObjects, isWin);
        SetAllActive(_loseObjects, !isWin);

        for (const Ref<Button>& button : {_nextButton, _tapToNextButton})
            UIExtensions::SetClickListener(button, [isWin] { OnClickNextButton(isWin); });
        // Each listener takes its own copy of the destination, because the list is gone once the
        // loop ends while the listener waits for a tap.
        for (const auto& [button, way] : {std::pair(_lootingButton, GoToType::ByLootingGear),
                                          {_tacticalButton, GoToType::ByLevelUpTactical},
                                          {_petButton, GoToType::ByLevelUpPet}})
            UIExtensions::SetClickListener(button, [to = way] { DataUtils::TriggerGoTo(MoneyType::None, to); });
        // The shop offer is prepared only after a defeat. It comes last, so the buttons already
        // work while it loads.
        if (!isWin) co_await _shopArenaItemControl->Initialize(FirebaseSourceUI::ARENA_RESULT_SCREEN);
    }

    static void OnClickNextButton(bool isWin) {
        // Ignores taps while windows are changing, so a second tap, or one on the other next
        // button, does not start the way on again.
        if (Get<UIManager>().IsTransitioning()) return;
        if (isWin) return OpenModal(ModalIds::FIGHT_SELECT_REWARD, make<FightSelectRewardModalData>(true));
        // After a defeat the arena's scene is called up again, and only then is a flash sale
        // looked for.
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::PVPArenaGame, true});
        engine::run(DataUtils::CheckTriggerAndDisplayFlashSale(MoneyType::None, false, true, true));
    }

    FIELDS_AND_BASE(PVPArenaBattleResultModal, BaseModal, _localSide, _opponentSide, _masterPointText, _winObjects,
                    _loseObjects, _nextButton, _tapToNextButton, _lootingButton, _tacticalButton, _petButton,
                    _shopArenaItemControl)
};
COMPONENT(PVPArenaBattleResultModal);

}  // namespace
}  // namespace Runtime
