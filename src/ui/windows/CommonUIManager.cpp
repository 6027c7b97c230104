#include "CommonUIManager.h"

#include "DefaultTemplates.h"
#include "WaitUI.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(CommonUIManager);

WaitUI& CommonUIManager::waitUI() {
    if (!_waitUI) {
        _waitUI = waitUITemplate ? waitUITemplate.Copy(GetObject())
                                 : MakeBuiltIn<WaitUI>(GetObject(), "UI/Parts_Common/Window/WaitUI.prefab", false);
        _waitUI->GetObject().SetActive(false);
    }
    return *_waitUI;
}

void CommonUIManager::OnRemoved() {
    UIUtility::DeleteObject(_waitUI);
    RemoveInstance();
}
