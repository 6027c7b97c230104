/*
 * Replaces the commands in game texts, words such as "/item_name$7", by the names, numbers and
 * texts they stand for. Analysis gives the text to TextAnalysis with AnalysisCommand as callback,
 * which picks a function from kCommands by prefix. That function reads its arguments from the word
 * and looks them up in the master data or the player's models. Some results are texts with
 * commands of their own and go through Analysis again; the shared counter `depth` puts an end to
 * that recursion.
 */
#include "UITextAnalysis.h"

#include "engine/TextFormat.h"
#include "engine/Utf8.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EnigmaOrderData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/FishAchievementData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/GuildChallengeScheduleData.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/KVBAchievementData.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/QuestData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/SpecialWeatherData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/SubscriptionData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerData.h"
#include "masterdata/WorldChallengeData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "masterdata/lookups/Quests.h"
#include "masterdata/lookups/Skills.h"
#include "masterdata/lookups/Towers.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/mail/PresentModel.h"
#include "protocol/enum_item_code_token.h"

namespace {

using namespace Norwend;
using namespace Norwend::Zoz;
using Args = const TextAnalysis::OptionalArgs*;

constexpr const char* kPlayerColor = "[FF0000]";
constexpr int kDeepest = 8;  // texts inside texts; some are written by players
// How many calls of AnalysisCommand are open inside one another. A text that leads back to itself
// ends because of this count.
int depth = 0;

// A missing row gives an empty text, so callers can pass on the result of a lookup unchecked.
template <class T>
std::string NameOf(Ptr<const T> row) {
    return row ? row->name.Str() : "";
}

// Argument 0 is the first one after the command's name: 7 in "/item_name$7".
std::uint32_t Code(std::string_view word) {
    return TextAnalysis::ParseArgs_uint(word, 0);
}

// ---- One function for each family of commands

std::string Avatar(std::string_view word, Args) {
    // The table sends whatever begins with "/avatar" here; other words than "/avatar_name" stay as
    // they are.
    if (!word.starts_with("/avatar_name"))
        return std::string(word);
    const std::int32_t species = TextAnalysis::ParseArgs_int(word, 0);
    // An avatar found in the player's inventory shows its own name, in colour. Otherwise the name
    // is put together from the species' text and a common word, and an unknown species gives
    // nothing rather than that common word alone.
    if (const auto avatar = Models::ItemInventoryModel::Get().GetAvatar(species))
        return TextAnalysis::CreateAddWord(avatar->Name, kPlayerColor, true);
    const std::string name = StringTableHelper::Get("DIC_SPECIES_TYPE_" + std::to_string(species));
    return name.empty() ? "" : name + TextOf("DIC_CMN_AVATAR");
}

std::string Item(std::string_view word, Args) {
    using Network::mission_protocol::enum_item_code_token;
    const std::uint64_t code = TextAnalysis::ParseArgs_ulong(word, 0);
    const std::int32_t token = DataUtility::ToCodeToken(code);
    // Codes with either anima token are looked up through PresentModel, the rest in the item
    // tables.
    const bool isAnima = token == enum_item_code_token::anima || token == enum_item_code_token::anima2;
    const auto item =
        isAnima ? Models::PresentModel::GetItemData(code, token) : ItemTableHelper::GetItemData(code, token, true);
    // This comes before the check of the command, so an unknown code gives nothing even for a word
    // that would otherwise stay unchanged.
    if (!item)
        return "";
    return isAnima || word.starts_with("/item_name") ? TextAnalysis::StringToAnalysisItemName_AddSpace(item.Name)
                                                     : std::string(word);
}

std::string UserName(std::string_view, Args) {
    return TextAnalysis::CreateAddWord(Models::UserInfoModel::Get().Name, kPlayerColor, true);
}

// The dungeon whose id the server keeps under an index.
std::string InstanceDungeonName(std::string_view word, Args) {
    const auto flags = Models::UserFlagModel::GetCategory(GameSettingsHelper::FlagCurrentInstanceDungeonCategory());
    // Argument 1, the second one, is the index of the flag. Without flags the id is 0, and an id
    // that matches no dungeon ends as "--".
    const auto id = flags ? flags->GetValue(TextAnalysis::ParseArgs_ulong(word, 1)) : 0;
    const auto dungeons = InstanceDungeonTableHelper::GetByDungeonId(static_cast<std::uint32_t>(id));
    if (dungeons.empty())
        return "--";
    if (!word.starts_with("/instance_dungeon_region"))
        return dungeons[0]->name.Str();
    return NameOf(MapRegionTableHelper::Get(WorldAreaTableHelper::GetRegionCode(dungeons[0]->areaCode)));
}

std::string InstanceDungeon(std::string_view word, Args args) {
    if (!word.starts_with("/instance_dungeon_info"))
        return InstanceDungeonName(word, args);
    // While this flag isn't set, or its category isn't there, the player reads a fixed text and no
    // dungeon is looked up.
    const auto tickets = Models::UserFlagModel::GetCategory("FLAG_CATEGORY_GAMESETTING");
    if (!tickets || !tickets->GetFlag("FLAG_GAMESETTING_LOGINBONUS_DUNGEON_TICKET"))
        return TextOf("DIC_INSTANCE_DUNGEON_INFO_NOT_OPEN");
    const auto flags = Models::UserFlagModel::GetCategory(GameSettingsHelper::FlagCurrentInstanceDungeonCategory());
    const auto index = GameSettingsHelper::FlagCurrentInstanceDungeonCombinationIndex();
    // The stored value chooses the text: 3 leads to "DIC_INSTANCE_DUNGEON_INFO_3", and missing
    // flags count as 0.
    const std::string key = "DIC_INSTANCE_DUNGEON_INFO_" + std::to_string(flags ? flags->GetValue(index) : 0);
    // InstanceDungeonName is the callback here instead of AnalysisCommand, so the commands in this
    // text can only become a dungeon's or region's name, and nothing recurses.
    return TextAnalysis::Analysis(TextOf(key), args, InstanceDungeonName);
}

std::string Quest(std::string_view word, Args args) {
    std::uint32_t code = Code(word);
    // A quest's own text may leave out the code; the quest then comes from `args`. A code in the
    // word goes first.
    if (args && !code)
        code = args->uintValue;
    const auto quest = QuestTableHelper::GetQuest(code);
    if (!quest)
        return "";
    if (word.starts_with("/q_target_name")) {
        const std::string name = QuestDataExtensions::ClearParamName(*quest);
        // Only a caller that sets boolValue gets the decorated name, and only for quests that have
        // a function for it; otherwise the name stays plain.
        const auto decorate = args && args->boolValue ? QuestDataExtensions::ToAnalysisNameFunc(*quest) : nullptr;
        return decorate ? decorate(name) : name;
    }
    if (word.starts_with("/q_target_num")) {
        // A quest without a count gives nothing, which is different from a count of "0".
        const auto count = QuestDataExtensions::ClearParamCount(*quest);
        return count ? std::to_string(*count) : "";
    }
    if (word.starts_with("/q_area_name"))
        return NameOf(WorldAreaTableHelper::Get(quest->areaCode));
    if (word.starts_with("/q_report_name"))
        return NameOf(FieldNpcTableHelper::GetFieldNpcData(quest->reportCode));
    return "";
}

// Another text, with the arguments in its places: "/str$KEY$5$/item_name?7".
std::string OtherText(std::string_view word, Args) {
    // The example splits into "/str", "KEY", "5" and "/item_name?7"; part 1 is the key of the
    // format.
    const auto parts = SplitText(word, '$');
    const std::string format = parts.size() > 1 ? StringTableHelper::Get(parts[1]) : "";
    std::vector<std::string> texts;
    // The loop begins at the key, so the key itself is value 0, "5" is value 1 and the item's name
    // value 2. The places in the format are numbered accordingly.
    for (std::size_t i = 1; i < parts.size(); ++i) {
        std::string& text = texts.emplace_back(parts[i]);
        if (!text.starts_with('/'))
            continue;
        // Since '$' already separates the arguments of the outer command, an inner one writes '?'
        // for it: "/item_name?7" becomes "/item_name$7" and is then expanded.
        std::replace(text.begin(), text.end(), '?', '$');
        text = UITextAnalysis::Analysis(text);
    }
    const std::vector<FormatValue> values(texts.begin(), texts.end());
    // The second pass comes after the values are filled in, so commands in the format are expanded
    // too, even those that a value has completed.
    return UITextAnalysis::Analysis(FormatTextWith(format, values));
}

// The time until the next special weather: "/…$GROUP$COUNTDOWN$NOW$NEVER$h:M", a capital letter for one more.
std::string SpecialWeather(std::string_view word, Args) {
    const auto parts = SplitText(word, '$');
    // The command, the group, three text keys and the units: with any other number of parts the
    // indexes below wouldn't fit.
    if (parts.size() != 6)
        return "";
    const std::uint32_t group = Code(word);
    const DateTime now = TableTimeNow();
    std::optional<DateTime> next;
    for (const auto& row : AllRows(OrEmpty(Tables().PartialData).SpecialWeatherTable)) {
        if (row->dramaGroupId != group)
            continue;
        // A weather of the group that is going on now settles it at once, whatever later rows
        // hold.
        if (row->startTime < now && now < row->endTime)
            return TextOf(parts[3]);
        // The rows needn't be sorted by time: the earliest start still to come is kept.
        if (row->startTime > now && (!next || row->startTime < *next))
            next = row->startTime;
    }
    if (!next)
        return TextOf(parts[4]);
    const std::int64_t seconds = (next->ticks - now.ticks) / DateTime::kTicksPerSecond;
    // Days are counted in full, the others are what remains below the next larger unit. 93784
    // seconds give d = 1, h = 2, m = 3 and s = 4.
    const std::map<char, std::int64_t> units = {
        {'d', seconds / 86400}, {'h', seconds / 3600 % 24}, {'m', seconds / 60 % 60}, {'s', seconds % 60}};
    std::vector<FormatValue> values;
    for (const std::string_view unit : SplitText(parts[5], ':')) {
        // A unit is a single letter. Anything longer or empty becomes a blank, which is not among
        // the units and is skipped.
        const char letter = unit.size() == 1 ? unit[0] : ' ';
        const bool isCapital = letter >= 'A' && letter <= 'Z';
        const auto value = units.find(isCapital ? static_cast<char>(letter - 'A' + 'a') : letter);
        // isCapital adds 1, so that a unit already begun counts as a whole one: with 2 hours, 3
        // minutes and 4 seconds left, "h:M" gives 2 and 4.
        if (value != units.end())
            values.emplace_back(value->second + isCapital);
    }
    return values.empty() || values.size() > 4 ? "" : FormatTextWith(TextOf(parts[2]), values);
}

std::string WorldChallenge(std::string_view word, Args) {
    // Takes exactly one argument; a word with none or with more gives nothing.
    if (std::count(word.begin(), word.end(), '$') != 1)
        return "";
    return NameOf(OrEmpty(Tables().PartialData).WorldChallengeTable.Find(Code(word)));
}

std::string Subscription(std::string_view word, Args) {
    const auto subscription = Tables2().subscriptionTable.Find(TextAnalysis::ParseArgs_ulong(word, 0));
    return subscription ? NameOf(subscription->shopItem) : "";
}

std::string GuildChallengeReward(std::string_view word, Args) {
    const auto parts = SplitText(word, '$');
    const auto event = Tables2().GuildChallengeScheduleTable.Find(Code(word));
    // The event comes from the first argument. The second, parts[2], goes into the text just as it
    // is written, so it must be there.
    if (!event || parts.size() < 3)
        return "";
    return FormatText(TextOf("DIC_PRESENT_BOX_GUILD_CHALLENGE_REWARD_FORMAT"), event->eventTitle.View(), parts[2]);
}

// One row of the table below. Prefixes are tried in order with starts_with, so a longer prefix
// that begins with a shorter one has to stand before it, or it is never reached.
struct Command {
    std::string_view prefix;
    std::string (*expand)(std::string_view word, Args args);
};

// The first prefix that fits counts.
const Command kCommands[] = {
    {"/avatar", Avatar},
    {"/item", Item},
    {"/npc_name", [](auto word, Args) { return NameOf(FieldNpcTableHelper::GetFieldNpcData(Code(word))); }},
    {"/area_name", [](auto word, Args) { return NameOf(WorldAreaTableHelper::Get(Code(word))); }},
    {"/mob_name", [](auto word, Args) { return NameOf(MobTableHelper::GetMobData(Code(word))); }},
    {"/character_name",
     [](auto word, Args) {
         const auto character = CharacterTableHelper::GetCharacterData(TextAnalysis::ParseArgs_ulong(word, 0));
         return character ? Models::ItemInventoryModel::NameOf(*character) : "";
     }},
    {"/user_name", UserName},
    {"/instance_dungeon", InstanceDungeon},
    {"/q_", Quest},
    {"/str", OtherText},
    {"/tower_name", [](auto word, Args) { return NameOf(TowerTableHelper::GetTowerData(Code(word))); }},
    {"/passive_skill_name",
     [](auto word, Args) { return NameOf(PassiveSkillTableHelper::GetPassiveSkillData(Code(word))); }},
    {"/enigma_order",
     [](auto word, Args) {
         // The title is itself a text that may hold commands, so it is analysed again, as are the
         // names of achievements below.
         const auto order = EnigmaOrderTableHelper::GetEnigmaOrderData(Code(word));
         return order ? UITextAnalysis::Analysis(order->title) : "";
     }},
    {"/fish_achievement",
     [](auto word, Args) {
         return UITextAnalysis::Analysis(NameOf(OrEmpty(Tables().PartialData).FishAchievementTable.Find(Code(word))));
     }},
    {"/fish_area_achievement", [](auto, Args) { return TextOf("DICFISHING_AREA_RECORD_FIXED_COMP_REWARD"); }},
    {"/special_weather_last_time", SpecialWeather},
    {"/worldchallenge_name", WorldChallenge},
    {"/achievement_name",
     [](auto word, Args) {
         return UITextAnalysis::Analysis(NameOf(NorwendBattleTableHelper::GetAchievementData(Code(word))));
     }},
    {"/subscription", Subscription},
    {"/guildchallenge_reward", GuildChallengeReward},
};

}  // namespace

// `args` reach only the commands of this text. Texts inside it are analysed without them, so a
// quest command there has to name its quest by code.
std::string UITextAnalysis::Analysis(std::string_view text, const TextAnalysis::OptionalArgs* args) {
    return TextAnalysis::Analysis(text, args, AnalysisCommand);
}

std::string UITextAnalysis::AnalysisCommand(std::string_view word, const TextAnalysis::OptionalArgs* args) {
    // Eight commands may be open inside one another; the ninth gives nothing, and the texts around
    // it are still completed.
    if (depth == kDeepest)
        return "";
    // The destructor takes the step back on every way out, exceptions included; otherwise the
    // count would creep up until no command was expanded.
    struct Deeper {
        Deeper() { ++depth; }
        ~Deeper() { --depth; }
    } const deeper;
    for (const Command& command : kCommands)
        if (word.starts_with(command.prefix))
            return command.expand(word, args);
    // A word that no prefix fits is left in the text as it was.
    return std::string(word);
}

std::string UITextAnalysis::LengthLimit(const std::string& text, int limit) {
    // Counted in UTF-16 units; a negative limit becomes 0 and so means no limit.
    const auto units = static_cast<std::size_t>(std::max(limit, 0));
    if (!units || Utf8::Utf16Length(text) <= units)
        return text;
    // One unit is kept free for the "…": with a limit of 5, "abcdefg" becomes "abcd…", while
    // "abcde" fits and stays whole.
    return std::string(Utf8::Utf16Prefix(text, units - 1)) + "…";
}
