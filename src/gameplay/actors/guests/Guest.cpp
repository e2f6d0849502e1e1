/*
 * Runs a customer's life from the pool to its way out. Spawn rents a body and completes its data;
 * Initialize wipes what the former life left, takes over the data, starts the states and shows the
 * UI. From then on UpdateTime feeds the state manager, while callers give orders, remove them and
 * change the state. Work begun for one life is tied to LifeTimeToken, because the same object is
 * used again for later guests.
 */
#include "gameplay/actors/guests/Guest.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/assets/PoolManager.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/util/Constants.h"
#include "engine/reflect/FieldLists.h"
#include "engine/render/Model.h"
#include "gameplay/actors/guests/GuestHoldItem.h"
#include "gameplay/actors/guests/GuestStates.h"
#include "gameplay/actors/guests/GuestUI.h"
#include "gameplay/actors/guests/GuestVehicles.h"
#include "gameplay/objects/CharacterGoOnPath.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

namespace {

// The holders are optional in a guest's template, hence the test.
void ReturnChildren(const Ref<engine::Object>& holder) {
    if (holder) Get<PoolManager>().ReturnChildren(*holder);
}

}  // namespace

COMPONENT(Guest);

GuestData::~GuestData() = default;

void Guest::describe(engine::Fields<Guest>& f) {
    f.base<BaseCharacter>();
    FIELD_LIST(Guest, transformPrefab, characterSpeedType)
    OPTIONAL_LIST(Guest, ui, _handForHoldShootingItem, _positionForItemHolder, _animationHolder)
}

// Returned by reference, so it has to outlive the calls; a guest produces nothing and has nothing
// to exclude.
static const std::vector<FoodType> NoFoods;
const std::vector<FoodType>& Guest::FoodsCanProduce() const { return NoFoods; }
const std::vector<FoodType>& Guest::FoodsCantProduce() const { return NoFoods; }

GuestData::GuestData(int id, Ref<BaseCharacter> characterMain, float defaultMoveSpeed, float highOffset)
    : CharacterData(highOffset), id(id), defaultMoveSpeed(defaultMoveSpeed), characterMain(std::move(characterMain)) {}

// Delegates and then adds the group; the next one does the same for a container. No constructor
// sets both.
GuestData::GuestData(int id, Ref<BaseCharacter> characterMain, float defaultMoveSpeed, Ref<GroupGuest> group,
                     float highOffset)
    : GuestData(id, std::move(characterMain), defaultMoveSpeed, highOffset) {
    groupGuest = std::move(group);
}

GuestData::GuestData(int id, Ref<BaseCharacter> characterMain, float defaultMoveSpeed, Ref<ContainerGuest> container,
                     float highOffset)
    : GuestData(id, std::move(characterMain), defaultMoveSpeed, highOffset) {
    containerGuest = std::move(container);
}

// The address and the data are taken by value because the coroutine goes on after the caller's
// arguments are gone. defaultConfigItem is a reference and is read after the rent, so the caller
// must keep it alive until then.
Task<Ref<Guest>> Guest::Spawn(std::string address, engine::vec3 position, Ref<Runtime::GuestData> data,
                              const DefaultConfigItem& defaultConfigItem, engine::Token token) {
    const Ref<engine::Object> body = co_await Get<PoolManager>().Rent(address, true, token);
    body->setName(address + "." + std::to_string(data->id));
    body->setPosition(position);
    const Ref<Guest> guest = body->get<Guest>();
    const GameplayManager& gameplay = Get<GameplayManager>();
    // Speed and height must be in the data before Initialize, which reads them from there. An
    // event offer's fixed speed takes precedence over the configured one; without a map the height
    // given by the caller stays.
    data->defaultMoveSpeed = gameplay.IsInEventOffer() ? Constants::EVENT_OFFER_GUEST_MOVE_SPEED
                                                       : defaultConfigItem.GetSpeed(guest->CharacterSpeedType());
    if (const Ref<MapContainer>& map = gameplay.Map()) data->highOffset = map->CustomerHighOffset();
    co_await guest->Initialize(data);
    co_return guest;
}

// Remembered once per object, before anything can cover it; Initialize goes back to this look for
// each new life, which also takes off the gold.
void Guest::onCreate() { look.Remember(Visual()); }

// The order matters: leftovers go first, then the new cancel source, then the data, and the states
// last, since they use all of these. An override that needs its own fields in the states has to
// set them before calling this.
Task<> Guest::Initialize(Ref<CharacterData> characterData) {
    SelfServed = false;
    IsInEventOffer = false;
    look.Restore();
    ReturnChildren(_handForHoldShootingItem);
    ReturnChildren(_positionForItemHolder);
    object().setRotation(engine::NoRotation);
    object().setLocalScale(1);
    isGolden = false;
    ClearCharacterTargets();
    currentAnimators = animators;
    // A new source gives a token that is not cancelled, while tokens handed out in the former life
    // keep their state. It has to be there before SetupStates passes the token on.
    lifeTimeCancellationTokenSource = {};
    guestData = characterData.as<Runtime::GuestData>();
    SetUpGuestData(guestData);
    co_await SetupStates();
    if (ui) co_await ui->ShowUI(this, true);
    co_await BaseCharacter::Initialize(characterData);
}

void Guest::SetUpGuestData(const Ref<Runtime::GuestData>& data) {
    // Makes the list absent, not merely empty; AddNewOrders and GetGuestOrderToProcess test for
    // that.
    orders = {};
    id = data->id;
    characterMain = data->characterMain;
    groupGuest = data->groupGuest;
    containerGuest = data->containerGuest;
    containerGuestStayPoint = nullptr;
    isSelectedToProcess = false;
    InitStats({{Gameplay::StatType::MoveSpeed, engine::make<EntityStat>(data->defaultMoveSpeed)},
               {Gameplay::StatType::ProduceFoodTime, engine::make<EntityStat>(1.f)}});
    UpdateMoveSpeed();
    const auto follow = Gameplay::StatType::GuestMoveSpeedMultiplier;
    // Follows the main character's multiplier, so that a change of it reaches guests already on
    // the stage. Without a main character, or when it lacks the stat, there is nothing to listen
    // to.
    if (const Ref<EntityStat> stat = characterMain ? characterMain->TryGetStat(follow) : nullptr)
        guestMoveSpeedListener = StatListener(stat, [this] { UpdateMoveSpeed(); });
}

void Guest::UpdateMoveSpeed() {
    const auto multiplier = Gameplay::StatType::GuestMoveSpeedMultiplier;
    // Computed from the stats each time, not from the current value: a multiplier of 1.5 and a
    // MoveSpeed of 2 give 3. Whatever was multiplied into moveSpeed directly is lost here.
    moveSpeed = (characterMain ? characterMain->GetTotalStatValue(multiplier) : 1) *
                GetTotalStatValue(Gameplay::StatType::MoveSpeed);
}

Task<> Guest::SetupStates() {
    stateManager = engine::make<GuestStateManager>();
    GuestStates states = MakeGuestStates(*this);
    for (auto& state : MakeGuestAttackStates(*this)) states.push_back(state);
    return stateManager->Initialize(std::move(states), GuestStateType::Idle, LifeTimeToken());
}

// The listener hangs on another character's stat and its callback captures this guest, so it is
// dropped before the guest goes out of use.
void Guest::DeInitialize() {
    if (ui) ui->DeInitialize(false);
    guestMoveSpeedListener = {};
    BaseCharacter::DeInitialize();
}

void Guest::UpdateTime(float deltaTime) { stateManager->Update(deltaTime); }

Task<> Guest::ChangeToState(GuestStateType state) { return stateManager->TransitionToState(state, LifeTimeToken()); }

// The exit is set as target first, so that the new state finds it on entering.
void Guest::WalkAwayTo(Ref<ITarget> exit) {
    SetTarget(std::move(exit));
    run(ChangeToState(GuestStateType::WalkAway));
}

bool Guest::CanReachToProcess() const {
    return CurrentState() == GuestStateType::IdleForOrder && !isSelectedToProcess && !SelfServed && !IsInEventOffer;
}

bool Guest::WaitingForServeFood() const {
    const GuestStateType state = CurrentState();
    return state == GuestStateType::IdleForReceiveFood || state == GuestStateType::WalkForwardWhenIdleForReceiveFood;
}

void Guest::SetOrderPosition(int orderId, int orderRowId) {
    receiveOrderId = orderId;
    receiveOrderRowId = orderRowId;
}

void Guest::SetContainerStayPoint(Ref<Runtime::ContainerGuestSpawnPoint> stayPoint) {
    containerGuestStayPoint = std::move(stayPoint);
}

// Replaces earlier orders. The list must hold at least one order, since the first decides
// OrderedFoodType.
void Guest::SetOrders(engine::List<Ref<GuestOrder>> newOrders, bool selfServed, bool isInEventOffer) {
    orders = std::move(newOrders);
    OrderedFoodType = orders[0]->type;
    SelfServed = selfServed;
    IsInEventOffer = isInEventOffer;
}

// Adds to what is still open, and creates the list when nothing was ordered in this life. Needs at
// least one new order and a UI; OrderedFoodType switches to the first of the new ones.
void Guest::AddNewOrders(engine::List<Ref<GuestOrder>> newOrders) {
    if (!orders) orders = engine::List<Ref<GuestOrder>>::make();
    for (const Ref<GuestOrder>& order : newOrders) orders.add(order);
    OrderedFoodType = newOrders[0]->type;
    run(ui->ShowUI(this, true));
}

Task<Guest::OrdersLeft> Guest::RemoveGuestOrder(Ref<GuestOrder> guestOrder) {
    // A second handle on the same list, not a copy: removing from it changes the guest's orders.
    const engine::List<Ref<GuestOrder>> left = orders;
    left.remove(guestOrder);
    const bool sameFoodLeft =
        std::any_of(left.begin(), left.end(), [&](const auto& order) { return order->type == guestOrder->type; });
    // Settled before the UI is awaited, so it describes the moment of removal. With two orders of
    // food A and one of B, removing one A gives false for both; removing the other A makes
    // noneOfType true.
    OrdersLeft answer;
    answer.none = left.empty();
    answer.noneOfType = !sameFoodLeft;
    if (left.empty() || ui->TalkType == TalkType::None) co_await ui->ShowUI(this, true);
    co_return answer;
}

// Takes the first in list order that nobody is making, without marking it: the caller has to set
// isProcessing, or the next call returns the same one.
Ref<GuestOrder> Guest::GetGuestOrderToProcess() const {
    if (orders)
        for (const Ref<GuestOrder>& order : orders)
            if (!order->isProcessing) return order;
    return nullptr;
}

void Guest::ChangeToGolden() {
    isGolden = true;
    // The flag holds at once, the material follows when loaded. The lambda captures nothing and
    // gets the guest as a parameter, so the coroutine itself keeps it alive; the life token keeps
    // a late load from gilding the next guest in this body.
    run([](Ref<Guest> self, engine::Token life) -> Task<> {
        const Ref<engine::Material> gold = co_await Get<AssetLoader>().LoadMaterial(Constants::GOLD_MAT, life);
        self->look.Cover(gold);
    }(this, LifeTimeToken()));
}

// Takes over orders, place and facing, but not the state, the id or the UI.
void Guest::CloneData(const Guest& guest) {
    orders = guest.orders;
    OrderedFoodType = guest.OrderedFoodType;
    Visual().setRotation(guest.Visual().rotation());
    object().setPosition(guest.object().position());
}

Task<> Guest::PutItemToThrowOnHand(engine::Token token) {
    GuestHoldItem = co_await GuestHoldItem::PutInto(_positionForItemHolder, OrderedFoodType, token);
}

Task<> Guest::PutItemToShootOnHand(engine::Token token) {
    GuestHoldItem = co_await GuestHoldItem::PutInto(_handForHoldShootingItem, OrderedFoodType, token);
    // A shot item also has to know its food; the thrown one above gets it through PutInto alone.
    GuestHoldItem->FoodType = OrderedFoodType;
}

void Guest::CleanThrowItemOnHand() { ReturnChildren(_positionForItemHolder); }

void Guest::SetCharacterTargets(const RunnerTargets& targets) {
    ClearCharacterTargets();
    AddCharacterTargets(targets);
}

void Guest::AddCharacterTargets(const RunnerTargets& targets) {
    for (const RunnerTarget& target : targets) {
        CharacterGoOnPathTargets.push_back(target);
        // The mark sits on the runner itself, where others who choose a target can see that it is
        // taken.
        target->IsSelected = true;
    }
}

}  // namespace Runtime
