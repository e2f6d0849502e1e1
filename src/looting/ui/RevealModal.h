#pragma once
#include "looting/ui/LootingWindow.h"

namespace Runtime {

/// Base of the windows that show items one by one. A first tap brings the rest at once, the next one closes.
template <class T>
struct RevealModal : BaseModal<T> {
    Ref<ControlContainer> _container;
    Ref<Button> _okeyButton, _closeButton;

    std::vector<Ref<engine::Shared>> _items;  ///< the data of their cells; filled after Prepare
    const char* _controlId = "";
    bool _ignoredAnimation = false;

    void Prepare(const char* controlId) {
        _controlId = controlId;
        _items.clear();
        _ignoredAnimation = false;
        _okeyButton->object().setActive(false);
        _closeButton->object().setActive(false);
        CloseOnTap(_okeyButton, *this);
        UIExtensions::SetClickListener(_closeButton, [this] {
            if (std::exchange(_ignoredAnimation, true)) this->CloseOnceOpen();
        });
    }

    void DidPushEnter(Args args) override {
        BaseModal<T>::DidPushEnter(args);
        engine::run(UpdateCloseAsync());
        engine::run(Reveal());
    }

    Task<> UpdateCloseAsync() {
        co_await engine::delay(0.5f, this->Life());
        _closeButton->object().setActive(true);
    }

    Task<> Reveal() {
        co_await this->StopOnClose();
        for (size_t i = 0; i < _items.size(); ++i) {
            if (i > 0 && !_ignoredAnimation) {
                co_await engine::delay(0.2f, this->Life());
                PlaySfx(SoundIds::UNBOX_FAST, 0.6f);
            }
            co_await _container->show({_controlId, false}, {_items[i]});
        }
        _okeyButton->object().setActive(true);
        _ignoredAnimation = true;
    }

    FIELDS_AND_BASE(RevealModal, BaseModal<T>, _container, _okeyButton, _closeButton)
};

}  // namespace Runtime
