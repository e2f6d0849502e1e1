/*
 * Shows received items in a scrolling modal and sends them flying when it closes. The data turns
 * reward rows into cell data, BaseInitialize creates one cell for each item, and FitList then
 * sizes the list to them. On the way out WillPopExit reads the cells once more, as their positions
 * are where the flights begin. What is published here is for display: the amounts come from the
 * cells and are not added to the player's data.
 */
#include "ui/common/resources/ReceivedItemsModal.h"

#include "app/ui/BaseModal.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EffectMessages.h"
#include "core/util/UIExtensions.h"
#include "data/operations/DataUtils.h"
#include "engine/controls/ScrollView.h"
#include "engine/graphics/Text.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/windows/ControlContainer.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

// Inside the initializer the inner title is the parameter, which is moved into the member of the
// same name.
ReceivedItemsModalData::ReceivedItemsModalData(const ResourceRows& rows, std::string title) : title(std::move(title)) {
    for (const ResourceData& row : rows) items.push_back(engine::make<ResourceItemControl::Data>(row));
}

struct ReceivedItemsModal : BaseModal<ReceivedItemsModalData> {
    Ref<engine::Button> _closeButton;
    Ref<engine::Text> _title;
    Ref<engine::ControlContainer> _container;
    Ref<engine::ScrollView> _list;

    Task<> BaseInitialize(Ref<ReceivedItemsModalData> data) override {
        // An empty title falls back to the localized claim text.
        _title->setText(data->title.empty() ? LocalizationManager::GetLocalize(LocalizeKeys::KEY_CLAIM_YOUR_REWARDS)
                                            : data->title);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        for (const auto& item : data->items) {
            const bool isGear = item->resourceId.ResourceType() == ResourceType::LootingItemPack;
            const char* cell = isGear ? ControlIds::LOOTING_EQUIPMENT_RESOURCE_ITEM : ControlIds::RESOURCE_ITEM;
            const engine::Args args{item};
            // Each cell is awaited before the next is asked for, which keeps the order of the
            // items and ensures that all are there when FitList measures them.
            co_await _container->show({cell, false}, args);
        }
        FitList();
    }

    /// As high as its rows, up to five and a half: the half one shows that there is more.
    void FitList() {
        // The layout is rebuilt first, because the height read next would otherwise not yet
        // include the new cells.
        engine::rebuildNow(*engine::Rect::of(object()));
        const float rows = engine::Rect::of(_container->object())->height();
        // Content 600 high gives a list of 600; content 3000 high gives 1190, and the rest is
        // reached by scrolling.
        _list->get<engine::LayoutElement>()->setPreferredHeight(std::min(rows, 1190.f));
        _list->content->setAnchoredPos(engine::vec2(0));
    }

    Task<> WillPopExit(engine::Args args) override {
        // Must come before the base class's exit, while the cells still stand where the player saw
        // them.
        for (const auto& item : _container->object().findAllBelow<ResourceItemControl>()) LetFly(*item);
        run(Get<AudioManager>().PlaySfx(SoundIds::REWARD_CLAIM));
        return BaseModal::WillPopExit(args);
    }

    // Takes the kind, the amount and the place from the cell itself. Kinds without a case of their
    // own, such as costumes, simply go with the window.
    void LetFly(const ResourceItemControl& item) const {
        const ResourceId id = item.ControlData()->resourceId;
        const engine::BigInt& amount = item.ControlData()->resourceVale;
        const engine::vec3 place = item.object().position();
        const DisplayResourceParticleMessage gain{false, amount, id, place, false};
        switch (id.ResourceType()) {
            // Money needs both messages: the first reports the gain as a resource, the second is
            // the one UIParticleActivity listens to.
            case ResourceType::Money:
                WorldMessenger::Publish(UIScope{}, gain);
                WorldMessenger::Publish(UIScope{},
                                        DisplayCurrencyParticleMessage{false, amount, place, MoneyType(id.Id()), 0});
                break;
            // Boxes send an icon in place of the currency particles, again after the general
            // message.
            case ResourceType::GachaBox:
            case ResourceType::PetGachaBox:
            case ResourceType::StageChest:
            case ResourceType::CharacterGachaBox:
                WorldMessenger::Publish(UIScope{}, gain);
                WorldMessenger::Publish(UIScope{}, ResourceStartFlyIconMessage{place, id, false, amount});
                break;
            // The cards follow one another for longer than the window takes to close.
            case ResourceType::EventCharacterCard:
                // The amount may be large, but FlyCards sends no more than five cards, so 40 looks
                // the same as 5.
                run(DataUtils::PresentFlyCharacterCards(place, id, amount.toInt64(), destroyToken()));
                break;
            case ResourceType::EventMachineShard:
                run(DataUtils::PresentFlyRenovateCards(place, id, amount.toInt64(), destroyToken()));
                break;
            default:
                break;
        }
    }

    FIELDS_AND_BASE(ReceivedItemsModal, BaseModal, _closeButton, _title, _container, _list)
};
COMPONENT(ReceivedItemsModal);

}  // namespace Runtime
