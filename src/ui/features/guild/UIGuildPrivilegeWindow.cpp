/*
 * Draws the table of guild privileges with one cell for each row and marks the one for the given
 * level.
 */
#include "UIGuildPrivilegeWindow.h"

#include "GuildPrivileges.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/GuildPrivilegeData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"

COMPONENT(UIGuildPrivilegeParamCell);
COMPONENT(UIGuildPrivilegeWindow);

using namespace Norwend::Zoz;

void UIGuildPrivilegeWindow::Setup(std::uint32_t level) {
    // The text keys count from 1, so label 0 takes DIC_GUILD_PRVILEGE_TYPE_1.
    for (std::size_t i = 0; i < typeCellLabelList.size(); ++i)
        typeCellLabelList[i].text = TextOf("DIC_GUILD_PRVILEGE_TYPE_" + std::to_string(i + 1));
    const auto draw = [=](UIGuildPrivilegeParamCell& cell, const auto& row) {
        cell.LevelLabel->text = "Lv" + std::to_string(row.lowerLevelLimit);
        // The percent of an entry is a pointer to a member, so column i reads from the row the
        // field that entry i names. A new privilege needs an entry there and a label here.
        for (std::size_t i = 0; i < cell.ParamLabel.size() && i < std::size(kGuildPrivileges); ++i)
            cell.ParamLabel[i].text = std::to_string(row.*kGuildPrivileges[i].percent) + "%";
        // The mark needs an exact match of the level with the row's lower limit.
        cell.WindowSprite->color = level == row.lowerLevelLimit ? cell.SelectWindowColor : cell.NormalWindowColor;
    };
    paramCellList.Show(mainTable, baseParamCell, GuildPrivilegeTableHelper::GuildPrivilegeTable(), draw);
}
