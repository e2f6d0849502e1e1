/*
 * Shows a rank as a medal or as a number, never both.
 */
#include "ui/common/PVPArenaRankItemControl.h"

#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/scene/Object.h"

namespace Runtime {

COMPONENT(PVPArenaRankItemControl);

void PVPArenaRankItemControl::describe(engine::Fields<PVPArenaRankItemControl>& f) {
    FIELD_LIST(PVPArenaRankItemControl, _rankText, _medals)
}

void PVPArenaRankItemControl::UpdateUI(int rankOrder) {
    _rankText->setText(rankOrder == 0 ? "???" : std::to_string(rankOrder));
    _rankText->object().setActive(rankOrder < 1 || rankOrder > std::ssize(_medals));
    for (int place = 1; const engine::Ref<engine::Object>& medal : _medals) medal->setActive(place++ == rankOrder);
}

}  // namespace Runtime
