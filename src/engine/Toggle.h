#pragma once
#include "Signal.h"
#include "Widget.h"

// A switch with two states. Those of one group exclude each other: switching one on switches the others off, and each
// one tells of its own change, so that handlers look whether Toggle::current is now on. Until its first frame it
// changes silently; then it reports how it starts, unless code has chosen that without notice.
class Toggle : public Component {
public:
    Signal onChange{"onChange"};
    static constexpr int kNeighbours = -1;
    Setting<int> group{"group"};  // 0: on its own; kNeighbours: those beside it are its group
    Setting<bool> startsActive{"startsActive"};
    Setting<bool> canBeNone{"canBeNone"};                // a click may switch off the only one that is on
    Bound<Widget> activeSprite{"activeSprite", Absent};  // seen while it is on
    Setting<bool> instantTween{"instantTween"};

    static inline Ref<Toggle> current;  // the one whose change is being delivered
    static const std::vector<Toggle*>& Shown();
    static Toggle* ActiveOne(int group);  // null when all are off

    bool IsOn() const { return on_; }
    // Does nothing when it is so already. Code may leave a whole group off.
    void Set(bool on, bool notify = true);

    void OnClick() override;

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFirstFrame() override;
    bool Excludes(const Toggle& other) const;
    void Change(bool on, bool notify);
    void ShowState(bool instant);

    Setting<bool> on_{"on"}, started_{"started"};  // given members, so that the copy of a running toggle goes on
};
