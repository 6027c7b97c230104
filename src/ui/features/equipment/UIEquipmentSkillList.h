#pragma once
#include "masterdata/Forward.h"
#include "ui/features/skill/UISkillInfoCell.h"

class Table;

// The skills that a piece of equipment lends. A tap tells more of one.
class UIEquipmentSkillList : public NorwendBehaviour {
public:
    void SetUp(const NorwendData::ItemData& item);

private:
    void Add(const SkillContainer& skill);

    Bound<Label> noSkill{"noSkill"};
    Bound<Table> skillGrid{"skillGrid"};
    Template<UISkillInfoCell> skillInfoCellPrefab{"skillInfoCellPrefab"};
    std::vector<Ref<SceneObject>> skillCells_;
};
