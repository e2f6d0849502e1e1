#include <set>

#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/shop/IAPConfig.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerShopData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/GameTest.h"
#include "support/StandInWindow.h"
#include "ui/home/ArrivalPopups.h"

namespace Runtime {
namespace {

using engine::make;
using Windows = std::vector<std::string>;

const std::string SEVEN = ModalIds::SEVEN_DAYS_REWARD, TOURNAMENT = ModalIds::INTERVAL_TOURNAMENT_EVENT,
                  FLASH = ModalIds::FLASH_SALE, RETURN = ModalIds::RETURN_REWARD, EXCLUSIVE = ModalIds::EXCLUSIVE_SALE,
                  STARTER = ModalIds::SHOP_OFFER_STARTER_PACK, ARENA = ModalIds::SHOP_OFFER_ARENA_PACK,
                  FLAG = ModalIds::SHOP_OFFER_FLAG, PET = ModalIds::SHOP_OFFER_PET;
// The order matters: the expected lists below name their popups in this same sequence, and
// Gather's result is compared element by element.
const Windows ALL = {SEVEN, TOURNAMENT, FLASH, RETURN, EXCLUSIVE, STARTER, ARENA, FLAG, PET};

// Features that want the popups named here.
Windows due;
// Takes plain words as well as window ids: "failure" names no window and only makes PopupShop
// throw.
bool isDue(const std::string& window) { return std::ranges::count(due, window) > 0; }

struct PopupShop : PlayerShopOperation {
    PopupShop() : PlayerShopOperation(make<PlayerShopData>(), make<PlayerWorldData>()) {}
    bool IsShowingFlashSale() const override { return isDue(FLASH); }
    bool IsShowingExclusiveSale() const override { return isDue(EXCLUSIVE); }
    // Passes for each row, so the condition check below alone decides whether an offer is due.
    bool CanShowOfferBasedOnDurationLimit(const IAPConfigItem&) const override { return true; }
    bool CanShowOfferBasedOnBuyTimeAndUnlockCondition(const IAPConfigItem& row, bool) const override {
        using enum IAPProductId;
        const IAPProductId id = row.productId;
        if (id == PiggyBank && isDue("failure")) throw std::runtime_error("the bank is broken");
        // Products other than the three named here count as the starter pack, so STARTER in `due`
        // makes several rows showable at once.
        return isDue(id == ArenaPack1 ? ARENA : id == FlagPack ? FLAG : id == PetPack ? PET : STARTER);
    }
};
struct Daily : PlayerDailyRewardsOperation {
    Daily()
        : PlayerDailyRewardsOperation(engine::make<PlayerDailyRewardsData>(),
                                      Get<SaveLoadManager>().PlayerTrackingOperation) {}
    // Held at false so that the answer of CanClaimSevenDaysRewards is the one thing that varies.
    bool CheckAndTriggerSevenDayRewards() override { return false; }
    bool CanClaimSevenDaysRewards() const override { return isDue(SEVEN); }
};
struct Tournament : PlayerIntervalTournamentEventOperation {
    Tournament()
        : PlayerIntervalTournamentEventOperation(make<PlayerSegmentData>(),
                                                 Get<SaveLoadManager>().PlayerGeneralRankOperation, nullptr,
                                                 make<PlayerWorldData>()) {}
    bool CanAccess() const override { return isDue(TOURNAMENT); }
    bool ClaimedPreviousRewards() const override { return false; }
};
struct Return : PlayerReturnRewardOperation {
    Return() : PlayerReturnRewardOperation(make<PlayerDailyRewardsData>()) {}
    TriggerAnswer CheckAndTriggerReturnReward() override { return {isDue(RETURN)}; }
};

struct HomePopups : GameTest {
    HomePopups() {
        // The list lives outside the fixture and would otherwise carry the names of the previous
        // test into this start.
        due.clear();
        start();
        for (const std::string& window : ALL) StandInWindow::define(window);
        SaveLoadManager& player = Get<SaveLoadManager>();
        // The swap has to follow start(): Daily and Tournament take other operations out of
        // SaveLoadManager in their constructors.
        player.PlayerShopOperation = make<PopupShop>();
        player.PlayerDailyRewardsOperation = make<Daily>();
        player.PlayerIntervalTournamentEventOperation = make<Tournament>();
        player.PlayerReturnRewardOperation = make<Return>();
    }

    // Asks for the list without opening a window, which lets one test go through many cases in a
    // single game.
    static Windows gather(PopupOccasion::Kind kind) {
        Windows windows;
        for (const ShowModalMessage& popup : ArrivalPopups::Gather({kind})) windows.push_back(popup.ResourcePath);
        return windows;
    }
    /// Closes whatever opens, until nothing does.
    Windows watch() {
        Windows seen;
        // Each run(1) gives the next popup time to open before the check. The limit of 10 ends the
        // loop if a window keeps coming back.
        for (run(1); Get<UIManager>().IsOpenedAModal() && seen.size() < 10; run(1)) {
            EXPECT_EQ(Get<UIManager>().NumberOfModals(), 1);
            seen.push_back(Get<UIManager>().CurrentModal()->path());
            BaseModal<>::Close(false);
        }
        return seen;
    }
    static void tellLevel(int stallId, int level) {
        WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{stallId, level});
    }
};

TEST_F(HomePopups, KeepToTheirOrderAndBudget) {
    // The rows pin down both order and omission. With ALL due, an arrival shows four popups and
    // passes over FLASH although it is due; without TOURNAMENT and RETURN, FLASH follows SEVEN.
    // PET appears after RETURN but not beside STARTER.
    const struct {
        PopupOccasion::Kind occasion;
        Windows due, shown;
    } cases[] = {
        {PopupOccasion::Arrival, {}, {}},
        {PopupOccasion::Arrival, ALL, {SEVEN, TOURNAMENT, RETURN, STARTER}},
        {PopupOccasion::Arrival, {SEVEN, FLASH, EXCLUSIVE, PET}, {SEVEN, FLASH}},
        {PopupOccasion::Arrival, {FLASH, EXCLUSIVE, PET}, {FLASH, EXCLUSIVE}},
        {PopupOccasion::Arrival, {RETURN, PET}, {RETURN, PET}},
        {PopupOccasion::Arrival, {STARTER, PET}, {STARTER}},
        {PopupOccasion::Progress, ALL, {EXCLUSIVE, STARTER}},
        {PopupOccasion::Progress, {PET}, {}},
        {PopupOccasion::Return, ALL, {}},
        {PopupOccasion::TutorialEnd, ALL, {}},
    };
    for (const auto& one : cases) {
        due = one.due;
        // The loop variable is a reference into the array, so the pointer difference is the index
        // of the row.
        EXPECT_EQ(gather(one.occasion), one.shown) << "case " << &one - cases;
    }

    due = {ARENA, FLAG, PET};
    std::set<Windows> picks;
    // With three offers due and room for two, the pair varies from call to call. The set merges
    // repeats, and 50 draws make it very unlikely that one of three equally likely pairs is missed
    // (about 5 in a billion). A pair in reverse order would be an extra entry and fail.
    for (int i = 0; i < 50; ++i) picks.insert(gather(PopupOccasion::Arrival));
    EXPECT_EQ(picks, (std::set<Windows>{{ARENA, FLAG}, {ARENA, PET}, {FLAG, PET}}));
}

TEST_F(HomePopups, ComeOneByOneAndSurviveAFailingCheck) {
    due = {"failure", SEVEN, FLASH};
    expectTrouble("the bank is broken");
    WorldMessenger::Publish(GameplayScope{}, StartStageAfterFinishedSetupTut{});
    // No frame has run since the request, yet SEVEN is expected although it is no longer due: the
    // first list was gathered on publishing. FLASH is still due at its turn, and EXCLUSIVE comes
    // from the two level messages, which together add it once.
    due = {FLASH, EXCLUSIVE};
    tellLevel(1, 2);
    tellLevel(1, 3);
    EXPECT_EQ(watch(), (Windows{SEVEN, FLASH, EXCLUSIVE})) << "all requests during a pass make one more";
}

TEST_F(HomePopups, LeaveOutAnOfferThatIsBoughtOrOverBeforeItsTurn) {
    for (const std::string& offer : {FLASH, EXCLUSIVE, STARTER, PET}) {
        due = {SEVEN, offer};
        WorldMessenger::Publish(GameplayScope{}, StartStageAfterFinishedSetupTut{});
        // The offer stops being due after it was gathered but before SEVEN is closed, so it has to
        // be asked about again at its turn. SEVEN itself is shown regardless.
        due = {};
        EXPECT_EQ(watch(), Windows{SEVEN}) << offer;
    }
}

TEST_F(HomePopups, AskForARatingOnceADayAtTheLastStallsLevel60) {
    // Uses the number of stalls as the id of the last one, which relies on ids that count up from
    // 1.
    const auto lastStall = [] { return int(Get<GameplayManager>().CurrentStallsConfig().size()); };
    tellLevel(lastStall(), 60);
    EXPECT_EQ(watch(), Windows{}) << "too early in the game";

    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, 1, 4, false, true});
    tap("ui-modal-new-stage-receive-rewards/_collectButton");
    run(1);
    tap("ui-modal-new-stage/_startButton");
    run(3);
    // Level 60 at the first stall must not ask; only the last stall counts.
    tellLevel(1, 60);
    EXPECT_EQ(watch(), Windows{});
    // Level 59 and then 60 are told before anything is watched, and the single rating window
    // answers for both. The repeated 60 below finds the day's question already asked.
    tellLevel(lastStall(), 59);
    tellLevel(lastStall(), 60);
    EXPECT_EQ(watch(), Windows{ModalIds::RATING});
    tellLevel(lastStall(), 60);
    EXPECT_EQ(watch(), Windows{});
}

}  // namespace
}  // namespace Runtime
