/*
 * Takes a typed team name, checks it for forbidden words and hands it to the close action before
 * closing.
 */
#include "UIColosseumInputNameMenu.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIColosseumInputNameMenu);

void UIColosseumInputNameMenu::SetTeamName(const std::string& teamName) {
    inputName->defaultText = teamName;
    inputName->SetValue(teamName, false);
}

void UIColosseumInputNameMenu::OnClickDecision() {
    const std::string name = inputName->Value();
    // A refused name leaves the window open and the action unused, so the player can try another.
    if (NgwordTableHelper::IsNameContainNGWord(name))
        return CommonDialogManager::Open_Ok(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG"));
    CallOnce(onCloseAction_, name);
    Close();
}
