#pragma once
#include "engine/SceneObject.h"

// Opens one of each common window and dialog, to see and try them.
class WindowGallery : public Component {
    void OnWake() override;
    void OnClickMessage();
    void OnClickQuestion();
    void OnClickCheckbox();
    void OnClickChoices();
    void OnClickPurchase();
    void OnClickWaiting();
    void OnClickFade();
    void OnClickWindow();
    Routine WaitForAWhile();
    Routine FadeOutAndIn();

    Handler onClickMessage{"OnClickMessage", this, &WindowGallery::OnClickMessage};
    Handler onClickQuestion{"OnClickQuestion", this, &WindowGallery::OnClickQuestion};
    Handler onClickCheckbox{"OnClickCheckbox", this, &WindowGallery::OnClickCheckbox};
    Handler onClickChoices{"OnClickChoices", this, &WindowGallery::OnClickChoices};
    Handler onClickPurchase{"OnClickPurchase", this, &WindowGallery::OnClickPurchase};
    Handler onClickWaiting{"OnClickWaiting", this, &WindowGallery::OnClickWaiting};
    Handler onClickFade{"OnClickFade", this, &WindowGallery::OnClickFade};
    Handler onClickWindow{"OnClickWindow", this, &WindowGallery::OnClickWindow};
};
