/*
 * Leads through the pages after a won battle as one chain of coroutines. Init resets the pages and
 * starts CoWinResultStart, which shows the victory pose, the rewards, the risen levels if there
 * are any, and the monster that may join. WatchStage waits for a page to finish and taps it when
 * CheckAutoTime says so. The steps run one after another and share autoWaitTimer_, so whoever
 * counts with it sets it to 0 first. isMove_ stays true until the chain has run to its end.
 */
#include "UIBattleWinWindow.h"

#include <algorithm>
#include <limits>

#include "battle/party/BattleManager.h"
#include "battle/party/FightNotices.h"
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldWarps.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Characters.h"
#include "models/ResultTexts.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/battle/UIBattleResultMonsterJoinWindow.h"
#include "ui/features/battle/UIBattleRewards.h"
#include "ui/features/battle/UILevelUpWindow.h"
#include "ui/features/character/UICharacterJoinDetailWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIBattleWinWindow);

using namespace Norwend;
using namespace Norwend::Zoz;
using Talks = RealTimeTalkManager;

static constexpr float kAutoWaitLimitTime = 3;  // seconds that a page stays which nobody touches

static bool GoesOnByItself() {
    return Config::GetGameConfig().AutoResultButton.value();
}
// Speed counts together with going on by itself; set alone it changes nothing.
static bool IsFast() {
    return GoesOnByItself() && Config::GetGameConfig().AutoResultSpeed.value();
}

void UIBattleWinWindow::Init(const DataResultWin& result) {
    isMove_ = true;
    autoWaitTimer_ = 0;
    for (UIBattleResultStage* stage : std::initializer_list<UIBattleResultStage*>{
             uiExpTreasureGetStageWindow.Get(), uiTreasureOpenStageWindow.Get(), uiLevelUpWindow.Get()})
        stage->GetObject().SetActive(false);
    uiMonsterJoinWindow->GetObject().SetActive(false);
    backWindow->SetActive(false);
    experience->GetObject().SetActive(false);
    // An earlier chain is stopped first, or two would work the same pages.
    sequence_.Stop();
    sequence_ = Start(CoWinResultStart(result));
}
void UIBattleWinWindow::Stop() {
    sequence_.Stop();
    VictoryPose::StopCamera();
}
void UIBattleWinWindow::SwitchConfirmButtonActive() {
    // While the page of the chests runs, its button serves both pages, so this one is hidden. In
    // fast mode none is shown.
    uiExpTreasureGetStageWindow->SwitchConfirmButtonActive(!IsFast() && !uiTreasureOpenStageWindow->IsMove());
    uiTreasureOpenStageWindow->SwitchConfirmButtonActive(!IsFast());
    uiLevelUpWindow->SwitchConfirmButtonActive(!IsFast());
}

// The result is taken by value, here and in the routines below: a coroutine can outlive the call
// that starts it, and a reference could dangle after the first co_await.
Routine UIBattleWinWindow::CoWinResultStart(DataResultWin result) {
    pose_.Take();
    VictoryPose::PlayCamera(winningCameraAnimation);
    victory->SetActive(true);
    Talks::Request(Talks::BattleResult);
    if (!IsFast())
        co_await Seconds(3);

    // Decides once where experience is told: with news on the level-up page later, otherwise
    // during the rewards, so not in both places.
    const bool hasNews = UILevelUpWindow::HasNews(result.resultCharacters);
    co_await FadeBackWindow(true);
    experience->GetObject().SetActive(!hasNews);
    if (!hasNews)
        experience->Show(result.resultCharacters);
    co_await CoRewards(result);
    experience->GetObject().SetActive(false);
    co_await FadeBackWindow(false);
    if (hasNews) {
        victory->SetActive(false);  // its place is that of the team's new power
        uiLevelUpWindow->Init(result.resultCharacters);
        co_await WatchStage(uiLevelUpWindow.Get());
    }
    victory->SetActive(false);
    if (result.dropmonster.code)
        co_await CoMonsterJoin(result.dropmonster.code, result);

    const auto scene = FieldScene::GetInstance();
    if (scene && scene->HasLimitTime() && scene->Warps->IsOverLimitTime()) {
        scene->ResponseLeaveAreaLimitedTime();
        co_await Seconds(10);  // another area comes meanwhile, and ends all this
    }
    isMove_ = false;
}

// Gold and experience stand above what was in the chests: one page, one button.
Routine UIBattleWinWindow::CoRewards(DataResultWin result) {
    const bool hasChests = !result.gotItems.empty();
    // This call speaks up if gold is among the surplus, the one with false below if it isn't. So
    // at most one of them shows a popup.
    WarnOfOverflow(result, true);
    uiExpTreasureGetStageWindow->Init(result);
    if (hasChests) {
        WarnOfOverflow(result, false);
        Talks::Request(Talks::TreasureBox);
        uiTreasureOpenStageWindow->Init(result);
        SwitchConfirmButtonActive();
        co_await WatchStage(uiTreasureOpenStageWindow.Get());
        // The page of the chests is finished by now, so this one is tapped from here and needs no
        // second touch.
        uiExpTreasureGetStageWindow->OnConfTap();
    }
    co_await WatchStage(uiExpTreasureGetStageWindow.Get());
    warnings->SetActive(false);  // they end with the page, and would lie over the next one
    warnings->SetActive(true);
}

// As by the button, which belongs to what was in the chests where there was something.
void UIBattleWinWindow::OnTapChest() {
    if (uiTreasureOpenStageWindow->IsMove())
        uiTreasureOpenStageWindow->OnConfTap();
    else
        uiExpTreasureGetStageWindow->OnConfTap();
}

// ---- The monster that wants to join

static bool IsOnAutopilot() {
    const auto autopilot = AutopilotManager::GetInstance();
    return autopilot && autopilot->IsAutopilotActive();
}

Routine UIBattleWinWindow::CoMonsterJoin(std::uint64_t code, DataResultWin result) {
    const auto data = CharacterTableHelper::GetCharacterData(code);
    // On autopilot the setting is the highest rarity to pass over: with 3, a monster of rarity 3
    // is skipped and one of 4 is still offered.
    if (!data || (IsOnAutopilot() && Config::GetGameConfig().AutopilotTargetBeastRarity.value() >= data->rarity))
        co_return;
    const auto library = CharacterLibraryManager::GetInstance();
    const bool isKnown = library && library->IsOpen(*data);  // so far: whoever joins opens his page
    auto& stage = *uiMonsterJoinWindow;
    VictoryPose::Invite(code);
    VictoryPose::PlayCamera(monsterJoinCameraAnimation);
    while (VictoryPose::IsCameraPlaying())
        co_await NextFrame();
    pose_.LetRise();
    // Cleared for each monster: an answer left from an earlier one would cut short the waits in
    // CoAnswerMonster.
    isAnsweredByPlayer_ = false;
    stage.OnStopAuto = {this, [this] { isAnsweredByPlayer_ = true; }};
    stage.SetUp(result.dropmonster);
    co_await CoAnswerMonster();
    if (stage.IsJoined())
        co_await CoJoined(code, isKnown);
    // Who goes away says so, until the player has read it.
    autoWaitTimer_ = 0;
    // The timer isn't set back after the tap, so past the limit the tap repeats each frame until
    // the page is gone.
    while (stage.GetObject().IsActive()) {
        autoWaitTimer_ += Time::Delta();
        if (autoWaitTimer_ > kAutoWaitLimitTime && (GoesOnByItself() || IsOnAutopilot()))
            stage.OnClickMessage();
        co_await NextFrame();
    }
    VictoryPose::SendAway();
}

Routine UIBattleWinWindow::CoAnswerMonster() {
    auto& stage = *uiMonsterJoinWindow;
    // A touch by the player stays in force: both timed waits then end at once, and the autopilot
    // leaves the answer to him.
    const auto isAnswered = [&] { return isAnsweredByPlayer_ || !stage.IsMove(); };
    if (!co_await Until(isAnswered, kAutoWaitLimitTime))
        stage.OnClickMessage();
    // On autopilot the question gets three more seconds; then a full monster inventory means no,
    // otherwise yes. Without it the loop below waits for the player, however long he takes.
    if (IsOnAutopilot() && !co_await Until(isAnswered, kAutoWaitLimitTime)) {
        if (Models::ItemInventoryModel::Get().IsMonsterInventoryFull())
            co_await stage.EmulateClickCancelButton();
        else
            co_await stage.EmulateClickConfirmButton();
    }
    while (stage.IsMove())
        co_await NextFrame();
}

// How long a message about the monster stays, in seconds.
static double PatienceWithNews() {
    return GoesOnByItself() || IsOnAutopilot() ? 8 : std::numeric_limits<double>::infinity();
}

// Once the server has answered. A newcomer is shown, unless the player knows its kind and doesn't want to see it again.
Routine UIBattleWinWindow::CoJoined(std::uint64_t code, bool isKnown) {
    const auto& notices = *BattleManager::GetInstance()->Notices;
    while (notices.IsInviting())
        co_await NextFrame();
    VictoryPose::SendAway();
    uiMonsterJoinWindow->OnClickMessage();
    // After a refusal there is no newcomer to show, so the routine ends once the dialog is gone.
    if (Models::TellRefusal(notices.InviteResult)) {
        const auto isRead = [] { return !CommonDialogManager::IsCommonDialogOpened(); };
        if (!co_await Until(isRead, PatienceWithNews()))
            CommonDialogManager::ForceClose();
        co_return;
    }
    if (isKnown && Config::GetGameConfig().MonsterJoinSkipButton.value())
        co_return;
    using Window = UICharacterJoinDetailWindow;
    constexpr auto kIndex = WindowIndex::CharacterJoinDetailWindow;
    WindowManager::CreateAndOpen<Window>([code](Window& window) {
        window.SetUpCharacter(code, 0, false, false, false, nullptr, false, Window::TalkKind::CharacterJoin);
    });
    const auto isClosed = [] { return !WindowManager::IsActiveWindow(kIndex); };
    if (!co_await Until(isClosed, PatienceWithNews()))
        WindowManager::Close(kIndex);
    // Whether the player or the time limit has closed the window, it is deleted after the closing
    // is over.
    co_await WindowManager::UntilClosed(kIndex);
    WindowManager::Delete(kIndex);
}

// ---- One page after the other

Routine UIBattleWinWindow::WatchStage(Ref<UIBattleResultStage> stage) {
    autoWaitTimer_ = 0;
    // The reference is tested again each frame, since the page may be gone after a wait.
    while (stage && stage->IsMove()) {
        if (CheckAutoTime())
            stage->OnConfTap();
        co_await NextFrame();
    }
}
bool UIBattleWinWindow::CheckAutoTime() {
    if (!GoesOnByItself())
        return false;
    // Looking into something starts the wait afresh. The timer also returns to 0 with each tap, so
    // the next one comes a full limit later. Call this once a frame, as it adds the frame's time.
    if (UIBattleResultStage::IsLookedInto())
        autoWaitTimer_ = 0;
    autoWaitTimer_ += Time::Delta();
    const float limit = IsFast() ? GameSettingsHelper::BattleResultAutoSkipHighSpeedTime()
                                 : GameSettingsHelper::BattleResultAutoSkipTime();
    if (autoWaitTimer_ < limit)
        return false;
    autoWaitTimer_ = 0;
    return true;
}

Routine UIBattleWinWindow::FadeBackWindow(bool isShown) {
    constexpr float kSeconds = 0.2f;
    constexpr Vector3 kFlat{1, 0, 1};
    backWindow->SetActive(true);
    // The start size is set by hand, so that the tween runs from flat to full height or back.
    // Hiding has to wait until the tween's time is over.
    backWindow->SetLocalScale(isShown ? kFlat : Vector3(1, 1, 1));
    TweenScale::Begin(*backWindow, kSeconds, isShown ? Vector3(1, 1, 1) : kFlat);
    co_await Seconds(kSeconds);
    backWindow->SetActive(isShown);
}

// Gold and things may both be more than there is room for: one warning for both.
void UIBattleWinWindow::WarnOfOverflow(const DataResultWin& result, bool isGold) {
    using Type = UIOverflowPopup::Type;
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
    const auto& over = result.overItems;
    const bool hasGold = std::any_of(over.begin(), over.end(), [](const auto& item) {
        return DataUtility::ToCodeToken(item.itemcode) == Token::gold;
    });
    if (over.empty() || hasGold != isGold)
        return;
    constexpr float kBelowButton = -790, kBelowHeroes = 1000;  // where what was found leaves room
    const auto* root = InterfaceRoot::Above(*warnings);
    const bool isUpright = root && Display::IsUpright();
    // An upright root 2400 high gives 1200 - 1000 = 200; otherwise the popup stands at -790.
    warnings->SetLocalPosition({0, isUpright ? root->Size().y / 2 - kBelowHeroes : kBelowButton, 0});
    // In the last two cases gold is known to be among them, so a single entry is gold alone.
    UIOverflowPopup::CreateOverflowPopup(*warnings, !hasGold           ? Type::ITEM_GET_BATTLE_RESULT_ITEM
                                                    : over.size() == 1 ? Type::ITEM_GET_BATTLE_RESULT_GOLD
                                                                       : Type::ITEM_GET_BATTLE_RESULT_BOTH);
}
