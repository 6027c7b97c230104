#pragma once
#include <limits>
#include <random>
#include <span>
#include <string>
#include <vector>

#include "net/RecordTable.h"

// Fills any record with values out of a seed, by its own table.
class RecordFiller {
public:
    explicit RecordFiller(unsigned seed) : random_(seed) {}

    void Fill(const Norwend::Network::RecordTable& table, void* record) {
        ++depth_;
        for (const auto& field : table.fields) {
            void* values = static_cast<char*>(record) + field.offset;
            std::size_t count = field.count;
            if (field.array) {
                count = depth_ > 5 ? 0 : random_() % 4;
                values = field.array->resize(values, count);
            }
            FillValues(field, values, count);
        }
        --depth_;
    }

private:
    std::uint64_t Number() { return random_() >> random_() % 64; }  // short ones as often as long ones

    template <class T, class Make>
    static void Each(void* values, std::size_t count, Make make) {
        for (T& value : std::span(static_cast<T*>(values), count))
            value = make();
    }
    void FillValues(const Norwend::Network::Field& field, void* values, std::size_t count) {
        using Norwend::Network::FieldKind;
        switch (field.kind) {
            case FieldKind::kBool:
                return Each<bool>(values, count, [&] { return Number() & 1; });
            case FieldKind::kUint32:
            case FieldKind::kInt32:
                return Each<std::uint32_t>(values, count, [&] { return static_cast<std::uint32_t>(Number()); });
            case FieldKind::kUint64:
            case FieldKind::kInt64:
                return Each<std::uint64_t>(values, count, [&] { return Number(); });
            case FieldKind::kFloat32:
                return Each<float>(values, count, [&] { return static_cast<float>(Number() % 100000) / 7; });
            case FieldKind::kString:
                return Each<std::string>(values, count, [&] {
                    return std::string(random_() % 40, static_cast<char>('a' + random_() % 26)) + "日本";
                });
            case FieldKind::kRecord:
                for (char* record = static_cast<char*>(values); count; --count, record += field.record->size)
                    Fill(*field.record, record);
        }
    }

    std::mt19937_64 random_;
    int depth_ = 0;
};

// Breaks a good record here and there: numbers that are none, codes of nothing, arrays that are short or empty.
class RecordBreaker {
public:
    explicit RecordBreaker(unsigned seed) : random_(seed) {}

    void Break(const Norwend::Network::RecordTable& table, void* record) {
        for (const auto& field : table.fields) {
            void* values = static_cast<char*>(record) + field.offset;
            std::size_t count = field.count;
            if (field.array) {
                field.array->view(values, count);
                values = field.array->resize(values, IsHit() ? random_() % (count + 1) : count);
                field.array->view(static_cast<char*>(record) + field.offset, count);
            }
            for (std::size_t i = 0; i < count; ++i)
                BreakValue(field, values, i);
        }
    }

private:
    bool IsHit() { return random_() % 12 == 0; }
    void BreakValue(const Norwend::Network::Field& field, void* values, std::size_t i) {
        using Norwend::Network::FieldKind;
        constexpr float kNone = std::numeric_limits<float>::quiet_NaN(),
                        kEndless = std::numeric_limits<float>::infinity();
        constexpr float kFloats[] = {kNone, kEndless, -kEndless, 0, -1, 1e30f, 1e-30f};
        constexpr std::uint64_t kNumbers[] = {0, 1, 7, ~0ull, 1ull << 31, 1ull << 63};
        if (field.kind == FieldKind::kRecord)
            return Break(*field.record, static_cast<char*>(values) + i * field.record->size);
        if (!IsHit())
            return;
        const std::uint64_t number = kNumbers[random_() % std::size(kNumbers)];
        if (field.kind == FieldKind::kFloat32)
            static_cast<float*>(values)[i] = kFloats[random_() % std::size(kFloats)];
        else if (field.kind == FieldKind::kUint32 || field.kind == FieldKind::kInt32)
            static_cast<std::uint32_t*>(values)[i] = static_cast<std::uint32_t>(number);
        else if (field.kind == FieldKind::kUint64 || field.kind == FieldKind::kInt64)
            static_cast<std::uint64_t*>(values)[i] = number;
    }

    std::mt19937_64 random_;
};
