#pragma once
#include "core/WindowIndex.h"
#include "core/assets/ResourcesManager.h"
#include "masterdata/InstanceDungeonData.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;
class TextureWidget;
class UIInstanceDungeonRoomList;
class UIItemDataIcon;

// The way into a dungeon that several players enter together: what waits there, and the rooms that are open. One is
// joined from the list; a new one is opened here.
class DungeonMenu : public WindowBase {
public:
    static void OpenMenu(std::uint32_t code);  // that of the dungeon's kind
    void Setup(std::uint32_t code);

protected:
    using Model = Norwend::Models::InstanceDungeonModel;
    using Dungeon = NorwendData::InstanceDungeonData;
    const Dungeon& Data() const { return NorwendData::OrEmpty(dungeonData); }
    Ptr<const Dungeon> dungeonData;  // null for one that there isn't
    bool IsLight() const { return Data().dungeonType == Model::Light; }

    virtual void Show() {}                                                          // what one kind has besides
    virtual void Create(const std::string& name, const std::string& password) = 0;  // once the ticket is agreed to
    virtual void OnUpdateInstanceDungeonList(const Model::Rooms& rooms);
    void AskForTicket(const Callback<>& onYes);
    void RefreshRooms();
    void OnShown() override;
    void OnClickCreateButton();

private:
    void ShowRewards();
    void ShowPictures();
    void OnClickSearchButton();
    void OnClickClose() { Close(); }

    Bound<UIInstanceDungeonRoomList> roomList{"roomList"};
    Bound<Label> titleLabel{"titleLabel"}, difficultyLabel{"difficultyLabel"},
        bossDescriptionLabel{"bossDescriptionLabel"};
    Bound<SceneObject> noRoomObj{"noRoomObj"}, rewardGrid{"rewardGrid"};
    Template<UIItemDataIcon> rewardIcon{"rewardIcon"};
    Bound<TextureWidget> titleTexture{"titleTexture"};
    Bound<Sprite> bgSprite{"bgSprite"};
    BackHandler onClickClose_{"OnClickClose", this, &DungeonMenu::OnClickClose};
    Handler onClickSearch_{"OnClickSearchButton", this, &DungeonMenu::OnClickSearchButton},
        onClickCreate_{"OnClickCreateButton", this, &DungeonMenu::OnClickCreateButton};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::GameMenu, WindowIndex::ExpandMap,
         WindowIndex::QuestList, WindowIndex::DungeonResultWindow, WindowIndex::QuestDetailWindow,
         WindowIndex::LotteryPurchaseDialog, WindowIndex::InformationFromBattleDefeat, WindowIndex::SnsPhotoModeWindow,
         WindowIndex::SnsOrisonDialog, WindowIndex::EventSceneMenu, WindowIndex::ChatWindow, WindowIndex::BattleMain,
         WindowIndex::StoneDetailWindow, WindowIndex::UserInformation}};

    CellList<UIItemDataIcon> personalRewardIcons;
    Norwend::Zoz::LoadHandle<Texture> titleLoad_;
};
