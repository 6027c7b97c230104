#include "UIGuildColosseumSettingWindow.h"

#include "GuildInvitations.h"
#include "UIGuildDuelDeck.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Toggle.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Colosseum.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/features/colosseum/UIDuelTerms.h"

COMPONENT(UIGuildColosseumSettingWindow);

using namespace Norwend::Zoz;
using Kind = Norwend::Network::mission_protocol::enum_colosseum_type;

static constexpr std::size_t kLimitation = 4;  // its place behind the terms that are remembered

void UIGuildColosseumSettingWindow::Open() {
    WindowBase::Open();
    if (const auto numbers = UIDuelTerms::ReadNumbers(Config::GetGameConfig().DuelGuildNums.value());
        !numbers.empty()) {
        terms->ShowKept(numbers);
        limitationToggle->Set(numbers.size() > kLimitation && numbers[kLimitation], false);
    }
    deck->onEdit = {this, [this] {
                        KeepForNextTime();
                        Close();
                    }};
    deck->onEdited = {this, [this] { Open(); }};
    OnValueChangedLimitaion();
}

std::uint32_t UIGuildColosseumSettingWindow::SeasonId() const {
    return limitationToggle->IsOn()
               ? NewDuelSeasonTableHelper::GetNowSeasonId(Norwend::GameTime::DateTimeNowUtc(), Kind::guild)
               : 0;
}
void UIGuildColosseumSettingWindow::OnValueChangedLimitaion() {
    deck->Setup(SeasonId(), limitationToggle->IsOn());
}
void UIGuildColosseumSettingWindow::KeepForNextTime() const {
    Config::GetGameConfig().DuelGuildNums.SetValue(terms->Text() + (limitationToggle->IsOn() ? ",1" : ",0"));
}

void UIGuildColosseumSettingWindow::OnClickOK() {
    const auto manager = ColosseumManager::GetInstance();
    if (!manager)
        return;
    KeepForNextTime();
    if (!deck->IsReady())
        return;
    const auto chosen = terms->Chosen();
    const std::string words(TrimText(chatInput->Value()));
    const GuildDuelInvitation invitation{NgwordTableHelper::AnalysisNGWord(words), chosen.mapId, SeasonId()};
    manager->OnRequestConnectionColosseum({.seasonId = invitation.seasonId,
                                           .type = Kind::guild,
                                           .message = invitation.Text(),
                                           .towerLevel = chosen.towerLevel,
                                           .isLimitParam = chosen.isLimitParam,
                                           .levelLimit = chosen.levelLimit,
                                           .selectMapId = chosen.mapId});
    Close();
}
