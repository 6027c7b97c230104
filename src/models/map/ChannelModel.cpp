/*
 * Asks the server for the area's channels and turns each answer into a numbered list.
 * OnUpdateChannelList drops the old entries, gathers account sets from the friend, guild and party
 * models, builds the new entries, picks CurrentChannel and raises OnUpdateChannel last. A
 * requested move stays in requestInstanceId_ until a list shows the player there, a refusal takes
 * it back or the area changes.
 */
#include "ChannelModel.h"

#include <algorithm>

#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using Zoz::ChannelInfo;

bool ChannelModel::Pause::TryEnd() {
    using Settings = Zoz::GameSettingsHelper;
    const std::uint32_t area = UserInfoModel::Get().MasterAreaCode();
    const bool isElsewhere = areaCode_ != area && Settings::EnableCheckSameAreaCode();
    const auto now = GameTime::Now();
    // A change of area cuts the wait short only while EnableCheckSameAreaCode is on. With an
    // interval of 10 and a call let through at 100, one at 105 gets false and one at 110 gets
    // true.
    if (!isElsewhere && nextUpdateRequestTime_ && nextUpdateRequestTime_ > now)
        return false;
    nextUpdateRequestTime_ = GameTime(now).AddSeconds(double{Settings::ChannelUpdateInterval()});
    areaCode_ = area;
    return true;
}

ChannelModel::ChannelModel() {
    On(&DispatcherClient::A2C_response_channel_list, &ChannelModel::OnUpdateChannelList);
    On(&DispatcherClient::A2C_request_channel_move, &ChannelModel::OnMoveRefused);
}

void ChannelModel::Refresh() {
    ChannelList.clear();
    CurrentChannel = 1;
}
void ChannelModel::InitializeData() {
    ChannelList.clear();
    RequestChannelList();
}

void ChannelModel::RequestChannelList() {
    Send([](SenderClient& sender) { sender.C2A_request_channel_list(0, begin, channelCount); });
}
void ChannelModel::RequestChannelMove(std::uint32_t instanceId) {
    Send([&](SenderClient& sender) {
        // The earlier wish is kept for one step, so that OnMoveRefused can go back to it.
        oldRequestInstanceId_ = std::exchange(requestInstanceId_, instanceId);
        sender.C2A_request_channel_move(instanceId);
    });
}

// The server says so only when it didn't work, whatever the result.
void ChannelModel::OnMoveRefused() {
    // After wishes for 7 and then 9, the first refusal brings back 7 and the second leaves none.
    requestInstanceId_ = std::exchange(oldRequestInstanceId_, std::nullopt);  // the one before may be refused, too
    CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_CHANNEL_ERROR"), {}, true);
}

void ChannelModel::OnUpdateChannelList(const std::vector<Network::mission_protocol::channel_detail_struct>& channels) {
    Refresh();
    const UserInfoModel& self = UserInfoModel::Get();
    // A wish made in another area must not decide the current channel of this list.
    if (cashAreaCode_ != self.MasterAreaCode()) {
        cashAreaCode_ = self.MasterAreaCode();
        requestInstanceId_ = oldRequestInstanceId_ = std::nullopt;
    }

    const auto friendIds = FriendModel::Get().GetFriendIdList();
    const ChannelInfo::Accounts friends(friendIds.begin(), friendIds.end());
    ChannelInfo::Accounts guildMembers, partyMembers;
    for (const auto& [account, member] : GuildModel::Get().GuildMemberInfoDict)
        guildMembers.insert(account);
    if (const auto party = FieldPartyModel::Get().fieldPartyInfo)
        for (const auto& member : party->PartyMemberList)
            partyMembers.insert(member.AccountId);

    // Numbers follow the instance id, not the order of arrival: ids 30, 10, 20 become channels 3,
    // 1, 2.
    auto sorted = channels;
    std::stable_sort(sorted.begin(), sorted.end(),
                     [](const auto& a, const auto& b) { return a.instanceid < b.instanceid; });
    for (const auto& channel : sorted) {
        const int number = static_cast<int>(ChannelList.size()) + 1;
        const auto& info =
            ChannelList.emplace_back(number, channel, friends, guildMembers, partyMembers, self.AccountId);
        // An open wish outranks the player's actual place: while he is still in 10 and waits for
        // 20, the channel of 20 is current. If nothing matches, CurrentChannel keeps the 1 from
        // Refresh.
        if (requestInstanceId_ ? channel.instanceid != requestInstanceId_ : !info.IsSelf)
            continue;
        CurrentChannel = number;
        if (info.IsSelf)
            requestInstanceId_.reset();  // arrived
    }
    OnUpdateChannel.Raise(ChannelList);
}

}  // namespace Norwend::Models
