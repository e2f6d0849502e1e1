#pragma once
#include "core/types/Resources.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class DropShadow;
class GradientEffect;
class Text;
}  // namespace engine

namespace Runtime {

/// The behaviour of `<item-face/>`: a thing's picture in the frame of its rarity, with its stars and its level.
class ItemFace : public engine::Component {
public:
    void Show(const std::string& iconAddress, RarityType rarity, int stars = 0, const std::string& level = {});

    static void describe(engine::Fields<ItemFace>& f);

private:
    engine::Ref<engine::Image> _faceIcon;
    std::vector<engine::Ref<engine::Object>> _faceStars;
    engine::Ref<engine::Text> _levelText;
    engine::Ref<engine::GradientEffect> _gradient;
    engine::Ref<engine::DropShadow> _shadow;
    LoadedIcon _icon;
};

}  // namespace Runtime
