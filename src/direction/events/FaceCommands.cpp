#include "FaceCommands.h"

#include "characters/parts/CharacterFaceController.h"
#include "direction/events/EventSceneSystem.h"
#include "masterdata/CutsceneTalkTableData.h"
#include "masterdata/DatabaseAsset.h"
#include "sound/SoundManager.h"
#include "world/objects/EventCharacterData.h"

using namespace Norwend::Zoz;

namespace EventScene {

static CharacterFaceController* FaceOf(Ref<EventCharacterData> one) {
    return one ? one->FaceCtrl.Get() : nullptr;
}

void Facial::OnEnable() {
    CurrentCharacter = GetCharacter();
    if (auto* face = FaceOf(CurrentCharacter))
        face->Add(PatternTableCode);
}
void Facial::OnDisable() {
    if (auto* face = FaceOf(CurrentCharacter))
        face->Remove(PatternTableCode);
}

void LipSync::OnEnable() {
    CurrentCharacter = GetCharacter();
    if (auto* face = FaceOf(CurrentCharacter))
        face->SetTalkMouth(true);
}
void LipSync::OnDisable() {
    if (auto* face = FaceOf(CurrentCharacter))
        face->SetTalkMouth(false);
}

void TalkCharacter::OnEnable() {
    if (const auto code = CurrentSystem().PlayingEventCode)
        TalkTableData = DatabaseAsset::GetInstance().GetCutsceneTalkTableData(*code, EventSceneTalkTableKind);
    CurrentCharacter = GetCharacter();
    CurrentSystem().OnStartTalkCommand.Raise(*this);
    if (auto* face = FaceOf(CurrentCharacter))
        face->SetTalkMouth(true, OpenMouthSize);
    if (const auto sounds = SoundManager::GetInstance(); sounds && TalkTableData)
        sounds->PlayVoice(TalkTableData->voiceID, 1, CurrentCharacter ? &CurrentCharacter->GetObject() : nullptr, {});
}
void TalkCharacter::OnDisable() {
    CurrentSystem().OnEndTalkCommand.Raise(*this);
    if (auto* face = FaceOf(CurrentCharacter))
        face->SetTalkMouth(false);
}

}  // namespace EventScene
