/*
 * Gives interface tests a running core, a screen canvas and helpers that put rectangles and
 * painted boxes on it. Members are built in the written order, so core and interface exist before
 * root makes its canvas. The helpers canvas and rect fill an object before it joins the scene,
 * while box adds its graphic afterwards. hitAt joins the names of a raycast with spaces, in the
 * order they were hit, and gives an empty string for no hit.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/frame/Core.h"
#include "engine/ui/Interface.h"
#include "engine/ui/LayoutGroups.h"

namespace engine {

/// A graphic that paints one plain box.
struct Plain : Graphic {
    Plain() { hit = true; }
    void paint(DrawList& list) override {
        ++paints;
        Quad quad;
        quad.low = rect().low();
        quad.high = rect().high();
        quad.top = quad.bottom = packColour(colour());
        list.add(quad);
    }
    float preferredSize(Axis axis, float) const override { return axis == Axis::Horizontal ? wishWidth : wishHeight; }

    // Writing these plain floats notifies nobody, so once a frame has run, a test follows the
    // change with repaint(true).
    float wishWidth = 0, wishHeight = 0;
    int paints = 0;
    FIELDS_AND_BASE(Plain, Graphic)
};

/// A screen canvas of 1080 x 1920 pixels, and short ways to fill it.
struct InterfaceTest : testing::Test {
    Core core;
    Interface interface;
    Ref<Object> root = canvas("canvas");

    Ref<Object> canvas(const char* name, Object* parent = nullptr) {
        Ref<Object> object = scene().create(name);
        object->add<Rect>();
        object->add<Canvas>();
        object->add<RayReceiver>();
        scene().add(*object, parent);
        return object;
    }
    Ref<Rect> rect(const char* name, Object& parent, vec2 size = vec2(100), vec2 position = vec2(0)) {
        Ref<Object> object = scene().create(name);
        Ref<Rect> rect = object->add<Rect>();
        rect->sizeDiff = size;
        rect->anchoredPos = position;
        scene().add(*object, &parent);
        return rect;
    }
    Ref<Plain> box(const char* name, Object& parent, vec2 size = vec2(100), vec2 position = vec2(0)) {
        return rect(name, parent, size, position)->object().add<Plain>();
    }
    std::string hitAt(vec2 point) {
        std::string names;
        for (const Ref<Object>& object : interface.canvases->raycastAll(point))
            names += (names.empty() ? "" : " ") + object->name();
        return names;
    }
};

}  // namespace engine
