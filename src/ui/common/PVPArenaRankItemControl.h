#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace Runtime {

/// `<arena-place/>`: a place in any ranking, the first three as medals.
class PVPArenaRankItemControl : public engine::Component {
public:
    void UpdateUI(int rankOrder);  ///< 0: not known
    static void describe(engine::Fields<PVPArenaRankItemControl>& f);

private:
    engine::Ref<engine::Text> _rankText;
    std::vector<engine::Ref<engine::Object>> _medals;
};

}  // namespace Runtime
