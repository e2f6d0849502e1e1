/*
 * Reads tables, checks their currencies and caches them by address. Both ways of loading wait a
 * frame, then pass through `ReadChecked` and `Keep`, so a table that fails the check throws before
 * it gets into the cache.
 */
#include "core/config/DataConfigManager.h"

#include "core/config/Currencies.h"
#include "core/config/IShouldConvertConfig.h"

namespace Runtime {

using engine::Ref;

static Ref<engine::Table> ReadChecked(const TableType& type, const std::string& address) {
    const Ref<engine::Table> table = type.read(address);
    CheckCurrencies(type, address, *table);
    return table;
}

void DataConfigManager::ReleaseAll() {
    _cachedData.clear();
    _replaced.clear();
}

engine::Task<> DataConfigManager::Load(const TableType& type) {
    if (_cachedData.contains(type.name)) co_return;
    co_await engine::nextFrame();
    Keep(type.name, ReadChecked(type, type.name));
}

bool DataConfigManager::IsLoaded(const std::string& assetName) const { return _cachedData.contains(assetName); }

engine::Task<> DataConfigManager::Read(const std::type_info& type, std::string assetName) {
    co_await engine::nextFrame();
    Keep(assetName, ReadChecked(TableTypes::Of(type), assetName));
}

Ref<engine::Table> DataConfigManager::Find(const std::string& assetName) const {
    const auto found = _cachedData.find(assetName);
    return found == _cachedData.end() ? nullptr : found->second;
}

void DataConfigManager::Keep(const std::string& assetName, const Ref<engine::Table>& table) {
    Ref<engine::Table>& kept = _cachedData[assetName];
    // Reached after `Preload`, or when two loads of one name both found the cache empty before
    // waiting. Holding the old table keeps its rows alive for whoever still refers to them.
    if (kept) _replaced.push_back(kept);
    kept = table;
    if (auto* converts = dynamic_cast<IShouldConvertConfig*>(table.get())) converts->Convert();
}

}  // namespace Runtime
