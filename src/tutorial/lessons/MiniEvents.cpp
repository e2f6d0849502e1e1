// The start reward of a mini event leads to its first move; that of the hunt to a catch, and to wearing it.
#include "core/messages/EventMessages.h"
#include "core/tables/events/BoatBreakerEventConfig.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "events/mini_events/zombie_hunt/ZombieHuntGameplayModal.h"
#include "tutorial/lessons/Lesson.h"

namespace Runtime::Lesson {
namespace {

/// Each look of an event has a window of its own: the lesson belongs to the one in which it was started.
class BoardGameLesson : public TutorialStepController {
protected:
    // Reads the top window while the steps are being added, not when they run. The window of the
    // event has to be open by the time SetupTutorial is called.
    static std::string GameWindow() {
        const Ref<BaseModal<>> top = Get<UIManager>().CurrentModal();
        return top ? top->path() : "";
    }

    // The path goes into the gate as a plain string, so a move stays bound to the window that was
    // on top at set up, whatever opens later.
    void AddMove(Key control, Hand hand, float pause = 0) {
        Add(Focus{.gate = {.in = GameWindow()},
                  .pause = pause,
                  .control = std::move(control),
                  .border = {30, 30},
                  .hand = hand});
    }

    // Uses the same window as the moves around it, so both follow the look in which the lesson was
    // started.
    void AddWaitFor(Ending endOfMove) { Add(Wait{.on = std::move(endOfMove), .in = GameWindow()}); }
};

struct TutorialStep_PlayBoatBreaker : BoardGameLesson {
    void SetupTutorial() override {
        const PlayerBoatBreakerEventOperation& board = *Player().PlayerBoatBreakerEventOperation;
        const int boat = board.Row().tutBoatIndex;
        // Without a boat at this index no step is added at all. The check has to come before the
        // loop, which looks the boat up by the same index.
        if (!board.BoatPositions().contains(boat)) return;
        // One move for each position of the boat, so a boat with three positions gives the slots
        // 0, 1 and 2. The key carries the index in the list, not the position stored there.
        for (int slot = 0; slot < int(board.BoatPositions().at(boat).size()); ++slot)
            AddMove({TutorialKey::BOAT_BREAKER_SLOT, slot}, Hand::Up);
        AddMove(TutorialKey::BOAT_BREAKER_BOAT, Hand::Up, 0.1f);
        AddMove(TutorialKey::BOAT_BREAKER_REWARD_MILESTONE, Hand::Down, 0.1f);
    }
};
QUICK_LESSON(PLAY_BOAT_BREAKER, TutorialStep_PlayBoatBreaker);

struct TutorialStep_PlayEasterEgg : BoardGameLesson {
    void SetupTutorial() override {
        AddMove(TutorialKey::EASTER_EGG_ROLL, Hand::Down);
        // Stands between the two moves, so that the milestone is not pointed at until the end of
        // the jump is reported.
        AddWaitFor(Message<FinishEasterEggJumpMessage>(EasterEggScope{}));
        AddMove(TutorialKey::EASTER_EGG_REWARD_MILESTONE, Hand::Up, 0.25f);
    }
};
QUICK_LESSON(PLAY_EASTER_EGG, TutorialStep_PlayEasterEgg);

struct TutorialStep_PlaySlotMachine : BoardGameLesson {
    void SetupTutorial() override {
        AddMove(TutorialKey::SLOT_MACHINE_SPIN, Hand::Down);
        // The message comes after the roll, at the end of the claim, and the move to the milestone
        // is queued behind it.
        AddWaitFor(Message<FinishSlotMachineClaimRewardAfterRolling>(SlotMachineScope{}));
        AddMove(TutorialKey::SLOT_MACHINE_REWARD_MILESTONE, Hand::Down, 1.5f);
    }
};
QUICK_LESSON(PLAY_SLOT_MACHINE, TutorialStep_PlaySlotMachine);

struct TutorialStep_PlayZombieHunt : TutorialStepController {
    // Looks the top window up anew at each call, so no step holds on to a game that has closed.
    // The result can be null when no such game is on top, and callers test it first.
    static Ref<ZombieHuntGameplayModal> CatchGame() {
        return Get<UIManager>().CurrentModal().as<ZombieHuntGameplayModal>();
    }

    // Does its work at once and returns a finished task, as it has nothing to wait for. If the
    // game is gone it does nothing.
    static Task<> FreezeCatchGame(engine::Token) {
        if (CatchGame()) CatchGame()->StopForTut();
        return {};
    }

    void SetupTutorial() override {
        // Shared by the steps that play in the same window. The detail window between them is
        // named by a single step and gets its gate there.
        const Gate inTheEvent{.in = ModalIds::ZOMBIE_HUNT_EVENT}, inTheZone{.in = ModalIds::ZOMBIE_HUNT_EVENT_ZONE};
        const std::string game = ModalIds::ZOMBIE_HUNT_GAMEPLAY;
        Add(Monologue(inTheEvent, {"zombie_hunt_introduce_talk_1", "zombie_hunt_introduce_talk_2"}));
        Add(Focus{
            .gate = inTheEvent, .control = TutorialKey::ZOMBIE_HUNT_ZONE_BUTTON, .border = {0, 0}, .hand = Hand::Down});
        Add(Focus{.gate = {.in = ModalIds::ZOMBIE_HUNT_EVENT_ZONE_DETAIL},
                  .control = TutorialKey::ZOMBIE_HUNT_ZONE_START_BUTTON});
        Add(Monologue(inTheZone, {"zombie_hunt_zone_introduce_talk_1", "zombie_hunt_zone_introduce_talk_2"}));
        Add(Focus{.gate = inTheZone, .control = TutorialKey::ZOMBIE_HUNT_ZONE_FOCUS_TARGET_BUTTON});
        Add(Monologue({.in = game},
                      {"zombie_hunt_gameplay_introduce_talk_1", "zombie_hunt_gameplay_introduce_talk_2"}));
        // The condition tests for the game before asking it, so it is false while another window
        // is on top. The next step freezes the game, which is why this one first looks for the
        // moment when a catch is possible.
        Add(Focus{.gate = {.in = game},
                  .control = TutorialKey::ZOMBIE_HUNT_GAMEPLAY_SLIDER,
                  .hint = {"zombie_hunt_gameplay_explain_1", PositionType::Top, 5},
                  .looksFor = 2,
                  .looksUntil = [] { return CatchGame() && CatchGame()->IsCanCatch(); }});
        // The press catches, so the window may close without a click.
        Add(Focus{.gate = {.skipIf = IsClosed(game), .prepare = FreezeCatchGame, .in = game},
                  .control = TutorialKey::ZOMBIE_HUNT_GAMEPLAY_CATCH_BUTTON,
                  .framed = TutorialKey::ZOMBIE_HUNT_GAMEPLAY_SLIDER,
                  .second = TutorialKey::ZOMBIE_HUNT_GAMEPLAY_CATCH_BUTTON,
                  .secondBorder = {10, 10},
                  .hand = Hand::Down,
                  .hint = {"zombie_hunt_gameplay_explain_2", PositionType::Top, 5}});
    }
};
QUICK_LESSON(INTRODUCE_ZOMBIE_HUNT, TutorialStep_PlayZombieHunt);

struct TutorialStep_EquipZombie : TutorialStepController {
    // One filled slot is enough. Uids of 0, 0 and 7 give true; 0 and 0, or no slots, give false.
    bool IsNeedless() const override {
        for (const auto& [slot, uid] : Player().PlayerLootingOperation->GetDictEquippedZombie())
            if (uid > 0) return true;
        return false;
    }

    // Handed to the gates as a function, so the list is read when a gate asks and not at set up,
    // when a catch may still be to come.
    static bool HasNoZombie() { return Player().PlayerLootingOperation->ListLootingZombiePets().empty(); }

    void SetupTutorial() override {
        const std::string event = ModalIds::ZOMBIE_HUNT_EVENT;
        const Gate inTheCollection{.skipIf = HasNoZombie, .in = ModalIds::LOOTING_ZOMBIE_COLLECTION};
        // Until the event's window is on top again the player may hunt on.
        Add(Focus{.gate = {.skipIf = IsClosed(event), .in = event},
                  .control = TutorialKey::ZOMBIE_HUNT_ZONE_CLOSE_BUTTON,
                  .border = {0, 0},
                  .hand = Hand::Down});
        Add(ToTheLootingWindow());
        // The helper builds the whole step, and only its gate is changed before it is added. The
        // condition is the reverse of HasNoZombie, since "needs" states what must hold while
        // "skipIf" states what must not.
        Focus collection = InTheLootingWindow(TutorialKey::LOOTING_ZOMBIE_COLLECTION_BUTTON, {0, 0});
        collection.gate.needs = [] { return !HasNoZombie(); };  // the hunt may have ended before the first catch
        Add(std::move(collection));
        Add(Monologue(inTheCollection, {"zombie_equip_talk_1", "zombie_equip_talk_2"}));
        // The cast fixes the type of the number in the key; a bare 0 would be an int, as the boat
        // slots are.
        Add(Focus{.gate = inTheCollection,
                  .control = {TutorialKey::LOOTING_ZOMBIE_ITEM_BUTTON, int64_t(0)},
                  .border = {20, 20}});
        // The info window is another one than the collection, so the shared gate does not fit. The
        // test for an empty list is repeated to let this step drop out along with the two before
        // it.
        Add(Focus{.gate = {.skipIf = HasNoZombie, .in = ModalIds::LOOTING_ZOMBIE_INFO},
                  .control = TutorialKey::LOOTING_ZOMBIE_EQUIP_BUTTON});
    }
};
QUICK_LESSON(INTRODUCE_EQUIP_ZOMBIE, TutorialStep_EquipZombie);

}  // namespace
}  // namespace Runtime::Lesson
