#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "Site.h"

namespace LocalWorld {

// What players write on the companion site, with their pictures. It outlives the program.
class Diary {
public:
    explicit Diary(const std::filesystem::path& folder);

    bool Knows(std::uint32_t player) const { return writers_.contains(player); }
    void Register(std::uint32_t player);
    // A post of somebody whom the site knows, in a form. Gives what is wrong with it, if anything: then it isn't kept.
    std::string Take(std::uint32_t player, const std::string& name, const WebRequest& request);
    // The end of his diary's address is a secret of his, so that his browser needs no other.
    const std::string& KeyOf(std::uint32_t player) const { return writers_.at(player).key; }

    // Behind "/diary": "/KEY" is a player's own, without one are the posts that anyone can read.
    WebAnswer Show(const std::string& path) const;

    struct Post {
        std::string name, title, text, picture;  // the last: its file
        std::int64_t time = 0;                   // in seconds
        bool isPrivate = false;
    };
    struct Writer {
        std::string key;
        std::vector<Post> posts;
    };

private:
    void Save() const;
    WebAnswer ShowPicture(const std::string& name) const;

    const std::filesystem::path folder_;
    std::map<std::uint32_t, Writer> writers_;
};

}  // namespace LocalWorld
