#pragma once
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/number/Random.h"
#include "engine/tables/Table.h"

namespace Runtime {

/// A row of zeros: what look-ups answer when nothing matches. Rows live as long as their table, which is the whole run;
/// callers that keep or change one copy it.
template <class Row>
const Row& EmptyRow() {
    static const Row row{};
    return row;
}

/// The first row, in the order of the file, whose field has this value; else a row of zeros.
template <class Row, class Field>
const Row& FirstRow(const std::vector<Row>& rows, Field Row::* field, std::type_identity_t<Field> value) {
    for (const Row& row : rows)
        if (row.*field == value) return row;
    return EmptyRow<Row>();
}

/// The same for rows that have a rarity and a number of stars.
template <class Row, class Rarity>
const Row& FirstRarityRow(const std::vector<Row>& rows, Rarity Row::* field, std::type_identity_t<Rarity> rarity,
                          int star) {
    for (const Row& row : rows)
        if (row.*field == rarity && row.star == star) return row;
    return EmptyRow<Row>();
}

/// The row of an id or level that counts from 1 in the order of the file. Asking for any other is the caller's mistake.
template <class Row>
const Row& RowAt(const std::vector<Row>& rows, int id) {
    if (id < 1 || size_t(id) > rows.size()) throw std::out_of_range("no table row " + std::to_string(id));
    return rows[size_t(id) - 1];
}

/// Any row, each as likely as the others.
template <class Row>
const Row& RandomRow(const engine::Map<int32_t, Row>& map) {
    return std::next(map.begin(), engine::Random::range(0, int(map.size())))->second;
}

}  // namespace Runtime
