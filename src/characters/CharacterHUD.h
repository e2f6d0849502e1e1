#pragma once
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace engine {
class Text;
}

namespace Runtime {

class FightHealthBarComponent;

/// Over a fighter's head: its health bar, or in its place a feeling. The stage's zombies have only the bar.
class CharacterHUD : public engine::Component {
public:
    void Initialize();  ///< shows nothing
    void SetHealthBarVisibility(bool isVisible);
    void UpdateProgress(float currentHealthPercent, bool isDecrease);
    void PlayUpdateDamageAnimationSimple();  ///< flashes
    void PlayUpdateHealAnimation();          ///< and the bar replays what it does when it appears
    void PlayEffectScroll();                 ///< fills from empty to full

    /// Neither of the two is happy.
    void ShowEmojiVisibility(bool isWarning, bool isSad);
    void HideEmoji();

    static void describe(engine::Fields<CharacterHUD>& f);

private:
    engine::Ref<engine::Object> healthBarContainer, _healthBarFlashLight;
    engine::Ref<FightHealthBarComponent> healthBarSlider;
    engine::Ref<engine::Object> emojiContainer, emojiDisappearContainer;
    engine::Ref<engine::Object> warningEmojiGameObject, sadEmojiGameObject;
    engine::Ref<engine::Object> happyEmojiFirstOptionGameObject, happyEmojiSecondOptionGameObject;
    engine::Tween _hideTween;
};

/// A number that rises from somebody. Its clip ends with OnComplete.
class CharacterTextDamage : public engine::Component {
public:
    void InitData(const std::string& displayedText);
    void OnComplete();

    static void describe(engine::Fields<CharacterTextDamage>& f);
    CALLS(CharacterTextDamage, OnComplete)

private:
    engine::Ref<engine::Text> _displayedText;
    std::string _textFormat;  ///< around "{0}"; may be empty
};

/// The same for a blow, which looks different when it is critical.
class CharacterDealDamageTextDamage : public engine::Component {
public:
    void InitData(int64_t deltaHp, bool isCritical);
    void OnComplete();

    static void describe(engine::Fields<CharacterDealDamageTextDamage>& f);
    CALLS(CharacterDealDamageTextDamage, OnComplete)

private:
    std::vector<engine::Ref<engine::Text>> _healthText;
    std::vector<engine::Ref<engine::Object>> _criticalEffectObjects, _nonCritEffectObjects;
};

}  // namespace Runtime
