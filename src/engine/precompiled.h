// What nearly every source file needs; compiled once.
#pragma once
#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/task/Scheduler.h"
