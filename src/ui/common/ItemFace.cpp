/*
 * Fills one item frame: the icon loads asynchronously, while colours, stars and level are set at
 * once.
 */
#include "ui/common/ItemFace.h"

#include "engine/graphics/Effects.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

COMPONENT(ItemFace);

void ItemFace::describe(engine::Fields<ItemFace>& f) {
    FIELD_LIST(ItemFace, _faceIcon, _faceStars, _levelText, _gradient, _shadow)
}

void ItemFace::Show(const std::string& iconAddress, RarityType rarity, int stars, const std::string& level) {
    _icon.Replace({_faceIcon}, iconAddress, destroyToken());
    RarityTypeExtensions::SetUpRarityFrames({_gradient}, {_shadow}, rarity);
    // With five star objects and stars = 2, indexes 0 and 1 light up. Larger counts light all,
    // zero none.
    for (int i = 0; i < std::ssize(_faceStars); ++i) _faceStars[i]->setActive(i < stars);
    _levelText->setText(level);
}

}  // namespace Runtime
