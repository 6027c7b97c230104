/*
 * Passes the steps of an area change on to the models. Within a step the calls run in the order
 * written. Enter and Arrive are told the area and whether the place is new; the other steps take
 * no argument. What changes is kept in the models, not here.
 */
#include "AreaNews.h"

#include "core/constants/UserFlagKey.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/hud/FieldMessageModel.h"
#include "models/login/UserFlagModel.h"
#include "models/mail/MailModel.h"
#include "models/mail/PresentModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/ChannelModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/quest/QuestModel.h"
#include "models/shop/SubscriptionModel.h"
#include "models/story/StoryModel.h"
#include "models/war/WarModel.h"

namespace Norwend::Models {

void AreaNews::Tell() {
    WarModel::Get().OnAreaInitialize();
    EnigmaModel::Get().OnAreaInitialize();
    UserFlagModel::Get().Request(UserFlagKey::CategoryMapSwitch);
    UserFlagModel::Get().Request(UserFlagKey::CategoryBattleRetry);
}

void AreaNews::Enter(std::uint32_t areaCode, bool isNewPlace) {
    // The cast calls OnSetupReceiver as ServerListener declares it, before the other models hear
    // of the area.
    static_cast<ServerListener&>(FieldPartyModel::Get()).OnSetupReceiver();
    // Of the models told here, AutoMoveModel alone learns whether the place is new; the others get
    // the area code or nothing.
    AutoMoveModel::Get().OnInitializeAreaImmediatelyFollowing(isNewPlace);
    EliteDungeonModel::Get().OnInitializeAreaImmediatelyFollowing(areaCode);
    InstanceDungeonModel::Get().OnInitializeAreaImmediatelyFollowing(areaCode);
    EnigmaModel::Get().OnInitializeAreaImmediatelyFollowing();
    WarpPointModel::Get().RequestModifyActiveWarpPoints();
}

void AreaNews::AskServer() {
    PresentModel::Get().RequestUpdateReceivablePresentCount();
    // Emptied at once, while the lines around it send requests, so entries from before don't
    // outlast the change.
    StoryModel::Get().AchivedCrossStoryDic.clear();
    MailModel::Get().RequestUpdateList(2, 0, 99);
    ChannelModel::Get().InitializeData();
    WarpPointModel::Get().RequestFavoriteWarpPostInfo();
    QuestModel::Get().SendQuestListRequest();
    SubscriptionModel::Get().OnAreaInitialize();
}

void AreaNews::Arrive(std::uint32_t areaCode, bool isNewPlace) {
    // Coming to a place that was there already skips these three steps and keeps what they would
    // reset. OnArrive follows in both cases.
    if (isNewPlace) {
        Zoz::DungeonResultManager::GetInstance()->SetAreaCode(areaCode);
        static_cast<IModel&>(InstanceDungeonModel::Get()).Reset();
        FieldMessageModel::Get().ResetStasis();
    }
    NorwendBattleModel::Get().OnArrive();
}

void AreaNews::ChangeBlock() {
    SubscriptionModel::Get().OnAreaBlockMove();
}

}  // namespace Norwend::Models
