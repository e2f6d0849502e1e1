#pragma once
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "core/resources/QuestConfigItem.h"
#include "core/tables/world/TemplateInfoWorldConfig.h"
#include "core/types/Events.h"
#include "core/types/Tutorials.h"
#include "engine/base/Map.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/StallEconomy.h"

namespace Runtime {

class BoostAdsTimer;
class CarWaitingPoint;
struct ChangeStageMessage;
class Character;
class EventOfferDiscountMiniGameTimer;
class EventOfferGiveCurrencyTimer;
class EventOfferIAPPackageTimer;
struct EventOfferProgress;
class EventOfferRankMiniGameTimer;
class EventOfferStageContainer;
class EventOfferStall;
struct EventOfferTriggerTutBoostProfitMessage;
class EventOfferTimer;
class EventRushTimer;
struct EventsOfferGeneralConfigItem;
struct EventsOfferMiniGameItem;
struct EventsOfferStageRewardsTierConfigItem;
struct EventsOfferStageRewardsTierRewardConfigItem;
class ExtraWorker;
class ExtraWorkerTimer;
class FeatureTimer;
class Guest;
class GuestOrder;
class ITarget;
class InviteHelperTimer;
class MapContainer;
class ProcessOrderPoint;
class ReceiveFoodPoint;
class ReceiveOrderPoint;
class SelectFavoriteFoodTimer;
class ShopEventOfferDailyRewardTimer;
class StaffTravelPath;
class StageContainer;
class Stall;
class StallMachine;
struct StaffData;
class TacticalTimer;
class ThrowToEnemyPoint;
class Thrower;
class TipPoint;
struct UpdatedUpgradeMessage;
class WaitingReceiveOrderPoint;
class WorldEventTimer;

/// Directs the stall world: prepares a stage and builds it, and knows everybody and every place on it; what it earns is
/// reckoned by `StallEconomy`. Queries that find nothing answer none. Each theme has a source file of its own.
class GameplayManager : public engine::Component, public StallEconomy {
public:
    // Start and end of the whole: GameplayManager.cpp

    /// Prepares the stage that the player is on, and answers whether it is a new one.
    engine::Task<bool> Initialize();
    void Dispose();
    bool Inited() const { return _inited; }

    /// Ends with the stage. Take it at the start of a routine and stop when it is cancelled.
    engine::Token StageToken() const { return _lifeTimeStage.token(); }

    // What stands on the map, and what the tables say of it

    const engine::Ref<MapContainer>& Map() const { return _map; }  ///< of a stage or of the event
    engine::vec3 FirstView() const;                                ///< what the camera looks at when the map appears
    /// None on the event's map.
    const engine::Ref<Runtime::StageContainer>& StageContainer() const { return _stageContainer; }
    const std::vector<engine::Ref<Stall>>& CurrentStalls() const { return _stalls; }
    const std::vector<engine::Ref<Character>>& CurrentCharacters() const { return _characters; }
    const std::vector<engine::Ref<Guest>>& CurrentGuests() const { return _guests; }

    const TemplateInfoWorldConfigItem& TemplateInfoWorldConfig() const { return _templateWorldConfig; }
    const std::vector<QuestConfigItem>& CurrentStageQuestsConfig() const { return _currentStageQuestConfig; }
    const engine::BigInt& CurrentCompleteStageGoldRequired() const { return _currentCompleteStageGoldRequired; }
    const ResourceData& CurrentStageStarResourceData() const { return _currentStageStarResourceData; }
    int64_t CurrentStartGold() const { return _currentStartGold; }
    bool CurrentStageIsFinal() const { return _currentStageIsFinal; }  ///< of its world

    const engine::Ref<Runtime::BoostAdsTimer>& BoostAdsTimer() const { return _boostAdsTimer; }
    const engine::Ref<Runtime::SelectFavoriteFoodTimer>& SelectFavoriteFoodTimer() const {
        return _selectFavoriteFoodTimer;
    }
    const engine::Ref<Runtime::InviteHelperTimer>& InviteHelperTimer() const { return _inviteHelperTimer; }
    const engine::Ref<Runtime::EventOfferTimer>& EventOfferTimer() const { return _eventOfferTimer; }
    const engine::Ref<Runtime::EventOfferGiveCurrencyTimer>& EventOfferGiveCurrencyTimer() const {
        return _eventOfferGiveCurrencyTimer;
    }
    const engine::Ref<Runtime::EventOfferDiscountMiniGameTimer>& EventOfferDiscountMiniGameTimer() const {
        return _eventOfferDiscountMiniGameTimer;
    }
    const engine::Ref<Runtime::EventOfferRankMiniGameTimer>& EventOfferRankMiniGameTimer() const {
        return _eventOfferRankMiniGameTimer;
    }
    const engine::Ref<Runtime::ShopEventOfferDailyRewardTimer>& ShopEventOfferDailyRewardTimer() const {
        return _shopEventOfferDailyRewardTimer;
    }
    const engine::Ref<Runtime::TacticalTimer>& TacticalTimer() const { return _tacticalTimer; }
    const engine::Map<RushEventType, engine::Ref<EventRushTimer>>& EventRushTimers() const { return _eventRushTimers; }
    engine::Ref<EventRushTimer> TryGetRushEventTimer(RushEventType type) const;

    bool IsTransitioningFromEventOffer = false;
    bool IsTransitioningFromWorld = false;

    // A world event: WorldEventMap.cpp. They are retired, so that only developers hand one over.

    void HoldWorldEvent(engine::Ref<PlayerWorldEventOperation> event);  ///< with its clock; none lets go of it
    engine::Ref<WorldEventTimer> TryGetWorldEventTimer(EventId eventId) const;
    /// The mode counts for the first entry. Both do nothing while the stage changes, or where there is no such way.
    void EnterWorldEvent(EventMode mode);
    void LeaveWorldEvent();
    int QuestTargetOfStall(int stallId) const;

    // What the tables say of the stage: StageData.cpp

    /// Answers whether the stage began afresh.
    engine::Task<bool> PrepareStage(bool shouldApplyStartData, ResourceRows previousStageRewards);
    engine::Task<> LoadStageData();

    // Building the map: StageBuild.cpp

    engine::Task<> GenerateMap(bool shouldApplyStartData);
    const StallConfigItem& GetStallConfig(int stallId) const;
    engine::Ref<StaffData> GetStaffData(int id, StaffType staffType, int characterId, CharacterSpeedType speedType,
                                        bool isEventOffer, bool isOverrideCharacterPrefab) const;
    void AddCharacter(engine::Ref<Character> staff, bool priority);
    void UpdateStageRider();
    engine::Task<> SpawnEffect(engine::vec3 spawnPosition);

    // Guests who come and go: GuestSpawning.cpp

    /// None when no guest may come for the point now.
    engine::Task<engine::Ref<Guest>> SpawnGuest(engine::Ref<ReceiveOrderPoint> receiveOrderPoint);
    void AddGuest(engine::Ref<Guest> guest) { _guests.push_back(std::move(guest)); }
    void RemoveGuest(const engine::Ref<Guest>& guest);
    bool CanDisplayGuestTalk(TalkType talkType) const;  ///< one guest at a time says such things

    // Start and end of a stage: StageLife.cpp

    engine::Task<> StartGameplay();
    void DeInitializeCurrentMap(bool shouldNotStopMusic, bool ignoreTut);
    /// Only stops the map, which stays to be seen until the other one follows.
    void QuickDeintializeCurrentMap();

    // Places and who is free: PointRegistry.cpp

    bool IsTheLowestCarWaitingPointIndexUnlocked(int orderId, int index) const;
    engine::Ref<CarWaitingPoint> TryGetCarWaitingPoint(int orderId, int index, bool lastestAvailable,
                                                       bool notNeedAvailable) const;
    bool IsTheLowestWaitingReceiveOrderPointIndexUnlocked(int orderId, int rowId, int index) const;
    engine::Ref<WaitingReceiveOrderPoint> TryGetWaitingReceiveOrderPoint(int orderId, int rowOrderId, int index,
                                                                         bool foundLastestAvailable,
                                                                         bool notNeedAvailable) const;
    engine::Ref<WaitingReceiveOrderPoint> TryGetFinalWaitingOrderPoint(int orderId, int rowId) const;
    engine::Ref<ReceiveOrderPoint> TryGetReceiveOrderPoint(int id, int rowId) const;
    std::vector<engine::Ref<ReceiveOrderPoint>> GetSelfServePoints(const engine::Ref<StallMachine>& machine) const;
    engine::Ref<ProcessOrderPoint> TryGetProcessPoint(int receiveOrderPointId, bool isForProcess) const;
    engine::Ref<TipPoint> TryGetTipPoint(int receiveOrderPointId, const engine::vec3& searchCenter) const;
    engine::Ref<TipPoint> TryGetTipPointHaveTip(const engine::vec3& searchCenter) const;
    engine::Ref<ReceiveFoodPoint> TryGetAvailablePointToPlaceFood(const engine::vec3& currentPosition) const;
    engine::Ref<ReceiveFoodPoint> TryGetAvailableFoodToServe() const;
    engine::Ref<ThrowToEnemyPoint> TryGetAvailablePointToAttackZombie(const engine::vec3& currentPosition,
                                                                      bool isRandom, bool shouldHaveZombie) const;
    engine::Ref<Thrower> TryGetAvailableThrower() const;

    engine::Ref<Stall> TryGetStallAvailable(FoodType foodType) const;
    engine::Ref<Guest> TryGetAvailbleGuestToProcessOrder() const;
    std::vector<std::pair<engine::Ref<GuestOrder>, engine::Ref<Stall>>> GetPossibleGuestOrderToProduceFood() const;
    engine::Ref<Character> TryGetAvailableStaffCanOrderOrServeFood() const;
    engine::Ref<Character> TryGetAvailableStaffCanProduceFood(FoodType foodType) const;
    engine::Ref<ITarget> TryGetNearByTakeARestPoint(const Character& staff) const;
    bool IsHaveCharacterNearBy(const Character& current, const engine::vec3& center, float radius) const;

    /// Empty when workers walk there.
    std::vector<engine::Ref<StaffTravelPath>> TryGetStaffTravelPathsToReachTheStall(int stallId) const;
    engine::Ref<StaffTravelPath> GetTravelGoPath(int goPathIndex) const;
    engine::Ref<StaffTravelPath> GetTravelBackPath(int goPathIndex) const;

    // The favourite food: FavoriteFood.cpp

    struct FavoriteFoodTime {
        bool isOver = true;  ///< a new one may be chosen
        double remainSeconds = 0;
        bool isInDelay = false;
    };
    int GetSelectedFavoriteStallId() const;
    FavoriteFoodTime TryGetRemainSelectedFoodFavoriteTime() const;
    bool IsActivateFavoriteFood() const;
    void StartSelectFavoriteFood(int stallId);
    void StopSelectFavoriteFood();
    void SkipDelaySelectFavoriteFood();

    // The event's map: EventOfferMap.cpp. Its rows are `PlayerEventOfferOperation::Tables()`.

    const engine::Ref<Runtime::EventOfferStageContainer>& EventOfferStageContainer() const { return _eventOfferMap; }
    engine::Ref<EventOfferStall> TryGetEventOfferStall(int stallId) const;
    const EventsOfferGeneralConfigItem& EventOfferGeneralConfig() const;
    const EventsOfferMiniGameItem& EventOfferMiniGameItem() const;
    /// The stage that was last celebrated, and its tier.
    const EventsOfferStageRewardsTierRewardConfigItem& CurrentEventOfferStageConfigItem() const;
    const EventsOfferStageRewardsTierConfigItem& CurrentEventOfferStageTierConfigItem() const;
    engine::Ref<EventOfferIAPPackageTimer> TryGetEventOfferIAPPackageTimer(IAPProductId productId) const;
    engine::Task<bool> PrepareEventOfferStage();  ///< answers whether the season began afresh
    engine::Task<> LeaveEndedSeason();

    // What its stages and levels set off: EventOfferTriggers.cpp

    void CheckAndTriggerMiniGame(int stallId, int level, int stage);

    // To other stages and worlds: StageChange.cpp

    void PlayMusic();

    // Guided tours: StageTutorials.cpp

    engine::Task<> SetupTutorial();

    void onDestroy() override;
    FIELDS(GameplayManager)

private:
    template <class T>
    using Lines = std::map<int, std::vector<engine::Ref<T>>>;

    static constexpr const char* STAGE_CONTAINER = "stage-container";  ///< the object below which stages stand
    static int QueueKey(int orderId, int rowId) { return orderId * 1000 + rowId; }

    void Subscribe();
    void CreateTimers();
    std::vector<engine::Ref<FeatureTimer>> Timers() const;
    void AnswerForStage();

    engine::Task<> GreetNewStage(ResourceRows previousStageRewards) const;
    // Each world lists its stages; tables stay loaded for the whole run.
    engine::Task<> LoadFromTemplates(const std::vector<StageWithTemplateConfigItem>& stages);
    engine::Task<> LoadFromWorldTables(const std::vector<StageWithTemplateConfigItem>& stages);

    // Steps of GenerateMap.
    engine::Task<> PlaceMap(engine::Ref<engine::Object> place, std::string address, engine::Token token);
    void ShowStage(const engine::Token& token) const;
    engine::Task<> SetUpPoints(engine::Token token);
    void SetUpStagePoints();
    void IndexPathsTo(int stallId);
    void FinishMap(MoneyType money);
    engine::Task<> PlaceMainCharacter(engine::Token token);
    engine::Task<> PlaceStaff(engine::Token token);
    void GiveStartGold();
    engine::Task<> SetUpStalls(engine::Token token);
    void ApplyUpgrades(bool onlyForNewCharacters);
    std::vector<engine::Ref<TipPoint>> AllTipPoints() const;
    bool IsLaneFree(int orderId) const;  ///< a line without cars always is
    bool IsFree(const Character& worker) const;

    void ApplyDataFromUpgrades();
    void ApplyDataFromUpgradesWhenHaveNewCharacter(const engine::Ref<Character>& newCharacter);

    // Steps of both tear-downs.
    void StopMap();
    void ReturnActors() const;
    void ForgetMap();

    void TakeStallsAndUpgrades(const WorldStallConfig& stalls, const WorldUpgradeConfig& upgrades);
    engine::Task<> LoadEventStageData();
    bool IsHeldWorldEvent(int worldId) const;  ///< and the player has entered it

    engine::Task<> ChangeStage(ChangeStageMessage message);
    engine::Task<bool> SwapStage(ChangeStageMessage message, engine::Token session);
    void RecordNewStage(const ChangeStageMessage& message);
    engine::Task<> CoverScreen(ChangeStageMessage message, bool leavesFirstStage, bool isChased, engine::Token session);
    engine::Task<> PresentEndOfFirstStage(engine::Ref<engine::Object> home, engine::Token session);
    void OnUpgradeBought(const StageUpgradeConfigItem& upgrade);

    engine::Task<> ChangeRelateToEventOffer(bool isEntering);
    engine::Task<> EnterEventOffer(engine::Token session);
    void ReturnToWorld();
    engine::Task<> LoadEventOfferStageData();
    engine::Task<bool> GenerateMapEventOffer();
    engine::Task<> PlaceEventOfferStaff(engine::Token token);
    engine::Task<> SetUpEventOfferStalls(engine::Token token);
    engine::Task<> SendFirstRunners(engine::Token token) const;
    void AnswerForEventOffer();

    void SubscribeEventOffer();
    void CheckPackTimers(IAPProductId ofSlotWith) const;
    void TriggerPacksOnOffer() const;
    void TriggerPacksOfStage(int stage);
    void CheckAndUpdatePassTierEventOfferQuests() const;
    void CheckAndInitTutEventOfferPlayCoin() const;
    void CheckAndInitTutIntroduceEventOfferPackage(int stallId, int level) const;
    void CheckAndInitTutIntroduceEventOfferNextStage();
    engine::Task<> CelebrateEventOfferStage(engine::Token wait);
    engine::Task<> TeachNextStage(engine::Token wait);
    engine::Task<> ShowBoostedStalls(EventOfferTriggerTutBoostProfitMessage message);
    engine::Task<> ShowAutomatingManager(int managerId);

    // Extra hands for a while: StageHelpers.cpp
    void SubscribeHelpers();
    engine::Task<> CheckAndDisplayHelper(bool fromInit);
    engine::Task<> CheckAndDisplayExtraWorker();
    engine::Task<engine::Ref<Character>> PlaceBesideMain(std::string address, engine::Token token);
    void OnHelperInvited();
    void OnHelperExtended();
    void OnExtraWorkerHired();
    void OnExtraWorkerLanding();
    engine::Task<> RemoveWorker(engine::Ref<Character> worker);
    engine::Task<> PresentBuffProductiveAsync();

    // Guided tours: StageTutorials.cpp
    static void TurnOffTutorial();
    static bool IsTutorialRunning(TutorialId tutorialId);

    bool _inited = false;
    bool _isChangingStage = false;
    engine::Subscriptions _subscriptions;
    engine::CancelSource _lifeTime;  ///< from Initialize to Dispose
    engine::CancelSource _lifeTimeStage;

    TemplateInfoWorldConfigItem _templateWorldConfig;

    // The stage as its tables describe it.
    int64_t _currentStartGold = 0;
    engine::BigInt _currentCompleteStageGoldRequired;
    ResourceData _currentStageStarResourceData;
    std::vector<QuestConfigItem> _currentStageQuestConfig;
    bool _currentStageIsFinal = false;

    // The map that is built.
    engine::Ref<MapContainer> _map;
    engine::Ref<Runtime::StageContainer> _stageContainer;
    int _guestId = 0;
    std::vector<engine::Ref<Stall>> _stalls;
    engine::Ref<ExtraWorker> _extraWorker;
    std::vector<engine::Ref<Character>> _characters;
    std::vector<engine::Ref<Character>> _leavingWorkers;  ///< end their task and take no other
    std::vector<engine::Ref<Guest>> _guests;
    bool _takesExtraHands = false;  ///< until then the build itself looks who has come
    bool _isTriggeredRider = false;
    // By the id of their order line.
    Lines<ReceiveOrderPoint> _receiveOrderPoints;
    Lines<ProcessOrderPoint> _processOrderPoints;
    Lines<CarWaitingPoint> _carWaitingPoints;
    Lines<WaitingReceiveOrderPoint> _waitingReceiveOrderPoints;  ///< by line × 1000 + row
    std::map<int, engine::Ref<TipPoint>> _tipPoints;
    std::vector<engine::Ref<ReceiveFoodPoint>> _receiveFoodPoints;
    Lines<StaffTravelPath> _pathsToStallIds;  ///< by stall

    // The event's map.
    engine::Ref<Runtime::EventOfferStageContainer> _eventOfferMap;
    std::shared_ptr<const EventOfferProgress> _eventOfferProgress;
    std::map<IAPProductId, engine::Ref<EventOfferIAPPackageTimer>> _eventOfferPackTimers;
    IAPProductId _cachedShouldTutProductId{};  ///< its lesson follows the celebration of a stage
    engine::CancelSource _nextStageCts;

    engine::Ref<Runtime::BoostAdsTimer> _boostAdsTimer;
    engine::Ref<Runtime::SelectFavoriteFoodTimer> _selectFavoriteFoodTimer;
    engine::Ref<Runtime::InviteHelperTimer> _inviteHelperTimer;
    engine::Ref<ExtraWorkerTimer> _extraWorkerTimer;
    engine::Ref<Runtime::EventOfferTimer> _eventOfferTimer;
    engine::Ref<Runtime::EventOfferGiveCurrencyTimer> _eventOfferGiveCurrencyTimer;
    engine::Ref<Runtime::EventOfferDiscountMiniGameTimer> _eventOfferDiscountMiniGameTimer;
    engine::Ref<Runtime::EventOfferRankMiniGameTimer> _eventOfferRankMiniGameTimer;
    engine::Ref<Runtime::ShopEventOfferDailyRewardTimer> _shopEventOfferDailyRewardTimer;
    engine::Ref<Runtime::TacticalTimer> _tacticalTimer;
    engine::Ref<WorldEventTimer> _worldEventTimer;
    engine::Map<RushEventType, engine::Ref<EventRushTimer>> _eventRushTimers = decltype(_eventRushTimers)::make();
};

}  // namespace Runtime
