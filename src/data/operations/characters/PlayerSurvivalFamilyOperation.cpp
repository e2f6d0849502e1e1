/*
 * Keeps the characters that a player owns, with their levels and cards, and derives the level of
 * each family from its members. Owned characters and claimed rewards lie in the shared inventory
 * document, while family levels and the way from a character to its family are built from the
 * tables at construction. Cards come in through AddCardCharacter and are spent by
 * LevelUpCharacter. When a character is new or rises, both go on to UpdateFamilyOf, which recounts
 * the family and announces it.
 */
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/DataMessages.h"
#include "core/messages/RowMessages.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CharacterFamilyConfig.h"
#include "core/tables/characters/CharacterLevelUpConfig.h"
#include "data/documents/PVPPlayer.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"

namespace Runtime {
namespace {

using engine::Ref;

// Without the table this is an empty row, so loops over its families simply do nothing.
const CharacterFamilyConfigItem& design() {
    const Ref<CharacterFamilyConfig> config = Get<DataConfigManager>().GetData<CharacterFamilyConfig>();
    return config ? config->GetData() : EmptyRow<CharacterFamilyConfigItem>();
}

// The price depends on the character's rarity and present level, so it changes with each level
// gained.
int cardsToLevelUp(const PlayerCharacterData& character) {
    const RarityType rarity = Get<DataConfigManager>().GetData<CharacterConfig>()->GetItem(character.Id).rarityType;
    const auto& curve = Get<DataConfigManager>().GetData<CharacterLevelUpConfig>()->GetItem(rarity);
    return curve.GetCardRequired(character.Level);
}

/// Never for what a newer game gave: it stays in the save, unseen.
bool hasCardsToLevelUp(const PlayerCharacterData& character) {
    // The table is asked first, and the price is looked up only for an id that it has.
    return Get<DataConfigManager>().GetData<CharacterConfig>()->map.contains(character.Id) &&
           character.CurrentCard >= cardsToLevelUp(character);
}

Ref<PlayerCharacterData> newCharacter(int characterId) {
    auto character = engine::make<PlayerCharacterData>();
    character->Id = characterId;
    character->Level = 1;
    return character;
}

}  // namespace

PlayerSurvivalFamilyOperation::PlayerSurvivalFamilyOperation(Ref<PlayerResourceInventoryData> data,
                                                             Ref<PlayerResourceOperation> resourceOperation)
    : _data(std::move(data)), _resourceOperation(std::move(resourceOperation)) {
    if (!_data->OwnedCharacters) _data->OwnedCharacters = decltype(_data->OwnedCharacters)::make();
    if (!_data->ClaimedFamilyRewards) _data->ClaimedFamilyRewards = decltype(_data->ClaimedFamilyRewards)::make();
    // Characters must be complete before the families are counted below. Old skins pass through
    // AddCardCharacter while no family is known yet, so they announce characters but no families.
    AddStartingCharacters();
    TakeOverOldSkins();
    for (const CharacterFamilyDetailConfigItem& family : design().families) {
        _families[family.familyId].Id = family.familyId;
        // A character leads to one family only. If the table lists it in two, the later one wins.
        for (const auto& member : family.familyCharacterIds)
            _familyOfCharacter[member.familyCharacterId] = family.familyId;
        // The answer isn't needed: at construction the levels are only set, not announced.
        UpdateFamilyLevel(family);
    }
}

void PlayerSurvivalFamilyOperation::AddStartingCharacters() {
    constexpr int STARTING[] = {1, 4, 3};
    // Anyone with three or more characters is passed over, whichever they are. A player who owns
    // only 1 and 7 gets 4 and 3 as well.
    if (_data->OwnedCharacters.size() >= std::size(STARTING)) return;
    for (const int id : STARTING)
        if (!_data->OwnedCharacters.contains(id)) _data->OwnedCharacters[id] = newCharacter(id);
}

// Turns each skin of the old list into one card. A skin not yet owned as a character becomes one
// with no cards left over, and one already owned adds a card to it.
void PlayerSurvivalFamilyOperation::TakeOverOldSkins() {
    if (!_data->OwnedSkinIds) return;
    const std::vector<int32_t> skins(_data->OwnedSkinIds.begin(), _data->OwnedSkinIds.end());
    // The list is copied and emptied before the cards are given, so the next start finds nothing
    // to convert a second time.
    _data->OwnedSkinIds.clear();
    for (const int id : skins) AddCardCharacter(id, 1);
}

engine::Map<int32_t, Ref<PlayerCharacterData>> PlayerSurvivalFamilyOperation::OwnedCharacters() const {
    return _data->OwnedCharacters;
}

Ref<PlayerCharacterData> PlayerSurvivalFamilyOperation::TryGetPlayerCharacterData(int characterId) const {
    const auto* found = _data->OwnedCharacters.find(characterId);
    return found ? *found : nullptr;
}

// Characters below level 1 are left out of the profile.
engine::List<PVPPlayerCostumeData> PlayerSurvivalFamilyOperation::GetPVPCharacterData() const {
    auto profile = engine::List<PVPPlayerCostumeData>::make();
    for (const auto& [id, character] : _data->OwnedCharacters)
        if (character->Level > 0) profile.add({id, character->Level});
    return profile;
}

// For a character not yet owned the first card pays for the character itself: 5 cards give level 1
// and 4 cards. For one already owned all 5 are added. Numbers below 1 change nothing and announce
// nothing.
void PlayerSurvivalFamilyOperation::AddCardCharacter(int characterId, int64_t card) {
    if (card < 1) return;
    Ref<PlayerCharacterData> character = TryGetPlayerCharacterData(characterId);
    const bool isNew = !character;
    if (isNew) {
        character = _data->OwnedCharacters[characterId] = newCharacter(characterId);
        --card;
    }
    character->CurrentCard += card;
    if (isNew) {
        Get<QuestManager>().UpdateQuests(QuestType::CollectCharacter, 0, 1);
        WorldMessenger::Publish(CharacterScope{}, AddNewCharacterMessage{characterId});
        WorldMessenger::Publish(DataScope{}, LifeTimeBattlePassMilestoneUpdatedMessage{});
        // Comes after the character is stored, because the family level is counted from the owned
        // characters.
        UpdateFamilyOf(characterId);
    }
    WorldMessenger::Publish(CharacterScope{}, UpdatedCharacterMessage{characterId, isNew});
}

// Takes the price from its caller and doesn't refuse for lack of cards. With 3 cards and a price
// of 5 the level still rises and the cards stop at 0. BuyLevel is the way in that checks first.
Refusal PlayerSurvivalFamilyOperation::LevelUpCharacter(int characterId, int requiredCard) {
    const Ref<PlayerCharacterData> character = TryGetPlayerCharacterData(characterId);
    if (!character) return Refusal::NotOwned;
    ++character->Level;
    character->CurrentCard = std::max<int64_t>(character->CurrentCard - requiredCard, 0);
    Get<QuestManager>().UpdateQuests(QuestType::UpgradeCharacterLevel, 0, 1);
    WorldMessenger::Publish(CharacterScope{}, UpdatedCharacterMessage{characterId, true});
    // Follows the rise, as a family can only gain when its lowest member does.
    UpdateFamilyOf(characterId);
    return Refusal::None;
}

Refusal PlayerSurvivalFamilyOperation::BuyLevel(int characterId) {
    const Ref<PlayerCharacterData> character = TryGetPlayerCharacterData(characterId);
    if (!character) return Refusal::NotOwned;
    if (!hasCardsToLevelUp(*character)) return Refusal::CantPay;
    // The price is worked out before the call, so it is that of the level being left.
    return LevelUpCharacter(characterId, cardsToLevelUp(*character));
}

bool PlayerSurvivalFamilyOperation::CanLevelUpCharacter(int characterId) const {
    const Ref<PlayerCharacterData> character = TryGetPlayerCharacterData(characterId);
    return character && hasCardsToLevelUp(*character);
}

bool PlayerSurvivalFamilyOperation::CanLevelUpAnyCharacter() const {
    const auto& all = _data->OwnedCharacters;
    return std::any_of(all.begin(), all.end(), [](const auto& entry) { return hasCardsToLevelUp(*entry.second); });
}

// A family is as high as its lowest member, and a member not owned counts as 0. Levels 3, 5 and 2
// give 2, and one missing member gives 0. The new level is stored at once, and the answer says
// whether it differs from the one before.
bool PlayerSurvivalFamilyOperation::UpdateFamilyLevel(const CharacterFamilyDetailConfigItem& family) {
    // Starting from the largest int lets the first member set the level. A family without members
    // would keep that number, so it gets 0.
    int level = family.familyCharacterIds.empty() ? 0 : std::numeric_limits<int>::max();
    for (const auto& member : family.familyCharacterIds) {
        const Ref<PlayerCharacterData> character = TryGetPlayerCharacterData(member.familyCharacterId);
        level = std::min(level, character ? character->Level : 0);
    }
    return std::exchange(_families[family.familyId].Level, level) != level;
}

// A character without a family ends here. Otherwise the message goes out even when the level
// stayed the same, and `isChanged` tells the two cases apart.
void PlayerSurvivalFamilyOperation::UpdateFamilyOf(int characterId) {
    const int32_t* familyId = _familyOfCharacter.find(characterId);
    if (!familyId) return;
    const CharacterFamilyDetailConfigItem& family = design().GetFamily(*familyId);
    const bool isChanged = UpdateFamilyLevel(family);
    WorldMessenger::Publish(CharacterScope{},
                            UpdatedCharacterFamilyMessage{*familyId, isChanged, _families[*familyId].Level, family});
}

// Answers the family's present level, not the next unclaimed one: at level 5 with 2 claimed it is
// 5. Once 5 is claimed it is 0, which means that there is nothing to receive.
int PlayerSurvivalFamilyOperation::LevelCanReceiveFamilyReward(int familyId) const {
    const PlayerCharacterFamilyData* family = TryGetPlayerFamilyData(familyId);
    return family && family->Level > GetHighestClaimedFamilyLevel(familyId) ? family->Level : 0;
}

bool PlayerSurvivalFamilyOperation::CanReceiveAnyFamilyReward() const {
    return std::any_of(_families.begin(), _families.end(),
                       [this](const auto& entry) { return CanReceiveFamilyReward(entry.first); });
}

// A family with no claim yet counts as 0, so level 1 is the first that can be received.
int PlayerSurvivalFamilyOperation::GetHighestClaimedFamilyLevel(int familyId) const {
    const int32_t* level = _data->ClaimedFamilyRewards.find(familyId);
    return level ? *level : 0;
}

// The family must be one that the table listed at construction. The given level replaces the one
// stored, and is the mark that later levels have to exceed.
void PlayerSurvivalFamilyOperation::ClaimFamilyReward(int familyId, int level) {
    const PlayerCharacterFamilyData& family = _families.at(familyId);
    _data->ClaimedFamilyRewards[familyId] = level;
    const auto collected =
        std::count_if(_families.begin(), _families.end(), [](const auto& entry) { return entry.second.Level > 0; });
    // With `setValue` the count is handed over as a total, not added to what the quest has. It
    // counts families above level 0, not claims: levels 2, 0 and 1 report 2.
    Get<QuestManager>().UpdateQuests(QuestType::CollectCharacterFamily, 0, collected, {.setValue = true});
    // The flag is false because a claim doesn't change the family's level.
    WorldMessenger::Publish(CharacterScope{},
                            UpdatedCharacterFamilyMessage{familyId, false, family.Level, design().GetFamily(familyId)});
}

}  // namespace Runtime
