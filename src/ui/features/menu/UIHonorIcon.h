#pragma once
#include "masterdata/Views.h"
#include "ui/framework/UIIcon.h"

// The picture of a title that the player has earned.
class UIHonorIcon : public NorwendBehaviour {
public:
    void Setup(const NorwendData::INorwendItemData& item, UIIconSettings::Size size);  // no item: nothing is seen
};
