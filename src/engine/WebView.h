#pragma once
#include <future>
#include <optional>

#include "Event.h"
#include "Http.h"
#include "PictureFile.h"
#include "WebAddress.h"
#include "WebPage.h"

class Label;
class Movie;
class Panel;

// Shows web pages: styles, pictures, tables, links and films, but no scripts. Whoever wants more opens the page in the
// player's own browser. Only http and https; all work on a page is done beside the game, and has limits.
class WebView : public Component {
public:
    Bound<Label> titleLabel{"titleLabel"};
    Bound<Panel> page{"page"};  // what scrolls
    Bound<WebPage> content{"content"};
    Bound<Label> messageLabel{"messageLabel"};            // in place of a page
    Bound<Widget> bar{"bar", Absent};                     // at its right edge: how far it is scrolled
    Bound<SceneObject> backButton{"backButton", Absent};  // seen where there is a page to go back to
    Bound<SceneObject> forwardButton{"forwardButton", Absent};
    Bound<Movie> film{"film", Absent};  // the one that the player has tapped
    Bound<Label> filmLabel{"filmLabel", Absent};

    Event<const WebAddress&> onMessage;  // a link of the page that leads to the game, not to a page

    void Load(const std::string& url);
    void GoBack() { Go(-1); }
    void GoForward() { Go(1); }
    std::string Address() const { return history_.empty() ? "" : history_[place_].address; }
    bool IsLoading() const { return work_.IsRunning(); }
    void SetInsets(int top, int left, int bottom, int right);  // its distance from the edges, in pixels of the screen

    void OpenInBrowser();  // the player's own

private:
    struct Visit {
        std::string address;
        std::optional<float> read{};  // how far, 0 to 1, when the player left it
    };
    struct File {  // that a page wants: a style or a picture
        HttpRequest request;
        bool isStyle = false;
        std::string bytes{};  // that the page has itself
        std::future<PictureFile> picture{};
    };

    void OnFrame() override;
    void OnShown() override;
    void OnHidden() override;
    void OnTap(SceneObject* touched);
    void Go(int step);
    void NotePlace();
    void StopLoading();
    Routine Open();    // the page of Address()
    Routine LayOut();  // what was loaded of it
    bool Want(const WebPage::Content& content);
    bool HasAllFiles();
    bool Take(const std::string& address, File& file);
    void Show(std::shared_ptr<const WebPage::Content> content);
    void LeadToPlace();                       // where he was before, or that of the address
    void Tell(const std::string& message);    // in place of a page
    void Refuse(const std::string& message);  // the same for good
    void PlayFilm(const PagePart& part);
    Handler openInBrowser_{"OpenInBrowser", this, &WebView::OpenInBrowser, Absent};
    Handler goBack_{"GoBack", this, &WebView::GoBack, Absent};

    std::vector<Visit> history_;
    std::size_t place_ = 0;
    RoutineHandle work_;
    HttpRequest request_;
    std::string html_;
    std::map<std::string, File> loading_;
    std::map<std::string, std::string> files_;  // as the layout wants them
    double pixels_ = 0;                         // of all pictures
    Vector2 size_;                              // of the view, in virtual pixels
    Vector2 led_;                               // where the page was scrolled to for the player
};
