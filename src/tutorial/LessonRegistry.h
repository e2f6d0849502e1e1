#pragma once
#include "engine/scene/Object.h"

namespace Runtime {

class BaseTutorialManager;
class TutorialStepController;

/// Makes a lesson from its id.
class LessonRegistry {
public:
    struct Registration {
        using Maker = engine::Ref<TutorialStepController> (*)();
        /// One class may serve a range of ids: a lesson for each stage, or for each product.
        Registration(int firstId, int lastId, bool isOfMainChain, Maker maker);
    };

    static bool Has(int id);  ///< the main chain is missing while the game is under review by a store
    static engine::Ref<TutorialStepController> Make(int id, BaseTutorialManager& runner);
};

#define LESSONS(Step, firstId, lastId, isOfMainChain)           \
    static const LessonRegistry::Registration registered##Step( \
        firstId, lastId, isOfMainChain, []() -> engine::Ref<TutorialStepController> { return engine::make<Step>(); })
/// One that a stage queues (gameplay/stage/StageTutorials.cpp).
#define LESSON(Id, Step) LESSONS(Step, int(TutorialId::Id), int(TutorialId::Id), true)
/// One that a window or a feature starts.
#define QUICK_LESSON(Id, Step) LESSONS(Step, int(TutorialId::Id), int(TutorialId::Id), false)

}  // namespace Runtime
