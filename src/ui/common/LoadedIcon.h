#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Image.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

/// Shows pictures in an image as they are loaded. When several are on their way the one asked for last stays.
class LoadedIcon {
public:
    void Show(const engine::Ref<engine::Image>& image, const std::string& address, engine::Token token);
    /// For cells that are used again: the images are empty until the picture is there, and stay so without an address.
    void Replace(std::vector<engine::Ref<engine::Image>> images, const std::string& address, engine::Token token);

private:
    std::shared_ptr<std::string> _wanted = std::make_shared<std::string>();
};

}  // namespace Runtime
