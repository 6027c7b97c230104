/*
 * Declares the list of tiles that the guide's tabs and the page of a single hero share; callers
 * filter and sort the goals themselves, and the list keeps the order given.
 */
#pragma once
#include "UIAdventurerGuideCell.h"
#include "models/guide/AdventurerGuideModel.h"
#include "ui/widgets/TableRows.h"

// Goals of the guide, as tiles.
class UIAdventureGuideList : public NorwendBehaviour {
public:
    using Goals = Norwend::Models::AdventurerGuideModel::Infos;
    void SetUp(const Goals& goals, const ListOf& list);

private:
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIAdventurerGuideCell> guideTableCellTemplate{"guideTableCellTemplate"};
    Bound<SceneObject> allClearLabelObject{"allClearLabelObject"};
    TableRows<Shared<UIAdventurerGuideCell::Goal>, UIAdventurerGuideCell> rows_;
};
