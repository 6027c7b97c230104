#pragma once
#include "engine/Routine.h"
#include "models/story/BookshelfModel.h"

// What entries of the bookshelf play, for whoever waits until it is over.
struct BookshelfScenes {
    using Entry = Norwend::Models::AdvancedBookshelfData;
    static bool HasAnything(const Entry& entry);
    static bool CanPlay(const Entry& entry);  // now; else the player is told why not
    static Routine Play(Shared<Entry> entry);
};
