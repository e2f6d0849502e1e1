/*
 * Shows the balance of one currency while reward particles are still on their way to it. The
 * balance comes from the save, and _waitingValue holds back what has not landed yet. Every change
 * of either one leads to UpdateUI, which recomputes the text from both instead of counting up.
 */
#include "ui/common/MoneyDisplayControl.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/FieldLists.h"
#include "core/util/StringExtensions.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/tween/TweenAnimation.h"

namespace Runtime {

COMPONENT(MoneyDisplayControl);

void MoneyDisplayControl::describe(engine::Fields<MoneyDisplayControl>& f) {
    f.base<CurrencyParticleTarget>();
    FIELD_LIST(MoneyDisplayControl, _moneyType, _priority, _valueText, _iconImage)
    OPTIONAL_LIST(MoneyDisplayControl, _bonusAnimation)
}

Runtime::MoneyType MoneyDisplayControl::MoneyType() const {
    // The type set in code wins over the one from the template; None means there is no override.
    return _overrideMoneyType == Runtime::MoneyType::None ? _moneyType : _overrideMoneyType;
}

engine::Ref<engine::Object> MoneyDisplayControl::TargetTransform() const { return &_iconImage->object(); }

void MoneyDisplayControl::InitMoneyType(Runtime::MoneyType moneyType) {
    _overrideMoneyType = moneyType;
    UpdateUI();
    LoadIcon();
}

void MoneyDisplayControl::onStart() {
    LoadIcon();
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            // The message is sent for all resources, so others are filtered out here.
            if (message.ResourceId == ResourceId(MoneyType())) UpdateUI();
        });
    // A new stage sets the gold without a word.
    _subscriptions += WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] { UpdateUI(); });
}

void MoneyDisplayControl::onEnable() { UpdateUI(); }

void MoneyDisplayControl::LoadIcon() {
    if (MoneyType() != Runtime::MoneyType::None)
        _icon.Show(_iconImage, UISpriteKeys::GetSpriteMoney(MoneyType()), destroyToken());
}

void MoneyDisplayControl::UpdateUI() {
    const engine::Ref<PlayerResourceOperation> purse = Get<SaveLoadManager>().PlayerResourceOperation;
    // There may be no purse yet; the old text then stays until a later update.
    if (MoneyType() == Runtime::MoneyType::None || !purse) return;
    // What is still flying may have been spent.
    const engine::BigInt landed = purse->GetResource(MoneyType()) - _waitingValue;
    // With 130 owned and 30 in flight it shows 100. If spending leaves 20, the difference is -10
    // and the text stays at 0.
    _valueText->setText(NumberExtensions::GetFormatNumber(std::max(landed, engine::BigInt(0))));
}

// Each value added here must be taken off again by TriggerWhenAnyParticleFinished, in parts or at
// once. Otherwise the display stays below the real balance.
void MoneyDisplayControl::StartWaitingParticle(const engine::BigInt& value) {
    _waitingValue += value;
    UpdateUI();
}

void MoneyDisplayControl::TriggerWhenAnyParticleFinished(const engine::BigInt& bonusValue) {
    Bounce();
    // Of 30 waiting, a particle worth 10 leaves 20, so the shown number rises by 10.
    _waitingValue -= bonusValue;
    UpdateUI();
}

void MoneyDisplayControl::Bounce() {
    if (_bonusAnimation) _bonusAnimation->restart();
}

}  // namespace Runtime
