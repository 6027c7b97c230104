#pragma once
#include "UICharacterMultiSelectList.h"
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Table;

// What the player chooses several characters for: shows the chosen ones beside the list, and does it.
class UIMultiSelectRightLayout : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Characters = std::vector<Shared<Character>>;
    void SetUp(UICharacterMultiSelectList& list);
    void Leave();  // as the player wishes, who is asked before he loses what he has chosen

protected:
    virtual const char* TitleText() const = 0;
    virtual const char* OKButtonText() const = 0;
    virtual void OnSetUp() = 0;
    virtual void OnClickOK() = 0;
    virtual std::size_t SlotCount() const { return 0; }  // that are seen empty, too
    virtual std::size_t SelectableNum() const = 0;       // the others of them are locked
    virtual bool IsWarned(const Character&) const { return false; }
    virtual const char* QuestionBeforeLoss() const { return nullptr; }  // null: nothing is lost
    void OnHidden() override;
    UICharacterMultiSelectList& List() const { return *charaMultiList; }
    Callback<> OnConfirmOpen();  // the dialog goes with the panel from then on

    bool isOpeningConfirmDialog = false;

private:
    void OnCellTap(const Characters& chosen);
    void OnClickOKButton() { OnClickOK(); }
    void OnClickCancel() { Leave(); }

    Template<UICharacterCellSmallForMultiSelect> cellBase{"cellBase"};
    Bound<Table> uiTable{"uiTable"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Label> titleLabel{"titleLabel"}, okButtonLabel{"okButtonLabel"};
    Handler onClickOK_{"_OnClickOK", this, &UIMultiSelectRightLayout::OnClickOKButton};
    Handler onClickCancel_{"OnClickCancel", this, &UIMultiSelectRightLayout::OnClickCancel};
    std::vector<Ref<UICharacterCellSmallForMultiSelect>> previewCellList;
    Ref<UICharacterMultiSelectList> charaMultiList;
};

// Lets beasts go.
class UICharacterMultiSelectDischarge : public UIMultiSelectRightLayout {
    const char* TitleText() const override { return "DIC_CHARACTER_FILTER_MULTIDISCHARGE"; }
    const char* OKButtonText() const override { return "DIC_CHARACTER_MENU_STATUS_BREAKUP"; }
    std::size_t SelectableNum() const override;
    bool IsWarned(const Character& character) const override;
    void OnShown() override;
    void OnSetUp() override;
    void OnClickOK() override;
    void ShowBeasts(const std::vector<std::uint32_t>& without);
    void OnRecvResponceDischarge(bool isSuccess, const std::vector<std::uint32_t>& serials);
    void OnDeleteCharacterInventoryInfo();
};

// Says whom the player would like to meet in his Norwend.
class UICharacterMultiSelectHeroTapFavorite : public UIMultiSelectRightLayout {
    const char* TitleText() const override { return "DIC_CHARACTER_HERO_TAP_FAVORITE_TITLE"; }
    const char* OKButtonText() const override { return "DIC_CHARACTER_HERO_TAP_FAVORITE_OK_BUTTON"; }
    std::size_t SelectableNum() const override;
    std::size_t SlotCount() const override;
    const char* QuestionBeforeLoss() const override;
    void OnSetUp() override { Start(MultiListSetupRoutine()); }
    void OnClickOK() override;
    Routine MultiListSetupRoutine();
    bool isReady_ = false;  // the present favourites are known, and chosen
};

class UICharacterMultiSelectWindow : public WindowBase {
public:
    void OpenAsBeastDischargeMode();
    void OpenAsHeroTapFavoriteMode();
    static void ShowFavorites();

private:
    void Begin(UIMultiSelectRightLayout& mode, bool isForBeasts);
    void OnClickClose() { mode_ ? mode_->Leave() : Close(); }

    Bound<UICharacterMultiSelectList> charaList{"charaList"};
    Bound<UICharacterMultiSelectDischarge> dischargeMode{"dischargeMode"};
    Bound<UICharacterMultiSelectHeroTapFavorite> heroTapFavoriteMode{"heroTapFavoriteMode"};
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterMultiSelectWindow::OnClickClose, Absent};
    Ref<UIMultiSelectRightLayout> mode_;
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::CharacterWindow}};
};
