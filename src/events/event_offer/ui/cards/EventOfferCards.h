#pragma once
#include "app/ui/BaseControl.h"
#include "app/ui/BaseModal.h"
#include "core/resources/ResourceData.h"
#include "engine/controls/Slider.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Button;
class Effect;
class Text;
}  // namespace engine

namespace Runtime {

class ItemFace;
class LevelLadder;

struct EventOfferCardData : engine::Shared {
    explicit EventOfferCardData(int32_t id, bool isShowProgress = false, bool canUseForTut = false)
        : id(id), isShowProgress(isShowProgress), canUseForTut(canUseForTut) {}
    int32_t id;           ///< of the manager, or of the stall
    bool isShowProgress;  ///< also when the player has none yet
    bool canUseForTut;
};

/// For the windows that serve managers and renovations alike.
struct EventOfferCardModalData : IModalData {
    explicit EventOfferCardModalData(ResourceId card) : card(card) {}
    ResourceId card;
};

/// A card that is collected to be levelled up. It needs only its face, and fills the other parts that it has.
class EventOfferCard : public DataControl<EventOfferCardData> {
public:
    engine::Task<> Show(int id, bool isShowProgress = false);
    static void describe(engine::Fields<EventOfferCard>& f);

protected:
    void Follow(ResourceId card, const std::string& name, bool isShowProgress);

private:
    void UpdateUI();

    engine::Ref<ItemFace> _face;
    engine::Ref<engine::Text> _nameText, _cardLevelText, _progressText;
    engine::Ref<engine::Slider> _progressSlider;
    engine::Ref<engine::Object> _lockedObject, _notiObject;
    std::vector<engine::Ref<engine::Effect>> _greyEffects;
    ResourceId _card;
    bool _isShowProgress = false;
};

/// A manager of the event world. A tap leads to the level-up.
class EventOffersManagerItemControl : public EventOfferCard {
public:
    static void describe(engine::Fields<EventOffersManagerItemControl>& f);

private:
    engine::Task<> BaseInitialize(engine::Ref<EventOfferCardData> data) override;

    engine::Ref<engine::Text> _rarityText;
    engine::Ref<engine::Image> _stationIcon;
    engine::Ref<engine::Button> _clickButton;
    LoadedIcon _station;
};

/// The renovation of a stall there: its food.
class EventOfferRenovateSimpleItemControl : public EventOfferCard {
public:
    FIELDS_AND_BASE(EventOfferRenovateSimpleItemControl, EventOfferCard)

private:
    engine::Task<> BaseInitialize(engine::Ref<EventOfferCardData> data) override;
};

/// `<level-step/>`: a card's level and factor, now and afterwards.
class LevelStepView : public engine::Component {
public:
    void ShowNext(const LevelLadder& ladder);
    void ShowWith(const LevelLadder& ladder, int64_t moreCards);
    static void describe(engine::Fields<LevelStepView>& f);

private:
    void Show(const LevelLadder& ladder, int nextLevel);

    engine::Ref<engine::Text> _currentLevelText, _nextLevelText, _currentMultiplyText, _nextMultiplyText;
};

/// `<level-cost/>`: the cards and the event currency that the next level takes.
class LevelCostView : public engine::Component {
public:
    void Show(const LevelLadder& ladder, engine::Token whileOpen);
    static void describe(engine::Fields<LevelCostView>& f);

private:
    engine::Ref<engine::Text> _requiredCardText, _requiredCurrencyText;
    engine::Ref<engine::Image> _cardImage;
    LoadedIcon _cardIcon;
};

}  // namespace Runtime
