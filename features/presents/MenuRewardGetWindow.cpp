#include "features/presents/MenuRewardGetWindow.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/scene/SceneObject.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayoutForm.h"
#include "presentation/CardWideItemLayout.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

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
                                    std::string winTopText, int32_t seReq) {
    MenuMan::MenuStackPush(New<MenuRewardGetWindowStack>(
        std::move(rewards),
        [closed = std::move(closed)](MenuRewardGetWindow* window) {
            window->MenuClose = [closed, window = Ref(window)] {
                if (window) window->Release();
                closed();
            };
        },
        1, std::move(titleText), seReq, std::move(winTopText)));
}

// --- The menu

void MenuRewardGetWindow::ResInsert() {
    m_WindowRes = ResCreate<RewardGetWindowRes>();
    m_WindowRes->Setup(m_RewardDataList.size());
}

void MenuRewardGetWindow::FormInsert() {
    RewardGetWindowForm::Cards cards;
    for (auto& part : m_WindowRes->Parts(Part::CARD_I))
        cards.m_CardIObjList.push_back(FormCreate<CardILayoutForm>()), cards.m_CardIObjList.back()->SetLayout(part);
    for (auto& part : m_WindowRes->Parts(Part::ITEM))
        cards.m_CardItemList.push_back(FormCreate<CardItemLayoutForm>()), cards.m_CardItemList.back()->SetLayout(part);
    for (auto [kind, list] :
         {std::pair{Part::PLATE, &cards.m_CardItemWideListPlate}, {Part::STAMP, &cards.m_CardItemWideListStamp}})
        for (auto& part : m_WindowRes->Parts(kind))
            list->push_back(FormCreate<CardWideItemLayoutForm>()), list->back()->InitLayout(part);
    auto form = FormCreate<RewardGetWindowForm>();
    form->Setup(m_WindowRes, std::move(cards));
    form->m_RewardList = m_RewardDataList;
    form->m_NumRenderFlg = m_NumRenderFlg;
    form->m_TitleText = m_TitleText;
    form->m_WinTopText = m_WinTopText;
    form->PushYesBtnFunc = PushYesBtnFunc;
    form->PushNoBtnFunc = PushNoBtnFunc;
    Open(form, m_RewardGetSeReq ? eSeSys::REWARD_GET : eSeSys::WINDOW_OPEN);
}

// --- Its layouts

void RewardGetWindowRes::Setup(size_t panelNum) {
    static constexpr const char* PARTS[ePart::NUM] = {"Layout/c_win/sub_c_win_reward_layout_root",
                                                      CardILayoutBase::LAYOUT_PATH,
                                                      CardItemFace::LAYOUT_PATH,
                                                      CardWideItemFace::LAYOUT_PATH,
                                                      CardWideItemFace::LAYOUT_PATH,
                                                      "Layout/c_parts/sub_c_parts_boost_dtl_layout_root"};
    static constexpr int32_t PANELS[] = {WINDOW_S, WINDOW_M, WINDOW_L};
    const eWindowSize size = panelNum <= WINDOW_S   ? eWindowSize::S
                             : panelNum <= WINDOW_M ? eWindowSize::M
                                                    : eWindowSize::L;
    CreateWindow(size);
    for (size_t i = 0; i < m_Parts.size(); ++i)
        for (int32_t k = 0; k < PANELS[size]; ++k) m_Parts[i].push_back(CreatePart(PARTS[i]));
}
void RewardGetWindowRes::Destroy() {
    ListWindowRes::Destroy();
    m_Parts = {};
}

void RewardGetWindowRes::InitLayout() {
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

// --- The form

GameUiObject* RewardGetWindowForm::Panel(int32_t index) const {
    auto& panels = m_Res->Parts(Part::PANEL);
    return index >= 0 && static_cast<size_t>(index) < panels.size() ? panels[static_cast<size_t>(index)].Get()
                                                                    : nullptr;
}

void RewardGetWindowForm::Setup(Ptr<RewardGetWindowRes> res, Cards cards) {
    m_WindowRes = m_Res = std::move(res), m_Cards = std::move(cards);
}
void RewardGetWindowForm::InitWindow(GameUiObject& window) {
    window.SetText(0, m_WinTopText);
    CreateList<RewardGetPanelCell>(m_Res->Parts(Part::PANEL).size(), RewardGetPanelCell::RewardGetArgument{this});
    for (const char* layer :
         {"sw_anim_home_menu_touch_btn_c_win_close_click", "sw_anim_home_menu_touch_btn_c_win_close_click_ef"})
        window.SetLayerDisp(layer, false);
    window.SetRaycastTarget("layer", true, "img_c_win_scr_bk");
    window.SetText(2, GameUiContDialog::GetConvHeaderSliceToText(m_TitleText.empty() ? WIN_HD_26 : m_TitleText));
    if (PushYesBtnFunc) window.SetBtnText(eUiBtnType::Btn01, UiMes(ui_DialogYes));
    if (PushNoBtnFunc) window.SetBtnText(eUiBtnType::Btn02, UiMes(ui_DialogNo));
    if (auto* no = window.GetButton(eUiBtnType::Btn02)) no->SetOnClickSeReq(eSeSys::CANCEL);
    using B = eUiBtnType_;
    for (auto type : {B::Ok, B::Decide, B::Cancel, B::Yes, B::No, B::Btn00, B::Btn01, B::Btn02, B::Btn03, B::Btn04,
                      B::Btn05, B::Btn06})
        window.SetButtonVisible(type, (type == B::Btn01 && PushYesBtnFunc) || (type == B::Btn02 && PushNoBtnFunc));
}

RewardGetWindowForm* RewardGetWindowForm::GetRewardWindowForm(int32_t& index) {
    index = Panel(m_SetIndex) ? m_SetIndex++ : -1;
    return index < 0 ? nullptr : this;
}

void RewardGetWindowForm::Pressed(eUiBtnType type) {
    if (type == eUiBtnType::Btn01 && PushYesBtnFunc) PushYesBtnFunc();
    if (type == eUiBtnType::Btn02 && PushNoBtnFunc) PushNoBtnFunc();
}

void RewardGetWindowForm::ChangePanelData(const sRewardDataList& reward, int32_t index) {
    GameUiObject* panel = Panel(index);
    if (!panel) return;
    const auto at = static_cast<size_t>(index);
    panel->SetText(0, GameParam::GetRewardNameFromRewardKind(reward.kind, reward.value, false));
    panel->SetTextBestFit(0, true, 24, 14);
    panel->SetText(1, m_NumRenderFlg ? ComMes(reward.kind == eRewardKind::MONEY ? common_RewardText : common_ItemNum,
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
