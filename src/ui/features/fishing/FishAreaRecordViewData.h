#pragma once
#include <vector>

#include "masterdata/Forward.h"

// How much of the fish of one area the player has caught.
struct FishAreaRecordAreaViewData {
    struct Fish {
        Ptr<const NorwendData::FishGroupData> fishGroupData;
        bool isOpened = false;  // he has caught it there
    };
    Ptr<const NorwendData::FishAreaData> fishAreaData;
    std::vector<Fish> fishViewDataList;
    float completeRate = 0;

    static std::vector<FishAreaRecordAreaViewData> All();  // with what is known of them now
};
