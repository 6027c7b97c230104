/*
 * Declares the channel window and the cell that it uses both for the rows of its table and for the
 * player's own channel. The window hands each cell its data and a callback to close, so a cell
 * needs to know nothing of the window.
 */
#pragma once
#include "models/map/ChannelModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;

// A channel of the player's area: how full it is, and whether he knows somebody there.
class UIChannelCell : public NorwendBehaviour {
public:
    using Channel = Norwend::Zoz::ChannelInfo;
    Bound<Label> channelLabel{"channelLabel"}, channelStatusLabel{"channelStatusLabel"};
    // Setup switches these through UIUtility::SetActive, not by a direct call as with the labels.
    Bound<SceneObject> guildMemberSprite{"guildMemberSprite", Absent}, friendSprite{"friendSprite", Absent},
        partyMemberSprite{"partyMemberSprite", Absent};
    void Setup(const Channel& channel, std::uint32_t maxUserCount, const Callback<>& close);

private:
    void OnClickChannelMove();
    Handler onClickMove_{"OnClickChannelMove", this, &UIChannelCell::OnClickChannelMove, Absent};
    int number_ = 0;
    // This identifies the channel in the move request, while number_ is just shown in the
    // question.
    std::uint32_t instanceId_ = 0;
    Callback<> close_;
};

// The channels of the player's area, and the way into another one.
class UIChannelWindow : public WindowBase {
public:
    using Channels = std::vector<Norwend::Zoz::ChannelInfo>;
    static void OpenChannelWindow();

private:
    void OnShown() override;
    // Expects the whole list with the player's own channel still in it, as the cell above the
    // table is filled from there.
    void UpdateChannel(const Channels& channels);
    void SetUpCell(UIChannelCell& cell, const Norwend::Zoz::ChannelInfo& channel);
    void OnClickClose() { Close(); }

    Bound<UIChannelCell> currentChannel{"currentChannel"};
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<SceneObject> noneLabel{"noneLabel"};
    Template<UIChannelCell> channelCell{"channelCell"};
    // The most rows in the table; the player's own channel is not counted.
    Setting<int> channelViewCount{"channelViewCount", 100};
    BackHandler onClickClose_{"OnClickClose", this, &UIChannelWindow::OnClickClose};
    TableRows<Norwend::Zoz::ChannelInfo, UIChannelCell> rows_;
    // OnShown ends the pause, and the answer tells whether the list must be loaded anew.
    Norwend::Models::ChannelModel::Pause pause_;
};
