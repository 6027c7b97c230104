#pragma once
#include "UIEnigmaTopMenuInformationCell.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/widgets/CellList.h"

class ScrollPageController;

// A page for each Enigma of the season. The one that the player has looked at last is there again the next time.
class UIEnigmaTopMenuInformation : public NorwendBehaviour {
public:
    void SetUp(const std::vector<Norwend::Models::EnigmaTopMenuInformation>& infos);

private:
    void OnShown() override;
    void OnDragStarted();

    Bound<ScrollPageController> pages{"pages"};
    Template<UIEnigmaTopMenuInformationCell> infoCellBase{"infoCellBase"};
    CellList<UIEnigmaTopMenuInformationCell> informationCellList;
};
