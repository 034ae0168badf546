#include "features/chat/ChatNoticeCells.h"

#include <algorithm>
#include <set>

#include "assets/ComImageLoad.h"
#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/LegionParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/scene/SceneObject.h"
#include "features/chat/ChatProfile.h"
#include "features/chat/GuildOrganizationChartOpenMenu.h"
#include "features/events/ImageName.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/OfPlayer.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeUtil.h"

using Type = eUiBtnType;
using Tran = SceneHome::eSceneTranType;

// --- What they share

Ptr<GameUiObject> ChatNoticeCell::MakeBalloon(const char* path) {
    Ptr<GameUiObject> balloon = Make(path);
    balloon->SetButtonEnableTouch(Type::Btn00, false);
    if (auto* button = path == BUTTON_BALLOON ? balloon->GetButton(Type::Btn01) : nullptr)
        button->SetOnClickSeReq(eSeSys::CHAT_MSG_STAMP_SEND);
    balloon->AfterClick([self = Ref<ChatNoticeCell>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
        if (self && GameUiDialogMain::Instance()->GetDialogCloseComp()) self->CallbackCellPushAnimEnd(args.BtnType());
    });
    return balloon;
}
void ChatNoticeCell::SetUp() {
    m_MinSizeY = BalloonHeight(*m_PanelLeftObject) + PANEL_OTHER_SIZE;
    m_ChatLeftObject->SetAddLayout("sub_set_ms_chat_huki_l", m_PanelLeftObject);
}
void ChatNoticeCell::Fill(GameUiObject& balloon, const std::string& name, DateTime when, const std::string& text,
                          int32_t newFlg, float width, float below) {
    m_ChatLeftObject->SetActive(true);
    balloon.SetActive(true);
    balloon.SetText(0, name);
    balloon.SetText(1, DateTimeExtension::ToStringHHMM(when));
    m_LayoutSizeY = FitText(balloon, text, width, below);
    m_ChatLeftObject->SetImageDisp("img_ms_chat_new", newFlg == 1);
}
void ChatNoticeCell::CallbackCellPushAnimEnd(int32_t type) {
    if (type != Type::Btn01) return;
    SceneHome::Transition(static_cast<Tran>(m_TranType));
    CloseChat();
}
void ChatNoticeCell::CloseChat() {
    if (auto* bar = HomeBottomButton::Instance()) bar->CloseChat(true);
}

// --- From the operators

void ChatPanelOfficialCell::Create(const ScrollValue&) {
    m_ChatLeftObject = Make(TALK_L);
    m_PanelObject = MakeBalloon("Layout/ms_chat/sub_ms_chat_huki_l_layout_root");
    m_PanelLeftObject = MakeBalloon(BUTTON_BALLOON);
    MakeDateBorder();
}
void ChatPanelOfficialCell::SetUp() {
    m_MinSizeY = BalloonHeight(*m_PanelObject);
    for (auto& balloon : {m_PanelObject, m_PanelLeftObject})
        m_ChatLeftObject->SetAddLayout("sub_set_ms_chat_huki_l", balloon);
}
void ChatPanelOfficialCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = ChatItem<sArgument>(item);
    if (!row) return;
    m_TranType = row->m_List.tranType;
    const bool leads = m_TranType >= 1;
    (leads ? m_PanelObject : m_PanelLeftObject)->SetActive(false);
    GameUiObject& balloon = leads ? *m_PanelLeftObject : *m_PanelObject;
    if (leads) {
        const char* where = HomeUtil::GetTranScene(m_TranType);
        balloon.SetBtnText(Type::Btn01, where ? where : "");
    }
    Fill(balloon, GameMessage::GetComMes(common_ChatOfficial), row->m_List.sendDate, row->m_List.msg,
         row->m_List.newFlg, TEXT_WIDTH, leads ? FOOT : 0);
    m_LayoutSizeY += m_MinSizeY + (leads ? BUTTON_OTHER_SIZE : PANEL_OTHER_SIZE);
    ShowFace(*m_ChatLeftObject, GameDefine::OFFICIAL_UNIT_ID);
    Place(scrollRect, *m_ChatLeftObject, row->m_OverDateString, offsetX, offsetY);
}

// --- About guild battles

void ChatPanelGvgCell::Create(const ScrollValue&) {
    m_ChatLeftObject = Make(TALK_L);
    m_PanelLeftObject = MakeBalloon(BUTTON_BALLOON);
    MakeDateBorder();
}
void ChatPanelGvgCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = ChatItem<sShowParam>(item);
    if (!row) return;
    auto& notice = row->msg;
    m_TranType = notice.tranType;
    for (auto [type, caption] : {std::pair{int32_t(Tran::SCENE_GVG), "ドンパチTOP"},
                                 {int32_t(Tran::SCENE_GUILD), "連合TOP"},
                                 {int32_t(Tran::NONE), ""}})
        if (m_TranType == type) m_PanelLeftObject->SetBtnText(Type::Btn01, caption);
    const std::string text = GameMessage::GetMes(GameMessage::eMesType::SYSTEM, ToText(notice.msgId),
                                                 {notice.param1, notice.param2, notice.param3});
    Fill(*m_PanelLeftObject, row->guild_name, notice.sendDt, text, notice.newFlg, NOTICE_WIDTH, FOOT);
    m_LayoutSizeY += m_MinSizeY;
    if (RawImageEx* emblem = m_ChatLeftObject->GetRawImageEx("res_card_i")) {
        LayoutCache::GetIconEmblem(row->daimon_id, emblem);
        emblem->SetMaterial(emblem->m_MaterialMul);
    }
    Place(scrollRect, *m_ChatLeftObject, row->m_OverDateString, offsetX, offsetY);
}

// --- The legion's leader

void ChatPanelLegionLeaderCell::Create(const ScrollValue&) {
    m_ChatLeftObject = Make(TALK_L);
    m_PanelLeftObject = MakeBalloon(BUTTON_BALLOON);
    MakeDateBorder();
}
void ChatPanelLegionLeaderCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    constexpr int32_t AUDIENCE = 61;
    auto* row = ChatItem<sShowParam>(item);
    if (!row) return;
    m_PanelLeftObject->SetBtnText(Type::Btn01, GameMessage::GetMes(GameMessage::eMesType::LEGION, AUDIENCE));
    Fill(*m_PanelLeftObject, "", row->msg.sendDate, row->msg.msg, row->msg.newFlg, NOTICE_WIDTH, FOOT);
    m_LayoutSizeY += m_MinSizeY;
    auto& legions = GameParam::ParamLegionBuf();
    auto own = std::ranges::find(legions, GameUser::m_LegionId, &LegionParamLegion::m_Id);
    if (RawImageEx* face = m_ChatLeftObject->GetRawImageEx("res_card_i"); face && own != legions.end())
        LayoutCache::GetIconChara(ParseInt(own->m_SpineId, 0), face);
    Place(scrollRect, *m_ChatLeftObject, row->m_OverDateString, offsetX, offsetY);
}
void ChatPanelLegionLeaderCell::CallbackCellPushAnimEnd(int32_t type) {
    if (type != Type::Btn01) return;
    SceneHome::Transition(SceneHome::SceneTab::SCENE_LEGION_TOP);
    CloseChat();
}

// --- Guilds that look for members

void ChatPanelLegionRecruitCell::Create(const ScrollValue&) {
    m_ChatLeftObject = Make(TALK_L), m_ChatRightObject = Make(TALK_R);
    m_PanelLeftObject = MakeBalloon(BUTTON_BALLOON);
    m_PanelLeftObject->SetButtonEnableTouch(Type::Btn00, true);
    m_PanelRightObject = Make("Layout/ms_chat/sub_ms_chat_huki_r_layout_root");
    MakeDateBorder();
}
void ChatPanelLegionRecruitCell::SetUp() {
    constexpr int32_t GUILD = 62;
    m_MinSizeY = BalloonHeight(*m_PanelLeftObject);
    m_PanelLeftObject->SetBtnText(Type::Btn01, GameMessage::GetMes(GameMessage::eMesType::LEGION, GUILD));
    m_ChatLeftObject->SetAddLayout("sub_set_ms_chat_huki_l", m_PanelLeftObject);
    m_ChatRightObject->SetAddLayout("sub_set_ms_chat_huki_r", m_PanelRightObject);
}
void ChatPanelLegionRecruitCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = ChatItem<sShowParam>(item);
    if (!row) return;
    auto& said = row->msg;
    m_UserId = said.userId, m_GuildId = said.guildId;
    const bool own = said.userId == GameUser::m_UserId;
    GameUiObject &root = own ? *m_ChatRightObject : *m_ChatLeftObject,
                 &balloon = own ? *m_PanelRightObject : *m_PanelLeftObject;
    Fill(balloon, said.userName, said.sendDate, said.msg, said.newFlg, TEXT_WIDTH, own ? 0 : FOOT);
    m_ChatLeftObject->SetActive(!own), m_ChatRightObject->SetActive(own);
    m_LayoutSizeY += m_MinSizeY + (own ? 0 : PANEL_OTHER_SIZE);
    if (!own) ShowFace(root, said.mCharaId);
    Place(scrollRect, root, row->m_OverDateString, offsetX, offsetY);
}
void ChatPanelLegionRecruitCell::CallbackCellPushAnimEnd(int32_t type) {
    if (type == Type::Btn00) return ChatProfile::Open(m_UserId, ChatProfile::eOpenOne::KEEP);
    if (type != Type::Btn01) return;
    if (!GameUser::m_GuildFlag) return Tell(ComMes(common_FriendStatusNoGuildTutorial));
    MenuMan::MenuStackPush(New<GuildOrganizationChartOpenMenuStack>(m_GuildId));
    CloseChat();
}

// --- Raids

void ChatPanelRaidCell::Create(const ScrollValue&) {
    m_ChatLeftObject = Make(TALK_L);
    m_PanelLeftObject = MakeBalloon("Layout/ms_chat/sub_set_ms_chat_talk_l_raidboss_layout_root");
    m_PanelLeftObject->SetButtonEnableTouch(Type::Btn00, true);
    m_PanelLeftObject->SetBtnText(Type::Btn01, GameMessage::GetUiMes(ui_ChatGoRaid));
    m_PanelLeftObject->SetCallbackUpdate(Late(this, &ChatPanelRaidCell::CallbackCellUpdateEnd));
}
void ChatPanelRaidCell::SetUp() { m_ChatLeftObject->SetAddLayout("sub_set_ms_chat_huki_l", m_PanelLeftObject); }
Vec2 ChatPanelRaidCell::GetSize() {
    if (m_PanelLeftObject) m_LayoutSizeY = ColHeight(*m_PanelLeftObject);
    return ChatNoticeCell::GetSize();
}
void ChatPanelRaidCell::StartDispAnim() {
    m_ChatLeftObject->SetSibilingLayerAnime("sub_ms_chat_talk_l_sub_set_ms_chat_huki_l", "s_00", "e_00", false);
}

void ChatPanelRaidCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* raid = ChatItem<NetMsgGetMsgList::sNoticeRaidList>(item);
    if (!raid) return;
    GameUiObject& panel = *m_PanelLeftObject;
    m_UserId = raid->userId, m_EndTime = raid->endDt;
    const int32_t left = std::max(raid->bossHp - raid->bossDamage, 0), relief = raid->entryNum - 1;
    m_ChatLeftObject->SetActive(true);
    panel.SetText(0, raid->userName);
    panel.SetText(1, DateTimeExtension::ToStringHHMM(raid->sendDate));
    panel.SetText(2, "Lv.");
    panel.SetText(3, raid->bossLv);
    panel.SetText(4, relief < 1 ? "" : GameMessage::GetComMes(common_RaidTop_ReliefCount, {relief}));
    panel.SetText(5, ToText(left) + "/" + ToText(raid->bossHp));
    renew_rest_time_str();
    ShowFace(*m_ChatLeftObject, raid->mCharaId);
    panel.SetSibilingLayerAnimeLabelPer("sw_anim_ms_chat_raidboss_bar_gauge_bar", "s_00", "e_00",
                                        raid->bossHp < 1 ? 0 : float(left) / float(raid->bossHp));
    m_ChatLeftObject->SetImageDisp("img_ms_chat_new", raid->newFlg == 1);
    const bool called = raid->findType != 0;
    auto* charge = called ? GameParam::GetItemFromDataIdOrNull(raid->chargeItemId) : nullptr;
    if (RawImageEx* icon = panel.GetRawImageEx("res_item_0000"); icon && charge)
        LayoutCache::GetIconItem(GameParam::GetRewardIconFromRewardKind(eRewardKind::ITEM, raid->chargeItemId), icon);
    panel.SetImageDisp("res_item_0000", charge != nullptr);
    panel.SetImageDisp("img_ms_chat_bobeff", called);
    panel.SetImageDisp("res_mtrl_raid_boss_chat", false);
    ComImageLoad::SetRequest(ImageNameExtension::Name(ImageName::Raid::eFormat::BossChat, raid->backImageId),
                             [self = Ref<ChatPanelRaidCell>(this), of = m_UserId](const TexturePtr& picture) {
                                 if (!self || !picture || !self->m_PanelLeftObject || self->m_UserId != of) return;
                                 self->m_PanelLeftObject->SetTextureChange("res_mtrl_raid_boss_chat", picture);
                                 self->m_PanelLeftObject->SetImageDisp("res_mtrl_raid_boss_chat", true);
                             });
    Place(scrollRect, *m_ChatLeftObject, {}, offsetX, offsetY);
}

void ChatPanelRaidCell::renew_rest_time_str() {
    m_PanelLeftObject->SetText(6, DateTimeExtension::GetRestTimeString(m_EndTime, TimeSpan(), false));
}
void ChatPanelRaidCell::CallbackCellUpdateEnd() {
    if (!m_PanelLeftObject || DateTimeExtension::isDefaultValue(m_EndTime)) return;
    renew_rest_time_str();
    // The list is read again once for each raid that has ended, however long the server goes on listing it.
    static OfPlayer<std::set<std::pair<int64_t, DateTime>>> told;
    auto* bar = HomeBottomButton::Instance();
    if (bar && (m_EndTime - GameClock::ServerNow()).TotalSeconds() < 1 && told.emplace(m_UserId, m_EndTime).second)
        bar->UpdateChat();
}

void ChatPanelRaidCell::CallbackCellPushAnimEnd(int32_t type) {
    if (type == Type::Btn00) return ChatProfile::Open(m_UserId, ChatProfile::eOpenOne::KEEP);
    if (type != Type::Btn01) return;
    SceneHome::Transition(SceneHome::SceneTab::SCENE_RAID, {}, true);
    HomeBottomButton::ResetHomeState();
    CloseChat();
}
