/*
 * Finds the daily limit and the joins used for one counter type, and turns such figures into text.
 * The limit comes from the game settings, the used count from the player's field data; Summary
 * asks Of once per kind shown.
 */
#include "RaidJoins.h"

#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "protocol/enum_raid_join_counter_type.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using Type = Norwend::Network::mission_protocol::enum_raid_join_counter_type;

RaidJoins RaidJoins::Of(std::uint32_t counterType) {
    struct Row {
        const char *limitKey, *titleKey;
    };
    // Indexed by the counter type itself, so the rows must keep the order of the enum's values.
    static constexpr Row kRows[] = {{"RAID_JOIN_DAILY_LIMIT", "DIC_RAID_HISTORY_LAST_TITLE"},
                                    {"RAID_DOOM_JOIN_DAILY_LIMIT", "DIC_RAID_HISTORY_LAST_DOOM_TITLE"},
                                    {"RAID_EVENT_JOIN_DAILY_LIMIT", "DIC_RAID_HISTORY_LAST_EVENT_TITLE"}};
    constexpr std::uint32_t kEndless = 999;
    // Types past the table have no daily counter: a ticket raid gets 999, so Left() gives 999 - 0
    // = 999, while others get 0 and have none left.
    if (counterType >= std::size(kRows))
        return {counterType == Type::ticket ? kEndless : 0};
    const auto& [limitKey, titleKey] = kRows[counterType];
    const auto self = Norwend::Models::TheField::Self();
    const std::size_t type = counterType;
    std::uint32_t used = 0;
    // Without a player or an entry for this type the used count stays 0.
    if (self && type < self->PlayerInfo.raid_join_num.size())
        used = self->PlayerInfo.raid_join_num[type];
    return {GameSettingsHelper::Get<std::uint32_t>(limitKey, 0, "0"), used, titleKey};
}

std::string RaidJoins::Summary(bool hasDoom, bool hasEvent) {
    std::string text;
    for (const std::uint32_t type : {Type::normal, Type::doom, Type::events}) {
        if ((type == Type::doom && !hasDoom) || (type == Type::events && !hasEvent))
            continue;
        const RaidJoins joins = Of(type);
        text += (text.empty() ? "" : "   ") + TextOf(joins.titleKey) + " " +
                FormatText(TextOf("DIC_RAID_BATTLE_CONFIRM_NOW_MAX"), joins.Left(), joins.limit);
    }
    return text;
}
