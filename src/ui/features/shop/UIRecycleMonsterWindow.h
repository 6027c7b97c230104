#pragma once
#include "core/WindowIndex.h"
#include "ui/features/character/UICharacterMultiSelectList.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Table;
class UICampaignBand;
class UIItemDataIcon;
class UIStackItemCount;

// The player's beasts, of which a facility takes the less rare ones.
class UIRecycleMonsterList : public UICharacterMultiSelectList {
public:
    using Facility = Ptr<const NorwendData::NorwendFacilityData>;
    void Begin(Facility facility);

    bool IsDisabled(const Character& character) const override;

private:
    void SetUpCell(UICharacterCellLarge& cell, const Shared<Character>& character) override;
    void ShowNumber(UICharacterCellLarge& cell, std::size_t number) override;
    Facility facility_;
    std::vector<Facility> levels_;  // of the same facility
};

// A beast that goes, and the anima that it leaves.
class UIRecycleResultPreviewCell : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const Character& character);

private:
    Bound<UIItemDataIcon> monsterDataIcon{"monsterDataIcon"}, animaDataIcon{"animaDataIcon"};
    Bound<Label> animaPossenssionCountLabel{"animaPossenssionCountLabel"};
};

// Lets beasts go for their anima.
class UIRecycleMonsterWindow : public WindowBase {
public:
    using Facility = UIRecycleMonsterList::Facility;
    // `serial`: a beast that is chosen from the start, where it may go.
    static void Show(Facility facility, std::uint32_t serial = 0, const Callback<>& onClosed = {});
    void SetUp(Facility facility, std::uint32_t serial);

private:
    using Characters = UICharacterMultiSelectList::Characters;

    void OnWake() override;
    void OnShown() override;
    void ShowBeasts(std::uint32_t serial);
    void OnListed(std::size_t count);
    void OnChosen(const Characters& chosen);
    std::uint64_t Price() const;  // with the campaign
    void UpdateConfirmButtonState();
    void OnClickConfirm();
    void AskForTrained();
    void RequestRecycle();
    Routine Recycle(Characters beasts);
    void OnRecycled(const Characters& beasts);
    void ShowResult(const Characters& beasts);
    void OnClickClose() { Close(); }

    Bound<UIRecycleMonsterList> charaList{"charaList"};
    Bound<Table> resultTable{"resultTable"};
    Template<UIRecycleResultPreviewCell> resultCellTemplate{"resultCellTemplate"};
    Bound<Label> inventoryCountLabel{"inventoryCountLabel"}, priceCountLabel{"priceCountLabel"},
        confirmButtonLable{"confirmButtonLable"};
    Bound<Button> confirmButton{"confirmButton"};
    Bound<UIStackItemCount> goldInfo{"goldInfo"};
    Bound<UICampaignBand> campaignBand{"campaignBand"};
    Setting<Color> enoughMoneyColor{"enoughMoneyColor"}, notEnoughMoneyColor{"notEnoughMoneyColor", {1, 0, 0, 1}};
    Handler onClickConfirm_{"OnClickConfirm", this, &UIRecycleMonsterWindow::OnClickConfirm, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIRecycleMonsterWindow::OnClickClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::CharacterWindow}};

    CellList<UIRecycleResultPreviewCell> resultCells_;
    Characters selectingCharacters_;
};
