/*
 * Runs an invited helper who works only while the invitation lasts. Initialize takes role, main
 * character and costumes from the data, builds the stats and then registers with the invitation
 * timer. From then on the SetupInviteHelper calls move the helper between working, asking for more
 * time and leaving. Work and StopWork are a pair: the first lends the main character the helper's
 * extra speed, the second takes it back. A click is answered only in the asking state and opens
 * the invitation modal.
 */
#include "gameplay/actors/staff/CharacterHelper.h"

#include "characters/CharacterEquipmentHolder.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "engine/physics/BoxCollider.h"
#include "engine/reflect/FieldLists.h"
#include "features/helper/InviteHelperModalData.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using Gameplay::StatType;

COMPONENT(CharacterHelper);

void CharacterHelper::describe(engine::Fields<CharacterHelper>& f) {
    f.base<RoleWorker>();
    FIELD_LIST(CharacterHelper, _collider, _warning, _warningAura)
}

// The order matters: the stats exist before the costumes buff them, and the timer gets this helper
// last, because its calls lead to Work, which needs both _main and the finished stats.
Task<> CharacterHelper::Initialize(Ref<CharacterData> characterData) {
    const Ref<HelperCharacterData> data = characterData.as<HelperCharacterData>();
    _role = data->role;
    _main = data->characterMain;
    InitStats(WorkerStats(data->defaultConfig.GetSpeed(CharacterSpeedType()), 1));
    std::vector<int32_t> worn;
    for (const auto& [costumeId, level] : data->equipmentItems) {
        BuffStatByEquipment(costumeId, level);
        worn.push_back(costumeId);
    }
    // Not awaited, so the rest of the setup doesn't wait for the dressing. The list is moved away
    // and must not be read afterwards.
    if (_equipmentHolder) run(_equipmentHolder->Dress(SKIN, std::move(worn), false));
    co_await Character::Initialize(characterData);
    FollowSpeed(TryGetStat(StatType::AllMoveSpeedMultiplier));
    Get<GameplayManager>().InviteHelperTimer()->RegisterUI(this);
}

void CharacterHelper::DeInitialize() {
    RoleWorker::DeInitialize();
    // Without this the main character would keep the speed bonus of a helper who is gone.
    StopWork();
    Get<GameplayManager>().InviteHelperTimer()->UnregisterUI(this);
}

// The main stat is numbered by the costume's id, and its further buffs by id * 10 + index: the
// third buff of costume 12 gets 122. The numbers of two costumes stay apart as long as none has
// more than ten buffs.
void CharacterHelper::BuffStatByEquipment(int costumeId, int level) {
    const DataConfigManager& tables = Get<DataConfigManager>();
    const CostumeConfigItem& costume = tables.GetData<CostumeConfig>()->GetData(costumeId);
    const auto& rarity = tables.GetData<CostumeRarityConfig>()->GetData(costume.rarityType, 0);
    BuffStat(StatType::AllProfitMultiplier, rarity.GetBuffProfit(level), StatModifyType::BaseBonus,
             EntityBuffSourceType::CostumeMainStat, costumeId);
    for (size_t i = 0; i < costume.buffs.size(); ++i)
        BuffStat(costume.buffs[i].statType, costume.buffs[i].statBuffValue, costume.buffs[i].statModifyType,
                 EntityBuffSourceType::CostumeSubStat, costumeId * 10 + int(i));
}

bool CharacterHelper::IsAvailable() const { return Character::IsAvailable() && _isInTime; }

void CharacterHelper::Work() {
    _isInTime = true;
    _canClick = false;
    ShowWarning(false);
    // A total multiplier of 1.25 is lent as a bonus of 0.25. Source and number must match those in
    // StopWork, or the bonus can't be found again.
    _main->BuffStat(StatType::AllMoveSpeedMultiplier, GetTotalStatValue(StatType::AllMoveSpeedMultiplier) - 1,
                    StatModifyType::BaseBonus, EntityBuffSourceType::InviteHelper, 0);
}

void CharacterHelper::StopWork() {
    _isInTime = _canClick = false;
    // _main is still null if the helper is stopped before Initialize has set it.
    if (_main) _main->RemoveBuffStat(StatType::AllMoveSpeedMultiplier, EntityBuffSourceType::InviteHelper, 0);
}

void CharacterHelper::Leave() {
    StopWork();
    WorldMessenger::Publish(InviteHelperScope{}, RemoveHelperMessage{});
}

void CharacterHelper::ShowWarning(bool shown) {
    _warning->setActive(shown);
    _warningAura->setActive(shown);
}

void CharacterHelper::SetupInviteHelperWhenAvailableToInvite() { Leave(); }
void CharacterHelper::SetupInviteHelperWhenWaitingToAvailable() { Leave(); }
void CharacterHelper::SetupInviteHelperWhenInExtendDuration() { Work(); }

void CharacterHelper::SetupInviteHelperWhenInInviteDuration() {
    // During the first period nothing can be clicked, so the collider is off until the helper asks
    // for an extension.
    _collider->setEnabled(false);
    Work();
}

void CharacterHelper::SetupInviteHelperWhenInAskForExtendDuration() {
    StopWork();
    // Set after StopWork, which clears the flag.
    _canClick = true;
    _collider->setEnabled(true);
    ShowWarning(true);
}

void CharacterHelper::Click() {
    // The collider stays on when an extension begins, so the flag is what turns clicks away then.
    if (!_canClick) return;
    Get<AudioManager>().PlayClick();
    WorldMessenger::Publish(UIScope{},
                            ShowModalMessage(ModalIds::INVITE_HELPER, engine::make<InviteHelperModalData>(0, false)));
}

}  // namespace Runtime
