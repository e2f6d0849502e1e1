#pragma once
#include "app/ui/WindowData.h"
#include "core/ids/WindowIds.h"
#include "core/resources/ResourceData.h"
#include "core/types/Features.h"
#include "data/save/SaveLoadManager.h"
#include "engine/bus/Hub.h"
#include "support/GameTest.h"

namespace Runtime {

/// The whole game with a new player at home, and the short cuts that tests of windows and features want.
///
///     TEST_F(VaultTest, KeepsItsLevel) {
///         unlock(UnlockFeatureType::Vaults);
///         setOwned(MoneyType::Gem, 100);
///         open(ModalIds::VAULT);
///         press("ui-control-vault-item/_freeButton");
///         restart();
///         EXPECT_EQ(player().PlayerVaultOperation->GetVaultLevel(1), 1);
///     }
class FeatureTest : public GameTest {
protected:
    explicit FeatureTest(std::string settings = "{}", Lessons lessons = Lessons::Recorded);  ///< settings as JSON
    ~FeatureTest() override;

    // The player

    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
    static engine::BigInt owned(ResourceId id);
    static void setOwned(ResourceId id, const engine::BigInt& amount);
    static ResourceRows give(ResourceId id, const engine::BigInt& amount = 1);  ///< as a reward: also items and draws

    /// To the beginning of a stage, with no window open. The game starts anew for it: subscribe afterwards.
    void goToStage(int worldId, int stageId);
    /// Goes on to where the feature opens, unless the player is there already. One whose stage has no map is opened
    /// where the player is, after the home screen was built.
    void unlock(UnlockFeatureType feature);
    void raiseStall(int stallId, int level);  ///< to this level, for nothing; those before it are opened

    // Time and the device

    /// The calendar jumps, as if the device's clock were set; then a second is played, so that timers notice.
    void skip(engine::TimeSpan time);
    void skipHours(double hours) { skip(engine::TimeSpan::fromHours(hours)); }
    void leaveFor(engine::TimeSpan time);  ///< to another app: no frame is played meanwhile
    /// Quits, stays away for so long and comes back. What pops up then is left open.
    void restart(engine::TimeSpan away = {});
    void killAndRestart();  ///< with only what had reached the device; saving takes some seconds
    /// Restarts with these remote values, as JSON, in place of those that come with the game and of the settings.
    void restartWithRemote(std::string values);

    // Windows

    /// Opens a modal and waits until it stands.
    void open(const std::string& modalId, engine::Ref<IModalData> data = nullptr, Place place = Place::current());
    void press(const std::string& where, Place place = Place::current());      ///< taps, then settles
    void settle(Place place = Place::current());                               ///< until no window moves
    void waitFor(const std::string& control, Place place = Place::current());  ///< until it is there; then settles
    void closeWindows();                                                       ///< also those that follow them
    /// The words on or below a control; "(no NAME)" when it isn't shown.
    static std::string text(const std::string& control);
    static int dotOn(const std::string& control);  ///< the level of the dot on or below it; 0 while none is lit

    /// Taps the button and sees the test ad to its end, or with `toTheEnd` off closes it early.
    void watchAd(const std::string& button, bool toTheEnd = true, Place place = Place::current());
    /// Taps the button, goes on through the questions before the store, and agrees there or declines.
    void buyInStore(const std::string& button, bool agree = true, Place place = Place::current());
    void answerStore(bool agree = true, Place place = Place::current());  ///< the same for a purchase that has begun

    std::string lastToast;

private:
    void launch();
    void openFeaturesWithoutStage();
    void answerTestPanel(bool accept, Place place);

    std::string settings_, remote_;
    engine::TimeSpan skipped_;
    std::vector<UnlockFeatureType> withoutStage_;
    engine::Subscriptions toasts_;
};

}  // namespace Runtime
