/*
 * Works directly on the player's shared inventory document: costume stacks by uid, blueprints by
 * costume id, worn uids by position and the chosen skin. Construction creates missing containers,
 * refills derived fields and merges equal stacks, so that the other methods can rely on them. A
 * change then follows one path: alter or split a stack, fold equal ones together with
 * MergeDuplicates, and publish what happened to the equipment scope. The lists go through one
 * filter that hides costumes whose id the table doesn't know.
 */
#include "data/operations/characters/PlayerCostumeOperation.h"

#include <map>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/CharacterMessages.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeForgeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/util/CostumeIds.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/BetterThanInUse.h"
#include "data/operations/QuestManager.h"

namespace Runtime {
namespace {

using engine::Ref;
using Costumes = PlayerCostumeOperation::Costumes;

/// What a newer game gave stays in the save, unseen.
bool isKnown(int costumeId) { return Get<DataConfigManager>().GetData<CostumeConfig>()->map.contains(costumeId); }

// The id is checked before the condition runs, so conditions only see costumes that the table
// knows. The result is a list of its own that refers to the stored costumes: the map may change
// while a caller walks the list, but an edit to a costume is an edit to the save.
template <class Condition>
Costumes select(const PlayerResourceInventoryData& data, Condition condition) {
    Costumes selected;
    for (const auto& [uid, costume] : data.Equipments)
        if (isKnown(costume->CostumeId) && condition(*costume)) selected.push_back(costume);
    return selected;
}

RarityType designedRarity(int costumeId) {
    return Get<DataConfigManager>().GetData<CostumeConfig>()->GetData(costumeId).rarityType;
}
// The row depends on the costume's own rarity and stars, not on the designed rarity, so RarityType
// has to be filled in before this is asked.
const CostumeRarityConfigItem& rarityRow(const PlayerCostumeData& costume) {
    return Get<DataConfigManager>().GetData<CostumeRarityConfig>()->GetData(costume.RarityType, costume.Stars);
}

UpdatedEquipmentMessage changed(const PlayerCostumeData& costume) { return {costume.CostumeUid, costume.CostumeId}; }

template <class Message>
void tell(const Message& message) {
    WorldMessenger::Publish(EquipmentScope{}, message);
}

}  // namespace

PlayerCostumeOperation::PlayerCostumeOperation(Ref<PlayerResourceInventoryData> data, Ref<PlayerWorldData> worldData)
    : _data(std::move(data)), _worldData(std::move(worldData)) {
    // The other methods use these containers without asking whether they exist, and
    // NormaliseLoadedData below is the first to do so.
    if (!_data->Equipments) _data->Equipments = decltype(_data->Equipments)::make();
    if (!_data->EquippedEquipments) _data->EquippedEquipments = decltype(_data->EquippedEquipments)::make();
    if (!_data->BluePrints) _data->BluePrints = decltype(_data->BluePrints)::make();
    if (_data->CurrentSkinId == 0) _data->CurrentSkinId = 1;
    NormaliseLoadedData();
}

/// Fills in what isn't saved, and follows tables that have changed since.
void PlayerCostumeOperation::NormaliseLoadedData() {
    for (const Ref<PlayerCostumeData>& costume : GetAllEquipments()) {
        costume->CostumeType = CostumeConfigExtensions::GetCostumeType(costume->CostumeId);
        costume->IsGlass = CostumeConfigExtensions::IsMainGameGlass(costume->CostumeId);
        // A rarity that was saved is kept, even where it differs from the designed one. This must
        // come before rarityRow, which looks up by it.
        if (costume->RarityType == RarityType::None) costume->RarityType = designedRarity(costume->CostumeId);
        const CostumeRarityConfigItem& design = rarityRow(*costume);
        const int levelStart = design.GetPreviousMileStoneUpgrade(costume->Level);
        const int required = design.GetRequiredExpUpgradeToNext(costume->Level);
        // Experience is a running total, and a costume may hold at most one less than the next
        // level asks for. With a level that starts at 100 and requires 50, 170 becomes 149 and 80
        // becomes 100. The inner max keeps the upper bound from falling below levelStart when
        // nothing is required, since std::clamp needs its bounds in order.
        int most = levelStart + std::max(required - 1, 0);
        if (costume->Level >= design.maxLevel) most = std::max(most, costume->CurrentExp);  // the next tier counts it
        costume->CurrentExp = std::clamp(costume->CurrentExp, levelStart, most);
        costume->Number = std::max(costume->Number, 1);
    }
    // The worn uids decide who gets the flag. A uid without a known costume is passed over, but
    // its entry stays in the map.
    for (const auto& [position, uid] : _data->EquippedEquipments)
        if (const Ref<PlayerCostumeData> costume = TryGetData(uid)) costume->IsEquipped = true;
    MergeDuplicates();
    // Blueprints take their rarity from the table each time, unlike costumes, which keep a saved
    // one.
    for (const auto& [costumeId, blueprint] : _data->BluePrints)
        if (isKnown(costumeId)) blueprint->RarityType = designedRarity(costumeId);
}

// Null stands both for a missing uid and for a costume that the table doesn't know. Otherwise this
// is the stored costume itself, not a copy.
Ref<PlayerCostumeData> PlayerCostumeOperation::TryGetData(int64_t uid) const {
    const auto* found = _data->Equipments.find(uid);
    return found && isKnown((*found)->CostumeId) ? *found : nullptr;
}

Ref<PlayerCostumeBluePrintData> PlayerCostumeOperation::TryGetBlueprintData(int costumeId) const {
    const auto* found = _data->BluePrints.find(costumeId);
    return found && isKnown(costumeId) ? *found : nullptr;
}

// Null doesn't prove that the position is free: it may also hold a uid whose costume is missing or
// unknown.
Ref<PlayerCostumeData> PlayerCostumeOperation::TryGetEquippedData(CostumePositionType position) const {
    const int64_t* uid = _data->EquippedEquipments.find(uint8_t(position));
    return uid ? TryGetData(*uid) : nullptr;
}

engine::Map<uint8_t, int64_t> PlayerCostumeOperation::GetEquippedEquipments() const {
    return _data->EquippedEquipments;
}

Costumes PlayerCostumeOperation::GetAllEquipments() const {
    return select(*_data, [](const auto&) { return true; });
}
// The bound is inclusive: a costume of exactly `rarityAbove` is listed too.
Costumes PlayerCostumeOperation::GetEquipments(CostumeType type, RarityType rarityAbove) const {
    return select(*_data, [=](const auto& c) { return c.CostumeType == type && c.RarityType >= rarityAbove; });
}
// Answers whole stacks of any level and stars. The overload for worn ones below isn't its exact
// counterpart, since that one leaves out costumes with stars.
Costumes PlayerCostumeOperation::GetEquipmentsButNotEquipped(int costumeId) const {
    return select(*_data, [=](const auto& c) { return c.CostumeId == costumeId && !c.IsEquipped; });
}
Costumes PlayerCostumeOperation::GetEquipmentsButIncludeEquipped(int costumeId) const {
    return select(*_data, [=](const auto& c) { return c.CostumeId == costumeId && c.Stars == 0; });
}
Costumes PlayerCostumeOperation::GetEquipmentsButNotEquipped(CostumeType type, RarityType rarityType, int stars) const {
    Costumes costumes = GetEquipmentsButIncludeEquipped(type, rarityType, stars);
    std::erase_if(costumes, [](const auto& costume) { return costume->IsEquipped; });
    return costumes;
}
Costumes PlayerCostumeOperation::GetEquipmentsButIncludeEquipped(CostumeType type, RarityType rarityType,
                                                                 int stars) const {
    return select(
        *_data, [=](const auto& c) { return c.CostumeType == type && c.RarityType == rarityType && c.Stars == stars; });
}

// The type comes from the table, so unknown ids are sorted out first. Entries are listed whatever
// their Number is.
std::vector<Ref<PlayerCostumeBluePrintData>> PlayerCostumeOperation::GetBluePrints(CostumeType type) const {
    std::vector<Ref<PlayerCostumeBluePrintData>> blueprints;
    for (const auto& [costumeId, blueprint] : _data->BluePrints)
        if (isKnown(costumeId) && CostumeConfigExtensions::GetCostumeType(costumeId) == type)
            blueprints.push_back(blueprint);
    return blueprints;
}

bool PlayerCostumeOperation::HasEquipment() const { return !_data->Equipments.empty(); }
bool PlayerCostumeOperation::HasCostume(int costumeId) const {
    return !select(*_data, [=](const auto& c) { return c.CostumeId == costumeId; }).empty();
}
bool PlayerCostumeOperation::HaveNewCostume(CostumeType type) const {
    return !select(*_data, [=](const auto& c) { return c.CostumeType == type && c.IsNew; }).empty();
}

// The position follows from the type, so only one costume can be in use here, and the list holds a
// null when nothing is worn. Profit is read from the row of the costume's rarity and stars at its
// level.
Ref<PlayerCostumeData> PlayerCostumeOperation::BetterCostume(CostumeType type) const {
    const std::vector inUse{TryGetEquippedData(CostumePositionTypeExtenstions::GetCostumePositionType(type))};
    return BetterThanInUse(inUse, GetEquipments(type), [](const PlayerCostumeData& costume) {
        return rarityRow(costume).GetBuffProfit(costume.Level);
    });
}

// An entry with a Number below 1 doesn't count as a blueprint that the player has. Only the kind
// of costume matters, not how many the recipe asks for.
bool PlayerCostumeOperation::IsFragmentOfABlueprint(int costumeId) const {
    const Ref<CostumeForgeConfig> recipes = Get<DataConfigManager>().GetData<CostumeForgeConfig>();
    return std::any_of(_data->BluePrints.begin(), _data->BluePrints.end(), [&](const auto& entry) {
        if (entry.second->Number < 1 || !isKnown(entry.first)) return false;
        const auto& items = recipes->GetData(entry.first).requiredItems;
        return std::any_of(items.begin(), items.end(),
                           [=](const auto& item) { return item.requiredCostumeId == costumeId; });
    });
}

// The new copies first get a stack and uid of their own and are then merged. If the player has 3
// equal copies and gets 2, one stack of 5 remains, and either uid may be the one that survives. Go
// on with the answered stack, because the one built here may already be out of the map.
Ref<PlayerCostumeData> PlayerCostumeOperation::AddEquipment(int costumeId, int number, int level, bool publishEvent) {
    auto costume = engine::make<PlayerCostumeData>();
    costume->CostumeId = costumeId;
    costume->CostumeType = CostumeConfigExtensions::GetCostumeType(costumeId);
    costume->IsGlass = CostumeConfigExtensions::IsMainGameGlass(costumeId);
    costume->RarityType = designedRarity(costumeId);
    costume->Level = level;
    // A costume given at a higher level starts with the total that this level begins at. Rarity
    // and level must be set by now, as both choose the value.
    costume->CurrentExp = rarityRow(*costume).GetPreviousMileStoneUpgrade(level);
    costume->Number = number;
    // Asked before the costume is stored, else it would find itself and never be new.
    costume->IsNew = !HasCostume(costumeId);
    // Counting up first means that a counter at 0 gives out 1. Equip uses 0 for no previous
    // costume.
    costume->CostumeUid = ++_data->EquipmentCurrentUid;
    _data->Equipments[costume->CostumeUid] = costume;
    const Ref<PlayerCostumeData> stack = MergeDuplicates({}, costume);

    // The same number is reported twice, once under 0 and once under the designed rarity, so that
    // quests on either can count it.
    Get<QuestManager>().UpdateQuests(QuestType::OpenCostume, 0, number);
    Get<QuestManager>().UpdateQuests(QuestType::OpenCostume, int(designedRarity(costumeId)), number);
    if (publishEvent) tell(ChangeEquipmentsNumberMessage{});
    return stack;
}

// There is one entry for each costume id, so a further blueprint only raises its Number.
void PlayerCostumeOperation::AddBlueprint(int costumeId, bool publishEvent) {
    Ref<PlayerCostumeBluePrintData> blueprint = TryGetBlueprintData(costumeId);
    if (!blueprint) {
        blueprint = engine::make<PlayerCostumeBluePrintData>();
        blueprint->CostumeId = costumeId;
        blueprint->RarityType = designedRarity(costumeId);
        _data->BluePrints[costumeId] = blueprint;
    }
    ++blueprint->Number;
    if (publishEvent) tell(ChangeEquipmentsNumberMessage{});
}

void PlayerCostumeOperation::TurnOffNewEquipment(Ref<PlayerCostumeData> costume, bool triggerEvent) {
    costume->IsNew = false;
    if (triggerEvent) tell(changed(*costume));
}

/// Leaves one copy in the stack, which keeps its uid. The rest gets a stack of its own.
Ref<PlayerCostumeData> PlayerCostumeOperation::Split(const Ref<PlayerCostumeData>& stack) {
    // A stack of 5 becomes the old one with 1 and a new one with 4. The copy takes over level,
    // experience, rarity and stars, and only uid, number and flags are set anew. The stack must
    // hold at least 2, or the rest would be an empty stack.
    auto rest = engine::make<PlayerCostumeData>(*stack);
    rest->CostumeUid = ++_data->EquipmentCurrentUid;
    // Read before the old stack is set to 1 below.
    rest->Number = stack->Number - 1;
    rest->IsEquipped = rest->IsNew = false;
    stack->Number = 1;
    _data->Equipments[rest->CostumeUid] = rest;
    return rest;
}

// The first stack met with a key stays; later ones with the same key add their Number to it and
// leave the map. Stacks of 2, 3 and 1 with equal keys end as one of 6. The loop walks a separate
// list, so removing from the map doesn't disturb it.
Ref<PlayerCostumeData> PlayerCostumeOperation::MergeDuplicates(const Ref<PlayerCostumeData>& priority,
                                                               const Ref<PlayerCostumeData>& searched) {
    std::map<decltype(PlayerCostumeData().GetCheckDuplicateKey()), Ref<PlayerCostumeData>> stacks;
    // Entered before the loop, so that `priority` is the stack that the others are added to.
    if (priority) stacks[priority->GetCheckDuplicateKey()] = priority;
    for (const Ref<PlayerCostumeData>& costume : GetAllEquipments()) {
        // Without this it would meet itself under its own key, double its number and be removed.
        if (costume == priority) continue;
        const auto [known, isNew] = stacks.emplace(costume->GetCheckDuplicateKey(), costume);
        if (isNew) continue;
        known->second->Number += costume->Number;
        _data->Equipments.remove(costume->CostumeUid);
    }
    // `searched` may have just been merged away, but its key still leads to the stack that took
    // its copies.
    return searched ? stacks[searched->GetCheckDuplicateKey()] : nullptr;
}

// Wearing a costume that is already worn takes it off and puts it on again, so the message then
// names its own uid as the previous one.
void PlayerCostumeOperation::Equip(int64_t costumeUid) {
    const Ref<PlayerCostumeData> costume = TryGetData(costumeUid);
    if (!costume) return;
    const CostumePositionType position = CostumePositionTypeExtenstions::GetCostumePositionType(costume->CostumeType);
    const Ref<PlayerCostumeData> previous = TryGetEquippedData(position);
    // Neither merges nor announces: one message below tells of both costumes, and one merge at the
    // end covers both.
    if (previous) UnEquip(previous->CostumeUid, true, false);
    _data->EquippedEquipments[uint8_t(position)] = costumeUid;
    // Only one copy is worn. Split leaves the uid with that copy, so the uid just written to the
    // position stays right.
    if (costume->Number > 1) Split(costume);
    costume->IsEquipped = true;

    UpdatedEquipmentMessage message = changed(*costume);
    message.Equipped = true;
    message.PositionType = position;
    message.PreviousPositionUid = previous ? previous->CostumeUid : 0;
    // Sent before the merge, while the previous costume can still be found by its uid.
    tell(message);
    MergeDuplicates();
    tell(ChangeEquipmentsNumberMessage{});
}

// With `shouldNotCheckDuplicate` the caller takes over both the merge and the message about
// numbers, as Equip does. A costume that isn't worn gets no message of its own.
void PlayerCostumeOperation::UnEquip(int64_t costumeUid, bool shouldNotCheckDuplicate, bool fireEvent) {
    const Ref<PlayerCostumeData> costume = TryGetData(costumeUid);
    if (!costume) return;
    costume->IsEquipped = false;
    // The merge may take this costume out of the map. The reference held here keeps it alive for
    // the message, and the position is found by uid, which the merge doesn't touch.
    if (!shouldNotCheckDuplicate) MergeDuplicates();
    const auto& slots = _data->EquippedEquipments;
    const auto slot =
        std::find_if(slots.begin(), slots.end(), [=](const auto& entry) { return entry.second == costumeUid; });
    if (slot != slots.end()) {
        UpdatedEquipmentMessage message = changed(*costume);
        message.UnEquipped = true;
        message.PositionType = CostumePositionType(slot->first);
        // The position is removed by the value copied into the message, and the entry isn't read
        // again afterwards.
        slots.remove(uint8_t(message.PositionType));
        if (fireEvent) tell(message);
    }
    if (!shouldNotCheckDuplicate) tell(ChangeEquipmentsNumberMessage{});
}

void PlayerCostumeOperation::EquipForTest(int costumeId) {
    const Costumes costumes = GetEquipmentsButNotEquipped(costumeId);
    if (!costumes.empty()) Equip(costumes[0]->CostumeUid);
}

// In the first stage of the first world the answer is 32 whatever was chosen, and the saved choice
// stays as it is. Elsewhere a saved skin that the table lacks shows as 1, again without changing
// the save. When there is no table, the saved id is answered unchecked.
int PlayerCostumeOperation::CurrentSkinId() const {
    const bool isFirstStage = _worldData->CurrentWorldId == 1 && _worldData->CurrentStageId == 1;
    if (isFirstStage) return 32;
    const Ref<CharacterConfig> skins = Get<DataConfigManager>().GetData<CharacterConfig>();
    return !skins || skins->map.contains(_data->CurrentSkinId) ? _data->CurrentSkinId : 1;
}

void PlayerCostumeOperation::ChangeSkin(int skinId, bool isFemale) {
    // The old id is kept so that both skins are announced, the one put on and the one taken off.
    const int previousId = std::exchange(_data->CurrentSkinId, skinId);
    tell(ChangedSkinMessage{skinId, isFemale});
    WorldMessenger::Publish(CharacterScope{}, UpdatedCharacterMessage{skinId, false});
    WorldMessenger::Publish(CharacterScope{}, UpdatedCharacterMessage{previousId, false});
}

}  // namespace Runtime
