/*
 * Shows a fighter's health bar or a feeling in its place, and fills in the numbers that rise from
 * fighters. The bar and the feelings share one HUD: showing a feeling first hides the bar, and
 * setting the bar's visibility sends the feeling away. A feeling leaves by a short shrinking
 * tween, which has to be stopped before the next one appears. The numbers are pooled objects that
 * get their text through InitData and go back to the pool in OnComplete.
 */
#include "characters/CharacterHUD.h"

#include "characters/FightHealthBarComponent.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/util/TransformExtensions.h"
#include "engine/graphics/Text.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {

COMPONENT(CharacterHUD);
COMPONENT(CharacterTextDamage);
COMPONENT(CharacterDealDamageTextDamage);

namespace {

void Replay(engine::Object& part) {
    part.setActive(false);
    part.setActive(true);
}

}  // namespace

void CharacterHUD::describe(engine::Fields<CharacterHUD>& f) {
    FIELD_LIST(CharacterHUD, healthBarContainer, healthBarSlider)
    OPTIONAL_LIST(CharacterHUD, _healthBarFlashLight, emojiContainer, emojiDisappearContainer, warningEmojiGameObject,
                  sadEmojiGameObject, happyEmojiFirstOptionGameObject, happyEmojiSecondOptionGameObject)
}

void CharacterHUD::Initialize() {
    // Stops a shrink that is still running, as its end would switch off a feeling shown in the
    // meantime.
    _hideTween.kill();
    healthBarContainer->setActive(false);
    if (emojiContainer) emojiContainer->setActive(false);
}

void CharacterHUD::SetHealthBarVisibility(bool isVisible) {
    if (_healthBarFlashLight) _healthBarFlashLight->setActive(false);  // or it flashes when the bar comes again
    healthBarContainer->setActive(isVisible);
    HideEmoji();
}

// The value goes on unchanged as the fill of the bar, so half health is 0.5 and not 50.
void CharacterHUD::UpdateProgress(float currentHealthPercent, bool isDecrease) {
    healthBarSlider->UpdateHealth(currentHealthPercent, isDecrease);
}

void CharacterHUD::PlayUpdateDamageAnimationSimple() {
    if (_healthBarFlashLight) Replay(*_healthBarFlashLight);
}

void CharacterHUD::PlayUpdateHealAnimation() {
    PlayUpdateDamageAnimationSimple();
    Replay(*healthBarContainer);
}

void CharacterHUD::PlayEffectScroll() { healthBarSlider->PlayEffectScroll(); }

// Needs all the emoji fields set. A warning wins over sadness: with both flags true only the
// warning shows. With both false, chance picks one of the two happy ones.
void CharacterHUD::ShowEmojiVisibility(bool isWarning, bool isSad) {
    Initialize();
    // HideEmoji leaves this container at scale 0, and without the reset the next feeling would
    // stay invisible.
    emojiDisappearContainer->setLocalScale(1);
    const bool isHappy = !isWarning && !isSad, isFirst = isHappy && engine::Random::range(0, 2) == 0;
    warningEmojiGameObject->setActive(isWarning);
    sadEmojiGameObject->setActive(isSad && !isWarning);
    happyEmojiFirstOptionGameObject->setActive(isFirst);
    happyEmojiSecondOptionGameObject->setActive(isHappy && !isFirst);
    emojiContainer->setActive(true);
}

void CharacterHUD::HideEmoji() {
    // A call during the shrink changes nothing, so repeated calls don't start its 0.3 seconds
    // anew.
    if (!emojiContainer || !emojiContainer->active() || _hideTween.isRunning()) return;
    _hideTween =
        engine::tweenScale(emojiDisappearContainer, 0.f, 0.3f).easing(engine::Easing::InBack).onComplete([this] {
            emojiContainer->setActive(false);
        });
}

void CharacterTextDamage::describe(engine::Fields<CharacterTextDamage>& f) {
    FIELD_LIST(CharacterTextDamage, _displayedText, _textFormat)
}

void CharacterTextDamage::InitData(const std::string& displayedText) {
    _displayedText->setText(_textFormat.empty() ? displayedText : engine::formatText(_textFormat, displayedText));
}

void CharacterTextDamage::OnComplete() { Get<PoolManager>().Return(&object()); }

void CharacterDealDamageTextDamage::describe(engine::Fields<CharacterDealDamageTextDamage>& f) {
    FIELD_LIST(CharacterDealDamageTextDamage, _healthText, _criticalEffectObjects, _nonCritEffectObjects)
}

void CharacterDealDamageTextDamage::InitData(int64_t deltaHp, bool isCritical) {
    // A loss brings its own minus sign: -5 gives "-5", or "-5!" when critical. Zero and gains get
    // a plus and no exclamation mark, so 12 gives "+12" even when critical.
    const std::string words = engine::formatText(deltaHp >= 0 ? "+{0}" : isCritical ? "{0}!" : "{0}", deltaHp);
    for (const engine::Ref<engine::Text>& text : _healthText) text->setText(words);
    // Both lists are set each time, since a reused object may still look like its last blow.
    TransformExtensions::SetActive(_criticalEffectObjects, isCritical);
    TransformExtensions::SetActive(_nonCritEffectObjects, !isCritical);
}

void CharacterDealDamageTextDamage::OnComplete() { Get<PoolManager>().Return(&object()); }

}  // namespace Runtime
