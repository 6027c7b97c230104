/*
 * Reads a stream in two steps: ReadStream turns its records into nodes by id, then Fill and
 * FillArray copy from the nodes into the caller's object. References can point forward, so they
 * are followed in the second step. Classes are matched by name against those that Know has
 * gathered, and from then on compared by address. Both budgets, the layouts and the nodes start
 * anew with each stream, while the known classes stay. Whatever doesn't fit ends in a
 * StoredObjectError, which may leave the target partly filled.
 */
#include "ObjectReader.h"

#include <algorithm>
#include <cstring>

#include "ObjectFormat.h"
#include "engine/Contains.h"

namespace Norwend::Network {

using namespace object_format;

namespace {

// Counts records that stand inside one another, from 0 at the top, and so bounds the recursion of
// ReadNode and ReadReference. Objects that are merely referred to add no depth.
constexpr int kDeepest = 8;  // a side, its characters, their equipment, its slots, with an array between each

void Expect(bool right, const char* otherwise) {
    if (!right)
        throw StoredObjectError(otherwise);
}

}  // namespace

void ObjectReader::Read(const StoredClass& type, void* object, std::size_t limit) {
    Know(type);
    const Node& root = Find(ReadStream(limit));
    // The address is enough: FindClass takes descriptions from known_, where Know has just made
    // sure of this one.
    Expect(!root.isArray && root.type == &type, "another object than expected");
    Fill(type, root, object);
}

void ObjectReader::Read(const StoredArrayType& type, void* array, std::size_t limit) {
    if (type.elements)
        Know(*type.elements);
    FillArray(type, Find(ReadStream(limit)), array);
}

// The class is entered before its fields are followed, so a class that contains itself would end
// the recursion too. FindClass takes the first match, so known classes need different names.
void ObjectReader::Know(const StoredClass& type) {
    if (Contains(known_, &type))
        return;
    known_.push_back(&type);
    for (const StoredField& field : type.fields)
        if (field.array && field.array->elements)
            Know(*field.array->elements);
}

const StoredClass& ObjectReader::FindClass(std::string_view name) const {
    const auto found = std::find_if(known_.begin(), known_.end(), [&](const auto* type) { return type->name == name; });
    Expect(found != known_.end(), "an unknown class");
    return **found;
}

std::int32_t ObjectReader::ReadStream(std::size_t limit) {
    bytesLeft_ = limit;
    memoryLeft_ = 2 * limit;  // objects take more room in memory than in the stream
    layouts_.clear();
    nodes_.clear();
    Expect(Byte() == kHeader, "no header");
    const std::int32_t root = Int();
    Int();  // the header object
    Expect(Int() == 1 && Int() == 0, "another version of the format");
    // Stops right after the end record and leaves the bytes behind it to the next Read. A stream
    // without an end record runs into the limit or the end of the source.
    for (std::uint8_t record = Byte(); record != kEnd; record = Byte())
        if (record == kLibrary) {
            Int();
            Text();  // the writer's own name for it: classes are known by theirs
        } else {
            ReadNode(record, 0);
        }
    return root;
}

std::int32_t ObjectReader::ReadNode(std::uint8_t record, int depth) {
    Expect(depth < kDeepest, "nested too deep");
    // The accepted records all begin with their id, so it is read before they part.
    const std::int32_t id = Int();
    switch (record) {
        case kObject: {
            // The number after the id names the object whose record described the class, not the
            // class itself.
            const auto layout = layouts_.find(Int());
            Expect(layout != layouts_.end(), "a class that nobody has described");
            ReadObject(id, layout->second, depth);
            break;
        }
        case kPlatformObjectUntyped:
        case kObjectUntyped:
        case kPlatformObjectTyped:
        case kObjectTyped: {
            const bool typed = record == kPlatformObjectTyped || record == kObjectTyped;
            const bool ofPlatform = record == kPlatformObjectTyped || record == kPlatformObjectUntyped;
            // Keyed by the id of the describing object. ReadObject keeps a reference to the layout
            // while nested records may add others; unordered_map leaves its elements in place when
            // it grows, which a vector would not.
            const auto [layout, isNew] = layouts_.try_emplace(id, ReadLayout(typed, ofPlatform));
            Expect(isNew, "two classes with one id");  // objects may be read by the first one right now
            ReadObject(id, layout->second, depth);
            break;
        }
        case kArray:
            ReadArray(id, depth);
            break;
        case kPrimitiveArray: {
            Node& array = Add(id);
            array.isArray = true;
            const std::int32_t count = Int();
            array.primitive = static_cast<StoredPrimitive>(Byte());
            ReadPrimitives(array, count);
            break;
        }
        default:
            Expect(false, "a record that this file doesn't need");
    }
    return id;
}

// Maps places in the stream to places in our description. If a stream lists Milliseconds,
// CommandID and Buffer, and we have CommandID, Buffer and Milliseconds, the layout holds 2, 0, 1.
// The number of fields has to agree, their order doesn't.
ObjectReader::Layout ObjectReader::ReadLayout(bool typed, bool ofPlatform) {
    Layout layout{&FindClass(Text()), {}};
    const auto fields = layout.type->fields;
    Expect(Int() == static_cast<std::int32_t>(fields.size()), "a class with other fields");
    for (std::size_t i = 0; i < fields.size(); ++i) {
        const std::string name = Text();
        const auto found = std::find_if(fields.begin(), fields.end(), [&](const auto& f) { return f.name == name; });
        Expect(found != fields.end(), "an unknown field");
        layout.fields.push_back(static_cast<std::size_t>(found - fields.begin()));
    }
    // An untyped record says nothing about its fields; their values are then read by the types of
    // the known class.
    if (typed)
        ReadFieldTypes(layout);
    if (!ofPlatform)
        Int();  // the library
    return layout;
}

void ObjectReader::ReadFieldTypes(const Layout& layout) {
    // The kinds of all the fields stand together, before the details of the first one.
    std::vector<std::uint8_t> kinds(layout.fields.size());
    Raw(kinds.data(), kinds.size());
    for (std::size_t i = 0; i < kinds.size(); ++i) {
        const StoredField& field = layout.type->fields[layout.fields[i]];
        bool right;
        if (field.array && field.array->elements) {
            // The name is read only if the kind fits. After a mismatch the place in the stream is
            // no longer right, but the Expect below ends the reading anyway.
            right = kinds[i] == kObjectMember && Text() == std::string(field.array->elements->name) + "[]";
            Int();  // the library
        } else {
            right = kinds[i] == (field.array ? kPrimitiveArrayMember : kPrimitiveMember) &&
                    Byte() == static_cast<std::uint8_t>(field.array ? field.array->primitive : field.primitive);
        }
        Expect(right, "a field of another type");
    }
}

void ObjectReader::ReadObject(std::int32_t id, const Layout& layout, int depth) {
    // Indexed by our field order, not that of the stream. A number narrower than 64 bits takes the
    // first bytes of its slot, and Fill copies the same bytes out. Ids pass through 32 unsigned
    // bits, so negative ones come back unchanged.
    std::vector<std::uint64_t> values(layout.fields.size());
    for (const std::size_t i : layout.fields) {
        const StoredField& field = layout.type->fields[i];
        if (field.array)
            values[i] = static_cast<std::uint32_t>(ReadReference(depth));
        else
            Raw(&values[i], SizeOf(field.primitive));
    }
    Node& object = Add(id);
    object.type = layout.type;
    object.values = std::move(values);
}

void ObjectReader::ReadArray(std::int32_t id, int depth) {
    Expect(Byte() == kOneDimension && Int() == 1, "an array of another shape");
    const std::int32_t count = Int();
    Expect(count >= 0, "an array of negative length");
    Node array;
    array.isArray = true;
    const std::uint8_t kind = Byte();
    if (kind == kPrimitiveMember) {
        array.primitive = static_cast<StoredPrimitive>(Byte());
        ReadPrimitives(array, count);
    } else {
        Expect(kind == kObjectMember, "an array of something else");
        // The bare name of the element class, whereas a field's type has "[]" behind it.
        array.type = &FindClass(Text());
        Int();  // the library
        // Nothing is reserved for the count that the stream claims: an element takes at least a
        // byte, so a false count runs into the limit.
        for (std::int32_t i = 0; i < count; ++i) {
            const std::int32_t element = ReadReference(depth);
            // The elements stand in the target by value, so there is no way to show an absent one.
            Expect(element != 0, "an element is missing");
            array.values.push_back(static_cast<std::uint32_t>(element));
        }
    }
    Add(id) = std::move(array);
}

void ObjectReader::ReadPrimitives(Node& array, std::int32_t count) {
    using enum StoredPrimitive;
    const StoredPrimitive type = array.primitive;
    Expect(type == kByte || type == kSingle || type == kUInt32 || type == kUInt64, "an array of something else");
    // Checked before the memory is taken, and by division, so that no product can overflow. With
    // 100 bytes left, 12 numbers of 8 bytes pass and 13 don't.
    Expect(count >= 0 && static_cast<std::size_t>(count) <= bytesLeft_ / SizeOf(type), "an array that is too long");
    array.bytes.resize(static_cast<std::size_t>(count) * SizeOf(type));
    Raw(array.bytes.data(), array.bytes.size());
}

// Gives the id of what a field or element refers to, and reads the object first if it stands right
// here. A mere reference isn't looked up yet, since its target may follow later. Zero can mean
// nothing because Add refuses it as an id.
std::int32_t ObjectReader::ReadReference(int depth) {
    std::uint8_t record = Byte();
    for (; record == kLibrary; record = Byte()) {
        Int();
        Text();
    }
    if (record == kNull)
        return 0;
    return record == kReference ? Int() : ReadNode(record, depth + 1);
}

ObjectReader::Node& ObjectReader::Add(std::int32_t id) {
    const auto [place, isNew] = nodes_.try_emplace(id);
    Expect(id != 0 && isNew, "two objects with one id");
    return place->second;
}

const ObjectReader::Node& ObjectReader::Find(std::int32_t id) const {
    const auto found = nodes_.find(id);
    Expect(found != nodes_.end(), "a reference to nothing");
    return found->second;
}

void ObjectReader::Fill(const StoredClass& type, const Node& node, void* object) {
    for (std::size_t i = 0; i < type.fields.size(); ++i) {
        const StoredField& field = type.fields[i];
        // The accessor is shared with the writer and so takes and gives const; the object itself
        // is the caller's to change.
        void* value = const_cast<void*>(field.at(object));
        if (!field.array)
            std::memcpy(value, &node.values[i], SizeOf(field.primitive));
        else if (const auto id = static_cast<std::int32_t>(node.values[i]))
            FillArray(*field.array, Find(id), value);
    }
}

void ObjectReader::FillArray(const StoredArrayType& type, const Node& node, void* array) {
    // One test for both sorts: primitive arrays have no class on either side, and arrays of
    // objects keep kNone as their primitive.
    Expect(node.isArray && node.type == type.elements && node.primitive == type.primitive, "an array of another type");
    const std::size_t count = type.elements ? node.values.size() : node.bytes.size() / type.elementSize;
    // Many references to one object make many copies of it.
    Expect(count <= memoryLeft_ / type.elementSize, "more objects than a replay has");
    // Charged at each filling, not once per node. A limit of 1000 gives 2000 bytes: ten elements
    // of 200 bytes use them up, and a second reference to the same array throws.
    memoryLeft_ -= count * type.elementSize;
    char* element = static_cast<char*>(type.make(array, count));
    if (!type.elements && count)
        std::memcpy(element, node.bytes.data(), node.bytes.size());
    for (const std::uint64_t id : node.values) {
        const Node& object = Find(static_cast<std::int32_t>(id));
        Expect(!object.isArray && object.type == type.elements, "an object of another class");
        Fill(*type.elements, object, element);
        element += type.elementSize;
    }
}

// The single way to the source, so the limit holds for all that is read.
void ObjectReader::Raw(void* to, std::size_t size) {
    Expect(size <= bytesLeft_, "more data than a replay has");
    bytesLeft_ -= size;
    if (size)
        source_(to, size);
}

std::uint8_t ObjectReader::Byte() {
    std::uint8_t value;
    Raw(&value, sizeof value);
    return value;
}

// Takes the bytes as they are: the stream is little-endian, and so must the machine be.
std::int32_t ObjectReader::Int() {
    std::int32_t value;
    Raw(&value, sizeof value);
    return value;
}

// The length comes in groups of 7 bits, the lowest first, and a set top bit means that more
// follow: C8 01 is 72 + 128 = 200. Four bytes are the most that pass.
std::string ObjectReader::Text() {
    std::size_t length = 0;
    for (int shift = 0;; shift += 7) {
        Expect(shift < 28, "a text that is too long");
        const std::uint8_t byte = Byte();
        length |= static_cast<std::size_t>(byte & 0x7F) << shift;
        if (byte < 0x80)
            break;
    }
    // Before the string is made, so that a false length can't claim memory.
    Expect(length <= bytesLeft_, "a text that is too long");
    std::string text(length, '\0');
    Raw(text.data(), length);
    return text;
}

}  // namespace Norwend::Network
