#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Views.h"

class UIItemDataIcon;

// A reward. A tap tells more about it.
class UIQuestDetailIcon : public NorwendBehaviour {
public:
    void Setup(const NorwendData::INorwendItemData& data, std::uint32_t count, bool isReceive);  // or owned
    void Set(std::uint64_t itemCode);                                                            // without a count

protected:
    void Show(const NorwendData::INorwendItemData& data);  // all but the picture

    Bound<UIItemDataIcon> icon{"icon"};

private:
    void OnClickRewardIcon();
    Handler onClickRewardIcon_{"OnClickRewardIcon", this, &UIQuestDetailIcon::OnClickRewardIcon, Absent};

    NorwendData::INorwendItemData itemData_;
};

// One of those that come on top of the others.
class UIQuestExtendRewardIcon : public UIQuestDetailIcon {
public:
    void Set(const NorwendData::INorwendItemData& data, std::uint32_t count);
};
