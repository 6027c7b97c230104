#include "localworld/protocol/SenderServer.h"

namespace Norwend::Network::mission_protocol {

// Servers send the length of a frame with the most significant byte first. Written apart from the client's code, so
// that a mistake there doesn't hide itself.
static void StoreServerLength(std::uint8_t* header, std::uint32_t bodyLength) {
    for (int i = 0; i < 4; ++i)
        header[i] = static_cast<std::uint8_t>(bodyLength >> (24 - 8 * i));
}

SenderServer::SenderServer(FrameSink& connection) : SenderBase(connection, &StoreServerLength) {}

}  // namespace Norwend::Network::mission_protocol
