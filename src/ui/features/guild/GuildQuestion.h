#pragma once
#include "core/NetworkManager.h"

// What one part of a window has asked of the guild. It alone hears the answer, from the question until Done; a newer
// question takes the place of the last one. Answers name whom they are about, so its handler looks whether it is meant:
//
//     question_.Ask(&DispatcherClient::A2C_guild_member_leave_result, this, &UIGuildMaintenance::OnMemberLeft,
//                   [id](SenderClient& sender) { sender.C2A_request_guild_leave(id); });
class GuildQuestion {
public:
    using DispatcherClient = Norwend::Network::mission_protocol::DispatcherClient;
    using SenderClient = Norwend::Network::mission_protocol::SenderClient;

    template <class O, class... Args, class F>
    void Ask(Event<Args...> DispatcherClient::*answer, O* owner, void (O::*handler)(Args...), F send) {
        using Norwend::Zoz::NetworkManager;
        if (!NetworkManager::ExistSender())
            return;
        Done();
        waiting_.Add(NetworkManager::GetInstance()->GetReceiver().*answer, owner, handler);
        NetworkManager::SenderCL(std::move(send));
    }
    void Done() { waiting_.End(); }
    // Whether an answer about `named` is that to a question about `asked`. Refusals may name nobody.
    static bool IsAbout(std::uint32_t asked, std::uint32_t named, std::uint32_t result) {
        return named == asked || (!named && result);
    }

private:
    Following waiting_;
};
