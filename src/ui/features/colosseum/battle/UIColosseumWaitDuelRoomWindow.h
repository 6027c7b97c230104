/*
 * Extends the waiting window with a room password and a tower rank, and supplies the time limit
 * and the way out that the base class asks for.
 */
#pragma once
#include "ui/features/colosseum/battle/UIColosseumWaitWindow.h"

class Sprite;
class UIIcon;

// The player waits in a room for somebody who knows its word.
class UIColosseumWaitDuelRoomWindow : public UIColosseumWaitWindow {
public:
    void Initialize() override;

private:
    // The base Initialize starts the countdown from this value, 600 seconds unless set otherwise.
    float MatchingLimit() const override { return defaultMatchingTime; }
    void Leave() override;
    void ShowTowerRank();
    // Writes the word or its stars, depending on isDisplayKeyword_.
    void ShowPassword();
    void OnClickDisplayPassword();
    void OnClickCancel();

    Bound<Label> passwordLabel{"passwordLabel"}, towerRankLabel{"towerRankLabel"};
    Bound<Sprite> emblemSprite{"emblemSprite", Absent};
    // May be missing, so ShowTowerRank tests it before use.
    Bound<UIIcon> rankIcon{"rankIcon", Absent};
    Bound<SceneObject> towerRankContainer{"towerRankContainer"}, towerNotSetMessage{"towerNotSetMessage"};
    Setting<float> defaultMatchingTime{"defaultMatchingTime", 600};
    using Me = UIColosseumWaitDuelRoomWindow;
    Handler onClickDisplayPassword_{"OnClickDisplayPassword", this, &Me::OnClickDisplayPassword};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};
    bool isDisplayKeyword_ = false;
};
