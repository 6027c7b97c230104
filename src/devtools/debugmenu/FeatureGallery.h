#pragma once
#include "devtools/debugmenu/UIDebugPageBase.h"

class Box;
class Label;
class Sprite;

class FeatureGalleryCell : public NorwendBehaviour {
public:
    Bound<Label> nameLabel{"nameLabel"};
    Bound<Sprite> thing{"thing", Absent};
    Callback<> onChosen;

private:
    void OnClickRow() { onChosen(); }
    Handler onClickRow_{"OnClickRow", this, &FeatureGalleryCell::OnClickRow};
};

// Leads to what players meet only now and then, or can't reach yet: a page of the developers' menu. Each feature adds
// its rows in its own file, and takes them away when there is an easy way:
//
//     static const FeatureGallery::Row kTowerTeam{"Team for the tower", [] { UITeamFormation::ShowTower(1); }};
class FeatureGallery : public UIDebugPageBase {
public:
    struct Row {
        Row(const char* name, void (*action)());
        const char* name;
        void (*action)();
    };

private:
    static std::vector<Row>& Rows();
    void OnWake() override;

    Bound<Box> rows_{"rows"};
    Template<FeatureGalleryCell> cell_{"cell"};
};
