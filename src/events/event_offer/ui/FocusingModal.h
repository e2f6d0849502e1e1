#pragma once
#include "app/ui/BaseModal.h"
#include "engine/controls/ScrollView.h"
#include "ui/common/ScrollToCard.h"

namespace Runtime {

/// Base of a window that scrolls to one of its cards once it has opened.
template <class T>
class FocusingModal : public BaseModal<T> {
public:
    engine::Ref<engine::ScrollView> _scrollRect;

    FIELDS_AND_BASE(FocusingModal, BaseModal<T>, _scrollRect)

protected:
    engine::Task<> Focus(engine::Ref<engine::Object> card, std::function<void()> onArrived = {}) {
        const engine::Token life = this->Life();
        if (std::exchange(_isFirstTime, false)) co_await engine::delay(0.3f, life);
        co_await ScrollToCardAndPunch(_scrollRect, card, life, onArrived);
    }

private:
    bool _isFirstTime = true;
};

}  // namespace Runtime
