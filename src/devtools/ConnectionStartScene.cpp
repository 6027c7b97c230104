/*
 * Lets a developer pick servers and region, then moves on to the title scene. Waking restores the
 * servers of the last time and sets the region toggles; a server button then fills m_type and ends
 * in Btn_ConnectionSelected, which stores the choice, applies it and starts the title. Production
 * takes a detour over two questions. The debug switches write straight into DebugSettings.
 */
#include "ConnectionStartScene.h"

#include "app/GameMainObject.h"
#include "app/TitleScene.h"
#include "core/assets/AssetBundleUtil.h"
#include "core/settings/MyPlayerPrefs.h"
#include "devtools/DebugSettings.h"
#include "engine/ComponentType.h"
#include "engine/EnumNames.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(ConnectionStartScene);

using namespace Norwend::Zoz;
using Region = PlatformConfigs::ServiceRegionCode;

// The names must equal those of the toggle objects below languageSetting. Whatever isn't Taiwan
// counts as Japan.
static const char* NameOf(Region region) {
    return region == Region::Taiwan ? "Taiwan" : "Japan";
}

// The enum's number is stored under this key, so renumbering AccessPointType would change what a
// stored choice means.
static constexpr const char* kLastServers = "DebugActionServerSelector";

void ConnectionStartScene::OnWake() {
    m_type =
        static_cast<AccessPointType>(MyPlayerPrefs::GetInt(kLastServers, static_cast<int>(AccessPointType::Develop)));
    againLabel->text = FormatText("The same again: {0}", EnumNames::NameOf(m_type));
    GameMainObject::LoadDefaultTexts();  // of the questions here; the services sleep
    UIUtility::SetActive(m_ConnectionSelect, true);
    UIUtility::SetActive(DebugMenuRoot, false);
    SetInstance(this);
    ShowServer();
    const std::string current = NameOf(PlatformConfigs::CurrentServiceRegionCode());
    for (auto* toggle : languageSetting->FindAllBelow<Toggle>())
        toggle->Set(toggle->GetObject().name == current);
}

void ConnectionStartScene::ShowServer() {
    // Called in every frame, so the fields fill once a GameMainObject is there, and whatever is
    // typed into them is overwritten.
    if (!GameMainObject::isValid())
        return;
    hostInput->SetValue(GameMainObject::ActionSvHost(), false);
    portInput->SetValue(std::to_string(GameMainObject::ActionSvPort()), false);
}

// ---- The choice

void ConnectionStartScene::OnClickAgain() {
    if (m_type == AccessPointType::Production)
        OnClickGoToTitleForProduction();
    else
        Btn_ConnectionSelected();
}
void ConnectionStartScene::OnClickGoToTitleForProduction() {
    // Choose runs only after the second yes, so m_type and the stored servers stay as they are
    // until then. onYes holds a copy of onSure, which therefore outlasts this call.
    const Callback<> onSure(this, &ConnectionStartScene::Choose<AccessPointType::Production>);
    const Callback<> onYes(this,
                           [onSure] { CommonDialogManager::Open_YesNo(TextOf("DIC_TITLE_CONFIRM_TWICE"), onSure); });
    CommonDialogManager::Open_YesNo(TextOf("DIC_TITLE_CONFIRM_CONNECT_PRODUCTION"), onYes);
}

void ConnectionStartScene::Btn_ConnectionSelected() {
    MyPlayerPrefs::SetInt(kLastServers, static_cast<int>(m_type));
    // The first toggle that is on decides; with none on, the region stays as it was.
    for (const auto* toggle : languageSetting->FindAllBelow<Toggle>())
        if (toggle->IsOn()) {
            PlatformConfigs::SetCurrentServiceRegionCode(
                toggle->GetObject().name == NameOf(Region::Taiwan) ? Region::Taiwan : Region::Japan);
            break;
        }
    // The variant is derived from the region, so the region has to be set before. The texts loaded
    // on waking preceded the choice, hence the second load.
    AssetBundles::AssetBundleUtil::ChangeCurrentVariant(PlatformConfigs::CurrentServiceRegionCode());
    GameMainObject::LoadDefaultTexts();
    GameMainObject::UpdateAccessPoint(m_type);
    Start(StartScene::GoToTitle());
}

// ---- Switches

void ConnectionStartScene::OnOpenDebugMenu() {
    UIUtility::SetActive(DebugMenuRoot, true);
}
void ConnectionStartScene::OnCloseDebugMenu() {
    UIUtility::SetActive(DebugMenuRoot, false);
}
void ConnectionStartScene::DebugBlockRectShow() {
    // Handlers get no argument, so the new state comes from Toggle::current, here and in the three
    // switches below.
    DebugSettings::IsDebugBlockRectShow = Toggle::current->IsOn();
}
void ConnectionStartScene::DebugShowTimeoutDisplay() {
    DebugSettings::DebugShowTimeoutDisplay = Toggle::current->IsOn();
}
void ConnectionStartScene::DebugPurchaseForceTrip() {
    DebugSettings::DebugPurchaseForceTrip = Toggle::current->IsOn();
}
void ConnectionStartScene::DebugWorldEntranceCheckBox() {
    DebugSettings::IsDebugWorldEntrance = Toggle::current->IsOn();
}
