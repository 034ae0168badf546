#include "features/presents/MenuRewardGetWindow.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/scene/SceneObject.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayoutForm.h"
#include "presentation/CardWideItemLayout.h"
#include "scenes/GameSceneBase.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Part = RewardGetWindowRes::ePart;

void MenuRewardGetWindowStack::MenuInsert() {
    auto menu = MenuCreate<MenuRewardGetWindow>();
    menu->m_Stack = this;
    menu->SetRewardDataList(rewardDataList);
    menu->SetNumRenderFlg(numRender);
    menu->SetTitleText(titleText);
    menu->SetRewardGetSeReq(rewardGetSeReq);
    menu->SetWinTopText(winTopTxt);
    if (menuSetFunc) menuSetFunc(menu);
}

void MenuRewardGetWindowStack::Open(RewardList rewards, std::function<void()> closed, std::string titleText,
                                    std::string winTopText) {
    MenuMan::MenuStackPush(New<MenuRewardGetWindowStack>(
        std::move(rewards),
        [closed = std::move(closed)](MenuRewardGetWindow* window) {
            window->MenuClose = [closed, window = Ref(window)] {
                if (window) window->Release();
                closed();
            };
        },
        1, std::move(titleText), 1, std::move(winTopText)));
}

// --- The menu

void MenuRewardGetWindow::ResInsert() {
    m_WindowRes = ResCreate<RewardGetWindowRes>();
    m_WindowRes->Setup(m_RewardDataList.size());
}

void MenuRewardGetWindow::FormInsert() {
    GameSound::Instance()->PlaySeSys(m_RewardGetSeReq ? eSeSys::REWARD_GET : eSeSys::WINDOW_OPEN);
    JobAdd(&MenuRewardGetWindow::JobExec);
    RewardGetWindowForm::Cards cards;
    for (auto& part : m_WindowRes->Parts(Part::CARD_I))
        cards.m_CardIObjList.push_back(FormCreate<CardILayoutForm>()), cards.m_CardIObjList.back()->SetLayout(part);
    for (auto& part : m_WindowRes->Parts(Part::ITEM))
        cards.m_CardItemList.push_back(FormCreate<CardItemLayoutForm>()), cards.m_CardItemList.back()->SetLayout(part);
    for (auto [kind, list] :
         {std::pair{Part::PLATE, &cards.m_CardItemWideListPlate}, {Part::STAMP, &cards.m_CardItemWideListStamp}})
        for (auto& part : m_WindowRes->Parts(kind))
            list->push_back(FormCreate<CardWideItemLayoutForm>()), list->back()->InitLayout(part);
    m_WindowForm = FormCreate<RewardGetWindowForm>();
    m_WindowForm->Setup(m_WindowRes, std::move(cards));
    m_WindowForm->m_RewardList = m_RewardDataList;
    m_WindowForm->m_NumRenderFlg = m_NumRenderFlg;
    m_WindowForm->m_TitleText = m_TitleText;
    m_WindowForm->m_WinTopText = m_WinTopText;
    m_WindowForm->PushYesBtnFunc = PushYesBtnFunc;
    m_WindowForm->PushNoBtnFunc = PushNoBtnFunc;
    m_BackKey.Set(Late(this, &MenuRewardGetWindow::Close));
}

void MenuRewardGetWindow::JobExec() {
    if (m_JobMode == JOB_MODE::FINISH || m_Closed || !m_WindowForm->IsEnd()) return;
    m_Closed = true;
    m_BackKey.Clear();
    if (auto closed = MenuClose)
        closed();
    else
        Release();
}
void MenuRewardGetWindow::Close() {
    if (m_JobMode == JOB_MODE::IDLE) m_JobMode = JOB_MODE::CLOSE;
    if (m_WindowForm) m_WindowForm->Close();
}
void MenuRewardGetWindow::Release() {
    if (std::exchange(m_JobMode, JOB_MODE::FINISH) == JOB_MODE::FINISH) return;
    m_Closed = true;
    m_BackKey.Clear();
    if (m_Stack) MenuMan::MenuStackPop(m_Stack);
}
bool MenuRewardGetWindow::IsFinish() {
    if (GameSceneBase::ChkErrorAccess()) m_JobMode = JOB_MODE::FINISH;
    return m_JobMode == JOB_MODE::FINISH;
}

// --- Its layouts

void RewardGetWindowRes::Setup(size_t panelNum) {
    static constexpr std::pair<const char*, int32_t> WINDOW_PATH[] = {
        {"Layout/c_win/root_c_win_s_layout_root", WINDOW_S},
        {"Layout/c_win/root_c_win_m_layout_root", WINDOW_M},
        {"Layout/c_win/root_c_win_l_layout_root", WINDOW_L}};
    static constexpr const char* PARTS[ePart::NUM] = {"Layout/c_win/sub_c_win_reward_layout_root",
                                                      CardILayoutBase::LAYOUT_PATH,
                                                      CardItemFace::LAYOUT_PATH,
                                                      CardWideItemFace::LAYOUT_PATH,
                                                      CardWideItemFace::LAYOUT_PATH,
                                                      "Layout/c_parts/sub_c_parts_boost_dtl_layout_root"};
    m_WindowSize = panelNum <= WINDOW_S ? eWindowSize::S : panelNum <= WINDOW_M ? eWindowSize::M : eWindowSize::L;
    m_Window = GameUiObject::Create(WINDOW_PATH[m_WindowSize].first, GameUiObject::eCanvasType::NONE, true);
    for (size_t i = 0; i < m_Parts.size(); ++i)
        for (int32_t k = 0; k < WINDOW_PATH[m_WindowSize].second; ++k)
            m_Parts[i].push_back(GameUiObject::Create(PARTS[i], GameUiObject::eCanvasType::NONE));
}

void RewardGetWindowRes::ResExec() {
    const auto all = [this](auto act) {
        return act(m_Window) &&
               std::ranges::all_of(m_Parts, [&](auto& parts) { return std::ranges::all_of(parts, act); });
    };
    if (m_mode == MODE::LOAD) {
        all([](auto& part) { return part->SetActive(true), true; });
        m_mode = MODE::WAIT;
    } else if (m_mode == MODE::WAIT) {
        if (!all([](auto& part) { return part->ChkInitLayout(); })) return;
        InitLayout();
        m_mode = MODE::ANIM_OUT;
    } else if (m_mode == MODE::ANIM_OUT && m_Window->ChkInOutAnimOutComp()) {
        m_Window->SetCanvasType(GameUiObject::eCanvasType::OVER);
        m_mode = MODE::END;
    }
}

void RewardGetWindowRes::InitLayout() {
    static constexpr const char* IN_OUT[] = {"root_c_win_s_set_c_win_s", "root_c_win_m_set_c_win_m",
                                             "root_c_win_l_set_c_win_l"};
    m_Window->SetInOutLayer(IN_OUT[m_WindowSize]);
    m_Window->SetInOutAnimOutReq();
    for (size_t i = 0; i < m_Parts[ePart::PANEL].size(); ++i) {
        auto& panel = *m_Parts[ePart::PANEL][i];
        for (auto [part, layer] : {std::pair{ePart::CARD_I, "res_card_i"},
                                   {ePart::ITEM, "res_card_item_00"},
                                   {ePart::PLATE, "res_plate_item_00"},
                                   {ePart::STAMP, "res_stamp_item_00"}})
            panel.SetAddLayout(layer, m_Parts[part][i]);
        auto& mark = *m_Parts[ePart::BONUS][i];
        panel.SetAddView(&mark, "sub_c_win_reward_c_parts_boost_dtl");
        mark.SetSibilingLayerAnime("sub_c_parts_boost_dtl_img_c_parts_boost_dtl_ef", "s_00", "e_00", true);
        for (const char* layer : {"img_c_parts_boost_dtl", "img_c_parts_boost_dtl_ef"})
            mark.SetTextureSlice("layer", "img_c_parts_boost_dtl_11", layer);
    }
}

void RewardGetWindowRes::Destroy() {
    ResBase::Destroy();
    for (auto& parts : m_Parts)
        for (auto& part : std::exchange(parts, {})) part->SetRelease();
    UtilGame::SafeRelease(m_Window);
}

// --- The form

GameUiObject* RewardGetWindowForm::Panel(int32_t index) const {
    auto& panels = m_Res->Parts(Part::PANEL);
    return index >= 0 && static_cast<size_t>(index) < panels.size() ? panels[static_cast<size_t>(index)].Get()
                                                                    : nullptr;
}

void RewardGetWindowForm::Setup(Ptr<RewardGetWindowRes> res, Cards cards) {
    m_Res = std::move(res), m_Cards = std::move(cards);
}
void RewardGetWindowForm::SetActive(bool active) {
    if (auto* window = m_Res ? m_Res->Window() : nullptr) window->SetRaycastTargetTemp(active);
}
void RewardGetWindowForm::Destroy() {
    if (m_UiScrollList) m_UiScrollList->ContReleaseMain();
    FormBase::Destroy();
}

void RewardGetWindowForm::JobExec() {
    if (!m_Res || !m_Res->Window()) return;
    auto& window = *m_Res->Window();
    switch (m_Mode) {
        case MODE::INIT:
            window.SetButtonCallbackAll({}, Late(this, &RewardGetWindowForm::CallBackWindowBtnDecideLayout), {});
            m_Mode = MODE::LAYOUT_INIT;
            break;
        case MODE::LAYOUT_INIT:
            PanelInitLayout();
            BtnInitLayout();
            m_Mode = MODE::LIST_ADD;
            break;
        case MODE::LIST_ADD:
            if (m_ListStep == eListStep::LOAD) {
                if (m_UiScrollList->ContLoadMain()) m_ListStep = eListStep::SET_ITEM;
                break;
            }
            m_UiScrollList->SetItemList(
                static_cast<int32_t>(m_RewardList.size()),
                [self = Ref(this)](int32_t i) -> ScrollValue {
                    if (!self) return {};
                    const sRewardDataList* reward = &self->m_RewardList[static_cast<size_t>(i)];
                    return reward;
                },
                true);
            window.SetInOutAnimInReq();
            m_ListStep = eListStep::END;
            m_Mode = MODE::IDLE;
            break;
        case MODE::CLOASE:
            if (window.ChkInOutAnimOutComp()) m_Mode = MODE::FINISH;
            break;
        default:
            break;
    }
}

void RewardGetWindowForm::PanelInitLayout() {
    auto& window = *m_Res->Window();
    window.SetText(0, m_WinTopText);
    window.SetText(1, "");
    window.SetLayerDisp("rewards", true, false);  // the small window keeps its list hidden
    m_SetIndex = 0;
    m_UiScrollList =
        UiScrollList::Create(window.UguiRuntime(), window.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_UiScrollList->Initialize<RewardGetPanelCell>(static_cast<int32_t>(m_Res->Parts(Part::PANEL).size()), 1, 0, 0, 0,
                                                   0, RewardGetPanelCell::RewardGetArgument{this});
    for (const char* layer :
         {"sw_anim_home_menu_touch_btn_c_win_close_click", "sw_anim_home_menu_touch_btn_c_win_close_click_ef"})
        window.SetLayerDisp(layer, false);
    window.SetRaycastTarget("layer", true, "img_c_win_scr_bk");
    window.SetText(2, GameUiContDialog::GetConvHeaderSliceToText(m_TitleText.empty() ? WIN_HD_26 : m_TitleText));
    if (PushYesBtnFunc) window.SetBtnText(eUiBtnType::Btn01, UiMes(6));
    if (!PushNoBtnFunc) return;
    window.SetBtnText(eUiBtnType::Btn02, UiMes(7));
    if (auto* no = window.GetButton(eUiBtnType::Btn02)) no->SetOnClickSeReq(eSeSys::CANCEL);
}

void RewardGetWindowForm::BtnInitLayout() {
    using B = eUiBtnType_;
    for (auto type : {B::Ok, B::Decide, B::Cancel, B::Yes, B::No, B::Btn00, B::Btn01, B::Btn02, B::Btn03, B::Btn04,
                      B::Btn05, B::Btn06}) {
        const bool shown = (type == B::Btn01 && PushYesBtnFunc) || (type == B::Btn02 && PushNoBtnFunc);
        m_Res->Window()->SetButtonVisible(type, shown);
    }
}

RewardGetWindowForm* RewardGetWindowForm::GetRewardWindowForm(int32_t& index) {
    index = Panel(m_SetIndex) ? m_SetIndex++ : -1;
    return index < 0 ? nullptr : this;
}

void RewardGetWindowForm::CallBackWindowBtnDecideLayout(eUiBtnType type) {
    if (type == eUiBtnType::Close || type == eUiBtnType::Scr)
        Close();
    else if (auto act = type == eUiBtnType::Btn01   ? PushYesBtnFunc
                        : type == eUiBtnType::Btn02 ? PushNoBtnFunc
                                                    : nullptr)
        act();
}
void RewardGetWindowForm::Close() {
    if (m_Mode >= MODE::CLOASE) return;
    m_Res->Window()->SetRaycastTargetTempOff();
    m_Mode = MODE::CLOASE;
    m_Res->Window()->SetInOutAnimOutReq();
}

void RewardGetWindowForm::ChangePanelData(const sRewardDataList& reward, int32_t index) {
    GameUiObject* panel = Panel(index);
    if (!panel) return;
    const auto at = static_cast<size_t>(index);
    panel->SetText(0, GameParam::GetRewardNameFromRewardKind(reward.kind, reward.value, false));
    panel->SetTextBestFit(0, true, 24, 14);
    panel->SetText(1, m_NumRenderFlg ? ComMes(reward.kind == eRewardKind::MONEY ? 1593 : 743,
                                              {UtilGame::GetNumberMsgComma(reward.count)})
                                     : "");

    auto& chara = *m_Cards.m_CardIObjList[at];
    auto& item = *m_Cards.m_CardItemList[at];
    auto* known = reward.kind == eRewardKind::ITEM ? GameParam::GetItemFromDataIdOrNull(reward.value) : nullptr;
    const int32_t type = known ? known->GetParam(ParamItem::TYPE) : -1;
    const bool isChara = reward.kind == eRewardKind::CHARA, isStamp = type == eItemKind::STAMP,
               isPlate = type == eItemKind::EVENT_PLATE;
    const auto show = [&](Part part, bool shown) { m_Res->Parts(part)[at]->SetActive(shown); };
    show(Part::CARD_I, isChara);
    show(Part::STAMP, isStamp);
    show(Part::PLATE, isPlate);
    show(Part::ITEM, !isChara && !isStamp && !isPlate);
    show(Part::BONUS, reward.bonusFlg);
    if (isChara) {
        chara.SetLv(reward.level, reward.levelMax);
        chara.SetUnitId(reward.value);
        chara.SetLvTextureRender(false);
    } else if (isStamp) {
        m_Cards.m_CardItemWideListStamp[at]->SetRewardItem(reward.kind, reward.value);
        m_Res->Parts(Part::STAMP)[at]->Root()->SetLocalScale({0.5f, 0.5f, 1});
    } else if (isPlate) {
        m_Cards.m_CardItemWideListPlate[at]->SetRewardItem(reward.kind, reward.value);
    } else {
        item.SetRewardItem(reward.kind, reward.value);
    }
}

// --- A row

void RewardGetPanelCell::Create(const ScrollValue& option) {
    auto* argument = option.Get<RewardGetArgument>();
    m_RewardGetForm = argument && argument->form ? argument->form->GetRewardWindowForm(m_Index) : nullptr;
    if (m_RewardGetForm) m_UiObject = m_RewardGetForm->Panel(m_Index);
}
void RewardGetPanelCell::Release() { m_RewardGetForm = nullptr, m_UiObject = nullptr; }
void RewardGetPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* reward = item.Get<const MenuRewardGetWindowTypes::sRewardDataList*>();
    if (!reward || !m_RewardGetForm) return;
    m_RewardGetForm->ChangePanelData(**reward, m_Index);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
