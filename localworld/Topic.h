#pragma once
#include <chrono>
#include <istream>
#include <string>
#include <tuple>
#include <type_traits>

#include "Players.h"

namespace LocalWorld {

using Norwend::Network::mission_protocol::DispatcherServer;

// What the game servers answer on one subject. A new one is a file in topics/, and nothing else:
//
//     #include "localworld/Topic.h"
//
//     namespace LocalWorld {
//
//     // Letters, which only this world writes.
//     class Mails : public Topic {
//     public:
//         explicit Mails(Players& players) : Topic(players, "mail") {
//             On(&DispatcherServer::C2A_request_mail_open, &Mails::OnOpen);
//             LineForAll("send TEXT", "everybody gets a letter", &Mails::Send);
//         }
//
//     private:
//         void OnOpen(Player& player, std::uint64_t id) {
//             player.belongings.Give(kGold, 100);
//             player.sender.A2C_response_mail_open(0, id);  // and then he is told of the gold
//         }
//         // "mail send Hello", in a play script "world mail send Hello"
//         void Send(Player& player, const std::string& text) { ... }
//     };
//     TOPIC(Mails);
//
//     }  // namespace LocalWorld
//
// A request that no topic hears is refused by the answer of its name, so that no client waits for ever.
class Topic : public Tracked {
public:
    virtual ~Topic() = default;

protected:
    explicit Topic(Players& players, std::string name = "") : players(players), name_(std::move(name)) {}

    template <class T, class Message, class... Taken>
    void On(Message DispatcherServer::*message, void (T::*handler)(Player& player, Taken...)) {
        ears_.push_back(std::make_unique<EarOf<T, Message, Taken...>>(static_cast<T&>(*this), message, handler));
    }
    // `usage` without the topic's name; what follows its first word stands in `rest`, which a handler may leave out.
    template <class T, class... Rest>
    void Line(std::string usage, std::string help, void (T::*handler)(Rest&... rest)) {
        lines_.push_back({std::move(usage), std::move(help), [=, this](std::istream& rest) {
                              (static_cast<T*>(this)->*handler)(static_cast<Rest&>(rest)...);
                          }});
    }
    // The same for everybody in the field. The words of the line come by their types: a string takes all that is left.
    template <class T, class... Words>
    void LineForAll(std::string usage, std::string help, void (T::*handler)(Player& player, Words...)) {
        AddLine(std::move(usage), std::move(help), &Players::InField, handler);
    }
    // And also for those who are at cards or with their Norwends.
    template <class T, class... Words>
    void LineForConnected(std::string usage, std::string help, void (T::*handler)(Player& player, Words...)) {
        AddLine(std::move(usage), std::move(help), &Players::Connected, handler);
    }
    // "refuse" for scripts: what then fails asks refuses_.
    void RefuseLine(std::string help) {
        lines_.push_back({"refuse", std::move(help), [this](std::istream&) { refuses_ = true; }});
    }
    void After(double seconds, std::function<void()> action);
    virtual void OnFrame() {}
    virtual void OnEnd() {}  // the world ends; all topics are still there

    Players& players;
    bool refuses_ = false;

private:
    struct Ear : Tracked {
        virtual ~Ear() = default;
        virtual void Attach(DispatcherServer& receiver) = 0;
    };
    template <class T, class Message, class... Taken>
    class EarOf;
    struct LineRow {
        std::string usage, help;
        std::function<void(std::istream&)> run;
    };

    template <class T, class... Words>
    void AddLine(std::string usage, std::string help, std::vector<Player*> (Players::*whom)() const,
                 void (T::*handler)(Player& player, Words...)) {
        lines_.push_back({std::move(usage), std::move(help), [=, this](std::istream& rest) {
                              const std::tuple<std::decay_t<Words>...> words{Read<std::decay_t<Words>>(rest)...};
                              for (Player* player : (players.*whom)())
                                  std::apply(
                                      [&](const auto&... word) { (static_cast<T*>(this)->*handler)(*player, word...); },
                                      words);
                          }});
    }
    template <class Word>
    static Word Read(std::istream& rest) {
        Word word{};
        if constexpr (std::is_same_v<Word, std::string>)
            std::getline(rest >> std::ws, word);
        else
            rest >> word;
        return word;
    }

    const std::string name_;
    std::vector<std::unique_ptr<Ear>> ears_;
    std::vector<LineRow> lines_;
    std::multimap<SteadyClock::time_point, std::function<void()>> waiting_;

    friend class Topics;
    using Maker = std::unique_ptr<Topic> (*)(Players& players);
    static std::vector<Maker>& Makers();

public:
    template <class T>
    static bool Remember() {
        Makers().push_back([](Players& players) -> std::unique_ptr<Topic> { return std::make_unique<T>(players); });
        return true;
    }
};
#define TOPIC(Class) [[maybe_unused]] static const bool is##Class##Known = Topic::Remember<Class>()

template <class T, class Message, class... Taken>
class Topic::EarOf : public Ear {
public:
    EarOf(T& topic, Message DispatcherServer::*message, void (T::*handler)(Player&, Taken...))
        : topic_(topic), message_(message), handler_(handler) {}

private:
    void Attach(DispatcherServer& receiver) override { (receiver.*message_).Add(this, &EarOf::Hear); }
    void Hear(Taken... arguments) { (topic_.*handler_)(*topic_.players.asking, arguments...); }

    T& topic_;
    Message DispatcherServer::*const message_;
    void (T::*const handler_)(Player&, Taken...);
};

// All of them, for the world.
class Topics {
public:
    explicit Topics(Players& players);
    ~Topics();
    void Attach(DispatcherServer& receiver);
    void Frame();
    // What one line says; false when none knows it.
    bool Tell(const std::string& name, const std::string& what, std::istream& rest);
    std::string Help() const;

private:
    Players& players_;
    std::vector<std::unique_ptr<Topic>> topics_;
};

}  // namespace LocalWorld
