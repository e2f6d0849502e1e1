/*
 * Declares the boosted worker and the data that he starts from. The data brings the callback for
 * his landing, which Initialize hands to the animation.
 */
#pragma once
#include "gameplay/actors/staff/Staff.h"

namespace Runtime {

class AnimationHolder;

struct ExtraWorkerData : CharacterData {
    ExtraWorkerData(WorkerRole role, engine::Ref<BaseCharacter> characterMain, std::function<void()> onLanding,
                    float highOffset)
        : CharacterData(highOffset),
          role(std::move(role)),
          characterMain(std::move(characterMain)),
          onLanding(std::move(onLanding)) {}

    WorkerRole role;
    engine::Ref<BaseCharacter> characterMain;
    // Called at the end of the animation; DeInitialize drops the animation's copy, so it isn't
    // called after that.
    std::function<void()> onLanding;
};

/// A quick worker who drops from the sky and stays as long as his boost runs.
class ExtraWorker : public RoleWorker {
public:
    engine::Ref<BaseCharacter> Main() const override { return _main; }
    // Fixed, and apart from 0 of the main character and 10000 of the helper.
    int Id() const override { return 20000; }
    engine::Task<> Initialize(engine::Ref<CharacterData> characterData) override;
    void DeInitialize() override;
    bool IsAvailable() const override;

    static void describe(engine::Fields<ExtraWorker>& f);

private:
    // Holds callbacks that point back to this worker.
    engine::Ref<AnimationHolder> _animationHolder;
    engine::Ref<engine::Object> _appearEffect;
    engine::Ref<BaseCharacter> _main;
};

}  // namespace Runtime
