#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// Takes all touches while a request runs. Whoever waits longer than a second sees why.
class BlockScreen : public engine::Component {
public:
    void Show();
    void Hide();  ///< one for each Show

    /// Blocks as long as it lives:  const BlockScreen::Blocked blocked;
    class Blocked {
    public:
        Blocked();
        ~Blocked() { screen_->Hide(); }
        Blocked(const Blocked&) = delete;
        Blocked& operator=(const Blocked&) = delete;

    private:
        engine::Ref<BlockScreen> screen_;
    };

    void onUpdate() override;

    FIELDS(BlockScreen, _blockingLayer, _waitingIndicator)

private:
    engine::Ref<engine::Object> _blockingLayer;
    engine::Ref<engine::Object> _waitingIndicator;
    float _currentTime = 0;
    int32_t _blockingTimesCount = 0;
};

}  // namespace Runtime
