/*
 * Checks the rules for playing time, time away, ad boosts, badges, gift codes, helpers, vaults and
 * tutorials through the player's operations. The fixture loads small JSON tables, and the expected
 * numbers are worked out from them. A test calls an operation, moves the phone's clock where a
 * rule depends on time, and then asks the operation or reads the saved document. Steps build on
 * each other, so moving one changes what later ones should expect.
 */
#include "PlayerTest.h"
#include "core/messages/GameplayMessages.h"
#include "core/tables/characters/DummyHelperConfig.h"
#include "core/tables/world/VaultConfig.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "data/operations/world/PlayerVaultOperation.h"

using namespace Runtime;

namespace {

struct General : PlayerTest {
    // Tier 1 has two helpers for world 1 and one for world 3, while tier 2 opens at world 4, so
    // the world that a test sets decides who can come.
    General()
        : PlayerTest({{"VaultConfig", R"({"data": [{"upgradePriceFactor": 10}]})"},
                      {"DefaultConfig", R"({"items": [{"minOfflineMinutes": 5}]})"},
                      {"HelperConfig", R"({"items": [{"helperDuration": 300, "helperWaitingInterval": 900,
                                           "helperAskExtendDuration": 30, "openedWorldId": 1, "openedStageId": 2,
                                           "intervalToReset": 14400, "timeIntervalToDelay": 600}]})"},
                      {"DummyHelperConfig", R"({"items": [
                           {"tierId": 1, "items": [{"id": 1, "requireWorldId": 1}, {"id": 2, "requireWorldId": 1},
                                                   {"id": 3, "requireWorldId": 3}]},
                           {"tierId": 2, "items": [{"id": 1, "requireWorldId": 4}]}]})"}}) {}

    static PlayerGeneralOperation& general() { return *player().PlayerGeneralOperation; }
    static PlayerHelperOperation& helper() { return *player().PlayerHelperOperation; }
    // Moves the clock by hand, so limits can be hit to the second.
    void pass(double seconds) { phone.now += engine::TimeSpan::fromSeconds(seconds); }
};

TEST_F(General, CountsDaysWithPlay) {
    for (int i = 0; i < 3; ++i) general().AddSecondsOfPlaying(20);
    EXPECT_EQ(general().DaysOfPlaying(), 1);
    // Half a day is enough for a second day, so it is the date that counts and not 24 hours gone
    // by.
    pass(12 * 3600);
    general().AddSecondsOfPlaying(20);
    EXPECT_EQ(general().DaysOfPlaying(), 2);
    EXPECT_EQ(documents()->General()->SecondsOfPlaying, 80);
}

TEST_F(General, TheTimeAwayChangesOnlyWhenItIsAskedFor) {
    EXPECT_FALSE(general().IsEnoughTimeToShowOffline(false)) << "a new player has not been away";
    general().SetLastOnlineTime(phone.now);
    general().UpdateCurrentOfflineTime();
    pass(300);
    // The answer rests on the time away as last stored, not on the clock. The next update stores
    // 300 seconds, and exactly 5 minutes is already enough.
    EXPECT_FALSE(general().IsEnoughTimeToShowOffline(false));
    general().UpdateCurrentOfflineTime();
    EXPECT_TRUE(general().IsEnoughTimeToShowOffline(false));
}

TEST_F(General, TheAdBoostGrows) {
    // With true the call prolongs a running boost but starts none; with false it starts one. After
    // 200 of 300 seconds 100 are left, and 300 more make 400.
    general().SetBoostAdsTime(300, true);
    EXPECT_FALSE(general().IsBoostingAds());
    general().SetBoostAdsTime(300, false);
    pass(200);
    general().SetBoostAdsTime(300, true);
    EXPECT_EQ(general().GetRemainBoostAdsTotalSeconds(), 400);
}

TEST_F(General, BadgesOnlyImprove) {
    EXPECT_TRUE(general().TrySetBadge(EventId::EventOffer, EventMode::Hard, EventBadge::Bronze));
    EXPECT_TRUE(general().TrySetBadge(EventId::EventOffer, EventMode::Hard, EventBadge::Gold));
    EXPECT_FALSE(general().TrySetBadge(EventId::EventOffer, EventMode::Hard, EventBadge::Silver));
    // None is refused and leaves no entry for Hell, so the single entry below is the Gold of Hard.
    EXPECT_FALSE(general().TrySetBadge(EventId::EventOffer, EventMode::Hell, EventBadge::None));
    EXPECT_EQ(general().GetBadges(EventId::EventOffer).size(), 1u);
    EXPECT_EQ(general().GetBadges(EventId::EventOffer).at(1002), int(EventBadge::Gold));
    EXPECT_TRUE(general().GetBadges(EventId::BoatBreaker).empty());
}

TEST_F(General, GiftCodesHaveNoLetterCase) {
    general().ReceiveGiftCode("Grave2026");
    EXPECT_TRUE(general().IsReceiveGiftCode("gRAVE2026"));
    EXPECT_FALSE(general().IsReceiveGiftCode("Grave2027"));
}

TEST_F(General, InterstitialAdsSpareWhoWatchesMany) {
    // A reference into the saved document, so each check below reads the present value.
    const bool& triggered = documents()->General()->TriggeredIntertitialAds;
    for (int i = 0; i < 5; ++i) general().SetWatchedAds(true);
    general().CheckAndTriggerIntertitialAds(1, 3);
    EXPECT_FALSE(triggered);
    documents()->General()->WatchedRewardedAdsTime = 4;
    general().CheckAndTriggerIntertitialAds(1, 2);
    EXPECT_FALSE(triggered);
    general().CheckAndTriggerIntertitialAds(1, 3);
    EXPECT_TRUE(triggered);
}

TEST_F(General, AHelperComesStaysAndGoes) {
    documents()->World()->CurrentWorldId = 2;
    const auto invited = count(QuestType::InviteHelper);
    int opened = 0;
    subscriptions += WorldMessenger::Subscribe<TriggeredInviteHelperMessage>(InviteHelperScope{}, [&] { ++opened; });
    // Helpers open at world 1, stage 2. (1, 1) falls short of it, while (2, 1) is past it in spite
    // of the lower stage. Repeating the call must not send the message again.
    helper().CheckAndTriggerInviteHelper(1, 1);
    EXPECT_FALSE(helper().IsTriggered());
    helper().CheckAndTriggerInviteHelper(2, 1);
    helper().CheckAndTriggerInviteHelper(2, 1);
    EXPECT_EQ(opened, 1);

    EXPECT_TRUE(helper().CheckAndRegenerateHelper());
    EXPECT_FALSE(helper().CheckAndRegenerateHelper());
    ASSERT_TRUE(helper().TryGetHelperConfigItem(1));
    EXPECT_EQ(helper().TryGetHelperConfigItem(1)->requireWorldId, 1);
    EXPECT_FALSE(helper().TryGetHelperConfigItem(2)) << "nobody of this tier comes to this world yet";
    // World 2 opens two helpers of tier 1, so each reset has to switch to the other one. A plain
    // random pick would pass one round half of the time, but five rounds just once in 32.
    for (int draw = 0; draw < 5; ++draw) {
        const int shown = helper().TryGetHelperConfigItem(1)->id;
        helper().ResetHelpersOptions(false);
        EXPECT_NE(helper().TryGetHelperConfigItem(1)->id, shown);
    }
    helper().StartInvite(1);
    EXPECT_EQ(invited->CurrentValue, 1);

    // At each time: invited, asked to stay, staying, ready for the next.
    const auto states = [&] {
        return std::array{helper().IsInInvitedDuration(), helper().IsInWaitingAskExtendDuration(),
                          helper().IsInExtendInviteDuration(), helper().IsAvailableToInvite()};
    };
    using States = std::array<bool, 4>;
    EXPECT_EQ(states(), (States{true, false, false, false}));
    // One second past the 300 of the visit, and within the 30 in which the player is asked.
    pass(301);
    EXPECT_EQ(states(), (States{false, true, false, false}));
    helper().StartExtend();
    EXPECT_EQ(states(), (States{false, false, true, false}));
    pass(301);
    EXPECT_EQ(states(), (States{false, false, false, false}));
    // The clock now stands at 301 + 301 + 598 = 1200, the 300 of the first visit plus the 900 of
    // waiting. So a longer stay doesn't put off the next helper.
    pass(598);
    EXPECT_EQ(states(), (States{false, false, false, true}));

    documents()->World()->CurrentWorldId = 5;
    EXPECT_TRUE(helper().CanResetFree());
    helper().ResetHelpersOptions(true);
    EXPECT_FALSE(helper().CanResetFree());
    // All three helpers of tier 1 are open in world 5, yet the one with the highest requireWorldId
    // has to come.
    EXPECT_EQ(helper().TryGetHelperConfigItem(1)->id, 3);
    helper().ResetHelpersOptions(false);
    EXPECT_EQ(helper().RemainTimeToWatchAdsReset(), 600);
}

TEST_F(General, VaultsKeepTheirLevel) {
    const auto unlocked = count(QuestType::UnlockVault);
    PlayerVaultOperation& vaults = *player().PlayerVaultOperation;
    VaultConfigItem vault;
    vault.vaultId = 3;
    // A locked vault has no level to raise. Unlocking gives level 1, raising makes it 2, and
    // unlocking again neither sets it back nor counts for the quest.
    vaults.IncreaseVaultLevel(vault);
    EXPECT_EQ(vaults.GetHighestUnlockedVault(), 0);
    vaults.UnlockVault(vault);
    vaults.IncreaseVaultLevel(vault);
    vaults.UnlockVault(vault);
    EXPECT_EQ(vaults.GetVaultLevel(3), 2);
    EXPECT_EQ(unlocked->CurrentValue, 1);
}

TEST_F(General, VaultsSayWhyTheyAreNotSold) {
    PlayerVaultOperation& vaults = *player().PlayerVaultOperation;
    const VaultConfigItem vault{.vaultId = 2, .maxLevel = 2, .unlockPrice = 20};
    const auto setGems = [](int gems) { player().PlayerResourceOperation->SetResource(MoneyType::Gem, gems, false); };
    const auto gems = [] { return player().PlayerResourceOperation->GetResource(MoneyType::Gem); };
    setGems(19);
    EXPECT_EQ(vaults.BuyLevel(vault), Refusal::CantPay);
    EXPECT_EQ(vaults.GetVaultLevel(2), 0);
    // 29 pays the 20 for unlocking and leaves 9, one short of the next level. A refused purchase
    // takes nothing.
    setGems(29);
    EXPECT_EQ(vaults.BuyLevel(vault), Refusal::None);
    EXPECT_EQ(vaults.BuyLevel(vault), Refusal::CantPay) << "10 for the second level";
    EXPECT_EQ(gems(), 9);
    setGems(10);
    EXPECT_EQ(vaults.BuyLevel(vault), Refusal::None);
    // With this many gems the refusal can come from maxLevel alone.
    setGems(1000);
    EXPECT_EQ(vaults.BuyLevel(vault), Refusal::AtTop);
    EXPECT_EQ(gems(), 1000);
    EXPECT_EQ(vaults.GetVaultLevel(2), 2);
}

TEST_F(General, TheEventWorldHasTutorialsOfItsOwn) {
    PlayerTrackingOperation& tracking = *player().PlayerTrackingOperation;
    documents()->EventOffer()->IsInEvent = true;
    // During the event the id decides which list takes it, and the last argument of
    // IsCompletedTutorialId picks the list that is read. UNLOCK_VAULT still goes to the normal
    // one.
    for (const TutorialId id : {TutorialId::UNLOCK_VAULT, TutorialId::INTRODUCE_EVENT_OFFER_PLAY_MINI_GAME,
                                TutorialId::PLAY_SLOT_MACHINE, TutorialId::INTRODUCE_LOOTING_AFTER_LOSE})
        tracking.CompleteTutorialId(id, false);
    EXPECT_TRUE(tracking.IsCompletedTutorialId(TutorialId::UNLOCK_VAULT));
    EXPECT_FALSE(tracking.IsCompletedTutorialId(TutorialId::UNLOCK_VAULT, true));
    EXPECT_TRUE(tracking.IsCompletedTutorialId(TutorialId::INTRODUCE_EVENT_OFFER_PLAY_MINI_GAME, true));
    EXPECT_FALSE(tracking.IsCompletedTutorialId(TutorialId::PLAY_SLOT_MACHINE));
    EXPECT_FALSE(tracking.IsCompletedTutorialId(TutorialId::INTRODUCE_LOOTING_AFTER_LOSE));
}

}  // namespace
