/*
 * Turns one call of SetInteractable into the whole look of a button. Each kind works out from the
 * four flags what is grey and which background shows, hands that to ShowState for the parts all
 * kinds share, then colours its own texts. The state lives in the wrapped engine button, which is
 * also where the ads button reads it back when it is enabled.
 */
#include "app/ui/CommonButton.h"

#include "engine/scene/Object.h"

namespace Runtime {

using engine::Colour;
using engine::Ref;

COMPONENT(CommonButton);
COMPONENT(CommonComplexButton);
COMPONENT(CommonAdsButton);

void AbstractCommonButton::describe(engine::Fields<AbstractCommonButton>& f) {
    f.optional<&AbstractCommonButton::_button>("_button");
    f.field<&AbstractCommonButton::_disableEffects>("_disableEffects");
    f.optional<&AbstractCommonButton::_disableGo>("_disableGo");
    f.optional<&AbstractCommonButton::_enableGo>("_enableGo");
    f.field<&AbstractCommonButton::_cantInteract>("_cantInteract");
    f.field<&AbstractCommonButton::_visualOnly>("_visualOnly");
}

void AbstractCommonButton::onCreate() {
    // Without the flag nothing is touched here, so the button keeps the look it was built with.
    if (_cantInteract) SetInteractable(false, false, _visualOnly, false);
}

void AbstractCommonButton::ShowState(bool interactable, bool visualOnly, bool greyed, bool enabledLook) {
    // A button that is visual only still takes clicks, so Interactable() answers true for it
    // although it is drawn as disabled.
    WrappedButton()->interactable = interactable || visualOnly;
    // Not at its creation: a button may be told its state before it is first shown.
    if (_disableEffects.empty())
        for (const Ref<engine::ColourAdjust>& grey : object().findAllBelow<engine::ColourAdjust>(true))
            _disableEffects.push_back(grey);
    for (const Ref<engine::Effect>& effect : _disableEffects) effect->setEnabled(greyed);
    // The two objects stand in for each other: one is shown exactly when the other is hidden, and
    // either may be absent.
    if (_disableGo) _disableGo->setActive(!enabledLook);
    if (_enableGo) _enableGo->setActive(enabledLook);
}

void CommonButton::SetInteractable(bool interactable, bool notEnough, bool visualOnly, bool notChangebackground) {
    // With (false, true, false, true) the enabled object stays, yet the grey effects go on and the
    // texts take the colour for a lacking price.
    ShowState(interactable, visualOnly, !interactable, interactable || notChangebackground);
    ShowTexts(interactable, notEnough);
}

void CommonButton::ShowTexts(bool interactable, bool notEnough) {
    // Being interactable wins: notEnough changes the colour only of a button that is off.
    const Colour& colour = interactable ? _enableColor : notEnough ? _notEnoughColor : _disableColor;
    for (const Ref<engine::Text>& text : _textsNeedChangeColor)
        if (text) text->setColour(colour);
}

void CommonComplexButton::describe(engine::Fields<CommonComplexButton>& f) {
    using Self = CommonComplexButton;
    f.base<AbstractCommonButton>();
    f.field<&Self::_otherTexts>("_otherTexts");
    f.optional<&Self::_currencyText>("_currencyText");
    f.optional<&Self::_backgroundCurrency>("_backgroundCurrency");
    f.optional<&Self::_dropShadowCurrency>("_dropShadowCurrency");
    f.field<&Self::_insetEnableBackgroundCurrencyColor>("_insetEnableBackgroundCurrencyColor");
    f.field<&Self::_insetDisableBackgroundCurrencyColor>("_insetDisableBackgroundCurrencyColor");
    f.field<&Self::_disableBackgroundCurrencyColor>("_disableBackgroundCurrencyColor");
    f.field<&Self::_enableBackgroundCurrencyColor>("_enableBackgroundCurrencyColor");
    f.field<&Self::_notEnoughColor>("_notEnoughColor");
    f.field<&Self::_disableTextColor>("_disableTextColor");
    f.field<&Self::_enableOtherTextColor>("_enableOtherTextColor");
    f.field<&Self::_enableCurrencyTextColor>("_enableCurrencyTextColor");
}

void CommonComplexButton::SetInteractable(bool interactable, bool notEnough, bool visualOnly,
                                          bool notChangebackground) {
    const bool enabledLook = interactable || notChangebackground;
    // Unlike CommonButton, a lacking price with notChangebackground keeps all colours enabled. For
    // (false, true, false, true) both values are true and only the price text changes; for (false,
    // false, false, true) the enabled object stays, but effects and colours turn to disabled.
    const bool enabledColours = interactable || (notChangebackground && notEnough);
    ShowState(interactable, visualOnly, !enabledColours, enabledLook);
    for (const Ref<engine::Text>& text : _otherTexts)
        if (text) text->setColour(enabledColours ? _enableOtherTextColor : _disableTextColor);
    // The price has no disabled colour: it keeps the enabled one unless the button is off for want
    // of the price.
    if (_currencyText)
        _currencyText->setColour(!interactable && notEnough ? _notEnoughColor : _enableCurrencyTextColor);
    if (_backgroundCurrency)
        _backgroundCurrency->setColour(enabledColours ? _enableBackgroundCurrencyColor
                                                      : _disableBackgroundCurrencyColor);
    if (_dropShadowCurrency)
        _dropShadowCurrency->setColour(enabledColours ? _insetEnableBackgroundCurrencyColor
                                                      : _insetDisableBackgroundCurrencyColor);
}

void CommonAdsButton::onEnable() { SetInteractable(Interactable()); }

}  // namespace Runtime
