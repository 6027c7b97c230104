#pragma once
#include "ui/windows/WindowBase.h"

class InputField;
class Label;
class UIItemDataIcon;

namespace Norwend::Models {
class FriendInfo;
class GuildInfo;
}  // namespace Norwend::Models

// Asks another player to be a friend, or puts him among those who are blocked, or back.
class UIFriendRequestWindow : public WindowBase {
public:
    enum class Mode { FriendRequest, BlackListRegist, BlackListRemove };
    void Setup(const Norwend::Models::FriendInfo& player, const Norwend::Models::GuildInfo& guild, Mode mode);

private:
    void OnClickConfirm();
    void OnClickClose();

    Bound<Label> titleLabel{"titleLabel"}, confirmLabel{"confirmLabel"}, nameLabel{"nameLabel"},
        guildNameLabel{"guildNameLabel"}, lastLoginLabel{"lastLoginLabel"};
    Bound<UIItemDataIcon> playerIcon{"playerIcon"};
    Bound<InputField> commentInput{"commentInput"};
    using Me = UIFriendRequestWindow;
    Handler onClickConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    std::uint32_t account_ = 0;
    Mode mode = Mode::FriendRequest;
};
