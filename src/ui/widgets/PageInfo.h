#pragma once
#include "engine/OrNull.h"

class ChangePageBtn;

namespace Norwend {

// Which part of a list its page shows.
struct PageInfo {
    int MaxPage = 0, NextPage = 0;   // the last one and the one to show, from 0
    int DispStart = 0, DispEnd = 0;  // its first item, and the one after its last
    int Size = 0;                    // of the list

    void Update(int size, int page, int itemsPerPage);  // a page that there isn't becomes the nearest
    void UpdatePageBtn(OrNull<ChangePageBtn> buttons) const;
};

}  // namespace Norwend
