#pragma once
#include "masterdata/Forward.h"

class BattleObjectData;
class CircularSectorMeshRenderer;

namespace NorwendData {
struct SkillData;
}

// Gives the drawn ground the shape and colour of what a skill of `owner` reaches. The reach is the skill's own, or that
// of one of its actions; `range` stays as it is where neither is there.
void ShapeSkillArea(CircularSectorMeshRenderer& area, const BattleObjectData& owner,
                    const NorwendData::SkillData& skill, float& range);
