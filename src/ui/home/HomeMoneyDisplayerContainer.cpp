/*
 * Switches the money displayers on and off to suit the open window and the player's progress.
 * Messages about windows change the current state, while those about tutorial, stage and stall
 * level keep it and just call UpdateUI. UpdateUI turns the state into a set of types, which
 * Display applies to _items. Initialize makes the subscriptions and starts from the home set.
 */
#include "ui/home/HomeMoneyDisplayerContainer.h"

#include <utility>

#include "app/ui/BaseModal.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "ui/common/Lessons.h"

namespace Runtime {

COMPONENT(HomeMoneyDisplayerContainer);

namespace {

using State = CurrentMoneyStateType;

// None means that a window has no say here: opening or closing it leaves the displayers alone.
State StateOf(const std::string& window) {
    if (window == ModalIds::PVP_ARENA_GAME) return State::Arena;
    if (window == ModalIds::LOOTING_GAME) return State::Looting;
    if (window == ModalIds::SHOP) return State::Shop;
    if (window == ModalIds::CHARACTER) return State::Character;
    if (window == ModalIds::CURRENT_WORLD) return State::CurrentWorld;
    return State::None;
}

/// These never open above another one, so that there is nothing to go back to.
bool HasOwnScene(State state) { return state == State::Arena || state == State::Looting; }

// Holds in world 1 only, so stage 2 of world 2 gives false.
bool IsAtStage(int stageOfFirstWorld) {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    return world.CurrentWorldId() == 1 && world.CurrentStageId() == stageOfFirstWorld;
}

}  // namespace

void HomeMoneyDisplayerContainer::Initialize() {
    // Keeps a repeated Initialize from handling each message twice.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<CompleteTutorialMessage>(
        TutorialScope{}, [this](const CompleteTutorialMessage& message) {
            if (message.TutorialId == TutorialId::LOOTING) UpdateUI();
        });
    _subscriptions += WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] { UpdateUI(); });
    // A stall's level opens looting, and with it the player's face.
    _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(DataScope{}, [this] { UpdateUI(); });
    _subscriptions += WorldMessenger::Subscribe<InitializedModalMessage>(
        UIScope{}, [this](const InitializedModalMessage& message) { OnWindowOpens(message.Modal->path()); });
    _subscriptions += WorldMessenger::Subscribe<CleanupModalMessage>(
        UIScope{}, [this](const CleanupModalMessage& message) { OnWindowClosed(message.Modal->path()); });
    _currentStateType = _previousStateType = State::None;
    UpdateUI();
}

void HomeMoneyDisplayerContainer::OnWindowOpens(const std::string& window) {
    const State state = StateOf(window);
    if (state == State::None) return;
    // Remembers one step back. Shop over Character stores Character here, and OnWindowClosed
    // returns to it when the shop closes; looting stores None and so leads back to the home set.
    _previousStateType = HasOwnScene(state) ? State::None : _currentStateType;
    _currentStateType = state;
    UpdateUI();
}

void HomeMoneyDisplayerContainer::OnWindowClosed(const std::string& window) {
    const State state = StateOf(window);
    if (state == State::None) return;
    // Emptied as it is read, so a further close falls back to None.
    const State previous = std::exchange(_previousStateType, State::None);
    _currentStateType = HasOwnScene(state) ? State::None : previous;
    UpdateUI();
}

void HomeMoneyDisplayerContainer::UpdateUI() {
    using enum MoneyType;
    switch (_currentStateType) {
        case State::None:
            return SetUpForHome();
        case State::Arena:
            return Display({Avatar, Gem, PVPTicker, ForAll, Settings});
        case State::Shop:
            // Stage 2 of the first world leaves out ForAll; at other stages the shop shares the
            // set below.
            if (IsAtStage(2)) return Display({Avatar, Gold, Gem, Settings});
            [[fallthrough]];
        case State::Looting:
        case State::Character:
            return Display({Avatar, Gold, Gem, ForAll, Settings});
        case State::CurrentWorld:
            if (IsAtStage(1)) Display({Dummy, Gold, Settings});
            if (IsAtStage(2)) Display({Gold, Gem, SkipAds, Settings});
    }
}

void HomeMoneyDisplayerContainer::SetUpForHome() {
    using enum MoneyType;
    // The set grows with the first world's stages. Avatar joins last, at stage 3 once the looting
    // lesson is done, and in the stages and worlds after that.
    if (IsAtStage(1))
        Display({Dummy, Gold, Menu});
    else if (IsAtStage(2))
        Display({Gold, Gem, SkipAds, Menu});
    else if (IsAtStage(3) && !IsLessonDone(TutorialId::LOOTING))
        Display({Gold, Gem, ForAll, Menu});
    else
        Display({Avatar, Gold, Gem, ForAll, Menu});
}

void HomeMoneyDisplayerContainer::Display(std::set<MoneyType> displaySettings) {
    // Holds for each caller: Avatar is taken out until looting is unlocked, even where the set
    // names it. The set is a copy, so the caller's own doesn't change.
    if (!Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::Looting))
        displaySettings.erase(MoneyType::Avatar);
    // Types outside the set are switched off as well, so nothing of the former state stays
    // visible.
    for (const HomeMoneyDisplayItem& item : _items)
        item.moneyDisplayer->setActive(displaySettings.contains(item.moneyType));
}

}  // namespace Runtime
