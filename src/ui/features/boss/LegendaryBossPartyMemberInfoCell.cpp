/*
 * Fills one place of the boss party, either with a member or as an empty seat. SetUpCell shows the
 * person and his buttons, then passes on to ShowGuild and ShowFormation, whose verdict on the team
 * it returns. Cells are filled again and again, so each path sets both states of what it shows or
 * hides.
 */
#include "LegendaryBossPartyMemberInfoCell.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Guilds.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/RegulationUtility.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(LegendaryBossPartyMemberInfoCell);

using namespace Norwend::Zoz;
using namespace Norwend::Models;

void LegendaryBossPartyMemberInfoCell::SetUpEmptyCell(bool isFree) {
    // A place that can't be taken disappears altogether, and a free one shows its empty picture.
    GetObject().SetActive(isFree);
    characterCellObj->SetActive(false);
    characterEmptyObj->SetActive(true);
}
bool LegendaryBossPartyMemberInfoCell::SetUpCell(const Info& teamInfo, std::uint64_t regulationCode) {
    const bool isReady = teamInfo.IsReady(), isLeader = teamInfo.IsPartyLeader, isSelf = teamInfo.IsSelf;
    GetObject().SetActive(true);
    characterCellObj->SetActive(true);
    characterEmptyObj->SetActive(false);
    isLeaderSprObj->SetActive(isLeader);
    readyButtonObj->SetActive(isSelf);
    changeFormationButton->GetObject().SetActive(isSelf);
    // Whoever has declared himself ready must withdraw that before he can change his team.
    WhyGrey::EnableButton(changeFormationButton, !isReady, "DIC_WHY_READY");
    const std::string state =
        TextOf(isReady ? "DIC_LEGENDARYBOSS_BATTLE_READY" : "DIC_LEGENDARYBOSS_BATTLE_READY_WAIT");
    // The leader's button starts the battle, so it never shows his state. On another player's cell
    // the button is hidden, and the status label speaks for him unless he leads.
    readyButtonLabel->text = isLeader ? TextOf("DIC_LEGENDARYBOSS_BATTLE_START") : state;
    statusLabel->GetObject().SetActive(!isSelf && !isLeader);
    statusLabel->text = isReady ? state : "Not ready yet";
    const auto& member = teamInfo.Member;
    MarkedPortrait::Mark(*this, member.AccountId);
    characterNameLabel->text = member.Name;
    characterLvLabel->text = FormatText(TextOf("DIC_CMN_LV_FORMAT"), member.Level);
    if (const auto character = member.GetMemberAsCharacter())
        characterIcon->Setup(*character);
    else
        characterIcon->Clear();
    ShowGuild(teamInfo);
    return ShowFormation(teamInfo, regulationCode);
}
void LegendaryBossPartyMemberInfoCell::ShowGuild(const Info& teamInfo) {
    const auto& guild = teamInfo.Member.guildInfo;
    GuildModel::SetupGuildFlagAndName(guildFlagIcon, characterGuildNameLabel,
                                      guild ? GuildFlagTableHelper::Get(guild->GuildFlag) : nullptr,
                                      guild ? guild->GuildName : TextOf("DIC_GUILD_DIALOG_SELF_NO_JOINING_GUILD"));
}
// True only for a team that has somebody in it and keeps the rules. An empty team gives false too,
// and then the warning still depends on the rules alone.
bool LegendaryBossPartyMemberInfoCell::ShowFormation(const Info& teamInfo, std::uint64_t regulationCode) {
    const auto& characters = teamInfo.Member.PartyCharacters;
    const auto formation = Tables().BattleFormationTable.Find(teamInfo.Member.FormationCode);
    formationNameLabel->text = formation ? BattleFormationModel::GetBattleFormationDataName(*formation) : "";
    formationLevelLabel->text = formation ? BattleFormationModel::GetBattleFormationDataLevel(*formation) : "";
    Rows<NorwendData::CharacterData> team;
    for (std::size_t i = 0; i < formationMemberIcon.size(); ++i) {
        // A character without table data leaves his icon switched off in its place: with the
        // second of three unknown, icons 0 and 2 show and the team that is checked has two
        // members.
        const auto data = i < characters.size() ? CharacterTableHelper::GetCharacterData(characters[i].code) : nullptr;
        formationMemberIcon[i].GetObject().SetActive(static_cast<bool>(data));
        if (!data)
            continue;
        formationMemberIcon[i].SetupWithLevel(*data, static_cast<int>(characters[i].level));
        team.push_back(data);
    }
    // Code 0 means no rules, so nothing is asked of RegulationUtility.
    const bool isSafe = !regulationCode || RegulationUtility::IsSafeRegulation(regulationCode, team);
    formationInfoRoot->SetActive(!team.empty());
    formationWarning->SetActive(!isSafe);
    return isSafe && !team.empty();
}
