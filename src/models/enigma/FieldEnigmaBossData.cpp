/*
 * Turns the two boss lists of one field place into what can be shown about it. The table rows
 * decide whether it is a core and which sprite it gets, while the protocol records supply hit
 * points and passive codes. Nothing is cached, so a changed list shows in the next call. With
 * empty lists the answers fall back to false, the fixed sprite name and 0.
 */
#include "FieldEnigmaBossData.h"

#include <algorithm>

#include "engine/TextFormat.h"
#include "masterdata/EnigmaBossData.h"
#include "world/objects/MobFieldData.h"

namespace Norwend::Models {

using Record = FieldEnigmaBossData::Record;
using Passives = Network::mission_protocol::enigma_passive_information_struct;

// Takes the column as a member pointer, so one search serves both flags. Just the value 1 counts
// as set; an empty list gives false.
static bool HasBoss(const Zoz::Rows<NorwendData::EnigmaBossData>& bosses,
                    std::uint32_t NorwendData::EnigmaBossData::*member) {
    return std::any_of(bosses.begin(), bosses.end(), [=](const auto& boss) { return (*boss).*member == 1; });
}
bool FieldEnigmaBossData::IsCore() const {
    return HasBoss(EnigmaBossDataList, &NorwendData::EnigmaBossData::bossType);
}
std::string FieldEnigmaBossData::MediumBossSpriteName() const {
    if (!HasBoss(EnigmaBossDataList, &NorwendData::EnigmaBossData::iconType))
        return "enigma_target_boss";
    // The index is padded to two digits, so 7 gives "gvg_enemy07".
    return FormatText("gvg_enemy{0:d2}", MobFieldData->BlockNpcTableIndex());
}

static std::uint32_t Sum(const FieldEnigmaBossData::Records& bosses, std::uint32_t Record::*member) {
    std::uint32_t sum = 0;
    for (const Record& boss : bosses)
        sum += boss.*member;
    return sum;
}
std::uint32_t FieldEnigmaBossData::CurrentHp() const {
    return Sum(enigmaBossInfoList, &Record::now_hp);
}
std::uint32_t FieldEnigmaBossData::MaxHp() const {
    return Sum(enigmaBossInfoList, &Record::max_hp);
}
float FieldEnigmaBossData::CurrentHpRate() const {
    const std::uint32_t most = MaxHp();
    // Divides the sums instead of averaging the bosses' rates, so a big boss weighs more: 100 of
    // 100 and 0 of 900 give 0.1. The test avoids dividing by 0 when the list is empty.
    return most ? static_cast<float>(CurrentHp()) / static_cast<float>(most) : 0;
}

// Each boss has one effect of a kind: the first of its list.
static std::uint32_t FirstPassive(const FieldEnigmaBossData::Records& bosses, Passives Record::*when,
                                  std::vector<std::uint32_t> Passives::*side) {
    // A list that is empty or starts with 0 passes the question on to the next boss: {0, 7}
    // followed by {5} gives 5.
    for (const Record& boss : bosses)
        if (const auto& codes = boss.*when.*side; !codes.empty() && codes.front())
            return codes.front();
    return 0;
}
std::uint32_t FieldEnigmaBossData::AllyPassiveCodeOnDefeat() const {
    return FirstPassive(enigmaBossInfoList, &Record::passive_on_defeat, &Passives::ally_passive_code);
}
std::uint32_t FieldEnigmaBossData::EnemyPassiveCodeOnDefeat() const {
    return FirstPassive(enigmaBossInfoList, &Record::passive_on_defeat, &Passives::enemy_passive_code);
}
std::uint32_t FieldEnigmaBossData::AllyRemovePassiveCodeOnDefeat() const {
    return FirstPassive(enigmaBossInfoList, &Record::remove_passive_on_defeat, &Passives::ally_passive_code);
}
std::uint32_t FieldEnigmaBossData::EnemyRemovePassiveCodeOnDefeat() const {
    return FirstPassive(enigmaBossInfoList, &Record::remove_passive_on_defeat, &Passives::enemy_passive_code);
}

}  // namespace Norwend::Models
