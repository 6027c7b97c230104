#include "UIFieldTargetInfo.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldTouch.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIIcon.h"
#include "world/objects/FieldObjectData.h"

using namespace Norwend::Zoz;

COMPONENT(UIFieldTargetInfo);

void UIFieldTargetInfo::OnWake() {
    targetWindow->SetActive(false);
    const auto field = FieldManager::GetInstance();
    if (!field)
        return;
    field->Touches->OnFocusedCharacterUpdate.Add(this, &UIFieldTargetInfo::OnFocusedCharacterUpdate);
    field->Touches->OnFocusedNorwendPost.Add(this, &UIFieldTargetInfo::OnFocusedNorwendPost);
    if (const auto target = field->Touches->FocusedCharacter())
        OnFocusedCharacterUpdate(target);
}

void UIFieldTargetInfo::OnFocusedCharacterUpdate(Ref<FieldObjectData> target) {
    if (!target)
        return Show("", 0, nullptr);
    const auto battle = target->battleData();
    Show(target->Name, battle ? battle->battlePower : 0, target->Icon());
}
void UIFieldTargetInfo::OnFocusedNorwendPost() {
    Show(TextOf("DIC_CMN_WARPPOST"), 0, nullptr);
}
void UIFieldTargetInfo::Show(const std::string& displayName, std::uint32_t displayBp,
                             Ptr<const NorwendData::IconData> displayIcon) {
    if (displayName.empty()) {
        if (hideWaitRemainingTime <= 0)
            hideWaitRemainingTime = hideWaitTime;
        return;
    }
    hideWaitRemainingTime = 0;
    targetWindow->SetActive(true);
    nameLabel->text = displayName;
    bpIconObject->SetActive(displayBp != 0);
    bpLabel->text = displayBp ? AmountText(displayBp) : "";
    targetIcon->GetObject().SetActive(static_cast<bool>(displayIcon));
    if (displayIcon)
        targetIcon->Set(*displayIcon);
    OnChangeActiveTargetInfo.Raise(hasTarget_ = true);
}
void UIFieldTargetInfo::OnFrame() {
    if (hideWaitRemainingTime <= 0 || (hideWaitRemainingTime -= Time::Delta()) > 0)
        return;
    targetWindow->SetActive(false);
    OnChangeActiveTargetInfo.Raise(hasTarget_ = false);
}
