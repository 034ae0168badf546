#include "features/home/PopVoteMenu.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "features/status/MenuUiStatusUnit.h"
#include "game/GameUpdate.h"
#include "net/AskServer.h"
#include "presentation/CardILayout.h"
#include "scenes/GameSceneBase.h"
#include "scenes/GameWebView.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/WebViewLayoutStack.h"

namespace {
constexpr const char* DETAILS = "詳細画面";
}  // namespace

// --- The menu

void PopVoteMenu::ComInsert() {
    m_EnqueteListAccess = ComCreate<EnqueteGetEnqueteListComAccess>();
    MenuHomeBase::ComInsert();
}

void PopVoteMenu::ResInsert() {
    m_NoVoteFlag = m_EnqueteListAccess->m_DecodeData.enqueteList.empty();
    if (!m_NoVoteFlag) {
        m_PopVoteRes = ResCreate<PopVoteRes>();
    } else if (!GameSceneBase::ChkErrorAccess()) {
        Ask({.text = ComMes(common_VoteOver), .buttons = eAsk::OK}, this, &PopVoteMenu::LeaveHome);
    }
    MenuHomeBase::ResInsert();
}

void PopVoteMenu::FormInsert() {
    if (!m_NoVoteFlag) {
        m_PopVoteForm = FormCreate<PopVoteForm>();
        m_PopVoteForm->SetNetAccess(m_EnqueteListAccess->m_DecodeData.enqueteList.front());
        m_PopVoteForm->SetResBase(m_PopVoteRes);
    }
    MenuHomeBase::FormInsert();
}

void PopVoteMenu::LeaveHome(eUiBtnType answer) {
    if (answer == eUiBtnType::Ok) SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
}

void PopVoteRes::ContLoad() {
    m_RootLayout = CreateUI("Layout/m_pop/root_m_pop_layout_root", eCanvasType::UI);
    m_ListLayout = CreateUI("Layout/m_pop/root_m_pop_list_layout_root", eCanvasType::TOP);
    m_WebLayout = CreateUI("Layout/ms_info/root_ms_info_layout_root", eCanvasType::TOP, true);
    m_BgLayout = CreateUI("Layout/res_bg/root_res_bg_0000000_layout_root", eCanvasType::BOTTOM);
}

// --- The form

void PopVoteForm::ContInitStart() {
    auto &root = *m_Res->m_RootLayout, &list = *m_Res->m_ListLayout, &web = *m_Res->m_WebLayout;
    m_Res->m_BgLayout->SetInOutLayer("root_res_bg_0000000_set_res_bg_0000000");
    m_Res->m_BgLayout->SetInOutAnimReq("s_00", "e_00");
    list.SetText(0, ComMes(common_Vote));
    list.SetText(2, UiMes(ui_TouchForDetails));
    list.SetInOutLayer("root_m_pop_list_set_m_pop_list");
    list.SetInOutAnimOutReq();
    web.SetText(0, DETAILS);
    web.SetInOutLayer("root_ms_info_set_ms_info_pt");
    for (auto type : {eUiBtnType::Btn00, eUiBtnType::Btn01}) web.SetButtonVisible(type, false);

    m_ScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_ScrollList->Initialize<VotePanelCharaCell>(PANEL_CELL_MAX, CELL_PER_NUM, 0, 0, 0, 0);

    root.AfterClick(Late(this, &PopVoteForm::CallbackLayoutBtnAnimEnd));
    list.AfterClick(Late(this, &PopVoteForm::CallbackListBtnAnimEnd));
    web.OnClick(Late(this, &PopVoteForm::WebViewLayoutCallBack));
    m_SelectUnitId = m_EnqueteList.selectCharaId;
    if (m_SelectUnitId != 0) root.GetButton(eUiBtnType::Btn00)->ForceOffNoEnable(false);
}

void PopVoteForm::ContWaitMain() {
    if (m_ListStep == eListStep::LOAD) {
        if (m_ScrollList->ContLoadMain()) m_ListStep = eListStep::SET_ITEM;
    } else if (m_ListStep == eListStep::SET_ITEM) {
        const auto& candidates = m_EnqueteList.characterList;
        m_ScrollList->SetItemList(
            static_cast<int32_t>(candidates.size()),
            [ids = candidates](int32_t i) -> ScrollValue { return ids[i].mCharaId; }, true);
        m_ScrollList->SetOnClickEevnt(Late(this, &PopVoteForm::CallbackPanelBtnAnimEnd));
        m_ListStep = eListStep::END;
    }
}

void PopVoteForm::CallbackLayoutBtnAnimEnd(eUiBtnType type) {
    if (type == eUiBtnType::Btn00) {
        m_Res->m_ListLayout->SetInOutAnimInReq();
        m_BackKey.Set(Late(this, &PopVoteForm::CloseList));
    }
    if (type == eUiBtnType::Btn01)
        MenuMan::MenuStackPush(New<WebViewLayoutStack>(DETAILS, m_EnqueteList.enqueteUrl, true, false));
}
void PopVoteForm::CallbackListBtnAnimEnd(eUiBtnType type) {
    if (type == eUiBtnType::Close || type == eUiBtnType::Scr) CloseList();
}
void PopVoteForm::CloseList() {
    m_BackKey.Clear();
    m_Res->m_ListLayout->SetInOutAnimOutReq();
}
void PopVoteForm::WebViewLayoutCallBack() {
    m_Res->m_WebLayout->SetInOutAnimOutReq();
    GameUpdate::Instance()->WebView()->SetCloseWebView();
}

void PopVoteForm::CallbackPanelBtnAnimEnd(const ScrollValue& candidate) {
    auto* status = MenuUiStatusUnit::Instance();
    if (!status) return;
    m_SelectUnitId = *candidate.Get<int32_t>();
    status->SetTitleText(ComMes(common_VoteChara));
    status->SetYesNoButtonCallBack(Late(this, &PopVoteForm::UnitStatusCallBack_Yes),
                                   Late(status, &MenuUiStatusUnit::Close));
    status->Open(m_SelectUnitId, 1, MenuUiStatusUnit::eCanvasType::TOP, 0, 0, false, false);
}

void PopVoteForm::UnitStatusCallBack_Yes() {
    if (auto* window = MenuUiStatusUnit::Instance()) window->Close();
    CloseList();
    m_Res->m_RootLayout->GetButton(eUiBtnType::Btn00)->ForceOffNoEnable(false);
    AskServer<NetEnqueteAnswer>({.enqueteId = m_EnqueteList.enqueteId, .selectCharaId = m_SelectUnitId}, this,
                                &PopVoteForm::Voted);
}
void PopVoteForm::Voted() { Ask({.text = ComMes(common_Voted), .buttons = eAsk::OK}, this, &PopVoteMenu::LeaveHome); }

void PopVoteForm::SetActive(bool active) {
    if (m_Res) m_Res->m_RootLayout->SetRaycastTargetTemp(active);
}

void PopVoteForm::ContRelease() {
    m_BackKey.Clear();
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    HomeFormBase::ContRelease();
}

// --- A candidate

void VotePanelCharaCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/mw_list/sub_mw_list_panel_unit_00_layout_root");
    m_CardLayout = New<CardILayout>();
    m_CardLayout->SetLayout();
}

bool VotePanelCharaCell::IsReady() {
    if (!UiScrollCell::IsReady() || !m_CardLayout->GetIsReadyLayout()) return false;
    for (const char* cursor :
         {"sub_mw_list_panel_unit_00_set_mw_list_cur_unit_00_b", "sub_mw_list_panel_unit_00_set_mw_list_cur_unit_00"})
        m_UiObject->SetLayerDisp(cursor, false);
    m_UiObject->SetImageDisp("img_mw_list_edit", false);
    m_UiObject->SetAddLayout("res_card_i", m_CardLayout->RootLayout());
    m_CardLayout->SetRaycastTarget(false);  // the panel is what is touched
    return true;
}

void VotePanelCharaCell::Release() {
    if (m_CardLayout) m_CardLayout->ReleaseLayout();
    UiScrollCell::Release();
}

void VotePanelCharaCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_UnitId = *item.Get<int32_t>();
    m_CardLayout->SetUnitId(m_UnitId);
    m_UiObject->SetText(0, GameParam::GetCharaFromDataId(m_UnitId)->GetCardName());
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void VotePanelCharaCell::SetClickEvent(ClickEvent onClick) {
    m_UiObject->AfterClick(Late(this, [this, onClick] { onClick(m_UnitId); }));
}
