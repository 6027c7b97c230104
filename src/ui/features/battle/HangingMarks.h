#pragma once
#include <vector>

#include "engine/Component.h"

// What hangs over people and things of the world shares the screen: each mark stays on it, and gives way to the windows
// and to those marks that matter more.
class HangingMarks : public Component {
public:
    enum class Rank { Building, Gauge, Name, Words, Sign, Number };  // a small sign finds room sooner than words
    // Where the mark lies now that wants to hang at `at` and takes `room` around that; asked for in each frame.
    static Vector2 Place(const Component& mark, Rank rank, Vector2 at, const Rect& room);

private:
    struct Mark {
        Ref<const Component> owner;
        Rank rank;
        Vector2 at;
        Rect room;
        std::int64_t firstFrame, frame;  // that it was asked for
        std::uint64_t number;            // of all that there have been
        Vector2 aside{}, asideMoveTo{};
        Rect PlaceWith(Vector2 way) const;  // where it lies once it has gone that way aside
    };
    void OnLateFrame() override;
    static bool IsBefore(const Mark& a, const Mark& b);
    void Arrange();
    void FindRoom(Mark& one);  // for it alone
    void Move(Mark& one, const std::vector<Rect>& taken) const;
    void LookAtWindows();
    Rect Screen() const;
    Vector2 WayOntoScreen(const Mark& one) const;
    std::vector<Mark> marks_;
    std::vector<Rect> covered_;  // by windows
    double nextLook_ = 0;        // at these
    std::uint64_t last_ = 0;     // number of a mark
};
