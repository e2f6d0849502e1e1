/*
 * Runs the digging game: a tap on a slot pays a coin, reveals the slot in the saved board and
 * grants gems for a hit, and a found boat can then be claimed for coins. The board operation holds
 * the truth, and slots and boats are redrawn from it by UpdateUI, so animations may be cut short
 * without losing anything. Once the whole board can be claimed, UpdateUIStart shows its reward.
 * Claiming that generates a new board and publishes a message, which this sheet hears itself and
 * answers with a full redraw.
 */
#include "app/ui/Window.h"
#include "core/messages/EventMessages.h"
#include "core/tables/events/BoatBreakerEventConfig.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "engine/reflect/AtLeast.h"
#include "events/mini_events/boat_breaker/BoatBreakerCells.h"
#include "events/mini_events/games/GameParts.h"
#include "events/mini_events/ui/MiniEventGameSheet.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// Boats lie hidden under the slots, and each dig costs a coin. All is granted at the tap, and only shown later.
struct BoatBreakerGameplaySheet : MiniEventGameSheet {
    using Look = BoatBreakerSlotItemControl::Look;
    static constexpr int SLOTS = PlayerBoatBreakerEventOperation::SIDE * PlayerBoatBreakerEventOperation::SIDE;

    std::string _collectSound;
    Ref<Button> _claimCompleteBoardRewardButton;
    Ref<Object> _claimCompleteBoardGameObject;
    Ref<ControlContainer> _completeBoardContainer;
    engine::AtLeast<SLOTS, Ref<BoatBreakerSlotItemControl>> _slots;
    std::vector<Ref<BoatBreakerBoatItemControl>> _boats;

    BoatBreakerGameplaySheet()
        : MiniEventGameSheet(EventId::BoatBreaker, TutorialId::PLAY_BOAT_BREAKER,
                             TutorialKey::BOAT_BREAKER_REWARD_MILESTONE) {}

    static PlayerBoatBreakerEventOperation& Board() { return *Get<SaveLoadManager>().PlayerBoatBreakerEventOperation; }
    static PlayerResourceOperation& Wallet() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

    Task<> BaseInitializeAfterInit() override {
        UIExtensions::SetClickListener(_claimCompleteBoardRewardButton, [this] { ClaimCompleteBoardReward(); });
        // RegenerateBoats relies on this listener to redraw the new board, as it does not call
        // UpdateUI itself.
        Listen<UpdateBoatBreakerUIMessage>(BoatBreakerScope{}, [this] { UpdateUI(); });
        for (int index = 0; index < SLOTS; ++index) _slots[index]->Initialize([this, index] { OnClickSlot(index); });
        for (const auto& boat : _boats) boat->Initialize([this] { OnClaimBoat(); });
        UpdateUI();
        return ResourceItemControl::ShowAll(_completeBoardContainer, Board().Row().completeBoardRewards);
    }

    /// A dig that was left by a change of tabs would never show what it found.
    void onEnable() override {
        if (IsAlive()) UpdateUI();
    }

    void UpdateUIStart() override {
        MiniEventGameSheet::UpdateUIStart();
        // The start rewards come first: while they wait, the finished board's reward stays hidden.
        const bool isComplete = !Board().ShouldClaimStartRewards() && Board().ShouldClaimCompleteBoardReward();
        _claimCompleteBoardGameObject->setActive(isComplete);
        if (!isComplete) return;
        ShowAgain(*_congratsParticleSystem);
        PlaySfx(SoundIds::WIN);
    }

    static Look LookOf(int index) {
        // Tested first, so a covered slot gives no hint of a boat below it. BoatAt is negative
        // where there is none.
        if (!Board().IsRevealedSlot(index)) return Look::Covered;
        const int boat = Board().BoatAt(index);
        if (boat < 0) return Look::Miss;
        return Board().IsBoatFound(boat) ? Look::UnderBoat : Look::Hit;
    }

    void UpdateUI() {
        // Show ends digs that are still playing, so this also settles slots whose clip was
        // interrupted.
        for (int index = 0; index < SLOTS; ++index) _slots[index]->Show(LookOf(index));
        const auto positions = Board().BoatPositions();
        for (const auto& boat : _boats) {
            const int index = boat->BoatIndex();
            const bool isOnBoard = positions.contains(index);
            // Boats that this board does not use are hidden here, and must not reach the lookup of
            // their position below.
            boat->UpdateBoat(isOnBoard && Board().IsBoatFound(index), Board().IsClaimedBoatRevealed(index));
            if (!isOnBoard) continue;
            boat->PlaceOver(positions.at(index));
            if (index == Board().Row().tutBoatIndex) NameForLesson(*boat, positions.at(index));
        }
    }

    void NameForLesson(const BoatBreakerBoatItemControl& boat, const engine::List<int32_t>& slots) {
        TutorialManager& lessons = Get<TutorialManager>();
        lessons.DefineButton(TutorialKey::BOAT_BREAKER_BOAT, boat.get<engine::Rect>());
        const std::string key(engine::enumName(TutorialKey::BOAT_BREAKER_SLOT));
        // The lesson finds the slots by their order within the boat, with the suffixes _0, _1 and
        // so on, not by their index on the board.
        for (int i = 0; i < int(slots.size()); ++i)
            lessons.DefineButton(formatText("{0}_{1}", key, i), _slots[slots[i]]->get<engine::Rect>());
    }

    void OnClickSlot(int index) {
        // The payment stands last because it takes the coin: a slot that is already revealed must
        // not cost anything.
        if (Board().IsRevealedSlot(index) || !TryPayCoins(1, ResourceSpendSourceType::BoatBreakerDig)) return;
        PlaySfx(_collectSound);
        const int boatIndex = Board().BoatAt(index);
        // Must come before LookOf, which reads the board and would otherwise still answer Covered.
        const PlayerBoatBreakerEventOperation::Revealed dug = Board().RevealSlot(index, boatIndex);
        _slots[index]->Dig(LookOf(index));
        if (dug.isHit) {
            const ResourceData gems(MoneyType::Gem, Board().Row().findingCorrectTileGemReward);
            // The wallet is filled now and just the flight waits, so leaving the sheet during the
            // delay costs the player no gems.
            Wallet().AddResource(gems, ResourceEarnSourceType::FoundTileBoatBreaker);
            // A find that completes a boat flies after 0.3 seconds, just before RevealBoat shows
            // the picture at 0.35; other hits wait 0.65.
            run(DisplaySlotRewardAsync(gems, _slots[index]->object().position(), dug.isBoatFound ? 0.3f : 0.65f));
        }
        if (dug.isBoatFound) OnBoatFound(boatIndex);
        Get<SaveLoadManager>().Save();
    }

    void OnBoatFound(int boatIndex) {
        // Plays the tool on all the boat's slots together. For the slot just tapped this replaces
        // the action that its own Dig has set.
        for (const int slot : Board().BoatPositions().at(boatIndex)) _slots[slot]->Dig(Look::UnderBoat);
        run(RevealBoat(boatIndex));
        PlaySfx(SoundIds::CORRECT);
        if (!Board().IsFoundAllAvailableSlots()) return;

        PlaySfx(SoundIds::UPGRADE_STAR_MACHINE);
        for (int index = 0; index < SLOTS; ++index) {
            // Uncovers the rest of the board without payment. RevealSlot reports whether a slot
            // was open before, so those keep their look and their running dig; the others are
            // drawn as Miss without asking LookOf, which supposes that no boat is left under them.
            if (Board().RevealSlot(index, Board().BoatAt(index)).wasRevealed) continue;
            _slots[index]->Show(Look::Miss);
            _slots[index]->DisplayExpose();
        }
    }

    Task<> DisplaySlotRewardAsync(ResourceData gems, engine::vec3 position, float delay) {
        co_await engine::delay(delay, Life());
        PlaySfx(SoundIds::SOUND_UNLOCK_UPGRADE);
        FlyReward(gems, position);
    }

    Task<> RevealBoat(int boatIndex) {
        co_await engine::delay(0.35f, Life());
        // Until this moment the boat is hidden and CanClaim is false, so a tap on another boat
        // does not take it along yet.
        for (const auto& boat : _boats)
            if (boat->BoatIndex() == boatIndex) boat->UpdateBoat(true, Board().IsClaimedBoatRevealed(boatIndex));
    }

    /// A tap on one boat takes all that wait.
    void OnClaimBoat() {
        for (const auto& boat : _boats)
            if (boat->CanClaim()) ClaimBoat(*boat);
        // Claiming the last boat can make the board's own reward due, and this brings up its
        // panel.
        if (Board().ShouldClaimCompleteBoardReward()) UpdateUIStart();
        Get<SaveLoadManager>().Save();
    }

    void ClaimBoat(BoatBreakerBoatItemControl& boat) {
        const int index = boat.BoatIndex();
        // Asks the board again rather than trust the picture, so that a boat cannot pay twice.
        if (!Board().IsBoatFound(index) || Board().IsClaimedBoatRevealed(index)) return;
        const BoatBreakerEventConfigItem& season = Board().Row();
        const ResourceData coins(season.playMoneyType, season.findingBoatCoinReward);
        Wallet().AddResource(coins, ResourceEarnSourceType::FoundBoatBoatBreaker);
        Board().ClaimRevealBoatRewards(index);

        PlaySfx(SoundIds::REWARD_CLAIM);
        // Also clears CanClaim, so the next tap on a boat passes this one over.
        boat.UpdateBoat(true, true);
        const engine::List<int32_t> slots = Board().BoatPositions().at(index);
        // The two rewards start from the two ends of the boat, so they do not cover each other
        // unless it has a single slot.
        FlyReward({season.milestoneMoneyType, 1}, _slots[slots[0]]->object().position());
        FlyReward(coins, _slots[slots->back()]->object().position());
        for (const int slot : slots) _slots[slot]->DisplayExpose();
    }

    void ClaimCompleteBoardReward() {
        if (!Board().ShouldClaimCompleteBoardReward()) return;
        const ResourceRows granted =
            Wallet().AddResources(Board().Row().completeBoardRewards, ResourceEarnSourceType::CompleteBoardBoatBreaker);
        // Comes after the grant, since a new board ends the claim that the check above asks for.
        // Its save also stores the rewards just added.
        RegenerateBoats();
        PlaySfx(SoundIds::REWARD_CLAIM);
        DataUtils::DisplayRewards(granted, _completeBoardContainer->object().position());
        // With the new board in place this hides the reward panel again.
        UpdateUIStart();
    }

    void RegenerateBoats() {
        Board().GenerateNewBoard(Board().Row());
        Get<SaveLoadManager>().Save();
        WorldMessenger::Publish(BoatBreakerScope{}, UpdateBoatBreakerUIMessage{});
    }

    FIELDS_AND_BASE(BoatBreakerGameplaySheet, MiniEventGameSheet, _collectSound, _claimCompleteBoardRewardButton,
                    _claimCompleteBoardGameObject, _completeBoardContainer, _slots, _boats)
    CALLS(BoatBreakerGameplaySheet, RegenerateBoats)
};
COMPONENT(BoatBreakerGameplaySheet);

}  // namespace
}  // namespace Runtime
