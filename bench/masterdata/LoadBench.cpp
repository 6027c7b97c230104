/*
 * Times the reading of one generated master data file of about 30 MB and reports the bytes
 * processed.
 */
#include <benchmark/benchmark.h>

#include "BigFile.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/WireReader.h"

static void LoadMasterData(benchmark::State& state) {
    // Static, because the library may call this function several times; the file is made once,
    // outside the timed loop.
    static const std::string file = MakeBigFile(30'000'000);
    for (auto _ : state)
        benchmark::DoNotOptimize(NorwendData::ReadFile(NorwendData::NorwendDatabaseType, file));
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * file.size()));
}
BENCHMARK(LoadMasterData)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
