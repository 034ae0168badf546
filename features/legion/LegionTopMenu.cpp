#include "features/legion/LegionTopMenu.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasText.h"
#include "features/events/UtilEvent.h"
#include "features/legion/LegionDramaMgr.h"
#include "features/legion/LegionNewsWindow.h"
#include "features/legion/LegionTopWindows.h"
#include "features/legion/LegionWasshoiMenuTypes.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/UiBadges.h"
#include "ui/WebViewLayoutStack.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using Tab = SceneHome::SceneTab;
using Part = LegionTopRes::eUiObj;
using On = GameUiObject::eCanvasType;

namespace {
constexpr PartRow PARTS[] = {
    {"res_bg/root_res_bg_0000001", nullptr, On::BOTTOM},
    {"m_legion_top/root_m_legion_top_bg_tl", "root_m_legion_top_bg_tl_img_m_legion_top_bg_00", On::BOTTOM},
    {"m_legion_top/root_m_legion_top_bg_tr", "root_m_legion_top_bg_tr_img_m_legion_top_bg_01", On::BOTTOM},
    {"m_legion_top/root_m_legion_top_br", "root_m_legion_top_br_set_m_legion_top_menu_main"},
    {"m_legion_top/root_m_legion_top_tl", "root_m_legion_top_tl_set_m_legion_top_parts"},
    {"m_legion_top/root_m_legion_top_tr", "root_m_legion_top_tr_set_m_legion_top_menu"},
    {"m_legion_top/root_m_legion_top_cr", "root_m_legion_top_cr_set_m_legion_top_menu"},
    {"m_legion_top/root_m_legion_top_leader_comment",
     "root_m_legion_top_leader_comment_set_m_legion_top_leader_comment", On::UI, false,
     GameUiObject::AnchorPosition::CENTER_BOTTOM}};
}  // namespace

void LegionTopMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::LEGION);
    MenuCreate<LegionTopMenu>();
}

// --- What it shows

LegionTopRes::LegionTopRes() : LegionRes(PARTS) {}

void LegionTopRes::ContLoad() {
    LegionRes::ContLoad();
    LoadPlace(LegionMgr::GetTopBgId(LegionMgr::LegionId()));
    LoadLeader(LegionMgr::LegionId(), LegionMgr::eSpinePosId::TOP);
}

void LegionTopRes::ContInit() {
    LegionRes::ContInit();
    ShowMember();
    ShowGoals();
    ShowTaskBanner();
    ShowGauge();
    Update_News();
    if (LegionMgr::TopCollectionNewFlag()) Update_Notice(m_UiNoticeCollection, Part::CR, "temp_c_parts_notice_02");
}
void LegionTopRes::Destroy() {
    UtilGame::SafeRelease(m_UiNoticeAchieve);
    UtilGame::SafeRelease(m_UiNoticeCollection);
    LegionRes::Destroy();
}
void LegionTopRes::Update_Notice(Ptr<UiNoticeLayout>& badge, eUiObj part, const std::string& parent) {
    badge = UiNoticeLayout::Create(&(*this)[part], "c_parts_notice_00", UiNoticeLayout::eUseType::EXCLAMATION, parent);
}

void LegionTopRes::ShowMember() {
    auto& part = (*this)[Part::TL];
    const std::string legion = "_" + ToText(LegionMgr::LegionId());
    for (const char* picture : {"img_m_legion_name", "img_m_legion_symbol_icon", "img_m_legion_top_chara_thumbnail"})
        part.SetTextureSlice(picture, picture + legion);
    part.SetText(0, LegionMes(legion_Legion_Top_LegionLevel, {LegionMgr::LegionLevel()}));
    part.SetText(1, LegionMes(legion_Legion_Top_Position, {LegionMgr::PlayerPositionName()}));
    part.SetText(2, LegionMes(legion_Legion_Top_NextLabel));
    part.SetText(8, LegionMes(legion_Legion_Top_Point, {ToTextGrouped(LegionMgr::PlayerFeverPoint())}));
    part.SetText(9, LegionMes(legion_Legion_Top_PointLabel));
    if (auto* points = part.GetText(9)) points->SetLineSpacing(0.5f);
    const int32_t icon = GameParam::GetRewardIconFromRewardKind(eRewardKind::ITEM, LegionMgr::LegionPointItemId());
    LayoutCache::GetIconItem(icon, part.GetRawImageEx("layer", "icon_special_pt"));

    const int32_t level = LegionMgr::LoveLevel(), exp = LegionMgr::LoveExp(),
                  next = LegionMgr::GetLoveLevelNextExp(level);
    part.SetText(3, LegionMes(legion_Legion_Top_Next, {next < 0 ? "-" : ToTextGrouped(next - exp)}));
    part.SetSibilingLayerAnimeLabelPer("sw_anim_m_legion_contribution_pt_gage_gauge_m_guild_inv_bar", "go_in", "st_in",
                                       LegionMgr::LoveGauge(level, exp));
}

void LegionTopRes::ShowGoals() {
    constexpr size_t MOST = 3;
    auto& part = (*this)[Part::TL];
    const auto goals = LegionMgr::OrderList();
    for (size_t i = 0; i < MOST; ++i) {
        const std::string icon = "m_legion_goal_icon_" + ToTextPadded(static_cast<int32_t>(i), 2);
        if (i < goals.size())
            part.SetTextureSlice(icon, LegionMgr::GetGoalIconTextureName(goals[i].kind));
        else
            part.SetLayerDisp("sw_set_m_legion_top_goal_" + icon, false);
    }
}

void LegionTopRes::ShowTaskBanner() {
    auto& part = (*this)[Part::TR];
    const bool shown = !LegionMgr::TopLeaderAchieveCompleteFlag();
    part.SetLayerDisp("sw_set_m_legion_top_banner_s_01_img_home_banner_waku_s_a", shown);
    part.SetButtonVisible(Btn::Btn06, shown);
    if (!shown) return;
    ComImageLoad::SetRequest(LegionMgr::GetLeaderAchieveBannerImageName(LegionMgr::LegionId()),
                             Late(this, [this](const TexturePtr& image) {
                                 if (image && IsThere())
                                     (*this)[Part::TR].SetTextureChange("layer", image, "btn", "con_btn_06");
                             }));
    if (LegionMgr::TopLeaderAchieveNoticeFlag()) Update_Notice(m_UiNoticeAchieve, Part::TR, {});
}

void LegionTopRes::ShowGauge() {
    auto& part = (*this)[Part::BR];
    const bool fever = LegionMgr::IsLegionFever();
    const int32_t gauge = fever ? 100 : std::min(LegionMgr::LegionFeverGauge(), 100);
    part.SetText(7, LegionMes(legion_Legion_Top_GaugeLabel));
    part.SetText(10, LegionMes(legion_Legion_Top_Gauge, {gauge}));
    part.SetSibilingLayerAnimeLabelPer("sw_anim_m_legion_gauge_special_gage_m_gvg_hp_cover", "go_in", "st_in",
                                       static_cast<float>(gauge) / 100);
    part.SetButtonVisible(Btn::Btn07, !fever);
    part.SetButtonVisible(Btn::Btn08, fever);
    if (!fever) return;
    for (const char* light : {"sw_anim_m_legion_top_audience_eff_comment_img_m_legion_top_audience_eff_comment_00",
                              "sw_anim_m_legion_top_eff_light_01_img_m_legion_top_eff_light_01_0"})
        part.SetSibilingLayerAnime(light, "go_in", "st_in", true);
}

void LegionTopRes::Update_News() {
    auto& part = (*this)[Part::TL];
    const auto& list = LegionMgr::LegionNewsList();
    const bool any = !list.empty();
    const auto* news = any ? &list.front() : nullptr;
    part.SetLayerDisp("sw_set_m_legion_top_news_res_card_i", any);
    part.SetLayerDisp("sw_set_m_legion_top_news_img_m_legion_beginner_icon",
                      any && LegionNewsWindowCell::IsBeginner(*news));
    part.SetLayerDisp("sw_set_m_legion_top_news_img_ms_chat_ch_fr", any);
    for (auto button : {Btn::Btn00, Btn::Btn02}) part.SetButtonVisible(button, any);
    part.SetText(4, any ? news->userName : "");
    part.SetText(5, any ? LegionNewsWindowCell::CreateNewsMessage(*news, true) : "");
    part.SetText(6, any ? DateTimeExtension::ToStringHHMM(news->createDt) : "");
    part.SetTextBestFit(5, true);
    auto* chara = any ? GameParam::GetCharaFromDataIdOrNull(news->mCharaId) : nullptr;
    if (chara)
        LayoutCache::GetIconChara(chara->GetSpineNo(), part.GetRawImageEx("res_card_i", "set_m_legion_top_news"));
}

void LegionTopRes::UpdateLeaderComment() {
    const auto line = LegionDramaMgr::Instance()->GetTalkData(eLegionTalkKind::ENTRY_TOP);
    if (!line) return;
    auto& balloon = (*this)[Part::LEADER_COMMENT];
    balloon.SetText(11, Replace(line->m_Text, "{0}", GameUser::m_UserName));
    balloon.SetInOutAnimInReq();
    m_Leader.React(line->m_MotionId, line->m_SkinId);
    LegionLeaderVoice::PlayVoice(line->m_VoiceId);
}

// --- The menu

void LegionTopMenu::ResInsert() {
    m_Res = ResCreate<LegionTopRes>();
    WholeScreen::ResInsert();
}

void LegionTopMenu::FormInsert() {
    WholeScreen::FormInsert();
    for (auto part : {Part::BR, Part::TL, Part::TR, Part::CR})
        m_MenuButton->AddButton(&(*m_Res)[part], {},
                                Late(this, [this, part](eUiBtnType type) { OnButton(part, type); }), {});
    m_HeaderBack.Set(Late(this, [] { Leave(Tab::SCENE_HOME); }));
}

void LegionTopMenu::Shown() {
    m_Res->MoveIn();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    LegionMgr::PlayLegionBgm(LegionMgr::IsLegionFever() ? LegionMgr::eLegionBgmKind::TOPWASSOI
                                                        : LegionMgr::eLegionBgmKind::TOP);
    m_NewsListUpdateCount = LegionMgr::TopNewsListUpdateSec();
    m_Res->UpdateLeaderComment();
    m_LeaderCommentUpdateMode = WAIT;
    if (!GameTuto::Instance()->Chk_LegionCompleteClear()) {
        OpenInfoWindow();
        m_Explained = false;
    } else if (LegionMgr::IsDailyFirst()) {
        OpenFeverPoint();
    }
}

void LegionTopMenu::Cont() {
    m_Res->m_Leader.SpineMoveUpdate();
    if (!m_Explained && !UtilEvent::IsTutorialWindowExist()) {
        m_Explained = true;
        GameTuto::Instance()->SetClearAccessReq(GameTuto::STEP_TUTO_FLAG_LegionComplete);
    }
    ContNews();
    ContComment();
}

// The next request waits for the answer to the last one.
void LegionTopMenu::ContNews() {
    const float interval = LegionMgr::TopNewsListUpdateSec();
    if (m_LegionNewsList && IsIdle()) {
        LegionMgr::LegionNewsList() = *std::exchange(m_LegionNewsList, std::nullopt);
        m_Res->Update_News();
    }
    m_NewsListUpdateCount += GameUpdate::GetFrameSec();
    if (m_ComGetLegionNewsList || interval <= 0 || m_NewsListUpdateCount < interval || !IsIdle()) return;
    m_NewsListUpdateCount = 0;
    m_ComGetLegionNewsList = ComCreate<LegionGetLegionNewsListCom>();
    m_ComGetLegionNewsList->onSucceeded = Late(this, [this](NetLegionGetLegionNewsList::DecodeData& reply) {
        m_LegionNewsList.emplace(reply.legionNewsList.begin(), reply.legionNewsList.end());
        ComRemove(std::exchange(m_ComGetLegionNewsList, nullptr));
    });
}

void LegionTopMenu::ContComment() {
    if (m_LeaderCommentUpdateMode == WAIT) {
        m_LeaderCommentUpdateCount += GameUpdate::GetFrameSec();
        if (m_LeaderCommentUpdateCount < LegionMgr::TopLeaderCommentUpdateSec()) return;
        (*m_Res)[Part::LEADER_COMMENT].SetInOutAnimOutReq();
        m_LeaderCommentUpdateMode = UPDATE;
    } else if (m_LeaderCommentUpdateMode == UPDATE && m_Res->m_Leader.IsTouched()) {
        m_Res->UpdateLeaderComment();
        m_LeaderCommentUpdateCount = 0;
        m_LeaderCommentUpdateMode = WAIT;
    }
}

void LegionTopMenu::OnButton(eUiObj part, eUiBtnType type) {
    if (!IsIdle()) return;
    switch (type) {
        case Btn::Btn09:
            return OpenInfoWindow();
        case Btn::Btn10:
            return OpenFeverPoint();
        case Btn::Btn01:
            return MenuMan::MenuStackPush(New<LegionGoalWindowMenuStack>(LegionMgr::OrderList()));
        case Btn::Btn02:
            return MenuMan::MenuStackPush(New<LegionNewsWindowMenuStack>());
        case Btn::Btn00:
            if (part == Part::TL && !LegionMgr::LegionNewsList().empty())
                OpenPlayerProfile(LegionMgr::LegionNewsList().front().userId);
            return;
        case Btn::Btn03:
            return MenuMan::MenuStackPush(New<LegionTopMenuWindowMenuStack>());
        case Btn::Btn04:
            return Leave(Tab::SCENE_LEGION_RANKING);
        case Btn::Btn05:
            return Leave(Tab::SCENE_LEGION_COLLECTION);
        case Btn::Btn06:
            return Leave(Tab::SCENE_LEGION_TASK);
        case Btn::Btn07:
        case Btn::Btn08:
            return OpenAudience();
        default:
            return;
    }
}

void LegionTopMenu::OpenInfoWindow() { UtilEvent::ShowTutorialWindow(LegionMgr::GetTopInfoImageList()); }
void LegionTopMenu::OpenFeverPoint() { LegionPtWinMenuStack::Open(this); }
void LegionTopMenu::OpenAudience() {
    using Kind = eLegionTalkKind;
    Leave(Tab::SCENE_LEGION_AUDIENCE, New<LegionWasshoiMenuTypes::sWasshoiTransitionArgument>(
                                          LegionMgr::IsLegionFever() ? Kind::ENTRY_RUNKMOVE : Kind::ENTRY_PTPAY));
}
void LegionTopMenu::OpenForum() {
    const std::string url = LegionMgr::GetForumUrl(LegionMgr::LegionId());
    if (!url.empty()) MenuMan::MenuStackPush(New<WebViewLayoutStack>("", url, true, true));
}

void LegionTopMenu::ContRelease() {
    if (auto job = std::exchange(m_ComGetLegionNewsList, nullptr)) ComRemove(job);
}
