/*
 * Paints a skin set's picture over a gradient of the set's two colours, both taken from its row in
 * the table.
 */
#include "looting/ui/skins/LootingSkinSetFace.h"

#include "core/ids/AssetKeys.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "engine/graphics/Effects.h"
#include "engine/reflect/FieldLists.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

COMPONENT(LootingSkinSetFace);

void LootingSkinSetFace::describe(engine::Fields<LootingSkinSetFace>& f) {
    FIELD_LIST(LootingSkinSetFace, _gradient, _setImage)
}

void LootingSkinSetFace::Show(const LootingSkinSetConfigItem& set) {
    RarityTypeExtensions::SetUpImage(_gradient, set.firstColor, set.secondColor);
    // The picture's loading is tied to the life of this component.
    _icon.Replace({_setImage}, UISpriteKeys::GetLootingSkinSet(set.id), destroyToken());
}

}  // namespace Runtime
