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
        return dynamic_cast<const T&>(Read(typeid(T), address));
    }

    /// Rows that are looked up by their place must be numbered from 1.
    template <class Row, class Id>
    static void ExpectNumbered(const char* table, const std::vector<Row>& rows, Id Row::* id) {
        for (size_t i = 0; i < rows.size(); ++i) EXPECT_EQ(size_t(rows[i].*id), i + 1) << table << ", row " << i + 1;
    }

    static void ExpectText(const std::string& key) {
        EXPECT_NE(engine::the<engine::Strings>().get(key), key) << "this text is missing";
    }

private:
    static const engine::Table& Read(const std::type_info& type, const std::string& address) {
        static std::map<std::string, engine::Ref<engine::Table>> read;
        engine::Ref<engine::Table>& table = read[address];
        if (!table) {
            table = TableTypes::Of(type).read(address);
            if (auto* converts = dynamic_cast<IShouldConvertConfig*>(table.get())) converts->Convert();
        }
        return *table;
    }

    engine::Installed<engine::Catalogue> _catalogue{engine::Catalogue::findFolder()};
    engine::Installed<engine::Strings> _texts;
};

}  // namespace Runtime
