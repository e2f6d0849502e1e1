#pragma once
#include <functional>

#include "engine/base/Ref.h"

namespace Runtime {

// What a window is handed when it is opened: derive a record from the kind of window that it is for, and give it a
// constructor, so that callers write make<VaultItemModalData>(3).

class IModalData : public engine::Shared {};
class IScreenData : public engine::Shared {};
class ISheetData : public engine::Shared {};

class EmptyModalData : public IModalData {};
class EmptyScreenData : public IScreenData {};
class EmptySheetData : public ISheetData {};

/// What a closing modal is handed.
class BaseCloseModalData : public engine::Shared {
public:
    explicit BaseCloseModalData(bool enableHomeProgress) : shouldEnableHomeProgress(enableHomeProgress) {}
    bool shouldEnableHomeProgress;  ///< the home screen may show its main content again
};

}  // namespace Runtime
