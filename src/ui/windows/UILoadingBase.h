#pragma once
#include "LoadingWindow.h"
#include "core/constants/NorwendSceneManagerGameSceneType.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Sprite;
class UILineUp;
class UILineUpItem;

// The dot that stands for one of the tips.
class UISceneLoadingTipsCountItem : public NorwendBehaviour {
public:
    Bound<UILineUpItem> lineupItem{"lineupItem"};
    Bound<Sprite> countSprite{"countSprite"};
    Setting<std::string> selectedSpriteName{"selectedSpriteName"}, unselectedSpriteName{"unselectedSpriteName"};
    void Set(int index, bool selected);
};

// A loading screen with tips to leaf through.
class UILoadingBase : public LoadingWindow {
public:
    using GameSceneType = NorwendSceneManagerGameSceneType;
    using TipsList = std::vector<Ptr<const NorwendData::Tips>>;

    Template<UISceneLoadingTipsCountItem> SceneLoadingTipsCountTemplate{"SceneLoadingTipsCountTemplate"};
    Bound<UILineUp> tipsCountListup{"tipsCountListup"};
    Setting<float> listCreateBreakTime{"listCreateBreakTime", 0.2f};  // seconds of frames between two rests
    Bound<Sprite> tipsLabelBase{"tipsLabelBase"};
    Bound<SceneObject> nextTipsButton{"nextTipsButton"}, prevTipsButton{"prevTipsButton"};
    Setting<bool> isTipsLoop{"isTipsLoop", true};
    Bound<SceneObject> tipsArea{"tipsArea"};

    static inline bool IsUISceneAwakeAndLoading = false;  // one is on the screen

    void SetUp(GameSceneType prev, GameSceneType now);
    void ShowTips(bool show) { tipsArea->SetActive(show); }
    bool showTips() const { return displayTipsList.has_value(); }

protected:
    virtual void OnSetUp() {}
    virtual std::optional<TipsList> GetTipsList() = 0;  // for the scenes below; none: no tips at all
    std::optional<GameSceneType> prevDisplayType, nowDisplayType;
    int nowTutorialState = 0;

    void OnShown() override;
    void OnHidden() override;

private:
    void Remember(GameSceneType prev, GameSceneType now);
    int ChooseTip() const;
    void Select(int index);
    void Leaf(int step);
    void OnClickNextTips() { Leaf(1); }
    void OnClickPrevTips() { Leaf(-1); }
    void UpdateDots();
    Routine MakeDots();

    struct Tip {  // of its own: the tables may go while it is shown
        std::string title, text;
    };
    std::optional<std::vector<Tip>> displayTipsList;
    int showTipsIndex = 0;
    std::vector<Ref<UISceneLoadingTipsCountItem>> tipsCountItemList;
    RoutineHandle listCreateRoutine;

    Handler onClickNextTips_{"OnClickNextTips", this, &UILoadingBase::OnClickNextTips};
    Handler onClickPrevTips_{"OnClickPrevTips", this, &UILoadingBase::OnClickPrevTips};
    Handler onClickBackGround_{"OnClickBackGround", this, &UILoadingBase::OnClickNextTips};
};
