/*
 * Draws one checkpoint of a board together with the line to the one before it. Setup takes the
 * whole state at once, while the smaller setters change the skill, the open state or the marker
 * later. Which of the two looks is used follows from the checkpoint type, so data_ has to be set
 * before anything asks for it.
 */
#include "UIAnimaEnhanceCheckPoint.h"

#include <cmath>

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/CheckPointType.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(RelationLine);
COMPONENT(UIAnimaEnhanceCheckPoint);

// ---- The line

void RelationLine::Setup(const SceneObject& target, bool isOpen) {
    // Points from the target to the line's own checkpoint. With the checkpoint at (0, 100) and the
    // target at (0, 0) this is (0, 100): the angle is 90 + 90 = 180 degrees and the line is 100
    // long.
    const Vector3 way = GetObject().GetParent()->LocalPosition() - target.LocalPosition();
    const float degrees = std::atan2(way.y, way.x) / Maths::kDegreesToRadians + 90;
    GetObject().SetLocalRotation(Quaternion::AngleAxis(degrees, Vector3::Forward()));
    lineSprite->SetSize(lineSprite->Width(), static_cast<int>(way.Length()));
    SetOpenState(isOpen);
}
void RelationLine::SetOpenState(bool isOpen) {
    UIUtility::SetSprite(lineSprite, isOpen ? "Line_on" : "Line_off", true);
}

// ---- The checkpoint

bool UIAnimaEnhanceCheckPoint::IsLarge() const {
    // Counts as small while there is no data yet.
    return data_ && data_->checkpointType == NorwendData::CheckPointType::Large;
}

void UIAnimaEnhanceCheckPoint::Setup(const Data& checkPointData, std::optional<std::uint32_t> skill, bool isNext,
                                     const SceneObject& before) {
    // Keeps a pointer to the row, which must outlive this checkpoint. IsLarge and Shown below
    // already depend on it.
    data_ = &checkPointData;
    UIUtility::SetActive(small.root, !IsLarge());
    UIUtility::SetActive(large.root, IsLarge());
    // The touch area follows the closed sprite of the look in use, even if the checkpoint is open.
    boxCollider->size =
        Vector2{static_cast<float>(Shown().closed->Width()), static_cast<float>(Shown().closed->Height())};
    if (skill)
        SetSkillData(*skill);
    relationLine->Setup(before, skill.has_value());
    // Shows a state that already holds, so no opening animation is played.
    SetOpenState(skill.has_value(), false);
    SetNextEffect(isNext);
}
void UIAnimaEnhanceCheckPoint::SetSkillData(std::uint32_t skillCode) {
    // A small checkpoint ignores the skill, as the icon belongs to the large look.
    if (IsLarge())
        skillIcon->Set(OrEmpty(Norwend::Zoz::PassiveSkillTableHelper::GetPassiveSkillData(skillCode)).icon);
}
void UIAnimaEnhanceCheckPoint::SetOpenState(bool isOpen, bool playAnimation) {
    isOpened_ = isOpen;
    UIUtility::SetActive(Shown().opened, isOpen);
    relationLine->SetOpenState(isOpen);
    // Looked up only when an opening is to be animated. A look without an Animation simply
    // switches.
    auto* animation = isOpen && playAnimation ? Shown().opened->GetObject().Find<Animation>() : nullptr;
    if (animation)
        animation->Play();
}
void UIAnimaEnhanceCheckPoint::SetNextEffect(bool isNext) {
    UIUtility::SetActive(small.marker, isNext);
    UIUtility::SetActive(large.marker, isNext);
}
