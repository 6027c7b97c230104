/*
 * Turns the arena's server structs and table rows into objects that are ready for display: season
 * results, ranking lines, opponents' decks, rewards, past battles and the season itself. Nearly
 * all the work happens in the constructors, which look up the table data once and keep it beside
 * the server's values. ArenaInfo has two of them: one takes the running season from the server,
 * the other a bare table row, which SetupPhase uses for the season that follows. The order inside
 * the constructors matters, since later steps read fields that earlier ones have filled.
 */
#include "ArenaInfo.h"

#include <algorithm>

#include "engine/TextFormat.h"
#include "masterdata/ArenaCharacterBuffData.h"
#include "masterdata/ArenaData.h"
#include "masterdata/ArenaSelectEnemyDeckData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Arena.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "masterdata/lookups/Skills.h"
#include "models/TheField.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/arena_battle_history_struct.h"
#include "protocol/arena_enemy_deck_information.h"
#include "protocol/arena_ranking_struct.h"
#include "protocol/arena_season_information_struct.h"
#include "protocol/arena_season_result_information_struct.h"
#include "protocol/guild_information_struct.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using Zoz::ArenaTableHelper;
using Zoz::BattlePowerUtility;
using Zoz::GuildFlagTableHelper;
using Zoz::StringTableHelper;

ArenaSeasonResultInfo::ArenaSeasonResultInfo(const arena_season_result_information_struct& result)
    : ArenaCode(result.arena_code), Rank(result.rank), Score(result.score) {}

// The flag is looked up only for a player with a guild; for guild id 0 it stays null.
ArenaPlayerRankInfo::ArenaPlayerRankInfo(const arena_ranking_struct& line)
    : Rank(line.ranking),
      Score(line.score),
      AccountId(line.account_id),
      AccountName(line.account_name),
      GuildId(line.guild_id),
      GuildName(line.guild_name),
      FlagData(line.guild_id ? GuildFlagTableHelper::Get(line.flag_id) : nullptr) {}

ArenaBattleCharacterInfo::ArenaBattleCharacterInfo(const arena_character_struct& character) {
    // Code 0 marks an empty slot, and all fields keep their defaults.
    if (!character.character_code)
        return;
    SerialId = character.serial;
    Level = character.level;
    CharacterCode = character.character_code;
    Gender = character.gender;
    Bp = character.battle_power;
    CharacterData = Zoz::CharacterTableHelper::GetCharacterData(CharacterCode);
}

// ---- Opponents

using Characters = decltype(ArenaOpponentDeckInfo::CharactereDict);
// The characters are kept as a list of pairs in deck order, hence the linear search. The pointer
// is valid only as long as the list does not change.
static const ArenaBattleCharacterInfo* Find(const Characters& characters, std::uint32_t serial) {
    const auto found =
        std::find_if(characters.begin(), characters.end(), [=](const auto& one) { return one.first == serial; });
    return found == characters.end() ? nullptr : &found->second;
}
static Characters CharactersOf(const arena_enemy_deck_information& deck) {
    Characters characters;
    // Slots beyond kSlots are ignored, and of several entries with one serial the first stays:
    // serials 7, 0, 0, 9 become 7, 0, 9.
    for (std::size_t i = 0; i < std::min<std::size_t>(deck.characters.size(), BattleFormationTeam::kSlots); ++i)
        if (const auto& character = deck.characters[i]; !Find(characters, character.serial))
            characters.emplace_back(character.serial, character);
    return characters;
}
static BattleFormationTeam::OtherCharacters AsOthers(const Characters& characters) {
    BattleFormationTeam::OtherCharacters others;
    for (const auto& [serial, character] : characters)
        others[serial] = {character.CharacterData, character.Level};
    return others;
}

// Team is built from CharactereDict, so the class must declare CharactereDict before Team: members
// are initialised in the order of their declaration, not of this list.
ArenaOpponentDeckInfo::ArenaOpponentDeckInfo(const arena_enemy_deck_information& deck, std::uint32_t selfBattlePower)
    : DeckId(deck.deck_id),
      Rank(deck.player_info.rank),
      Score(deck.player_info.attack_score),
      AccountId(deck.player_info.account_id),
      AccountName(deck.player_info.name),
      GuildId(deck.guild_info.guild_id),
      GuildName(deck.guild_info.guild_name),
      FlagData(GuildFlagTableHelper::Get(deck.guild_info.guild_flag_id)),
      DefeatScore(deck.defeat_score),
      CachedDeckTime(deck.updated_at),
      CharactereDict(CharactersOf(deck)),
      Team(deck.formation, AsOthers(CharactereDict)) {
    // Summed over the list without duplicates, so a repeated serial counts once.
    std::uint32_t characters = 0;
    for (const auto& [serial, character] : CharactereDict)
        characters += character.Bp;
    Bp = BattlePowerUtility::GetPartyBattlePower(characters, deck.norwend_battle_power, Team.FormationCode);
    LevelData = ArenaTableHelper::GetPowerLevelDataByBp(selfBattlePower, Bp);
    // The rate is a percentage of the player's own power: 12,000 against 10,000 gives 120. A power
    // of 0 must not get here, as it would be the divisor.
    if (selfBattlePower)
        BpRate = static_cast<float>(Bp) / static_cast<float>(selfBattlePower) * 100;
    else if (LevelData)  // anybody is too strong for who has no power at all
        BpRate = static_cast<float>(LevelData->rateTo);
    // Needs the finished BpRate. The cast cuts off the fraction, so 119.9 is judged as 119.
    IsChallengeBattle = ArenaTableHelper::IsChallengeBattle(static_cast<std::uint32_t>(BpRate));
}

Ptr<const NorwendData::CharacterData> ArenaOpponentDeckInfo::GetLeaderCharaData() const {
    // The result is null if the leader's serial is not among the characters taken over from the
    // deck.
    const auto* leader = Find(CharactereDict, Team.LeaderSerial);
    return leader ? leader->CharacterData : nullptr;
}

ArenaRewardInfo::ArenaRewardInfo(std::uint32_t score, std::uint64_t lotteryCode)
    : Score(score), RewarItemCode(lotteryCode) {
    using Lottery = Zoz::LotteryTableHelper;
    // Only the first draw of the lottery is listed. OrEmpty stands in for a lottery that the table
    // does not know.
    const auto draw = Zoz::OrEmpty(Lottery::GetLotteryData(lotteryCode)).lotteryDrawList.Get(0);
    for (const auto& prize : Lottery::GetLotteryItemList(draw.lotteryItemDataCode))
        RewardItemList.push_back({Zoz::ItemTableHelper::GetItemData(prize.itemCode), prize.itemCount});
}

// The server's time is in milliseconds and must be divided before the cast: 1,700,000,000,000
// would not fit into 32 bits, 1,700,000,000 does.
ArenaBattleHistoryInfo::ArenaBattleHistoryInfo(const arena_battle_history_struct& battle)
    : BattleTimeString(FormatText("{0:d MMM, HH:mm}",
                                  GameTime::UnixToLocalDate(static_cast<std::uint32_t>(battle.datetime / 1000)))),
      IsAttackWon(battle.is_attacker_win),
      AttackerName(battle.attacker.info.name),
      DefenderName(battle.defender.info.name),
      AttackerRank(battle.attacker.info.rank),
      DefenderRank(battle.defender.info.rank),
      AttackerCharacterList(battle.attacker.deck.begin(), battle.attacker.deck.end()),
      DefenderCharacterList(battle.defender.deck.begin(), battle.defender.deck.end()) {}

// ---- Seasons

static std::string MonthToMinute(const char* key, GameTime time) {
    // Goes back to the server's time first and from milliseconds to seconds, then to the player's
    // local date.
    const DateTime local = GameTime::UnixToLocalDate(static_cast<std::uint32_t>(time.ConvertToServerTime() / 1000));
    return FormatText(StringTableHelper::Get(key), local.Month(), local.Day(), local.Hour(), local.Minute());
}

static GameTime OfTable(DateTime japan) {
    // Dates in the tables are in Japanese time, whatever the zone of the device.
    return GameTime(UnixTime::ConvertJapanTime(japan).ToUnixMilliseconds());
}

ArenaInfo::ArenaInfo(const arena_season_information_struct& season)
    : ArenaTableCode(season.arena_code), ArenaTableData(ArenaTableHelper::GetArenaData(season.arena_code)) {
    // A season that the table does not know keeps only its code; the other fields stay at their
    // defaults, so ArenaTableData must be checked before use.
    if (!ArenaTableData)
        return;
    SelfAttackScore = season.attack_score;
    SelfDefenseScore = season.defense_score;
    SelfRank = season.rank;
    DefenseDeckSetDataList = ArenaTableHelper::GetArenaDefenseDeckSetData(ArenaTableCode);
    SeasonPhase = season.phase;
    EntryState = season.entry_status;
    // The start of the entry comes from the table, while the times of the battle come from the
    // server.
    EntryStartTime = OfTable(ArenaTableData->entryStartTime);
    BattleStartTime = GameTime::ConvertFromServer(season.time_info.start_time);
    BattleEndTime = GameTime::ConvertFromServer(season.time_info.end_time);
    NowTime = GameTime::ConvertFromServer(season.time_info.now_time);
    CurrentStateStartStr = MonthToMinute("DIC_WAR_MENU_NEXT_TIME_FORMAT", BattleStartTime);
    CurrentStateEndStr = MonthToMinute("DIC_WAR_MENU_END_TIME_FORMAT", BattleEndTime);
    // Must follow the phase and the times above, because the countdown is copied from them.
    SetupPhase();
    SetupBonusChara();
    EnemyPasssiveSkillData = Zoz::PassiveSkillTableHelper::GetPassiveSkillData(ArenaTableData->enemyPassiveCode);
    // The player's own ranking line exists only after entry and while the player stands in the
    // field.
    if (!IsEntried() || !TheField::Self())
        return;
    const auto& player = UserInfoModel::Get();
    // Builds the line as the server would send it, with the attack score as its score. Without a
    // guild the guild fields stay empty, and ArenaPlayerRankInfo then sets no flag.
    arena_ranking_struct self{SelfRank, SelfAttackScore, player.AccountId, player.Name};
    if (const auto& guild = GuildModel::Get(); guild.IsBelongingGuild()) {
        self.guild_id = guild.GuildInfo->GuildId;
        self.guild_name = guild.GuildInfo->GuildName;
        // The guild's settings may be absent even for a member; flag 0 is used then.
        self.flag_id = guild.GuildSettingInfo ? guild.GuildSettingInfo->FlagID : 0;
    }
    SelfRankInfo.emplace(self);
}

void ArenaInfo::SetupPhase() {
    // For a phase above 3 the texts and the countdown stay untouched.
    if (SeasonPhase > 3)
        return;
    CurrentStateStr = StringTableHelper::Get(IsInBattle() ? "DIC_ARENA_MENU_SEASON_STATE_INSEASON"
                                                          : "DIC_ARENA_MENU_SEASON_STATE_OFFSEASON");
    ToNextStateTimeLeftStr = StringTableHelper::Get(IsInBattle() ? "DIC_ARENA_MENU_SEASON_NEXT_STATE_WAIT_END"
                                                                 : "DIC_ARENA_MENU_SEASON_NEXT_STATE_WAIT_START");
    if (IsOver()) {
        // The constructor for table rows does not call SetupPhase, so the next season does not
        // build another one after it.
        if (const auto next = ArenaTableHelper::GetNextSeasonData(ArenaTableCode))
            NextArenaInfo = std::make_shared<ArenaInfo>(*next);
        CountDownTime = NextArenaInfo ? NextArenaInfo->BattleStartTime : GameTime(nullptr);
    } else {
        // Counts down to the next change: before entry to its start, during entry to the start of
        // the battle, otherwise to the end of the battle.
        CountDownTime = IsBeforeEntry() ? EntryStartTime : IsInEntry() ? BattleStartTime : BattleEndTime;
    }
}

// Scores, rank and phase keep their defaults, since a table row knows nothing of the player. The
// row is kept by pointer and must outlive this object.
ArenaInfo::ArenaInfo(const NorwendData::ArenaData& season)
    : ArenaTableCode(season.code),
      ArenaTableData(&season),
      BattleStartTime(OfTable(season.battleStartTime)),
      BattleEndTime(OfTable(season.battleEndTime)) {
    SetupBonusChara();
}

void ArenaInfo::SetupBonusChara() {
    // Characters that the table does not know are left out, so the list holds no null and
    // IsBonusChara can follow each entry unchecked. The entries are appended, so a second call
    // would double them.
    for (const auto& bonus : ArenaTableHelper::GetArenaCharacterBuffDataList(ArenaTableCode))
        if (const auto character = Zoz::CharacterTableHelper::GetBaseCharacterData(bonus.param))
            BonusCharacterDataList.push_back(character);
}
bool ArenaInfo::IsBonusChara(Ptr<const NorwendData::CharacterData> data) const {
    // Compares base codes, so another version of the same base character counts as well; null is
    // no bonus character.
    return data && std::any_of(BonusCharacterDataList.begin(), BonusCharacterDataList.end(),
                               [&](const auto& bonus) { return bonus->baseCharacterCode == data->baseCharacterCode; });
}

}  // namespace Norwend::Models
