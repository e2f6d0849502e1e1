#pragma once
#include <string>

#include "engine/scene/Object.h"
#include "engine/ui/Rect.h"

namespace engine {
class Animator;
class Line;
}  // namespace engine

namespace Runtime {

struct TransformExtensions {
    /// Shows an effect from the pool, after some seconds.
    static void SpawnEffect(engine::vec3 position, std::string effectName, float delay = 0, engine::Token token = {});
    static void SetActive(const std::vector<engine::Ref<engine::Object>>& objects, bool isActive);
    static uint32_t GetLayerMaskByName(const std::string& name);
    /// How far up the target stands in a list: 0 to 1, for scrolling to it.
    static float CalculateNormalizedPosition(const engine::Rect& content, const engine::Rect& target);
    /// Puts a thing of the world in front of the cameras of windows, or back among the others.
    static void SetUpVisual(engine::Object& go, bool isUI);
    static void FitUIParent(engine::Rect& transform);
    static void SetRectTransformOverScreenInOverlayCameraMode(engine::Rect& rectTransform);
    static void SetAnchorZero(engine::Object& trans, engine::Object& parent);
    /// Depth first; an object's own children come before theirs. Empty when there is none.
    static engine::Ref<engine::Object> TryFindChildGameObjectWithName(const engine::Object& self,
                                                                      std::string_view name);
    /// Moves a panel of the world sideways until the main camera sees all of it. True: it stands on the right half.
    static bool FitThePanelInsideTheCameraView(engine::Rect& self, float offSetToTheScreenViewEdge,
                                               float comparedOffet);
    static void SetAnimation(engine::Animator& animator, const std::string& anim, float speed = 1);
    template <class T>
    static engine::Ref<T> TryGetComponentInParentAndSelf(const engine::Object& self) {
        return self.findAbove<T>();
    }
};

/// Keeps a line as wide as its parent's size asks for.
class ScaleLineRenderer : public engine::Component {
public:
    void onUpdate() override;

    static void describe(engine::Fields<ScaleLineRenderer>& f);

private:
    float _originalWidth = 1;
    engine::Ref<engine::Object> _parent;
    engine::Ref<engine::Line> _lineRenderer;
};

}  // namespace Runtime
