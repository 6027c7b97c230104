#include "PageInfo.h"

#include <algorithm>

#include "ChangePageBtn.h"

void Norwend::PageInfo::Update(int size, int page, int itemsPerPage) {
    Size = size;
    MaxPage = std::max(0, size - 1) / itemsPerPage;
    NextPage = std::clamp(page, 0, MaxPage);
    DispStart = NextPage * itemsPerPage;
    DispEnd = std::min(size, DispStart + itemsPerPage);
}

void Norwend::PageInfo::UpdatePageBtn(OrNull<ChangePageBtn> buttons) const {
    if (!buttons)
        return;
    buttons->SetMaxPage(static_cast<unsigned>(MaxPage));
    buttons->SetPage(static_cast<unsigned>(NextPage));
}
