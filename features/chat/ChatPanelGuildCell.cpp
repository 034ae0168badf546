#include "features/chat/ChatPanelGuildCell.h"

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "features/chat/ChatProfile.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr float GVG_TEXT_WIDTH = 175;
struct Look {
    const char *panelL, *panelR, *stampL, *stampR, *border;
};
constexpr Look LOOKS[] = {
    {"Layout/ms_chat/sub_ms_chat_huki_l_layout_root", "Layout/ms_chat/sub_ms_chat_huki_r_layout_root",
     "Layout/ms_chat/sub_ms_chat_huki_stamp_l_layout_root", "Layout/ms_chat/sub_ms_chat_huki_stamp_r_layout_root",
     ChatCellBase::DATE_BORDER},
    {"Layout/ms_chat/sub_ms_chat_huki_l_gvg_layout_root", "Layout/ms_chat/sub_ms_chat_huki_r_gvg_layout_root",
     "Layout/ms_chat/sub_ms_chat_huki_stamp_l_gvg_layout_root",
     "Layout/ms_chat/sub_ms_chat_huki_stamp_r_gvg_layout_root",
     "Layout/ms_chat/sub_ms_chat_huki_date_gvg_layout_root"}};
}  // namespace

void ChatTalkCell::Create(const ScrollValue& option) {
    const bool* small = option.Get<bool>();
    m_IsGvG = small && *small;
    const Look& look = LOOKS[m_IsGvG];
    m_ChatLeftObject = Make(TALK_L), m_ChatRightObject = Make(TALK_R);
    m_Left = {Make(look.panelL), Make(look.stampL)};
    m_Right = {Make(look.panelR), Make(look.stampR)};
    m_StampSizeY = ColHeight(*m_Left.stamp);
    MakeDateBorder(look.border);
    for (auto& balloon : {m_Left.panel, m_Left.stamp}) {
        if (!m_IsGvG)  // there nothing is a button
            balloon->AfterClick([self = Ref<ChatTalkCell>(this)](auto&&...) {
                if (self) ChatProfile::Open(self->m_UserId, ChatProfile::eOpenOne::CLOSE);
            });
    }
}

void ChatTalkCell::SetUp() {
    m_MinSizeY = BalloonHeight(*m_Left.panel);
    for (auto& balloon : {m_Left.panel, m_Left.stamp})
        m_ChatLeftObject->SetAddLayout("sub_set_ms_chat_huki_l", balloon);
    for (auto& balloon : {m_Right.panel, m_Right.stamp})
        m_ChatRightObject->SetAddLayout("sub_set_ms_chat_huki_r", balloon);
    m_Left.stamp->SetInOutLayer("sw_anim_ms_chat_huki_l_img_ms_chat_huki_00");
    m_Right.stamp->SetInOutLayer("sw_anim_ms_chat_huki_r_img_ms_chat_huki_00");
}

void ChatTalkCell::Fill(ScrollArea* scrollRect, const Talk& talk, float x, float y) {
    GameUiObject &root = talk.own ? *m_ChatRightObject : *m_ChatLeftObject,
                 &other = talk.own ? *m_ChatLeftObject : *m_ChatRightObject;
    const Side& side = talk.own ? m_Right : m_Left;
    root.SetActive(true), other.SetActive(false);
    GameUiObject& shown = talk.stampId ? *side.stamp : *side.panel;
    (talk.stampId ? side.panel : side.stamp)->SetActive(false);
    if (talk.stampId) {
        if (RawImageEx* stamp = shown.GetRawImageEx("res_stamp")) LayoutCache::GetStamp(talk.stampId, stamp);
        m_LayoutSizeY = m_StampSizeY;
    } else {
        m_LayoutSizeY = FitText(shown, talk.msg, m_IsGvG ? GVG_TEXT_WIDTH : TEXT_WIDTH) + m_MinSizeY +
                        (talk.own ? 0 : PANEL_OTHER_SIZE);
    }
    shown.SetText(0, talk.name);
    shown.SetText(1, DateTimeExtension::ToStringHHMM(talk.sendDate));
    if (!talk.own) {
        ShowFace(root, talk.mCharaId);
        root.SetImageDisp("img_ms_chat_new", talk.newFlg == 1);
    }
    shown.SetActive(true);
    Place(scrollRect, root, talk.day, x, y, LAYOUT_MARGIN_SIZE);
}

void ChatPanelGuildCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = ChatItem<sArgument>(item);
    if (!row) return;
    auto& said = row->m_List;
    m_UserId = said.userId;
    Fill(scrollRect,
         {said.userId == GameUser::m_UserId, said.userName, said.msg, said.sendDate, said.mCharaId, said.stampId,
          said.newFlg, row->m_OverDateString},
         offsetX, offsetY);
}
