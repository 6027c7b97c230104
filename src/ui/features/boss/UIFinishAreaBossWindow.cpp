#include "UIFinishAreaBossWindow.h"

#include <algorithm>

#include "core/constants/EffectID.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/CardData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Cards.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/battle/UIBattleRewards.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/UIOverflowPopup.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

COMPONENT(UIFinishAreaBossWindow);

using Norwend::EffectID;
using Talks = RealTimeTalkManager;

static bool IsCard(const Norwend::Network::mission_protocol::result_item_struct& item) {
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
    return Norwend::Zoz::DataUtility::ToCodeToken(item.itemcode) == Token::card;
}

void UIFinishAreaBossWindow::Init(bool isWin, const Items& gotItems, const Items& overItems) {
    for (const auto* part : {&filterObject, &nextBtnObject, &cardOverLabel, &treasureBox, &defeatHint})
        (*part)->SetActive(false);
    illustTexture->GetObject().SetActive(false);
    treasureStage->GetObject().SetActive(false);
    pageSeconds_ = 0;
    outcomeLabel->GetObject().SetActive(false);
    Begin(0, {});
    sequence_.Stop();
    sequence_ = Start(isWin ? RoutineWin({.gotItems = gotItems, .overItems = overItems}) : RoutineLose());
}
void UIFinishAreaBossWindow::OnHidden() {
    sequence_.Stop();
    UIBattleFinishPanel::OnHidden();
}

template <class F>
Routine UIFinishAreaBossWindow::WaitForPage(float seconds, F isOver) {
    for (pageSeconds_ = seconds; pageSeconds_ > 0 && !isOver(); pageSeconds_ -= Time::Delta()) {
        co_await NextFrame();
        if (UIBattleResultStage::IsLookedInto())
            pageSeconds_ = seconds;
    }
    pageSeconds_ = 0;
}
Routine UIFinishAreaBossWindow::WaitForTap(float seconds) {
    isTouch_ = false;
    const auto isOver = [this] { return isTouch_; };
    co_await WaitForPage(seconds, isOver);
}
void UIFinishAreaBossWindow::ShowTitle(bool isWin) {
    filterObject->SetActive(true);
    nextBtnObject->SetActive(true);
    ShowOutcomeOfBoss(isWin, false, titleEffectPositionObject->LocalPosition());
}
Routine UIFinishAreaBossWindow::RoutineLose() {
    ShowTitle(false);
    defeatHint->SetActive(true);
    co_await WaitForTap(defeatWaitTime);
    End();
}

// Of several cards one is shown, first of all one that there was no room for.
Routine UIFinishAreaBossWindow::RoutineWin(DataResultWin loot) {
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->EndEffectsOfWorld();
    Talks::Request(Talks::BattleResult);
    const auto over = std::find_if(loot.overItems.begin(), loot.overItems.end(), IsCard);
    const auto got = std::find_if(loot.gotItems.begin(), loot.gotItems.end(), IsCard);
    if (over != loot.overItems.end())
        co_await ShowCard(over->itemcode, true);
    else if (got != loot.gotItems.end())
        co_await ShowCard(got->itemcode, false);

    ShowTitle(true);
    std::erase_if(loot.gotItems, IsCard);
    std::erase_if(loot.overItems, IsCard);
    if (loot.gotItems.empty())
        co_await WaitForTap(closeWaitTime);
    else
        co_await OpenTreasure(loot);
    End();
}
Routine UIFinishAreaBossWindow::ShowCard(std::uint64_t code, bool isOver) {
    const auto card = Norwend::Zoz::CardTableHelper::GetCardData(code);
    if (card && card->icon) {
        Begin(EffectID::AreaBossGetCard, cardEffectPositionObject->LocalPosition());
        co_await Seconds(cardEffectTime1);
        illustTexture->Set(*card->icon);
        illustTexture->GetObject().SetActive(true);
        co_await Seconds(cardEffectTime2);
        EndEffect();
        nextBtnObject->SetActive(true);
        cardOverLabel->SetActive(isOver);
    }
    co_await WaitForTap(closeWaitTime);
    illustTexture->GetObject().SetActive(false);
    cardOverLabel->SetActive(false);
}

Routine UIFinishAreaBossWindow::OpenTreasure(DataResultWin loot) {
    if (!loot.overItems.empty())
        UIOverflowPopup::CreateOverflowPopup(*warnings, UIOverflowPopup::Type::ITEM_GET_BATTLE_RESULT_ITEM);
    nextBtnObject->SetActive(false);
    treasureBox->SetActive(true);
    co_await Seconds(1);
    Talks::Request(Talks::TreasureBox);
    treasureBox->SetActive(false);
    treasureStage->Init(loot);
    const auto isClosed = [this] { return !treasureStage->IsMove(); };
    co_await WaitForPage(closeWaitTime, isClosed);
    if (!isClosed())
        treasureStage->OnConfTap();
    co_await Until(isClosed);
}
