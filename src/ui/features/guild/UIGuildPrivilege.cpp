/*
 * Shows what the privileges of one guild level are worth, as pairs of a name and a percentage.
 * Setup keeps the level, so that a tap can open the window with the table of all levels for the
 * same one.
 */
#include "UIGuildPrivilege.h"

#include "GuildPrivileges.h"
#include "UIGuildPrivilegeWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildPrivilege);

using namespace Norwend::Zoz;

void UIGuildPrivilege::Setup(std::uint32_t newLevel) {
    level = newLevel;
    const auto row = GuildPrivilegeTableHelper::Get(level);
    UIUtility::SetActive(emptyLabel, !row);
    // Without a row for the level the texts are emptied, so that those of an earlier level don't
    // stay. Both label lists share the index, but only the first one's size is checked, so they
    // need the same length.
    for (std::size_t i = 0; i < privilegeLabel.size() && i < std::size(kGuildPrivileges); ++i) {
        privilegeLabel[i].text = row ? TextOf(kGuildPrivileges[i].key) : "";
        percentLabel[i].text =
            row ? FormatText(TextOf("DIC_CMN_FORMAT_PERCENTAGE"), (*row).*kGuildPrivileges[i].percent) : "";
    }
}
void UIGuildPrivilege::OnClickDetailWindow() {
    WindowManager::CreateAndOpen<UIGuildPrivilegeWindow>(
        [level = level](UIGuildPrivilegeWindow& window) { window.Setup(level); });
}
