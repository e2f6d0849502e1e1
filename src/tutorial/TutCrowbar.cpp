/*
 * Controls an object in the stage that hands out the tickets of one lesson. It removes itself as
 * soon as that lesson is recorded as done, and until then a click only explains it. PresentTut
 * plays the gift: it flies up, shrinks, bursts, books the tickets together with the lesson, and
 * then destroys the object.
 */
#include "tutorial/TutCrowbar.h"

#include "app/ui/Window.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/QuestMessages.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/tween/TweenAnimation.h"
#include "gameplay/objects/FightEffects.h"
#include "ui/common/Lessons.h"

namespace Runtime {

COMPONENT(TutCrowbar);

void TutCrowbar::describe(engine::Fields<TutCrowbar>& f) {
    FIELD_LIST(TutCrowbar, _anim, _clickGo, _effectContainer, _visualNormal, _visualTut, _normalAnimation, _scaleTo,
               _flyTime, _delayTime, _flyToPosition)
}

void TutCrowbar::Initialize() {
    _subscriptions.dispose();
    _anim->setLocalPosition(engine::vec3(0));
    ShowLook(false);
    // A player who is past the lesson has it recorded after the stage was built.
    _subscriptions += WorldMessenger::Subscribe<CompleteTutorialMessage>(TutorialScope{}, [this] { GoIfGiven(); });
    // The message only covers a lesson completed from now on, so one that is already recorded is
    // checked for here.
    GoIfGiven();
}

void TutCrowbar::GoIfGiven() {
    if (IsLessonDone(TutorialId::RECEIVE_LOOTING_CURRENCY)) engine::scene().destroy(object());
}

void TutCrowbar::ShowLook(bool isGiven) {
    _isPresenting = isGiven;
    _effectContainer->setActive(!isGiven);
    _visualNormal->setActive(!isGiven);
    _visualTut->setActive(isGiven);
}

void TutCrowbar::Click() {
    if (_isPresenting) return;
    // Switched off first so that a further click starts it afresh; setting an active object active
    // would change nothing.
    _clickGo->setActive(false);
    _clickGo->setActive(true);
    ShowToast(Words("crow_bar_description"), ToastType::Warning);
}

Task<> TutCrowbar::PresentTut() {
    constexpr int TICKETS = 4;
    const engine::Token life = destroyToken();
    _subscriptions.dispose();  // it stays to the end of this, though it is recorded before
    _normalAnimation->pause();
    ShowLook(true);
    // Not awaited, so the flight and the scaling below run side by side for the same _flyTime.
    engine::tweenLocalPosition(_anim, _flyToPosition, _flyTime).easing(engine::Easing::OutBack).token(life);
    co_await engine::tweenScale(_anim, _scaleTo, _flyTime).easing(engine::Easing::OutBack).token(life);
    co_await engine::delay(_delayTime, life);
    engine::tweenScale(_anim, 0.5f, 0.4f).easing(engine::Easing::InBack).token(life);
    // The shrinking takes 0.4 seconds but the wait is 0.3, so the effect starts before the object
    // has shrunk fully.
    co_await engine::delay(0.3f, life);

    // Taken once, so the effect and the ticket particles start from the same point.
    const engine::vec3 place = _visualTut->position();
    co_await PlaceEffect(PrefabKeys::PREFAB_OPEN_NEW_BOX, place, life);
    SaveLoadManager& player = Get<SaveLoadManager>();
    player.PlayerResourceOperation->AddResource(MoneyType::LootingTicket, TICKETS, ResourceEarnSourceType::LootingTut);
    // Together with the tickets: who quits before the lesson's end isn't given them again.
    player.PlayerTrackingOperation->CompleteTutorialId(TutorialId::RECEIVE_LOOTING_CURRENCY, true);
    player.Save(false, false);
    WorldMessenger::Publish(UIScope{},
                            DisplayCurrencyParticleMessage{true, TICKETS, place, MoneyType::LootingTicket, 8});
    co_await engine::delay(0.15f, life);
    engine::scene().destroy(object());
}

}  // namespace Runtime
