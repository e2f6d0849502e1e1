/*
 * Offers each shade of a rarity twice, as text for rich-text tags and as a Colour for graphics.
 * The Colour getters are built on the string getters, so both forms share one lookup and one
 * fallback. The SetUp methods apply these colours to effects, fills and shadows. Nothing is stored
 * here: all members are static and each call looks its colours up afresh.
 */
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/types/Resources.h"
#include "engine/base/Math.h"
#include "engine/task/Task.h"

namespace engine {
// Declared only, since the signatures below merely pass references to handles; whoever uses the
// members includes the effects header.
class DropShadow;
class GradientEffect;
class GradientFill;
}  // namespace engine

namespace Runtime {

/// The colours of the rarities, which the theme names. The strings fit into "<color=...>"; common things, and all
/// without a rarity, are grey.
struct RarityTypeExtensions {
    // The string getters differ only in the suffix of the theme name, and this one has none. A new
    // shade needs a string getter, a Colour getter and theme entries.
    static std::string GetRarityColorString(RarityType rarityType);
    static std::string GetRarityLightColorString(RarityType rarityType);
    static std::string GetRarityGradientFirstColorString(RarityType rarityType);
    static std::string GetRarityGradientSecondColorString(RarityType rarityType);
    static std::string GetRarityGradientInsetColorString(RarityType rarityType);
    static std::string GetRaritySuperLightColorString(RarityType rarityType);
    static std::string GetRarityHeavyLightColorString(RarityType rarityType);
    static std::string GetRarityDarkColorString(RarityType rarityType);
    static std::string GetRarityNormalColorString(RarityType rarityType);

    using Colour = engine::Colour;
    // The temporary string lives until the full expression ends, so passing it as a string_view is
    // sound. As the text carries no alpha, neither do these colours.
    static Colour GetRarityColor(RarityType r) { return GetColor(GetRarityColorString(r)); }
    static Colour GetRarityLightColor(RarityType r) { return GetColor(GetRarityLightColorString(r)); }
    static Colour GetGradientFirstColor(RarityType r) { return GetColor(GetRarityGradientFirstColorString(r)); }
    static Colour GetGradientSecondColor(RarityType r) { return GetColor(GetRarityGradientSecondColorString(r)); }
    static Colour GetGradientInsetColor(RarityType r) { return GetColor(GetRarityGradientInsetColorString(r)); }
    static Colour GetSuperLightColor(RarityType r) { return GetColor(GetRaritySuperLightColorString(r)); }
    static Colour GetHeavyLightColor(RarityType r) { return GetColor(GetRarityHeavyLightColorString(r)); }
    static Colour GetDarkColor(RarityType r) { return GetColor(GetRarityDarkColorString(r)); }
    static Colour GetNormalColor(RarityType r) { return GetColor(GetRarityNormalColorString(r)); }
    static Colour GetColor(std::string_view colorString);  ///< white when unreadable

    // Strictly above Legendary in enum order: Legendary itself gives false, and reordering the
    // enum changes the answer.
    static bool CanTycoonTierUp(RarityType rarityType) { return rarityType > RarityType::Legendary; }

    static void SetUpRarityImage(const engine::Ref<engine::GradientEffect>& effect, RarityType rarityType);
    static void SetUpRarityImage(const engine::Ref<engine::GradientFill>& filter, RarityType rarityType);
    // For gradients outside the rarities: either string may be anything GetColor reads, a theme
    // name as well as "#RRGGBB".
    static void SetUpImage(const engine::Ref<engine::GradientFill>& filter, std::string_view firstColorString,
                           std::string_view secondColorString);
    // The delayed half of SetUpRarityImage for effects, which starts it itself.
    static engine::Task<> MakeSureSetUpRarityImageWorkAsync(engine::Ref<engine::GradientEffect> effect);

    /// Colours whole frames, such as the widget `rarity-frame`: their gradients and the shadows inside their edges.
    static void SetUpRarityFrames(const std::vector<engine::Ref<engine::GradientEffect>>& effects,
                                  const std::vector<engine::Ref<engine::DropShadow>>& shadows, RarityType rarityType);
};

}  // namespace Runtime
