/*
 * Lists the guild missions that can be displayed and tells for each whether it is still to come,
 * running or over. The list's Setup fetches them and gives the table one pointer a row, from which
 * a cell is filled when it is drawn. The cell keeps its mission so that a tap can open the info
 * window for it.
 */
#include "UIGuildMissionSelect.h"

#include "UIGuildMissionInfoWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"

COMPONENT(UIGuildMissionSelectCell);
COMPONENT(UIGuildMissionSelect);

using namespace Norwend::Zoz;

void UIGuildMissionSelectCell::SetUp(const Mission& mission) {
    missionData = &mission;
    // Read once, so that both comparisons use the same moment. The limits themselves count as
    // running: a mission from 10:00 to 12:00 is neither before at exactly 10:00 nor after at
    // exactly 12:00.
    const DateTime now = TableTimeNow();
    const bool isBefore = now<mission.startTime, isAfter = now> mission.endTime;
    missionSessionLabel->text = TextOf(isBefore  ? "DIC_GUILD_MISSION_SELECT_BEFORE_EVENT"
                                       : isAfter ? "DIC_GUILD_MISSION_SELECT_AFTER_EVENT"
                                                 : "DIC_GUILD_MISSION_SELECT_DESSION");
    missionSessionLabel->color = isBefore ? beforeEventColor : isAfter ? afterEventColor : dessionColor;
    missionNameLabel->text = mission.name.Str();
    missionDateLabel->text = GuildMissionSeasonTableExtensions::ScheduleDateString(mission);
    missionDetaiLabel->text = mission.description.Str();
}
void UIGuildMissionSelectCell::OnClickInfo() {
    UIGuildMissionInfoWindow::Show(*missionData);
}

void UIGuildMissionSelect::Setup() {
    Norwend::Models::GuildModel::Get().SetRewardDetailBadgeInfoList();
    const auto missions = GuildMissionSeasonTableHelper::GetDisplayableMissions();
    EmptyListLabelObj->SetActive(missions.empty());
    // The rows are pointers and not copies, so the missions must outlast the list.
    rows_.Show(*uiTable, baseMissonSelectCell, {missions.begin(), missions.end()},
               [](UIGuildMissionSelectCell& cell, const Ptr<const Mission>& mission) { cell.SetUp(*mission); });
}
