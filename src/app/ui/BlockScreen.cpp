/*
 * Counts the requests that run and keeps a touch-blocking layer up while any are left. Blocked
 * ties one count to a scope, and the frame update gives it back early when its asker is cancelled.
 */
#include "app/ui/BlockScreen.h"

#include "core/Get.h"
#include "engine/frame/FrameLoop.h"

namespace Runtime {

COMPONENT(BlockScreen);

BlockScreen::Blocked::Blocked(engine::Token asker) : screen_(&Get<BlockScreen>()), asker_(std::move(asker)) {
    screen_->_requests.push_back(this);
    screen_->Show();
}

void BlockScreen::Blocked::Release() {
    // Only the first release finds the entry, so the destructor after a cancelled asker doesn't
    // count down twice.
    if (std::erase(screen_->_requests, this) > 0) screen_->Hide();
}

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
    // Walks a copy, because Release erases from the list.
    for (Blocked* request : std::vector(_requests))
        if (request->asker_.isCancelled()) request->Release();
    if (_blockingTimesCount == 0) return;
    if (_currentTime < 1)
        _currentTime += engine::frameTime().delta;
    else
        _waitingIndicator->setActive(true);
}

}  // namespace Runtime
