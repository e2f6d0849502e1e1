#pragma once
#include "core/resources/ResourceData.h"
#include "ui/lists/Cell.h"

namespace engine {
class Button;
class CanvasGroup;
class Text;
}  // namespace engine

namespace Runtime {

class ResourceItemControl;

struct MilestoneCellData : CellData {
    struct Milestone {
        int id = 0, required = 0;
        ResourceData reward;
    };
    struct Rules {
        std::function<bool(int id)> isClaimed;
        std::function<void(const Milestone&, engine::vec3 place)> claim;  ///< it must ask whether that is allowed
        std::function<int64_t()> points;                                  ///< a bar takes those of its own currency
    };

    MilestoneCellData(int index, Milestone milestone, Rules rules)
        : CellData(index), milestone(std::move(milestone)), rules(std::move(rules)) {}
    Milestone milestone;
    Rules rules;
};

/// A reward and what it asks for: ahead, ready to be claimed, or claimed.
class MilestoneCell : public BaseCell<MilestoneCellData> {
public:
    void UpdateUI();
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }
    static void describe(engine::Fields<MilestoneCell>& f);

private:
    engine::Task<> Fill(engine::Ref<MilestoneCellData> data) override;

    engine::Ref<engine::Object> _claimed, _ready;
    engine::Ref<engine::Button> _claimButton;
    engine::Ref<engine::CanvasGroup> _filters;
    engine::Ref<engine::Text> _requiredText;
    engine::Ref<ResourceItemControl> _resourceItemControl;
    engine::Ref<MilestoneCellData> _data;
};

}  // namespace Runtime
