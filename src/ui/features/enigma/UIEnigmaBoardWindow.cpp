/*
 * Shows the guild's history for Enigmas and stores the server's time on opening and again on
 * closing, so that entries which arrive in between count as seen too.
 */
#include "UIEnigmaBoardWindow.h"

#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/features/guild/UIGuildHistory.h"

COMPONENT(UIEnigmaBoardWindow);

// All that is there by now has been seen.
static void UpdateLastCheckedEnigmaBoardTime() {
    // Without a NetworkManager the stored time stays as it was.
    if (Norwend::Zoz::NetworkManager::GetInstance())
        Norwend::Models::EnigmaModel::SetLastCheckedEnigmaBoardTime(
            static_cast<std::uint64_t>(Norwend::GameTime::Now().ConvertToServerTime()));
}

void UIEnigmaBoardWindow::SetUp() {
    uiGuildHistory->SetupEnigma();
    UpdateLastCheckedEnigmaBoardTime();
}
void UIEnigmaBoardWindow::Close() {
    UpdateLastCheckedEnigmaBoardTime();
    WindowBase::Close();
}
