// The other side of every connection, for playing and testing on one machine. It says on its first line which file
// clients need, or behind a "!" why there is none. Then it takes lines that tell it how to behave; "help" lists them.
// It ends with its input, or on a signal.
#include <poll.h>
#include <unistd.h>

#include <iostream>
#include <nlohmann/json.hpp>

#include "OtherRows.h"
#include "World.h"
#include "engine/AppFolders.h"

namespace {

// Reads what is there and hands over each whole line. False at the end of the input.
bool ReadLines(std::string& text, LocalWorld::World& world) {
    char bytes[1024];
    const ssize_t count = read(STDIN_FILENO, bytes, sizeof bytes);
    if (count <= 0)
        return false;
    text.append(bytes, static_cast<std::size_t>(count));
    for (std::size_t end; (end = text.find('\n')) != text.npos; text.erase(0, end + 1))
        if (end > 0)
            try {
                world.Tell(text.substr(0, end));
            } catch (const std::invalid_argument& help) {
                std::cerr << help.what();
            }
    return true;
}

void Run(LocalWorld::World& world, bool staysWithoutInput) {
    std::string text;
    pollfd input{STDIN_FILENO, POLLIN, 0};
    for (;;) {
        if (poll(&input, 1, 10) > 0 && !ReadLines(text, world)) {
            if (!staysWithoutInput)
                return;
            input.fd = -1;
        }
        world.Frame();
    }
}

// For the screens on which the account service is tried by hand.
void WriteSampleConfig(const LocalWorld::World& world) {
    const nlohmann::ordered_json config{{"ZodoAccessToken", world.AccessToken()},
                                        {"ZodoBaseUrl", world.AccountService()},
                                        {"ZodoExportUrls", {world.AccountPages() + "/auth/entry/"}},
                                        {"Base64PublicKey", world.store.PublicKey()},
                                        {"EnableDeviceTracking", true}};
    Files::Write(AppFolders::Data() / "QuorveZodo" / "Config" / "ZodoDev.json", config.dump(4), true);
}

}  // namespace

int main(int count, char** arguments) {
    LocalWorld::World::Options options{.developers = ""};
    bool staysWithoutInput = false;
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        if (argument == "--stay") {
            staysWithoutInput = true;
        } else if (argument == "--anew") {
            options.beginsAnew = true;
        } else if (argument == "--developers") {
            options.developers = "*";
        } else if (argument == "--other-rows") {
            LocalWorld::hasOtherRows = true;
        } else if (argument == "--folder" && i + 1 < count) {
            options.folder = arguments[++i];
        } else {
            std::cerr << "localworld [--folder FOLDER] [--anew] [--developers] [--other-rows] [--stay]\n"
                         "  --folder      where accounts, purchases and keys are kept\n"
                         "  --anew        forgets what players own and have reached\n"
                         "  --developers  everybody owns some of everything, and sees what isn't for players yet\n"
                         "  --other-rows  its tables have what is rare, missing or long, too\n"
                         "  --stay        goes on when its input has ended\n";
            return 2;
        }
    }
    try {
        if (options.folder.empty())
            options.folder = AppFolders::Data() / "localworld";
        LocalWorld::World world(options);
        world.ShowPages();
        world.loginServer.asksForAvatar = world.game.players.teachesNewcomers = true;
        world.game.players.newcomersArePoor = options.developers.empty();
        const auto file = options.folder / "client.json";
        world.ForClients().Write(file);
        WriteSampleConfig(world);
        std::cout << file.string() << std::endl;
        Run(world, staysWithoutInput);
    } catch (const std::exception& error) {
        std::cerr << "localworld: " << error.what() << '\n';
        std::cout << "!" << error.what() << std::endl;
        return 1;
    }
}
