/*
 * Pops a temporary badge up and shrinks it away, with _isShown making a repeated Show or Leave do
 * nothing, and plays an offer's sound outside the arena scenes.
 */
#include "ui/home/buttons/HomeOfferBadge.h"

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {

COMPONENT(HomeOfferBadge);

void HomeOfferBadge::Show() {
    if (std::exchange(_isShown, true)) return;
    _tween.kill();
    object().setActive(true);
    object().setLocalScale(0.2f);
    _tween = tweenScale(&object(), 1, 0.35f).easing(engine::Easing::OutBack);
}

void HomeOfferBadge::Leave() {
    if (!std::exchange(_isShown, false)) return;
    _tween.kill();
    // The object stays active until the shrink has ended, or it would vanish at once.
    _tween = tweenScale(&object(), 0, 0.25f).easing(engine::Easing::InBack).onComplete([this] {
        object().setActive(false);
    });
}

void HomeOfferBadge::ForceHide() {
    _isShown = false;
    // _isShown is not checked here, so a shrink that Leave has begun is cut short too.
    _tween.kill();
    object().setActive(false);
}

void AnnounceOffer(const char* soundId) {
    const GameSceneType scene = Get<UIManager>().CurrentGameSceneType;
    if (scene != GameSceneType::PVPArenaBattle && scene != GameSceneType::PVPArenaGame)
        engine::run(Get<AudioManager>().PlaySfx(soundId));
}

}  // namespace Runtime
