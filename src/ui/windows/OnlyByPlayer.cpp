#include "OnlyByPlayer.h"

#include "app/NorwendSceneManager.h"
#include "engine/Until.h"

using Norwend::Zoz::NorwendSceneManager;

static Routine OnceFree(Callback<> action) {
    co_await Until(
        [] { return !CommonDialogManager::IsCommonDialogOpened() && NorwendSceneManager::IsSceneChangeFinished(); });
    action();
}

CommonDialogManager::CB_Dialog OnlyByPlayer(const Callback<>& agree, const Callback<>& refuse,
                                            const Callback<>& again) {
    auto* manager = CommonDialogManager::GetInstance().Get();
    if (!manager)
        return {};
    return {manager, [=](CommonDialog::Result result, CommonDialog::ButtonType::Value pressed, CommonDialog& dialog) {
                using Button = CommonDialog::ButtonType;
                if (result != CommonDialog::Result::Success)
                    manager->Start(OnceFree(again));
                else
                    (pressed == Button::OK || pressed == Button::YES ? agree : refuse)();
                dialog.Close();
            }};
}
