/*
 * Shows, counts and pays out the tips at one point. EnableTip starts a pile and announces it,
 * AddGoldTip raises it, and Click pays it out and hides the point.
 */
#include "gameplay/points/TipPoint.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "core/util/StringExtensions.h"
#include "data/operations/QuestManager.h"
#include "engine/graphics/Text.h"
#include "engine/physics/BoxCollider.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/orders/OrderProcessManager.h"

namespace Runtime {

COMPONENT(TipPoint);

void TipPoint::describe(engine::Fields<TipPoint>& f) { FIELD_LIST(TipPoint, id, _visual, _ui, _text, _collider) }

void TipPoint::Show(bool tip) {
    _isHaveTip = tip;
    _visual->setActive(tip);
    _ui->setActive(tip);
    _collider->setEnabled(tip);
}

void TipPoint::ResetTip() { Show(false); }

void TipPoint::EnableTip(const engine::BigInt& goldTip) {
    // ResetTip leaves the old amount in place, so a new pile must start from zero: after a pile of
    // 5, EnableTip(3) shows 3.
    _goldTip = 0;
    Show(true);
    AddGoldTip(goldTip);
    WorldMessenger::Publish(GameplayScope{}, GenerateTipMessage{this});
}

void TipPoint::AddGoldTip(const engine::BigInt& goldTip) {
    _goldTip += goldTip;
    _text->setText(NumberExtensions::GetFormatNumber(_goldTip));
}

void TipPoint::Click() {
    Get<QuestManager>().UpdateQuests(QuestType::CollectTips, 0, 1);
    Get<OrderProcessManager>().ReceiveGold(_goldTip, object().position(), true);
    // Emptied before the call, so the action runs once and may set a successor.
    if (const auto action = std::exchange(_clickAction, nullptr)) action();
    ResetTip();
}

}  // namespace Runtime
