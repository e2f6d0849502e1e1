#include "tutorial/lessons/Lesson.h"

#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "gameplay/stage/GameplayManager.h"
#include "tutorial/TutorialManager.h"

namespace Runtime::Lesson {

SaveLoadManager& Player() { return Get<SaveLoadManager>(); }

bool IsPastStage(int stageId) {
    const PlayerWorldOperation& world = *Player().PlayerWorldOperation;
    return world.CurrentWorldId() > 1 || world.CurrentStageId() > stageId;
}

bool HasSettledIn() { return Get<GameplayManager>().HasOpenStall(); }

Condition Unlocked(UnlockFeatureType feature) {
    return [feature] { return Player().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature); };
}

Condition OnTop(std::string modalId) {
    return [modalId] {
        const Ref<BaseModal<>> top = Get<UIManager>().CurrentModal();
        return top && top->path() == modalId;
    };
}

Condition IsShown(TutorialKey control) {
    return [key = Key(control).Name()] { return bool(Get<TutorialManager>().TryGetButton(key)); };
}

Task<> CloseAllWindows(engine::Token token) {
    co_await UIManager::Idle(token);
    const HideAllModalMessage all;
    co_await WorldMessenger::PublishAsync(UIScope{}, all);
}

Task<> BackToTheStalls(engine::Token token) {
    co_await UIManager::Idle(token);
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, true});
}

}  // namespace Runtime::Lesson
