#pragma once
#include "engine/gl/RenderTexture.h"
#include "engine/scene/LayerMask.h"

namespace engine {

struct Ray {
    vec3 origin;
    vec3 direction;  ///< of length 1

    vec3 at(float distance) const { return origin + direction * distance; }
};

/// Shows the scene without perspective, looking along its object's forward axis.
class Camera : public Component {
public:
    float orthographicSize = 5;  ///< half the visible height in world units
    float nearest = 0.1f;        ///< what lies closer isn't seen
    float farthest = 100;
    Colour background{0.56f, 0.82f, 0.92f, 1};
    LayerMask layers;
    bool isMain = false;        ///< the one that mainCamera() answers
    bool isOverlay = false;     ///< draws only on top of cameras that list it
    Ref<RenderTexture> target;  ///< drawn there instead of to the screen
    vec2 targetSize{512};

    void addOverlay(Camera& camera);
    void removeOverlay(const Camera& camera);
    std::vector<Ref<Camera>> overlays() const;  ///< those that exist and run, lowest first

    vec3 forward() const { return object().forward(); }
    vec3 right() const { return object().right(); }
    float aspect() const;  ///< width by height
    /// From the lower left corner: 0 to 1 or in pixels; z is the distance along the view.
    vec3 worldToViewport(const vec3& point) const;
    vec3 viewportToWorld(const vec3& point) const;
    vec3 worldToScreen(const vec3& point) const;
    vec3 screenToWorld(const vec3& point) const;
    Ray screenPointToRay(const vec2& point) const;
    mat4 viewProjection() const;

    FIELDS(Camera, orthographicSize, nearest, farthest, background, layers, isMain, isOverlay, target, targetSize,
           overlays_)

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;

private:
    vec2 pixels() const;

    std::vector<Ref<Camera>> overlays_;
};

/// The running camera marked as main; empty when there is none.
Ref<Camera> mainCamera();
/// Every running one, in the order they were switched on.
const std::vector<Camera*>& runningCameras();

}  // namespace engine
