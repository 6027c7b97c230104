#include "UICutsceneMenu.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/Records.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "sound/SoundManager.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

COMPONENT(UICutsceneMenu);

void UICutsceneMenu::Open() {
    TalkEnd();
    WindowBase::Open();
}

void UICutsceneMenu::SetEnableSkipButton(bool enable) {
    skipObject->SetActive(enable);
}

void UICutsceneMenu::OnClickSkip() {
    CommonDialogManager::Open_YesNo(TextOf("DIC_CUTSCENE_SKIP_DIALOG"), {this, [this] { OnRequestSkip(); }});
}

void UICutsceneMenu::TalkStart(std::uint64_t talkTableCode, std::uint32_t kind, float voiceVolume,
                               SceneObject& voiceCharacter) {
    const auto row = DatabaseAsset::GetInstance().GetCutsceneTalkTableData(talkTableCode, kind);
    if (!row)
        return;
    talkTextLavel->GetObject().SetActive(true);
    talkTextLavel->text = UITextAnalysis::Analysis(row->text.Str());
    if (const auto sounds = SoundManager::GetInstance(); sounds && row->voiceID)
        sounds->PlayVoice(row->voiceID, voiceVolume, voiceCharacter, {});
}

void UICutsceneMenu::TalkEnd() {
    talkTextLavel->GetObject().SetActive(false);
}
