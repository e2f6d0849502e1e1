#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

struct CharacterModalData : IModalData {
    explicit CharacterModalData(int sheetIndex) : sheetIndex(sheetIndex) {}
    int sheetIndex;  ///< the page that it opens on
};

}  // namespace Runtime
