#pragma once
#include <map>

#include "UIShopItemCell.h"
#include "ui/widgets/TableRows.h"

class Label;
class ScrollView;

// What a shop offers, for the windows of all shops.
class UIShopItemList : public NorwendBehaviour {
public:
    using Info = UIShopItemCell::Info;
    using Infos = std::vector<Info>;
    Func<ShopItemLook, const Info&> LookOf;  // without it: anybody may buy anything
    Callback<const Info&> OnBuy;
    Callback<const Info&, bool> OnSelect;  // chosen, or no longer

    void Clear();  // nobody knows yet what it offers
    void Show(const Infos& goods, const ListOf& list = ListOf(), bool isFiltered = false);
    void Refresh();                                                           // they look otherwise
    Ref<UIShopItemCell> FindCell(std::uint32_t shopItemCode, bool scrollTo);  // null: it isn't seen

private:
    void OnShown() override;
    void AskWhatIsSold();
    void Draw(UIShopItemCell& shown, const Info& info);

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<Label> emptyLabel{"emptyLabel"};
    Template<UIShopItemCell> cell{"cell"};
    TableRows<Info, UIShopItemCell> rows_;
    Infos goods_;
    std::map<std::string, bool> isSold_;  // what the store for real money has said of its products
};
