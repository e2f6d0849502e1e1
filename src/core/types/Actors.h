#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

/// What an actor is.
ENUM(CharacterType, int32_t, UI = -1, Character = 0, Guest = 1, CarGuest = 2, Dummy = 3, ZombieOnMap = 4)

ENUM(CharacterSpeedType, int32_t, Normal = 0, Car = 1, Horse = 2, Boat = 3, Guest = 4, ZombieOnMap = 5)

ENUM(StaffType, int32_t, None = 0, CanDoBoth_Cashier = 1, CanOrderAndProduceSome_Waiter = 2,
     CanProduceAllOrSome_Chef = 3)

ENUM(StaffVisualType, int32_t, Cashier = 0, Chef = 1, Waiter = 2)

/// Kinds of stage upgrades.
ENUM(UpgradeType, int32_t, DecreaseProduceTime = 0, BonusCashier = 1, BonusProfit = 2, BonusCustomer = 3,
     IncreaseCashierSpeed = 4, DecreaseProduceTimeAll = 5, BonusProfitAll = 6, BonusIsland = 7, BonusRoyalCustomer = 8,
     BonusChef = 10, BonusWaiter = 11, BonusCar = 30, IncreaseChefSpeed = 40, IncreaseWaiterSpeed = 41,
     IncreaseTravelSpeed = 42, IncreaseOlympusHorseSpeed = 43)

ENUM(EmotionType, int32_t, None = 0, Angry = 1, Cry = 2, Happy = 3, Hurt = 4, Joke = 5, Love = 6, Like = 7, Silence = 8)

ENUM(TalkType, int32_t, None = 0, WaitOrder = 1, ReceiveOrder = 2)

ENUM(NewBoxType, int32_t, NEW_MACHINE = 0, NEW_STAFF = 1, NEW_RECEIVE_POINT = 2)

ENUM(PetPositionType, uint8_t, Left = 0, Right = 1)

ENUM(CostumeType, int32_t, None = 0, Hat = 1, Cloth = 2, LeftTool = 3, RightTool = 4)

ENUM(CostumePositionType, uint8_t, Hat = 0, RightTool = 1, LeftTool = 2, Cloth = 3, Bell = 4, Shoe = 80, Glove = 90,
     None = 100)

ENUM(CharacterBodyPartType, int32_t, None = 0, Head = 1, Cloth = 2, Body = 3, Eye = 4, Hat = 5, Glass = 6,
     RightHand = 7, LeftHand = 8)

}  // namespace Runtime
