// What the source of nearly every window, page or cell needs. Not for headers, and nothing that only some windows use:
// all of them compile what is added here.
#pragma once
#include "app/ui/BaseControl.h"
#include "app/ui/BaseModal.h"
#include "app/ui/BaseSheet.h"
#include "app/ui/CommonButton.h"
#include "app/ui/Countdown.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/StringExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/scene/Object.h"
#include "engine/text/Format.h"
#include "engine/windows/ControlContainer.h"
#include "ui/common/LoadedIcon.h"
#include "ui/common/Words.h"
#include "ui/common/money/PriceButton.h"

namespace Runtime {

using engine::Args;
using engine::BigInt;
using engine::Button;
using engine::ControlContainer;
using engine::formatText;
using engine::Image;
using engine::make;
using engine::Object;
using engine::Ref;
using engine::Task;
using engine::Text;

/// Dropped while windows move, like every request. Without data the window gets an `EmptyModalData`.
void OpenModal(std::string id, Ref<IModalData> data = nullptr);
void ShowToast(std::string text, ToastType type = ToastType::Err);
void PlaySfx(std::string soundId);

}  // namespace Runtime
