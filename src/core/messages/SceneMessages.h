#pragma once
#include "core/types/Features.h"
#include "engine/base/Ref.h"

namespace engine {
class Camera;
}

namespace Runtime {

/// Switch the visible scene group or home panel to ToGameSceneType.
struct GameSceneChangedMessage {
    GameSceneType ToGameSceneType{};
    bool PlayAnimation = false;
};

/// Switch the event-offer home panel.
struct EventOfferGameSceneChangedMessage {
    GameSceneType ToGameSceneType{};
    bool PlayAnimation = false;
};

/// Add a camera to the camera stack.
struct AddCameraToStackMessage {
    engine::Ref<engine::Camera> Camera;
};

/// Remove a camera from the stack.
struct RemoveCameraToStackMessage {
    engine::Ref<engine::Camera> Camera;
};

/// Zoom the camera by Offset.
struct ZoomCameraMessage {
    float Offset = 0;
};

/// Return the camera to its normal size.
struct CameraBackToTheCorrectSizeMessage {};

/// The camera is set up.
struct FinishedCameraSetupMessage {};

/// The device back key was pressed.
struct BackKeyMessage {};

}  // namespace Runtime
