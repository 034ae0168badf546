#include "features/options/ConfigLayoutForm.h"

#include "assets/UiDLTexture.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "features/options/ConfigPageForm.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "scenes/SceneHome.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Part = ConfigLayoutRes::eLayoutAnchorPos;

namespace {
constexpr const char* BG_ASET_PATH = "res_bg_0000000_set";
}

ConfigLayoutForm::ConfigLayoutForm() : m_BgTexture(New<UiDLTexture>()) { JobAdd(&ConfigLayoutForm::JobExec); }
ConfigLayoutForm::~ConfigLayoutForm() = default;
Ptr<ConfigLayoutForm> ConfigLayoutForm::Setup(Ptr<ConfigLayoutRes> res) {
    m_Res = std::move(res);
    m_UiObj = &m_Res->UiObject(Part::fc);
    return this;
}
void ConfigLayoutForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
    m_BgTexture->Release();
}
void ConfigLayoutForm::SetActive(bool active) {
    for (int32_t part = 0; part < Part::NUM; ++part) m_Res->UiObject(part).SetRaycastTargetTemp(active);
}

void ConfigLayoutForm::JobExec() {
    switch (m_Mode) {
        case MODE::INIT:
            for (int32_t part = 0; part < Part::NUM; ++part)
                m_Res->UiObject(part).SetButtonCallbackAll(
                    {},
                    [self = Ref<ConfigLayoutForm>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
                        if (self) self->CallBackBtnDecideLayout(args.BtnType(), args.Id());
                    },
                    {}, part);
            if (auto* support = m_UiObj->UiBase()->ScrollSp()) m_ScrollRect = support->m_scrollRect;
            m_Mode = MODE::BTN_INIT;
            break;
        case MODE::BTN_INIT:
            LoadBackground();
            SetBandAnim("s_00", "e_00");
            m_TabKind = FirstTab();
            for (int32_t part = 0; part < Part::NUM; ++part)
                for (auto& button : m_Res->UiObject(part).ButtonList())
                    if (button) InitBtnLayout(button->UiBtnType(), part);
            TabChange(m_TabKind);
            m_Mode = MODE::UPDATE;
            break;
        case MODE::UPDATE:
            if (!m_ScrollRect || !GageTouchDecision || GageTouchDecision() == m_ScrollHeld) break;
            m_ScrollHeld = !m_ScrollHeld;
            if (m_ScrollHeld)
                m_ScrollRect->m_Vertical = false;
            else if (auto* support = m_UiObj->UiBase()->ScrollSp())
                support->EndAddView();  // as its content needs it
            break;
        default:
            break;
    }
}

void ConfigLayoutForm::LoadBackground() {
    Ref<RawImageEx> image = m_UiObj->GetRawImageEx("res_bg");
    if (!image) return;
    m_BgTexture->LoadAsyncBG(BG_ASET_PATH, [image](UiDLTexture* texture) {
        if (!image || !texture->IsFound()) return;
        texture->GetTextureData(image);
        image->SetUvRect(UiDLTexture::UV_RECT_DEFAULT);
    });
}
void ConfigLayoutForm::SetBandAnim(const char* from, const char* to) {
    for (int32_t part : {Part::bc, Part::tc}) m_Res->UiObject(part).SetInOutAnimReq(from, to);
}
void ConfigLayoutForm::SetOutAnim() { SetBandAnim("s_02", "e_02"); }

// --- Tabs

void ConfigLayoutForm::SetTab(int32_t index, int32_t button, bool chosen) {
    GameUiObject& part = m_Res->UiObject(index);
    ConfigSwitch::SetSlice(part, button, chosen ? "btn_mw_option_tab_on" : "btn_mw_option_tab_off");
    part.SetButtonEnableTouch(ConfigSwitch::Btn(button), !chosen);
}

void ConfigLayoutForm::InitBtnLayout(eUiBtnType btn, int32_t index) {
    const sPage* page = PageOfButton(ConfigSwitch::Number(btn));
    if (!page) return;
    GameUiObject& part = m_Res->UiObject(index);
    part.SetBtnText(btn, UiMes(page->label));
    SetTab(index, page->button, page->tab == m_TabKind);
    part.GetButton(btn)->SetOnClickSeReq(eSeSys::TAB_SELECT);
}

ConfigLayoutForm::eTabKind ConfigLayoutForm::FirstTab() const {
    const auto given = SceneHome::NowSceneArgment();
    const auto* argument = As<sConfigTransitionArgument>(given);
    const sPage* page = argument ? FindPage(argument->tab) : nullptr;
    if (page) page = PageOfButton(page->button);
    return page ? page->tab : eTabKind(eTabKind::VOLUME);
}

void ConfigLayoutForm::CallBackBtnDecideLayout(eUiBtnType type, int32_t index) {
    HidePanelFunc(m_TabKind);
    SetTab(index, FindPage(m_TabKind)->button, false);
    if (const sPage* page = PageOfButton(ConfigSwitch::Number(type)))
        m_TabKind = page->tab;
    else if (type == eUiBtnType::Scr)
        SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
    SetTab(index, FindPage(m_TabKind)->button, true);
    TabChange(m_TabKind);
}

// --- The page

void ConfigLayoutForm::AddScroll(GameUiObject* obj) {
    const auto* guide = obj->GetRawImageEx("col");
    AddScrollRange({obj}, {{1, guide ? guide->Owner()->GetRect()->Height() * guide->Owner()->LocalScale().y : 0}});
}
void ConfigLayoutForm::AddScrollRange(const std::vector<Ptr<GameUiObject>>& obj, const std::vector<Vec2>& colSize) {
    auto* support = m_UiObj->UiBase()->ScrollSp();
    if (!support) return;
    support->RemoveAllView(false);
    support->BeginAddView();
    for (size_t i = 0; i < obj.size() && i < colSize.size(); ++i)
        support->AddViewV(obj[i]->Root(), colSize[i].x, colSize[i].y);
    support->EndAddView();
}
