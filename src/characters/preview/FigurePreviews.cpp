/*
 * Two previews that rent a fixed rig through ModelPreview::Show and let the holder on that rig
 * dress it. When Show answers null because a later call has overtaken it, the dressing is skipped.
 * Changes to one slot go straight to the holder of the shown rig, without renting again.
 */
#include "characters/preview/FigurePreviews.h"

#include "characters/CharacterEquipmentHolder.h"
#include "characters/CharacterLootingEquipmentHolder.h"
#include "core/util/CostumeIds.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(CharacterPreview);
COMPONENT(HeroPreview);

void CharacterPreview::describe(engine::Fields<CharacterPreview>& f) { f.base<ModelPreview>(); }

Task<> CharacterPreview::ShowCharacter(int characterId, std::vector<int32_t> costumeIds, engine::Token whileOpen) {
    const Ref<engine::Object> rig = co_await Show("character-rig", whileOpen);
    if (rig) co_await Holder()->Dress(characterId, std::move(costumeIds), true);
}

void CharacterPreview::Equip(CostumePositionType position, int costumeId) {
    if (Holder()) engine::run(Holder()->Equip(position, costumeId, true));
}

Ref<CharacterEquipmentHolder> CharacterPreview::Holder() const {
    return Shown() ? Shown()->get<CharacterEquipmentHolder>() : nullptr;
}

void HeroPreview::describe(engine::Fields<HeroPreview>& f) { f.base<ModelPreview>(); }

Task<> HeroPreview::ShowHero(HeroLook look, engine::Token whileOpen) {
    // Stored before the wait, so that a ShowHat which comes while the rig is on its way still
    // changes what Dress puts on.
    _look = std::move(look);
    const Ref<engine::Object> rig = co_await Show("hero-rig", whileOpen);
    if (rig) co_await Holder()->Dress(_look, true);
}

void HeroPreview::ShowHat(bool shown) {
    _look.ShowHat(shown);
    // Without a rig only the stored look changes. A hidden hat is sent as id 0, yet gearIds goes
    // along whole.
    if (Holder())
        engine::run(Holder()->Equip(CostumePositionType::Hat, shown ? _look.HatId() : 0, true, _look.gearIds));
}

Ref<CharacterLootingEquipmentHolder> HeroPreview::Holder() const {
    return Shown() ? Shown()->get<CharacterLootingEquipmentHolder>() : nullptr;
}

}  // namespace Runtime
