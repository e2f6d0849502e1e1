/*
 * Times the reading of the design tables: it goes through the catalogue's .json addresses, reads
 * those that belong to a table type and converts the tables that ask for it.
 */
#include <benchmark/benchmark.h>

#include "core/config/IShouldConvertConfig.h"
#include "core/config/TableTypes.h"

namespace {

/// All design tables of the game: at most 0.2 s.
void EveryDesignTable(benchmark::State& state) {
    const engine::Installed<engine::Catalogue> catalogue(engine::Catalogue::findFolder());
    for (auto _ : state) {
        for (const std::string& address : engine::the<engine::Catalogue>().addresses(".json")) {
            const Runtime::TableType* type = Runtime::TableTypes::OfAddress(address);
            // A .json file that is no design table has no type and is passed over.
            if (!type) continue;
            const engine::Ref<engine::Table> table = type->read(address);
            if (auto* converts = dynamic_cast<Runtime::IShouldConvertConfig*>(table.get())) converts->Convert();
        }
    }
}
BENCHMARK(EveryDesignTable)->Unit(benchmark::kMillisecond);

}  // namespace
