#include "features/profile/StatusFrame.h"

#include "assets/GameSound.h"
#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "features/profile/StatusCharaList.h"
#include "features/profile/StatusPlateList.h"
#include "framework/screen/MenuButton.h"
#include "game/UtilGame.h"
#include "ui/ComInput.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Arrow = StatusFrameRes::eArrow;

// --- The layouts

void StatusFrameRes::ContLoad() {
    using On = eCanvasType;
    m_UiArrowObject[eArrow::LEFT] = CreateUI(UI_LARROW_PATH, On::TOP, true, AnchorPosition::LEFT_CENTER);
    m_UiArrowObject[eArrow::RIGHT] = CreateUI(UI_RARROW_PATH, On::TOP, true, AnchorPosition::RIGHT_CENTER);
    m_IndicatorObject = CreateUI(UI_INDICATOR_PATH, On::TOP, true, AnchorPosition::CENTER_BOTTOM);
    m_BgLayout = CreateUI(BG_LAYOUT, On::NONE, true);
}
bool StatusFrameRes::IsResReady() {
    for (auto& arrow : m_UiArrowObject)
        if (arrow && !arrow->ChkInitLayout()) return false;
    return HomeResBase::IsResReady();
}
void StatusFrameRes::Destroy() {
    HomeResBase::Destroy();
    m_UiArrowObject[eArrow::LEFT] = m_UiArrowObject[eArrow::RIGHT] = m_IndicatorObject = m_BgLayout = nullptr;
}

// --- Arrows, dots and background

void StatusFrameForm::ContInitStart() {
    if (!m_Res) return;
    auto& res = *m_Res;
    res.m_UiArrowObject[Arrow::LEFT]->SetInOutLayer("root_mw_status_user_pl_cl_set_mw_status_user_pl_cl");
    res.m_UiArrowObject[Arrow::RIGHT]->SetInOutLayer("root_mw_status_user_pl_cr_set_mw_status_user_pl_cr");
    res.m_BgLayout->SetInOutLayer("root_res_bg_0000000_set_res_bg_0000000");
    res.m_IndicatorObject->SetInOutLayer("root_mw_status_user_bc_set_mw_status_user_bc");
    for (auto& arrow : res.m_UiArrowObject) {
        arrow->SetActive(true);
        arrow->AfterClick(Late(this, &StatusFrameForm::CallBackBtnAction));
    }
    res.m_UiArrowObject[Arrow::LEFT]->SetLayerDisp("sw_set_mw_status_user_pl_cl_set_mw_status_legion_tapestry", false);
    res.m_IndicatorObject->SetImageDisp("img_mw_list_obi_2", false);
    res.m_UiArrowObject[Arrow::LEFT]->SetSibilingLayerAnime("sw_set_mw_status_user_pl_cl_con_btn_10", "logo_act",
                                                            "loen_act", true);
    res.m_UiArrowObject[Arrow::RIGHT]->SetSibilingLayerAnime("sw_set_mw_status_user_pl_cr_con_btn_06", "logo_act",
                                                             "loen_act", true);
    m_InitEndFlag = true;
}

void StatusFrameForm::Open() {
    if (!m_InitEndFlag) return;
    m_Res->m_BgLayout->SetCanvasType(GameUiObject::eCanvasType::TOP);
    ArrowActive(true);
    SetInOutAnim(true);
    AllButtonTouchSet(true);
    SetIndicatorTexture();
    m_IsOpen = true;
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
}

void StatusFrameForm::SetInOutAnim(bool isIn) {
    if (!m_InitEndFlag || !m_Res->m_BgLayout) return;
    for (auto& arrow : m_Res->m_UiArrowObject) isIn ? arrow->SetInOutAnimInReq() : arrow->SetInOutAnimOutReq();
    auto &dots = *m_Res->m_IndicatorObject, &back = *m_Res->m_BgLayout;
    isIn ? dots.SetInOutAnimInReq() : dots.SetInOutAnimOutReq();
    isIn ? back.SetInOutAnime("s_00", "e_00") : back.SetInOutAnime("s_02", "e_02");
    back.SetRaycastTargetTemp(isIn);
}

void StatusFrameForm::AllButtonTouchSet(bool touchEnable) {
    if (!m_Res) return;
    for (auto& arrow : m_Res->m_UiArrowObject)
        if (arrow)
            for (auto& button : arrow->ButtonList()) button->SetEnableTouch(touchEnable);
}
void StatusFrameForm::ArrowActive(bool active) {
    if (!m_Res) return;
    for (auto& arrow : m_Res->m_UiArrowObject)
        if (arrow) arrow->SetActive(active);
}

void StatusFrameForm::SetDot(int32_t page, bool current) {
    static constexpr const char* DOTS[] = {"img_m_unit_tab_base_01_a", "img_m_unit_tab_base_01_b",
                                           "img_m_unit_tab_base_01_c"};
    if (page < 0 || page > 2 || !m_Res || !m_Res->m_IndicatorObject) return;
    m_Res->m_IndicatorObject->SetTextureSlice(DOTS[page],
                                              current ? "img_m_unit_tab_base_01" : "img_m_unit_tab_base_00");
}
void StatusFrameForm::SetIndicatorTexture() {
    for (int32_t page = 0; page < 3; ++page) SetDot(page, page == 0);
}
void StatusFrameForm::SwitchIndicatorTexture() {
    if (!m_Frame) return;
    SetDot(m_Frame->PrevPage(), false);
    SetDot(m_Frame->Page(), true);
}

void StatusFrameForm::CallBackBtnAction(eUiBtnType type) {
    const auto now = static_cast<float>(Clock::GameSeconds());
    if (!m_Frame || now - m_BtnTime < BTN_INTERVAL) return;
    m_BtnTime = now;
    if (type != eUiBtnType::Btn06 && type != eUiBtnType::Btn10) return;
    ComInput::Instance()->SetAndroidBackKeyStop();
    const int32_t page = m_Frame->Page(), count = StatusFrame::ePage::NONE;
    if (page < 0 || page >= count) return;
    m_Frame->SetPrevPage(m_Frame->Page());
    m_Frame->SetPage(static_cast<StatusFrame::ePage>((page + (type == eUiBtnType::Btn06 ? 1 : count - 1)) % count));
    SwitchIndicatorTexture();
}

// --- The pages

void StatusFrame::ResInsert() {
    m_Res = ResCreate<StatusFrameRes>();
    MenuHomeBase::ResInsert();
}
void StatusFrame::FormInsert() {
    m_Ready = true;
    m_Form = FormCreate<StatusFrameForm>();
    m_Form->m_Frame = this;
    m_Form->SetResBase(m_Res);
}
void StatusFrame::Destroy() {
    m_BarsOff.Set(false);
    m_Fills.Set(false);
    MenuHomeBase::Destroy();
}
void StatusFrame::SetActive(bool active) {
    m_IsActive = active;
    MenuHomeBase::SetActive(active);
}

void StatusFrame::ClosePage(ePage page) {
    if (page == ePage::PLATE && m_PlateListForm) m_PlateListForm->Close();
    if (page == ePage::CHARA && m_CharaListForm) m_CharaListForm->Close();
}

bool StatusFrame::IsPageClosed() const {
    if (m_Step != eStep::IDLE) return false;
    return (m_Page == ePage::PLATE && m_PlateListForm->IsClose()) ||
           (m_Page == ePage::CHARA && m_CharaListForm->IsClose());
}

void StatusFrame::StopOpening() {
    if (!IsOpening()) return;
    m_Step = eStep::NONE;
    m_BarsOff.Set(false);
}

void StatusFrame::ContMain() {
    if (m_IsActive) ContFrame();
    m_BarsOff.Set(m_IsActive && IsOpening());
    m_Fills.Set(m_Form && m_Form->IsOpen());
    ShowFigure(!m_Fills.IsCovered());
}
void StatusFrame::ContFrame() {
    switch (m_Step) {
        case eStep::NONE:
        case eStep::IDLE:
            break;
        case eStep::MAIN_SETTING:
        case eStep::PLATE_SETTING:
        case eStep::CHARA_SETTING:
            if (const auto page = static_cast<ePage>(m_Step - eStep::MAIN_SETTING); m_PrevPage != page) {
                m_PrevPage == ePage::MAIN ? ShowMain(false) : ClosePage(m_PrevPage);
                m_PrevPage = page;
            }
            // The layouts of the page may still be loading.
            if (m_Step == eStep::PLATE_SETTING && !m_PlateListForm->IsInitEnd()) break;
            if (m_Step == eStep::CHARA_SETTING && !m_CharaListForm->IsInitEnd()) break;
            if (!m_Form->IsOpen()) {  // closed since it was turned
                ClosePage(m_Page);
                m_Step = eStep::IDLE;
                break;
            }
            if (m_Step == eStep::MAIN_SETTING) ShowMain(true);
            if (m_Step == eStep::PLATE_SETTING) OpenPlate();
            if (m_Step == eStep::CHARA_SETTING) OpenChara();
            SetCommonUiTopOrder();
            m_Step = eStep::IDLE;
            break;
        default:
            ContStep();
    }
    if (m_Page != ePage::NONE && !std::exchange(m_InitDispCompFlg, true))
        m_Step = static_cast<eStep>(int32_t(eStep::MAIN_SETTING) + m_Page);
    ContPage();
}

void StatusFrame::CreatePlateActions(StatusPlateListForm& form) {
    form.GetFavoritePlateAct = [self = Ref<StatusFrame>(this)](int64_t userId, int16_t getType, auto done) {
        if (self) self->ComCreate<NetEventPlateGetEventPlateComAccess>()->SetSendData(userId, getType, std::move(done));
    };
}
void StatusFrame::CreateCharaActions(StatusCharaListForm& form) {
    form.GetFavoriteCharaAct = [self = Ref<StatusFrame>(this)](int64_t userId, auto done) {
        if (self) self->ComCreate<NetUserGetProfileFavoriteCharaCorpsComAccess>()->SetSendData(userId, std::move(done));
    };
}

// --- What covers what

void StatusFrame::SetCommonUiTopOrder() {
    if (!m_Res) return;
    for (auto* object : {m_Res->m_UiArrowObject[Arrow::LEFT].Get(), m_Res->m_UiArrowObject[Arrow::RIGHT].Get(),
                         m_Res->m_IndicatorObject.Get()})
        if (object) object->Root()->SetLastSibling();
}
void StatusFrame::PlaceAround(int32_t bgIndex, int32_t max, bool moveBg) {
    m_Fills.Set(false);  // it is the newest again
    if (!m_Res || !m_Res->m_BgLayout) return;
    if (moveBg) m_Res->m_BgLayout->Root()->SetSiblingIndex(std::max(bgIndex, 0));
    for (auto* object : {m_Res->m_UiArrowObject[Arrow::LEFT].Get(), m_Res->m_UiArrowObject[Arrow::RIGHT].Get(),
                         m_Res->m_IndicatorObject.Get()})
        object->Root()->SetSiblingIndex(max + 1);
}
