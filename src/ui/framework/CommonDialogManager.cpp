/*
 * Defines the three calls of the common dialog, each of which passes its own name to NOT_BUILT.
 */
#include "CommonDialogManager.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

// The parameters have no names because the body reads none of them; their default values stand in
// the header.
void CommonDialogManager::Open_Ok(const std::string&, const ResultAction&, bool, bool) {
    NOT_BUILT("CommonDialogManager::Open_Ok");
}

void CommonDialogManager::Open_OkCancel(const std::string&, const ResultAction&, const ResultAction&, bool,
                                        std::optional<int>, std::optional<int>, bool) {
    NOT_BUILT("CommonDialogManager::Open_OkCancel");
}

void CommonDialogManager::Open_TwoEditedText(const std::string&, const std::string&, const std::string&,
                                             const ResultAction&, const ResultAction&, bool, std::optional<int>,
                                             std::optional<int>, bool) {
    NOT_BUILT("CommonDialogManager::Open_TwoEditedText");
}

COMPONENT(CommonDialogManager);
