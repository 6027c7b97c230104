#include <algorithm>

#include "engine/Log.h"
#include "models/AccessorySynthesisModel.h"
#include "models/AchievementModel.h"
#include "models/AdventurerGuideModel.h"
#include "models/AnimaConverterModel.h"
#include "models/ArenaModel.h"
#include "models/AutoSellModel.h"
#include "models/AutoTrainingModel.h"
#include "models/BattleFormationModel.h"
#include "models/BookshelfModel.h"
#include "models/ChannelModel.h"
#include "models/CharacterFavorabilityModel.h"
#include "models/ChatLogModel.h"
#include "models/ColosseumModel.h"
#include "models/ContentsRewardModel.h"
#include "models/CookingModel.h"
#include "models/DailyBuffModel.h"
#include "models/EliteDungeonModel.h"
#include "models/EnigmaModel.h"
#include "models/EquipSmithingModel.h"
#include "models/EquipmentLimitBreakModel.h"
#include "models/EventAchievementModel.h"
#include "models/EventBossModel.h"
#include "models/EventEnemyLibraryModel.h"
#include "models/FeedModel.h"
#include "models/FieldPartyModel.h"
#include "models/FriendModel.h"
#include "models/GuildModel.h"
#include "models/InstanceDungeonModel.h"
#include "models/ItemInventoryModel.h"
#include "models/ItemSimpleConvertModel.h"
#include "models/LotteryModel.h"
#include "models/MailModel.h"
#include "models/NorwendBattleModel.h"
#include "models/NorwendExteriorSlotModel.h"
#include "models/NorwendFacilityInstallModel.h"
#include "models/PresentModel.h"
#include "models/QuestModel.h"
#include "models/ShopModel.h"
#include "models/StoryModel.h"
#include "models/SubscriptionModel.h"
#include "models/SynthesisModel.h"
#include "models/UserFlagModel.h"
#include "models/WarHistoryModel.h"
#include "models/WarModel.h"
#include "models/WarRankingModel.h"
#include "models/WarpPointModel.h"
#include "tests/models/SocialGame.h"
#include "tests/net/RandomRecord.h"

using namespace Norwend::Models;
using namespace Norwend::Network;

namespace {

template <class... All>
void Listen() {
    (All::Get().OnSetupReceiver(), ...);
}

class AnyMessageTest : public SocialGame {};

}  // namespace

// Messages in any order, with anything in them, while the player is in the field.
TEST_F(AnyMessageTest, BreaksNoModel) {
    const MasterData data(kSampleWorld);
    Listen<ItemInventoryModel, UserFlagModel, QuestModel, FriendModel, FieldPartyModel, GuildModel, FeedModel,
           EquipSmithingModel, EquipmentLimitBreakModel, ColosseumModel, WarpPointModel, LotteryModel, PresentModel,
           ChatLogModel, AutoTrainingModel, EliteDungeonModel, InstanceDungeonModel, MailModel, ContentsRewardModel,
           ChannelModel, AnimaConverterModel, WarModel, WarHistoryModel, WarRankingModel, ShopModel,
           AdventurerGuideModel, SynthesisModel, AccessorySynthesisModel, CharacterFavorabilityModel, BookshelfModel,
           DailyBuffModel, EnigmaModel, ArenaModel, NorwendBattleModel, ItemSimpleConvertModel, EventBossModel,
           EventEnemyLibraryModel, SubscriptionModel, CookingModel, AchievementModel, AutoSellModel,
           BattleFormationModel, EventAchievementModel, NorwendExteriorSlotModel, NorwendFacilityInstallModel,
           StoryModel>();
    auto& receiver = Norwend::Zoz::NetworkManager::GetInstance()->GetReceiver();
    std::vector<const DispatcherBase::Handler*> messages;
    for (const auto& [commandId, handler] : receiver.HandlerMap())
        messages.push_back(handler);
    std::ranges::sort(messages, {}, &DispatcherBase::Handler::commandId);

    std::mt19937 random(7);
    for (int round = 0; round < 10; ++round) {
        std::shuffle(messages.begin(), messages.end(), random);
        for (const auto* message : messages) {
            AnyRecord arguments(message->arguments);
            RecordFiller(random()).Fill(message->arguments, arguments.Get());
            const Log::Capture log;
            message->raise(receiver, arguments.Get());
            for (const std::string& line : log.Lines())
                EXPECT_TRUE(line.starts_with("not built yet")) << std::hex << message->commandId << ": " << line;
        }
        Wait(0.5f);
    }
}
