/*
 * Fills the event's side window with shop cells and two upgrade sections. Fill gives each cell the
 * shop row with its item id, and each section two functions: one that reads the present state from
 * the event operation and one that raises the level. The sections keep no level of their own, so a
 * click reads the state, pays, raises, saves and then draws the state read anew. Both upgrades
 * share this path and differ only in TargetState and RarityState.
 */
#include <cmath>

#include "core/tables/events/ZombieHuntEventConfig.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "engine/input/EventSystem.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "events/mini_events/zombie_hunt/ZombieHunt.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

struct ZombieHuntShopItemControl : engine::Component {
    int32_t _itemId = 0;
    Ref<PriceButton> _buyButton;
    Ref<ResourceItemControl> _resourceItemControl;

    // The buy callback runs long after this call, so it holds its own copies of reward and id
    // instead of a reference to the row.
    Task<> Initialize(const ZombieHuntShopConfigItem& row) {
        const std::string sourceId = std::to_string(row.shopItemId);
        _buyButton->SetPrice(row.cost);
        _buyButton->OnBuy(ResourceSpendSourceType::ZombieHuntShop, sourceId, [this, reward = row.reward, sourceId] {
            // What AddResource returns is displayed, not the configured reward, so the popup
            // matches what was really granted.
            const ResourceRows granted = Get<SaveLoadManager>().PlayerResourceOperation->AddResource(
                reward, ResourceEarnSourceType::ZombieHuntShop, sourceId);
            DataUtils::DisplayRewards(granted, object().position(), {.shouldOpenPopup = true});
        });
        return MemoryExtensions::InitializeControl(_resourceItemControl, make<ResourceItemControl::Data>(row.reward));
    }

    FIELDS(ZombieHuntShopItemControl, _itemId, _buyButton, _resourceItemControl)
};
COMPONENT(ZombieHuntShopItemControl);

/// One of the season's two upgrades.
struct ZombieHuntUpgradeSection : engine::Component {
    struct State {
        int level = 1, topLevel = 1;
        ResourceData cost;  ///< of the next level
        std::string description, nextValue, topValue;
    };

    Ref<Text> _levelText, _descriptionText, _maxBuffValueText, _nextBuffValueText;
    Ref<Object> _effectObject;
    Ref<PriceButton> _upgradeButton;
    Ref<AbstractCommonButton> _maxButton;

    // Draws the section and binds its button. The click handler copies both functions and the id,
    // since the parameters are gone by the time of a click.
    void Initialize(std::string sourceId, std::function<State()> state, std::function<void()> raise) {
        _effectObject->setActive(false);
        Show(state());
        _upgradeButton->get<AbstractCommonButton>()->SetClickListener([=, this] {
            // Read anew at each click, because the level and cost drawn at the start are outdated
            // after the first upgrade.
            const State before = state();
            // The top level is ruled out before the price is looked at, and nothing has been
            // removed yet when either check ends the click.
            if (before.level >= before.topLevel || !Payment::CanPayElseLead(before.cost)) return;
            SaveLoadManager& save = Get<SaveLoadManager>();
            // Pays with the cost read before raising; a state read after raise() already carries
            // the price of the level after that. The save comes after both steps, so payment and
            // level are stored together.
            save.PlayerResourceOperation->RemoveResource(before.cost, ResourceSpendSourceType::ZombieHuntUpgrade,
                                                         sourceId);
            raise();
            save.Save();
            Show(state());
            engine::the<engine::EventSystem>().renew(_upgradeButton->object());  // the next level costs twice as much
            PlayLevelUpEffect();
        });
    }

    // Draws everything from the state alone, so it serves the first display and each upgrade. At
    // level 3 of 5 the upgrade button shows the price of level 4; at 5 of 5 the max button takes
    // its place and the next value reads as the word for max.
    void Show(const State& state) {
        constexpr const char* GREEN = "reached";
        const bool isTop = state.level >= state.topLevel;
        _levelText->setText(std::to_string(state.level));
        _descriptionText->setText(state.description);
        _nextBuffValueText->setText(isTop ? Words("max") : state.nextValue);
        _maxBuffValueText->setText(formatText(Words("vault_max_level_value"), InColor(GREEN, state.topValue),
                                              InColor(GREEN, LevelText(state.topLevel))));
        _maxButton->object().setActive(isTop);
        // The max button is only a label and never reacts to a press.
        _maxButton->SetInteractable(false);
        _upgradeButton->object().setActive(!isTop);
        _upgradeButton->SetPrice(state.cost);
    }

    void PlayLevelUpEffect() {
        ShowAgain(_descriptionText->object());
        ShowAgain(*_effectObject);
        PlaySfx(SoundIds::LEVEL_UP_BIG);
    }

    FIELDS(ZombieHuntUpgradeSection, _levelText, _descriptionText, _maxBuffValueText, _nextBuffValueText, _effectObject,
           _upgradeButton, _maxButton)
};
COMPONENT(ZombieHuntUpgradeSection);

struct ZombieHuntUpgradeModal : MiniEventSideModal {
    std::vector<Ref<ZombieHuntShopItemControl>> _itemControls;
    Ref<ZombieHuntUpgradeSection> _increaseTarget, _rarityIncrease;

    // The cells are filled one after the other, each found by the _itemId set on it, and the
    // sections follow when all cells are done.
    Task<> Fill() override {
        for (const Ref<ZombieHuntShopItemControl>& cell : _itemControls)
            co_await cell->Initialize(FirstRow(ZombieHunt::Operation().Row().shopItems,
                                               &ZombieHuntShopConfigItem::shopItemId, cell->_itemId));
        _increaseTarget->Initialize("spot", TargetState, [] { ZombieHunt::Operation().IncreaseTargetLevel(); });
        _rarityIncrease->Initialize("rarity", RarityState, [] { ZombieHunt::Operation().IncreaseRarityLevel(); });
    }

    // Text and level come from the current row, the cost and next value from the row after it. The
    // last row counts as the top level, so the table must not be empty and must be sorted by
    // level. At the top the next value and cost don't show, as Show replaces the value and hides
    // the button.
    static ZombieHuntUpgradeSection::State TargetState() {
        const auto current = ZombieHunt::Operation().GetIncreaseSpotConfigItem();
        const auto next = ZombieHunt::Operation().GetNextIncreaseSpotConfigItem();
        const auto& top = ZombieHunt::Operation().Row().increaseSpots.back();
        return {.level = current.increaseSpotItemLevel,
                .topLevel = top.increaseSpotItemLevel,
                .cost = next.cost,
                .description = formatText(Words("zombie_hunt_increase_spot_des"), current.numberOfSpot),
                .nextValue = std::to_string(next.numberOfSpot),
                .topValue = std::to_string(top.numberOfSpot)};
    }

    static ZombieHuntUpgradeSection::State RarityState() {
        // In single precision: in double, 0.29 would read 28.
        const auto percent = [](const auto& rate) -> float { return rate.rarityChestRarityRate * 100.f; };
        const auto current = ZombieHunt::Operation().GetRarityChestConfigItem();
        const auto next = ZombieHunt::Operation().GetNextRarityChestConfigItem();
        const auto& top = ZombieHunt::Operation().Row().rarityChests.back();
        // Drops the fraction, so 12.7 percent reads 12. An entry that the row doesn't have throws.
        const auto whole = [&](size_t entry) { return int(percent(current.rarityRates.at(entry))); };
        // The description takes entries 2, 1 and 0 in that order, so a row needs at least three
        // rates. Next and top value show the last rate of their rows.
        return {.level = current.rarityChestLevel,
                .topLevel = top.rarityChestLevel,
                .cost = next.cost,
                .description = formatText(Words("zombie_hunt_rarity_increase_des"), whole(2), whole(1), whole(0)),
                .nextValue = formatText("{0}%", int(std::nearbyint(percent(next.rarityRates.back())))),
                .topValue = formatText("{0}%", int(percent(top.rarityRates.back())))};
    }

    FIELDS_AND_BASE(ZombieHuntUpgradeModal, MiniEventSideModal, _itemControls, _increaseTarget, _rarityIncrease)
};
COMPONENT(ZombieHuntUpgradeModal);

}  // namespace
}  // namespace Runtime
