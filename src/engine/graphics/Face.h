#pragma once
#include "engine/letters/Fonts.h"
#include "engine/sprites/Sprites.h"

namespace engine {

/// All that gives the interface its look, from the files of the assets folder. Drawing needs a window, this doesn't.
struct Face {
    explicit Face(const std::filesystem::path& assets)
        : theme(assets / "theme" / "theme.txt"), sprites(assets / "sprites") {}

    Installed<Theme> theme;
    Installed<Atlas> atlas;
    Installed<Fonts> fonts;
    Installed<Sprites> sprites;
};

/// The atlas keeps every letter and picture that was ever shown. Once these fill some pages, it begins anew with those
/// that are seen now. That may take a tenth of a second, so call it while nothing moves.
void forgetUnseenPictures();

}  // namespace engine
