#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

class Camera;

ENUM(CanvasMode, uint8_t, CameraAimed, Overlay, World)

/// Draws the graphics below it. A canvas that stands in no other one is a root: it fills the screen, in front of the
/// camera it is aimed at, or lies in the world. One below another canvas is drawn together with it, unless
/// `sortingOverride` gives it a place of its own in the drawing order.
///
/// All fields may be written at any time and count from the next drawing or touch on.
class Canvas : public Component {
public:
    CanvasMode mode = CanvasMode::CameraAimed;
    Ref<Camera> camera;  ///< none: the main camera
    bool sortingOverride = false;
    std::string sortingLayer = "Default";  ///< from bottom to top: Default, UI, Tutorials, Overlay
    int32_t sortingOrder = 0;
    bool pixelPerfect = false;
    bool extraChannels = false;  ///< stored only, like the next one
    bool gammaColours = false;

    // For the renderer, who gets the canvases from Canvases::inDrawingOrder().
    const DrawList& picture() const { return picture_; }
    uint32_t pictureVersion() const { return pictureVersion_; }           ///< grows with every change of the picture
    const mat4& matrix() const { return root_->object().worldMatrix(); }  ///< from the picture's pixels to the world
    Canvas& root() const { return *root_; }
    bool inWorld() const { return root_->mode == CanvasMode::World; }
    bool belowScreens() const { return inWorld() && sortingLayer == "Default"; }  ///< else it is drawn among them
    /// None when there is no camera at all: the world is then the screen's pixels.
    Ref<Camera> aimedAt() const;

    static void describe(Fields<Canvas>& f);

    void onEnable() override;
    void onDisable() override;

private:
    friend class Canvases;
    friend class Graphic;
    friend class Rect;

    /// What a widget inherits from those above it.
    struct Inherited {
        Place2D place;
        float alpha = 1;
        bool hit = true;  // false where a group lets touches through
        friend bool operator==(const Inherited&, const Inherited&) = default;
    };
    struct Entry {
        Graphic* graphic;
        Rect* rect;
        Inherited from;
        uint16_t clip;
        bool receives;  // stands on a canvas that takes touches
        bool drawn;
        uint32_t first, count;  // its quads in the picture
    };
    struct Inner {
        Canvas* canvas;
        bool apart;  // had its own place in the order when this canvas was collected
    };

    Canvas* above() const;  // the one that draws its surroundings
    void followCamera();
    void refresh(Canvas& root);
    void rebuild();
    bool paintChanged();  // false when the picture must be rebuilt
    bool paintAgain(Graphic& graphic);
    void collect(Rect& rect, Inherited from, bool receives);
    void startFrom(const Inherited& start);
    void collectBelow(const Object& object, const Inherited& from, bool receives);
    void append(Graphic& graphic, Rect& rect, const Inherited& from, bool receives);
    bool seenThroughClip(const Rect& rect, const Place2D& place) const;
    void hitsAt(vec2 point, std::vector<Ref<Object>>& hits) const;
    DrawList::Clip seenPlace(const Entry& entry) const;
    vec2 pointOn(vec2 screenPoint) const;

    Canvas* root_ = this;
    Inherited start_;
    std::vector<Inner> inner_;
    std::vector<Entry> entries_;
    std::vector<Graphic*> changed_;
    DrawList picture_;
    uint32_t pictureVersion_ = 0;
    bool old_ = true;
    bool hasPlainObjects_ = false;  // their moves are told to nobody
};

/// Makes the graphics of its canvas tappable.
class RayReceiver : public Component {
public:
    FIELDS(RayReceiver)
};

/// Fades and switches everything below it.
class CanvasGroup : public Component, public Fadeable {
public:
    bool interactable = true;  ///< off: every control below is off, whatever its own flag says
    bool blocksRays = true;    ///< off: touches pass through everything below

    void setAlpha(float value) override;
    float opacity() const override { return alpha_; }  ///< multiplies down the tree; 0 alone does not stop touches
    void setInteractable(bool value) { interactable = value; }
    void setBlocksRays(bool value);

    static void describe(Fields<CanvasGroup>& f);

private:
    float alpha_ = 1;
};

/// Shows and lets touch what is below it only inside its rectangle.
class ClipRect : public Component {
public:
    FIELDS(ClipRect)
};

/// The point of a rectangle's plane that its camera shows at a pixel of the screen, in the rectangle's own pixels.
bool localPoint(const Rect& rect, vec2 screenPoint, vec2& local);

/// False below a canvas group that is not interactable.
bool groupsAllowInput(const Object& object);

}  // namespace engine
