#pragma once
#include "core/config/RemoteConfigs.h"
#include "core/tables/Rows.h"

namespace Runtime {

using BalanceList = std::vector<WorldBalanceRemoteConfig> WorldBalanceRemoteConfigCollection::*;

/// What `find` has for a stage. The remote configuration may name another stage's row of the same table; it is taken
/// when there is one. `find` answers a pointer, none for a stage without a row.
template <class Find>
auto FindBalanced(BalanceList list, int stageId, Find find) {
    const int dataId = FirstRow(RemoteBalance::Get().*list, &WorldBalanceRemoteConfig::stageId, stageId).dataId;
    const auto other = dataId != 0 ? find(dataId) : nullptr;
    return other ? other : find(stageId);
}

/// The same for rows that carry their stage; a row of zeros for a stage without one.
template <class Row>
const Row& BalancedRow(const std::vector<Row>& rows, BalanceList list, int stageId) {
    const Row* found = FindBalanced(list, stageId, [&](int id) {
        const Row& row = FirstRow(rows, &Row::stageId, id);
        return row.stageId == 0 ? nullptr : &row;
    });
    return found ? *found : EmptyRow<Row>();
}

}  // namespace Runtime
