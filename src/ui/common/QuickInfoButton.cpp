#include "app/ui/WindowData.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/tracking/FirebaseManager.h"
#include "core/types/Products.h"
#include "core/types/Tracking.h"
#include "core/util/UIExtensions.h"

namespace Runtime {

/// Opens the window that its template names, such as the one that explains a pack.
struct QuickInfoButton : engine::Component {
    engine::Ref<engine::Button> _clickButton;
    FirebaseSourceUI _sourceUI = FirebaseSourceUI::None;  ///< if set, being seen counts as a visit of the pack
    IAPProductId _iapProductId = IAPProductId::None;
    std::string _modalPath;

    void onEnable() override {
        if (_sourceUI != FirebaseSourceUI::None)
            Get<FirebaseManager>().LogVisitPackScreen(std::string(engine::enumName(_sourceUI)),
                                                      std::string(engine::enumName(_iapProductId)));
        UIExtensions::SetClickListener(_clickButton, [this] {
            WorldMessenger::Publish(UIScope{}, ShowModalMessage(_modalPath, engine::make<EmptyModalData>()));
        });
    }

    FIELDS(QuickInfoButton, _clickButton, _sourceUI, _iapProductId, _modalPath)
};
COMPONENT(QuickInfoButton);

}  // namespace Runtime
