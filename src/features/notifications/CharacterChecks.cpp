// The chef's costumes, and the survivors.
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

// The slot is a template parameter, so one body serves every costume slot. The macros further down
// instantiate the four costume templates for four slots, which makes sixteen checks.
template <CostumeType Type>
struct NotificationCheckHaveNewEquipment : NotificationCheck {
    // Listens for changes of what is worn as well as of what is owned, unlike the forge and
    // tier-up checks, which follow the number of pieces alone.
    NotificationCheckHaveNewEquipment() : NotificationCheck(2, {}, {UpdatedEquipment, ChangeEquipmentNumber}) {}
    bool IsDue() const override { return Player().PlayerCostumeOperation->HaveNewCostume(Type); }
};

template <CostumeType Type>
struct NotificationCheckCanForgeEquipment : NotificationCheck {
    NotificationCheckCanForgeEquipment() : NotificationCheck(2, {}, {ChangeEquipmentNumber}) {}
    bool IsDue() const override {
        // Goes through the ids that can be forged for this slot and stops at the first for which
        // the player has everything. A slot without such ids is not due.
        return std::ranges::any_of(PlayerCostumeOperation::GetForgeableIds(Type),
                                   [](int id) { return Player().PlayerCostumeOperation->HasAllToForge(id); });
    }
};

/// Lesser costumes can rise so often that the dot would never go out.
template <CostumeType Type>
struct NotificationCheckCanTierUpEquipment : NotificationCheck {
    NotificationCheckCanTierUpEquipment() : NotificationCheck(2, {}, {ChangeEquipmentNumber}) {}
    bool IsDue() const override {
        const PlayerCostumeOperation& costumes = *Player().PlayerCostumeOperation;
        // The rarity filter is what keeps lesser pieces out; CanTierUp is asked only about the
        // pieces that GetEquipments returns for Ultimate.
        return std::ranges::any_of(costumes.GetEquipments(Type, RarityType::Ultimate),
                                   [&](const auto& item) { return costumes.CanTierUp(*item); });
    }
};

template <CostumeType Type>
struct NotificationCheckCanWearEquipment : NotificationCheck {
    NotificationCheckCanWearEquipment() : NotificationCheck(2, {}, {UpdatedEquipment, ChangeEquipmentNumber}) {}
    // Only whether a better costume exists matters here, not which one, hence the explicit
    // conversion to bool.
    bool IsDue() const override { return bool(Player().PlayerCostumeOperation->BetterCostume(Type)); }
};

// Gives the instantiated template a plain name and registers it. COSTUME_CHECK(HaveNew, Hat) names
// NotificationCheckHaveNewEquipment<CostumeType::Hat> as NotificationCheckHaveNewHatEquipment and
// registers it as HaveNewHatCostume. Kind must therefore match the middle of a template's name,
// and Slot must be an enumerator of CostumeType.
#define COSTUME_CHECK(Kind, Slot)                                                                           \
    using NotificationCheck##Kind##Slot##Equipment = NotificationCheck##Kind##Equipment<CostumeType::Slot>; \
    NOTIFICATION_CHECK(Kind##Slot##Costume, NotificationCheck##Kind##Slot##Equipment)
// The last line carries no semicolon, because the place of use supplies it. A new kind of check
// has to be added here to reach all slots.
#define COSTUME_CHECKS(Slot)       \
    COSTUME_CHECK(HaveNew, Slot);  \
    COSTUME_CHECK(CanWear, Slot);  \
    COSTUME_CHECK(CanForge, Slot); \
    COSTUME_CHECK(CanTierUp, Slot)

COSTUME_CHECKS(Hat);
COSTUME_CHECKS(Cloth);
COSTUME_CHECKS(RightTool);
COSTUME_CHECKS(LeftTool);

struct NotificationCheckHaveNewPet : NotificationCheck {
    NotificationCheckHaveNewPet() : NotificationCheck(2, {}, {UpdatedPets}) {}
    bool IsDue() const override { return Player().PlayerPetOperation->HaveNewPet(); }
};
NOTIFICATION_CHECK(HaveNewPet, NotificationCheckHaveNewPet);

struct NotificationCheckCanEquipPet : NotificationCheck {
    NotificationCheckCanEquipPet() : NotificationCheck(2, {}, {UpdatedPets}) {}
    // As with the costumes, the pet found is dropped and only its existence counts.
    bool IsDue() const override { return bool(Player().PlayerPetOperation->BetterPet()); }
};
NOTIFICATION_CHECK(CanEquipPet, NotificationCheckCanEquipPet);

struct NotificationCheckCanLevelUpCharacter : NotificationCheck {
    NotificationCheckCanLevelUpCharacter() : NotificationCheck(2, {}, {UpdatedCharacterMessage}) {}
    // One character that can rise is enough, and the dot does not tell which.
    bool IsDue() const override { return Player().PlayerSurvivalFamilyOperation->CanLevelUpAnyCharacter(); }
};
NOTIFICATION_CHECK(CanLevelUpCharacter, NotificationCheckCanLevelUpCharacter);

/// Its trail is open before the families are, and must not lead to their lock.
struct NotificationCheckCanClaimCharacterFamilyReward : NotificationCheck {
    NotificationCheckCanClaimCharacterFamilyReward()
        : NotificationCheck(2, {MoneyType::SkinTicket},
                            {UpdatedCharacterFamilyMessage, UpdatedTriggeredFeature, FinishedPrepareStage}) {}
    bool IsDue() const override {
        // Both must hold: a reward that is ready stays without a dot until the world progress for
        // SquadCollection is reached. That is why the check listens for finished stages and
        // triggered features besides the family's own message.
        return Player().PlayerSurvivalFamilyOperation->CanReceiveAnyFamilyReward() &&
               Player().PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::SquadCollection);
    }
};
NOTIFICATION_CHECK(CanClaimCharacterFamilyRewards, NotificationCheckCanClaimCharacterFamilyReward);

}  // namespace
}  // namespace Runtime
