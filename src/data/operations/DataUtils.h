#pragma once
#include <string>

#include "core/resources/ResourceData.h"
#include "core/types/Events.h"
#include "core/types/Features.h"
#include "core/types/Foods.h"
#include "core/types/Quests.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace Runtime {

class IModalData;
class PlayerWorldOperation;
struct PlayerQuestData;
struct UnlockFeatureConfigItem;

/// How rewards are shown: DisplayRewards(rows, place, {.worldSpace = true}).
struct RewardDisplay {
    bool ignoreSound = false;
    bool lackResourceInNext = false;  ///< the player can't pay for another box like this one
    bool shouldOpenPopup = false;     ///< a window also for a single reward
    std::string title{};              ///< of that window
    bool worldSpace = false;          ///< the place is on the stage, not on the screen
};

/// What many windows say, show and lead to. Start the tasks with run().
struct DataUtils {
    // Progress: DataUtils.cpp

    /// Whether the player is beyond this stage, or on it with the stall at this level; stall 0 asks for none.
    static bool CheckNormalTriggeredCondition(int requiredWorldId, int requiredStageId, int requiredStallId,
                                              int requiredStallLevel, const PlayerWorldOperation& playerWorldOperation);
    /// What to store: a quest for a level counts as done when the player has that level already.
    static engine::BigInt GetQuestProgress(QuestType type, int targetId, const PlayerQuestData& quest);
    /// What to show: for such a quest, the level itself.
    static engine::BigInt GetQuestProgressSpecialForDisplay(QuestType type, int targetId, const PlayerQuestData& quest);

    // Words, in the player's language: ui/routes/Wording.cpp

    static std::string GetQuestDescription(QuestType type, int targetId, const engine::BigInt& requiredNumber,
                                           FoodType foodType = FoodType::None, const std::string& customKey = {});
    static std::string GetQuestShortDescription(QuestType type, int targetId, const engine::BigInt& requireNumber);
    static std::string GetQuestShortDescriptionEventOffer(QuestType type, int targetId,
                                                          const engine::BigInt& requireNumber, int visualId);
    static std::string GetWorldName(int worldId);
    static std::string GetStageName(int worldId, int stageId);
    /// "Unlocks at" and the feature's stage, in this colour; on that stage what to do there.
    static std::string GetUnlockCondition(const UnlockFeatureConfigItem& row, std::string_view color);

    // Routes: ui/routes/GoTo.cpp and Route.h

    /// Leads the player to a way of earning a currency.
    static void TriggerGoTo(MoneyType moneyType, GoToType gotoType);
    /// Leads to where a currency is spent.
    static void TriggerGoToUse(MoneyType moneyType);
    /// A purchase lacks this currency: offers it, or with direct off tells where there is more.
    static void TriggerGoToLackResource(MoneyType moneyType, bool direct = true);
    /// Leads to where a quest can be advanced; where there is no such place, a notice may repeat what to do.
    static void TriggerGoToQuest(QuestType type, int targetId, const engine::BigInt& requiredNumber,
                                 bool shouldShowToast);
    // Whether there is such a place, so that a button for it is worth showing.
    static bool CanGoTo(MoneyType moneyType, GoToType gotoType);

    // Openers: ui/routes/FeatureOpeners.cpp. A locked feature tells where it unlocks, and nothing else happens.

    static engine::Task<> OpenHomeAndOpenPopup(std::string modalId, engine::Ref<IModalData> modalData);
    static engine::Task<> OpenArenaAndOpenPopup(std::string modalId, engine::Ref<IModalData> modalData);
    static engine::Task<> OpenArenaAsync();
    static engine::Task<> OpenLootingAsync();
    static engine::Task<> OpenVaults();
    static engine::Task<> OpenFlagAsync();
    static engine::Task<> OpenLootingBoxAsync(int selectedSheetIndex);
    static engine::Task<> OpenTacticalAsync();
    static engine::Task<> OpenPetAsync();
    static engine::Task<> OpenPetChestAsync();
    static engine::Task<> OpenZombieCollectionAsync();
    static engine::Task<> OpenKillBossAsync();
    static engine::Task<> OpenZombieHuntEventGateAsync();
    static engine::Task<> OpenRushEventGateAsync();
    static engine::Task<> OpenEventOfferGateAsync();
    static engine::Task<> OpenEventManager(int managerId);
    /// Sends a player who lost a fight back to looting.
    static engine::Task<> OpenAndTriggerLootingTut();
    /// Moves the camera to a stall and, if wanted, taps it.
    static engine::Task<> ScrollToTarget(int targetId, bool clicked);
    static engine::Task<> ScrollToTargetAndOpenModal(int targetId, std::string modal,
                                                     engine::Ref<IModalData> modalData);
    static engine::Task<> ShowUnlockConditionFeatureToast(UnlockFeatureType featureType, int visualId = 0,
                                                          EventId eventid = EventId::None);

    // Offers that follow an ad or a defeat: ui/routes/FollowUps.cpp

    /// True when the window of a flash sale was asked for.
    static engine::Task<bool> CheckTriggerAndDisplayFlashSale(MoneyType moneyType, bool afterWatchAds,
                                                              bool afterLoseCombat, bool displayWhenShowing = false);
    // useTicket: the ad could have been skipped with a ticket.
    static engine::Task<> ShowOfferAds(bool useTicket);
    static engine::Task<> ShowOffserBunkerClub(bool useTicket);

    /// Opens the profile of an entry of a leaderboard: ui/routes/UserInfo.cpp
    static engine::Task<> ShowUserInfo(int targetEventId, std::string userId, std::string userName, int avatarId,
                                       bool isBot, int currentRank, engine::Token token);

    /// Starts the game anew on what is saved on this device, for example in another language: ui/save/GameReload.cpp
    static engine::Task<> ReloadGame();

    // Rewards: ui/common/resources/DisplayRewards.cpp

    /// Shows what was granted already: one thing flies from its place, several are listed in a window.
    static void DisplayRewards(const ResourceRows& rewards, const engine::vec3& spawnPosition,
                               const RewardDisplay& how = {});
    static engine::Task<> PresentFlyCharacterCards(engine::vec3 spawnPosition, ResourceId resourceId, int64_t amount,
                                                   engine::Token token);
    static engine::Task<> PresentFlyRenovateCards(engine::vec3 spawnPosition, ResourceId resourceId, int64_t amount,
                                                  engine::Token token);
};

}  // namespace Runtime
