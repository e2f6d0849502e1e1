#include "core/config/DataConfigManager.h"

#include "core/config/IShouldConvertConfig.h"

namespace Runtime {

using engine::Ref;

engine::Task<> DataConfigManager::Load(const TableType& type) {
    if (_cachedData.contains(type.name)) co_return;
    co_await engine::nextFrame();
    Keep(type.name, type.read(type.name));
}

Ref<engine::Table> DataConfigManager::Find(const std::string& assetName) const {
    const auto found = _cachedData.find(assetName);
    return found == _cachedData.end() ? nullptr : found->second;
}

void DataConfigManager::Keep(const std::string& assetName, const Ref<engine::Table>& table) {
    _cachedData[assetName] = table;
    if (auto* converts = dynamic_cast<IShouldConvertConfig*>(table.get())) converts->Convert();
}

}  // namespace Runtime
