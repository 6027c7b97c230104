#include "PopupMessage.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"

COMPONENT(PopupMessage);

void PopupMessage::OnWake() {
    if (anim->clips->empty())
        anim->clips = std::vector<std::string>{"UI/Parts_Common/Animation/Message.anim"};
}

void PopupMessage::Play(const std::string& text) {
    label->text = text;
    hasPlayed_ = true;
    anim->Play();
}

void PopupMessage::OnFrame() {
    if (hasPlayed_ && !anim->IsPlaying())
        DeleteThisObject();
}

void PopupMessage::OnHidden() {
    if (hasPlayed_)
        GetObject().Destroy();
}
