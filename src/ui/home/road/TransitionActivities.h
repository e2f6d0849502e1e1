#pragma once
#include "app/ui/BaseControl.h"
#include "engine/bus/Hub.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/graphics/Text.h"

namespace Runtime {

/// Covers the launch, and the game while it is loaded anew.
class LoadingActivity : public BaseActivity {
public:
    engine::Task<> Initialize(engine::Args args) override;
    void DidEnter(engine::Args args) override;

    FIELDS_AND_BASE(LoadingActivity, BaseActivity, _version, _userIdText, _copyButton, _progressSlider)

private:
    void OnPlayerKnown();
    void CopyToClipBoard();

    engine::Ref<engine::Text> _version, _userIdText;
    engine::Ref<engine::Button> _copyButton;
    engine::Ref<engine::Slider> _progressSlider;
    bool _inited = false;
};

/// The way from one stage to the next: zombies chase the player's people, or are chased.
class NextStageActivity : public BaseActivity {
public:
    struct Data : engine::Shared {
        Data(int32_t worldId, int32_t stageId, bool isChased)
            : worldId(worldId), stageId(stageId), isChased(isChased) {}
        int32_t worldId, stageId;  ///< that the player enters
        bool isChased;
    };

    engine::Task<> Initialize(engine::Args args) override;
    void DidEnter(engine::Args args) override;

    FIELDS_AND_BASE(NextStageActivity, BaseActivity, _chasingZombieObject, _beChasedObject, _nextStageText,
                    _progressSlider)

private:
    engine::Ref<engine::Object> _chasingZombieObject, _beChasedObject;
    engine::Ref<engine::Text> _nextStageText;
    engine::Ref<engine::Slider> _progressSlider;
};

}  // namespace Runtime
