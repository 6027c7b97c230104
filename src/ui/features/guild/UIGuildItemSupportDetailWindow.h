#pragma once
#include "masterdata/Views.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UICountChooser;
class UIItemDataIcon;
class UIRarityStarsTable;

// A thing that the player asks his guild for, or gives to a member who has asked.
class UIGuildItemSupportDetailWindow : public WindowBase {
public:
    void SetUpRequest(const NorwendData::INorwendItemData& item, std::uint32_t count);
    // `missing`: how many the member still wants. Whoever opens it hears that something is on its way.
    void SetUpPresent(const NorwendData::INorwendItemData& item, std::uint32_t missing, std::uint32_t historyId,
                      const Callback<>& onSent);

private:
    void SetUp(const NorwendData::INorwendItemData& item, const char* title, bool isPresent);
    void OnClickRequestButton();
    Routine AskGuild();
    void OnClickPresentButton();
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, itemNameLabel{"itemNameLabel"}, detailMessage{"detailMessage"},
        stackCountLabel{"stackCountLabel"}, requestItemNumLabel{"requestItemNumLabel"};
    Bound<UIItemDataIcon> uiIcon{"uiIcon"};
    Bound<UIRarityStarsTable> rarityStars{"rarityStars"};
    Bound<SceneObject> requestRootObject{"requestRootObject"}, presentRootObject{"presentRootObject"};
    Bound<UICountChooser> presentCount{"presentCount"};
    Bound<Button> presentButton{"presentButton"};
    using Me = UIGuildItemSupportDetailWindow;
    Handler onClickRequestButton_{"OnClickRequestButton", this, &Me::OnClickRequestButton, Absent};
    Handler onClickPresentButton_{"OnClickPresentButton", this, &Me::OnClickPresentButton, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    NorwendData::INorwendItemData item_;
    std::uint32_t requestItamNum = 0, historyId_ = 0;
    Callback<> onSent_;
};
