/*
 * Describes a customer and the data it starts a life with. GuestData goes into Initialize, which
 * copies the parts into the guest and calls the two protected hooks, SetUpGuestData and then
 * SetupStates; derived guests change their behaviour there. Afterwards the state manager decides
 * what the guest does, and the setters and order methods supply what its states and the workers
 * ask for. Until the first Initialize there is no state manager, so CurrentState, UpdateTime and
 * ChangeToState must wait for it.
 */
#pragma once
#include "core/types/ActorStates.h"
#include "engine/base/List.h"
#include "gameplay/actors/BaseCharacter.h"
#include "gameplay/actors/ModelLook.h"
#include "gameplay/actors/StateManager.h"
#include "gameplay/objects/RunnerTarget.h"

namespace Runtime {

class ContainerGuest;
class ContainerGuestSpawnPoint;
struct DefaultConfigItem;
class GroupGuest;
class GuestAnimationEventHolder;
class GuestHoldItem;
class GuestUI;

using GuestStateManager = StateManager<GuestStateType, BaseState<GuestStateType>>;

// Input for one life. The guest keeps a reference to it, and kinds such as the zombie derive from
// it to bring more.
struct GuestData : CharacterData {
    GuestData(int id, engine::Ref<BaseCharacter> characterMain, float defaultMoveSpeed, float highOffset);
    GuestData(int id, engine::Ref<BaseCharacter> characterMain, float defaultMoveSpeed,
              engine::Ref<GroupGuest> groupGuest, float highOffset);
    GuestData(int id, engine::Ref<BaseCharacter> characterMain, float defaultMoveSpeed,
              engine::Ref<ContainerGuest> containerGuest, float highOffset);
    ~GuestData() override;

    int id = 0;  ///< its number on the stage
    // Spawn overwrites it; a guest initialized without Spawn uses the value given here. It becomes
    // the base of the MoveSpeed stat.
    float defaultMoveSpeed = 0;
    // May be null. If present, its GuestMoveSpeedMultiplier scales this guest's speed.
    engine::Ref<BaseCharacter> characterMain;
    engine::Ref<GroupGuest> groupGuest;          ///< none when it came alone
    engine::Ref<ContainerGuest> containerGuest;  ///< likewise
};

/// A customer.
class Guest : public BaseCharacter {
public:
    // Describes the list after the removal. `none` implies `noneOfType`, but not the other way
    // round.
    struct OrdersLeft {
        bool none = false;        ///< no order at all
        bool noneOfType = false;  ///< none of the removed one's food
    };

    /// Brings a guest of that template to a place. Its speed and walking height are added to its data.
    static engine::Task<engine::Ref<Guest>> Spawn(std::string address, engine::vec3 position,
                                                  engine::Ref<Runtime::GuestData> data,
                                                  const DefaultConfigItem& defaultConfigItem, engine::Token token);

    bool CanProduceAll() const override { return false; }
    bool CanOrderAndServe() const override { return false; }
    const std::vector<FoodType>& FoodsCanProduce() const override;
    const std::vector<FoodType>& FoodsCantProduce() const override;
    Runtime::CharacterSpeedType CharacterSpeedType() const override { return characterSpeedType; }
    Runtime::CharacterType CharacterType() const override { return Runtime::CharacterType::Guest; }
    engine::Ref<BaseCharacter> Main() const override { return characterMain; }
    int Id() const override { return id; }
    engine::Task<> Initialize(engine::Ref<CharacterData> characterData) override;
    void DeInitialize() override;
    void UpdateTime(float deltaTime) override;

    GuestStateType CurrentState() const { return stateManager->CurrentStateKey(); }
    // False as well for guests who serve themselves, belong to an event offer or are already
    // selected.
    bool CanReachToProcess() const;  ///< waits for a worker who takes its order
    // Stays true while it moves up in the line, not just while it stands.
    bool WaitingForServeFood() const;
    // Bound to the token of the current life.
    engine::Task<> ChangeToState(GuestStateType state);
    void WalkAwayTo(engine::Ref<ITarget> exit);

    void SetOrderPosition(int orderId, int orderRowId);
    void SetWaitingOrderPoint(int index) { waitingOrderPointIndex = index; }
    void SetContainerStayPoint(engine::Ref<ContainerGuestSpawnPoint> stayPoint);
    // Reserves the guest, so that a second worker is not sent: CanReachToProcess stays false until
    // CleanForNew or the next life.
    void SetSelectedToProcess() { isSelectedToProcess = true; }
    void CleanForNew() { isSelectedToProcess = false; }

    // Replaces the list, whereas AddNewOrders extends it. Both need at least one order.
    void SetOrders(engine::List<engine::Ref<GuestOrder>> orders, bool selfServed, bool isInEventOffer);
    void AddNewOrders(engine::List<engine::Ref<GuestOrder>> orders);
    // The order leaves the list at once; the task ends after the UI has been renewed, if that was
    // necessary.
    engine::Task<OrdersLeft> RemoveGuestOrder(engine::Ref<GuestOrder> guestOrder);
    engine::Ref<GuestOrder> GetGuestOrderToProcess() const;                         ///< none when all are being made
    const engine::List<engine::Ref<GuestOrder>>& Orders() const { return orders; }  ///< absent until it has ordered

    void ChangeToGolden();
    /// Goes on in another guest's place.
    void CloneData(const Guest& guest);

    // Either of these sets GuestHoldItem, which the attack needs, and picks the item by
    // OrderedFoodType; so orders or CloneData must come first.
    engine::Task<> PutItemToThrowOnHand(engine::Token token);
    engine::Task<> PutItemToShootOnHand(engine::Token token);
    void CleanThrowItemOnHand();
    // The runners that it attacks; nobody else gets them.
    void SetCharacterTargets(const RunnerTargets& targets);
    void AddCharacterTargets(const RunnerTargets& targets);
    // Empties this guest's list and leaves the runners themselves unchanged.
    void ClearCharacterTargets() { CharacterGoOnPathTargets.clear(); }
    // To be called when a stat behind the speed changes; it overwrites direct changes to
    // moveSpeed.
    void UpdateMoveSpeed();

    int ReceiveOrderId() const { return receiveOrderId; }
    int ReceiveOrderRowId() const { return receiveOrderRowId; }
    int WaitingOrderPointIndex() const { return waitingOrderPointIndex; }
    bool IsInGroupGuest() const { return bool(groupGuest); }
    const engine::Ref<Runtime::GroupGuest>& GroupGuest() const { return groupGuest; }
    bool IsInContainerGuest() const { return bool(containerGuest); }
    const engine::Ref<Runtime::ContainerGuest>& ContainerGuest() const { return containerGuest; }
    // Null from the start of each life until SetContainerStayPoint.
    const engine::Ref<Runtime::ContainerGuestSpawnPoint>& ContainerGuestSpawnPoint() const {
        return containerGuestStayPoint;
    }
    bool IsSelectedToProcess() const { return isSelectedToProcess; }
    bool IsGolden() const { return isGolden; }
    // May be null, as the UI is optional in the template.
    const engine::Ref<GuestUI>& UI() const { return ui; }
    const engine::Ref<GuestAnimationEventHolder>& AnimationHolder() const { return _animationHolder; }
    const std::string& TransformPrefab() const { return transformPrefab; }
    const engine::Ref<Runtime::GuestData>& GuestData() const { return guestData; }

    bool SelfServed = false;  ///< makes its food itself
    bool IsInEventOffer = false;
    // Food of the first order in the batch that came last. It stays after that order is removed,
    // so the guest still knows what it holds and how to use it.
    FoodType OrderedFoodType{};
    engine::Ref<Runtime::GuestHoldItem> GuestHoldItem;
    // Attacked one after another, in this order.
    RunnerTargets CharacterGoOnPathTargets;

    void onCreate() override;
    static void describe(engine::Fields<Guest>& f);

protected:
    // Comes before SetupStates, so the states can rely on what it sets. An override that skips the
    // base version has to set the speed and the stats itself.
    virtual void SetUpGuestData(const engine::Ref<Runtime::GuestData>& guestData);
    // Must create stateManager and start it with the life token; other methods use it without a
    // test.
    virtual engine::Task<> SetupStates();

    std::string transformPrefab;  ///< how the addresses of the models begin that food turns it into
    engine::Ref<GuestUI> ui;
    Runtime::CharacterSpeedType characterSpeedType = Runtime::CharacterSpeedType::Guest;
    engine::Ref<engine::Object> _handForHoldShootingItem;
    engine::Ref<engine::Object> _positionForItemHolder;
    engine::Ref<GuestAnimationEventHolder> _animationHolder;

    int id = 0;
    bool isGolden = false;
    int receiveOrderId = 0, receiveOrderRowId = 0;
    int waitingOrderPointIndex = 0;
    engine::Ref<Runtime::GroupGuest> groupGuest;
    engine::Ref<Runtime::ContainerGuest> containerGuest;
    engine::Ref<Runtime::ContainerGuestSpawnPoint> containerGuestStayPoint;
    // Filled in onCreate, covered by ChangeToGolden and restored by Initialize.
    ModelLook look;
    bool isSelectedToProcess = false;
    // Absent before the first order of a life, empty once the last has been removed.
    engine::List<engine::Ref<GuestOrder>> orders;
    engine::Ref<BaseCharacter> characterMain;
    engine::Ref<GuestStateManager> stateManager;
    engine::Ref<Runtime::GuestData> guestData;
    // Replaced by an empty one in DeInitialize, which ends the subscription.
    StatListener guestMoveSpeedListener;
};

}  // namespace Runtime
