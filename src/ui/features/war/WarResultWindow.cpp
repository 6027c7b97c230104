/*
 * Runs the clip of a result show and decides when the window can be closed. Each start resets
 * buttons, effects and time; the clip's end or a skip brings the close button back.
 */
#include "WarResultWindow.h"

#include "engine/Animation.h"
#include "engine/Time.h"

void WarResultWindow::PlayProduction() {
    closeButtonObject->SetActive(false);
    skipButton->SetActive(true);
    EndEffects();
    productionPlayTime_ = 0;
    productionAnime->Stop();
    productionAnime->Play(productionAnimeClipName);
}
void WarResultWindow::OnFrame() {
    productionPlayTime_ += Time::Delta();
    // Gives the close button even if the clip never reports its end.
    if (productionPlayTime_ >= productionLimitTime)
        closeButtonObject->SetActive(true);
}
void WarResultWindow::FinishProduction() {
    closeButtonObject->SetActive(true);
    skipButton->SetActive(false);
}
void WarResultWindow::OnClickSkip() {
    if (const auto clip = productionAnime->GetState(productionAnimeClipName))
        clip->time = clip->Length();
    ShowEnd();
    FinishProduction();
}
