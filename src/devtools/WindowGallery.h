/*
 * Ties button clicks, by name, to methods that open one sample each. The class keeps no state of
 * its own between clicks: a method asks the window or indicator itself, or hands over to a
 * routine.
 */
#pragma once
#include "engine/SceneObject.h"

// Opens one of each common window and dialog, to see and try them.
class WindowGallery : public Component {
    void OnWake() override;
    void OnClickMessage();
    void OnClickQuestion();
    void OnClickCheckbox();
    void OnClickChoices();
    void OnClickBanners();
    void OnClickPurchase();
    void OnClickWaiting();
    void OnClickFade();
    void OnClickWindow();
    void OnClickNotice();
    void OnClickWarning();
    void OnClickPopup();
    void OnClickWebPage();
    void OnClickLoading();
    void OnClickIndicator();
    // The routines wait over several frames, which a click method returning void can't do;
    // OnClickWaiting, OnClickFade and OnClickLoading pass them to Start.
    Routine WaitForAWhile();
    Routine FadeOutAndIn();
    Routine LoadForAWhile();

    // The name is a plain string that the compiler doesn't compare with the method, so renaming
    // the method leaves it as it was. That holds for the handlers below too.
    Handler onClickMessage{"OnClickMessage", this, &WindowGallery::OnClickMessage};
    Handler onClickQuestion{"OnClickQuestion", this, &WindowGallery::OnClickQuestion};
    Handler onClickCheckbox{"OnClickCheckbox", this, &WindowGallery::OnClickCheckbox};
    Handler onClickChoices{"OnClickChoices", this, &WindowGallery::OnClickChoices};
    Handler onClickBanners{"OnClickBanners", this, &WindowGallery::OnClickBanners};
    Handler onClickPurchase{"OnClickPurchase", this, &WindowGallery::OnClickPurchase};
    Handler onClickWaiting{"OnClickWaiting", this, &WindowGallery::OnClickWaiting};
    Handler onClickFade{"OnClickFade", this, &WindowGallery::OnClickFade};
    Handler onClickWindow{"OnClickWindow", this, &WindowGallery::OnClickWindow};
    Handler onClickNotice{"OnClickNotice", this, &WindowGallery::OnClickNotice};
    Handler onClickWarning{"OnClickWarning", this, &WindowGallery::OnClickWarning};
    Handler onClickPopup{"OnClickPopup", this, &WindowGallery::OnClickPopup};
    Handler onClickWebPage{"OnClickWebPage", this, &WindowGallery::OnClickWebPage};
    Handler onClickLoading{"OnClickLoading", this, &WindowGallery::OnClickLoading};
    Handler onClickIndicator{"OnClickIndicator", this, &WindowGallery::OnClickIndicator};
};
