#include "UIBattleWinWindow.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldWarps.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "protocol/Enums.h"
#include "ui/features/battle/UIBattleRewards.h"
#include "ui/features/battle/UILevelUpWindow.h"
#include "ui/windows/UIOverflowPopup.h"

COMPONENT(UIBattleWinWindow);

using namespace Norwend::Zoz;
using Talks = RealTimeTalkManager;

static bool GoesOnByItself() {
    return Config::GetGameConfig().AutoResultButton.value();
}
static bool IsFast() {
    return GoesOnByItself() && Config::GetGameConfig().AutoResultSpeed.value();
}

void UIBattleWinWindow::Init(const DataResultWin& result) {
    isMove_ = true;
    autoWaitTimer_ = 0;
    for (UIBattleResultStage* stage : std::initializer_list<UIBattleResultStage*>{
             uiExpTreasureGetStageWindow.Get(), uiTreasureOpenStageWindow.Get(), uiLevelUpWindow.Get()})
        stage->GetObject().SetActive(false);
    backWindow->SetActive(false);
    sequence_.Stop();
    sequence_ = Start(CoWinResultStart(result));
}
void UIBattleWinWindow::Stop() {
    sequence_.Stop();
    VictoryPose::StopCamera();
}
void UIBattleWinWindow::SwitchConfirmButtonActive() {
    uiExpTreasureGetStageWindow->SwitchConfirmButtonActive(!IsFast());
    uiTreasureOpenStageWindow->SwitchConfirmButtonActive(!IsFast());
    uiLevelUpWindow->SwitchConfirmButtonActive(!IsFast());
}

Routine UIBattleWinWindow::CoWinResultStart(DataResultWin result) {
    pose_.Take();
    VictoryPose::PlayCamera(winningCameraAnimation);
    victory->SetActive(true);
    Talks::Request(Talks::BattleResult);
    if (!IsFast())
        co_await Seconds(3);
    victory->SetActive(false);

    co_await FadeBackWindow(true);
    WarnOfOverflow(result, true);
    uiExpTreasureGetStageWindow->Init(result);
    co_await WatchStage(uiExpTreasureGetStageWindow.Get());
    if (!result.gotItems.empty()) {
        WarnOfOverflow(result, false);
        Talks::Request(Talks::TreasureBox);
        uiTreasureOpenStageWindow->Init(result);
        co_await WatchStage(uiTreasureOpenStageWindow.Get());
    }
    co_await FadeBackWindow(false);
    uiLevelUpWindow->Init(result.resultCharacters);
    co_await WatchStage(uiLevelUpWindow.Get());
    if (result.dropmonster.code)
        co_await CoMonsterJoin(result);

    const auto scene = FieldScene::GetInstance();
    if (scene && scene->HasLimitTime() && scene->Warps->IsOverLimitTime())
        scene->ResponseLeaveAreaLimitedTime();
    isMove_ = false;
}

Routine UIBattleWinWindow::CoMonsterJoin(DataResultWin) {
    NOT_BUILT("UIBattleResultMonsterJoinWindow::SetUp");
    co_return;
}

// ---- One page after the other

Routine UIBattleWinWindow::WatchStage(Ref<UIBattleResultStage> stage) {
    autoWaitTimer_ = 0;
    while (stage && stage->IsMove()) {
        if (CheckAutoTime())
            stage->OnConfTap();
        co_await NextFrame();
    }
}
bool UIBattleWinWindow::CheckAutoTime() {
    if (!GoesOnByItself())
        return false;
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
    UIOverflowPopup::CreateOverflowPopup(GetObject(), !hasGold          ? Type::ITEM_GET_BATTLE_RESULT_ITEM
                                                      : over.size() == 1 ? Type::ITEM_GET_BATTLE_RESULT_GOLD
                                                                         : Type::ITEM_GET_BATTLE_RESULT_BOTH);
}
