/*
 * Shows the heroes of the chosen people as cells and, after a touch on one, his goals in place of
 * the list. The cell calls back into OpenDetail, which fills seen_; claiming and the looked flags
 * work on that list alone. Every way back to the heroes leads through OnClickBack, which flags the
 * goals in seen_ before it forgets them. Badges are handed in from outside and passed on to the
 * race tabs and the cells.
 */
#include "UIAdventureGuideCharacter.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/widgets/RaceTabs.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Goals = UIAdventureGuideList::Goals;

COMPONENT(UIAdventureGuideCharacterCell);
COMPONENT(UIAdventureGuideCharacter);

static Goals GoalsOf(const UIAdventureGuideCharacter::Hero& hero) {
    // This has to be a copy, since the erasing below would otherwise empty the model's own list.
    Goals goals = AdventurerGuideModel::Get().adventurerGuideInfoList;
    std::erase_if(goals, [&](const auto& goal) { return goal->Data->characterCode != hero->LibraryData->code; });
    return goals;
}
static std::string NameOf(const CharacterLibraryData& hero) {
    return ItemInventoryModel::NameOf(OrEmpty(hero.GetData<NorwendData::CharacterData>()));
}

// ---- A hero

bool UIAdventureGuideCharacterCell::IsKnown() const {
    return hero_->Status != CharacterLibraryData::LibraryDataStatus::Unknown;
}
void UIAdventureGuideCharacterCell::InitializeCell(const Hero& hero) {
    hero_ = hero;
    const bool isKnown = IsKnown();
    UIUtility::SetActive(characterIcon, isKnown);
    UIUtility::SetActive(unknownIcon, !isKnown);
    nameLabel->text = isKnown ? NameOf(*hero) : "";
    if (isKnown)
        characterIcon->Set(hero->Data.Icon);
    UpdateBadgeStatus();
}
void UIAdventureGuideCharacterCell::OnShown() {
    if (hero_)
        UpdateBadgeStatus();  // marks can't be set before
}
void UIAdventureGuideCharacterCell::UpdateBadgeStatus() {
    // An unknown hero counts as one without goals, so he gets no marks and no progress icon, and
    // his name and state stay untold.
    const Goals goals = IsKnown() ? GoalsOf(hero_) : Goals();
    GuideNews news;
    for (const auto& goal : goals)
        news.Add(*goal);
    news.ShowOn(GetObject());
    // The mask is for a known hero who has no goals at all. One whose goals are all received has
    // neither mask nor progress icon.
    UIUtility::SetActive(disabledMask, IsKnown() && goals.empty());
    UIUtility::SetActive(
        progressIcon, std::any_of(goals.begin(), goals.end(), [](const auto& goal) { return !goal->IsRewardRecived; }));
}
void UIAdventureGuideCharacterCell::OnTapCell() {
    if (IsKnown())
        ShowCharacterList();
}

// ---- All of a people

void UIAdventureGuideCharacter::OnWake() {
    races->onChange = {this, &UIAdventureGuideCharacter::ShowHeroCharacterLibrary};
}
void UIAdventureGuideCharacter::SetupTutorialAdventurerGuideSpeciesTab(std::uint32_t species) {
    races->Choose(species);
    ShowHeroCharacterLibrary();
}
void UIAdventureGuideCharacter::UpdateBadges(const std::map<std::uint32_t, GuideNews>& newsBySpecies) {
    for (const std::uint32_t species : RaceTabs::kSpecies) {
        // A people without an entry still gets an empty GuideNews, because that is what clears the
        // marks of an earlier call.
        const auto news = newsBySpecies.find(species);
        (news == newsBySpecies.end() ? GuideNews() : news->second).ShowOn(races->TabOf(species));
    }
    for (auto* object : rows_.Cells())
        object->Get<UIAdventureGuideCharacterCell>().UpdateBadgeStatus();
    UIButtonExtentions::EnabledButton(*claimButton, !Claimable().empty());  // it still says why there is nothing
}

void UIAdventureGuideCharacter::ShowFirstPeople() {
    races->Choose(RaceTabs::kSpecies.front());
    ShowHeroCharacterLibrary();
}
void UIAdventureGuideCharacter::ShowHeroCharacterLibrary() {
    // Another people may be chosen while the goals of a hero are open, so the page goes back to
    // the heroes first.
    OnClickBack();
    rows_.Show(
        *charaTable, charaTableCellTemplate, CharacterLibraryManager::HeroesOf(races->Species()),
        [this](UIAdventureGuideCharacterCell& cell, const Hero& hero) {
            cell.ShowCharacterList = {this, [this, hero] { OpenDetail(hero); }};
            cell.InitializeCell(hero);
        },
        ListOf(races->Species()));
}

// To the heroes, where he has left them.
void UIAdventureGuideCharacter::OnClickBack() {
    // This must come before the clearing, as it flags the goals that seen_ holds. With an empty
    // seen_ it does nothing.
    UpdateAllReserveLookedInfoList();
    seen_.clear();
    UIUtility::SetActive(heroList, true);
    UIUtility::SetActive(goalPage, false);
}

// ---- The goals of one of them

void UIAdventureGuideCharacter::OpenDetail(const Hero& hero) {
    AdventurerGuideModel::Get().RefreshAdventurerGuideInfos();
    seen_ = GoalsOf(hero);
    // Goals with the same sort value keep the order that they have in the model.
    std::stable_sort(seen_.begin(), seen_.end(),
                     [](const auto& a, const auto& b) { return a->Data->sort < b->Data->sort; });
    UIUtility::SetActive(heroList, false);
    UIUtility::SetActive(goalPage, true);
    characterLabel->text = NameOf(*hero);
    adventureGuideList->SetUp(seen_, ListOf(hero->LibraryData->code));
}
void UIAdventureGuideCharacter::UpdateAllReserveLookedInfoList() {
    for (const Goals seen = seen_; const auto& goal : seen)  // whoever is told may show others
        AdventurerGuideModel::Get().Newest(goal)->SetAlreadyLookedFlag();
}
std::vector<std::uint64_t> UIAdventureGuideCharacter::Claimable() const {
    std::vector<std::uint64_t> codes;
    // Only goals on the open page count. While the heroes are shown seen_ is empty, so there is
    // nothing to claim. The state is asked of the newest object, since seen_ keeps the ones from
    // when the page was opened.
    for (const auto& goal : seen_)
        if (AdventurerGuideModel::Get().Newest(goal)->CanRewardRecived())
            codes.push_back(goal->Data->code);
    return codes;
}
void UIAdventureGuideCharacter::OnClickCollectiveReceiptButton() {
    const auto codes = Claimable();
    if (codes.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_ADVENTURE_GUIDE_UNRECEIVABLE_MESSAGE"));
    AdventurerGuideModel::Get().RequestAdventurerGuideBounty(codes);
    UpdateAllReserveLookedInfoList();
}
