/*
 * Checks the table manager against the real data folder: a table is loaded by name, the engine is
 * stepped until the task ends, and the table is then read back without loading. What was loaded
 * stays with the manager, and a lookup must match both name and type. The last test runs the
 * launch's own loading and asks for each table it names.
 */
#include "core/config/DataConfigManager.h"

#include <gtest/gtest.h>

#include "core/Get.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/LaunchTables.h"
#include "core/tables/world/VaultConfig.h"
#include "core/tables/world/WorldInfoConfig.h"
#include "engine/frame/Core.h"

namespace Runtime {
namespace {

TEST(DataConfigManager, KeepsWhatItHasLoaded) {
    engine::Core core;
    // The catalogue has to be installed before the first load, since the tables are found through
    // it.
    const engine::Installed<engine::Catalogue> catalogue(engine::Catalogue::findFolder());
    const auto manager = engine::make<DataConfigManager>();
    const std::string name = DataConfigKeys::GetStageInfo(1);
    EXPECT_FALSE(manager->GetData<WorldInfoConfig>(name));

    const auto first = manager->Load<WorldInfoConfig>(name);
    // Loading is spread over frames, so the task's result is read after a few steps of the core;
    // three are enough here.
    for (int frame = 0; frame < 3; ++frame) core.step();
    ASSERT_TRUE(first.result());
    EXPECT_EQ(manager->GetData<WorldInfoConfig>(name), first.result());
    EXPECT_GT(first.result()->GetInfo(1).completeStageGoldRequiredBigInt, 0) << "not converted";

    const auto second = manager->Load<WorldInfoConfig>(name);
    EXPECT_TRUE(second.isDone()) << "a kept table is there at once";
    EXPECT_EQ(second.result(), first.result());
    EXPECT_FALSE(manager->GetData<VaultConfig>(name)) << "of another type";
    EXPECT_FALSE(manager->GetData<WorldInfoConfig>()) << "this name was never loaded";

    // There is no table for stage 99. The task still ends, but its result throws, and the failed
    // load leaves no entry behind.
    const auto missing = manager->Load<WorldInfoConfig>(DataConfigKeys::GetStageInfo(99));
    for (int frame = 0; frame < 3; ++frame) core.step();
    EXPECT_THROW(missing.result(), engine::InputError);
    EXPECT_FALSE(manager->GetData<WorldInfoConfig>(DataConfigKeys::GetStageInfo(99)));
}

TEST(DataConfigManager, TheLaunchFindsAllItsTables) {
    engine::Core core;
    const engine::Installed<engine::Catalogue> catalogue(engine::Catalogue::findFolder());
    const engine::Installed<Singles> managers;
    const engine::Task<> load = LaunchTables::Load();
    for (int frame = 0; frame < 3; ++frame) core.step();
    ASSERT_TRUE(load.isDone());
    EXPECT_NO_THROW(load.result());
    // Names() holds short names, while the manager keeps tables under the full name with
    // "Runtime.DataConfig." in front.
    for (const char* name : LaunchTables::Names())
        EXPECT_TRUE(Get<DataConfigManager>().GetData<engine::Table>(std::string("Runtime.DataConfig.") + name)) << name;
}

}  // namespace
}  // namespace Runtime
