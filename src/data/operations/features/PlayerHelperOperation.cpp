/*
 * Keeps the timetable of a visiting helper and draws who is offered in each tier. Two stored
 * moments, the last invitation and the last extension, are compared with the clock, so whether he
 * is here, may be asked to stay or is away follows from them without a running timer.
 * CheckAndTriggerInviteHelper opens the feature once, CheckAndRegenerateHelper then draws an offer
 * when a visit may begin, and StartInvite takes somebody from it. StartExtend or DeclineExtend
 * answers the question at the end of the visit. The state lives in the shared PlayerGeneralData.
 */
#include "data/operations/features/PlayerHelperOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/tables/characters/DummyHelperConfig.h"
#include "core/tables/features/HelperConfig.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/QuestManager.h"

namespace Runtime {
namespace {

const HelperConfigItem& design() { return Get<DataConfigManager>().GetData<HelperConfig>()->Data(); }
engine::Ref<DummyHelperConfig> helpers() { return Get<DataConfigManager>().GetData<DummyHelperConfig>(); }
// A default DateTime gives a huge result, which is how a reset moment counts as long past.
double secondsSince(engine::DateTime time) { return (Get<TimeManager>().Now() - time).totalSeconds(); }

}  // namespace

PlayerHelperOperation::PlayerHelperOperation(engine::Ref<PlayerGeneralData> data,
                                             engine::Ref<PlayerWorldData> worldData)
    : _data(std::move(data)), _worldData(std::move(worldData)) {
    // The flag sits in the player's data, so one left set there must not hold a helper on the
    // stage when no ad is playing.
    _data->DelayRemoveHelperWhenWatchingAdsExtend = false;
}

int PlayerHelperOperation::CurrentHelperId() const { return _data->HelperId; }
int PlayerHelperOperation::HelperTierId() const { return _data->HelperTierId; }
int PlayerHelperOperation::GetInviteCount() const { return _data->InviteHelperCount; }
bool PlayerHelperOperation::IsTriggered() const { return _data->IsTriggeredHelper; }
bool PlayerHelperOperation::DelayRemoveHelperWhenWatchingAdsExtend() const {
    return _data->DelayRemoveHelperWhenWatchingAdsExtend;
}
void PlayerHelperOperation::SetDelayRemoveHelperWhenWatchingAdsExtend(bool value) {
    _data->DelayRemoveHelperWhenWatchingAdsExtend = value;
}

void PlayerHelperOperation::CheckAndTriggerInviteHelper(int worldId, int stageId) {
    if (_data->IsTriggeredHelper) return;
    // Pairs compare the world first and the stage second: with an opening at world 2, stage 5,
    // world 3, stage 1 passes and world 2, stage 4 does not.
    if (std::pair(worldId, stageId) < std::pair(design().openedWorldId, design().openedStageId)) return;
    _data->IsTriggeredHelper = true;
    _data->LastTimeExtend = _data->LastTimeInviteHelp = engine::DateTime();  // the first helper can come at once
    _data->IsGeneratedHelper = false;
    WorldMessenger::Publish(InviteHelperScope{}, TriggeredInviteHelperMessage{});
}

// Draws once per visit: the flag stays set until StartInvite clears it. An empty offer does not
// count as drawn, so a later call tries again.
bool PlayerHelperOperation::CheckAndRegenerateHelper() {
    if (!IsAvailableToInvite() || (_data->IsGeneratedHelper && !_data->GeneratedHelpers.empty())) return false;
    _data->IsGeneratedHelper = true;
    GenerateHelpers();
    return true;
}

// Each tier offers somebody of the newest world that the player has reached, and another one than before. A tier that
// has nobody yet offers none.
void PlayerHelperOperation::GenerateHelpers() {
    // The old offer is kept aside until the end, because each tier is compared with what it showed
    // before.
    const auto before = std::exchange(_data->GeneratedHelpers, decltype(_data->GeneratedHelpers)::make());
    for (const DummyHelperTierConfigItem& tier : helpers()->items) {
        std::vector<int> newest;
        int newestWorldId = 0;
        for (const DummyHelperConfigItem& helper : tier.items) {
            // A later world empties the list and an earlier one is passed over. In world 3,
            // helpers requiring 1, 3, 2 and 4 leave just the one requiring 3.
            if (helper.requireWorldId > _worldData->CurrentWorldId || helper.requireWorldId < newestWorldId) continue;
            if (helper.requireWorldId > newestWorldId) newest.clear();
            newestWorldId = helper.requireWorldId;
            newest.push_back(helper.id);
        }
        // The one shown before is dropped only if somebody else remains, so a tier with a single
        // candidate repeats him.
        if (const int32_t* shown = before.find(tier.tierId); shown && newest.size() > 1) std::erase(newest, *shown);
        if (!newest.empty())
            _data->GeneratedHelpers[tier.tierId] = newest[size_t(engine::Random::range(0, int(newest.size())))];
    }
}

const DummyHelperConfigItem* PlayerHelperOperation::TryGetHelperConfigItem(int tierId) const {
    const int32_t* helperId = _data->GeneratedHelpers.find(tierId);
    return helperId ? &helpers()->GetDataItem(tierId, *helperId) : nullptr;
}

const DummyHelperConfigItem& PlayerHelperOperation::GetCurrentHelperConfigItem() const {
    return helpers()->GetDataItem(_data->HelperTierId, _data->HelperId);
}

Refusal PlayerHelperOperation::WhyNotInvite(int tierId) const {
    if (!IsAvailableToInvite()) return Refusal::TooEarly;
    return TryGetHelperConfigItem(tierId) ? Refusal::None : Refusal::NotOwned;
}

// The check comes first because at() needs an offer for the tier. The new invitation time closes
// the offer again, while the old draw stays stored for GenerateHelpers to compare with.
Refusal PlayerHelperOperation::StartInvite(int tierId) {
    if (const Refusal refusal = WhyNotInvite(tierId); refusal != Refusal::None) return refusal;
    _data->HelperId = _data->GeneratedHelpers.at(tierId);
    _data->HelperTierId = tierId;
    ++_data->InviteHelperCount;
    _data->LastTimeInviteHelp = Get<TimeManager>().Now();
    _data->IsGeneratedHelper = false;
    _data->IsDeclinedExtendHelper = false;
    Get<QuestManager>().UpdateQuests(QuestType::InviteHelper, 0, 1);
    WorldMessenger::Publish(InviteHelperScope{}, InviteHelperStartInviteMessage{});
    return Refusal::None;
}

// Moving the invitation back to the end of the asking time leaves the rest of the wait to run.
// With a visit of 100, 20 for asking and a wait of 300, the next helper is then 280 seconds away.
void PlayerHelperOperation::StartExtend() {
    _data->LastTimeExtend = Get<TimeManager>().Now();
    // After an ad that was left open for half an hour the next helper could come: he waits for this one.
    if (IsAvailableToInvite())
        _data->LastTimeInviteHelp =
            _data->LastTimeExtend -
            engine::TimeSpan::fromSeconds(design().helperDuration + design().helperAskExtendDuration);
    Get<QuestManager>().UpdateQuests(QuestType::ExtendInviteHelper, 0, 1);
    WorldMessenger::Publish(InviteHelperScope{}, InviteHelperStartExtendInviteMessage{});
}

// The refusal holds until the next StartInvite and leaves the invitation time alone, so the wait
// is not prolonged.
void PlayerHelperOperation::DeclineExtend() {
    _data->IsDeclinedExtendHelper = true;
    WorldMessenger::Publish(InviteHelperScope{}, InviteHelperDeclineExtendInviteMessage{});
}

// A visit: invited, asked to stay, perhaps staying longer, then away until the next invitation.
double PlayerHelperOperation::GetRemainTimeInvite() const {
    return design().helperDuration - secondsSince(_data->LastTimeInviteHelp);
}
double PlayerHelperOperation::GetRemainTimeExtendInvite() const {
    return design().helperDuration - secondsSince(_data->LastTimeExtend);
}
double PlayerHelperOperation::GetRemainTimeToAvailableInvite() const {
    return design().helperWaitingInterval + GetRemainTimeInvite();
}
bool PlayerHelperOperation::IsAvailableToInvite() const { return GetRemainTimeToAvailableInvite() <= 0; }
bool PlayerHelperOperation::IsInInvitedDuration() const { return GetRemainTimeInvite() >= 0; }
bool PlayerHelperOperation::IsInExtendInviteDuration() const { return GetRemainTimeExtendInvite() >= 0; }
// With a visit of 100 and 20 for asking, second 110 leaves -10 of the visit and 20 - 10 = 10 to
// answer. The extension is tested too, or a player who had just agreed would be asked again.
bool PlayerHelperOperation::IsInWaitingAskExtendDuration() const {
    return design().helperAskExtendDuration + GetRemainTimeInvite() >= 0 && !IsAvailableToInvite() &&
           !IsInInvitedDuration() && !IsInExtendInviteDuration() && !_data->IsDeclinedExtendHelper;
}

// Compares the intervals that the two moments fall in, not the seconds between them.
bool PlayerHelperOperation::CanResetFree() const {
    const TimeManager& time = Get<TimeManager>();
    const int interval = design().intervalToReset;
    return time.GetTimeInInterval(_data->LastTimeFreeResetHelper, interval) < time.NowInInterval(interval);
}
double PlayerHelperOperation::RemainTimeToWatchAdsReset() const {
    return design().timeIntervalToDelay - secondsSince(_data->LastTimeWatchAdsResetHelper);
}
// Does not check whether a reset is due, so callers ask CanResetFree or CanResetWatchAds first.
// Each kind has its own time, and using one does not delay the other.
void PlayerHelperOperation::ResetHelpersOptions(bool isFree) {
    (isFree ? _data->LastTimeFreeResetHelper : _data->LastTimeWatchAdsResetHelper) = Get<TimeManager>().Now();
    GenerateHelpers();
}

}  // namespace Runtime
