#pragma once
#include "core/NorwendBehaviour.h"

class UIModelView;
class Viewport;

// The chest that a lottery's things come out of, one after the other. Whoever shows them leads it step by step, and
// puts each into its "Drawn" before:
//
//     chest->Spin();                                  not the chest yet, but a wheel of luck
//     chest->Come();                                  falls down, and stands there until somebody taps
//     chest->Open(UILotteryChest::LookOf(rarity));    shakes, shines and opens; what was drawn rises
//     chest->Close();                                 for the next one
//     co_await Until([&] { return !chest->IsPlaying(); });
class UILotteryChest : public NorwendBehaviour {
public:
    enum class Look { Plain, Rare, Precious };
    static Look LookOf(int rarity) { return rarity >= 6 ? Look::Precious : rarity == 5 ? Look::Rare : Look::Plain; }

    void Spin() { Play("Spin"); }
    void Come() { Play("Come"); }
    void Open(Look look);
    void Close() { Play("Close"); }
    void Finish();  // a tap leads to the end of the step
    bool IsPlaying() const;

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void Play(const std::string& step);
    void OnOpened();  // called by the clips
    Handler onOpened_{"OnOpened", this, &UILotteryChest::OnOpened, Absent};

    Bound<Viewport> view{"view"};
    Bound<SceneObject> tapHint{"tapHint", Absent};  // while the chest waits for somebody who taps
    Ref<UIModelView> place_;                        // in the world, where the camera sees the stage
    Ref<SceneObject> stage_;
    std::string step_;
};
