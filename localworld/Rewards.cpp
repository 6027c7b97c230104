/*
 * Gives players what they have earned, either straight into their belongings or as presents in
 * their box, and tells the client. SendReached picks the steps that a score has newly passed and
 * hands them to SendPresents, which stores each through PutPresent. GiveRewards opens rewards up
 * and turns each item into a flag, mana or a stack. The flags of the belongings keep what is
 * unlocked, which scores were reached and which quests have ended.
 */
#include "Rewards.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "localworld/Days.h"
#include "localworld/Mana.h"
#include "localworld/OwnFlags.h"
#include "masterdata/AvatarItemData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/NorwendCoverData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/PremiumEquipmentData.h"
#include "masterdata/QuestData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/TitleTableData.h"
#include "masterdata/lookups/Rewards.h"
#include "protocol/contents_reward_type.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_present_request_status.h"
#include "protocol/enum_present_status.h"
#include "protocol/enum_quest_category.h"
#include "protocol/flag_struct.h"
#include "protocol/mail_present_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::UserFlagKey;
using Norwend::Zoz::DataUtility;

// Some things are a bit among the flags of their owner.
static void Unlock(Player& player, const char* category, std::uint64_t index, std::int64_t bit) {
    const std::uint64_t number = WorldSetting(category);
    auto& flags = player.belongings.flags[number][index];
    // The client gets the whole number with its other bits, not just the new one: with 1 stored,
    // bit 3 makes it 9.
    flags |= std::int64_t{1} << bit;
    player.sender.A2C_request_flag(number, {{index, flags}});
}
template <class Row>
static void Unlock(Player& player, const char* category, Ptr<const Row> row) {
    // An item without a row in its table unlocks nothing.
    if (row)
        Unlock(player, category, row->flagIndex, row->flagBitCount);
}

// Works in two passes: RewardItems first opens each reward into its items, and only then are these
// handed out by the kind of their code. What comes back is the opened list, not the rewards passed
// in. For kinds that are a flag the count has no effect.
StackItems GiveRewards(Player& player, const StackItems& rewards) {
    using Token = enum_item_code_token;
    const auto& tables = WorldTables();
    StackItems given;
    for (const auto& reward : rewards)
        for (const auto& item : Norwend::Zoz::RewardItems(reward.itemcode, reward.count, tables))
            AddTo(given, item.code, item.count);
    for (const auto& [code, count] : given)
        switch (DataUtility::ToCodeToken(code)) {
            case Token::title:
                Unlock(player, UserFlagKey::CategoryHonorTitle, tables.TitleTable.Find(code));
                break;
            case Token::costume:
                Unlock(player, UserFlagKey::CategoryPremiumCostume, tables.CostumeTable.Find(code));
                break;
            case Token::avatar:
                Unlock(player, UserFlagKey::CategoryAvatarItem, tables.AvatarItemTable.Find(code));
                break;
            case Token::premium_equipment:
                Unlock(player, UserFlagKey::CategoryPremiumEquipment,
                       tables.PartialData2->PremiumEquipmentTable.Find(code));
                break;
            case Token::norwend_cover:
                if (const auto cover = tables.PartialData->NorwendCoverTable.Find(code))
                    Unlock(player, UserFlagKey::CategoryNorwendCover, cover->index, cover->bitPosition);
                break;
            case Token::mana:  // goes into the wagon's tank, also above what fits by itself
                ChangeMana(player.belongings.wagon.mana, count);
                player.sender.A2C_update_norwend_mana(player.belongings.wagon.mana);
                break;
            default:
                // No message about these stacks is sent from here, unlike for flags and mana.
                player.belongings.Give(code, count);
        }
    return given;
}

// Stores the present without telling the client, which SendPresents does after its last one. The
// reference leads into the player's box.
mail_present_struct& PutPresent(Player& player, std::uint64_t code, std::uint32_t count, std::uint64_t hours,
                                const std::string& text) {
    auto& box = player.company.presents;
    // The id is one above that of the last present, or 1 in an empty box. With 2 hours it ends
    // 7259 seconds from now; with 0 hours the time stays 0.
    return box.emplace_back(mail_present_struct{box.empty() ? 1 : box.back().mailid + 1, "", text, code, count, 0,
                                                hours ? NowInSeconds() + hours * 3600 + 59 : 0,
                                                enum_present_status::unreceived});
}
void SendPresents(Player& player, const StackItems& items, const std::string& text) {
    std::vector<mail_present_struct> presents;
    for (const auto& item : items)
        presents.push_back(PutPresent(player, item.itemcode, item.count, 0, text));
    if (presents.empty())
        return;
    player.sender.A2C_update_presentbox(presents);
    // Counts the whole box, as presents from earlier may still be unreceived beside the new ones.
    const auto& box = player.company.presents;
    const auto waiting = std::count_if(box.begin(), box.end(), [](const mail_present_struct& present) {
        return present.status == enum_present_status::unreceived;
    });
    player.sender.A2C_response_presentbox_get_size(  // the menu marks them
        static_cast<std::uint32_t>(waiting), enum_present_request_status::receivable);
}
// Rewards each step above the highest score noted so far, up to and including the new score. With
// steps at 100, 200 and 300, a noted 100 and a score of 250, only the step at 200 is sent; the
// same score again sends nothing.
void SendReached(Player& player, ScoreList list, std::uint32_t code, std::uint64_t score,
                 const std::vector<ScoreStep>& steps, const std::string& text) {
    // The list fills the upper 32 bits and the code the lower ones, so equal codes of different
    // lists keep separate scores.
    const std::uint64_t key = static_cast<std::uint64_t>(list) << 32 | code;
    std::int64_t& before = player.belongings.flags[OwnFlags::kReached][key];
    // The order of ScoreList matters here: lists from this value on skip the check and keep their
    // score for good. For those before it, a reset to 0 lets all steps be earned again.
    if (list < ScoreList::FirstOfThoseThatNeverBeginAnew &&
        Days().NoteToday(player.belongings.flags[OwnFlags::kDayOfReached][key],
                         list == ScoreList::BossOfTheWeek ? Term::Week : Term::Season))
        before = 0;
    StackItems rewards;
    for (const ScoreStep& step : steps)
        if (static_cast<std::uint64_t>(before) < step.score && step.score <= score)
            for (const auto& item : step.rewards)
                AddTo(rewards, item.itemcode, item.count);
    // A lower score must not pull the mark down, or steps already rewarded would be sent once
    // more.
    before = std::max(before, static_cast<std::int64_t>(score));
    SendPresents(player, rewards, text);
}

std::uint32_t RewardTypeOf(std::uint32_t duelSeason) {
    const auto season = WorldTables().PartialData->NewDuelSeasonTable.Find(duelSeason);
    // A season that is missing or has no rankRewardCode counts as kind 0.
    const std::uint32_t kind = season && season->rankRewardCode ? season->colosseumType : 0;
    return kind == enum_colosseum_type::duel        ? contents_reward_type::duel
           : kind == enum_colosseum_type::colosseum ? contents_reward_type::colosseum
                                                    : contents_reward_type::unkonw;
}

// Only gathers the rewards; giving them is up to the caller.
StackItems QuestRewards(std::uint32_t code) {
    StackItems rewards;
    for (const auto& reward : WorldTables().QuestRewardTable.Find(code))
        AddTo(rewards, reward.itemCode, reward.count);
    return rewards;
}
// False for an unknown quest too, as it has no row.
bool EndsByItself(std::uint32_t quest) {
    using Category = enum_quest_category;
    const auto row = WorldTables().QuestTable.Find(quest);
    return row && row->category != Category::mission && row->category != Category::daily &&
           row->category != Category::board;
}
// Reads the one bit that the quest's row points to: with clearBitPosition 3, a stored 8 gives 8 >>
// 3 & 1 = 1. An unknown quest counts as not ended, so QuestChanges::AsOfNow would keep back a
// person who waits for it.
bool HasEnded(Player& player, std::uint32_t quest) {
    const auto row = WorldTables().QuestTable.Find(quest);
    return row && player.belongings.flags[kEndedQuests][row->clearIndex] >> row->clearBitPosition & 1;
}

}  // namespace LocalWorld
