#pragma once
#include <gtest/gtest.h>

#include "core/config/IShouldConvertConfig.h"
#include "core/config/TableTypes.h"
#include "engine/localize/Strings.h"

namespace Runtime {

/// Tests that read the game's own design tables.
class Tables : public testing::Test {
protected:
    /// A table as the game sees it.
    template <class T>
    static const T& Read(const std::string& address = TableTypes::Address(typeid(T))) {
        static std::map<std::string, engine::Ref<T>> read;
        engine::Ref<T>& table = read[address];
        if (!table) {
            table = engine::AssetType<T>::read(address);
            if (auto* converts = dynamic_cast<IShouldConvertConfig*>(table.get())) converts->Convert();
        }
        return *table;
    }

    /// Rows that are looked up by their place must be numbered from 1.
    template <class Row, class Id>
    static void ExpectNumbered(const char* table, const std::vector<Row>& rows, Id Row::*id) {
        for (size_t i = 0; i < rows.size(); ++i) EXPECT_EQ(size_t(rows[i].*id), i + 1) << table << ", row " << i + 1;
    }

    static void ExpectText(const std::string& key) {
        EXPECT_NE(engine::the<engine::Strings>().get(key), key) << "this text is missing";
    }

private:
    engine::Installed<engine::Catalogue> _catalogue{engine::Catalogue::findFolder()};
    engine::Installed<engine::Strings> _texts;
};

}  // namespace Runtime
