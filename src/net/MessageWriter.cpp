#include "MessageWriter.h"

#include <algorithm>
#include <bit>
#include <string>

#include "ByteOrder.h"

namespace Norwend::Network {

void MessageWriter::Grow(std::size_t more) {
    const std::size_t size = Size();
    const std::size_t capacity = std::max(size + more, std::max<std::size_t>(256, 2 * size));
    std::unique_ptr<std::uint8_t[]> memory(new std::uint8_t[capacity]);
    if (size)
        std::memcpy(memory.get(), memory_.get(), size);
    memory_ = std::move(memory);
    at_ = memory_.get() + size;
    end_ = memory_.get() + capacity;
}

template <class T>
void MessageWriter::Tagged(unsigned tag, T value) {
    Ensure(1 + sizeof(T));
    *at_++ = static_cast<std::uint8_t>(tag);
    StoreBigEndian(at_, value);
    at_ += sizeof(T);
}

void MessageWriter::Write(std::uint32_t value) {
    if (value < 0x80)
        Byte(value);
    else if (value <= 0xFF)
        Tagged(0xCC, static_cast<std::uint8_t>(value));
    else if (value <= 0xFFFF)
        Tagged(0xCD, static_cast<std::uint16_t>(value));
    else
        Tagged(0xCE, value);
}

void MessageWriter::Write(std::uint64_t value) {
    if (value <= 0xFFFFFFFF)
        Write(static_cast<std::uint32_t>(value));
    else
        Tagged(0xCF, value);
}

void MessageWriter::Write(std::int32_t value) {
    if (value >= -32 && value <= 127)
        Byte(static_cast<std::uint8_t>(value));
    else if (value >= -128 && value < 0)
        Tagged(0xD0, static_cast<std::uint8_t>(value));
    else if (value >= -32768 && value <= 32767)
        Tagged(0xD1, static_cast<std::uint16_t>(value));
    else
        Tagged(0xD2, static_cast<std::uint32_t>(value));
}

void MessageWriter::Write(std::int64_t value) {
    if (value == static_cast<std::int32_t>(value))
        Write(static_cast<std::int32_t>(value));
    else
        Tagged(0xD3, static_cast<std::uint64_t>(value));
}

void MessageWriter::Write(float value) {
    Tagged(0xCA, std::bit_cast<std::uint32_t>(value));
}

void MessageWriter::Write(std::string_view text) {
    if (text.size() < 32)
        Byte(0xA0 + static_cast<unsigned>(text.size()));
    else if (text.size() <= 0xFFFF)
        Tagged(0xDA, static_cast<std::uint16_t>(text.size()));
    else if (text.size() <= 0x7FFFFFFF)
        Tagged(0xDB, static_cast<std::uint32_t>(text.size()));
    else
        throw CommandTooLongException();
    WriteRaw({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
}

void MessageWriter::WriteArrayHeader(std::size_t count) {
    if (count < 16)
        Byte(0x90 + static_cast<unsigned>(count));
    else if (count <= 0xFFFF)
        Tagged(0xDC, static_cast<std::uint16_t>(count));
    else if (count <= 0x7FFFFFFF)
        Tagged(0xDD, static_cast<std::uint32_t>(count));
    else
        throw CommandTooLongException();
}

void MessageWriter::WriteRaw(std::span<const std::uint8_t> bytes) {
    if (bytes.empty())
        return;
    Ensure(bytes.size());
    std::memcpy(at_, bytes.data(), bytes.size());
    at_ += bytes.size();
}

void MessageWriter::WriteRecord(const RecordTable& table, const void* record) {
    WriteArrayHeader(table.count);
    for (std::uint32_t i = 0; i < table.count; ++i)
        WriteField(table.fields[i], static_cast<const char*>(record) + table.fields[i].offset);
}

void MessageWriter::WriteField(const Field& field, const void* value) {
    if (!field.array) {
        WriteValue(field, value);
        return;
    }
    std::size_t count;
    const char* element = static_cast<const char*>(field.array->view(value, count));
    WriteArrayHeader(count);
    for (; count; --count, element += field.array->elementSize)
        WriteValue(field, element);
}

void MessageWriter::WriteValue(const Field& field, const void* value) {
    switch (field.kind) {
        case FieldKind::kBool:
            return Write(*static_cast<const bool*>(value));
        case FieldKind::kUint32:
            return Write(*static_cast<const std::uint32_t*>(value));
        case FieldKind::kInt32:
            return Write(*static_cast<const std::int32_t*>(value));
        case FieldKind::kUint64:
            return Write(*static_cast<const std::uint64_t*>(value));
        case FieldKind::kInt64:
            return Write(*static_cast<const std::int64_t*>(value));
        case FieldKind::kFloat32:
            return Write(*static_cast<const float*>(value));
        case FieldKind::kString:
            return Write(std::string_view(*static_cast<const std::string*>(value)));
        case FieldKind::kRecord:
            return WriteRecord(*field.record, value);
    }
}

}  // namespace Norwend::Network
