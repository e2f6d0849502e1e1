/*
 * Keeps canvases and objects aimed at the main camera, and fits an orthographic camera to a set
 * width. CameraChangeDetector compares the main camera with the one it remembers on each update;
 * when they differ, it hands the new one to its own canvas and the world panels and has the
 * LookAtCamera objects turn.
 */
#include "app/world/CameraHelpers.h"

#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace Runtime {

using engine::Ref;

COMPONENT(CameraGetter);
COMPONENT(LookAtCamera);
COMPONENT(CameraChangeDetector);
COMPONENT(CameraFixedWidth);

void CameraGetter::describe(engine::Fields<CameraGetter>& f) { f.field<&CameraGetter::_canvas>("_canvas"); }

void CameraGetter::SetCamera(const Ref<engine::Camera>& camera) { _canvas->camera = camera; }

void CameraGetter::onEnable() { SetCamera(engine::mainCamera()); }

void LookAtCamera::onLateUpdate() {
    if (_shouldUpdate) UpdateRotate();
}

void LookAtCamera::UpdateRotate() {
    const Ref<engine::Camera> camera = engine::mainCamera();
    if (!camera) return;
    const engine::vec3 place = object().position();
    const engine::vec3 toCamera = camera->object().position() - place;
    switch (_mode) {
        case Mode::LookAt:
            return object().lookAt(place + toCamera);
        case Mode::LookAtInverted:
            // Mirrors the camera's position through the object: with the object at (0, 0, 0) and
            // the camera at (0, 5, -10), it looks at (0, -5, 10).
            return object().lookAt(place - toCamera);
        case Mode::CameraForward:
            // Uses the camera's direction and not its position, so that all objects in this mode
            // face the same way wherever they stand.
            return object().lookAt(place + camera->forward());
        case Mode::CameraForwardInverted:
            return object().lookAt(place - camera->forward());
    }
}

void CameraChangeDetector::describe(engine::Fields<CameraChangeDetector>& f) {
    f.optional<&CameraChangeDetector::uiCanvas>("uiCanvas");
}

void CameraChangeDetector::onUpdate() {
    if (engine::mainCamera() != currentMainCamera) AimAll();
}

void CameraChangeDetector::AimAll() {
    currentMainCamera = engine::mainCamera();
    if (uiCanvas) uiCanvas->camera = currentMainCamera;
    for (const Ref<LookAtCamera>& thing : engine::scene().findAll<LookAtCamera>()) thing->UpdateRotate();
    for (const Ref<IWorldPanel>& panel : engine::scene().findAll<IWorldPanel>(true))
        panel->SetUpCameraForCanvas(currentMainCamera);
}

void CameraFixedWidth::describe(engine::Fields<CameraFixedWidth>& f) {
    f.field<&CameraFixedWidth::_screenWidth>("_screenWidth");
    f.field<&CameraFixedWidth::_camera>("_camera");
}

void CameraFixedWidth::onStart() {
    const engine::Screen& screen = engine::screen();
    // The orthographic size is half the visible height. For 10 units on a 1080 by 1920 screen it
    // is 10 * 1920 / 2160, about 8.89.
    _camera->orthographicSize = _screenWidth * float(screen.height()) / float(2 * screen.width());
}

}  // namespace Runtime
