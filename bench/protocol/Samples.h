#pragma once
#include <vector>

#include "net/MessageWriter.h"
#include "tests/net/RandomRecord.h"

// The same records for every library that is measured, and the bytes in which they travel.
template <class Record>
struct Samples {
    static constexpr unsigned kCount = 64;
    std::vector<Record> records{kCount};
    std::vector<std::vector<std::uint8_t>> encoded;
    std::size_t bytes = 0;

    static const Samples& Get() {
        static const Samples samples;
        return samples;
    }

private:
    Samples() {
        const auto& table = RecordTableOf(static_cast<const Record*>(nullptr));
        for (unsigned i = 0; i < kCount; ++i) {
            RecordFiller(i).Fill(table, &records[i]);
            Norwend::Network::MessageWriter writer;
            writer.WriteRecord(table, &records[i]);
            encoded.emplace_back(writer.Bytes().begin(), writer.Bytes().end());
            bytes += encoded.back().size();
        }
    }
};
