/*
 * Finds a request by its message id in a map built from kRequests on the first call; the pointers
 * lead into that vector.
 */
#include "Requests.h"

namespace LocalWorld {

const Request* FindRequest(std::uint64_t message) {
    static const auto byId = [] {
        std::unordered_map<std::uint64_t, const Request*> requests;
        for (const Request& request : kRequests)
            requests[request.id] = &request;
        return requests;
    }();
    const auto found = byId.find(message);
    return found == byId.end() ? nullptr : found->second;
}

}  // namespace LocalWorld
