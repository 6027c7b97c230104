/*
 * Carries out a tap on a button of the event page: reads the button's type and parameters and
 * opens the matching window, web page or scene. OnClickMine handles the types whose first
 * parameter is unused, text or a 64-bit code, and passes the others to OpenByCode. Where the way
 * back is set through a window index, the order is Leave, open the target, then ReturnFrom.
 * Buttons for bosses and enemies ask the server first and share asked_ and answer_ until the reply
 * comes. The current page is noted at the tap, so that the way back can open it again.
 */
#include <algorithm>

#include "UIEventBossRewardWindow.h"
#include "UIEventInfoButton.h"
#include "UIEventInfoWindow.h"
#include "UIWorldChallengeWindow.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/guild/GuildModel.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "models/login/UserFlagModel.h"
#include "ui/features/achievement/UIEventAchievmentListMenu.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/guild/UIGuildChallengeInfoWindow.h"
#include "ui/features/library/UIEventEnemyLibraryEnemyListWindow.h"
#include "ui/features/library/UIEventEnemyLibraryMissionListWindow.h"
#include "ui/features/lottery/UIBoxLotteryWindow.h"
#include "ui/features/lottery/UILotteryWindow.h"
#include "ui/features/map/UIEventWarpWindow.h"
#include "ui/features/norwend/UINorwendFacilityDescriptionWindow.h"
#include "ui/features/quest/UIQuestBoardMenu.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/features/raid/UIRaidBossListMenu.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- Away from the page and back

void UIEventInfoButton::Leave() const {
    WindowManager::Close(WindowIndex::EventInfo);
}
// Event and page are copied into the callback, so it doesn't need this button when it runs.
// Without a window manager the result is an empty callback.
Callback<> UIEventInfoButton::ToThisPage() const {
    const auto windows = WindowManager::GetInstance();
    if (!windows)
        return {};
    return {windows.Get(), [event = eventCode_, page = page_] { UIEventInfoWindow::OpenOn(event, page); }};
}
// Has to be called after the target was opened, because it looks the window up by its index and
// sets the close action on it.
void UIEventInfoButton::ReturnFrom(WindowIndex index) const {
    const auto comeBack = GetMoveCloseAction();
    WindowManager::PerformedToWindow<WindowBase>(
        index, [comeBack](WindowBase& window) { window.ActionOnClose = WayBack::To(comeBack); });
}

// ---- A tap. What isn't the number that it should be leads nowhere.

void UIEventInfoButton::OnClickMine() {
    const auto page = WindowManager::GetWindow<UIEventInfoWindow>();
    // A tap is ignored until the event page exists and is initialized, since its current page is
    // read next.
    if (!page || !page->IsInitialize())
        return;
    page_ = page->Page();
    using Quests = UIQuestWindow;
    // The same text is read in both widths: lottery and character codes take 64 bits, the codes
    // for OpenByCode 32. Types that use param1 as text, or not at all, ignore both results.
    const auto code = ParseNumber<std::uint32_t>(param1.Get());
    const auto longCode = ParseNumber<std::uint64_t>(param1.Get());
    // The quest window takes the way back as an argument, so ReturnFrom isn't needed here.
    const auto openQuests = [this](const Quests::Categories& categories, Quests::QuestViewType tab) {
        Leave();
        Quests::OpenFor(categories, tab, GetMoveCloseAction());
    };
    switch (buttonType) {
        case ButtonType::None:
            return;
        case ButtonType::Help:
            return UIWebViewWindow::OpenWindow(UIWebView::GetUrl(param1.Get()));
        case ButtonType::MultipleZodo:
            return OpenPageByFlags();
        case ButtonType::EventAchievement:
            return UIEventAchievmentListMenu::OpenList();
        case ButtonType::EventQuest:
            return openQuests(Quests::CategoriesSubQuest, Quests::QuestViewType::EVENT);
        case ButtonType::EventMission:
            return openQuests(Quests::CategoriesMission, Quests::QuestViewType::EVENT);
        case ButtonType::QuestBoardList:
            return openQuests(Quests::CategoriesBoard, Quests::QuestViewType::BOARD);
        case ButtonType::WeeklyRaid:
            Leave();
            WindowManager::CreateAndOpen<UIRaidBossListMenu>([](UIRaidBossListMenu& menu) { menu.CallTabWeekly(); });
            return ReturnFrom(WindowIndex::RaidBossListMenu);
        case ButtonType::Gacha:
            // The lottery opens before the page is left, so the player stays on the page when it
            // can't be opened.
            if (longCode && UILotteryWindow::OpenIfInstalled(*longCode))
                Leave();
            return;
        case ButtonType::Story:
            return OpenStory(longCode.value_or(0));
        default:
            // The remaining types all need a 32-bit code; without one the tap ends here and the
            // page stays open.
            if (code)
                OpenByCode(*code);
    }
}
void UIEventInfoButton::OpenByCode(std::uint32_t code) {
    switch (buttonType) {
        case ButtonType::EventBossReward:
            return AskForBosses(code);
        case ButtonType::EventEnemyLibrary:
        case ButtonType::EventEnemyLibraryProgress:
            return AskForEnemies(code);
        case ButtonType::GuildChallenge:
            return OpenGuildChallenge(code);
        case ButtonType::Drama:
            // A scene takes two numbers, and the second is checked before anything closes. With
            // isReturn set, the event page stays open while the scene is started.
            if (const auto scene = ParseNumber<std::int32_t>(param2.Get())) {
                if (!isReturn)
                    Leave();
                UIDrama::Play(static_cast<std::int32_t>(code), *scene);
            }
            return;
        case ButtonType::Shop:
            // The shop needs a category as well as a code; if param2 isn't a number, the page
            // stays open.
            if (const auto category = ParseNumber<std::uint32_t>(param2.Get())) {
                Leave();
                UIShopWindow::OpenShopWindow(code, *category, {}, GetMoveCloseAction());
            }
            return;
        case ButtonType::Tutorial:
            Leave();
            UINorwendFacilityDescriptionWindow::Create(code, {});
            return ReturnFrom(WindowIndex::NorwendFacilityDescriptionWindow);
        case ButtonType::WorldChallenge:
            // Looked up before Leave, so an unknown code doesn't close the page with nothing to
            // follow it.
            if (!Tables().PartialData->WorldChallengeTable.Find(code))
                return;
            Leave();
            UIWorldChallengeWindow::Show(code);
            return ReturnFrom(WindowIndex::WorldChallenge);
        case ButtonType::EventWarp:
            Leave();
            UIEventWarpWindow::OpenEventWarpWindow(code, true, {});
            return ReturnFrom(WindowIndex::EventWarpWindow);
        case ButtonType::BoxLottery:
            Leave();
            UIBoxLotteryWindow::OpenFor(code);
            return ReturnFrom(WindowIndex::BoxLotteryWindow);
        case ButtonType::QuestBoard:  // which always leads back
            Leave();
            // Takes ToThisPage directly, not GetMoveCloseAction as the other ways do. Title and
            // way back are worked out now and kept in the callback by value.
            return WindowManager::CreateAndOpen<UIQuestBoardMenu>(
                [=, title = TextOf(param2.Get()), comeBack = ToThisPage()](UIQuestBoardMenu& board) {
                    board.Setup(code, title, comeBack);
                });
        default:
            return;
    }
}

void UIEventInfoButton::OpenStory(std::uint64_t character) const {
    const auto hero = CharacterTableHelper::GetBaseCharacterData(character);
    // The hero is looked up before Leave, so a code that finds nobody leaves the page as it was.
    if (!hero)
        return;
    Leave();
    UIStoryWindow::OpenStoryWindow(*hero, UIStoryWindow::Tab::MainStory, GetMoveCloseAction());
}
void UIEventInfoButton::OpenGuildChallenge(std::uint32_t code) const {
    // Players without a guild get a message on top of the page, which isn't closed in this case.
    if (!GuildModel::Get().IsBelongingGuild())
        return CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_CHALLENGE_NEEDS_GUILD"));
    Leave();
    UIGuildChallengeInfoWindow::Show(code);
    ReturnFrom(WindowIndex::GuildChallengeInfoWindow);
}

// Pages by what the player has reached: category and index of a flag, and the page that belongs to it, again and again.
void UIEventInfoButton::OpenPageByFlags() const {
    const auto& pages = param3.Get();
    // The list must consist of whole groups of three. An empty list, or one of four entries, opens
    // nothing at all, not even the page in param1.
    if (pages.empty() || pages.size() % 3)
        return;
    std::string path = param1;
    for (std::size_t i = 0; i < pages.size(); i += 3)
        if (UserFlagModel::GetCategory(pages[i])->GetFlag(pages[i + 1])) {
            path = pages[i + 2];
            break;
        }
    if (!path.empty())
        UIWebViewWindow::OpenWindow(UIWebView::GetUrl(path));
}

// ---- What the server tells first

template <class Events>
static auto Find(const Events& events, std::uint32_t code) {
    // Gives a pointer into the caller's list, or null if no entry has the code. It is valid only
    // as long as that list.
    const auto found =
        std::find_if(events.begin(), events.end(), [=](const auto& event) { return event.eventcode == code; });
    return found == events.end() ? nullptr : &*found;
}

void UIEventInfoButton::AskForBosses(std::uint32_t event) {
    auto& model = EventBossModel::Get();
    asked_ = event;
    // Ends an earlier wait, also one for enemies, so that two taps don't bring two windows.
    // Listening starts before the request goes out, so the reply can't come too early to be heard.
    answer_.End();
    answer_.Add(model.OnReceiveEventBossInfos, this, &UIEventInfoButton::OnBosses);
    model.RequestEventInformation(event);
}
void UIEventInfoButton::OnBosses(const Bosses& events) {
    // One reply per tap is enough; without this, later news from the model would open the window
    // again.
    answer_.End();
    // The reply may cover several events. If the one asked for isn't among them, the page stays
    // open.
    const auto* event = Find(events, asked_);
    if (!event)
        return;
    Leave();
    UIEventBossRewardWindow::OpenFor(EventBossModel::GetEventBossInfos(*event));
    ReturnFrom(WindowIndex::EventBossRewardWindow);
}

void UIEventInfoButton::AskForEnemies(std::uint32_t event) {
    auto& model = EventEnemyLibraryModel::Get();
    asked_ = event;
    // Same order as for bosses: drop the old wait, listen, then ask.
    answer_.End();
    answer_.Add(model.OnReceiveEventEnemyLibraryInformation, this, &UIEventInfoButton::OnEnemies);
    model.RequestEventEnemyLibraryInformation(event);
}
void UIEventInfoButton::OnEnemies(const Enemies& events) {
    answer_.End();
    if (!Find(events, asked_))
        return;
    Leave();
    // Both enemy buttons send the same request, and only here does the type decide between the
    // list of enemies and the progress window.
    if (buttonType == ButtonType::EventEnemyLibrary) {
        UIEventEnemyLibraryEnemyListWindow::OpenFor(asked_, &UIEventEnemyLibraryMissionListWindow::OpenFor);
        ReturnFrom(WindowIndex::EventEnemyLibraryEnemyListWindow);
    } else {
        UIEventEnemyLibraryProgressWindow::OpenFor(asked_);
        ReturnFrom(WindowIndex::EventEnemyLibraryProgressWindow);
    }
}
