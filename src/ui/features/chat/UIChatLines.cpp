/*
 * Keeps a tab's lines, oldest first, and gives rows to one unbroken run of them, from first_ up to
 * but not including end_. Show, Add, Remove and KeepLatest change the list and keep that run
 * whole; OnFrame lengthens it with Grow and cuts its old end with Shrink. Place works out where
 * the rows lie, y falling towards the newest, and followsNewest_ decides whether Arrange takes the
 * view to the foot.
 */
#include "UIChatLines.h"

#include <algorithm>

#include "core/FrameBudget.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "models/chat/ChatLogModel.h"
#include "protocol/enum_chattype.h"
#include "ui/features/chat/UIChatWindow.h"

COMPONENT(UIChatLines);

ScrollView& UIChatLines::View() const {
    return *GetObject().FindAbove<ScrollView>();
}

// ---- Which lines there are

void UIChatLines::Show(const std::vector<Info>& lines, const ChatLook& look) {
    for (Line& line : lines_)
        Forget(line);
    lines_.clear();
    for (const Info& info : lines)
        lines_.push_back({info});
    // An empty run behind the last line, so that Grow starts with the newest and works upwards.
    first_ = end_ = lines_.size();
    look_ = look;
    followsNewest_ = true;
    while (Grow()) {  // what the player sees at once
    }
    Reposition();
}

void UIChatLines::Add(const Info& info) {
    followsNewest_ = followsNewest_ || UIChatWindow::IsSelf(*info);
    const auto before =
        std::find_if(lines_.rbegin(), lines_.rend(), [&](const Line& line) { return line.info->Date <= info->Date; });
    const auto index = static_cast<std::size_t>(before.base() - lines_.begin());
    if (index < lines_.size() && index <= first_) {
        ++first_;
        ++end_;
    } else {
        // A new line inside the run has no row and would leave a hole, so the rows from there on
        // are given up and Grow makes them anew. With rows for 5 to 9 and a line put in at 8, end_
        // falls to 8.
        while (end_ > index)
            Forget(lines_[--end_]);
    }
    lines_.insert(before.base(), {info});
}

void UIChatLines::Forget(Line& line) {
    line.isPlaced = false;
    if (auto* row = std::exchange(line.row, nullptr).Get()) {
        row->SetActive(false);
        row->Destroy();
        repositionNow = true;
    }
}
void UIChatLines::Remove(const Info& info) {
    const auto found = std::find_if(lines_.begin(), lines_.end(), [&](const Line& line) { return line.info == info; });
    if (found == lines_.end())
        return;
    const auto index = static_cast<std::size_t>(found - lines_.begin());
    Forget(*found);
    // KeepLatest passes a reference into lines_ itself, so info must not be read after this.
    lines_.erase(found);
    first_ -= index < first_;
    end_ -= index < end_;
}
void UIChatLines::KeepLatest(std::size_t limit) {
    while (lines_.size() > limit)
        Remove(lines_.front().info);
}

// ---- Their rows

void UIChatLines::AddRow(Line& line) {
    UIChatLine& row = line.info->ChatType == Norwend::Network::mission_protocol::enum_chattype::norwendbattle
                          ? static_cast<UIChatLine&>(norwendBattleChatMessageTemplate.Copy(GetObject()))
                          : baseChatMessageTemplate.Copy(GetObject());
    row.Setup(line.info, UIChatWindow::IsSelf(*line.info), look_);
    line.row = row.GetObject();
}

Rect UIChatLines::Seen() const {
    Rect seen = View().GetPanel().ClipRegion();
    seen.y = followsNewest_ ? bottom_ : seen.y - GetObject().LocalPosition().y;
    return seen;
}

// Gives one more line its row. False when none lacks one: above what is seen there is another page.
bool UIChatLines::Grow() {
    const Rect seen = Seen();
    if (end_ < lines_.size())
        AddRow(lines_[end_++]);
    else if (first_ > 0 && (first_ == end_ || lines_[first_].top < seen.y + 2 * seen.height))
        AddRow(lines_[--first_]);
    else
        return false;
    Place();
    return repositionNow = true;
}
// Old rows go once the player has left them behind.
void UIChatLines::Shrink() {
    constexpr float kPages = 4;
    // Grow stops two pages above the foot. If this limit were the same, one row would be dropped
    // and built over and over.
    while (followsNewest_ && first_ + 1 < end_ && lines_[first_].top - bottom_ > kPages * Seen().height)
        Forget(lines_[first_++]);
}
void UIChatLines::OnFrame() {
    constexpr int kMilliseconds = 3;
    // While rows or a layout are still due, bottom_ may have moved before the view has; asked
    // then, IsAtNewest could say no and the view would stop following.
    if (end_ == lines_.size() && !repositionNow)
        followsNewest_ = IsAtNewest();
    FrameBudget budget(kMilliseconds);
    while (!budget.IsSpent() && Grow())
        Shrink();
}
bool UIChatLines::IsAtNewest() const {
    if (first_ == end_)
        return true;
    constexpr float kNear = 20;
    const float whole = lines_[first_].top - bottom_;
    // Not taken from Seen, which gives bottom_ while the view follows, so that the answer would
    // stay yes.
    const float seen = View().GetPanel().ClipRegion().y - GetObject().LocalPosition().y;
    // At 0.98 and with rows 3000 high, the foot may lie 60 below the view; under 1000 the 20 takes
    // over.
    return bottom_ >= seen - std::max(whole * (1 - holdChatScrollValue), kNear);
}

// Those that stay keep their places, so that nothing moves under the player's eyes.
void UIChatLines::Place() {
    const auto begin = lines_.begin() + static_cast<std::ptrdiff_t>(first_),
               end = lines_.begin() + static_cast<std::ptrdiff_t>(end_);
    // The first placed row is the anchor: older ones stack up from its top, the newer ones down.
    // If its top is 100 and the row above takes 50 with its padding, that one gets 150.
    const auto stays = std::find_if(begin, end, [](const Line& line) { return line.isPlaced; });
    const auto known = stays == end ? begin : stays;
    const auto heightOf = [this](const Line& line) {
        return line.row->Get<Widget>().LocalRect().height + 2 * padding->y;
    };
    float top = stays == end ? 0 : stays->top;
    for (auto line = known; line != begin;) {
        --line;
        line->top = top += heightOf(*line);
    }
    bottom_ = stays == end ? 0 : stays->top;
    for (auto line = known; line != end; ++line) {
        line->top = bottom_;
        bottom_ -= heightOf(*line);
    }
    for (auto line = begin; line != end; ++line) {
        const Rect rect = line->row->Get<Widget>().LocalRect();
        line->row->SetLocalPosition({padding->x - rect.x, line->top - padding->y - rect.height - rect.y});
        line->isPlaced = true;
    }
}

void UIChatLines::Arrange(const std::vector<SceneObject*>& children) {
    for (auto* row : children)
        row->Get<Box>().RefreshCell(CellWidth());
    Place();
    if (followsNewest_)
        View().ResetPosition();
    else
        View().UpdateScrollBars();
}
