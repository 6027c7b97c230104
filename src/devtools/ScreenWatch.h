#pragma once
#include <functional>
#include <map>
#include <set>

#include "engine/Component.h"
#include "engine/Texture.h"

class Label;
struct SeenWidget;

// Looks at the whole screen while a script plays, and logs each text that a player couldn't read: small or cut ones,
// those that something else covers, and letters that hardly differ from what lies behind them. Only what stands still
// for half a second counts: news that roll through a line are read one word after the other.
class ScreenWatch : public Component {
public:
    void Begin(std::function<Texture()> look, std::function<void(const std::string& name)> takePicture);

private:
    struct Text {
        Label* label;
        std::size_t order;  // among all that is seen, from the back to the front
        std::string name;
        bool isWhole;  // nothing of it has been scrolled away
        Rect place;    // in pixels of the screen, from its bottom left corner
        float size;    // of its letters
    };

    void OnFrame() override;
    std::vector<Text> FindTexts(const std::vector<SeenWidget>& seen) const;
    void KeepStill(std::vector<Text>& texts);
    void CheckPlaces(const std::vector<Text>& texts, const std::vector<SeenWidget>& seen);
    void CheckLetters(const std::vector<Text>& texts);
    void Tell(const Text& text, const std::string& trouble);

    std::function<Texture()> look_;
    std::function<void(const std::string&)> takePicture_;
    double next_ = 0;
    std::set<std::string> met_, told_;  // problems of the last look, and those that are in the log
    std::set<std::string> now_;
    std::map<const Label*, Vector2> places_;  // at the last look
    bool isNews_ = false;
    int pictures_ = 0;
};
