#pragma once
#include "app/ui/Window.h"
#include "core/time/TimeManager.h"
#include "data/operations/QuestManager.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/save/DeviceStore.h"
#include "support/FeatureTest.h"
#include "support/SeenOffers.h"

namespace Runtime {

struct DailyTest : FeatureTest {
    static PlayerDailyRewardsOperation& daily() { return *player().PlayerDailyRewardsOperation; }
    static void count(QuestType type, int amount, int target = 0) {
        Get<QuestManager>().UpdateQuests(type, target, amount);
    }
    static engine::TimeSpan days(double count) { return engine::TimeSpan::fromDays(count); }

    /// To the first seconds of a later day, with the game open.
    void skipMidnights(int count = 1) {
        skip(days(count - 1) +
             engine::TimeSpan::fromSeconds(double(Get<TimeManager>().RemainTimeToNextInterval(86400))));
    }
    /// With no offer in the way.
    void reach(UnlockFeatureType feature) {
        unlock(feature);
        markSessionOffersAsSeen();
        rest(3);  // its icon flies to its button
    }
    /// Until coins have landed and lists are sorted.
    void rest(float seconds = 1) {
        for (float passed = 0; passed < seconds; passed += 0.1f) step(0.1f);
    }
    /// Only what the game has asked to save survives.
    void killOnceSaved() {
        rest(11);
        DeviceStore::Flush();
        killAndRestart();
    }
    /// Twice within a frame, which no finger can do and no window may pay for.
    static void clickTwice(const std::string& control) {
        const Ref<Object> found = find(control);
        ASSERT_TRUE(found) << control;
        const Ref<Button> button = found->get<Button>();
        button->onClick();
        button->onClick();
    }
};

}  // namespace Runtime
