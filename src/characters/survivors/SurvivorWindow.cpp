/*
 * Lookups, rules and wording that the survivors' windows and cells have in common. The functions
 * hold no state: they read the save and the config tables at each call, so an answer is as new as
 * the save. WearSkin is the one that changes the save.
 */
#include "characters/survivors/SurvivorWindow.h"

#include "characters/HeroLook.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "ui/settings/SwitchToggle.h"

namespace Runtime {

PlayerSurvivalFamilyOperation& Survivors() { return *Get<SaveLoadManager>().PlayerSurvivalFamilyOperation; }

const CharacterConfigItem& SurvivorRow(int characterId) {
    return Get<DataConfigManager>().GetData<CharacterConfig>()->GetItem(characterId);
}

const CharacterLevelUpConfigItem& LevelUpRowOf(const CharacterConfigItem& survivor) {
    // The table is keyed by rarity, so survivors of the same rarity share one row.
    return Get<DataConfigManager>().GetData<CharacterLevelUpConfig>()->GetItem(survivor.rarityType);
}

int SurvivorLevel(int characterId) {
    const Ref<PlayerCharacterData> owned = Survivors().TryGetPlayerCharacterData(characterId);
    return owned ? owned->Level : 0;
}

bool IsSkinInUse(int characterId) {
    return Get<SaveLoadManager>().PlayerCostumeOperation->CurrentSkinId() == characterId;
}

void WearSkin(int characterId) {
    Get<SaveLoadManager>().PlayerCostumeOperation->ChangeSkin(characterId, SurvivorRow(characterId).isFemale);
    Get<SaveLoadManager>().Save(false, false);
}

bool IsUnlockStageAhead(const CharacterConfigItem& survivor) {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    // Pairs compare the world first and the stage only within the same world. For a player at 2-5,
    // both 2-6 and 3-1 are ahead, but 2-5 and 1-9 are not.
    return std::pair<int, int>(survivor.unlockWorldId, survivor.unlockStageId) >
           std::pair<int, int>(world.CurrentWorldId(), world.CurrentStageId());
}

// Owned with rarity 2 gives 1002, not owned gives -2. The offset lifts what is owned above the
// rest, and the minus sign turns the order round among the others.
int CollectionRank(RarityType rarity, bool isOwned) { return isOwned ? int(rarity) + 1000 : -int(rarity); }

// The list is taken by value, so the coins are added to a copy and the caller's rows stay as they
// were.
ResourceRows WithTournamentCoin(ResourceRows rewards, IntervalTournamentActivityType activity) {
    const auto& tournament = *Get<SaveLoadManager>().PlayerIntervalTournamentEventOperation;
    if (tournament.CanAccess())
        rewards.push_back({MoneyType::IntervalTournamentCoin, tournament.GetEarnCoin(activity)});
    return rewards;
}

std::string InHintColor(const std::string& text) { return InColor("hint", text); }

std::string StageHint(int worldId, int stageId) {
    return InHintColor(formatText("{0} ({1}-{2})", DataUtils::GetStageName(worldId, stageId), worldId, stageId));
}

void OfferHatSwitch(SwitchToggle& hatSwitch, std::function<void(bool)> whenTurned) {
    // The save notes that the hat is off, while the switch shows that it is on, hence the
    // negation.
    hatSwitch.Initialize(!Get<SaveLoadManager>().PlayerLootingOperation->IsSkinHatVisualOff(), std::move(whenTurned));
    // HatId also finds a hidden hat, so the switch stays there to bring it back.
    hatSwitch.object().parent()->setActive(HeroLook::OfPlayer().HatId() != 0);  // with its picture
}

void ShowSurvivorWords(Text& name, Text& description, int characterId) {
    name.setText(Words(LocalizeKeys::GetCharacterName(characterId)));
    description.setText(Words(LocalizeKeys::GetCharacterDescription(characterId)));
}

}  // namespace Runtime
