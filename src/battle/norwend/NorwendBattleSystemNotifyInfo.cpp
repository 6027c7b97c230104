/*
 * Turns the type, text key and arguments of a notification into the message to show. Arguments
 * come as "[name]:value" and are read into the team and wave numbers first, since the text is
 * built from them. If one of them can't be split, no text is made.
 */
#include "NorwendBattleSystemNotifyInfo.h"

#include "battle/norwend/NorwendBattleManager.h"
#include "engine/TextFormat.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/StringTableHelper.h"

using namespace Norwend::Zoz;
using Type = NorwendBattleSystemNotifyType;

NorwendBattleSystemNotifyInfo::NorwendBattleSystemNotifyInfo(Type type, const std::string& textKey,
                                                             const std::vector<std::string>& args)
    : NotifyType(type), objs(args) {
    if (ReadArguments())
        msg = MakeText(textKey);
}

// Teams may come as "3.0".
static std::uint32_t ReadTeam(std::string_view text) {
    // "3.0" gives 3, while "abc" and "-1" give 0. The range is checked before the cast, because
    // converting a double that doesn't fit is undefined.
    const double number = ParseNumber<double>(text).value_or(0);
    return number >= 0 && number < 4294967296.0 ? static_cast<std::uint32_t>(number) : 0;
}
bool NorwendBattleSystemNotifyInfo::ReadArguments() {
    for (const std::string& argument : objs) {
        const auto pieces = SplitText(argument, ':');
        // Values from earlier arguments stay set even so. A name that isn't known, but has a
        // value, is passed over.
        if (pieces.size() < 2)
            return false;
        if (pieces[0] == "[team_id]")
            TeamId = ReadTeam(pieces[1]);
        else if (pieces[0] == "[wave_now]")
            WaveNow = StringParseHelper::Read_uint(pieces[1]);
        else if (pieces[0] == "[wave_total]")
            WaveTotal = StringParseHelper::Read_uint(pieces[1]);
    }
    return true;
}

std::string NorwendBattleSystemNotifyInfo::MakeText(const std::string& textKey) const {
    // Without a manager no team is the player's own, so the text for the other side is taken.
    const auto textOfTeam = [this](const char* own, const char* other) {
        return StringTableHelper::Get(NorwendBattleManager::IsSelfTeam(TeamId) ? own : other);
    };
    // The texts that depend on a team have fixed keys and ignore textKey. ClearTopTeamInfo has
    // nothing to say and gives an empty text.
    switch (NotifyType) {
        case Type::FrontMessage:
            return StringTableHelper::Get(textKey);
        case Type::DefenseBattleWaveInfo:
            return FormatText(StringTableHelper::Get(textKey), WaveNow, WaveTotal);
        case Type::PvPTeamBuffInfo:
            return textOfTeam("DIC_KVB_PVP_SYSTEM_MESSAGE_TOP_BUFF_ALLY", "DIC_KVB_PVP_SYSTEM_MESSAGE_TOP_BUFF_ENEMY");
        case Type::CompleteConquest:
            return textOfTeam("DIC_KVB_SYSTEM_MSG_ARIA_OCCUPIED_FROM_ALLY",
                              "DIC_KVB_SYSTEM_MSG_ARIA_OCCUPIED_FROM_ENEMY");
        case Type::DefenseBattleCompleteConquest:
            return textOfTeam("DIC_KVB_SYSTEM_MSG_ARIA_OCCUPIED_FROM_ALLY",
                              "DIC_KVB_DEF_SYSTEM_MESSAGE_CONTQUEST_AREA_LOST");
        case Type::ClearTopTeamInfo:
            break;
    }
    return "";
}
