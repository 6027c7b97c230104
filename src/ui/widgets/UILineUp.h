#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Event.h"

class Sprite;
class UILineUpItem;

// Arranges the line-up items below it in rows or columns, and tells how much room they take.
class UILineUp : public Component {
public:
    // First how a line grows, then where the next one goes.
    enum class Arrangement { Right_Down, Right_Up, Left_Down, Left_Up, Down_Right, Down_Left, Up_Right, Up_Left };

    Bound<Sprite> targetSprite{"targetSprite", Absent};
    Setting<bool> autoAdjustToFit{"autoAdjustToFit"};  // a single line as wide as the sprite, if need be overlapping
    Setting<Arrangement> arrangement{"arrangement"};
    Setting<int> m_maxPerLine{"m_maxPerLine"};  // 0: all
    Setting<bool> m_repositionNow{"m_repositionNow"};
    Setting<bool> m_hideInactive{"m_hideInactive", true};
    Setting<int> m_itemSpaceX{"m_itemSpaceX"}, m_itemSpaceY{"m_itemSpaceY"};
    Setting<int> m_itemTargetIndex{"m_itemTargetIndex"};  // whose items these are
    Setting<bool> m_centeringX{"m_centeringX"}, m_centeringY{"m_centeringY"};
    Event<int, int> m_notify;  // the size, after each arrangement
    Callback<UILineUp&> OnRepositionEnd;

    float Height() const { return totalHeight_; }
    float Width() const { return totalWidth_; }
    void Reposition() { Reposition(false, GetFindLineUpItem()); }
    void RepositionReverse() { Reposition(true, GetFindLineUpItem()); }
    void RequestReposition(const Callback<UILineUp&>& onRepositionEnd);  // at the next frame
    void Centering(Vector3 center);                                      // moves the line-up itself
    virtual std::vector<UILineUpItem*> GetFindLineUpItem() const;

private:
    void OnFirstFrame() override { Reposition(); }
    void OnFrame() override;
    void Reposition(bool reverse, std::vector<UILineUpItem*> items);
    int SpaceX(const std::vector<UILineUpItem*>& items) const;

    float totalHeight_ = 0, totalWidth_ = 0;
};

// What a line-up arranges.
class UILineUpItem : public Component {
public:
    Setting<int> m_width{"m_width"}, m_height{"m_height"};
    Setting<int> m_listIndex{"m_listIndex"}, m_targetIndex{"m_targetIndex"};
    Setting<bool> m_isBasePointCenter{"m_isBasePointCenter"};
    Bound<UILineUp> m_zodoLineUp{"m_zodoLineUp", Absent};  // another line-up, whose size is this item's

    void SetUp(int w, int h, int list_index, int target_index);
    void SetDepth(float depth);
    void UILineUp_NotifySizeChange(int width, int height) { _UILineUp_NotifySizeChange(width, height); }

protected:
    virtual void _UILineUp_NotifySizeChange(int width, int height);

private:
    void OnWake() override;
};
