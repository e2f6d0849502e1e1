#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

/// Everything that stalls sell.
ENUM(FoodType, int32_t, None = 0, ToiletPaper = 1, Water = 2, BulletproofVest = 3, Pistol = 4, Bullet = 5,
     FuelGasStation = 6, Oil = 7, MolotovCocktail = 8, Burger = 9, HotDog = 10, Fries = 11, Pizza = 12, Taco = 13,
     Burrito = 14, Sandwich = 15, Coffee = 16, Donut = 17, IceCream = 18, Popcorn = 19, FuelBox = 20, Cookie = 21,
     Cake = 22, Cupcake = 23, Pie = 24, Chocolate = 25, Candy = 26, Lollipop = 27, Honey = 28, Milk = 29, Tea = 30,
     Juice = 31, Soda = 32, Smoothie = 33, BubbleTea = 34, Coconut = 35, Watermelon = 36, Banana = 37, Apple = 38,
     Pineapple = 39, Strawberry = 40, Cherry = 41, Grapes = 42, Peach = 43, Mango = 44, Lemon = 45, Corn = 46,
     Carrot = 47, Salad = 48, Soup = 49, Ramen = 50, Curry = 51, Rice = 52, RiceBall = 53, Sushi = 54, Shrimp = 55,
     Crab = 56, Lobster = 57, Oyster = 58, Fish = 59, Steak = 60, Chicken = 61, Bacon = 62, Egg = 63, Pancakes = 64,
     Waffle = 65, Cheese = 66, Bread = 67, Croissant = 68, Bagel = 69, Pretzel = 70, Dumpling = 71, Falafel = 72,
     Kebab = 73, Paella = 74, Spaghetti = 75, MoonCake = 76, Dango = 77, Pudding = 78, ShavedIce = 79, Medicine = 80,
     Bandage = 81, Flashlight = 82, Battery = 83, Backpack = 84, Tent = 85, Radio = 86, Candle = 87, Soap = 88,
     Umbrella = 89, Bicycle = 90, FireSword = 10001, FireArrow = 10002, WildFire = 10003, FireBomb = 10004,
     DragonGlass = 10005, PetSeaHorse = 20001, PetOctopus = 20002, PetCrab = 20003, PetStingRay = 20004,
     PetShark = 20005, GrilledFish = 30001, FriedRice = 30002, ClamSoup = 30003, SeafoodPlate = 30004, CrabCake = 30005,
     OctopusBalls = 30006, MatrixGun1 = 40001, MatrixBullet = 40002, MatrixGun2 = 40003, MatrixGun3 = 40004,
     MatrixGun4 = 40005, Guitar = 50001, Drum = 50002, Violin = 50003, Trumpet = 50004, Piano = 50005)

}  // namespace Runtime
