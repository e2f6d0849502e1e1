#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/task/Cancel.h"

namespace Runtime {

/// Takes all touches while a request runs. Whoever waits longer than a second sees why.
class BlockScreen : public engine::Component {
public:
    void Show();
    void Hide();  ///< one for each Show

    /// Blocks as long as it lives and its asker waits, such as the window that needs the answer: who leaves that is
    /// free at once, however long the request takes.  const BlockScreen::Blocked blocked(Life());
    class Blocked {
    public:
        explicit Blocked(engine::Token asker = {});
        ~Blocked() { Release(); }
        Blocked(const Blocked&) = delete;
        Blocked& operator=(const Blocked&) = delete;

    private:
        friend class BlockScreen;
        void Release();

        engine::Ref<BlockScreen> screen_;
        engine::Token asker_;
    };

    void onUpdate() override;

    FIELDS(BlockScreen, _blockingLayer, _waitingIndicator)

private:
    engine::Ref<engine::Object> _blockingLayer;
    engine::Ref<engine::Object> _waitingIndicator;
    float _currentTime = 0;
    int32_t _blockingTimesCount = 0;
    std::vector<Blocked*> _requests;
};

}  // namespace Runtime
