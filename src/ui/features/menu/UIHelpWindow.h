/*
 * Declares a help page with a single topic; the handler bound to OnClickClose goes through the
 * virtual Close, so whatever that override does also happens when the player closes the page by
 * hand.
 */
#pragma once
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;

// A page that explains a feature.
class UIHelpWindow : public WindowBase {
public:
    enum class HelpType { Colosseum };
    static void Show(HelpType type, WindowIndex previous);
    void StartHelp(HelpType type);
    void Close() override;

private:
    void OnClickClose() { Close(); }

    Bound<SceneObject> helpRoot{"helpRoot"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Label> headlineLabel{"headlineLabel"};
    Template<SceneObject> colosseumHelpTextObject{"colosseumHelpTextObject"};
    BackHandler onClickClose_{"OnClickClose", this, &UIHelpWindow::OnClickClose};
    Ref<SceneObject> helpObject;
};
