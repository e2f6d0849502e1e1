#pragma once
#include "app/ui/WindowData.h"
#include "core/resources/ResourceData.h"

namespace Runtime {

/// Shows what the player has just received and lets it fly to where it counts. It grants nothing.
class ReceivedItemsModalData : public IModalData {
public:
    explicit ReceivedItemsModalData(ResourceRows items, std::string title = {})
        : items(std::move(items)), title(std::move(title)) {}
    ResourceRows items;
    std::string title;  ///< empty: the usual words
};

}  // namespace Runtime
