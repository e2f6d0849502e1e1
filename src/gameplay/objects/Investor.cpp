/*
 * Shows a visitor with an offer of coins and perhaps gems, and reports the first tap on him.
 * SpawnInvestor resets everything that the last visit left behind, the animation later sets off
 * the particles through its holder, and Click only publishes a message. Whoever spawned him must
 * also call DespawnInvestor, as a tap does not hide him.
 */
#include "gameplay/objects/Investor.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/StringExtensions.h"
#include "core/util/TransformExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/render/Particles.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/actors/CharacterParts.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

COMPONENT(Investor);

void Investor::describe(engine::Fields<Investor>& f) {
    FIELD_LIST(Investor, _animator, _visual, _clickGo, _gemContainer, _currencyImage, _coinText, _gemText, _particles,
               _animationHolder)
}

void Investor::SpawnInvestor(const engine::BigInt& coinGain, int gemGain) {
    // The same object serves every visit, so without this a tap on the last one would block this
    // one.
    _isClaim = false;
    UpdateCoin(coinGain);
    _clickGo->setLocalScale(1);
    // The particles wait until the holder calls this back; until then they stay switched off
    // below.
    _animationHolder->presentEffect = [this] { StartPlayAnimation(); };
    _gemText->setText("+" + std::to_string(gemGain));
    // With 0 gems the text would read "+0", so its container is hidden.
    _gemContainer->setActive(gemGain >= 1);
    for (const auto& particles : _particles) particles->object().setActive(false);
    _visual->setActive(true);
    // While the player is in another mode the stage is off; his animator then starts by itself.
    if (_visual->activeInScene()) _animator->play("Empty", 0);
    run(LoadUiAsync());
}

// The offer is shown at once and the picture of the stage's own gold follows when it has loaded.
engine::Task<> Investor::LoadUiAsync() {
    const MoneyType gold = Get<GameplayManager>().MapGold();
    const auto sprite = co_await Get<AssetLoader>().LoadSprite(UISpriteKeys::GetSpriteMoney(gold), destroyToken());
    _currencyImage->setSprite(sprite);
}

void Investor::UpdateCoin(const engine::BigInt& coinGain) {
    _coinText->setText("+" + NumberExtensions::GetFormatNumber(coinGain));
}

void Investor::StartPlayAnimation() {
    _animator->play("Play");
    for (const auto& particles : _particles) {
        particles->object().setActive(true);
        particles->play();
    }
}

void Investor::Click() {
    // Only the first tap of a visit counts, and none while he is hidden.
    if (_isClaim || !_visual->active()) return;
    _isClaim = true;
    Get<AudioManager>().PlayClick();
    // Squashes him to 1.2 wide and 0.8 high, then springs back to 1 within 0.3 seconds, slightly
    // past it on the way.
    _clickGo->setLocalScale({1.2f, 0.8f, 1.2f});
    tweenScale(_clickGo, 1, 0.3f).easing(engine::Easing::OutBack);
    WorldMessenger::Publish(UIScope{}, ClickInvestorMessage{});
}

// Only the visual is switched off; this object stays and still gives the effect its place.
void Investor::DespawnInvestor(bool spawnEffect) {
    _visual->setActive(false);
    if (spawnEffect) TransformExtensions::SpawnEffect(object().position(), PrefabKeys::PREFAB_OPEN_NEW_BOX);
}

}  // namespace Runtime
