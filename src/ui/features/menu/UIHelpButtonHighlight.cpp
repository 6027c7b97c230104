#include "UIHelpButtonHighlight.h"

#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "models/login/UserFlagModel.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIHelpButtonHighlight);

using namespace Norwend::Zoz;
using Norwend::Models::UserFlagModel;
static constexpr auto kCategory = Norwend::Models::UserFlagKey::CategoryClientSetting;

void UIHelpButtonHighlight::OnFirstFrame() {
    if (UserFlagModel::GetCategory(kCategory)->GetFlag(gameSettingFlagKey))
        return;
    highlightObject = highlightTemplate.Copy(GetObject());
    UIUtility::SetActive(highlightObject, true);
}
void UIHelpButtonHighlight::OnClick() {
    if (!highlightObject)
        return;
    UserFlagModel::UpdateBit(kCategory, gameSettingFlagKey.Get(), true);
    UIUtility::DeleteObject(highlightObject);
    highlightObject = nullptr;
}
