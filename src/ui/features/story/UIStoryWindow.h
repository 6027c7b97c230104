#pragma once
#include <optional>

#include "engine/Callback.h"
#include "masterdata/Rows.h"
#include "ui/widgets/TabData.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Toggle;
class UICrossStory;
class UIMainStoryContent;

// The stories of a hero: his own, chapter by chapter, and those that he shares with others.
class UIStoryWindow : public WindowBase {
public:
    using Hero = NorwendData::CharacterData;
    enum class Tab { MainStory, ClossStory };
    static void OpenStoryWindow(const Hero& hero, Tab tab = Tab::MainStory, const Callback<>& onClose = {});
    static void OpenStoryOf(const NorwendData::QuestData& quest);  // at the chapter that it belongs to
    Bound<UIMainStoryContent> mainStoryContent{"mainStoryContent"};

private:
    void OnShown() override;
    void SetUp(const Hero& hero, Tab tab);
    void ShowTab(Tab tab);
    bool HasStories(NorwendData::StoryType type) const;
    bool IsKnown() const;
    void OnChangeTab();
    void OnChangeSelectCrossStoryCharacter(Ptr<const Hero> hero);
    void ShowWhetherOwnStory(bool canBeChosen);
    void OnUpdateStoryProgress(std::uint64_t index);
    void OnClickUnknownDialogCloseButton();
    void OnClickClose() { Close(); }

    Bound<Toggle> mainStoryTab{"mainStoryTab"}, crossStoryTab{"crossStoryTab"};
    Bound<UICrossStory> crossStory{"crossStory"};
    Bound<SceneObject> unknownDialog{"unknownDialog"};
    Handler onChangeTab_{"OnChangeTab", this, &UIStoryWindow::OnChangeTab, Absent},
        onCloseUnknown_{"OnClickUnknownDialogCloseButton", this, &UIStoryWindow::OnClickUnknownDialogCloseButton,
                        Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIStoryWindow::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, FieldMenuPart::SwitchHomeButton, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar}};
    std::optional<TabData> ownStory_;  // its tab
    Ptr<const Hero> hero_;             // as the player has him, if he does
};
