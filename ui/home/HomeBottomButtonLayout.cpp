#include "ui/home/HomeBottomButtonLayout.h"

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/LegionParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "features/chat/MenuGvGChat.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/legion/LegionMgr.h"
#include "framework/screen/MenuButton.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"
#include "ui/home/HomeUtil.h"

using Type = eUiBtnType;

namespace {
constexpr int32_t BANNERS = HomeBottomButtonRes::BANNER_NUM;
bool IsTutoPlaying() { return GameTuto::Instance() && GameTuto::Instance()->m_TutoPlayFg; }
bool IsAsking() {
    auto* dialog = GameUiDialogMain::Instance();
    return dialog && !dialog->GetDialogCloseComp();
}
}  // namespace

// --- The layouts

void HomeBottomButtonRes::ContLoad() {
    m_ChatLayout = CreateUI("Layout/home_btn/root_home_btn_chat_layout_root", eCanvasType::OVER, false,
                            AnchorPosition::LEFT_BOTTOM);
    m_InfoLayout = CreateUI("Layout/home_btn/sub_home_btn_chat_scr_layout_root", eCanvasType::OVER, true);
    m_HelpLayout = CreateUI("Layout/c_parts/sub_c_parts_help_layout_root", eCanvasType::NONE, true);
    const auto create = [&](eRootLayout which, const char* path, AnchorPosition anchor) {
        m_HomeBtnLayout[which] = CreateUI(path, eCanvasType::NONE, true, anchor);
    };
    create(eRootLayout::BG, "Layout/home_btn/root_home_btn_cc_layout_root", AnchorPosition::CENTER_CENTER);
    create(eRootLayout::MAIN, "Layout/home_btn/root_home_btn_cr_layout_root", AnchorPosition::RIGHT_CENTER);
    create(eRootLayout::MAIN2, "Layout/home_btn/root_home_btn2_cr_layout_root", AnchorPosition::RIGHT_CENTER);
    create(eRootLayout::BANNER, "Layout/home_btn/root_home_btn_tl_layout_root", AnchorPosition::LEFT_TOP);
    for (auto& banner : m_BannerLayout)
        banner = CreateUI("Layout/home_btn/sub_home_btn_banner_layout_root", eCanvasType::NONE);
}

bool HomeBottomButtonRes::IsResReady() {
    for (auto& layout : m_HomeBtnLayout)
        if (!layout || !layout->ChkInitLayout()) return false;
    return HomeResBase::IsResReady();
}

void HomeBottomButtonRes::ContInit() {
    auto* bar = HomeBottomButton::Instance();
    if (!bar) return;
    bar->SetButtonActive(Type::Btn03, GameUser::m_GuildFlag);
    bar->SetButtonActive(Type::Btn09, GameUser::m_SalonFlag);
}

void HomeBottomButtonRes::Destroy() {
    HomeResBase::Destroy();
    m_ChatLayout = m_InfoLayout = m_HelpLayout = nullptr;
    m_HomeBtnLayout = {}, m_BannerLayout = {};
}

// --- Setting up

void HomeBottomButtonForm::Destroy() {
    UtilGame::SafeRelease(m_NoticeChatLayout);
    HomeFormBase::Destroy();
}

void HomeBottomButtonForm::ContInitStart() {
    if (!m_ResLayout || !m_ResLayout->m_ChatLayout) return;
    constexpr const char* IN_OUT[] = {"root_home_btn_cr_set_home_btn_menu", "root_home_btn2_cr_set_home_btn_menu",
                                      "root_home_btn_tl_sub_home_btn_banner_1", "root_home_btn_cc_set_home_btn_scr"};
    for (int32_t i = 0; i < Root::NUM; ++i) {
        GameUiObject* layout = m_ResLayout->m_HomeBtnLayout[static_cast<size_t>(i)];
        layout->SetCanvasType(GameUiObject::eCanvasType::OVER);
        layout->SetInOutLayer(IN_OUT[i]);
    }
    const auto handler = [this](auto act) {
        return [this, act](UiButtonAnimeBase* button, auto&) { (this->*act)(button->UiBtnType()); };
    };
    using Form = HomeBottomButtonForm;
    for (auto page : {Root::MAIN, Root::MAIN2})
        m_MenuButton->AddButton(Layout(page), {}, handler(&Form::CallbackHomeBottomBtnAnimEnd),
                                handler(&Form::CallbackHomeBottomBtnClick));
    for (auto page : {Root::BG, Root::BANNER})
        m_MenuButton->AddButton(Layout(page), handler(&Form::CallbackHomeBottomBtnAnimEnd));
    if (auto* behind = Layout(Root::BG)->GetButton(Type::Scr)) behind->SetOnClickSeReq(eSeSys::NO_SOUND);

    GameUiObject &chat = *m_ResLayout->m_ChatLayout, &info = *m_ResLayout->m_InfoLayout;
    GameUiObject& help = *m_ResLayout->m_HelpLayout;
    chat.SetInOutLayer("sw_anim_home_btn_chat_con_btn_09");
    chat.SetAddLayout("sub_home_btn_chat_scr", &info);
    m_MenuButton->AddButton(&info, {}, [this](auto&&...) { CallbackInfoAnimEnd(); }, {});
    m_Notice.Hide(*m_ResLayout->m_InfoLayout);
    m_NoticeChatLayout =
        UiNoticeLayout::Create(&chat, "c_parts_notice_00", UiNoticeLayout::eUseType::NUMBER, "set_home_btn_chat");
    m_NoticeChatLayout->SetValue(m_NoticeNum);
    LightChatButton(chat, m_NoticeNum > 0);

    help.SetInOutLayer("sub_c_parts_help_con_btn_00");
    chat.SetAddLayout("c_parts_help", &help);
    help.SetActive(false);
    help.SetInOutAnimReq("s_00", "e_00", true);
    m_MenuButton->AddButton(&help, [](auto&&...) { SceneHome::Transition(SceneHome::SceneTab::SCENE_RAID); });
    m_MenuButton->AddButton(&chat, handler(&Form::CallbackChatAnimEnd));
    if (auto* talk = chat.GetButton(Type::Btn09)) talk->SetOnClickSeReq(eSeSys::NO_SOUND);

    auto* header = HomeResource::Instance();
    if (header) header->SetArrowLayout(true);
    for (auto& layout : m_ResLayout->m_HomeBtnLayout) layout->SetInOutAnimReq("st_out", "st_out");
    for (int32_t i = 0; i < BANNERS; ++i) {
        GameUiObject* slot = m_ResLayout->m_BannerLayout[static_cast<size_t>(i)];
        Layout(Root::BANNER)->SetAddLayout("sub_home_btn_banner_" + ToText(i + 1), slot);
        m_MenuButton->AddButton(slot, [this, i](auto&&...) { CallbackBannerBtnAnimEnd(i); });
        auto& stored = m_BannerList[static_cast<size_t>(i)];
        SetBanner(i, stored ? &*stored : nullptr);
        slot->SetText(1, ComMes(common_HomeBannerEventEnd01));
        slot->SetText(2, ComMes(common_HomeBannerEventEnd02));
    }
    if (!header) return;
    for (GameUiObject* layout :
         {Layout(Root::MAIN), Layout(Root::MAIN2), Layout(Root::BANNER), Layout(Root::BG), &chat})
        layout->Root()->SetFirstSibling();
}

void HomeBottomButtonForm::SetActive(bool active) {
    if (!m_ResLayout || !m_ResLayout->m_ChatLayout) return;
    const auto touch = [](GameUiObject* layout, bool on) {
        if (layout) layout->SetRaycastTargetTemp(on);
    };
    for (auto& layout : m_ResLayout->m_HomeBtnLayout) touch(layout, active);
    if (!active || !IsTutoPlaying()) touch(m_ResLayout->m_ChatLayout, active);
}

void HomeBottomButtonForm::SetVisible(bool enable) {
    if (!m_ResLayout) return;
    for (auto& layout : m_ResLayout->m_HomeBtnLayout)
        if (layout && layout->Root()) layout->SetActive(enable);
}

// --- Each frame

void HomeBottomButtonForm::ContWaitMain() {
    if (!m_ResLayout || !Layout(Root::MAIN)) return;
    if (m_ChkFlg) CheckFeatures();
    m_Notice.Cont(*m_ResLayout->m_InfoLayout);
}

void HomeBottomButtonForm::CheckFeatures() {
    const auto isShown = [&](Root page) { return Layout(page)->Root() && Layout(page)->Root()->ActiveInHierarchy(); };
    if (isShown(Root::MAIN)) {
        Layout(Root::MAIN)->SetButtonForceOff(Type::Btn03, GameUser::m_GuildFlag);
        Layout(Root::MAIN)->SetButtonForceOff(Type::Btn07, GameUser::m_LegionFlag);
        m_ChkFlg = false;
    }
    if (!isShown(Root::MAIN2)) return;
    auto& decks = GameUser::PvpCorps().CorpsList()[0].m_CorpsList;
    const bool hasDeck =
        !decks.empty() && std::ranges::any_of(decks[0].m_CharaDbId, [](int64_t id) { return id != 0; });
    const bool pvp = GameUser::m_PvPOpenStatus == 1 && (GameTuto::Instance()->Chk_PvPOpen() || hasDeck);
    for (auto [type, open] : {std::pair{Type::Btn03, GameUser::m_GuildFlag},
                              {Type::Btn09, GameUser::m_SalonFlag},
                              {Type::Btn07, GameUser::m_LegionFlag},
                              {Type::Btn17, GameUser::m_DispatchFlag},
                              {Type::Btn18, GameUser::m_SalonFlag},
                              {Type::Btn19, pvp}})
        Layout(Root::MAIN2)->SetButtonForceOff(type, open);
    m_ChkFlg = false;
}

// --- Opening and closing

void HomeBottomButtonForm::SetActive(bool enable, bool is_anim) {
    if (enable == m_NowActive || !m_ResLayout || !Layout(Root::MAIN)) return;
    const auto touch = [&](auto& layouts) {
        for (auto& layout : layouts)
            for (auto& button : layout->ButtonList())
                if (button) button->SetEnableTouch(enable);
    };
    touch(m_ResLayout->m_HomeBtnLayout), touch(m_ResLayout->m_BannerLayout);
    enable ? Open(is_anim) : Close(is_anim);
}

void HomeBottomButtonForm::Open(bool is_anim) {
    m_BackKey.Set(Late(this, [this] {
        if (!IsTutoPlaying() && m_BackEnabled) SetActive(false, true);
    }));
    if (auto* header = HomeResource::Instance()) header->SetArrowLayout(false);
    for (auto& layout : m_ResLayout->m_HomeBtnLayout) {
        layout->SetActive(true);
        is_anim ? layout->SetInOutAnimInReq() : layout->SetInOutAnimReq("go_in", "st_in");
    }
    ShowBanners();
    if (is_anim) GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
    m_NowActive = m_BackEnabled = m_ChkFlg = true;
}

void HomeBottomButtonForm::Close(bool is_anim) {
    m_BackKey.Clear();
    if (auto* header = HomeResource::Instance()) header->SetBackBtnEnable(true), header->SetArrowLayout(true);
    for (auto& layout : m_ResLayout->m_HomeBtnLayout)
        is_anim ? layout->SetInOutAnimOutReq() : layout->SetInOutAnimReq("go_out", "st_out");
    m_NowActive = false;
    if (is_anim) GameSound::Instance()->PlaySeSys(eSeSys::CLOSE);
}

// --- Buttons

void HomeBottomButtonForm::CallbackHomeBottomBtnClick(int32_t type) {
    const bool leads = type == Type::Btn01 || type == Type::Btn02 || type == Type::Btn03 || type == Type::Btn05 ||
                       type == Type::Btn06 || type == Type::Btn07 || type == Type::Btn09 || type >= Type::Btn16;
    if (IsAsking() || !leads) return;
    if (auto* behind = Layout(Root::BG)->GetButton(Type::Scr)) behind->SetEnableTouch(false);
    if (auto* header = HomeResource::Instance()) header->SetBtnForceEnableTouch(false);
    m_BackEnabled = false;
}

void HomeBottomButtonForm::CallbackHomeBottomBtnAnimEnd(int32_t type) {
    using Tab = SceneHome::SceneTab;
    static constexpr struct {
        Type button;
        Tab tab;
        bool back;
    } WAYS[] = {{Type::Btn01, Tab::SCENE_QUEST, true},         {Type::Btn02, Tab::SCENE_CHARACTER_TOP, true},
                {Type::Btn03, Tab::SCENE_GUILD, true},         {Type::Btn05, Tab::SCENE_GACHA, true},
                {Type::Btn06, Tab::SCENE_SHOP, true},          {Type::Btn07, Tab::SCENE_LEGION_TOP, false},
                {Type::Btn09, Tab::SCENE_GUILD_SALON, false},  {Type::Btn17, Tab::SCENE_DISPATCH, false},
                {Type::Btn18, Tab::SCENE_BATTING_CAGE, false}, {Type::Btn19, Tab::SCENE_PVP_TOP, false}};
    if (IsAsking()) return;
    if (type == Type::Scr) return SetActive(false, true);
    if (type == Type::Btn03) HomeBottomButton::ResetHomeState();
    if (type == Type::Btn16)
        SceneHome::Transition(SceneHome::eSceneTranType::SCENE_ULTIMATE_QUEST);
    else if (auto* way = std::ranges::find(WAYS, type, [](auto& w) { return int32_t(w.button); });
             way != std::end(WAYS))
        SceneHome::Transition(way->tab, {}, way->back);
    else
        return;
    HomeBottomButton::ResetHomeState();
}

void HomeBottomButtonForm::CallbackChatAnimEnd(int32_t type) {
    auto* bar = HomeBottomButton::Instance();
    if (type != Type::Btn09 || !bar) return;
    if (bar->IsOpenChat() ? !bar->CloseChat() : (bar->OpenChat(bar->GetChatType()), false)) return;
    GameSound::Instance()->PlaySeSys(eSeSys::CHAT_WINDOW_OPEN);
}

void HomeBottomButtonForm::CallbackInfoAnimEnd() {
    using Room = HomeBottomButton::eChatType;
    static constexpr int32_t ROOMS[] = {// by the kind of message
                                        Room::OFFICIAL,      Room::GUILD_TALK,      Room::GUILD_BATTLE,
                                        Room::FOLLOW_SELECT, Room::RAID_NOTICE,     Room::NONE,
                                        Room::GvG_NOTICE,    Room::FOLLOWER_SELECT, Room::GUILD_TACTICS,
                                        Room::LEGION_TALK,   Room::LEGION_LEADER,   Room::LEGION_RECRUIT};
    const auto kind = static_cast<size_t>(m_FirstMsg.msgType);
    auto* battle = GvGBtlStateContext::Instance();
    if (auto* chat = MenuGvGChat::Instance(); chat && battle && kind == 6) {
        chat->SetDispGvGCostHuki(false);
        battle->UseRecoveryComment = 0;
    }
    if (auto* bar = HomeBottomButton::Instance()) bar->OpenChat(kind < std::size(ROOMS) ? ROOMS[kind] : -1);
}

void HomeBottomButtonForm::CallbackBannerBtnAnimEnd(int32_t slot) {
    const auto shown = static_cast<size_t>(m_ShownBanner[static_cast<size_t>(slot)]);
    if (shown >= m_BannerList.size() || !m_BannerList[shown]) return;
    if (!HomeBanner::IsPast(m_BannerList[shown]->endDt)) UtilGame::BannerTransition(*m_BannerList[shown]);
}

// --- New messages

void HomeBottomButtonForm::SetNoticeChat(const UnreadCountList& counts, const Newest* newest, bool is_resque) {
    m_ResqueFlg = is_resque;
    if (m_ResLayout && m_ResLayout->m_HelpLayout) m_ResLayout->m_HelpLayout->SetActive(is_resque);
    SetNoticeChat(counts, newest);
}

void HomeBottomButtonForm::SetNoticeChat(const UnreadCountList& counts, const Newest* newest) {
    if (!m_ResLayout || !m_ResLayout->m_ChatLayout) return;
    m_FirstMsg = newest ? *newest : Newest();
    int32_t total = 0;
    const_cast<UnreadCountList&>(counts).each([&](auto, auto&... count) { total += (count + ...); });
    if (newest && total > m_NoticeNum) {
        GameSound::Instance()->PlaySeSys(eSeSys::CHAT_NEW1);
        ShowInfo(*newest);
    } else {
        m_Notice.Hide(*m_ResLayout->m_InfoLayout);
    }
    m_NoticeNum = total;
    if (m_NoticeChatLayout) m_NoticeChatLayout->SetValue(total);
    LightChatButton(*m_ResLayout->m_ChatLayout, total > 0 || m_ResqueFlg);
}

void HomeBottomButtonForm::LightChatButton(GameUiObject& chat, bool lit) {
    for (const char* image : {"btn_img", "btn_ef"})
        chat.SetTextureSlice(image, lit ? "btn_home_btn_chat_00_on_a" : "btn_home_btn_chat_00", "layer");
    chat.SetTextureSlice("btn_home_btn_chat_base", lit ? "btn_home_btn_chat_base_on" : "btn_home_btn_chat_base");
}

std::string HomeBottomButtonForm::MessageText(const Newest& message) {
    constexpr int32_t STAMP = 57, ITEMS = 1024;
    if (message.status >= 1)
        return ComMes(message.status == 1 ? common_ChatNoticeHelp001 : common_ChatNoticeHelp002, {message.userName});
    if (message.msgId >= 1)
        return GameMessage::GetMes(GameMessage::eMesType::SYSTEM, ToText(message.msgId),
                                   {message.param1, message.param2, message.param3});
    if (message.stampId < 1) return message.msg;
    for (int32_t id = 0; id < ITEMS; ++id) {
        const ParamItem* item = GameParam::GetItemFromDataIdOrNull(id);
        if (item && item->GetParam(ParamItem::TYPE) == STAMP && item->GetParam(ParamItem::EFFICACY1) == message.stampId)
            return "[スタンプ]" + item->m_Content;
    }
    return "[スタンプ]";
}

void HomeBottomButtonForm::ShowInfo(const Newest& message) {
    constexpr int32_t LINES = 2;
    GameUiObject &info = *m_ResLayout->m_InfoLayout, &chat = *m_ResLayout->m_ChatLayout;
    info.SetActive(true);
    info.SetText(0, !message.userName.empty()    ? message.userName
                    : !message.guildName.empty() ? message.guildName
                                                 : ComMes(common_ChatOfficial));
    std::string text = MessageText(message);
    info.SetText(1, text);
    if (CanvasText* box = info.GetText(1); box && HomeUtil::GetTextLineNum(box) > LINES) {
        for (int32_t end = HomeUtil::GetTextTargetLineIndex(box, LINES) + 1; end > 0; --end) {
            info.SetText(1, CutUnits(text, end) + "…");
            if (HomeUtil::GetTextLineNum(box) <= LINES) break;
        }
    }
    constexpr int32_t LEGION_LEADER = 10;
    RawImageEx* icon = info.GetRawImageEx("img_ms_chat_ch_icon");
    if (message.mCharaId < 1 && message.emblemId > 0) {
        LayoutCache::GetIconEmblem(message.emblemId, icon);
    } else if (message.mCharaId < 1 && message.msgType == LEGION_LEADER && LegionMgr::IsAssigned()) {
        LayoutCache::GetIconChara(LegionMgr::GetLeaderSpineId(LegionMgr::LegionId()), icon);
        info.SetText(0, LegionMgr::GetLegionData().m_LegionName);
    } else {
        const int32_t chara = message.mCharaId >= 1 ? message.mCharaId : int32_t(GameDefine::OFFICIAL_UNIT_ID);
        if (auto* known = GameParam::GetCharaFromDataIdOrNull(chara))
            LayoutCache::GetIconChara(known->GetSpineNo(), icon);
    }
    info.SetInOutLayer("sub_home_btn_chat_scr_set_home_btn_chat_scr");
    info.SetInOutAnimReq("s_00", "s_01");
    chat.SetInOutAnimReq("s_01", "e_01");
    m_Notice.Start();
}

// --- Banners

void HomeBottomButtonForm::SetBanner(int32_t slot, const BannerList* banner) {
    const auto* battle = GvGBtlStateContext::Instance();
    if (GvGBtlStateContext::IsPlayingGvG() || (battle && battle->IsPvE() && GvGBtlStateContext::m_SoloPlayFlag)) return;
    if (!m_ResLayout || slot < 0 || slot >= BANNERS || !m_ResLayout->m_BannerLayout[static_cast<size_t>(slot)]) return;
    auto& stored = m_BannerList[static_cast<size_t>(slot)];
    auto& known = m_ImageList[static_cast<size_t>(slot)];
    const std::optional<BannerList> next = banner ? std::optional(BannerList(*banner)) : std::nullopt;
    if (!next || known.m_BannerId != next->bannerId) known = {};
    stored = next;
    ShowBanners();
    if (!next) return;
    ComImageLoad::SetRequest(next->imageFileName, [self = Ref<HomeBottomButtonForm>(this), slot,
                                                   id = next->bannerId](const TexturePtr& image) {
        if (self && image && image != Texture::Error()) self->TakeBannerImage(slot, id, image);
    });
}

void HomeBottomButtonForm::TakeBannerImage(int32_t slot, int32_t id, const TexturePtr& image) {
    auto& stored = m_BannerList[static_cast<size_t>(slot)];
    if (!stored || stored->bannerId != id || !m_ResLayout || !m_ResLayout->m_BannerLayout[0]) return;
    m_ImageList[static_cast<size_t>(slot)] = {*stored, image};
    ShowBanners();
}

// Those that still run and whose pictures have come, moved together.
void HomeBottomButtonForm::ShowBanners() {
    size_t place = 0;
    for (int32_t i = 0; i < BANNERS; ++i) {
        const sBannerData& data = m_ImageList[static_cast<size_t>(i)];
        if (!data.m_Image || HomeBanner::IsPast(data.m_ActiveDate)) continue;
        m_ShownBanner[place] = i;
        GameUiObject& layout = *m_ResLayout->m_BannerLayout[place++];
        layout.SetActive(true);
        data.ShowOn(layout, "sub_home_btn_banner_set_home_banner_panel_lock", {5479, 2309});
    }
    for (; place < BANNERS; ++place) {
        m_ShownBanner[place] = -1;
        m_ResLayout->m_BannerLayout[place]->SetActive(false);
    }
}
