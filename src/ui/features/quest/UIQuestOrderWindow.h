#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/PlainWindow.h"

// Offers a quest to the player.
class UIQuestOrderWindow : public PlainWindow {
public:
    enum class OpenedBy { Server, Drama };
    void OpenQuestQrderWindow(const NorwendData::QuestData& quest,
                              const NorwendData::List<NorwendData::QuestRewardData>& rewards, OpenedBy by);
    bool Result = false;  // it was taken
};
