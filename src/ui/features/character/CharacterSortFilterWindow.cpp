/*
 * Edits the conditions that decide which characters a list shows. SetUp takes a copy of the given
 * filter in chosen_ and IconDisp, the click handlers change that copy, and RefreshButtonAll draws
 * it. Some groups have a button for each value; others open a CommonFilterWindow whose ticks come
 * back as bit masks. OnClickOk writes the copy to the filter and closes only if some character
 * still passes, while OnCloseCheck first asks about changes that aren't saved.
 */
#include "CharacterSortFilterWindow.h"

#include <algorithm>
#include <set>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "masterdata/ConditionAttackData.h"
#include "masterdata/ConditionResistanceData.h"
#include "masterdata/LeaderSkillData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/PassiveSkillFilterData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "models/inventory/CharacterSorting.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/InventoryFilterPanels.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonFilterWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::CharacterSorting;
using Norwend::Models::ItemInventoryModel;
using Panels = UIInventoryFilterBase;
using ResourceID = Game::NewResources::ResourceID;

COMPONENT(CharacterSortFilterWindow);

// ---- Opening

void CharacterSortFilterWindow::SetUp() {
    // Counts the characters that pass the shared filter at the moment of the call, which is why
    // OnClickOk has to write the filter before it asks.
    SetUp({this, [] {
               const auto passing = CharacterSorting::SortedCharacterInventoryInfoDic(
                   ItemInventoryModel::InventorySortKey::Default, true);
               return static_cast<int>(passing.size());
           }});
}
void CharacterSortFilterWindow::SetUp(const Func<int>& checkSortedCharactersCountFunc) {
    // The empty list at the end means that all groups are shown.
    SetUp(Model::Get().Character, checkSortedCharactersCountFunc, {});
}
void CharacterSortFilterWindow::SetUp(CharacterFilter& characterFilter, const Func<int>& checkSortedCharactersCountFunc,
                                      const std::vector<Filter>& showFilters) {
    // Only the address is kept, so the filter must outlive its use by this window. It has to be
    // set before SetUpFilter, which reads it. The leader skills also come before SetUpFilter,
    // because its refresh selects the current one in the popup and skips a popup without items.
    CurrentCharacterFilter = &characterFilter;
    CheckSortedCharactersCountFunc = checkSortedCharactersCountFunc;
    SetupLeaderSkillList();
    SetUpFilter();
    SetDisplayFilter(showFilters);
}

// The newest first, and none at the end.
void CharacterSortFilterWindow::SetupLeaderSkillList() {
    // The popup is filled once; a later SetUp finds the items there and keeps them.
    if (!leaderSkillPopupList || !leaderSkillPopupList->items->empty())
        return;
    std::vector<Ptr<const NorwendData::LeaderSkillData>> skills;
    for (const auto& [code, skill] : Tables().LeaderSkillTable)
        if (skill->isVisible)
            skills.push_back(skill);
    // A higher code counts as newer.
    std::sort(skills.begin(), skills.end(), [](const auto& a, const auto& b) { return a->code > b->code; });
    for (const auto& skill : skills)
        leaderSkillPopupList->AddItem(skill->name.Str(), static_cast<std::int32_t>(skill->code));
    // The value 0 stands for no leader skill. The type matters as well: RefreshButtonAll casts
    // each item to std::int32_t, and std::any_cast throws on any other type, even another integer.
    leaderSkillPopupList->AddItem(TextOf("DIC_SORTKEY_DEFAULT"), std::int32_t{0});
}

void CharacterSortFilterWindow::SetUpFilter() {
    auto& filter = *CurrentCharacterFilter;
    // Cleared in the filter itself and before the copy is taken, so that both start out equal and
    // IsUnsaved reports nothing yet.
    filter.GenderFilter = 0;  // nobody can choose it
    chosen_ = filter;
    IconDisp = filter.IconDisp;
    isListReplaced_ = false;
    // The four toggles hold their own state while the window is open; OnClickOk reads them back.
    UIUtility::SetToggleValue(abnormalConditionAttack.all, filter.IsAllAbnormalConditionAttackFilter);
    UIUtility::SetToggleValue(abnormalConditionResistance.all, filter.IsAllAbnormalConditionResistanceFilter);
    UIUtility::SetToggleValue(passiveSkill.all, filter.IsAllPassiveSkillFilter);
    UIUtility::SetToggleValue(skillDetail.all, filter.IsAllSkillDetailFilter);
    RefreshButtonAll();
}

void CharacterSortFilterWindow::SetDisplayFilter(const std::vector<Filter>& showFilters) {
    // The position of a root is its Filter value, so the roots in the scene must follow the order
    // of that enum.
    for (std::size_t i = 0; i < filterRoot.size(); ++i)
        UIUtility::SetActive(filterRoot.Get(i), showFilters.empty() || Contains(showFilters, static_cast<Filter>(i)));
    if (scrollView)
        scrollView->ResetPosition();
}

void CharacterSortFilterWindow::RefreshButtonAll() {
    // A button's position is its eIconDisp value, so exactly the button of the current choice is
    // marked.
    for (std::size_t i = 0; i < objIconButtons.size(); ++i)
        UIButtonExtentions::ShowChosen(objIconButtons[i], i == static_cast<std::size_t>(IconDisp));
    Panels::Refresh(spriteAttributeButtons, chosen_.AttributeFilter);
    Panels::Refresh(spriteRoleButtons, chosen_.RoleFilter);
    Panels::Refresh(spriteRaceButtons, chosen_.RaceFilter);
    Panels::Refresh(spriteRarityButtons, chosen_.RarityFilter);
    const auto tell = [](const Group& group, bool isFiltering) {
        UIUtility::SetLabelText(
            group.label, TextOf(isFiltering ? "DIC_CHARACTER_FILTER_SELECT_NOW" : "DIC_CHARACTER_FILTER_SELECT"));
    };
    tell(abnormalConditionAttack, !chosen_.AbnormalConditionAttackFilter.empty());
    tell(abnormalConditionResistance, !chosen_.AbnormalConditionResistanceFilter.empty());
    tell(passiveSkill, !chosen_.PassiveSkillFilter.empty());
    tell(skillDetail, chosen_.HasSkillDetails());
    if (!leaderSkillPopupList || leaderSkillPopupList->items->empty())
        return;
    // The popup's items and itemData run in parallel: the index found by code here picks the text
    // below.
    const auto& skills = leaderSkillPopupList->itemData;
    const auto isChosen = [this](const std::any& code) {
        return std::any_cast<std::int32_t>(code) == chosen_.LeaderSkillFilter;
    };
    const auto found = std::find_if(skills.begin(), skills.end(), isChosen);
    leaderSkillPopupList->SetValue(
        leaderSkillPopupList->items->at(found == skills.end() ? 0 : static_cast<std::size_t>(found - skills.begin())),
        false);
}

// ---- Groups with a button for each value

void CharacterSortFilterWindow::OnClickIconDisp() {
    // Button::current is the button being clicked. Its position in the list gives the new value.
    for (std::size_t i = 0; i < objIconButtons.size(); ++i)
        if (objIconButtons.Get(i) == Button::current.Get())
            IconDisp = static_cast<Model::eIconDisp>(i);
    RefreshButtonAll();
}
void CharacterSortFilterWindow::OnClickAttributeIcon() {
    // The last argument has one low bit for each value below the named enumerator: if that were 5,
    // (1 << 5) - 1 would be 31, which is bits 0 to 4. The handlers for role, race and rarity build
    // theirs in the same way.
    Panels::Choose(spriteAttributeButtons, chosen_.AttributeFilter, (1 << Model::Origin) - 1);
}
void CharacterSortFilterWindow::OnClickRoleIcon() {
    Panels::Choose(spriteRoleButtons, chosen_.RoleFilter, (1 << Model::Trick) - 1);
}
void CharacterSortFilterWindow::OnClickRaceIcon() {
    Panels::Choose(spriteRaceButtons, chosen_.RaceFilter, (1 << Model::Beast) - 1);
}
void CharacterSortFilterWindow::OnClickRarityIcon() {
    Panels::Choose(spriteRarityButtons, chosen_.RarityFilter, (1 << static_cast<int>(Model::eRarityFilter::Six)) - 1);
}
void CharacterSortFilterWindow::OnChangeLeaderSkillFilter() {
    // The pointer form of any_cast gives null for missing or different data, and the filter then
    // stays as it was.
    if (const auto* code = std::any_cast<std::int32_t>(&leaderSkillPopupList->Data()))
        chosen_.LeaderSkillFilter = *code;
}

// ---- Groups with a window of their own

void CharacterSortFilterWindow::Tick(std::vector<Choice> page, std::uint64_t ticked) {
    // Turns the ticks of one page back into effect codes: mask 5 adds all codes of choices 0 and
    // 2. It appends, because every page of the window adds to the same list. Bits beyond the end
    // of the page are ignored.
    for (const int i : AbstractFilterLayoutView::GetBitStateindices(ticked, true))
        if (static_cast<std::size_t>(i) < page.size()) {
            const EffectTypes& codes = page[static_cast<std::size_t>(i)].codes;
            filterCheckedList.insert(filterCheckedList.end(), codes.begin(), codes.end());
        }
}

// Shared by the three groups that filter by effect; `list` names the member of the conditions to
// read and replace. The choices are cut into pages, each with its own mask, and nothing reaches
// chosen_ before the player decides.
void CharacterSortFilterWindow::OpenChoices(const char* title, std::vector<Choice> choices,
                                            EffectTypes Conditions::*list) {
    // Each choice takes one bit of a 64-bit mask, so a page must not grow beyond that. 130 choices
    // make pages of 63, 63 and 4.
    constexpr std::size_t kPage = 63;
    std::vector<FilterLayoutProvider> pages;
    // Tick only appends, so codes left from an earlier window would otherwise slip into this
    // choice.
    filterCheckedList.clear();
    for (std::size_t from = 0; from < choices.size(); from += kPage) {
        const std::vector<Choice> page(
            choices.begin() + static_cast<std::ptrdiff_t>(from),
            choices.begin() + static_cast<std::ptrdiff_t>(std::min(from + kPage, choices.size())));
        std::vector<std::string> names;
        std::uint64_t ticked = 0;
        for (const Choice& choice : page) {
            const EffectTypes& codes = chosen_.*list;
            // The first code speaks for the whole choice, which works because Tick stores all
            // codes of a choice together. Every choice therefore needs at least one code.
            if (Contains(codes, choice.codes.front()))
                ticked |= std::uint64_t{1} << names.size();
            names.push_back(choice.name);
        }
        // The callbacks run after this method has returned, so the page is captured by value.
        pages.emplace_back(
            ResourceID::CheckboxFilterLayoutView, names, ticked, false, Func<bool, int>(),
            Callback<AbstractFilterLayoutView&>(
                this,
                [](AbstractFilterLayoutView& view) { dynamic_cast<CheckboxFilterLayoutView&>(view).Initialize(0); }),
            Callback<std::uint64_t>(this, [this, page](std::uint64_t mask) { Tick(page, mask); }));
    }
    const auto decide = [this, list](CommonFilterWindow& window) {
        window.Close();
        // Relies on the pages having reported their ticks through Tick by now. The old list is
        // replaced, not extended, so removed ticks disappear.
        chosen_.*list = filterCheckedList;
        // Counts as a change even if the player ticked the same choices again.
        isListReplaced_ = true;
        RefreshButtonAll();
    };
    const auto setUp = [this, title, pages, decide](CommonFilterWindow& window) {
        window.Setup(TextOf(title), pages, {this, decide});
    };
    WindowManager::CreateAndOpen<CommonFilterWindow>({this, setUp});
}

void CharacterSortFilterWindow::OnClickAbnormalCoditionAttackFilterButton() {
    std::vector<Choice> choices;
    for (const auto& row : AbnormalConditionTableHelper::GetSortedDisplayAttackConditionDatas()) {
        // The row's own code goes first, as OpenChoices recognises a ticked choice by it. The
        // codes of its group follow, so one tick covers them all.
        Choice choice{row->name.Str(), {row->effectType}};
        for (const auto& member : AbnormalConditionTableHelper::GetGroupConditions(row->effectType))
            choice.codes.push_back(member->effectType);
        choices.push_back(std::move(choice));
    }
    OpenChoices("DIC_CHARACTER_FILTER_DISP_ABNORMAL_CONDITION_ATTACK", std::move(choices),
                &Conditions::AbnormalConditionAttackFilter);
}

void CharacterSortFilterWindow::OnClickAbnormalCoditionResistanceFilterButton() {
    std::vector<Choice> choices;
    // Resistances have no groups here: each choice carries a single code.
    for (const auto& row : AbnormalConditionTableHelper::GetSortedDisplayResistanceConditionDatas())
        choices.push_back({row->name.Str(), {row->effectType}});
    OpenChoices("DIC_CHARACTER_FILTER_DISP_ABNORMAL_CONDITION_RESISTANCE", std::move(choices),
                &Conditions::AbnormalConditionResistanceFilter);
}

// A group has one choice, that of its first row, which stands for all its rows.
void CharacterSortFilterWindow::OnClickPassiveSkillFilterButton() {
    const auto& table = Tables().PartialData2->PassiveSkillFilterTable;
    std::vector<std::pair<std::uint32_t, Choice>> ordered;
    std::set<std::uint32_t> groups;
    for (const auto& row : table) {
        // A groupIndex of 0 means no group, and such a row is a choice of its own. The display
        // test comes first, so a hidden row doesn't claim its group for itself.
        if (!row.isDisplay || (row.groupIndex && !groups.insert(row.groupIndex).second))
            continue;
        Choice choice{row.effectName.Str(), {row.effectType}};
        // Hidden rows of the group count too. If A is hidden and B and C are shown, all in group
        // 2, there is one choice, named after B, with the codes B, A, B, C.
        for (const auto& member : table)
            if (row.groupIndex && member.groupIndex == row.groupIndex)
                choice.codes.push_back(member.effectType);
        ordered.emplace_back(row.orderIndex, std::move(choice));
    }
    // Rows with the same orderIndex keep their order in the table.
    std::stable_sort(ordered.begin(), ordered.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    std::vector<Choice> choices;
    for (auto& [order, choice] : ordered)
        choices.push_back(std::move(choice));
    OpenChoices("DIC_CHARACTER_FILTER_DISP_PASSIVE_SKILL_FILTER", std::move(choices), &Conditions::PassiveSkillFilter);
}

// Here the masks go straight into chosen_ through the callback of each section, without
// filterCheckedList. The deciding callback only has to close the window and redraw the buttons.
void CharacterSortFilterWindow::OnClickSkillDetailFilterButton() {
    constexpr int kKindsOfDamage = 3;  // behind them, by how they hit
    // Builds one titled block of checkboxes. The order of the keys sets the bits: the first key is
    // bit 0.
    const auto section = [this](const char* header, const std::vector<const char*>& keys, std::int32_t ticked,
                                std::function<void(std::int32_t)> take) {
        std::vector<std::string> names;
        for (const char* key : keys)
            names.push_back(TextOf(key));
        return FilterLayoutProvider(ResourceID::UpperNamedCheckboxFilterLayoutView, names,
                                    static_cast<std::uint64_t>(ticked), false, {},
                                    {this,
                                     [header](AbstractFilterLayoutView& view) {
                                         dynamic_cast<NamedCheckboxLayoutView&>(view).Initialize(TextOf(header), 0, 1);
                                     }},
                                    {this, [take](std::uint64_t mask) { take(static_cast<std::int32_t>(mask)); }});
    };
    const std::vector<FilterLayoutProvider> sections{
        section("DIC_SKILL_PARAM_HITTYPE_TITLE", {"DIC_SKILL_PARAM_HITTYPE_SINGLE", "DIC_SKILL_PARAM_HITTYPE_AREA"},
                chosen_.SkillHitTypeFilter, [this](std::int32_t mask) { chosen_.SkillHitTypeFilter = mask; }),
        section("DIC_SKILL_PARAM_RANGETYPE_TITLE",
                {"DIC_SKILL_PARAM_RANGETYPE_GROUND", "DIC_SKILL_PARAM_RANGETYPE_BOTH"}, chosen_.RangeTypeFilter,
                [this](std::int32_t mask) { chosen_.RangeTypeFilter = mask; }),
        section("DIC_SKILL_PARAM_DAMAGETYPE_TITLE",
                {"DIC_SKILL_PARAM_DAMAGETYPE_PHYSICAL", "DIC_SKILL_PARAM_DAMAGETYPE_MAGIC",
                 "DIC_SKILL_PARAM_DAMAGETYPE_RECOVER", "DIC_SKILL_PARAM_DAMAGETYPE_SLASH",
                 "DIC_SKILL_PARAM_DAMAGETYPE_BLOW", "DIC_SKILL_PARAM_DAMAGETYPE_STAB"},
                chosen_.DamageTypeFilter + (chosen_.HitAttributeTypeFilter << kKindsOfDamage),
                [this](std::int32_t mask) {
                    // Six boxes share one mask, with the kind of damage in bits 0 to 2 and the way
                    // of hitting in bits 3 to 5. Physical and blow give 1 + 16 = 17, which splits
                    // into 17 & 7 = 1 and 17 >> 3 & 7 = 2; the section is opened again with 1 + (2
                    // << 3) = 17.
                    chosen_.DamageTypeFilter = mask & 7;
                    chosen_.HitAttributeTypeFilter = mask >> kKindsOfDamage & 7;
                })};
    const auto decide = [this](CommonFilterWindow& window) {
        window.Close();
        RefreshButtonAll();
    };
    const auto setUp = [this, sections, decide](CommonFilterWindow& window) {
        window.Setup(TextOf("DIC_CHARACTER_FILTER_DISP_SKILL_DETAIL"), sections, {this, decide});
    };
    WindowManager::CreateAndOpen<CommonFilterWindow>({this, setUp});
}

// ---- Saving

void CharacterSortFilterWindow::OnClickReset() {
    const std::string name = chosen_.NameFilter;  // has a search of its own
    // Only the copy is reset. The list keeps its filter until the player confirms.
    chosen_ = {};
    chosen_.NameFilter = name;
    IconDisp = Model::eIconDisp::Attribute;
    for (const Group* group :
         {static_cast<Group*>(&abnormalConditionAttack), static_cast<Group*>(&abnormalConditionResistance),
          static_cast<Group*>(&passiveSkill), static_cast<Group*>(&skillDetail)})
        UIUtility::SetToggleValue(group->all, false);
    RefreshButtonAll();
}

void CharacterSortFilterWindow::Save() {
    auto& filter = *CurrentCharacterFilter;
    // The cast limits the assignment to the conditions, the part of the filter that chosen_ holds;
    // the icon is stored separately.
    static_cast<Conditions&>(filter) = chosen_;
    filter.IconDisp = IconDisp;
    filter.IsChange = true;
}

void CharacterSortFilterWindow::OnClickOk() {
    auto& filter = *CurrentCharacterFilter;
    // Taken before Save overwrites the filter, to have something to go back to if nobody passes.
    const Conditions before = filter;
    const auto iconBefore = filter.IconDisp;
    Save();
    filter.IsAllAbnormalConditionAttackFilter = abnormalConditionAttack.all->IsOn();
    filter.IsAllAbnormalConditionResistanceFilter = abnormalConditionResistance.all->IsOn();
    filter.IsAllPassiveSkillFilter = passiveSkill.all->IsOn();
    filter.IsAllSkillDetailFilter = skillDetail.all->IsOn();
    // Without a counting function any choice is accepted. With one, a count of 0 leads on to the
    // lines below, and the window stays open.
    if (!CheckSortedCharactersCountFunc || CheckSortedCharactersCountFunc())
        return Close();
    // Puts the old conditions and icon back into the filter. The player's choice survives in
    // chosen_ and can be corrected after the message.
    static_cast<Conditions&>(filter) = before;
    filter.IconDisp = iconBefore;
    filter.IsChange = false;
    CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_FILTER_ALL_NOTHING"));
}

bool CharacterSortFilterWindow::IsUnsaved() const {
    const Conditions& saved = *CurrentCharacterFilter;
    // Compares the copy with the filter, so a button pressed twice that ends where it began is no
    // change. A list from OpenChoices counts as soon as it has been confirmed.
    return isListReplaced_ || IconDisp != CurrentCharacterFilter->IconDisp || !(chosen_ == saved);
}

void CharacterSortFilterWindow::OnCloseCheck() {
    // A window that was never set up has no filter to compare with and simply closes.
    if (!CurrentCharacterFilter || !IsUnsaved())
        return Close();
    // Yes takes the same way as the OK button, so the window stays open if no character would
    // pass. No closes it and leaves the filter as it was.
    CommonDialogManager::Open_YesNo(TextOf("DIC_CHARACTER_FILTER_IS_SAVE"),
                                    {this, &CharacterSortFilterWindow::OnClickOk}, {this, [this] { Close(); }});
}
