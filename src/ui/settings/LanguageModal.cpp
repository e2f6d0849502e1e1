/*
 * Lists the languages in a window and switches to the one the player confirms. The window reads
 * the selected locale, then fills its container with one item for each locale and marks the
 * selected one. A click on an item changes nothing yet: it asks for confirmation, and only a yes
 * sets the language and reloads the game.
 */
#include "app/ui/BaseControl.h"
#include "app/ui/BaseModal.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/StringExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/operations/DataUtils.h"
#include "engine/graphics/Text.h"
#include "engine/localize/Strings.h"
#include "engine/text/Format.h"
#include "engine/windows/ControlContainer.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {
namespace {

using engine::Button;
using engine::make;
using engine::Ref;
using engine::Task;
using engine::Text;

struct LanguageItemData : engine::Shared {
    LanguageItemData(std::string language, bool isSelected) : language(std::move(language)), isSelected(isSelected) {}
    std::string language;
    bool isSelected;
};

/// A language by its own name, so that whoever speaks it finds it.
class LanguageItemControl : public DataControl<LanguageItemData> {
public:
    Task<> BaseInitialize(Ref<LanguageItemData> data) override {
        // The language in snake case is the key of its text; the same label then serves the row
        // and the question.
        const std::string label = LocalizationManager::GetLocalize(StringExtensions::SnakeCase(data->language));
        _languageText->setText(label);
        _checkGo->setActive(data->isSelected);
        UIExtensions::SetClickListener(_clickBtn, [label, language = data->language] { OnClick(label, language); });
        return {};
    }

    FIELDS_AND_BASE(LanguageItemControl, BaseControl, _clickBtn, _languageText, _checkGo)

private:
    // Static and given copies of both strings, so a click needs nothing from the row itself.
    static void OnClick(const std::string& label, const std::string& language) {
        const auto words = LocalizationManager::GetLocalize;
        const std::string coloured = "<color=marked>" + label + "</color>";
        // Holds its own copy of the language, because the answer comes after OnClick has returned.
        // The language is set before the reload starts, so that the reload finds the new one.
        const auto confirm = [language] {
            LocalizationManager::SetLanguage(language);
            engine::run(DataUtils::ReloadGame());
        };
        // The null stands where the action for a refusal goes: declining leaves the language as it
        // is.
        ConfirmActionModal::Ask(
            make<ConfirmActionData>(
                words(LocalizeKeys::KEY_CONFIRM),
                engine::formatText(words(LocalizeKeys::KEY_DO_YOU_WANT_TO_CHANGE_LANGUAGE), coloured), nullptr, confirm,
                words(LocalizeKeys::KEY_CONFIRM)),
            ModalIds::CONFIRM_ACTION_CUSTOM);
    }

    Ref<Button> _clickBtn;
    Ref<Text> _languageText;
    Ref<engine::Object> _checkGo;
};
COMPONENT(LanguageItemControl);

class LanguageModal : public BaseModal<EmptyModalData> {
public:
    FIELDS_AND_BASE(LanguageModal, BaseModal<>, _closeButton, _container)

protected:
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        const std::string selected = LocalizationManager::SelectedLocale();
        // Each item is awaited before the next is requested, so they are shown in the order of the
        // locales.
        for (const std::string& language : engine::Strings::locales()) {
            const engine::ViewOptions options(ControlIds::LANGUAGE_ITEM, false);
            co_await _container->show(options, {make<LanguageItemData>(language, selected == language)});
        }
    }

private:
    Ref<Button> _closeButton;
    Ref<engine::ControlContainer> _container;
};
COMPONENT(LanguageModal);

}  // namespace
}  // namespace Runtime
