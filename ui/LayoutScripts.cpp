/*
 * Attaches the scripts that a layout's labels ask for to the objects just built from it.
 * PasteLayoutScripts picks the root's menu type, marks the texts, looks up each part's first word
 * in a table of paste functions, and then gathers buttons, images and hit areas into the root's
 * lists. The paste functions fill further lists of the menu, for texts, button labels and
 * textures. The gathering comes last, since the buttons exist only after pasting.
 */
#include "ui/LayoutScripts.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/EventTrigger.h"
#include "features/cards/ListPanelItemLayout.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "framework/layout/LayoutTemplates.h"
#include "framework/layout/LayoutUGUIHitOnly.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/sys/SystemManager.h"
#include "ui/LayoutTemplateBtn.h"
#include "ui/UiButtonNotifyBase.h"
#include "ui/UiPasteMarking.h"
#include "ui/home/UnresponsiveNoAlpha.h"

namespace {
// The position is the value in eUiBtnType, so the entries have to follow its order and reach up to
// Btn00.
constexpr const char* BUTTON_NAMES[] = {"None", "Close", "Ok",  "Decide",  "Cancel",
                                        "Yes",  "No",    "Scr", "Dummy01", "Dummy02"};

template <class T>
void PasteButton(UiMenuBase& menu, SceneObject& object, const std::string& type) {
    // Events arrive at the hit area, while the button sits on the object itself; the relay between
    // them passes the four events on.
    auto* area = object.FindChild(UiButtonAnimeBase::BTN_DEF_RECT_HIT_CHECK);
    if (!area) return LogWarning("the button " + object.Name() + " has no hit_check");
    auto* relay = area->Add<UiButtonNotifyBase>();
    relay->ListenTo(*area->GetOrAdd<EventTrigger>());
    relay->m_NotifyTouchObj = &object;
    Ref<UiButtonAnimeBase> button = object.Add<T>([&](T& made) {
        made.m_HitTarget = area;
        made.m_AnimTarget = object.FindChild(UiButtonAnimeBase::BTN_DEF_RECT_BTN);
        made.m_UiBtnType = ButtonTypeOf(type);
        // Only a type that has m_LayoutRoot gets one, here LayoutTemplateBtn. The cast needs a
        // LayoutTemplateRoot as menu, which PasteLayoutScripts adds when templatebutton is used.
        if constexpr (requires { made.m_LayoutRoot; }) made.m_LayoutRoot = As<LayoutTemplateRoot>(&menu);
    });
    // The callbacks hold a Ref and test it, so an event after the button has gone does nothing.
    for (auto [kind, step] : {std::pair{ePointerEvent::DOWN, &UiButtonAnimeBase::OnDown},
                              std::pair{ePointerEvent::CLICK, &UiButtonAnimeBase::OnClick},
                              std::pair{ePointerEvent::EXIT, &UiButtonAnimeBase::OnExit},
                              std::pair{ePointerEvent::BEGIN_DRAG, &UiButtonAnimeBase::BeginDrag}})
        relay->m_CallbackTrigger.emplace_back(kind, [button, step = step] {
            if (button) (button.Get()->*step)();
        });
}

template <class T>
void Put(std::vector<Ref<T>>& list, size_t index, T* value) {
    // Gaps are filled with empty references: index 3 in a list of one makes it four long, with 1
    // and 2 empty. A taken slot is overwritten.
    if (index >= list.size()) list.resize(index + 1);
    list[index] = value;
}

void PasteText(UiMenuBase& menu, SceneObject& object, const std::string& number) {
    auto index = ParseInt(number);
    // Other numbers count as none given, and the text goes behind the highest slot so far: after a
    // text 5 comes 6. The limit also bounds how far one number can grow the list.
    bool given = index && *index >= 0 && *index < 1000;
    Put(menu.m_TextList, given ? static_cast<size_t>(*index) : menu.m_TextList.size(), object.Get<CanvasText>());
}
void PasteButtonText(UiMenuBase& menu, SceneObject& object, const std::string& type) {
    Put(menu.m_BtnTextList, ButtonTypeOf(type), object.Get<CanvasText>());
}
void PasteButtonText2(UiMenuBase& menu, SceneObject& object, const std::string& type) {
    Put(menu.m_BtnTextList2, ButtonTypeOf(type), object.Get<CanvasText>());
}

void PasteTextureSet(UiMenuBase& menu, SceneObject& object, const std::string& bundle) {
    auto* image = object.Get<RawImageEx>();
    if (!image || bundle.empty()) return LogWarning("the image " + object.Name() + " has no texture to wait for");
    // Each bundle is listed once, and the image and index lists run in step: images from A, B and
    // A give the indices 0, 1 and 0.
    auto& sets = menu.m_ABTexList;
    auto index = std::find(sets.begin(), sets.end(), bundle) - sets.begin();
    if (index == static_cast<ptrdiff_t>(sets.size())) sets.push_back(bundle);
    image->SetUvRect({0, 0, 1, 1});
    menu.m_PasteImageList.push_back(image);
    menu.m_PasteTexIndices.push_back(static_cast<int32_t>(index));
}

// Enlarges a picture that covers the screen the layouts are made for, until it covers one of another shape too.
class ScreenCover : public Component {
public:
    void LateUpdate() override {  // the layout places it first
        Vec2 screen = SystemManager::AdjustScale;
        // The longer side over the shorter: (0.8, 1) gives 1.25. The floor of 0.01 keeps a zero
        // from being the divisor.
        float scale = std::max(screen.x, screen.y) / std::max(std::min(screen.x, screen.y), 0.01f);
        if (Owner()->Parent() && Owner()->Parent()->GetAbove<ScreenCover>()) scale = 1;  // which enlarges it already
        if (Owner()->LocalScale().x != scale) Owner()->SetLocalScale({scale, scale, 1});
    }
};
void PasteCover(UiMenuBase&, SceneObject& object, const std::string&) { object.Add<ScreenCover>(); }
void PasteTouchMask(UiMenuBase&, SceneObject& object, const std::string&) { object.Add<UnresponsiveNoAlpha>(); }

constexpr std::pair<const char*, void (*)(UiMenuBase&, SceneObject&, const std::string&)> SCRIPTS[] = {
    {"button", &PasteButton<UiButtonAnimeBase>},
    {"templatebutton", &PasteButton<LayoutTemplateBtn>},
    {"text", &PasteText},
    {"buttontext", &PasteButtonText},
    {"buttontext2", &PasteButtonText2},
    {"texture", &PasteTextureSet},
    {"cover", &PasteCover},
    {"touchmask", &PasteTouchMask},
};

template <class T>
void Collect(SceneObject& root, std::vector<Ref<T>>& list) {
    auto found = root.GetAllBelow<T>();
    list.assign(found.begin(), found.end());
}
}  // namespace

eUiBtnType ButtonTypeOf(const std::string& name) {
    for (int32_t i = 0; i < eUiBtnType::Btn00; ++i)
        if (name == BUTTON_NAMES[i]) return static_cast<eUiBtnType>(i);
    // Btn07 gives the seventh value after Btn00; numbers outside the enum's range end as None.
    auto number = name.starts_with("Btn") ? ParseInt(name.substr(3)) : std::nullopt;
    bool known = number && *number >= 0 && *number < eUiBtnType::Num - eUiBtnType::Btn00;
    return known ? static_cast<eUiBtnType>(eUiBtnType::Btn00 + *number) : eUiBtnType::None;
}
std::string ButtonTypeName(eUiBtnType type) {
    if (type < 0 || type >= eUiBtnType::Num) return "None";
    return type < eUiBtnType::Btn00 ? BUTTON_NAMES[type] : "Btn" + ToTextPadded(type - eUiBtnType::Btn00, 2);
}

void PasteLayoutScripts(SceneObject& root, const std::vector<LayoutPart>& parts) {
    const auto uses = [&](const char* word) {
        // A part needs at least one word here; MakeTemplate drops labels without one.
        return std::ranges::any_of(parts, [&](auto& part) { return part.words[0] == word; });
    };
    UiMenuBase* menu = uses("templatebutton") ? root.Add<LayoutTemplateRoot>()
                       : uses("unitpanel")    ? root.Add<ListPanelUnit01Layout>()
                       : uses("itempanel")    ? root.Add<ListPanelItemLayout>()
                                              : root.Add<UiMenuBase>();
    for (auto* text : root.GetAllBelow<CanvasText>()) text->Owner()->Add<UiPasteTextMarking>();
    for (auto& part : parts) {
        for (auto& [word, paste] : SCRIPTS)
            if (part.words[0] == word) paste(*menu, *part.object, part.words.size() > 1 ? part.words[1] : "");
        // A last word fit lets a size of 24 shrink down to 12. In a text without a number it is
        // also handed over as the number, which fails to parse, so the text is appended.
        auto* text = part.words.back() == "fit" ? part.object->Get<CanvasText>() : nullptr;
        if (text) text->SetBestFit(true, text->FontSize() / 2, text->FontSize());
    }
    menu->m_ScrollSp = root.GetBelow<LayoutUGUIScrollSupport>();
    Collect(root, menu->m_ButtonList);
    Collect(root, menu->m_RawImageList);
    Collect(root, menu->m_HitOnlyList);
    menu->m_HasCacheList = true;
}
