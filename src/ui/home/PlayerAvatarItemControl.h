#pragma once
#include <functional>
#include <vector>

#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

/// The player's face and looting level. It opens the profile.
class PlayerAvatarItemControl : public engine::Component {
public:
    /// A tap runs `clickAction` first; with `overrideClick` it does nothing else.
    void Initialize(std::function<void()> clickAction = {}, bool overrideClick = false);
    void DeInitialize() { _subscriptions.dispose(); }

    void onEnable() override { ShowFollowers(true); }
    void onDisable() override { ShowFollowers(false); }
    void onDestroy() override { DeInitialize(); }

    static void describe(engine::Fields<PlayerAvatarItemControl>& f);

private:
    void CheckAndSetVisible();
    void UpdateUI();
    void LoadCharacterIcon();
    void ShowFollowers(bool isShown);

    engine::Ref<engine::Image> _characterIcon;
    engine::Ref<engine::Button> _characterButton;
    engine::Ref<engine::Text> _currentLevelText;
    engine::Ref<engine::Object> _visual;
    std::vector<engine::Ref<engine::Object>> _followDisables;  ///< come and go with the avatar
    bool _shouldNotHide = false;
    bool _isHomeAvatar = false;  ///< the top row decides whether it shows
    LoadedIcon _icon;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
