/*
 * Shows many of the game's widgets with sample values and opens several windows on a click. OnWake
 * has the world prepared, because OnFirstFrame and several click handlers read its tables and
 * inventory. OnFirstFrame fills the single widgets and then a long list, whose rows GalleryRow
 * draws. The click handlers do not depend on each other: one changes the gauge, the others open a
 * further gallery or a window that is filled in a callback.
 */
#include "GameWidgetGallery.h"

#include "GalleryWorld.h"
#include "PartsGallery.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemData.h"
#include "masterdata/Rows.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/characterinformation_struct.h"
#include "ui/features/character/UICharacterInfoWindow.h"
#include "ui/features/chat/ChatIconSelecter.h"
#include "ui/features/equipment/EquipmentBoardDecorations.h"
#include "ui/features/inventory/UIUseMultiTicketSelectionWindow.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ConditionIcons.h"
#include "ui/widgets/GaugeBase.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UICheckBox.h"
#include "ui/widgets/UICostView.h"
#include "ui/widgets/UICountAnimationNumber.h"
#include "ui/widgets/UIFavoriteButton.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/windows/CommonFilterWindow.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/UIItemSelectWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(GalleryRow);
COMPONENT(GalleryList);
COMPONENT(GameWidgetGallery);

void GameWidgetGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
}

void GameWidgetGallery::OnFirstFrame() {
    std::uint32_t shown = 0;
    for (const auto& [code, item] : Tables().StackedItemTable) {
        Norwend::Models::ItemInventoryModel::Get().StackItemInventoryInfoDic[code] =
            Shared<Norwend::Models::StackItemInventoryInfo>::Make(code, 3);
        // The place moves on only when an icon was filled: a null item uses up none. The increased
        // value is also the count shown, so the first icon has 1, the second 2.
        if (auto* icon = item ? itemIcons.Get(shown) : nullptr) {
            icon->ShowPossessionCount = true;
            icon->SetupWithPossessionCount(*item, ++shown);
        }
    }
    elementIcon->SetAttribute(1);
    rollIcon->SetRoll(UIRollIcon::Roll::Healer);
    stars->SetRarity(4);
    // With an empty table the equipment icon is left as it is; otherwise a tap on it turns its
    // selection over.
    if (const auto rows = AllRows(Tables().ItemTable); !rows.empty())
        equipment->SetupEquipIcon(*rows.front(), {this, [](EquipIcon& icon) { icon.SetSelected(!icon.IsSelected()); }},
                                  {}, true);
    badge->SetNumber(7);
    favorite->ApplyLockSprite(true);
    filterButton->UpdateButtonView(false);
    // Static, because the cost view gets its address and not a copy.
    static const NorwendData::IconData gold{.type = 3, .code = 10000};
    cost->SetPossessionIcon(&gold, false);
    cost->SetCostIcon(&gold, false);
    cost->SetPossessionNum(100);
    cost->SetCostNum(120);
    number->SetNumber(0, 5000);
    gauge->SetMaxValue(100);
    gauge->SetNextValue(100);
    ShowConditions();

    const auto& owned = Norwend::Models::ItemInventoryModel::Get().StackItemInventoryInfoDic;
    std::vector<GalleryItem> rows;
    // Whole passes over the inventory are added until there are at least 10,000 rows: seven items
    // make 1429 passes and 10,003 rows. An empty inventory would never get there, hence the first
    // test.
    while (!owned.empty() && rows.size() < 10'000)
        for (const auto& [code, item] : owned)
            rows.push_back(item);
    list->Setup(rows, 3);
}

void GalleryRow::Draw(const Row& row) {
    const auto item = ItemTableHelper::GetItemData(row.Data->ItemCode, true);
    label->text = item.Name.Str();
    icon->Setup(item);
    // Set on every draw, so an item that is not selected also hides the number. SelectIndex is
    // read only for a selected one.
    icon->ShowSelectNumber = row.IsSelecting();
    if (row.IsSelecting())
        icon->SetupSelectNumber(*row.SelectIndex);
}

void GameWidgetGallery::ShowConditions() {
    static const NorwendData::IconData icons[] = {
        {.type = 7, .code = 1}, {.type = 7, .code = 2}, {.type = 7, .code = 3}};
    // These outlive the call, since the conditions are given pointers to them, and they in turn
    // point to the icons.
    static NorwendData::ConditionEffectData effects[3];
    const auto now = Norwend::GameTime::Now();
    std::vector<StackedCondition> all;
    // Gives ids 1 to 3, ending 10, 20 and 30 seconds from now; only the second is no debuff.
    for (int i = 0; i < 3; ++i) {
        effects[i].isDisplayIconInBattle = true;
        effects[i].isDebuf = i != 1;
        effects[i].icon = &icons[i];
        all.push_back(
            {static_cast<unsigned>(i + 1), now, Norwend::GameTime(now).AddSeconds(10 * (i + 1)), &effects[i]});
    }
    conditions->Set(all);
}

void GameWidgetGallery::OnClickHit() {
    gauge->m_isLerpMove = true;
    // Counts from the value aimed at, not the one shown while the gauge still moves, so quick
    // clicks add up: 100, 75, 50, 25, 0, then 100 again.
    gauge->SetNextValue(gauge->NextValue() > 0 ? gauge->NextValue() - 25 : 100);
}

static void StartSection(AbstractFilterLayoutView& view) {
    // The kind of view decides how it is set up. A view that is neither kind makes the cast to a
    // reference throw.
    if (auto* named = dynamic_cast<NamedCheckboxLayoutView*>(&view))
        named->Initialize("One of these", view.GetObject().SiblingIndex() + 1, 1);
    else
        dynamic_cast<CheckboxFilterLayoutView&>(view).Initialize(0);
}

static void CloseFilter(CommonFilterWindow& window) {
    window.Close();
}

void GameWidgetGallery::OnClickFilter() {
    WindowManager::CreateAndOpen<CommonFilterWindow>([](CommonFilterWindow& window) {
        const std::vector<std::string> kinds{"Fire", "Water", "Wind", "Ground", "Dark", "Light"};
        const std::vector<std::string> moods{"Calm", "Lively", "Any"};
        std::vector<FilterLayoutProvider> sections;
        // The first entry is written out as a pair so that the list's type can be deduced; the
        // bare braces after it take that type.
        for (const auto& [id, names] : {std::pair(ResourceID::CheckboxFilterLayoutView, kinds),
                                        {ResourceID::UpperNamedCheckboxFilterLayoutView, moods},
                                        {ResourceID::LeftNamedCheckboxFilterLayoutView, kinds}})
            sections.emplace_back(id, names, 5, true, Func<bool, int>(), &StartSection, nullptr);
        window.Setup("Filter", sections, &CloseFilter);
    });
}

void GameWidgetGallery::OnClickParts() {
    MakeBuiltIn<PartsGallery>(*GetObject().GetParent(), "UI/Gallery/PartsGallery.prefab");
}

void GameWidgetGallery::OnClickItems() {
    WindowManager::CreateAndOpen<UIItemSelectWindow>([](UIItemSelectWindow& window) {
        std::vector<NorwendData::INorwendItemData> items;
        for (const auto& [code, item] : Tables().StackedItemTable)
            if (item)
                items.push_back(*item);
        window.Setup(items);
    });
}

void GameWidgetGallery::OnClickTickets() {
    // Opens for the first area that asks for a join item and leaves the loop; if there is none,
    // nothing opens.
    for (const auto& [code, area] : Tables().WorldAreaTable)
        if (area && area->joinItemCode != 0)
            return WindowManager::CreateAndOpen<UIUseMultiTicketSelectionWindow>(
                [code = code](UIUseMultiTicketSelectionWindow& window) { window.SetUp(code, {}, {}); });
}

void GameWidgetGallery::OnClickCharacter() {
    Norwend::Network::mission_protocol::characterinformation_struct record;
    // Code 0 marks that none was chosen yet, so the first character with a row stays. Its data and
    // skill are read unchecked below, so the table needs one.
    for (const auto& [code, character] : Tables().CharacterTable)
        if (character && record.code == 0)
            record.code = code;
    record.level.level = 1;
    const auto character = Shared<Norwend::Models::CharacterInventoryInfo>::Make(record);
    const auto& skill = *character->Data->skill;
    // The record above was given only code and level, so the skills are copied from the
    // character's own data.
    character->Skill = Shared<Norwend::Models::CharacterInventoryInfo::SkillSet>::Make();
    character->Skill->defaultSkillCode = skill.defaultSkillCode;
    character->Skill->activeSkillCodeList.assign(skill.activeSkillCodeList.begin(), skill.activeSkillCodeList.end());
    character->Skill->passiveSkillCodeList.assign(skill.passiveSkillCodeList.begin(), skill.passiveSkillCodeList.end());
    WindowManager::CreateAndOpen<UICharacterInfoWindow>(
        [character](UICharacterInfoWindow& window) { window.SetCharacter(character, true); });
}

// Everybody whom the player has met, as the chat offers them.
void GameWidgetGallery::OnClickChatIcon() {
    for (const auto& [serial, entry] : CharacterLibraryManager::GetInstance()->LibraryModel.IndexedLibraryData) {
        // Every third serial stays unopened, so both cases are seen: 1 and 2 are opened, 3 is not.
        entry->HasAnyOpenedRarity = serial % 3 != 0;
        entry->OpenedRarity = 5;
    }
    WindowManager::CreateAndOpen<UICharacterLibraryWindow>(
        Callback<UICharacterLibraryWindow&>(this, [this](UICharacterLibraryWindow& window) {
            // Kept in a member, because the tap handler registered below gets only a bare pointer,
            // and the close handler reads chatIcon_ when the window closes.
            chatIcon_ = Shared<Norwend::ChatIconSelecter>::Make(window);
            window.ClearAction();
            window.OnTapCell.Add(chatIcon_.get(), &Norwend::ChatIconSelecter::OnClickLibraryCell);
            window.ActionOnClose = {this, [this](WindowBase&) { chatIcon_->OnClose(); }};
            chatIcon_->Setup();
        }));
}
