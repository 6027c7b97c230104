/*
 * Plays the handing over in timed steps: Play hides what an earlier run left and starts Run
 * afresh, which shows the message after 1 second, the panel after 4, reward and buttons after 6.
 */
#include "SeasonRewardScene.h"

#include "engine/ComponentType.h"

COMPONENT(SeasonRewardScene);

void SeasonRewardScene::Play() {
    routine_.Stop();
    for (auto* part : {&messageEffect, &rewardEffect, &panel, &buttonList})
        (*part)->SetActive(false);
    routine_ = Start(Run());
}
Routine SeasonRewardScene::Run() {
    curtainEffect->SetActive(true);
    co_await Seconds(1);
    messageEffect->SetActive(true);
    co_await Seconds(3);
    panel->SetActive(true);
    co_await Seconds(2);
    rewardEffect->SetActive(true);
    buttonList->SetActive(true);
}
