#pragma once
#include "core/types/Tracking.h"
#include "shop/ui/ProductCards.h"
#include "ui/common/LoadedIcon.h"

namespace Runtime {

class LootingEquipmentResourceItemControl;

/// Shows a pack whose first reward is a weapon: the weapon by itself, the rest in cells.
class ArenaPackCard : public ProductCard {
public:
    ArenaPackCard() { _shownElsewhere = ResourceType::LootingItemPack; }
    engine::Task<> ShowPack(const IAPConfigItem& row, Seller seller);
    /// Lists what the weapon of a row of ArenaItemPackConfig can do.
    static engine::Task<> ShowStats(engine::Ref<engine::ControlContainer> container, int packId);

    static void describe(engine::Fields<ArenaPackCard>& f);

private:
    engine::Ref<engine::Text> _titleText, _descriptionText;
    engine::Ref<engine::Image> _weaponImage;
    engine::Ref<LootingEquipmentResourceItemControl> _infoControl;
    engine::Ref<engine::ControlContainer> _statContainer;
    LoadedIcon _weapon;
};

/// Offers the weapon that is better than all that the hero wears, or hides: `<shop-arena-card/>`.
class ShopArenaItemControl : public ArenaPackCard {
public:
    engine::Task<> Initialize(FirebaseSourceUI sourceUi);
    engine::Task<> SetUp() override { return Initialize(FirebaseSourceUI::SHOP_SCREEN); }
    engine::Task<> UpdateState();

    static void describe(engine::Fields<ShopArenaItemControl>& f);

private:
    engine::Ref<engine::Button> _infoButton;
};

}  // namespace Runtime
