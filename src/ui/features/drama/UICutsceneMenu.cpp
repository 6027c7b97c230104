/*
 * Shows what is spoken in a cutscene, plays its voice and offers the skip button. TalkStart
 * numbers each line it shows, and TalkEnd must hand that number back, so a late end can't hide a
 * newer line.
 */
#include "UICutsceneMenu.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CutsceneTalkTableData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "sound/SoundManager.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

COMPONENT(UICutsceneMenu);

void UICutsceneMenu::Open() {
    // The latest number matches itself, so a text left from last time is hidden.
    TalkEnd(line_);
    WindowBase::Open();
}

void UICutsceneMenu::SetEnableSkipButton(bool enable) {
    skipObject->SetActive(enable);
}

void UICutsceneMenu::OnClickSkip() {
    CommonDialogManager::Open_YesNo(TextOf("DIC_CUTSCENE_SKIP_DIALOG"), {this, [this] { OnRequestSkip(); }});
}

int UICutsceneMenu::TalkStart(std::uint64_t talkTableCode, std::uint32_t kind, float voiceVolume,
                              SceneObject& voiceCharacter) {
    const auto row = DatabaseAsset::GetInstance().GetCutsceneTalkTableData(talkTableCode, kind);
    // Without a row the count stays as it is, and 0 matches in TalkEnd just until the first line
    // has begun.
    if (!row)
        return 0;
    talkTextLavel->GetObject().SetActive(true);
    talkTextLavel->text = UITextAnalysis::Analysis(row->text.Str());
    if (const auto sounds = SoundManager::GetInstance(); sounds && row->voiceID) {
        voices_.push_back(static_cast<int>(row->voiceID));
        sounds->PlayVoice(voices_.back(), voiceVolume, voiceCharacter, {});
    }
    return ++line_;
}

void UICutsceneMenu::TalkEnd(int line) {
    if (line == line_)
        talkTextLavel->GetObject().SetActive(false);
}
void UICutsceneMenu::StopVoice() {
    // Emptied first, so the ids are forgotten even without a SoundManager.
    const auto voices = std::exchange(voices_, {});
    if (const auto sounds = SoundManager::GetInstance())
        for (const int voice : voices)
            sounds->StopVoice(voice);
}
