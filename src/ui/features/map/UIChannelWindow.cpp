/*
 * Lists the channels of the player's area and moves him to the one he picks. OnShown follows the
 * model before it asks for a new list, and UpdateChannel then draws each list that arrives. The
 * player's own channel is taken out of the table and shown in a cell of its own. A cell keeps what
 * its click needs, asks for confirmation, requests the move and closes the window.
 */
#include "UIChannelWindow.h"

#include <algorithm>
#include <tuple>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Maps.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIChannelCell);
COMPONENT(UIChannelWindow);

// ---- One channel

void UIChannelCell::Setup(const Channel& channel, std::uint32_t maxUserCount, const Callback<>& close) {
    constexpr std::size_t kFull = 100, kLively = 50;  // percent
    // Multiplies before it divides, as whole numbers would otherwise give 0 for any channel that
    // is not full. 30 users of 60 make 50, which is lively; 59 make 98, still lively; 60 make 100,
    // which is congested. A maximum of 0 counts as full and avoids the division.
    const std::size_t crowding =
        maxUserCount ? channel.channelDetailStructs.users.size() * kFull / maxUserCount : kFull;
    close_ = close;
    number_ = channel.ChannelNo;
    instanceId_ = channel.channelDetailStructs.instanceid;
    channelLabel->text = std::to_string(channel.ChannelNo);
    channelStatusLabel->text = TextOf(crowding >= kFull     ? "DIC_CHANNEL_CONGESTION"
                                      : crowding >= kLively ? "DIC_CHANNEL_LIVELY"
                                                            : "DIC_CHANNEL_COMFORTABLE");
    UIUtility::SetActive(friendSprite, channel.IsFriend);
    UIUtility::SetActive(guildMemberSprite, channel.IsGuildMember);
    UIUtility::SetActive(partyMemberSprite, channel.IsPartyMember);
}

void UIChannelCell::OnClickChannelMove() {
    // Its row may have another one when the player answers.
    const auto move = [this, instanceId = instanceId_] {
        // Tested when the player answers, as his state may have changed while the question was
        // open.
        if (WindowManager::InvalidWarp())
            return;
        ChannelModel::Get().RequestChannelMove(instanceId);
        close_();
    };
    CommonDialogManager::Open_YesNo(FormatText(TextOf("DIC_CHANNEL_MOVE"), number_), {this, move}, {}, true);
}

// ---- All of them

void UIChannelWindow::OpenChannelWindow() {
    WindowManager::CreateAndOpen(WindowIndex::ChannelWindow);
}

void UIChannelWindow::OnShown() {
    auto& model = ChannelModel::Get();
    Follow(model.OnUpdateChannel, &UIChannelWindow::UpdateChannel);
    // True if the list in the model is out of date. Then the table starts empty and a new list is
    // requested at the end.
    const bool isOld = pause_.TryEnd();
    UpdateChannel(isOld ? Channels() : model.ChannelList);
    // UpdateChannel switches this label on for an empty table, so it has to be hidden afterwards.
    // It stays on when the known list holds nothing but the player's own channel.
    if (isOld || model.ChannelList.empty())
        noneLabel->SetActive(false);  // not before it is known
    if (isOld)
        model.RequestChannelList();
}

void UIChannelWindow::UpdateChannel(const Channels& channels) {
    const auto isOwn = [](const ChannelInfo& channel) {
        return channel.ChannelNo == ChannelModel::Get().CurrentChannel;
    };
    Channels shown = channels;
    std::erase_if(shown, isOwn);
    // Highest rank first: sortCount decides, then party, guild and friend in that order. With
    // equal sortCount, a channel with a party member comes before one with just a friend. Equal
    // ranks keep the order in which they came.
    std::stable_sort(shown.begin(), shown.end(), [](const ChannelInfo& a, const ChannelInfo& b) {
        const auto rank = [](const ChannelInfo& channel) {
            return std::tuple(channel.sortCount(), channel.IsPartyMember, channel.IsGuildMember, channel.IsFriend);
        };
        return rank(a) > rank(b);
    });
    // Cut after sorting, so the lowest ranks are lost: of 130 channels with a limit of 100, the
    // last 30 go. A negative limit turns into a huge number in the cast and cuts nothing.
    if (shown.size() > static_cast<std::size_t>(channelViewCount))
        shown.erase(shown.begin() + channelViewCount, shown.end());
    noneLabel->SetActive(shown.empty());
    rows_.Show(*tableView, channelCell, std::move(shown),
               [this](UIChannelCell& cell, const ChannelInfo& channel) { SetUpCell(cell, channel); });
    // Searches the list as it came in, because the own channel was erased from the copy, which has
    // also been moved away.
    const auto own = std::find_if(channels.begin(), channels.end(), isOwn);
    UIUtility::SetActive(currentChannel, own != channels.end());
    if (own != channels.end())
        SetUpCell(*currentChannel, *own);
}

void UIChannelWindow::SetUpCell(UIChannelCell& cell, const ChannelInfo& channel) {
    // The channels are all measured against the same limit, that of the area where the player is.
    const auto area = WorldAreaTableHelper::Get(UserInfoModel::Get().MasterAreaCode());
    cell.Setup(channel, OrEmpty(area).maxUser, {this, &UIChannelWindow::Close});
}
