#pragma once
#include "app/ui/SheetContainerModal.h"

namespace engine {
class Button;
}

namespace Runtime {

class CharacterTabToggle;

/// The lower half of the player's window: a tab of survivors and one of families.
class SurvivalSheet : public SheetContainerSheet<EmptySheetData> {
public:
    static constexpr int SURVIVAL_LIST_INDEX = 0, SURVIVAL_FAMILY_INDEX = 1;

    bool IsLoaded() const { return _isLoaded; }  ///< from its entering to its clean-up
    void DidEnter(engine::Args args) override;

    static void describe(engine::Fields<SurvivalSheet>& f);

private:
    Pages SheetDictionary() const override;
    engine::Task<> BaseInitialize(engine::Ref<EmptySheetData> data) override;

    engine::Ref<engine::Button> _familyButton;  ///< lies over the families' tab for the lesson to point at
    std::vector<engine::Ref<CharacterTabToggle>> _tabToggles;
    bool _isLoaded = false;
};

}  // namespace Runtime
