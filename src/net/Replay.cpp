/*
 * Encode leaves its frame unread and goes straight to NOT_BUILT.
 */
#include "Replay.h"

#include "engine/NotBuilt.h"

namespace Norwend::Network {

void Replay::Encode(const WorkBuffer&) {
    NOT_BUILT("Replay::Encode");
}

}  // namespace Norwend::Network
