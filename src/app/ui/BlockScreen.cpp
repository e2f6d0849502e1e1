#include "app/ui/BlockScreen.h"

#include "core/Get.h"
#include "engine/frame/FrameLoop.h"

namespace Runtime {

COMPONENT(BlockScreen);

BlockScreen::Blocked::Blocked() : screen_(&Get<BlockScreen>()) { screen_->Show(); }

void BlockScreen::Show() {
    _currentTime = 0;
    ++_blockingTimesCount;
    _waitingIndicator->setActive(false);
    _blockingLayer->setActive(true);
}

void BlockScreen::Hide() {
    _blockingTimesCount = std::max(_blockingTimesCount - 1, 0);
    if (_blockingTimesCount == 0) _blockingLayer->setActive(false);
}

void BlockScreen::onUpdate() {
    if (_blockingTimesCount == 0) return;
    if (_currentTime < 1)
        _currentTime += engine::frameTime().delta;
    else
        _waitingIndicator->setActive(true);
}

}  // namespace Runtime
