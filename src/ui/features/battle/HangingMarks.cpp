#include "HangingMarks.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "ui/windows/FreeRoom.h"

COMPONENT(HangingMarks);

Vector2 HangingMarks::Place(const Component& mark, Rank rank, Vector2 at, const Rect& room) {
    constexpr float kSpeed = 400;
    constexpr int kNew = 4;  // frames until its texts have their size
    auto* root = InterfaceRoot::Above(mark.GetObject());
    if (!root)
        return at;
    auto& marks = root->GetObject().Require<HangingMarks>();
    auto found =
        std::find_if(marks.marks_.begin(), marks.marks_.end(), [&](const Mark& one) { return one.owner == &mark; });
    if (found == marks.marks_.end())
        found = marks.marks_.insert(found, {mark, rank, at, room, Time::Frame(), Time::Frame(), ++marks.last_});
    found->at = at;
    found->room = room;
    found->frame = Time::Frame();
    // It comes where there is room for it, and whoever runs may take it below a button.
    const Rect place = found->PlaceWith(found->aside);
    const auto hides = [&](const Rect& one) { return FreeRoom::Overlap(one, place); };
    // A sign that changes sides doesn't go across what is being read.
    const auto isRead = [&](const Mark& one) {
        return rank == Rank::Sign && one.rank == Rank::Words && hides(one.PlaceWith(one.aside));
    };
    if (Time::Frame() - found->firstFrame < kNew || std::ranges::any_of(marks.covered_, hides) ||
        std::ranges::any_of(marks.marks_, isRead)) {
        marks.FindRoom(*found);
        found->aside = found->asideMoveTo;
    }
    const float step = kSpeed * Time::Delta();
    found->aside = {Maths::MoveTowards(found->aside.x, found->asideMoveTo.x, step),
                    Maths::MoveTowards(found->aside.y, found->asideMoveTo.y, step)};
    return at + found->aside + marks.WayOntoScreen(*found);
}

// The order need not be exact to the frame. Some marks ask after this.
void HangingMarks::OnLateFrame() {
    constexpr int kEach = 4;
    std::erase_if(marks_, [](const Mark& one) { return !one.owner || one.frame + 1 < Time::Frame(); });
    if (!marks_.empty() && Time::Frame() % kEach == 0)
        Arrange();
}

// Of one rank, the lowest ones keep their places and the others stand above them. Numbers are soon gone: those that are
// being read stay.
bool HangingMarks::IsBefore(const Mark& a, const Mark& b) {
    return a.rank != b.rank ? a.rank < b.rank : a.rank == Rank::Number ? a.number < b.number : a.at.y < b.at.y;
}
void HangingMarks::Arrange() {
    LookAtWindows();
    std::stable_sort(marks_.begin(), marks_.end(), &HangingMarks::IsBefore);
    std::vector<Rect> taken = covered_;
    for (Mark& one : marks_) {
        Move(one, taken);
        taken.push_back(one.PlaceWith(one.asideMoveTo));
    }
}
// Many may come at once, as when a blow hits everybody: the others stay where they are.
void HangingMarks::FindRoom(Mark& one) {
    LookAtWindows();
    std::vector<Rect> taken = covered_;
    for (const Mark& other : marks_)
        if (&other != &one && IsBefore(other, one))
            taken.push_back(other.PlaceWith(other.asideMoveTo));
    Move(one, taken);
}

void HangingMarks::LookAtWindows() {
    constexpr double kPause = 0.25;  // it takes too long for each frame
    if (const double now = Time::UnscaledNow(); now >= nextLook_) {
        nextLook_ = now + kPause;
        covered_ = FreeRoom::CoveredForTheWorld();
    }
}
Rect HangingMarks::Mark::PlaceWith(Vector2 way) const {
    return {at.x + room.x + way.x, at.y + room.y + way.y, room.width, room.height};
}
Rect HangingMarks::Screen() const {
    constexpr float kInset = 6;
    return FreeRoom::ScreenOf(GetObject(), kInset);
}
// Whoever runs to the edge is named in full on his way, too.
Vector2 HangingMarks::WayOntoScreen(const Mark& one) const {
    return FreeRoom::WayInside(one.PlaceWith(one.aside), Screen());
}
void HangingMarks::Move(Mark& one, const std::vector<Rect>& taken) const {
    constexpr float kBeside = 1.3f, kDown = 6, kMost = 220, kOfWidth = 0.6f;  // long words have far to go
    one.asideMoveTo = FreeRoom::WayToRoom(one.PlaceWith({}), {.taken = taken,
                                                              .screen = Screen(),
                                                              .beside = kBeside,
                                                              .down = kDown,
                                                              .most = std::max(kMost, one.room.width * kOfWidth),
                                                              .now = one.asideMoveTo});
}
