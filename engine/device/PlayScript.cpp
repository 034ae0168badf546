#include "engine/device/PlayScript.h"

#include <map>

#include <chrono>
#include <cstdlib>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasButton.h"
#include "engine/canvas/CanvasInput.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/device/DeveloperKey.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceWork.h"
#include "engine/device/Input.h"
#include "engine/render/Graphics.h"
#include "engine/render/ImmediateGui.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/sound/SoundMixer.h"

namespace {
double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

// "ok (AbsoluteLayout)" and "Window(Clone)" are named ok and Window. The bars of a scroll area have its id: they keep
// what stands in the brackets.
std::string_view PartName(const SceneObject& object) {
    std::string_view name = object.Name();
    size_t bracket = name.ends_with(')') ? name.rfind('(') : std::string_view::npos;
    if (bracket != std::string_view::npos && bracket > 0 && name.find("(Scrollbar") == std::string_view::npos)
        name = name.substr(0, bracket);
    while (name.ends_with(' ')) name.remove_suffix(1);
    return name;
}

std::string PartPath(const SceneObject& object) {
    std::string path(PartName(object));
    for (auto* above = object.Parent(); above && !above->Get<Canvas>(); above = above->Parent())
        path = std::string(PartName(*above)) + "/" + path;
    return path;
}

// The part's corners in canvas units, as one upright rectangle.
Rect Area(const SceneObject& object) {
    auto corners = object.GetRect()->WorldCorners();
    Vec2 low = corners[0].XY(), high = low;
    for (Vec3 c : corners)
        low = {std::min(low.x, c.x), std::min(low.y, c.y)}, high = {std::max(high.x, c.x), std::max(high.y, c.y)};
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool IsShown(const SceneObject& object) {
    if (!object.ActiveInHierarchy() || !object.GetRect() || !object.GetAbove<Canvas>()) return false;
    Rect area = Area(object);
    Vec2 half = Canvas::Size() / 2;
    return area.width > 0 && area.height > 0 && area.x < half.x && area.y < half.y && area.XMax() > -half.x &&
           area.YMax() > -half.y;
}

void Dump(const SceneObject& object, std::string indent, std::string& out) {
    if (!object.ActiveInHierarchy()) return;
    if (IsShown(object)) {
        out += indent + std::string(PartName(object));
        if (auto* text = object.Get<CanvasText>(); text && text->IsRunning() && !text->Text().empty())
            out += ": " + Replace(text->Text(), "\n", "\\n");
        out += "\n";
        indent += "  ";
    }
    for (auto& child : object.Children()) Dump(*child, indent, out);
}
}  // namespace

Result<PlayScript> PlayScript::Read(const std::string& path) {
    auto text = ReadTextFile(path);
    if (!text) return Failure{text.Error()};
    PlayScript script(*text);
    if (!script.m_Error.empty()) return Failure{path + ", " + script.m_Error};
    return script;
}

namespace {
std::map<std::string, std::function<bool(const std::string&)>>& GameCommands() {
    static std::map<std::string, std::function<bool(const std::string&)>> commands;
    return commands;
}
std::function<bool(SceneObject&)>& Answers() {
    static std::function<bool(SceneObject&)> answers;
    return answers;
}
}  // namespace

void PlayScript::AddCommand(const std::string& name, std::function<bool(const std::string&)> act) {
    GameCommands()[name] = std::move(act);
}
void PlayScript::SetAnswers(std::function<bool(SceneObject&)> answers) { Answers() = std::move(answers); }

PlayScript::PlayScript(std::string_view text, double patience) : m_Patience(patience) {
    static constexpr std::string_view KNOWN[] = {"tap",  "press", "move", "release", "hold",   "drag", "type",
                                                 "back", "wait",  "hear", "scene",   "frames", "shot", "dump",
                                                 "quit", "touch", "gui",  "f1",      "until",  "size", "answers"};
    int32_t line = 0;
    for (const std::string& raw : Split(text, '\n')) {
        ++line;
        std::string words = Trim(raw);
        if (words.empty() || words[0] == '#') continue;
        size_t space = words.find(' ');
        Command command{line, words.substr(0, space), space == std::string::npos ? "" : Trim(words.substr(space))};
        bool alone = command.name == "back" || command.name == "release" || command.name == "quit" ||
                     command.name == "f1" || (command.name == "touch" && command.argument.empty());
        bool known = std::find(std::begin(KNOWN), std::end(KNOWN), command.name) != std::end(KNOWN);
        if (!GameCommands().contains(command.name) && (!known || alone != command.argument.empty())) {
            m_Error = "line " + std::to_string(line) + ": no such command: " + words;
            m_Finished = true;
            return;
        }
        m_Commands.push_back(std::move(command));
    }
}

bool PlayScript::WantsDrawing() const {
    return m_Next < m_Commands.size() && (m_Commands[m_Next].name == "shot" || m_Commands[m_Next].name == "answers");
}

void PlayScript::Fail(const std::string& text) {
    m_Error = "line " + std::to_string(m_Commands[m_Next].line) + ": " + m_Commands[m_Next].name + " " +
              m_Commands[m_Next].argument + ": " + text;
    m_Finished = true;
}

void PlayScript::Step(bool drawn) {
    while (!m_Finished) {
        if (m_Next == m_Commands.size()) {
            m_Finished = true;
            return;
        }
        if (m_Step == 0 && m_StartedReal == 0) m_Started = Clock::GameSeconds(), m_StartedReal = Now();
        Progress progress = Do(m_Commands[m_Next], drawn);
        if (m_Finished) return;
        if (progress == Progress::BUSY) {
            ++m_Step;
            return;
        }
        if (progress == Progress::WAITING) {
            if (Clock::GameSeconds() - m_Started > m_Patience && Now() - m_StartedReal > m_Patience / 9) Fail(m_Why);
            return;
        }
        ++m_Next;
        m_Step = 0, m_StartedReal = 0;
    }
}

std::vector<SceneObject*> PlayScript::Shown(const std::string& name) {
    const std::vector<std::string> parts = Split(name, '/');
    std::vector<SceneObject*> found;
    std::function<void(SceneObject&)> visit = [&](SceneObject& object) {
        if (!object.ActiveInHierarchy()) return;
        if (PartName(object) == parts.back() && IsShown(object)) {
            // Each name before it must be found above, in order, not always directly.
            size_t left = parts.size() - 1;
            for (auto* above = object.Parent(); above && left; above = above->Parent()) {
                const bool directly = left > 1 && parts[left - 1].empty();
                if (PartName(*above) == parts[left - 1 - directly])
                    left -= 1 + directly;
                else if (directly)
                    break;
            }
            if (!left) return found.push_back(&object);
        }
        for (auto& child : object.Children()) visit(*child);
    };
    for (SceneObject* top : ScenePlayer::TopLevel()) visit(*top);
    return found;
}
Vec2 PlayScript::Middle(const SceneObject& part) { return Canvas::ToScreen(Area(part).Center()); }

SceneObject* PlayScript::FindShown(const std::string& name) {
    const size_t mark = name.find('#');
    const std::vector<std::string> parts = Split(name.substr(0, mark), '/');
    std::vector<SceneObject*> found = Shown(name.substr(0, mark));
    if (name.ends_with("#last")) {
        std::erase_if(found, [](auto* one) { return !Untouchable(*one).empty(); });
        const auto last = std::ranges::min_element(found, {}, [](auto* one) {
            const Vec2 at = Middle(*one);
            return std::pair(std::round(at.y), -at.x);
        });
        m_Why = "none takes touches";
        return last == found.end() ? nullptr : *last;
    }
    const auto number = mark == std::string::npos ? 0 : static_cast<size_t>(std::atoi(name.c_str() + mark + 1));
    if (number > 0 && found.size() >= number) return found[number - 1];
    if (found.size() > 1 && parts.size() > 1) {  // the one directly below the named part, where only one is
        auto direct = found;
        std::erase_if(direct,
                      [&](auto* one) { return !one->Parent() || PartName(*one->Parent()) != parts[parts.size() - 2]; });
        if (direct.size() == 1) return direct[0];
    }
    if (found.size() == 1) return found[0];
    m_Why = "it is not shown";
    if (found.empty()) return nullptr;
    std::string list;
    for (auto* one : found) list += "\n  " + PartPath(*one);
    Fail("it is shown several times:" + list);
    return nullptr;
}

std::string PlayScript::Untouchable(const SceneObject& part) {
    Graphic* hit = Canvas::TopHit(Middle(part));
    if (!hit) return "it takes no touches";
    SceneObject* handler = CanvasInput::HandlerOf(hit->Owner(), ePointerEvent::DOWN);
    if (!hit->Owner()->IsBelow(&part) && !(handler && part.IsBelow(handler)))
        return "it is covered by " + PartPath(*hit->Owner());
    return !handler || !Answers() || Answers()(*handler) ? "" : "it does not answer to touches";
}

namespace {
bool AnswersAt(Vec2 pixel) {
    Graphic* hit = Canvas::TopHit(pixel);
    if (!hit) return false;
    SceneObject* handler = CanvasInput::HandlerOf(hit->Owner(), ePointerEvent::DOWN);
    if (!handler) handler = CanvasInput::HandlerOf(hit->Owner(), ePointerEvent::CLICK);
    if (!handler || (Answers() && !Answers()(*handler))) return false;
    // An area that only keeps touches from what lies behind it is a button, too, but nobody listens to it.
    const auto* area = handler->Get<CanvasButton>();
    return !area || !area->m_OnClick.IsEmpty() || handler->Get<EventTrigger>();
}

void DarkenWhatDoesNotAnswer(ImageData& picture) {
    constexpr size_t STEP = 6;  // one touch for so many pixels, across and down
    const auto width = static_cast<size_t>(picture.width);
    const Rect window = Screen::Window();  // the game's picture can lie between bars
    std::vector<bool> answers(width);
    for (size_t i = 0; i < picture.pixels.size(); ++i) {
        const size_t x = i % width, y = i / width;
        if (y % STEP == 0)
            answers[x] =
                x % STEP ? answers[x - 1] : AnswersAt({window.x + float(x + STEP / 2), window.y + float(y + STEP / 2)});
        Color32& c = picture.pixels[i];
        const auto grey = static_cast<uint8_t>((c.r + c.g + c.b) / 8);
        if (!answers[x]) c = Color32(grey, grey, grey);
    }
}
}  // namespace

bool PlayScript::Reach(const std::string& name) {
    SceneObject* part = FindShown(name);
    if (!part) return false;
    s_Finger = Middle(*part);
    m_Why = Untouchable(*part);
    return m_Why.empty();
}

PlayScript::Progress PlayScript::PlayOn(const std::vector<std::string>& names) {
    if (m_Step == 1) {
        Input::AddTouch(0, eTouchPhase::ENDED, s_Finger);
        m_Step = -1, m_StartedReal = 0;  // from the beginning, with all the time for the next one
        return Progress::BUSY;
    }
    if (!Shown(names[0]).empty()) return Progress::DONE;
    if (std::none_of(names.begin() + 1, names.end(), [&](auto& name) { return Reach(name); })) return Progress::WAITING;
    Input::AddTouch(0, eTouchPhase::BEGAN, s_Finger);
    return Progress::BUSY;
}

PlayScript::Progress PlayScript::Press(const std::string& name, float seconds, Vec2 move) {
    if (m_Step == 0) {
        if (!Reach(name)) return Progress::WAITING;
        Input::AddTouch(0, eTouchPhase::BEGAN, s_Finger);
        m_Started = Clock::GameSeconds();
        return Progress::BUSY;
    }
    constexpr int32_t MOVES = 8;
    bool drags = move != Vec2{};
    if (drags && m_Step <= MOVES) {
        Input::AddTouch(0, eTouchPhase::MOVED, s_Finger + move * (Canvas::ScaleFactor() * float(m_Step) / MOVES));
        return Progress::BUSY;
    }
    if (Clock::GameSeconds() - m_Started < seconds || m_Step < 2) return Progress::BUSY;
    if (drags) s_Finger += move * Canvas::ScaleFactor();
    Input::AddTouch(0, eTouchPhase::ENDED, s_Finger);
    return Progress::DONE;
}

#ifdef DEVTOOLS
PlayScript::Progress PlayScript::PressControl(const std::string& caption) {
    if (m_Step == 0) {
        const auto shown = ImmediateGui::Find(Replace(caption, "\\n", "\n"));
        m_Why = "no such control is shown";
        if (!shown) return Progress::WAITING;
        if (shown->place != shown->visible) {  // it is scrolled away
            DeviceWork::SetMouse(shown->visible);
            Input::AddWheel(shown->place.y > shown->visible.y ? 1 : -1);
            return Progress::WAITING;
        }
        if (std::exchange(s_Finger, shown->place) != shown->place) return Progress::WAITING;  // it still moves
    }
    if (m_Step == 0) Input::AddTouch(0, eTouchPhase::BEGAN, s_Finger);
    if (m_Step == 2) Input::AddTouch(0, eTouchPhase::ENDED, s_Finger);
    return m_Step < 4 ? Progress::BUSY : Progress::DONE;
}
#endif

PlayScript::Progress PlayScript::Do(const Command& command, bool drawn) {
    const std::string &name = command.name, &argument = command.argument;
    auto written = [&](const Result<void>& result) {
        if (!result) Fail(result.Error());
        return Progress::DONE;
    };
    if (auto own = GameCommands().find(name); own != GameCommands().end()) {
        m_Why = "the game does not get there";
        return own->second(argument) ? Progress::DONE : Progress::WAITING;
    }
    // The frame after an action shows what came of it.
    if (m_Step == 1 && (name == "back" || name == "type")) return Progress::DONE;
    if (name == "tap") return Press(argument, 0, {});
    if (name == "press") return m_Step == 1 ? Progress::DONE : Press(argument, 0, {});
    if (name == "move") {
        auto words = Split(argument, ' ');
        s_Finger +=
            Vec2{float(std::atof(words[0].c_str())), float(std::atof(words.back().c_str()))} * Canvas::ScaleFactor();
        Input::AddTouch(0, eTouchPhase::MOVED, s_Finger);
        return Progress::DONE;
    }
#ifdef DEVTOOLS
    if (name == "gui") return PressControl(argument);
#endif
    if (name == "size") {
        int32_t width = 0, height = 0;
        if (std::sscanf(argument.c_str(), "%dx%d", &width, &height) != 2) Fail("it is no size");
        Screen::SetResolution(width, height);
        return Progress::DONE;
    }
    if (name == "f1") {
        DeveloperKey::Press();
        return Progress::DONE;
    }
    if (name == "release") {
        Input::AddTouch(0, eTouchPhase::ENDED, s_Finger);
        return Progress::DONE;
    }
    if (name == "touch") {
        const auto height = static_cast<float>(Screen::Height());
        float x = 0, y = 0;
        if (argument.empty())
            s_Finger = {static_cast<float>(Screen::Width()) / 2, height / 2};
        else if (std::sscanf(argument.c_str(), "%f %f", &x, &y) == 2)
            s_Finger = {x, height - y};
        else if (auto parts = Shown(argument); m_Step == 0 && !parts.empty())
            s_Finger = Middle(*parts.front());
        Input::AddTouch(0, m_Step == 0 ? eTouchPhase::BEGAN : eTouchPhase::ENDED, s_Finger);
        return m_Step == 0 ? Progress::BUSY : Progress::DONE;
    }
    if (name == "hold" || name == "drag") {
        auto words = Split(argument, ' ');
        size_t numbers = name == "hold" ? 1 : 2;
        if (words.size() != 1 + numbers) {
            Fail("it needs " + std::to_string(numbers) + " number(s) behind the name");
            return Progress::DONE;
        }
        auto number = [&](size_t i) { return float(std::atof(words[i].c_str())); };
        return name == "hold" ? Press(words[0], number(1), {}) : Press(words[0], 0, {number(1), number(2)});
    }
    if (name == "back") {
        Input::AddBack();
        return Progress::BUSY;
    }
    if (name == "type") {
        m_Why = "no input field has the focus";
        if (!TextEntry::IsActive()) return Progress::WAITING;
        TextEntry::AddText(argument);
        return Progress::BUSY;
    }
    if (name == "until") return PlayOn(Split(argument, ' '));
    if (name == "wait") return FindShown(argument) ? Progress::DONE : Progress::WAITING;
    if (name == "hear") m_Why = "nothing like that has begun";
    if (name == "hear") return SoundMixer::HasBegun(argument) ? Progress::DONE : Progress::WAITING;
    if (name == "scene") {
        if (ScenePlayer::ActiveScene() == argument) return Progress::DONE;
        m_Why = "there is no such scene";
        if (m_Step == 0 && !ScenePlayer::IsRegistered(argument)) {
            Fail(m_Why);
            return Progress::DONE;
        }
        if (m_Step == 0) ScenePlayer::Load(argument);
        return Progress::BUSY;
    }
    if (name == "frames") {
        // In a hurry many frames pass in the time of one.
        m_Frames = m_Step == 0 ? 0 : m_Frames + std::min(Clock::UnscaledFrameSeconds() * 30, 1.0f);
        return m_Frames < std::atof(argument.c_str()) - 0.01 ? Progress::BUSY : Progress::DONE;
    }
    if (name == "shot" || name == "answers") {
        if (!drawn) return Progress::WAITING;
        ImageData picture = Graphics::ReadScreen();
        if (picture.IsEmpty()) return written(Failure{"nothing is drawn"});
        if (name == "answers") DarkenWhatDoesNotAnswer(picture);
        return written(WriteFile(argument, EncodePng(picture)));
    }
    if (name == "dump") {
        std::string text;
        for (SceneObject* top : ScenePlayer::TopLevel()) Dump(*top, "", text);
        return written(WriteFile(argument, text));
    }
    m_Finished = true;  // quit
    return Progress::DONE;
}
