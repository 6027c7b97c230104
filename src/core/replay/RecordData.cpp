/*
 * Gives the part of a recorded frame behind its header, and lists the fields under the exact names
 * by which the reader finds them.
 */
#include "RecordData.h"

#include "net/WorkBuffer.h"

namespace Norwend::Network {

std::span<const std::uint8_t> RecordData::Arguments() const {
    if (!Buffer || Buffer->size() < kArgumentsOffset)
        return {};
    // A view into Buffer, not a copy: it ends with the buffer, and includes any unused room at its
    // end.
    return std::span(*Buffer).subspan(kArgumentsOffset);
}

static constexpr StoredField kFields[] = {
    MakeStoredField<&RecordData::CommandID>("<CommandID>k__BackingField"),
    MakeStoredField<&RecordData::Buffer>("<Buffer>k__BackingField"),
    MakeStoredField<&RecordData::Milliseconds>("<Milliseconds>k__BackingField"),
};
constexpr StoredClass RecordData::kStored{"Norwend.Network.RecordData", kFields};

}  // namespace Norwend::Network
