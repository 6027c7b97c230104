#include "Rewards.h"

#include "core/Constants.h"
#include "masterdata/lookups/Rewards.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_quest_category.h"
#include "protocol/flag_struct.h"

namespace LocalWorld {

using Norwend::Models::UserFlagKey;
using Norwend::Zoz::DataUtility;

// Some things are a bit among the flags of their owner.
template <class Row>
static void Unlock(Player& player, const char* category, Ptr<const Row> row) {
    if (!row)
        return;
    const std::uint64_t number = WorldSetting(category);
    auto& flags = player.belongings.flags[number][row->flagIndex];
    flags |= std::int64_t{1} << row->flagBitCount;
    player.sender.A2C_request_flag(number, {{row->flagIndex, flags}});
}

StackItems GiveRewards(Player& player, const StackItems& rewards) {
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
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
            default:
                player.belongings.Give(code, count);
        }
    return given;
}
StackItems QuestRewards(std::uint32_t code) {
    StackItems rewards;
    for (const auto& reward : WorldTables().QuestRewardTable.Find(code))
        AddTo(rewards, reward.itemCode, reward.count);
    return rewards;
}
bool EndsByItself(std::uint32_t quest) {
    using Category = Norwend::Network::mission_protocol::enum_quest_category;
    const auto row = WorldTables().QuestTable.Find(quest);
    return row && row->category != Category::mission && row->category != Category::daily &&
           row->category != Category::board;
}
bool HasEnded(Player& player, std::uint32_t quest) {
    const auto row = WorldTables().QuestTable.Find(quest);
    return row && player.belongings.flags[kEndedQuests][row->clearIndex] >> row->clearBitPosition & 1;
}

}  // namespace LocalWorld
