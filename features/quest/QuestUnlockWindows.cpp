#include "features/quest/QuestUnlockWindows.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayoutForm.h"
#include "scenes/GameSceneBase.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;

namespace {
constexpr const char* ITEM = "Layout/res_card/Resources/sub_res_card_item_layout_root";
}  // namespace

// --- A folder

Ptr<QuestFolderUnlockRes> QuestFolderUnlockRes::Setup() {
    m_UiObject = CreateUI("Layout/m_quest/sub_m_quest_titlebar_unlock_layout_root", eCanvasType::NONE, false,
                          AnchorPosition::CENTER_TOP);
    return this;
}
void QuestFolderUnlockRes::ContInit() {
    constexpr const char* EFFECT = "sw_anim_m_quest_panel_unlock_img_result_eff_2";
    m_UiObject->SetInOutLayer(EFFECT);
    OpenTime = m_UiObject->GetAnimeLabelKeyFrame(EFFECT, "s_01");
    m_UiObject->SetActive(false);
}

// --- The question

Ptr<QuestUnlockDialogRes> QuestUnlockDialogRes::Setup() {
    m_UiObject = CreateUI("Layout/m_quest/root_m_quest_unlock_layout_root", eCanvasType::NONE);
    m_CardItem = CreateUI(ITEM, eCanvasType::NONE);
    return this;
}
void QuestUnlockDialogRes::ContInit() {
    m_UiObject->SetAddView(m_CardItem, "sw_set_m_quest_item_res_card_item");
    m_UiObject->SetInOutLayer("root_m_quest_unlock_set_m_quest_unlock");
    m_UiObject->SetRaycastTarget("layer", true, "img_c_win_scr_bk");  // takes the touches beside it
}

Ptr<QuestUnlockDialogForm> QuestUnlockDialogForm::Setup(Ptr<QuestUnlockDialogRes> res) {
    m_Res = std::move(res);
    return this;
}
void QuestUnlockDialogForm::JobExec() {
    if (!m_Res) return;
    if (m_Mode == MODE::INIT) {
        UiObject()->OnClick(Late(this, &QuestUnlockDialogForm::Pressed));
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT) {
        SetText(3, ComMes(common_CWinHdText01));
        m_Mode = MODE::IDLE;
    } else if (m_Mode == MODE::OUT && UiObject()->ChkInOutAnimOutComp()) {
        m_Mode = MODE::END;
    }
}
void QuestUnlockDialogForm::Open() {
    m_PushBtn = eUiBtnType::None;
    UiObject()->SetCanvasType(GameUiObject::eCanvasType::OVER);
    UiObject()->SetInOutAnimInReq();
    if (m_Mode > MODE::BTN_INIT) m_Mode = MODE::IDLE;
}
void QuestUnlockDialogForm::Pressed(eUiBtnType type) {
    if (m_Mode != MODE::IDLE) return;  // the first answer counts
    m_PushBtn = type;
    UiObject()->SetInOutAnimOutReq();
    m_Mode = MODE::OUT;
}
void QuestUnlockDialogForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::END;
}

// --- The reward of a first clear

void QuestFirstCkearItemRes::ContLoad() {
    m_UiObject = CreateUI("Layout/c_win/root_c_win_item_layout_root", eCanvasType::NONE);
    m_ItemObj = CreateUI(ITEM, eCanvasType::NONE);
}
void QuestFirstCkearItemRes::ContInit() {
    m_UiObject->SetAddLayout("res_card_item_00", m_ItemObj, "temp_res_card_item_00");
}

void QuestFirstClearItemWindowForm::Setup(Ptr<GameUiObject> obj, Ptr<CardItemLayoutForm> cardItem) {
    m_UiObj = std::move(obj), m_CardObj = std::move(cardItem);
}
void QuestFirstClearItemWindowForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
}
void QuestFirstClearItemWindowForm::JobExec() {
    if (!m_UiObj) return;
    if (m_Mode == MODE::INIT) {
        m_UiObj->SetInOutLayer("root_c_win_item_set_c_win_item");
        m_UiObj->SetInOutAnimInReq();
        m_UiObj->SetActive(true);
        m_UiObj->AfterClick(Late(this, &QuestFirstClearItemWindowForm::Pressed));
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT && m_UiObj->ChkInitLayout()) {
        Fill();
        m_Mode = MODE::UPDATE;
    }
}

std::string QuestFirstClearItemWindowForm::RewardText(int32_t kind, int32_t id, int32_t count) {
    return GameParam::GetRewardNameFromRewardKind(kind, id, true) + "×" +
           (kind == eRewardKind::MONEY ? UtilGame::GetMoneyMsg(count, false, false) : ToText(count));
}
void QuestFirstClearItemWindowForm::Fill() {
    m_UiObj->SetCanvasType(GameUiObject::eCanvasType::TOP);
    m_UiObj->SetText(0, m_Title.empty() ? ComMes(common_QuestFirstClearReward) : m_Title);
    m_UiObj->SetText(1, RewardText(m_RewardKind, m_RewardId, m_RewardCount));
    m_UiObj->SetText(2, "");
    m_UiObj->SetImageDisp("img_titlebase_bkgrd", false);
    m_CardObj->SetRewardItem(m_RewardKind, m_RewardId);
    m_BackKey.Set(Late(this, [this] { Pressed(Btn::Ok); }));
    for (auto& button : m_UiObj->ButtonList()) {
        if (!button) continue;
        const eUiBtnType type = button->UiBtnType();
        if (type == Btn::Ok || type == Btn::Scr)
            button->SetOnClickSeReq(eSeSys::CANCEL);
        else
            button->SetVisible(false);
        if (type == Btn::Scr) button->SetEnableTouch(false);
    }
}
void QuestFirstClearItemWindowForm::Pressed(eUiBtnType type) {
    if (type != Btn::Ok) return;
    m_UiObj->SetInOutAnimOutReq();
    if (auto close = MenuClose) close();  // the window goes with it
}

void MenuQuestFirstClearItem::ResInsert() { m_WindowRes = ResCreate<QuestFirstCkearItemRes>(); }
void MenuQuestFirstClearItem::FormInsert() {
    GameSound::Instance()->PlaySeSys(eSeSys::UNLOCK);
    auto card = FormCreate<CardItemLayoutForm>();
    card->SetLayout(m_WindowRes->m_ItemObj);
    m_WindowForm = FormCreate<QuestFirstClearItemWindowForm>();
    m_WindowForm->Setup(m_WindowRes->m_UiObject, card);
    m_WindowForm->MenuClose = WindowCloseFunc;
    m_WindowForm->SetRewardInfo(m_RewardKind, m_RewardId, m_RewardCount, m_Title);
}

void MenuQuestFirstClearItemStack::MenuInsert() {
    auto menu = MenuCreate<MenuQuestFirstClearItem>();
    menu->SetRewardInfo(m_RewardKind, m_RewardId, m_RewardCount, m_Title);
    menu->WindowCloseFunc = MenuCloseFunc;
}

// A single thing has a window of its own; several stand in a list.
void TellQuestRewards(std::vector<GameUiDialogMain::sRewardList> rewards, const std::string& title,
                      std::function<void()> read) {
    if (rewards.empty()) return read();
    if (rewards.size() == 1 && rewards[0].kind != eRewardKind::CHARA) {
        const auto close = [read] {
            MenuMan::MenuStackPop(MenuMan::FindStackType<MenuQuestFirstClearItemStack>());
            read();
        };
        return MenuMan::MenuStackPush(
            New<MenuQuestFirstClearItemStack>(close, rewards[0].kind, rewards[0].value, rewards[0].count, title));
    }
    auto& dialog = *GameUiDialogMain::Instance();
    dialog.SetDispDialogRewardList(std::make_shared<std::vector<GameUiDialogMain::sRewardList>>(std::move(rewards)),
                                   title, "img_c_win_hd_01");
    dialog.SetAnswer([read](eUiBtnType) { read(); });
}

// --- The empty menu

void MenuQuestTop::Release() {
    if (std::exchange(m_JobMode, JOB_MODE::FINISH) != JOB_MODE::FINISH) MenuMan::MenuStackPop();
}
