/*
 * Lists the sources of one stack item as rows and runs a purchase from a row that stands for a
 * shop. SetUp takes the item, and each Place is a function that fills one
 * UIMaterialLibraryHabitatWarpPoint, so map places and shops can share one list of cells. A tapped
 * shop row hands over its Shop, which is also what BuyItem takes.
 */
#pragma once
#include "UIMaterialLibraryHabitatWarpPoint.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"
#include "ui/widgets/CellList.h"

class ScrollView;
class UIWaitingPresents;

namespace NorwendData {
struct StackItem;
}
namespace Norwend::Models {
struct ShopTabLineUpItemInfo;
}

// Where a thing can be had: places in the field, shops, which sell it right here, or a character's story.
class UIItemSources : public NorwendBehaviour {
public:
    void SetUp(const NorwendData::StackItem& item, bool isAcquirable);  // with badges where it can be had now
    // Set by the owner; the material detail window closes itself through it.
    Callback<> OnPurchased;

private:
    using Shop = UIMaterialLibraryHabitatWarpPoint::Shop;
    using ShopRecord = Norwend::Network::mission_protocol::shop_struct;
    using Place = std::function<void(UIMaterialLibraryHabitatWarpPoint&)>;  // fills its row
    void AddShops(std::vector<Place>& places, bool isAcquirable);
    std::string GetEvolutionItemInfoText() const;

    void BuyItem(const Shop& shop);
    Routine OpenShop();
    void ShowPurchaseConfirmDialog(const ShopRecord& lineup);
    std::vector<Norwend::Models::ShopTabLineUpItemInfo> ToTargetItemInfos(const ShopRecord& lineup) const;
    bool LeaveOpenOffers(std::vector<Norwend::Models::ShopTabLineUpItemInfo>& offers, const ShopRecord& lineup);
    void OnBought(const std::vector<Norwend::Network::mission_protocol::shopbuylineupitem_result_struct>& results);

    Bound<UIWaitingPresents> presents{"presents"};
    Bound<SceneObject> placeRootObject{"placeRootObject"}, noWarppointObject{"noWarppointObject"};
    Bound<Label> evolutionItemInfoLabel{"evolutionItemInfoLabel"};
    Bound<SceneObject> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIMaterialLibraryHabitatWarpPoint> placeCell{"placeCell"};
    CellList<UIMaterialLibraryHabitatWarpPoint> habitatWarpPoints;

    Ptr<const NorwendData::StackItem> stackItem_;
    // Held by value, since a row overwrites its own Shop when it is initialised for another one.
    Shop buying_;
    RoutineHandle opening_;
};
