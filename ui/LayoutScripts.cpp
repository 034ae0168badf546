#include "ui/LayoutScripts.h"

#include "engine/base/Number.h"
#include "engine/canvas/EventTrigger.h"
#include "framework/layout/LayoutTemplates.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiButtonNotifyBase.h"

namespace {
void PasteButton(SceneObject& object, const std::string& type) {
    auto* area = object.FindChild(UiButtonAnimeBase::BTN_DEF_RECT_HIT_CHECK);
    if (!area) return LogWarning("the button " + object.Name() + " has no hit_check");
    auto* relay = area->Add<UiButtonNotifyBase>();
    relay->ListenTo(*area->GetOrAdd<EventTrigger>());
    relay->m_NotifyTouchObj = &object;
    Ref<UiButtonAnimeBase> button = object.Add<UiButtonAnimeBase>([&](UiButtonAnimeBase& made) {
        made.m_HitTarget = area;
        made.m_AnimTarget = object.FindChild(UiButtonAnimeBase::BTN_DEF_RECT_BTN);
        made.m_UiBtnType = eUiBtnType(ButtonTypeOf(type));
    });
    for (auto [kind, step] : {std::pair{ePointerEvent::DOWN, &UiButtonAnimeBase::OnDown},
                              std::pair{ePointerEvent::CLICK, &UiButtonAnimeBase::OnClick},
                              std::pair{ePointerEvent::EXIT, &UiButtonAnimeBase::OnExit},
                              std::pair{ePointerEvent::BEGIN_DRAG, &UiButtonAnimeBase::BeginDrag}})
        relay->m_CallbackTrigger.emplace_back(kind, [button, step = step] {
            if (button) (button.Get()->*step)();
        });
}
}  // namespace

int32_t ButtonTypeOf(const std::string& name) {
    static const char* const NAMES[] = {"None", "Close", "Ok", "Decide", "Cancel", "Yes", "No", "Scr", "Dummy01", "Dummy02"};
    for (int32_t i = 0; i < eUiBtnType::Btn00; ++i)
        if (name == NAMES[i]) return i;
    auto number = name.starts_with("Btn") ? ParseInt(name.substr(3)) : std::nullopt;
    return number && *number >= 0 && *number < eUiBtnType::Num - eUiBtnType::Btn00 ? eUiBtnType::Btn00 + *number
                                                                                  : eUiBtnType::None;
}

void PasteLayoutScripts(SceneObject&, const std::vector<LayoutPart>& parts) {
    for (auto& part : parts)
        if (part.words[0] == "button") PasteButton(*part.object, part.words.size() > 1 ? part.words[1] : "");
}
