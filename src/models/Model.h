#pragma once
#include <functional>
#include <vector>

#include "core/NetworkManager.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

using Network::mission_protocol::DispatcherClient;
using Network::mission_protocol::SenderClient;

// What the client knows of one feature: it follows the server's messages, sends the feature's requests and tells the
// windows of changes. It shows nothing itself.
//
//     class MailModel : public Model<MailModel> {
//     public:
//         MailModel() { On(&DispatcherClient::A2C_response_mail, &MailModel::OnMail); }
//         void RequestMail() {
//             Ask([](SenderClient& sender) { sender.C2A_request_mail(0); });
//         }
//         Event<> OnChange;
//
//     private:
//         void OnMail(std::uint32_t result, const std::vector<mail_struct>& mails) {
//             Answered();
//             ...
//             OnChange.Raise();
//         }
//     };
//
// Others reach it as MailModel::Get(), which makes it when it isn't there.
class IModel : public Tracked {
public:
    IModel() = default;
    IModel(const IModel&) = delete;
    virtual ~IModel();

    virtual void Refresh() {}
    virtual void Reset() {}                                // at the title, when it stays
    virtual bool IsResetOnDelete() const { return true; }  // at the title it goes, and is made anew when it is needed

    // Hears the server's messages from now on, or no more. Twice is as good as once.
    virtual void OnSetupReceiver();
    virtual void OnRemoveReceiver();

protected:
    // For constructors: which function hears a message.
    template <class B, class... Args>
    void On(Event<Args...> DispatcherClient::*message, void (B::*handler)(Args...)) {
        handlers_.push_back([this, message, handler](DispatcherClient& dispatcher, bool attach) {
            auto* model = static_cast<B*>(this);
            attach ? (dispatcher.*message).Add(model, handler) : (dispatcher.*message).Remove(model, handler);
        });
    }
    // For constructors: an answer of which nothing matters but that it is there.
    template <class... Args>
    void OnEndOfWaiting(Event<Args...> DispatcherClient::*message) {
        void (IModel::*handler)(Args...) = &IModel::EndWaitingFor<Args...>;
        On(message, handler);
    }

    // Sends when there is a connection; false without one.
    template <class F>
    static bool Send(F send) {
        if (!Zoz::NetworkManager::ExistSender())
            return false;
        send(*Zoz::NetworkManager::GetInstance()->GetSender());
        return true;
    }
    // The same, and the player waits for the answer: until the handler calls Answered, the connection is lost, or
    // nobody listens any more.
    template <class F>
    bool Ask(F send) {
        const bool sent = Send(send);
        if (sent)
            BeginWaiting();
        return sent;
    }
    // For what takes or gives something: a second tap asks for nothing more until the first one has its answer.
    template <class F>
    bool AskOnce(F send) {
        return !IsAwaitingAnswer() && Ask(send);
    }
    void Answered();
    bool IsAwaitingAnswer() const;

private:
    void BeginWaiting();
    void OnDisconnected(const std::string& reason);
    void EndWaiting();
    template <class... Args>
    void EndWaitingFor(Args...) {
        Answered();
    }

    std::vector<std::function<void(DispatcherClient&, bool attach)>> handlers_;
    Ref<Zoz::NetworkManager> attachedTo_;
    int awaited_ = 0;
    unsigned overlay_ = 0;  // which overlay was opened: a new one belongs to others
};

// All models by their class. The title scene resets them at each start.
class Database {
public:
    static void ResetModelAll();
    static void DeleteModelAll();

private:
    template <class T>
    friend class Model;
    static void Keep(std::unique_ptr<IModel> model);
    static void Delete(IModel* model);
};

template <class T>
class Model : public IModel {
public:
    static T& Get() {
        if (!instance_) {
            auto made = std::make_unique<T>();
            instance_ = made.get();
            Database::Keep(std::move(made));
        }
        return *static_cast<T*>(instance_);
    }
    static bool Exists() { return instance_ != nullptr; }
    static void DeleteModel() { Database::Delete(instance_); }

    ~Model() override {
        if (instance_ == this)
            instance_ = nullptr;
    }

private:
    static inline Model* instance_ = nullptr;
};

}  // namespace Norwend::Models
