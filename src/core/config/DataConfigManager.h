#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "core/config/TableTypes.h"

namespace Runtime {

/// Loads the design tables and keeps them for the whole run. `Get<DataConfigManager>().GetData<PetConfig>()` answers
/// what the launch has loaded; tables that exist once for each world, event or data set are loaded when they are
/// needed, under the names of `DataConfigKeys`. Windows and routines may refer to rows as long as they like.
class DataConfigManager : public engine::Shared {
public:
    void Initialize() { ReleaseAll(); }
    void ReleaseAll();  ///< no row may be in use any more

    /// The cached table; none when it isn't loaded or is of another type.
    template <class T>
    engine::Ref<T> GetData(const std::string& assetName = Name<T>()) const {
        return Find(assetName).template as<T>();
    }

    /// The cached table at once, else a new one.
    template <class T>
    engine::Task<engine::Ref<T>> Load(std::string assetName = Name<T>()) {
        if (!IsLoaded(assetName)) co_await Read(typeid(T), assetName);
        co_return GetData<T>(assetName);
    }

    /// Loads in any case.
    template <class T>
    engine::Task<engine::Ref<T>> Preload(std::string assetName = Name<T>()) {
        co_await Read(typeid(T), assetName);
        co_return GetData<T>(assetName);
    }

    /// `Load` for a type of which only the name is known.
    engine::Task<> Load(const TableType& type);

private:
    template <class T>
    static const std::string& Name() {
        static const std::string name = TableTypes::Address(typeid(T));
        return name;
    }
    bool IsLoaded(const std::string& assetName) const;
    engine::Task<> Read(const std::type_info& type, std::string assetName);
    engine::Ref<engine::Table> Find(const std::string& assetName) const;
    void Keep(const std::string& assetName, const engine::Ref<engine::Table>& table);

    std::unordered_map<std::string, engine::Ref<engine::Table>> _cachedData;
    std::vector<engine::Ref<engine::Table>> _replaced;  ///< read again since; their rows may be in use
};

}  // namespace Runtime
