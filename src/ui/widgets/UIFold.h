#pragma once
#include "core/NorwendBehaviour.h"

// A button that shows what a screen has no room for all the time. The next tap beside that puts it away again,
// which ends the routines in it: who waits there for an answer does that in his window.
class UIFold : public NorwendBehaviour {
public:
    bool PutAway();                                     // false: it was so already
    static bool PutOneAway(const SceneObject& window);  // the first that shows it; false: none did

private:
    void OnShown() override;
    void OnHidden() override;
    void OnTap(SceneObject* object);
    void OnClickFold();
    void Unfold(bool isSeen);

    Bound<SceneObject> folded{"folded"};
    Bound<SceneObject> instead{"instead", Absent};  // has its room while that is put away
    Handler onClickFold_{"OnClickFold", this, &UIFold::OnClickFold};
    bool isFirstTap_ = false;  // that of the button itself
};
