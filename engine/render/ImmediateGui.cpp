#include "engine/render/ImmediateGui.h"

namespace {
bool g_Enabled = true;
float g_ScrollBarWidth = 15, g_ScrollBarThumbWidth = 13;
constexpr float GUI_FONT_SIZE = 20;
float g_TextHeight = GUI_FONT_SIZE;
}  // namespace

void ImmediateGui::SetEnabled(bool enabled) { g_Enabled = enabled; }
bool ImmediateGui::IsEnabled() { return g_Enabled; }
float ImmediateGui::TextHeight() { return g_TextHeight; }
void ImmediateGui::SetTextHeight(float pixels) { g_TextHeight = std::max(pixels, 1.0f); }
float ImmediateGui::ScrollBarWidth() { return g_ScrollBarWidth; }
float ImmediateGui::ScrollBarThumbWidth() { return g_ScrollBarThumbWidth; }
void ImmediateGui::SetScrollBarWidth(float width, float thumbWidth) {
    g_ScrollBarWidth = width, g_ScrollBarThumbWidth = thumbWidth;
}

#ifndef DEVTOOLS
bool ImmediateGui::Button(const Rect&, const GuiContent&, Style) { return false; }
bool ImmediateGui::RepeatButton(const Rect&, const GuiContent&, Style) { return false; }
void ImmediateGui::Label(const Rect&, const GuiContent&, Style) {}
void ImmediateGui::Box(const Rect&, const GuiContent&, Style) {}
std::string ImmediateGui::TextField(const Rect&, std::string text, int32_t, Style) { return text; }
bool ImmediateGui::Toggle(const Rect&, bool value, const GuiContent&, Style) { return value; }
float ImmediateGui::HorizontalSlider(const Rect&, float value, float, float) { return value; }
void ImmediateGui::BeginGroup(const Rect&, const GuiContent&, Style) {}
void ImmediateGui::EndGroup() {}
Vec2 ImmediateGui::BeginScrollView(const Rect&, Vec2 position, const Rect&, bool, bool) { return position; }
void ImmediateGui::EndScrollView() {}
std::string ImmediateGui::TextRow(const std::string&, std::string text, float) { return text; }
#else
#include <GLES3/gl3.h>
#include <imgui/imgui.h>
#include <imgui/imgui_internal.h>
#include <imgui/imgui_stdlib.h>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"

namespace {
struct Gui {
    Ref<Camera> camera;
    bool open = false;  // controls were said that are not drawn yet
    int64_t frame = -1;
    std::vector<Vec2> origins;       // of the groups
    std::vector<TexturePtr> images;  // live until they are drawn
    TexturePtr font;
    MaterialPtr material;
    struct Caption {
        std::string text;  // "#" = a text field
        Vec2 place, visible;
    };
    std::vector<Caption> captions;  // of what takes touches
    std::string nextName, focused;
    bool typing = false;
} g;

// Also those that only stand in names: all that two bytes of Shift-JIS can say.
const ImWchar* Letters() {
    static ImVector<ImWchar> ranges;
    std::string all;
    for (int lead = 0x81; lead <= 0xea; ++lead)
        for (int trail = 0x40; trail <= 0xfc; ++trail)
            if ((lead < 0xa0 || lead >= 0xe0) && trail != 0x7f)
                all += {static_cast<char>(lead), static_cast<char>(trail)};
    ImFontGlyphRangesBuilder letters;
    letters.AddRanges(ImGui::GetIO().Fonts->GetGlyphRangesJapanese());
    letters.AddText(Decode(all, Encoding::ShiftJis).c_str());
    letters.BuildRanges(&ranges);
    return ranges.Data;
}

void MakeContext() {
    ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = nullptr;
    constexpr char JAPANESE[] = "/usr/share/fonts/opentype/mplus/Mplus1-Medium.otf";
    if (!FileExists(JAPANESE) || !io.Fonts->AddFontFromFileTTF(JAPANESE, GUI_FONT_SIZE, nullptr, Letters()))
        io.Fonts->AddFontDefault();
    // Signs that it lacks.
    static constexpr ImWchar SIGNS[] = {0x2010, 0x2044, 0x2190, 0x21ff, 0x2500, 0x26ff, 0xff00, 0xffef, 0};
    constexpr char OTHER[] = "/usr/share/fonts/truetype/vlgothic/VL-PGothic-Regular.ttf";
    ImFontConfig merged;
    merged.MergeMode = true;
    if (FileExists(OTHER)) io.Fonts->AddFontFromFileTTF(OTHER, GUI_FONT_SIZE, &merged, SIGNS);
    ImGui::GetStyle().FrameBorderSize = 1;
    unsigned char* pixels = nullptr;
    ImageData image;
    io.Fonts->GetTexDataAsRGBA32(&pixels, &image.width, &image.height);
    auto* colors = reinterpret_cast<const Color32*>(pixels);
    image.pixels.assign(colors, colors + static_cast<ptrdiff_t>(image.width) * image.height);
    g.font = std::make_shared<Texture>(std::move(image), "ImmediateGui");
    io.Fonts->SetTexID(g.font.get());
    g.material = std::make_shared<Material>();

    constexpr std::pair<ImGuiKey, eKey> KEYS[] = {{ImGuiKey_LeftArrow, eKey::LEFT},
                                                  {ImGuiKey_RightArrow, eKey::RIGHT},
                                                  {ImGuiKey_UpArrow, eKey::UP},
                                                  {ImGuiKey_DownArrow, eKey::DOWN},
                                                  {ImGuiKey_Home, eKey::HOME},
                                                  {ImGuiKey_End, eKey::END},
                                                  {ImGuiKey_Backspace, eKey::BACKSPACE},
                                                  {ImGuiKey_Delete, eKey::DELETE_},
                                                  {ImGuiKey_Enter, eKey::RETURN},
                                                  {ImGuiKey_A, eKey::SELECT_ALL},
                                                  {ImGuiKey_C, eKey::COPY},
                                                  {ImGuiKey_X, eKey::CUT},
                                                  {ImGuiKey_V, eKey::PASTE}};
    for (auto& [there, here] : KEYS) io.KeyMap[there] = here;
    io.SetClipboardTextFn = [](void*, const char* text) { Clipboard::SetText(text); };
    io.GetClipboardTextFn = [](void*) {
        static std::string text;
        text = Clipboard::Text();
        return text.c_str();
    };
}

// Pictures have their origin at the lower left, the screen of the controls at the upper left.
void Draw() {
    if (!std::exchange(g.open, false)) return;
    ImGui::End();
    if (g.frame != Clock::FrameCount()) {  // said in an earlier frame, which was not drawn
        ImGui::EndFrame();
        g.images.clear();
        return;
    }
    ImGui::Render();
    ImDrawData* data = ImGui::GetDrawData();
    const Rect window = Screen::Window();  // the picture can lie between bars
    Graphics::SetView(Graphics::PixelView());
    glEnable(GL_SCISSOR_TEST);
    for (int i = 0; i < data->CmdListsCount; ++i) {
        const ImDrawList& list = *data->CmdLists[i];
        Mesh mesh;
        for (const ImDrawVert& v : list.VtxBuffer) {
            auto part = [&](int shift) { return static_cast<uint8_t>(v.col >> shift); };
            mesh.m_Vertices.push_back(
                {{v.pos.x, v.pos.y}, Color32(part(0), part(8), part(16), part(24)), {v.uv.x, v.uv.y}, {}});
        }
        for (const ImDrawCmd& command : list.CmdBuffer) {
            if (command.UserCallback || command.ElemCount == 0) continue;
            const ImVec4& clip = command.ClipRect;
            glScissor(ToInt(clip.x - window.x), ToInt(data->DisplaySize.y - clip.w - window.y),
                      std::max(ToInt(clip.z - clip.x), 0), std::max(ToInt(clip.w - clip.y), 0));
            auto* from = list.IdxBuffer.Data + command.IdxOffset;
            mesh.m_Indices.assign(from, from + command.ElemCount);
            auto* texture = static_cast<Texture*>(command.GetTexID());
            g.material->SetMainTexture(texture ? TexturePtr(g.font, texture) : nullptr);  // held by g.font or g.images
            Graphics::DrawMesh(mesh, Matrix44(), {g.material});
        }
    }
    glDisable(GL_SCISSOR_TEST);
    g.images.clear();
}

void BeginFrame() {
    if (!ImGui::GetCurrentContext()) MakeContext();
    if (g.open) {  // what was said in a frame that was not drawn
        ImGui::End();
        ImGui::EndFrame();
        g.images.clear();
    }
    if (!g.camera) {
        SceneObject* object = SceneObject::Create("ImmediateGui");
        object->KeepOverScenes();
        g.camera = object->Add<Camera>([](Camera& camera) {
            camera.m_Depth = 10000;
            camera.m_Clear = eCameraClear::NOTHING;
            camera.m_CullingMask = 0;
            camera.m_AfterDraw.push_back(Draw);
        });
    }
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = {static_cast<float>(std::max(Screen::Width(), 1)),
                      static_cast<float>(std::max(Screen::Height(), 1))};
    io.DeltaTime = std::max(Clock::UnscaledFrameSeconds(), 0.001f);
    Vec2 pointer = Input::PointerPosition();
    io.MousePos = {pointer.x, io.DisplaySize.y - pointer.y};
    for (int32_t button : {0, 1}) io.MouseDown[button] = Input::IsButtonHeld(button) || Input::IsButtonPressed(button);
    io.MouseWheel = Input::Wheel();
    std::fill(std::begin(io.KeysDown), std::end(io.KeysDown), false);
    // The game's own fields start and end their typing themselves.
    if (io.WantTextInput && !TextEntry::IsActive()) TextEntry::Start({});
    if (!io.WantTextInput && g.typing) TextEntry::Stop();
    g.typing = io.WantTextInput;
    io.KeyCtrl = io.KeyShift = false;
    for (auto& event : TextEntry::Events()) {
        if (event.key == eKey::NONE) {
            io.AddInputCharactersUTF8(event.text.c_str());
            continue;
        }
        io.KeysDown[event.key] = true;
        io.KeyCtrl |= event.key >= eKey::SELECT_ALL;
        io.KeyShift |= event.select;
    }
    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0, 0});
    ImGui::SetNextWindowSize(io.DisplaySize);
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, {0, 0});
    ImGui::Begin("gui", nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground | ImGuiWindowFlags_NoMove |
                     ImGuiWindowFlags_NoSavedSettings | ImGuiWindowFlags_NoScrollWithMouse);
    ImGui::PopStyleVar();
    g.open = true;
    g.frame = Clock::FrameCount();
    g.origins.assign(1, {});
    g.captions.clear();
    if (!g.typing) g.focused.clear();
}

ImVec2 To(Vec2 v) { return {v.x, v.y}; }
ImVec4 To(const Color& c) { return {c.r, c.g, c.b, c.a}; }

Vec2 Place(const Rect& rect) {
    if (!g.open || g.frame != Clock::FrameCount()) BeginFrame();
    Vec2 at = g.origins.back() + rect.Position();
    ImGui::SetCursorScreenPos(To(at));
    return at;
}

// By its place: a control that appears above another one must not take away what is held there.
ImGuiID IdOf(Vec2 at, Vec2 size) {
    const float place[] = {at.x, at.y, size.x, size.y};
    return ImGui::GetID(reinterpret_cast<const char*>(place), reinterpret_cast<const char*>(std::end(place)));
}

// The place and looks of one control.
class Control {
public:
    explicit Control(const Rect& rect, ImmediateGui::Style style = {})
        : m_At(Place(rect)), m_Size(rect.Size()), m_Style(style) {
        ImGui::PushID(static_cast<int>(IdOf(m_At, m_Size)));
        ImGui::BeginDisabled(!ImmediateGui::IsEnabled());
        ImGui::SetWindowFontScale(style.fontScale * g_TextHeight / GUI_FONT_SIZE);
        ImGui::PushStyleColor(ImGuiCol_Text, To(style.textColor));
        ImGui::PushStyleColor(ImGuiCol_Button, To(style.backColor));
    }
    ~Control() {
        ImGui::PopStyleColor(2);
        ImGui::SetWindowFontScale(1);
        ImGui::EndDisabled();
        ImGui::PopID();
    }
    // The picture, or the text in the middle.
    void Show(const GuiContent& content, bool centered) const {
        ImDrawList* list = ImGui::GetWindowDrawList();
        list->PushClipRect(To(m_At), To(m_At + m_Size), true);
        if (content.image) {
            g.images.push_back(content.image);
            list->AddImage(content.image.get(), To(m_At), To(m_At + m_Size), {0, 1}, {1, 0});
        }
        const float wrap = m_Style.wrap ? m_Size.x : 0;
        ImVec2 size = ImGui::CalcTextSize(content.text.c_str(), nullptr, false, wrap > 0 ? wrap : -1);
        const eTextAnchor anchor =
            m_Style.anchor.value_or(centered ? eTextAnchor::MIDDLE_CENTER : eTextAnchor::UPPER_LEFT);
        const Vec2 room = m_Size - Vec2{size.x, size.y};
        const Vec2 gap{room.x * static_cast<float>(anchor % 3) / 2, room.y * static_cast<float>(anchor / 3) / 2};
        list->AddText(nullptr, 0, To(m_At + gap), ImGui::GetColorU32(ImGuiCol_Text), content.text.c_str(), nullptr,
                      wrap);
        list->PopClipRect();
    }
    // It takes touches.
    void Remember(const std::string& caption) const {
        const Vec2 middle = m_At + m_Size / 2;
        const ImRect clip = ImGui::GetCurrentWindow()->ClipRect;
        const Vec2 seen{std::clamp(middle.x, clip.Min.x, std::max(clip.Min.x, clip.Max.x - 1)),
                        std::clamp(middle.y, clip.Min.y, std::max(clip.Min.y, clip.Max.y - 1))};
        const float height = static_cast<float>(Screen::Height());
        g.captions.push_back({caption, {middle.x, height - middle.y}, {seen.x, height - seen.y}});
    }
    void RememberFocus() const {
        const std::string name = std::exchange(g.nextName, {});
        if (ImGui::IsItemActive()) g.focused = name;
    }
    void Fill() const {
        ImGui::GetWindowDrawList()->AddRectFilled(To(m_At), To(m_At + m_Size), ImGui::GetColorU32(ImGuiCol_Button));
    }
    ImVec2 Size() const { return {std::max(m_Size.x, 1.0f), std::max(m_Size.y, 1.0f)}; }
    Vec2 At() const { return m_At; }

private:
    Vec2 m_At, m_Size;
    GuiStyle m_Style;
};

// A field as high as its rectangle.
struct FieldHeight {
    explicit FieldHeight(const Control& control) {
        const float gap = std::max((control.Size().y - ImGui::GetFontSize()) / 2, 0.0f);
        ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, {4, gap});
        ImGui::SetNextItemWidth(control.Size().x);
    }
    ~FieldHeight() { ImGui::PopStyleVar(); }
};
}  // namespace

bool ImmediateGui::Button(const Rect& rect, const GuiContent& content, Style style) {
    Control control(rect, style);
    bool clicked = ImGui::Button("##", control.Size());
    control.Remember(content.text);
    control.Show(content, true);
    return clicked;
}
bool ImmediateGui::RepeatButton(const Rect& rect, const GuiContent& content, Style style) {
    Control control(rect, style);
    ImGui::Button("##", control.Size());
    bool held = ImGui::IsItemActive();
    control.Remember(content.text);
    control.Show(content, true);
    return held;
}
void ImmediateGui::Label(const Rect& rect, const GuiContent& content, Style style) {
    Control(rect, style).Show(content, false);
}
void ImmediateGui::Box(const Rect& rect, const GuiContent& content, Style style) {
    Control control(rect, style);
    control.Fill();
    control.Show(content, true);
}
std::string ImmediateGui::TextField(const Rect& rect, std::string text, int32_t maxLength, Style style) {
    Control control(rect, style);
    {
        FieldHeight fill(control);
        ImGui::InputText("##", &text, ImGuiInputTextFlags_AutoSelectAll);
    }
    control.Remember("#");
    control.RememberFocus();
    return maxLength > 0 ? CutUnits(text, maxLength) : text;
}
std::string ImmediateGui::TextArea(const Rect& rect, std::string text, int32_t maxLength, Style style) {
    Control control(rect, style);
    ImGui::InputTextMultiline("##", &text, control.Size());
    control.Remember("#");
    control.RememberFocus();
    return maxLength > 0 ? CutUnits(text, maxLength) : text;
}
int32_t ImmediateGui::SelectionGrid(const Rect& rect, int32_t selected, const std::vector<std::string>& captions,
                                    int32_t columns, Style style) {
    const auto count = static_cast<int32_t>(captions.size());
    columns = std::max(columns, 1);
    const int32_t rows = std::max((count + columns - 1) / columns, 1);
    const float width = rect.width / static_cast<float>(columns), height = rect.height / static_cast<float>(rows);
    GuiStyle chosen = style;
    chosen.backColor = {0.75f, 0.42f, 0.12f, 1};
    int32_t answer = selected;
    for (int32_t i = 0; i < count; ++i) {
        const Rect cell{rect.x + static_cast<float>(i % columns) * width,
                        rect.y + static_cast<float>(i / columns) * height, width - 2, height - 2};
        if (Button(cell, captions[i], i == selected ? chosen : style)) answer = i;
    }
    return answer;
}
bool ImmediateGui::Toggle(const Rect& rect, bool value, const GuiContent& content, Style style) {
    Control control(rect, style);
    ImGui::Checkbox((content.text + "##").c_str(), &value);
    control.Remember(content.text);
    return value;
}
float ImmediateGui::HorizontalSlider(const Rect& rect, float value, float left, float right) {
    Control control(rect);
    FieldHeight fill(control);
    ImGui::SliderFloat("##", &value, left, right, "");
    return value;
}

void ImmediateGui::BeginGroup(const Rect& rect, const GuiContent& content, Style style) {
    Control control(rect, style);
    if (!content.text.empty() || content.image) {
        control.Fill();
        control.Show(content, true);
    }
    ImGui::PushClipRect(To(control.At()), To(control.At() + rect.Size()), true);
    g.origins.push_back(control.At());
}
Rect ImmediateGui::BeginWindow(const Rect& rect, const std::string& title, Style style) {
    Rect moved = rect;
    const float bar = g_TextHeight * 1.5f;
    {
        Control control(rect, style);
        ImGui::GetWindowDrawList()->AddRectFilled(To(control.At()), To(control.At() + rect.Size()), 0xf0302820);
        ImGui::SetCursorScreenPos(To(control.At()));
        ImGui::Button("##", {std::max(rect.width, 1.0f), bar});
        if (ImGui::IsItemActive()) {
            const ImVec2 by = ImGui::GetIO().MouseDelta;
            moved.x += by.x, moved.y += by.y;
        }
        Control(Rect{rect.x, rect.y, rect.width, bar}, style).Show(title, true);
    }
    BeginGroup(rect);
    return moved;
}
void ImmediateGui::SetNextName(const std::string& name) { g.nextName = name; }
std::string ImmediateGui::FocusedName() { return g.focused; }
bool ImmediateGui::IsTyping() { return g.typing; }
std::optional<ImmediateGui::Shown> ImmediateGui::Find(const std::string& caption) {
    if (Clock::FrameCount() - g.frame > 1) return {};
    int32_t number = caption.starts_with('#') ? ParseInt(caption.substr(1), 1) : 1;
    const std::string name = caption.starts_with('#') ? "#" : caption;
    const auto fits = [&](const std::string& text) {
        return name.ends_with('*') ? text.starts_with(name.substr(0, name.size() - 1)) : text == name;
    };
    for (auto& shown : g.captions)
        if (fits(shown.text) && --number == 0) return Shown{shown.place, shown.visible};
    return {};
}

void ImmediateGui::EndGroup() {
    if (!g.open || g.origins.size() < 2) return;
    ImGui::PopClipRect();
    g.origins.pop_back();
}

namespace {
// The library's own are always nearly as wide as their bars.
void DrawThumbs() {
    ImGuiWindow& window = *ImGui::GetCurrentWindow();
    for (ImGuiAxis axis : {ImGuiAxis_X, ImGuiAxis_Y}) {
        if (axis == ImGuiAxis_X ? !window.ScrollbarX : !window.ScrollbarY) continue;
        const size_t along = axis, across = 1 - along;
        const ImRect bar = ImGui::GetWindowScrollbarRect(&window, axis);
        ImVec2 from = bar.Min, to = bar.Max;
        const float length = to[along] - from[along], most = window.ScrollMax[along];
        const float size = std::max(length * length / (length + most), ImGui::GetStyle().GrabMinSize);
        if (most > 0) from[along] += (length - size) * window.Scroll[along] / most;
        to[along] = from[along] + size;
        const float gap = (to[across] - from[across] - g_ScrollBarThumbWidth) / 2;
        from[across] += gap, to[across] -= gap;
        window.DrawList->PushClipRect(bar.Min, bar.Max);
        window.DrawList->AddRectFilled(from, to, ImGui::GetColorU32(ImGuiCol_ScrollbarGrab));
        window.DrawList->PopClipRect();
    }
}
}  // namespace

Vec2 ImmediateGui::BeginScrollView(const Rect& rect, Vec2 position, const Rect& view, bool alwaysHorizontal,
                                   bool alwaysVertical) {
    const Vec2 at = Place(rect);
    for (auto thumb : {ImGuiCol_ScrollbarGrab, ImGuiCol_ScrollbarGrabHovered, ImGuiCol_ScrollbarGrabActive})
        ImGui::PushStyleColor(thumb, ImVec4());
    ImGui::PushStyleVar(ImGuiStyleVar_ScrollbarSize, g_ScrollBarWidth);
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, {0, 0});
    ImGui::SetNextWindowContentSize(To(view.Size()));
    ImGui::BeginChild(IdOf(at, rect.Size()), To(rect.Size()), false,
                      ImGuiWindowFlags_HorizontalScrollbar |
                          (alwaysHorizontal ? ImGuiWindowFlags_AlwaysHorizontalScrollbar : 0) |
                          (alwaysVertical ? ImGuiWindowFlags_AlwaysVerticalScrollbar : 0));
    ImGui::PopStyleVar(2);
    ImGui::PopStyleColor(3);
    DrawThumbs();
    // Another position than the last answer is the caller's wish.
    ImGuiStorage* kept = ImGui::GetStateStorage();
    Vec2 last{kept->GetFloat(1), kept->GetFloat(2)};
    if (position != last) {
        ImGui::SetScrollX(position.x);
        ImGui::SetScrollY(position.y);
    } else {
        position = {ImGui::GetScrollX(), ImGui::GetScrollY()};
    }
    kept->SetFloat(1, position.x);
    kept->SetFloat(2, position.y);
    ImVec2 start = ImGui::GetCursorScreenPos();
    g.origins.push_back(Vec2{start.x, start.y} - view.Position());
    return position;
}
void ImmediateGui::EndScrollView() {
    if (!g.open || g.origins.size() < 2) return;
    ImGui::EndChild();
    g.origins.pop_back();
}

std::string ImmediateGui::TextRow(const std::string& name, std::string text, float width) {
    static float next = 0;
    if (!g.open || g.frame != Clock::FrameCount()) next = 0;
    Rect row{0, next, width, 24};
    next += row.height + 4;
    Label(row, name);
    row.x += width;
    return TextField(row, std::move(text));
}
#endif
