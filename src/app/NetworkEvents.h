#pragma once
#include "core/NetworkManager.h"

namespace Norwend::Zoz {

// Joins the connection with the rest of the game: what the player has to know of it becomes a dialog, and the server
// hears whether the player is active.
class NetworkEvents : public SingletonClass<NetworkEvents> {
public:
    void Listen(NetworkManager& network);

private:
    void OnConnecting();
    void OnFailed(const std::string& text, const Callback<>& onRead);
};

}  // namespace Norwend::Zoz
