#include "protocol/SenderClient.h"

#include "net/ByteOrder.h"

namespace Norwend::Network::mission_protocol {

// The client sends the length of a frame with the least significant byte first; servers send it the other way round.
static void StoreClientLength(std::uint8_t* header, std::uint32_t bodyLength) {
    StoreLittleEndian(header, bodyLength);
}

SenderClient::SenderClient(FrameSink& connection) : SenderBase(connection, &StoreClientLength) {}

}  // namespace Norwend::Network::mission_protocol
