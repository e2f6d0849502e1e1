/*
 * Gives access to the helper fields of the player's general document: the current helper, its
 * tier, the invite count and the trigger flag. The getters read the document each time and keep no
 * copy here, so changes made to it elsewhere show at once. One flag, which delays removing the
 * helper during an ad, can also be written, and it is reset on construction.
 */
#include "data/operations/PlayerHelperOperation.h"

#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerWorldData.h"

namespace Runtime {

// The delay flag lives in the document, so a true left there earlier would outlast the operation
// that set it. Clearing it here makes each new operation start without a pending delay.
PlayerHelperOperation::PlayerHelperOperation(engine::Ref<PlayerGeneralData> data,
                                             engine::Ref<PlayerWorldData> worldData)
    : _data(std::move(data)), _worldData(std::move(worldData)) {
    _data->DelayRemoveHelperWhenWatchingAdsExtend = false;
}

int PlayerHelperOperation::CurrentHelperId() const { return _data->HelperId; }
int PlayerHelperOperation::HelperTierId() const { return _data->HelperTierId; }
int PlayerHelperOperation::GetInviteCount() const { return _data->InviteHelperCount; }
bool PlayerHelperOperation::IsTriggered() const { return _data->IsTriggeredHelper; }
void PlayerHelperOperation::CheckAndTriggerInviteHelper(int, int) {}
bool PlayerHelperOperation::IsAvailableToInvite() const { return {}; }
bool PlayerHelperOperation::CheckAndRegenerateHelper() { return {}; }
void PlayerHelperOperation::GenerateHelpers() {}
// The empty braces make a null pointer for this return type, so callers must check the result
// before reading from it.
const DummyHelperConfigItem* PlayerHelperOperation::TryGetHelperConfigItem(int) const { return {}; }
const DummyHelperConfigItem* PlayerHelperOperation::GetCurrentHelperConfigItem() const { return {}; }
void PlayerHelperOperation::StartInvite(int) {}
void PlayerHelperOperation::StartExtend() {}
void PlayerHelperOperation::DeclineExtend() {}
bool PlayerHelperOperation::IsInInvitedDuration() const { return {}; }
bool PlayerHelperOperation::IsInExtendInviteDuration() const { return {}; }
bool PlayerHelperOperation::IsInWaitingAskExtendDuration() const { return {}; }
double PlayerHelperOperation::GetRemainTimeInvite() const { return {}; }
double PlayerHelperOperation::GetRemainTimeExtendInvite() const { return {}; }
double PlayerHelperOperation::GetRemainTimeToAvailableInvite() const { return {}; }
bool PlayerHelperOperation::DelayRemoveHelperWhenWatchingAdsExtend() const {
    return _data->DelayRemoveHelperWhenWatchingAdsExtend;
}
// The caller that sets this to true must also set it back, since apart from the constructor
// nothing here clears it.
void PlayerHelperOperation::SetDelayRemoveHelperWhenWatchingAdsExtend(bool value) {
    _data->DelayRemoveHelperWhenWatchingAdsExtend = value;
}
bool PlayerHelperOperation::CanResetFree() const { return {}; }
double PlayerHelperOperation::RemainTimeToWatchAdsReset() const { return {}; }
void PlayerHelperOperation::ResetHelpersOptions(bool) {}

}  // namespace Runtime
