/*
 * Gives each account its own keys by adding the display id, and counts the changes of id so that
 * settings know when to read again.
 */
#include "NorwendPlayerPrefs.h"

namespace Norwend::Zoz {

void NorwendPlayerPrefs::SetDisplayId(const std::string& displayId) {
    // The same id again must not raise the number, or all account settings would be read anew.
    if (displayId == displayId_)
        return;
    displayId_ = displayId;
    ++account_;
}

std::string NorwendPlayerPrefs::ChangeAsSaveString(std::string_view key) {
    std::string result(key);
    if (!displayId_.empty())
        result += "_GameMainObject+WorldConnectionInfo_" + displayId_;  // the same for every world
    return result;
}

}  // namespace Norwend::Zoz
