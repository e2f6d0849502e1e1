#pragma once
#include "core/types/FighterData.h"

namespace Runtime {

struct LootingEnemyConfigItem;
struct PVPPlayer;

/// The records that fighters are made from. What our tables don't know is left out: a save or another player's profile
/// may come from a newer game.
struct FighterRecords {
    static engine::Ref<Looting::CharacterData> OfHero();
    /// The hero's weapons, whether they are shown or not.
    static Looting::CharacterEquipmentStatInfo HeroWeapons();
    static engine::Ref<Looting::CharacterData> OfBoss(const LootingEnemyConfigItem& boss);
    static engine::Ref<Looting::PVPArenaHeroData> OfProfile(const PVPPlayer& profile, bool isOpponent);
};

}  // namespace Runtime
