#pragma once
#include "core/config/TableTypes.h"

namespace Runtime {

/// Throws an InputError when a table names a currency that has no name in `assets/texts` or no picture in
/// `assets/sprites`: nobody could tell what it is. Without texts and sprites, as in small tests, it asks nothing.
void CheckCurrencies(const TableType& type, const std::string& address, const engine::Table& table);

}  // namespace Runtime
