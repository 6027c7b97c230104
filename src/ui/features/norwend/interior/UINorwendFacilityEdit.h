#pragma once
#include <optional>

#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class FacilityBeasts;
class FacilityCore;
class FacilityCrew;
class FacilityFloors;
class FacilityGestures;
class FacilityGuide;
class FacilityLevelUp;
class FacilityMoves;
class FacilityNews;
class FacilityObjectData;
class FacilitySalesman;
class FacilityScholar;
class FacilitySelectedMenu;
class FacilityStage;
class FacilityTalks;
class SlidingPanel;
class UINotificationBadgeController;

namespace NorwendData {
struct PersonTableData;
}
namespace Norwend::Models {
class ItemInventoryInfo;
}

// The floors of the player's Norwend, where facilities are used, moved and built up. Each subject has a class of its
// own; the editor knows what is selected, and brings them in order. What was built of a floor outlives its closing.
class UINorwendFacilityEdit : public WindowBase {
public:
    using Facility = FacilityObjectData;
    Bound<FacilityStage> stage{"stage"};
    Bound<FacilityFloors> floors{"floors"};
    Bound<FacilityGestures> gestures{"gestures"};
    Bound<FacilityCore> core{"core"};
    Bound<FacilityMoves> moves{"moves"};
    Bound<FacilityNews> news{"news"};
    Bound<FacilityLevelUp> levelUp{"levelUp"};
    Bound<FacilityCrew> crew{"crew"};
    Bound<FacilityTalks> talks{"talks"};
    Bound<FacilityBeasts> beasts{"beasts"};
    Bound<FacilityGuide> guide{"guide"};
    Bound<FacilityScholar> scholar{"scholar"};
    Bound<FacilitySalesman> salesman{"salesman"};

    bool IsRemakeAll = false;           // the next frame looks for another level
    bool IsOpendOnceRequested = false;  // what it asks for once in each game menu

    void Open() override;
    void Close() override;
    void OpenTopMenu();
    void CloseTopMenu();
    void SetActiveFacilityUI(bool active);
    void ShowAnew();  // the floor and the core, as the level has them
    void OnClickInventoryOpen();
    static void OpenExterior();  // takes its place
    static bool IsEvolution();   // a part of the Norwend is being built up
    static Ptr<const NorwendData::PersonTableData> GetFacilityDuvarPersonData();  // who helps there; null: nobody

    // ---- What is selected
    Ref<Facility> SelectedFacilityObject() const { return selected_; }
    void Select(Facility* facility);  // null: nothing. What is done there is taken instead
    void Hold(Facility* facility);    // selected, whatever is done there
    void HoldAgain(std::uint32_t serial) { selectedNext_ = serial; }  // once the editor is back
    void ClearSelectedFacilityObject();  // its menu isn't true any more; but who moves it goes on
    std::string FacilityName() const;    // of the selected one, with its level
    void OpenSelectedMenu();             // or shows it as it is now
    void CloseSelectedMenu();
    FacilitySelectedMenu& SelectedMenu() const;  // that was shown last
    // The first facility of a type on the shown floor.
    bool HasFacilityObject(std::uint32_t effectType) const;
    void SelectFacilityObject(std::uint32_t effectType);

    void ChangeFloorToFacilityExist(std::uint32_t serial);  // the floor on which it stands
    // A facility, to be placed.
    void OnSelectedItemFromOutSide(const Norwend::Models::ItemInventoryInfo& item, bool isPurchase);

private:
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void PutMenusAway();
    void StartTutorial() const;
    void UpdateCardBadgeState();
    void ShowNewParts();  // they are seen outside
    void OnClickOpenCardWindow();
    void OnClickExteriorOpen() { OpenExterior(); }

    Bound<SceneObject> facilityUiRoot{"facilityUiRoot"}, ObjectPartsUIRoot{"ObjectPartsUIRoot"}, menus{"menus"};
    Bound<SlidingPanel> TopMenu{"TopMenu"};
    BoundList<FacilitySelectedMenu> SelectedMenuData{"SelectedMenuData", 2};
    Bound<SceneObject> buttonExteriorEdit{"buttonExteriorEdit"};
    Bound<Button> cardOpenWindowButton{"cardOpenWindowButton"};
    Bound<UINotificationBadgeController> cardBadgeController{"cardBadgeController"},
        exteriorBadge{"exteriorBadge", Absent};

    Handler onClickOpenCardWindow_{"OnClickOpenCardWindow", this, &UINorwendFacilityEdit::OnClickOpenCardWindow,
                                   Absent};
    Handler onClickExteriorOpen_{"OnClickExteriorOpen", this, &UINorwendFacilityEdit::OnClickExteriorOpen, Absent};
    WhileShown screen_{this, {ScreenState::EffectBlur}};
    ScreenHold menuHold_;  // the game menu's buttons make room for those of a facility
    Ref<Facility> selected_;
    std::uint32_t selectedNext_ = 0;
    std::size_t selectedWindowID_ = 0;  // of the menu that was shown last
};
