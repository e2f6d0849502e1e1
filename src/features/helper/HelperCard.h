// What both windows of the helper are made of.
#pragma once
#include <map>

#include "app/ui/WindowLife.h"
#include "core/types/Stats.h"

namespace engine {
class Text;
}

namespace Runtime {

class AbstractCommonButton;
class CharacterPreview;
class InviteEquipmentHolderControl;
class PlayerHelperOperation;
struct DummyHelperConfigItem;

PlayerHelperOperation& Helpers();

/// What a helper's costumes add up to.
std::map<Gameplay::StatType, float> SumHelperGear(const DummyHelperConfigItem& helper);

/// A helper in costume, with name, slots and profit.
class HelperCard : public BaseWidget {
public:
    void Show(const DummyHelperConfigItem& helper);

    static void describe(engine::Fields<HelperCard>& f);

private:
    engine::Ref<CharacterPreview> _preview;
    float _normalOrthoSize = 1.2f, _eventOrthoSize = 1.2f;  ///< half of what the preview sees
    engine::Ref<engine::Text> _nameText, _profitText;
    std::vector<engine::Ref<InviteEquipmentHolderControl>> _gearSlots;
};

/// `<invite-buttons/>`: invites the candidate of a tier at that tier's price: nothing, gems or an ad. Windows that
/// offer one follow the `HelperPhase`, which tells them when to close.
class InviteButtons : public BaseWidget {
public:
    /// An ad invites also once the window has closed; it fails unheard then.
    void Offer(int tierId, std::function<void()> onAdFailed);

    static void describe(engine::Fields<InviteButtons>& f);

private:
    engine::Ref<AbstractCommonButton> _freeButton, _gemButton, _adsButton;
};

}  // namespace Runtime
