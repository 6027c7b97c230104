/*
 * Sets up a set of touch controls side by side and prints what they report. The first frame
 * creates the managers for windows and effects and connects the callbacks; these mostly store a
 * value, which OnFrame writes into one line of text. The page buttons are the exception, as they
 * steer the scroller directly.
 */
#include "ControlsGallery.h"

#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/LibraryTabData.h"
#include "ui/features/settings/UIEnelgySavingWindow.h"
#include "ui/widgets/ChangePageBtn.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/ProductionControllers.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/SpeciesSelector.h"
#include "ui/widgets/SweepGesture.h"
#include "ui/widgets/UIBalloon.h"
#include "ui/widgets/UILabelTasitionControllerAlpha.h"
#include "ui/widgets/UILongTapComponent.h"
#include "ui/widgets/UIPinchScaler.h"
#include "ui/widgets/VirtualStick.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRootController.h"

COMPONENT(ControlsGallery);

void ControlsGallery::OnFirstFrame() {
    // The buttons for saving and effect open windows, so a WindowManager and an effect root have
    // to exist before the first click.
    GetObject().AddChild("Windows").Add<WindowManager>();
    GetObject().AddChild("Effects").Add<EffectRootController>();
    hold->SetActionHoldPress(this, &ControlsGallery::OnHold);
    longTap->LongTapped.Add(this, &ControlsGallery::OnLongTap);
    map->OnPinched.Add(this, &ControlsGallery::OnPinched);
    pages->Initialize(pageRow->Children());
    pageButtons->OnPageChange = {this, &ControlsGallery::OnPage};
    // Pages count from 0, so the highest is one less than their number: three children give 2. The
    // row must hold at least one page.
    pageButtons->SetMaxPage(static_cast<unsigned>(pageRow->Children().size()) - 1);
    // Static because Setup receives pointers to these entries, which thus stay valid after this
    // method returns.
    static const NorwendData::LibraryTabData kTabs[] = {{0, 1, {}, {}}, {0, 2, {}, {}}, {0, 3, {}, {}}};
    species->Setup({&kTabs[0], &kTabs[1], &kTabs[2]}, {this, &ControlsGallery::OnSpecies}, 2);
    texts->Setup({"Texts take turns", "one after the other", "without an end"});
}

void ControlsGallery::OnFrame() {
    const Vector2 direction = stick->GetPos();
    // The balloon's time is moved on from here, once a frame.
    balloon->UpdateTime();
    // Stick and wheel are read afresh in each frame; the other values are the last ones that
    // callbacks left behind.
    state->text = FormatText("stick {0:F1} {1:F1}   held {2}   long taps {3}   size {4:F1}   wheel {5}   species {6}",
                             direction.x, direction.y, held_, longTaps_, scale_,
                             Maths::RoundToInt(wheel->m_RotateObject->LocalAngles().y), species_);
}

void ControlsGallery::OnPage(unsigned page) {
    pages->ScrollToIndex(static_cast<int>(page));
}
void ControlsGallery::OnSpecies(std::uint32_t chosen) {
    species_ = std::to_string(chosen);
}
void ControlsGallery::OnClickReset() {
    wheel->RotateReset();
}
void ControlsGallery::OnClickBalloon() {
    balloon->Open("I'll be gone soon", 1);
}
void ControlsGallery::OnClickStages() {
    stages->PlayProduction();
}
void ControlsGallery::OnClickSaving() {
    WindowManager::CreateAndOpen<UIEnelgySavingWindow>([](UIEnelgySavingWindow& window) { window.Setup(); });
}
void ControlsGallery::OnClickEffect() {
    UIOneShotFullScreenEffectWindow::Play(Norwend::EffectID::WarRoundEnd, true);
}
