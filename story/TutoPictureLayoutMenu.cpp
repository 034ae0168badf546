#include "story/TutoPictureLayoutMenu.h"

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "data/Records.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Path.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "story/MenuTutoPictureStack.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/WebViewLayoutStack.h"

namespace {
using Btn = eUiBtnType;
constexpr int32_t CLICK_SOUND = 2, CLOSE_TEXT = 133, DETAIL_TEXT = 134, SPECIAL_TEXT = 135;
}  // namespace

// --- The menu

void TutoPictureLayoutMenu::SetTextureList(const std::vector<std::string>& paths) {
    m_Texture = std::make_shared<std::vector<Page>>(paths.size());
    for (size_t i = 0; i < paths.size(); ++i) {
        auto arrived = [pages = m_Texture, i](const std::shared_ptr<Texture>& texture) {
            (*pages)[i] = {true, texture};
        };
        if (SafePath("", paths[i]))
            ComImageLoad::SetRequest(paths[i], m_Scope.Bind(arrived));
        else
            arrived(nullptr);
    }
}
void TutoPictureLayoutMenu::SetDetailUrl(std::string url, bool flg) {
    m_Settings.push_back([url = std::move(url), flg](auto& form) { form.SetDetailUrl(url, flg); });
}
void TutoPictureLayoutMenu::SetTranList(std::vector<BannerList> list) {
    m_Settings.push_back([list = std::move(list)](auto& form) { form.SetTranList(list); });
}
void TutoPictureLayoutMenu::SetUserButton(std::string btn_name_l, std::string btn_name_r, UserButtonOnClick on_click) {
    m_Settings.push_back(
        [btn_name_l, btn_name_r, on_click](auto& form) { form.SetUserButton(btn_name_l, btn_name_r, on_click); });
}
void TutoPictureLayoutMenu::SetSpecialConfirmButton(UserButtonOnClick on_click) {
    m_Settings.push_back([on_click](auto& form) { form.SetSpecialConfirmButton(on_click); });
}
void TutoPictureLayoutMenu::Close() {
    m_ReqClose = true;
    if (m_Form) m_Form->ReqClose();
}

void TutoPictureLayoutMenu::ResInsert() {
    MenuHomeBase::ResInsert();
    m_Res = ResCreate<TutoPictureLayoutRes>();
}
void TutoPictureLayoutMenu::FormInsert() {
    m_Form = FormCreate<TutoPictureLayoutForm>();
    m_Form->SetResBase(m_Res);
    m_Form->SetTextureList(m_Texture);
    for (auto& set : m_Settings) set(*m_Form);
    if (m_ReqClose) m_Form->ReqClose();
    m_Form->m_BackKey.Set(Late(m_Form.Get(), &TutoPictureLayoutForm::CallbackAndroidBackBtn_PictureLayout));
}

void TutoPictureLayoutRes::Destroy() {
    m_RootLayout = nullptr;
    HomeResBase::Destroy();
}

// --- The form

void TutoPictureLayoutForm::SetDetailUrl(std::string url, bool flg) {
    m_DetailUrl = std::move(url);
    m_BrowseFlg = flg;
}
void TutoPictureLayoutForm::SetTranList(std::vector<BannerList> list) { m_BannerList = std::move(list); }
void TutoPictureLayoutForm::SetUserButton(std::string btn_name_l, std::string btn_name_r, UserButtonOnClick on_click) {
    m_UserBtnNameLeft = std::move(btn_name_l);
    m_UserBtnNameRight = std::move(btn_name_r);
    m_UserBtnOnClick = std::move(on_click);
    m_SpecialConfirmFlag = false;
}
void TutoPictureLayoutForm::SetSpecialConfirmButton(UserButtonOnClick on_click) {
    m_UserBtnOnClick = std::move(on_click);
    m_SpecialConfirmFlag = true;
}

void TutoPictureLayoutForm::Close() {
    m_StepReq = eStep::RELEASE;
    if (m_Shown) m_Res->m_RootLayout->SetInOutAnimOutReq();
}

void TutoPictureLayoutForm::ContWaitMain() {
    if (m_Step < eStep::RELEASE && m_StepReq != eStep::RELEASE && (PageNum() == 0 || std::exchange(m_ReqClose, false)))
        Close();
    if (m_StepReq == eStep::RELEASE) {
        m_Step = eStep::RELEASE;
        m_StepReq = eStep::WAIT;
    }
    switch (m_Step) {
        case eStep::FIRST_LOAD:
            if (!m_Shown && (m_Texture->front().arrived || !ComImageLoad::IsAccess(ComImageLoad::PATIENCE)))
                InitLayout();
            if (m_Shown) TurnPage(0);
            break;
        case eStep::WAIT:
            if (m_StepReq != m_Step) m_Step = std::exchange(m_StepReq, eStep::WAIT);
            break;
        case eStep::NEXT_PAGE:
            TurnPage(m_DispPanelIndex + 1);
            break;
        case eStep::PREV_PAGE:
            TurnPage(m_DispPanelIndex - 1);
            break;
        case eStep::RELEASE:
            if (m_Shown && !m_Res->m_RootLayout->ChkInOutAnimOutComp()) break;
            m_Step = m_StepReq = eStep::END;
            m_BackKey.Clear();
            MenuMan::MenuStackPop(MenuMan::FindStackType<MenuTutoPictureStack>());
            break;
        default:
            break;
    }
}

void TutoPictureLayoutForm::InitLayout() {
    GameUiObject& layout = *m_Res->m_RootLayout;
    m_MenuButton->AddButton(&layout, Late(this, &TutoPictureLayoutForm::CallbackBtnClick));
    m_Dot.Init(&layout, PageNum());
    InitButtons();
    m_Shown = true;
    layout.SetImageDisp("layer", false, "res_tutorial");  // until it comes
    layout.SetButtonVisible(Btn::Btn03, false);
    layout.SetCanvasType(GameUiObject::eCanvasType::OVER);
    layout.SetInOutLayer("root_tutorial_02_sub_tutorial_sequence_pnl");
    layout.SetInOutAnimInReq();
    layout.SetLayerAnime("sw_anim_tutorial_arrow_con_btn_03", "logo_act", "loen_act", true);
    GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
}

void TutoPictureLayoutForm::InitButtons() {
    GameUiObject& layout = *m_Res->m_RootLayout;
    auto set = [&](eUiBtnType type, bool shown, const std::string& text = {}) {
        layout.SetButtonVisible(type, shown);
        if (shown && !text.empty()) layout.SetBtnText(type, text);
    };
    auto mes = [](int32_t number) { return UiMes(number); };
    const bool special = m_SpecialConfirmFlag, user = IsUserButtonMode(), banners = !m_BannerList.empty();
    const bool two = !special && (!m_DetailUrl.empty() || banners || user);
    set(Btn::Btn00, !special && !two, mes(CLOSE_TEXT));
    set(Btn::Btn01, two, user ? m_UserBtnNameLeft : mes(banners ? ui_MissionToTargetDisp : DETAIL_TEXT));
    set(Btn::Btn02, two, user ? m_UserBtnNameRight : mes(CLOSE_TEXT));
    set(Btn::Btn04, PageNum() > 1);
    set(Btn::Btn05, special, mes(DETAIL_TEXT));
    set(Btn::Btn06, special, mes(SPECIAL_TEXT));
    set(Btn::Btn07, special, mes(CLOSE_TEXT));
    for (auto type : {Btn::Btn00, Btn::Btn07})
        if (auto* button = layout.GetButton(type)) button->SetOnClickSeReq(CLICK_SOUND);
}

// Waits for the page's picture; there is nothing before the first page and after the last one.
void TutoPictureLayoutForm::TurnPage(int32_t page) {
    if (page >= 0 && page < PageNum()) {
        auto& picture = (*m_Texture)[page];
        if (!picture.arrived) return;
        GameUiObject& layout = *m_Res->m_RootLayout;
        m_Dot.Set(m_DispPanelIndex, false);
        m_Dot.Set(page, true);
        m_DispPanelIndex = page;
        layout.SetTextureChange("layer", picture.texture, "res_tutorial");
        layout.SetImageDisp("layer", picture.texture != nullptr, "res_tutorial");
        layout.SetButtonVisible(Btn::Btn03, page > 0);
        layout.SetButtonVisible(Btn::Btn04, page + 1 < PageNum());
        if (page < static_cast<int32_t>(m_BannerList.size()))
            layout.SetButtonEnableTouchAndGray(Btn::Btn01, m_BannerList[page].tranType != 0);
    }
    m_Step = eStep::WAIT;
}

void TutoPictureLayoutForm::OpenDetail() {
    if (m_DispPanelIndex < static_cast<int32_t>(m_BannerList.size()))
        UtilGame::BannerTransition(m_BannerList[m_DispPanelIndex]);
    else if (!m_DetailUrl.empty())
        MenuMan::MenuStackPush(New<WebViewLayoutStack>("", m_DetailUrl, true, m_BrowseFlg));
    else if (IsUserButtonMode() && m_UserBtnOnClick(USER_BTN_LEFT))
        Close();
}

void TutoPictureLayoutForm::CallbackBtnClick(UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
    if (m_Step >= eStep::RELEASE || m_StepReq == eStep::RELEASE) return;
    switch (e.btnType) {
        case Btn::Btn01:
        case Btn::Btn05:
            return OpenDetail();
        case Btn::Btn03:
            m_StepReq = eStep::PREV_PAGE;
            return;
        case Btn::Btn04:
            m_StepReq = eStep::NEXT_PAGE;
            return;
        case Btn::Btn06:
            if (m_UserBtnOnClick) m_UserBtnOnClick(USER_BTN_CENTER);
            return;
        case Btn::Btn00:
        case Btn::Btn02:
        case Btn::Btn07:
            if (!IsUserButtonMode() || m_UserBtnOnClick(USER_BTN_RIGHT)) Close();
            return;
        default:
            return;
    }
}

void TutoPictureLayoutForm::CallbackAndroidBackBtn_PictureLayout() {
    if (m_Step < eStep::RELEASE && m_StepReq != eStep::RELEASE) Close();  // also while a page is awaited
}
