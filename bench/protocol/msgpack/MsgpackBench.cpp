#include <benchmark/benchmark.h>

#include "MsgpackAdaptors.h"
#include "bench/protocol/Samples.h"

using namespace Norwend::Network::mission_protocol;

// The same records with the common library. Encoding should take no longer than it does, decoding at most 0.8 of its
// time; half is the aim. Reached: 0.9 to 1 in encoding, 0.5 to 0.6 in decoding.

template <class Record>
static void EncodeWithMsgpack(benchmark::State& state) {
    const auto& samples = Samples<Record>::Get();
    msgpack::sbuffer buffer;
    for (auto _ : state)
        for (const Record& record : samples.records) {
            buffer.clear();
            msgpack::pack(buffer, record);
            benchmark::DoNotOptimize(buffer.data());
        }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * samples.bytes));
}

template <class Record>
static void DecodeWithMsgpack(benchmark::State& state) {
    const auto& samples = Samples<Record>::Get();
    // Texts stay where they are until they are converted: its fastest way.
    const auto reference = [](msgpack::type::object_type, std::size_t, void*) { return true; };
    for (auto _ : state)
        for (const auto& bytes : samples.encoded) {
            bool referenced = false;
            const auto handle =
                msgpack::unpack(reinterpret_cast<const char*>(bytes.data()), bytes.size(), referenced, reference);
            Record record;
            handle.get().convert(record);
            benchmark::DoNotOptimize(record);
        }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * samples.bytes));
}

BENCHMARK(EncodeWithMsgpack<characterinformation_struct>);
BENCHMARK(EncodeWithMsgpack<battle_damage_struct>);
BENCHMARK(EncodeWithMsgpack<field_self_playerinformation_struct>);
BENCHMARK(DecodeWithMsgpack<characterinformation_struct>);
BENCHMARK(DecodeWithMsgpack<battle_damage_struct>);
BENCHMARK(DecodeWithMsgpack<field_self_playerinformation_struct>);
