#include "core/audio/AudioManager.h"
#include "looting/ui/LootingEquipmentInfoItemControl.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// Sums up what a run of auto-loot has found beside gear; new skins appear one by one.
struct LootingAutoLootSkinsResultModal : BaseModal<LootingAutoLootSkinsResultModalData> {
    Ref<Button> _okayButton, _closeButton;
    Ref<Text> _duplicateText, _newText;
    Ref<ControlContainer> _skinContainer;
    Ref<ResourceItemControl> _duplicateItemControl, _numberTicketControl;
    Ref<Object> _duplicateGameObject, _newGameObject;

    std::vector<int32_t> _newSkinIds;
    bool _ignoredAnimation = false;

    static std::string Headline(const char* key, int64_t number) {
        return formatText(Words(key), InColor("#A5DF2B", std::to_string(number)));
    }

    static Task<> ShowAmount(Ref<ResourceItemControl> cell, MoneyType money, int64_t amount) {
        cell->object().setActive(amount > 0);
        if (amount > 0)
            co_await MemoryExtensions::InitializeControl(cell,
                                                         make<ResourceItemControl::Data>(ResourceId(money), amount));
    }

    Task<> BaseInitialize(Ref<LootingAutoLootSkinsResultModalData> data) override {
        _newSkinIds = data->newSkinIds;
        _ignoredAnimation = false;
        UIExtensions::SetClickListener(_okayButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_closeButton, [this] {
            if (std::exchange(_ignoredAnimation, true)) CloseOnceOpen();
        });
        WhenClosed([] {
            if (!HasLootingTicket())
                run(DataUtils::CheckTriggerAndDisplayFlashSale(MoneyType::LootingTicket, false, false));
        });
        _closeButton->object().setActive(false);
        _okayButton->object().setActive(false);

        // Both parts take their room from the start, so that the window doesn't jump.
        _newGameObject->setActive(!_newSkinIds.empty());
        _newText->setText(Headline("you_unlocked_new_skins", std::ssize(_newSkinIds)));
        _duplicateGameObject->setActive(data->numberOfCoins > 0 || data->numberTicketGet > 0);
        _duplicateText->setText(Headline("you_found_duplicate_skins", data->numberOfDuplicates));
        co_await ShowAmount(_duplicateItemControl, MoneyType::CharmCoin, data->numberOfCoins);
        co_await ShowAmount(_numberTicketControl, MoneyType::LootingTicket, data->numberTicketGet);
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        run(UpdateCloseAsync());
        run(LoadRewardedEquipmentItems());
    }

    Task<> UpdateCloseAsync() {
        co_await engine::delay(0.5f, Life());
        _closeButton->object().setActive(true);
    }

    Task<> LoadRewardedEquipmentItems() {
        co_await StopOnClose();
        for (size_t i = 0; i < _newSkinIds.size(); ++i) {
            if (i > 0 && !_ignoredAnimation) {
                co_await engine::delay(0.2f, Life());
                run(Get<AudioManager>().PlaySfx(SoundIds::UNBOX_FAST, AudioEnvironmentType::None, 0.6f));
            }
            const Args skin{make<LootingSkinSimpleControlData>(LootingEquipmentInfoItemControl::RowOf(_newSkinIds[i]))};
            co_await _skinContainer->show({ControlIds::LOOTING_AUTO_LOOT_SKIN, false}, skin);
        }
        _okayButton->object().setActive(true);
        _ignoredAnimation = true;
    }

    FIELDS_AND_BASE(LootingAutoLootSkinsResultModal, BaseModal, _okayButton, _closeButton, _duplicateText, _newText,
                    _skinContainer, _duplicateItemControl, _numberTicketControl, _duplicateGameObject, _newGameObject)
};
COMPONENT(LootingAutoLootSkinsResultModal);

}  // namespace
}  // namespace Runtime
