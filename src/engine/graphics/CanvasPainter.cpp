/*
 * Draws the game's canvases with one painter, in two passes: those below the screens that are
 * aimed at a given camera, then all that aren't below the screens. begin() comes before both.
 */
#include "engine/graphics/CanvasPainter.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/gl/Target.h"
#include "engine/ui/Canvases.h"

namespace engine {

void CanvasPainter::begin() {
    the<Canvases>().inDrawingOrder();  // paints what is new, so that its letters are there
    painter_.begin();
}

void CanvasPainter::drawWorld(const Camera& camera) {
    setCulling(false);
    // A canvas below the screens that is aimed at no camera is drawn in neither pass.
    for (const Canvas* canvas : the<Canvases>().inDrawingOrder())
        if (canvas->belowScreens() && canvas->aimedAt() == &camera)
            painter_.draw(canvas->picture(), camera.viewProjection() * canvas->matrix(), canvas->pictureVersion());
}

void CanvasPainter::drawScreen() {
    setCulling(false);
    painter_.beginLayers();
    for (const Canvas* canvas : the<Canvases>().inDrawingOrder()) {
        if (canvas->belowScreens()) continue;
        const Ref<Camera> camera = canvas->aimedAt();
        // Without a camera one unit is one pixel, counted from the lower left corner.
        const mat4 view = camera ? camera->viewProjection()
                                 : glm::ortho(0.f, float(screen().width()), 0.f, float(screen().height()), -1.f, 1.f);
        painter_.draw(canvas->picture(), view * canvas->matrix(), canvas->pictureVersion());
    }
}

}  // namespace engine
