#include "UIEnigmaTopMenuInformationCell.h"

#include <algorithm>
#include <cmath>

#include "UIEnigmaEffectiveInfo.h"
#include "UIEnigmaEnemyInformationWindow.h"
#include "UIEnigmaHistoryMap.h"
#include "UIEnigmaTopHistory.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "field/managers/EnigmaManager.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Maps.h"
#include "models/enigma/EnigmaModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEnigmaTopMenuInformationCell);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIEnigmaTopMenuInformationCell::SetUp(const EnigmaTopMenuInformation& info) {
    const auto& progress = info.progressData;
    enigmaCode = info.enigmaData->code;
    nameLabel->text = info.enigmaData->name.Str();
    recommendBattlePowerLabel->text = AmountText(info.enigmaData->recommendBattlePower);
    playerCountLabel->text = FormatText(TextOf("DIC_CMN_PEOPLE_FORMAT"), progress.population);
    playerCountTween->SetEnabled(progress.population != 0);
    if (progress.population)
        playerCountTween->PlayForward();
    else
        playerCountTween->Set(1);
    SetSkipButton(info.statusData.can_attack);
    SetStartButton(info.statusData);
    SetProgressData(progress.progress, progress.progress_max);
    ShowHistory();
    effectiveInfo->Setup(enigmaCode, progress.passive.ally_passive_code, progress.passive.enemy_passive_code);
}

// The map as it is now, and whether anything is new to the player.
void UIEnigmaTopMenuInformationCell::ShowHistory() {
    const auto& model = EnigmaModel::Get();
    const auto latest = model.GetLatestHistory(enigmaCode, 0);
    WhyGrey::EnableButton(historyButton, !model.IsEmptyHistory(enigmaCode), "DIC_WHY_NO_HISTORY");
    historyMap->Setup(enigmaCode);
    historyMap->ShowHistory(latest);
    historyBadgeController->SetVisible(model.IsSawHistory(enigmaCode, latest.index));
}

void UIEnigmaTopMenuInformationCell::SetProgressData(std::uint32_t current, std::uint32_t max) {
    const float rate = max ? static_cast<float>(current) / static_cast<float>(max) : 0;
    progressBar->SetValue(rate);
    progressRateLabel->text = FormatText(TextOf("DIC_CMN_FORMAT_PERCENTAGE"), std::floor(rate * 100 * 100) / 100);
}

// ---- The buttons

static bool CanSkip() {
    const auto self = GuildModel::Get().SelfGuildMemberInfo();
    return self && self->IsPermitSkipping();
}
// The hardest Enigma of a season can't be skipped.
void UIEnigmaTopMenuInformationCell::SetSkipButton(bool canAttack) {
    const auto enigma = EnigmaTableHelper::GetEnigmaData(enigmaCode);
    std::uint32_t maxDifficulty = 0;
    for (const auto& other : EnigmaTableHelper::GetEnigmaDataListMatchSeasonCode(enigma->seasonCode))
        maxDifficulty = std::max(maxDifficulty, other->difficulty);
    const bool isLast = enigma->difficulty >= maxDifficulty;
    WhyGrey::EnableButton(skipButton, CanSkip() && !isLast && canAttack && EnigmaSeasonTableHelper::IsInAttackTime(),
                          isLast       ? "DIC_WHY_SKIP_LAST"
                          : !CanSkip() ? "DIC_GUILD_DIALOG_ONLY_MASTER_AND_SUBMASTER"
                                       : "DIC_WHY_SKIP_NOT_NOW");
}
void UIEnigmaTopMenuInformationCell::SetStartButton(
    const Norwend::Network::mission_protocol::enigma_status_information_struct& status) {
    const auto& model = EnigmaModel::Get();
    const char* text = !model.IsEnigmaChallengeablePeriod() ? "DIC_ENIGMA_BUTTON_PREPARATION"
                       : status.closed                      ? "DIC_ENIGMA_BUTTON_CLEARED"
                       : status.can_attack                  ? "DIC_ENIGMA_BUTTON_CHALLENGEABLE"
                                                            : "DIC_ENIGMA_BUTTON_UNRELEASED";
    startButtonLabel->text = TextOf(text);
    startButton->GetObject().SetActive(!model.IsNowEnigmaMode());
    UIUtility::EnableButton(startButton, model.IsEnigmaChallengeablePeriod() && !status.closed && status.can_attack);
}

// He leaves his party, and then the area that he is in.
void UIEnigmaTopMenuInformationCell::OnClickStartButton() {
    if (UINorwendAlertDuvar::IsEventStacked())
        return UINorwendAlertDuvar::ShowWaitDuvar();
    if (!FieldPartyModel::Get().isJoiningParty())
        return ConfirmLeavingArea();
    CommonDialogManager::Open_YesNo(TextOf("DIC_FIELD_PARTY_DIALOG_DISSOLUTION"), {this, &Me::ConfirmLeavingArea});
}
void UIEnigmaTopMenuInformationCell::ConfirmLeavingArea() {
    if (!WorldAreaTableHelper::IsEliteArea(UserInfoModel::Get().MasterAreaCode()))
        return RequestStart();
    CommonDialogManager::Open_YesNo(TextOf("DIC_FIELD_ELITE_AREA_LEAVE_CONFIRM_MESSAGE"), {this, &Me::RequestStart});
}
void UIEnigmaTopMenuInformationCell::RequestStart() {
    if (const auto manager = EnigmaManager::GetInstance())
        manager->RequestEnigmaStart(enigmaCode);
}

void UIEnigmaTopMenuInformationCell::OnClickSkipButton() {
    if (!CanSkip())
        return CommonDialogManager::Open_Ok(TextOf("DIC_ENIGMA_DONT_HAVE_PERMISSION"));
    const Callback<> skip{this, [this] {
                              if (const auto manager = EnigmaManager::GetInstance())
                                  manager->RequestEnigmaSkip(enigmaCode);
                              EnigmaModel::Get().OpenEnigmaTopMenu();  // as it is then: only refusals are answered
                          }};
    const auto askAgain = [skip] { CommonDialogManager::Open_OkCancel(TextOf("DIC_ENIGMA_SKIP_CONFIRM_MSG2"), skip); };
    CommonDialogManager::Open_OkCancel(TextOf("DIC_ENIGMA_SKIP_CONFIRM_MSG"), {this, askAgain});
}

void UIEnigmaTopMenuInformationCell::OnClickEnemyInformationButton() {
    WindowManager::CreateAndOpen<UIEnigmaEnemyInformationWindow>(
        [code = enigmaCode](UIEnigmaEnemyInformationWindow& window) { window.SetUp(code); });
}
void UIEnigmaTopMenuInformationCell::OnShowEventHistory() {
    historyBadgeController->SetVisible(false);
    WindowManager::CreateAndOpen<UIEnigmaTopHistory>(
        [code = enigmaCode](UIEnigmaTopHistory& window) { window.Setup(code); });
}
