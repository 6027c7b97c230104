/*
 * Turns the display values of a skill into the shape, colour, offset and turn of a drawn sector.
 * The values come from the skill or from one of its actions, and are then scaled with the owner's
 * model if the skill asks for it.
 */
#include "SkillArea.h"

#include <algorithm>
#include <optional>

#include "battle/party/CircularSectorMeshRenderer.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "protocol/enum_select_target_type.h"
#include "world/objects/BattleObjectData.h"

using Target = Norwend::Network::mission_protocol::enum_select_target_type;

static Color ColorOf(const NorwendData::SkillData& skill) {
    const Color own{skill.overrideDisplayTargetColorR, skill.overrideDisplayTargetColorG,
                    skill.overrideDisplayTargetColorB, 0.5f};
    // Black cannot be chosen this way: with all three channels at 0 the kind of target decides the
    // colour.
    if (own.r || own.g || own.b)
        return own;
    switch (skill.selectTargetType) {
        case Target::self:
        case Target::ally:
        case Target::ally_without_self:
            return {0, 1, 0.5f, 0.5f};
        case Target::enemy:
        case Target::construct:
        case Target::enemy_and_construct:
            return {1, 0.5f, 0, 0.5f};
        default:
            return {0.5f, 0, 1, 0.5f};
    }
}

void ShapeSkillArea(CircularSectorMeshRenderer& area, const BattleObjectData& owner,
                    const NorwendData::SkillData& skill, float& range) {
    struct Reach {
        float offsetX = 0, offsetZ = 0, degree = 0, turn = 0, nearRange = 0;
        std::optional<float> range{};
        std::uint32_t collision = 0;
        float boxWidth = 0;
    } reach;
    // 0 means the skill's own values, and n means action n counted from 1. A number past the last
    // action leaves the defaults of Reach, and so the caller's range.
    if (!skill.displayTargetArcType) {
        reach = {
            skill.displayArcPointOffsetX, skill.displayArcPointOffsetZ, skill.displayArc,    skill.displayArcOffset,
            skill.displayArcRangeNear,    skill.displayArcRange,        skill.collisionType, skill.boxWidth};
    } else if (skill.displayTargetArcType <= skill.skillActions.size()) {
        if (const auto action = skill.skillActions[skill.displayTargetArcType - 1].skillActionData)
            reach = {action->arcPointOffsetX, action->arcPointOffsetZ, action->arc,           action->arcOffset,
                     action->arcRangeNear,    action->arcRange,        action->collisionType, action->boxWidth};
    }
    // The caller gets the bare range back, without scale or body radius.
    range = reach.range.value_or(range);
    const float scale = skill.modelScaleOn ? owner.SvModelScale : 1;
    using Shape = CircularSectorMeshRenderer::Shape;
    // With scale 2, range 3 and a base body radius of 0.5 the outer edge lies at 7. Collision
    // types above 2 are drawn as type 2.
    area.shape = {static_cast<decltype(Shape::type)>(std::min(reach.collision, 2u)), reach.degree,
                  reach.nearRange * scale, scale * (range + owner.BaseBodyRadius), reach.boxWidth * scale};
    area.color = ColorOf(skill);
    area.targetOffset = {reach.offsetX, 0.05f, reach.offsetZ};
    area.GetObject().SetLocalAngles({0, reach.turn, 0});
}
