#pragma once
#include "localworld/protocol/DispatcherServer.h"
#include "localworld/protocol/SenderServer.h"

namespace LocalWorld {

// A message of clients that has an answer by its name, such as C2A_request_mail_open and A2C_response_mail_open.
struct Request {
    std::uint64_t id;
    const char* name;
    bool (*isHeard)(const Norwend::Network::mission_protocol::DispatcherServer& receiver);
    // Answers with this result, where the answer has one, and empty otherwise.
    void (*refuse)(Norwend::Network::mission_protocol::SenderServer& sender, std::uint32_t result);
};

extern const std::vector<Request> kRequests;        // generated from the messages
const Request* FindRequest(std::uint64_t message);  // null for one that nobody waits for

}  // namespace LocalWorld
