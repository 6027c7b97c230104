/*
 * Holds the names in two schema tables, and the refusals that are listened for, against the words
 * of the sources under src. The sources are read as one text and split into words, with no regard
 * to syntax, so a name in a comment counts as a use.
 */
#include <gtest/gtest.h>

#include <cstring>
#include <sstream>
#include <unordered_map>
#include <unordered_set>

#include "engine/AppFolders.h"

// What was built, and nothing leads to it: the program's sources and tables name both ends.
class UnreachedTest : public testing::Test {
protected:
    static std::filesystem::path Home() { return AppFolders::Content().parent_path(); }
    static std::string Program() {
        std::string all;
        for (const auto& file : std::filesystem::recursive_directory_iterator(Home() / "src"))
            if (file.is_regular_file())
                all += Files::Read(file.path());
        return all;
    }
    static std::unordered_map<std::string, int> WordsOf(const std::string& text) {
        constexpr const char* kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_";
        std::unordered_map<std::string, int> words;
        // strcspn skips to the next word, and at the end of the text to its closing zero, which
        // ends the loop. "a->b_1" gives the words a and b_1.
        for (const char* at = text.c_str(); *(at += std::strcspn(at, kLetters));) {
            const std::size_t length = std::strspn(at, kLetters);
            ++words[std::string(at, length)];
            at += length;
        }
        return words;
    }
    // Has to stand before words, which is counted from it: members are made in the order of their
    // declaration.
    const std::string program = Program();
    const std::unordered_map<std::string, int> words = WordsOf(program);  // and how often each is there
};

TEST_F(UnreachedTest, EachSettingIsReadOrSaysThatItIsnt) {
    std::istringstream table(Files::Read(Home() / "schema/game-settings.txt"));
    for (std::string line; std::getline(table, line);) {
        std::string how, type, name;
        std::istringstream(line) >> how >> type >> name;
        if (how != "live" && how != "cached" && how != "code")
            continue;
        // Cuts off a parameter list, if there is one: "Name(int)" becomes "Name".
        name = name.substr(0, name.find('('));
        // Exactly one may be true: the sources contain the name, or the row says that nothing
        // reads it.
        EXPECT_NE(words.contains(name), line.find("nothing reads it") != line.npos)
            << "call GameSettingsHelper::" << name
            << " where its value counts, and in schema/game-settings.txt let \"nothing reads it\" be true";
    }
}

TEST_F(UnreachedTest, SomebodyHearsWhetherARequestIsRefused) {
    static const std::unordered_set<std::string> kChangeNothing{
        // for the player
        "play_begin_bookshelf", "play_end_bookshelf", "update_mapfog"};
    std::istringstream table(Files::Read(Home() / "schema/protocol-messages.txt"));
    for (std::string line; std::getline(table, line);) {
        std::string word, answer;
        std::istringstream(line) >> word >> answer;
        // The last getline moves on to the row below the message, but only when the checks before
        // it have passed.
        if (word != "message" || !answer.starts_with("A2C_response_") || !std::getline(table, line) ||
            !line.starts_with("  uint32 result"))
            continue;
        // The size of the literal includes its closing zero, hence the 1: "A2C_response_mail_send"
        // leaves "mail_send".
        const std::string request = answer.substr(std::size("A2C_response_") - 1);
        EXPECT_TRUE(!words.contains("C2A_request_" + request) || words.contains(answer) ||
                    kChangeNothing.contains(request))
            << "C2A_request_" << request << " is sent, and whoever is refused doesn't learn it: ask by AskFor "
            << "(models/Answer.h), or say OnRefusal where the sender hears the server (models/ServerListener.h)";
    }
}

TEST_F(UnreachedTest, NoRefusalIsToldTwice) {
    // Each search goes on behind the "::" of the last find, so the loop moves forward.
    for (std::size_t at = 0; (at = program.find(" OnRefusal(&", at)) != program.npos;) {
        at = program.find("::", at) + 2;
        const std::string answer = program.substr(at, program.find(')', at) - at);
        // A count of 1 means that the OnRefusal itself is the only mention.
        EXPECT_EQ(words.at(answer), 1) << "somebody waits for " << answer << " and tells a refusal, as OnRefusal does";
    }
}
