#pragma once
#include "app/ui/CommonButton.h"

namespace Runtime {

/// The first picture of the game, and the panels that ask for a newer version.
class SplashScreen : public engine::Component {
public:
    void SetUp();
    void Initialize(bool isSoftUpdate, bool isForcedUpdate);  ///< once the versions are known
    void GoToStore();
    void DeInitialize() {}

    FIELDS(SplashScreen, _loadingPart, _forceUpdateGo, _softUpdateGo, _softUpdateButton, _softCancelButton,
           _forceUpdateButton)

private:
    engine::Ref<engine::Object> _loadingPart;
    engine::Ref<engine::Object> _forceUpdateGo;
    engine::Ref<engine::Object> _softUpdateGo;
    engine::Ref<CommonButton> _softUpdateButton;
    engine::Ref<CommonButton> _softCancelButton;
    engine::Ref<CommonButton> _forceUpdateButton;
};

}  // namespace Runtime
