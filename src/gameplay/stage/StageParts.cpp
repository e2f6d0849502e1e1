/*
 * Defines the stage's small components, one of which gives its listed instances to PoolManager as
 * soon as it is created.
 */
#include "gameplay/stage/StageParts.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"

namespace Runtime {

COMPONENT(ScrollToPoint);
COMPONENT(StagePathContainer);
COMPONENT(LoadAssetToPool);

void LoadAssetToPool::onCreate() {
    for (const engine::Ref<engine::Object>& instance : _loadedGameObjects) Get<PoolManager>().Return(instance);
}

}  // namespace Runtime
