/*
 * Shows the looting hero's name, level and progress, and announces a new level with a banner. The
 * control redraws itself whole when experience or name changes. The banner in the second half
 * knows nothing of the control: it publishes an icon of type LevelUpCharacter, the type that the
 * control says it receives.
 */
#include "looting/ui/LootingPlayerInfoControl.h"

#include "core/messages/CharacterMessages.h"
#include "core/tables/looting/LootingCharacterLevelConfig.h"
#include "data/operations/PlayerAuthOperation.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/LootingWindow.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {

COMPONENT(LootingPlayerInfoControl);

void LootingPlayerInfoControl::describe(engine::Fields<LootingPlayerInfoControl>& f) {
    FIELD_LIST(LootingPlayerInfoControl, _nameText, _currentLevelSimpleText, _maxLevelTexts, _expSlider,
               _currentExpButton, _normalLimitButton, _clickWarningLevelButton, _starContainer, _bonusAnimation)
}

void LootingPlayerInfoControl::Initialize() {
    // Must come before UpdateUI, whose tween takes its token from Life().
    BeginLife();
    UIExtensions::SetClickListener(_clickWarningLevelButton, OnClickWarning);
    UIExtensions::SetClickListener(_normalLimitButton,
                                   [] { ConfirmActionModal::Tell(Words("level_up_character_description")); });
    UIExtensions::SetClickListener(_currentExpButton,
                                   [] { ConfirmActionModal::Tell(Words("exp_character_description")); });
    Listen<UpdateCharacterExpMessage>(LootingScope{}, [this] { UpdateUI(); });
    Listen<ChangedPlayerNameMessage>(CharacterScope{}, [this] { UpdateUI(); });
    UpdateUI();
}

void LootingPlayerInfoControl::Triggered(Ref<FlyIconTriggeredData>) { _bonusAnimation->restart(); }

void LootingPlayerInfoControl::UpdateUI() {
    // The cap is the highest level open to the hero for now, and can rise. Below it the normal
    // button shows, from it on the warning, never both.
    const int level = Loot().LootingPlayerLevel(), cap = Loot().GetMaxPlayerLevel();
    _nameText->setText(Get<SaveLoadManager>().PlayerAuthOperation->PlayerName());
    _currentLevelSimpleText->setText(std::to_string(level));
    for (const Ref<Text>& text : _maxLevelTexts) text->setText(Words("max") + " " + LevelText(cap));
    _normalLimitButton->object().setActive(level < cap);
    _clickWarningLevelButton->object().setActive(level >= cap);

    const int64_t required = Loot().GetNextPlayerLevelConfigItem().requiredLootTime;
    // After 30 of 120 lootings the bar goes to 0.25. A requirement of 0 gives a full bar instead
    // of a division by zero.
    const float share = required > 0 ? float(Loot().CurrentLevelLootingTimes()) / float(required) : 1;
    _expTween.kill();
    _expTween = engine::tween(_expSlider, &engine::Slider::value, &engine::Slider::setValue, share, 0.3f).token(Life());
}

// Tells two kinds of limit apart: a cap that can't rise any more, and one that a later stage
// lifts. For the second it names the next level and the stage, such as "3-10" for stage 10 of
// world 3.
void LootingPlayerInfoControl::OnClickWarning() {
    if (Loot().GetMaxPlayerLevel() >= Loot().MaxPlayerLevelCanReach())
        return ShowToast(Words("you_reached_the_max_level_limit"));
    const LootingCharacterLevelConfigItem& next = Loot().GetNextMaxPlayerLevelConfig();
    ShowToast(formatText(Words("character_stage_unlock_level_required"), InColor("marked", std::to_string(next.level)),
                         InColor("marked", formatText("{0}-{1}", next.unlockedWorldId, next.unlockedStageId))));
}

namespace {

/// The banner of a new level, which then flies to the hero's star.
struct LootingLevelUpCharacterActivity : BaseActivity {
    Ref<Text> _levelText;

    Task<> Initialize(Args args) override {
        co_await BaseActivity::Initialize(args);
        _levelText->setText(std::to_string(Loot().LootingPlayerLevel()));
        PlaySfx(SoundIds::WIN);
        // Started without waiting, so that Initialize finishes at once and doesn't hold the banner
        // back for the whole countdown.
        run(StartCountTimeAsync());
    }

    // The banner stands for 2 seconds, sends off the icon from the place of its text, and hides
    // 0.2 seconds later. The position is read while the text is still there. Both delays take the
    // activity's life as their token.
    Task<> StartCountTimeAsync() {
        co_await engine::delay(2, Life());
        WorldMessenger::Publish(UIScope{}, StartFlyIconMessage{.SpawnPosition = _levelText->object().position(),
                                                               .FlyIconType = FlyIconType::LevelUpCharacter,
                                                               .ScaleTarget = 0.5f,
                                                               .StayTime = 0.75f});
        PlaySfx(SoundIds::UNBOX);
        co_await engine::delay(0.2f, Life());
        WorldMessenger::Publish(UIScope{}, HideActivityMessage(ActivityIds::CHARACTER_LEVEL_UP, false));
    }

    FIELDS_AND_BASE(LootingLevelUpCharacterActivity, BaseActivity, _levelText)
};
COMPONENT(LootingLevelUpCharacterActivity);

}  // namespace
}  // namespace Runtime
