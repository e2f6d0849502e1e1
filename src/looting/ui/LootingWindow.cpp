/*
 * Holds shared helpers for the looting windows: closing on a tap, sounds and sale offers.
 */
#include "looting/ui/LootingWindow.h"

#include "core/audio/AudioManager.h"

namespace Runtime {
namespace {

// Takes the list by value, as it must survive the wait. The order decides: the first sale shown
// ends the search.
Task<> OfferFirstSale(std::vector<MoneyType> lacking) {
    co_await UIManager::Idle();
    for (const MoneyType money : lacking)
        if (co_await DataUtils::CheckTriggerAndDisplayFlashSale(money, false, false)) break;
}

}  // namespace

void CloseOnTap(const Ref<Button>& button, BaseModal<>& window) {
    UIExtensions::SetClickListener(button, [&window] { window.CloseOnceOpen(); });
}

void PlaySfx(std::string soundId, float loudness) {
    engine::run(Get<AudioManager>().PlaySfx(std::move(soundId), AudioEnvironmentType::None, loudness));
}

void OfferSale(std::vector<MoneyType> lacking) { engine::run(OfferFirstSale(std::move(lacking))); }

}  // namespace Runtime
