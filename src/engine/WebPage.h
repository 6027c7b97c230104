#pragma once
#include "PageLayout.h"
#include "Widget.h"

class Texture;

// Draws a web page that has been laid out: only what of it is on the screen takes time.
class WebPage : public Widget {
public:
    struct Content {
        std::vector<PagePart> parts;
        std::string texts;

        static std::shared_ptr<const Content> Read(std::string_view answer);  // also beside the game
        std::string_view TextOf(PageText part) const;
        const PagePart* Find(PagePart::Kind kind,
                             std::string_view text = {}) const;  // the first one; any text if empty
        Vector2 Size() const;
    };
    std::map<std::string, Shared<Texture>, std::less<>> pictures;  // by address

    void Show(std::shared_ptr<const Content> content, float width);
    const Content* Shown() const { return content_.get(); }
    Rect PlaceOf(const PageBox& box) const;                 // as seen from its object
    const PagePart* TappedAt(Vector2 worldPosition) const;  // a link or a film; null where none is
    void Paint(Painter& painter) const override;

private:
    void OnDefaultBuild() override { pivot = Pivot::TopLeft; }
    const std::vector<const PagePart*>& PartsNear(int top, int bottom) const;
    void PaintRounded(Painter& painter, const Rect& place, float radius, float thickness, const Color& color) const;
    void PaintText(Painter& painter, const PagePart& part, const Rect& place) const;
    void PaintPicture(Painter& painter, const PagePart& part, const Rect& view, int& left) const;
    void PaintFilm(Painter& painter, const Rect& place) const;

    std::shared_ptr<const Content> content_;
    float zoom_ = kPageZoom;
    Color ground_ = Color::Clear();
    mutable std::vector<const PagePart*> near_;
    mutable int nearTop_ = 0, nearBottom_ = 0;
    mutable std::map<std::pair<int, int>, Shared<Texture>> corners_;
};
