#pragma once
#include "core/util/UIExtensions.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"

namespace Runtime {

/// A button that also shows when the player lacks the price, or that it does nothing now. All buttons of the widget set
/// are such: a window's field may be a Ref<AbstractCommonButton> as well as a Ref<engine::Button>.
class AbstractCommonButton : public engine::Component {
public:
    bool Interactable() const { return WrappedButton()->interactable; }
    template <class Action>
    void SetClickListener(Action action) {
        UIExtensions::SetClickListener(WrappedButton(), std::move(action));
    }
    void ClearClickListener() { UIExtensions::ClearClickListener(WrappedButton()); }
    /// `visualOnly`: looks like one that can't be pressed, but can. `notChangebackground`: only the texts tell.
    virtual void SetInteractable(bool interactable, bool notEnough = false, bool visualOnly = false,
                                 bool notChangebackground = false) = 0;

    void onCreate() override;

    static void describe(engine::Fields<AbstractCommonButton>& f);

protected:
    engine::Ref<engine::Button> WrappedButton() const { return _button ? _button : get<engine::Button>(); }
    /// The look of the button itself; the texts are left to each kind.
    void ShowState(bool interactable, bool visualOnly, bool greyed, bool enabledLook);

    engine::Ref<engine::Button> _button;                       ///< none: the one on the same object
    std::vector<engine::Ref<engine::Effect>> _disableEffects;  ///< none: every ColourAdjust on and below the button
    engine::Ref<engine::Object> _disableGo;
    engine::Ref<engine::Object> _enableGo;
    bool _cantInteract = false;  ///< does nothing until it is told otherwise
    bool _visualOnly = false;
};

class CommonButton : public AbstractCommonButton {
public:
    void SetInteractable(bool interactable, bool notEnough = false, bool visualOnly = false,
                         bool notChangebackground = false) override;

    FIELDS_AND_BASE(CommonButton, AbstractCommonButton, _textsNeedChangeColor, _disableColor, _enableColor,
                    _notEnoughColor)

protected:
    void ShowTexts(bool interactable, bool notEnough);

private:
    std::vector<engine::Ref<engine::Text>> _textsNeedChangeColor;
    engine::Colour _disableColor{0.93f, 0.91f, 0.89f, 1};
    engine::Colour _enableColor{1, 1, 1, 1};
    engine::Colour _notEnoughColor{1, 0.62f, 0.56f, 1};
};

/// Shows a price.
class CommonComplexButton : public AbstractCommonButton {
public:
    void SetInteractable(bool interactable, bool notEnough = false, bool visualOnly = false,
                         bool notChangebackground = false) override;

    static void describe(engine::Fields<CommonComplexButton>& f);

private:
    std::vector<engine::Ref<engine::Text>> _otherTexts;
    engine::Ref<engine::Text> _currencyText;
    engine::Ref<engine::Image> _backgroundCurrency;
    engine::Ref<engine::DropShadow> _dropShadowCurrency;
    engine::Colour _insetEnableBackgroundCurrencyColor{0, 0, 0, 0.25f};
    engine::Colour _insetDisableBackgroundCurrencyColor{0, 0, 0, 0.25f};
    engine::Colour _disableBackgroundCurrencyColor{0.72f, 0.68f, 0.65f, 1};
    engine::Colour _enableBackgroundCurrencyColor{1, 1, 1, 1};
    engine::Colour _notEnoughColor{1, 0.62f, 0.56f, 1};
    engine::Colour _disableTextColor{0.93f, 0.91f, 0.89f, 1};
    engine::Colour _enableOtherTextColor{1, 1, 1, 1};
    engine::Colour _enableCurrencyTextColor{1, 1, 1, 1};
};

/// Starts an ad. It takes its look from the button's state each time it is shown.
class CommonAdsButton : public CommonButton {
public:
    void onEnable() override;
    FIELDS_AND_BASE(CommonAdsButton, CommonButton)
};

}  // namespace Runtime
