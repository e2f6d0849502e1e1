/*
 * Opens the game's windows one after another and compares pictures of them, so that a window which
 * shows something stale or forgets something is found. One class opens, scrolls, buys and claims
 * like a player. The class derived from it prepares a late player, makes changes happen and holds
 * two pictures against each other: an earlier visit against a later one, or a window that stayed
 * open against the same one opened anew. Pictures keep only what stood still while they were
 * taken, and a list of paths excuses differences that are right. Customers are sent away before
 * comparing, since their orders would change purse and quests between two pictures.
 */
#include <algorithm>
#include <ranges>
#include <regex>
#include <set>

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/config/DataConfigManager.h"
#include "core/l10n/LocalizationManager.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/PetConfig.h"
#include "core/tables/looting/LootingFlagConfig.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/time/TimeManager.h"
#include "core/types/Quests.h"
#include "core/types/Tutorials.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/graphics/Text.h"
#include "engine/json/Json.h"
#include "engine/number/Random.h"
#include "event_offer/EventMapTest.h"
#include "events/leaderboards/LoadingPanel.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "shop/ui/StoreButton.h"
#include "support/EveryWindow.h"
#include "support/LatePlayer.h"
#include "support/WindowPicture.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/MayInterrupt.h"
#include "ui/common/ShopTabToggle.h"

namespace Runtime {
namespace {

using engine::TimeSpan;

/// Differences that are right, by the paths of their objects.
bool mayDiffer(const std::string& path) {
    // One alternative found anywhere in a path excuses the difference. Those that end with a slash
    // right after a window's name excuse everything inside that window, so a new entry should name
    // as long a piece of the path as it can.
    static const std::regex paths(
        // Rivals in the arena are drawn anew every eight minutes, others earn all the time.
        "pvp-arena-(game|ranking-player-info|rewards|fight-player-info)/"
        ".*(player|[rR]ank|_warningText|_youAreHere|_list)|"
        "(event-offer-leaderboard|interval-tournament-event)/.*([rR]ank|_pointText|_scroller)|"
        // The player's place in a table is found by opening the window.
        "rush-event-.*([rR]ank|_separator)|"
        // Tables of one season's event, whose window closes beneath them when it ends.
        "easter-egg-change-roll|slot-machine-matches-rewards|"
        // Offers that come, take turns and go by their own clocks, which begin when the game offers them.
        "_loopAdsOfferItemControl|_investorItemControl|event-offers-single-pack/|starter-pack-new/.*_remainTime|"
        "ui-screen-home-event-offer/.*event_pack_|"
        // News that stay until the player answers them.
        "rush-event-gate/panel/content/_(close|rewards)Panel|ui-screen-home-event-offer/quest-note|"
        // Open with the tab where something can be claimed.
        "ui-modal-return-rewards/|ui-modal-onboard-quest/|"
        // Raises what it shows as it opens.
        "looting-tactical-upgraded/|"
        // What was earned until it opened, and is paid when it closes.
        "event-offer-offline-rewards/.*_goldValues");
    return std::regex_search(path, paths);
}

/// Marks of what is new go with the first look.
bool isNews(const std::string& path) { return path.find("/dot/") != path.npos; }

/// The player's hands and eyes. Frames are long, for there are many windows.
class WindowVisits : public EventMapTest {
protected:
    // Hides the find of EngineTest, which takes paths in the scene, while this one takes the id of
    // a window. It gives null when the window isn't open. Windows may close while frames pass, so
    // callers ask again after stepping and don't keep the result.
    static engine::Ref<engine::Object> find(const std::string& windowId) {
        const auto modal = Get<UIManager>().FindModal(windowId);
        return modal ? &modal->object() : nullptr;
    }

    // Rounds up to whole strides: 0.7 seconds become two steps of 0.5, thus a full second.
    void wait(float seconds) {
        constexpr float stride = 0.5f;
        for (float left = seconds; left > 0; left -= stride) step(stride);
    }
    // Gives a window time to come to rest, and up to ten seconds more while a loading panel is
    // below it. One that still loads after that is taken as it is.
    void rest(const std::string& id) {
        wait(1.5f);
        for (int looks = 0; looks < 20 && find(id) && find(id)->findBelow<LoadingPanel>(); ++looks) wait(0.5f);
    }

    /// Opens it alone, at one of its tabs; false when it has no such tab.
    bool openAt(const OpenableWindow& window, size_t tab) {
        closeAbove("");
        // The same seed before each opening makes a window that draws lots draw the same ones, so
        // that two openings can be compared.
        engine::Random::seed(1);
        const engine::Task<> opening = UIManager::ShowWhenIdle(window.id, window.data);
        while (!opening.isDone()) step(0.1f);
        rest(window.id);
        // The first tab counts as there even when the window has closed by itself, so loops over
        // tabs visit each window at least once. For a later tab a window that is gone ends the
        // loop.
        if (tab == 0 || !find(window.id)) return tab == 0;
        // Windows use toggles for other things too. Only those with one of the two tab components
        // are counted as tabs.
        std::vector<engine::Ref<engine::Toggle>> tabs = find(window.id)->findAllBelow<engine::Toggle>();
        std::erase_if(tabs, [](const auto& toggle) {
            return !toggle->object().template get<CharacterTabToggle>() &&
                   !toggle->object().template get<ShopTabToggle>();
        });
        // With tabs A, B and C of which B is on, the order becomes B, A, C. So tab 0 is what the
        // window opened with, tab 1 turns on A and tab 2 turns on C. Each is visited once,
        // wherever the window begins.
        std::ranges::stable_partition(tabs, &engine::Toggle::isOn);  // it opened with this one
        // Ends the callers' loops. A window without tabs comes here with tab 1 and an empty list.
        if (tab >= tabs.size()) return false;
        tabs[tab]->setIsOn(true);
        rest(window.id);
        return true;
    }

    /// Without a name it closes all.
    void closeAbove(const std::string& id) {
        const UIManager& windows = Get<UIManager>();
        // Done when nothing moves and either the named window is on top or no window is open. If
        // the named one is no longer there, the others are therefore closed as well.
        const auto isDone = [&] {
            const bool isOnTop = find(id) && windows.CurrentModal() == windows.FindModal(id);
            return !windows.IsTransitioning() && (isOnTop || !windows.IsOpenedAModal());
        };
        for (int frames = 0; !isDone(); ++frames) {
            // At 0.1 seconds a frame this gives up after 50 seconds. The assertion leaves only
            // this method, and its caller goes on after the failure.
            ASSERT_LT(frames, 500) << "the windows don't end";
            // A window in transition is left to finish first; closing is asked for again in a
            // later frame if something is still above.
            if (!windows.IsTransitioning()) BaseModal<>::Close(false);
            step(0.1f);
        }
    }

    /// What blinks or moves is left out.
    WindowPicture look(const std::string& id) {
        // An empty picture means that the window closed by itself, before or during the look.
        // Comparisons rely on this to tell it from a window that merely changed.
        if (!find(id)) return {};
        WindowPicture picture = PictureOf(*find(id));
        // The gaps are uneven, with looks after 0.1, 0.8 and 1.9 seconds. With even gaps,
        // something blinking in the same rhythm would be caught in the same state each time and
        // seem to stand still.
        for (const float seconds : {0.1f, 0.7f, 1.1f}) {
            step(seconds);
            if (!find(id)) return {};
            LeaveOutMoving(picture, PictureOf(*find(id)));
        }
        return picture;
    }
    WindowPicture lookAtScreen(const std::string& id) {
        // Screens aren't modal windows, so they are looked up by their path in the scene. The
        // screen must be there during all twenty seconds of the look.
        WindowPicture picture = PictureOf(*EngineTest::find(id));
        for (int looks = 0; looks < 20; ++looks) {  // offers take turns
            wait(1);
            LeaveOutMoving(picture, PictureOf(*EngineTest::find(id)));
        }
        return picture;
    }

    static std::vector<engine::vec2> placesOfLists(const std::string& id) {
        std::vector<engine::vec2> places;
        if (find(id))
            for (const auto& list : find(id)->findAllBelow<engine::ScrollView>()) places.push_back(list->position());
        return places;
    }
    /// Some open where there is something to do.
    void scrollLists(const std::string& id, const std::vector<engine::vec2>& places) {
        // Needs no frame when the lists are already in place. Otherwise it compares by order, not
        // by name, and a change may have added or removed a list, so only as many are moved as
        // both sides have.
        if (!find(id) || placesOfLists(id) == places) return;
        const auto lists = find(id)->findAllBelow<engine::ScrollView>();
        for (size_t i = 0; i < std::min(lists.size(), places.size()); ++i)
            for (const engine::Axis axis : {engine::Axis::Horizontal, engine::Axis::Vertical})
                lists[i]->setPosition(axis, places[i][int(axis)]);
        step(0.1f);
    }
    void scrollLists(const std::string& id) {
        if (!find(id)) return;
        // Sends each list to its farther end on both axes: from 0.2 to 1, from 0.8 to 0. A window
        // that remembers where it was scrolled then differs at its next opening.
        for (const auto& list : find(id)->findAllBelow<engine::ScrollView>())
            for (const engine::Axis axis : {engine::Axis::Horizontal, engine::Axis::Vertical})
                list->setPosition(axis, list->position()[int(axis)] < 0.5f);
        step(0.1f);
    }
    void claimAll(const std::string& id) {
        // The whole label must be one of these words, so this finds buttons only while the game
        // speaks English.
        static const std::set<std::string> words{"Claim", "Free"};
        if (!find(id)) return;
        // The buttons are gathered once before the first click. Those that a claim brings into the
        // window aren't clicked in the same call.
        for (const auto& button : find(id)->findAllBelow<engine::Button>()) {
            const auto label = button->object().findBelow<engine::Text>();
            if (!label || !words.contains(label->text()) || !button->canClick()) continue;
            button->onClick();
            wait(1);
            // A claim may open a window of its own above this one, which must go before the next
            // button is clicked.
            closeAbove(id);
        }
    }

    /// Asks the store for what its button of this number sells. False when there is none, or it sells nothing now.
    bool orderFrom(const std::string& id, size_t number) {
        // Buttons are counted in the order in which they are found below the window. A window that
        // is gone has none, so each number is refused.
        const auto sellers = find(id) ? find(id)->findAllBelow<StoreButton>() : std::vector<engine::Ref<StoreButton>>();
        const auto button = number < sellers.size() ? sellers[number]->object().findBelow<engine::Button>() : nullptr;
        if (!button || !button->canClick()) return false;
        button->onClick();
        // Questions that may come between the click and the store, each with the button that leads
        // on to the purchase. In two of them that is the one named cancelButton.
        const std::string goOn[] = {std::string(ModalIds::CONFIRM_ACTION_CUSTOM_2) + "/cancelButton",
                                    std::string(ModalIds::CONFIRM_ACTION_CUSTOM) + "/cancelButton",
                                    std::string(ModalIds::CLAIM_VIP_COIN_CONFIRM) + "/_confirmButton"};
        const std::string answer = "test-panel/acceptButton";
        // Waits up to four seconds for the store's panel and answers the questions on the way.
        // They are pressed only when no window is moving.
        for (int frames = 0; frames < 40 && !EngineTest::find(answer); ++frames) {
            step(0.1f);
            for (const std::string& question : goOn)
                if (EngineTest::find(question) && !Get<UIManager>().IsTransitioning()) press(question);
        }
        // When true, the store's panel is still open and nothing is bought yet. The caller decides
        // when the answer comes, by answerStore.
        return bool(EngineTest::find(answer));
    }
};

// Holds the comparisons that the tests share, and the changes they are fed with. A test first
// makes its player, then passes a list of windows and mostly also a list of changes.
class EveryWindowTest : public WindowVisits {
protected:
    using Windows = std::vector<OpenableWindow>;
    // The name appears in the trace of a failure. In expectToFollow, happen is called again for
    // each window and tab and isn't undone, so a change must bear repeating and must not count on
    // a fresh player.
    struct Change {
        const char* name;
        std::function<void()> happen;
    };
    using Changes = std::vector<Change>;

    // The order counts. The data is made in a running game, then a restart lets the game begin
    // with it. The stage is finished after that, and windows which came up meanwhile are closed
    // last, so tests begin with none open.
    void beLatePlayer(size_t kindsOfThings = 1000) {
        restartWithRemote(LatePlayer::Events());
        LatePlayer::Make(kindsOfThings);
        player().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_ONLINE_STREAK);
        restart();
        LatePlayer::FinishStage();
        closeWindows();
    }
    // A restart ends at home, so the map has to be entered again, after the windows that greet the
    // player are closed.
    void restartOnMap() {
        restart();
        closeWindows();
        enterMap();
    }
    /// Nobody is served any more, so that neither purse nor quests move by themselves.
    static void closeStalls() { Get<OrderProcessManager>().DeInitialize(); }

    /// Opens each window three times, the last time after a restart, and leaves its lists scrolled.
    void expectSameEachTime(Windows (*windows)(), const std::function<void()>& restartThere) {
        // Takes the function and not its list, and calls it in each round, so that the windows of
        // the last round are asked for after the restart. Pictures are kept by window and tab, and
        // each round replaces those of the one before.
        std::map<std::pair<std::string, size_t>, WindowPicture> before;
        for (int round = 0; round < 3; ++round) {
            if (round == 2) restartThere();
            closeStalls();
            // An activity lasts half an hour, and its window shows whether it runs.
            player().PlayerData->Segment()->IntervalActivityEventTycoonData->TriggerTime = Get<TimeManager>().Now();
            // This seed is for what the list of windows may draw; openAt seeds again before each
            // window.
            engine::Random::seed(1);
            for (const OpenableWindow& window : windows())
                for (size_t tab = 0; openAt(window, tab); ++tab) {
                    const WindowPicture picture = look(window.id);
                    // Comes after the picture, so that the next opening must find its own way back
                    // to the place where the lists begin.
                    scrollLists(window.id);
                    // The second round may have lost marks of news that the first one still
                    // showed. The third is held against the second, when the marks are gone, so
                    // here they get no excuse: a restart mustn't bring them back.
                    if (round > 0) expectSame(before[{window.id, tab}], picture, round == 1 ? isNews : nullptr);
                    before[{window.id, tab}] = picture;
                }
            closeAbove("");
        }
    }

    /// Each window stays open while something changes, and then looks like one that is opened now. Before that the
    /// player may earn and take all there is, so that something can end and come back.
    void expectToFollow(const Windows& windows, const Changes& changes, bool earnsFirst = false) {
        // Goes through each change at each tab of each window. A comparison ends with the window
        // opened anew at the same tab, and this is the one that stays open during the next change.
        closeStalls();
        for (const OpenableWindow& window : windows)
            for (size_t tab = 0; openAt(window, tab); ++tab)
                for (const Change& change : changes) {
                    SCOPED_TRACE("after change " + std::string(change.name));
                    // Fills quests and every currency but None, the scores included, and opens the
                    // window again so that it offers what can now be claimed. Only then is there
                    // something for the change to end or renew.
                    if (earnsFirst) {
                        advanceQuests(100000);
                        setMoney(20000, std::regex("None"));
                        openAt(window, tab);
                        claimAll(window.id);
                    }
                    change.happen();
                    expectSameOnceReopened(window, tab);
                }
        closeAbove("");
    }

    /// It stays open all the time. What a restart builds anew looks like it.
    void expectScreenToFollow(const std::string& id, const Changes& changes,
                              const std::function<void()>& restartThere) {
        for (const Change& change : changes) {
            SCOPED_TRACE("after change " + std::string(change.name));
            closeStalls();
            change.happen();
            leaveFor({});  // he is paid for the days as after a restart
            run(1);
            closeWindows();
            // The picture of the screen that stayed must be taken before the restart, which
            // replaces it.
            const WindowPicture stayed = lookAtScreen(id);
            restartThere();
            closeWindows();
            // Needed again after the restart, for orders would otherwise move the purse during the
            // second look.
            closeStalls();
            expectSame(stayed, lookAtScreen(id));
        }
    }

    // ---- Changes

    static void advanceQuests(int by) {
        // Quests are advanced by type and target together, so targets 0 to 19 are tried with each
        // type. Larger numbers aren't reached.
        constexpr int targets = 20;
        for (const engine::EnumEntry& type : engine::enumInfo<QuestType>().entries())
            for (int target = 0; target < targets; ++target)
                Get<QuestManager>().UpdateQuests(QuestType(type.value), target, by);
    }
    // Sets the amounts and doesn't add to them. The exception is searched for within the name of a
    // currency, so "Point" spares each one whose name contains it.
    static void setMoney(int amount, const std::regex& except) {
        for (const engine::EnumEntry& money : engine::enumInfo<MoneyType>().entries())
            if (!std::regex_search(std::string(money.name), except)) setOwned(MoneyType(money.value), amount);
    }
    static Changes ofPurseAndQuests() {
        static const std::regex scores(  // rise only by claims in a window of their own
            "None|Milestone|TaskCoin|TournamentCoin|QuestCoin|Rank|Point");
        // The order lets the purse fall to 100 and then rise to 20000, so that a window left open
        // must first forbid and then allow what costs something in between.
        return {{"of nothing left", [] { setMoney(100, scores); }},  // with less some places give a start
                {"of much", [] { setMoney(20000, scores); }},
                {"of quests", [] { advanceQuests(1); }}};
    }
    /// Some of everything arrives, as from packs that the store delivers late.
    static void giveThings() {
        const auto giveEach = [](ResourceType type, const auto& rows) {
            // The first twelve rows of a table are enough to fill a list. Their ids are narrowed
            // to 16 bits, so tables used here must keep to ids up to 65535.
            for (const auto& [id, row] : std::views::take(rows, 12)) give({type, uint16_t(id)});
        };
        // The argument only names the type of the table; the empty object passed in is never read.
        const auto tableOf = [](auto table) { return Get<DataConfigManager>().GetData<decltype(table)>(); };
        giveEach(ResourceType::Costume, tableOf(CostumeConfig())->map);
        // Blueprints go by the ids of the costumes they belong to, so they share that table.
        giveEach(ResourceType::Blueprint, tableOf(CostumeConfig())->map);
        giveEach(ResourceType::Pet, tableOf(PetConfig())->map);
        giveEach(ResourceType::Skin, tableOf(CharacterConfig())->map);
        giveEach(ResourceType::Flag, tableOf(LootingFlagConfig())->map);
        for (const engine::EnumEntry& tier : engine::enumInfo<SkinTierType>().entries())
            give({ResourceType::RandomLootingSkin, uint16_t(tier.value)}, 4);
        for (const RarityType rarity : {RarityType::Common, RarityType::Rare, RarityType::Epic}) {
            give({ResourceType::Egg, uint16_t(rarity)});
            give({ResourceType::RandomZombiePet, uint16_t(rarity)}, 3);
        }
        PlayerLootingOperation& looting = *player().PlayerLootingOperation;
        // Three copies of each pet, so that lists also have to deal with several of a kind.
        for (const auto& [id, row] : tableOf(LootingPetConfig())->map)
            for (int copy = 0; copy < 3; ++copy) looting.CreateNewLootingPetData(id, RarityType::Common, 1);
        std::vector<int32_t> gadgets;
        for (const auto& [id, row] : tableOf(LootingTacticalEquipmentConfig())->map) gadgets.push_back(id);
        looting.AddLootingTacticalEquipments(gadgets);
    }
    template <class Document>
    static auto keeping(engine::Ref<Document> document) {
        // The text is written once, when keeping is called, and the result can be called as often
        // as wanted. It refills the same object, so others that point to it see the old content
        // again. It is emptied first, so that things added since don't depend on the reading to
        // vanish.
        return [document, saved = engine::json::write(*document)] {
            *document = Document();
            engine::json::read(saved, engine::typeInfo<Document>(), document.get());
        };
    }

    Changes ofOffers() {
        const auto begin = [] {
            PlayerShopOperation& shop = *player().PlayerShopOperation;
            player().PlayerGeneralOperation->SetBoostAdsTime(600, false);
            shop.CheckAndTriggerFlashSale(MoneyType::Gem, false, false);
            shop.ForceTriggeredFlashSale(IAPProductId::GemFomoPacket1);
        };
        const auto end = [this] {
            // The remaining time is asked when the change happens, not when the list is made, for
            // the sale begins only with the change before it. One second more makes sure that it
            // is over.
            skip(TimeSpan::fromSeconds(1 + player().PlayerShopOperation->GetRemainTimeToStopFlashSale()));
        };
        return {{"of a boost and a sale", begin}, {"of their end", end}};
    }
    Change ofDays(const char* name, int days) {
        // Captures the number of days by value, as the function runs long after ofDays has
        // returned. 28 days are skipped as 672 hours at once.
        return {name, [=, this] {
                    skipHours(24 * days);
                    for (int second = 0; second < 6; ++second) step(1);  // events look for their next season
                }};
    }
    Changes ofCalendar() { return {ofDays("of day", 1), ofDays("of season", 28)}; }

    // Works in a fixed order: picture and places of the lists are taken from the window that
    // stayed, then it is opened anew and scrolled to the same places, since other rows in view
    // would count as differences.
    void expectSameOnceReopened(const OpenableWindow& window, size_t tab) {
        rest(window.id);
        const WindowPicture stayed = look(window.id);
        const std::vector<engine::vec2> places = placesOfLists(window.id);
        openAt(window, tab);
        // Checked only after opening it again, so that the window is there for the caller's next
        // change even when there is nothing to compare.
        if (stayed.empty()) return;  // some close by themselves
        scrollLists(window.id, places);
        expectSame(stayed, look(window.id));
    }

    static void expectSame(const WindowPicture& before, const WindowPicture& after,
                           bool (*isRight)(const std::string& path) = nullptr) {
        // Each line describes one difference, with the path before the first colon and space. Each
        // that isn't excused is a failure of its own and doesn't stop the test, so one run shows
        // them all.
        std::istringstream differences(DifferencesOf(before, after));
        for (std::string line; std::getline(differences, line);) {
            const std::string path = line.substr(0, line.find(": "));
            if (!mayDiffer(path) && !(isRight && isRight(path))) ADD_FAILURE() << line;
        }
    }
};

TEST_F(EveryWindowTest, OpensForALatePlayerAndClosesAgain) {
    LocalizationManager::SetLanguage("German");  // its long words find the places that are too small
    beLatePlayer();
    for (const OpenableWindow& window : EveryWindow()) {
        SCOPED_TRACE(window.id);
        // An exception or a visit that isn't finished in time fails for this window only, and the
        // loop goes on to the next.
        EXPECT_NO_THROW(EXPECT_TRUE(finish(Visit(window, 1), 20)));
    }
}

TEST_F(EveryWindowTest, LetsNoOfferOpenAboveAPrizeOrAPack) {
    static const std::regex prizesAndPacks(
        "-bundles|-buy-coin|hunt-result|new-stage-receive|seven-days|return-rewards|activity-sale");
    beLatePlayer();
    for (const OpenableWindow& window : EveryWindow()) {
        if (!std::regex_search(window.id, prizesAndPacks)) continue;
        openAt(window, 0);
        EXPECT_FALSE(MayInterrupt()) << window.id;
    }
    closeAbove("");
    // Without this last look, a MayInterrupt that always refuses would pass the test.
    EXPECT_TRUE(MayInterrupt());
}

TEST_F(EveryWindowTest, LooksTheSameEachTimeAndAfterARestart) {
    beLatePlayer();
    expectSameEachTime(EveryWindow, [this] {
        restart();
        closeWindows();
    });
}

TEST_F(EveryWindowTest, FollowsPurseAndQuestsWhileItIsOpen) {
    beLatePlayer();
    expectToFollow(EveryWindow(), ofPurseAndQuests());
}

TEST_F(EveryWindowTest, ListsWhatArrivesWhileItIsOpen) {
    beLatePlayer(1);
    closeStalls();
    // Both documents are kept before the first gift. Each tab thus begins with the same few
    // things, and what arrives is new to it again.
    const auto takeThings = keeping(player().PlayerData->Resource());
    const auto takeLoot = keeping(player().PlayerData->Looting());
    for (const OpenableWindow& window : EveryWindow())
        for (size_t tab = 0; openAt(window, tab); ++tab) {
            giveThings();
            expectSameOnceReopened(window, tab);
            // The window is closed before the documents are put back, so that it doesn't have to
            // follow things being taken away.
            closeAbove("");
            takeThings();
            takeLoot();
        }
}

TEST_F(EveryWindowTest, ShowsWhatWasBoughtInIt) {
    beLatePlayer();
    closeStalls();
    int bought = 0;
    constexpr size_t most = 12;
    for (const OpenableWindow& window : EveryWindow())
        for (size_t tab = 0; openAt(window, tab); ++tab)
            for (size_t number = 0; number < most; ++number) {
                SCOPED_TRACE("after change bought " + std::to_string(number));
                // The click may have opened something other than the store, such as a window with
                // details, which is closed before the next number.
                if (!orderFrom(window.id, number)) {
                    closeAbove(window.id);
                    continue;
                }
                // For even numbers the window is opened anew between order and answer, so the
                // goods reach one that didn't ask for them. For odd numbers the window that
                // ordered is still open.
                if (number % 2 == 0) openAt(window, tab);  // then it comes late
                answerStore();
                ++bought;
                closeAbove(window.id);
                expectSameOnceReopened(window, tab);
            }
    closeAbove("");
    // Orders that fail are passed over in silence, so this keeps the test from passing when hardly
    // anything could be bought.
    EXPECT_GT(bought, 50);
}

TEST_F(EveryWindowTest, FollowsOffersWhileItIsOpen) {
    beLatePlayer();
    expectToFollow(EveryWindow(), ofOffers());
}

TEST_F(EveryWindowTest, FollowsTheCalendarWhileItIsOpen) {
    beLatePlayer();
    fit.excuse("rush-calendar-slot");  // all events at once are more than a day ever has
    expectToFollow(EveryWindow(), ofCalendar(), true);
}

TEST_F(EveryWindowTest, DoesSoOnTheEventMapToo) {
    beLatePlayer();
    beginSeason(1, 365);
    enterMap();
    buildStall(1, 5);
    // The four passes share one season and one stall, so later ones meet what the earlier changed.
    // The calendar moves by single days here, without the leap of 28 days used at home.
    expectSameEachTime(EveryWindowOfEventMap, [this] { restartOnMap(); });
    expectToFollow(EveryWindowOfEventMap(), ofPurseAndQuests());
    expectToFollow(EveryWindowOfEventMap(), ofOffers());
    expectToFollow(EveryWindowOfEventMap(), {ofDays("of day", 1)}, true);
}

TEST_F(EveryWindowTest, TheScreensBeneathDoSoToo) {
    beLatePlayer();
    for (const Changes& changes : {ofPurseAndQuests(), ofOffers(), ofCalendar()})
        expectScreenToFollow(ScreenIds::HOME, changes, [this] { restart(); });
    beginSeason(1, 365);
    enterMap();
    buildStall(1, 5);
    // On the map the way back needs restartOnMap, since the screen to compare with exists only
    // after the map is entered again.
    for (const Changes& changes : {ofPurseAndQuests(), ofOffers(), {ofDays("of day", 1)}})
        expectScreenToFollow(ScreenIds::HOME_EVENT_OFFER, changes, [this] { restartOnMap(); });
}

}  // namespace
}  // namespace Runtime
