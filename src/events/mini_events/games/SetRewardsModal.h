#pragma once
#include "core/resources/ResourceData.h"
#include "core/types/Tracking.h"
#include "events/mini_events/ui/MiniEventWindow.h"

namespace Runtime {

struct MiniEventSets;
class SetProgressControl;
class SetRewardControl;

/// Base of the windows that show how far each set has come, and pay for numbers of complete ones.
class SetRewardsModal : public MiniEventSideModal {
public:
    struct Row {
        int setRequired = 0;
        ResourceData reward;
    };

    static void describe(engine::Fields<SetRewardsModal>& f);

protected:
    engine::Task<> Fill() override;
    ResourceRows Claim(const Row& row);  ///< nothing when it isn't due

    virtual std::vector<Row> Rows() const = 0;
    virtual MiniEventSets Sets() const = 0;
    virtual ResourceEarnSourceType EarnSource() const = 0;
    virtual void RecordClaim(int setRequired) = 0;

    template <class Items>
    static std::vector<Row> RowsOf(const Items& items) {
        std::vector<Row> rows;
        for (const auto& item : items) rows.push_back({item.setRequired, item.reward});
        return rows;
    }

private:
    std::vector<engine::Ref<SetRewardControl>> _setRewardItemControls;
    std::vector<engine::Ref<SetProgressControl>> _setRewardInfoItemControls;
};

}  // namespace Runtime
