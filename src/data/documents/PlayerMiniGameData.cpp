/*
 * Fills the field tables that tell the engine which members of the mini-event records are saved
 * and under which strings. Each describe() gets a Fields object for its own type and registers
 * members one by one with a name, a short key and, for some, a third string and a CloudForm.
 * PlayerMiniGameData reaches the lucky wheel and rush records through its maps, and those records
 * bring their own tables. The keys are literal strings, so a key has to be unique within its table
 * and stay with its member once data has been saved under it.
 */
#include "data/documents/PlayerMiniGameData.h"

namespace Runtime {

// These records sit in the MiniEventLuckyWheelData map of PlayerMiniGameData. JsonText is set
// there, once for the whole map, so the members here pass no form.
void PlayerMiniEventLuckyWheelData::describe(engine::Fields<PlayerMiniEventLuckyWheelData>& f) {
    f.saved<&PlayerMiniEventLuckyWheelData::DataId>("DataId", "0");
    f.saved<&PlayerMiniEventLuckyWheelData::CurrentSpin>("CurrentSpin", "1");
    f.saved<&PlayerMiniEventLuckyWheelData::ClaimedMilestoneIds>("ClaimedMilestoneIds", "2");
    // Key 3 belongs to the spin kept for the final reward, key 1 to CurrentSpin. Both are int32_t,
    // so exchanging the keys would still compile, yet saved values of 7 and 4 would come back as 4
    // and 7.
    f.saved<&PlayerMiniEventLuckyWheelData::CurrentSpinToCalculateFinalReward>("CurrentSpinToCalculateFinalReward",
                                                                               "3");
    f.saved<&PlayerMiniEventLuckyWheelData::TicketsTakenAtStart>("TicketsTakenAtStart", "4");
}

// The members here have a third string besides the number, in lower case with underscores:
// PacePerHour is 2 and also pace_per_hour. Changing one does not touch the other, and both have to
// stay unique in this table.
void PlayerWorldEventBotData::describe(engine::Fields<PlayerWorldEventBotData>& f) {
    f.saved<&PlayerWorldEventBotData::Id>("Id", "0", "id");
    f.saved<&PlayerWorldEventBotData::TierId>("TierId", "1", "tier_id");
    f.saved<&PlayerWorldEventBotData::PacePerHour>("PacePerHour", "2", "pace_per_hour");
    f.saved<&PlayerWorldEventBotData::Name>("Name", "3", "name");
}

// CacheRankMembers has no entry, so this table does not save it, and a record rebuilt from saved
// data starts with that list as its constructor leaves it.
void PlayerEventRushItemData::describe(engine::Fields<PlayerEventRushItemData>& f) {
    f.saved<&PlayerEventRushItemData::CurrentEventId>("CurrentEventId", "0");
    f.saved<&PlayerEventRushItemData::StartTime>("StartTime", "1");
    f.saved<&PlayerEventRushItemData::EndTime>("EndTime", "2");
    f.saved<&PlayerEventRushItemData::EventQuests>("EventQuests", "3");
    f.saved<&PlayerEventRushItemData::IAPBoughtProductIds>("IAPBoughtProductIds", "4");
    f.saved<&PlayerEventRushItemData::ClaimedCompleteRewards>("ClaimedCompleteRewards", "5");
    f.saved<&PlayerEventRushItemData::ClaimedQuestRewards>("ClaimedQuestRewards", "6");
    f.saved<&PlayerEventRushItemData::NotReceivePrevRankRewards>("NotReceivePrevRankRewards", "7");
    f.saved<&PlayerEventRushItemData::RankOrder>("RankOrder", "8");
    // The keys go from 8 to 10 here. They are names, not positions, so the gap does not matter to
    // later entries. Closing it would move CurrentDocumentId from 10 to 9 and cut it off from data
    // saved under 10.
    f.saved<&PlayerEventRushItemData::CurrentDocumentId>("CurrentDocumentId", "10");
    f.saved<&PlayerEventRushItemData::PreviousDocumentId>("PreviousDocumentId", "11");
    f.saved<&PlayerEventRushItemData::PreviousSeasonId>("PreviousSeasonId", "12");
    f.saved<&PlayerEventRushItemData::PreviousValue>("PreviousValue", "13");
    f.saved<&PlayerEventRushItemData::CachedRankOrder>("CachedRankOrder", "14");
    f.saved<&PlayerEventRushItemData::AdaptiveDataId>("AdaptiveDataId", "15");
    f.saved<&PlayerEventRushItemData::PreviousAdaptiveDataId>("PreviousAdaptiveDataId", "16");
}

// Keys are grouped by feature: BoatBreaker has 1 to 32, SlotMachine 101 to 135, EasterEgg 201 to
// 239, the rushes and their shop 400 to 404, ZombieHunt 500 to 523, the special offer 600 to 605,
// the battle pass 700 and 701, the lucky wheel 800 and the leaderboard data 1001 to 1005. A new
// member takes a free number in its own group, so BoatBreaker has to end before 101, which is
// SlotMachineEventId.
void PlayerMiniGameData::describe(engine::Fields<PlayerMiniGameData>& f) {
    // describe() is static, so nothing calls the base version by itself. Without this line the
    // fields of BasePlayerComponent would be missing from the table. A new key below also has to
    // differ from those the base registers.
    f.base<BasePlayerComponent>();
    // In this table a third string, where present, repeats the key. Keep the pair equal when
    // adding a member, because a copied line with just one of the two numbers changed still
    // compiles.
    f.saved<&PlayerMiniGameData::BoatBreakerEventId>("BoatBreakerEventId", "1", "1");
    f.saved<&PlayerMiniGameData::BoatBreakerEventStartTime>("BoatBreakerEventStartTime", "2", "2");
    f.saved<&PlayerMiniGameData::BoatBreakerEventEndTime>("BoatBreakerEventEndTime", "3", "3");
    // Lists and maps with a third string pass JsonText here, while plain numbers, flags, strings
    // and dates pass no form. A new container member should follow the same pattern.
    f.saved<&PlayerMiniGameData::BoatBreakerClaimedMilestoneIds>("BoatBreakerClaimedMilestoneIds", "4", "4",
                                                                 engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::BoatBreakerBoatPositions>("BoatBreakerBoatPositions", "6", "6",
                                                           engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::BoatBreakerCurrentSlotRevealedIndeces>("BoatBreakerCurrentSlotRevealedIndeces", "7",
                                                                        "7", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::BoatBreakerShouldReceiveCompleteBoardRewards>(
        "BoatBreakerShouldReceiveCompleteBoardRewards", "8", "8");
    // Up to key 20, members shared with SlotMachine and EasterEgg have the same number there plus
    // 100 or 200. The daily reward time is 11, 111 and 211, and the purchase list is 20, 120 and
    // 220. The rule ends after that: 21 is BoatBreakerDataId, while 121 and 221 are the Sets maps.
    f.saved<&PlayerMiniGameData::BoatBreakerLastTimeClaimDailyRewards>("BoatBreakerLastTimeClaimDailyRewards", "11",
                                                                       "11");
    f.saved<&PlayerMiniGameData::BoatBreakerClaimedStartRewards>("BoatBreakerClaimedStartRewards", "12", "12");
    // Key 13 has no counterpart in the next two groups. Their numbers 113 and 213 are not used, as
    // neither game has a map of found boats.
    f.saved<&PlayerMiniGameData::BoatBreakerClaimedFoundBoatRewards>("BoatBreakerClaimedFoundBoatRewards", "13", "13",
                                                                     engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::BoatBreakerPlayerQuests>("BoatBreakerPlayerQuests", "14", "14",
                                                          engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::BoatBreakerClaimedQuestRewardWithSavedIds>("BoatBreakerClaimedQuestRewardWithSavedIds",
                                                                            "15", "15", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::BoatBreakerCurrentWatchAds>("BoatBreakerCurrentWatchAds", "16", "16");
    f.saved<&PlayerMiniGameData::BoatBreakerCurrentBuyGem>("BoatBreakerCurrentBuyGem", "17", "17");
    f.saved<&PlayerMiniGameData::BoatBreakerMilestoneType>("BoatBreakerMilestoneType", "18", "18");
    f.saved<&PlayerMiniGameData::BoatBreakerInited>("BoatBreakerInited", "19", "19");
    f.saved<&PlayerMiniGameData::BoatBreakerIAPBoughtTime>("BoatBreakerIAPBoughtTime", "20", "20",
                                                           engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::BoatBreakerDataId>("BoatBreakerDataId", "21", "21");
    f.saved<&PlayerMiniGameData::BoatBreakerVisualId>("BoatBreakerVisualId", "22", "22");
    f.saved<&PlayerMiniGameData::BoatBreakerLastTimeResetQuests>("BoatBreakerLastTimeResetQuests", "23", "23");
    f.saved<&PlayerMiniGameData::BoatBreakerNotReceivePrevRankRewards>("BoatBreakerNotReceivePrevRankRewards", "24",
                                                                       "24");
    f.saved<&PlayerMiniGameData::BoatBreakerRankOrder>("BoatBreakerRankOrder", "25", "25");
    f.saved<&PlayerMiniGameData::BoatBreakerCurrentDocumentId>("BoatBreakerCurrentDocumentId", "26", "26");
    f.saved<&PlayerMiniGameData::BoatBreakerPreviousDocumentId>("BoatBreakerPreviousDocumentId", "27", "27");
    f.saved<&PlayerMiniGameData::BoatBreakerPreviousSeasonId>("BoatBreakerPreviousSeasonId", "28", "28");
    // BigStrict goes with the four PreviousValue members, the single BigInt values of this table.
    // EventLastTimeValueUpdate holds BigInt too, but as a map and without a third string, and it
    // passes no form.
    f.saved<&PlayerMiniGameData::BoatBreakerPreviousValue>("BoatBreakerPreviousValue", "29", "29",
                                                           engine::CloudForm::BigStrict);
    // No third string here, in contrast to BoatBreakerRankOrder, which has 25 twice. The cached
    // orders of the other three games at 131, 235 and 519 are registered the same way, so weigh a
    // change to one of them for all four.
    f.saved<&PlayerMiniGameData::BoatBreakerCachedRankOrder>("BoatBreakerCachedRankOrder", "30");
    f.saved<&PlayerMiniGameData::BoatBreakerPreviousVisualId>("BoatBreakerPreviousVisualId", "31", "31");
    f.saved<&PlayerMiniGameData::BoatBreakerPreviousDataId>("BoatBreakerPreviousDataId", "32", "32");
    f.saved<&PlayerMiniGameData::SlotMachineEventId>("SlotMachineEventId", "101", "101");
    f.saved<&PlayerMiniGameData::SlotMachineEventStartTime>("SlotMachineEventStartTime", "102", "102");
    f.saved<&PlayerMiniGameData::SlotMachineEventEndTime>("SlotMachineEventEndTime", "103", "103");
    f.saved<&PlayerMiniGameData::SlotMachineClaimedMilestoneIds>("SlotMachineClaimedMilestoneIds", "104", "104",
                                                                 engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::SlotMachineLastTimeClaimDailyRewards>("SlotMachineLastTimeClaimDailyRewards", "111",
                                                                       "111");
    f.saved<&PlayerMiniGameData::SlotMachineClaimedStartRewards>("SlotMachineClaimedStartRewards", "112", "112");
    f.saved<&PlayerMiniGameData::SlotMachinePlayerQuests>("SlotMachinePlayerQuests", "114", "114",
                                                          engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::SlotMachineClaimedQuestRewardWithSavedIds>("SlotMachineClaimedQuestRewardWithSavedIds",
                                                                            "115", "115", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::SlotMachineCurrentWatchAds>("SlotMachineCurrentWatchAds", "116", "116");
    f.saved<&PlayerMiniGameData::SlotMachineCurrentBuyGem>("SlotMachineCurrentBuyGem", "117", "117");
    f.saved<&PlayerMiniGameData::SlotMachineMilestoneType>("SlotMachineMilestoneType", "118", "118");
    f.saved<&PlayerMiniGameData::SlotMachineInited>("SlotMachineInited", "119", "119");
    f.saved<&PlayerMiniGameData::SlotMachineIAPBoughtTime>("SlotMachineIAPBoughtTime", "120", "120",
                                                           engine::CloudForm::JsonText);
    // The offset of 100 against BoatBreaker ends here. SlotMachineSets takes 121, and the data and
    // visual ids follow at 123 and 124, against 21 and 22 before. Copying the line of
    // BoatBreakerDataId and adding 100 would therefore collide with this map.
    f.saved<&PlayerMiniGameData::SlotMachineSets>("SlotMachineSets", "121", "121", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::SlotMachineSetClaimedRewards>("SlotMachineSetClaimedRewards", "122", "122",
                                                               engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::SlotMachineDataId>("SlotMachineDataId", "123", "123");
    f.saved<&PlayerMiniGameData::SlotMachineVisualId>("SlotMachineVisualId", "124", "124");
    f.saved<&PlayerMiniGameData::SlotMachineNotReceivePrevRankRewards>("SlotMachineNotReceivePrevRankRewards", "125",
                                                                       "125");
    f.saved<&PlayerMiniGameData::SlotMachineRankOrder>("SlotMachineRankOrder", "126", "126");
    f.saved<&PlayerMiniGameData::SlotMachineCurrentDocumentId>("SlotMachineCurrentDocumentId", "127", "127");
    f.saved<&PlayerMiniGameData::SlotMachinePreviousDocumentId>("SlotMachinePreviousDocumentId", "128", "128");
    f.saved<&PlayerMiniGameData::SlotMachinePreviousSeasonId>("SlotMachinePreviousSeasonId", "129", "129");
    f.saved<&PlayerMiniGameData::SlotMachinePreviousValue>("SlotMachinePreviousValue", "130", "130",
                                                           engine::CloudForm::BigStrict);
    f.saved<&PlayerMiniGameData::SlotMachineCachedRankOrder>("SlotMachineCachedRankOrder", "131");
    f.saved<&PlayerMiniGameData::SlotMachinePreviousVisualId>("SlotMachinePreviousVisualId", "132", "132");
    f.saved<&PlayerMiniGameData::SlotMachinePreviousDataId>("SlotMachinePreviousDataId", "133", "133");
    // The quest reset time has no common offset among the games: it is 23, 134, 228 and 512. Look
    // the key up instead of computing it.
    f.saved<&PlayerMiniGameData::SlotMachineLastTimeResetQuests>("SlotMachineLastTimeResetQuests", "134", "134");
    f.saved<&PlayerMiniGameData::SlotMachineOwedDishes>("SlotMachineOwedDishes", "135", "135",
                                                        engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::EasterEggEventId>("EasterEggEventId", "201", "201");
    f.saved<&PlayerMiniGameData::EasterEggEventStartTime>("EasterEggEventStartTime", "202", "202");
    f.saved<&PlayerMiniGameData::EasterEggEventEndTime>("EasterEggEventEndTime", "203", "203");
    f.saved<&PlayerMiniGameData::EasterEggClaimedMilestoneIds>("EasterEggClaimedMilestoneIds", "204", "204",
                                                               engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::EasterEggLastTimeClaimDailyRewards>("EasterEggLastTimeClaimDailyRewards", "211",
                                                                     "211");
    f.saved<&PlayerMiniGameData::EasterEggClaimedStartRewards>("EasterEggClaimedStartRewards", "212", "212");
    f.saved<&PlayerMiniGameData::EasterEggPlayerQuests>("EasterEggPlayerQuests", "214", "214",
                                                        engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::EasterEggClaimedQuestRewardWithSavedIds>("EasterEggClaimedQuestRewardWithSavedIds",
                                                                          "215", "215", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::EasterEggCurrentWatchAds>("EasterEggCurrentWatchAds", "216", "216");
    f.saved<&PlayerMiniGameData::EasterEggCurrentBuyGem>("EasterEggCurrentBuyGem", "217", "217");
    f.saved<&PlayerMiniGameData::EasterEggMilestoneType>("EasterEggMilestoneType", "218", "218");
    f.saved<&PlayerMiniGameData::EasterEggInited>("EasterEggInited", "219", "219");
    f.saved<&PlayerMiniGameData::EasterEggIAPBoughtTime>("EasterEggIAPBoughtTime", "220", "220",
                                                         engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::EasterEggSets>("EasterEggSets", "221", "221", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::EasterEggSetClaimedRewards>("EasterEggSetClaimedRewards", "222", "222",
                                                             engine::CloudForm::JsonText);
    // The match with SlotMachine stops here. The Sets maps are still 121 and 221, but 223 is the
    // roll id while 123 is SlotMachineDataId, so the EasterEgg data id comes later, at 226.
    f.saved<&PlayerMiniGameData::EasterEggRollId>("EasterEggRollId", "223", "223");
    f.saved<&PlayerMiniGameData::EasterEggSlotStates>("EasterEggSlotStates", "224", "224", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::EasterEggCurrentSlotId>("EasterEggCurrentSlotId", "225", "225");
    f.saved<&PlayerMiniGameData::EasterEggDataId>("EasterEggDataId", "226", "226");
    f.saved<&PlayerMiniGameData::EasterEggVisualId>("EasterEggVisualId", "227", "227");
    f.saved<&PlayerMiniGameData::EasterEggLastTimeResetQuests>("EasterEggLastTimeResetQuests", "228", "228");
    f.saved<&PlayerMiniGameData::EasterEggNotReceivePrevRankRewards>("EasterEggNotReceivePrevRankRewards", "229",
                                                                     "229");
    f.saved<&PlayerMiniGameData::EasterEggRankOrder>("EasterEggRankOrder", "230", "230");
    f.saved<&PlayerMiniGameData::EasterEggCurrentDocumentId>("EasterEggCurrentDocumentId", "231", "231");
    f.saved<&PlayerMiniGameData::EasterEggPreviousDocumentId>("EasterEggPreviousDocumentId", "232", "232");
    f.saved<&PlayerMiniGameData::EasterEggPreviousSeasonId>("EasterEggPreviousSeasonId", "233", "233");
    f.saved<&PlayerMiniGameData::EasterEggPreviousValue>("EasterEggPreviousValue", "234", "234",
                                                         engine::CloudForm::BigStrict);
    f.saved<&PlayerMiniGameData::EasterEggCachedRankOrder>("EasterEggCachedRankOrder", "235");
    f.saved<&PlayerMiniGameData::EasterEggPreviousVisualId>("EasterEggPreviousVisualId", "236", "236");
    f.saved<&PlayerMiniGameData::EasterEggPreviousDataId>("EasterEggPreviousDataId", "237", "237");
    // The owed steps and the owed hidden id are saved, but EasterEggNumberRolled and
    // EasterEggSkipAnimation from the same group of members have no entry. Code that resumes after
    // a load can rely on the first two and not on the others.
    f.saved<&PlayerMiniGameData::EasterEggOwedSteps>("EasterEggOwedSteps", "238", "238");
    f.saved<&PlayerMiniGameData::EasterEggOwedHiddenId>("EasterEggOwedHiddenId", "239", "239");
    // One entry covers all rushes. The values of the map have their own table in
    // PlayerEventRushItemData::describe, with keys from 0 to 16. Those keys belong to the nested
    // record, so its 1 for StartTime does not clash with the 1 of BoatBreakerEventId.
    f.saved<&PlayerMiniGameData::RushEvents>("RushEvents", "400", "400", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::CurrentRushShopDataId>("CurrentRushShopDataId", "401", "401");
    f.saved<&PlayerMiniGameData::LastTimeResetRushShop>("LastTimeResetRushShop", "402", "402");
    f.saved<&PlayerMiniGameData::RushShopBoughtItems>("RushShopBoughtItems", "403", "403", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::RushShopCurrentLoopDataIds>("RushShopCurrentLoopDataIds", "404", "404",
                                                             engine::CloudForm::JsonText);
    // ZombieHunt numbers its keys without gaps from 500 and does not share the offsets of the
    // first three groups. Its event id ends in 00 instead of 01, and its claimed milestones are at
    // 503, where the others have 4, 104 and 204.
    f.saved<&PlayerMiniGameData::ZombieHuntEventId>("ZombieHuntEventId", "500", "500");
    f.saved<&PlayerMiniGameData::ZombieHuntEventStartTime>("ZombieHuntEventStartTime", "501", "501");
    f.saved<&PlayerMiniGameData::ZombieHuntEventEndTime>("ZombieHuntEventEndTime", "502", "502");
    f.saved<&PlayerMiniGameData::ZombieHuntClaimedMilestoneIds>("ZombieHuntClaimedMilestoneIds", "503", "503",
                                                                engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::ZombieHuntCurrentFoundNumber>("ZombieHuntCurrentFoundNumber", "504", "504");
    f.saved<&PlayerMiniGameData::ZombieHuntLastTimeClaimDailyRewards>("ZombieHuntLastTimeClaimDailyRewards", "505",
                                                                      "505");
    f.saved<&PlayerMiniGameData::ZombieHuntClaimedStartRewards>("ZombieHuntClaimedStartRewards", "506", "506");
    f.saved<&PlayerMiniGameData::ZombieHuntPlayerQuests>("ZombieHuntPlayerQuests", "507", "507",
                                                         engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::ZombieHuntClaimedQuestRewardWithSavedIds>("ZombieHuntClaimedQuestRewardWithSavedIds",
                                                                           "508", "508", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::ZombieHuntMilestoneType>("ZombieHuntMilestoneType", "509", "509");
    f.saved<&PlayerMiniGameData::ZombieHuntInited>("ZombieHuntInited", "510", "510");
    f.saved<&PlayerMiniGameData::ZombieHuntIAPBoughtTime>("ZombieHuntIAPBoughtTime", "511", "511",
                                                          engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::ZombieHuntLastTimeResetQuests>("ZombieHuntLastTimeResetQuests", "512", "512");
    f.saved<&PlayerMiniGameData::ZombieHuntNotReceivePrevRankRewards>("ZombieHuntNotReceivePrevRankRewards", "513",
                                                                      "513");
    f.saved<&PlayerMiniGameData::ZombieHuntRankOrder>("ZombieHuntRankOrder", "514", "514");
    f.saved<&PlayerMiniGameData::ZombieHuntCurrentDocumentId>("ZombieHuntCurrentDocumentId", "515", "515");
    f.saved<&PlayerMiniGameData::ZombieHuntPreviousDocumentId>("ZombieHuntPreviousDocumentId", "516", "516");
    f.saved<&PlayerMiniGameData::ZombieHuntPreviousSeasonId>("ZombieHuntPreviousSeasonId", "517", "517");
    f.saved<&PlayerMiniGameData::ZombieHuntPreviousValue>("ZombieHuntPreviousValue", "518", "518",
                                                          engine::CloudForm::BigStrict);
    f.saved<&PlayerMiniGameData::ZombieHuntCachedRankOrder>("ZombieHuntCachedRankOrder", "519");
    // These four entries hold the state of the hunt and come after the ranking block, whereas
    // BoatBreaker has its board members before it. They are plain int32_t with a default of 0, so
    // a zero alone does not show whether a value was ever set.
    f.saved<&PlayerMiniGameData::ZombieHuntCurrentTargetLevel>("ZombieHuntCurrentTargetLevel", "520", "520");
    f.saved<&PlayerMiniGameData::ZombieHuntCurrentRarityLevel>("ZombieHuntCurrentRarityLevel", "521", "521");
    f.saved<&PlayerMiniGameData::ZombieHuntVisitedZoneId>("ZombieHuntVisitedZoneId", "522", "522");
    f.saved<&PlayerMiniGameData::ZombieHuntTriesLeft>("ZombieHuntTriesLeft", "523", "523");
    // This member is an int32_t, unlike the int64_t event ids of the four games, though the call
    // looks the same. The member pointer carries the type, so a change of type in the header
    // reaches this table without an edit here.
    f.saved<&PlayerMiniGameData::SpecialOfferEventId>("SpecialOfferEventId", "600", "600");
    f.saved<&PlayerMiniGameData::SpecialOfferEventStartTime>("SpecialOfferEventStartTime", "601", "601");
    f.saved<&PlayerMiniGameData::SpecialOfferEventEndTime>("SpecialOfferEventEndTime", "602", "602");
    f.saved<&PlayerMiniGameData::SpecialOfferIAPBoughtTime>("SpecialOfferIAPBoughtTime", "603", "603",
                                                            engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::SpecialOfferDataId>("SpecialOfferDataId", "604", "604");
    f.saved<&PlayerMiniGameData::SpecialOfferVisualId>("SpecialOfferVisualId", "605", "605");
    // Normal and pro claims are two separate maps, so a milestone can be taken in one and still be
    // open in the other. If event 9 lists milestone 3 at key 700 but not at 701, the normal reward
    // is claimed and the pro reward is not.
    f.saved<&PlayerMiniGameData::MiniGameBattlePassClaimedMilestoneNormalRewards>(
        "MiniGameBattlePassClaimedMilestoneNormalRewards", "700", "700", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::MiniGameBattlePassClaimedMilestoneProRewards>(
        "MiniGameBattlePassClaimedMilestoneProRewards", "701", "701", engine::CloudForm::JsonText);
    f.saved<&PlayerMiniGameData::MiniEventLuckyWheelData>("MiniEventLuckyWheelData", "800", "800",
                                                          engine::CloudForm::JsonText);
    // The entries from here to the end have no third string. Each is a map by target event, and
    // nothing in the table ties their keys together, so an event found in one map may be absent
    // from another.
    f.saved<&PlayerMiniGameData::EventPlayers>("EventPlayers", "1001");
    f.saved<&PlayerMiniGameData::EventLastTimeUpdateInfo>("EventLastTimeUpdateInfo", "1002");
    f.saved<&PlayerMiniGameData::EventLastTimeValueUpdate>("EventLastTimeValueUpdate", "1003");
    f.saved<&PlayerMiniGameData::EventCloudRankData>("EventCloudRankData", "1004");
    f.saved<&PlayerMiniGameData::EventPlayerUpdateMilestones>("EventPlayerUpdateMilestones", "1005");
}

}  // namespace Runtime
