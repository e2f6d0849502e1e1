#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

/// Which helper the window shows: the candidate of a tier, or the one who is invited now.
struct InviteHelperModalData : IModalData {
    InviteHelperModalData(int tierHelperId, bool isSelectingSpecificHelper)
        : tierHelperId(tierHelperId), isSelectingSpecificHelper(isSelectingSpecificHelper) {}
    int tierHelperId = 0;
    bool isSelectingSpecificHelper = false;
};

}  // namespace Runtime
