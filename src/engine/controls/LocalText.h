#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// Fills the text beside it with the words of a key, in the selected language. Once code has written something else
/// there, it leaves it alone.
class LocalText : public Component {
public:
    std::string key;

    FIELDS(LocalText, key)

    void onEnable() override;
    void onDisable() override;

private:
    void show();

    std::string shown_;
    int listener_ = 0;
};

}  // namespace engine
