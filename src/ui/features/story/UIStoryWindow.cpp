#include "UIStoryWindow.h"

#include <algorithm>

#include "UICrossStory.h"
#include "UIMainStoryContent.h"
#include "UIStoryLogWindow.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/StoryType.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::StoryType;

COMPONENT(UIStoryWindow);

// ---- Opening

// Whoever only goes on to another story in it comes back to where he was before.
void UIStoryWindow::OpenStoryWindow(const Hero& hero, Tab tab, const Callback<>& onClose) {
    const auto open = WindowManager::GetWindow<UIStoryWindow>();
    const bool goesOn = open && open->IsOpen() && !onClose;
    WindowManager::CreateAndOpen<UIStoryWindow>([=, hero = Ptr<const Hero>(&hero)](UIStoryWindow& window) {
        if (!goesOn)
            window.ActionOnClose = WayBack::To(onClose);
        window.SetUp(*hero, tab);
    });
}
void UIStoryWindow::OpenStoryOf(const NorwendData::QuestData& quest) {
    const auto story = StoryModel::GetStoryDataByQuestData(quest);
    const auto hero = story ? CharacterTableHelper::GetBaseCharacterData(story->baseCharacterCode) : nullptr;
    if (!hero)
        return;
    OpenStoryWindow(*hero);
    WindowManager::PerformedToWindow<UIStoryWindow>([story](UIStoryWindow&) {  // the chapter lies over all of them
        for (const auto& info : StoryModel::GetStoriesByCharacterBaseCode(story->baseCharacterCode, StoryType::NORMAL))
            if (info.StoryData->code == story->code)
                UIStoryLogWindow::OpenStoryLogWindow(info);
    });
}

void UIStoryWindow::OnShown() {
    WindowBase::OnShown();
    Follow(StoryModel::Get().OnUpdateStoryProgress, &UIStoryWindow::OnUpdateStoryProgress);
    crossStory->OnChangeSelectCharacterData = {this, &UIStoryWindow::OnChangeSelectCrossStoryCharacter};
    UIUtility::SetActive(unknownDialog, false);
}

static Ptr<const UIStoryWindow::Hero> AsOwned(Ptr<const UIStoryWindow::Hero> hero) {
    const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(hero->baseCharacterCode);
    return owned && owned->Data ? owned->Data : hero;
}
void UIStoryWindow::SetUp(const Hero& hero, Tab tab) {
    const auto original =
        hero.originalBaseCode ? CharacterTableHelper::GetOriginalCharacter(hero.originalBaseCode) : nullptr;
    hero_ = AsOwned(original ? original : &hero);
    if (HasStories(tab == Tab::MainStory ? StoryType::NORMAL : StoryType::CROSS))
        ShowTab(tab);
    else
        Close();
}

// ---- Tabs

bool UIStoryWindow::HasStories(StoryType type) const {
    return hero_ && !CharacterStoryTableHelper::GetCharacterStories(hero_->baseCharacterCode, type).empty();
}
bool UIStoryWindow::IsKnown() const {
    const auto library = CharacterLibraryManager::GetInstance();
    const auto entry = library ? library->LibraryModel.GetCharacterLibrary(hero_->baseCharacterCode) : nullptr;
    return !entry || entry->Status != CharacterLibraryData::LibraryDataStatus::Unknown;
}

void UIStoryWindow::ShowTab(Tab tab) {
    const bool isMain = tab == Tab::MainStory;
    ShowWhetherOwnStory(HasStories(StoryType::NORMAL));
    UIUtility::SetActive(crossStoryTab, HasStories(StoryType::CROSS));
    (isMain ? mainStoryTab : crossStoryTab)->Set(true, false);
    UIUtility::SetActive(mainStoryContent, isMain);
    UIUtility::SetActive(crossStory, !isMain);
    if (isMain)
        mainStoryContent->SetUp(*hero_);
    else
        crossStory->Open(*hero_);
}
void UIStoryWindow::OnChangeTab() {
    if (!hero_ || !Toggle::current || !Toggle::current->IsOn())
        return;
    const bool isCross = Toggle::current.Get() == crossStoryTab.Get();
    const bool isAllowed = !isCross || IsKnown();
    UIUtility::SetActive(unknownDialog, !isAllowed);
    ShowTab(isCross && isAllowed ? Tab::ClossStory : Tab::MainStory);
}
void UIStoryWindow::OnClickUnknownDialogCloseButton() {
    UIUtility::SetActive(unknownDialog, false);
}

// Null while all heroes are listed: nobody's own story can be chosen then.
void UIStoryWindow::OnChangeSelectCrossStoryCharacter(Ptr<const Hero> hero) {
    if (hero)
        hero_ = AsOwned(hero);
    ShowWhetherOwnStory(hero && HasStories(StoryType::NORMAL));
}
void UIStoryWindow::ShowWhetherOwnStory(bool canBeChosen) {
    if (!ownStory_)
        ownStory_.emplace(*mainStoryTab);
    ownStory_->SetTabType(canBeChosen ? PageStatus::Active : PageStatus::Inactive);
}
void UIStoryWindow::OnUpdateStoryProgress(std::uint64_t index) {
    const auto chain =
        CharacterStoryTableHelper::GetCharacterStories(OrEmpty(hero_).baseCharacterCode, StoryType::NORMAL);
    if (std::any_of(chain.begin(), chain.end(), [=](const auto& story) { return story->index == index; }))
        ShowTab(Tab::MainStory);
}
