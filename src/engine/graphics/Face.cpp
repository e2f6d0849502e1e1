#include "engine/graphics/Face.h"

#include "engine/render/Billboard.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Graphic.h"

namespace engine {

void forgetUnseenPictures() {
    constexpr int FewPages = 3;
    constexpr float PictureTime = 0.1f;  // seconds; what takes longer appears bit by bit, as in a new window
    Sprites& sprites = the<Sprites>();
    if (!sprites.photographer || the<Atlas>().pageCount() <= FewPages) return;
    the<Atlas>() = Atlas();
    the<Fonts>().forgetLetters();
    sprites.forgetPictures();
    for (const Ref<Graphic>& graphic : scene().findAll<Graphic>(true)) graphic->repaint();
    for (const Ref<Billboard>& billboard : scene().findAll<Billboard>(true)) billboard->setSprite(billboard->sprite());
    the<Canvases>().inDrawingOrder();  // asks for the pictures that are seen
    sprites.takePictures(PictureTime);
}

}  // namespace engine
