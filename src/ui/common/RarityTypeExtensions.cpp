#include "ui/common/RarityTypeExtensions.h"

#include <array>

#include "core/util/StringExtensions.h"
#include "engine/graphics/Effects.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

using engine::Ref;

namespace {

/// Of: rare, epic, legendary, ultimate, mythic, green, all others.
std::string Pick(RarityType rarity, const std::array<const char*, 7>& shades) {
    const bool hasOwn = rarity >= RarityType::Rare && rarity <= RarityType::Green;
    return hasOwn ? shades[size_t(rarity) - size_t(RarityType::Rare)] : shades.back();
}

engine::Gradient Between(const engine::Colour& first, const engine::Colour& second) {
    return {{{first, 0}, {second, 1}}, {{1, 0}, {1, 1}}};
}

engine::Gradient GradientOf(RarityType rarity) {
    return Between(RarityTypeExtensions::GetGradientFirstColor(rarity),
                   RarityTypeExtensions::GetGradientSecondColor(rarity));
}

}  // namespace

std::string RarityTypeExtensions::GetRarityColorString(RarityType rarityType) {
    return Pick(rarityType, {"#2D89E1", "#AD59F9", "#DEAA45", "#E24242", "#5A13BA", "#78A72F", "#9A9285"});
}

std::string RarityTypeExtensions::GetRarityLightColorString(RarityType rarityType) {
    return Pick(rarityType, {"#4EC2E7", "#DA85F8", "#EFBC59", "#F3836A", "#EA6060", "#78A72F", "#B8B7AF"});
}

std::string RarityTypeExtensions::GetRarityGradientFirstColorString(RarityType rarityType) {
    return Pick(rarityType, {"#4EC2E7", "#DA85F8", "#F3CB62", "#FF9078", "#7117EA", "#7AA734", "#B8B7AF"});
}

std::string RarityTypeExtensions::GetRarityGradientSecondColorString(RarityType rarityType) {
    return Pick(rarityType, {"#2D89E1", "#AD59F9", "#DEAA45", "#E24242", "#EA6060", "#96C226", "#9A9285"});
}

std::string RarityTypeExtensions::GetRarityGradientInsetColorString(RarityType rarityType) {
    return Pick(rarityType, {"#1869B7", "#8D3BD8", "#D09439", "#CD2E2E", "#5A13BA", "#6A9A1E", "#796E5E"});
}

std::string RarityTypeExtensions::GetRaritySuperLightColorString(RarityType rarityType) {
    return Pick(rarityType, {"#B3E2EE", "#E9BAFF", "#FBE366", "#F3836A", "#5A13BA", "#78A72F", "#B8B7AF"});
}

std::string RarityTypeExtensions::GetRarityHeavyLightColorString(RarityType rarityType) {
    return Pick(rarityType, {"#82DCF8", "#DFA0FD", "#F2B71D", "#F3836A", "#5A13BA", "#78A72F", "#B8B7AF"});
}

std::string RarityTypeExtensions::GetRarityDarkColorString(RarityType rarityType) {
    return Pick(rarityType, {"#2C74D1", "#7A54CB", "#DB782F", "#E24242", "#5A13BA", "#78A72F", "#9A9285"});
}

std::string RarityTypeExtensions::GetRarityNormalColorString(RarityType rarityType) {
    return Pick(rarityType, {"#3F81E3", "#9754CB", "#C86025", "#E24242", "#5A13BA", "#78A72F", "#9A9285"});
}

engine::Colour RarityTypeExtensions::GetColor(std::string_view colorString) {
    return StringExtensions::GetColor(colorString);
}

void RarityTypeExtensions::SetUpRarityImage(const Ref<engine::GradientEffect>& effect, RarityType rarityType) {
    effect->setBatching(false);
    effect->setGradient(GradientOf(rarityType));
    run(MakeSureSetUpRarityImageWorkAsync(effect));
}

engine::Task<> RarityTypeExtensions::MakeSureSetUpRarityImageWorkAsync(Ref<engine::GradientEffect> effect) {
    co_await engine::nextFrame(effect->destroyToken());
    effect->setBatching(true);
    effect->refresh();
}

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
    for (const auto& effect : effects) SetUpRarityImage(effect, rarityType);
    for (const auto& shadow : shadows) shadow->setColour(GetGradientInsetColor(rarityType));
}

}  // namespace Runtime
