/*
 * Plays three seasons of each ranked event and checks that the payment after the end equals the
 * place and prizes its window showed a minute before. A Contest describes one event as data,
 * namely how to earn, which controls lead to the ranking and where the payment appears, and
 * SeasonEnds plays whatever it is given. A round runs beginSeason(), reads the promise, runs
 * endSeason(), then reads the result and claims it. The contests are made before a game runs and
 * outlive its restarts, so they hold functions that look an operation up when called, not
 * references to it.
 */
#include "core/ids/WindowIds.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniEventClaims.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "pvp/ArenaWindows.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// An event with a ranking, and what its player taps.
struct Contest {
    using Taps = std::vector<std::string>;

    // Also the test's name, so it must be unique in the suite and made of letters, digits or
    // underscores.
    std::string name;
    std::vector<UnlockFeatureType> features;
    std::function<double()> untilBegin, untilEnd;  ///< seconds
    // May stay empty, as for the arena, where the player earns nothing in the round.
    std::function<void(int)> earn{};               ///< what ranks the player
    // The board and the document a rival's score is sent to. If it is empty, beginSeason() uses
    // addRival() instead.
    std::function<std::pair<RankBoard, std::string>()> table{};
    // While it runs, from the home screen on
    Taps toPlace;
    std::string place;
    Taps toPrizes;
    std::string prizes;  ///< a mark on those of the player's place
    // After its end
    Taps toResult;
    std::string result;
    // Taps from the result to the payment. Empty where one window shows both.
    Taps toPayment{};
    std::string payment, claim;

    // GoogleTest finds this by the argument's type and names the contest in its messages. Without
    // it a failure would print the bytes of the struct.
    friend void PrintTo(const Contest& contest, std::ostream* out) { *out << contest.name; }
};

struct SeasonEnds : ArenaWindows, testing::WithParamInterface<Contest> {
    using Prizes = std::map<std::pair<ResourceType, int>, engine::BigInt>;
    // Where the player is when the season ends: at home in the running game, with the game closed,
    // or inside the looting screen.
    enum Game { OPEN, CLOSED, ELSEWHERE };
    // Time between the claim and the kill, so that the gems are in the save when the game is
    // killed.
    static constexpr float SECONDS_UNTIL_SAVED = 11;
    const Contest& contest = GetParam();

    /// Of the nearest object around the control that has any.
    static Prizes PrizesAt(const std::string& control) {
        Prizes prizes;
        // Climbs from the control to its parents and stops at the first one with resource cells
        // below it, so a mark beside the prizes is enough to find them. The result is empty if the
        // control is missing or nothing above it has cells.
        for (engine::Ref<engine::Object> place = find(control); place && prizes.empty(); place = place->parent())
            for (const auto& cell : place->findAllBelow<ResourceItemControl>()) {
                const ResourceId id = cell->ControlData()->resourceId;
                // Cells of the same resource are added up: two of 50 gems equal one of 100. Two
                // windows may therefore lay out the same prize differently and still compare as
                // equal.
                prizes[{id.ResourceType(), id.Id()}] += cell->ControlData()->resourceVale;
            }
        return prizes;
    }
    /// The number that it says, or the medal for the first three.
    static int PlaceAt(const std::string& control) {
        // Medals come first, since a row with a medal needn't say a number. _medals[0] stands for
        // place 1.
        for (int place = 1; place <= 3; ++place)
            if (find(control + "/_medals[" + std::to_string(place - 1) + "]")) return place;
        const std::string words = find(control + "/_rankText") ? text(control + "/_rankText") : text(control);
        // Reads from the first digit on, so "#11" gives 11 and "Looting Rush - Place 2" gives 2.
        // Words without a digit give 0, which is no place.
        const size_t number = words.find_first_of("0123456789");
        return number == words.npos ? 0 : std::stoi(words.substr(number));
    }
    static engine::BigInt Gems() { return owned(MoneyType::Gem); }

    void follow(const Contest::Taps& taps) {
        for (const std::string& control : taps) {
            press(control);
            // Both kinds of loading page must be gone before the next control is looked for, as it
            // may be part of the content that is still to come.
            waitUntil([] { return !find("_loading") && !find("_loadingPanel"); });
            settle();
        }
    }
    void goHome() {
        closeWindows();
        // The two screens have exits of their own, which can be pressed once no window covers
        // them. Arriving at home may open windows again, hence the second closing.
        if (find("modes/looting/_closeBtn")) press("modes/looting/_closeBtn");
        if (find("_eventOfferExitButton")) follow({"_eventOfferExitButton", "ui-modal-event-offers-gate/_exitButton"});
        runUntil([this] { return isAtHome(); }, 30);
        closeWindows();
    }
    void beginSeason(int rival) {
        markOffersAsSeen();
        // The time to the start is cut off at 0, so the clock never goes back for an event that
        // already runs: 7200 seconds before the start skip 10800, while 0 skips just the hour.
        skip(engine::TimeSpan::fromSeconds(std::max(contest.untilBegin(), 0.) + 3600));
        run(2);
        goHome();
        // The ranking is visited before points are earned, so the player has a table when
        // contest.table() is asked where to send the rival.
        follow(contest.toPlace);
        goHome();
        if (contest.earn) contest.earn(1000);
        if (rival && contest.table)
            sendAs("Ada", contest.table().first, contest.table().second, std::to_string(rival));
        else if (rival)
            addRival("Ada", rival);
        // Leaves one minute. The two minutes of endSeason() then lead one minute past the end,
        // whichever way they pass.
        skip(engine::TimeSpan::fromSeconds(contest.untilEnd() - 60));
        goHome();
    }
    void endSeason(Game game) {
        if (game == ELSEWHERE) press("modes/looting/_entryBtn");
        // A closed game finds the season over when it loads, an open one sees it end. Both ways
        // have to pay the same.
        game == CLOSED ? restart(engine::TimeSpan::fromMinutes(2)) : skip(engine::TimeSpan::fromMinutes(2));
        run(2);
        goHome();
    }
};

TEST_P(SeasonEnds, PayWhatTheirWindowShowedAMinuteBefore) {
    becomeFighter("Anna", 400, 40);
    for (const UnlockFeatureType feature : contest.features) unlock(feature);
    signIn();
    // The player earns 1000 a season, so in the point rankings a rival with 2000 is ahead and one
    // with 900 behind; 0 stands for no rival. Seasons follow each other in one save, so whatever a
    // payment leaves behind reaches the next round.
    for (const auto& [rival, game] : {std::pair(0, OPEN), {2000, CLOSED}, {900, ELSEWHERE}}) {
        SCOPED_TRACE(testing::Message() << "beside " << rival << " points, game " << game);
        beginSeason(rival);
        follow(contest.toPlace);
        const int place = PlaceAt(contest.place);
        follow(contest.toPrizes);
        // Kept as plain values, because the window and its cells are gone by the time the payment
        // is compared with them.
        const Prizes prizes = PrizesAt(contest.prizes);
        goHome();

        endSeason(game);
        follow(contest.toResult);
        EXPECT_EQ(PlaceAt(contest.result), place);
        follow(contest.toPayment);
        EXPECT_EQ(PrizesAt(contest.payment), prizes);
        // Taken before the claim. at() throws if the prizes hold no gems, so a contest fits this
        // test only if its place pays some.
        const engine::BigInt paid = Gems() + prizes.at({ResourceType::Money, int(MoneyType::Gem)});
        // The second tap must not pay again, and neither may the loading after the kill below.
        doubleTap(contest.claim);
        run(SECONDS_UNTIL_SAVED);
        EXPECT_EQ(Gems(), paid);
        killAndRestart();
        goHome();
        EXPECT_EQ(Gems(), paid);
    }
}

void Earn(MoneyType money, int amount) {
    Get<SaveLoadManager>().PlayerResourceOperation->AddResource(money, amount, ResourceEarnSourceType::None);
}

Contest OfTournament() {
    // The return type auto& matters: plain auto would copy the operation, and the copy would not
    // follow the game.
    const auto cup = []() -> auto& { return *Get<SaveLoadManager>().PlayerIntervalTournamentEventOperation; };
    // This event always has a season running here, so the time to begin is 0. The same button
    // leads to the ranking while the season runs and to the payment after it.
    return {.name = "tournament",
            .features = {UnlockFeatureType::IntervalTournament},
            .untilBegin = [] { return 0.; },
            .untilEnd = [=] { return cup().GetRemainTime(); },
            .earn = [](int cups) { Earn(MoneyType::IntervalTournamentCoin, cups); },
            .table = [=] { return std::pair(cup().Board(), cup().CurrentDocumentId()); },
            .toPlace = {"_tournamentItemControl/_clickButton"},
            .place = "_currentPlayerItemControl",
            .toPrizes = {"_currentPlayerItemControl/_rewardButton"},
            .prizes = "_tooltipResourceDisplayer/_panelView",
            .toResult = {"_tournamentItemControl/_clickButton"},
            .result = "_rankDescriptionText",
            .payment = "_receiveRewardContainer",
            .claim = "_claimRewardButton"};
}

Contest OfRush(RushEventType type, UnlockFeatureType feature) {
    const auto rush = [=]() -> auto& { return *Get<SaveLoadManager>().GetRushOperation(type); };
    // Strings of their own and not pointers, as the paths are joined from them and the names are
    // used in several places.
    const std::string window = ModalIds::RUSH_EVENT_ITEM_GATE, result = ControlIds::RUSH_EVENT_RECEIVE_REWARDS,
                      name(engine::enumName(type));
    // Takes the target from the first quest of the rush, so the same code earns points in each
    // type without knowing what it counts.
    const auto earn = [=](int points) {
        const QuestConfigItem& quest = rush().GetQuestConfigs().front();
        Get<QuestManager>().UpdateQuests(quest.questType, quest.questTargetId, points, {.force = true});
    };
    return {
        .name = name + "Rush",
        .features = {UnlockFeatureType::EventRush, feature},
        .untilBegin = [=] { return rush().GetRemainTimeToStart(); },
        .untilEnd = [=] { return rush().GetRemainTime(); },
        .earn = earn,
        .table = [=] { return std::pair(rush().Board(), rush().CurrentDocumentId()); },
        .toPlace = {"_eventRushItemControl/_clickButton", "ui-sheet-rush-event-list/" + name, window + "/_toggles[2]"},
        .place = window + "/_currentItemControl",
        .toPrizes = {window + "/_toggles[1]"},
        .prizes = std::string(ControlIds::RUSH_EVENT_REWARD_ITEM) + "/_yourLook",
        .toResult = {"_eventRushItemControl/_clickButton"},
        .result = result + "/_titleText",
        .payment = result,
        .claim = result + "/_claimButton"};
}

Contest OfMiniEvent(EventId id, Contest::Taps toEvent, Contest::Taps toResult) {
    const auto event = [=]() -> auto& { return MiniEventClaims::Season(id); };
    const std::string window = ModalIds::MINI_EVENT_LEADER_BOARD, result = ModalIds::MINI_EVENT_RECEIVE_REWARDS;
    // The hunt is ranked by zombies found, the others by the currency of their milestones.
    const auto earn = [=](int points) {
        if (id == EventId::ZombieHunt)
            Get<SaveLoadManager>().PlayerZombieHuntEventOperation->FoundZombie(points);
        else
            Earn(MiniEventClaims::Board(id).MilestoneMoneyType(), points);
    };
    // The caller gives the way to the event and the rank button is added here. The way to the
    // result stays apart, since an ended event is entered through its reward.
    toEvent.push_back("_rankButton");
    return {.name = std::string(engine::enumName(id)),
            .features = {UnlockFeatureType::Looting, UnlockFeatureType::MiniGameEvent},
            .untilBegin = [=] { return event().GetRemainTimeToStart(); },
            .untilEnd = [=] { return event().GetRemainTime(); },
            .earn = earn,
            .table = [=] { return std::pair(RankBoard(id, event().CurrentSeasonId()), event().CurrentDocumentId()); },
            .toPlace = toEvent,
            .place = window + "/_currentItemControl",
            .toPrizes = {window + "/_currentItemControl/_rewardButton"},
            .prizes = std::string(ControlIds::RUSH_EVENT_REWARD_ITEM) + "/_yourLook",
            .toResult = toResult,
            .result = result + "/_rankText",
            .payment = result + "/_rankContainer",
            .claim = result + "/_claimButton"};
}

/// Too little for a stage's reward.
Contest OfEventMap() {
    // Its ranking lies inside the map's own screen, so the player has to leave through the exit
    // that goHome() looks for.
    const auto map = []() -> auto& { return *Get<SaveLoadManager>().PlayerEventOfferOperation; };
    const std::string result = ModalIds::EVENT_OFFER_RECEIVE_REWARDS;
    return {
        .name = "map",
        .features = {UnlockFeatureType::EventOffer},
        .untilBegin = [=] { return map().GetRemainTimeToStart(); },
        .untilEnd = [=] { return map().GetRemainTime(); },
        .earn = [](int points) { Earn(MoneyType::EventRankCurrency, points); },
        .table = [=] { return std::pair(RankBoard(EventId::EventOffer, map().EventId()), map().CurrentDocumentId()); },
        .toPlace = {"_eventOfferItemControl/_clickButton", "ui-modal-event-offers-gate/_enterButton",
                    "tabs/rank/_entryBtn"},
        .place = "_currentItemControl",
        .toPrizes = {"_rankRewardsButton"},
        .prizes = std::string(ControlIds::EVENT_OFFER_RANK_REWARD_ITEM) + "/_yourLook",
        .toResult = {"_eventOfferItemControl/_clickButton"},
        .result = result + "/_rankText",
        .payment = result + "/_rankContainer",
        .claim = result + "/_claimButton"};
}

Contest OfArena() {
    // Has neither earn nor table, so its rival comes from addRival(). Result and payment are two
    // windows here, joined by the next button.
    const std::string lobby = "ui-modal-pvp-arena-game/", result = ModalIds::PVP_ARENA_FINISHED_SEASON_RANK_INFO,
                      payment = ModalIds::PVP_ARENA_FINISHED_SEASON_REWARDS;
    return {.name = "arena",
            .features = {UnlockFeatureType::Arena},
            .untilBegin = [] { return 0.; },
            .untilEnd = [] { return Get<SaveLoadManager>().PlayerPVPArenaOperation->GetRemainTimeToResetSeason(); },
            .toPlace = {"ui-screen-home/modes/arena/_entryBtn"},
            .place = lobby + "_rankText",
            .toPrizes = {lobby + "_arenaSeasonRewardButton"},
            .prizes = "_youAreHere",
            .toResult = {"ui-screen-home/modes/arena/_entryBtn"},
            .result = result + "/_yourRankItemControl",
            .toPayment = {result + "/_nextButton"},
            .payment = payment + "/_container",
            .claim = payment + "/_claimButton"};
}

// Leads to the running hunt. After its end the first step is the same, but the reward content is
// pressed instead of the button.
const Contest::Taps TO_HUNT{"modes/looting/_entryBtn", "_zombieHuntEventControl/_clickButton"};

// Each rush is paired with the feature that its points come from. The stars need nothing beyond
// the rushes themselves, so that contest names the same feature twice. The function at the end
// turns a contest's name into the test's name.
INSTANTIATE_TEST_SUITE_P(
    Of, SeasonEnds,
    testing::Values(OfTournament(), OfRush(RushEventType::Tactical, UnlockFeatureType::Tactical),
                    OfRush(RushEventType::Looting, UnlockFeatureType::Looting),
                    OfRush(RushEventType::WinArena, UnlockFeatureType::Arena),
                    OfRush(RushEventType::FeedPet, UnlockFeatureType::BattlePet),
                    OfRush(RushEventType::Star, UnlockFeatureType::EventRush),
                    OfRush(RushEventType::EventCurrency, UnlockFeatureType::EventOffer),
                    OfMiniEvent(EventId::BoatBreaker, {"right/_listItemControl[0]/_clickButton"}, {"_rewardContent"}),
                    OfMiniEvent(EventId::EasterEgg, {"right/_listItemControl[1]/_clickButton"}, {"_rewardContent"}),
                    OfMiniEvent(EventId::SlotMachine, {"right/_listItemControl[2]/_clickButton"}, {"_rewardContent"}),
                    OfMiniEvent(EventId::ZombieHunt, TO_HUNT, {TO_HUNT[0], "_zombieHuntEventControl/_rewardContent"}),
                    OfEventMap(), OfArena()),
    [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace Runtime
