/*
 * Declares the window that tells what an automatic search brought, and the cell that shows what
 * one character learnt on it. A caller hands the whole result to Setup, after which the window
 * needs only the confirm button: OnClickConfrim turns the pages and at last closes it. The finds
 * are copied into the window at Setup, because the later pages are filled long after that call has
 * returned.
 */
#pragma once
#include "models/event/AutoSearchResultModel.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class UICharacterCellSmall;
class UIEffectPlace;
class UILotteryResultItemCell;

// What somebody has learnt on the search.
class UIAutoSearchResultExpCell : public NorwendBehaviour {
public:
    using Learnt = Norwend::Models::AutoSearchResultCharcterExpInfo;
    void Setup(const Learnt& learnt);

private:
    Bound<UICharacterCellSmall> characterCell{"characterCell"};
    Bound<Label> nameLabel{"nameLabel"}, addtionalExpLabel{"addtionalExpLabel"}, beforeLevelLabel{"beforeLevelLabel"},
        afterLevelLabel{"afterLevelLabel"}, afterMaxLevelLabel{"afterMaxLevelLabel"};
    Bound<ProgressBar> expBar{"expBar"};
    Bound<UIEffectPlace> levelEffect{"levelEffect"};
};

// What the player's team has found while he was away: what it has learnt, then things, then beasts.
class UIAutoSearchResult : public WindowBase {
public:
    using Model = Norwend::Models::AutoSearchResultModel;
    void Setup(const Model& result);

private:
    enum class Page { Experience, Items, Beasts };
    // A common form for items and beasts, so that one table and one kind of cell can show either.
    struct Find {
        std::uint64_t code;
        std::uint32_t count;
    };
    void ShowExperience(const Model& result);
    void ShowFinds(const std::vector<Find>& finds, const char* textKey);
    void OnClickConfrim();

    Bound<SceneObject> expPage{"expPage"}, itemPage{"itemPage"}, itemTable{"itemTable"};
    Bound<Label> earnedGoldLabel{"earnedGoldLabel"}, descriptionLabel{"descriptionLabel"}, nothing{"nothing"};
    Template<UIAutoSearchResultExpCell> resultCellTemplate{"resultCellTemplate"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UILotteryResultItemCell> resultCell{"resultCell"};
    BackHandler onClickConfirm_{"OnClickConfrim", this, &UIAutoSearchResult::OnClickConfrim};

    // Says which page is open and so what the next confirmation does; Setup puts it back to the
    // first.
    Page page_ = Page::Experience;
    std::vector<Find> items_, beasts_;
    CellList<UIAutoSearchResultExpCell> learners_;
    TableRows<Find, UILotteryResultItemCell> finds_;
};
