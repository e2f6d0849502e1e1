/*
 * Keeps the player's survivors and their cards in the inventory document, and announces each
 * change in the CharacterScope.
 */
#include "data/operations/PlayerSurvivalFamilyOperation.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/CharacterMessages.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/PlayerResourceOperation.h"

namespace Runtime {

PlayerSurvivalFamilyOperation::PlayerSurvivalFamilyOperation(engine::Ref<PlayerResourceInventoryData> data,
                                                             engine::Ref<PlayerResourceOperation> resourceOperation)
    : _data(std::move(data)), _resourceOperation(std::move(resourceOperation)) {
    if (!_data->OwnedCharacters) _data->OwnedCharacters = decltype(_data->OwnedCharacters)::make();
    if (!_data->ClaimedFamilyRewards) _data->ClaimedFamilyRewards = decltype(_data->ClaimedFamilyRewards)::make();
}

void PlayerSurvivalFamilyOperation::AddCardCharacter(int characterId, int64_t card) {
    // Zero or negative amounts change nothing and send no message.
    if (card < 1) return;
    engine::Ref<PlayerCharacterData>& character = _data->OwnedCharacters[characterId];
    if (!character) {
        character = engine::make<PlayerCharacterData>();
        character->Id = characterId;
        character->Level = 1;
        // The first card is spent on the survivor itself: 5 cards for a new one give level 1 and
        // add 4 to CurrentCard, while an owned one gets all 5.
        --card;
        WorldMessenger::Publish(CharacterScope{}, AddNewCharacterMessage{characterId});
    }
    // Looked up again, since a handler of the message above may have changed the map and left
    // `character` pointing nowhere.
    _data->OwnedCharacters[characterId]->CurrentCard += card;
    WorldMessenger::Publish(CharacterScope{}, UpdatedCharacterMessage{characterId, false});
}

engine::Map<int32_t, engine::Ref<PlayerCharacterData>> PlayerSurvivalFamilyOperation::OwnedCharacters() const {
    return _data->OwnedCharacters;
}

}  // namespace Runtime
