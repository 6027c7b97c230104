/*
 * Runs the connection to the game server from the frame loop. Received frames wait in a queue
 * until OnFrame hands them to the dispatcher; the connection's events mostly add a step to steps_,
 * which a later pass runs. Texts for the player gather in errors_ until ErrorDisplay joins them,
 * and the event with the reason is raised once they have been dealt with. InitializeManager must
 * run before any connecting, since ConnectServer uses the queue and the server time it creates.
 */
#include "NetworkManager.h"

#include "LogReport.h"
#include "ServerTime.h"
#include "core/replay/Replay.h"
#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/WallClock.h"
#include "masterdata/TextOf.h"
#include "net/Connection.h"
#include "net/QueuedDispatcher.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/vector3_direction_struct.h"
#include "protocol/vector3_struct.h"
#include "protocol/vector4_struct.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

// Defined here, where the types that the header only declares are complete, as the unique_ptr
// members need.
NetworkManager::NetworkManager() = default;
NetworkManager::~NetworkManager() = default;

void NetworkManager::InitializeManager() {
    // The texts of the chosen world aren't there yet, and may be gone when a connection breaks.
    readErrorMessage_ = TextOf("DIC_ERROR_SV_READ");
    replay_ = std::make_unique<Network::Replay>();
    dispatcher_ = std::make_unique<DispatcherClient>();
    frames_ = std::make_shared<Network::QueuedDispatcher>(
        [this](const Network::WorkBuffer& frame) { dispatcher_->Call(frame); },
        [this](const Network::WorkBuffer& frame) { replay_->Encode(frame); });
    serverTime_ = std::make_unique<Zoz::ServerTime>();
    serverTime_->Initialize();
}

void NetworkManager::FinalizeManager() {
    serverTime_.reset();
    sender_.reset();
    DisposeOnDisconnect();
}

// True means only that an attempt has begun; IsConnect tells when it has succeeded. A call during
// an unfinished attempt replaces that attempt.
bool NetworkManager::ConnectServer(const std::string& host, int port) {
    const std::string server = host + "," + std::to_string(port);
    LogReport::Info("ConnectServer(" + server + ")");
    if (IsConnect()) {
        LogReport::Warning("Already connected");
        return false;
    }
    if (isOffline())
        return false;
    isNowConnecting_ = true;
    connectBeginTime_ = WallClock::SecondsSinceStart();
    if (std::exchange(connection_, nullptr))
        frames_->Clear();  // what a lost server has left isn't the new one's
    connection_ = std::make_shared<Network::Connection>(host, port, frames_);
    connection_->OnConnectComplete = {this, &NetworkManager::OnConnectComplete};
    connection_->OnReadError = {this, &NetworkManager::OnReadError};
    connection_->OnDisconnected = {this, &NetworkManager::OnDisconnected};
    connection_->OnDisconnectedWithError = {this, &NetworkManager::OnDisconnectedWithError};
    connection_->SendErrorCallback = {this, &NetworkManager::OnSendError};
    connection_->ConnectionErrorCallback = {this, &NetworkManager::OnConnectionError};
    LogReport::Info(" - New Connection : Host : " + host + " : Port : " + std::to_string(port));
    sender_ = std::make_unique<SenderClient>(*connection_);
    serverTime_->Reset();
    // Both steps are added once even if they are still listed from a lost connection, because
    // AddUpdateFunction skips duplicates.
    AddUpdateFunction(&NetworkManager::ObserveServerResponse);
    AddUpdateFunction(&NetworkManager::NetworkSender);
    OnConnecting.Raise();
    return true;
}

bool NetworkManager::IsConnect() const {
    return connection_ && connection_->IsConnected();
}

Ref<ServerTime> NetworkManager::ServerTime() const {
    return serverTime_.get();
}

// ---- Every frame

void NetworkManager::OnFrame() {
    // Received frames go first, so that what arrived before a break is still handled: the steps
    // below may dispose of the connection and clear the queue.
    PollAll();
    if (const auto connection = connection_)  // which a handler may drop
        connection->RaiseEvents();
    RunUpdateFunctions();
    onUpdate_->Raise();
    // Shows the errors whose handlers only dispose of the connection and queue no step to tell of
    // it, such as a failed send.
    ErrorDisplay(nullptr);
}

void NetworkManager::PollAll() {
    frames_->PollAll();
}

void NetworkManager::AddUpdateFunction(Step step) {
    if (!Contains(steps_, step))
        steps_.push_back(step);
}

void NetworkManager::RemoveUpdateFunction(Step step) {
    std::erase(steps_, step);
}

void NetworkManager::RunUpdateFunctions() {
    // A step removed during the pass still runs in it. When ObserveServerResponse disconnects,
    // NetworkSender follows all the same, finds no connection and no attempt under way, and does
    // nothing.
    const auto steps = steps_;  // what a step adds is for the next frame
    for (const Step step : steps)
        (this->*step)();
}

void NetworkManager::ObserveServerResponse() {
    serverTime_->OnFrame();
    if (!IsConnect() || !serverTime_->IsServerSilent(connection_->ArrivedBytes()))
        return;
    // Must come before OnDisconnectServer, which shows the gathered errors at once.
    errors_.push_back(readErrorMessage_);
    OnDisconnectServer(DisconnectResultAtRead);
}

void NetworkManager::NetworkSender() {
    if (IsConnect())
        connection_->SendQueueFunction();
    else
        ConnectingCheck();
}

void NetworkManager::ConnectingCheck() {
    // With a start at second 100 and a limit of 30, second 130 still waits and anything later
    // gives up.
    if (!isNowConnecting_ || WallClock::SecondsSinceStart() - connectBeginTime_ <= connectTimeLimit_)
        return;
    // Without this the time-out would be reported again in the next frame.
    isNowConnecting_ = false;
    if (connection_)
        connection_->Dispose();
    OnConnectionError("time-out");
}

void NetworkManager::OnFieldSceneStart() {
    connectTimeLimit_ = 35;
}

void NetworkManager::OnAppPause(bool paused) {
    // The server time is null before InitializeManager and after FinalizeManager. The event waits
    // for the ping's callback.
    if (!paused && serverTime_)
        serverTime_->RequestSendPing({this, [this] { OnApplicationPauseRelease.Raise(); }});
}

// ---- The end of a connection

void NetworkManager::DisposeOnDisconnect() {
    // The member is emptied first, so whatever Close sets off already sees no connection. A second
    // call finds null and only resets the rest.
    if (const auto connection = std::exchange(connection_, nullptr)) {
        // Taken off before Close, so that closing on purpose can't be reported as an error.
        connection->SendErrorCallback = nullptr;
        connection->ConnectionErrorCallback = nullptr;
        connection->Close();
        frames_->Clear();
    }
    isNowConnecting_ = false;
    sender_.reset();
    // A fresh event drops every function registered for the old connection.
    onUpdate_.emplace();
    // Only the two steps of a living connection go. Steps that tell of its loss stay queued and
    // still run.
    RemoveUpdateFunction(&NetworkManager::ObserveServerResponse);
    RemoveUpdateFunction(&NetworkManager::NetworkSender);
}

// The connection is closed already: another one may have begun before these steps run.
void NetworkManager::OnDisconnected() {
    // The flag is read now, not when the step runs, so a change that ends in between doesn't alter
    // the reason.
    AddUpdateFunction(isChangingConnection_ ? &NetworkManager::OnDisconnectedAndChangeServer
                                            : &NetworkManager::OnDisconnectedServer);
}

void NetworkManager::OnDisconnectedWithError(const std::string& reason) {
    // After the connection is gone there is nothing left to end, and a second message would only
    // repeat the loss.
    if (!IsConnect())
        return;
    errors_.push_back("Fatal Connect Error. Go Title. msg:" + reason);
    DisposeOnDisconnect();
}

void NetworkManager::OnConnectionError(const std::string&) {
    errors_.push_back(TextOf("DIC_ERROR_SV_CONNECTION"));
    AddUpdateFunction(&NetworkManager::OnDisconnectServerFromConnectionError);
}

void NetworkManager::OnReadError(const std::string&) {
    if (isChangingConnection_) {
        // During a planned change the step just disposes of the connection, with no text for the
        // player.
        AddUpdateFunction(&NetworkManager::OnDisconnectChangeServerFromReadError);
        return;
    }
    errors_.push_back(readErrorMessage_);
    AddUpdateFunction(&NetworkManager::OnDisconnectServerFromReadError);
}

void NetworkManager::OnSendError(const std::string&) {
    if (!isChangingConnection_)
        errors_.push_back(TextOf("DIC_ERROR_SV_SEND"));
    DisposeOnDisconnect();
}

void NetworkManager::OnLoadError(const std::string& reason) {
    Log::Error("the game can't load, and gives up its connection: " + reason);
    errors_.push_back(TextOf("DIC_ERROR_SV_DOWNLOAD"));
    DisposeOnDisconnect();
}

void NetworkManager::OnDisconnectServerFromConnectionError() {
    // These steps take themselves off the list first, so each runs once per event.
    RemoveUpdateFunction(&NetworkManager::OnDisconnectServerFromConnectionError);
    OnDisconnectServer(DisconnectResultAtConnection);
}

void NetworkManager::OnDisconnectServerFromReadError() {
    RemoveUpdateFunction(&NetworkManager::OnDisconnectServerFromReadError);
    OnDisconnectServer(DisconnectResultAtRead);
}

void NetworkManager::OnDisconnectChangeServerFromReadError() {
    RemoveUpdateFunction(&NetworkManager::OnDisconnectChangeServerFromReadError);
    DisposeOnDisconnect();
}

void NetworkManager::OnDisconnectedServer() {
    RemoveUpdateFunction(&NetworkManager::OnDisconnectedServer);
    TellDisconnection(DisconnectResultAtDefault);
}

void NetworkManager::OnDisconnectedAndChangeServer() {
    RemoveUpdateFunction(&NetworkManager::OnDisconnectedAndChangeServer);
    OnDisconnectedActionServer.Raise(DisconnectResultAtChange);
}

void NetworkManager::OnDisconnectServer(const char* reason) {
    // Disposing comes first: a listener may connect again at once, and that new connection must
    // not be torn down here.
    DisposeOnDisconnect();
    TellDisconnection(reason);
}

void NetworkManager::TellDisconnection(const char* reason) {
    // The lambda keeps only the pointer, and may run long after this call when a dialog is open.
    // The reason must therefore be a constant such as the DisconnectResult ones.
    ErrorDisplay({this, [this, reason] { OnDisconnectedActionServer.Raise(reason); }});
}

void NetworkManager::ErrorDisplay(const Callback<>& onResult) {
    if (errors_.empty()) {
        onResult();
        return;
    }
    std::string text;
    // The list is emptied before anyone is told, so errors that come up meanwhile wait for the
    // next dialog. "A" and "B" become one text on two lines.
    for (const std::string& error : std::exchange(errors_, {}))
        text += (text.empty() ? "" : "\n") + error;
    LogReport::Warning(text);
    // With nobody to show the text, what follows runs right away instead of waiting for an answer.
    if (OnFailed.IsEmpty())
        onResult();
    else
        OnFailed.Raise(text, onResult);
}

// ---- Vectors

Vector3 NetworkManager::s3cVector(const vector3_struct& vector) {
    return {vector.x, vector.y, vector.z};
}
Vector3 NetworkManager::s3cVector(const vector3_direction_struct& vector) {
    return {vector.x, vector.y, vector.z};
}
// The fourth component is dropped here, and c3sVector4 sends it as 0.
Vector3 NetworkManager::s4cVector3(const vector4_struct& vector) {
    return {vector.x, vector.y, vector.z};
}
Quaternion NetworkManager::s4cQuaternion(const vector4_struct& rotation) {
    return {rotation.x, rotation.y, rotation.z, rotation.w};
}
vector3_struct NetworkManager::c3sVector(Vector3 vector) {
    return {vector.x, vector.y, vector.z};
}
vector4_struct NetworkManager::c3sVector4(Vector3 vector) {
    return {vector.x, vector.y, vector.z, 0};
}
vector4_struct NetworkManager::c4sVector(const Quaternion& rotation) {
    return {rotation.x, rotation.y, rotation.z, rotation.w};
}
// The rotation travels unsigned, in degrees: -90 becomes 270. One turn is added at most, so it
// must not be below -360.
vector3_direction_struct NetworkManager::c3sVectorDirection(Vector3 vector, int rotation) {
    return {vector.x, vector.y, vector.z, static_cast<std::uint32_t>(rotation < 0 ? rotation + 360 : rotation)};
}

}  // namespace Norwend::Zoz
