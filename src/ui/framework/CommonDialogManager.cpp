#include "CommonDialogManager.h"

#include "engine/NotBuilt.h"

void CommonDialogManager::Open_Ok(const std::string&, const Callback<>&, bool, bool) {
    NOT_BUILT("CommonDialogManager::Open_Ok");
}
