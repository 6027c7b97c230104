#pragma once
#include "engine/Callback.h"
#include "masterdata/Records.h"
#include "ui/windows/PlainWindow.h"

// The stories of a character, chapter by chapter.
class UIStoryWindow : public PlainWindow {
public:
    enum class Tab { MainStory, ClossStory };
    static void OpenStoryWindow(const NorwendData::CharacterData& character, Tab tab, const Callback<>& onClose);
};
