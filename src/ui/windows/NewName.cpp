#include "NewName.h"

#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextAnalysis.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

bool IsNewNameAllowed(const std::string& name) {
    if (name.empty())
        CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_IS_EMPTY_DIALOG"),
                                                GameSettingsHelper::PlayerAvatarNameLengthMax()));
    else if (NgwordTableHelper::IsNameContainNGWord(name) || TextAnalysis::IsContainAnalysisCommandChars(name))
        CommonDialogManager::Open_Ok(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG"));
    else
        return true;
    return false;
}
