/*
 * Keeps one MoviePlayerComponent for each full path and makes it from the template when Play first
 * needs it. Play takes a bare file name, while Find and Destroy expect the path that GetPath
 * builds from it.
 */
#include "MoviePlayerControl.h"

#include "engine/ComponentType.h"

COMPONENT(MoviePlayerControl);

MoviePlayerComponent& MoviePlayerControl::Play(const std::string& filename,
                                               const MoviePlayerComponent::MovieEnd& OnMovieEnd) {
    const std::string path = GetPath(filename);
    auto& player = movieDictionary[path];
    if (!player)
        player = fullScreenMediaPlayerTemplate.Copy(MoviePlayerRoot ? *MoviePlayerRoot : GetObject());
    player->Play(path, OnMovieEnd);
    return *player;
}

Ref<MoviePlayerComponent> MoviePlayerControl::Find(const std::string& filePath) const {
    const auto found = movieDictionary.find(filePath);
    return found == movieDictionary.end() ? nullptr : found->second;
}

void MoviePlayerControl::Destroy(const std::string& filePath) {
    if (const auto player = Find(filePath))
        player->Delete();
    movieDictionary.erase(filePath);
}

void MoviePlayerControl::Clear() {
    // The map is emptied before the first Delete, so nothing called from there can find a player
    // about to go.
    for (const auto& [path, player] : std::exchange(movieDictionary, {}))
        if (player)
            player->Delete();
}
