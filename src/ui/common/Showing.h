#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Object.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {

/// Starts anew whatever plays when the object is shown.
inline void ShowAgain(engine::Object& effect) {
    effect.setActive(false);
    effect.setActive(true);
}

/// Numbers the rows as they stand, and fills the list with them.
template <class Row>
engine::Task<> ShowRows(BaseUnlimitedScroller& list, std::string cellId, const std::vector<engine::Ref<Row>>& rows) {
    for (int index = 0; index < std::ssize(rows); ++index) rows[index]->Index = index;
    return list.Generate(std::move(cellId), {rows.begin(), rows.end()});
}

/// What the player had picked in a list is picked again in `rows`, which list the same things anew: as many of each
/// kind. `kindOf` names a row's kind.
template <class Row, class KindOf>
void PickAgain(const std::vector<engine::Ref<Row>>& before, const std::vector<engine::Ref<Row>>& rows, KindOf kindOf) {
    std::map<decltype(kindOf(*rows[0])), int> picked;
    for (const engine::Ref<Row>& row : before)
        if (row->isSelected) ++picked[kindOf(*row)];
    for (const engine::Ref<Row>& row : rows)
        if (const auto left = picked.find(kindOf(*row)); left != picked.end() && left->second > 0) {
            row->isSelected = true;
            --left->second;
        }
}

/// The cells of a list that are in view, and filled or about to be.
template <class Cell>
std::vector<engine::Ref<Cell>> CellsInView(const BaseUnlimitedScroller& list) {
    std::vector<engine::Ref<Cell>> cells;
    for (const BaseUnlimitedScroller::Cell& cell : list.CurrentCells())
        if (cell.go) cells.push_back(cell.go->get<Cell>());
    return cells;
}

}  // namespace Runtime
