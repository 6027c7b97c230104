/*
 * Fills the board with the wave and the mission text, and keeps it visible while at least one of
 * them is there. Both Setup methods write their labels first, because ShowBoard reads those labels
 * to decide whether the background is seen. For something new it also starts the animations over.
 */
#include "UIBattleInformation.h"

#include "core/constants/EffectID.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "ui/widgets/EffectOver.h"

COMPONENT(UIBattleInformation);

// A label stands on a panel of its own, which goes with its text.
static void SetText(Label& label, const std::string& text) {
    label.text = text;
    label.GetObject().GetParent()->SetActive(!text.empty());
}

void UIBattleInformation::Clear() {
    for (Label* label : {waveLabel.Get(), clearMissionTitleLabel.Get(), clearMissionLabel.Get()})
        SetText(*label, "");
    ShowBoard(false);
}

void UIBattleInformation::Setup(std::uint32_t currentWave, std::uint32_t maxWave) {
    SetText(*waveLabel, FormatText("{0}/{1}", currentWave, maxWave));
    ShowBoard(true);
    // The effect marks a change of wave: 1/3 comes without it, 2/3 with it.
    if (currentWave > 1)
        PlayEffectOver(Norwend::EffectID::NextWave, infoBgSprite->GetObject());
}
void UIBattleInformation::Setup(const std::string& clearMissionText) {
    // The mark for no mission empties both labels; the board then stays only if a wave is told.
    const std::string text = clearMissionText == "@" ? "" : clearMissionText;
    SetText(*clearMissionTitleLabel, text);
    SetText(*clearMissionLabel, text);
    ShowBoard(!text.empty());
}

void UIBattleInformation::ShowBoard(bool isNew) {
    infoBgSprite->GetObject().SetActive(!waveLabel->text->empty() || !clearMissionLabel->text->empty());
    if (!isNew)
        return;
    // Each tween goes back to its beginning first, so that news arriving during a run is played in
    // full.
    for (auto* tween : startRootObject->FindAllBelow<Tween>(true)) {
        tween->ResetToBeginning();
        tween->PlayForward();
    }
    boardEffectAnimation->Stop();
    boardEffectAnimation->Play();
}
