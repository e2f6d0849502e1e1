#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

/// The row of a data set; the first row when there is none of that id.
template <class Row>
const Row& RowOrFirst(const std::vector<Row>& rows, int dataId) {
    const Row& row = FirstRow(rows, &Row::dataId, dataId);
    return row.dataId != 0 ? row : rows.at(0);
}

/// The row for a kind of season; else that of normal seasons, which is 0, else the first.
template <class Row>
const Row& AdaptiveRow(const std::vector<Row>& rows, int adaptiveDataId) {
    for (const int id : {adaptiveDataId, 0})
        for (const Row& row : rows)
            if (row.adaptiveDataId == id) return row;
    return rows.empty() ? EmptyRow<Row>() : rows[0];
}

}  // namespace Runtime
