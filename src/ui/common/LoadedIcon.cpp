#include "ui/common/LoadedIcon.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"

namespace Runtime {
namespace {

engine::Task<> Load(engine::Ref<engine::Image> image, std::string address, std::shared_ptr<std::string> wanted,
                    engine::Token token) {
    const engine::Ref<engine::Sprite> sprite = co_await Get<AssetLoader>().LoadSprite(address, token);
    if (image && *wanted == address) image->setSprite(sprite);
}

}  // namespace

void LoadedIcon::Show(const engine::Ref<engine::Image>& image, const std::string& address, engine::Token token) {
    *_wanted = address;
    run(Load(image, address, _wanted, std::move(token)));
}

}  // namespace Runtime
