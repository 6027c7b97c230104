#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Views.h"

class Label;
class UIAvatarComponent;
class UIItemDataIcon;
class UILineUp;
class UIModelLoader;
class UIModelView;
class UIStatusIcon;

// The small parts that all layouts are made of, in every state that they have, and the models that windows show:
// ./run --show PartsGallery, or a button of GameWidgetGallery. A press on an icon tells what it means.
class PartsGallery : public NorwendBehaviour {
    void OnWake() override;
    void OnFirstFrame() override;

    template <class T>
    T& Put(float x, float y, const char* caption = "");  // in virtual pixels from the middle
    void ShowItemIcons();
    void ShowStatusIcons();
    void ShowBadges();
    void ShowButtons();
    void ShowLineUp();
    void ShowTexts();
    void ShowModels();

    UIItemDataIcon& PutItem(const char* caption);
    void Add(UIStatusIcon& icon, float row);
    void OnStatusIcon(UIStatusIcon& icon);
    void OnModel(std::uint32_t index, SceneObject* model, Component* motionController);
    UIAvatarComponent& PutAvatar(float x, float y, const char* caption);
    void BuildAvatar(bool resetCam);
    void OnAvatarLoaded();
    void OnBossLoaded();
    void OnClickCostume();
    void OnClickLineUp();
    void OnClickFinger();
    void OnClickLock();
    void OnGameButton();
    void OnClickClose() { GetObject().Destroy(); }

    Handler onLineUp_{"OnClickLineUp", this, &PartsGallery::OnClickLineUp};
    Handler onFinger_{"OnClickFinger", this, &PartsGallery::OnClickFinger};
    Handler onCostume_{"OnClickCostume", this, &PartsGallery::OnClickCostume};
    Handler onLock_{"OnClickLock", this, &PartsGallery::OnClickLock};
    Handler onClose_{"OnClickClose", this, &PartsGallery::OnClickClose};
    Handler onGameButton_{"OnGameButton", this, &PartsGallery::OnGameButton, Absent};

    std::vector<UIModelView*> views_;
    Ref<UIModelLoader> loader_;
    Ref<UIAvatarComponent> avatar_, boss_;
    bool isChanged_ = false;  // its costume
    Ref<UILineUp> lineUp_;
    Ref<Label> message_;
    int items_ = 0;
    float column_ = 0, lastRow_ = 0;
    int presses_ = 0;
};
