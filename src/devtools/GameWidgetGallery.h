/*
 * Declares a window that shows shared widgets side by side, along with a list whose rows pair a
 * label with an item icon. The widgets are Bound fields, each with a string key, and the clicks
 * reach the private methods through Handlers that pair a name with a method pointer. The compiler
 * checks the pointers but not the strings, so a renamed method or widget leaves its string as it
 * was.
 */
#pragma once
#include "models/inventory/StackItemInventoryInfo.h"
#include "ui/widgets/UISelectList.h"

namespace Norwend {
class ChatIconSelecter;
}
class EquipIcon;
class GaugeBase;
class Label;
class UICheckBox;
class UIConditionIconList;
class UICostView;
class UICountAnimationNumber;
class UIElementIcon;
class UIFavoriteButton;
class UIFilterButton;
class UIItemDataIcon;
class UINumberBadgeController;
class UIRarityStarsTable;
class UIRollIcon;

// A long list, of which three can be picked.
using GalleryItem = Shared<Norwend::Models::StackItemInventoryInfo>;
// Draw is private here and overrides a virtual method, so it is reached through the base class,
// which hands it the row to show.
class GalleryRow : public UISelectListCell<GalleryItem> {
    void Draw(const Row& row) override;
    Bound<Label> label{"label"};
    Bound<UIItemDataIcon> icon{"icon"};
};
// A class of its own and not an alias, which gives Bound a distinct type to name.
class GalleryList : public UISelectList<GalleryItem, GalleryRow> {};

// One of each widget that the game's windows share, with things of the sample world, to see and try them:
// ./run --show GameWidgetGallery
class GameWidgetGallery : public NorwendBehaviour {
    void OnWake() override;
    void OnFirstFrame() override;
    void ShowConditions();
    void OnClickHit();
    void OnClickFilter();
    void OnClickParts();
    void OnClickItems();
    void OnClickTickets();
    void OnClickCharacter();
    void OnClickChatIcon();

    // One key for four icons, where the other widgets have a key each.
    BoundList<UIItemDataIcon> itemIcons{"itemIcon", 4};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
    Bound<UIRollIcon> rollIcon{"rollIcon"};
    Bound<UIRarityStarsTable> stars{"stars"};
    Bound<UINumberBadgeController> badge{"badge"};
    Bound<UICheckBox> checkBox{"checkBox"};
    Bound<UIFavoriteButton> favorite{"favorite"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<UICostView> cost{"cost"};
    Bound<UICountAnimationNumber> number{"number"};
    Bound<GaugeBase> gauge{"gauge"};
    Bound<UIConditionIconList> conditions{"conditions"};
    Bound<EquipIcon> equipment{"equipment"};
    Bound<GalleryList> list{"list"};
    Handler onClickHit{"OnClickHit", this, &GameWidgetGallery::OnClickHit};
    Handler onClickFilter{"OnClickFilter", this, &GameWidgetGallery::OnClickFilter};
    Handler onClickParts{"OnClickParts", this, &GameWidgetGallery::OnClickParts};
    Handler onClickItems{"OnClickItems", this, &GameWidgetGallery::OnClickItems};
    Handler onClickTickets{"OnClickTickets", this, &GameWidgetGallery::OnClickTickets};
    Handler onClickCharacter{"OnClickCharacter", this, &GameWidgetGallery::OnClickCharacter};
    Handler onClickChatIcon{"OnClickChatIcon", this, &GameWidgetGallery::OnClickChatIcon};

    // Has no key, unlike the Bound widgets, so code has to fill it.
    Shared<Norwend::ChatIconSelecter> chatIcon_;
};
