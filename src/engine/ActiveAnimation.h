#pragma once
#include "Animation.h"
#include "Callback.h"

enum class PlayDirection { Forward, Reverse, Toggle };  // Toggle: back from where the last run went

// One run of a clip whose end somebody waits for. It ends early when its object is hidden: nobody waits for ever.
class ActiveAnimation : public Component {
public:
    // Goes on from where the clip stands, and shows that at once. Null where nothing would be seen: no such clip, or a
    // hidden object.
    static Ref<ActiveAnimation> Play(Animation& animation, const std::string& clip,
                                     PlayDirection direction = PlayDirection::Forward);

    Callback<> onFinished;  // once a run

private:
    void OnWake() override;
    void OnHidden() override;
    void OnClipFinished(const std::string& clip);
    std::string clip_;
    bool forward_ = false;
};
