#include "UICardRefineResult.h"

#include "UICardListCell.h"
#include "UICardParameters.h"
#include "engine/ComponentType.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICardRefineResult);

void UICardRefineResult::Create(const Card& srcInfo, const Card& destInfo) {
    WindowManager::CreateAndOpen<UICardRefineResult>(
        [srcInfo, destInfo](UICardRefineResult& window) { window.Setup(srcInfo, destInfo); });
}

void UICardRefineResult::Setup(const Card& srcInfo, const Card& destInfo) {
    cellBaseCard->SetUp(destInfo.Clone());
    before->Show(srcInfo);
    after->Show(destInfo, srcInfo);
}
