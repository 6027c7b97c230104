#include "UIAnniversaryInfoWindow.h"

#include "core/GameTime.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/DailyBuffData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/hud/DailyBuffModel.h"
#include "ui/widgets/UIIcon.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIAnniversaryInfoPart);
COMPONENT(UIAnniversaryInfoWindow);

using namespace Norwend::Zoz;
using Norwend::GameTime;
using Norwend::Models::DailyBuffModel;

void UIAnniversaryInfoPart::Setup(const std::string& title, const std::string& effect, std::uint32_t characterCode) {
    const auto character = CharacterTableHelper::GetBaseCharacterData(characterCode);
    titleLabel->text = title;
    effectLabel->text = effect;
    UIUtility::SetActive(characterIcon, character != nullptr);
    if (character)
        characterIcon->Set(NorwendData::INorwendItemData(*character).Icon);
}

// ---- The window

void UIAnniversaryInfoWindow::Open() {
    WindowBase::Open();
    Initialize();  // with what is known already
    Ask();
}
void UIAnniversaryInfoWindow::Ask() {
    asking_ = Start(DailyBuffModel::Get().UpdateDailyBuffDataProcessor({this, &UIAnniversaryInfoWindow::Initialize}));
}

void UIAnniversaryInfoWindow::Initialize() {
    const DateTime today = GameTime::DateTimeNowUtc().AddSeconds(GameSettingsHelper::ServerTimeZone() * 3600.0);
    dateLabel->text = FormatText(TextOf("DIC_DAILYBUFF_DATE"), today.Month(), today.Day());
    SetupContents();
}
void UIAnniversaryInfoWindow::SetupContents() {
    auto& model = DailyBuffModel::Get();
    const auto& buffs = model.TodayBuffDataList;
    noneObject->SetActive(buffs.empty());
    restTimeLabel->GetObject().SetActive(!buffs.empty());
    parts_.Show(contentTable, infoPartTemplate, buffs, [](UIAnniversaryInfoPart& part, const auto& buff) {
        part.Setup(buff->DateName.Str(), buff->DateText.Str(), buff->DateCharacter);
    });
    scrollView->ResetPosition();
    if (buffs.empty())
        return;
    SetupRestTimeLable();
    if (!model.IsShow)
        return;
    resultEffect_.PlayOnScreen({.id = Norwend::EffectID::AnniversaryOpen, .target = GetObject()});
    model.ChangeShowSate(false);
    model.SaveDateToGameConfig();
}

// ---- The time that is left

static std::int64_t MillisecondsLeft() {
    return std::max<std::int64_t>(GameTime(DailyBuffModel::Get().BuffEndTime) - GameTime::Now(), 0);
}
void UIAnniversaryInfoWindow::SetupRestTimeLable() {
    const std::int64_t minutes = MillisecondsLeft() / 60'000;
    restTimeLabel->text = FormatText(TextOf("DIC_DAILYBUFF_RESTTIME"), minutes / 60, minutes % 60);
}
void UIAnniversaryInfoWindow::OnFrame() {
    constexpr double kBetweenRequests = 10;  // until the server knows of the next day
    if (DailyBuffModel::Get().TodayBuffDataList.empty())
        return;
    SetupRestTimeLable();
    if (MillisecondsLeft() || asking_.IsRunning() || Time::UnscaledNow() < nextRequest_)
        return;
    nextRequest_ = Time::UnscaledNow() + kBetweenRequests;
    Ask();
}
