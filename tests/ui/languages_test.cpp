/*
 * Takes pictures of crowded windows in one language after another, so that texts without enough
 * room can be seen. The suite has one run for each locale the strings know, and isWanted decides
 * which of them do any work. A run sets its language, restarts, draws the opening talk, and then
 * goes to a later stage to open, draw and close window after window.
 */
#include <set>

#include "characters/ui/CharacterWindowData.h"
#include "core/l10n/LocalizationManager.h"
#include "engine/localize/Strings.h"
#include "shop/ui/ShopWindowData.h"
#include "support/FeatureTest.h"
#include "support/Pupil.h"
#include "ui/upgrades/UpgradesModal.h"

namespace Runtime {
namespace {

/// Busy windows in another language. Each run has the languages that are hardest to lay out; the others run when the
/// filter names them: `scripts/run-tests build/quick '*Polish'`.
struct Languages : FeatureTest, testing::WithParamInterface<std::string> {
    Languages() : FeatureTest("{}", Lessons::Taught) {}

    // The filter is searched for the plain name, so '*Polish' wants Polish, while the filter '*'
    // leaves only the five hard languages.
    bool isWanted() {
        const std::set<std::string> hard = {"German", "Russian", "Thai", "Japanese", "Arabic"};
        return hard.contains(GetParam()) || GTEST_FLAG_GET(filter).find(GetParam()) != std::string::npos;
    }
    void draw(const std::string& what) {
        run(0.5f);
        savePicture(GetParam() + "-" + what);
    }
    void draw(const std::string& modalId, engine::Ref<IModalData> data) {
        open(modalId, std::move(data));
        // The id must begin with "ui-modal-", which is cut off for the picture's name:
        // "ui-modal-current-world" would give "current-world".
        draw(modalId.substr(std::string("ui-modal-").size()));
        closeWindows();
    }
};

TEST_P(Languages, HaveRoomInBusyWindows) {
    if (!isWanted()) GTEST_SKIP();
    // Set before the restart, so that the game comes up in this language.
    LocalizationManager::SetLanguage(GetParam());
    restart();
    runUntil([] { return bool(find("_goOnSign")); }, 20);
    draw("talk");

    lessons = Lessons::Recorded;
    goToStage(1, 7);
    for (const MoneyType money : {MoneyType::Gold, MoneyType::Gem, MoneyType::LootingTicket}) setOwned(money, 5000);
    raiseStall(2, 20);
    closeWindows();
    draw("home");
    draw(ModalIds::UPGRADES, engine::make<UpgradesModalData>());
    draw(ModalIds::CHARACTER, engine::make<CharacterModalData>(0));
    draw(ModalIds::SHOP, engine::make<ShopModalData>(ShopOpenType::None));
    for (const char* modal :
         {ModalIds::SETTINGS, ModalIds::SAVE_LOAD, ModalIds::VAULT, ModalIds::BOOST_INFO, ModalIds::PLAYER_INFO,
          ModalIds::DAILY_TASKS, ModalIds::BATTLE_PASS, ModalIds::LUCKY_WHEEL, ModalIds::CLAIM_HOURS,
          ModalIds::CHEST_STORAGE, ModalIds::LOOTING_GAME, ModalIds::LOOTING_PET, ModalIds::LOOTING_TACTICAL_CHEST,
          ModalIds::LOOTING_SKIN_SETS})
        draw(modal, nullptr);
}

INSTANTIATE_TEST_SUITE_P(All, Languages, testing::ValuesIn(engine::Strings::locales()),
                         [](const auto& language) { return language.param; });

}  // namespace
}  // namespace Runtime
