/*
 * Shows what the enhancement has given a character and finds the player's way on. Setup picks one
 * of three views, depending on whether the facility is installed and whether the caller wants the
 * way on left out, and fills the list unless the facility is missing. OnClickZodoButton then leads
 * to the board, the inventory or the shop, according to whether the facility is installed, only
 * owned, or neither.
 */
#include "UIAnimaEnhanceValueWindow.h"

#include <algorithm>

#include "UIAnimaEnhanceValues.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Skills.h"
#include "models/TheField.h"
#include "models/anima/AnimaEnhanceModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIAnimaEnhanceValueWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// Too large for 32 bits. It finds the facility among the owned items and also its help page.
static constexpr std::uint64_t FacilityID = 22'200'240'001;

static bool IsInstalled() {
    // Having a level at all counts as installed, whatever its value.
    return NorwendFacilityInstallModel::Get().AnimaEnhanceFacilityLevel().has_value();
}

void UIAnimaEnhanceValueWindow::Setup(const Shared<Character>& characterInfo, const Callback<>& onOpenOtherPage,
                                      bool isIgnoreOpenButton) {
    character_ = characterInfo;
    onOpenOtherPage_ = onOpenOtherPage;
    constexpr std::uint64_t kLevelOfFacility = 16;
    const auto self = TheField::Self();
    // Without an own player the level counts as not reached. Level 16 is enough, 15 is not.
    const bool isReached = self && self->NorwendLevel >= kLevelOfFacility;
    const bool isMissing = !IsInstalled() && !isIgnoreOpenButton;
    UIUtility::EnableButton(notInstalledZodoButton, isReached);
    // Greyed out for monsters and for characters without an animaEnhanceCode, which includes those
    // without Data.
    WhyGrey::EnableButton(installedZodoButton, !character_->IsMonster && OrEmpty(character_->Data).animaEnhanceCode,
                          "DIC_WHY_NO_ANIMA_BOARD");
    // Exactly one of the three views is active. isIgnoreOpenButton goes before the other two,
    // whether the facility is installed or not.
    UIUtility::SetActive(ignoreOpenButtonView, isIgnoreOpenButton);
    UIUtility::SetActive(installedRoot, IsInstalled() && !isIgnoreOpenButton);
    UIUtility::SetActive(notInstalledRoot, isMissing);
    UIUtility::SetActive(limitRoot, !isReached);  // a part of notInstalledRoot
    // Runs even when the facility is missing, so that the character's head is shown and old lines
    // are gone.
    values->Begin(*character_);
    if (!isMissing)
        ShowValues();
    // Goes by the opened checkpoints and not by the number of lines. Where the facility is
    // missing, its own view stands instead.
    UIUtility::SetActive(emptyLabel, !isMissing && character_->OpenedCheckPointsDic.empty());
}

void UIAnimaEnhanceValueWindow::ShowValues() {
    values->AddParameters(character_->PassiveSkillInvokedParameterInfo(),
                          character_->AnimaEnhanceInvokedParameterInfo(), true);
    const auto skills = character_->CharacterPassiveSkills();
    for (const std::int32_t place : character_->AnimaEnhancedPassiveSkillIndexList) {
        // Places count from 1, so place 1 is index 0. Place 0 wraps to the largest size_t, and the
        // test below skips it just like a place beyond the end.
        const auto index = static_cast<std::size_t>(place) - 1;
        if (index >= skills.size())
            continue;
        // The line leads from the skill to its evolution. Without one the skill stands on both
        // sides, and AddSkill then shows its level.
        const auto evolved = PassiveSkillTableHelper::GetPassiveSkillData(skills[index]->evolutionCode);
        values->AddSkill(*skills[index], evolved ? *evolved : *skills[index], true);
    }
    // A negative count becomes 0, which adds no line.
    values->AddLimitBreaks(std::max(character_->ExtraEquipmentLimitBreakCount, 0));
}

// ---- The ways on

void UIAnimaEnhanceValueWindow::OnClickZodoButton() {
    // The way back is taken before onOpenOtherPage_ can take away the window below. Without a
    // character window it stays empty.
    const auto characters = WindowManager::GetActiveCharacterWindow();
    const Callback<> comeBack = characters ? characters->TakeWayBack() : nullptr;
    const auto owned = NorwendFacilityInstallModel::GetFacilityInventory();
    if (IsInstalled()) {
        AnimaEnhanceModel::OpenAnimaEnhanceWindow(character_);
    } else if (std::any_of(owned.begin(), owned.end(), [](const auto& item) { return item->ItemCode == FacilityID; })) {
        onOpenOtherPage_();
        // Given before the inventory opens, so that its way back is already known by then.
        UIInventoryWindowBase::LeadBackBy(comeBack);
        UIInventoryWindowBase::ShowInventory(UIInventoryWindowBase::InventoryWindowCategory::Norwend,
                                             UIInventoryWindowBase::InventoryTabType::NorwendFacility,
                                             {.onPreSetup = {this, &UIAnimaEnhanceValueWindow::OnPreSetup}});
    } else {
        constexpr std::uint32_t kFacilities = 90;
        WayBack::GoOn(WindowIndex::CharacterWindow);
        UIShopWindow::OpenShopWindow(GameSettingsHelper::NorwendCoreShopCode(), kFacilities, {}, comeBack, true);
    }
    Close();
}
void UIAnimaEnhanceValueWindow::OnPreSetup(UIInventoryWindowBase& inventoryWindow) {
    // Refreshes the equipment statuses at each change of mode, and once right away, as the first
    // showing needs them too.
    inventoryWindow.OnChangedInventoryMode.Add(this, &UIAnimaEnhanceValueWindow::ChangeInventoryMode);
    ChangeInventoryMode();
}
void UIAnimaEnhanceValueWindow::ChangeInventoryMode() {
    OwnedNorwend::UpdateAllNorwendEquipmentStatuses();
}

void UIAnimaEnhanceValueWindow::OnClickHelpButton() {
    // A facility without a record or page gives an empty string, and the address then gets no
    // ending. A page "guide" would add "/guide".
    const std::string page = OrEmpty(NorwendFacilityTableHelper::GetItem(FacilityID)).webViewHelpPage.Str();
    UIWebViewWindow::OpenWindow(
        UIWebView::GetUrl(UIWebView::UrlType::NorwendParts, page.empty() ? "" : "/" + page, true));
}
