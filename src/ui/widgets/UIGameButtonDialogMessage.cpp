/*
 * Looks up the text for its key when the button is used, and opens it in an OK dialog.
 */
#include "UIGameButtonDialogMessage.h"

#include "engine/ComponentType.h"
#include "masterdata/StringTableHelper.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGameButtonDialogMessage);

using Norwend::Zoz::StringTableHelper;

void UIGameButtonDialogMessage::OnGameButtonDialogMessage() {
    CommonDialogManager::Open_Ok(StringTableHelper::Get(key));
}
