/*
 * Turns a rarity into theme colours and applies them to gradients and shadows. Every rarity colour
 * passes through Shade, which builds the theme name and returns text; the Colour getters parse
 * that text again. The SetUp methods combine a first and a second colour into a gradient. For a
 * GradientEffect this takes two steps, the second one a frame later.
 */
#include "ui/common/RarityTypeExtensions.h"

#include "core/util/StringExtensions.h"
#include "engine/graphics/Effects.h"
#include "engine/reflect/MathTypes.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

using engine::Ref;

namespace {

/// As "#RRGGBB", from the theme. A rarity without colours of its own is common.
std::string Shade(RarityType rarity, std::string_view shade) {
    // Relies on the order of the enum: a rarity added outside Rare to Green gets the common
    // colours until this range is widened.
    const bool hasOwn = rarity >= RarityType::Rare && rarity <= RarityType::Green;
    std::string name(engine::enumName(hasOwn ? rarity : RarityType::Common));
    // Rare with "-light" becomes "rare-rarity-light". The theme needs an entry for each suffix
    // used below.
    name = StringExtensions::KebabCase(name) + "-rarity" + std::string(shade);
    // Seven characters are the "#" and six digits, so any alpha after them is cut off.
    return engine::toText(StringExtensions::GetColor(name)).substr(0, 7);
}

engine::Gradient Between(const engine::Colour& first, const engine::Colour& second) {
    // The first list holds the colours at positions 0 and 1; the second keeps alpha at 1 from end
    // to end.
    return {{{first, 0}, {second, 1}}, {{1, 0}, {1, 1}}};
}

engine::Gradient GradientOf(RarityType rarity) {
    return Between(RarityTypeExtensions::GetGradientFirstColor(rarity),
                   RarityTypeExtensions::GetGradientSecondColor(rarity));
}

}  // namespace

std::string RarityTypeExtensions::GetRarityColorString(RarityType rarityType) { return Shade(rarityType, ""); }

std::string RarityTypeExtensions::GetRarityLightColorString(RarityType rarityType) {
    return Shade(rarityType, "-light");
}

std::string RarityTypeExtensions::GetRarityGradientFirstColorString(RarityType rarityType) {
    return Shade(rarityType, "-first-gradient");
}

std::string RarityTypeExtensions::GetRarityGradientSecondColorString(RarityType rarityType) {
    return Shade(rarityType, "-second-gradient");
}

std::string RarityTypeExtensions::GetRarityGradientInsetColorString(RarityType rarityType) {
    return Shade(rarityType, "-inset");
}

std::string RarityTypeExtensions::GetRaritySuperLightColorString(RarityType rarityType) {
    return Shade(rarityType, "-super-light");
}

std::string RarityTypeExtensions::GetRarityHeavyLightColorString(RarityType rarityType) {
    return Shade(rarityType, "-heavy-light");
}

std::string RarityTypeExtensions::GetRarityDarkColorString(RarityType rarityType) { return Shade(rarityType, "-dark"); }

std::string RarityTypeExtensions::GetRarityNormalColorString(RarityType rarityType) {
    return Shade(rarityType, "-normal");
}

engine::Colour RarityTypeExtensions::GetColor(std::string_view colorString) {
    return StringExtensions::GetColor(colorString);
}

void RarityTypeExtensions::SetUpRarityImage(const Ref<engine::GradientEffect>& effect, RarityType rarityType) {
    // Batching stays off until the next frame, when MakeSureSetUpRarityImageWorkAsync turns it on
    // again. Setting the gradient alone would leave the effect unbatched.
    effect->setBatching(false);
    effect->setGradient(GradientOf(rarityType));
    run(MakeSureSetUpRarityImageWorkAsync(effect));
}

// Takes the handle by value because the coroutine outlives the call, while the caller's reference
// may not.
engine::Task<> RarityTypeExtensions::MakeSureSetUpRarityImageWorkAsync(Ref<engine::GradientEffect> effect) {
    // Waits on the effect's own token, so the wait is bound to the life of the effect it will
    // touch.
    co_await engine::nextFrame(effect->destroyToken());
    effect->setBatching(true);
    effect->refresh();
}

// A fill needs neither the batching switch nor the later refresh; the gradient is simply set.
void RarityTypeExtensions::SetUpRarityImage(const Ref<engine::GradientFill>& filter, RarityType rarityType) {
    filter->setGradient(GradientOf(rarityType));
}

void RarityTypeExtensions::SetUpImage(const Ref<engine::GradientFill>& filter, std::string_view firstColorString,
                                      std::string_view secondColorString) {
    filter->setGradient(Between(GetColor(firstColorString), GetColor(secondColorString)));
}

void RarityTypeExtensions::SetUpRarityFrames(const std::vector<Ref<engine::GradientEffect>>& effects,
                                             const std::vector<Ref<engine::DropShadow>>& shadows,
                                             RarityType rarityType) {
    // Starts a separate next-frame task for each effect, so a frame with three gradients has three
    // under way.
    for (const auto& effect : effects) SetUpRarityImage(effect, rarityType);
    for (const auto& shadow : shadows) shadow->setColour(GetGradientInsetColor(rarityType));
}

}  // namespace Runtime
