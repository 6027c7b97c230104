#pragma once
#include <cstdint>

#include "engine/Callback.h"

namespace Norwend::Zoz {

// Dialogs that several screens share.
struct CommonDialogTemplate {
    // Ends the connection, whichever button is pressed, and leads to the title or to `finishAction`: for servers that
    // don't let the player in. Any other refusal is a Models::TellRefusal. Does nothing for a success.
    static void OpenSvResultErrorDialog(std::uint32_t result, const Callback<std::uint32_t>& finishAction = {});
    // Asks whether everything that was downloaded should go. The player then begins anew at the title.
    static void OpenCacheClearDialog(bool fromTitleScene);
    static std::string TextKey(std::uint32_t result);
    // Where no browser is there the player may copy the address, as soon as no other dialog is open.
    static void TellOfUnopenedPage();
};

}  // namespace Norwend::Zoz
