/*
 * Runs the Hollowbards windows: a main page with links, badges and a diary, a gallery, and the
 * view of one picture. The diary is a part of the main window and lists table rows whose scenes
 * can be replayed. The gallery takes its ids from the bundle that the main window has asked the
 * model to load. Which pictures were seen lies in the game config: the detail view writes it, the
 * gallery sorts and marks by it, and callbacks refresh the window behind when the one in front is
 * done.
 */
#include "UIHollowbardsWindows.h"

#include <algorithm>

#include "BookshelfScenes.h"
#include "StoryScenes.h"
#include "core/assets/ResourcesManager.h"
#include "core/constants/SEID.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/WebAddress.h"
#include "masterdata/BookshelfHollowbardsData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "models/story/BookshelfModel.h"
#include "models/story/UIHollowbardsModel.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIPinchScaler.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIHollowbardsDairyCell);
COMPONENT(UIHollowbardsMainWindow);
COMPONENT(UIHollowbardsGalleryCell);
COMPONENT(UIHollowbardsGalleryWindow);
COMPONENT(UIHollowbardsGalleryDetailWindow);

using namespace Norwend::Zoz;
using namespace Norwend::Models;

// ---- The page

void UIHollowbardsMainWindow::OnWake() {
    std::vector<SceneObject*> pages;
    for (auto& page : pageObjs)
        pages.push_back(&page);
    pageController->OnUpdateSelectEffect.Add(this, &UIHollowbardsMainWindow::UpdateEnemyPageSnap);
    pageController->Initialize(pages);
}
void UIHollowbardsMainWindow::UpdateEnemyPageSnap(int index, ScrollPaggerToCenter& pager) {
    SelectedEffectNumberLabel->text = std::to_string(index + 1);
    // One label serves all pages: it moves under the chosen pager first, and then its local
    // position is cleared against that new parent.
    SelectedEffectNumberLabel->GetObject().SetParent(pager.GetObject());
    SelectedEffectNumberLabel->GetObject().SetLocalPosition({});
}
void UIHollowbardsMainWindow::OnShown() {
    Follow(BookshelfModel::Get().onUpdateHistoryRewardList, &UIHollowbardsMainWindow::OnHistoryRewardUpdate);
    // The bundle may come later than the page, so the badges are set again when it is there.
    UIHollowbardsModel::Get().LoadGalleryBundle({this, &UIHollowbardsMainWindow::UpdateNewBadges});
    if (!BookshelfModel::Get().HasUnreceiveRewardIdList())
        BookshelfModel::Get().SendRequestGetRewardEventListInfo();
    ShowDiary(false);
}
void UIHollowbardsMainWindow::Close() {
    // From the diary, closing leads back to the top menu; only the next close ends the window.
    if (partDairy->IsActive())
        ShowDiary(false);
    else
        WindowBase::Close();
}
void UIHollowbardsMainWindow::UpdateNewBadges() {
    UIUtility::SetVisibleBadge(gallaryButtonNewBadge, UIHollowbardsModel::Get().ExistNewGallery());
    UIUtility::SetVisibleBadge(diaryButtonNewBadge, UIHollowbardsModel::ExistNewDairy());
}

void UIHollowbardsMainWindow::OnClickGallery() {
    // The gallery reads its pictures from the bundle, so the button does nothing until it is
    // there.
    if (!UIHollowbardsModel::Get().HasGalleryBundle())
        return;
    WindowManager::CreateAndOpen<UIHollowbardsGalleryWindow>(
        {this, [this](UIHollowbardsGalleryWindow& window) {
             window.ActionOnClosed = {this, [this](WindowBase&) { UpdateNewBadges(); }};
         }});
}
void UIHollowbardsMainWindow::OnClickRadio() {
    UIWebViewWindow::OpenWindow(GameSettingsHelper::HollowbardsZodoRadio());
}
void UIHollowbardsMainWindow::OnClickIntroduction() {
    UIWebViewWindow::OpenWindow(GameSettingsHelper::HollowbardsZodoIntroduction());
}
void UIHollowbardsMainWindow::OnClickWalkthrough() {
    UIWebViewWindow::OpenWindow(GameSettingsHelper::HollowbardsZodoWalkThrough());
}
void UIHollowbardsMainWindow::AskForSite(const std::string& address) {
    // These addresses leave the game, so the player is asked first, unlike with the pages in the
    // web view. The lambda keeps its own copy of the address, as the answer may come after this
    // call has returned.
    CommonDialogManager::Open_OkCancel(TextOf("DIC_CMN_MSG_OPEN_EXTERNAL_ZODO"),
                                       {this, [address] { Device::OpenUrl(address); }});
}
void UIHollowbardsMainWindow::OnClickComic() {
    AskForSite(GameSettingsHelper::HollowbardsZodoComic());
}
void UIHollowbardsMainWindow::OnClickOfficalSite() {
    AskForSite(GameSettingsHelper::HollowbardsZodoOffialSite());
}
// The layout names both as links on their own site.
static void OpenLink(const std::string& link) {
    Device::OpenUrl(WebAddress::Follow(link, GameSettingsHelper::HollowbardsZodoOffialSite()));
}
void UIHollowbardsMainWindow::OnClickVedio() {
    OpenLink(VedioZodo);
}
void UIHollowbardsMainWindow::OnClickNicoNico() {
    OpenLink(NicoNicoZodo);
}

// ---- Its diary

void UIHollowbardsMainWindow::ShowDiary(bool isShown) {
    UIUtility::SetActive(topMenuRoot, !isShown);
    UIUtility::SetActive(partDairy, isShown);
    // Must follow the switch, as the cells are filled only while the diary is active.
    OnHistoryRewardUpdate();
}
void UIHollowbardsMainWindow::OnHistoryRewardUpdate() {
    UpdateNewBadges();
    if (!partDairy->IsActive())
        return;
    uiCelllist.Show(diaryRoot, cellTemplate, AllRows(Tables().PartialData->BookshelfHollowbardsTable),
                    [this](UIHollowbardsDairyCell& cell, const UIHollowbardsDairyCell::Data& row) {
                        cell.onChosen = {this, &UIHollowbardsMainWindow::OnCell};
                        cell.Setup(row);
                    });
}
void UIHollowbardsMainWindow::OnCell(UIHollowbardsDairyCell::Data row) {
    const bool isScene = row->playDataType == 1 || row->playDataType == 2;
    if (isScene && BookshelfScenes::CanPlay(AdvancedBookshelfData(*row)))
        Start(PlayDetailEventCutScene(row));
}
Routine UIHollowbardsMainWindow::PlayDetailEventCutScene(UIHollowbardsDairyCell::Data row) {
    auto& books = BookshelfModel::Get();
    books.SendRequestStartPlay(row->code);
    // The end is reported, and the reward asked for, only after the replay has come back.
    // IsEventRewardGot is the same answer that lights the new mark in the cell.
    co_await StoryScenes::Replay(row->playDataCode);
    books.SendRequestEndPlay(row->code);
    if (row->rewardCode && books.IsEventRewardGot(row->code))
        books.SendRequstGetPlayReward(row->code);
}

// A locked row shows its other title, no description and no new mark, and OnClickCell ignores it
// until a later Setup finds it open.
void UIHollowbardsDairyCell::Setup(Data row) {
    data = row;
    IsLocked = AdvancedBookshelfData(*data).IsLocked();
    titleLabel->text = IsLocked ? data->disabledText.Str() : data->enabledText.Str();
    descriptionLabel->text = IsLocked ? "" : data->dispDataText.Str();
    dispIcon->Set(NorwendData::IconData{data->iconType, data->iconCode});
    UIUtility::SetActive(cellLockRoot, IsLocked);
    UIUtility::SetActive(isNewRoot, !IsLocked && BookshelfModel::Get().IsEventRewardGot(data->code));
}
void UIHollowbardsDairyCell::OnClickCell() {
    if (!IsLocked)
        onChosen(data);
}

// ---- Its pictures

static auto& SeenPictures() {
    return Config::GetGameConfig().CheckedHollowbardsGalleryTextures;
}

void UIHollowbardsGalleryWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
    UpdateGallery();
}
void UIHollowbardsGalleryWindow::UpdateGallery() {
    const auto& bundle = UIHollowbardsModel::Get().GalleryBundle;
    // Without a bundle the list is empty, so the lambda below, which reads the bundle, has no
    // picture to run for.
    auto pictures = bundle ? bundle->textureIDs : std::vector<std::uint32_t>();
    // Unseen pictures come first, and each group keeps its order: 1, 2, 3, 4 with 1 and 3 seen
    // becomes 2, 4, 1, 3. The ids are a copy, so the bundle stays as it was.
    std::stable_partition(pictures.begin(), pictures.end(),
                          [](std::uint32_t id) { return !SeenPictures().value().contains(id); });
    cellList.Show(parentGrid, cellTemplate, pictures, [&](UIHollowbardsGalleryCell& cell, std::uint32_t id) {
        cell.OnClickGalleryIcon = {this, &UIHollowbardsGalleryWindow::OnClickGalleryIcon};
        cell.Setup(static_cast<std::uint32_t>(bundle->iconType), id);
    });
}
void UIHollowbardsGalleryWindow::OnClickGalleryIcon(std::uint32_t textureID) {
    using Picture = UIHollowbardsGalleryDetailWindow;
    WindowManager::CreateAndOpen<Picture>(
        {this, [=, this](Picture& window) {
             // The picture counts as seen by then, so the gallery sorts it back and puts out its
             // mark.
             window.OnClickGalleryTexture = {this, &UIHollowbardsGalleryWindow::UpdateGallery};
             window.Setup(textureID);
         }});
}

void UIHollowbardsGalleryCell::Setup(std::uint32_t iconType, std::uint32_t id) {
    textureID = id;
    uIIcon->Set(NorwendData::IconData{iconType, id});
    UIUtility::SetActive(newSpriteObject, !SeenPictures().value().contains(id));
}

void UIHollowbardsGalleryDetailWindow::OnShown() {
    Follow(pinchScaler->OnPinchStart, &UIHollowbardsGalleryDetailWindow::OnPinchStart);
    Follow(pinchScaler->OnPinched, &UIHollowbardsGalleryDetailWindow::OnPinched);
}
void UIHollowbardsGalleryDetailWindow::Setup(std::uint32_t id) {
    textureID = id;
    texture->texture = nullptr;
    texture->GetObject().SetLocalScale(Vector3::One());
    Game::NewResources::ResourcesManager::GetInstance().LoadHollowbardsGalleryTexture(
        id, Callback<Shared<Texture>>(this, [this, id](Shared<Texture> picture) {
            // An answer for an earlier id must not replace the present picture: after 7 and then
            // 9, a late 7 is dropped. A failed load leaves the view empty.
            if (id != textureID || !picture)
                return;
            texture->texture = picture;
            texture->SetSize(picture->Width(), picture->Height());
        }));
    // Counts as seen on opening, whether or not the load succeeds. The set is copied, extended and
    // written back as a whole.
    auto seen = SeenPictures().value();
    seen.insert(id);
    SeenPictures().SetValue(seen);
}
void UIHollowbardsGalleryDetailWindow::OnPinchStart() {
    pinchStartScale = texture->GetObject().LocalScale();
}
void UIHollowbardsGalleryDetailWindow::OnPinched(float scaleDelta) {
    // The delta applies to the scale at the start of the pinch, not to the last one: start 1.5
    // with delta 2 gives 3, cut to 2.5 if that is the most. std::clamp needs a lower bound that
    // isn't above the upper, so a least of 1 with a most of 0.5 holds the scale at 1.
    const auto within = [&](float start, float least, float most) {
        return std::clamp(start * scaleDelta, least, std::max(least, most));
    };
    texture->GetObject().SetLocalScale({within(pinchStartScale.x, minScale->x, maxScale->x),
                                        within(pinchStartScale.y, minScale->y, maxScale->y),
                                        within(pinchStartScale.z, minScale->z, maxScale->z)});
}
void UIHollowbardsGalleryDetailWindow::OnClickTexture() {
    Close();
    texture->texture = nullptr;
    OnClickGalleryTexture();
}
