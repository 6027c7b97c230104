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
    const auto find = [&] {
        return std::find_if(marks.marks_.begin(), marks.marks_.end(),
                            [&](const Mark& one) { return one.owner == &mark; });
    };
    auto found = find();
    if (found == marks.marks_.end())
        found = marks.marks_.insert(found, {mark, rank, at, room, Time::Frame(), Time::Frame()});
    found->at = at;
    found->room = room;
    found->frame = Time::Frame();
    if (Time::Frame() - found->firstFrame < kNew) {  // it comes where there is room for it
        marks.Arrange();
        found = find();
        found->aside = found->asideMoveTo;
    }
    const float step = kSpeed * Time::Delta();
    found->aside = {Maths::MoveTowards(found->aside.x, found->asideMoveTo.x, step),
                    Maths::MoveTowards(found->aside.y, found->asideMoveTo.y, step)};
    return at + found->aside;
}

// The order need not be exact to the frame.
void HangingMarks::OnLateFrame() {
    constexpr int kEach = 4;
    std::erase_if(marks_, [](const Mark& one) { return !one.owner || one.frame < Time::Frame(); });
    if (!marks_.empty() && Time::Frame() % kEach == 0)
        Arrange();
}

// Of one rank, the lowest ones keep their places and the others stand above them.
void HangingMarks::Arrange() {
    constexpr double kPause = 0.25;  // the look at windows takes too long for each frame
    constexpr float kBeside = 1.3f, kDown = 6, kMost = 220, kInset = 6;
    if (const double now = Time::UnscaledNow(); now >= nextLook_) {
        nextLook_ = now + kPause;
        covered_ = FreeRoom::CoveredByWindows();
    }
    const Vector2 size = GetObject().Get<InterfaceRoot>().Size();
    std::stable_sort(marks_.begin(), marks_.end(),
                     [](const Mark& a, const Mark& b) { return a.rank != b.rank ? a.rank < b.rank : a.at.y < b.at.y; });
    std::vector<Rect> taken = covered_;
    for (Mark& one : marks_) {
        const Rect wanted{one.at.x + one.room.x, one.at.y + one.room.y, one.room.width, one.room.height};
        one.asideMoveTo = FreeRoom::WayToRoom(
            wanted, {.taken = taken,
                     .screen = {kInset - size.x / 2, kInset - size.y / 2, size.x - 2 * kInset, size.y - 2 * kInset},
                     .beside = kBeside,
                     .down = kDown,
                     .most = kMost,
                     .now = one.asideMoveTo});
        taken.push_back({wanted.x + one.asideMoveTo.x, wanted.y + one.asideMoveTo.y, wanted.width, wanted.height});
    }
}
