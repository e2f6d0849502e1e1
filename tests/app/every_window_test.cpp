#include <algorithm>
#include <regex>

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/l10n/LocalizationManager.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/controls/ScrollView.h"
#include "engine/number/Random.h"
#include "event_offer/EventMapTest.h"
#include "events/leaderboards/LoadingPanel.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "support/EveryWindow.h"
#include "support/LatePlayer.h"
#include "support/WindowPicture.h"
#include "ui/common/CharacterTabToggle.h"

namespace Runtime {
namespace {

using engine::TimeSpan;

/// Differences that are right, by the paths of their objects.
bool mayDiffer(const std::string& path) {
    static const std::regex paths(
        // Rivals in the arena are drawn anew every eight minutes, others earn all the time.
        "pvp-arena-(game|ranking-player-info|rewards)/.*(player|[rR]ank|_warningText|_youAreHere|_list)|"
        "(event-offer-leaderboard|interval-tournament-event)/.*([rR]ank|_pointText|_scroller)|"
        // Tables of one season's event, whose window closes beneath them when it ends.
        "easter-egg-change-roll|slot-machine-matches-rewards|"
        // Offers that come, take turns and go by their own clocks, which begin when the game offers them.
        "_loopAdsOfferItemControl|_investorItemControl|event-offers-single-pack/.*_remainTimeText|"
        // Says that a rush has begun or ended, and waits for the player to close the window.
        "rush-event-gate/panel/content/_(close|rewards)Panel|"
        // Opens with the tab where something can be claimed.
        "ui-modal-return-rewards/");
    return std::regex_search(path, paths);
}

/// Those that only the first look changes: marks of what is new, and a place in a table that is joined by looking.
bool isNews(const std::string& path) {
    static const std::regex paths("/dot/|ui-sheet-rush-event-list/content/ZombieHunt/_openLook/_rankText");
    return std::regex_search(path, paths);
}

class EveryWindowTest : public EventMapTest {
protected:
    using Windows = std::vector<OpenableWindow>;
    using Change = std::function<void()>;
    using Changes = std::vector<Change>;

    void beLatePlayer() {
        restartWithRemote(LatePlayer::Events());
        LatePlayer::Make();
        restart();
        LatePlayer::FinishStage();
        closeWindows();
    }
    /// Nobody is served any more, so that neither purse nor quests move by themselves.
    static void closeStalls() { Get<OrderProcessManager>().DeInitialize(); }

    /// Opens each window three times, the last time after a restart, and leaves its lists scrolled.
    void expectSameEachTime(Windows (*windows)(), const Change& restartThere) {
        std::map<std::pair<std::string, size_t>, WindowPicture> before;
        for (int round = 0; round < 3; ++round) {
            if (round == 2) restartThere();
            closeStalls();
            engine::Random::seed(1);
            for (const OpenableWindow& window : windows())
                for (size_t tab = 0; openAt(window, tab); ++tab) {
                    const WindowPicture picture = look(window.id);
                    scrollLists(window.id);
                    if (round > 0) expectSame(before[{window.id, tab}], picture, round == 1 ? isNews : nullptr);
                    before[{window.id, tab}] = picture;
                }
            close();
        }
    }

    /// Each window stays open while something changes, and then looks like one that is opened now.
    void expectToFollow(const Windows& windows, const Changes& changes) {
        closeStalls();
        for (const OpenableWindow& window : windows)
            for (size_t tab = 0; openAt(window, tab); ++tab)
                for (const Change& change : changes) {
                    SCOPED_TRACE("after change " + std::to_string(&change - &changes[0]));
                    change();
                    rest(window.id);
                    const WindowPicture stayed = look(window.id);
                    openAt(window, tab);
                    if (!stayed.empty()) expectSame(stayed, look(window.id));  // some close by themselves
                }
        close();
    }

    /// It stays open all the time. What a restart builds anew looks like it.
    void expectScreenToFollow(const std::string& id, const std::vector<std::pair<const char*, Change>>& changes,
                              const Change& restartThere) {
        for (const auto& [name, change] : changes) {
            SCOPED_TRACE("after change " + std::string(name));
            closeStalls();
            change();
            closeWindows();
            const WindowPicture stayed = lookAtScreen(id);
            restartThere();
            closeWindows();
            closeStalls();
            expectSame(stayed, lookAtScreen(id));
        }
    }

    // Changes

    /// Not the scores that rise only by claims in a window of their own.
    static Change setPurse(int amount) {
        return [amount] {
            static const std::regex scores("Milestone|TaskCoin|TournamentCoin|QuestCoin|Rank|Point");
            for (const engine::EnumEntry& money : engine::enumInfo<MoneyType>().entries())
                if (money.value && !std::regex_search(std::string(money.name), scores))
                    setOwned(MoneyType(money.value), amount);
        };
    }
    static void beginBoostAndSale() {
        PlayerShopOperation& shop = *player().PlayerShopOperation;
        player().PlayerGeneralOperation->SetBoostAdsTime(600, false);
        shop.CheckAndTriggerFlashSale(MoneyType::Gem, false, false);
        shop.ForceTriggeredFlashSale(IAPProductId::GemFomoPacket1);
    }
    void endBoostAndSale() {
        skip(TimeSpan::fromSeconds(1 + player().PlayerShopOperation->GetRemainTimeToStopFlashSale()));
    }
    void beginDay() { jump(1); }
    void beginSeason() { jump(28); }
    void jump(int days) {
        skipHours(24 * days);
        for (int second = 0; second < 6; ++second) step(1);  // events look for their next season five seconds later
    }

    static engine::Ref<engine::Object> find(const std::string& windowId) {
        const auto modal = Get<UIManager>().FindModal(windowId);
        return modal ? &modal->object() : nullptr;
    }
    void wait(float seconds) {
        constexpr float stride = 0.5f;
        for (float left = seconds; left > 0; left -= stride) step(stride);
    }

    /// Opens it alone, at one of its tabs; false when it has no such tab.
    bool openAt(const OpenableWindow& window, size_t tab) {
        close();
        engine::Random::seed(1);
        const engine::Task<> opening = UIManager::ShowWhenIdle(window.id, window.data);
        while (!opening.isDone()) step(0.1f);
        rest(window.id);
        if (tab == 0 || !find(window.id)) return tab == 0;
        auto tabs = find(window.id)->findAllBelow<CharacterTabToggle>();
        std::ranges::stable_partition(tabs, &CharacterTabToggle::isOn);
        if (tab >= tabs.size()) return false;
        tabs[tab]->setIsOn(true);
        rest(window.id);
        return true;
    }
    void rest(const std::string& id) {
        wait(1.5f);
        for (int looks = 0; looks < 20 && find(id) && find(id)->findBelow<LoadingPanel>(); ++looks) wait(0.5f);
    }
    void close() {
        const UIManager& windows = Get<UIManager>();
        while (windows.IsOpenedAModal() || windows.IsTransitioning()) {
            if (!windows.IsTransitioning()) BaseModal<>::Close(false);
            step(0.1f);
        }
    }

    /// What blinks or moves is left out.
    WindowPicture look(const std::string& id) {
        if (!find(id)) return {};
        WindowPicture picture = PictureOf(*find(id));
        for (const float seconds : {0.1f, 0.6f, 0.4f, 0.9f}) {
            step(seconds);
            if (!find(id)) return {};
            LeaveOutMoving(picture, PictureOf(*find(id)));
        }
        return picture;
    }
    WindowPicture lookAtScreen(const std::string& id) {
        WindowPicture picture = PictureOf(*EngineTest::find(id));
        for (int looks = 0; looks < 20; ++looks) {  // offers take turns
            wait(1);
            LeaveOutMoving(picture, PictureOf(*EngineTest::find(id)));
        }
        return picture;
    }
    void scrollLists(const std::string& id) {
        if (!find(id)) return;
        for (const auto& list : find(id)->findAllBelow<engine::ScrollView>())
            for (const engine::Axis axis : {engine::Axis::Horizontal, engine::Axis::Vertical})
                list->setPosition(axis, list->position()[int(axis)] < 0.5f);
        step(0.1f);
    }

    static void expectSame(const WindowPicture& before, const WindowPicture& after,
                           bool (*isRight)(const std::string& path) = nullptr) {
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
        EXPECT_NO_THROW(EXPECT_TRUE(finish(Visit(window, 1), 20)));
    }
}

TEST_F(EveryWindowTest, LooksTheSameEachTimeAndAfterARestart) {
    beLatePlayer();
    expectSameEachTime(EveryWindow, [this] {
        restart();
        closeWindows();
    });
}

TEST_F(EveryWindowTest, FollowsThePurseAndOffersWhileItIsOpen) {
    beLatePlayer();
    expectToFollow(EveryWindow(), {setPurse(0), setPurse(20000), beginBoostAndSale, [this] { endBoostAndSale(); }});
}

TEST_F(EveryWindowTest, FollowsTheCalendarWhileItIsOpen) {
    beLatePlayer();
    expectToFollow(EveryWindow(), {[this] { beginDay(); }, [this] { beginSeason(); }});
}

TEST_F(EveryWindowTest, DoesSoOnTheEventMapToo) {
    beLatePlayer();
    enterMap();
    buildStall(1, 5);
    expectSameEachTime(EveryWindowOfEventMap, [this] {
        restart();
        closeWindows();
        enterMap();
    });
    expectToFollow(EveryWindowOfEventMap(), {setPurse(0), setPurse(20000), beginBoostAndSale,
                                             [this] { endBoostAndSale(); }, [this] { beginDay(); }});
}

TEST_F(EveryWindowTest, TheHomeScreenDoesSoToo) {
    const std::vector<std::pair<const char*, Change>> changes{{"nothing", [] {}},
                                                              {"poor", setPurse(100)},
                                                              {"rich", setPurse(20000)},
                                                              {"begin", beginBoostAndSale},
                                                              {"end", [this] { endBoostAndSale(); }},
                                                              {"day", [this] { beginDay(); }}};
    beLatePlayer();
    expectScreenToFollow(ScreenIds::HOME, changes, [this] { restart(); });
    expectScreenToFollow(ScreenIds::HOME, {{"season", [this] { beginSeason(); }}}, [this] { restart(); });
    const auto restartOnMap = [this] {
        restart();
        closeWindows();
        enterMap();
    };
    enterMap();
    buildStall(1, 5);
    expectScreenToFollow(ScreenIds::HOME_EVENT_OFFER, changes, restartOnMap);
}

}  // namespace
}  // namespace Runtime
