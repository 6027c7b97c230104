#pragma once
#include <optional>

#include "Instances.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "protocol/Forward.h"

namespace Norwend::Network {
class Connection;
class QueuedDispatcher;
class Replay;
namespace mission_protocol {
class DispatcherClient;
class SenderClient;
}  // namespace mission_protocol
}  // namespace Norwend::Network

namespace Norwend::Zoz {

class ServerTime;

// The client's one connection to a game server. Once a frame it hands on what was received, pings, sends what the frame
// has queued, and tells why a connection is gone: to the player in one dialog, to the game by an event.
class NetworkManager : public Game::Manager::ManagerBase<NetworkManager> {
public:
    // Why a connection is gone.
    static constexpr const char* DisconnectResultAtDefault = "Default";
    static constexpr const char* DisconnectResultAtChange = "Change";  // as planned, on the way to another server
    static constexpr const char* DisconnectResultAtConnection = "Connection";
    static constexpr const char* DisconnectResultAtRead = "Read";
    static constexpr std::uint32_t SvResultErrorCodeLine = 4;  // results below are successes

    NetworkManager();
    virtual ~NetworkManager();
    void InitializeManager();  // once the manager is in its slot
    void FinalizeManager();

    bool ConnectServer();  // to the server that the main object names (app/NetworkEvents.cpp)
    bool ConnectServer(const std::string& host, int port);
    void DisconnectServer() { DisposeOnDisconnect(); }
    virtual bool IsConnect() const;
    void OnFrame();
    void PollAll();
    void OnLoadError(const std::string& message);
    void OnAppPause(bool paused);
    void OnFieldSceneStart();  // from then on a connection may take longer

    Ptr<Network::mission_protocol::SenderClient> GetSender() const {
        return sender_.get();
    }  // null between connections
    Network::mission_protocol::DispatcherClient& GetReceiver() const { return *dispatcher_; }
    Network::Replay& GetReplay() const { return *replay_; }
    Ref<Zoz::ServerTime> ServerTime() const;
    static bool ExistSender() { return GetInstance() && GetInstance()->sender_; }
    static bool ExistReceiver() { return GetInstance() && GetInstance()->dispatcher_; }
    // Says something to the server; false when there is no connection:
    //
    //     NetworkManager::SenderCL([](auto& sender) { sender.C2A_request_gametime(0); });
    template <class F>
    static bool SenderCL(F send) {
        if (!ExistSender())
            return false;
        send(*GetInstance()->sender_);
        return true;
    }
    static constexpr bool IsError(std::uint32_t result) { return result >= SvResultErrorCodeLine; }

    // Set while the account model changes the server: the loss of a connection is then no error.
    bool IsChangingConnection() const { return isChangingConnection_; }
    void SetIsChangingConnection(bool changing) { isChangingConnection_ = changing; }
    // False from the start of each change of the server until its area is there.
    bool IsInitialized() const { return isInitialized_; }
    void SetIsInitialized(bool initialized) { isInitialized_ = initialized; }

    // Calls a function once a frame for as long as the current connection lasts.
    template <class O>
    void RigsterOnUpdateFunction(O* owner, void (O::*function)()) {
        onUpdate_->Remove(owner, function);
        onUpdate_->Add(owner, function);
    }

    // What the program connects with the rest of the game (app/NetworkEvents.h).
    Func<bool> isOffline;                                   // there are no servers
    Event<> OnConnecting;                                   // a new connection may get its update functions
    Event<const std::string&, const Callback<>&> OnFailed;  // what the player has to read, and what follows then

    Event<const std::string&> OnDisconnectedActionServer;  // one of the reasons above
    Event<> OnApplicationPauseRelease;                     // back from a pause, and the server still answers

    // Vectors as they travel.
    static Vector3 s3cVector(const Network::mission_protocol::vector3_struct& vector);
    static Vector3 s3cVector(const Network::mission_protocol::vector3_direction_struct& vector);
    static Vector3 s4cVector3(const Network::mission_protocol::vector4_struct& vector);
    static Quaternion s4cQuaternion(const Network::mission_protocol::vector4_struct& rotation);
    static Network::mission_protocol::vector3_struct c3sVector(Vector3 vector);
    static Network::mission_protocol::vector4_struct c3sVector4(Vector3 vector);
    static Network::mission_protocol::vector4_struct c4sVector(const Quaternion& rotation);
    static Network::mission_protocol::vector3_direction_struct c3sVectorDirection(Vector3 vector, int rotation);

protected:
    // Where requests go. A test puts its own in place of the connection.
    std::unique_ptr<Network::mission_protocol::SenderClient> sender_;
    std::shared_ptr<Network::QueuedDispatcher> frames_;  // what was received, until the next frame of the game

private:
    using Step = void (NetworkManager::*)();
    void AddUpdateFunction(Step step);
    void RemoveUpdateFunction(Step step);
    void RunUpdateFunctions();
    void ObserveServerResponse();
    void NetworkSender();
    void ConnectingCheck();
    void DisposeOnDisconnect();

    // What the connection tells; each leads to a step of the next frame.
    void OnConnectComplete() { isNowConnecting_ = false; }
    void OnDisconnected();
    void OnDisconnectedWithError(const std::string& reason);
    void OnConnectionError(const std::string& reason);
    void OnReadError(const std::string& reason);
    void OnSendError(const std::string& reason);
    void OnDisconnectServerFromConnectionError();
    void OnDisconnectServerFromReadError();
    void OnDisconnectChangeServerFromReadError();
    void OnDisconnectedServer();
    void OnDisconnectedAndChangeServer();
    void OnDisconnectServer(const char* reason);
    void TellDisconnection(const char* reason);
    void ErrorDisplay(const Callback<>& onResult);

    std::shared_ptr<Network::Connection> connection_;
    std::unique_ptr<Network::mission_protocol::DispatcherClient> dispatcher_;
    std::unique_ptr<Network::Replay> replay_;
    std::unique_ptr<Zoz::ServerTime> serverTime_;
    std::vector<Step> steps_;                         // of every frame, or of the next one only
    std::optional<Event<>> onUpdate_{std::in_place};  // for the current connection
    std::vector<std::string> errors_;                 // for the next dialog
    std::string readErrorMessage_;
    bool isNowConnecting_ = false, isChangingConnection_ = false, isInitialized_ = false;
    double connectBeginTime_ = 0, connectTimeLimit_ = 30;
};

}  // namespace Norwend::Zoz
