#pragma once
#include "core/NorwendBehaviour.h"

class Grid;
class NorwendBattleConditionInfo;
class Sprite;

// What helps and hinders somebody in the battle between Norwends, as a row of icons.
class UINorwendBattleBuffIcons : public NorwendBehaviour {
public:
    void Show(const NorwendBattleConditionInfo& info);
    void Clear() { ShowFirst(0); }
    bool IsEmpty() const;

private:
    void ShowFirst(std::size_t count);

    Template<Sprite> buffIconTemplate{"buffIconTemplate"};
    Bound<Grid> buffIconTable{"buffIconTable"};
    std::vector<Ref<Sprite>> icons_;
};
