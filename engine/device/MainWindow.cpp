#include "engine/device/MainWindow.h"

#include <SDL.h>

#include <cstdlib>

#include "engine/device/DeveloperKey.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceWork.h"
#include "engine/device/Input.h"
#include "engine/render/Graphics.h"

namespace {
SDL_Window* g_Window = nullptr;
SDL_GLContext g_Context = nullptr;
bool g_OffScreen = false;
std::string g_Clipboard;              // off screen
std::vector<SDL_FingerID> g_Fingers;  // at the place of their touch id; 0 = free

void ReadSize() {
    int width = 0, height = 0, units = 0;
    SDL_GL_GetDrawableSize(g_Window, &width, &height);
    SDL_GetWindowSize(g_Window, &units, nullptr);
    float dpi = 96;
    if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(g_Window), &dpi, nullptr, nullptr) || dpi < 30) dpi = 96;
    DeviceWork::SetScreenSize(width, height, dpi);
}

// Parts of the window from its upper left corner become pixels of the picture from its lower left one.
Vec2 Pixel(float x, float y) {
    const Rect window = Screen::Window();
    return {window.x + x * window.width, window.YMax() - y * window.height};
}
Vec2 MousePixel(int32_t x, int32_t y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(g_Window, &width, &height);
    return Pixel(float(x) / float(width), float(y) / float(height));
}

// What begins on a bar touches nothing, also no part that reaches out of the picture.
void Touch(int32_t id, eTouchPhase phase, Vec2 at) {
    const Rect picture{0, 0, float(Screen::Width()), float(Screen::Height())};
    if (phase != eTouchPhase::BEGAN || picture.Contains(at)) Input::AddTouch(id, phase, at);
}

void ReadFinger(const SDL_TouchFingerEvent& event, eTouchPhase phase) {
    auto place = std::find(g_Fingers.begin(), g_Fingers.end(), event.fingerId + 1);
    if (place == g_Fingers.end()) {
        if (phase != eTouchPhase::BEGAN) return;
        place = std::find(g_Fingers.begin(), g_Fingers.end(), 0);
        if (place == g_Fingers.end()) place = g_Fingers.insert(place, 0);
        *place = event.fingerId + 1;
    }
    auto id = int32_t(place - g_Fingers.begin());
    if (phase == eTouchPhase::ENDED) *place = 0;
    Touch(id, phase, Pixel(event.x, event.y));
}

void ReadKey(const SDL_KeyboardEvent& event) {
    const SDL_Keysym& key = event.keysym;
    if (key.sym == SDLK_ESCAPE || key.sym == SDLK_AC_BACK) {
        if (!event.repeat) Input::AddBack();  // held down, it would close one window after the other
        return;
    }
    if (key.sym == SDLK_F1) return DeveloperKey::Press();
    if (!TextEntry::IsActive() && key.sym >= SDLK_0 && key.sym <= SDLK_9)
        return DeveloperKey::PressDigit(key.sym - SDLK_0);
    if (!TextEntry::IsActive()) return;
    bool control = key.mod & KMOD_CTRL, select = key.mod & KMOD_SHIFT;
    constexpr struct {
        SDL_Keycode code;
        bool control;
        eKey key;
    } KEYS[] = {{SDLK_LEFT, false, eKey::LEFT},
                {SDLK_RIGHT, false, eKey::RIGHT},
                {SDLK_UP, false, eKey::UP},
                {SDLK_DOWN, false, eKey::DOWN},
                {SDLK_HOME, false, eKey::HOME},
                {SDLK_END, false, eKey::END},
                {SDLK_BACKSPACE, false, eKey::BACKSPACE},
                {SDLK_DELETE, false, eKey::DELETE_},
                {SDLK_RETURN, false, eKey::RETURN},
                {SDLK_KP_ENTER, false, eKey::RETURN},
                {SDLK_a, true, eKey::SELECT_ALL},
                {SDLK_c, true, eKey::COPY},
                {SDLK_x, true, eKey::CUT},
                {SDLK_v, true, eKey::PASTE}};
    for (auto& known : KEYS)
        if (known.code == key.sym && known.control == control) return TextEntry::AddKey(known.key, select);
}

void Read(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:  // the display has gone: nobody could answer
            LogError("the display has gone");
            Application::Quit();
            break;
        case SDL_WINDOWEVENT:
            DeviceWork::SetPaused(SDL_GetWindowFlags(g_Window) & SDL_WINDOW_MINIMIZED);
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) ReadSize();
            if (event.window.event == SDL_WINDOWEVENT_CLOSE) {
                // A minimised one comes back: the game may ask first.
                (SDL_GetWindowFlags(g_Window) & SDL_WINDOW_MINIMIZED ? SDL_RestoreWindow : SDL_ShowWindow)(g_Window);
                Application::RequestQuit();
            }
            // The input method forgets what it has not converted yet.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST && !TextEntry::Composition().empty()) {
                TextEntry::AddText(TextEntry::Composition());
                DeviceWork::SetComposition({});
            }
            break;
        case SDL_APP_DIDENTERBACKGROUND:
            DeviceWork::SetPaused(true);
            break;
        case SDL_APP_WILLENTERFOREGROUND:
            DeviceWork::SetPaused(false);
            break;
        case SDL_KEYDOWN:
            ReadKey(event.key);
            break;
        case SDL_TEXTINPUT:
            TextEntry::AddText(event.text.text);
            break;
        case SDL_TEXTEDITING:
            DeviceWork::SetComposition(event.edit.text);
            break;
        case SDL_TEXTEDITING_EXT:
            DeviceWork::SetComposition(event.editExt.text);
            SDL_free(event.editExt.text);
            break;
        case SDL_FINGERDOWN:
            ReadFinger(event.tfinger, eTouchPhase::BEGAN);
            break;
        case SDL_FINGERMOTION:
            ReadFinger(event.tfinger, eTouchPhase::MOVED);
            break;
        case SDL_FINGERUP:
            ReadFinger(event.tfinger, eTouchPhase::ENDED);
            break;
        case SDL_MOUSEWHEEL:
            Input::AddWheel(event.wheel.preciseY);
            break;
        case SDL_MOUSEMOTION: {
            if (event.motion.which == SDL_TOUCH_MOUSEID) break;
            Vec2 at = MousePixel(event.motion.x, event.motion.y);
            if (event.motion.state & SDL_BUTTON_LMASK)
                Touch(0, eTouchPhase::MOVED, at);
            else
                DeviceWork::SetMouse(at);
            break;
        }
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            if (event.button.which == SDL_TOUCH_MOUSEID) break;
            bool down = event.type == SDL_MOUSEBUTTONDOWN;
            if (event.button.button == SDL_BUTTON_RIGHT) DeviceWork::SetButton(1, down);
            if (event.button.button == SDL_BUTTON_LEFT)
                Touch(0, down ? eTouchPhase::BEGAN : eTouchPhase::ENDED, MousePixel(event.button.x, event.button.y));
            break;
        }
    }
}
}  // namespace

bool MainWindow::Open(const std::string& title, int32_t width, int32_t height) {
    // Else it would draw into nothing where no display can be reached. The variable SDL_VIDEODRIVER goes first.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, std::getenv("WAYLAND_DISPLAY") ? "x11,wayland" : "x11");
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else more than ten kana come in pieces
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");         // Ctrl+C in the terminal ends the game, it does not ask
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // closing it asks
    if (SDL_Init(SDL_INIT_VIDEO)) {
        LogError("there is no display");
        return false;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    g_Window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (g_Window) g_Context = SDL_GL_CreateContext(g_Window);
    if (!g_Context) {
        LogError(std::string("OpenGL ES 3 is not to be had: ") + SDL_GetError());
        Close();
        return false;
    }
    SDL_GL_SetSwapInterval(1);
    SDL_StopTextInput();
    ReadSize();
    return Graphics::Start();
}

bool MainWindow::OpenOffScreen(int32_t width, int32_t height) {
    g_OffScreen = true;
    DeviceWork::SetScreenSize(width, height, 96);
    return Graphics::StartOffScreen(width, height);
}

bool MainWindow::IsOpen() { return g_Window || g_OffScreen; }

void MainWindow::ReadEvents() {
    SDL_Event event;
    while (g_Window && SDL_PollEvent(&event)) Read(event);
    if (!g_Window) return;
    DeveloperKey::SetShift(SDL_GetModState() & KMOD_SHIFT);
    for (char key : std::string_view("rgby "))
        DeveloperKey::SetHeld(key,
                              !TextEntry::IsActive() && SDL_GetKeyboardState(nullptr)[SDL_GetScancodeFromKey(key)]);
}

void MainWindow::Present() {
    if (!g_Window) return;
    SDL_PumpEvents();  // ends the program when the display has gone: drivers that draw without a GPU would never return
    SDL_GL_SwapWindow(g_Window);
}

void MainWindow::Close() {
    Graphics::Stop();
    if (g_Context) SDL_GL_DeleteContext(g_Context);
    if (g_Window) SDL_DestroyWindow(g_Window);
    if (!g_OffScreen) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    g_Context = nullptr, g_Window = nullptr, g_OffScreen = false;
}

void DeviceWork::OnTextEntry(bool active, const Rect& area) {
    if (!g_Window) return;
    if (!active) return SDL_StopTextInput();
    const Rect window = Screen::Window();
    SDL_Rect place{int(area.x - window.x), int(window.YMax() - area.YMax()), int(area.width), int(area.height)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

void DeviceWork::Resize(int32_t width, int32_t height) {
    if (g_Window)
        SDL_SetWindowSize(g_Window, width, height);
    else
        SetScreenSize(width, height, 96);
}

void DeviceWork::KeepAwake(bool keep) {
    if (g_Window) keep ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

std::string Clipboard::Text() {
    if (!g_Window) return g_Clipboard;
    char* text = SDL_GetClipboardText();
    std::string result = text ? text : "";
    SDL_free(text);
    return result;
}

void Clipboard::SetText(const std::string& text) {
    if (g_Window)
        SDL_SetClipboardText(text.c_str());
    else
        g_Clipboard = text;
}
