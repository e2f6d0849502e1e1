/*
 * Gives the boss its body, a single model chosen by the fighter's id, and plays clips on it by
 * name. CharacterBridge::Initialize asks for the model as its last step.
 */
#include "looting/fighters/BossBridge.h"

#include "core/util/CharacterLootingConstant.h"
#include "engine/reflect/FieldLists.h"
#include "looting/fighters/ModelHolder.h"

namespace Runtime::Looting {

COMPONENT(BossBridge);

void BossBridge::describe(engine::Fields<BossBridge>& f) {
    f.base<CharacterBridge>();
    FIELD_LIST(BossBridge, visualHolder)
}

engine::Task<> BossBridge::CreateModel3DAsync(engine::Ref<CharacterData>, engine::Token token) {
    const engine::Ref<engine::Object> model =
        co_await visualHolder->Show(CharacterLootingConstant::GetLootingEnemyVisualPrefabKey(id), token);
    // Clip events are hooked up only if there is a model to send them.
    if (model) InitializeAnimationEvents(*model);
}

void BossBridge::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    visualHolder->Play(animation, ModelHolder::Capped(animationSpeed), forceUpdate);
}

void BossBridge::Destroy() {
    // Cleared first, as the base call returns this object to its pool.
    visualHolder->Clear();
    CharacterBridge::Destroy();
}

}  // namespace Runtime::Looting
