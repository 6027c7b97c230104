/*
 * Leads the player from the loading screen into the field, after a journey to another area or to
 * another block of the same one. The server's messages start and stop the fades, and the scene's
 * state picks which arrival runs. In a new area the daily bonuses and news come one after the
 * other, then the windows he came from, and only then is the state set to AreaScene. A last
 * question may follow. Each step is awaited in a routine that can be stopped halfway, so flags are
 * set or cleared early where a step must not be repeated.
 */
#include "FieldArrival.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/party/BattleManager.h"
#include "core/GameTime.h"
#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/managers/AutoSearchManager.h"
#include "field/managers/DailyBossManager.h"
#include "field/managers/TowerManager.h"
#include "field/scene/AreaEntry.h"
#include "field/scene/ColosseumEntry.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldDramas.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNotices.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldWarps.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/StoryType.h"
#include "masterdata/TextOf.h"
#include "masterdata/WorldAreaData.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/IDailyProcess.h"
#include "models/announce/DailyAnnounceModel.h"
#include "models/arena/ArenaModel.h"
#include "models/character/AutoTrainingModel.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/guild/GuildModel.h"
#include "models/hud/DailyBuffModel.h"
#include "models/hud/FeedModel.h"
#include "models/inventory/AutoSellModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/AccountModel.h"
#include "models/login/LoginBonusModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/lottery/LotteryModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/promotion/PromotionModel.h"
#include "models/shop/ShopModel.h"
#include "models/shop/SubscriptionModel.h"
#include "models/story/StoryMode.h"
#include "models/story/StoryModel.h"
#include "models/war/WarModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/friend/UISupportResultWindow.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/features/story/UIRetryBattleListWindow.h"
#include "ui/features/story/UIStoryStartEndWindow.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/OnlyByPlayer.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

using State = FieldScene::InternalStateType;
using GameSceneType = NorwendSceneManager::GameSceneType;

FieldArrival::FieldArrival(FieldScene& scene) : scene_(scene) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_screen_fade_in, &FieldArrival::OnScreenFadeIn);
    On(&Server::A2C_screen_fade_out, &FieldArrival::OnScreenFadeOut);
    On(&Server::A2C_response_support_history, &FieldArrival::OnRecvRequestGetSupportHistory);
}

// ---- Fades

void FieldArrival::OnScreenFadeIn() {
    if (scene_.IsBuilding())
        return;  // it was for the place before
    // An arrival that still runs is broken off, so that two never tell the news at once.
    Stop();
    fadeIn_ = scene_.Start(ScreenFadeIn(false));
}
// Journeys wait until the news are told, which the player has to see, and cover the screen themselves.
void FieldArrival::OnScreenFadeOut() {
    if (isOnLoginProcess_)
        return;
    Stop();
    fadeOut_ = scene_.Start(ScreenFadeOut());
}
// The flag has to be cleared by hand: a stopped routine no longer reaches the line that does so,
// and OnScreenFadeOut would go on ignoring the server.
void FieldArrival::Stop() {
    fadeIn_.Stop();
    fadeOut_.Stop();
    isOnLoginProcess_ = false;
}
Routine FieldArrival::ScreenFadeOut() {
    co_await NorwendSceneManager::GetInstance()->FadeAndPlayLoading(GameSceneType::Field, true);
}
Routine FieldArrival::ScreenFadeIn(bool isFromEvent) {
    // In any state but these two just the loading screen is cleared, with no news and no change of
    // state.
    if (scene_.InternalState() == State::AreaInitalize)
        co_await ScreenFadeInFromAreaInitialize(isFromEvent);
    else if (scene_.InternalState() == State::AreaBlockMove)
        co_await ScreenFadeInFromAreaBlockMove(isFromEvent);
    else
        co_await NorwendSceneManager::GetInstance()->FadeAndStopLoading();
}

// ---- In an area

// Whoever has left the game at the end of a chapter hears of its reward when he comes back.
static bool TellOfChest() {
    using Models::StoryModel;
    // The first chapter with a waiting chest ends the search. Others are left for another call, so
    // that one window opens at most.
    for (const auto& [hero, unused] : Tables().CharacterStoryTable)
        for (const auto& chapter : StoryModel::GetStoriesByCharacterBaseCode(hero, NorwendData::StoryType::NORMAL))
            if (StoryModel::ChestOf(chapter) == Models::Chest::Waiting) {
                WindowManager::CreateAndOpen<UIStoryStartEndWindow>(
                    [story = chapter.StoryData](UIStoryStartEndWindow& window) { window.SetupEnd(*story); });
                return true;
            }
    return false;
}

Routine FieldArrival::ScreenFadeInFromAreaInitialize(bool isFromEvent) {
    const auto field = FieldManager::GetInstance();
    // After a story or offline, the news, the notices and the way back to a menu are all left out,
    // but the rest of the arrival still runs.
    const bool tellsNews = !isFromEvent && !GameMainObject::IsOfflineMode();
    bool isArenaForgotten = false, isFirst = false;  // since the login
    // Set before the first wait, so that a fade-out from the server can't cut off the news while
    // they are told.
    isOnLoginProcess_ = true;
    field->OnInitializeAreaLoadEnd();
    co_await NorwendSceneManager::GetInstance()->FadeAndStopLoading();
    Models::AccountModel::Get().NoteArrival();
    Models::AutoSellModel::Get().ExecuteReservedAutoSellItem();  // the player reads of it
    isWarNotified_ = false;
    Models::DailyAnnounceModel::GetInstance().isCheckedFlagGacha = tellsNews;
    if (tellsNews) {
        if (const auto wait = WaitUIProcessController::GetInstance())
            co_await wait->WaitForNextProcessStart();
        // The news would otherwise open on top of a story or an event scene that is still playing.
        co_await Until([&] { return !StoryMode::IsDramaMode && !scene_.IsPlayingEventScene(); });
        const auto area = FieldScene::GetCurrentAreaData();
        // Areas with a leaveAreaCode skip just the daily windows; the notices below come there as
        // well.
        if (area && !area->leaveAreaCode)
            co_await ShowDailyProcesses();
        // The routine itself is awaited here, so the callback has nothing to do.
        const Callback<> nobodyWaits;
        co_await Models::DailyBuffModel::Get().UpdateDailyBuffDataProcessor(nobodyWaits);
        co_await scene_.Colosseum->ShareReplayData();
        // This must be read before LotteryNewLineupNotification, which sets the same flag. Later
        // it also decides whether TellOfChest is called.
        isFirst = !Models::UserInfoModel::Get().LotteryNewLineUpNotified;
        if (isFirst)
            Models::ColosseumModel::Get().TellOfLeftMatch();
        if (const auto search = AutoSearchManager::GetInstance())
            search->TellIfTooShort();
        LotteryNewLineupNotification();
        // True unless the arena's menu has been reopened, which still needs the previous opponent.
        // Without news it stays false, and the opponent is kept for a later arrival.
        isArenaForgotten = !AutomaticallyOpenWindow();
        Models::ShopModel::RequestIsOpenedListingShop();
    }
    scene_.HasCompletedPerformanceOfAfterAreaInitialization = true;
    OpenWindowsAfterBattles();
    scene_.Warps->ShowFailedOrder();
    auto& user = Models::UserInfoModel::Get();
    // The mark spares both flags for one arrival: if it is set, it is cleared and they stay as
    // they are. At the next arrival without it they are reset.
    if (!std::exchange(user.IsUpdatedFailOrderData, false))
        user.IsNotifiedMaxQuestNum = user.IsNotifiedMaxMissionNum = false;
    Models::InstanceDungeonModel::Get().OpenGetItemListIfAreaMoveAndNotEmpty();
    field->Dramas->ShowInformationWindow();  // not beside the lists of battles
    // Cleared only now, since OpenWindowsAfterBattles reads both flags. If they stayed, the lists
    // would open again at the next arrival.
    field->Battles->IsEndMemoriesBattle = field->Battles->IsEndRetryBattle = false;
    if (isArenaForgotten)
        Models::ArenaModel::Get().ClearPreviousOpponentPlayerInfo();
    FieldBattles::SendGetBattleTeamFlag();
    DailyBossManager::GetInstance()->ShowBossChallengeDropRewards();
    field->OnFinishInitializeArea();
    if (!Models::AutoTrainingModel::Get().IsInited)
        Models::AutoTrainingModel::Get().SendRequestGetAllTraningInfo();
    // Until this tutorial is done the preset is not requested, and each arrival checks again.
    if (!Models::NorwendBattleModel::Get().IsInited &&
        TutorialManager::IsTutorialEnd(Models::UserFlagKey::IndexTutorialNorwendBattleTopMenu))
        Models::NorwendBattleModel::Get().RequestSelfPreset();
    Models::ShopModel::Get().OnScreenFadeInFromAreaInitialize();
    co_await PlayPromotions();
    Models::SubscriptionModel::Get().OnScreenFadeInFromAreaInitialize();
    scene_.SetInternalState(State::AreaScene);
    isOnLoginProcess_ = false;
    // A block move that was queued in the meantime goes first, and the questions below are dropped
    // for this arrival.
    if (scene_.Areas->StartQueuedBlockMove())
        co_return;
    // The order matters: TellOfChest opens a window as it answers, so it is called last, and only
    // at the first arrival with neither window open. If it does open one, AskWhatIsNew is left
    // out.
    if (!WindowManager::IsActiveWindow(WindowIndex::Drama) &&
        !WindowManager::IsActiveWindow(WindowIndex::CharacterWindow) && !(isFirst && TellOfChest()))
        AskWhatIsNew();
}

// They may end behind the loading screen.
Routine FieldArrival::PlayPromotions() {
    co_await scene_.PlayPromotionsAfter();
    // The loading screen may be up again after the promotions, and without this the player would
    // stay behind it.
    if (NorwendSceneManager::GetInstance()->IsLoading())
        co_await NorwendSceneManager::GetInstance()->FadeAndStopLoading();
}

Routine FieldArrival::ShowDailyProcesses() {
    auto& bonus = Models::LoginBonusModel::Get();
    auto& lottery = Models::LotteryModel::Get();
    auto& news = Models::DailyAnnounceModel::GetInstance();
    // Taken once before the bonuses, so that the check and the routine below work with the same
    // moment, however long the player leaves the windows open.
    const std::uint64_t now = GameTime::Now().ConvertToServerTime();
    co_await ExcuteDailyLoginProcess(&bonus, bonus.GetLoginBonus());
    co_await ExcuteDailyLoginProcess(&lottery, lottery.DrawDailyLottery());
    if (news.IsNextExecuteTimePassed(now))
        co_await ExcuteDailyLoginProcess(&news, news.ShowDailyAnnounceRoutine(now));
    co_await WaitSupportNotification();
    co_await WaitWarNotification();
    co_await WaitRaidNotification();
    co_await ExcuteDailyLoginProcess(&news, news.AnnounceFlagGacha());
    // If the lottery window is open by now, the news of the shop are left out, so as not to cover
    // it.
    if (!WindowManager::IsActiveWindow(WindowIndex::LotteryWindow))
        co_await ExcuteDailyLoginProcess(&news, news.AnnounceFlagShop());
}

// The player closes each window, or it closes by itself while he travels.
Routine FieldArrival::ExcuteDailyLoginProcess(IDailyProcess* process, Routine routine) {
    // Time left over from the process before would otherwise close the first window too early.
    autoSteppingTime_ = 0;
    HeldRoutine running(std::move(routine));  // it ends with the arrival
    // The routine is stepped by hand, once a frame, instead of being awaited. That leaves room
    // between the steps to push the process on when the time is up.
    while (running.Step()) {
        if (CheckAutoStepTime())
            process->StepNextProcess();
        co_await NextFrame();
    }
}
bool FieldArrival::CheckAutoStepTime() {
    const auto autopilot = AutopilotManager::GetInstance();
    // Time counts only while he travels by himself. If he stops, what has run up so far is kept
    // and counts on when he sets off again.
    if (!(autopilot && autopilot->IsAutopilotActive()) && !Models::AutoMoveModel::Get().IsAutoMoving())
        return false;
    autoSteppingTime_ += Time::Delta();
    if (autoSteppingTime_ < GameSettingsHelper::LoginProcessAutoSteppingTime())
        return false;
    // Starting again from zero gives each following window its full time as well.
    autoSteppingTime_ = 0;
    return true;
}

// ---- What has happened meanwhile

void FieldArrival::OnRecvRequestGetSupportHistory(
    const std::vector<Network::mission_protocol::support_history_struct>& history) {
    // An empty history is stored too: it tells the waiting routine that the answer has come and
    // that there is nothing to show.
    supportHistory_ = history;
}
Routine FieldArrival::WaitSupportNotification() {
    constexpr double kPatience = 10;
    // Marked as told before the request goes out. If sending fails or no answer comes, it is not
    // tried again while the flag stands.
    if (std::exchange(Models::UserInfoModel::Get().SupportNotified, true))
        co_return;
    // An answer from an earlier request would end the wait below at once.
    supportHistory_.reset();
    if (!Send([](Models::SenderClient& sender) { sender.C2A_request_support_history(0); }))
        co_return;
    // The limit keeps a lost answer from holding up the whole arrival. The value may therefore
    // still be missing afterwards.
    co_await Until([&] { return supportHistory_.has_value(); }, kPatience);
    if (!supportHistory_ || supportHistory_->empty())
        co_return;
    WindowManager::CreateAndOpen<UISupportResultWindow>(
        [history = *supportHistory_](UISupportResultWindow& window) { window.SetUp(history); });
    co_await WindowManager::UntilClosed(WindowIndex::SupportResultWindow);
}

Routine FieldArrival::WaitWarNotification() {
    using Feed = Network::mission_protocol::enum_feed_type;
    static constexpr std::pair<std::uint32_t, int> kFeeds[] = {{Feed::info_war_start, EffectID::WarSeasonStart},
                                                               {Feed::info_war_round_start, EffectID::WarRoundStart}};
    auto& feeds = Models::FeedModel::Get();
    // The start of the season is listed first, so its effect plays before that of the round if
    // both feeds are there.
    for (const auto& [type, effect] : kFeeds) {
        const auto feed = feeds.GetFeedInfo(type);
        if (!feed)
            continue;
        // Set even if the player skips effects, since AskWhatIsNew offers the war menu because of
        // it.
        isWarNotified_ = true;
        if (!Config::GetGameConfig().IsContentsEffectSkip.value())
            co_await UIOneShotFullScreenEffectWindow::PlayAndWait(effect, true);
        // Deleted only after the effect has ended: if the arrival is stopped while it plays, the
        // feed is still there next time.
        feeds.SendSelectFeed(feed->FeedId, Network::mission_protocol::enum_feed_status::deleted);
    }
}

Routine FieldArrival::WaitRaidNotification() {
    enum { kNothing, kToBeShown, kShown };
    auto& config = Config::GetGameConfig();
    const bool hasNewStory = Models::UserFlagModel::GetCategory(Models::UserFlagKey::CategorySnario)
                                 ->GetValue(Models::UserFlagKey::IndexSinarioNewStoryStarted) != 0;
    const bool isShown = !config.IsContentsEffectSkip.value();
    // A new story uses up the status without any effect and resets it to kNothing. Otherwise the
    // effect plays once and leaves kShown. If the player skips effects and there is no new story,
    // the status stays kToBeShown, so the effect can still come once he turns them on.
    if (config.SpecialRaidEffectStatus.value() == kToBeShown && (hasNewStory || isShown)) {
        // Stored before the effect plays, so that an arrival stopped in the middle doesn't play it
        // again.
        config.SpecialRaidEffectStatus.SetValue(hasNewStory ? kNothing : kShown);
        if (!hasNewStory)
            co_await UIOneShotFullScreenEffectWindow::PlayAndWait(EffectID::SpecialRaidStart, true);
    }
    if (config.EventRaidEffectStatus.value() == kToBeShown && (hasNewStory || isShown)) {
        config.EventRaidEffectStatus.SetValue(hasNewStory ? kNothing : kShown);
        if (!hasNewStory)
            co_await UIOneShotFullScreenEffectWindow::PlayAndWait(EffectID::EventRaidStart, true);
    }
}

void FieldArrival::LotteryNewLineupNotification() {
    // The flag is set even if the tutorial below isn't reached yet, so finishing it later doesn't
    // bring the notice while the flag stands.
    if (std::exchange(Models::UserInfoModel::Get().LotteryNewLineUpNotified, true))
        return;
    if (Models::UserFlagModel::GetCategory(Models::UserFlagKey::CategoryTutorial)
            ->GetBitValue(Models::UserFlagKey::IndexTutorialNewGacha) > 0)
        FieldNotices::ShowMenuNotice("DIC_MENU_NOTIFICATION_LOTTERY_NEW_LINEUP");
}

// ---- Windows that open by themselves

// The menu that he came from. Where something else is more urgent, it doesn't come back later either.
bool FieldArrival::AutomaticallyOpenWindow() {
    Models::GuildModel::Get().SetItemRequestNotification();
    Models::ColosseumMenuModel::Get().ActivateChosenTeam();
    const auto colosseum = ColosseumManager::GetInstance();
    const auto battle = BattleManager::GetInstance();
    const auto tower = TowerManager::GetInstance();
    const auto norwends = NorwendBattleManager::GetInstance();
    const bool comesFromDuel = colosseum && std::exchange(colosseum->NeedsToReturnMenu, false);
    // The exchange comes before the check of the tower, so the mark is cleared even when there is
    // no current tower.
    const bool comesFromTower = battle && std::exchange(battle->IsTowerBattle, false) && tower && tower->Current;
    const bool comesFromNorwends = norwends && std::exchange(norwends->isMenuProcessing, false);
    // Stamina comes first, and if its dialog opens, the inventory isn't checked here.
    // TeachOfStamina makes up for that when the tutorial ends.
    if (CheckStaminaEmpty() || CheckInventoryStatus()) {
        if (colosseum)
            colosseum->IDAndFlag->RetryFlag = false;
        return false;
    }
    // Only one menu opens, in this order: tower, norwend battles, duel, arena. The marks above are
    // true only if their manager exists, so the callbacks can use it without a check.
    if (comesFromTower)
        WayBack::Resume(WindowIndex::TowerMenu,
                        {this, [=] { TowerManager::OpenTowerMenu(static_cast<std::uint32_t>(tower->Current->Type)); }});
    else if (comesFromNorwends)
        WayBack::Resume(WindowIndex::NorwendBattleTopMenu,
                        {this, [] { Models::NorwendBattleModel::Get().OpenNorwendBattleTopMenu(); }});
    else if (comesFromDuel)
        WayBack::Resume(WindowIndex::ColosseumMenu, {this, [=] { colosseum->ReopenColosseumMenu(); }});
    else if (Models::ArenaModel::Get().ReopenArenaOpponentWnd) {
        // The only case that returns true, because the caller must then keep the data of the
        // previous opponent.
        Models::ArenaModel::Get().ReOpenArenaMenu();
        return true;
    }
    return false;
}

bool FieldArrival::CheckStaminaEmpty() {
    if (Models::InstanceDungeonModel::Get().IsNowInstanceDungeon() || Models::EnigmaModel::Get().IsNowEnigmaMode() ||
        TutorialManager::IsTutorialEnd(Models::UserFlagKey::IndexTutorialStaminaEmpty))
        return false;
    const auto& all = Models::ItemInventoryModel::Get().CharacterInventoryInfoDic;
    // One character at zero stamina is enough. With no characters at all nothing is asked.
    if (std::none_of(all.begin(), all.end(), [](const auto& entry) { return entry.second->Stamina.Now() == 0; }))
        return false;
    // The player is halted first, or he would walk on behind the dialog.
    FieldManager::ForceSelfMoveStop(false);
    WindowManager::Close(WindowIndex::InformationFromBattleDefeat);
    CommonDialogManager::Open_TwoEditedText(TextOf("DIC_TUTORIAL_STAMINA_EMPTY_MESSAGE"),
                                            TextOf("DIC_TUTORIAL_STAMINA_EMPTY_YES_BUTTON"), TextOf("DIC_CMN_NO"),
                                            {this, &FieldArrival::TeachOfStamina});
    return true;
}
void FieldArrival::TeachOfStamina() {
    // The callback catches up on the inventory check that was passed over while the stamina dialog
    // was open. Its result is ignored, as the way back to a menu has been given up already.
    if (!WindowManager::IsActiveWindow(WindowIndex::TutorialStaminaEmpty))
        UITutorialControl::RequestTutorialType(UITutorialControl::StaminaEmpty,
                                               {this, [this] { CheckInventoryStatus(); }});
}
bool FieldArrival::CheckInventoryStatus() {
    // Both are needed: a full inventory and a setting that still wants the popup. True tells
    // AutomaticallyOpenWindow that a window is up and that no menu should follow.
    if (!Models::ItemInventoryModel::Get().IsMonsterInventoryFull() ||
        !Config::GetGameConfig().NeedDisplayMonsterInventoryFullPopup.value())
        return false;
    FieldManager::ForceSelfMoveStop(false);
    WindowManager::CreateAndOpen(WindowIndex::MonsterInventoryFullWindow);
    return true;
}

void FieldArrival::OpenWindowsAfterBattles() {
    const auto field = FieldManager::GetInstance();
    // The flags are only read here; the caller clears them once the information window has had its
    // turn.
    if (field->Battles->IsEndMemoriesBattle)
        UIQuestWindow::OpenMemories();
    if (field->Battles->IsEndRetryBattle)
        UIRetryBattleListWindow::OpenFor(field->Battles->RetryStoryCode);
}

void FieldArrival::AskWhatIsNew() {
    constexpr std::uint32_t kHasNewFunctions = 2;
    // At most one question is asked. If the war takes this turn, nothing is remembered about the
    // new functions, so they can still come up at a later arrival. During a war the offer is
    // passed over and the second question gets its chance.
    if (isWarNotified_ && !Models::WarModel::Get().IsNowWarMode()) {
        CommonDialogManager::Open_OkCancel(TextOf("DIC_WAR_UI_OPEN_DIALOG"),
                                           {this, [] {
                                                FieldManager::ForceSelfMoveStop(false);
                                                Models::WarModel::Get().RequestWarMenuOpen();
                                            }});
        return;
    }
    const auto isSeen = Models::UserFlagModel::GetCategory(Models::UserFlagKey::CategoryClientSetting)
                            ->GetFlag(Models::UserFlagKey::IndexClientSettingSawNewFuncNotification);
    if (isSeen || !ConditionalExpressionTableHelper::IsConditionalExpression(kHasNewFunctions))
        return;
    // Both buttons end here, whether he opens the settings or closes the dialog, so that he isn't
    // asked again.
    const auto remember = [] {
        Models::UserFlagModel::Set(Models::UserFlagKey::CategoryClientSetting,
                                   Models::UserFlagKey::IndexClientSettingSawNewFuncNotification, 1);
    };
    const auto openSettings = [remember] {
        WindowManager::CreateAndOpen(WindowIndex::GraphicsSetupWindow);
        remember();
    };
    CommonDialogManager::OpenTwoEditedText(
        TextOf("DIC_OPTION_NOTIFY_NEW_FUCTION_RELEASE"), TextOf("DIC_OPTION_NOTIFY_DIALOG_OPEN_SETTING"),
        TextOf("DIC_OPTION_NOTIFY_DIALOG_CLOSE"), OnlyByPlayer({this, openSettings}, {this, remember}));
}

// ---- In another block of it

Routine FieldArrival::ScreenFadeInFromAreaBlockMove(bool isFromEvent) {
    const auto field = FieldManager::GetInstance();
    field->OnAreaBlockChangeLoadEnd();
    co_await NorwendSceneManager::GetInstance()->FadeAndStopLoading();
    co_await PlayPromotions();
    // After a story the history is left as it is, so that the wandering can still be remarked on
    // at the next move.
    if (!isFromEvent && scene_.Areas->VisitHistory.IsWanderArounding()) {
        if (const auto person = field->Self ? field->Self->PersonData() : nullptr)
            RealTimeTalkManager::Request(RealTimeTalkManager::FieldWanderAround, person->series, false);  // lost
        // Cleared even if there was nobody to speak, or the same wandering would count again in
        // the next block.
        scene_.Areas->VisitHistory.Clear();
    }
    scene_.SetInternalState(State::AreaScene);
    // With another move queued he won't stay in this block, so what belongs to a finished arrival
    // is left out, including the notice of a failed order.
    if (scene_.Areas->StartQueuedBlockMove())
        co_return;
    Models::ShopModel::Get().OnScreenFadeInFromAreaBlockMove();
    Models::SubscriptionModel::Get().OnScreenFadeInFromAreaBlockMove();
    field->OnFinishAreaBlockChange();
    scene_.Warps->ShowFailedOrder();
}

}  // namespace Norwend::Zoz
