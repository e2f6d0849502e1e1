#pragma once
#include "app/ui/WindowData.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

/// Shows what the player has just received and lets it fly to where it counts. It grants nothing.
class ReceivedItemsModalData : public IModalData {
public:
    using Items = std::vector<engine::Ref<ResourceItemControl::Data>>;

    explicit ReceivedItemsModalData(Items items, bool hideButton = false, std::string title = {})
        : items(std::move(items)), hideButton(hideButton), title(std::move(title)) {}
    explicit ReceivedItemsModalData(const ResourceRows& rows, std::string title = {});

    Items items;
    bool hideButton = false;  ///< the button stays all the same: it is the way out
    std::string title;        ///< empty: the usual words
};

}  // namespace Runtime
