/*
 * Holds a badge's code beside its picture and hands the whole object to the click callback, so
 * that the receiver can read Code from it.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Sprite;
class UIIcon;

// The badge that somebody wears into battles between Norwends.
class UINorwendBattlePlayerBadge : public NorwendBehaviour {
public:
    void Setup(std::uint64_t badgeCode, const Callback<UINorwendBattlePlayerBadge&>& onClick = {});  // 0: none
    std::uint64_t Code = 0;

private:
    void OnClickBadge() { onClickThis(*this); }

    Bound<Sprite> badgeBGSprite{"badgeBGSprite"};
    Bound<UIIcon> badgeIcon{"badgeIcon", Absent};
    Handler onClickBadge_{"OnClickBadge", this, &UINorwendBattlePlayerBadge::OnClickBadge, Absent};
    // Replaced at each Setup, so a call without onClick drops the earlier one.
    Callback<UINorwendBattlePlayerBadge&> onClickThis;
};
