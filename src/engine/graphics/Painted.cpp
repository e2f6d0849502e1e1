/*
 * Has a graphic draw its quads, passes them to the object's enabled effects, and sets the clip
 * last, so that quads added by effects get it too.
 */
#include "engine/graphics/Painted.h"

#include "engine/graphics/Effects.h"

namespace engine {

void Painted::paint(DrawList& list) {
    const size_t first = list.quads().size();
    draw(list.quads());
    for (const auto& component : object().components())
        if (const auto* effect = dynamic_cast<const Effect*>(component.raw()); effect && effect->enabled())
            effect->apply(list.quads(), first);
    for (size_t i = first; i < list.quads().size(); ++i) list.quads()[i].clip = list.clip();
}

}  // namespace engine
