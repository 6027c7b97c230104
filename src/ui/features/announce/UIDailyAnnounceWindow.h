#pragma once
#include "ui/windows/WindowBase.h"

namespace Norwend::Models {
struct ItemAnnouce;
}

// What the player is told once a day.
class UIDailyAnnounceWindow : public WindowBase {
public:
    void SetInformationText(const std::string& text);
    void SetItemAnnouncement(const std::vector<Norwend::Models::ItemAnnouce>& items);
};
