#include "UIInformationFromBattleDefeat.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/TextOf.h"
#include "sound/SoundManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/drama/UIDramaDescription.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/widgets/ReferenceTexture.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIInformationFromBattleDefeatCell);
COMPONENT(UIInformationFromBattleDefeat);

// ---- A page

enum Hint { LevelUp, Evolution, Menu, NorwendParts, Quests, Equipment, Skills, Friends };

void UIInformationFromBattleDefeatCell::SetUp(int index) {
    cellIndex = index;
    picture->descriptionId = index + originId;
    picture->LoadTexture();
    const auto text = [=](const char* key) { return TextOf(FormatText(key, index + 1)); };
    leftName->text = text("DIC_INFO_BATTLE_DEFEAT_NAME_L_{0}");
    rightName->text = text("DIC_INFO_BATTLE_DEFEAT_NAME_R_{0}");
    massage->text = text("DIC_INFO_BATTLE_DEFEAT_MSG_{0}");
    UIUtility::SetActive(wayThere, index != Skills);
}

static void OpenCharacterMenu(void (CharacterWindow::*toggle)(bool)) {
    WindowManager::ShowCharacterWindow([toggle](CharacterWindow& window) { (window.*toggle)(false); });
}
static void OpenGameMenu() {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->OnClickGameMenu();
}

// Skills are learnt in battle alone.
void UIInformationFromBattleDefeatCell::OnClickImage() {
    if (cellIndex == Skills)
        return;
    OnClickImageAction();
    if (cellIndex == LevelUp)
        OpenCharacterMenu(&CharacterWindow::ToggleToLevelUpTab);
    else if (cellIndex == Evolution)
        OpenCharacterMenu(&CharacterWindow::ToggleToCharacterEvolutionTab);
    else if (cellIndex == Equipment)
        OpenCharacterMenu(&CharacterWindow::ToggleToEquipmentInfoTab);
    else
        OpenGameMenu();
    if (cellIndex == NorwendParts)
        UINorwendFacilityEdit::OpenExterior();
}

// ---- The window

void UIInformationFromBattleDefeat::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UIInformationFromBattleDefeat::Close() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Close();
}

void UIInformationFromBattleDefeat::SetUp() {
    const auto manager = BattleManager::GetInstance();
    const auto battle = manager ? manager->TableData : nullptr;
    if (!battle)
        return;
    const std::vector<int>& known = specificBattleCode;
    const auto found = std::find(known.begin(), known.end(), static_cast<int>(battle->code));
    UIUtility::SetActive(normalWindow, found == known.end());
    UIUtility::SetActive(specificWindow, found != known.end());
    if (found == known.end())
        ShowHints();
    else
        ShowDescription(specificOriginId + static_cast<int>(found - known.begin()));
    dontShowAgain->Set(!Config::GetGameConfig().NeedDisplayInformationFromBattleDefeat.value(), false);
    const std::string film = battle->strategyVideoUrl.Str();
    if (!film.empty())
        CommonDialogManager::Open_YesNo(TextOf("DIC_INFO_BATTLE_DEFEAT_VIDEO_DIALOG_MSG"),
                                        {this, [film] { Device::OpenUrl(film); }});
}

void UIInformationFromBattleDefeat::ShowHints() {
    if (cellList.empty()) {
        std::vector<SceneObject*> items;
        for (int i = 0; i < pageCount; ++i) {
            auto& cell = *UIUtility::Instantiate(uiTable, baseInformationrCell);
            UIUtility::SetActive(cell, true);
            cell.SetUp(i);
            cell.OnClickImageAction = {this, &UIInformationFromBattleDefeat::Close};
            cellList.emplace_back(cell);
            items.push_back(&cell.GetObject());
        }
        uiTable->Get<Grid>().Reposition();
        pages->Initialize(items);
    }
    pages->SetSelectIndex(0);
    pages->ScrollToIndex(0);
}

// It has a window of its own, and ends this one with it.
void UIInformationFromBattleDefeat::ShowDescription(int id) {
    if (!dramaDescription && ResourceStore::Instance())
        ResourceStore::Instance()->LoadResourceAsync<Prefab>(ResourcesPath::GetTemplateDescriptionPath(id),
                                                             {this, &UIInformationFromBattleDefeat::OnDescription});
}
void UIInformationFromBattleDefeat::OnDescription(Shared<Prefab> prefab) {
    if (!prefab || !IsOpen() || dramaDescription)
        return;
    dramaDescription = prefab->Make(*specificWindow).Find<UIDramaDescription>();
    if (!dramaDescription)
        return;
    dramaDescription->Open();
    dramaDescription->ActionOnClosed = {this, [this](WindowBase&) { Close(); }};
}
void UIInformationFromBattleDefeat::OnHidden() {
    if (dramaDescription)
        UIUtility::DeleteObject(dramaDescription);
    dramaDescription = nullptr;
}

void UIInformationFromBattleDefeat::OnSwitchNeedDisplayValue() {
    Config::GetGameConfig().NeedDisplayInformationFromBattleDefeat.SetValue(!dontShowAgain->IsOn());
}
