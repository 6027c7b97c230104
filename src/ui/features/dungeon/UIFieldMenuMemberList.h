/*
 * Declares the list of other players on the field and the cell that shows one of them. Changes of
 * the dungeon's accounts and of the Enigma's allies both lead to Refresh and bring no data along,
 * while guild members, the score and the feeds arrive as arguments. Whether the list is open
 * belongs to the class and not to one list.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/hud/FeedModel.h"
#include "models/map/FieldMode.h"
#include "ui/widgets/CellList.h"

class Label;
class Sprite;
class TweenAlpha;
class TweenScale;

class UIFieldMenuMemberListCell : public NorwendBehaviour {
public:
    struct Member {
        std::uint32_t account;
        std::string name;
        // Not owned: it must point to text that outlives the Member, such as a string literal.
        const char* mark;  // the name of its sprite
        std::uint32_t battlesLeft = 0;
    };
    void Setup(const Member& member, bool isNewMember);

private:
    Routine Blink(float seconds);
    Bound<Sprite> statusIcon{"statusIcon"};
    Bound<Label> nameLabel{"nameLabel"}, statusNumLabel{"statusNumLabel"};
    Bound<TweenAlpha> alphaAnimation{"alphaAnimation"};
    RoutineHandle blinking_;
};

// Who else is there, in a dungeon, in the war and in an Enigma. It folds up under a finger and stays so everywhere.
class UIFieldMenuMemberList : public NorwendBehaviour {
private:
    using FieldMode = Norwend::Models::FieldMode;
    using Member = UIFieldMenuMemberListCell::Member;
    using Enigma = Norwend::Models::EnigmaModel;
    using Accounts = Norwend::Models::InstanceDungeonModel::Accounts;
    using Feeds = Norwend::Models::FeedModel::Feeds;
    void OnShown() override;
    std::vector<Member> Members() const;
    void Refresh();
    void ShowList();

    void OnUpdateInstanceDungeonAccountData() { Refresh(); }
    void OnUpdateEnigmaFieldAllyAccountData() { Refresh(); }
    void OnUpdateGuildMemberData(const std::vector<Enigma::Ally>& members);
    void SetEnigmaScoreLabel(std::uint32_t score);
    void OnUpdateAllFeedInfo(const Feeds& feeds);

    void OnClickOpenAndClose();
    void OnClickDetail();
    void OnClickPickupFeedButton();

    Template<UIFieldMenuMemberListCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> root{"root"}, grid{"grid"}, enigmaScoreRoot{"enigmaScoreRoot"},
        pickupFeedButton{"pickupFeedButton"}, openMark{"openMark"}, closeMark{"closeMark"},
        detailButton{"detailButton"}, battlesTitle{"battlesTitle"};
    Bound<TweenScale> listTween{"listTween"};
    Bound<Label> enigmaScoreLabel{"enigmaScoreLabel"}, pickupFeedLabel{"pickupFeedLabel"};
    using Me = UIFieldMenuMemberList;
    Handler onClickOpenAndClose_{"OnClickOpenAndClose", this, &Me::OnClickOpenAndClose},
        onClickDetail_{"OnClickDetail", this, &Me::OnClickDetail},
        onClickPickupFeed_{"OnClickPickupFeedButton", this, &Me::OnClickPickupFeedButton};

    // Static, so a list made later starts as the last one was left. It begins open, and nothing
    // here keeps it beyond the run of the game.
    static inline bool IsMemberListOpen = true;
    CellList<UIFieldMenuMemberListCell> memberCells;
    // Ids of the same type as Member::account. With 3 and 5 in it, a list of 3, 5 and 8 has one
    // new member, 8.
    std::vector<std::uint32_t> oldPlayerIdList;  // whoever isn't in it is new
    std::uint32_t pickupFeed = 0;                // news of the war; 0: none
};
