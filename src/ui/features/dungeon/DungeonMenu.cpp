/*
 * Opens and fills the menu of one instance dungeon. OpenMenu picks the window for the kind of
 * dungeon, and Setup fills it from the dungeon's row and asks for the rooms, whose arrival
 * OnUpdateInstanceDungeonList handles. A new room goes through two windows, one for name and
 * password and one for the ticket, before the derived class's Create is called.
 */
#include "DungeonMenu.h"

#include "DungeonTexts.h"
#include "UIInstanceDungeonRoomCreateWindow.h"
#include "UIInstanceDungeonRoomList.h"
#include "UIInstanceDungeonRoomListWindow.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "masterdata/lookups/Dungeons.h"
#include "ui/features/inventory/UIUseTicketSelectionWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

void DungeonMenu::OpenMenu(std::uint32_t code) {
    // The kind decides which window is created, so the row is read here already and once more in
    // Setup.
    const bool isLight = OrEmpty(InstanceDungeonTableHelper::Get(code)).dungeonType == Model::Light;
    WindowManager::CreateAndOpen<DungeonMenu>(
        isLight ? WindowIndex::InstanceLightDungeonMenuWindow : WindowIndex::InstanceDungeonMenuWindow, {},
        [code](DungeonMenu& window) { window.Setup(code); });
}

void DungeonMenu::OnShown() {
    Follow(Model::Get().OnUpdateInstanceDungeonList, &DungeonMenu::OnUpdateInstanceDungeonList);
    WindowManager::Close(WindowIndex::FieldPartyWindow);
}
void DungeonMenu::Setup(std::uint32_t code) {
    // Comes first, as Data, IsLight and RefreshRooms all read it. For a code without a row the
    // texts come from an empty one, and no rooms are asked for.
    dungeonData = InstanceDungeonTableHelper::Get(code);
    titleLabel->text = Data().name.Str();
    difficultyLabel->text = DungeonTexts::Difficulty(Data());
    bossDescriptionLabel->text = Data().bossExplanation.Str();
    ShowRewards();
    ShowPictures();
    // The derived window adds its own parts here, when the common texts, rewards and pictures have
    // been set.
    Show();
    roomList->Clear();
    noRoomObj->SetActive(false);  // nobody knows yet
    RefreshRooms();
}
void DungeonMenu::ShowRewards() {
    personalRewardIcons.Show(rewardGrid, rewardIcon, DungeonTexts::Rewards(Data()),
                             [](UIItemDataIcon& icon, const auto& reward) { icon.Setup(reward); });
}
void DungeonMenu::ShowPictures() {
    UIUtility::SetSprite(bgSprite, Data().titleBgSpriteName.Str(), true);
    // Emptied first, so that the picture of a former dungeon isn't seen while the new one loads.
    titleTexture->texture = {};
    titleLoad_ = LoadHandle<Texture>::Make();
    // Set before the load is asked for, so that even a picture that is there at once gets through.
    titleLoad_->OnResult = {this, [this](Shared<Texture> picture) { titleTexture->texture = std::move(picture); }};
    ResourcesManager::GetInstance().LoadDungeonTitleTexture(Data().titleTextureName.Str(), titleLoad_);
}

// ---- Rooms

void DungeonMenu::RefreshRooms() {
    if (dungeonData)
        roomList->Setup(dungeonData->code, IsLight());
}
void DungeonMenu::OnUpdateInstanceDungeonList(const Model::Rooms& rooms) {
    // While the search window is open, an update must not switch the notice of this menu.
    if (!roomList->IsSuspended)
        noRoomObj->SetActive(rooms.empty());
}
void DungeonMenu::OnClickSearchButton() {
    using Window = UIInstanceDungeonRoomListWindow;
    // Lasts until the search window closes. Without the reset in ActionOnClose, the notice about
    // missing rooms would never change again.
    roomList->IsSuspended = true;
    WindowManager::CreateAndOpen<Window>(
        {this, [this](Window& window) {
             window.ActionOnClose = {this, [this](WindowBase&) { roomList->IsSuspended = false; }};
             window.Setup(Data().code);
         }});
}

void DungeonMenu::OnClickCreateButton() {
    using Window = UIInstanceDungeonRoomCreateWindow;
    const auto setUp = [this](Window& window) {
        window.Setup(Data(), {this, [this](const std::string& name, const std::string& password) {
                                  // Name and password are copied into the callback: the player
                                  // answers about the ticket long after these references have
                                  // ended.
                                  AskForTicket({this, [=, this] { Create(name, password); }});
                              }});
    };
    if (dungeonData)
        WindowManager::CreateAndOpen<Window>({this, setUp});
}
// Calls onYes only if the ticket window closes with a positive result; otherwise nothing happens.
// onYes is copied too, since the reference ends before the answer comes.
void DungeonMenu::AskForTicket(const Callback<>& onYes) {
    using Window = UIUseTicketSelectionWindow;
    const auto setUp = [=, this](Window& window) {
        window.ActionOnClosed = {this, [=](WindowBase& closed) {
                                     closed.ActionOnClosed = {};
                                     if (dynamic_cast<Window&>(closed).Result())
                                         onYes();
                                 }};
        window.SetUpForInstanceDungeon(Data().code, DungeonTexts::Title(Data()), !IsLight());
    };
    WindowManager::CreateAndOpen<Window>({this, setUp});
}

// Both go through OpenMenu, so the row's dungeonType, not the label here, decides which window
// appears.
static const FeatureGallery::Row kRules{"A dungeon with rules", [] { DungeonMenu::OpenMenu(1002); }},
    kLight{"A light dungeon", [] { DungeonMenu::OpenMenu(1003); }};
