/*
 * Measures how many plays a mini game needs to reach a target of points, averaged over several
 * tryouts. The base class owns the loop, the counters and the average, while each game supplies
 * its tab, its state, a reset, a single play and a report. A run resets the game, plays until the
 * target is reached, reports and resets again, until enough tryouts are done or the tab is closed.
 * It works on the current player's data, so resets and rewards are real.
 */
#include "core/tables/events/SlotMachineEventConfig.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "devtools/cheats/DebugBehavior.h"
#include "events/mini_events/easter_egg/EasterEggGameplaySheet.h"
#include "events/mini_events/slot_machine/SlotMachineGameplaySheet.h"

namespace Runtime {
namespace {

/// Plays a game on its open tab until its points reach a target, again and again, with the real player.
class TryoutHelper : public engine::DebugGroup {
protected:
    int _targetPoint = 100, _targetTryout = 3;
    int _tryouts = 0, _currentRolled = 0;
    // It need not be cleared when a run starts, because the first tryout gives the old value a
    // weight of zero.
    float _currentAvgRolled = 0;

    virtual bool IsTabOpen() const = 0;
    virtual const PlayerMiniGameEventOperationBase& Game() const = 0;
    virtual void Reset() = 0;
    virtual void ReportTryout() = 0;
    // Must finish the whole play before it returns, since the loop then counts it and reads the
    // points.
    virtual Task<> PlayOnce() = 0;

    void DescribeRun(DebugPage& page, std::string title) {
        page.title = std::move(title);
        page.input("Target Point", _targetPoint);
        page.input("Target Tryout", _targetTryout);
        page.command("StartSimulate", [this] { StartSimulate(); });
    }

    bool CheckTab() const {
        if (!IsTabOpen()) ShowToast("Open the game's tab first");
        return IsTabOpen();
    }

private:
    void StartSimulate() {
        if (!CheckTab()) return;
        // Two loops at once would share the counters and spoil each other's average.
        if (_isRunning) return ShowToast("It is running already");
        Cheats::HidePanel();
        run(Simulate());
    }

    Task<> Simulate() {
        // Clears the flag in its destructor, so the run can be started again however the coroutine
        // ends, be it by finishing, by an exception or by being destroyed while it waits. The
        // initializer sets the flag and binds to it in one expression.
        struct Running {
            bool& flag;
            ~Running() { flag = false; }
        } running{_isRunning = true};
        _tryouts = _currentRolled = 0;
        Reset();
        while (_tryouts < _targetTryout && IsTabOpen()) {
            // The points are read before a play, so a target reached by one play is booked on the
            // next pass, when _currentRolled already includes that play.
            if (Game().GetCurrentMilestonePoint() >= _targetPoint) FinishTryout();
            co_await PlayOnce();
            ++_currentRolled;
            // Leaves a frame between plays, and the token ties the wait to the life of this
            // component.
            co_await engine::nextFrame(destroyToken());
        }
    }

    void FinishTryout() {
        // Must run before _tryouts is raised, as it weighs the old average by the tryouts already
        // done: an average of 10 over 2 tryouts and then 16 rolls give (20 + 16) / 3 = 12.
        _currentAvgRolled = (_currentAvgRolled * float(_tryouts) + float(_currentRolled)) / float(_tryouts + 1);
        ++_tryouts;
        // The report comes before the clearing, because it prints _currentRolled and, for the slot
        // machine, reads the gems that Reset takes away.
        ReportTryout();
        _currentRolled = 0;
        Reset();
    }

    bool _isRunning = false;
};

struct EasterEggHelper : TryoutHelper {
    static constexpr int LONGEST_WALK = 1000;
    int _testStep = 6;  ///< the die's largest face

    // Looked up at every call and not kept, so a closed tab shows up as null.
    static Ref<EasterEggGameplaySheet> Tab() { return engine::scene().find<EasterEggGameplaySheet>(); }
    static PlayerEasterEggEventOperation& Dice() { return *Cheats::Player().PlayerEasterEggEventOperation; }
    // Keeps the step usable for both the jump and the die: 0 becomes 1, and 5000 becomes 1000.
    int Step() const { return std::clamp(_testStep, 1, LONGEST_WALK); }

    void describePage(DebugPage& page) override {
        DescribeRun(page, "Dice Run");
        page.input("Test Step", _testStep);
        page.command("Jump", [this] {
            if (CheckTab()) Tab()->JumpWithSpecificNumber(Step());
        });
        page.command("Collect", [this] {
            if (CheckTab()) Tab()->Collect();
        });
    }

    bool IsTabOpen() const override { return bool(Tab()); }
    const PlayerMiniGameEventOperationBase& Game() const override { return Dice(); }

    void Reset() override {
        Dice().ResetRollForTest();
        Dice().ToggleSkipAnimation(true);
    }

    void ReportTryout() override {
        engine::log::error(formatText("Avg Value: {0}: try out {1} with {2} rolled => {3}", _currentAvgRolled, _tryouts,
                                      _currentRolled, _targetPoint));
    }

    Task<> PlayOnce() override {
        // The upper bound is one past the largest face, so the default of 6 asks for range(1, 7).
        co_await Tab()->JumpPresenting(engine::Random::range(1, Step() + 1), true);
        Dice().IncreaseCurrentRoll();
    }

    FIELDS(EasterEggHelper, _targetPoint, _targetTryout, _testStep)
};
COMPONENT(EasterEggHelper);

struct SlotMachineHelper : TryoutHelper {
    BigInt _currentAvgGem;

    static Ref<SlotMachineGameplaySheet> Tab() { return engine::scene().find<SlotMachineGameplaySheet>(); }
    static PlayerSlotMachineEventOperation& Reels() { return *Cheats::Player().PlayerSlotMachineEventOperation; }
    static PlayerResourceOperation& Purse() { return *Cheats::Player().PlayerResourceOperation; }

    void describePage(DebugPage& page) override { DescribeRun(page, "Slot Run"); }
    bool IsTabOpen() const override { return bool(Tab()); }
    const PlayerMiniGameEventOperationBase& Game() const override { return Reels(); }

    void Reset() override {
        Reels().ResetRollForTest();
        // Starting each tryout at zero makes the balance at its end equal to what that tryout won.
        // The player's own gems are lost by this.
        Purse().SetResource(MoneyType::Gem, 0, true);
    }

    void ReportTryout() override {
        const BigInt gems = Purse().GetResource(MoneyType::Gem);
        // _tryouts is already raised here, so it is at least 1 and the old average weighs one
        // less: 40 over 2 tryouts and then 100 gems give (80 + 100) / 3 = 60.
        _currentAvgGem = (_currentAvgGem * (_tryouts - 1) + gems) / _tryouts;
        engine::log::warning(
            formatText("Avg Value: {0}: try out {1} with {2} rolled | Avg Gem: {3} with current gem {4}",
                       _currentAvgRolled, _tryouts, _currentRolled, _currentAvgGem, gems));
    }

    // Spins once and then collects what the spin completed, the full set first and the single sets
    // after it. Gems paid here count towards the average, since the report reads the purse.
    Task<> PlayOnce() override {
        co_await Tab()->StartScrollingPresentAsync(true);
        const SlotMachineEventConfigItem& row = Reels().Row();
        if (Reels().ShouldClaimSetAll()) {
            Purse().AddResources(row.completeAllSetRewards, ResourceEarnSourceType::ClaimAllSetSlotMachine);
            Reels().ClaimAllSetReward();
        }
        for (const SlotMachineSetConfigItem& set : row.setRewards) {
            if (!Reels().ShouldClaimSet(set.setRequired)) continue;
            Purse().AddResource(set.reward, ResourceEarnSourceType::ClaimSetSlotMachine,
                                std::to_string(set.setRequired));
            // The claim is told only the set's number and not its reward, so the payment above has
            // to be made separately.
            Reels().ClaimSetReward(set.setRequired);
            engine::log::warning("Claim A SET");
        }
    }

    FIELDS(SlotMachineHelper, _targetPoint, _targetTryout)
};
COMPONENT(SlotMachineHelper);

}  // namespace
}  // namespace Runtime
