/*
 * Turns the amounts that bots carry as text into big integers.
 */
#include "core/tables/event_offer/EventsOfferBotRows.h"

#include "core/util/StringExtensions.h"

namespace Runtime {

void EventsOfferBotsConfigItem::Convert() {
    // Tiers and bots are taken by reference, so the results land in the row itself. The texts stay
    // unchanged, so converting again starts from the same input.
    for (EventsOfferBotsTierConfigItem& tier : tiers)
        for (EventsOfferBotsTierBotConfigItem& bot : tier.bots) {
            bot.profitGenerateInMinutesBigInt = StringExtensions::ParseToBigInteger(bot.profitGenerateInMinutes);
            bot.firstTargetBigInt = StringExtensions::ParseToBigInteger(bot.firstTarget);
            bot.secondTargetBigInt = StringExtensions::ParseToBigInteger(bot.secondTarget);
            bot.startProfitBigInt = StringExtensions::ParseToBigInteger(bot.startProfit);
        }
}

}  // namespace Runtime
