/*
 * Keeps the rows that a drama's speakers have said and lists them, the newest first. Add stores a
 * row, and Open hides the old entries and starts Fill, which makes or reuses entries across as
 * many frames as its time budget needs.
 */
#include "UIDramaHistory.h"

#include "core/FrameBudget.h"
#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/DramaData.h"
#include "masterdata/DramaTarget.h"
#include "models/chat/ChatLogModel.h"
#include "models/story/DramaDataExtensions.h"

using Norwend::Zoz::DramaDataExtensions;
using NorwendData::DramaTarget;

COMPONENT(UIDramaHistoryItem);
COMPONENT(UIDramaHistory);

void UIDramaHistoryItem::Set(const NorwendData::DramaData& row) {
    nameLabel->text = DramaDataExtensions::SpeakerName(row.dramaCharacterCode);
    textLabel->text = DramaDataExtensions::Text(row);
}

void UIDramaHistory::Add(const NorwendData::DramaData& row) {
    Norwend::Models::ChatLogModel::Get().AddDramaLog(row);
    // Narration and other targets reach the chat's log, but not this list.
    if (row.target == DramaTarget::LeftChara || row.target == DramaTarget::RightChara ||
        row.target == DramaTarget::BothChara)
        rows_.emplace_back(&row);
}

void UIDramaHistory::OnWake() {
    scrollView->onDragStarted.Add(this, &UIDramaHistory::OnDragStarted);
}
void UIDramaHistory::OnDragStarted() {
    PlaySE(Sound::SEID::Swipe);
}

void UIDramaHistory::Open() {
    WindowBase::Open();
    for (const auto& item : items_)
        item->GetObject().SetActive(false);
    // Two fillings at once would write to the same entries.
    filling_.Stop();
    filling_ = Start(Fill());
}

Routine UIDramaHistory::Fill() {
    const int milliseconds = static_cast<int>(listCreateBreakTime * 1000);
    FrameBudget budget(milliseconds);
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        if (i == items_.size())
            items_.emplace_back(itemTemplate.Copy(*table));
        items_[i]->GetObject().SetActive(true);
        // Counts from the end: of three rows, entry 0 gets rows_[2] and entry 2 gets rows_[0].
        items_[i]->Set(*rows_[rows_.size() - 1 - i]);
        if (!budget.IsSpent())
            continue;
        co_await NextFrame();
        budget = FrameBudget(milliseconds);
    }
    scrollView->ResetPosition();
}
