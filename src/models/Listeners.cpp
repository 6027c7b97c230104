/*
 * Sets up and removes the receivers of the game's models in groups. ModelList turns a list of
 * types into an Attach and a Detach, and the functions at the end apply these to two lists: all
 * the models of the field, and a smaller list that pauses for a Norwend battle. Everything in the
 * smaller list is in the larger one as well. No record is kept of what is attached, so callers
 * have to pair the calls themselves.
 */
#include "Listeners.h"

#include "models/accessory/AccessorySynthesisModel.h"
#include "models/achievement/AchievementModel.h"
#include "models/achievement/HonorTitleModel.h"
#include "models/anima/AnimaConverterModel.h"
#include "models/arena/ArenaModel.h"
#include "models/character/AutoTrainingModel.h"
#include "models/character/CharacterFavorabilityModel.h"
#include "models/character/CharacterTradeModel.h"
#include "models/chat/ChatLogModel.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/colosseum/ColosseumReplayModel.h"
#include "models/cooking/CookingModel.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/equipment/EquipmentLimitBreakModel.h"
#include "models/event/EventAchievementModel.h"
#include "models/event/EventBossModel.h"
#include "models/fishing/FishingRecordModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/friend/FriendModel.h"
#include "models/guide/AdventurerGuideModel.h"
#include "models/guild/GuildModel.h"
#include "models/hud/ContentsRewardModel.h"
#include "models/hud/DailyBuffModel.h"
#include "models/hud/FeedModel.h"
#include "models/hud/FieldMessageModel.h"
#include "models/hud/MenuSettingsModel.h"
#include "models/inventory/AutoSellModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "models/login/AccountModel.h"
#include "models/login/UserFlagModel.h"
#include "models/lottery/LotteryModel.h"
#include "models/mail/MailModel.h"
#include "models/mail/PresentModel.h"
#include "models/map/ChannelModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwend/NorwendExteriorSlotModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/quest/BattleMemoriesModel.h"
#include "models/quest/QuestModel.h"
#include "models/shop/ShopModel.h"
#include "models/shop/SubscriptionModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "models/story/BookshelfModel.h"
#include "models/story/StoryModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "models/war/WarHistoryModel.h"
#include "models/war/WarModel.h"
#include "models/war/WarRankingModel.h"
#include "ui/widgets/PlayersFaces.h"

namespace Norwend::Models::Listeners {

// Works on types and not on objects, so a member of a list needs a static Get and Exists and has
// to derive from IModel. Both folds run from left to right: the order of a list is the order of
// setting up, and removal uses the same order, not the reverse.
template <class... All>
struct ModelList {
    // The call goes through IModel, where access is checked, so it compiles even for a model that
    // keeps its override private.
    static void Attach() { (static_cast<IModel&>(All::Get()).OnSetupReceiver(), ...); }
    // Exists is asked first, so Get isn't called for a model that isn't there. The void() gives
    // both branches of the conditional the same type, which the language requires.
    static void Detach() { ((All::Exists() ? static_cast<IModel&>(All::Get()).OnRemoveReceiver() : void()), ...); }
};

using FieldModels =
    ModelList<UserFlagModel, ItemInventoryModel, InventoryRequests, QuestModel, FriendModel, FieldPartyModel,
              GuildModel, FeedModel, EquipSmithingModel, EquipmentLimitBreakModel, ColosseumModel, ColosseumMenuModel,
              ColosseumReplayModel, WarpPointModel, LotteryModel, PresentModel, ChatLogModel, AutoTrainingModel,
              EliteDungeonModel, InstanceDungeonModel, MailModel, ContentsRewardModel, ChannelModel,
              AnimaConverterModel, WarModel, WarHistoryModel, WarRankingModel, ShopModel, AdventurerGuideModel,
              SynthesisModel, AccessorySynthesisModel, CharacterFavorabilityModel, BookshelfModel, DailyBuffModel,
              EnigmaModel, ArenaModel, NorwendBattleModel, EventBossModel, EventEnemyLibraryModel, SubscriptionModel,
              CookingModel, AchievementModel, AutoSellModel, BattleFormationModel, EventAchievementModel,
              NorwendExteriorSlotModel, NorwendFacilityInstallModel, StoryModel, MenuSettingsModel, CharacterTradeModel,
              FishingRecordModel, FieldMessageModel, BattleMemoriesModel, HonorTitleModel, Zoz::PlayersFaces>;

using ModelsOfTheArea =
    ModelList<AdventurerGuideModel, AnimaConverterModel, AutoTrainingModel, ArenaModel, BookshelfModel, ChatLogModel,
              CharacterFavorabilityModel, ChannelModel, ContentsRewardModel, ColosseumModel, DailyBuffModel,
              EnigmaModel, EquipSmithingModel, EquipmentLimitBreakModel, EliteDungeonModel, GuildModel, FeedModel,
              FriendModel, FieldPartyModel, ItemInventoryModel, InventoryRequests, InstanceDungeonModel, LotteryModel,
              MailModel, PresentModel, QuestModel, ShopModel, SynthesisModel, WarpPointModel, WarModel, WarHistoryModel,
              WarRankingModel, SubscriptionModel, CookingModel>;

// This model is in neither list, so DetachField and DetachForNorwendBattle leave its receiver in
// place.
void AttachAtStart() {
    AccountModel::Get().OnSetupReceiver();
}
void AttachField() {
    FieldModels::Attach();
}
// Removes the receivers of the whole field list, including those that AttachAfterNorwendBattle set
// up again. A model added to ModelsOfTheArea alone would be missed here, so it has to be in
// FieldModels too.
void DetachField() {
    FieldModels::Detach();
}
// Models that are only in the field list keep their receivers through the battle, among them
// UserFlagModel, NorwendBattleModel and BattleFormationModel.
void DetachForNorwendBattle() {
    ModelsOfTheArea::Detach();
}
// Uses the same list as DetachForNorwendBattle, so what was removed there comes back. Attach
// doesn't ask Exists, so a model that was skipped at the removal is set up here all the same.
void AttachAfterNorwendBattle() {
    ModelsOfTheArea::Attach();
}

}  // namespace Norwend::Models::Listeners
