#include "UIBonusDungeonDisableUI.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldScene.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIBonusDungeonDisableUI);

void UIBonusDungeonDisableUI::OnFirstFrame() {
    const auto field = Norwend::Zoz::FieldScene::GetInstance();
    if (!field || !field->HasLimitTime())
        return;
    for (std::size_t i = 0; i < disabledButtons.size(); ++i)
        UIUtility::EnableButton(disabledButtons.Get(i), false);
}
