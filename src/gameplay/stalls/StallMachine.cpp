/*
 * Runs a stall's machine from its appearance to the priced food that leaves it. Show puts the
 * model in place and, for a machine that was just opened, a box whose opening leads to OnOpen. A
 * cook who arrives goes through ProcessWhenReach, GetProcessTime gives the length of the work, and
 * ProccessWhenFinished frees the machine and passes the food on by way of a pet, a worker or a
 * guest. These three ways share MakeFood, which rolls the lucky outcomes and sets the price. The
 * flag _isSelected keeps a machine reserved until its work is finished.
 */
#include "gameplay/stalls/StallMachine.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/OrderMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/Constants.h"
#include "core/util/MathHelper.h"
#include "core/util/TransformExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/pets/Pet.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveFoodPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/ThroughWallPath.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/AdsStall.h"
#include "gameplay/stalls/NewBox.h"

namespace Runtime {

using engine::BigInt;
using engine::Object;
using engine::Ref;
using engine::Task;
using engine::vec3;
using Gameplay::StatType;

COMPONENT(StallMachine);

namespace {

// Names of child objects looked up with find; the code using them copes with a child that isn't
// there.
constexpr const char* RECEIVE_PRODUCT_POSITION = "receive-product-position";
constexpr const char* BOX_CENTER_TOP = "center-top";
constexpr const char* VISUAL = "visual";

/// What the main character gives to the whole stage, and the invited helper while it is there.
float StatOfAll(StatType type) {
    const GameplayManager& gameplay = Get<GameplayManager>();
    float value = float(gameplay.GetMainStatValue(type));
    // The helper's value is added only while it is active: 0.1 from the main character and 0.05
    // from the helper make 0.15.
    if (const auto& helper = gameplay.CharacterHelper(); helper && helper->IsActive())
        value += helper->GetTotalStatValue(type);
    return value;
}

/// The pet that would earn the most with the food.
Ref<Pet> FindDeliverer(const CharacterMain& main) {
    // Stays empty when no pet can deliver, which tells the caller to go on without one. The
    // comparison is strict, so of two pets with equal bonuses the earlier one is kept.
    Ref<Pet> best;
    for (const Ref<Pet>& pet : main.Pets())
        if (pet->CanDeliverFood() && (!best || pet->BonusProfitWhenDeliverFood() > best->BonusProfitWhenDeliverFood()))
            best = pet;
    return best;
}

}  // namespace

void StallMachine::describe(engine::Fields<StallMachine>& f) {
    FIELD_LIST(StallMachine, _smallScale, _usePresetMachine, _genBoxFromMachinePosition, _machineContainer)
    OPTIONAL_LIST(StallMachine, _visualBlockContainer)
}

// May find nothing; Transform then falls back on the machine's own object.
void StallMachine::onEnable() { _produceTransform = object().find(RECEIVE_PRODUCT_POSITION); }

// Can be called again for a machine already on show. The fields are filled in first because
// PlaceModel needs the food type and the box check needs both indices. A machine still in its box
// is switched off here and comes back in OnOpen.
Task<> StallMachine::Show(int machineIndex, FoodType foodType, Ref<PlayerStallData> playerStallData) {
    _playerStallData = playerStallData;
    _foodType = foodType;
    _stallId = playerStallData->StallId;
    _machineIndex = machineIndex;
    if (!_usePresetMachine) co_await PlaceModel();

    GameplayManager& gameplay = Get<GameplayManager>();
    const bool isInBox = gameplay.IsJustOpened(_stallId, _machineIndex);
    object().setActive(!isInBox);
    if (!isInBox || gameplay.IsDisplayingNewBox(_stallId, _machineIndex)) co_return;
    // Noted before the wait for the box, so that another Show during the load stops at the check
    // above and doesn't place a second one.
    gameplay.AddDisplayedBox(_stallId, _machineIndex);
    co_await PlaceBox();
}

Task<> StallMachine::PlaceModel() {
    const std::string address = PrefabKeys::GetMachine(_foodType);
    // Each level shows all machines again, many times a second while the button is held.
    const bool isThere = _machineContainer->childCount() == 1 && _machineContainer->child(0).name() == address;
    if (!isThere) {
        PoolManager& pool = Get<PoolManager>();
        const Ref<Object> model = co_await pool.Rent(address, true, Get<GameplayManager>().StageToken());
        // Old models go back only once the new one has arrived, so the container isn't left empty
        // during the load.
        for (const Ref<Object>& old : _machineContainer->children()) pool.Return(old);
        model->setParent(_machineContainer.get(), false);
        // A pooled model may still carry the scale and pose of its last use.
        model->setLocalScale(1);
        model->setLocalPosition(vec3(0));
        model->setLocalRotation(engine::NoRotation);
    }
    // Done for a kept model too, so the container follows the marker on each Show.
    if (const Ref<Object> top = object().find(BOX_CENTER_TOP)) _machineContainer->setPosition(top->position());
}

Task<> StallMachine::PlaceBox() {
    const Ref<Object> box =
        co_await Get<PoolManager>().Rent(PrefabKeys::PREFAB_NEW_BOX_MACHINE, true, Get<GameplayManager>().StageToken());
    box->setPosition(_genBoxFromMachinePosition ? _machineContainer->position() : object().position());
    box->setRotation(engine::NoRotation);
    // The box may be opened much later, so the callback tests the machine first and answers with
    // an empty task if it is gone.
    const Ref<StallMachine> self(this);
    box->get<NewBox>()->Initialize(NewBoxType::NEW_MACHINE, [self] { return self ? self->OnOpen() : Task<>(); });
}

void StallMachine::Hide() { object().setActive(false); }
// Stops the pulse, which otherwise goes back and forth until some work is finished.
void StallMachine::DeInitialize() { _animation.kill(); }

// Runs when the player opens the box. The just-opened mark goes first: a later Show then finds the
// machine out of its box and leaves it active instead of hiding it again.
Task<> StallMachine::OnOpen() {
    GameplayManager& gameplay = Get<GameplayManager>();
    gameplay.RemoveJustOpened(_stallId, _machineIndex);
    Get<SaveLoadManager>().Save();
    object().setActive(true);
    if (const Ref<Object> visual = object().find(VISUAL)) {
        // Grows from a fifth of its size to full size in 0.3 seconds; without the visual child the
        // machine simply appears.
        visual->setLocalScale(0.2f);
        tweenScale(visual, 1, 0.3f).easing(engine::Easing::InOutSine);
    }
    _isSelected = false;
    // Sent after the machine is active and unselected, so a listener that asks IsAvailable gets
    // true.
    WorldMessenger::Publish(AvailablePointScope{}, AvailableStallMachinePointMessage{this, false});

    PlayerSettingsOperation& settings = *Get<SaveLoadManager>().PlayerSettingsOperation;
    if (!settings.ShouldShowOpenNewMachineAds(gameplay.IsInEventWorld())) co_return;
    settings.WatchOpenNewMachineAds();
    const Ref<Object> bubble =
        co_await Get<PoolManager>().Rent(PrefabKeys::PREFAB_OPEN_STALL_ADS, true, Get<GameplayManager>().StageToken());
    bubble->setPosition(_machineContainer->position());
    bubble->get<AdsStall>()->Initialize();
}

Object& StallMachine::Transform() const { return _produceTransform ? *_produceTransform : object(); }

// A pet that chooses this machine as its target doesn't reserve it. For others the mark stays
// until ProccessWhenFinished or OnOpen clears it.
void StallMachine::SetSelected(Object& selectedObj) {
    if (!selectedObj.get<Pet>()) _isSelected = true;
}

// Starts the work of a cook who has arrived. The pulse starts only if there is none yet, so tweens
// don't pile up on one container. The process target is set before the state changes, so that the
// producing state finds it in place from the start.
void StallMachine::ProcessWhenReach(BaseCharacter& character) {
    if (!_animation)
        _animation = tweenScale(_machineContainer, _smallScale ? vec3(1.05f) : vec3(1.1f, 1.15f, 1.1f), 0.4f)
                         .easing(engine::Easing::InOutSine)
                         .backAndForth();
    character.SetProcessTarget(this);
    if (auto* worker = dynamic_cast<Character*>(&character))
        run(worker->ChangeToState(CharacterStateType::ProduceFood));
    else if (auto* guest = dynamic_cast<Guest*>(&character))
        run(guest->ChangeToState(GuestStateType::ProduceFood));
}

// An instant hit ends the matter with 0. Otherwise the stall's time is divided by the summed
// speed: a ProduceTime of 6 with 1.5 from the cook and 0.5 from the stage takes 6 / 2 = 3. The
// productive boost multiplies the speed, not the time. A speed of zero or less leaves the full
// ProduceTime, which avoids dividing by zero.
float StallMachine::GetProcessTime(BaseCharacter& character) {
    if (Roll(character, StatType::InstantFoodRate, StatType::AllInstantFoodRate, PrefabKeys::PREFAB_EFFECT_INSTANT, 0))
        return 0;
    float speed = character.GetTotalStatValue(StatType::ProduceFoodTime) + StatOfAll(StatType::AllProduceFoodTime);
    if (Get<SaveLoadManager>().PlayerWorldOperation->IsEnableProductive())
        speed *= Constants::PRODUCTIVE_PRODUCE_TIME_MULTIPLIER;
    return speed > 0 ? _playerStallData->ProduceTime / speed : _playerStallData->ProduceTime;
}

bool StallMachine::Roll(const BaseCharacter& cook, StatType own, StatType ofAll, const char* effect,
                        float delay) const {
    // The two rates are added into one chance. With 0.2 and 0.05, a draw of 0.2 hits, while 0.25
    // misses because equality counts as a miss. The effect is spawned only on a hit.
    if (engine::Random::value() >= cook.GetTotalStatValue(own) + StatOfAll(ofAll)) return false;
    TransformExtensions::SpawnEffect(_machineContainer->position(), effect, delay, destroyToken());
    return true;
}

bool StallMachine::CalculateDoubledFood(const BaseCharacter& character, float delay) const {
    return Roll(character, StatType::DoubleFoodRate, StatType::AllDoubleFoodRate, PrefabKeys::PREFAB_EFFECT_DOUBLED,
                delay);
}
bool StallMachine::CalculateDivineFood(const BaseCharacter& character, float delay) const {
    return Roll(character, StatType::DivineFoodRate, StatType::AllDivineFoodRate, PrefabKeys::PREFAB_EFFECT_DIVINE,
                delay);
}
bool StallMachine::CalculatePerfectFood(const BaseCharacter& character, float delay) const {
    return Roll(character, StatType::PerfectFoodRate, StatType::AllPerfectFoodRate, PrefabKeys::PREFAB_EFFECT_PERFECT,
                delay);
}

// The order of the steps decides the price. The pet's bonus is added before the multipliers and so
// grows with them: a global factor of 2 and a bonus of 0.5 give a golden order 2.5 times
// MULTIPLY_GOLDEN_GUEST. Moving an addition past a multiplication changes what players earn.
BigInt StallMachine::GetGoldAfterProcess(bool isGolden, bool isPerfect, bool isDivine, bool isDouble,
                                         bool isPetDelivered, float bonusProfitByPetDelivered) const {
    const GameplayManager& gameplay = Get<GameplayManager>();
    float factor = gameplay.GetGlobalMultiplierProfit();
    if (isPetDelivered) factor += bonusProfitByPetDelivered;
    if (isPerfect) factor *= (1 + StatOfAll(StatType::PerfectFoodProfitMultiplier)) * Constants::MULTIPLY_PERFECT;
    if (isDivine) factor *= (1 + StatOfAll(StatType::DivineFoodProfitMultiplier)) * Constants::MULTIPLY_DIVINE;
    if (isDouble) factor *= Constants::MULTIPLY_DOUBLE;
    if (isGolden) factor *= Constants::MULTIPLY_GOLDEN_GUEST;
    // Added last, so perfect, divine, double and golden don't enlarge this share.
    if (gameplay.CharacterMain()) factor += gameplay.CharacterMain()->PercentProfitBuffedForWorkerHired();
    return MathHelper::Multiply(_playerStallData->GetGoldGainIncludeBonusProfit(), factor);
}

// Rolls for one item and prices it, so call it once per item: a second call may come out
// differently. Divine rules out perfect, whose roll is then skipped, while double can go with
// either. After a double at 0.1 the next effect waits until 0.2. A null carrier means that no pet
// bonus is paid.
StallMachine::MadeFood StallMachine::MakeFood(BaseCharacter& cook, const GuestOrder& order, const Pet* carrier) const {
    const bool isDouble = CalculateDoubledFood(cook, 0.1f);
    const float delay = isDouble ? 0.2f : 0.1f;  // one effect after the other
    const bool isDivine = CalculateDivineFood(cook, delay);
    const bool isPerfect = !isDivine && CalculatePerfectFood(cook, delay);
    return {GetGoldAfterProcess(order.isGolden, isPerfect, isDivine, isDouble, carrier,
                                carrier ? carrier->BonusProfitWhenDeliverFood() : 0),
            isPerfect, isDivine};
}

// Frees the machine before the food is dealt with, so it becomes available even if the food finds
// no place to go. The scale is reset because killing the pulse can leave the container at any size
// between its two ends. A main character without a pet able to deliver falls through to the casts
// below.
void StallMachine::ProccessWhenFinished(BaseCharacter& character) {
    _animation.kill();
    _machineContainer->setLocalScale(1);
    _isSelected = false;
    WorldMessenger::Publish(AvailablePointScope{}, AvailableStallMachinePointMessage{this, true});

    if (auto* main = dynamic_cast<CharacterMain*>(&character))
        if (const Ref<Pet> pet = FindDeliverer(*main)) return HandOverToPet(*main, pet);
    if (auto* worker = dynamic_cast<Character*>(&character))
        FinishWorker(*worker);
    else if (auto* guest = dynamic_cast<Guest*>(&character))
        FinishGuest(*guest);
}

// The food is made only if the guest is still there and a process point is found for the order.
// The main character is reported free in either case, since the pet does the walking.
void StallMachine::HandOverToPet(CharacterMain& main, const Ref<Pet>& pet) const {
    const Ref<Guest> guest = main.Guest();
    if (const Ref<ITarget> point =
            guest ? Get<GameplayManager>().TryGetProcessPoint(guest->ReceiveOrderId(), false) : nullptr) {
        const MadeFood food = MakeFood(main, *main.GuestOrder(), &*pet);
        pet->SetGuestProduced(main.GuestOrder(), food.price, food.isPerfect, food.isDivine);
        pet->SetFinalTarget(point);
        run(pet->ChangeToState(PetStateType::WalkToBringFood));
    }
    WorldMessenger::Publish(FinishedProcessScope{}, FreeStaffMessage{&main, false});
}

void StallMachine::FinishWorker(Character& worker) const {
    const GameplayManager& gameplay = Get<GameplayManager>();
    // A worker who also serves goes straight to the guest's process point; others take the food to
    // a free place for it. The place is looked up before MakeFood, so nothing is rolled or priced
    // when there is none.
    const bool serves = worker.CanOrderAndServe();
    Ref<ITarget> place;
    if (!serves)
        place = gameplay.TryGetAvailablePointToPlaceFood(object().position());
    else if (worker.Guest())
        place = gameplay.TryGetProcessPoint(worker.Guest()->ReceiveOrderId(), false);
    if (!place) return;

    const MadeFood food = MakeFood(worker, *worker.GuestOrder(), nullptr);
    worker.SetGuestProduced(worker.GuestOrder(), food.price, food.isPerfect, food.isDivine);
    // The way is set before the walking state begins, so the worker has somewhere to go when it
    // starts.
    StaffTravelPath::SendTo(worker, place);
    run(worker.ChangeToState(serves ? CharacterStateType::WalkToServeFood : CharacterStateType::WalkToPlaceFood));
}

// Here the guest is the cook, so no carrying follows: the order is marked as in process, priced,
// and reported complete at once. ProducedOrder is read after SetGuestProduced has handed over the
// result.
void StallMachine::FinishGuest(Guest& guest) const {
    const Ref<GuestOrder> order = guest.GetGuestOrderToProcess();
    if (!order) return;
    order->isProcessing = true;
    const MadeFood food = MakeFood(guest, *order, nullptr);
    guest.SetGuestProduced(order, food.price, food.isPerfect, food.isDivine);
    WorldMessenger::Publish(FinishedProcessScope{},
                            CompletedOrderMessage{guest.ProducedOrder(), nullptr, nullptr, false});
}

}  // namespace Runtime
