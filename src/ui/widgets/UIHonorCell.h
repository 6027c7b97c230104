#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class UIHonorIcon;

// The title that somebody bears, with its emblem.
class UIHonorCell : public NorwendBehaviour {
public:
    void Setup(std::uint64_t titleCode);  // 0: he bears none

private:
    Bound<UIHonorIcon> honorIcon{"honorIcon"};
    Bound<Label> nameLabel{"nameLabel"};
};
