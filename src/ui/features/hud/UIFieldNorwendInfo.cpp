#include "UIFieldNorwendInfo.h"

#include "characters/parts/CharacterMaterialColorController.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "masterdata/TextOf.h"
#include "world/objects/NorwendFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIFieldNorwendInfo);

void UIFieldNorwendInfo::SetTarget(NorwendFieldData& norwend) {
    Attach(norwend);
    const auto owner = norwend.TrackingTarget;
    nameLabel->text = owner ? FormatText(TextOf("DIC_FIELD_NORWENDINFO_NAME_FORMAT"), owner->BaseInfo().name) : "";
    isOfSelf_ = owner && FieldManager::IsSelfObjectID(owner->ObjectID);
    nameLabel->color = isOfSelf_ ? selfLabelColor : anotherLabelColor;
}
void UIFieldNorwendInfo::OnFrame() {
    const auto* norwend = Target();
    const bool isDrawn = !norwend || !norwend->ColorCtrl || norwend->ColorCtrl->TargetAlpha() > 0;
    Hang(isDrawn && Config::GetGameConfig().ShowNorwendNamePlate.value() ? visibleDistance.Get() : 0);
}
