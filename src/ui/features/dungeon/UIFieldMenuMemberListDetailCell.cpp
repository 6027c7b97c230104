/*
 * Fills the detailed cell of one dungeon member and prepares the list that such cells are made
 * from. InRoom copies the accounts out of the model and sorts them, CountOfLiving makes a text
 * from a list like that, and Setup shows one account with the icon that MarkOf picks.
 */
#include "UIFieldMenuMemberListDetailCell.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/GuildFlagData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "protocol/enum_instancedungeon_member_status.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIFieldMenuMemberListDetailCell);

using namespace Norwend::Zoz;
using Status = Norwend::Network::mission_protocol::enum_instancedungeon_member_status;

// A status other than dead and exitroom gives "fighting", even one that this code doesn't know.
// The results are literals, so the pointer stays valid.
const char* UIFieldMenuMemberListDetailCell::MarkOf(std::uint32_t status) {
    return status == std::uint32_t{Status::dead}       ? "watching"
           : status == std::uint32_t{Status::exitroom} ? "exit"
                                                       : "fighting";
}
void UIFieldMenuMemberListDetailCell::Setup(const Account& account) {
    nameLabel->text = account.name;
    UIUtility::SetLabelText(contributionLabel, AmountText(account.contribution));
    UIUtility::SetSprite(statusIcon, MarkOf(account.status), true);
    guildNameLabel->text = account.guild.guild_name;
    const auto flag = GuildFlagTableHelper::Get(account.guild.flag_id);
    // Without a row for the flag the icon is hidden, so a cell that is filled again doesn't keep
    // the flag of the member before.
    guildFlagIcon->GetObject().SetActive(flag != nullptr);
    if (flag)
        guildFlagIcon->Set(flag->icon);
}

std::vector<DungeonMembers::Account> DungeonMembers::InRoom() {
    std::vector<Account> members;
    for (const auto& [id, account] : Norwend::Models::InstanceDungeonModel::Get().AccountDataList)
        members.push_back(account);
    // Sorts by the number of the status, so the order rests on the values of the protocol's enum.
    // Members of equal status stay in the model's order.
    std::stable_sort(members.begin(), members.end(),
                     [](const Account& a, const Account& b) { return a.status < b.status; });
    return members;
}
std::string DungeonMembers::CountOfLiving(const std::vector<Account>& members) {
    const auto living = std::count_if(members.begin(), members.end(), [](const Account& member) {
        return member.status == std::uint32_t{Status::living};
    });
    return FormatText(TextOf("DIC_INSTANCE_DUNGEON_ROOM_JOIN_COUNT"), living);
}
