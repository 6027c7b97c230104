/*
 * Fills 64 records of a type, encodes each, and keeps both forms for the benchmarks to share.
 */
#pragma once
#include <vector>

#include "net/MsgPackEncoder.h"
#include "tests/net/RandomRecord.h"

// The same records for every library that is measured, and the bytes in which they travel.
template <class Record>
struct Samples {
    static constexpr unsigned kCount = 64;
    std::vector<Record> records{kCount};
    std::vector<std::vector<std::uint8_t>> encoded;
    std::size_t bytes = 0;

    static const Samples& Get() {
        // Made at the first call, which the benchmarks do before their timed loop.
        static const Samples samples;
        return samples;
    }

private:
    Samples() {
        const auto& table = RecordTableOf(static_cast<const Record*>(nullptr));
        for (unsigned i = 0; i < kCount; ++i) {
            RecordFiller(i).Fill(table, &records[i]);
            // A new encoder for each record, so that its bytes are that record's alone.
            Norwend::Network::MsgPackEncoder encoder;
            encoder.WriteRecord(table, &records[i]);
            encoded.emplace_back(encoder.Bytes().begin(), encoder.Bytes().end());
            bytes += encoded.back().size();
        }
    }
};
