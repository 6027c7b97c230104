#pragma once
#include <cstdint>

#include "engine/Callback.h"

namespace Norwend::Zoz {

// Dialogs that several screens share.
struct CommonDialogTemplate {
    // For an answer of a server that is an error, which always ends the connection: `finishAction` takes the place of
    // the way back to the title. Does nothing for a success.
    static void OpenSvResultErrorDialog(std::uint32_t result, const Callback<std::uint32_t>& finishAction = {});
    // Asks whether everything that was downloaded should go. The player then begins anew at the title.
    static void OpenCacheClearDialog(bool fromTitleScene);
    static std::string TextKey(std::uint32_t result);
};

}  // namespace Norwend::Zoz
