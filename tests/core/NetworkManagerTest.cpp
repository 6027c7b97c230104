#include <gtest/gtest.h>

#include <thread>

#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "localworld/Peer.h"
#include "protocol/SenderClient.h"
#include "protocol/vector3_direction_struct.h"

using namespace Norwend::Zoz;

namespace {

class NetworkManagerTest : public testing::Test, public Tracked {
public:
    void OnEveryFrame() { ++frames; }

protected:
    NetworkManagerTest() {
        NetworkManager::SetInstance(Shared<NetworkManager>::Make());
        network = NetworkManager::GetInstance();
        network->InitializeManager();
        network->OnDisconnectedActionServer.Add(this, &NetworkManagerTest::OnDisconnected);
        EXPECT_TRUE(network->ConnectServer("127.0.0.1", listener.Port()));
        EXPECT_TRUE(Until([this] {
            if (!peer)
                peer = listener.Accept();
            return peer && network->IsConnect();
        }));
        peer->receiver.C2A_ping.Add(this, &NetworkManagerTest::OnPing);
    }
    ~NetworkManagerTest() {
        network->FinalizeManager();
        NetworkManager::SetInstance(nullptr);
    }
    template <class Condition>
    bool Until(Condition condition) {
        for (int i = 0; i < 5000 && !condition(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            network->OnFrame();
            if (peer)
                peer->Poll();
        }
        return condition();
    }
    void OnPing(std::uint64_t value) {
        pings.push_back(value);
        peer->sender.A2C_pong(value, 1'700'000'000'000);
    }
    void OnDisconnected(const std::string& reason) { reasons += reason + " "; }

    Scene scene;
    Log::Capture log;
    LocalWorld::Listener listener;
    std::unique_ptr<LocalWorld::Peer> peer;
    Ref<NetworkManager> network;
    std::vector<std::uint64_t> pings;
    std::string reasons;
    int frames = 0;
};

}  // namespace

TEST_F(NetworkManagerTest, KeepsTheServersTime) {
    EXPECT_FALSE(network->ServerTime()->HasInitialized());
    network->ServerTime()->SendPing();
    ASSERT_TRUE(Until([this] { return network->ServerTime()->HasInitialized(); }));
    EXPECT_EQ(pings[0], 0u);
    EXPECT_NEAR(static_cast<double>(network->ServerTime()->Now()), 1.7e12, 60'000);
    EXPECT_EQ(network->ServerTime()->NoResponseTime(), 0);
    network->OnAppPause(false);
    EXPECT_TRUE(Until([this] { return pings.back() >= 1'700'000'000'000; }));
}

TEST_F(NetworkManagerTest, APlannedChangeIsNoError) {
    EXPECT_FALSE(network->ConnectServer("127.0.0.1", listener.Port()));
    network->SetIsChangingConnection(true);
    peer->Close();
    ASSERT_TRUE(Until([this] { return !reasons.empty(); }));
    EXPECT_EQ(reasons, "Change ");
    EXPECT_FALSE(log.Contains("Open_Ok"));
    EXPECT_FALSE(NetworkManager::ExistSender());
    peer.reset();
    EXPECT_TRUE(network->ConnectServer("127.0.0.1", listener.Port()));
    EXPECT_TRUE(NetworkManager::ExistSender());
}

TEST_F(NetworkManagerTest, ALossIsToldToThePlayerAndToTheGame) {
    network->RigsterOnUpdateFunction(static_cast<NetworkManagerTest*>(this), &NetworkManagerTest::OnEveryFrame);
    network->RigsterOnUpdateFunction(static_cast<NetworkManagerTest*>(this), &NetworkManagerTest::OnEveryFrame);
    network->OnFrame();
    EXPECT_EQ(frames, 1);
    peer->Close();
    ASSERT_TRUE(Until([this] { return !reasons.empty(); }));
    EXPECT_EQ(reasons, "Default ");  // "Read" waits for the player's answer
    frames = 0;
    network->OnFrame();
    EXPECT_EQ(frames, 0);
}

TEST(NetworkVectors, TurnOnlyForwards) {
    EXPECT_EQ(NetworkManager::c3sVectorDirection({1, 2, 3}, -90).direction, 270u);
    EXPECT_EQ(NetworkManager::c3sVectorDirection({1, 2, 3}, 45).direction, 45u);
}
