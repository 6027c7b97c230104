/*
 * Measures how fast three kinds of records are written as MessagePack and read back, on samples
 * that both directions share. The table of a record's type drives both, and both report encoded
 * bytes per second, so their speeds can be compared.
 */
#include <benchmark/benchmark.h>

#include "Samples.h"
#include "net/MsgPackDecoder.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/field_self_playerinformation_struct.h"

using namespace Norwend::Network;
using namespace Norwend::Network::mission_protocol;

// As a sender and a dispatcher do it: one encoder for all messages, a new record for each received one.

template <class Record>
static void Encode(benchmark::State& state) {
    const auto& samples = Samples<Record>::Get();
    // Only the pointer's type matters here: it selects the table, and there is no record behind
    // it.
    const RecordTable& table = RecordTableOf(static_cast<const Record*>(nullptr));
    MsgPackEncoder encoder;
    for (auto _ : state)
        for (const Record& record : samples.records) {
            // Without this the bytes of all records would pile up in the one encoder.
            encoder.Clear();
            encoder.WriteRecord(table, &record);
            benchmark::DoNotOptimize(encoder.Bytes().data());
        }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * samples.bytes));
}

template <class Record>
static void Decode(benchmark::State& state) {
    const auto& samples = Samples<Record>::Get();
    const RecordTable& table = RecordTableOf(static_cast<const Record*>(nullptr));
    for (auto _ : state)
        for (const auto& bytes : samples.encoded) {
            // Making and destroying the record is part of the measured time.
            Record record;
            MsgPackDecoder(bytes).ReadRecord(table, &record);
            benchmark::DoNotOptimize(record);
        }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * samples.bytes));
}

BENCHMARK(Encode<characterinformation_struct>);
BENCHMARK(Encode<battle_damage_struct>);
BENCHMARK(Encode<field_self_playerinformation_struct>);
BENCHMARK(Decode<characterinformation_struct>);
BENCHMARK(Decode<battle_damage_struct>);
BENCHMARK(Decode<field_self_playerinformation_struct>);
