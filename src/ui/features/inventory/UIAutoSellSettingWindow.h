#pragma once
#include "models/inventory/AutoSellModel.h"
#include "ui/windows/WindowBase.h"

class Toggle;

// A choice of the window below: the materials of one kind and rarity.
class UIAutoSellSettingData : public NorwendBehaviour {
public:
    Setting<int> Category{"Category"}, Rarity{"Rarity", 1};
    Norwend::Models::AutoSellInfo info() const {
        return {static_cast<Norwend::Models::AutoSellCategory>(Category.Get()), Rarity};
    }
};

// Which materials are sold as soon as they come. Nothing counts before the player has said OK.
class UIAutoSellSettingWindow : public WindowBase {
public:
    using Settings = Norwend::Models::AutoSellModel::AutoSellSettings;

private:
    void OnShown() override;
    void UpdateView();
    void OnClickRarityButton();
    void OnClickShowAutoSellInfo();
    void OnClickResetButton();
    void OnClickOkButton();
    void OnClickClose();

    Bound<::Toggle> autoSellMessageDraw{"autoSellMessageDraw"};
    using Me = UIAutoSellSettingWindow;
    Handler onClickRarityButton_{"OnClickRarityButton", this, &Me::OnClickRarityButton, Absent};
    Handler onClickShowAutoSellInfo_{"OnClickShowAutoSellInfo", this, &Me::OnClickShowAutoSellInfo, Absent};
    Handler onClickResetButton_{"OnClickResetButton", this, &Me::OnClickResetButton};
    Handler onClickOkButton_{"OnClickOkButton", this, &Me::OnClickOkButton};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    Settings settings_;  // as they would be
};
