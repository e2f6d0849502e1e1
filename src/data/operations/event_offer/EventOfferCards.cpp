// The stalls of the event, and the managers and renovations that cards bring.
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/Scopes.h"
#include "core/tracking/FirebaseEvents.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/LevelLadder.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::Ref;

namespace {

// Keeps the event's managers and renovations as records by id, and turns their cards into levels.
// Cards that arrive create a record or pile up on the one that is there. To level up, a
// LevelLadder is built from the table's rows and the record's level and cards; if it allows the
// step, Climb takes the price and raises the record. Quests, tracking and the event's message come
// after that, because they report the new level. Stalls are only read here.
template <class Record>
Ref<Record> RecordOf(const engine::Map<int32_t, Ref<Record>>& records, int id) {
    // Looking up with find leaves the map as it is, so asking for an unknown id gives null and
    // adds no entry.
    const Ref<Record>* found = records.find(id);
    return found ? *found : nullptr;
}

/// Answers whether they are the first.
template <class Record>
bool AddCards(const engine::Map<int32_t, Ref<Record>>& records, int id, int cards) {
    // For an unknown id this puts an empty Ref into the map. It has to be a reference, so that the
    // assignment below fills that entry.
    Ref<Record>& record = records[id];
    const bool isNew = !record;
    if (isNew) {
        record = engine::make<Record>();
        record->Id = id;
        // The first cards also unlock: 3 cards for a new manager give level 1 with all 3 still to
        // spend.
        record->Level = 1;
    }
    record->CurrentCard += cards;
    return isNew;
}

// Without a record the ladder stands at level 0 with no cards, below the level 1 of a fresh
// record.
template <class Record>
LevelLadder LadderOf(ResourceId card, std::vector<LevelLadder::Step> steps, const Ref<Record>& record) {
    return {card, std::move(steps), record ? record->Level : 0, record ? record->CurrentCard : 0};
}

// Checks nothing itself, so ask CanLevelUp first. Cards beyond the price stay: 7 cards at level 2
// and a step of 5 leave 2 cards at level 3. The ladder was filled from the old values, so build a
// new one before climbing again.
template <class Record>
void Climb(const LevelLadder& ladder, Record& record, ResourceSpendSourceType source) {
    const LevelLadder::Step next = ladder.Next();
    record.CurrentCard -= next.cards;
    record.Level = ladder.Level() + 1;
    Get<SaveLoadManager>().PlayerResourceOperation->RemoveResource(MoneyType::EventCurrency, next.currency, source,
                                                                   std::to_string(record.Id));
}

void LogManager(const PlayerEventOfferOperation& event, int managerId, int level) {
    event.Log(FirebaseEvents::EVENT_MANAGER, {{"event_manager_id", managerId}, {"event_manager_level", level}});
}

void LogRenovation(const PlayerEventOfferOperation& event, int stallId, int level) {
    event.Log(FirebaseEvents::EVENT_RENOVATION, {{"station", stallId}, {"station_level", level}});
}

}  // namespace

auto PlayerEventOfferOperation::Stalls() const -> ById<PlayerEventOfferStallData> { return _data->Stalls; }
auto PlayerEventOfferOperation::Managers() const -> ById<PlayerEventOfferCharacterData> { return _data->Managers; }
auto PlayerEventOfferOperation::Renovates() const -> ById<PlayerEventOfferRenovateData> { return _data->Renovates; }

// A stall can have a record and still be at level 0, which doesn't count as built.
std::vector<int> PlayerEventOfferOperation::BuiltStallIds() const {
    std::vector<int> built;
    for (const auto& [id, stall] : _data->Stalls)
        if (stall->Level > 0) built.push_back(stall->StallId);
    return built;
}

// Gives 0 for a missing record as well as for level 0. Where the difference matters, ask
// TryGetPlayerStallData too.
int PlayerEventOfferOperation::StallLevel(int stallId) const {
    const Ref<PlayerEventOfferStallData> stall = TryGetPlayerStallData(stallId);
    return stall ? stall->Level : 0;
}

Ref<PlayerEventOfferStallData> PlayerEventOfferOperation::TryGetPlayerStallData(int stallId) const {
    return RecordOf(_data->Stalls, stallId);
}
Ref<PlayerEventOfferCharacterData> PlayerEventOfferOperation::TryGetPlayerManagerData(int managerId) const {
    return RecordOf(_data->Managers, managerId);
}
Ref<PlayerEventOfferRenovateData> PlayerEventOfferOperation::TryGetPlayerRenovateData(int stallId) const {
    return RecordOf(_data->Renovates, stallId);
}

// Looks only at managers still at level 1, and takes the lowest id whatever the order of the map:
// if 5 and 3 are both ready, it is 3. The ladder is built last, after the cheaper checks.
Ref<PlayerEventOfferCharacterData> PlayerEventOfferOperation::TryGetAnyUpgradableManager() const {
    Ref<PlayerEventOfferCharacterData> first;
    for (const auto& [id, manager] : _data->Managers)
        if (manager->Level == 1 && (!first || id < first->Id) && ManagerLadder(id).CanLevelUp()) first = manager;
    return first;
}

// Built anew from the record on each call, so it doesn't follow later changes. The id is narrowed
// to 16 bits for the card's resource and must not exceed 65535.
LevelLadder PlayerEventOfferOperation::ManagerLadder(int managerId) const {
    std::vector<LevelLadder::Step> steps;
    for (const EventsOfferManagersCardLevelConfigItem& row : _tables->Manager(managerId).levels)
        steps.push_back({row.level, row.cardRequired, row.currencyRequired, row.buffMultiplierBigInt, row.autoClaim});
    return LadderOf({ResourceType::EventCharacterCard, uint16_t(managerId)}, std::move(steps),
                    TryGetPlayerManagerData(managerId));
}

// Renovations go by the id of their stall. Their steps give no auto claim, which therefore keeps
// its default.
LevelLadder PlayerEventOfferOperation::RenovationLadder(int stallId) const {
    std::vector<LevelLadder::Step> steps;
    for (const EventsOfferRenovatesStallLevelConfigItem& row : _tables->Renovation(stallId).levels)
        steps.push_back({row.level, row.cardRequired, row.coinRequired, row.profitMultiplyBigInt});
    return LadderOf({ResourceType::EventMachineShard, uint16_t(stallId)}, std::move(steps),
                    TryGetPlayerRenovateData(stallId));
}

void PlayerEventOfferOperation::AddEventOfferManager(int managerId, int cardNumber) {
    // Tracked only for the first cards, as reaching level 1. The quest below counts the cards each
    // time.
    if (AddCards(_data->Managers, managerId, cardNumber)) LogManager(*this, managerId, 1);
    Get<QuestManager>().UpdateQuests(QuestType::EarnEventCard, 0, cardNumber);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatedManagerMessage{managerId, false, false});
}

// Unlike a manager's cards, these count for no quest.
void PlayerEventOfferOperation::AddEventOfferRenovates(int stallId, int cardNumber) {
    if (AddCards(_data->Renovates, stallId, cardNumber)) LogRenovation(*this, stallId, 1);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatedRenovateMessage{stallId});
}

bool PlayerEventOfferOperation::LevelUpManager(int managerId) {
    const LevelLadder ladder = ManagerLadder(managerId);
    if (!ladder.CanLevelUp()) return false;
    const Ref<PlayerEventOfferCharacterData> manager = TryGetPlayerManagerData(managerId);
    Climb(ladder, *manager, ResourceSpendSourceType::EventOfferLevelUpManager);
    Get<QuestManager>().UpdateQuests(QuestType::UpgradeEventCard, 0, 1);
    // Passes the level reached, with setValue, where the line above passes one more upgrade. It
    // has to follow Climb, which raises the level.
    Get<QuestManager>().UpdateQuests(QuestType::UpgradeEventCardToLevel, managerId, manager->Level, {.setValue = true});
    LogManager(*this, managerId, manager->Level);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatedManagerMessage{managerId, true, false});
    return true;
}

bool PlayerEventOfferOperation::LevelUpRenovate(int stallId) {
    const LevelLadder ladder = RenovationLadder(stallId);
    if (!ladder.CanLevelUp()) return false;
    const Ref<PlayerEventOfferRenovateData> renovation = TryGetPlayerRenovateData(stallId);
    Climb(ladder, *renovation, ResourceSpendSourceType::EventOfferLevelUpRenovate);
    // Reported under the stall's own id and again under 0, so that quests with either target get
    // their count.
    for (const int target : {stallId, 0}) Get<QuestManager>().UpdateQuests(QuestType::Renovate, target, 1);
    LogRenovation(*this, stallId, renovation->Level);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatedRenovateMessage{stallId});
    return true;
}

}  // namespace Runtime
