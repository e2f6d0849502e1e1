/*
 * Loads sprites in the background and lets only the latest request draw. Each load shares the
 * wanted address with its LoadedIcon, so it can still compare safely after that object is gone.
 */
#include "ui/common/LoadedIcon.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"

namespace Runtime {
namespace {

engine::Task<> Load(std::vector<engine::Ref<engine::Image>> images, std::string address,
                    std::shared_ptr<std::string> wanted, engine::Token token) {
    const engine::Ref<engine::Sprite> sprite = co_await Get<AssetLoader>().LoadSprite(address, token);
    // Ask for A, then B: when A arrives late, the wanted address is B and A is dropped.
    if (*wanted != address) co_return;
    for (const auto& image : images)
        if (image) image->setSprite(sprite);
}

}  // namespace

void LoadedIcon::Show(const engine::Ref<engine::Image>& image, const std::string& address, engine::Token token) {
    *_wanted = address;
    run(Load({image}, address, _wanted, std::move(token)));
}

void LoadedIcon::Replace(std::vector<engine::Ref<engine::Image>> images, const std::string& address,
                         engine::Token token) {
    *_wanted = address;
    for (const auto& image : images) image->setSprite(nullptr);
    if (!address.empty()) run(Load(std::move(images), address, _wanted, std::move(token)));
}

}  // namespace Runtime
