#pragma once
#include "ServerListener.h"

namespace Norwend::Models {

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
class IModel : public ServerListener {
public:
    virtual void Refresh() {}
    virtual void Reset() {}                                // at the title, when it stays
    virtual bool IsResetOnDelete() const { return true; }  // at the title it goes, and is made anew when it is needed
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
            // Not by make_unique, which would compile how each member goes wherever a model is asked for.
            T* made = new T;
            instance_ = made;
            Database::Keep(std::unique_ptr<IModel>(made));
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
