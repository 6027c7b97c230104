#include <benchmark/benchmark.h>
#include <malloc.h>

#include "bench/masterdata/BigFile.h"
#include "masterdata.pb.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/WireReader.h"

// The same file for both: the 20 tables with the biggest records, which protobuf knows by a .proto of its own. Loading
// should take at most half of what protobuf takes, and no more memory than its objects with the file.

namespace {

const std::string& File() {
    static const std::string file = [] {
        std::vector<std::string> tables;
        const auto* root = bench::NorwendDatabase::descriptor();
        for (int i = 0; i < root->field_count(); ++i)
            tables.push_back(root->field(i)->name());
        return MakeBigFile(30'000'000, tables);
    }();
    return file;
}

double MegabytesInUse() {
    const auto info = mallinfo2();
    return static_cast<double>(info.uordblks + info.hblkhd) / 1e6;
}

template <class Load>
void Measure(benchmark::State& state, Load load) {
    const std::string& file = File();
    for (auto _ : state) {
        state.PauseTiming();
        {
            const double before = MegabytesInUse();
            std::string bytes = file;
            state.ResumeTiming();
            const auto loaded = load(bytes);
            state.PauseTiming();
            state.counters["MB in use"] = MegabytesInUse() - before;
        }
        state.ResumeTiming();
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * file.size()));
}

void LoadTwentyTables(benchmark::State& state) {
    Measure(state, [](std::string& bytes) {
        return NorwendData::ReadFile(NorwendData::NorwendDatabaseType, std::move(bytes));
    });
}
BENCHMARK(LoadTwentyTables)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

void ParseTwentyTablesWithProtobuf(benchmark::State& state) {
    Measure(state, [&](std::string& bytes) {
        auto root = std::make_unique<bench::NorwendDatabase>();
        if (!root->ParseFromString(bytes))
            state.SkipWithError("protobuf can't read the file");
        return root;
    });
}
BENCHMARK(ParseTwentyTablesWithProtobuf)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

}  // namespace
