// The part of the world operation that keeps the quests of the stage.
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/QuestMessages.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/base/The.h"

namespace Runtime {
namespace {

// The total that upgrade progress is measured against: the number done is this requirement minus
// the upgrades still open.
const engine::BigInt& firstRequired(const QuestConfigItem& configItem) {
    return configItem.DefaultLevel().questRequireNumberBigInt;
}

}  // namespace

engine::Map<int32_t, engine::Ref<PlayerQuestData>> PlayerWorldOperation::GetQuests() const {
    return _data->StageQuests;
}

engine::Ref<PlayerQuestData> PlayerWorldOperation::TryGetPlayerQuestData(int questId) const {
    const auto* found = _data->StageQuests.find(questId);
    return found ? *found : nullptr;
}

bool PlayerWorldOperation::IsClaimedQuest(int savedId) const {
    return _data->StageQuestsClaimedRewardsWithSavedIds.contains(savedId);
}

engine::Task<> PlayerWorldOperation::InitQuests() {
    auto quests = decltype(_data->StageQuests)::make();  // without those that the stage doesn't have
    for (const QuestConfigItem& configItem : CurrentStage::Quests()) {
        // A saved record is reused, so CurrentValue survives for the types that
        // ReadProgressFromState leaves alone, such as SellFood.
        engine::Ref<PlayerQuestData> quest = TryGetPlayerQuestData(configItem.questId);
        if (!quest) quest = engine::make<PlayerQuestData>();
        quest->Id = configItem.questId;
        quest->QuestGroupType = QuestGroupType::StageQuests;
        // Both are derived from the configuration and rebuilt below; without clearing, levels that
        // it no longer has would linger in a reused record.
        quest->CanClaimed.clear();
        quest->RequireNumber.clear();
        // Must run before the levels are looked at, because they compare CurrentValue with their
        // requirements.
        ReadProgressFromState(configItem, *quest);
        for (const QuestLevelConfigItem& level : configItem.items) {
            quest->RequireNumber.emplace(level.questLevel, level.questRequireNumberBigInt);
            // What was claimed stays claimed, also when a later version asks for more.
            const int savedId = configItem.GetSavedId(level.questLevel);
            // With CurrentValue 12 and levels that require 10 and 20, only the first level's id
            // goes in, unless the second was claimed before.
            if (quest->CurrentValue >= level.questRequireNumberBigInt || IsClaimedQuest(savedId))
                quest->CanClaimed.insert(savedId);
        }
        // The empty set is tested first: GetClaimState would call it Claimed, though no level has
        // been reached.
        quest->QuestStateType = quest->CanClaimed.empty() ? QuestStateType::InProgress : GetClaimState(*quest);
        quests[quest->Id] = quest;
        Get<QuestManager>().AddQuest(configItem, quest);
    }
    // Replaced only after the loop, which still looks up the old records through
    // TryGetPlayerQuestData.
    _data->StageQuests = quests;
    co_return;
}

/// For what can't be done twice: the quest may be newer than the deed, and its record that of another quest.
void PlayerWorldOperation::ReadProgressFromState(const QuestConfigItem& configItem, PlayerQuestData& quest) const {
    // The meaning of questTargetId depends on the type: a stall id here, but an enemy number or a
    // box level further down. A stall without data counts as level 0.
    const engine::Ref<PlayerStallData> stall = TryGetStallData(configItem.questTargetId);
    const int stallLevel = stall ? stall->Level : 0;
    if (configItem.questType == QuestType::UnlockStall) {
        // Unlocking is yes or no: level 0 gives 0, level 7 gives 1.
        quest.CurrentValue = std::min(stallLevel, 1);
    } else if (configItem.questType == QuestType::UpgradeStallToLevel) {
        quest.CurrentValue = stallLevel;
    } else if (configItem.questType == QuestType::UnlockUpgrade) {
        // With 5 required and 3 upgrades open, 2 are done. With 8 open the result is -3, and the
        // maximum below keeps the saved value.
        const engine::BigInt completed = firstRequired(configItem) - CountRemainingUpgrades();
        quest.CurrentValue = std::max(quest.CurrentValue, completed);
    } else if (configItem.questType == QuestType::KillBoss) {
        // The enemy number must be past the target: target 10 counts from 11 on. Otherwise the
        // saved value stays.
        if (configItem.questTargetId < _lootingData->LootingEnemyIdNumber) quest.CurrentValue = 1;
    } else if (configItem.questType == QuestType::LevelUpLootingBoxToLevel) {
        if (_lootingData->LootingEquipmentBoxLevel >= configItem.questTargetId) quest.CurrentValue = 1;
    }
}

void PlayerWorldOperation::ClaimedQuest(const QuestConfigItem& configItem, int level) {
    const int savedId = configItem.GetSavedId(level);
    // A repeated claim adds no second id and logs no second event, but the states and the message
    // below are still handled.
    if (!IsClaimedQuest(savedId)) {
        _data->StageQuestsClaimedRewardsWithSavedIds.add(savedId);
        Get<FirebaseManager>().LogCompleteMission(_data->CurrentWorldId, _data->CurrentStageId, configItem.questId);
    }
    // Comes after the id is recorded, since GetClaimState reads the recorded claims. With two
    // levels in CanClaimed and one of them claimed, the quest stays CanClaim.
    const engine::Ref<PlayerQuestData> claimed = TryGetPlayerQuestData(configItem.questId);
    if (claimed) claimed->QuestStateType = GetClaimState(*claimed);
    for (const QuestConfigItem& other : CurrentStage::Quests()) {
        const engine::Ref<PlayerQuestData> quest = TryGetPlayerQuestData(other.questId);
        // The quest just claimed is left out by comparing records, because it may have further
        // levels to claim.
        if (quest && quest != claimed && quest->QuestStateType != QuestStateType::Claimed) CountAnew(other, *quest);
    }
    const QuestStateType state = claimed ? claimed->QuestStateType : QuestStateType::Claimed;
    WorldMessenger::Publish(QuestGroupType::StageQuests,
                            UpdateQuestClaimStateMessage{QuestGroupType::StageQuests, configItem.questType,
                                                         configItem.questTargetId, state, configItem.questId});
}

// Looks only at the ids in CanClaimed; levels not reached yet play no part. An empty set gives
// Claimed.
QuestStateType PlayerWorldOperation::GetClaimState(const PlayerQuestData& quest) const {
    const bool isAllClaimed = std::all_of(quest.CanClaimed.begin(), quest.CanClaimed.end(),
                                          [this](int savedId) { return IsClaimedQuest(savedId); });
    return isAllClaimed ? QuestStateType::Claimed : QuestStateType::CanClaim;
}

/// The home screen shows one quest at a time: what is counted begins when a quest's turn comes.
void PlayerWorldOperation::CountAnew(const QuestConfigItem& configItem, PlayerQuestData& quest) const {
    const QuestType type = configItem.questType;
    const bool isUpgrades = type == QuestType::UnlockUpgrade;
    if (!isUpgrades && type != QuestType::SellFood && type != QuestType::ServeCustomer &&
        type != QuestType::CollectTips && type != QuestType::FightArena)
        return;
    // Upgrades can't be bought twice: only as many may be asked for as are left.
    const int remaining = isUpgrades ? CountRemainingUpgrades() : 0;
    // With 5 required and 2 left, 3 are spared, so the quest starts at 3 and the last 2 complete
    // it. With 8 left the result is -3, which the next line raises to 0.
    const engine::BigInt spared = isUpgrades ? firstRequired(configItem) - remaining : 0;
    quest.CurrentValue = std::max(spared, engine::BigInt(0));
    // With no upgrade left to buy, nothing could move the quest on, so it can be claimed at once.
    // The other types also have remaining 0, but their spared is 0, which keeps them out.
    if (spared > 0 && remaining == 0) {
        quest.QuestStateType = QuestStateType::CanClaim;
        quest.CanClaimed.insert(configItem.GetSavedId(configItem.DefaultLevel().questLevel));
    } else {
        quest.QuestStateType = QuestStateType::InProgress;
        quest.CanClaimed.clear();
    }
}

int PlayerWorldOperation::CountRemainingUpgrades() const {
    const std::vector<int> all = CurrentStage::UpgradeIds();
    return int(std::count_if(all.begin(), all.end(), [this](int id) { return !IsCompletedUpgrade(id); }));
}

}  // namespace Runtime
