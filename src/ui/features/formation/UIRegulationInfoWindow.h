/*
 * Declares a window that pages through the enemies of a battle, and the page it repeats for each
 * wave. The window makes the pages in SetUp and remembers them, so that a further SetUp can remove
 * them.
 */
#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollPageController;
class UICharacterCellLarge;

// The enemies of one wave.
class UIRegulationWaveContainer : public NorwendBehaviour {
public:
    using Enemies = Norwend::Zoz::Rows<NorwendData::BattleWaveTableData>;
    // A seventh enemy would have no cell; SetUp hides the cells left over.
    BoundList<UICharacterCellLarge> enemyCellList{"enemyCellList", 6};
    Bound<Label> waveLabel{"waveLabel"};
    // waveNum is the number shown, so it starts at 1.
    void SetUp(std::uint32_t waveNum, const Enemies& enemies, bool showStatus);
};

// Who waits in a battle, a page for each wave.
class UIRegulationInfoWindow : public WindowBase {
public:
    using Battle = Ptr<const NorwendData::BattleTableData>;
    static void OpenRegulationInfoWindow(Battle battle, const std::string& title);
    void SetUp(Battle battle, const std::string& title, bool showStatus);

private:
    void OnClickClose() { Close(); }

    // The pattern for a page; its copies are put into WaveGrid.
    Template<UIRegulationWaveContainer> WaveContainer{"WaveContainer"};
    Bound<SceneObject> WaveGrid{"WaveGrid"};
    Bound<ScrollPageController> pager{"pager"};
    Bound<Label> titleLabel{"titleLabel"}, bpLabel{"bpLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIRegulationInfoWindow::OnClickClose};
    std::vector<Ref<UIRegulationWaveContainer>> waves_;
};
