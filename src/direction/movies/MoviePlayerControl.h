#pragma once
#include <map>

#include "MoviePlayerComponent.h"

// The players of a film window, one for each file.
class MoviePlayerControl : public NorwendBehaviour {
public:
    std::string directory, extension = "mp4";
    Template<MoviePlayerComponent> fullScreenMediaPlayerTemplate{"fullScreenMediaPlayerTemplate"};
    Ref<SceneObject> MoviePlayerRoot;  // where they are made; else here

    std::string GetPath(const std::string& filename) const { return directory + "/" + filename + "." + extension; }
    MoviePlayerComponent& Play(const std::string& filename, const MoviePlayerComponent::MovieEnd& OnMovieEnd);
    Ref<MoviePlayerComponent> Find(const std::string& filePath) const;  // null when there is none
    void Destroy(const std::string& filePath);
    void Clear();

private:
    std::map<std::string, Ref<MoviePlayerComponent>> movieDictionary;
};
