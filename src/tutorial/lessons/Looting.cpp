// The first survivor, crates, boss and skin; later tactical gear and the first battle pet.
#include "characters/ui/CharacterWindowData.h"
#include "core/util/CharacterLootingConstant.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/lessons/Lesson.h"

namespace Runtime::Lesson {
namespace {

PlayerLootingOperation& Loot() { return *Player().PlayerLootingOperation; }
bool Holds(MoneyType money, int amount) { return Player().PlayerResourceOperation->IsEnoughResource(money, amount); }
// Reads the arena's state afresh at each call. The waits below rely on that to notice when looting
// or a fight is over.
bool HeroIs(LootingStateType state) { return Get<LootingPVPArenaEntitiesManager>().LootingStateType == state; }
bool IsRoadOnTop() { return OnTop(ModalIds::LOOTING_GAME)(); }

// Three lines from one speaker, then a window in which the player picks a survivor.
struct TutorialStep_SelectCharacter : TutorialStepController {
    bool IsNeedless() const override { return IsPastStage(3); }

    static Task<> LetThePlayerPick(engine::Token token) {
        // Set before the first wait, so the back key is restricted while the old windows are still
        // closing.
        BaseTutorialManager::EnableRestrictUIBackKey(true);
        co_await CloseAllWindows(token);
        const Ref<IModalData> data = make<TutorialSelectCharacterModalData>();
        co_await UIManager::ShowWhenIdle(ModalIds::TUTORIAL_SELECT_CHARACTER, data, token);
        // Holds the task until the choice window has closed; otherwise the lesson would move on as
        // soon as it was shown.
        co_await UIManager::Closed(ModalIds::TUTORIAL_SELECT_CHARACTER, token);
    }

    void SetupTutorial() override {
        Add(Monologue(
            {.when = Unlocked(UnlockFeatureType::Looting)},
            {"conversation_map3_char1_tut3_1", "conversation_map3_char1_tut3_2", "conversation_map3_char1_tut3_3"}));
        // Does not block, for the player has to tap inside the window that this work opens.
        Add(Act{.work = LetThePlayerPick, .blocks = false});
    }
};
LESSON(SELECT_CHARACTER, TutorialStep_SelectCharacter);

// Has the player open crates until three slots are filled or the tickets run out. Its steps are
// not all known at setup: each check decides whether one more crate is added.
struct TutorialStep_Looting : TutorialStepController {
    static bool IsDressed() { return Loot().GetLootingEquipmentsDictionaryData().size() >= 3; }
    bool IsNeedless() const override { return IsPastStage(3) || IsDressed(); }

    void SetupTutorial() override {
        Focus entry = ToTheLootingWindow();
        // The shared step knows nothing of the unlock, so the condition is put into this copy
        // before it is added.
        entry.gate.when = Unlocked(UnlockFeatureType::Looting);
        Add(std::move(entry));
        AddCheck();
    }

    /// The lesson grows by one crate at a time: a find may be for a slot that is filled already.
    void AddCheck() {
        // The hero must be at rest before the count is taken, or a crate still in progress would
        // be judged too early.
        Add(Wait{.until = [] { return HeroIs(LootingStateType::None); }, .blocksWhile = IsRoadOnTop, .shows = true});
        // Decided when the step runs, not at setup. With one slot filled and two tickets, a find
        // for that same slot leaves one slot and one ticket, so another crate follows. If that
        // fills a second slot, no ticket is left and the lesson ends with two.
        Add(Act{.work = [this](engine::Token) {
            if (!IsDressed() && Holds(MoneyType::LootingTicket, 1)) AddCrate();
            return Task<>();
        }});
    }

    // The second half lets the wait end when the hero has left the Looting state without the
    // reward window being on top; the window alone could keep it waiting.
    static bool IsCrateOpen() {
        return OnTop(ModalIds::LOOTING_EQUIPMENT_REWARD)() || !HeroIs(LootingStateType::Looting);
    }

    void AddCrate() {
        Add(InTheLootingWindow(TutorialKey::LOOTING_BUTTON));
        Add(Wait{.until = IsCrateOpen, .blocksWhile = IsRoadOnTop, .shows = true});
        Add(Focus{.gate = {.in = ModalIds::LOOTING_EQUIPMENT_REWARD},
                  .control = TutorialKey::CLAIM_LOOTING_EQUIPMENT_BUTTON,
                  .hand = Hand::Down,
                  .useBlackLayer = false,
                  .endsOn = Message<ClosedLootingRewardsModalMessage>(UIScope{})});
        // Not an endless recursion: AddCheck only queues its steps, and the next AddCrate comes
        // from the act when it runs. It must stay last, as the check belongs after the claim.
        AddCheck();
    }
};
LESSON(LOOTING, TutorialStep_Looting);

/// After a lost fight it waits unseen for the win.
struct TutorialStep_FightBoss : TutorialStepController {
    // The enemy's number stands at 2 or more once the first boss is beaten, so no separate record
    // of the win is needed.
    static bool HasWon() { return Loot().LootingEnemyIdNumber() >= 2; }
    // True when the boss cannot be fought now or the hero is busy. Both boss taps are then passed
    // over, and the lesson comes to rest in its last wait.
    static bool MustWait() { return !Loot().CanFightBoss() || !HeroIs(LootingStateType::None); }
    bool IsNeedless() const override { return IsPastStage(3) || HasWon(); }

    void SetupTutorial() override {
        Add(ToTheLootingWindow());
        Add(Monologue({.in = ModalIds::LOOTING_GAME}, {"convo_unlock_zombie_fight_char1_1"}));
        Focus boss = InTheLootingWindow(TutorialKey::BOSS_BUTTON, {0, 0});
        // The same test guards the button in the boss window below, because the state may change
        // between the two taps.
        boss.gate.skipIf = MustWait;
        Add(std::move(boss));
        Add(Focus{.gate = {.skipIf = MustWait, .in = ModalIds::LOOTING_FIGHT_BOSS_INFO},
                  .control = TutorialKey::FIGHT_BOSS_BUTTON,
                  .hand = Hand::Down});
        // Taps are blocked only during a fight with the looting window on top. After a loss the
        // hero leaves the Fight state, and the player is free while the lesson waits for HasWon.
        Add(Wait{.until = HasWon, .blocksWhile = [] { return HeroIs(LootingStateType::Fight) && IsRoadOnTop(); }});
    }
};
LESSON(FIGHT_BOSS, TutorialStep_FightBoss);

// One step that points back at the crates after a defeat.
struct TutorialStep_IntroduceLootingAfterLose : TutorialStepController {
    void SetupTutorial() override {
        Focus crates = InTheLootingWindow(TutorialKey::LOOTING_BUTTON);
        crates.gate.skipIf = IsClosed(ModalIds::LOOTING_GAME);  // the whole mode was left
        Add(std::move(crates));
    }
};
QUICK_LESSON(INTRODUCE_LOOTING_AFTER_LOSE, TutorialStep_IntroduceLootingAfterLose);

/// Whoever starts it names the skin's slot LOOTING_EQUIPMENT_ITEM.
struct TutorialStep_IntroduceLootingSkin : TutorialStepController {
    // Frames the slot, then has one line spoken in the item's window. The line is passed over when
    // the first stall is at its top level, but the slot is shown all the same.
    void SetupTutorial() override {
        Focus slot = InTheLootingWindow(TutorialKey::LOOTING_EQUIPMENT_ITEM, {0, 0});
        slot.pause = 0.75f;  // the skin flies there
        Add(std::move(slot));
        Add(Monologue({.skipIf = IsFirstStallAtItsTop, .in = ModalIds::LOOTING_EQUIPMENT_INFO},
                      {"convo_unlock_looting_skin_char1_1"}));
    }
};
QUICK_LESSON(INTRODUCE_LOOTING_SKIN, TutorialStep_IntroduceLootingSkin);

// The longest way here: from the stage to the looting window, through a tactical draw and back to
// the list to equip an item. One equipped tactical item makes it needless.
struct TutorialStep_IntroduceTactical : TutorialStepController {
    bool IsNeedless() const override {
        return IsPastStage(5) || Loot().GetEquippedLootingTacticalEquipments().size() > 0;
    }
    bool IsAvailable() const override {
        // The unlock is asked in addition to the base test, which must stay for its own conditions
        // to count.
        return Unlocked(UnlockFeatureType::Tactical)() && TutorialStepController::IsAvailable();
    }

    // The qualified name calls the base class's own IsShowing, even if TutorialManager overrides
    // it. A plain call could give another answer.
    static bool IsStageQuiet() { return !Get<TutorialManager>().BaseTutorialManager::IsShowing(); }

    /// They may have been spent while the lesson waited, and only a draw ends its frame.
    static bool HasTheTickets() {
        return Holds(MoneyType::TacticalTicket, CharacterLootingConstant::TACTICAL_SMALL_TICKETS_REQUIRED);
    }

    static std::string FirstOwnedItem() {
        // Finds the lowest id, whatever the order of the container: 12, 5 and 9 give 5. The start
        // value is larger than any id, so the first item replaces it.
        int first = INT32_MAX;
        for (const auto& [id, item] : Loot().GetLootingTacticalEquipments()) first = std::min(first, id);
        return TutorialConstants::GetTacticalItemDefineButton(first);
    }

    static Task<> BackToTheItems(engine::Token token) {
        // One frame passes before Idle is asked, so that a window change set off by the closing
        // result can begin and be waited for.
        co_await engine::nextFrame(token);
        co_await UIManager::Idle(token);
        // If the list itself has been closed there is nothing to return to, and no message goes
        // out. Otherwise only the windows above it are hidden.
        if (const auto items = Get<UIManager>().FindModal(ModalIds::LOOTING_TACTICAL_EQUIPMENT))
            WorldMessenger::Publish(UIScope{}, HideModalsAboveMessage(false, items));
    }

    void SetupTutorial() override {
        const std::string items = ModalIds::LOOTING_TACTICAL_EQUIPMENT;
        Add(Talk{.gate = {.when = IsStageQuiet, .over = {ModalIds::LOOTING_GAME}},
                 .lines = {First("convo_unlock_tactical_char1_1"), Second("convo_unlock_tactical_char2_1")}});
        Add(ToTheLootingWindow());
        Add(InTheLootingWindow(TutorialKey::TACTICAL_BUTTON));
        Add(Focus{.gate = {.in = items},
                  .control = TutorialKey::GET_MORE_TACTICAL_BUTTON,
                  .hand = Hand::Down,
                  .endsOn = Message<InitializedTacticalChestModalMessage>(UIScope{})});
        // The tickets are checked again here through needs, as the talk and the taps before it
        // leave time to spend them.
        Add(Focus{.gate = {.in = ModalIds::LOOTING_TACTICAL_CHEST, .needs = HasTheTickets},
                  .control = TutorialKey::GACHA_TACTICAL_BUTTON,
                  .hand = Hand::Down,
                  .endsOn = Message<InitializedTacticalGachaResultMessage>(UIScope{})});
        // The draw's result closes in its own time. This wait must come before the return to the
        // list, or the result would be hidden while the player still looks at it.
        Add(Wait{.on = Message<ClosedTacticalGachaResultMessage>(UIScope{}), .shows = true, .in = items});
        Add(Act{.work = BackToTheItems});
        // FirstOwnedItem is passed uncalled, since at setup the draw has not happened and there
        // may be no item to name.
        Add(Focus{.gate = {.in = items}, .control = FirstOwnedItem, .hand = Hand::Down});
        Add(Focus{
            .gate = {.in = items}, .pause = 0.25f, .control = TutorialKey::EQUIP_TACTICAL_BUTTON, .hand = Hand::Down});
    }
};
QUICK_LESSON(INTRODUCE_TACTICAL, TutorialStep_IntroduceTactical);

// Leads to the pet chest and its first draw, after a talk that introduces the pets.
struct TutorialStep_IntroduceBattlePet : TutorialStepController {
    bool IsNeedless() const override {
        // Fewer than 15 pet tickets make it needless, as does any pet already owned: 14 tickets
        // drop the lesson, 15 and no pet let it run.
        return IsPastStage(6) || !Holds(MoneyType::PetTicket, 15) || !Loot().GetLootingPetsData().empty();
    }

    void SetupTutorial() override {
        Add(Talk{.gate = {.over = {ModalIds::LOOTING_GAME}},
                 .lines = {First("convo_unlock_pet_char1_1"), Second("convo_unlock_pet_char2_1")}});
        Add(ToTheLootingWindow());
        Add(InTheLootingWindow(TutorialKey::BATTLE_PET_BUTTON));
        Add(Focus{.gate = {.in = ModalIds::LOOTING_PET_CHEST},
                  .control = TutorialKey::GACHA_BATTLE_PET_BUTTON,
                  .hand = Hand::Down,
                  .endsOn = Message<InitializedGachaModalMessage>(UIScope{})});
    }
};
LESSON(INTRODUCE_BATTLE_PET, TutorialStep_IntroduceBattlePet);

}  // namespace
}  // namespace Runtime::Lesson
