/*
 * Switches between the list of survivors and the list of families, and tells others when the sheet
 * has been entered. Tabs, pages and toggles share the same index, so their order must agree.
 */
#include "characters/survivors/profile/SurvivalSheet.h"

#include "app/ui/Window.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Rect.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/CharacterTabToggle.h"

namespace Runtime {

COMPONENT(SurvivalSheet);

void SurvivalSheet::describe(engine::Fields<SurvivalSheet>& f) {
    f.base<SheetContainerSheet>();
    FIELD_LIST(SurvivalSheet, _familyButton, _tabToggles)
}

SheetTabs::Pages SurvivalSheet::SheetDictionary() const {
    return {{SURVIVAL_LIST_INDEX, {SheetIds::SURVIVAL_LIST}}, {SURVIVAL_FAMILY_INDEX, {SheetIds::SURVIVAL_FAMILIES}}};
}

Task<> SurvivalSheet::BaseInitialize(Ref<EmptySheetData> data) {
    WhenClosed([this] { _isLoaded = false; });
    co_await SheetContainerSheet::BaseInitialize(data);
    // The toggles call this with their index, on the first selection and on later taps.
    const auto show = [this](int index) { return LoadSheetByIndex(index, true, {}); };
    co_await CharacterTabToggle::InitAll(_tabToggles, SURVIVAL_LIST_INDEX, show, Life());

    TutorialManager& tutorial = Get<TutorialManager>();
    // Decided once on opening: outside a tutorial the button is hidden and the tab is used
    // directly.
    _familyButton->object().setActive(tutorial.IsShowing());
    tutorial.DefineButton(TutorialKey::CHARACTER_COLLECTION_TAB_BUTTON, _familyButton->get<engine::Rect>());
    // Turns the toggle on instead of loading the page, so that tab and page change together.
    UIExtensions::SetClickListener(_familyButton, [this] { _tabToggles.at(SURVIVAL_FAMILY_INDEX)->setIsOn(true); });
}

void SurvivalSheet::DidEnter(Args args) {
    SheetContainerSheet::DidEnter(args);
    // Set before the message goes out, so a listener that asks IsLoaded gets true.
    _isLoaded = true;
    WorldMessenger::Publish(UIScope{}, SurvivalSheetLoadedMessage{});
}

}  // namespace Runtime
