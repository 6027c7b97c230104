/*
 * Shows a list of quests as rows of a table, in the order that the player chose. Setup takes its
 * own copy of the list, drops a hidden quest, sorts the rest and hands them to the rows, which
 * fill one cell for each quest. Sorting turns each sort key into a comparable value and leaves the
 * work to one shared helper. A label stands in for the rows when nothing is left.
 */
#include "UIQuestList.h"

#include <algorithm>

#include "UIQuestListCell.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/login/UserFlagModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_quest_category.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Category = Norwend::Network::mission_protocol::enum_quest_category;
using Quest = UIQuestList::Quest;

COMPONENT(UIQuestList);

// ---- Order

template <class Key>
static void SortBy(std::vector<Quest>& quests, Key key) {
    using Entry = std::pair<std::invoke_result_t<Key, const QuestInfo&>, Quest>;
    // Each key is worked out once per quest and kept beside it, instead of anew at every
    // comparison.
    std::vector<Entry> entries;
    for (const Quest& quest : quests)
        entries.emplace_back(key(*quest), quest);
    // Only the keys are compared, never the pointers beside them; quests with equal keys keep the
    // order they came in.
    std::stable_sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) { return a.first < b.first; });
    std::transform(entries.begin(), entries.end(), quests.begin(), [](const Entry& entry) { return entry.second; });
}
static void Sort(std::vector<Quest>& quests, std::uint32_t active, InventorySortKey sortKey) {
    const auto difficulty = [](const QuestInfo& quest) {
        // Widened to a signed type because the descending order negates it: 300 becomes -300 and
        // comes before 0. Unsigned, 0 would stay the smallest and come first.
        return std::int64_t{QuestTableHelper::GetDifficulty(*quest.QuestData)};
    };
    switch (sortKey) {
        case InventorySortKey::BattlePower:
            return SortBy(quests, [&](const QuestInfo& quest) { return std::pair(difficulty(quest), quest.Code()); });
        case InventorySortKey::BattlePowerDesc:
            // The code is not negated, so quests of equal difficulty stand by ascending code in
            // both directions.
            return SortBy(quests, [&](const QuestInfo& quest) { return std::pair(-difficulty(quest), quest.Code()); });
        case InventorySortKey::Expiration:
            return SortBy(quests, [](const QuestInfo& quest) { return quest.QuestData->expiration; });
        case InventorySortKey::ExpirationDesc:
            // Flipping all bits turns the order round without the overflow that a minus sign could
            // bring.
            return SortBy(quests, [](const QuestInfo& quest) { return ~quest.QuestData->expiration; });
        default:
            return SortBy(quests, [=](const QuestInfo& quest) {
                // Only DefaultDesc turns the order, and only within a group: SortOrder is left as
                // it is, so the active quest and the states keep their places. With sort values 10
                // and 20 the keys become -10 and -20, and 20 comes first.
                const std::int64_t way = sortKey == InventorySortKey::DefaultDesc ? -1 : 1;
                return std::tuple(quest.SortOrder(active), way * quest.QuestData->sort, way * quest.Code());
            });
    }
}

// ---- All of them

static std::string TextWithoutQuests(std::uint32_t category) {
    return TextOf(category == Category::mission ? "DIC_QUEST_NO_MISSION"
                  : category == Category::daily ? "DIC_QUEST_NO_DAILY_MISSION"
                                                : "DIC_QUEST_NO_QUEST");
}
// The one of dungeons comes with their tickets.
static bool IsHidden(const QuestInfo& quest) {
    return quest.Code() == GameSettingsHelper::InstanceDungeonDailyQuestCode() &&
           !UserFlagModel::GetCategory(UserFlagKey::CategoryGameSetting)
                ->GetFlag(UserFlagKey::IndexGameSettingLoginbonusDungeonTicket);
}
void UIQuestList::Setup(std::vector<Quest> quests, std::uint32_t category, SortKey sortKey, bool staysInPlace,
                        bool isFiltering) {
    // Hidden quests go before the check for emptiness, so a list that held nothing else shows the
    // label.
    std::erase_if(quests, [](const Quest& quest) { return IsHidden(*quest); });
    Sort(quests, QuestModel::Get().GetActiveCodeByQuestCategory(category), sortKey);
    noItemLabel->text = isFiltering ? UIFilterButton::kNothingLeft : TextWithoutQuests(category);
    // Has to be read before the list is moved into the rows below.
    UIUtility::SetActive(noItemLabel, quests.empty());
    rows_.Show(
        *questTableView, questCellTemplate, std::move(quests),
        [](UIQuestListCell& cell, const Quest& quest) { cell.Setup(quest); }, !staysInPlace);
}
