#pragma once
#include "engine/graphics/Image.h"
#include "engine/task/Task.h"

namespace engine {
class Camera;
}

namespace Runtime {

/// Shows a rented model inside a window, lit and on a clear ground; a finger turns it. The widget is `model-preview`.
/// It works while its window is still hidden, and any number of them can be open.
class ModelPreview : public engine::RawImage {
public:
    float view = 2.2f;     ///< world units from its lower edge to its upper one
    float centre = 0.85f;  ///< the height of the model that is in the middle
    bool fits = false;     ///< chooses these two for each model
    float yaw = 165;       ///< 180 turns what looks along z to the player; what stands still shows its front at 0
    float pitch = 12;      ///< degrees from above

    /// Replaces what is shown. Answers nothing when a later call has overtaken it. The model goes back to the pool
    /// when `whileOpen` is cancelled: give the window's `Life()`.
    engine::Task<engine::Ref<engine::Object>> Show(std::string address, engine::Token whileOpen);
    void Clear();
    const engine::Ref<engine::Object>& Shown() const { return _model; }
    /// What the model stands on, while there is one. Other rented things may be hung here; they are returned with it.
    const engine::Ref<engine::Object>& Turntable() const { return _turntable; }

    void paint(engine::DrawList& list) override;
    void onEnable() override;
    void onDisable() override;
    void onDestroy() override;

    FIELDS_AND_BASE(ModelPreview, RawImage, view, centre, fits, yaw, pitch)

private:
    void SetUpStage();
    void RemoveStage();
    void ReturnModels();
    void Aim();
    engine::Task<> ClearAfter(engine::Token whileOpen, uint32_t request);

    engine::Ref<engine::Object> _stage, _turntable, _model;
    engine::Ref<engine::Camera> _camera;
    engine::vec2 _seen{0, 1};  // the least width and height, in world units
    uint32_t _request = 0;
};

}  // namespace Runtime
