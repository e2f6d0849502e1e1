/*
 * Keeps a table of quest records by quest type and target and advances them when something
 * countable is reported. Features hand in their records through AddQuest, and the table holds
 * references, so a count changes the very record that was handed in. UpdateQuests copies the
 * matching lists, changes all their records, and only then saves and publishes. Initialize empties
 * the table, so it has to run before features register; afterwards its subscriptions make some
 * features set up their quests again.
 */
#include "data/operations/QuestManager.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/resources/QuestConfigItem.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerQuestData.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/LevelLadder.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerLifeTimeAchievementOperation.h"
#include "data/operations/features/PlayerOnboardQuestOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

// Applies one report to the progress. `setValue` is tested before `overrideValue`, so it wins if
// both are set; with neither, the value is added. From a progress of 5, a reported 3 gives 5, 3 or
// 8 respectively.
void advance(PlayerQuestData& quest, const engine::BigInt& value, const QuestManager::Report& report) {
    const QuestStateType state = quest.QuestStateType;
    // Progress stands still once a level can be claimed, until the record's state changes again or
    // the report forces the count.
    if ((state == QuestStateType::CanClaim || state == QuestStateType::Claimed) && !report.force) return;
    if (report.setValue)
        quest.CurrentValue = std::max(quest.CurrentValue, value);
    else if (report.overrideValue)
        quest.CurrentValue = value;
    else
        quest.CurrentValue += value;
}

bool areAllManagersAtTop(const PlayerEventOfferOperation& event) {
    const auto& managers = event.Tables().managers.cards;
    // `all_of` is true for an empty range, so without this check an event without manager cards
    // would fulfil its quests at once.
    return !managers.empty() &&
           std::ranges::all_of(managers, [&](const auto& row) { return event.ManagerLadder(row.id).IsAtTop(); });
}

bool areAllStallsRenovated(const PlayerEventOfferOperation& event) {
    const auto& stalls = event.Tables().renovates.stalls;
    // As with the managers, an empty table must not count as everything renovated.
    return !stalls.empty() &&
           std::ranges::all_of(stalls, [&](const auto& row) { return event.RenovationLadder(row.stallId).IsAtTop(); });
}

/// Who has every level there is can't buy another one: quests that ask for it count as fulfilled.
bool isNothingLeft(QuestType type) {
    // A lambda, so that the event offer is looked up only for the quest types that need it.
    const auto event = []() -> const PlayerEventOfferOperation& {
        return *Get<SaveLoadManager>().PlayerEventOfferOperation;
    };
    switch (type) {
        case QuestType::UpgradeStall:
        case QuestType::GetStar:
            // Stalls at their top are not enough, since a later stage would bring new ones to
            // upgrade.
            return CurrentStage::AreStallsAtTop() && CurrentStage::IsLastOfAll();
        case QuestType::UpgradeEventCard:
            return areAllManagersAtTop(event());
        case QuestType::Renovate:
            return areAllStallsRenovated(event());
        case QuestType::SpendEventCurrency:
            // The currency counts as useless only when both managers and renovations are at their
            // top.
            return areAllManagersAtTop(event()) && areAllStallsRenovated(event());
        default:
            return false;
    }
}

/// True when a level was reached that nobody could claim before.
bool markReachedLevels(PlayerQuestData& quest, bool isFulfilled) {
    bool isAnyNew = false;
    for (const auto& [level, required] : quest.RequireNumber) {
        // A fulfilled quest passes for every level whatever its progress, and `CurrentValue`
        // itself stays as it was.
        if (quest.CurrentValue < required && !isFulfilled) continue;
        // `CanClaimed` remembers each level by its saved id, and `insert` tells whether it is new.
        // With levels at 5 and 10 and a progress of 7, the first call inserts the first level and
        // answers true; a second call at 7 answers false, so nobody is told twice.
        isAnyNew |= quest.CanClaimed.insert(QuestIdExtenstions::GetQuestSavedId(quest.Id, level)).second;
    }
    if (isAnyNew) quest.QuestStateType = QuestStateType::CanClaim;
    return isAnyNew;
}

}  // namespace

void QuestManager::Initialize() {
    // Disposing first keeps a second Initialize from leaving two sets of handlers, each of which
    // would run the checks.
    DeInitialize();
    _quests.clear();
    _subscriptions += WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] {
        CheckWhatIsLeft();
        CheckBoatBreakerEventQuests();
        CheckEasterEggEventQuests();
        CheckSlotMachineEventQuests();
    });
    _subscriptions += WorldMessenger::Subscribe<TriggeredFeatureMessage>(DataScope{}, [this](const auto& message) {
        if (message.FeatureType == UnlockFeatureType::DailyTasks) CheckDailyTasksQuests();
        if (message.FeatureType == UnlockFeatureType::BattlePass) CheckDailyBattlePassQuests();
    });
}

// The handlers capture `this`, so they must not outlive the manager. The records stay in the table
// until the next Initialize.
void QuestManager::DeInitialize() { _subscriptions.dispose(); }

// The first seven set-ups are awaited one after the other. Those for the rush events, the
// onboarding and the lifetime achievements are started without being awaited, so the end of this
// task doesn't mean that they are done.
engine::Task<> QuestManager::CheckAndInitQuests() {
    SaveLoadManager& player = Get<SaveLoadManager>();
    co_await player.PlayerBoatBreakerEventOperation->InitQuests();
    co_await player.PlayerSlotMachineEventOperation->InitQuests();
    co_await player.PlayerEasterEggEventOperation->InitQuests();
    co_await player.PlayerZombieHuntEventOperation->InitQuests();
    co_await player.PlayerPVPArenaOperation->InitQuests();
    co_await player.PlayerDailyRewardsOperation->InitDailyBattlePassQuests();
    co_await player.PlayerDailyRewardsOperation->InitDailyTaskQuests();
    for (const auto& rush : player.GetAllRushOperation()) engine::run(rush->InitQuests(false));
    engine::run(player.PlayerOnboardQuestOperation->InitOnboardQuests());
    engine::run(player.PlayerLifeTimeAchievementOperation->InitQuests());
}

void QuestManager::AddQuest(const QuestConfigItem& configItem, engine::Ref<PlayerQuestData> record) {
    Records& records = _quests[{configItem.questType, configItem.questTargetId}];
    // A quest that can't be worked on any more becomes claimable right at registration. Unlike in
    // UpdateQuests, nothing is saved or published here.
    if (isNothingLeft(configItem.questType)) markReachedLevels(*record, true);
    // Set-ups run repeatedly, and a record listed twice would count each report twice. Records are
    // compared by reference, so a new record for the same quest is added as another one.
    if (std::find(records.begin(), records.end(), record) == records.end()) records.push_back(std::move(record));
}

void QuestManager::CheckWhatIsLeft() {
    using enum QuestType;
    // A report of 0 leaves the progress alone and serves only to mark the levels and tell about
    // them. It reaches the quests registered with target 0.
    for (const QuestType type : {UpgradeStall, GetStar, UpgradeEventCard, Renovate, SpendEventCurrency})
        if (isNothingLeft(type)) UpdateQuests(type, 0, 0);
}

std::vector<QuestManager::Records> QuestManager::FindRecords(QuestType type, int targetId,
                                                             int previousValueTargetId) const {
    // Reaching a level also counts for the quests of all levels on the way.
    const bool isLevel = type == QuestType::UpgradeItemToLevel || type == QuestType::UpgradePetToLevel;
    // A rise from level 3 to 6 covers the targets 4, 5 and 6. For other types both bounds are the
    // same target, so at most one list is found.
    const int first = isLevel ? previousValueTargetId + 1 : targetId;
    std::vector<Records> found;
    // Keys are ordered by type and then by target, so the wanted targets of one type lie next to
    // each other.
    for (auto entry = _quests.lower_bound({type, first}); entry != _quests.end() && entry->first <= Key(type, targetId);
         ++entry)
        found.push_back(entry->second);
    return found;
}

void QuestManager::UpdateQuests(QuestType type, int targetId, const engine::BigInt& value, Report report) {
    // Whoever hears of a change may report again or register quests, so that all records change first.
    std::vector<std::vector<UpdateQuestClaimStateMessage>> messages;
    const bool isFulfilled = isNothingLeft(type);
    for (const Records& records : FindRecords(type, targetId, report.previousValueTargetId)) {
        auto& claims = messages.emplace_back();
        for (const auto& record : records) {
            advance(*record, value, report);
            const QuestGroupType group = record->QuestGroupType;
            // One claim message is enough for a group within each list, and it carries the id of
            // the first record that reached a level. The call to markReachedLevels stands first,
            // so it runs for every record even when its group already has a message.
            if (markReachedLevels(*record, isFulfilled) &&
                std::none_of(claims.begin(), claims.end(), [&](const auto& claim) { return claim.GroupType == group; }))
                claims.push_back({group, type, targetId, QuestStateType::CanClaim, record->Id});
        }
    }
    for (const auto& claims : messages) {
        for (const UpdateQuestClaimStateMessage& claim : claims) {
            // Saved before publishing, so that listeners act on a state that is already handed to
            // the save. Progress that reaches no new level isn't saved here.
            Get<SaveLoadManager>().SaveDataByQuestGroupType(claim.GroupType, false, false);
            WorldMessenger::Publish(claim.GroupType, claim);
        }
        WorldMessenger::Publish(QuestScope{}, UpdateQuestProgressMessage{type, targetId});
    }
}

void QuestManager::ClearQuestsInGroup(QuestGroupType groupType) {
    // Only the records are removed; their keys stay with what is left of each list.
    for (auto& [key, records] : _quests)
        std::erase_if(records, [=](const auto& record) { return record->QuestGroupType == groupType; });
}

void QuestManager::CheckBoatBreakerEventQuests() {
    engine::run(Get<SaveLoadManager>().PlayerBoatBreakerEventOperation->InitQuests());
}
void QuestManager::CheckEasterEggEventQuests() {
    engine::run(Get<SaveLoadManager>().PlayerEasterEggEventOperation->InitQuests());
}
void QuestManager::CheckSlotMachineEventQuests() {
    engine::run(Get<SaveLoadManager>().PlayerSlotMachineEventOperation->InitQuests());
}
void QuestManager::CheckArenaQuests() { engine::run(Get<SaveLoadManager>().PlayerPVPArenaOperation->InitQuests()); }
void QuestManager::CheckDailyBattlePassQuests() {
    engine::run(Get<SaveLoadManager>().PlayerDailyRewardsOperation->InitDailyBattlePassQuests());
}
void QuestManager::CheckDailyTasksQuests() {
    engine::run(Get<SaveLoadManager>().PlayerDailyRewardsOperation->InitDailyTaskQuests());
}

}  // namespace Runtime
