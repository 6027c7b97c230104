/*
 * Reads tuned texts from the loaded database by key and position and turns them into numbers,
 * lists, sprite maps and choices between settings. Most readers go through Read, which asks
 * TryRead and falls back to the caller's default, while texts that can't be used go to
 * ReportUnreadable. Values held in Cached objects are tied to a shared generation number that
 * ClearCache advances.
 */
#include "GameSettings.h"

#include <fmt/format.h>

#include <set>

#include "engine/Log.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/Rows.h"
#include "protocol/enum_chattype.h"

namespace Norwend::Zoz {

using Network::mission_protocol::enum_chattype;

// Starts at 1 because a new Cached object holds generation 0, which makes its first Value call
// read the setting.
int GameSettings::currentGeneration = 1;

void GameSettings::ClearCache() {
    // Makes every Cached object stale at once without a list of them; each reads again when its
    // Value is next called.
    ++currentGeneration;
}

const NorwendData::Map<NorwendData::Text, NorwendData::List<NorwendData::Text>>& GameSettings::Settings() {
    return DatabaseAsset::GetInstance().Database->GameSettings;
}

// The result is overwritten on failure too, with an empty text, so a default can't be put there
// beforehand.
bool GameSettings::TryRead(std::string_view key, int paramIndex, std::string& result) {
    const auto list = ReadParams(key);
    const bool found = paramIndex >= 0 && static_cast<std::size_t>(paramIndex) < list.size();
    result = found ? list[static_cast<std::size_t>(paramIndex)].Str() : "";
    return found;
}

std::string GameSettings::Read(std::string_view key, int paramIndex, std::string_view defaultValue) {
    std::string value;
    if (TryRead(key, paramIndex, value))
        return value;
    // A key that is absent altogether gives the default silently. Only a key that exists but has
    // too few values is reported, such as index 2 of a setting with two values.
    if (Settings().Contains(key))
        ReportUnreadable(key, fmt::format("no value {}", paramIndex));
    return std::string(defaultValue);
}

std::vector<std::int32_t> GameSettings::GetList(std::string_view key, int paramIndex, std::string_view defaultValue) {
    const std::string text = Read(key, paramIndex, defaultValue);
    std::vector<std::int32_t> numbers;
    std::string_view rest = text;
    // An empty text ends the loop at once and gives an empty list without a report. After the
    // first number the loop goes on even when nothing is left, so that the piece behind a closing
    // bar is parsed as well: "3|5" gives 3 and 5, while "3|5|" comes to an empty third piece.
    while (!rest.empty() || !numbers.empty()) {
        const auto bar = rest.find('|');
        const auto number = ParseNumber<std::int32_t>(rest.substr(0, bar));
        // One unreadable piece discards the whole list, including the numbers already read, so
        // callers never get part of a setting.
        if (!number) {
            ReportUnreadable(key, text);
            return {};
        }
        numbers.push_back(*number);
        if (bar == rest.npos)
            break;
        rest.remove_prefix(bar + 1);
    }
    return numbers;
}

void GameSettings::ReportUnreadable(std::string_view key, std::string_view text) {
    static std::set<std::string, std::less<>> reported;
    // The second member of the result is true only for a newly added key. Later failures of the
    // same key stay silent, even at another index or after ClearCache.
    if (reported.emplace(key).second)
        Log::Warning(fmt::format("the setting {} can't be read: '{}'", key, text));
}

const std::map<std::uint32_t, std::string>& GameSettings::SpritesOf(const std::string& prefix) {
    // A std::map keeps its elements in place, so adding the cache of another prefix doesn't move
    // those already handed out by reference.
    static std::map<std::string, TableCache<std::map<std::uint32_t, std::string>>> sprites;
    return sprites[prefix].Get([&] {
        std::map<std::uint32_t, std::string> found;
        for (int n = 0; Settings().Contains(prefix + std::to_string(n)); ++n) {
            const std::string key = prefix + std::to_string(n);
            const auto code = Get<std::uint32_t>(key, 0, "0");
            const std::string sprite = Read(key, 1, "");
            // A key may exist and still end the list, when both its values are blank. Code 0 with
            // a sprite name is kept.
            if (!code && sprite.empty())
                break;
            // When two keys have the same code, the sprite of the lower number stays, as emplace
            // doesn't replace.
            found.emplace(code, sprite);
        }
        return found;
    });
}

const std::map<std::uint32_t, std::string>& GameSettingsHelper::FieldMonsterTamableSpriteWeakDict() {
    return SpritesOf("FIELD_TAMABLE_MONSTER_WEAK_SPRITE_DICT_");
}
const std::map<std::uint32_t, std::string>& GameSettingsHelper::FieldMonsterTamableSpriteRivalDict() {
    return SpritesOf("FIELD_TAMABLE_MONSTER_RIVAL_SPRITE_DICT_");
}
const std::map<std::uint32_t, std::string>& GameSettingsHelper::FieldMonsterTamableSpriteStrongDict() {
    return SpritesOf("FIELD_TAMABLE_MONSTER_STRONG_SPRITE_DICT_");
}

std::string GameSettingsHelper::GetSeasonEventQuestIconName(std::uint32_t eventId, std::uint32_t questStateFlag,
                                                            const std::string& defaultBlank,
                                                            const std::string& defaultRecieved,
                                                            const std::string& defaultBounty) {
    const bool blank = questStateFlag == 0;
    // State 2 has its own icon only within an event; with eventId 0 it ends up as defaultRecieved
    // below.
    if (eventId != 0 && questStateFlag == 2)
        return defaultBounty;
    if (eventId != 0) {
        const std::string key = fmt::format("FIELD_MAP_ICON_SEASON_EVENT_QUEST_{:02}", eventId);
        // The key takes two digits, so event 7 reads the setting ending in "_07": value 0 for
        // state 0, value 1 for other states. Both must be filled, or the defaults are used for
        // either state.
        const std::string iconBlank = Read(key, 0, ""), iconOrdering = iconBlank.empty() ? "" : Read(key, 1, "");
        if (!iconOrdering.empty())
            return blank ? iconBlank : iconOrdering;
    }
    return blank ? defaultBlank : defaultRecieved;
}

std::vector<std::uint64_t> GameSettingsHelper::GetEquipmentSynthesisSpecialCurrencyArray() {
    std::vector<std::uint64_t> codes;
    // A missing code is added as 0 rather than skipped, so that position n in the result still
    // belongs to currency n.
    for (int n = 0; n < EquipmentSynthesisSpecialCurrencyTypeCount(); ++n)
        codes.push_back(Get<std::uint64_t>(fmt::format("EQUIPMENT_SYNTHESIS_SPECIAL_CURRENCY_CODE_{}", n), 0, "0"));
    return codes;
}

template <class T>
static std::vector<T> NumberedUntilMissing(const char* prefix, int first) {
    std::vector<T> values;
    std::string text;
    // TryRead is used because running into the end is normal and shouldn't be logged. With numbers
    // 1, 2 and 4 present and first = 1, the result has two values. A text that isn't a number
    // becomes 0 and keeps its place.
    for (int n = first; GameSettings::TryRead(prefix + std::to_string(n), 0, text); ++n)
        values.push_back(ParseNumber<T>(text).value_or(0));
    return values;
}

std::vector<std::uint32_t> GameSettingsHelper::RandomReleaseConditionEffectTypeList() {
    return NumberedUntilMissing<std::uint32_t>("RANDOM_RELEASE_CONDITION_EFFECT_TYPE_", 1);
}
std::vector<std::uint64_t> GameSettingsHelper::GetTutorialStoryQuestCodeList() {
    return NumberedUntilMissing<std::uint64_t>("TUTORIAL_STORY_QUEST_CODE_", 0);
}

bool GameSettingsHelper::IsDuelTornamentOpen(DateTime checktime) {
    const auto start = DateTime::Parse(DuelTornamentStart()), end = DateTime::Parse(DuelTornamentEnd());
    // The start belongs to the period and the end doesn't. If either date can't be parsed, the
    // answer is false.
    return start && end && *start <= checktime && checktime < *end;
}

std::int32_t GameSettingsHelper::ChatLogLimit(std::int32_t type) {
    // The type shut uses the world chat's setting, here and in ChatCoolTime. A new chat type needs
    // its own case, or its limit is 0.
    switch (type) {
        case enum_chattype::shut:
            return ChatWorldLogLimit();
        case enum_chattype::system:
            return ChatSystemLogLimit();
        case enum_chattype::battle:
            return ChatBattleLogLimit();
        case enum_chattype::raidbattle:
            return ChatRaidBattleLogLimit();
        case enum_chattype::npc:
            return ChatNpcLogLimit();
        case enum_chattype::news:
            return ChatNewsLogLimit();
        case enum_chattype::normal:
            return ChatNormalLogLimit();
        case enum_chattype::guild:
            return ChatGuildLogLimit();
        case enum_chattype::party:
            return ChatPartyLogLimit();
        case enum_chattype::wisper:
            return ChatWisperLogLimit();
        case enum_chattype::error:
            return ChatErrorLogLimit();
        case enum_chattype::warning:
            return ChatWarningLogLimit();
        case enum_chattype::battle_log:
            return ChatBattleSystemLogLimit();
        case enum_chattype::wargroup:
            return ChatWarGroupLogLimit();
        case enum_chattype::norwendbattle:
            return ChatNorwendBattleGroupLogLimit();
        case enum_chattype::events:
            return ChatEventLogLimit();
        default:
            return 0;
    }
}

std::int32_t GameSettingsHelper::ChatCoolTime(std::int32_t type) {
    // Fewer types than in ChatLogLimit have a setting here; system, npc and news, for example, get
    // 0.
    switch (type) {
        case enum_chattype::shut:
            return ChatCoolTimeWorld();
        case enum_chattype::battle:
            return ChatCoolTimeBattle();
        case enum_chattype::raidbattle:
            return ChatCoolTimeRaidBattle();
        case enum_chattype::normal:
            return ChatCoolTimeNormal();
        case enum_chattype::guild:
            return ChatCoolTimeGuild();
        case enum_chattype::party:
            return ChatCoolTimeParty();
        case enum_chattype::wisper:
            return ChatCoolTimeWisper();
        case enum_chattype::wargroup:
            return ChatCoolTimeWarGroup();
        default:
            return 0;
    }
}

}  // namespace Norwend::Zoz
