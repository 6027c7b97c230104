/*
 * Declares the windows and cells for events tied to places, from the list of events down to the
 * description of a single hint. Cells and windows pass pointers to table rows along and keep them
 * for later clicks, so every SetUp or Setup has to run before the player can press anything.
 * Layouts that differ by event, the banner and the detail page, are loaded through handles held as
 * members. The two cell lists are filled through CellList from a template.
 */
#pragma once
#include "core/assets/ResourcesManager.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Prefab;
class Sprite;
class UIItemDataIcon;

namespace NorwendData {
struct GpsHintTableData;
struct GpsListTableData;
}  // namespace NorwendData

// An event that gives something to who goes to certain places.
class UIGpsListCell : public NorwendBehaviour {
public:
    using Data = Ptr<const NorwendData::GpsListTableData>;
    void SetUp(Data data);

private:
    // Sets text, sprite and colour together, so that the three always tell the same state.
    void ShowState(const char* info, const std::string& sprite, const Color& color);
    void OnClickMe();

    Bound<Sprite> spriteTime{"spriteTime"};
    Bound<Label> labelTitle{"labelTitle"}, labelTimeLimit{"labelTimeLimit"}, labelInfo{"labelInfo"};
    Bound<SceneObject> bannerRoot{"bannerRoot"};
    // Each sprite belongs with the colour of the same state below. SetUp picks them as a pair.
    Setting<std::string> spriteNameBefore{"spriteNameBefore", "icon_bp"},
        spriteNameNow{"spriteNameNow", "formation_cellOK"}, spriteNameAfter{"spriteNameAfter", "formation_cellNG"};
    Setting<Color> colorInfoBefore{"colorInfoBefore", {0.5f, 0.5f, 0.5f, 1}},
        colorInfoNow{"colorInfoNow", {0, 1, 0, 1}}, colorInfoAfter{"colorInfoAfter", {1, 0, 0, 1}};
    Handler onClickMe_{"OnClickMe", this, &UIGpsListCell::OnClickMe, Absent};
    Data gpsData;
    Norwend::Zoz::LoadHandle<Prefab> bannerLoad_;
};

class UIGpsListMenu : public WindowBase {
public:
    void Open() override;

private:
    void OnClickClose() { Close(); }
    Template<UIGpsListCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> cellRoot{"cellRoot"}, emptyDisplayRoot{"emptyDisplayRoot"};
    BackHandler onClickClose_{"OnClickClose", this, &UIGpsListMenu::OnClickClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements}};
    CellList<UIGpsListCell> cellList;
};

// The page of an event, which has a layout of its own.
class UIGpsDetailInfo : public NorwendBehaviour {
public:
    // Called by UIGpsDetailInfoBase once the layout has been made. The click handlers read gpsData
    // without a check, so it has to be set before they run.
    void Setup(UIGpsListCell::Data data) { gpsData = data; }

private:
    void OnClickURL();
    void OnClickGPS();
    void OnClickHint();
    // All three may be missing, so a layout can leave out the ways its event doesn't offer.
    Handler onClickUrl_{"OnClickURL", this, &UIGpsDetailInfo::OnClickURL, Absent},
        onClickGps_{"OnClickGPS", this, &UIGpsDetailInfo::OnClickGPS, Absent},
        onClickHint_{"OnClickHint", this, &UIGpsDetailInfo::OnClickHint, Absent};
    UIGpsListCell::Data gpsData;
};

// The frame around a page: it loads the layout named by the event's templateId and passes the
// event to the UIGpsDetailInfo inside.
class UIGpsDetailInfoBase : public WindowBase {
public:
    void SetUp(UIGpsListCell::Data data);

private:
    void OnClose() { Close(); }
    // Also called by SetUp, so it has to cope with there being no page yet.
    void OnHidden() override;
    Bound<SceneObject> templateRoot{"templateRoot"};
    BackHandler onClose_{"OnClose", this, &UIGpsDetailInfoBase::OnClose};
    Norwend::Zoz::LoadHandle<Prefab> pageLoad_;
    // Made by the load callback and deleted in OnHidden, so a page lasts no longer than one
    // showing.
    Ref<SceneObject> page_;
};

// ---- What the event gives

class UIGpsHintCell : public NorwendBehaviour {
public:
    using Data = Ptr<const NorwendData::GpsHintTableData>;
    // Static because UIGpsHintInfoWindow shows the same reward without having a cell.
    static void ShowReward(UIItemDataIcon& icon, const NorwendData::GpsHintTableData& hint);
    // Whether the gift was received isn't in the table row, so the caller passes it in from the
    // answer.
    void SetUp(Data data, bool isGot);

private:
    void OnClickMe();
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> labelLimit{"labelLimit"};
    Bound<SceneObject> objGot{"objGot"};
    Handler onClickMe_{"OnClickMe", this, &UIGpsHintCell::OnClickMe, Absent};
    Data gpsData;
};

class UIGpsHintWindow : public WindowBase {
public:
    void Setup(UIGpsListCell::Data data);

private:
    Routine LoadGifts();
    // Runs only after a request that worked. It reads gpsData to find the hints of the event,
    // which is why Setup stores that before starting the routine.
    void OnResponseGpsGaveList(const std::vector<std::uint32_t>& gaveCodes);
    void OnClose() { Close(); }
    Template<UIGpsHintCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> cellRoot{"cellRoot"};
    BackHandler onClose_{"OnClose", this, &UIGpsHintWindow::OnClose};
    UIGpsListCell::Data gpsData;
    CellList<UIGpsHintCell> listCreateObjs;
};

class UIGpsHintInfoWindow : public WindowBase {
public:
    // Takes the row itself rather than a pointer, so the caller must have a valid one to
    // dereference.
    void Setup(const NorwendData::GpsHintTableData& hint);

private:
    void OnClickClose() { Close(); }
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> labelTileInfo{"labelTileInfo"}, labelDescriptionInfo{"labelDescriptionInfo"};
    BackHandler onClickClose_{"OnClickClose", this, &UIGpsHintInfoWindow::OnClickClose};
};
