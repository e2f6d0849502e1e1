/*
 * Lists received items in a window and, as it closes, sends the currencies among them flying.
 * BaseInitialize builds one cell per item from the window's data. WillPopExit later reads those
 * cells back for amounts and screen places, so the cells must live until then. Cleanup removes
 * them last.
 */
#include "ui/common/ReceivedItemsModal.h"

#include "app/ui/BaseModal.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EffectMessages.h"
#include "core/util/FieldLists.h"
#include "core/util/UIExtensions.h"
#include "engine/graphics/Text.h"
#include "engine/windows/ControlContainer.h"
#include "ui/common/ResourceItemControl.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

struct ReceivedItemsModal : BaseModal<ReceivedItemsModalData> {
    Ref<engine::Button> _closeButton;
    Ref<engine::Text> _title;
    Ref<engine::ControlContainer> _container;

    Task<> BaseInitialize(Ref<ReceivedItemsModalData> data) override {
        _title->setText(data->title.empty() ? LocalizationManager::GetLocalize(LocalizeKeys::KEY_CLAIM_YOUR_REWARDS)
                                            : data->title);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        for (const ResourceData& item : data->items) {
            const auto cell = engine::make<ResourceItemControl::Data>(item.ResourceId(), item.ResourceNumberBigInt());
            const engine::Args args{cell};
            // Awaited one at a time, so the cells appear in the order of the items.
            co_await _container->show({ControlIds::RESOURCE_ITEM, false}, args);
        }
    }

    Task<> WillPopExit(engine::Args args) override {
        // Done before the base class begins the exit, while the cells still stand where the player
        // sees them.
        for (const auto& item : _container->object().findAllBelow<ResourceItemControl>()) LetFly(*item);
        // Started without waiting, so the sound does not hold up the closing.
        run(Get<AudioManager>().PlaySfx(SoundIds::REWARD_CLAIM));
        return BaseModal::WillPopExit(args);
    }

    static void LetFly(const ResourceItemControl& item) {
        const ResourceId id = item.ControlData()->resourceId;
        const engine::BigInt& amount = item.ControlData()->resourceVale;
        const engine::vec3 place = item.object().position();
        // Only money flies. The check also makes the cast to MoneyType below valid, since the id
        // of another resource type would name the wrong currency.
        if (id.ResourceType() != ResourceType::Money) return;
        WorldMessenger::Publish(UIScope{}, DisplayResourceParticleMessage{false, amount, id, place, false});
        WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{false, amount, place, MoneyType(id.Id()), 0});
    }

    Task<> Cleanup() override {
        // The base goes first and the container's cells after it; each step is awaited, so they
        // never overlap.
        co_await BaseModal::Cleanup();
        co_await _container->cleanup();
    }

    FIELDS_AND_BASE(ReceivedItemsModal, BaseModal, _closeButton, _title, _container)
};
COMPONENT(ReceivedItemsModal);

}  // namespace Runtime
