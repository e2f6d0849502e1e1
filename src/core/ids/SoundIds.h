/*
 * Holds the string ids of the game's sound effects and music as compile-time constants, so that a
 * mistyped constant fails to compile where a mistyped string would not. Nothing is loaded or
 * played here; callers pass the chosen string on. Effect ids start with "sound-" and music ids
 * with "music-", which keeps the two groups apart even as plain strings.
 */
#pragma once

namespace Runtime {

// The values are C strings, so == between two of them compares addresses; compare through
// std::string_view to compare the text.
struct SoundIds {
    static constexpr const char* CLICK = "sound-click";
    static constexpr const char* FOOT_STEP = "sound-footstep";
    static constexpr const char* CLICK_GACHA = "sound-click-gacha";
    static constexpr const char* FINISH_PROCESS_ORDER = "sound-finish-process-order";
    static constexpr const char* INVESTOR_APPEAR = "sound-investor-appear";
    static constexpr const char* OPEN_GACHA_BOX = "sound-open-gacha-box";
    static constexpr const char* OPEN_POPUP = "sound-open-popup";
    static constexpr const char* RECEIVE_COIN = "sound-receive-coin";
    static constexpr const char* REWARD_CLAIM = "sound-reward-claim";
    static constexpr const char* UNBOX = "sound-unbox";
    static constexpr const char* UNBOX_FAST = "sound-unbox-fast";
    static constexpr const char* UPGRADE_STAR_MACHINE = "sound-upgrade-star-machine";
    static constexpr const char* SOUND_UNLOCK_UPGRADE = "sound-unlock-upgrade";
    static constexpr const char* OPEN_NEW_STAGE = "sound-open-new-stage";
    static constexpr const char* CORRECT = "sound-correct";
    static constexpr const char* BOAT_BREAKER_HIT = "sound-boat-breaker-hit";
    // Not the same id as LUCKYWHEEL_SOUND further down, whose value is "sound-luckywheel-sound".
    // Swapping the two constants asks for another sound.
    static constexpr const char* LUCKY_WHEEL = "sound-lucky-wheel";
    static constexpr const char* CHARACTER_MALE_HURT = "sound-male-hurt";
    static constexpr const char* CHARACTER_FEMALE_HURT = "sound-female-hurt";
    // Ends in "hit" where the male and female ids end in "hurt", so one pattern can't build all
    // three from the kind of character.
    static constexpr const char* CHARACTER_ZOMBIE_HURT = "sound-zombie-hit";
    // The last letter of the name is lower case, and C++ names are case-sensitive, so code that
    // uses it must spell it this way.
    static constexpr const char* ZOMBIE_ATTACk = "sound-zombie-attack";
    static constexpr const char* BATTLE_START = "sound-battle-start";
    static constexpr const char* BATTLE_END = "sound-battle-end";
    static constexpr const char* LOOT = "sound-loot";
    static constexpr const char* END_TRANSITION = "sound-end-transition";
    static constexpr const char* WEAPON_EQUIP = "sound-weapon-equipped";
    // The id names an explosion, not a shot, so look for the sound by value and not by the
    // constant's name. EXTRA_WORKER_APPEAR is bound to "sound-explosion-magic" in the same manner.
    static constexpr const char* SHOOT_BIG = "sound-explosion-fireball";
    static constexpr const char* LEVEL_UP = "sound-level-up";
    static constexpr const char* LEVEL_UP_BIG = "sound-level-up-big";
    static constexpr const char* WIN = "sound-win";
    static constexpr const char* LOSE_LOOTING = "sound-lose-looting";
    static constexpr const char* ARENA_WIN = "sound-arena-win";
    static constexpr const char* ARENA_LOSE = "sound-arena-lose";
    static constexpr const char* SOUND_TYPE_1 = "sound-type-1";
    static constexpr const char* SOUND_TYPE_2 = "sound-type-2";
    static constexpr const char* SOUND_TYPE_3 = "sound-type-3";
    static constexpr const char* SOUND_TYPE_4 = "sound-type-4";
    static constexpr const char* EXTRA_WORKER_APPEAR = "sound-explosion-magic";
    static constexpr const char* SPECIAL_CLICK = "sound-special-click";
    static constexpr const char* ROLLING = "sound-rolling";
    static constexpr const char* LUCKYWHEEL_SOUND = "sound-luckywheel-sound";
    static constexpr const char* SOUND_TICK = "sound-tick";
};

struct MusicIds {
    static constexpr const char* BACKGROUND_W1_1 = "music-background-w1-1";
    static constexpr const char* BACKGROUND_W1_2 = "music-background-w1-2";
    static constexpr const char* BACKGROUND_W1_3 = "music-background-w1-3";
    static constexpr const char* BACKGROUND_W1_4 = "music-background-w1-4";
    static constexpr const char* BACKGROUND_W1_5 = "music-background-w1-5";
    // The w numbers go from 2 to 4, and neither has a track suffix, unlike w1 with its tracks 1 to
    // 5. Code that puts an id together from such numbers must allow for both.
    static constexpr const char* BACKGROUND_W2 = "music-background-w2";
    static constexpr const char* BACKGROUND_W4 = "music-background-w4";
    static constexpr const char* BACKGROUND_EVENT_1 = "music-background-event-1";
    static constexpr const char* BACKGROUND_EVENT_2 = "music-background-event-2";
    static constexpr const char* BACKGROUND_EVENT_3 = "music-background-event-3";
    static constexpr const char* BACKGROUND_EVENT_4 = "music-background-event-4";
    // Number 5 is split into 5-1 to 5-5 and has no plain "music-background-event-5", while 1 to 4
    // have one id each.
    static constexpr const char* BACKGROUND_EVENT_5_1 = "music-background-event-5-1";
    static constexpr const char* BACKGROUND_EVENT_5_2 = "music-background-event-5-2";
    static constexpr const char* BACKGROUND_EVENT_5_3 = "music-background-event-5-3";
    static constexpr const char* BACKGROUND_EVENT_5_4 = "music-background-event-5-4";
    static constexpr const char* BACKGROUND_EVENT_5_5 = "music-background-event-5-5";
    static constexpr const char* LOOTING_BACKGROUND = "music-looting-background";
    static constexpr const char* LOOTING_BATTLE = "music-looting-battle";
    static constexpr const char* ARENA_BACKGROUND = "music-arena-background";
    static constexpr const char* ARENA_BATTLE = "music-arena-battle";
    static constexpr const char* TRANSITION = "music-transition";
    static constexpr const char* BACKGROUND_SLOT_MACHINE = "music-background-slot-machine";
    static constexpr const char* BACKGROUND_EASTER_EGG = "music-background-easter-egg";
    static constexpr const char* PLAY_ZOMBIE_CHASE = "music-play-zombie-chase";
    // This value is also the beginning of the next one, so match whole ids, not prefixes.
    static constexpr const char* ZOMBIE_HUNT = "music-background-zombie-hunt";
    static constexpr const char* ZOMBIE_HUNT_GAMEPLAY = "music-background-zombie-hunt-gameplay";
};

}  // namespace Runtime
