#pragma once
#include "data/operations/Refusal.h"
#include "engine/base/Ref.h"

namespace Runtime {

struct DummyHelperConfigItem;
struct PlayerGeneralData;
struct PlayerWorldData;

/// The helper that the player may invite for a while. Times are seconds.
class PlayerHelperOperation : public engine::Shared {
public:
    PlayerHelperOperation(engine::Ref<PlayerGeneralData> data, engine::Ref<PlayerWorldData> worldData);

    int CurrentHelperId() const;
    int HelperTierId() const;
    int GetInviteCount() const;
    bool IsTriggered() const;
    void CheckAndTriggerInviteHelper(int worldId, int stageId);

    bool IsAvailableToInvite() const;
    bool CheckAndRegenerateHelper();  ///< true when new helpers are on offer
    void GenerateHelpers();
    const DummyHelperConfigItem* TryGetHelperConfigItem(int tierId) const;  ///< none when the tier offers nobody
    const DummyHelperConfigItem& GetCurrentHelperConfigItem() const;

    Refusal WhyNotInvite(int tierId) const;
    Refusal StartInvite(int tierId);  ///< callers take the price
    void StartExtend();
    void DeclineExtend();
    bool IsInInvitedDuration() const;
    bool IsInExtendInviteDuration() const;
    bool IsInWaitingAskExtendDuration() const;
    double GetRemainTimeInvite() const;
    double GetRemainTimeExtendInvite() const;
    double GetRemainTimeToAvailableInvite() const;
    /// Keeps the helper on the stage while the ad for the extension plays.
    bool DelayRemoveHelperWhenWatchingAdsExtend() const;
    void SetDelayRemoveHelperWhenWatchingAdsExtend(bool value);

    bool CanResetFree() const;
    bool CanResetWatchAds() const { return RemainTimeToWatchAdsReset() <= 0; }
    double RemainTimeToWatchAdsReset() const;
    void ResetHelpersOptions(bool isFree);

private:
    engine::Ref<PlayerGeneralData> _data;
    engine::Ref<PlayerWorldData> _worldData;
};

}  // namespace Runtime
