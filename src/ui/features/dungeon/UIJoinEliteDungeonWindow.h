#pragma once
#include "engine/Ptr.h"
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct EliteDungeonData;
}

// Asks whether the player wants to enter an elite dungeon, or to stay there, and for how many items.
class UIJoinEliteDungeonWindow : public PlainWindow {
public:
    void Setup(Ptr<const NorwendData::EliteDungeonData> dungeon, bool isContinue,
               const Callback<std::uint32_t>& onConfirm);
};
