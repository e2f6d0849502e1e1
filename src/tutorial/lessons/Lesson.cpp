/*
 * Gives the lessons their shared questions, gate conditions and ready-made steps. Questions about
 * progress read the saved world or the running stage at the moment of the call. Conditions keep a
 * copy of their argument and look at windows or controls only when asked, so a lesson can build
 * them at setup. The two window tasks first wait until the UI is idle. The step builders return
 * plain values, which a lesson may still change before adding them.
 */
#include "tutorial/lessons/Lesson.h"

#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "tutorial/TutorialManager.h"

namespace Runtime::Lesson {

SaveLoadManager& Player() { return Get<SaveLoadManager>(); }

bool IsPastStage(int stageId) {
    const PlayerWorldOperation& world = *Player().PlayerWorldOperation;
    // In world 1, IsPastStage(3) is false on stage 3 and true on stage 4. Any later world is past
    // every stage, even on its own stage 1.
    return world.CurrentWorldId() > 1 || world.CurrentStageId() > stageId;
}

bool HasSettledIn() { return Get<GameplayManager>().HasOpenStall(); }

int FirstStallLevel() {
    const auto& stalls = Get<GameplayManager>().CurrentStalls();
    // No stall, or a first stall without a player record, counts as level 0.
    return !stalls.empty() && stalls.front()->PlayerData() ? stalls.front()->PlayerData()->Level : 0;
}

bool IsFirstStallAtItsTop() { return FirstStallLevel() >= Get<GameplayManager>().CurrentStallMaxLevel(); }

Condition Unlocked(UnlockFeatureType feature) {
    return [feature] { return Player().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature); };
}

Condition OnTop(std::string modalId) {
    return [modalId] {
        const Ref<BaseModal<>> top = Get<UIManager>().CurrentModal();
        // With no window open the answer is false; the null test must come before path().
        return top && top->path() == modalId;
    };
}

Condition IsClosed(std::string modalId) {
    // A window in motion counts as not closed, so the answer cannot flip halfway through an
    // animation.
    return [modalId] { return !Get<UIManager>().IsTransitioning() && !Get<UIManager>().FindModal(modalId); };
}

Condition IsShown(TutorialKey control) {
    // The name is worked out once, but the button is looked up at each call, as controls come and
    // go.
    return [key = Key(control).Name()] { return bool(Get<TutorialManager>().TryGetButton(key)); };
}

Task<> CloseAllWindows(engine::Token token) {
    co_await UIManager::Idle(token);
    const HideAllModalMessage all;
    co_await WorldMessenger::PublishAsync(UIScope{}, all);
}

Task<> BackToTheStalls(engine::Token token) {
    co_await UIManager::Idle(token);
    // Published without being awaited, unlike the hiding above: the task may end before the scene
    // has changed.
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, true});
}

Focus OnTile(Key control, Gate gate, float pause) {
    return {
        .gate = std::move(gate), .pause = pause, .control = std::move(control), .border = {20, 25}, .offset = {0, -5}};
}

Focus ToTheLootingWindow() {
    // FindModal also finds the looting window beneath another one, where OnTop would miss it.
    return {.gate = {.skipIf = [] { return bool(Get<UIManager>().FindModal(ModalIds::LOOTING_GAME)); }},
            .control = TutorialKey::HOME_LOOTING_BUTTON,
            .hand = Hand::Down};
}

Focus InTheLootingWindow(Key control, engine::vec2 border) {
    return {
        .gate = {.in = ModalIds::LOOTING_GAME}, .control = std::move(control), .border = border, .hand = Hand::Down};
}

Talk Monologue(Gate gate, const std::vector<std::string>& lines) {
    Talk talk{.gate = std::move(gate), .characters = 1};
    for (const std::string& line : lines) talk.lines.push_back(First(line));
    return talk;
}

}  // namespace Runtime::Lesson
