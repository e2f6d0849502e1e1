/*
 * Declares the pages of the debug panel together with the values typed into them. A page's
 * describePage binds its fields to inputs and registers commands, which read the fields when
 * pressed. Work that has to wait for a table, a server or a scene is declared as a Task.
 * DebugManager installs pages by type, so a new page must also be named in its list before it
 * appears.
 */
#pragma once
#include "core/types/Events.h"
#include "core/types/Products.h"
#include "core/types/Quests.h"
#include "devtools/cheats/DebugBehavior.h"

// The pages of the debug panel. A page's commands stand in its `describePage`.
namespace Runtime {

// ---- EconomyCheats.cpp

struct DebugQuickCheat : DebugBehavior {
    void describePage(DebugPage& page) override;
    static Task<> DeleteAccount();
    static Task<> ReloadGame() { return DataUtils::ReloadGame(); }
};

struct DebugResource : DebugBehavior {
    MoneyType _moneyType{};
    // Kept as text because an amount may carry letters, as "10bz" does, and it is parsed only when
    // a command is pressed.
    std::string _value = "100000";
    void describePage(DebugPage& page) override;
    // Takes text so that the typed value and the fixed "10bz" pass through the same parsing and
    // checks.
    void ChangeMoney(const std::string& amountText, bool isRemoved) const;
};

struct DebugGachaBox : DebugBehavior {
    // _value is the number of boxes to grant; at its default of 0, Add ends without doing
    // anything.
    int _gachaBoxId = 0, _value = 0;
    void describePage(DebugPage& page) override;
    Task<> Add(ResourceType kind);
};

struct DebugCheatStage : DebugBehavior {
    // Text that need not be a number while it is being typed, since StepToStage parses it on the
    // press. The defaults lead to stage 2 of world 1.
    std::string _worldId = "1", _stageId = "2";
    int _changeStageModeType = 1;  ///< the only switch of the reward run
    void describePage(DebugPage& page) override;
    void StepToStage();

private:
    // True from the request of a stage until a message reports the arrival; another jump is
    // refused meanwhile.
    bool _isJumping = false;
    // Holds the subscriptions that clear _isJumping. They belong to the page because they must
    // outlive the call of StepToStage.
    engine::Subscriptions _arrivals;
};

struct DebugCheatQuest : DebugBehavior {
    int _targetId = 0, _questvalue = 0;
    QuestType _questType{};
    void describePage(DebugPage& page) override;
};

// ---- CollectionCheats.cpp

struct DebugEquipment : DebugBehavior {
    // _number is read by AddCharacter alone, and _level by AddEquipment alone.
    int _equipmentId = 0, _characterId = 0, _level = 0, _number = 0;
    void describePage(DebugPage& page) override;
};

struct DebugPet : DebugBehavior {
    int _petId = 0;
    RarityType _rarityType{};
    void describePage(DebugPage& page) override;
    void AddPet() const;
};

struct DebugLootingEquipment : DebugBehavior {
    // _id serves several commands, and each reads it differently: as an enemy number, a skin set,
    // a looting pet or a piece of looting equipment.
    int _characterExp = 0, _tacticalId = 0, _tacticalNumber = 0, _id = 0, _level = 0, _star = 0;
    RarityType _rarity{};
    void describePage(DebugPage& page) override;
    void SetEnemyId() const;
    void AddTactical() const;
    void AddFullSkinWithGeneralId() const;
    void AddPet() const;
    void AddLootingEquipment() const;
};

struct DebugZombiePet : DebugBehavior {
    int _zombieId = 0, _level = 0;
    void describePage(DebugPage& page) override;
};

// ---- ../events/ArenaCheats.cpp

struct DebugCheatArena : DebugBehavior {
    // CreateBotsForArena refuses a zero in any of these, so all of them must be filled in first.
    int _numberOfCheat = 0, _minElo = 0, _maxElo = 0, _seasonId = 0, _rankId = 0;
    void describePage(DebugPage& page) override;
    Task<> CreateBotsForArena();
};

struct DebugSimulateBattle : DebugBehavior {
    // Ids of rows in SimulateBattleConfig; the first is not read when the local player takes that
    // side.
    int _firstPlayerId = 0, _secondPlayerId = 0;
    void describePage(DebugPage& page) override;
    Task<> StartBattle(bool usesLocalPlayer);
};

/// Answers in the log.
struct DebugGameManager : DebugBehavior {
    bool _isWon = false;
    int _myElo = 0, _opponentElo = 0;
    void describePage(DebugPage& page) override;
    void Calculate() const;
    static void ShowRemoteConfig();
};

// ---- ../events/EventCheats.cpp

struct DebugCheatEventOffer : DebugBehavior {
    int _id = 0, _cardNumber = 0, _levelStall = 0, _skipHours = 0;
    void describePage(DebugPage& page) override;
    void UpdateLevelStallEvent() const;
};

struct DebugEventTime : DebugBehavior {
    int _currentEventId = 1, _offsetFromNow = 0, _duration = 3, _dataId = 1, _visualId = 1;
    EventId _eventId{};
    void describePage(DebugPage& page) override;
};

struct DebugOnboardEvent : DebugBehavior {
    EventId _eventType{};
    bool _allEventTypes = true;
    void describePage(DebugPage& page) override;
};

struct DebugReturnReward : DebugBehavior {
    void describePage(DebugPage& page) override;
};

struct DebugSegment : DebugBehavior {
    void describePage(DebugPage& page) override;
};

struct DebugToolShowPackage : DebugBehavior {
    IAPProductId _iapProductId{};
    void describePage(DebugPage& page) override;
    void ShowEventOfferPackage() const;
};

struct DebugWorldEvent : DebugBehavior {
    EventBadge _badgeId{};
    EventId _eventId{};
    EventMode _eventMode{};
    int _minutes = 60;
    /// The only way into a world event: lets the sample one run for so long from now, and opens its gate.
    static Task<> StartWorldEvent(int minutes);
    void describePage(DebugPage& page) override;
};

// ---- ../live_ops/LiveOpsModals.cpp

struct DebugLiveOps : DebugBehavior {
    void describePage(DebugPage& page) override;
};

}  // namespace Runtime
