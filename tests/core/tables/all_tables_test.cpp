#include <gtest/gtest.h>

#include "core/config/DataConfigManager.h"
#include "core/config/IShouldConvertConfig.h"

using namespace Runtime;

namespace {

TEST(AllTables, LoadAndConvert) {
    const engine::Installed<engine::Catalogue> catalogue(engine::Catalogue::findFolder());
    int count = 0;
    for (const std::string& address : engine::the<engine::Catalogue>().addresses(".json")) {
        if (!address.starts_with("Runtime.DataConfig.")) continue;
        const TableType* type = TableTypes::OfAddress(address);
        ASSERT_TRUE(type) << address << " is no known table";
        try {
            const engine::Ref<engine::Table> table = type->read(address);
            if (auto* converts = dynamic_cast<IShouldConvertConfig*>(table.get())) converts->Convert();
            ++count;
        } catch (const std::exception& problem) {
            ADD_FAILURE() << address << ": " << problem.what();
        }
    }
    EXPECT_GT(count, 0);
}

}  // namespace
