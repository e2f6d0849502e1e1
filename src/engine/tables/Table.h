#pragma once
#include <concepts>
#include <vector>

#include "engine/assets/Catalogue.h"
#include "engine/base/Map.h"
#include "engine/reflect/Fields.h"

namespace engine {

/// A design table: one JSON file whose members are named like the fields. Load it with `loadAsset<T>(address)`; each
/// load gives an object of its own. Members that the file lacks are zero; one that the type lacks is a typing mistake
/// and fails the load, naming file and line.
class Table : public Shared {
public:
    /// Called once after the rows were read, before anybody sees the table.
    virtual void buildIndex() {}
};

/// The rows by a key, in the order of the file. The first row of a key wins.
template <class Key, class Rows, class Row>
Map<Key, Row> indexRows(const Rows& rows, Key Row::* key) {
    auto index = Map<Key, Row>::make();
    for (const Row& row : rows)
        if (!index.contains(row.*key)) index[row.*key] = row;
    return index;
}

void readTable(const std::string& address, const TypeInfo& type, void* table);

template <std::derived_from<Table> T>
struct AssetType<T> {
    static Ref<T> read(const std::string& address) {
        Ref<T> table = make<T>();
        readTable(address, typeInfo<T>(), table.get());
        table->buildIndex();
        return table;
    }
};

}  // namespace engine
