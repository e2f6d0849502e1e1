#include "data/operations/event_offer/PlayerEventOfferOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/time/TimeManager.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

template <class Record>
engine::Ref<Record> find(const engine::Map<int32_t, engine::Ref<Record>>& records, int id) {
    const engine::Ref<Record>* found = records.find(id);
    return found ? *found : nullptr;
}

template <class Record>
void addCards(const engine::Map<int32_t, engine::Ref<Record>>& records, int id, int cards) {
    engine::Ref<Record>& record = records[id];
    if (!record) {
        record = engine::make<Record>();
        record->Id = id;
        record->Level = 1;
    }
    record->CurrentCard += cards;
}

}  // namespace

PlayerEventOfferOperation::PlayerEventOfferOperation(engine::Ref<PlayerEventOfferData> data,
                                                     engine::Ref<PlayerResourceInventoryData> resourceData,
                                                     engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
    : _data(std::move(data)),
      _resourceData(std::move(resourceData)),
      _generalRankOperation(std::move(generalRankOperation)) {
    if (!_data->Stalls) _data->Stalls = decltype(_data->Stalls)::make();
    if (!_data->Managers) _data->Managers = decltype(_data->Managers)::make();
    if (!_data->Renovates) _data->Renovates = decltype(_data->Renovates)::make();
    if (!_data->IAPBoughtProductIds) _data->IAPBoughtProductIds = decltype(_data->IAPBoughtProductIds)::make();
    if (!_data->TutCompleteIds) _data->TutCompleteIds = decltype(_data->TutCompleteIds)::make();
    _data->CurrentVisualId = std::max(_data->CurrentVisualId, 1);
    _data->IsInEvent = false;  // every start of the game begins outside
}

bool PlayerEventOfferOperation::IsInEvent() const { return _data->IsInEvent; }
int PlayerEventOfferOperation::EventId() const { return _data->CurrentEventId; }
int PlayerEventOfferOperation::VisualId() const { return _data->CurrentVisualId; }
int PlayerEventOfferOperation::DataId() const { return _data->CurrentDataId; }
int PlayerEventOfferOperation::AdaptiveDataId() const { return _data->AdaptiveDataId; }
int PlayerEventOfferOperation::EventSegmentType() const { return _data->SegmentType; }
void PlayerEventOfferOperation::UpdateSegmentType(int segmentType) { _data->SegmentType = segmentType; }
int PlayerEventOfferOperation::EventPlayedTime() const { return int(_data->TimePlayInSeconds); }
void PlayerEventOfferOperation::UpdateTimeplay(float seconds) { _data->TimePlayInSeconds += seconds; }
void PlayerEventOfferOperation::SetLastOnlineTime(engine::DateTime dateTime) { _data->LastedTimeOnline = dateTime; }

int64_t PlayerEventOfferOperation::EventPassedDay() const {
    return int64_t((Get<TimeManager>().Now() - _data->EventStartTime).totalSeconds() / 86400);
}

void PlayerEventOfferOperation::EnterEvent() { _data->IsInEvent = true; }
void PlayerEventOfferOperation::ExitEvent() { _data->IsInEvent = false; }

bool PlayerEventOfferOperation::ShouldApplyStartData(int64_t startGold) const {
    const auto& stalls = _data->Stalls;
    const bool isBuilt =
        std::any_of(stalls.begin(), stalls.end(), [](const auto& entry) { return entry.second->Level > 0; });
    return !isBuilt || _resourceData->GetResource(MoneyType::GoldEventOffer) < startGold;
}

engine::Map<int32_t, engine::Ref<PlayerEventOfferStallData>> PlayerEventOfferOperation::Stalls() const {
    return _data->Stalls;
}
std::vector<int> PlayerEventOfferOperation::BuiltStallIds() const {
    std::vector<int> built;
    for (const auto& [id, stall] : _data->Stalls)
        if (stall->Level > 0) built.push_back(stall->StallId);
    return built;
}
engine::Ref<PlayerEventOfferStallData> PlayerEventOfferOperation::TryGetPlayerStallData(int stallId) const {
    return find(_data->Stalls, stallId);
}
engine::Ref<PlayerEventOfferCharacterData> PlayerEventOfferOperation::TryGetPlayerManagerData(int managerId) const {
    return find(_data->Managers, managerId);
}
engine::Ref<PlayerEventOfferCharacterData> PlayerEventOfferOperation::TryGetAnyUpgradableManager() const {
    const engine::BigInt funds = Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::EventCurrency);
    engine::Ref<PlayerEventOfferCharacterData> first;
    for (const EventsOfferManagersCardConfigItem& card : CurrentStage::EventOfferManagerCards()) {
        const auto manager = TryGetPlayerManagerData(card.id);
        if (!manager || manager->Level != 1 || card.MaxLevel() < 2 || (first && first->Id < card.id)) continue;
        const EventsOfferManagersCardLevelConfigItem& next = card.GetLevel(2);
        if (manager->CurrentCard >= next.cardRequired && funds >= next.currencyRequired) first = manager;
    }
    return first;
}
engine::Ref<PlayerEventOfferRenovateData> PlayerEventOfferOperation::TryGetPlayerRenovateData(int stallId) const {
    return find(_data->Renovates, stallId);
}

void PlayerEventOfferOperation::AddEventOfferManager(int managerId, int cardNumber) {
    addCards(_data->Managers, managerId, cardNumber);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatedManagerMessage{managerId, false, false});
}

void PlayerEventOfferOperation::AddEventOfferRenovates(int stallId, int cardNumber) {
    addCards(_data->Renovates, stallId, cardNumber);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatedRenovateMessage{stallId});
}

void PlayerEventOfferOperation::SetWatchedAds(bool isRewarded) {
    if (isRewarded) ++_data->WatchedRewardedAdsTime;
}

bool PlayerEventOfferOperation::IsBoostingAds() const { return _data->EndBoostAdsTime >= Get<TimeManager>().Now(); }

double PlayerEventOfferOperation::GetRemainBoostAdsTotalSeconds() const {
    return (_data->EndBoostAdsTime - Get<TimeManager>().Now()).totalSeconds();
}

void PlayerEventOfferOperation::SetBoostAdsTime(float seconds, bool ifNotIgnore) {
    const bool isRunning = IsBoostingAds();
    if (!isRunning && ifNotIgnore) return;
    _data->EndBoostAdsTime =
        (isRunning ? _data->EndBoostAdsTime : Get<TimeManager>().Now()) + engine::TimeSpan::fromSeconds(seconds);
    WorldMessenger::Publish(BoostAdsScope{}, UpdateBoostAdsMessage{});
}

bool PlayerEventOfferOperation::IsBoughtIAPPackage(IAPProductId productId) const {
    return _data->IAPBoughtProductIds.contains(int32_t(productId));
}

void PlayerEventOfferOperation::SetHaveNewStageRewards(bool value) {
    _data->HaveNewstageRewards = value;
    WorldMessenger::Publish(EventOfferScope{}, EventOfferHaveNewStageRewardsMessage{});
}

}  // namespace Runtime
