#include "UICookingCharacterSelectWindow.h"

#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/LibraryData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/cooking/CookingModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/features/character/UISelectCharacterStyle.h"
#include "ui/features/library/UICharacterLibraryPaginationToggle.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UICookingCharacterSelectWindow);

void UICookingCharacterSelectWindow::Open(const Choice& choice) {
    WindowManager::CreateAndOpen<UICookingCharacterSelectWindow>(
        [choice](UICookingCharacterSelectWindow& window) { window.Setup(choice); });
}

void UICookingCharacterSelectWindow::OpenForMeal(const Callback<const Character&>& onChosen) {
    auto& model = CookingModel::Get();
    const auto meals = model.MadeCount + static_cast<std::uint32_t>(model.GetSelectedCharacters().size());
    const std::uint32_t limit = GameSettingsHelper::CookingMakeLimitCount();
    if (meals >= limit)
        return CommonDialogManager::Open_Ok(
            FormatText(TextOf("DIC_COOKING_DRYRUN_MAKE_COUNT_LIMIT_OVER"), meals + 1, limit));
    const auto isTaken = [&model](const Character& character) {
        const auto characters = model.GetSelectedCharacters();
        return std::any_of(characters.begin(), characters.end(),
                           [&](const auto& other) { return other->Serial == character->Serial; });
    };
    Open({.isTaken = {&model, isTaken}, .onChosen = onChosen});
}

void UICookingCharacterSelectWindow::Setup(const Choice& choice) {
    choice_ = choice;
    countLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), CookingModel::Get().MadeCount,
                                  GameSettingsHelper::CookingMakeLimitCount());
    const Entries own = OwnHeroes();
    constexpr std::size_t kAtAGlance = 12;  // nobody looks for a species among so few
    const bool areFew = own.size() <= kAtAGlance;
    for (auto& toggle : speciesToggles) {
        toggle.GetObject().SetActive(!areFew);
        toggle.OnValueChange = {this, &UICookingCharacterSelectWindow::SetSpecies};
        toggle.toggle->Set(toggle.PageId == species_, false);
    }
    if (areFew)
        Show(own);
    else
        SetSpecies(species_);
    FitList(areFew ? own.size() : 0);
}
// As high as its few heroes need; more of them have all that the screen has.
void UICookingCharacterSelectWindow::FitList(std::size_t heroes) {
    constexpr float kHero = 184, kAll = 1900;
    const std::size_t columns = Display::IsUpright() ? 4 : 6, rows = (heroes + columns - 1) / columns;
    auto* const around = tableView->GetObject().GetParent()->GetParent();
    if (auto* const box = around ? around->Find<Box>() : nullptr)
        box->size = {box->size->x, rows ? static_cast<float>(rows) * kHero : kAll};
    Box::ContentChanged(tableView->GetObject());
}
UICookingCharacterSelectWindow::Entries UICookingCharacterSelectWindow::OwnHeroes() const {
    Entries own;
    for (const auto& toggle : speciesToggles)
        for (const Entry& entry : CharacterLibraryManager::HeroesOf(toggle.PageId))
            if (!CandidatesOf(entry).empty())
                own.push_back(entry);
    return own;
}

// Other styles of somebody are chosen behind his entry.
void UICookingCharacterSelectWindow::SetSpecies(std::uint32_t species) {
    species_ = species;
    Show(CharacterLibraryManager::HeroesOf(species));
}
void UICookingCharacterSelectWindow::Show(const Entries& heroes) {
    rows_.Show(
        *tableView, cellTemplate, heroes, [this](UICharacterCell& cell, const Entry& entry) { ShowEntry(cell, entry); },
        true);
}

// The styles that the player has of him, the usual one first.
std::vector<UICookingCharacterSelectWindow::Character> UICookingCharacterSelectWindow::CandidatesOf(
    const Entry& entry) const {
    const auto& inventory = ItemInventoryModel::Get();
    const std::uint64_t code = entry->LibraryData->code;
    std::vector<Character> styles;
    if (const auto usual = inventory.GetCharacterFromBase(code))
        styles.push_back(usual);
    if (const std::uint64_t original = OrEmpty(CharacterTableHelper::GetBaseCharacterData(code)).originalBaseCode)
        for (const auto& style : inventory.FindCharactersByOriginalBaseCode(original))
            if (OrEmpty(style->Data).baseCharacterCode != code)
                styles.push_back(style);
    std::erase_if(styles, [this](const Character& style) {
        const std::uint64_t baseCode = OrEmpty(style->Data).baseCharacterCode;
        return !CookingModel::IsValidCondition(baseCode, CookingTableHelper::GetCookingPreferencesData(baseCode)) ||
               (choice_.needsHistory && !CookingModel::Get().HasEaten(*style));
    });
    return styles;
}

void UICookingCharacterSelectWindow::ShowEntry(UICharacterCell& cell, const Entry& entry) {
    using Status = CharacterLibraryModel::LibraryDataStatus;
    const auto candidates = CandidatesOf(entry);
    const bool isOtherStyle =
        !candidates.empty() && candidates.front()->Data->baseCharacterCode != entry->LibraryData->code;
    cell.Initialize(entry);
    cell.ShowAsOwn(isOtherStyle ? NorwendData::INorwendItemData(*candidates.front()->Data).Icon : entry->Data.Icon);
    cell.GetObject().name = candidates.empty() ? "" : candidates.front()->Name;
    cell.SetStatus(candidates.empty() ? Status::Close : Status::Open);
    cell.OnShowDetailWindow.Clear();
    cell.OnShowDetailWindow.Add(this, &UICookingCharacterSelectWindow::OnClickCell);
}

static void TellMissing(std::uint64_t code) {
    const auto hero = CharacterTableHelper::GetBaseCharacterData(code);
    CommonDialogManager::Open_Ok(ItemInventoryModel::Get().HasCharacterByBaseCode(code)
                                     ? TextOf("DIC_WHY_NOT_THIS_ONE")
                                     : FormatText(TextOf("DIC_WHY_NOT_JOINED"), OrEmpty(hero).name));
}

void UICookingCharacterSelectWindow::OnClickCell(const Entry& entry) {
    const auto candidates = CandidatesOf(entry);
    if (candidates.empty())
        return TellMissing(entry->LibraryData->code);
    if (candidates.size() == 1)
        return Choose(candidates.front());
    if (!candidates.empty())
        WindowManager::CreateAndOpen<UISelectCharacterStyle>(
            {this, [=, this](UISelectCharacterStyle& window) {
                 window.Setup(candidates.front(), {this, &UICookingCharacterSelectWindow::Choose});
             }});
}

void UICookingCharacterSelectWindow::Choose(const Character& character) {
    if (!character)
        return;  // he has gone back from the styles
    if (choice_.isTaken(character))
        return CommonDialogManager::Open_Ok(TextOf("DIC_COOKING_ALREADY_SELECTED_CHARACTER"));
    Close();
    CallOnce(choice_.onChosen, character);
}
