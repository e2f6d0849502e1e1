// What most sources of the game need beyond the engine's list. Only headers that seldom change belong here.
#pragma once
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/resources/ResourceData.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/precompiled.h"
#include "engine/text/Format.h"
#include "engine/tween/Tween.h"
#include "engine/windows/View.h"
