/*
 * Runs the chat window, where the chosen tab decides which lines are shown and what the player can
 * say. Show or a toggle sets selectedCategoryType; RefleshCategoryList then derives types_ and
 * limit_ from the stored setting, has OfferTypes fill the input line and RefleshList fill the
 * table. New speech comes through AddChatMessage, which adds one line without a rebuild and leaves
 * the rest to OnFrame. The log's ChatWindowOpend says whether the player wants the chat, apart
 * from whether it is visible now.
 */
#include "UIChatWindow.h"

#include <algorithm>

#include "UIChatConfigWindow.h"
#include "UIChatLines.h"
#include "UIChatShortcutWindow.h"
#include "UIChatStamp.h"
#include "UIChatWindowSizeSetting.h"
#include "UIChatWisperWindow.h"
#include "battle/party/BattleManager.h"
#include "core/constants/SEID.h"
#include "core/constants/UserFlagKey.h"
#include "core/input/KeyInputTransfer.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/FirstSight.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_chattype.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_chattype;
using CategoryType = UIChatWindow::CategoryType;

static auto& StoredChat() {
    return Config::GetGameConfig().ChatSetting;
}

// ---- Opening and closing

// Whoever has a keyboard goes on with his words. The line is ready for them a moment later.
static Routine SelectInput() {
    // The condition does work as well: it selects the input on each check, since the window may
    // not be open at the first one, and ends as soon as some input field has the focus.
    co_await Until(
        [] {
            if (const auto window = WindowManager::GetWindow(WindowIndex::ChatWindow); window && window->IsOpen())
                window->GetObject().FindBelow<UIChatInput>()->Select();
            return static_cast<bool>(InputField::selection);
        },
        2);
}
void UIChatWindow::OpenChatWindow(bool isWisper, std::uint32_t accountId, const std::string& accountName) {
    auto& log = ChatLogModel::Get();
    if (isWisper)
        log.ConfirmWisperUser(accountId);
    log.RemoveBlackListAccountLog();
    WindowManager::CreateAndOpen<UIChatWindow>([=](UIChatWindow& window) {
        // The partner must be set before Show, which refreshes the tab: with account 0 the whisper
        // tab falls back on the first user of the history. The lambda holds copies of the
        // arguments, so it doesn't depend on the caller's string.
        window.partner_ = {isWisper ? accountId : 0, accountName};
        window.Show(isWisper ? CategoryType::WISTPER : StoredChat().Value().SelectedCategoryType);
        ChatLogModel::Get().ChatWindowOpend = true;
    });
    if (isWisper && Interface::pointer.isMouse)
        WindowManager::GetInstance()->Start(SelectInput());
}
void UIChatWindow::ComeBack() {
    // Refreshing instead of calling Show keeps the selected tab, the whisper partner and the
    // scroll position of the tabs.
    WindowManager::CreateAndOpen<UIChatWindow>([](UIChatWindow& window) { window.RefleshCategoryList(); });
}
void UIChatWindow::ToggleChatWindow() {
    WindowManager::RemoveTemporarilyHideWindow(WindowIndex::ChatWindow);
    const auto window = WindowManager::GetWindow(WindowIndex::ChatWindow);
    if (window && window->IsOpen() && FirstSight::IsOf(window->GetObject()))
        return;  // the second half of a double tap
    if (window && window->IsOpen()) {
        ChatLogModel::Get().ChatWindowOpend = false;
        window->Close();
    } else if (Interface::pointer.isMouse) {  // with a mouse there is a keyboard
        WindowManager::GetInstance()->Start(OpenToWrite());
    } else {
        OpenChatWindow();
    }
}
void UIChatWindow::CloseChatWindowCompletly(bool force) {
    if (!force && !WindowManager::IsActiveWindow(WindowIndex::ChatWindow))
        return;
    WindowManager::Delete(WindowIndex::ChatWindow);
    ChatLogModel::Get().ChatWindowOpend = false;
}

// This is a plain function, not a coroutine: the window is asked for as soon as it is called, and
// only the wait for the focus is left to the routine it returns.
Routine UIChatWindow::OpenToWrite() {
    OpenChatWindow();
    return SelectInput();
}

void UIChatWindow::OpenChatFromShortcutKey() {
    auto& keys = KeyInputTransfer::GetInstance();
    const auto menu = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
    if ((!keys.GetKeyOnHeatTime(FieldActionType::Chat1) && !keys.GetKeyOnHeatTime(FieldActionType::Chat2)) ||
        menu->GetFlag(UserFlagKey::IndexMenuItemFieldMenuButton))
        return;
    const auto window = WindowManager::GetWindow<UIChatWindow>();
    if (!window || !window->IsOpen())
        WindowManager::GetInstance()->Start(OpenToWrite());
    else
        window->input->Select();
    // Reached only when the key was acted on; the early return above leaves its heat time as it
    // was.
    keys.ResetHeatTime();
}

void UIChatWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UIChatWindow::OnShown() {
    auto& log = ChatLogModel::Get();
    // OnSpeech and OnRefused touch a single line and OnChange rebuilds the list, while the two
    // tied to OnNews merely ask for new badges in the next frame.
    Follow(log.OnSpeech, &UIChatWindow::AddChatMessage);
    Follow(log.OnRefused, &UIChatWindow::OnRefused);
    Follow(log.OnChange, &UIChatWindow::RefleshList);
    Follow(log.NorwendBattleLogUpdated, &UIChatWindow::NorwendBattleLogUpdated);
    Follow(log.LogConfirmUpdated, &UIChatWindow::OnNews);
    Follow(log.WisperUpdated, &UIChatWindow::OnNews);
    Follow(FieldPartyModel::Get().onJoinStateChanged, &UIChatWindow::RefreshCompany);
    Follow(FieldPartyModel::Get().onPartySearchFilterChanged, &UIChatWindow::RefreshCompany);
    // Close leaves the stamp display as it is, so it is put away here.
    stampDisplay->SetActive(false);
    chatWindowSizeSetting->ShowStored();
}
// Leaves ChatWindowOpend alone. Whoever closes for good clears it first, as OnClickClose and
// ToggleChatWindow do; TemporirityDisplay doesn't, and so can bring the window back later.
void UIChatWindow::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowManager::Close({WindowIndex::ChatStamp, WindowIndex::ChatConfigWindow, WindowIndex::ChatShortcutWindow,
                          WindowIndex::ChatWisperWindow});
    // Ends a resizing that is still going on. The frame's new place is dropped and the contents
    // are active again for the next opening.
    chatWindowSizeSetting->Finish();
    WindowBase::Close();
}
void UIChatWindow::OnClickClose() {
    ChatLogModel::Get().ChatWindowOpend = false;
    Close();
}
void UIChatWindow::TemporirityDisplay(bool show) {
    if (show && !IsOpen() && ChatLogModel::Get().ChatWindowOpend)  // only for whoever had it open
        ComeBack();
    else if (!show && IsOpen())
        Close();
}

// ---- Tabs

// The world names them, whatever the player calls his filters.
void UIChatCategoryToggleCell::OnWake() {
    labelTitle->text = GameSettingsHelper::ChatInitialCategoryName(static_cast<std::uint32_t>(CategoryType.Get()));
}
void UIChatCategoryToggleCell::OnClick() {
    auto* window = GetObject().FindAbove<UIChatWindow>();
    // Unlike OnToggleValueChanged, this doesn't ask whether the tab is already selected, so a tap
    // on the open whisper tab still lets the player change the partner.
    if (window && CategoryType == UIChatWindow::CategoryType::WISTPER)
        window->OnWisperClicked();
}
COMPONENT(UIChatCategoryToggleCell);

void UIChatWindow::Show(CategoryType type) {
    // Set before the toggles: should one of them report its change, OnToggleValueChanged finds the
    // type already selected and doesn't refresh a second time.
    selectedCategoryType = type;
    for (auto& tab : chatCategoryTabs)
        tab.toggle->Set(tab.CategoryType == type, false);
    RefleshCategoryList();
    categoryListScrollView->ResetPosition();
}
void UIChatWindow::OnToggleValueChanged() {
    const auto* tab = Toggle::current ? Toggle::current->GetObject().Find<UIChatCategoryToggleCell>() : nullptr;
    if (!tab || !Toggle::current->IsOn() || tab->CategoryType == selectedCategoryType)
        return;
    selectedCategoryType = tab->CategoryType;
    RefleshCategoryList();
}

bool UIChatWindow::IsTabShown(const ChatSetting::Category& category) const {
    // Three rules: the war group tab follows the war alone, whatever the setting says; an ordinary
    // tab needs Active or ActiveFixed; an event tab needs Active and an open event, so ActiveFixed
    // by itself doesn't show it.
    if (category.Type == CategoryType::WARGROUP)
        return WarModel::UpdateChatEnable();
    if (!ChatLogModel::IsEvent(category.Type))
        return category.Active || category.ActiveFixed;
    return category.Active && ChatLogModel::IsEventOpen(category.Type);
}
void UIChatWindow::SetupCategoryTab(const ChatSetting& setting) {
    for (auto& tab : chatCategoryTabs) {
        const auto category = std::find_if(setting.Categories.begin(), setting.Categories.end(),
                                           [&](const auto& one) { return one.Type == tab.CategoryType; });
        // A tab without an entry in the setting is hidden.
        const bool isShown = category != setting.Categories.end() && IsTabShown(*category);
        UIUtility::SetActive(tab, isShown);
        // Only a selected event tab is given up here. Another kind of tab that has been hidden
        // stays selected until OnSettingClosed deals with it.
        if (!isShown && ChatLogModel::IsEvent(selectedCategoryType) && tab.CategoryType == selectedCategoryType)
            selectedCategoryType = CategoryType::WORLD;  // the event is over
    }
    // A loop of its own, because the one above may change the selection after some tabs have
    // already been passed.
    for (auto& tab : chatCategoryTabs)
        tab.toggle->Set(tab.CategoryType == selectedCategoryType, false);
    hasNews_ = true;
}

void UIChatWindow::RefleshCategoryList() {
    auto setting = StoredChat().Value();
    // Must come before SetupCategoryTab, which hides each tab that the setting doesn't list.
    setting.AddLaterTabs(ChatLogModel::Get().MasterChatSetting());
    SetupCategoryTab(setting);
    // Stored after SetupCategoryTab, which may have fallen back to WORLD. OpenChatWindow starts
    // from this value next time.
    setting.SelectedCategoryType = selectedCategoryType;
    StoredChat().SetValue(setting);
    const auto category = setting.GetCategory(selectedCategoryType);
    if (selectedCategoryType == CategoryType::WISTPER) {
        const auto known = Config::GetGameConfig().DirectChatHistory.Value().Users;
        // A partner who is already set is kept. Without one and without a history the account
        // stays 0, and OfferTypes shows the hint on how to whisper.
        if (!partner_.account && !known.empty())
            partner_ = {known.front().Id, known.front().Name};
        types_ = {enum_chattype::wisper};
    } else {
        types_ = category ? category->ChatTypes : std::vector<std::int32_t>();
    }
    OfferTypes();
    limit_ = 0;
    // The strictest type rules the tab: limits of 100, 50 and 80 give 50. The first type sets the
    // value, since a minimum with the initial 0 would stay 0. Negative limits count as 0, and
    // without types the limit is 0, so that AddChatMessage adds nothing.
    for (const std::int32_t type : types_) {
        const auto limit = static_cast<std::size_t>(std::max(0, GameSettingsHelper::ChatLogLimit(type)));
        limit_ = type == types_.front() ? limit : std::min(limit_, limit);
    }
    RefleshList();
}

// OnFrame compares this with company_, so entering a battle or joining a guild changes the offer
// without an event of its own. The OpenGuildChat setting counts as having a guild.
UIChatWindow::Company UIChatWindow::CompanyNow() {
    return {ChatLinks::IsInBattle(),
            GuildModel::Get().IsBelongingGuild() || Config::GetGameConfig().OpenGuildChat.value()};
}

// Those of the tab in which the player can say something now.
void UIChatWindow::OfferTypes() {
    company_ = CompanyNow();
    // The hint depends on the guild and the partner, so it is chosen anew whenever the offer is.
    silenceLabel->text = selectedCategoryType == CategoryType::NORWEND_BATTLE
                             ? "Invitations to wagon battles come here."
                         : selectedCategoryType == CategoryType::GUILD && !company_.hasGuild
                             ? "Members of a guild talk here. Join one, or start your own!"
                         : selectedCategoryType == CategoryType::WISTPER && !partner_.account
                             ? "Tap somebody's face, then \"Whisper\": only the two of you will read it."
                             : "Nobody has said a word yet. Say hello!";
    if (selectedCategoryType == CategoryType::WISTPER)
        return input->OfferWhisper(partner_);
    const auto& silent = ChatLogModel::SystemChatTypes;
    std::vector<std::uint32_t> types;
    for (const std::int32_t type : types_) {
        const bool isOfBattle = type == enum_chattype::battle || type == enum_chattype::raidbattle;
        // In the tab of the wagon battles this type can only be read. In another tab that lists
        // it, it is offered unless it is among the silent ones.
        const bool isInvitation =
            type == enum_chattype::norwendbattle && selectedCategoryType == CategoryType::NORWEND_BATTLE;
        const bool isWhisper = type == enum_chattype::wisper;  // has a tab of its own, which says to whom
        if (!Contains(silent, type) && !isInvitation && !isWhisper && (!isOfBattle || company_.isInBattle) &&
            (type != enum_chattype::guild || company_.hasGuild))
            types.push_back(static_cast<std::uint32_t>(type));
    }
    const auto placeOf = [this](std::uint32_t type) {  // what isn't in the order stands first
        const auto place = std::find(chatTypeOrder->begin(), chatTypeOrder->end(), type);
        return place == chatTypeOrder->end() ? -1 : place - chatTypeOrder->begin();
    };
    // Stable, so that types missing from the order, which all get -1, keep the order of the tab.
    // With the order 5, 2 and the types 2, 9, 5 the places are 1, -1, 0, and the result is 9, 5,
    // 2.
    std::stable_sort(types.begin(), types.end(),
                     [&](std::uint32_t a, std::uint32_t b) { return placeOf(a) < placeOf(b); });
    const bool isAway = InstanceDungeonModel::Get().IsNowInstanceDungeon() || WarModel::Get().IsNowWarMode();
    const bool hasNear = Contains(types, enum_chattype::normal);
    const std::uint32_t near = enum_chattype::normal;
    // The preselected type is the first after sorting, except in an instance dungeon or a war,
    // where normal chat goes first if it is offered. With party before normal, that means party
    // outside and normal inside. Without any type it is 0.
    input->Offer(selectedCategoryType, types, types.empty() ? 0 : isAway && hasNear ? near : types.front());
}

// Those of the whispers are of others than the one who is listened to.
void UIChatWindow::UpdateBadges() {
    const auto& log = ChatLogModel::Get();
    for (auto& tab : chatCategoryTabs) {
        const CategoryType type = tab.CategoryType;
        // The whisper tab can bear a badge even while it is selected. Any other selected tab bears
        // none, as its lines are confirmed while they are shown.
        tab.badgeController->SetVisible(type == CategoryType::WISTPER
                                            ? log.ShouldShowBadgeWhisper()
                                            : type != selectedCategoryType && log.ShouldShowBadgeCategory(type));
    }
}

// ---- Lines

bool UIChatWindow::IsSelf(const Line& line) {
    return line.AccountId == (ChatLinks::IsInBattle() ? BattleManager::SelfPlayerID() : UserInfoModel::Get().AccountId);
}

bool UIChatWindow::Belongs(const Line& line) const {
    // The type must be one of the tab's before anything else counts. Guild and party lines then
    // have matching rules of their own.
    if (!Contains(types_, static_cast<std::int32_t>(line.ChatType)))
        return false;
    if (line.ChatType == enum_chattype::guild)
        return ChatLogModel::IsMatchGuildChatInfoInCategory(line, selectedCategoryType);
    if (line.ChatType == enum_chattype::party)
        return ChatLogModel::IsMatchPartyChatInfoInCategory(line, selectedCategoryType);
    // Narrows event tabs only: there, a line of another event is left out, while a line that
    // belongs to no event passes. In an ordinary tab event lines pass too. EventChatIndex is
    // compared with the number of the category itself.
    return !ChatLogModel::IsEvent(selectedCategoryType) || !line.IsEventChat ||
           line.EventChatIndex == static_cast<int>(selectedCategoryType);
}

void UIChatWindow::RefleshList() {
    const auto setting = StoredChat().Value();
    auto lines = ChatLogModel::Get().GetChatLogList(types_, limit_, partner_.account);
    // The filter runs on what the log gave for limit_, so fewer lines than that may be left.
    std::erase_if(lines, [this](const Info& line) { return !Belongs(*line); });
    chatTable->Show(lines, {setting.MessageFontSize, setting.MessageStampType});
    // Everything in the table counts as read at once, without waiting for OnFrame.
    Confirm();
}
void UIChatWindow::RefreshCompany() {
    if (selectedCategoryType == CategoryType::GUILD || selectedCategoryType == CategoryType::PARTY)
        RefleshList();
}
void UIChatWindow::NorwendBattleLogUpdated() {
    if (selectedCategoryType == CategoryType::NORWEND_BATTLE)
        RefleshList();
}

void UIChatWindow::AddChatMessage(const Info& info) {
    // A whisper is judged by its speaker: one from the partner or from the player himself is
    // taken, one from a third person isn't. With partner 7, a whisper from account 9 is not added,
    // whichever tab is open.
    const bool isOfOthers =
        info->ChatType == enum_chattype::wisper && info->AccountId != partner_.account && !IsSelf(*info);
    if (!limit_ || isOfOthers || !Belongs(*info))
        return;
    chatTable->Add(info);
    // Trimmed after adding, so the new line stays and the oldest goes: with a limit of 100, the
    // 101st line pushes out the first.
    chatTable->KeepLatest(limit_);
    isRead_ = false;
}
void UIChatWindow::OnRefused(const Info& info) {
    chatTable->Remove(info);
}

// Many lines may come at once: what they change beside themselves is done once a frame.
void UIChatWindow::OnFrame() {
    chatWindowSizeSetting->FollowScreen();
    // OfferTypes stores the new company, so this runs once for each change and not in each frame.
    if (company_ != CompanyNow())
        OfferTypes();
    // Comes before the badges: if confirming raises OnNews, hasNews_ is picked up a few lines
    // below in the same frame. The exchange resets the flag first, so ten new lines in a frame are
    // confirmed once.
    if (!std::exchange(isRead_, true))
        Confirm();
    if (std::exchange(hasNews_, false))
        UpdateBadges();
}
void UIChatWindow::Confirm() {
    auto& log = ChatLogModel::Get();
    // Whispers are confirmed for one person, other tabs as a whole. Whispers from anybody but the
    // partner therefore stay unread while this tab is open.
    if (selectedCategoryType == CategoryType::WISTPER)
        log.ConfirmWisperUser(partner_.account);
    else
        log.ConfirmChatCategory(selectedCategoryType);
}

void UIChatWindow::OnClickStampMessage(const std::string& picture) {
    stampPicture->spriteName = picture;
    stampDisplay->SetActive(true);
}
void UIChatWindow::OnClickHideStampDisplay() {
    stampDisplay->SetActive(false);
}

// ---- The windows that it opens

void UIChatWindow::OnClickEmojiButton() {
    // A stamp is something said, so there is nothing to choose where the player can't write. The
    // shortcuts follow the same rule.
    if (!input->CanWrite())
        return;
    WindowManager::CreateAndOpen<UIChatStamp>([](UIChatStamp& window) { window.Setup(); });
}
void UIChatWindow::OnClickShortcutButton() {
    if (!input->CanWrite())
        return;
    WindowManager::CreateAndOpen<UIChatShortcutWindow>([](UIChatShortcutWindow& window) { window.SetUp(); });
}
void UIChatWindow::OnClickSetting() {
    WindowManager::CreateAndOpen<UIChatConfigWindow>({this, [this](UIChatConfigWindow& window) {
                                                          window.SetUp();
                                                          window.ActionOnClose = {this, [this](WindowBase& closed) {
                                                                                      // Taken off before the work is done, so a later
                                                                                      // closing doesn't run it again unless OnClickSetting
                                                                                      // has set it anew.
                                                                                      closed.ClearAction();
                                                                                      OnSettingClosed();
                                                                                  }};
                                                      }});
}
// Who has put away the tab that he was in reads what everybody reads.
void UIChatWindow::OnSettingClosed() {
    // Must come first: it shows and hides the tabs by the changed setting, and the loop below
    // reads the result. An ended event has already fallen back to WORLD in there; the loop catches
    // ordinary tabs, and Show then refreshes once more.
    RefleshCategoryList();
    for (const auto& tab : chatCategoryTabs)
        if (tab.CategoryType == selectedCategoryType && !tab.GetObject().IsActive())
            return Show(CategoryType::WORLD);
}
void UIChatWindow::OnClickSizeSetting() {
    chatWindowSizeSetting->Begin();
}
void UIChatWindow::OnWisperClicked() {
    // With nobody in the history there is no one to choose, so the player gets a message instead
    // of the window.
    if (Config::GetGameConfig().DirectChatHistory.Value().Users.empty())
        return ChatLinks::Tell("DIC_CHAT_EMPTY_WISPER_PLAYER_MESSAGE");
    WindowManager::CreateAndOpen<UIChatWisperWindow>([](UIChatWisperWindow& window) { window.SetUp(); });
}

COMPONENT(UIChatWindow);
