/*
 * Fills a guild's card from its info, its settings and a message. A guild with id 0 stands for
 * none: its numbers and names become dashes and it doesn't count as full. The message and what the
 * guild looks for are shown either way.
 */
#include "UIGuildCellView.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Items.h"
#include "models/UITextAnalysis.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIGuildCellView);

using namespace Norwend::Zoz;
using Norwend::Models::GuildSettingInfo;

template <std::size_t N>
static std::string TextFor(const GuildSettingInfo::Choice (&choices)[N], std::uint32_t value) {
    // A value that isn't among the choices gives an empty text.
    const auto* choice = std::find_if(std::begin(choices), std::end(choices),
                                      [=](const auto& candidate) { return candidate.value == value; });
    return choice == std::end(choices) ? "" : TextOf(choice->key);
}

void UIGuildCellView::Setup(const Norwend::Models::GuildInfo& guild, const GuildSettingInfo& setting,
                            const std::string& message) {
    const auto show = [&](const Bound<Label>& label, const std::string& text) {
        UIUtility::SetLabelText(label, guild.GuildId ? text : "-");
    };
    show(levelLabel, "Lv" + std::to_string(guild.GuildLevel));
    show(memberNumLabel, std::to_string(guild.MemberNum));
    show(contributionLabel, AmountText(guild.GuildExp));
    show(masterNameLabel, guild.MasterName);
    // The slash stays without a guild, giving "/-".
    UIUtility::SetLabelText(memberMaxLabel, "/" + (guild.GuildId ? std::to_string(guild.MemberMax) : "-"));
    // The id is asked first because without a guild 0 members of 0 would look full; 30 of 30 is
    // full, 29 of 30 is not.
    UIUtility::SetActive(fullMark, guild.GuildId && guild.MemberNum >= guild.MemberMax);
    UIUtility::SetLabelText(messageContent, UITextAnalysis::Analysis(message));

    // Missing leader data hides the icon; the pointer is followed only after the check below.
    UIUtility::SetActive(leaderIcon, guild.LeaderCharacterData != nullptr);
    if (guild.LeaderCharacterData) {
        MarkedPortrait::Mark(*leaderIcon, guild.MasterId);
        leaderIcon->Setup(*guild.LeaderCharacterData);
    }
    Norwend::Models::GuildModel::SetupGuildFlagAndName(flagIcon, nameLabel, GuildFlagTableHelper::Get(setting.FlagID),
                                                       guild.GuildId ? guild.GuildName : "-");

    // The order has to match the labels in requireLabel: permit, style, info level, needed level.
    const std::string wanted[] = {TextFor(GuildSettingInfo::PermitValue, setting.Permit),
                                  TextFor(GuildSettingInfo::StyleValue, setting.Style),
                                  TextFor(GuildSettingInfo::InfoLevelValue, setting.InfoLevel),
                                  TextFor(GuildSettingInfo::NeedLevelValue, setting.NeedLevel)};
    // Stops at the shorter of the two, so neither the labels nor the texts are overrun.
    for (std::size_t i = 0; i < requireLabel.size() && i < std::size(wanted); ++i)
        requireLabel[i].text = wanted[i];
}
