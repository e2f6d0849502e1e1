/*
 * Keeps a list of lesson makers by range of ids. Static Registration objects fill it, and Has and
 * Make search it.
 */
#include "tutorial/LessonRegistry.h"

#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "tutorial/TutorialStepController.h"

namespace Runtime {
namespace {

struct RegisteredLesson {
    int firstId, lastId;
    bool isOfMainChain;
    LessonRegistry::Registration::Maker make;
};

std::vector<RegisteredLesson>& RegisteredLessons() {
    // Made at first use, because the registrations are static objects of other sources and may run
    // before a global list here would exist.
    static std::vector<RegisteredLesson> lessons;
    return lessons;
}

const RegisteredLesson* FindLesson(int id) {
    // Both ends belong to the range. Where ranges overlap, the one registered first wins.
    for (const RegisteredLesson& lesson : RegisteredLessons())
        if (lesson.firstId <= id && id <= lesson.lastId) return &lesson;
    return nullptr;
}

}  // namespace

LessonRegistry::Registration::Registration(int firstId, int lastId, bool isOfMainChain, Maker maker) {
    RegisteredLessons().push_back({firstId, lastId, isOfMainChain, maker});
}

bool LessonRegistry::Has(int id) {
    const RegisteredLesson* lesson = FindLesson(id);
    return lesson && !(lesson->isOfMainChain && Get<RemoteConfigManager>().GetIAPEnableForReview());
}

engine::Ref<TutorialStepController> LessonRegistry::Make(int id, BaseTutorialManager& runner) {
    const RegisteredLesson* lesson = FindLesson(id);
    // An id that no range covers gives null.
    if (!lesson) return nullptr;
    const engine::Ref<TutorialStepController> step = lesson->make();
    step->Bind(id, runner);
    return step;
}

}  // namespace Runtime
