/*
 * Lays out a tie-in's main page with its diary, a gallery of pictures and the enlarged view of one
 * picture. The cells report a click through a callback that their owner puts in: a diary cell
 * hands over its whole row, a gallery cell the id of its picture. The diary is no window of its
 * own but a part of the main page, which is why that page overrides Close. The gallery and the
 * single picture are separate windows, and the latter tells its opener through a callback without
 * arguments.
 */
#pragma once
#include "core/WindowIndex.h"
#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// Forward declarations are enough here, because the members name these types only as template
// arguments or references. Code that works with the members needs the full headers.
class Label;
class ScrollPageController;
class ScrollPaggerToCenter;
class TextureWidget;
class UIIcon;
class UINotificationBadgeController;
class UIPinchScaler;

namespace NorwendData {
struct BookshelfHollowbardsData;
}

// A scene that the player can see again. The first time brings a reward.
class UIHollowbardsDairyCell : public NorwendBehaviour {
public:
    using Data = Ptr<const NorwendData::BookshelfHollowbardsData>;
    // Hands over the row itself, so the receiver needs no second lookup by index or code.
    Callback<Data> onChosen;
    void Setup(Data row);

private:
    void OnClickCell();
    Bound<Label> titleLabel{"titleLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<UIIcon> dispIcon{"dispIcon"};
    Bound<SceneObject> cellLockRoot{"cellLockRoot"}, isNewRoot{"isNewRoot"};
    Handler onClickCell_{"OnClickCell", this, &UIHollowbardsDairyCell::OnClickCell, Absent};
    Data data;
    bool IsLocked = false;
};

// The page of the game's tie-in: what there is of it elsewhere, its diary and its pictures.
class UIHollowbardsMainWindow : public WindowBase {
public:
    void Close() override;  // from the diary back to the page
    // Public, so that the marks on the gallery and diary buttons can be brought up to date from
    // outside while the page stays open.
    void UpdateNewBadges();

private:
    void UpdateEnemyPageSnap(int index, ScrollPaggerToCenter& pager);
    void OnWake() override;
    void OnShown() override;
    void ShowDiary(bool isShown);
    void OnHistoryRewardUpdate();
    // The row is taken by value because a coroutine keeps its parameters in its own frame; a
    // reference could dangle once the caller has gone on while the routine waits.
    Routine PlayDetailEventCutScene(UIHollowbardsDairyCell::Data row);
    void OnCell(UIHollowbardsDairyCell::Data row);

    void OnClickDiary() { ShowDiary(true); }
    void OnClickGallery();
    void OnClickRadio();
    void OnClickIntroduction();
    void OnClickWalkthrough();
    void OnClickComic();
    void OnClickOfficalSite();
    void AskForSite(const std::string& address);
    void OnClickVedio();
    void OnClickNicoNico();
    // Goes through the overridden Close, so a click while the diary is open leads back to the
    // page.
    void OnClickClose() { Close(); }

    // Both have a key but no default, unlike minScale and maxScale of the picture window.
    Setting<std::string> NicoNicoZodo{"NicoNicoZodo"}, VedioZodo{"VedioZodo"};
    Bound<SceneObject> topMenuRoot{"topMenuRoot"}, partDairy{"partDairy"}, diaryRoot{"diaryRoot"};
    Bound<ScrollPageController> pageController{"pageController"};
    Bound<Label> SelectedEffectNumberLabel{"SelectedEffectNumberLabel"};  // on the mark of the page that is shown
    BoundList<SceneObject> pageObjs{"pageObjs", 2};
    Template<UIHollowbardsDairyCell> cellTemplate{"cellTemplate"};
    Bound<UINotificationBadgeController> gallaryButtonNewBadge{"gallaryButtonNewBadge"},
        diaryButtonNewBadge{"diaryButtonNewBadge"};
    using Me = UIHollowbardsMainWindow;
    // The string and the member function are given separately, so renaming one doesn't rename the
    // other: onClickVideo_ listens under "OnClickVedio".
    Handler onClickDiary_{"OnClickDiary", this, &Me::OnClickDiary},
        onClickGallery_{"OnClickGallery", this, &Me::OnClickGallery},
        onClickRadio_{"OnClickRadio", this, &Me::OnClickRadio},
        onClickIntroduction_{"OnClickIntroduction", this, &Me::OnClickIntroduction},
        onClickWalkthrough_{"OnClickWalkthrough", this, &Me::OnClickWalkthrough},
        onClickComic_{"OnClickComic", this, &Me::OnClickComic},
        onClickSite_{"OnClickOfficalSite", this, &Me::OnClickOfficalSite},
        onClickVideo_{"OnClickVedio", this, &Me::OnClickVedio},
        onClickNicoNico_{"OnClickNicoNico", this, &Me::OnClickNicoNico};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::OthersPopupMenuWindow,
                        WindowIndex::BookShelfMainWindow}};
    CellList<UIHollowbardsDairyCell> uiCelllist;
};

// ---- The pictures

class UIHollowbardsGalleryCell : public NorwendBehaviour {
public:
    Callback<std::uint32_t> OnClickGalleryIcon;
    void Setup(std::uint32_t iconType, std::uint32_t id);

private:
    // Reads textureID at the moment of the click, so the field has to follow whatever picture the
    // cell shows.
    void OnClickIcon() { OnClickGalleryIcon(textureID); }
    Bound<UIIcon> uIIcon{"uIIcon"};
    Bound<SceneObject> newSpriteObject{"newSpriteObject"};
    Handler onClickIcon_{"OnClickIcon", this, &UIHollowbardsGalleryCell::OnClickIcon, Absent};
    std::uint32_t textureID = 0;
};

class UIHollowbardsGalleryWindow : public WindowBase {
public:
    void Open() override;
    // Public, so that the order can be renewed while the window exists, as a picture that has just
    // been looked at no longer belongs in front.
    void UpdateGallery();  // those that he hasn't seen come first

private:
    void OnClickGalleryIcon(std::uint32_t textureID);
    void OnClickClose() { Close(); }
    Bound<SceneObject> parentGrid{"parentGrid"};
    Template<UIHollowbardsGalleryCell> cellTemplate{"cellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIHollowbardsGalleryWindow::OnClickClose};
    CellList<UIHollowbardsGalleryCell> cellList;
};

// One picture, which two fingers enlarge; a touch closes it.
class UIHollowbardsGalleryDetailWindow : public WindowBase {
public:
    // Carries no id, so whoever sets it must know already which picture was opened.
    Callback<> OnClickGalleryTexture;  // it has been seen
    void Setup(std::uint32_t id);

private:
    void OnShown() override;
    void OnPinchStart();
    void OnPinched(float scaleDelta);
    void OnClickTexture();
    Bound<TextureWidget> texture{"texture"};
    Bound<UIPinchScaler> pinchScaler{"pinchScaler"};
    // Both limits default to One. Unless the layout widens them, the range is a single point: a
    // scale of 1.5 held to it becomes 1 again.
    Setting<Vector3> minScale{"minScale", Vector3::One()}, maxScale{"maxScale", Vector3::One()};
    BackHandler onClickTexture_{"OnClickTexture", this, &UIHollowbardsGalleryDetailWindow::OnClickTexture};
    // Names the main page as well as the gallery, since the gallery window has no such member of
    // its own.
    WhileShown screen_{this, {WindowIndex::HollowbardsGalleryWindow, WindowIndex::HollowbardsMainWindow}};
    Vector3 pinchStartScale = Vector3::One();
    std::uint32_t textureID = 0;
};
