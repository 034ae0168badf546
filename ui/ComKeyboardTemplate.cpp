#include "ui/ComKeyboardTemplate.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasButton.h"
#include "engine/scene/TemplateStore.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/PictureAtlas.h"
#include "ui/ComKeyboard.h"

namespace {
SceneObject* Box(SceneObject* parent, const char* name, Rect at) {  // measured from the parent's middle, y up
    auto* object = SceneObject::CreateRect(name, parent);
    object->GetRect()->SetAnchoredPosition({at.x, at.y});
    object->GetRect()->SetSizeDelta(at.Size());
    return object;
}

SceneObject* Picture(SceneObject* parent, const char* name, Rect at, const char* picture, Color color = {}) {
    auto* object = Box(parent, name, at);
    auto* image = object->Add<PictureImage>();
    PictureAtlas::Show(*image, picture);
    image->SetColor(color);
    return object;
}

CanvasText* Text(SceneObject* parent, const char* name, Rect at, int32_t size, eTextAnchor anchor, Color color = {}) {
    auto* text = Box(parent, name, at)->Add<CanvasText>();
    text->SetFontSize(size);
    text->SetAnchor(anchor);
    text->SetColor(color);
    text->SetRaycastTarget(false);
    return text;
}

struct LinesRow {
    const char *board, *field;
    Rect place;
    float infoUp, infoUpHeight, info;  // y of the texts above and below
    float top;                         // how far the letters begin above the field's edge
    int32_t size;
};
constexpr LinesRow LINES[] = {{"InputFieldBoard", "InputField", {0, 0, 720, 72}, 80, 64, -62, 10, 28},
                              {"InputAreaBoard3", "InputArea3", {0, 12, 720, 136}, 112, 48, -76, 12, 26},
                              {"InputAreaBoard5", "InputArea5", {0, 8, 720, 204}, 142, 48, -114, 14, 26}};

void BuildLines(SceneObject& root, ComKeyboard& panel, int32_t index) {
    auto& row = LINES[index];
    auto lines = panel.LinesOf(index);
    bool single = index == ComKeyboard::FIELD;
    lines.board = Picture(&root, row.board, row.place, "inset");
    auto* field = Box(&root, row.field,
                      {row.place.x, row.place.y - row.top / 2, row.place.width - 28, row.place.height - row.top - 24});
    auto* frame = Box(field, "Frame", {-14, row.top / 2, row.place.width, row.place.height});
    frame->GetRect()->SetAnchors({0, 0.5f});
    frame->GetRect()->SetPivot({0, 0.5f});
    frame->Add<HitArea>();  // the whole picture takes touches, not only the lines in it
    auto letters = [&](const char* name, Color color) {
        auto* text =
            Text(field, name, {}, row.size, single ? eTextAnchor::MIDDLE_LEFT : eTextAnchor::UPPER_LEFT, color);
        auto* rect = text->Owner()->GetRect();
        rect->Fill();
        rect->SetOffsetMin({10, 0});
        rect->SetOffsetMax({-10, row.top});
        return text;
    };
    lines.placeholder = letters("Placeholder", {1, 1, 1, 0.4f});
    auto* text = letters("Text", {});
    if (!single) text->SetBestFit(true, 10, row.size);  // until the end it may be longer than what is sent
    lines.field = field->Add<InputField>([&](InputField& made) {
        made.m_TextComponent = text;
        made.m_Placeholder = lines.placeholder;
        made.m_MultiLine = !single;
    });
    Ref<ComKeyboard> self = &panel;
    lines.field->m_OnValueChanged.Add([self](const std::string& now) {
        if (self) self->OnValueChanged(now);
    });
    lines.field->m_OnEndEdit.Add([self](const std::string& now) {
        if (self) self->OnEndEdit(now);
    });
    lines.infoUp = Text(&root, "InfoUp", {0, row.infoUp, 720, row.infoUpHeight}, 20, eTextAnchor::MIDDLE_CENTER);
    lines.info = Text(&root, "Info", {0, row.info, 720, 32}, 20, eTextAnchor::MIDDLE_CENTER, {1, 0.89f, 0.55f, 1});
}

void BuildButton(SceneObject& root, ComKeyboard& panel, ComKeyboard::Button button, const std::string& name, Vec2 at,
                 const char* picture, const char* label, void (ComKeyboard::*click)()) {
    auto look = [&](const std::string& part, float light) {
        auto* object = Picture(&root, part.c_str(), {at.x, at.y, 220, 64}, picture, {light, light, light, 1});
        Text(object, "Label", {0, 0, 200, 60}, 24, eTextAnchor::MIDDLE_CENTER)->SetText(label);
        object->Add<ComKeyboardMouseOver>();
        return object;
    };
    button.normal = look(name, 1);
    button.over = look(name + "Over", 0.7f);
    button.normal->Add<CanvasButton>()->m_OnClick.Add([self = Ref<ComKeyboard>(&panel), click] {
        if (self) (self.Get()->*click)();
    });
}

void Build(SceneObject& root) {
    root.GetOrAdd<CanvasRect>()->Fill();
    auto* canvas = root.Add<Canvas>([](Canvas& made) { made.m_SortingOrder = 90; });
    auto* panel = root.Add<ComKeyboard>();
    panel->m_Canvas = canvas;
    Picture(&root, "Shade", {0, 0, 4000, 4000}, "white", {0.02f, 0.03f, 0.08f, 0.72f});
    panel->m_Panel = Picture(&root, "Panel", {0, 0, 840, 400}, "panel");
    panel->m_PanelLarge = Picture(&root, "PanelLarge", {0, 0, 840, 480}, "panel");
    panel->m_HeaderText = Text(&root, "Header", {0, 152, 640, 48}, 30, eTextAnchor::MIDDLE_CENTER);
    for (int32_t i = 0; i < ComKeyboard::LAYOUTS; ++i) BuildLines(root, *panel, i);
    for (int32_t set = 0; set < ComKeyboard::eBtnSetType::NUM; ++set) {
        std::string number = set ? "2" : "";
        float y = set ? -180.0f : -140.0f;
        BuildButton(root, *panel, panel->SubmitButton(set), "Submit" + number, {-130, y}, "button", "決定",
                    &ComKeyboard::OnClickSubmit);
        BuildButton(root, *panel, panel->CancelButton(set), "Cancel" + number, {130, y}, "button_grey", "キャンセル",
                    &ComKeyboard::OnClickCancel);
    }
}
}  // namespace

void RegisterKeyboardTemplate() {
    static bool done = false;
    if (!std::exchange(done, true)) TemplateStore::Register("Scripts/ComKeyboard", Build);
}
