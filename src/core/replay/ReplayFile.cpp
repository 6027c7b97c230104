/*
 * Turns a replay into the bytes of its file and back. Writer and readers share the stored tables
 * and must keep one order: version, major, minor, the player's side, the enemy's side, the
 * records. ReadReplayRecords therefore works only on a reader that ReadReplayHead has just used.
 */
#include "ReplayFile.h"

#include "ObjectReader.h"
#include "ObjectWriter.h"
#include "engine/Codecs.h"
#include "protocol/colosseum_characterinformation_struct.h"

namespace Norwend::Network {

namespace {

// Far above what a battle gives: a few characters a side, thousands of frames of half a kilobyte.
constexpr std::size_t kLargestNumber = 1024, kLargestSide = 4 << 20, kLargestRecording = 64 << 20;

// Wraps a bare number, since each entry of the file is an object with a class and named fields.
struct Number {
    std::uint64_t m_value = 0;
    static const StoredClass kStored;
};
constexpr StoredField kNumberFields[] = {MakeStoredField<&Number::m_value>("m_value")};
constexpr StoredClass Number::kStored{"System.UInt64", kNumberFields, true};

void ReadNumber(ObjectReader& objects, std::uint64_t& value) {
    Number number;
    objects.Read(Number::kStored, &number, kLargestNumber);
    value = number.m_value;
}

void ReadSide(ObjectReader& objects, std::optional<RecordPlayerInfoData>& side) {
    // Read into a local, so a failure leaves the caller's side as it was.
    RecordPlayerInfoData read;
    objects.Read(RecordPlayerInfoData::kStored, &read, kLargestSide);
    read.Revert();  // fails now, not when a window shows it
    side = std::move(read);
}

}  // namespace

std::string WriteReplay(const ReplayHead& head, const StoredArray<RecordData>& records) {
    // The format has no form for a side that is missing.
    const RecordPlayerInfoData nobody(std::vector<mission_protocol::colosseum_characterinformation_struct>{});
    std::string bytes;
    ObjectWriter objects(bytes);
    for (const std::uint64_t value : {head.version, head.major, head.minor}) {
        const Number number{value};
        objects.Write(Number::kStored, &number);
    }
    for (const auto* side : {&head.playerTeam, &head.enemyTeam})
        objects.Write(RecordPlayerInfoData::kStored, *side ? &**side : &nobody);
    objects.Write(kStoredArrayOf<RecordData>, &records);
    return Codecs::Gzip(bytes);
}

void ReadReplayHead(ObjectReader& objects, ReplayHead& head) {
    ReadNumber(objects, head.version);
    ReadNumber(objects, head.major);
    ReadNumber(objects, head.minor);
    ReadSide(objects, head.playerTeam);
    ReadSide(objects, head.enemyTeam);
}

std::vector<RecordData> ReadReplayRecords(ObjectReader& objects) {
    StoredArray<RecordData> records;
    objects.Read(kStoredArrayOf<RecordData>, &records, kLargestRecording);
    // An absent array is legal in the format but not here: value() throws, and the caller sees a
    // failed read.
    return std::move(records).value();
}

}  // namespace Norwend::Network
