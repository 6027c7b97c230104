/*
 * Shows what a tap on a team place would do, with at most one message lit at a time.
 */
#include "TeamPlaceMark.h"

#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(TeamPlaceMark);

void TeamPlaceMark::Show(Status status) {
    // Message i belongs to status i + 1: Join is 1 and lights message 0. Normal (0) and Disabled
    // (6) match none of the five.
    for (std::size_t i = 0; i < messages.size(); ++i)
        UIUtility::SetActive(messages.Get(i), i + 1 == static_cast<std::size_t>(status));
    UIUtility::SetActive(disabledMask, status == Status::Disabled);
}
