#pragma once
#include <vector>

#include "models/Model.h"
#include "models/OrderedMap.h"

namespace Norwend::Models {

// The rare ones among the items of won battles, until the player looks at them: on another day, if he likes.
// What opens windows stands in ui/features/dungeon/DungeonModelWindows.cpp.
class GetRareItemInformationModel : public Model<GetRareItemInformationModel> {
public:
    GetRareItemInformationModel();

    void AddItem(std::uint64_t code, std::uint32_t count);
    bool IsGotRareItem() const { return !getItemList.empty(); }
    void CallGetRareItemWindow();

    OrderedMap<std::uint64_t, std::uint32_t> getItemList;  // counts by code

private:
    void Store() const;

    std::vector<std::uint64_t> positiveList_, negativeList_;  // told always, or never
    std::uint32_t checkRarity_;                               // else from this one on
};

}  // namespace Norwend::Models
