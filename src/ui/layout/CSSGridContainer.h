#pragma once
#include "engine/ui/Rect.h"

namespace Runtime {

ENUM(SizeMode, int32_t, Pixel = 0, Fractional = 1)

/// Where a child of a CSSGridContainer stands; tracks count from 0.
struct CSSGridItem : engine::Component {
    int column = 0, row = 0;
    int columnSpan = 1, rowSpan = 1;
    FIELDS(CSSGridItem, column, row, columnSpan, rowSpan)
};

/// Places its children that have a CSSGridItem on columns and rows, each of a fixed size or a share of what is left.
///
///     <CSSGridContainer><columns mode="Pixel" value="200"/><columns value="3"/><rows value="1"/></CSSGridContainer>
class CSSGridContainer : public engine::Component, public engine::RectListener {
public:
    struct TrackDefinition {
        SizeMode mode = SizeMode::Fractional;
        float value = 1;
        float calculatedSize = 0;
        float startPosition = 0;  ///< from the left or upper edge
        FIELDS(TrackDefinition, mode, value)
    };

    float gap = 10;
    std::vector<TrackDefinition> columns, rows;

    void CalculateLayout();
    static void CalculateTracks(std::vector<TrackDefinition>& tracks, float totalSize, float spacing);
    void ApplyLayoutToChild(engine::Rect& child, const CSSGridItem& item) const;

    void onUpdate() override { CalculateLayout(); }  // nobody tells it of changed tracks or items
    void onRectChanged() override { CalculateLayout(); }

    FIELDS(CSSGridContainer, gap, columns, rows)
};

}  // namespace Runtime
