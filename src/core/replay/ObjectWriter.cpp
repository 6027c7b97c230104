/*
 * Writes an object and what it holds as a flat row of records: arrays and their elements aren't
 * nested but queued, and a reference with their future id is left in their place. WriteStream
 * works through the queue while WriteObject and WriteArray lengthen it by Refer. An id follows
 * from the place in the queue, so Refer and WriteStream must count alike. The queue holds pointers
 * into the caller's data, which has to stay unchanged until Write returns.
 */
#include "ObjectWriter.h"

#include <cstring>

#include "ObjectFormat.h"

namespace Norwend::Network {

using namespace object_format;

namespace {
// The root and the library take the first two ids, so the rest of the queue starts at 3.
constexpr std::int32_t kRootId = 1, kLibraryId = 2;
constexpr std::string_view kLibraryName = "Norwend, Version=0.1.0.0, Culture=neutral, PublicKeyToken=null";
}  // namespace

void ObjectWriter::Write(const StoredClass& type, const void* object) {
    WriteStream({&type, nullptr, object}, type.ofPlatform);
}

void ObjectWriter::Write(const StoredArrayType& type, const void* array) {
    // An array of primitives names no class, and so needs no library record.
    WriteStream({nullptr, &type, array}, !type.elements);
}

// Objects follow in the order in which they were referred to, and their ids count up with them.
void ObjectWriter::WriteStream(Pending root, bool ofPlatform) {
    queue_.assign(1, root);
    described_.clear();
    Byte(kHeader);
    Int(kRootId);
    Int(-1);  // no header object
    Int(1);   // version 1.0
    Int(0);
    if (!ofPlatform) {
        Byte(kLibrary);
        Int(kLibraryId);
        Text(kLibraryName);
    }
    for (std::size_t i = 0; i < queue_.size(); ++i) {
        // A copy, because writing it can lengthen the queue and move its elements. For the same
        // reason the loop goes by index and asks for the size again each time.
        const Pending next = queue_[i];
        const std::int32_t id = i == 0 ? kRootId : kLibraryId + static_cast<std::int32_t>(i);
        if (next.object)
            WriteObject(id, *next.object, next.data);
        else
            WriteArray(id, *next.array, next.data);
    }
    Byte(kEnd);
}

void ObjectWriter::Refer(Pending target) {
    queue_.push_back(target);
    Byte(kReference);
    // Counted after the push: the first target behind the root makes the size 2 and gets 2 + 2 - 1
    // = 3, the same that WriteStream works out from index 1.
    Int(kLibraryId + static_cast<std::int32_t>(queue_.size()) - 1);
}

void ObjectWriter::WriteObject(std::int32_t id, const StoredClass& type, const void* object) {
    // The first object of a class in the stream carries the description; later ones give that
    // object's id instead.
    const auto [described, isFirst] = described_.try_emplace(&type, id);
    Byte(!isFirst ? kObject : type.ofPlatform ? kPlatformObjectTyped : kObjectTyped);
    Int(id);
    if (isFirst)
        WriteClass(type);
    else
        Int(described->second);
    for (const StoredField& field : type.fields) {
        const void* value = field.at(object);
        const void* first;
        std::size_t count;
        if (!field.array)
            Raw(value, SizeOf(field.primitive));
        else if (field.array->view(value, first, count))
            Refer({nullptr, field.array, value});
        else
            Byte(kNull);
    }
}

void ObjectWriter::WriteClass(const StoredClass& type) {
    Text(type.name);
    Int(static_cast<std::int32_t>(type.fields.size()));
    for (const StoredField& field : type.fields)
        Text(field.name);
    // The format wants all the names, then all the kinds, then the details, hence three loops.
    for (const StoredField& field : type.fields)
        Byte(!field.array ? kPrimitiveMember : field.array->elements ? kObjectMember : kPrimitiveArrayMember);
    for (const StoredField& field : type.fields)
        if (field.array && field.array->elements) {
            // A field is of the array type, so "[]" follows the name; the array's own record names
            // the bare element class.
            Text(std::string(field.array->elements->name) + "[]");
            Int(kLibraryId);
        } else {
            Byte(static_cast<unsigned>(field.array ? field.array->primitive : field.primitive));
        }
    if (!type.ofPlatform)
        Int(kLibraryId);
}

void ObjectWriter::WriteArray(std::int32_t id, const StoredArrayType& type, const void* array) {
    const void* first = nullptr;
    std::size_t count = 0;
    type.view(array, first, count);
    Byte(type.elements ? kArray : kPrimitiveArray);
    Int(id);
    if (!type.elements) {
        Int(static_cast<std::int32_t>(count));
        Byte(static_cast<unsigned>(type.primitive));
        if (count)
            Raw(first, count * type.elementSize);
        return;
    }
    Byte(kOneDimension);
    Int(1);
    Int(static_cast<std::int32_t>(count));
    Byte(kObjectMember);
    Text(type.elements->name);
    Int(kLibraryId);
    // The elements are queued one after another, so their ids are consecutive, behind all that was
    // waiting already.
    for (std::size_t i = 0; i < count; ++i)
        Refer({type.elements, nullptr, static_cast<const char*>(first) + i * type.elementSize});
}

// The length goes first, 7 bits a byte from the lowest, with the top bit set while more follow:
// 200 becomes C8 01, and anything below 128 takes one byte.
void ObjectWriter::Text(std::string_view text) {
    std::size_t length = text.size();
    for (; length >= 0x80; length >>= 7)
        Byte(0x80 | (length & 0x7F));
    Byte(static_cast<unsigned>(length));
    Raw(text.data(), text.size());
}

}  // namespace Norwend::Network
