/*
 * Indexes the character rows by characterId into the map that GetItem searches.
 */
#include "core/tables/characters/CharacterConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CharacterConfig);

void CharacterConfig::buildIndex() { map = engine::indexRows(items, &CharacterConfigItem::characterId); }

}  // namespace Runtime
