#include "features/guild/top/GuildTopLayoutForm.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameNgWord.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/EventTrigger.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/guild/MenuGuild.h"
#include "features/missions/MenuMission2Types.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "features/shop/MenuShop2Types.h"
#include "features/status/CardDataUtil.h"
#include "framework/screen/MenuButton.h"
#include "game/GameUpdate.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeResource.h"

#include "data/UrlDefine.h"
#include "game/UtilGame.h"
#include "net/BannerPlace.h"
#include "presentation/CardILayout.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/BoostForms.h"
#include "ui/ComKeyboard.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"

using Form = GuildTopLayoutForm;
using Corner = GuildTopLayoutRes::eCorner;
using Btn = eUiBtnType_;
using Tab = SceneHome::SceneTab;

namespace {
constexpr const char *PRE_BALL = "sw_anim_m_guild_pre_ball_01_img_m_guild_pre_ball", *GAUGE = "sw_anim_m_guild_pt_gage",
                     *BANNER_LOCK = "sub_home_banner_panel_set_home_banner_panel_lock";
constexpr float LOCK_SEC = 0.5f, SPINE_MOVE_SEC = 0.3f;
constexpr Vec3 ASIDE{8, 0, 0};
}  // namespace

GuildData& Form::Guild() const { return *m_Menu->GetGuildData(); }

// --- Setting up

void Form::ContInitStart() {
    for (int32_t i = 0; i < Corner::NUM; ++i) {
        const auto corner = static_cast<Corner>(i);
        m_MenuButton->AddButton(&Ui(corner), {}, Late(this, [this, corner](eUiBtnType type) { Pressed(corner, type); }),
                                {});
    }
    for (size_t i = 0; i < m_BoostDtlForm.size(); ++i)
        if (m_BoostDtlForm[i])
            Ui(Corner::BL)
                .SetAddView(m_BoostDtlForm[i]->RootLayout(),
                            i == 0 ? "sw_set_home_gvg_c_parts_boost_dtl" : "sw_set_home_gvg_league_c_parts_boost_dtl");
    LoadBackground();
    SetUpBanners();
    SetUpMvps();
    m_Clock.SetUp(&Ui(Corner::BL), &Guild());
    m_Clock.m_Started = Late(this, [this] { StartAnime(LayoutAnimeKind::WAIT); });
    InfoUpdate();
    m_CanCheer = Guild().gvgSupportFlg == 1 && Guild().gvgBattleFlg != 1 && !GameTuto::Instance()->ChkPlay();
    if (m_CanCheer) Ui(Corner::TL).SetSibilingLayerAnime(PRE_BALL, "go_in", "st_in", false);
}

void Form::LoadBackground() {
    constexpr int32_t FIRST = 100, LAST = 108;
    const GuildData& guild = Guild();
    const int32_t number =
        guild.IsTournament() ? guild.gvgBackImageId : FIRST + std::clamp(guild.gvgRank, 0, LAST - FIRST);
    m_BgTexture = DiruzorOrizivUtil::LoadBackground(*m_Res->m_BgObj, "res_bg_" + ToTextPadded(number, 7) + "_set");
    if (!guild.IsTournament()) return;
    constexpr const char* LOGO = "res_mtrl_gvg_logo_00500400";
    auto& corner = Ui(Corner::TL);
    corner.SetImageDisp(LOGO, false);
    ComImageLoad::SetRequest("res_mtrl_gvg_logo_" + ToTextPadded(guild.gvgLogoImageId, 8) + ".png",
                             Late(&corner, [&corner](const TexturePtr& logo) {
                                 if (!logo) return;
                                 corner.SetTextureChange(LOGO, logo);
                                 corner.SetImageDisp(LOGO, true);
                             }));
}

void Form::StartSpine() {
    auto& spine = *m_Res->m_Spine;
    m_SpinePlaced = true;
    spine.SetNextAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true);
    spine.SetDispPos(m_Res->m_SpineId, "guild_top");
    spine.MoveSpineAnim(ASIDE, {}, SPINE_MOVE_SEC, true);
}

// --- Each frame

void Form::ContWaitMain() {
    m_Lock -= GameUpdate::GetFrameSec();
    m_Clock.Update();
    m_Banners.Update();
    m_Mvps.Update();
    if (m_CanCheer && !Ui(Corner::TL).ChkLayerAnimePlayingSibling(PRE_BALL)) {  // it has come
        m_CanCheer = false;
        Ui(Corner::TL).SetSibilingLayerAnime(PRE_BALL, "logo_act_01", "loen_act_01", true);
    }
    if (!m_Res->m_Spine) return;
    m_Res->m_Spine->ContMain(true);
    if (!m_SpinePlaced && m_Res->m_Spine->IsReady()) StartSpine();
    m_Res->m_Spine->SetCameraEnabled(!FillsScreen::IsAny());  // it would stand before a profile
}

void Form::SetActive(bool active) {
    // The tutorial only leaves the way home open.
    if (!m_Res || (active && GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG013))) return;
    for (auto& corner : m_Res->m_UiObject)
        if (corner) corner->SetRaycastTargetTemp(active);
}
void Form::SetRender(bool shown) {
    m_Shown = shown;
    if (!m_Res || !m_Res->m_BgObj) return;
    for (auto& corner : m_Res->m_UiObject) corner->SetActive(shown);
    m_Res->m_BgObj->SetActive(shown);
    if (m_Res->m_Spine) m_Res->m_Spine->SetActiveFg(shown);
}

void Form::StartAnime(LayoutAnimeKind kind) {
    if (!m_Res || !m_Res->m_BgObj || (kind == LayoutAnimeKind::OUT && std::exchange(m_Out, true))) return;
    if (kind == LayoutAnimeKind::IN) m_Out = false;
    const std::string from = "s_0" + ToText(kind), to = "e_0" + ToText(kind);
    const bool war = Guild().IsTournament();
    for (auto [corner, layer] :
         {std::pair{Corner::TR, "root_m_guild_top_tr_set_m_guild_top"},
          {Corner::TL, war ? "root_m_guild_top_tl_02_set_m_guild_info_league" : "root_m_guild_top_tl_set_m_guild_info"},
          {Corner::CL, "root_m_guild_top_cl_img_m_guild_white_2"},
          {Corner::BL, "root_m_guild_top_bl_set_m_guild_gvg"},
          {Corner::BC, "root_m_guild_top_bc_grad"},
          {Corner::BR, "root_m_guild_top_br_set_m_guild_top"}})
        Ui(corner).SetLayerAnime(layer, from, to, false);
    if (kind == LayoutAnimeKind::WAIT) return;
    const bool in = kind == LayoutAnimeKind::IN;
    if (m_SpinePlaced) m_Res->m_Spine->MoveSpineAnim(in ? ASIDE : Vec3(), in ? Vec3() : ASIDE, SPINE_MOVE_SEC, in);
}

// --- Banners and the members of the day

void Form::SetUpBanners() {
    Ui(Corner::TL).SetAddView(m_Res->m_BannerStrip, "sw_set_home_banner_home_banner");
    for (int32_t i = 0; i < GuildTopLayoutRes::PANELS; ++i)
        m_Res->m_BannerStrip->SetAddView(m_Res->m_BannerPanel[size_t(i)],
                                         "sub_home_banner_home_banner_panel_0" + ToText(i));
    m_Banners.SetUp(m_Res->m_BannerStrip, "sub_home_banner_home_banner_panel_00", [this](int32_t panel, int32_t index) {
        m_BannerList[size_t(index)].picture.ShowOn(*m_Res->m_BannerPanel[size_t(panel)], BANNER_LOCK, {});
    });
    std::vector<BannerList> shown;
    for (auto& banner : Guild().bannerList)
        if (banner.displayFlg == eBannerPlace::GUILD) shown.push_back(banner);
    for (size_t place = 0; place < shown.size(); ++place)
        ComImageLoad::SetRequest(
            shown[place].imageFileName, Late(this, [this, banner = shown[place]](const TexturePtr& picture) {
                if (!picture) return;
                // By their places, not as they come.
                const auto& all = Guild().bannerList;
                const auto placeOf = [&](int32_t id) {
                    return std::ranges::find(all, id, &BannerList::bannerId) - all.begin();
                };
                auto next = std::ranges::find_if(
                    m_BannerList, [&](auto& one) { return placeOf(one.data.bannerId) > placeOf(banner.bannerId); });
                m_BannerList.insert(next, {banner, HomeBanner(banner, picture)});
                m_Banners.SetCount(static_cast<int32_t>(m_BannerList.size()));
            }));
    auto* button = Ui(Corner::TL).GetButton(eUiBtnType::Btn13);
    if (auto* trigger = button ? button->EventTrigger() : nullptr)
        trigger->Add(ePointerEvent::DRAG, [this](auto&) { m_Banners.Swipe(); });
}

void Form::TapBanner() {
    const int32_t shown = m_Banners.Shown();
    if (shown < 0 || m_Banners.IsSwiped()) return;
    const BannerList banner = m_BannerList[size_t(shown)].data;
    if (banner.tranType == SceneHome::eSceneTranType::SCENE_GVG_RANKING_UITY && Guild().gvgTournamentBtnFlg == 2)
        return GoRanking(MenuStackRankingTypes::eRankingType::GVG_WAR_END);
    UtilGame::BannerTransition(banner);
}

void Form::SetUpMvps() {
    const auto& mvps = Guild().mvpUserList;
    if (Guild().IsTournament()) return m_Res->m_MvpStrip->SetActive(false);
    Ui(Corner::TL).SetAddView(m_Res->m_MvpStrip, "sw_set_m_guild_info_mvp_scroll");
    for (int32_t i = 0; i < GuildTopLayoutRes::PANELS; ++i) {
        auto& panel = *m_Res->m_MvpPanel[size_t(i)];
        m_Res->m_MvpStrip->SetAddView(&panel, "sub_m_guild_info_mvp_scroll_sub_m_guild_info_mvp_0" + ToText(i));
        panel.SetAddLayout("res_card_i", m_Res->m_MvpCard[size_t(i)]->RootLayout());
    }
    m_Mvps.SetUp(m_Res->m_MvpStrip, "sub_m_guild_info_mvp_scroll_sub_m_guild_info_mvp_00",
                 [this](int32_t panel, int32_t index) { ShowMvp(panel, index); });
    m_Mvps.SetCount(static_cast<int32_t>(mvps.size()));
}
void Form::ShowMvp(int32_t panel, int32_t index) {
    enum { NONE, POINTS, ATTACKS, DEFEATED };
    static constexpr int32_t TITLES[] = {0, 1454, 1455, 1456, 1457, 1458, 1459, 2190};
    const auto& mvp = Guild().mvpUserList[size_t(index)];
    auto& ui = *m_Res->m_MvpPanel[size_t(panel)];
    ui.SetText(11, mvp.userName);
    ui.SetText(12, mvp.mvpType > NONE && mvp.mvpType < std::ssize(TITLES) ? ComMes(TITLES[mvp.mvpType]) : "");
    constexpr int32_t SIZE = 18;
    ui.SetText(13, ComMes(mvp.mvpType == POINTS     ? common_PtSmall
                          : mvp.mvpType == DEFEATED ? common_PeopleSmall
                                                    : common_TimesSmall,
                          {mvp.mvpType == POINTS ? UtilGame::GetNumberMsgComma(mvp.value) : ToText(mvp.value), SIZE}));
    if (!GameParam::GetCharaFromDataIdOrNull(mvp.leaderCharaList.mCharaId)) return;
    auto& card = *m_Res->m_MvpCard[size_t(panel)];
    card.SetExSkillStatus(
        CardDataUtil::GetExSkillStatus(*CardDataUtil::GetUserChara2CardDataAdapter(mvp.leaderCharaList)));
    card.SetUnitId(mvp.leaderCharaList.mCharaId);
}

// --- Buttons

void Form::Pressed(Corner corner, eUiBtnType type) {
    if (m_Lock > 0 || SceneHome::IsTransition()) return;
    m_Lock = LOCK_SEC;
    using Kind = MenuGuildTypes::MenuKind;
    if (corner == Corner::TL && Guild().IsTournament()) return PressedTournament(type);
    if (corner == Corner::BL) {
        if (type == Btn::Btn11 || type == Btn::Btn17) m_Menu->MenuTransition(Kind::GVG_TOP);
        return;
    }
    switch (type) {
        case Btn::Scr:
            return m_Menu->MenuTransition(Kind::ORGANIZATION_CHART);
        case Btn::Btn01:
            return m_Menu->MenuTransition(Kind::INVERSTMENT_WINDOW);
        case Btn::Btn02:
            return m_Menu->MenuTransition(Kind::GUILD_SHOP);
        case Btn::Btn03:
            return m_Menu->PushMenuBtn();
        case Btn::Btn06:
            return EnterComment();
        case Btn::Btn07:
            return m_Menu->PushSupportBtn();
        case Btn::Btn08:
            return GoRanking(MenuStackRankingTypes::eRankingType::GVG);
        case Btn::Btn11:
            return m_Menu->MenuTransition(Kind::GUILD_PROFILE);
        case Btn::Btn13:
            return TapBanner();
        case Btn::Btn14:
            return Go(Tab::SCENE_BOSS_SELECT);
        case Btn::Btn16:
            return ShowTutorialWindow();
        case Btn::Btn17:
            return Ask({.text = ComMes(common_HomeBeginerEffectMes),
                        .buttons = eAsk::CLOSE,
                        .header = ComMes(common_CWinCommonHdText43)},
                       this, [] {});
        case Btn::Btn18:
            return Go(Tab::SCENE_GUILD_TORNAMENT);
        case Btn::Btn19:
            return Go(Tab::SCENE_SHOP, New<MenuShop2Types::Argument>(ShopLayoutFormTypes::eShopKind::SPARE_01, 0));
        default:
            return;
    }
}

void Form::PressedTournament(eUiBtnType type) {
    using Kind = MenuGuildTypes::MenuKind;
    switch (type) {
        case Btn::Btn07:
            return m_Menu->PushSupportBtn();
        case Btn::Btn08:
            return GoRanking(MenuStackRankingTypes::eRankingType::GVG_WAR);
        case Btn::Btn11:
            return m_Menu->MenuTransition(Kind::GUILD_PROFILE);
        case Btn::Btn12:
            return ShowStars();
        case Btn::Btn13:
            return TapBanner();
        case Btn::Btn15:
            return Go(Tab::SCENE_GUILD_TORNAMENT);
        case Btn::Btn16:
            return Go(Tab::SCENE_MISSION,
                      New<MenuMission2Types::sMissionTransitionArgument>(MissionLayoutFormTypes::eBtnTab::RESERVE_1));
        case Btn::Btn17:
            return Go(Tab::SCENE_SHOP, New<MenuShop2Types::Argument>(ShopLayoutFormTypes::eShopKind::SPARE_01, 0));
        default:
            return;
    }
}

void Form::Go(Tab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument) {
    SceneHome::Transition(tab, std::move(argument));
}
void Form::GoRanking(int32_t type) {
    Go(Tab::SCENE_RANKING,
       New<MenuStackRankingTypes::sRankingTransitionArgument>(static_cast<MenuStackRankingTypes::eRankingType>(type)));
}

void Form::ShowTutorialWindow() {
    const GuildData& guild = Guild();
    std::vector<std::string> pictures;
    for (int32_t id : {guild.gvgImageId1, guild.gvgImageId2, guild.gvgImageId3, guild.gvgImageId4, guild.gvgImageId5})
        if (id > 0) pictures.push_back(ImageNameExtension::Name(ImageName::Event::eFormat::Tutorial, id));
    UtilEvent::ShowTutorialWindow(std::move(pictures), UrlDefine::eUrlType::EVENT_INFO_GVG_WAR);
}
void Form::ShowStars() {
    std::vector<std::string> pictures;
    for (int32_t id : {500410, 500411, 500412})
        pictures.push_back(ImageNameExtension::Name(ImageName::Event::eFormat::Tutorial, id));
    UtilEvent::ShowTutorialWindow(std::move(pictures));
}

// --- The boss's comment

void Form::EnterComment() {
    constexpr int32_t BOSS_COMMENT = 1;
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), Guild().bossComment, Ui(Corner::BR).GetText(BOSS_COMMENT),
        ComKeyboard::eHeaderType::INPUT_COMMENT, Late(this, &Form::CommentEntered), BOSS_MESSAGE_MAX_LENGHT, true, -1,
        ComKeyboard::eKeyboardType::Default, ComMes(common_LeaderCommentLength), ComMes(common_LeaderComment));
}
void Form::CommentEntered(ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
    std::string comment = panel->Text();
    if (entry.Canceled || comment == Guild().bossComment) return ShowPlayers();
    GameNgWord::ChkNgWord(comment, GameNgWord::eSearchType::ALL);
    m_Menu->SendBossComment(CutUnits(comment, BOSS_MESSAGE_MAX_LENGHT));
}
