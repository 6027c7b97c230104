#pragma once
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "core/NorwendBehaviour.h"

class ColosseumObjectData;
class Label;
class Tween;
class UIHonorIcon;
class UIItemDataIcon;

// Somebody of a team, or the back of his card.
class UIColosseumMemberIcon : public NorwendBehaviour {
public:
    void Show(const ColosseumObjectData& one, bool isRental);
    void Hide();

private:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> rentalIcon{"rentalIcon"}, dummyIcon{"dummyIcon"};
};

// Who plays: his name, how far he has come, and his team. Who mustn't see it sees the backs of the cards.
class UIColosseumPlayerInfo : public NorwendBehaviour {
public:
    using Player = Norwend::Zoz::ColosseumIDAndFlag::Player;
    using Team = Norwend::Zoz::ColosseumIDAndFlag::Team;
    void SetInfo(const Player& player, std::uint32_t teamId, const Team& team);
    void SetInfo(const Player& player);  // with a team that is hidden
    void UpdateTowerBrakeScore(std::uint32_t score);
    void PlaySlidInAnime();
    void PlaySlidOutAnime();

private:
    void SetInfoCore(const Player& player);

    Bound<Label> nameLabel{"nameLabel"}, guildNameLabel{"guildNameLabel", Absent}, scoreLabel{"scoreLabel", Absent},
        scoreNameLabel{"scoreNameLabel", Absent}, honorLabel{"honorLabel", Absent},
        classNameLabel{"classNameLabel", Absent}, towerBrekeScore{"towerBrekeScore", Absent};
    Bound<SceneObject> honorObject{"honorObject", Absent};
    Bound<UIHonorIcon> honorIcon{"honorIcon", Absent};
    Bound<Tween> slideTween{"slideTween", Absent};
    BoundList<UIColosseumMemberIcon> iconList{"iconList", 10};
};
