#include "Screen.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL_image.h>
#include <malloc.h>

#include <cstdlib>
#include <optional>
#include <stdexcept>

#include "Device.h"
#include "Input.h"
#include "InputField.h"
#include "Scene.h"
#include "ScreenPads.h"
#include "ScreenPainter.h"

static const Screen* openScreen;

static void Check(bool ok) {
    if (!ok)
        throw std::runtime_error(std::string("no screen: ") + SDL_GetError());
}

// Players see it, too: a game that ends without a word is only started again.
static void CheckOpenGl(bool ok, const char* title) {
    if (ok)
        return;
    const std::string text = std::string(
                                 "OpenGL ES 3 is missing, which draws everything here. Install the driver of the "
                                 "graphics card, or Mesa, which does without one.\n\n") +
                             SDL_GetError();
    if (Screen::HasDisplay())
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title, text.c_str(), nullptr);
    throw std::runtime_error(text);
}

struct Screen::Window {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::unique_ptr<ScreenPainter> painter;
    std::optional<ScreenPads> pads{std::in_place};
    bool isWorldPrepared = false;

    ~Window() {
        pads.reset();
        painter.reset();
        if (context)
            SDL_GL_DeleteContext(context);
        if (window)
            SDL_DestroyWindow(window);
        TTF_Quit();
        // SDL stays, and with it the graphics driver: unloaded, what that keeps for itself would look like our leaks.
    }
};

bool Screen::HasDisplay() {
    const auto isSet = [](const char* name) {
        const char* value = std::getenv(name);
        return value && *value;
    };
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

Screen::Screen(const char* title, Vector2 size) : window_(std::make_unique<Window>()) {
    const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    Check(TTF_Init() == 0);
    if (!HasDisplay())
        SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Check(SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) == 0);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    CheckOpenGl(SDL_GL_LoadLibrary(nullptr) == 0, title);
    window_->window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                       SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    CheckOpenGl(window_->window, title);
    window_->context = SDL_GL_CreateContext(window_->window);
    CheckOpenGl(window_->context, title);
    SDL_GL_SetSwapInterval(0);
    // Without a graphics card, the corners of each frame pass through large blocks of memory. Going back to the system
    // and coming from there again costs a tenth of the frame.
    if (!Canvas::HasGraphicsCard()) {
        mallopt(M_MMAP_THRESHOLD, 1 << 28);
        mallopt(M_TRIM_THRESHOLD, 1 << 28);
        mallopt(M_TOP_PAD, 1 << 24);
    }
    SDL_DisplayMode monitor;
    if (HasDisplay() && SDL_GetDesktopDisplayMode(0, &monitor) == 0)
        Display::SetNativeSize({static_cast<float>(monitor.w), static_cast<float>(monitor.h)});
    window_->painter = std::make_unique<ScreenPainter>();
    Display::SetSize(size);
    openScreen = this;
}

Screen::~Screen() {
    openScreen = nullptr;
}

void Screen::Draw(Scene& scene) {
    if (!HasDisplay() || !window_->painter->Draw(scene))
        return;
    SDL_GL_SwapWindow(window_->window);
    if (!std::exchange(window_->isWorldPrepared, true))
        window_->painter->PrepareWorld(scene);  // while the player looks at the first frame
}

Texture Screen::TakePicture() const {
    const int width = static_cast<int>(Display::Size().x), height = static_cast<int>(Display::Size().y);
    const CanvasTarget target(width, height);  // a window's own picture is gone once it is shown
    window_->painter->Draw(*currentScene, &target);
    std::vector<std::uint32_t> upwards(static_cast<std::size_t>(width * height)), pixels;
    target.Begin();
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upwards.data());
    pixels.reserve(upwards.size());
    for (auto row = upwards.end(); row != upwards.begin();) {
        row -= width;
        std::transform(row, row + width, std::back_inserter(pixels), [](std::uint32_t bytes) {  // 0xAABBGGRR
            return 0xFF000000 | (bytes & 0xFF) << 16 | (bytes & 0xFF00) | (bytes >> 16 & 0xFF);
        });
    }
    return {width, height, std::move(pixels)};
}

// Under its own name only when it is whole.
static void Write(const Texture& picture, const std::filesystem::path& file) {
    std::vector<std::uint32_t> pixels = picture.Pixels();
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), picture.Width(), picture.Height(), 32, picture.Width() * 4,
                                           SDL_PIXELFORMAT_ARGB8888),
        &SDL_FreeSurface);
    Check(surface != nullptr);
    if (file.has_parent_path())
        std::filesystem::create_directories(file.parent_path());
    const std::filesystem::path unfinished = file.string() + ".part";
    if (IMG_SavePNG(surface.get(), unfinished.c_str()) != 0)
        throw std::runtime_error(file.string() + " can't be written: " + SDL_GetError());
    std::filesystem::rename(unfinished, file);
}

void Screen::SetFullScreen(bool full) {
    if (openScreen && HasDisplay())
        SDL_SetWindowFullscreen(openScreen->window_->window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void Screen::SavePicture(const std::filesystem::path& file) const {
    Write(TakePicture(), file);
}

void Screen::SaveShown(const std::filesystem::path& file) {
    if (openScreen)
        return openScreen->SavePicture(file);
    const auto width = static_cast<std::size_t>(Display::Size().x),
               height = static_cast<std::size_t>(Display::Size().y);
    Write({static_cast<int>(width), static_cast<int>(height), std::vector<std::uint32_t>(width * height)}, file);
}

// ---- What the player does

// SDL numbers the keys that print something as this game does; the others need a table.
static KeyCode KeyOf(SDL_Keycode key) {
    static const std::map<SDL_Keycode, KeyCode> others{{SDLK_UP, KeyCode::UpArrow},
                                                       {SDLK_DOWN, KeyCode::DownArrow},
                                                       {SDLK_LEFT, KeyCode::LeftArrow},
                                                       {SDLK_RIGHT, KeyCode::RightArrow},
                                                       {SDLK_INSERT, KeyCode::Insert},
                                                       {SDLK_HOME, KeyCode::Home},
                                                       {SDLK_END, KeyCode::End},
                                                       {SDLK_PAGEUP, KeyCode::PageUp},
                                                       {SDLK_PAGEDOWN, KeyCode::PageDown},
                                                       {SDLK_LSHIFT, KeyCode::LeftShift},
                                                       {SDLK_RSHIFT, KeyCode::RightShift},
                                                       {SDLK_LCTRL, KeyCode::LeftControl},
                                                       {SDLK_RCTRL, KeyCode::RightControl},
                                                       {SDLK_LALT, KeyCode::LeftAlt},
                                                       {SDLK_RALT, KeyCode::RightAlt},
                                                       {SDLK_CAPSLOCK, KeyCode::CapsLock},
                                                       {SDLK_NUMLOCKCLEAR, KeyCode::Numlock},
                                                       {SDLK_KP_ENTER, KeyCode::KeypadEnter},
                                                       {SDLK_KP_PLUS, KeyCode::KeypadPlus},
                                                       {SDLK_KP_MINUS, KeyCode::KeypadMinus},
                                                       {SDLK_KP_MULTIPLY, KeyCode::KeypadMultiply},
                                                       {SDLK_KP_DIVIDE, KeyCode::KeypadDivide},
                                                       {SDLK_KP_PERIOD, KeyCode::KeypadPeriod},
                                                       {SDLK_KP_0, KeyCode::Keypad0}};
    if (key > 0 && key < 128)
        return static_cast<KeyCode>(key);
    if (key >= SDLK_F1 && key <= SDLK_F12)
        return static_cast<KeyCode>(static_cast<int>(KeyCode::F1) + (key - SDLK_F1));
    if (key >= SDLK_KP_1 && key <= SDLK_KP_9)
        return static_cast<KeyCode>(static_cast<int>(KeyCode::Keypad1) + (key - SDLK_KP_1));
    const auto found = others.find(key);
    return found == others.end() ? KeyCode::NoKey : found->second;
}

static void PressKey(SDL_Keysym pressed, bool down) {
    const SDL_Keycode key = pressed.sym;
    if (down && key == SDLK_BACKSPACE)
        Input::Types(Input::kDeleteBack);
    else if (down && (key == SDLK_RETURN || key == SDLK_KP_ENTER))
        Input::Types(Input::kReturn);
    else if (down && key == SDLK_a && pressed.mod & KMOD_CTRL)
        Input::Types(Input::kSelectAll);
    if (const KeyCode code = KeyOf(key); code != KeyCode::NoKey)
        down ? Input::KeyGoesDown(code) : Input::KeyGoesUp(code);
}

// While it is locked it is no finger, and its way has no end.
static constexpr int kMouseFinger = 0;
static Vector2 mouse;

static void MoveMouse(const SDL_MouseMotionEvent& event, Vector2 position) {
    mouse = Cursor::IsLocked() ? mouse + Vector2{static_cast<float>(event.xrel), static_cast<float>(-event.yrel)}
                               : position;
    Input::MouseMoves(mouse);
    if (event.state & SDL_BUTTON_LMASK && event.which != SDL_TOUCH_MOUSEID && !Cursor::IsLocked())
        Input::TouchMoves(kMouseFinger, mouse);
}

static void PressMouse(const SDL_MouseButtonEvent& event, Vector2 position) {
    const bool down = event.type == SDL_MOUSEBUTTONDOWN;
    // SDL counts left, middle, right; the game left, right, middle.
    const int number = event.button == SDL_BUTTON_MIDDLE ? 2 : event.button == SDL_BUTTON_RIGHT ? 1 : event.button - 1;
    const auto button = static_cast<KeyCode>(static_cast<int>(KeyCode::Mouse0) + number);
    if (!Cursor::IsLocked())
        Input::MouseMoves(mouse = position);
    down ? Input::KeyGoesDown(button) : Input::KeyGoesUp(button);
    if (number == 0 && !(down && Cursor::IsLocked()))
        down ? Input::TouchBegins(kMouseFinger, position) : Input::TouchEnds(kMouseFinger);
}

static void OnWindow(int event, Vector2 size) {
    if (event == SDL_WINDOWEVENT_SIZE_CHANGED)
        Display::SetSize(size);
    else if (event == SDL_WINDOWEVENT_MINIMIZED || event == SDL_WINDOWEVENT_RESTORED)
        currentScene->PauseApp(event == SDL_WINDOWEVENT_MINIMIZED);
    else if (event == SDL_WINDOWEVENT_FOCUS_LOST)
        Input::ReleaseAll();
    if (event == SDL_WINDOWEVENT_FOCUS_LOST || event == SDL_WINDOWEVENT_FOCUS_GAINED)
        Screen::onFocus.Raise(event == SDL_WINDOWEVENT_FOCUS_GAINED);
}
void Screen::PollEvents() {
    const auto fromTop = [](float x, float y) { return Vector2{x, Display::Size().y - y}; };
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (!HasDisplay() && event.type != SDL_QUIT)  // which also comes of Ctrl-C
            continue;
        switch (event.type) {
            case SDL_QUIT:
                currentScene->QuitApp();
                break;
            case SDL_WINDOWEVENT:
                window_->painter->DrawAgain();
                OnWindow(event.window.event,
                         {static_cast<float>(event.window.data1), static_cast<float>(event.window.data2)});
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (!event.key.repeat || InputField::selection)
                    PressKey(event.key.keysym, event.type == SDL_KEYDOWN);
                break;
            case SDL_TEXTINPUT:
                Input::Types(event.text.text);
                break;
            case SDL_MOUSEMOTION:
                MoveMouse(event.motion,
                          fromTop(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.which != SDL_TOUCH_MOUSEID)
                    PressMouse(event.button,
                               fromTop(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
                break;
            case SDL_MOUSEWHEEL:
                Input::WheelTurns(event.wheel.preciseY);
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP: {
                const int finger = 1 + static_cast<int>(event.tfinger.fingerId);
                const Vector2 position =
                    fromTop(event.tfinger.x * Display::Size().x, event.tfinger.y * Display::Size().y);
                if (event.type == SDL_FINGERDOWN)
                    Input::TouchBegins(finger, position);
                else if (event.type == SDL_FINGERMOTION)
                    Input::TouchMoves(finger, position);
                else
                    Input::TouchEnds(finger);
                break;
            }
            default:
                window_->pads->Handle(event);
                break;
        }
    }
    if (!HasDisplay())
        return;
    SDL_ShowCursor(Cursor::IsVisible());
    SDL_SetRelativeMouseMode(Cursor::IsLocked() ? SDL_TRUE : SDL_FALSE);
    Device::Wanted().neverSleeps ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    if (const std::string copied = Device::TakeCopiedText(); !copied.empty())
        SDL_SetClipboardText(copied.c_str());
}
