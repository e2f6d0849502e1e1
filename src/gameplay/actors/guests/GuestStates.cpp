/*
 * Defines what guests on foot and cars do in each state, and ties those states to the bubble over
 * their heads. General idle, walk and path states are wrapped: entering one may show or hide the
 * bubble, and UpdateState runs the timers for complaints, goodbyes and work at a machine. Showing
 * the bubble can take several frames, so entries that wait for it check afterwards whether the
 * guest is still in their state. The two functions at the end build one set of state objects for
 * one guest, and these are entered again and again, so an entry has to reset what the last one
 * left.
 */
#include "gameplay/actors/guests/GuestStates.h"

#include "core/Get.h"
#include "core/ids/LocalizeKeys.h"
#include "core/types/TypeExtensions.h"
#include "engine/number/Random.h"
#include "gameplay/actors/MoveStates.h"
#include "gameplay/actors/guests/CarGuest.h"
#include "gameplay/actors/guests/GuestUI.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

using engine::Random;
using engine::Ref;
using engine::Task;
using engine::Token;

// Wraps a general state and keeps the owner as a Guest, so that the states below reach its bubble
// and orders without a cast. It is a plain reference: the guest has to outlive its states.
template <class Base>
class GuestState : public Base {
public:
    GuestState(GuestStateType state, Guest& owner) : Base(state, owner), guest(owner) {}

protected:
    /// Fighters don't talk, nor does anybody on the event's map; of the others only one at a time.
    bool MayTalk(TalkType type) const {
        const GameplayManager& gameplay = Get<GameplayManager>();
        return !FoodTypeExtensions::IsThrowToZombie(guest.OrderedFoodType) &&
               !FoodTypeExtensions::IsUsedToShootZombie(guest.OrderedFoodType) && !gameplay.IsInEventOffer() &&
               gameplay.CanDisplayGuestTalk(type);
    }
    /// An entry that has waited for the bubble must not make a guest stand that has walked on meanwhile.
    bool IsOver(const Token& token) const { return token.isCancelled() || guest.CurrentState() != this->StateKey; }

    Guest& guest;
};

using GuestIdleState = GuestState<BaseIdleState<GuestStateType>>;

class GuestIdleDefault final : public GuestIdleState {
public:
    using GuestIdleState::GuestIdleState;

    Task<> EnterState(Token token) override {
        // Not forced, so only orders are hidden; an emotion or a talk on show stays.
        if (guest.UI()) guest.UI()->DeInitialize(false);
        return GuestIdleState::EnterState(token);
    }
};

/// Waits, and after a while shows once what it thinks of that.
class GuestImpatientState : public GuestIdleState {
public:
    using GuestIdleState::GuestIdleState;

    // Runs through three phases: waiting up to _limitTime, complaining for AngryTime(), then the
    // orders again. With a limit of 10 s and 1.5 s of anger the complaint comes at about 10 s and
    // the orders return at about 11.5 s. _isAngry stays set after that, so there is no second
    // complaint until StartWaiting clears it.
    void UpdateState(float deltaTime) override {
        if (_isAngry) {
            if (_currentTime < AngryTime()) {
                _currentTime += deltaTime;
            } else if (!_isFinishedAngry) {
                _isFinishedAngry = true;
                // Needs no force: emotion and talk both mark the orders as not shown, so ShowUI
                // builds them again.
                run(guest.UI()->ShowUI(&guest, false));
            }
        } else if (_currentTime >= _limitTime) {
            _isAngry = true;
            _isFinishedAngry = false;
            _currentTime = 0;
            Complain();
        } else {
            _currentTime += deltaTime;
        }
    }

protected:
    void StartWaiting(float shortest, float longest) {
        // _currentTime is deliberately not set back here: a guest that has waited 6 s and now
        // draws a limit of 10 complains after 4 more.
        _isAngry = false;
        _limitTime = Random::range(shortest, longest);
    }
    virtual float AngryTime() const { return 1.5f; }
    virtual void Complain() { ShowEmotion(); }
    void ShowEmotion() {
        const bool hurts = FoodTypeExtensions::IsCanShowHurtEmotion(guest.OrderedFoodType);
        const EmotionType angry = hurts ? EmotionType::Hurt : EmotionType::Angry;
        guest.UI()->ShowEmotion(Random::range(0, 2) == 0 ? angry : EmotionType::Cry);
    }

private:
    float _currentTime = 0;  // runs on when the guest only steps forward
    float _limitTime = 0;
    bool _isAngry = false;
    bool _isFinishedAngry = false;
};

class GuestIdleForOrder final : public GuestImpatientState {
public:
    using GuestImpatientState::GuestImpatientState;

    Task<> EnterState(Token token) override {
        guest.UI()->DeInitialize(false);
        StartWaiting(8, 14);
        return GuestImpatientState::EnterState(token);
    }
};

class GuestIdleForReceiveFood final : public GuestImpatientState {
public:
    using GuestImpatientState::GuestImpatientState;

    Task<> EnterState(Token token) override {
        co_await guest.UI()->ShowUI(&guest, false);
        if (IsOver(token)) co_return;
        co_await GuestImpatientState::EnterState(token);
        // Drawn only after both waits, so an entry that was given up above leaves the limit and
        // the mood as they were.
        StartWaiting(10, 15);
    }

protected:
    // Asked anew in each frame of the complaint. ShowTalk sets the bubble's TalkType and
    // ShowEmotion clears it, so a line of talk gets 4 s to be read and an emotion 2.5 s.
    float AngryTime() const override { return guest.UI()->TalkType != TalkType::None ? 4 : 2.5f; }
    void Complain() override {
        // If the draw or the permission fails, an emotion takes the place of the talk, so the
        // complaint is shown either way.
        const bool talks = Random::range(0, 2) != 0 && MayTalk(TalkType::WaitOrder);
        if (talks)
            guest.UI()->ShowTalk(CharacterTalkLocalizeKeys::GetRandomTalkWhenWaitOrder(), TalkType::WaitOrder);
        else
            ShowEmotion();
    }
};

/// A guest who serves itself works at a machine.
class GuestProduceFood final : public GuestIdleState {
public:
    using GuestIdleState::GuestIdleState;

    Task<> EnterState(Token token) override {
        co_await guest.UI()->ShowUI(&guest, false);
        if (IsOver(token)) co_return;
        isProcessedFinished = false;
        // ShowUI returns early when the orders are on show already and then leaves the progress
        // bar as it was, so it is switched on here.
        guest.UI()->SetEnableProgress(true);
        currentTimeProcess = 0;
        limitProcessTime = guest.ProcessTarget()->GetProcessTime(guest);
        UpdateProcessUI();
        co_await GuestIdleState::EnterState(token);
    }
    void UpdateState(float deltaTime) override {
        // The frame that fills the bar still returns; the work is finished in the next one. With a
        // limit of 2 s and frames of 0.5 s, four frames fill the bar and the fifth hands over the
        // result.
        if (currentTimeProcess < limitProcessTime) {
            currentTimeProcess += deltaTime;
            UpdateProcessUI();
            return;
        }
        if (isProcessedFinished) return;
        // Set before the call below, so that later frames in this state don't finish the same work
        // twice.
        isProcessedFinished = true;
        guest.UI()->SetEnableProgress(false);
        Ref<IShouldProcess>(guest.ProcessTarget())->ProccessWhenFinished(guest);
    }

private:
    void UpdateProcessUI() {
        // Work that takes no time shows a full bar instead of dividing by zero.
        guest.UI()->UpdateProgress(limitProcessTime > 0 ? currentTimeProcess / limitProcessTime : 1);
    }

    float currentTimeProcess = 0;
    float limitProcessTime = 0;
    bool isProcessedFinished = false;
};

/// Steps one row forward; the bubble keeps showing what it shows.
using GuestWalkToForwardState = GuestState<BaseWalkState<GuestStateType>>;

class GuestWalkState : public GuestWalkToForwardState {
public:
    using GuestWalkToForwardState::GuestWalkToForwardState;

    Task<> EnterState(Token token) override {
        // Forced, unlike on standing idle: an emotion or a talk has to go as well before the guest
        // sets off.
        if (guest.UI()) guest.UI()->DeInitialize(true);
        return GuestWalkToForwardState::EnterState(token);
    }
};

class GuestWalkAwayState final : public GuestWalkState {
public:
    using GuestWalkState::GuestWalkState;

    Task<> EnterState(Token token) override {
        _currentTime = 0;
        _maxTimeDisplay = 0;
        _isHide = false;
        guest.CleanThrowItemOnHand();
        // The walk's entry clears the bubble, so the goodbye has to come after it or it would be
        // wiped at once.
        co_await GuestWalkState::EnterState(token);
        SayGoodbye();
    }
    void UpdateState(float deltaTime) override {
        // Hides the goodbye once its time is up, while the walk goes on in every frame. Without a
        // goodbye _maxTimeDisplay is 0 and the hiding is done in the first frame.
        if (_currentTime < _maxTimeDisplay) {
            _currentTime += deltaTime;
        } else if (!_isHide) {
            _isHide = true;
            guest.UI()->DeInitialize(true);
        }
        GuestWalkState::UpdateState(deltaTime);
    }

private:
    void SayGoodbye() {
        // Where talking is allowed, about 40% say something; of the other 60% three in ten look
        // happy, which makes 18%, and 42% leave without a sign. Where it isn't allowed, 30% look
        // happy.
        const bool talks = Random::value() <= 0.4f && MayTalk(TalkType::ReceiveOrder);
        if (talks) {
            _maxTimeDisplay = 4.5f;
            guest.UI()->ShowTalk(guest.OrderedFoodType == FoodType::ToiletPaper
                                     ? CharacterTalkLocalizeKeys::GetRandomToiletPaperTalk()
                                     : CharacterTalkLocalizeKeys::GetRandomReceivedOrderTalk(),
                                 TalkType::ReceiveOrder);
        } else if (Random::value() < 0.3f) {
            _maxTimeDisplay = 2;
            guest.UI()->ShowEmotion(EmotionType::Happy);
        }
    }

    float _currentTime = 0;
    float _maxTimeDisplay = 0;
    bool _isHide = false;
};

// Keep leaves the bubble as the state before left it.
enum class Bubble { Keep, Show, Hide };

/// A state of a car, whose bubble is shown or hidden when it begins.
template <class Base, Bubble bubble>
class CarState final : public GuestState<Base> {
public:
    using GuestState<Base>::GuestState;

    Task<> EnterState(Token token) override {
        // The base depends on a template parameter, so its members are found only through this->.
        // Showing may take several frames, hence the check before the base state is entered.
        if constexpr (bubble == Bubble::Show) co_await this->guest.UI()->ShowUI(&this->guest, false);
        if constexpr (bubble == Bubble::Hide) this->guest.UI()->DeInitialize(false);
        if (!this->IsOver(token)) co_await GuestState<Base>::EnterState(token);
    }
};

}  // namespace

GuestStates MakeGuestStates(Guest& guest) {
    using engine::make;
    // One class may serve several keys. The key given here is what IsOver compares with the
    // guest's current state, so it has to be the one under which the state is entered.
    return {make<GuestIdleDefault>(GuestStateType::Idle, guest),
            make<GuestIdleForOrder>(GuestStateType::IdleForOrder, guest),
            make<GuestIdleForReceiveFood>(GuestStateType::IdleForReceiveFood, guest),
            make<GuestIdleState>(GuestStateType::IdleInWaitingOrder, guest),
            make<GuestIdleState>(GuestStateType::IdleWaitToRemove, guest),
            make<GuestWalkState>(GuestStateType::WalkToOrder, guest),
            make<GuestWalkAwayState>(GuestStateType::WalkAway, guest),
            make<GuestWalkToForwardState>(GuestStateType::WalkForwardWhenIdleForReceiveFood, guest),
            make<GuestWalkToForwardState>(GuestStateType::WalkForwardWhenIdleForOrder, guest),
            make<GuestWalkState>(GuestStateType::WalkToWaitingOrder, guest),
            make<GuestProduceFood>(GuestStateType::ProduceFood, guest)};
}

GuestStates MakeCarStates(CarGuest& car) {
    using Stand = BaseIdleState<GuestStateType>;
    using Drive = GoByPath<GuestStateType>;
    // Base and bubble appear in no parameter and can't be deduced, which is why the calls below
    // spell out operator(). The conversion to the common Ref lets different CarState types stand
    // in one list.
    const auto make = [&]<class Base, Bubble bubble>(GuestStateType key) {
        return Ref<BaseState<GuestStateType>>(engine::make<CarState<Base, bubble>>(key, car));
    };
    return {make.operator()<Stand, Bubble::Keep>(GuestStateType::Idle),
            make.operator()<Stand, Bubble::Keep>(GuestStateType::IdleForOrder),
            make.operator()<Stand, Bubble::Show>(GuestStateType::IdleWaitToMoveCarNextWaitingPoint),
            make.operator()<Stand, Bubble::Show>(GuestStateType::IdleForReceiveFood),
            make.operator()<Stand, Bubble::Keep>(GuestStateType::IdleInWaitingOrder),
            make.operator()<Drive, Bubble::Hide>(GuestStateType::WalkToOrder),
            make.operator()<Drive, Bubble::Show>(GuestStateType::WalkToNextCarWaitingPoint),
            make.operator()<Drive, Bubble::Show>(GuestStateType::WalkToReceiveFoodPoint),
            make.operator()<Drive, Bubble::Hide>(GuestStateType::WalkAway),
            make.operator()<Drive, Bubble::Keep>(GuestStateType::WalkToWaitingOrder)};
}

}  // namespace Runtime
