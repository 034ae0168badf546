#include "features/quest/QuestSelectForm.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/ScrollArea.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayoutForm.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Form = QuestSelectForm;
using Btn = eUiBtnType_;
using Layer = GameUiObject::eCanvasType;

namespace {
constexpr int32_t BOARD_TUTORIAL = GameTuto::eTutoDef::STEP_TUTO_FLAG005;
ScrollArea* ScrollOf(GameUiObject* part) {
    return part && part->Root() ? part->Root()->GetBelow<ScrollArea>() : nullptr;
}
}  // namespace

Form::QuestSelectForm() { JobAdd(&Form::JobExec); }
Form::~QuestSelectForm() = default;

// --- Setting up

Ptr<Form> Form::Setup(Ptr<QuestSelectRes> res, std::vector<Icon> topDropItemForm, Icon sideDropItemForm) {
    SetupTopLayout(res, std::move(topDropItemForm));
    return SetupMainLayout(res, std::move(sideDropItemForm));
}
Ptr<Form> Form::SetupTopLayout(Ptr<QuestSelectRes> res, std::vector<Icon> topDropItemForm) {
    m_Res = std::move(res);
    m_TopPanelDrop.resize(m_Res->m_TopPanelObj.size());
    for (size_t i = 0; i < m_TopPanelDrop.size() && i < topDropItemForm.size(); ++i)
        m_TopPanelDrop[i].Setup(m_Res->m_TopPanelObj[i],
                                QuestSelectRes::PanelScaleList[i] == QuestSelectRes::ePanelScale::SMALL
                                    ? "sub_m_quest_panel_s"
                                    : "sub_m_quest_panel",
                                QuestDropBalloon::eSize::LARGE, topDropItemForm[i]);
    return this;
}
Ptr<Form> Form::SetupMainLayout(Ptr<QuestSelectRes> res, Icon sideDropItemForm) {
    m_Res = std::move(res);
    if (!m_Res->m_SidePanelObj) return this;
    m_SidePanelDrop.Setup(m_Res->m_SidePanelObj, "sub_m_quest_panel", QuestDropBalloon::eSize::LARGE,
                          std::move(sideDropItemForm));
    m_Res->m_SubLayoutObj->SetActive(false);
    m_Res->m_ChLayoutObj->SetActive(false);
    m_TitleScrollRect = ScrollOf(m_Res->m_SubLayoutObj);
    m_CharaScrollRect = ScrollOf(m_Res->m_ChLayoutObj);
    return this;
}
Ptr<Form> Form::SetupEventItemIcon(Icon preItem, Icon eventItem) {
    m_EventPreItemForm = std::move(preItem), m_EventItemForm = std::move(eventItem);
    for (auto& icon : {m_EventPreItemForm, m_EventItemForm})
        if (icon) icon->SetNeedFrame(false);
    return this;
}

void Form::Destroy() {
    FormBase::Destroy();
    UtilGame::SafeRelease(m_UiNoticeLayout);
    m_Mode = MODE::IDLE;
}

void Form::MainCallbackSet() {
    for (size_t i = 0; i < m_Res->m_TopPanelObj.size(); ++i)
        m_Res->m_TopPanelObj[i]->SetButtonCallbackAll(
            {}, Late(this, [this](auto&, auto& args) { CallBackTopPanelBtnDecide(args.BtnType(), args.Id()); }),
            Late(this, &Form::CallBackTopPanelBtnOnClick), int32_t(i));
    if (m_Res->m_SideLayoutObj) {
        m_Res->m_HdLayoutObj01->AfterClick(Late(this, &Form::CallBackHd01BtnDecide));
        m_Res->m_SideLayoutObj->AfterClick(
            Late(this, [this](auto&, auto& args) { OnClickButtonSide(args.BtnType() - Btn::Btn01); }));
    }
    if (!Is(GetInitEventFlgFunc)) return;
    if (m_Res->m_EventObj) m_Res->m_EventObj->AfterClick(Late(this, &Form::CallBackEventBtnDecide));
    if (m_Res->m_EventPreObj)
        m_Res->m_EventPreObj->AfterClick(Late(this, [this](auto&, auto& args) {
            if (args.BtnType() >= Btn::Btn02) CallBackEventBtnDecide(args.BtnType());
        }));
}

void Form::InitLayout() {
    for (size_t i = m_Res->m_UiObject.size(); i-- > 0;)
        if (auto& root = m_Res->m_UiObject[i]) root->SetCanvasType(Layer::UI);
    if (!m_Res->m_TopPanelObj.empty()) TopInitLayout();
    if (Is(GetInitMainFlgFunc)) InitMainLayout();
    if (Is(GetInitEventFlgFunc)) EventInitLayout();
}
void Form::InitMainLayout() {
    if (!m_Res->m_SideLayoutObj) return;
    m_Res->m_BgTcObj->SetCanvasType(Layer::BOTTOM);
    m_Res->m_BgTrObj->SetCanvasType(Layer::UI);
    m_Res->m_BgBcObj->SetCanvasType(Layer::UI);
    SideInitLayout();
    HdInitLayout();
}

// --- Each frame

bool Form::IsMoving(GameUiObject* part) { return part && part->ChkInOutAnimPlayingAll(); }
void Form::Play(GameUiObject* part, const char* from, const char* to) {
    if (part) part->SetInOutAnimReq(from, to);
}

void Form::JobExec() {
    if (!m_Res) return;
    auto& res = *m_Res;
    switch (m_Mode) {
        case MODE::INIT:
            MainCallbackSet();
            m_Mode = MODE::BTN_INIT;
            break;
        case MODE::BTN_INIT:
            InitLayout();
            m_Mode = MODE::UPDATE;
            break;
        case MODE::UPDATE:
            m_SidePanelDrop.Update();
            for (auto& drop : m_TopPanelDrop) drop.Update();
            break;
        case MODE::TOP_LAYOUT_OPEN:
            if (!IsMoving(res.m_SideLayoutObj)) ContTopOpen();
            break;
        case MODE::TOP_LAYOUT_OPEN_END:
            if (IsSelectTopPanelAnimEnd()) ContTopOpenEnd();
            break;
        case MODE::TOP_LAYOUT_CLOSE:
            if (!IsSelectTopPanelAnimEnd()) break;
            for (auto* part : {res.m_SideLayoutObj.Get(), res.m_HdLayoutObj01.Get(), res.m_HdLayoutObj02.Get()})
                Play(part, "s_00", "e_00");
            m_Mode = MODE::TOP_LAYOUT_CLOSE_END;
            break;
        case MODE::TOP_LAYOUT_CLOSE_END:
            m_Mode = MODE::UPDATE;
            if (TopLayoutCloseEndFunc) TopLayoutCloseEndFunc();
            break;
        case MODE::CH_LAYOUT_OPEN:
            if (!IsMoving(res.m_SideLayoutObj)) ContCharaOpen();
            break;
        case MODE::CH_LAYOUT_OPEN_END:
            if (res.IsSpineReady()) m_Mode = MODE::UPDATE;
            break;
        case MODE::HD_TAB_CHANGE:
            if (IsMoving(res.m_HdLayoutObj01)) break;
            m_Mode = MODE::UPDATE;
            for (auto* bar : {res.m_HdLayoutObj01.Get(), res.m_HdLayoutObj02.Get()}) Play(bar, "s_00", "e_00");
            if (HdTabUpdateFunc) HdTabUpdateFunc();
            if (std::exchange(m_SideChangeFlg, false))
                SideBtnUpdate();
            else
                SideBtnTextureUpdate();
            break;
        case MODE::SIDE_TAB_CHANGE:
            if (IsMoving(res.m_SideLayoutObj)) break;
            Play(res.m_SideLayoutObj, "s_00", "e_00");
            SideBtnTextureUpdate();
            m_View = eView::LIST;
            m_Mode = MODE::UPDATE;
            break;
        default:
            break;
    }
}

// --- From one view to another

void Form::TopLayoutOpen() {
    auto& res = *m_Res;
    if (std::exchange(m_View, eView::BOARD) == eView::LIST)
        for (auto* part : {res.m_SideLayoutObj.Get(), res.m_HdLayoutObj01.Get(), res.m_HdLayoutObj02.Get()})
            Play(part, "s_02", "e_02");
    for (auto* part :
         {res.m_SubLayoutObj.Get(), res.m_ChLayoutObj.Get(), res.m_EventObj.Get(), res.m_EventPreObj.Get()})
        if (part) part->SetActive(false);
    if (m_Mode != MODE::UPDATE && m_Mode != MODE::TOP_LAYOUT_CLOSE) MainCallbackSet(), InitLayout();
    for (auto& drop : m_TopPanelDrop) drop.Hide();
    m_Mode = MODE::TOP_LAYOUT_OPEN;
}

void Form::ContTopOpen() {
    Play(m_Res->m_TopLayoutObj, "s_00", "e_00");
    for (auto tab : {eTabKind::STORY, eTabKind::CHARA, eTabKind::EVENT, eTabKind::SUB, eTabKind::GOLD, eTabKind::VASK,
                     eTabKind::LIMIT_EVENT}) {
        const auto panel = static_cast<size_t>(GetPanelKindArrangement(tab));
        if (!HasData(tab) || panel >= m_Res->m_TopPanelObj.size()) continue;
        if (auto* button = m_Res->m_TopPanelObj[panel]->GetButton(Btn::Btn00)) button->ForceWaitState();
    }
    m_Mode = MODE::TOP_LAYOUT_OPEN_END;
}
void Form::ContTopOpenEnd() {
    if (Is(GetInitTopFlgFunc)) TopInitLayout();
    for (auto& drop : m_TopPanelDrop) drop.Open(Clock());
    m_Mode = MODE::UPDATE;
}

void Form::TopLayoutClose() {
    if (std::exchange(m_View, eView::LIST) == eView::BOARD) Play(m_Res->m_TopLayoutObj, "s_02", "e_02");
    if (m_Mode != MODE::UPDATE && m_Mode != MODE::TOP_LAYOUT_OPEN) MainCallbackSet(), InitLayout();
    m_Mode = MODE::TOP_LAYOUT_CLOSE;
}
bool Form::TopLayoutPrevClose() {
    auto& res = *m_Res;
    if (!res.m_TopLayoutObj) {
        if (TopLayoutCloseEndFunc) TopLayoutCloseEndFunc();
        m_Mode = MODE::UPDATE;
        return false;
    }
    Play(res.m_TopLayoutObj, "s_02", "e_02");
    const std::pair<GameUiObject*, const char*> away[] = {{res.m_UiObject[1], "root_m_quest_tl_sub_m_quest_side"},
                                                          {res.m_UiObject[2], "root_m_quest_fr_sub_m_quest_sub"},
                                                          {res.m_BgTrObj, "root_m_quest_bg_tr_sub_m_quest_hd_01"},
                                                          {res.m_BgTcObj, "root_m_quest_bg_tc_sub_m_quest_hd_02"}};
    for (auto [part, layer] : away)
        if (part) part->SetLayerDisp(layer, false);
    m_Mode = MODE::TOP_LAYOUT_CLOSE;
    return true;
}

void Form::CharaQuestSelect(int32_t charaId) {
    if (std::exchange(m_View, eView::CHARACTER) == eView::LIST)
        for (auto* part : {m_Res->m_SideLayoutObj.Get(), m_Res->m_HdLayoutObj01.Get()}) Play(part, "s_02", "e_02");
    Play(m_Res->m_HdLayoutObj02, "s_00", "e_00");
    m_SelectCharaId = charaId;
    m_Mode = MODE::CH_LAYOUT_OPEN;
}

void Form::ContCharaOpen() {
    constexpr int32_t FULL_FROM = 3;
    Play(m_Res->m_ChNameBcObj, "s_00", "e_00");
    Play(m_Res->m_ChNameBlObj, "s_00", "e_00");
    m_Mode = MODE::CH_LAYOUT_OPEN_END;
    auto* person = GameParam::GetPersonFromDataId(m_SelectCharaId);
    if (!person || !m_Res->m_ChNameBlObj) return;
    auto& plate = *m_Res->m_ChNameBlObj;
    plate.SetText(0, person->m_FullName);
    plate.SetText(1, ComMes(common_BondLevel, {person->m_KizunaLevelNow}));
    float part = 1;
    if (person->m_KizunaLevelNow < FULL_FROM) {
        const float level = GameParam::GetBondLevelPerFromTotalPoint(person->m_KizunaPointNow);
        part = level - std::floor(level);
    }
    plate.SetSibilingLayerAnimeLabelPer("sw_anim_gauge_unit_exp_img_result_panel_g_bar_1", "s_00", "e_00", part);
}

// --- Showing and touching all of it

template <class F>
void Form::ForParts(F act) const {
    auto& res = *m_Res;
    for (auto& root : res.m_UiObject)
        if (root) act(*root);
    for (auto* part : {res.m_SideLayoutObj.Get(), res.m_SidePanelObj.Get(), res.m_TopLayoutObj.Get(),
                       res.m_HdLayoutObj01.Get(), res.m_HdLayoutObj02.Get(), res.m_EventObj.Get(),
                       res.m_EventPreObj.Get(), res.m_BgTcObj.Get(), res.m_BgTrObj.Get()})
        if (part) act(*part);
    for (auto& panel : res.m_TopPanelObj) act(*panel);
}

void Form::DisplayEnable(bool onFlg) {
    constexpr size_t NEVER_SHOWN = eTopPanelArrangement::HIGHT_LV;
    if (std::exchange(m_Displayed, onFlg) == onFlg) return;
    auto& res = *m_Res;
    if (!onFlg) {  // what is shown now comes back, and nothing else
        m_SubLayoutActive = res.m_SubLayoutObj && res.m_SubLayoutObj->GetActive();
        m_ChLayoutActive = res.m_ChLayoutObj && res.m_ChLayoutObj->GetActive();
    }
    const bool event = onFlg && m_ChLayoutActive && m_NowTab == eTabKind::LIMIT_EVENT;
    ForParts([&](GameUiObject& part) {
        if (&part != res.m_EventObj && &part != res.m_EventPreObj) part.SetActive(onFlg);
    });
    if (res.m_EventObj) res.m_EventObj->SetActive(event);
    if (res.m_EventPreObj)
        res.m_EventPreObj->SetActive(onFlg && m_SubLayoutActive && m_NowTab == eTabKind::LIMIT_EVENT);
    if (res.m_TopPanelObj.size() > NEVER_SHOWN) res.m_TopPanelObj[NEVER_SHOWN]->SetActive(false);
    for (auto* part : {res.m_BgBcObj.Get(), res.m_BgObj2.Get()})
        if (part) part->SetActive(onFlg);
    if (res.m_SubLayoutObj) res.m_SubLayoutObj->SetActive(onFlg && m_SubLayoutActive);
    if (res.m_ChLayoutObj) res.m_ChLayoutObj->SetActive(onFlg && m_ChLayoutActive);
}

void Form::SetActive(bool active) {
    if (!m_Res) return;
    auto& tuto = *GameTuto::Instance();
    if (active && tuto.ChkPlay()) {
        const size_t sub = eTopPanelArrangement::SUB;
        if (!tuto.ChkPlayId(BOARD_TUTORIAL) || m_Res->m_TopPanelObj.size() <= sub) return;
        m_Res->m_TopPanelObj[sub]->SetRaycastTargetTempRecover();
        m_Res->m_TopPanelObj[sub]->SetButtonForceOff(Btn::Btn00, true);
        return;
    }
    ForParts([active](GameUiObject& part) { part.SetRaycastTargetTemp(active); });
    if (m_Res->m_SubLayoutObj) m_Res->m_SubLayoutObj->SetRaycastTargetTemp(active);
}

void Form::SetBtnEnable(bool active, bool scr) {
    SetBtnEnable(active);
    if (scr) SetScrEnable(active);
}
void Form::SetBtnEnable(bool active) {
    if (!m_Res || (active && GameTuto::Instance()->ChkPlay())) return;
    m_BtnEnable = active;
    const auto set = [active](GameUiObject* part) {
        for (auto& button : part ? part->ButtonList() : std::vector<Ref<UiButtonAnimeBase>>())
            if (button) button->SetEnableTouch(active);
    };
    auto& res = *m_Res;
    for (auto& root : res.m_UiObject) set(root);
    for (auto* part : {res.m_SubLayoutObj.Get(), res.m_HdLayoutObj01.Get(), res.m_HdLayoutObj02.Get(),
                       res.m_EventPreObj.Get(), res.m_BgTcObj.Get(), res.m_BgTrObj.Get()})
        set(part);
    if (!active) {
        set(res.m_SideLayoutObj);
        for (auto& panel : res.m_TopPanelObj) set(panel);
        return;
    }
    if (res.m_SideLayoutObj) {
        SideBtnTouchInit();
        SetHdTab(SelectedIndex() % HD_TAB_MAX, true);
    }
    for (size_t i = 0; i < res.m_TopPanelObj.size(); ++i)
        res.m_TopPanelObj[i]->SetButtonEnableTouch(Btn::Btn00,
                                                   HasData(GetPanelTabKind(static_cast<eTopPanelArrangement>(i))));
}

void Form::SetScrEnable(bool active) {
    if (active && GameTuto::Instance()->ChkPlay()) return;
    for (auto& area : {m_TitleScrollRect, m_CharaScrollRect}) {
        if (!area) continue;
        area->SetEnabled(active);
        area->StopMovement();
    }
}
