#pragma once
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
    void TalkStart(std::uint64_t talkTableCode, std::uint32_t kind, float voiceVolume, SceneObject& voiceCharacter);
    void TalkEnd();

private:
    void OnClickSkip();
    Handler onClickSkip_{"OnClickSkip", this, &UICutsceneMenu::OnClickSkip};
    WhileShown screen_{this,
                       {WindowIndex::EventSceneMenu, WindowIndex::EventBonusWindow, WindowIndex::FieldPartyWindow}};
};
