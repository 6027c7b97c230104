/*
 * Makes list entries out of battle records and the decks of both sides. The decks come from the
 * text in the record, from a replay file, or from what the replay object already holds; SideOf
 * then joins them with the names from the record. The replay object in NetworkManager is shared:
 * ReadFile loads into it and LastFile reads it, so what OfLastFile returns depends on what was
 * loaded before.
 */
#include "ColosseumReplayEntry.h"

#include <algorithm>

#include "battle/colosseum/ColosseumManager.h"
#include "core/NetworkManager.h"
#include "core/replay/Replay.h"
#include "engine/ParseText.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/lookups/Characters.h"
#include "models/UITextAnalysis.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/colosseum_characterinformation_struct.h"
#include "protocol/enum_avatar_index.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Characters = ColosseumFormationTeam::BattleCharacters;

namespace {

struct Sides {
    Characters first, second;
};

std::uint64_t ExperienceOf(std::uint64_t code, std::uint64_t gender, std::uint32_t level) {
    // The character names its experience table by expCode, so the same level can mean different
    // totals. OrEmpty covers a code or level without data.
    const auto data = CharacterTableHelper::GetCharacterData(code, static_cast<NorwendData::GENDER>(gender));
    return OrEmpty(CharacterExpTableHelper::GetCharacterLevelParamByLevel(OrEmpty(data).expCode, level)).totalExp;
}

// Numbers between brackets and commas: code, gender and level of each.
std::optional<Characters> ReadSide(std::string_view text) {
    std::vector<std::uint64_t> numbers;
    while (true) {
        // With nothing but separators left, find_first_not_of gives npos. The min turns that into
        // the text's size, which empties the text and ends the loop; remove_prefix must not get
        // more than the size.
        text.remove_prefix(std::min(text.find_first_not_of("[]{}, \r\n\t"), text.size()));
        if (text.empty())
            break;
        const auto number = TakeNumber<std::uint64_t>(text);
        // One unreadable piece rejects the whole side, since the numbers after it could no longer
        // be matched to code, gender and level.
        if (!number)
            return {};
        numbers.push_back(*number);
    }
    constexpr std::size_t kNumbers = 3, kMembers = 10;
    // "[[101,1,20],[102,2,35]]" gives six numbers and so two members. Seven numbers are refused as
    // incomplete, 33 as eleven members. No numbers at all pass and give an empty side.
    if (numbers.size() % kNumbers || numbers.size() > kNumbers * kMembers)
        return {};
    Characters side;
    for (std::size_t i = 0; i < numbers.size(); i += kNumbers) {
        auto& one = side.emplace_back();
        one.serial = static_cast<std::uint32_t>(side.size());  // which nobody else has
        one.code = numbers[i];
        // The list has to have its size before the gender is written to its first place.
        one.avatar.resize(enum_avatar_index::end);
        one.avatar[0] = numbers[i + 1];
        one.level.level = static_cast<std::uint32_t>(numbers[i + 2]);
        // Comes last, as it needs the code, gender and level set above.
        one.level.expericence = ExperienceOf(one.code, one.avatar[0], one.level.level);
    }
    return side;
}
std::optional<Sides> ReadText(const std::string& text) {
    constexpr std::string_view kFirst = "team1data:", kSecond = "team2data:";
    const auto first = text.find(kFirst), second = text.find(kSecond);
    // Both tags are needed, in this order, because the first side's length is second - begin. In
    // "team1data:[1,1,5]team2data:[2,2,7]" begin is 10 and second 17, so the first side is the 7
    // characters between; the other starts at 27.
    if (first == text.npos || second == text.npos || second < first)
        return {};
    const auto begin = first + kFirst.size();
    auto one = ReadSide(std::string_view(text).substr(begin, second - begin));
    auto other = ReadSide(std::string_view(text).substr(second + kSecond.size()));
    if (!one || !other)
        return {};
    return Sides{std::move(*one), std::move(*other)};
}
Sides LastFile() {
    auto& replay = NetworkManager::GetInstance()->GetReplay();
    // A side that the replay doesn't have becomes an empty deck, not a failure.
    return {replay.GetPlayerData().value_or(Characters()), replay.GetEnemyData().value_or(Characters())};
}
std::optional<Sides> ReadFile(const std::string& fileName) {
    // A successful load also changes what OfLastFile will show next.
    if (!NetworkManager::GetInstance()->GetReplay().LoadPlayerInfo(fileName))
        return {};
    return LastFile();
}

ColosseumReplayEntry::Side SideOf(const colosseum_history_result_struct& record, const Characters& characters) {
    ColosseumFormationTeam team(characters);
    // Marks the slots of everybody but the player himself, judged by the account in the record.
    for (const auto& slot : team.FormationSlots)
        slot.InventoryInfo->IsLibrary = record.account_id != UserInfoModel::Get().AccountId;
    return {UITextAnalysis::Analysis(record.name), UITextAnalysis::Analysis(record.guild.guild_name), std::move(team)};
}
// The player's own side is the left one.
ColosseumReplayEntry EntryOfPlayer(const ColosseumReplayEntry::Battle& battle, const std::string& fileName,
                                   const Sides& sides) {
    // The record may have the player as either team, so the results are swapped to put his first.
    // The decks are not: sides.first is the replay's player data, which is his already. If neither
    // account is his, team 1 stands on the left.
    const bool isSecond = battle.team2result.account_id == UserInfoModel::Get().AccountId;
    const auto& own = isSecond ? battle.team2result : battle.team1result;
    const auto& other = isSecond ? battle.team1result : battle.team2result;
    return {battle, fileName, SideOf(own, sides.first), SideOf(other, sides.second), own.state};
}

}  // namespace

ColosseumReplayEntry ColosseumReplayEntry::OfLastFile(const Battle& battle) {
    return EntryOfPlayer(battle, "", LastFile());
}
std::optional<ColosseumReplayEntry> ColosseumReplayEntry::OfPlayer(const Battle& battle) {
    // The file name is made of the start time and the player's account, so another account on this
    // device looks for another file.
    const std::string fileName = ColosseumManager::GetReplayFileName(battle.starttime, UserInfoModel::Get().AccountId);
    const auto sides = ReadFile(fileName);
    return sides ? std::optional(EntryOfPlayer(battle, fileName, *sides)) : std::nullopt;
}

std::optional<ColosseumReplayEntry> ColosseumReplayEntry::OfWorld(const Battle& battle) {
    // The recording goes by the account of who shared it; if both did, team 1's is taken.
    const auto& sharer = battle.team1share ? battle.team1result : battle.team2result;
    const std::string fileName = ColosseumManager::GetReplayFileName(battle.starttime, sharer.account_id);
    // The text in the record goes first and needs no file. The file is tried only if the text has
    // no two readable sides.
    auto sides = ReadText(battle.charadata);
    if (!sides)
        sides = ReadFile(fileName);
    if (!sides)
        return {};
    return ColosseumReplayEntry{battle, fileName, SideOf(battle.team1result, sides->first),
                                SideOf(battle.team2result, sides->second), battle.team1result.state};
}

bool ColosseumReplayEntry::IsShared() const {
    // The player's own history may know of a share that came after this entry was made, so it is
    // asked first, by battle id. The entry's own copy serves when the battle isn't in there.
    const auto& own = ColosseumModel::Get().colosseumHistoryList;
    const auto found = std::ranges::find(own, battle.id, &Battle::id);
    const Battle& known = found == own.end() ? battle : *found;
    return known.team1share || known.team2share;
}
