/*
 * Turns the clicks that Clickable lets through into the event `onClick`.
 */
#pragma once
#include "engine/base/Event.h"
#include "engine/controls/Clickable.h"

namespace engine {

class Button : public Clickable {
public:
    Event<> onClick;

    FIELDS_AND_BASE(Button, Clickable, onClick)

protected:
    void clicked() override { onClick(); }
};

}  // namespace engine
