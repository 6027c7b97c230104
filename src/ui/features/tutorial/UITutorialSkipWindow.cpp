#include "UITutorialSkipWindow.h"

#include "core/LayerUtility.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldDramas.h"
#include "masterdata/TextOf.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::ConditionalExpressionTableHelper;
using Norwend::Zoz::TextOf;
namespace LayerUtility = Norwend::Zoz::LayerUtility;

COMPONENT(UITutorialSkipWindow);

void UITutorialSkipWindow::OpenWindow() {
    WindowManager::CreateAndOpen<UITutorialSkipWindow>([](UITutorialSkipWindow& window) { window.Setup(); });
}

void UITutorialSkipWindow::Setup() {
    constexpr std::uint64_t kSpecies = 50;  // among the flags of the story
    const std::int64_t species = UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue(kSpecies);
    const auto holds = [species](int first) {
        return ConditionalExpressionTableHelper::IsConditionalExpression(static_cast<std::uint32_t>(first + species));
    };
    const auto avatar = ItemInventoryModel::Get().GetAvatar(static_cast<std::int32_t>(species));
    UIUtility::SetLayer(GetObject(), LayerUtility::GuiFront.Layer());  // over the finger of what is being taught
    synopsisRootWidget->SetActive(false);
    if (!avatar || !holds(110))
        return Close();
    const std::string chapter = holds(100) ? "NONWD" : "GETNWD", number = std::to_string(species);
    windowMsgLabel->text =
        FormatText(TextOf("DIC_TUTORIALSKIP_" + chapter + "_TXT"), TextOf("DIC_SPECIES_TYPE_" + number));
    synopsisMsgLabel->text = FormatText(TextOf("DIC_TUTORIALSKIP_" + chapter + "_SYN_" + number), avatar->Name);
}

// What the player is given for what he skips is the server's affair.
void UITutorialSkipWindow::OnClickSkip() {
    Close();
    Norwend::Zoz::FieldDramas::SkipTutorial();
    WindowManager::Close(WindowIndex::TutorialControl);  // after the server knows that nothing else is to come
}
void UITutorialSkipWindow::OnClickOpenSynopsis() {
    synopsisRootWidget->SetActive(true);
    synopsisScrollView->ResetPosition();
}
void UITutorialSkipWindow::OnClickCloseSynopsis() {
    synopsisRootWidget->SetActive(false);
}
