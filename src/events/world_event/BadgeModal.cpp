/*
 * Lists the badges that the player holds in the current world event. The modal asks for the badge
 * of four modes in turn, makes a cell for those worth showing and passes the cells to the
 * scroller, whose rows are filled by BadgeItemControl. The cell carries the event, mode and badge,
 * so a row needs nothing from the modal.
 */
#include "core/ids/AddressText.h"
#include "core/ids/AssetKeys.h"
#include "core/types/TypeExtensions.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "engine/reflect/AtLeast.h"
#include "events/world_event/WorldEventModal.h"

namespace Runtime {

struct BadgeCell : CellData {
    BadgeCell(EventId eventId, EventMode eventMode, EventBadge eventBadge)
        : CellData(0), eventId(eventId), eventMode(eventMode), eventBadge(eventBadge) {}
    EventId eventId;
    EventMode eventMode;
    EventBadge eventBadge;
};

struct BadgeItemControl : BaseCell<BadgeCell> {
    Ref<Image> _badgeImage, _iconImage;
    Ref<Text> _difficultText, _badgeText, _eventText;
    Ref<Object> _badgeContainer;
    // Both lists of colours are indexed by the number of an enum value, so their order must follow
    // EventMode and EventBadge.
    engine::AtLeast<5, engine::Colour> _modeColors;
    engine::AtLeast<4, engine::Colour> _badgeColors;
    LoadedIcon _badge, _icon;

    Task<> Fill(Ref<BadgeCell> data) override {
        _eventText->setText(Words(LocalizeKeys::GetWorldEventName(data->eventId)));
        _difficultText->setText(Words(LocalizeKeys::GetWorldEventDifficult(data->eventMode)));
        _difficultText->setColour(_modeColors[size_t(data->eventMode)]);
        _badgeContainer->setActive(data->eventBadge != EventBadge::None);
        // Stops here so that None is never used to look up a name, a colour or an icon.
        if (data->eventBadge == EventBadge::None) co_return;
        _badgeText->setText(Words(SnakeName(data->eventBadge)));
        _badgeText->setColour(_badgeColors[size_t(data->eventBadge)]);
        _badge.Replace({_badgeImage}, UISpriteKeys::GetBadgeIcon(data->eventBadge), Life());
        _icon.Replace({_iconImage}, UISpriteKeys::GetWorldIcon(EventIdExtenstions::GetWorldId(data->eventId)), Life());
    }

    FIELDS(BadgeItemControl, _badgeImage, _iconImage, _difficultText, _badgeText, _eventText, _badgeContainer,
           _modeColors, _badgeColors)
};
COMPONENT(BadgeItemControl);

/// The badges of the event that is held. That of its easiest mode has its place before it is earned.
struct BadgeModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeBtn;
    Ref<GridUnlimitedScroller> _scroller;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        std::vector<Ref<BadgeCell>> cells;
        // Without a held event no cells are made, and the scroller is given an empty list.
        if (const auto& event = Get<GameplayManager>().WorldEventOperation)
            for (const EventMode mode : {EventMode::Normal, EventMode::Hard, EventMode::Hell, EventMode::Impossible}) {
                const EventBadge badge = RewardWindow::Saved().PlayerGeneralOperation->GetBadge(event->EventId(), mode);
                // A player with no badge gets one row, Normal, with its badge part hidden. With
                // badges for Normal and Hard there are two rows, and Hell and Impossible stay out.
                if (badge != EventBadge::None || mode == EventMode::Normal)
                    cells.push_back(make<BadgeCell>(event->EventId(), mode, badge));
            }
        return ShowRows(*_scroller, ControlIds::WORLD_EVENT_BADGE, cells);
    }

    FIELDS_AND_BASE(BadgeModal, BaseModal, _closeBtn, _scroller)
};
COMPONENT(BadgeModal);

}  // namespace Runtime
