#pragma once
#include "ui/features/lottery/UILotteryChest.h"

class UIIcon;
class UIItemDataIcon;

// What shops, lotteries, guilds and events show: pictures, emblems, parts of their windows, and the lottery's chest,
// step by step. ./run --show ShowGallery
class ShowGallery : public NorwendBehaviour {
    void OnWake() override;
    void OnFirstFrame() override;
    void Open(UILotteryChest::Look look, std::uint64_t itemCode);
    void OnClickParts();
    void OnClickCells();
    void OnClickChest();
    void OnClickPlain() { Open(UILotteryChest::Look::Plain, 8000000001); }
    void OnClickRare() { Open(UILotteryChest::Look::Rare, 5000000003); }
    void OnClickPrecious() { Open(UILotteryChest::Look::Precious, 60000000605); }
    void OnClickNext();
    void OnClickBack();

    Bound<UILotteryChest> chest{"chest"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> page{"page"}, parts{"parts"}, cells{"cells"}, steps{"steps"};
    BoundList<UIIcon> emblems{"emblems", 9}, coins{"coins", 3};
    BoundList<UIItemDataIcon> icons{"icons", 3}, rewards{"rewards", 4};
    BoundList<SceneObject> shown{"shown", 10};  // what layouts keep as templates, or off
    BoundList<SceneObject> shownCells{"shownCells", 7};
    Handler onClickCells_{"OnClickCells", this, &ShowGallery::OnClickCells};
    Handler onClickParts_{"OnClickParts", this, &ShowGallery::OnClickParts};
    Handler onClickChest_{"OnClickChest", this, &ShowGallery::OnClickChest};
    Handler onClickPlain_{"OnClickPlain", this, &ShowGallery::OnClickPlain};
    Handler onClickRare_{"OnClickRare", this, &ShowGallery::OnClickRare};
    Handler onClickPrecious_{"OnClickPrecious", this, &ShowGallery::OnClickPrecious};
    Handler onClickNext_{"OnClickNext", this, &ShowGallery::OnClickNext};
    Handler onClickBack_{"OnClickBack", this, &ShowGallery::OnClickBack};
};
