#pragma once
#include "../support/SeenOffers.h"
#include "RankTest.h"
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/ids/AddressText.h"
#include "core/ids/WindowIds.h"
#include "data/operations/events/MiniEventClaims.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "events/mini_events/ui/MiniEventWindowData.h"

namespace Runtime {

/// A player who has reached the mini events, on the 3rd of June.
class MiniEventTest : public RankTest {
protected:
    /// Restarts in a season that runs until the 9th. The next, in the other look, runs from the 20th to the 26th.
    void startEvent(EventId eventId, int look = 1) {
        if (eventId == EventId::ZombieHunt) goToStage(1, 6);
        unlock(UnlockFeatureType::MiniGameEvent);
        const auto season = [](int id, int look, const std::string& from, const std::string& to) {
            const std::string number = std::to_string(look);
            return R"({"id": )" + std::to_string(id) + R"(, "data_id": )" + number + R"(, "visual_id": )" + number +
                   R"(, "start_time": "2026-06-)" + from + R"(T00:00:00Z", "end_time": "2026-06-)" + to +
                   R"(T00:00:00Z"})";
        };
        restartWithRemote("{\"" + SnakeName(eventId) + R"(_event": {"seasons": [)" + season(901, look, "03", "09") +
                          "," + season(902, 3 - look, "20", "26") + "]}}");
        markOffersAsSeen();
        closeWindows();
    }

    /// Opens a board event's window and waits until its leaderboard is joined.
    void openEvent(EventId eventId, int tab = 0) {
        open(ModalIds::GetMiniEventModal(eventId, MiniEventClaims::Season(eventId).VisualId()),
             engine::make<MiniEventSheetContainerModalData>(tab));
        waitUntilLoaded();
    }

    /// While something is drawn or on its way, its window can't be left.
    static bool isLocked() {
        const auto window = Get<UIManager>().CurrentModal();
        return window && window->IgnoredBackKey();
    }

    void waitUntilLoaded() {
        runUntil([&] { return !find("_loading"); });
        settle();
    }

    /// A board event's game, with the start coins claimed.
    void enterGame(EventId eventId, int look = 1) {
        startEvent(eventId, look);
        openEvent(eventId);
        press("_claimStartRewardButton");
    }
};

}  // namespace Runtime
