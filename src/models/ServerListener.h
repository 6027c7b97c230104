#pragma once
#include <functional>
#include <vector>

#include "core/NetworkManager.h"
#include "models/ResultTexts.h"

namespace Norwend::Models {

using Network::mission_protocol::DispatcherClient;  // whoever names a message includes protocol/DispatcherClient.h,
using Network::mission_protocol::SenderClient;      // or SenderClient.h beside it

// Base of whoever talks to the server: models, and the parts of the field and of battles.
//
//     class FieldServants : public Models::ServerListener {
//     public:
//         FieldServants() { On(&DispatcherClient::A2C_servant, &FieldServants::OnServant); }
//
// It hears nothing before OnSetupReceiver, which its owner calls.
class ServerListener : public Tracked {
public:
    ServerListener() = default;
    ServerListener(const ServerListener&) = delete;
    virtual ~ServerListener();

    // Hears the server's messages from now on, or no more. Twice is as good as once.
    virtual void OnSetupReceiver();
    virtual void OnRemoveReceiver();

protected:
    // For constructors: which function hears a message.
    template <class B, class... Args, class... Taken>
    void On(Event<Args...> DispatcherClient::*message, void (B::*handler)(Taken...)) {
        handlers_.push_back([this, message, handler](DispatcherClient& dispatcher) {
            following_.Add(dispatcher.*message, static_cast<B*>(this), handler);
        });
    }
    // For constructors: an answer of which nothing matters but that it is there.
    template <class... Args>
    void OnEndOfWaiting(Event<Args...> DispatcherClient::*message) {
        On(message, &ServerListener::Answered);
    }
    // The same where nobody waits: the player reads it when he is refused.
    template <class... Args>
    void OnRefusal(Event<Args...> DispatcherClient::*message) {
        On(message, &ServerListener::TellRefused);
    }
    // Hears any other event for as long as the server: for an override of OnSetupReceiver.
    template <class B, class... Args, class... Taken>
    void Follow(Event<Args...>& event, void (B::*handler)(Taken...)) {
        following_.Add(event, static_cast<B*>(this), handler);
    }

    // Sends when there is a connection; false without one.
    template <class F>
    static bool Send(F send) {
        return Zoz::NetworkManager::SenderCL(std::move(send));
    }
    // The same, and the player waits for the answer: until the handler calls Answered, the connection is lost, nobody
    // listens any more, or half a minute is over, which he reads.
    template <class F>
    bool Ask(F send) {
        const bool sent = Send(send);
        if (sent)
            BeginWaiting();
        return sent;
    }
    // For what takes or gives something: a second tap asks for nothing more while the player waits for the first one's
    // answer, and without a network he reads so.
    template <class F>
    bool AskOnce(F send) {
        return !IsAwaitingAnswer() && !TellIfOffline() && Ask(send);
    }
    void Answered();
    bool IsAwaitingAnswer() const;

private:
    void TellRefused(std::uint32_t result) { TellRefusal(result); }
    void BeginWaiting();
    void OnDisconnected();
    void EndWaiting();

    std::vector<std::function<void(DispatcherClient&)>> handlers_;
    Following following_;
    Ref<Zoz::NetworkManager> attachedTo_;
    int awaited_ = 0;
    unsigned overlay_ = 0;  // which overlay was opened: a new one belongs to others
};

}  // namespace Norwend::Models
