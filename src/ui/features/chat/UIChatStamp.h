#pragma once
#include "ui/windows/WindowBase.h"

class Grid;
class Sprite;
class Toggle;

// A stamp to choose. Held for a moment it becomes one of the player's favourites, or is none any more.
class UIChatStampIcon : public NorwendBehaviour {
public:
    void Setup(const std::string& picture, int stamp, bool isFavorit);

private:
    void OnWake() override;
    void OnClickMine();
    void OnPressed(bool isPressed) { isLongTouch = isLongTouch && !isPressed; }
    void OnLongTap();
    Bound<Sprite> spriteMain{"spriteMain"};
    Bound<SceneObject> objFavaritMark{"objFavaritMark"};
    Handler onClickMine_{"OnClickMine", this, &UIChatStampIcon::OnClickMine, Absent};
    int stampNo = 0;
    bool isLongTouch = false;  // its end is no choice
};

// Pictures that the player sends instead of words: his favourites, and all of them.
class UIChatStamp : public WindowBase {
public:
    enum eTabType { Favorit, All };
    void Setup();
    // False: there are as many as there may be.
    bool SetFavorite(int stamp, bool on);

private:
    void OnChangeTab();
    void Show(eTabType tab);
    void OnClickClose() { Close(); }

    Setting<std::vector<std::string>> spriteArray{"spriteArray"};  // by number
    Setting<int> maxFavoritStamp{"maxFavoritStamp", 16};
    Template<UIChatStampIcon> baseIcon{"baseIcon"};
    Bound<Grid> objIconGrid{"objIconGrid"};
    BoundList<Toggle> toggleTab{"toggleTab", 2};
    using Me = UIChatStamp;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    eTabType tab_ = Favorit;
    std::vector<int> shown_;  // in their order
};
