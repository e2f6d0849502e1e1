#pragma once
#include "core/types/Products.h"
#include "engine/base/Map.h"
#include "engine/task/Task.h"
#include "engine/time/DateTime.h"

namespace Runtime {

class PlayerGeneralRankOperation;
struct PlayerEventOfferCharacterData;
struct PlayerEventOfferData;
struct PlayerEventOfferRenovateData;
struct PlayerEventOfferStallData;
struct PlayerResourceInventoryData;

/// The event world. Its look-ups answer none for what the player doesn't have.
class PlayerEventOfferOperation : public engine::Shared {
public:
    PlayerEventOfferOperation(engine::Ref<PlayerEventOfferData> data,
                              engine::Ref<PlayerResourceInventoryData> resourceData,
                              engine::Ref<PlayerGeneralRankOperation> generalRankOperation);

    bool IsInEvent() const;
    int EventId() const;
    int VisualId() const;
    int DataId() const;
    int AdaptiveDataId() const;
    int EventSegmentType() const;
    void UpdateSegmentType(int segmentType);
    int EventPlayedTime() const;  ///< whole seconds
    void UpdateTimeplay(float seconds);
    void SetLastOnlineTime(engine::DateTime dateTime);
    int64_t EventPassedDay() const;

    virtual bool IsCanShow() const { return false; }
    virtual bool IsWaitingNextEvent() const { return false; }
    virtual bool ClaimedPreviousRewards() const { return true; }
    double GetRemainTime() const { return 0; }
    double GetRemainTimeToStart() const { return 0; }
    engine::Task<bool> CheckAndInitEvent(int /*eventId*/, int /*dataId*/, int /*visualId*/,
                                         engine::DateTime /*startTime*/, engine::DateTime /*endTime*/) {
        co_return false;
    }
    void EnterEvent();
    void ExitEvent();
    bool ShouldApplyStartData(int64_t startGold) const;

    engine::Map<int32_t, engine::Ref<PlayerEventOfferStallData>> Stalls() const;
    std::vector<int> BuiltStallIds() const;
    engine::Ref<PlayerEventOfferStallData> TryGetPlayerStallData(int stallId) const;
    engine::Ref<PlayerEventOfferCharacterData> TryGetPlayerManagerData(int managerId) const;
    /// The one with the lowest id who is at level 1, and whose next level can be paid.
    engine::Ref<PlayerEventOfferCharacterData> TryGetAnyUpgradableManager() const;
    engine::Ref<PlayerEventOfferRenovateData> TryGetPlayerRenovateData(int stallId) const;
    void AddEventOfferManager(int managerId, int cardNumber);
    void AddEventOfferRenovates(int stallId, int cardNumber);

    void SetWatchedAds(bool isRewarded);
    bool IsBoostingAds() const;
    double GetRemainBoostAdsTotalSeconds() const;  ///< negative when it is over
    /// Starts the ad boost or adds to one that runs; `ifNotIgnore` only adds.
    void SetBoostAdsTime(float seconds, bool ifNotIgnore);
    bool IsBoughtIAPPackage(IAPProductId productId) const;
    void BoughtIAPPackage(IAPProductId productId, int slotId, float delayTime);  ///< its slot pauses for that long
    void SetHaveNewStageRewards(bool value);

    // The free reward of its shop.
    double GetRemainTimeToTheNextDailyRewards() const;
    bool CanClaimDailyRewards() const { return GetRemainTimeToTheNextDailyRewards() <= 0; }
    bool CanWatchAdsDailyRewards() const;
    void ClaimDailyRewards();
    void WatchAdsDailyRewards();

private:
    engine::Ref<PlayerEventOfferData> _data;
    engine::Ref<PlayerResourceInventoryData> _resourceData;
    engine::Ref<PlayerGeneralRankOperation> _generalRankOperation;
};

}  // namespace Runtime
