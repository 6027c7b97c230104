#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/PlainWindow.h"

// A chapter of a character's story begins or ends.
class UIStoryStartEndWindow : public PlainWindow {
public:
    enum class OPEN_STATUS { YES, YESNO };
    void SetupStart(const NorwendData::CharacterStoryData& story, OPEN_STATUS status);
    void SetupEnd(const NorwendData::CharacterStoryData& story);
    bool IsStart = false;  // the player wants to begin
};
