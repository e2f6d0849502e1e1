/*
 * Shows one reward of a box with one of three inner controls: manager card, renovation card or
 * ordinary resource. BaseInitialize picks it by resource type and fills only that one.
 * PresentAppear then uncovers a reward that was waiting for its turn.
 */
#include "ui/rewards/boxes/GachaItemControl.h"

#include "app/ui/Window.h"
#include "engine/reflect/FieldLists.h"
#include "events/event_offer/ui/cards/EventOfferCards.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

COMPONENT(GachaItemControl);

void GachaItemControl::describe(engine::Fields<GachaItemControl>& f) {
    f.base<BaseControl>();
    FIELD_LIST(GachaItemControl, _contentContainer, _resourceItemControl, _eventOfferRenovateItemControl,
               _eventOfferManagerItemControl, _numberOfCardText);
}

Task<> GachaItemControl::BaseInitialize(Ref<GachaItemControlData> data) {
    const ResourceData& reward = data->resourceData;
    const bool isManager = reward.resourceType == ResourceType::EventCharacterCard;
    const bool isRenovation = reward.resourceType == ResourceType::EventMachineShard;
    const bool isCard = isManager || isRenovation;
    // With index -1 the content shows at once; from 0 on it stays hidden until PresentAppear.
    _contentContainer->setActive(data->index < 0);
    // All the switches are set every time, so a control used again shows nothing of its last
    // reward.
    _eventOfferManagerItemControl->object().setActive(isManager);
    _eventOfferRenovateItemControl->object().setActive(isRenovation);
    _resourceItemControl->object().setActive(!isCard);
    _numberOfCardText->object().setActive(isCard);
    if (!isCard)
        return MemoryExtensions::InitializeControl(_resourceItemControl, make<ResourceItemControl::Data>(reward));
    // Cards get their amount here, since their data carries only the id. The resource control
    // receives the whole reward instead.
    _numberOfCardText->setText("x" + NumberExtensions::GetFormatNumber(reward.ResourceNumberBigInt()));
    return MemoryExtensions::InitializeControl(
        isManager ? _eventOfferManagerItemControl : _eventOfferRenovateItemControl,
        make<EventOfferCardData>(reward.resourceId));
}

void GachaItemControl::PresentAppear() { _contentContainer->setActive(true); }

}  // namespace Runtime
