#pragma once
#include "Event.h"
#include "Http.h"
#include "PageText.h"
#include "Widget.h"

class Label;
class Panel;

// Shows the address and the words of a web page. There is no browser in the game: whoever wants to see more opens the
// page in the player's own. Only http and https.
class WebView : public Component {
public:
    Bound<Label> addressLabel{"addressLabel"};
    Bound<Panel> page{"page"};  // what scrolls
    Bound<Label> pageLabel{"pageLabel"};

    Event<const WebAddress&> onMessage;  // a link of the page that leads to the game, not to a page

    void Load(const std::string& url);
    void GoBack() { Go(-1); }
    void GoForward() { Go(1); }
    std::string Address() const { return history_.empty() ? "" : history_[place_]; }
    void SetInsets(int top, int left, int bottom, int right);  // its distance from the edges, in pixels of the screen

    void OpenInBrowser();  // the player's own

private:
    void OnFrame() override;
    void OnShown() override;
    void OnHidden() override;
    void OnTap(SceneObject* touched);
    void Go(int step);
    void Fetch();
    Handler openInBrowser_{"OpenInBrowser", this, &WebView::OpenInBrowser, Absent};

    std::vector<std::string> history_;
    std::size_t place_ = 0;
    HttpRequest request_;
};
