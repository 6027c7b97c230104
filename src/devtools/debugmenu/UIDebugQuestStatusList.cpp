/*
 * Lists the player's quests that pass three groups of toggles, and can bring monster quests to one
 * short of their goal. CreateList builds the whole list anew on opening and after a filter
 * changes: it walks the statuses and lets Passes judge category and species. Toggles and tables
 * are tied together by position alone, so neither may be reordered without the other.
 * OnClickMeetsRequirements pays no heed to the filters and goes through all of InfoDict.
 */
#include <algorithm>

#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/QuestData.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::QuestTableHelper;

// The player's quests, by what is wanted of them. Those that ask for monsters can be brought to their last one.
class UIDebugQuestStatusList : public UIDebugPageBase {
private:
    using Toggles = BoundList<Toggle>;
    void OnOpen() override { CreateList(); }
    void CreateList();
    bool Passes(const NorwendData::QuestData& quest) const;
    void SwitchAll(Toggles& toggles);
    void OnClickAllStatus() { SwitchAll(statuses); }
    void OnClickAllCategory() { SwitchAll(categories); }
    void OnClickAllSpecies() { SwitchAll(species); }
    void OnClickMeetsRequirements();

    // The counts must agree with the tables below: 3 in kStates and kStateNames, 6 in kCategories,
    // 9 in kSpecies.
    Toggles statuses{"statuses", 3}, categories{"categories", 6}, species{"species", 9};
    Bound<UIDebugList> questList{"questList"};
    using Me = UIDebugQuestStatusList;
    // One handler serves the filters without being told which of them changed, because CreateList
    // reads every toggle again.
    Handler onChange_{"OnChangeFilter", this, &Me::CreateList},
        onAllStatus_{"OnClickAllStatus", this, &Me::OnClickAllStatus},
        onAllCategory_{"OnClickAllCategory", this, &Me::OnClickAllCategory},
        onAllSpecies_{"OnClickAllSpecies", this, &Me::OnClickAllSpecies},
        onMeets_{"OnClickMeetsRequirements", this, &Me::OnClickMeetsRequirements};
};
COMPONENT(UIDebugQuestStatusList);

// What the toggles stand for, in their order.
using State = quest_list_flag;
static constexpr std::uint32_t kStates[] = {State::order, State::get_bounty, State::cleared};
static constexpr const char* kStateNames[] = {"受注中", "報酬受け取り可", "クリア済み"};
static constexpr std::uint32_t kCategories[] = {enum_quest_category::main_quest, enum_quest_category::mission,
                                                enum_quest_category::daily,      enum_quest_category::story_quest,
                                                enum_quest_category::sub_quest,  enum_quest_category::board};
static constexpr std::string_view kSpecies[] = {"",
                                                "RaceIconHuman1",
                                                "RaceIconOrk1",
                                                "RaceIconDwarf1",
                                                "RaceIconElf1",
                                                "RaceIconFenlin1",
                                                "RaceIconLizardman1",
                                                "RaceIconAncientD1",
                                                "RaceIconWajin1"};

template <class Values, class T>
static bool IsWanted(const BoundList<Toggle>& toggles, const Values& values, const T& value) {
    // The place in the table is the number of the toggle: "RaceIconOrk1" is found at 2, so
    // toggles[2] decides. A value that isn't in the table is turned down whatever the toggles say.
    // The result is a plain pointer, so the tables must stay arrays.
    const auto* found = std::find(std::begin(values), std::end(values), value);
    return found != std::end(values) && toggles[static_cast<std::size_t>(found - std::begin(values))].IsOn();
}

void UIDebugQuestStatusList::SwitchAll(Toggles& toggles) {
    // Only when all are on do they all go off; otherwise all go on. With two of three on, a click
    // gives three, and the next one none.
    bool areOn = true;
    for (const Toggle& toggle : toggles)
        areOn &= toggle.IsOn();
    for (Toggle& toggle : toggles)
        toggle.Set(!areOn, false);
    // Built once, after the last toggle has its new state.
    CreateList();
}

bool UIDebugQuestStatusList::Passes(const NorwendData::QuestData& quest) const {
    // Both groups must agree, so a group with every toggle off empties the list.
    return IsWanted(categories, kCategories, quest.category) &&
           IsWanted(species, kSpecies, quest.useIconSpeciesName.Str());
}
void UIDebugQuestStatusList::CreateList() {
    const auto& model = QuestModel::Get();
    std::vector<UIDebugList::Row> rows;
    // Status by status, so the rows come in groups in the order of kStateNames. A status that is
    // off adds nothing.
    for (std::size_t i = 0; i < statuses.size(); ++i) {
        // Made anew for each status, as it takes the name to show from i. The quest's code goes
        // along as the code of the row.
        const auto add = [&](const NorwendData::QuestData& quest) {
            rows.push_back({FormatText("{0} ({1})", quest.name.Str(), kStateNames[i]), quest.code});
        };
        if (!statuses[i].IsOn())
            continue;
        // The flag is compared as a whole, not bit by bit.
        for (const auto& [code, info] : model.InfoDict)
            if (info->Stateflag() == kStates[i] && Passes(*info->QuestData))
                add(*info->QuestData);
        // Cleared quests have a second source: every quest of the table is put to the model,
        // whether or not InfoDict has an entry for it.
        if (kStates[i] == State::cleared)
            for (const auto& quest : QuestTableHelper::GetAllQuest())
                if (model.IsClearedQuest(*quest, false) && Passes(*quest))
                    add(*quest);
    }
    questList->Show(rows);
}

void UIDebugQuestStatusList::OnClickMeetsRequirements() {
    constexpr std::uint32_t kOfMonsters[] = {quest_clear_type::destory_enemy, quest_clear_type::win_area_battleid,
                                             quest_clear_type::win_region_battleid};
    std::vector<std::string> commands;
    // The last number sent is one below the goal: for a goal of 10 it is 9, so one more victory is
    // enough. A goal of 0 is left out, because 0 - 1 would wrap round to a huge unsigned number.
    for (const auto& [code, info] : QuestModel::Get().InfoDict)
        if (const std::uint64_t count = info->QuestData->clearParam2; count && Contains(kOfMonsters, info->ClearType()))
            commands.push_back(FormatText("quest param {0} {1} {2}", code, 0, count - 1));
    // If no such quest is there, the list is empty and SendCommands says so instead of giving this
    // report.
    SendCommands(commands, "敵の撃破クエストはクリア直前状態にしました");
}
