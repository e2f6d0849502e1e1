#pragma once
#include <functional>

#include "app/ui/CommonButton.h"
#include "app/ui/WindowLife.h"
#include "engine/scene/Object.h"
#include "ui/common/ItemFace.h"

namespace Runtime {

/// Base of a frame that shows what is worn in one place, or that nothing is. Its markup is built on `worn-slot`.
class WornSlot : public BaseWidget {
public:
    FIELDS(WornSlot, _face, _clickButton, _emptyButton)

protected:
    /// Both looks lead to the list of what fits here; the filled one also tells about what is worn.
    void Begin(std::function<void()> openSheet) {
        BeginLife();
        UIExtensions::SetClickListener(_emptyButton, openSheet);
        UIExtensions::SetClickListener(_clickButton, [this, openSheet] {
            openSheet();
            OpenInfo();
        });
    }
    void ShowFilled(bool isFilled) {
        _clickButton->object().setActive(isFilled);
        _emptyButton->object().setActive(!isFilled);
    }
    virtual void OpenInfo() = 0;

    engine::Ref<ItemFace> _face;
    engine::Ref<engine::Button> _clickButton, _emptyButton;
};

}  // namespace Runtime
