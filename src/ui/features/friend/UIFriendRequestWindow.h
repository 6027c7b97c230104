#pragma once
#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
class FriendInfo;
class GuildInfo;
}  // namespace Norwend::Models

// Asks another player to be a friend, or puts him among those who are blocked.
class UIFriendRequestWindow : public PlainWindow {
public:
    enum class Mode { FriendRequest, BlackListRegist };
    void Setup(const Norwend::Models::FriendInfo& player, const Norwend::Models::GuildInfo& guild, Mode mode);
};
