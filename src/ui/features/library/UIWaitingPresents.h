#pragma once
#include <vector>

#include "core/NorwendBehaviour.h"

class Label;

// How many of something wait under Presents, if any.
class UIWaitingPresents : public NorwendBehaviour {
public:
    void SetUp(std::vector<std::uint64_t> itemCodes);  // which are the same to the player

private:
    void OnShown() override;
    void Show();

    Bound<Label> presentsLabel{"presentsLabel"};
    std::vector<std::uint64_t> itemCodes_;
};
