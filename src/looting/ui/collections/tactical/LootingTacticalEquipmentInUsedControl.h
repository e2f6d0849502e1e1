#pragma once
#include <functional>

#include "ui/common/ItemFace.h"

namespace Runtime {

/// Without a level the face shows none.
void ShowTactical(ItemFace& face, int id, int level = 0);

/// `<tactical-slot/>`: a place for a tactical item that is in use. An id below 1 leaves it empty.
class LootingTacticalEquipmentInUsedControl : public engine::Component {
public:
    void UpdateUI(int equippedId, int level, std::function<void()> selectAction);
    void ShowInfoOnly(int equippedId, int level);  ///< of another player: a tap tells what the item does

    static void describe(engine::Fields<LootingTacticalEquipmentInUsedControl>& f);

private:
    engine::Ref<ItemFace> _face;
};

}  // namespace Runtime
