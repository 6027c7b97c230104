/*
 * Runs the menu page from which the player goes on to other windows, places and web pages. OnShown
 * works out which buttons can be used and has the models behind the badges call ShowNews. A click
 * then opens a window over this one, or opens the next and closes this one, with the way back left
 * in previousWindow or WayBack. Work that must outlast this window, such as waiting for an arrival
 * or a bonus, runs as a routine on the window manager or the field scene.
 */
#include "UIOthersPopupMenuWindow.h"

#include <algorithm>
#include <utility>

#include "UICharacterPopupMenuWindow.h"
#include "UIGameMenu.h"
#include "app/GameMainObject.h"
#include "app/TitleScene.h"
#include "core/NetworkManager.h"
#include "core/settings/Deployment.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Device.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Until.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/managers/TowerManager.h"
#include "field/scene/AutoMoveWatch.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/ObjectsInView.h"
#include "masterdata/BossDifficulty.h"
#include "masterdata/BossType.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/EventBannerType.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Maps.h"
#include "models/PlayGamesService.h"
#include "models/achievement/AchievementModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/friend/FriendModel.h"
#include "models/hud/BadgeManager.h"
#include "models/hud/EventBanners.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedEquipment.h"
#include "models/login/AccountModel.h"
#include "models/login/UserInfoModel.h"
#include "models/mail/MailModel.h"
#include "models/mail/PresentModel.h"
#include "models/map/WarpPointModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/story/BookshelfModel.h"
#include "models/story/UIHollowbardsModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/boss/BossHunter.h"
#include "ui/features/boss/UIDailyBossMenu.h"
#include "ui/features/dungeon/DungeonMenu.h"
#include "ui/features/event/UIEventInfoWindow.h"
#include "ui/features/hud/UIBPRankingWindow.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/features/inventory/UIAdvancedInventoryWindow.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/features/login/InheritanceWindows.h"
#include "ui/features/map/UIExpandMap.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/features/shop/UIStoneDetailWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NpcFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

using EventType = Norwend::Network::mission_protocol::enum_event_type;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIOthersPopupMenuWindow);

static constexpr auto kIndex = WindowIndex::OthersPopupMenuWindow;

// ---- Which buttons can be used

static bool HasExGear() {
    // Pieces alone are enough: without any such equipment, 3 pieces in the inventory still give
    // true.
    return !OwnedEquipment::GetConversionEquioments().empty() ||
           ItemInventoryModel::Get().GetPossessionCount(GameSettingsHelper::ExEquipmentPieceSynthesisItemCode()) > 0;
}
void UIOthersPopupMenuWindow::OnShown() {
    const bool isAway = InstanceDungeonModel::Get().IsNowInstanceDungeon() || WarModel::Get().IsNowWarMode();
    for (auto& button : instanceDungeonDisableButton)
        WhyGrey::EnableButton(button, !isAway, "DIC_WHY_AWAY");
    // Unlike the buttons above, this one depends on war mode but not on an instance dungeon, so it
    // has its own condition and its own reason.
    const bool canParty = FieldPartyModel::IsPartyEnabled() && !WarModel::Get().IsNowWarMode();
    WhyGrey::EnableButton(partyButton, canParty, "DIC_WHY_PARTY_NOT_NOW");
    for (auto& button : withExGear)
        button.SetActive(HasExGear());
    UIUtility::SetActive(achievementButton, PlayGamesService::GetInstance().IsSupported());
    // Each of these can change a badge while the window is open, and each leads to the same full
    // refresh, so ShowNews must stay cheap and safe to repeat.
    Follow(FriendModel::Get().OnUpdateFriendInfo, &UIOthersPopupMenuWindow::ShowNews);
    Follow(MailModel::Get().OnUpDateMailInfoGameMenu, &UIOthersPopupMenuWindow::ShowNews);
    Follow(PresentModel::Get().ReceivablePresentCountUpdate, &UIOthersPopupMenuWindow::ShowNews);
    Follow(BookshelfModel::Get().onUpdateHistoryRewardList, &UIOthersPopupMenuWindow::ShowNews);
    UIHollowbardsModel::Get().LoadGalleryBundle({this, &UIOthersPopupMenuWindow::ShowNews});
    // Sets the badges at once from what is known now, without waiting for an update or for the
    // bundle's callback.
    ShowNews();
}
// Whoever comes back from a window over this one may have looked at what was new.
void UIOthersPopupMenuWindow::TemporirityDisplay(bool show) {
    WindowBase::TemporirityDisplay(show);
    if (show)
        ShowNews();
}
void UIOthersPopupMenuWindow::ShowNews() {
    UIUtility::SetVisibleBadge(badgeController, BadgeManager::CheckFriendMenu());
    UIUtility::SetVisibleBadge(mailBadge, MailModel::Get().GetUnReadMailCount() > 0);
    UIUtility::SetVisibleBadge(presentBadge, BadgeManager::ReceivablePresentCount() > 0);
    // News here lights two badges, its own and the bookshelf's, as one is reached through the
    // other's neighbourhood of stories; new history lights the bookshelf alone.
    const bool hasTieIn = UIHollowbardsModel::Get().HasNews();
    UIUtility::SetVisibleBadge(hollowbardsBadge, hasTieIn);
    UIUtility::SetVisibleBadge(bookshelfBadge, hasTieIn || BookshelfModel::Get().ExistNewHistory());
}

// ---- Pages

void UIOthersPopupMenuWindow::ShowPage(bool isDetails) {
    UIUtility::SetActive(mainRootObject, !isDetails);
    UIUtility::SetActive(subRootObject, isDetails);
    UIUtility::SetLabelText(title, isDetails ? "About" : "More");
}

// The sets are told apart by address, so `set` must point to one of the four members listed here.
// A pointer to anything else would show the root with no set in it. Null matches none of them and
// hides the root as well.
void UIOthersPopupMenuWindow::ShowPop(const Bound<SceneObject>* set) {
    UIUtility::SetActive(popRootObject, set != nullptr);
    for (const auto* other : {&popWebSetObject, &popFishSetObject, &popBossSetObject, &popEventBonusSetObject})
        UIUtility::SetActive(*other, other == set);
}

// However it closes: the next time it asks nothing that the player has forgotten.
void UIOthersPopupMenuWindow::Closed() {
    ShowPop(nullptr);
    WindowBase::Closed();
}

// ---- On to other windows. They lead back here: the menus of battles, which have no previous window, by WayBack.

void UIOthersPopupMenuWindow::CloseForGood() {
    // The action has to be added before Close, which may already run what is queued.
    ActionOnClosed += WindowChangeAction(this, [](WindowBase& window) { window.ClearAction(); });
    Close();
}

// The order counts: the listener hears of the new window first, then the way back is set, and only
// then does this window close.
void UIOthersPopupMenuWindow::HandOver(WindowBase& window, Way way) {
    if (way == Way::Announce)
        CallOnce(OnWindowTransition, window);
    window.previousWindow = kIndex;
    CloseForGood();
}

// The callback works on the window once it is created, which may be after this method has
// returned, so `way` is captured by value. With Way::Over it does nothing, and this menu isn't
// closed.
void UIOthersPopupMenuWindow::Lead(WindowIndex index, Way way) {
    WindowManager::CreateAndOpen<WindowBase>(index, {}, {this, [=, this](WindowBase& window) {
                                                             if (way != Way::Over)
                                                                 HandOver(window, way);
                                                         }});
}

void UIOthersPopupMenuWindow::OnClickStoneDetail() {
    UIStoneDetailWindow::OpenFor(Token::stone, true);
}
void UIOthersPopupMenuWindow::OnClickGoldDetail() {
    UIStoneDetailWindow::OpenFor(Token::gold, true);
}
// It opens once the server has told of him.
void UIOthersPopupMenuWindow::OnClickProfile() {
    using Profile = UIUserInformation;
    WindowManager::PerformedToWindow<Profile>(WindowIndex::UserInformation,
                                              {this, [this](Profile& window) {
                                                   // The way back is set before the request goes out,
                                                   // so it is in place whenever the answer comes.
                                                   HandOver(window, Way::Announce);
                                                   window.Request(UserInfoModel::Get().AccountId, false,
                                                                  Profile::FirstOpenWindowType::None);
                                               }});
}

void UIOthersPopupMenuWindow::OnClickBPRanking() {
    WindowManager::CreateAndOpen<UIBPRankingWindow>({this, [this](UIBPRankingWindow& window) {
                                                         // Filled first, so that whoever hears of it through
                                                         // OnWindowTransition gets a window that is already
                                                         // set up.
                                                         window.SetUp();
                                                         HandOver(window, Way::Announce);
                                                     }});
}

void UIOthersPopupMenuWindow::OnClickInstanceDungeon() {
    constexpr std::uint32_t kDungeon = 1001;
    // This opener hands no window to a callback, so HandOver can't be used; the return is recorded
    // by the two window indices instead.
    DungeonMenu::OpenMenu(kDungeon);
    WayBack::LeadOn(kIndex, WindowIndex::InstanceDungeonMenuWindow);
    CloseForGood();
}

// Having no field scene counts as away too. Whoever waits for this to turn false therefore waits
// until a field exists, the arrival is over and neither a battle nor a special scene is on.
static bool IsLedAway() {
    const auto field = FieldScene::GetInstance();
    return !field || field->IsArriving() || field->IsBattleScene() || FieldScene::IsPlayingSpecialScene();
}
// He has travelled to another place for it.
static Routine ShowSignOnArrival(const char* sign) {
    // `sign` is a bare pointer that is read only after the waits, so it must outlive them; the
    // callers in this class pass literals.
    constexpr double kPatience = 30;
    const auto place = [] {
        return std::pair(UserInfoModel::Get().MasterAreaCode(), UserInfoModel::Get().MasterAreaBlock);
    };
    // Arrival is noticed as a change of the pair of area and block: from area 12, block 3 to area
    // 12, block 4 counts, a warp within block 3 doesn't and ends at the time limit without opening
    // the map.
    const auto before = place();
    // This wait has a limit, so a travel that never comes about doesn't leave the routine waiting.
    // The lambdas may refer to locals, as these live in the routine's frame across the waits.
    if (!co_await Until([&] { return place() != before; }, kPatience))
        co_return;
    co_await Until([] { return !IsLedAway(); });  // the place may have to be downloaded first
    UIExpandMap::OpenToFind(sign);
}

// Whoever wants to fish or cook taps a sign on the map, and walks to it. Where there is none he is asked whether he
// wants to travel to the next one, where he sees it, or looks for it on the map of the world.
void UIOthersPopupMenuWindow::ShowWay(const char* sign, bool hasSign, std::uint32_t warpPoint,
                                      const char* elsewhereKey) {
    // With no sign here the ways left are a warp or the map of the world. While that map is closed
    // to the player he gets a message instead, and this menu stays open.
    if (!hasSign && !WarpPointModel::IsWorldMapOpen())
        return CommonDialogManager::Open_Ok(TextOf(elsewhereKey));
    // The rest waits for the field menu. The lambda below copies its values and uses no member, so
    // it doesn't matter whether this window is still there when it runs.
    CloseForGood();
    WindowManager::ShowFieldMenu([=](UIFieldMenu&) {
        // A sign at hand is sought on the map. Otherwise a known warp point, say 412, opens the
        // warp window, and the sign is shown after the arrival; a warp point of 0 opens the map of
        // the world. The waiting routine belongs to the window manager, because this menu has
        // closed by then.
        if (hasSign)
            UIExpandMap::OpenToFind(sign);
        else if (warpPoint)
            UINorwendWarpWindow::OpenNorwendWarpWindow(
                warpPoint, UINorwendWarpWindow::eTitleType::Normal, false,
                {WindowManager::GetInstance().Get(),
                 [=] { WindowManager::GetInstance()->Start(ShowSignOnArrival(sign)); }});
        else
            UIExpandMap::OpenWorldMap();
    });
}
// The nearest one that is open to the player; 0: none. From where no distances are known it is the first.
static std::uint32_t NearestWater() {
    // Looks up the warp point of the block where the player stands and takes the first open water
    // among the others listed for it. That this is the nearest rests on the list being in order of
    // distance. With waters 7, 9 and 12, of which 7 isn't active, a list of 12, 9 gives 12.
    auto& warps = WarpPointModel::Get();
    const auto waters = GameSettings::GetList("FISHING_WARP_IDS", 0, "");
    const auto isOpenWater = [&](std::uint32_t id) {
        return Contains(waters, static_cast<std::int32_t>(id)) && warps.IsActiveWarpPoint(id);
    };
    const auto& player = UserInfoModel::Get();
    for (const auto& [id, others] : warps.WarpPointsArray())
        if (const auto here = WarpPointTableHelper::Get(id);
            here && here->worldAreaCode == player.MasterAreaCode() && here->areaBlockId == player.MasterAreaBlock)
            for (const auto& other : others)
                if (isOpenWater(other.data->id))
                    return other.data->id;
    // Reached when the player's block has no warp point in the table or none of the others listed
    // for it is open water. Now the order of the setting decides: 7, 9, 12 with 7 not active gives
    // 9.
    const auto first = std::ranges::find_if(waters, isOpenWater);
    return first == waters.end() ? 0 : static_cast<std::uint32_t>(*first);
}
// Water of the same area whose signpost the player has yet to find; null: none. He walks there.
static Ptr<const NorwendData::WarpPointData> WaterBehindTheGate() {
    const auto& player = UserInfoModel::Get();
    // The first match in the order of the setting wins. Ids without a table entry are skipped, and
    // water with an active warp point is left to NearestWater, since the player can travel there.
    for (const std::int32_t id : GameSettings::GetList("FISHING_WARP_IDS", 0, "")) {
        const auto water = WarpPointTableHelper::Get(static_cast<std::uint32_t>(id));
        if (water && water->worldAreaCode == player.MasterAreaCode() && water->areaBlockId != player.MasterAreaBlock &&
            !WarpPointModel::Get().IsActiveWarpPoint(water->id))
            return water;
    }
    return nullptr;
}
void UIOthersPopupMenuWindow::OnClickFishPlaces() {
    // Without a block manager nothing can be searched, so the spot is taken to be here and the map
    // opens rather than a warp being offered.
    const auto blocks = BlockManager::GetInstance();
    const auto isSpot = [](const auto& location) { return location->IsOfType(EventType::fishing_spot); };
    const bool isHere = !blocks || std::ranges::any_of(blocks->ActiveEventLocationList, isSpot);
    // The order of choice is a spot among the active ones, then water in the same area that he can
    // walk to, and only then a warp. NearestWater is asked just for that last case.
    const auto near = isHere ? nullptr : WaterBehindTheGate();
    if (!near)
        return ShowWay("fishing", isHere, isHere ? 0 : NearestWater(), "DIC_OTHERS_MENU_NO_WATER");
    CloseForGood();
    WindowManager::ShowFieldMenu(
        [near](UIFieldMenu&) { AutoMoveWatch::SendAutoMove(near->worldAreaCode, near->areaBlockId, 0); });
}
void UIOthersPopupMenuWindow::OnClickKitchenPlace() {
    const auto field = FieldManager::GetInstance();
    // The list can hold characters of other kinds, which the cast turns into null. An npc without
    // data is passed over as well; of the rest the map icon alone decides.
    const auto isKitchen = [](const auto& entry) {
        const auto* npc = dynamic_cast<const NpcFieldData*>(entry.second.Get());
        return npc && npc->NpcData && npc->NpcData->mapIcon == "kitchen";
    };
    // As with fishing, a missing manager counts as being here.
    const bool isHere = !field || std::any_of(field->CharacterList.begin(), field->CharacterList.end(), isKitchen);
    // There is one configured place and no search for the nearest. The default of 0 means none is
    // known, which ShowWay answers with the map of the world.
    ShowWay("kitchen", isHere, GameSettings::Get<std::uint32_t>("KITCHEN_WARP_ID", 0, "0"),
            "DIC_OTHERS_MENU_NO_KITCHEN");
}

void UIOthersPopupMenuWindow::OnClickDailyBoss() {
    UIDailyBossMenu::OpenFor(UIDailyBossMenu::BossType::Daily, UIDailyBossMenu::BossDifficulty::Easy);
    WayBack::LeadOn(kIndex, WindowIndex::DailyBossMenu);
    CloseForGood();
}
void UIOthersPopupMenuWindow::OnClickBossHunter() {
    // No way back is recorded, as this leads into the field and not to another window. The trip
    // starts only when the field menu is there.
    CloseForGood();
    WindowManager::ShowFieldMenu([](UIFieldMenu&) { BossHunter::GoThere(); });
}
void UIOthersPopupMenuWindow::OnClickTower() {
    // As with the dungeon, the menu is opened by its own opener and the return is kept by WayBack.
    TowerManager::OpenTowerMenu(static_cast<std::uint32_t>(TowerType::Talonwisp));
    WayBack::LeadOn(kIndex, WindowIndex::TowerMenu);
    CloseForGood();
}

void UIOthersPopupMenuWindow::OnClickPictureBook() {
    using Library = UICharacterLibraryWindow;
    WindowManager::CreateAndOpen<Library>({this, [this](Library& window) {
                                               // Set up before it is announced, for the same reason
                                               // as the ranking.
                                               UICharacterPopupMenuWindow::SetUpLibrary(window);
                                               HandOver(window, Way::Announce);
                                           }});
}

void UIOthersPopupMenuWindow::OnClickDismantleExEquipment() {
    UIAdvancedInventoryWindow::OpenDismantling();
}

void UIOthersPopupMenuWindow::OnClickInheritance() {
    // The index to return to goes in as an argument, so neither HandOver nor WayBack is needed.
    UIInheritanceMenu::Show(true, kIndex);
    CloseForGood();
}

void UIOthersPopupMenuWindow::OnClickWarMenu() {
    // The model is asked to open the menu and gives no window back, so the return can only be
    // recorded by index.
    WarModel::Get().RequestWarMenuOpen();
    WayBack::LeadOn(kIndex, WindowIndex::WarMenuWindow);
    Close();
}
void UIOthersPopupMenuWindow::OnClickArenaMenu() {
    WindowManager::CreateAndOpen(WindowIndex::NorwendBattleTopMenu);
    WayBack::LeadOn(kIndex, WindowIndex::NorwendBattleTopMenu);
    Close();
}

void UIOthersPopupMenuWindow::OnClickAchievement() {
    auto& service = PlayGamesService::GetInstance();
    // Set before the calls below, so that a sign-in that fails during either of them is already
    // heard.
    service.SignInFailed = {this, [](int) { CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION")); }};
    AchievementModel::UnlockPlayServiceAchievement();
    service.ShowAchievements();
}

// Whoever presents them puts the menu away. A battle, say, may have closed them.
static Routine ShowBonusAndReturn(LoginBonusModel::EventBonusViewType view) {
    // Must be read before the wait: once the bonus has been presented the menu is put away, and
    // the answer would be lost.
    const bool isInMenu = WindowManager::IsActiveWindow(WindowIndex::GameMenu);
    co_await LoginBonusModel::Get().ViewLoginBonus(view);
    // There is nothing to restore if this window is up again, and it mustn't open over a battle,
    // an arrival or a special scene.
    if (WindowManager::IsActiveWindow(kIndex) || IsLedAway())
        co_return;
    // If the game menu was up, it comes back first and opens this window as its main one;
    // otherwise this window opens by itself. The lambda copies `open`, since the routine may have
    // ended when the menu calls it.
    const WindowChangeAction open([](WindowBase&) { WindowManager::CreateAndOpen(kIndex); });
    if (isInMenu)
        WindowManager::ShowGameMenu([=](UIGameMenu& menu) { menu.OpenMainWindow(open); });
    else
        WindowManager::CreateAndOpen(kIndex);
}
void UIOthersPopupMenuWindow::ShowBonus(BonusView view) {
    // While one bonus is being shown a second click changes nothing, not even the popup.
    if (LoginBonusModel::Get().IsView)
        return;
    ShowPop(nullptr);
    // The routine belongs to the field scene, because this window is put away while it runs.
    // Without a field only the popup closes.
    if (const auto field = FieldScene::GetInstance())
        field->Start(ShowBonusAndReturn(view));
}

// ---- Pages of the web

void UIOthersPopupMenuWindow::OnClickWebHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::HelpTop),
                                {this, [this](UIWebViewWindow& window) { HandOver(window, Way::Announce); }});
}
void UIOthersPopupMenuWindow::OnClickNews() {
    Start(AccountModel::Get().OpenInformation());
}
// From there one comes to the event that runs now, as by its banner.
static void OfferEvent(UIWebViewWindow& page) {
    // The first banner decides, and its param1 is read as the event code: "205" leads to event
    // 205. With no banner in session, or a param1 that isn't a number, the page is offered no way
    // on.
    const auto banners = EventBanners::InSession({{NorwendData::EventBannerType::EventInfo}}, 0);
    const auto code = banners.empty() ? std::nullopt : ParseNumber<std::uint32_t>(banners.front()->param1.Str());
    if (code)
        page.OfferWay({&page, [code] {
                           UIEventInfoWindow::OpenFor(*code);
                           WayBack::LeadOn(kIndex, WindowIndex::EventInfo);
                           // OnClickEvent left this menu open, so it is closed here, by index and
                           // only if the player goes on to the event.
                           WindowManager::Close(kIndex);
                       }});
}
void UIOthersPopupMenuWindow::OnClickEvent() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::EventPage), {this, [](UIWebViewWindow& window) {
                                                                                     // Sets the way back directly, since HandOver would
                                                                                     // also close this menu.
                                                                                     window.previousWindow = kIndex;
                                                                                     OfferEvent(window);
                                                                                 }});
}
void UIOthersPopupMenuWindow::OnClickPublicSite() {
    Device::OpenUrl(GameSettingsHelper::OfficialSiteUrl());
}
void UIOthersPopupMenuWindow::OnClickPublicCommunicationSite() {
    Device::OpenUrl(GameMainObject::AccountSvUrl() + "/");
}
void UIOthersPopupMenuWindow::OnClickYoutube() {
    // The page named by the deployment comes first; the search address from the window's own
    // settings serves when there is none.
    const std::string& films = Deployment::Current().filmsPage;
    UIYoutubeWebViewWindow::OpenWindow(films.empty() ? videoSearchUrl.Get() : films);
}
void UIOthersPopupMenuWindow::OnClickMailForm() {
    CommonDialogManager::Open_OfficialMailForm();
}

// ---- Questions

void UIOthersPopupMenuWindow::OnClickEsc() {
    CommonDialogManager::Open_YesNo(TextOf("DIC_OTHER_POPUP_MENU_ESC_DIALOG"),
                                    {this, [] { ObjectsInView::SendRescue(); }});
}

void UIOthersPopupMenuWindow::OnClickGoToTitle() {
    // Offline there is no connection to drop, so the scene is changed directly. Online the
    // disconnection brings the player to the title, and without a network manager nothing happens.
    const Callback<> leave(this, [] {
        if (GameMainObject::IsOfflineMode())
            TitleScene::RequestSceneMove();
        else if (const auto network = NetworkManager::GetInstance())
            network->DisconnectServer();  // which leads there
    });
    CommonDialogManager::Open_OkCancel(TextOf("DIC_OTHER_POPUP_MENU_GOTO_TITLE_DIALOG"), leave);
}

void UIOthersPopupMenuWindow::OnClickDownLoadData() {
    CommonDialogManager::Open_YesNo(TextOf("DIC_OTHERS_MENU_BUTTON_DOWNLOAD_MSG"),
                                    Callback<>(&GameMainObject::RequestDownloadAllAssetInGame));
}

void UIOthersPopupMenuWindow::OnClickClose() {
    // Beyond what CloseForGood does, this puts the main page back, but only after closing, so the
    // player doesn't see the page switch under his hand. After a hand-over the page stays as it
    // was: whoever left from the details isn't sent to the main page by this code.
    ActionOnClosed += WindowChangeAction(this, [this](WindowBase&) {
        ShowPage(false);
        ShowPop(nullptr);
        ClearAction();
    });
    Close();
}
