/*
 * Declares two parts of the game menu that don't use each other: one explains where a currency
 * comes from, the other shows amounts and leads to the purchase. Each is told by its settings
 * which currency it stands for, so the same class serves several places.
 */
#pragma once
#include "UIInstalledExpantionBalloon.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "models/inventory/CurrencyType.h"

class UIItemDataIcon;

namespace NorwendData {
struct NorwendFacilityData;
}

// A currency of the game menu: a touch tells which facilities of the Norwend bring and keep it.
class UICurrencyData : public NorwendBehaviour {
public:
    enum class DataType { Crystal, Stone, Gold, Mana };
    Setting<DataType> type{"type"};

private:
    using Line = UIInstalledExpantionBalloon::ContentsLine;
    using Lines = std::vector<Line>;
    using Facilities = std::vector<Ptr<const NorwendData::NorwendFacilityData>>;
    void OnClickFrame();
    // Static: it reads only the facilities it is given and appends to the caller's lines, without
    // clearing them.
    static void SetFacilityData(Lines& lines, const Facilities& data, bool perHour);

    Bound<SceneObject> balloonWidjet{"balloonWidjet"};
    Template<UIInstalledExpantionBalloon> installedExpantionBalloonBase{"installedExpantionBalloonBase"};
    Setting<std::uint32_t> balloonGroupId{"balloonGroupId", 1};
    Handler onClickFrame_{"OnClickFrame", this, &UICurrencyData::OnClickFrame, Absent};
    // Empty until the first click; OnClickFrame then makes it from the template and keeps it.
    Ref<UIInstalledExpantionBalloon> expantionBalloon;
};

// How much the player has of several currencies, and where he can buy more.
class UICurrencyDisplay : public NorwendBehaviour {
private:
    struct CurrencyDisplayObject {
        Setting<Norwend::Models::CurrencyType> currencyType{"currencyType"};
        // These parts are marked Absent because an entry may do without them; the icon, for one,
        // is checked before use.
        Bound<Label> countLabel{"countLabel", Absent};
        Bound<SceneObject> plusButton{"plusButton", Absent};
        Bound<UIItemDataIcon> icon{"icon", Absent};
    };
    void OnShown() override;
    void UpdateCurrecyData();
    // Any change of the inventory refreshes all entries, not just the currency that changed.
    void OnInventoryUpdated() { UpdateCurrecyData(); }
    void OnClickBuyStone();
    void OnClickBuyGold();

    GroupList<CurrencyDisplayObject, 4> objectList{"objectList"};
    Handler onClickBuyStone_{"OnClickBuyStone", this, &UICurrencyDisplay::OnClickBuyStone, Absent},
        onClickBuyGold_{"OnClickBuyGold", this, &UICurrencyDisplay::OnClickBuyGold, Absent};
};
