/*
 * Ends a wait after kSeconds unless End stops the routine before. The error dialog is left out
 * when the generation has changed since Begin, which means another wait, or when a loading screen
 * is up; onGivenUp is called in either case.
 */
#include "AnswerLimit.h"

#include "CommonDialogManager.h"
#include "CommunicationWaiting.h"
#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "masterdata/TextOf.h"

// Whoever is led elsewhere has his answer, though nobody may have said so.
static Routine GiveUp(Callback<> onGivenUp, unsigned generation) {
    co_await RealSeconds(AnswerLimit::kSeconds);
    const auto scenes = Norwend::Zoz::NorwendSceneManager::GetInstance();
    if (generation == CommunicationWaiting::Generation() && !(scenes && scenes->HasLoadingScreen()))
        CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("DIC_ERROR_COMMUNICATION"));
    onGivenUp();
}

void AnswerLimit::Begin(const Callback<>& onGivenUp) {
    End();
    limit_ = GameMainObject::StartRoutineFromOutside(GiveUp(onGivenUp, CommunicationWaiting::Generation()));
}
