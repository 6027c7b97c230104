/*
 * Builds one topic from each registered maker and then drives them all in one sorted order.
 * Requests reach them through the ears that Attach adds to a receiver, timed actions and OnFrame
 * through Frame, and written lines through Tell. After an action or a line the players'
 * TellChanges is called here, so that it isn't left to the handlers.
 */
#include "Topic.h"

#include <algorithm>
#include <sstream>
#include <string_view>
#include <typeinfo>

#include "engine/Log.h"

namespace LocalWorld {

// A static inside the function exists as soon as the first TOPIC asks for it, whichever source
// file is initialised first.
std::vector<Topic::Maker>& Topic::Makers() {
    static std::vector<Maker> makers;
    return makers;
}

void Topic::After(double seconds, std::function<void()> action) {
    const auto wait = std::chrono::duration_cast<SteadyClock::duration>(std::chrono::duration<double>(seconds));
    waiting_.emplace(SteadyClock::now() + wait, std::move(action));
}

// In the order of their names and then of their classes, whatever order the linker has.
Topics::Topics(Players& players) : players_(players) {
    for (const auto make : Topic::Makers())
        topics_.push_back(make(players));
    std::ranges::sort(topics_, {}, [](const auto& one) {
        const Topic& topic = *one;
        return std::pair<std::string_view, std::string_view>(topic.name_, typeid(topic).name());
    });
}

// Each topic has a try of its own, so that one which fails doesn't keep the others from their
// OnEnd.
Topics::~Topics() {
    for (const auto& topic : topics_)
        try {
            topic->OnEnd();
        } catch (const std::exception&) {
            Log::Caught("the end of a topic");  // players are stored after it
        }
}

void Topics::Attach(DispatcherServer& receiver) {
    for (const auto& topic : topics_)
        for (const auto& ear : topic->ears_)
            ear->Attach(receiver);
}

void Topics::Frame() {
    for (const auto& topic : topics_) {
        auto& waiting = topic->waiting_;
        while (!waiting.empty() && waiting.begin()->first <= SteadyClock::now()) {
            // Taken out of the map before it runs, since the action may itself call After, which
            // changes the map.
            const auto action = std::move(waiting.begin()->second);
            waiting.erase(waiting.begin());
            action();
            players_.TellChanges();
        }
        topic->OnFrame();
    }
}

// "CODE" stands for any number.
static bool Begins(const std::string& usage, const std::string& what) {
    const std::string word = usage.substr(0, usage.find(' '));
    return word == "CODE" ? !what.empty() && std::isdigit(static_cast<unsigned char>(what[0])) : word == what;
}

bool Topics::Tell(const std::string& name, const std::string& what, std::istream& rest) {
    for (const auto& topic : topics_)
        for (const auto& line : topic->lines_)
            if (topic->name_ == name && Begins(line.usage, what)) {
                // The number of a line that is just CODE comes in `what` and not in `rest`, so the
                // handler reads it from there: for "120" it gets 120.
                std::istringstream code(what);
                line.run(line.usage == "CODE" ? code : rest);
                players_.TellChanges();
                return true;
            }
    return false;
}

std::string Topics::Help() const {
    constexpr std::size_t kColumn = 47;
    std::string help;
    for (const auto& topic : topics_)
        for (const auto& line : topic->lines_) {
            std::string usage = topic->name_ + " " + line.usage + " ";
            // The maximum keeps a long usage from being cut: "mail send TEXT " has 15 characters
            // and gets 32 spaces, one of 50 stays as it is.
            usage.resize(std::max(usage.size(), kColumn), ' ');
            help += usage + line.help + "\n";
        }
    return help;
}

}  // namespace LocalWorld
