#include "ResultTexts.h"

#include "core/NetworkManager.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

bool TellRefusal(std::uint32_t result) {
    const bool isRefused = Zoz::NetworkManager::IsError(result);
    if (isRefused)
        CommonDialogManager::Open_Ok(TextOfResult(result, {}, "DIC_ERROR_COMMUNICATION"));
    return isRefused;
}

}  // namespace Norwend::Models
