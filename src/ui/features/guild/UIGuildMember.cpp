#include "UIGuildMember.h"

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "masterdata/GameSettings.h"
#include "models/guild/GuildModel.h"

COMPONENT(UIGuildMember);

using Norwend::Models::GuildMemberInfo;
using Norwend::Models::GuildModel;
using CellType = UIGuildMemberCell::CellType;

// Only those below one can be managed. Who can't manage anybody sees them all.
static bool CanBeManaged(const GuildMemberInfo& member) {
    const auto self = GuildModel::Get().SelfGuildMemberInfo();
    if (self && self->IsSubMaster())
        return !member.IsMaintainer();
    return !(self && self->IsMaster()) || !member.IsMaster();
}
// Whoever has been away for long can't lead the guild.
static bool CanBeMaster(const GuildMemberInfo& member) {
    constexpr double kDay = 86'400;
    const auto days = Norwend::Zoz::GameSettings::Get<std::uint32_t>("GUILD_MASTER_RELEGATION_DAY_NUM", 0, "0");
    return !member.IsMaster() && Norwend::GameTime::DateTimeNow().SecondsSince(member.LastGuildLoginDate) < days * kDay;
}

void UIGuildMember::Setup(CellType type, bool fromStart) {
    const auto& model = GuildModel::Get();
    std::vector<Row> rows;
    if (type == CellType::ItemSupportResult)
        for (const auto& gift : model.GuildItemRequestHistoryInfoList)
            rows.push_back({model.GetGuildMember(gift.FromAccountId), gift});
    else
        for (const auto& member : model.GuildMemberSortList(type != CellType::OtherGuildMember))
            if ((type != CellType::MemberMaintenance || CanBeManaged(*member)) &&
                (type != CellType::MasterChange || CanBeMaster(*member)))
                rows.push_back({member, {}});
    memberIndex = rows.size();
    const auto draw = [=](UIGuildMemberCell& cell, const Row& row) {
        row.gift ? cell.SetUp(*row.gift, row.member) : cell.SetUp(row.member, type);
    };
    rows_.Show(*uiTable, baseUiGuildMemberCell, std::move(rows), draw, fromStart);
}
