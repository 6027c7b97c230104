#pragma once
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

// The face that a player shows, with its level; nothing for one that no table knows. Whoever may be the player himself
// is named by his account: he alone looks as he has chosen.
inline void ShowLeader(UIItemDataIcon& icon, Ptr<const NorwendData::CharacterData> leader, std::uint32_t level,
                       std::uint32_t accountId = 0) {
    MarkedPortrait::Mark(icon, accountId);
    UIUtility::SetActive(icon, leader != nullptr);
    if (leader)
        icon.SetupWithLevel(*leader, static_cast<int>(level));
}
