#pragma once
#include <set>

#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"

class UIItemDataIcon;

// What a battle may leave behind, each thing once. Cards of one person and rarity are one thing.
class DropItems {
public:
    DropItems() = default;
    explicit DropItems(Ptr<const NorwendData::BattleTableData> battle);
    void Add(std::uint64_t itemCode);
    void ShowIn(const BoundList<UIItemDataIcon>& icons) const;  // as many as there is room for

private:
    void AddDrop(std::uint64_t code, std::set<std::uint64_t>& seen);
    std::vector<std::uint64_t> codes_;
};
