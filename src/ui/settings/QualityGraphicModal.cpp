/*
 * Lets the player pick a graphic quality and puts it into the player's settings. Each choice in
 * the window carries its own quality; the window compares it with the current setting to place the
 * check mark and hands over a callback for the click. A choice that differs is set, then reported
 * through the window's data, and the window closes.
 */
#include "ui/settings/QualityGraphicModal.h"

#include "app/ui/BaseModal.h"
#include "core/Get.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/UIExtensions.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"

namespace Runtime {
namespace {

using engine::Button;
using engine::Ref;
using engine::Task;
using engine::Text;
using Quality = Runtime::GraphicQuality;

/// One of the qualities to choose from.
class QualityGraphicItemControl : public engine::Component {
public:
    // Inside this class the name hides the enum of the same name, which is why the type goes by
    // the alias Quality.
    Quality GraphicQuality() const { return _graphicQuality; }

    void Initialize(bool isSelected, std::function<void(Quality)> onSelectGraphic) {
        const auto words = LocalizationManager::GetLocalize;
        _title->setText(words(LocalizeKeys::GetGraphicQuality(_graphicQuality)));
        _description->setText(words(LocalizeKeys::GetGraphicQualityDescription(_graphicQuality)));
        _checkGo->setActive(isSelected);
        UIExtensions::SetClickListener(_clickBtn, [this, onSelectGraphic] { onSelectGraphic(_graphicQuality); });
    }

    FIELDS(QualityGraphicItemControl, _graphicQuality, _clickBtn, _title, _description, _checkGo)

private:
    Quality _graphicQuality{};
    Ref<Button> _clickBtn;
    Ref<Text> _title, _description;
    Ref<engine::Object> _checkGo;
};
COMPONENT(QualityGraphicItemControl);

/// How finely the world is drawn.
class QualityGraphicModal : public BaseModal<QualityGraphicModalData> {
public:
    FIELDS_AND_BASE(QualityGraphicModal, BaseModal<>, _closeButton, _controls)

protected:
    Task<> BaseInitialize(Ref<QualityGraphicModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        const Quality current = Settings().GraphicQuality();
        // The callback keeps its own reference to the data, since clicks come after this method
        // has returned.
        for (const Ref<QualityGraphicItemControl>& control : _controls)
            control->Initialize(control->GraphicQuality() == current,
                                [data](Quality quality) { OnSelectGraphic(quality, *data); });
        return {};
    }

private:
    static PlayerSettingsOperation& Settings() { return *Get<SaveLoadManager>().PlayerSettingsOperation; }

    static void OnSelectGraphic(Quality quality, const QualityGraphicModalData& data) {
        // Choosing the current quality again only closes the window. Otherwise the setting must
        // change before updateUIAction runs, because the callback from SettingsModal reads it back
        // for its text. The action may be empty.
        if (quality != Settings().GraphicQuality()) {
            Settings().SetGraphicQuality(quality);
            if (data.updateUIAction) data.updateUIAction();
        }
        Close();
    }

    Ref<Button> _closeButton;
    std::vector<Ref<QualityGraphicItemControl>> _controls;
};
COMPONENT(QualityGraphicModal);

}  // namespace
}  // namespace Runtime
