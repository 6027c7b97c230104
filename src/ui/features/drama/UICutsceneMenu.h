#pragma once
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;

// Lies over a cutscene: what its people say, and the way out.
class UICutsceneMenu : public WindowBase {
public:
    Bound<Label> talkTextLavel{"talkTextLavel"};
    Bound<SceneObject> skipObject{"skipObject"};
    Callback<> OnRequestSkip;

    void Open() override;
    void SetEnableSkipButton(bool enable);
    int TalkStart(std::uint64_t talkTableCode, std::uint32_t kind, float voiceVolume, SceneObject& voiceCharacter);
    void TalkEnd(int line);  // unless another one has begun
    void StopVoice();

private:
    void OnClickSkip();
    int line_ = 0;             // the last one
    std::vector<int> voices_;  // one may still speak when the next line begins
    Handler onClickSkip_{"OnClickSkip", this, &UICutsceneMenu::OnClickSkip};
    WhileShown screen_{this,
                       {WindowIndex::EventSceneMenu, WindowIndex::EventBonusWindow, WindowIndex::FieldPartyWindow}};
};
