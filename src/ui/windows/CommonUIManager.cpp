#include "CommonUIManager.h"

#include "WaitUI.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(CommonUIManager);

WaitUI& CommonUIManager::waitUI() {
    if (!_waitUI) {
        _waitUI = waitUITemplate.Copy(GetObject());
        _waitUI->GetObject().SetActive(false);
    }
    return *_waitUI;
}

void CommonUIManager::OnRemoved() {
    UIUtility::DeleteObject(_waitUI);
    RemoveInstance();
}
