#include "features/chat/GvGChatLayoutForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/SceneObject.h"
#include "features/chat/MenuGvGChat.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "framework/screen/MenuButton.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "story/GameTuto.h"
#include "ui/ComKeyboard.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeBottomButtonLayout.h"

using Type = eUiBtnType;

namespace {
constexpr const char* COST_BALLOON = "sw_set_ms_chat_phone_gvg_bl_anim_ms_chat_huki_cost_rec";
void SetTouch(GameUiObject* layout, bool on) {
    if (layout) layout->SetRaycastTargetTemp(on);
}
void SetSound(GameUiObject& layout, std::initializer_list<Type> buttons, eSeSys sound) {
    for (Type type : buttons)
        if (auto* button = layout.GetButton(type)) button->SetOnClickSeReq(sound);
}
void Play(eSeSys sound) { GameSound::Instance()->PlaySeSys(sound); }
}  // namespace

template <class F>
void GvGChatLayoutForm::ForPanels(F act) const {
    if (!m_ResLayout || !m_ResLayout->HasPanels()) return;
    for (auto& layout : m_ResLayout->m_GvGChatLayout) act(*layout);
}

// --- Setting up

void GvGChatLayoutForm::ContInitStart() {
    if (!m_ResLayout || !m_ResLayout->ChatLayout()) return;
    const bool battle = MenuGvGChat::Instance()->BattleSceneFlag;
    GameUiObject &chat = *m_ResLayout->ChatLayout(), &info = *m_ResLayout->m_InfoLayout,
                 &bottom = *Layout(Panel::BOTTOM), &top = *Layout(Panel::TOP), &menu = *m_ResLayout->m_GvGMenuLayout,
                 &log = *m_ResLayout->m_GvGLogLayout, &tab = *m_ResLayout->m_GvGTabLayout;
    const auto handler = [this](auto act) {
        return [this, act](UiButtonAnimeBase* button, auto&) { (this->*act)(button->UiBtnType()); };
    };
    using Form = GvGChatLayoutForm;
    m_GvGDispLogType = {true, true};
    m_NoticeChatLayout = UiNoticeLayout::Create(&chat, "c_parts_notice_00", UiNoticeLayout::eUseType::NUMBER,
                                                battle ? "set_home_btn_chat_btl" : "set_home_btn_chat");
    top.SetInOutLayer("root_ms_chat_gvg_tl_set_ms_chat_phone_gvg_tl");
    Layout(Panel::ROOT)->SetInOutLayer("root_ms_chat_gvg_fl_set_ms_chat_phone_fl");
    bottom.SetInOutLayer("root_ms_chat_gvg_bl_set_ms_chat_phone_gvg_bl");
    Layout(Panel::BG)->SetInOutLayer("root_ms_chat_gvg_cl_set_ms_chat_phone_cl");

    m_MenuButton->AddButton(&bottom, handler(&Form::CallbackChatLayoutBtnAnimEnd));
    SetSound(bottom, {Type::Close}, eSeSys::NO_SOUND);
    bottom.SetText(2, GameMessage::GetComMes(common_ChatBPRecoveryText));
    bottom.SetSibilingLayerAnime("sw_anim_ms_chat_huki_cost_rec_set_ms_chat_huki_cost_rec", "logo_act", "loen_act",
                                 true);
    bottom.SetLayerDisp(COST_BALLOON, false);
    bottom.SetAddLayout("sub_ms_chat_talk_menu_gvg", &menu);
    bottom.SetAddLayout("sub_ms_chat_talk_menu_log", &log);
    top.SetAddLayout("sub_ms_chat_tab_02", &tab);

    m_MenuButton->AddButton(&menu, handler(&Form::CallbackMenuLayoutBtnAnimEnd));
    SetSound(menu, {Type::Btn00, Type::Btn01, Type::Btn07, Type::Btn08}, eSeSys::CHAT_CURSOR);
    m_MenuButton->AddButton(&log, handler(&Form::CallbackGvGLogLayoutBtnAnimEnd));
    m_MenuButton->AddButton(&chat, handler(&Form::CallbackChatAnimEnd));
    chat.SetInOutLayer("sw_anim_home_btn_chat_con_btn_09");
    SetSound(chat, {Type::Btn09}, eSeSys::NO_SOUND);

    info.SetInOutLayer("sub_home_btn_chat_scr_set_home_btn_chat_scr");
    chat.SetAddLayout("sub_home_btn_chat_scr", &info);
    m_MenuButton->AddButton(&info, {}, handler(&Form::CallbackInfoAnimEnd), {});
    m_Notice.Hide(*m_ResLayout->m_InfoLayout);

    m_MenuButton->AddButton(&tab, {}, handler(&Form::CallbackGvGTabBtnAnimEnd), {});
    SetSound(tab, {Type::Btn00, Type::Btn01, Type::Btn02}, eSeSys::CHAT_CURSOR);
    tab.SetTextureSlice("layer", "btn_ms_chat_tab_txt_05", "btn_txt", "con_btn_00");
    tab.SetTextureSlice("layer", "btn_ms_chat_tab_txt_13", "btn_txt", "con_btn_01");
    tab.SetTextureSlice("layer", "btn_ms_chat_tab_txt_12", "btn_txt", "con_btn_02");
    ChatWritingForm::ContInitStart();
}

void GvGChatLayoutForm::SetActive(bool active) {
    if (!m_ResLayout) return;
    SetTouch(m_ResLayout->m_StampListLayout, active);
    SetTouch(m_ResLayout->m_PhraseListLayout, active);
    ForPanels([active](GameUiObject& layout) { SetTouch(&layout, active); });
}

void GvGChatLayoutForm::Destroy() {
    UtilGame::SafeRelease(m_NoticeChatLayout);
    if (auto* keyboard = ComKeyboard::GetInstance(); keyboard && keyboard->IsOpen()) keyboard->OnClickCancel();
    m_BackKey.Clear();
    ChatWritingForm::Destroy();
}

void GvGChatLayoutForm::ContWaitMain() {
    if (!m_ResLayout || !m_ResLayout->HasPanels()) return;
    m_Notice.Cont(*m_ResLayout->m_InfoLayout);
    ContList();
    ChatWritingForm::ContWaitMain();
}

// --- Opening and closing

void GvGChatLayoutForm::SetChatLayoutAnimInReq(int32_t type) {
    SetActive(true);
    m_BackKey.Set(Late(this, &GvGChatLayoutForm::CloseAndroidBtn));
    const bool stands = m_IsInitOpen && IsOpenChat();
    m_IsInitOpen = true;
    if (m_ResLayout && m_ResLayout->m_InfoLayout) m_Notice.Hide(*m_ResLayout->m_InfoLayout);
    if (GameTuto::Instance() && GameTuto::Instance()->m_TutoPlayFg) return;
    if (m_InitFlag) {  // it comes in when the room's messages are there
        SetChatType(std::max(type, int32_t(eChatType::GVG_CHAT)));
        m_InitFlag = false;
    } else {
        if (type != eChatType::NONE && type != m_NowType) SetChatType(type);
        if (!stands) ForPanels([](GameUiObject& layout) { layout.SetInOutAnimInReq(); });
    }
    if (auto* battle = GvGBtlStateContext::Instance(); battle && battle->UseRecoveryComment == 1)
        MenuGvGChat::Instance()->SetDispGvGCostHuki(true);
}

bool GvGChatLayoutForm::SetChatLayoutAnimOutReq(bool) {
    if (auto* battle = GvGBtlStateContext::Instance()) battle->UseRecoveryComment = 0;
    SetActive(false);
    m_BackKey.Clear();
    m_IsInitOpen = false;
    ForPanels([](GameUiObject& layout) { layout.SetInOutAnimOutReq(); });
    if (m_ResLayout && m_ResLayout->HasPanels()) Layout(Panel::BOTTOM)->SetLayerDisp(COST_BALLOON, false);
    return true;
}

bool GvGChatLayoutForm::IsOpenChat() const {
    if (!m_ResLayout || !m_ResLayout->HasPanels() || !Layout(Panel::ROOT)->Root()) return false;
    auto* phone = Layout(Panel::ROOT)->Root()->FindBelow("set_ms_chat_phone_fl (AbsoluteLayout)");
    return phone && phone->ActiveInHierarchy();
}

void GvGChatLayoutForm::CloseEndChat() {
    if (!IsOpenChat()) return;
    if (auto* keyboard = ComKeyboard::GetInstance(); keyboard && keyboard->IsOpen()) keyboard->OnClickCancel();
    SetChatLayoutAnimOutReq(true);
    for (auto& layout : {m_ResLayout->m_PhraseListLayout, m_ResLayout->m_StampListLayout})
        if (layout && !layout->ChkInOutAnimOutComp()) layout->SetInOutAnimOutReq();
    m_MenuButton->SetEnableTouch(false);
}

void GvGChatLayoutForm::SetInitChatType() {
    ForPanels([](GameUiObject& layout) { layout.SetInOutAnimReq("st_out", "st_out"); });
    m_InitFlag = true;
    if (m_IsInitOpen) SetChatLayoutAnimInReq();
}

void GvGChatLayoutForm::CloseAndroidBtn() {
    if (!IsPaletteOpen()) SetChatLayoutAnimOutReq(false);
}

void GvGChatLayoutForm::CallbackChatAnimEnd(int32_t type) {
    auto* menu = MenuGvGChat::Instance();
    if (type != Type::Btn09 || !menu) return;
    if (menu->IsOpenChat())
        menu->CloseChat(false);
    else
        SetChatLayoutAnimInReq();
    Play(eSeSys::CHAT_WINDOW_OPEN);
}
void GvGChatLayoutForm::CallbackChatLayoutBtnAnimEnd(int32_t type) {
    if (type != Type::Close && type != Type::Scr) return;
    SetChatLayoutAnimOutReq(false);
    Play(eSeSys::CHAT_WINDOW_CLOSE);
}

// --- New messages

void GvGChatLayoutForm::SetNoticeNum(const UnreadCountList& list) {
    if (!m_ResLayout || !m_ResLayout->ChatLayout()) return;
    const int32_t total = list.guildGvg + list.guildStrategy;
    if (auto& badge = m_ResLayout->m_GvGTabNoticeLayout[0]) badge->SetValue(list.guildGvg);
    if (auto& badge = m_ResLayout->m_GvGTabNoticeLayout[1]) badge->SetValue(list.guildStrategy);
    if (m_NoticeChatLayout) m_NoticeChatLayout->SetValue(total);
    HomeBottomButtonForm::LightChatButton(*m_ResLayout->ChatLayout(), total > 0);
}

void GvGChatLayoutForm::SetNewMessage(const Newest* msg) {
    if (!m_ResLayout || !m_ResLayout->m_InfoLayout) return;
    if (!msg) return m_Notice.Hide(*m_ResLayout->m_InfoLayout);
    GameUiObject& info = *m_ResLayout->m_InfoLayout;
    m_FirstMsgType = msg->msgType;
    Play(eSeSys::CHAT_NEW1);
    constexpr int32_t SYSTEM_BASE = 1000;
    const bool system = msg->status < 1 && msg->msgId >= 1;
    const std::string text =
        Replace(system ? GameMessage::GetMes(GameMessage::eMesType::SYSTEM, msg->msgId - SYSTEM_BASE,
                                             {msg->param1, msg->param2, msg->param3})
                       : HomeBottomButtonForm::MessageText(*msg),
                "\n", "");
    info.SetText(0, msg->userName.empty() ? msg->guildName : msg->userName);
    info.SetText(1, Units(text) >= NOTICE_CHAT_MSG_LENGTH ? CutUnits(text, NOTICE_CHAT_MSG_LENGTH - 1) + "…" : text);
    if (RawImageEx* icon = info.GetRawImageEx("img_ms_chat_ch_icon")) {
        auto* chara = msg->mCharaId >= 1 ? GameParam::GetCharaFromDataIdOrNull(msg->mCharaId) : nullptr;
        icon->SetEnabled(chara || msg->emblemId >= 1);
        if (chara)
            LayoutCache::GetIconChara(chara->GetSpineNo(), icon);
        else if (msg->emblemId >= 1)
            LayoutCache::GetIconEmblem(msg->emblemId, icon);
    }
    // It stands beside the open window.
    (m_IsInitOpen && IsOpenChat() ? Layout(Panel::BOTTOM) : m_ResLayout->ChatLayout())
        ->SetAddLayout("sub_home_btn_chat_scr", &info);
    info.SetActive(true);
    info.SetInOutAnimReq("s_00", "s_01");
    m_ResLayout->ChatLayout()->SetInOutAnimReq("s_01", "e_01");
    m_Notice.Start();
}

void GvGChatLayoutForm::CallbackInfoAnimEnd(int32_t type) {
    if (type == Type::Btn00 && MenuGvGChat::Instance())
        MenuGvGChat::Instance()->OpenChat(m_FirstMsgType == 2   ? eChatType::GVG_CHAT
                                          : m_FirstMsgType == 8 ? eChatType::GVG_TACTICS
                                                                : eChatType::NONE);
}
