// What the sources of the survivors' windows and cells share.
#pragma once
#include "app/ui/Window.h"
#include "characters/ui/CharacterWindowData.h"
#include "core/messages/CharacterMessages.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CharacterLevelUpConfig.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"

namespace Runtime {

class SwitchToggle;

PlayerSurvivalFamilyOperation& Survivors();
const CharacterConfigItem& SurvivorRow(int characterId);
const CharacterLevelUpConfigItem& LevelUpRowOf(const CharacterConfigItem& survivor);
int SurvivorLevel(int characterId);  ///< 0 while not owned
bool IsSkinInUse(int characterId);
void WearSkin(int characterId);  ///< and saves
/// Whether boxes hold this survivor only from a stage on that the player hasn't reached.
bool IsUnlockStageAhead(const CharacterConfigItem& survivor);

/// Lists put the highest first: what the player has, the rarest leading, then the rest, the commonest leading.
int CollectionRank(RarityType rarity, bool isOwned);
/// The rewards of a level, and the tournament's coins while it runs. Both what is shown and what is granted.
ResourceRows WithTournamentCoin(ResourceRows rewards, IntervalTournamentActivityType activity);

std::string InHintColor(const std::string& text);
std::string StageHint(int worldId, int stageId);  ///< its name and numbers, in that colour
/// It shows and hides the hat of the looting gear, and is there only for who wears one.
void OfferHatSwitch(SwitchToggle& hatSwitch, std::function<void(bool)> whenTurned);
void ShowSurvivorWords(Text& name, Text& description, int characterId);

}  // namespace Runtime
