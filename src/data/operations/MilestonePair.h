#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

/// Where some points stand among milestones that rise. Before the first one `previous` is a row of zeros; once all are
/// reached, both are the last.
template <class Row>
struct MilestonePair {
    const Row& previous;
    const Row& current;  ///< the one that the player works towards
};

template <class Row, class Number>
MilestonePair<Row> MilestonesAround(const std::vector<Row>& rows, Number Row::* required, int64_t points) {
    const Row* previous = &EmptyRow<Row>();
    for (const Row& row : rows) {
        if (row.*required > points) return {*previous, row};
        previous = &row;
    }
    return {*previous, *previous};
}

}  // namespace Runtime
