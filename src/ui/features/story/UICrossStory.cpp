#include "UICrossStory.h"

#include <algorithm>

#include "UICrossStoryDetailWindow.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/IconData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/StoryType.h"
#include "masterdata/lookups/Characters.h"
#include "models/UITextAnalysis.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/story/StoryModel.h"
#include "ui/widgets/RaceTabs.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Hero = UICrossStory::Hero;
using Stories = UICharacterCrossStoryCell::Stories;
using Status = CharacterLibraryData::LibraryDataStatus;

COMPONENT(UICharacterCrossStoryCell);
COMPONENT(UICrossStorySeries);
COMPONENT(UICrossStory);

// ---- One of them

void UICharacterCrossStoryCell::InitializeCell(const Hero& hero, const Stories& stories, const std::string& name,
                                               bool isStep) {
    const bool isKnown = hero->Status != Status::Unknown;
    stories_ = isKnown ? stories : Stories();
    UIUtility::SetActive(icon, isKnown);
    UIUtility::SetActive(unknownIcon, !isKnown);
    UIUtility::SetActive(disabledMask, isKnown && stories.empty());
    UIUtility::SetActive(arrow, isStep);
    nameLabel->text = isKnown ? name : "";
    WhyGrey::EnableButton(GetObject().Require<Button>(), !stories_.empty(),
                          isKnown ? "DIC_WHY_NO_STORY_TOGETHER" : "DIC_WHY_NOT_MET");
    if (isKnown)
        icon->SetupOnlyIcon(OrEmpty(hero->Data.Icon));
    ShowMarks();
}
void UICharacterCrossStoryCell::OnShown() {
    Follow(StoryModel::Get().UpdateCheckedCrossStory, &UICharacterCrossStoryCell::OnUpdateCheckedStory);
}
// New until the player has looked at it, with a sign until it was told aboard: a book where nothing has to come before,
// else a lock.
void UICharacterCrossStoryCell::ShowMarks() {
    const auto& checked = Config::GetGameConfig().CheckedCrossStories.value();
    UIUtility::SetActive(newMark, std::any_of(stories_.begin(), stories_.end(),
                                              [&](const auto& story) { return !checked.contains(story->code); }));
    const auto isUntold = [](const auto& story) { return !StoryModel::IsReceivedReward(*story); };
    const bool isReady = std::any_of(stories_.begin(), stories_.end(), [&](const auto& story) {
        return isUntold(story) && StoryModel::CanBeTold(*story);
    });
    UIUtility::SetActive(lockImage, std::any_of(stories_.begin(), stories_.end(), isUntold));
    lockImage->atlas = isReady ? "Things" : "Item";
    lockImage->spriteName = isReady ? "book" : "lock";
}

void UICrossStorySeries::SetUp(const Hero& hero, const Stories& stories) {
    title->text = stories.front()->crossStorySeriesTitle.Str();
    cells_.Show(table, storyCell, stories, [&](UICharacterCrossStoryCell& cell, const auto& story) {
        cell.ShowCrossStoryDetail = {this, [hero, story] { UICrossStoryDetailWindow::Open(*hero, *story); }};
        cell.InitializeCell(hero, {story}, UITextAnalysis::Analysis(story->title.Str()),
                            story->crossStoryIndex && story != stories.back());
    });
    table->Reposition();
}

// ---- The heroes

void UICrossStory::OnShown() {
    Follow(StoryModel::Get().UpdateCheckedCrossStory, &UICrossStory::OnUpdateCheckedStory);
    races->onChange = {this, &UICrossStory::ShowHeroCharacterLibrary};
    UpdateSpeciesBadge();
}
static std::string NameOf(const CharacterLibraryData& hero) {
    return ItemInventoryModel::NameOf(OrEmpty(hero.GetData<NorwendData::CharacterData>()));
}
static Stories StoriesOf(std::uint64_t baseCode) {
    return CharacterStoryTableHelper::GetCharacterStories(baseCode, NorwendData::StoryType::CROSS);
}
static std::vector<Hero> HeroesOf(std::uint32_t species) {
    const auto library = CharacterLibraryManager::GetInstance();
    auto heroes = library ? library->LibraryModel.GetCharacterLibrary(CharacterLibraryModel::LibraryCategory::Hero)
                          : std::vector<Hero>();
    std::erase_if(heroes, [=](const Hero& hero) { return !hero->Data || hero->Data.LibrarySectionCode != species; });
    return heroes;
}
void UICrossStory::UpdateSpeciesBadge() {
    races->ShowNews([](std::uint32_t species) {
        const auto heroes = HeroesOf(species);
        return std::any_of(heroes.begin(), heroes.end(), [](const Hero& hero) {
            const std::uint64_t code = hero->LibraryData->code;
            return ItemInventoryModel::Get().HasCharacterByBaseCode(code) && BadgeManager::HasNewCrossStory(code);
        });
    });
}

void UICrossStory::ShowHeroes(bool fromStart) {
    UIUtility::SetActive(heroList, true);
    UIUtility::SetActive(storyList, false);
    rows_.Show(
        *crossTable, heroCell, HeroesOf(races->Species()),
        [this](UICharacterCrossStoryCell& cell, const Hero& hero) {
            cell.ShowCrossStoryDetail = {this, [this, hero] { OpenDetail(hero); }};
            cell.InitializeCell(hero, StoriesOf(hero->LibraryData->code), NameOf(*hero));
        },
        fromStart);
    OnChangeSelectCharacterData(nullptr);
}
void UICrossStory::Open(const NorwendData::CharacterData& hero) {
    races->Choose(static_cast<std::uint32_t>(hero.species));
    ShowHeroCharacterLibrary();
    for (const Hero& entry : HeroesOf(races->Species()))
        if (entry->LibraryData->code == hero.baseCharacterCode)
            OpenDetail(entry);
}

// ---- The stories of one

// Those that stand alone come first, then each that goes on in steps.
static std::vector<Stories> SeriesOf(Stories stories) {
    std::stable_sort(stories.begin(), stories.end(), [](const auto& a, const auto& b) {
        return std::tuple(a->crossStoryIndex != 0, a->orderNo, a->crossStoryIndex) <
               std::tuple(b->crossStoryIndex != 0, b->orderNo, b->crossStoryIndex);
    });
    std::vector<Stories> series;
    for (const auto& story : stories) {
        const auto last = series.empty() ? nullptr : series.back().back();
        const bool isNext = last && (story->crossStoryIndex ? last->crossStoryIndex && last->orderNo == story->orderNo
                                                            : !last->crossStoryIndex);
        if (!isNext)
            series.emplace_back();
        series.back().push_back(story);
    }
    return series;
}
void UICrossStory::OpenDetail(const Hero& hero) {
    const Hero chosen = hero;
    const std::uint64_t code = chosen->LibraryData->code;
    const auto series = SeriesOf(StoriesOf(code));
    if (chosen->Status == Status::Unknown || series.empty())
        return;
    UIUtility::SetActive(heroList, false);
    UIUtility::SetActive(storyList, true);
    characterLabel->text = NameOf(*chosen);
    series_.Show(seriesTable, crossStorySeries, series,
                 [&](UICrossStorySeries& one, const Stories& stories) { one.SetUp(chosen, stories); });
    seriesTable->Reposition();
    if (auto* scroll = seriesTable->GetObject().FindAbove<ScrollView>())
        scroll->ResetPosition();
    OnChangeSelectCharacterData(
        CharacterTableHelper::GetBaseCharacterDataByRarity(code, static_cast<std::int32_t>(chosen->Rarity)));
}
