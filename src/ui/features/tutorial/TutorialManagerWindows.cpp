/*
 * Decides whether a lesson may begin now and hands it to the tutorial control, to a window of
 * pages or to a drama. A lesson requested by its key is reported as ended by a callback, but the
 * pages and the drama are reported as soon as they have been started.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/Contains.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/TheField.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/norwend/UINorwendFacilityDescriptionWindow.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

using Key = Models::UserFlagKey;

// What has happened is told afterwards, too. A page has a next visit.
static bool CanWait(std::string_view key) {
    constexpr std::string_view kEvents[] = {Key::IndexTutorialNorwendLevelUp, Key::IndexTutorialAnimaEnhance,
                                            Key::IndexTutorialWarpFaclityLevelUp, Key::IndexTutorialAutopilot,
                                            Key::IndexTutorialStoryQuestReward};
    return Contains(kEvents, key);
}
// While the tutorial control is active, a key that can't wait is dropped without a trace, so it
// needs another call later.
void TutorialManager::StartMenuTutorial(std::string_view key) {
    if (!GetInstance() || DisableMenuTutorial || IsTutorialEnd(key) ||
        (WindowManager::IsActiveWindow(WindowIndex::TutorialControl) && !CanWait(key)))
        return;
    Models::TheField::StandStill();
    // The callback owns a copy of the key, since the text behind a string_view may be gone by the
    // time it runs.
    UITutorialControl::RequestMenuTutorial(key,
                                           {GetInstance().Get(), [key = std::string(key)] { SendTutorialEnd(key); }});
}

static void Teach(WindowIndex window, UITutorialControl::TutorialType type) {
    if (!WindowManager::IsActiveWindow(window))
        UITutorialControl::RequestTutorialType(type);
}
void TutorialManager::OnSmithingFacilityInstalled() {
    if (!IsTutorialEnd(Key::IndexTutorialSmithing))
        Teach(WindowIndex::TutorialSmithing, UITutorialControl::Smithing);
}
// Unlike smithing, this asks for no end flag: each call requests the lesson again unless its
// window is active.
void TutorialManager::OnLotteryFacilityInstalled() {
    Teach(WindowIndex::TutorialLottery, UITutorialControl::Lottery);
}
void TutorialManager::OnEquipStrengtheningFacilityInstalled() {
    Teach(WindowIndex::TutorialEquipStrengthening, UITutorialControl::EquipStrengthening);
}
void TutorialManager::OnSkillStrengtheningFacilityInstalled() {
    Teach(WindowIndex::TutorialSkillStrengthening, UITutorialControl::SkillStrengthening);
}

void TutorialManager::PlayTutorialLumpCollect() {
    const std::uint64_t pages = GameSettingsHelper::TutorialLumpCollectBundleId();
    if (!pages || !GetInstance() || IsTutorialEnd(Key::IndexTutorialLumpCollect))
        return;
    UINorwendFacilityDescriptionWindow::Create(pages, {});
    // Reported at once, so the lesson counts as ended however few of the pages are read.
    SendTutorialEnd(Key::IndexTutorialLumpCollect);
}

// The editor of facilities makes room for it.
void TutorialManager::PlayTutorialReproductionEvent(const Callback<>& onDramaEnd) {
    const auto lesson = GameSettingsHelper::TutorialReproductionEventDramaId();  // 0: the server has no such lesson
    if (!lesson || !GetInstance() || IsTutorialEnd(Key::IndexTutorialReproductionEvent))
        return;
    // The drama plays without an editor, too. The callback tests the editor again, as it may have
    // gone while the drama was playing.
    const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
    if (editor)
        editor->SetActiveFacilityUI(false);
    const Callback<UIDrama&, std::int32_t, std::int32_t> end(
        GetInstance().Get(), [editor, onDramaEnd](UIDrama& drama, std::int32_t, std::int32_t) {
            if (editor)
                editor->SetActiveFacilityUI(true);
            // The order matters to the caller: the facilities' controls are back first, then the
            // drama closes, and only after that does onDramaEnd run.
            drama.ActionOnClosed = {&drama, [onDramaEnd](WindowBase& window) {
                                        window.ClearAction();
                                        onDramaEnd();
                                    }};
            drama.Close();
        });
    UIDrama::Play(lesson, 0, {.reset = false, .result = end});
    SendTutorialEnd(Key::IndexTutorialReproductionEvent);
}

}  // namespace Norwend::Zoz
