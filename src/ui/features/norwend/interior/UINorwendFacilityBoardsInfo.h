#pragma once
#include <functional>
#include <vector>

#include "UINorwendObjectPartsInfo.h"

class Label;
class UIModelView;

// Over the boards on the floor: at which level of the Norwend they go.
class UINorwendFacilityBoardsInfo : public UINorwendObjectPartsInfo {
public:
    using Squares = std::vector<Ref<SceneObject>>;
    void Set(std::uint32_t level, const Squares& squares, const UIModelView& view);
    // It hangs over the first one where it is seen whole and covers nothing, and stays there for as long as that is so.
    void FindSquare(const std::function<bool(const Rect& place)>& take);

private:
    Bound<Label> levelLabel{"levelLabel"};
    Squares squares_;
};
