#include "ResultTexts.h"

#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

void TellRefusal(std::uint32_t result) {
    if (result)
        CommonDialogManager::Open_Ok(TextOfResult(result, {}, "DIC_ERROR_COMMUNICATION"));
}

}  // namespace Norwend::Models
