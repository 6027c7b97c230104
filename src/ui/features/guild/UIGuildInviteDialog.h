#pragma once
#include "UIGuildMemberCell.h"
#include "ui/windows/WindowBase.h"

class InputField;

// Invites another player into the player's guild, with some words.
class UIGuildInviteDialog : public WindowBase {
public:
    // The key of why the player can't invite somebody; null when nothing speaks against it.
    static const char* WhyNot(std::uint32_t accountId, std::uint32_t guildId);

    void SetUp(const Norwend::Network::mission_protocol::target_field_player_information_struct& player);
    void SetUp(const UIGuildMemberCell::Outsider& player);

private:
    void OnClickSend();
    Routine Invite();
    void OnClickCancel();

    Bound<UIGuildMemberCell> uiGuildMemberCell{"uiGuildMemberCell"};
    Bound<InputField> commentInput{"commentInput"};
    using Me = UIGuildInviteDialog;
    Handler onClickSend_{"OnClickSend", this, &Me::OnClickSend};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};
    UIGuildMemberCell::Outsider memberInfo;
};
