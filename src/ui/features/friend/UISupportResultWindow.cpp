#include "UISupportResultWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_support_type.h"
#include "protocol/support_history_struct.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/LeaderIcon.h"
#include "ui/widgets/ShowTab.h"
#include "ui/windows/UIWarningMessageWindow.h"

COMPONENT(UISupportResultCell);
COMPONENT(UISupportResultWindow);

using Norwend::Zoz::TextOf;
using Support = Norwend::Network::mission_protocol::enum_support_type;

namespace {

struct Kind {
    std::uint32_t type;
    std::size_t picture;
    const char *help, *savedTime;
};
constexpr Kind kKinds[] = {
    {Support::strength_norwend_facility, 0, "DIC_SUPPORT_RESULT_FACILITY_HELP",
     "DIC_SUPPORT_RESULT_FACILITY_REDUCE_TIME"},
    {Support::strength_norwend_parts, 0, "DIC_SUPPORT_RESULT_EXTERIOR_HELP", "DIC_SUPPORT_RESULT_EXTERIOR_REDUCE_TIME"},
    {Support::equip_product, 1, "DIC_SUPPORT_RESULT_EQUIPMENT_HELP", "DIC_SUPPORT_RESULT_EQUIPMENT_REDUCE_TIME"},
    {Support::educate_character, 2, "DIC_SUPPORT_RESULT_TRAINING_HELP", "DIC_SUPPORT_RESULT_TRAINING_REDUCE_TIME"}};

std::string TimeText(std::uint64_t seconds) {
    const std::uint64_t h = seconds / 3600, m = seconds % 3600 / 60, s = seconds % 60;
    return h   ? FormatText(TextOf("DIC_SUPPORT_RESULT_SHORTENED_TIME_FORMAT1"), h, m, s)
           : m ? FormatText(TextOf("DIC_SUPPORT_RESULT_SHORTENED_TIME_FORMAT2"), m, s)
               : FormatText(TextOf("DIC_SUPPORT_RESULT_SHORTENED_TIME_FORMAT3"), s);
}

}  // namespace

void UISupportResultCell::Setup(const Norwend::Models::SupportResultInfo& info) {
    ShowLeader(*leaderIcon, info.LeaderCharacterData, info.Level, info.AccountId);
    nameLabel->text = info.Name;
    timeLabel->text = info.SupportHistoryTimeString();
    const auto kind = std::find_if(std::begin(kKinds), std::end(kKinds),
                                   [&](const Kind& one) { return one.type == info.SupportType; });
    const bool isKnown = kind != std::end(kKinds);
    descriptionLabel->text = isKnown ? TextOf(kind->help) : "";
    for (std::size_t i = 0; i < kinds.size(); ++i)
        kinds[i].SetActive(isKnown && kind->picture == i);
}

void UISupportResultWindow::SetUp(
    const std::vector<Norwend::Network::mission_protocol::support_history_struct>& supportHistoryData) {
    allSupportInfos = {supportHistoryData.begin(), supportHistoryData.end()};
    std::vector<std::string> messages;
    for (const Kind& kind : kKinds) {
        std::uint64_t seconds = 0;
        bool isThere = false;
        for (const Info& info : allSupportInfos)
            if (info.SupportType == kind.type) {
                seconds += info.HelpTime;
                isThere = true;
            }
        if (isThere)
            messages.push_back(FormatText(TextOf(kind.savedTime), TimeText(seconds)));
    }
    telling_.Stop();
    telling_ = Start(PlayShortenedTimeMessage(std::move(messages)));
    const bool isFromGuild = std::any_of(allSupportInfos.begin(), allSupportInfos.end(), [](const Info& info) {
        return info.GroupType == static_cast<std::uint32_t>(Group::Guild);
    });
    ShowTab(tabs, isFromGuild);
    UpdateCells(isFromGuild ? Group::Guild : Group::Friend);
}
void UISupportResultWindow::UpdateCells(Group tab) {
    std::vector<Info> infos;
    for (const Info& info : allSupportInfos)
        if (info.GroupType == static_cast<std::uint32_t>(tab))
            infos.push_back(info);
    nobodyLabel->SetActive(infos.empty());
    rows_.Show(
        *table, cell, infos, [](UISupportResultCell& row, const Info& info) { row.Setup(info); }, ListOf(tab));
}
Routine UISupportResultWindow::PlayShortenedTimeMessage(std::vector<std::string> messages) {
    constexpr float kSeconds = 5;
    for (const std::string& message : messages) {
        UIWarningMessageWindow::OpenWarningMessageWindow(message, UIWarningMessageWindow::Type::Warning);
        co_await Seconds(kSeconds);
    }
}
void UISupportResultWindow::OnChangeTab() {
    if (const auto tab = ChosenTab<int>(tabs))
        UpdateCells(static_cast<Group>(*tab + 1));
}
void UISupportResultWindow::OnClickClose() {
    Close();
    ClearAction();
}
