/*
 * Runs one attempt at a zombie: a handle sweeps to and fro over a catch area, and a press is
 * judged as a hit, a step closer or a miss. Opening resets the state and binds the controls, then
 * loads the catch areas and the field; presses count once the first area is shown. OnCatch hands
 * the result to a coroutine, and _isProcessingVisual holds back the handle, further presses and
 * slowing meanwhile. A step closer shows an area again and lifts that block, while a hit or a miss
 * leads out of the window. The attempt is paid through UseTry, at the latest when the window
 * closes.
 */
#include "events/mini_events/zombie_hunt/ZombieHuntGameplayModal.h"

#include "app/ui/Window.h"
#include "characters/preview/ModelPreview.h"
#include "core/audio/AudioManager.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TouchHandlers.h"
#include "engine/frame/FrameLoop.h"
#include "engine/reflect/FieldLists.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Templates.h"
#include "engine/tween/Tween.h"
#include "events/mini_events/zombie_hunt/ZombieHunt.h"
#include "events/mini_events/zombie_hunt/ZombieHuntField.h"
#include "shop/ads/IAAManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Showing.h"

namespace Runtime {
namespace {

// The caught ids are copied before the first wait, so the result shows them even if the
// operation's list is cleared meanwhile. It uses nothing of the modal and can therefore go on
// after that has closed.
Task<> PresentEndHunting() {
    const auto caught = make<ZombieHuntCatchResultModalData>(ZombieHunt::Operation().CaughtZombieIds);
    co_await ZombieHunt::BackTo(ModalIds::ZOMBIE_HUNT_EVENT);
    co_await UIManager::ShowWhenIdle(ModalIds::ZOMBIE_HUNT_RESULT, caught);
}

}  // namespace

void ZombieHuntGameplayModal::describe(engine::Fields<ZombieHuntGameplayModal>& f) {
    f.base<BaseModal>();
    FIELD_LIST(ZombieHuntGameplayModal, _moveSpeed, _slowDownFactor, _closeButton, _pauseButton, _slowAdsButton,
               _slowButtonByResource, _handle, _handleContainer, _catchAreaContainer, _zonePictures, _preview,
               _distanceSlider, _notiText, _slowResourceText, _notiContainer, _slowButtonContainer,
               _slowIconGameObjects, _catchAreaDatas);
}
COMPONENT(ZombieHuntGameplayModal);

Task<> ZombieHuntGameplayModal::BaseInitialize(Ref<Data> data) {
    _data = data;
    _isProcessingVisual = _isStoppingForTut = _isTryUsed = false;
    _direction = 1;
    // Starts at the left end: with a container whose low x is -200 and a handle 40 wide, x becomes
    // -180.
    _handle->setAnchoredPos(engine::vec2(_handleContainer->low().x + _handle->width() / 2, _handle->anchoredPos.y));
    _distanceSlider->setValue(0);
    _notiContainer->setActive(false);
    _zonePictures->Show(data->zoneId);
    BindControls();
    SetSlow(false);
    // Passing the current state back in refreshes ticket count and buttons without switching the
    // slowing on or off.
    Listen<UpdatedResourceMessage>(DataScope{}, [this] { SetSlow(_isApplySlow); });  // tickets may arrive
    Get<AudioManager>().PlayMusic(MusicIds::ZOMBIE_HUNT_GAMEPLAY);
    // Leaving without a hit or a miss still costs the attempt; after either of them UseTry does
    // nothing. The field may be null here, when the window closes before GenerateZombieAsync has
    // got it.
    WhenClosed([this] {
        UseTry();
        RemoveCatchArea();
        if (_field) std::exchange(_field, nullptr)->ReturnZombie();
        Get<AudioManager>().PlayMusic(MusicIds::ZOMBIE_HUNT);
    });
    return GenerateZombieAsync();
}

void ZombieHuntGameplayModal::BindControls() {
    Get<TutorialManager>().DefineButton(TutorialKey::ZOMBIE_HUNT_GAMEPLAY_CATCH_BUTTON,
                                        _pauseButton->get<engine::Rect>());
    Get<TutorialManager>().DefineButton(TutorialKey::ZOMBIE_HUNT_GAMEPLAY_SLIDER, _catchAreaContainer);
    const Ref<engine::TouchHandlers> touch = _pauseButton->get<engine::TouchHandlers>();
    // Cleared first, so that binding again doesn't leave two handlers that both call OnCatch.
    touch->clear();
    touch->addDown([this] { OnCatch(); });
    // On the last attempt, closing has to end the whole visit instead of going back to the spots.
    // The exchange starts that only once, and not at all while a result is being presented.
    UIExtensions::SetClickListener(_closeButton, [this] {
        if (!_data->isLastAttempt) return Close();
        if (!std::exchange(_isProcessingVisual, true)) run(PresentEndHunting());
    });
    UIExtensions::SetClickListener(_slowButtonByResource, [this] { SlowByTicket(); });
    UIExtensions::SetClickListener(_slowAdsButton, [this] {
        if (_isProcessingVisual) return;
        Get<IAAManager>().WatchFor(RewardAdsType::SlowZombieHunt, IfStillOpen([this] { SetSlow(true); }));
    });
}

Task<> ZombieHuntGameplayModal::GenerateZombieAsync() {
    co_await StopOnClose();
    const RarityType rarity =
        (co_await Get<DataConfigManager>().Load<LootingZombieConfig>())->GetData(_data->zombieId).rarity;
    // Until the hunt is introduced the tutorial row is taken whatever the zone and rarity;
    // afterwards both must match. A zombie without a row throws, since the attempt can't be played
    // without an area.
    const auto row = std::ranges::find_if(_catchAreaDatas, [&](const CatchAreaData& areas) {
        if (!ZombieHunt::IsIntroduced()) return areas.rarityType == RarityType::ForTut;
        return areas.rarityType == rarity && areas.zoneId == _data->zoneId;
    });
    if (row == _catchAreaDatas.end())
        throw std::runtime_error(formatText("No catch areas for zombie {0}", _data->zombieId));
    _catchAreas = row->catchAreas;
    _currentCatchAreaIndex = 0;

    // The field has to be ready before the area appears: the area is what lets OnCatch through,
    // and the coroutines it starts use _field without a check.
    _field = (co_await _preview->Show("zombie-hunt-field", Life()))->get<ZombieHuntField>();
    co_await _field->SetUp(_data->zombieId, Life());
    ShowCatchArea();
}

void ZombieHuntGameplayModal::ShowCatchArea() {
    RemoveCatchArea();
    const Ref<Object> area = engine::the<engine::Templates>().get(_catchAreas.at(_currentCatchAreaIndex))->create();
    area->setParent(&_catchAreaContainer->object(), false);
    _currentCatchArea = area->get<ZombieHuntCatchArea>();
    _currentCatchArea->Setup();
}

// Clearing the reference matters as much as destroying the object: onUpdate, OnCatch and Freeze
// take null to mean that there is no area.
void ZombieHuntGameplayModal::RemoveCatchArea() {
    if (_currentCatchArea) engine::scene().destroy(_currentCatchArea->object());
    _currentCatchArea = nullptr;
}

// Moves the handle by speed times frame time and turns it at either end. With a container 400 wide
// and a handle of 40, reach is 180: a step of 5 from 178 is clamped to 180 and the direction
// flips, so the next frame gives 175. Multiplying x by the direction lets one comparison serve
// both ends.
void ZombieHuntGameplayModal::onUpdate() {
    if (!_currentCatchArea || _isProcessingVisual || _isStoppingForTut) return;
    const float reach = (_handleContainer->width() - _handle->width()) / 2;
    const float step = _moveSpeed * (_isApplySlow ? _slowDownFactor : 1) * engine::frameTime().delta;
    const float x = std::clamp(_handle->anchoredPos.x + _direction * step, -reach, reach);
    _handle->setAnchoredPos(engine::vec2(x, _handle->anchoredPos.y));
    if (x * _direction >= reach) _direction = -_direction;
}

// Only looks and changes nothing, so the tutorial can ask through IsCanCatch at any time and
// OnCatch gets its answer from the same rule.
CatchResult ZombieHuntGameplayModal::ResultOfPress() const {
    return _currentCatchArea ? _currentCatchArea->Judge(CatchBox::Of(*_handle)) : CatchResult::Miss;
}

// Stops the handle through the flag and the area through SetUpdate. OnCatch doesn't look at the
// flag, so a press still counts while both stand still.
void ZombieHuntGameplayModal::Freeze(bool isFrozen) {
    _isStoppingForTut = isFrozen;
    if (_currentCatchArea) _currentCatchArea->SetUpdate(!isFrozen);
}

// Also serves as the refresh of the slow buttons. Of the two, the ticket button is active with at
// least one ticket and the ad button with none.
void ZombieHuntGameplayModal::SetSlow(bool isSlow) {
    _isApplySlow = isSlow;
    for (const Ref<Object>& icon : _slowIconGameObjects) icon->setActive(isSlow);
    _slowButtonContainer->setActive(!isSlow);
    const BigInt tickets = Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::ZombieHuntSlowTicket);
    _slowResourceText->setText(StringExtensions::ParseToString(tickets));
    _slowButtonByResource->object().setActive(tickets > 0);
    _slowAdsButton->object().setActive(tickets <= 0);
}

void ZombieHuntGameplayModal::SlowByTicket() {
    const ResourceData ticket(MoneyType::ZombieHuntSlowTicket, 1);
    // Checked before paying, so no ticket goes on an attempt that is already slowed or already
    // decided.
    if (_isApplySlow || _isProcessingVisual || !Payment::CanPay(ticket)) return;
    Get<SaveLoadManager>().PlayerResourceOperation->RemoveResource(ticket, ResourceSpendSourceType::SlowZombieHunt);
    SetSlow(true);
}

void ZombieHuntGameplayModal::ShowCaption(std::string_view key) {
    _notiText->setText(Words(key));
    ShowAgain(*_notiContainer);
}

void ZombieHuntGameplayModal::OnCatch() {
    if (_isProcessingVisual || !_currentCatchArea) return;
    _isProcessingVisual = true;  // only a step closer ends it
    // The flag stops the handle and this stops the area, both before the judging, so what the
    // player sees standing still is what gets judged.
    _currentCatchArea->SetUpdate(false);
    const CatchResult result = ResultOfPress();
    // Paid before the animation, so quitting during it doesn't give the attempt back. A step
    // closer is free because the same attempt goes on.
    if (result != CatchResult::Closer) UseTry();
    switch (result) {
        case CatchResult::Success:
            return run(PresentSuccess());
        case CatchResult::Closer:
            return run(PresentGetCloser());
        case CatchResult::Miss:
            return run(PresentFailed());
    }
}

void ZombieHuntGameplayModal::UseTry() {
    if (std::exchange(_isTryUsed, true)) return;
    ZombieHunt::Operation().UseTry();
    Get<SaveLoadManager>().Save();
}

// The catch is recorded and saved before anything is shown, so closing the window early can't lose
// it. Data and token are held in locals because the coroutine goes on after the window has closed,
// to open the result.
Task<> ZombieHuntGameplayModal::PresentSuccess() {
    const Ref<Data> data = _data;
    const engine::Token life = Life();
    Get<SaveLoadManager>().PlayerLootingOperation->AddZombie(data->zombieId, 1, 1, true);
    ZombieHunt::Operation().CaughtZombieIds.push_back(data->zombieId);
    // A lesson that was cut short doesn't come again this season, and until it is recorded all spots hold one zombie.
    if (!Get<TutorialManager>().IsRunning(int(TutorialId::INTRODUCE_ZOMBIE_HUNT)))
        Get<SaveLoadManager>().PlayerTrackingOperation->CompleteTutorialId(TutorialId::INTRODUCE_ZOMBIE_HUNT, false);
    Get<SaveLoadManager>().Save();

    co_await _field->Shoot(true, life);
    ShowCaption("zombie_hunt_gameplay_you_got_it");
    co_await engine::delay(0.5f, life);
    co_await CloseOnceOpenAsync();

    const auto result = make<ZombieHuntCatchResultModalData>(std::vector{data->zombieId});
    // After the last attempt, closing the single result leads on to the summary of the visit.
    if (data->isLastAttempt) result->closeAction = [] { run(PresentEndHunting()); };
    co_await UIManager::ShowWhenIdle(ModalIds::ZOMBIE_HUNT_RESULT_SINGLE, result);
}

Task<> ZombieHuntGameplayModal::PresentGetCloser() {
    co_await StopOnClose();
    constexpr float SECONDS = 0.75f;
    ShowCaption("zombie_hunt_gameplay_you_get_closer");
    // With three areas the first step gives 1/3, the second 2/3 and the third 1.
    const float share = float(_currentCatchAreaIndex + 1) / float(_catchAreas.size());
    // Not awaited: steps and slider run beside the field's movement, which sets the length. Three
    // steps of 0.2 seconds fit into the 0.75.
    run(PlayFootsteps());
    engine::tween(_distanceSlider, &engine::Slider::value, &engine::Slider::setValue, share, SECONDS).token(Life());
    co_await _field->GetCloser(share, SECONDS, Life());

    // Stays on the last area once it is reached: with three areas, index 2 gives min(3, 2) = 2, so
    // further steps repeat that area.
    _currentCatchAreaIndex = std::min(_currentCatchAreaIndex + 1, _catchAreas.size() - 1);
    ShowCatchArea();
    // Lifted only after the new area is in place. Slowing ends here too, so one ticket or ad
    // covers one area.
    _isProcessingVisual = false;
    _notiContainer->setActive(false);
    SetSlow(false);
}

// Leaves _isProcessingVisual set, as the window is on its way out: to the end of the visit after
// the last attempt, otherwise back to the spots.
Task<> ZombieHuntGameplayModal::PresentFailed() {
    const engine::Token life = Life();
    co_await _field->Shoot(false, life);
    ShowCaption("zombie_hunt_gameplay_you_missed");
    co_await engine::delay(1, life);
    run(_data->isLastAttempt ? PresentEndHunting() : ZombieHunt::BackTo(ModalIds::ZOMBIE_HUNT_EVENT_ZONE));
}

Task<> ZombieHuntGameplayModal::PlayFootsteps() {
    const engine::Token life = Life();
    for (int step = 0; step < 3; ++step) {
        PlaySfx(SoundIds::FOOT_STEP);
        co_await engine::delay(0.2f, life);
    }
}

}  // namespace Runtime
