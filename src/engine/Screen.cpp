#include "Screen.h"

#include <SDL2/SDL_image.h>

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

struct Screen::Window {
    SDL_Window* window = nullptr;
    SDL_Surface* picture = nullptr;  // drawn to where there is no display
    SDL_Renderer* renderer = nullptr;
    std::unique_ptr<ScreenPainter> painter;
    std::optional<ScreenPads> pads{std::in_place};

    ~Window() {
        pads.reset();
        painter.reset();
        SDL_DestroyRenderer(renderer);
        SDL_FreeSurface(picture);
        if (window)
            SDL_DestroyWindow(window);
        TTF_Quit();
        SDL_Quit();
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
    if (HasDisplay()) {
        Check(SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) == 0);
        window_->window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                           SDL_WINDOW_RESIZABLE);
        Check(window_->window);
        SDL_DisplayMode monitor;
        if (SDL_GetDesktopDisplayMode(0, &monitor) == 0)
            Display::SetNativeSize({static_cast<float>(monitor.w), static_cast<float>(monitor.h)});
        window_->renderer = SDL_CreateRenderer(window_->window, -1, SDL_RENDERER_SOFTWARE);
    } else {
        window_->picture = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
        Check(window_->picture);
        window_->renderer = SDL_CreateSoftwareRenderer(window_->picture);
    }
    Check(window_->renderer);
    SDL_SetRenderDrawBlendMode(window_->renderer, SDL_BLENDMODE_BLEND);
    window_->painter = std::make_unique<ScreenPainter>(window_->renderer);
    Display::SetSize(size);
    openScreen = this;
}

Screen::~Screen() {
    openScreen = nullptr;
}

void Screen::Draw(Scene& scene) {
    if (window_->painter->Draw(scene))
        SDL_RenderPresent(window_->renderer);
}

using Picture = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

static Picture BlankPicture(int width, int height) {
    Picture picture(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888), &SDL_FreeSurface);
    Check(picture != nullptr);
    return picture;
}

// Under its own name only when it is whole.
static void Write(const Picture& picture, const std::filesystem::path& file) {
    if (file.has_parent_path())
        std::filesystem::create_directories(file.parent_path());
    const std::filesystem::path unfinished = file.string() + ".part";
    if (IMG_SavePNG(picture.get(), unfinished.c_str()) != 0)
        throw std::runtime_error(file.string() + " can't be written: " + SDL_GetError());
    std::filesystem::rename(unfinished, file);
}

void Screen::SavePicture(const std::filesystem::path& file) const {
    int width = 0, height = 0;
    Check(SDL_GetRendererOutputSize(window_->renderer, &width, &height) == 0);
    const Picture picture = BlankPicture(width, height);
    Check(SDL_RenderReadPixels(window_->renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, picture->pixels, picture->pitch) ==
          0);
    Write(picture, file);
}

void Screen::SaveShown(const std::filesystem::path& file) {
    if (openScreen)
        openScreen->SavePicture(file);
    else
        Write(BlankPicture(static_cast<int>(Display::Size().x), static_cast<int>(Display::Size().y)), file);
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

static void PressKey(SDL_Keycode key, bool down) {
    if (down && InputField::selection) {
        if (key == SDLK_BACKSPACE)
            InputField::selection->DeleteBack();
        else if (key == SDLK_RETURN || key == SDLK_KP_ENTER)
            InputField::selection->Submit();
    }
    if (const KeyCode code = KeyOf(key); code != KeyCode::NoKey)
        down ? Input::KeyGoesDown(code) : Input::KeyGoesUp(code);
}

static constexpr int kMouseFinger = 0;

static void PressMouse(const SDL_MouseButtonEvent& event, Vector2 position) {
    const bool down = event.type == SDL_MOUSEBUTTONDOWN;
    // SDL counts left, middle, right; the game left, right, middle.
    const int number = event.button == SDL_BUTTON_MIDDLE ? 2 : event.button == SDL_BUTTON_RIGHT ? 1 : event.button - 1;
    const auto button = static_cast<KeyCode>(static_cast<int>(KeyCode::Mouse0) + number);
    Input::MouseMoves(position);
    down ? Input::KeyGoesDown(button) : Input::KeyGoesUp(button);
    if (number == 0)
        down ? Input::TouchBegins(kMouseFinger, position) : Input::TouchEnds(kMouseFinger);
}

void Screen::PollEvents() {
    if (!window_->window)
        return;
    const auto fromTop = [](float x, float y) { return Vector2{x, Display::Size().y - y}; };
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
            case SDL_QUIT:
                currentScene->QuitApp();
                break;
            case SDL_WINDOWEVENT:
                window_->painter->DrawAgain();
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
                    Display::SetSize({static_cast<float>(event.window.data1), static_cast<float>(event.window.data2)});
                else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
                    Input::ReleaseAll();
                else if (event.window.event == SDL_WINDOWEVENT_MINIMIZED ||
                         event.window.event == SDL_WINDOWEVENT_RESTORED)
                    currentScene->PauseApp(event.window.event == SDL_WINDOWEVENT_MINIMIZED);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (!event.key.repeat || InputField::selection)
                    PressKey(event.key.keysym.sym, event.type == SDL_KEYDOWN);
                break;
            case SDL_TEXTINPUT:
                if (InputField::selection)
                    InputField::selection->Insert(event.text.text);
                break;
            case SDL_MOUSEMOTION: {
                const Vector2 position =
                    fromTop(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
                Input::MouseMoves(position);
                if (event.motion.state & SDL_BUTTON_LMASK && event.motion.which != SDL_TOUCH_MOUSEID)
                    Input::TouchMoves(kMouseFinger, position);
                break;
            }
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
    SDL_ShowCursor(Cursor::IsVisible());
    SDL_SetRelativeMouseMode(Cursor::IsLocked() ? SDL_TRUE : SDL_FALSE);
    Device::Wanted().neverSleeps ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}
