/*
 * Turns one record of the support history into the values that a list can show, and words the time
 * of day at which the help took place. Everything is converted once in the constructor; the text
 * is built from the stored date on each call.
 */
#include "SupportResultInfo.h"

#include "core/GameTime.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "protocol/support_history_struct.h"

namespace Norwend::Models {

SupportResultInfo::SupportResultInfo(const Network::mission_protocol::support_history_struct& record)
    : AccountId(record.from_account_id),
      LeaderCharacterData(Zoz::CharacterTableHelper::GetCharacterData(
          record.leader_character.code, static_cast<NorwendData::GENDER>(record.leader_character.gender))),
      Level(record.leader_character.level),
      Name(record.name),
      HelpTime(record.helptime),
      SupportType(record.category),
      GroupType(record.type),
      helpDate(GameTime::UnixToLocalDate(static_cast<std::uint32_t>(record.help_date / 1000))) {}

std::string SupportResultInfo::SupportHistoryTimeString() const {
    return FormatText(Zoz::TextOf("DIC_SUPPORT_START_TIME_FORMAT"), helpDate.Hour(), helpDate.Minute());
}

}  // namespace Norwend::Models
