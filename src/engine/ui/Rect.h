#pragma once
#include <array>

#include "engine/scene/Object.h"
#include "engine/ui/Words.h"

namespace engine {

class Canvas;
class CanvasGroup;
class ClipRect;
class Fitter;
class Graphic;
class LayoutElement;
class LayoutGroup;

enum class Axis : uint8_t { Horizontal, Vertical };

/// The rectangle of an interface object. One unit is one pixel of the 1080-wide screen; y grows upwards. It places
/// its object: the object's local position is the pivot's point, seen from the parent's pivot.
///
/// Template files place a rectangle with a few words:
///     width="300" height="80"    its size; layout groups take it as the wished size
///     anchor="top right"         the corner, edge or centre of the parent to which it sticks with its own
///     x="-20" y="-20"            the distance from there
///     stretch="all"              over the whole parent; "width" or "height" leave the other axis as above
///     margin="10"                distance to the edges where it stretches: all / sides, top and bottom ("20 10") /
///                                left, top, right, bottom
/// or by the exact fields (anchorMin, pivot, ...), which the words overrule.
class Rect : public Component, public Placer {
public:
    // Anchors and pivot are fractions of the parent and of itself. Read freely, change by the setters.
    vec2 anchorMin{0.5f};
    vec2 anchorMax{0.5f};
    vec2 pivot{0.5f};
    vec2 anchoredPos{0};  ///< the pivot, relative to the anchor point
    vec2 sizeDiff{100};   ///< the size minus the anchors' span

    /// Setters take effect at once, for everything anchored below too. What layout groups arrange settles before the
    /// same frame is drawn.
    void setAnchors(vec2 min, vec2 max);
    void setPivot(vec2 value);
    void setAnchoredPos(vec2 position);
    void setAnchoredPos(const vec3& position);
    vec3 anchoredPos3D() const { return {anchoredPos, object().localPosition().z}; }
    void setSizeDiff(vec2 difference);
    void setSize(Axis axis, float pixels);  ///< with the anchors as they are
    void setSize(vec2 pixels);
    vec2 lowerLeftOffset() const;
    vec2 upperRightOffset() const;
    void setLowerLeftOffset(vec2 offset);
    void setUpperRightOffset(vec2 offset);

    /// The rectangle around the pivot; where a layout group arranges it, as it settled last.
    vec2 size() const {
        if (!ready_) const_cast<Rect*>(this)->prepare();
        return size_;
    }
    vec2 low() const { return -pivot * size(); }
    vec2 high() const { return (vec2(1) - pivot) * size(); }
    float width() const { return size().x; }
    float height() const { return size().y; }
    /// Lower left, upper left, upper right, lower right.
    std::array<vec3, 4> worldCorners() const;

    Rect* parentRect() const;
    static Rect* of(const Object& object) { return static_cast<Rect*>(object.placer()); }  ///< quicker than get<Rect>()
    Canvas* canvas() const;  ///< the one that draws it, or none

    /// Hidden: active and laid out, but neither drawn nor hit, with everything below.
    void setHidden(bool hidden);
    bool hidden() const { return hidden_; }

    /// Draws it and everything below smaller or bigger around its middle. Nothing else changes: no layout, no place.
    void setDrawnScale(float scale);
    float drawnScale() const { return drawnScale_; }

    static void describe(Fields<Rect>& f);
    void onCreate() override { prepare(); }
    void onEnable() override;

private:
    friend class Canvas;
    friend class CanvasGroup;
    friend class Canvases;
    friend class Graphic;
    friend class Layout;

    /// Its neighbours on the object, found again after components changed.
    struct Parts {
        Graphic* graphic = nullptr;
        LayoutGroup* group = nullptr;
        LayoutElement* element = nullptr;
        Fitter* fitter = nullptr;
        Canvas* canvas = nullptr;
        CanvasGroup* fade = nullptr;
        ClipRect* clip = nullptr;
        bool listeners = false;
    };
    /// How much room it wants along an axis.
    struct Wish {
        float least = 0, preferred = 0, flexible = 0;
        bool old = true;
    };
    void onPlacedByCode() override;
    void onChildrenChanged() override;
    void onComponentsChanged() override;

    void prepare();
    void readWords();
    void fit();
    void place();
    void resized(vec2 before);
    vec2 spanIn(const Rect* parent) const;
    vec2 anchorPoint() const;
    void moved();
    void pictureOld();
    void tellListeners();
    const Parts& parts() {
        if (partsOld_ || !exists()) findParts();
        return parts_;
    }
    void findParts();

    static constexpr float Unset = -1e30f;

    // The short words of a template file.
    float x_ = Unset, y_ = Unset, width_ = Unset, height_ = Unset;
    Corner anchor_;
    Stretch stretch_ = Stretch::none;
    Edges margin_;

    const Rect* placedIn_ = nullptr;
    Parts parts_;
    Wish wishes_[2];
    vec2 size_{0};
    float drawnScale_ = 1;
    vec2 given_{-1};  // the size that the file or code asked for, not a layout group
    bool ready_ = false;
    bool partsOld_ = true;
    bool hidden_ = false;
    bool arrangementOld_ = true;
    bool queued_ = false;
};

/// Components that want to know when their rectangle changed its size or moved.
class RectListener {
public:
    virtual ~RectListener() = default;
    virtual void onRectChanged() = 0;
};

}  // namespace engine
