#pragma once
#include "models/OrderedMap.h"
#include "ui/windows/PlainWindow.h"

// Items with their counts, under a title.
class UIInstanceDungeonResultWindow : public PlainWindow {
public:
    void Setup(const OrderedMap<std::uint64_t, std::uint32_t>& getItemLists, const std::string& titleName);
};
