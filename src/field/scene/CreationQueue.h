#pragma once
#include <deque>

#include "engine/Routine.h"

namespace Norwend::Zoz {

// Objects that are still to be made, each by a routine of its own. All of them go on a little each frame, as long as it
// has time for them.
class CreationQueue {
public:
    bool Contains(std::uint32_t objectId) const;
    void Add(std::uint32_t objectId, Routine routine);
    void Remove(std::uint32_t objectId);
    void Clear();
    // ---- By the routines
    void OnMade() { hasMade_ = true; }  // all others wait a moment
    bool TakeTurn();                    // before something heavy, which comes one at a time: whether it may

    void Step();  // once a frame

private:
    struct Entry {
        std::uint32_t objectId;
        HeldRoutine routine;
    };
    std::deque<Entry> waiting_;
    float pause_ = 0, untilTurn_ = 0;
    bool hasMade_ = false;
};

}  // namespace Norwend::Zoz
