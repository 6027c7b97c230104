/*
 * Attaches the handlers named in constructors to the server's messages, and keeps an overlay open
 * while the player waits for answers. OnSetupReceiver attaches them once there is a receiver;
 * OnRemoveReceiver ends that and the waiting too. Requests are counted, so several share one
 * overlay, which closes with the last answer.
 */
#include "ServerListener.h"

#include <map>

#include "ui/windows/AnswerLimit.h"
#include "ui/windows/CommunicationWaiting.h"

namespace Norwend::Models {

using Zoz::NetworkManager;

ServerListener::~ServerListener() {
    EndWaiting();
}

void ServerListener::OnSetupReceiver() {
    const auto network = NetworkManager::ExistReceiver() ? NetworkManager::GetInstance() : nullptr;
    // Attaching to the same network again would make each handler run twice for one message.
    if (!network || attachedTo_ == network)
        return;
    attachedTo_ = network;
    for (const auto& handler : handlers_)
        handler(network->GetReceiver());
}

void ServerListener::OnRemoveReceiver() {
    attachedTo_ = nullptr;
    following_.End();
    EndWaiting();
}

// ---- The player waits

// Not in the header, which knows nothing of windows.
static std::map<const ServerListener*, AnswerLimit>& Limits() {
    static auto& limits = Instances::Slot<std::map<const ServerListener*, AnswerLimit>>();
    return limits;
}

bool ServerListener::IsAwaitingAnswer() const {
    return awaited_ > 0 && overlay_ == CommunicationWaiting::Generation();
}

void ServerListener::BeginWaiting() {
    // The count belongs to the overlay it was begun with; under a newer one the old requests no
    // longer count.
    if (!IsAwaitingAnswer())
        awaited_ = 0;
    if (awaited_++ == 0) {
        overlay_ = CommunicationWaiting::Generation();
        CommunicationWaiting::OpenWnd();
        NetworkManager::GetInstance()->OnDisconnectedActionServer.Add(this, &ServerListener::OnDisconnected);
    }
    Limits()[this].Begin({this, &ServerListener::EndWaiting});
}

void ServerListener::Answered() {
    if (awaited_ > 0 && --awaited_ == 0) {
        // EndWaiting closes the overlay only for a count above 0, so the 1 just taken away is put
        // back first.
        awaited_ = 1;
        EndWaiting();
    }
}

void ServerListener::OnDisconnected() {
    EndWaiting();
}

void ServerListener::EndWaiting() {
    Limits().erase(this);
    if (std::exchange(awaited_, 0) > 0 && overlay_ == CommunicationWaiting::Generation())
        CommunicationWaiting::CloseWnd();
}

}  // namespace Norwend::Models
