/*
 * Fills a window with the outcome of an auto-loot run: one row per new skin, and beneath its own
 * headline the coins and tickets that came too. The data arrives complete, so everything is set
 * once in BaseInitialize and nothing is redrawn later.
 */
#include "looting/ui/LootingEquipmentInfoItemControl.h"
#include "looting/ui/RevealModal.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// Sums up what a run of auto-loot has found beside gear; new skins appear one by one.
struct LootingAutoLootSkinsResultModal : RevealModal<LootingAutoLootSkinsResultModalData> {
    Ref<Text> _duplicateText, _newText;
    Ref<ResourceItemControl> _duplicateItemControl, _numberTicketControl;
    Ref<Object> _duplicateGameObject, _newGameObject;

    static std::string Headline(const char* key, int64_t number) {
        return formatText(Words(key), InColor("marked", std::to_string(number)));
    }

    // Switches the cell on or off before filling it, so an amount of 0 leaves a hidden cell and no
    // icon is requested for it.
    static Task<> ShowAmount(Ref<ResourceItemControl> cell, MoneyType money, int64_t amount) {
        cell->object().setActive(amount > 0);
        if (amount > 0)
            co_await MemoryExtensions::InitializeControl(cell,
                                                         make<ResourceItemControl::Data>(ResourceId(money), amount));
    }

    Task<> BaseInitialize(Ref<LootingAutoLootSkinsResultModalData> data) override {
        Prepare(ControlIds::LOOTING_AUTO_LOOT_SKIN);
        // An id without a row in the table still adds an entry, so the headline below counts it as
        // well.
        for (const int32_t id : data->newSkinIds)
            _items.push_back(make<LootingSkinSimpleControlData>(LootingEquipmentInfoItemControl::RowOf(id)));
        // Tickets are counted when the window closes, not when it opens.
        WhenClosed([] {
            if (!HasLootingTicket()) OfferSale({MoneyType::LootingTicket});
        });

        // Both parts take their room from the start, so that the window doesn't jump.
        _newGameObject->setActive(!_items.empty());
        _newText->setText(Headline("you_unlocked_new_skins", std::ssize(_items)));
        // With 0 coins and 3 tickets the part is shown, but its coin cell stays hidden.
        _duplicateGameObject->setActive(data->numberOfCoins > 0 || data->numberTicketGet > 0);
        _duplicateText->object().setActive(data->numberOfDuplicates > 0);
        _duplicateText->setText(Headline("you_found_duplicate_skins", data->numberOfDuplicates));
        co_await ShowAmount(_duplicateItemControl, MoneyType::CharmCoin, data->numberOfCoins);
        co_await ShowAmount(_numberTicketControl, MoneyType::LootingTicket, data->numberTicketGet);
    }

    FIELDS_AND_BASE(LootingAutoLootSkinsResultModal, RevealModal, _duplicateText, _newText, _duplicateItemControl,
                    _numberTicketControl, _duplicateGameObject, _newGameObject)
};
COMPONENT(LootingAutoLootSkinsResultModal);

}  // namespace
}  // namespace Runtime
