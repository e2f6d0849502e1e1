#pragma once
#include <memory>
#include <string>

#include "engine/graphics/Image.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

/// Shows pictures in an image as they are loaded. When several are on their way the one asked for last stays.
class LoadedIcon {
public:
    void Show(const engine::Ref<engine::Image>& image, const std::string& address, engine::Token token);

private:
    std::shared_ptr<std::string> _wanted = std::make_shared<std::string>();
};

}  // namespace Runtime
