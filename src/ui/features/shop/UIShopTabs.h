#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/shop/ShopModel.h"

class Label;
class Toggle;

// One category of a shop.
class UIShopTab : public NorwendBehaviour {
public:
    Bound<Toggle> toggle{"toggle"};
    Callback<std::uint32_t> onChosen;

    void SetUp(std::uint32_t category, const std::string& title);
    std::uint32_t Category() const { return category_; }

private:
    void OnChange();
    Bound<Label> titleLabel{"titleLabel"};
    Handler onChange_{"OnChange", this, &UIShopTab::OnChange, Absent};
    std::uint32_t category_ = 0;
};

// The categories of a shop, which may stand on several pages. Those that the server has goods for are seen.
class UIShopTabs : public NorwendBehaviour {
public:
    using Goods = Norwend::Models::ShopModel::Goods;
    using Row = Ptr<const NorwendData::ShopTabLineUpData>;
    Callback<> OnChosen;

    void Begin(std::uint32_t shopCode, std::uint32_t category);  // 0: whichever comes first
    void Show(const Goods& goods);
    Row Current() const { return current_; }  // null until there are goods
    void Leave() { current_ = nullptr; }
    Ref<UIShopTab> Find(std::uint32_t category) const;

private:
    void ShowPage(std::uint32_t page, std::optional<std::uint32_t> category);
    void Choose(std::uint32_t category);
    void OnClickChangePage();

    Bound<SceneObject> tabTable{"tabTable"}, pageRoot{"pageRoot"};
    Bound<Label> currentPageLabel{"currentPageLabel"}, maxPageLabel{"maxPageLabel"};
    Template<UIShopTab> tab{"tab"};
    Handler onClickChangePage_{"OnClickChangePage", this, &UIShopTabs::OnClickChangePage, Absent};

    std::uint32_t shopCode_ = 0, initCategory_ = 0, currentPageNumber_ = 1, maxPageNumber_ = 1;
    std::vector<Row> rows_;  // that there are goods for, in their order
    std::vector<Ref<UIShopTab>> tabs_;
    Row current_;
};
