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
    static std::unordered_map<std::string, int> WordsOfTheProgram() {
        constexpr const char* kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_";
        std::unordered_map<std::string, int> words;
        for (const auto& file : std::filesystem::recursive_directory_iterator(Home() / "src")) {
            const std::string text = file.is_regular_file() ? Files::Read(file.path()) : "";
            for (const char* at = text.c_str(); *(at += std::strcspn(at, kLetters));) {
                const std::size_t length = std::strspn(at, kLetters);
                ++words[std::string(at, length)];
                at += length;
            }
        }
        return words;
    }
    const std::unordered_map<std::string, int> words = WordsOfTheProgram();  // and how often each is there
};

TEST_F(UnreachedTest, EachSettingIsReadOrSaysThatItIsnt) {
    std::istringstream table(Files::Read(Home() / "schema/game-settings.txt"));
    for (std::string line; std::getline(table, line);) {
        std::string how, type, name;
        std::istringstream(line) >> how >> type >> name;
        if (how != "live" && how != "cached" && how != "code")
            continue;
        name = name.substr(0, name.find('('));
        EXPECT_NE(words.contains(name), line.find("nothing reads it") != line.npos)
            << "call GameSettingsHelper::" << name
            << " where its value counts, and in schema/game-settings.txt let \"nothing reads it\" be true";
    }
}

TEST_F(UnreachedTest, SomebodyHearsWhetherARequestIsRefused) {
    static const std::unordered_set<std::string> kChangeNothing{
        // for the player
        "play_begin_bookshelf", "play_end_bookshelf", "update_mapfog", "buy_shopitem"};
    std::istringstream table(Files::Read(Home() / "schema/protocol-messages.txt"));
    for (std::string line; std::getline(table, line);) {
        std::string word, answer;
        std::istringstream(line) >> word >> answer;
        if (word != "message" || !answer.starts_with("A2C_response_") || !std::getline(table, line) ||
            !line.starts_with("  uint32 result"))
            continue;
        const std::string request = answer.substr(std::size("A2C_response_") - 1);
        EXPECT_TRUE(!words.contains("C2A_request_" + request) || words.contains(answer) ||
                    kChangeNothing.contains(request))
            << "C2A_request_" << request << " is sent, and whoever is refused doesn't learn it: ask by AskFor "
            << "(models/Answer.h), or name the answer in models/RefusalModel.cpp";
    }
}

TEST_F(UnreachedTest, NoRefusalIsToldTwice) {
    const std::string told = Files::Read(Home() / "src/models/RefusalModel.cpp");
    for (const auto& [word, times] : words)
        EXPECT_TRUE(times == 1 || !word.starts_with("A2C_response") || told.find("::" + word + ")") == told.npos)
            << "somebody waits for " << word << ", which tells a refusal: take it out of models/RefusalModel.cpp";
}
