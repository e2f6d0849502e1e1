/*
 * Sizes the virtual camera so that a stage of a given width fits, and zooms it on request.
 * SetupCamera stores the width and FitScreen derives the correct size from it, again whenever the
 * screen changes; zoom messages then aim at that size or at an offset from it. A zoom is a routine
 * that one cancel source can stop, so that a single writer sets the size at a time.
 */
#include "app/world/CameraManager.h"

#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/CurrentStage.h"
#include "engine/camera/Camera.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/frame/FrameLoop.h"
#include "engine/frame/Screen.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

COMPONENT(CameraManager);

void CameraManager::describe(engine::Fields<CameraManager>& f) {
    f.field<&CameraManager::_zoomSpeed>("_zoomSpeed");
    f.field<&CameraManager::_virtualCamera>("_virtualCamera");
}

void CameraManager::Initialize() {
    // Lets Initialize be called again without handling each message twice.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<AddCameraToStackMessage>(
        UIScope{}, [this](const AddCameraToStackMessage& message) { _mainCamera->addOverlay(*message.Camera); });
    _subscriptions += WorldMessenger::Subscribe<RemoveCameraToStackMessage>(
        UIScope{}, [this](const RemoveCameraToStackMessage& message) { _mainCamera->removeOverlay(*message.Camera); });
    _subscriptions +=
        WorldMessenger::Subscribe<CameraBackToTheCorrectSizeMessage>(UIScope{}, [this] { ZoomTo(_correctSizeCamera); });
    _subscriptions += WorldMessenger::Subscribe<ZoomCameraMessage>(
        UIScope{}, [this](const ZoomCameraMessage& message) { ZoomTo(_correctSizeCamera + message.Offset); });
}

void CameraManager::DeInitialize() { _subscriptions.dispose(); }

void CameraManager::onEnable() {
    _mainCamera = engine::mainCamera();
    _screenListener = engine::screen().changed.add([this] {
        // Until SetupCamera has given a width there is nothing to fit.
        if (_unitWidth > 0) FitScreen();
    });
}

void CameraManager::onUpdate() {
    if (!_mainCamera) _mainCamera = engine::mainCamera();
}

void CameraManager::onDisable() { engine::screen().changed.remove(_screenListener); }

void CameraManager::SetupCamera(float unitWidth) {
    _unitWidth = unitWidth;
    FitScreen();
    // Sent last, so that listeners can already read the new CorrectSizeCamera.
    WorldMessenger::Publish(UIScope{}, FinishedCameraSetupMessage{});
}

void CameraManager::FitScreen() {
    const engine::Screen& screen = engine::screen();
    // A zoom still running would overwrite the fitted size on its next frame.
    _cancellationTokenSource.cancel();
    // If the height is twice LeastWidth, a stage 10 units wide gives 2 * 10 * 0.5 = 10.
    _correctSizeCamera = float(screen.height()) / engine::Screen::LeastWidth * _unitWidth * 0.5f;
    _virtualCamera->orthographicSize = _correctSizeCamera;
    // Needs the confiner from InputManager::SetupCamera; without one the call returns and sets no
    // limits.
    Get<InputManager>().SetUpInputBoundary(_correctSizeCamera, CurrentStage::IsEventWorld());
}

void CameraManager::ZoomTo(float targetSize) {
    _cancellationTokenSource.cancel();
    // A cancelled source stays cancelled, so the new zoom needs a fresh one.
    _cancellationTokenSource = {};
    engine::run(StartZoomCamera(targetSize, _cancellationTokenSource.token()));
}

engine::Task<> CameraManager::StartZoomCamera(float targetSize, engine::Token token) {
    const float zoomTime = 1 / _zoomSpeed;
    const float start = _virtualCamera->orthographicSize;
    for (float time = 0; time < zoomTime;) {
        co_await engine::nextFrame(token);
        time += engine::frameTime().unscaledDelta;
        // The cap makes the last frame land on the target: at speed 2 a zoom takes 0.5 s, and a
        // time of 0.51 would otherwise give 1.02 and overshoot.
        _virtualCamera->orthographicSize = glm::mix(start, targetSize, std::min(time / zoomTime, 1.f));
    }
}

}  // namespace Runtime
