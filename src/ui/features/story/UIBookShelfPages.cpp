#include "UIBookShelfPages.h"

#include <algorithm>

#include "BookshelfScenes.h"
#include "UIBookShelfMainWindow.h"
#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "masterdata/BookshelfDiaryData.h"
#include "masterdata/BookshelfHistoryData.h"
#include "masterdata/BookshelfMovieData.h"
#include "masterdata/BookshelfTimeData.h"
#include "masterdata/IconData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Stories.h"
#include "ui/widgets/UIIcon.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Content = BookshelfChart::Content;
using Place = BookshelfChart::Place;

COMPONENT(UIBookShelfDiaryWindow);
COMPONENT(UIBookShelfHistoryWindow);
COMPONENT(UIBookShelfMovieClipCell);
COMPONENT(UIBookShelfMovieWindow);

template <class Rows>
static std::vector<std::uint32_t> SpeciesOf(const Rows& rows) {  // in the order in which they come first
    std::vector<std::uint32_t> species;
    for (const auto& row : rows)
        if (!Contains(species, row.species))
            species.push_back(row.species);
    return species;
}

// ---- The diaries

void UIBookShelfDiaryWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
    if (std::exchange(isMade_, true))
        return chart->Refresh();
    Content content;
    content.species = SpeciesOf(Tables().BookshelfDiaryTable);
    for (const std::uint32_t species : content.species) {
        auto& places = content.columns.emplace_back();
        const int column = static_cast<int>(content.columns.size()) - 1;
        for (const auto& row : BookShelfTablesHelper::GetDiaryDatasBySpecies(species))
            places.push_back({.column = column,
                              .row = static_cast<int>(places.size()),
                              .entry = UIBookShelfCommonCell::Entry::Make(*row)});
    }
    chart->Show(std::move(content));
}

// ---- The history

void UIBookShelfHistoryWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
    if (!BookshelfModel::Get().HasUnreceiveRewardIdList())
        BookshelfModel::Get().SendRequestGetRewardEventListInfo();
    if (std::exchange(isMade_, true))
        return chart->Refresh();
    chart->Show(MakeContent());
}
void UIBookShelfHistoryWindow::OnShown() {
    WindowBase::OnShown();
    Follow(BookshelfModel::Get().onUpdateHistoryRewardList, &UIBookShelfHistoryWindow::OnUpdateHistoryRewardList);
}

// What can be played takes two rows. Each age is as high as its highest entry, so that all peoples stay in step.
static int RowsOf(const NorwendData::BookshelfHistoryData& entry) {
    constexpr std::uint32_t kPlayed[] = {1, 2, 3, 5};
    return Contains(kPlayed, entry.playDataType) ? 2 : 1;
}
Content UIBookShelfHistoryWindow::MakeContent() {
    const auto histories = BookShelfTablesHelper::GetHistoryDatas();
    std::map<std::uint32_t, int> rowsOfAges;
    std::map<std::pair<std::uint32_t, std::uint32_t>, const NorwendData::BookshelfHistoryData*> entries;
    for (const auto& entry : histories) {
        rowsOfAges[entry.timeCode] = std::max(rowsOfAges[entry.timeCode], RowsOf(entry));
        entries.insert({{entry.species, entry.timeCode}, &entry});  // the first one counts
    }
    Content content;
    int row = 0;
    for (const auto& [age, rows] : rowsOfAges) {
        const auto time = BookShelfTablesHelper::GetTimeData(age);
        content.ages.push_back({row, rows, time ? time->discription.Str() : ""});
        row += rows;
    }
    content.species = SpeciesOf(histories);
    for (const std::uint32_t species : content.species) {
        auto& places = content.columns.emplace_back();
        const int column = static_cast<int>(content.columns.size()) - 1;
        auto age = content.ages.begin();
        for (const auto& [code, rows] : rowsOfAges) {
            const auto entry = entries.find({species, code});
            int used = 0;
            if (entry != entries.end()) {
                used = RowsOf(*entry->second);
                places.push_back({column, age->row, used, UIBookShelfCommonCell::Entry::Make(*entry->second)});
            }
            for (; used < rows; ++used)
                places.push_back({.column = column, .row = age->row + used});
            ++age;
        }
    }
    return content;
}

// ---- Scenes and films

void UIBookShelfMovieClipCell::SetupData(const Entry& entry) {
    entry_ = entry;
    const bool hasIcon = entry->icon.type && entry->icon.code;
    label->text = entry->EnabledText;
    UIUtility::SetActive(dispIcon, hasIcon);
    UIUtility::SetActive(defaultDsipIcon, !hasIcon);
    if (hasIcon)
        dispIcon->Set(entry->icon);
    UIUtility::SetActive(filter, entry->IsLocked());
}
void UIBookShelfMovieClipCell::Choose() {
    if (!entry_->IsLocked())
        onChosen(entry_);
}

void UIBookShelfMovieWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
    std::vector<UIBookShelfMovieClipCell::Entry> entries;
    for (const auto& row : Tables().BookshelfMovieTable)
        entries.push_back(UIBookShelfCommonCell::Entry::Make(row));
    rows_.Show(*carouselTableView, movieCellTemplate, entries,
               [this](UIBookShelfMovieClipCell& cell, const UIBookShelfMovieClipCell::Entry& entry) {
                   cell.onChosen = {this, &UIBookShelfMovieWindow::Play};
                   cell.SetupData(entry);
               });
}
// The scene hides this page, but not the bookshelf around it.
void UIBookShelfMovieWindow::Play(const UIBookShelfMovieClipCell::Entry& entry) {
    if (BookshelfScenes::CanPlay(*entry))
        GetObject().FindAbove<UIBookShelfMainWindow>()->Start(BookshelfScenes::Play(entry));
}
