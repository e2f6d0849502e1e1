/*
 * Drives the model of a box through its two clips, Appear and PresentOpen. The clips call back
 * into Land, Burst and the three methods that pass their progress on through Tell. Initialize
 * comes first, as it supplies the callbacks; PresentOpen may follow several times, once per
 * reward.
 */
#include "ui/rewards/boxes/GachaBoxHolder.h"

#include "app/ui/Window.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"
#include "engine/render/Particles.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

COMPONENT(GachaBoxHolder);

void GachaBoxHolder::describe(engine::Fields<GachaBoxHolder>& f) {
    FIELD_LIST(GachaBoxHolder, _animator, _rarityParticles, _dust);
}

std::string GachaBoxHolder::AddressOf(ResourceId box) {
    const int id = box.Id();
    switch (box.ResourceType()) {
        case ResourceType::GachaBox:
            // Only the last two digits count, so boxes 9 and 109 share the model gacha_box_9.
            return formatText("gacha_box_{0}", id % 100);
        case ResourceType::PetGachaBox:
            return formatText("gacha_box_pet_{0}", id);
        case ResourceType::StageChest:
            return "gacha_box_stage_chest";
        case ResourceType::EventOfferGachaBox:
            return formatText("event_offer_box_{0}_{1}", Get<SaveLoadManager>().PlayerEventOfferOperation->VisualId(),
                              id);
        case ResourceType::CharacterGachaBox:
            return formatText("gacha_box_character_{0}", id);
        default:
            return {};
    }
}

void GachaBoxHolder::Initialize(Callbacks callbacks) {
    // Cleared before the clip starts, or a box that last opened for nothing would not tell that it
    // has appeared.
    _presentOpenForNothing = false;
    _callbacks = std::move(callbacks);
    PlaySfx(SoundIds::CLICK_GACHA);
    _animator->play("Appear", 0);
}

void GachaBoxHolder::PresentOpen(RarityType rarity, bool forNothing) {
    _presentOpenForNothing = forNothing;
    PlaySfx(SoundIds::OPEN_GACHA_BOX);
    for (const auto& particles : _rarityParticles) {
        particles->stop();
        particles->clear();  // or the last reward's would change their colour in the air
        // The colour is set while nothing is in the air; Burst later restarts the particles with
        // it.
        particles->startColour = RarityTypeExtensions::GetRarityColor(rarity);
    }
    _animator->play("PresentOpen", 0);
}

void GachaBoxHolder::Land() { _dust->restart(); }

void GachaBoxHolder::Burst() {
    for (const auto& particles : _rarityParticles) particles->restart();
}

// Takes a copy, so the callback stays alive even if it calls Silence() or Initialize() and thereby
// replaces the stored ones.
void GachaBoxHolder::Tell(std::function<void()> callback) const {
    if (callback && !_presentOpenForNothing) callback();
}

}  // namespace Runtime
