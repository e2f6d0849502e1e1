/*
 * Declares the conversions between the reasons for an ad and their names, numbers and fixed-size
 * texts. One macro list of the members is expanded several times, into a count, a set of name
 * constants and a set of functions. The remaining functions ask the reflection of the enum
 * instead. A member added to the enum therefore has to be added to the list too, or Length and the
 * constants won't know it while the lists of values will.
 */
#pragma once
#include <span>
#include <string>
#include <vector>

#include "core/types/Products.h"

// clang-format off
#define REWARD_ADS_TYPES(X)                                                                                            \
    X(None)                                                                                                            \
    X(BoostAds)                                                                                                        \
    X(MultiplyOfflineRewards) X(ShopAds) X(GachaAds) X(OfflineAds) X(InviteHelperExtend) X(InviteHelper) X(Investor)   \
        X(InviteHelperInWorldEvent) X(InvestorInWorldEvent) X(MultiplyOfflineRewardsInWorldEvent)                      \
            X(BoostAdsInWorldEvent) X(ResetHelper) X(FastUpgradeStall) X(FastUpgradeGeneral) X(OpenNewMachine)         \
                X(FastUpgradeStallEvent) X(LoopAdsGem) X(LoopAdsExtraWorker) X(LoopAdsLoot) X(LoopAdsArena)            \
                    X(LoopAdsProductive) X(BossWinAds) X(ArenaWinAds) X(Tactical) X(KillZombieGameplay)                \
                        X(KillZombieMinus) X(LevelUpBoxMinus) X(LuckyWheel) X(GetBattlePassKey) X(HiddenStash)         \
                            X(ShopAdsEventOffer) X(GiveCurrencyEventOffer) X(InvestorEventOffer) X(BoostAdsEventOffer) \
                                X(GetBoatBreakerCoin) X(GetEasterEggCoin) X(GetSlotMachineCoin) X(SevenDaysReward)     \
                                    X(DailyTaskQuest) X(SlowZombieHunt)
// clang-format on

namespace Runtime {

/// A short text in a value of 64 bytes.
struct FixedString64 {
    // Two bytes of length and 62 of text make up the 64 exactly, without padding.
    uint16_t length = 0;
    // Zeroed at the start, so the bytes after the text are zero and it can also be read as a C
    // string.
    char bytes[62] = {};

    explicit FixedString64(std::string_view text = {});  ///< its first 61 bytes
    std::string_view View() const { return {bytes, length}; }
};

/// Names of the reasons for an ad, and back. A value without a name is written as its number.
struct RewardAdsTypeExtensions {
#define X(Member) +1
    // Every member expands to "+1": a list of three would read "0 +1 +1 +1" and give 3.
    static constexpr int Length = 0 REWARD_ADS_TYPES(X);
#undef X

    // AsMemory gives a view of one shared list, while AsNativeArray builds a new vector that the
    // caller owns. The groups below keep to the same split.
    struct Values {
        static std::span<const RewardAdsType> AsMemory();
        static std::vector<RewardAdsType> AsNativeArray() { return engine::enumValues<RewardAdsType>(); }
    };
    struct UnderlyingValues {
        static std::span<const int32_t> AsMemory();
        static std::vector<int32_t> AsNativeArray();
    };
    struct Names {
// The # turns the member into its own text, so X(ShopAds) declares a constant ShopAds that holds
// "ShopAds".
#define X(Member) static constexpr std::string_view Member = #Member;
        REWARD_ADS_TYPES(X)
#undef X
        static std::string Get(RewardAdsType value);
        static std::span<const std::string_view> AsMemory();
    };
    struct FixedNames {
// These are functions and not constants because Get looks the name up at run time. A member in the
// list that the enum lacks fails to compile here.
#define X(Member) \
    static FixedString64 Member() { return Get(RewardAdsType::Member); }
        REWARD_ADS_TYPES(X)
#undef X
        static FixedString64 Get(RewardAdsType value);
        static std::vector<FixedString64> AsNativeArray();
    };
    using DisplayNames = Names;
    using FixedDisplayNames = FixedNames;

    static std::string ToStringFast(RewardAdsType value) { return Names::Get(value); }
    // DisplayNames is another name for Names, so this gives the same text as ToStringFast.
    static std::string ToDisplayStringFast(RewardAdsType value) { return DisplayNames::Get(value); }
    static FixedString64 ToFixedStringFast(RewardAdsType value) { return FixedNames::Get(value); }
    static FixedString64 ToFixedDisplayStringFast(RewardAdsType value) { return FixedDisplayNames::Get(value); }
    // The longest number, -2147483648, takes 11 characters, so none is ever cut.
    static FixedString64 ToFixedString(int32_t value) { return FixedString64(std::to_string(value)); }
    static int32_t ToUnderlyingValue(RewardAdsType value) { return int32_t(value); }
    /// Writes nothing when it doesn't fit. `format` is that of a number, as in `formatText`.
    static bool TryFormat(RewardAdsType value, std::span<char16_t> destination, int& charsWritten,
                          std::string_view format = {});
    // A value counts as defined when reflection has a name for it. Names::Get, FixedNames::Get and
    // TryFormat all choose between name and number by this test.
    static bool IsDefined(RewardAdsType value) { return !engine::enumName(value).empty(); }
    static bool IsDefinedRewardAdsType(std::string_view name);
    /// A name, or any whole number.
    static bool TryParse(std::string_view name, RewardAdsType& value, bool ignoreCase = false);
};

}  // namespace Runtime
