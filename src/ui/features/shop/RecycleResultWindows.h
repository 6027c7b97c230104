/*
 * Declares the two windows that follow a recycling, and the cell that one of them repeats. The
 * first is handed the beasts through SetUpCharacter and plays them as a routine with avatars made
 * from a template. The second takes the same kind of list through SetUp and has a scrolling list
 * of cells to fill. The lists hold shared pointers, so a beast's data lives on for as long as a
 * window keeps its list.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIAvatarComponent;
class UIEffectPlace;
class UIItemDataIcon;

using RecycledBeasts = std::vector<Shared<Norwend::Models::CharacterInventoryInfo>>;

// Beasts that go home: they walk away side by side.
class UIRecycleMonsterDirectionResultWindow : public WindowBase {
public:
    void SetUpCharacter(const RecycledBeasts& characterInfoList);

private:
    void OnShown() override;
    void OnHidden() override;
    // A tap only leaves a mark; by itself it neither closes the window nor stops the routine.
    void OnTap() { isTap_ = true; }
    // Taken by value because a coroutine outlives the call that starts it: a reference to the
    // caller's list could dangle after the first suspension.
    Routine Play(RecycledBeasts beasts);
    void OnTabMessageBox() { Close(); }

    Bound<SceneObject> characterDisplayAreaRoot{"characterDisplayAreaRoot"}, messageObject{"messageObject"};
    Bound<UIEffectPlace> background{"background"};
    Template<UIAvatarComponent> avatarComponentTemplate{"avatarComponentTemplate"};
    Setting<std::string> ActionPath{"ActionPath", "Action/ACT_CHARA_RECYCLE"};
    Setting<float> walkDirectionSpeed{"walkDirectionSpeed", 3};  // metres a second
    // With the defaults, 8 metres at 3 metres a second take about 2.7 seconds; changing one value
    // alone changes that time.
    Setting<float> walkDirectionGoal{"walkDirectionGoal", 8};    // metres
    BackHandler onTabMessageBox_{"OnTabMessageBox", this, &UIRecycleMonsterDirectionResultWindow::OnTabMessageBox};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::GameMenu,
                        WindowIndex::CharacterWindow, WindowIndex::RecycleMonsterWindow}};

    std::vector<Ref<UIAvatarComponent>> directionAvatars_;
    RoutineHandle scene_;
    bool isTap_ = false;
};

// How much the player had of one anima, and has now.
class UIRecycleResultCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::CharacterData& animaCharaData, std::uint32_t numOfAnima);

private:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"}, beforeCountLabel{"beforeCountLabel"}, afterCountLabel{"afterCountLabel"};
};

// What they have left behind.
class UIRecycleResultDialog : public WindowBase {
public:
    void SetUp(const RecycledBeasts& beasts);

private:
    void OnClickClose() { Close(); }
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> uiTable{"uiTable"};
    Template<UIRecycleResultCell> animaIconTemplate{"animaIconTemplate"};
    Bound<Label> messageLabel{"messageLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIRecycleResultDialog::OnClickClose};
    CellList<UIRecycleResultCell> cells_;
};
