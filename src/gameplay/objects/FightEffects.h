#pragma once
#include <string>

#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

struct ResourceData;

// What all enemies of a stage show and pay. The effects go back to their pools by themselves.

engine::Task<engine::Ref<engine::Object>> PlaceEffect(std::string address, engine::vec3 position, engine::Token token);
/// An effect with a CharacterTextDamage.
engine::Task<> PlaceAmount(std::string address, engine::BigInt amount, engine::vec3 position, engine::Token token);
/// Grants it and lets its money fly from where the zombie stood.
void PayForZombie(const ResourceData& reward, const engine::vec3& position);

}  // namespace Runtime
