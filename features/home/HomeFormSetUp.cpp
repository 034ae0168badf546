#include <algorithm>

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/render/Material.h"
#include "features/dispatch/DispatchStack.h"
#include "features/events/NetTowerCache.h"
#include "features/home/HomeLayoutRootForm.h"
#include "features/home/MenuHomeStack.h"
#include "features/legion/LegionMgr.h"
#include "framework/screen/MenuButton.h"
#include "net/BannerPlace.h"
#include "story/GameTuto.h"
#include "ui/GameUiSpine.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeResource.h"

using TranType = SceneHome::eSceneTranType;

namespace {
constexpr const char *BIG = "sw_anim_home_menu_travel_con_btn_00",
                     *SALE = "sw_anim_home_menu_travel_set_home_store_notice",
                     *SALE_S = "sw_anim_home_menu_travel_s_set_home_store_notice",
                     *COLLABORATION = "sw_anim_home_menu_travel_s_img_home_event_s_collabo",
                     *ICON_BG = "btn_home_to_travel_c_bg", *ICON_BG_S = "btn_home_to_travel_s_bg",
                     *BOOST = "sw_set_home_boost_s_c_parts_boost_s",
                     *IN_ICON = "sw_anim_home_menu_travel_set_home_boost_s";
constexpr const char *EVENT_ICON_PATH = "res_mtrl_home_event_{0:00000000}.png",
                     *EVENT_ICON_BG_PATH = "res_mtrl_home_event_bg_{0:00000000}.png",
                     *EVENT_ICON_S_PATH = "res_mtrl_home_event_s_{0:00000000}.png",
                     *EVENT_ICON_S_BG_PATH = "res_mtrl_home_event_bg_s_{0:00000000}.png";
constexpr const char* MARK =
    " (AbsoluteLayout)/temp_c_parts_notice_07 (AbsoluteLayout)/c_parts_notice_07 (AbsoluteLayout)";

ParamChara* AvatarChara() {
    auto* card = GameUser::GetOwnerCharaFromDbId(GameUser::m_UserAvaterId);
    return card && card->POwnerChara() ? card->POwnerChara()->GetMasterParam() : nullptr;
}
bool IsTutoPlaying() { return GameTuto::Instance()->m_TutoPlayFg; }
}  // namespace

void HomeLayoutRootForm::CallAtAnimEnd(Layout& layout, void (HomeLayoutRootForm::*act)(int32_t)) {
    m_MenuButton->AddButton(&layout, {},
                            [this, act](UiButtonAnimeBase* button, auto&) { (this->*act)(button->UiBtnType()); }, {});
}

void HomeLayoutRootForm::ContInitStart() {
    if (!m_HomeLayout) return;
    m_IsTutorial |= IsTutoPlaying();
    if (!m_IsTutorial) GameSound::Instance()->LoadVoice("gv_secretary", HomeLoginBonus::LOGBO_VOICE_ID);
    const auto banners = m_HomeLayout->NetBannerDataList();
    InitCamera();
    InitCorners();
    InitBoosts();
    InitBannerAnim();
    if (m_IsTutorial) {
        SetActive(false);
        SetActive(true);
        GameTuto::Instance()->SetStepScriptNext();
    }
    PlaceFigure();
    m_HomeLayout->m_SpineObj->SetAlpha(0);
    InitMapIcons();
    m_HomeLayout->m_RewardLayout->SetActive(false);
    InitEventIcons(banners);
    InitTownBanner(banners);
    InitSmallBanners();
    InitShopBanners(banners);
    InitMode();
    SetIconPosition();
    CheckReturnDispatch();
    ManagerIconLoopAnim();
    if (auto* header = HomeResource::Instance())
        header->OpenUnitStatusLayoutEvent = Late(this, [this] {
            m_OpenPlayerStatusFlg = true;
            m_MenuButton->SetTempEnableTouch(false);
        });
    m_ReadyFlag = true;
}

void HomeLayoutRootForm::PlaceFigure() {
    auto* avatar = AvatarChara();
    if (!avatar) return;
    m_HomeLayout->m_SpineObj->SetDispPos(avatar->GetSpineNo(), "home_avater");
    if (avatar->GetPerson()) GameSound::Instance()->LoadVoice(avatar->GetPerson()->m_VoiceFileName, VOICE_ID);
}

void HomeLayoutRootForm::InitCamera() {
    m_Camera.Find();
    if (!m_Camera) return;
    const bool home = DispatchStack::m_DispatchStep == DispatchStack::eDispatchStep::NONE;
    const auto& places = m_Camera.Places();
    m_Camera.Show(home ? places.GetCameraData(0) : places.GetTownCameraPosition(0));
    if (home)
        m_Camera.LookAt(places.GetCenterPoint());
    else
        MenuHomeStack::TownMode = true;
}

void HomeLayoutRootForm::InitCorners() {
    static constexpr const char* IN_OUT[] = {"root_home_cl2_img_home_frame_gra_03", "root_home_bl_set_home_gvg",
                                             "root_home_cl1_set_home_side_btn",     "root_home_tl_set_home_banner_s_02",
                                             "root_home_tr_set_home_pass",          "root_home_br_set_home_quest"};
    for (int32_t i = 0; i < Root::NUM; ++i) Corner(static_cast<Root>(i)).SetInOutLayer(IN_OUT[i]);
    auto& chance = *m_HomeLayout->m_HishoChanceLayout;
    Corner(Root::MENU).SetAddLayout("home_gacha_ct", &chance);
    chance.SetInOutLayer("sub_home_gacha_ct_img_home_gacha_ct");
    chance.SetInOutAnimReq("s_00", "e_00", true);
    auto& cheer = *m_HomeLayout->m_CheerBtn;
    cheer.SetInOutLayer("sub_home_huki_ouen_con_btn_00");
    cheer.SetInOutAnimInReq();
    cheer.SetInOutAnimReq("logo_act_01", "loen_act_01", true);
    auto& strip = *m_HomeLayout->m_BannerList;
    Corner(Root::BANNER).SetAddView(&strip, "sw_set_home_banner_home_banner");
    for (size_t i = 0; i < m_HomeLayout->m_BannerPanel.size(); ++i) {
        auto& panel = *m_HomeLayout->m_BannerPanel[i];
        strip.SetAddView(&panel, "sub_home_banner_home_banner_panel_0" + ToText(static_cast<int32_t>(i)));
        panel.SetText(1, ComMes(common_HomeBannerEventEnd01));
        panel.SetText(2, ComMes(common_HomeBannerEventEnd02));
    }
    Corner(Root::MENU).SetAddView(&cheer, "sw_set_home_huki_ouen_home_huki_ouen");

    Corner(Root::PASS).SetTextBestFit(1, true);
    for (auto* opens : {Button(Root::SIDE, Type::Btn05), Button(Root::BANNER, Type::Btn12)})
        if (opens) opens->SetOnClickSeReq(eSeSys::WINDOW_OPEN);
    if (auto* old = Button(Root::PASS, Type::Btn17)) old->SetVisible(false);
    if (GameUser::m_GuildFlag) {
        CheckGvGTime();
    } else {
        CloseGuildCorner();
        Corner(Root::GVG).SetImageDisp("img_home_menu_base_gvg", false);
    }

    const auto on = [](UiButtonAnimeBase* button, ePointerEvent kind, std::function<void()> act) {
        if (auto* trigger = button ? button->EventTrigger() : nullptr)
            trigger->Add(kind, [act = std::move(act)](auto&) { act(); });
    };
    auto* swiped = Button(Root::BANNER, Type::Btn13);
    on(swiped, ePointerEvent::DRAG, [this] { m_Banners.Swipe(); });
    for (int32_t i = 0; i < Root::NUM; ++i) {
        auto& layout = Corner(static_cast<Root>(i));
        layout.SetCanvasType(GameUpdateTypes::eCanvasType::TOP);
        m_MenuButton->AddButton(
            &layout, {},
            [this, i](UiButtonAnimeBase* button, auto&) {
                i == Root::PASS ? CallbackHomeTRLayoutAnimEnd(button->UiBtnType())
                                : CallbackHomeBtnAnimEnd(button->UiBtnType());
            },
            [this](UiButtonAnimeBase* button, auto&) { CallbackHomeBtnOnClick(button->UiBtnType()); });
        Corner(static_cast<Root>(Root::NUM - 1 - i)).Root()->SetFirstSibling();
    }
    m_MenuButton->AddButton(&cheer, {}, {}, [this](UiButtonAnimeBase* button, auto&) {
        if (button->UiBtnType() != Type::Btn00) return;
        m_HomeLayout->m_CheerBtn->SetActive(false);
        if (CheerAccess) CheerAccess();
    });

    auto* town = m_HomeLayout->m_BgLayout->GetButton(Type::Btn00);
    if (!town) return;
    town->SetOnClickSeReq(eSeSys::NO_SOUND);
    on(town, ePointerEvent::BEGIN_DRAG, [this] { m_Camera.InitMoveMap(); });
    on(town, ePointerEvent::DRAG, [this] {
        if (MenuHomeStack::TownMode) m_Camera.MoveMap();
    });
    on(town, ePointerEvent::END_DRAG, [this] {
        if (MenuHomeStack::TownMode) m_Camera.Slide();
    });
}

void HomeLayoutRootForm::InitBoosts() {
    const auto onButton = [&](eBoostType type, Root corner, const char* button) {
        auto* place =
            FindUnder(&Corner(corner),
                      std::string(button) +
                          " (AbsoluteLayout)/set_home_boost_s (AbsoluteLayout)/c_parts_boost_s (AbsoluteLayout)");
        if (place) m_BoostLayout[size_t(type)] = UiBoostSLayout::Create(place);
    };
    if (GameUser::m_StrengBoostFlag) onButton(eBoostType::STRENGTH, Root::MENU, "con_btn_06");
    if (GameUser::m_AreaBoostFlag) {
        onButton(eBoostType::DISPATCH, Root::BANNER, "con_btn_09");
        m_IconBoostLayout[Icon::TRAVEL] = UiBoostSLayout::Create(BOOST, m_HomeLayout->m_MapIcon[Icon::TRAVEL], "");
    }
    if (GameUser::m_GvGBoostFlag) {
        m_BoostGvGLayout = UiBoostDtlLayout::Create(&Corner(Root::GVG), "c_parts_boost_dtl");
        m_BoostGvGLayout->AddBoostType(UiBoostDtlLayout::eBoostType::GET_MEDAL_UP);
        onButton(eBoostType::GVG, Root::MENU, "con_btn_07");
    }
    if (GameUser::m_QuestBoostFlag) onButton(eBoostType::QUEST, Root::MENU, "con_btn_10");
    for (auto [flag, type, icon] : {std::tuple{GameUser::m_EventBoostFlag, eBoostType::EVENT, Icon::EVENT},
                                    {GameUser::m_AdvanceEventBoostFlag, eBoostType::ADVENT, Icon::EVENT2}})
        if (flag) {
            m_BoostLayout[size_t(type)] = UiBoostSLayout::Create(BOOST, m_HomeLayout->m_MapIcon[size_t(icon)], "");
            m_IconBoostLayout[size_t(icon)] =
                UiBoostSLayout::Create(BOOST, m_HomeLayout->m_miniMapIcon[size_t(icon)], IN_ICON);
        }
}

// --- The icons over the town

void HomeLayoutRootForm::InitMapIcons() {
    const auto mark = [](const Ptr<Layout>& icon, const char* group) -> Ptr<UiNoticeLayout> {
        auto* place = FindUnder(icon, std::string(group) + MARK);
        auto notice = place ? UiNoticeLayout::Create(place, UiNoticeLayout::eUseType::EXCLAMATION) : nullptr;
        if (notice) notice->SetMark(false);
        return notice;
    };
    auto &big = m_HomeLayout->m_MapIcon, &mini = m_HomeLayout->m_miniMapIcon;
    m_DispathNotice = {mark(big[Icon::TRAVEL], "anim_home_menu_travel"),
                       mark(mini[Icon::TRAVEL], "anim_home_menu_travel_s")};
    m_ShrineNotice = {mark(big[Icon::SHRINE], "anim_home_menu_travel"),
                      mark(mini[Icon::SHRINE], "anim_home_menu_travel")};

    auto& board = *m_HomeLayout->m_TownBanner;
    CallAtAnimEnd(board, &HomeLayoutRootForm::CallbackTownBannerAnimEnd);
    board.SetInOutLayer("root_home_town_set_home_banner");
    board.SetInOutAnimReq("st_out", "st_out");
    board.SetAddLayout("home_banner", m_HomeLayout->m_BannerLayout);

    for (size_t i = 0; i < HomeLayoutRootRes::ICON_NUM; ++i) {
        for (auto* icon : {big[i].Get(), mini[i].Get()}) {
            icon->Root()->GetRect()->SetSizeDelta({});
            icon->SetInOutLayer(icon == big[i] ? BIG : m_HomeLayout->m_miniMapIconAnimLayer[i]);
            icon->SetInOutAnimReq("st_dummy", "st_dummy");
            for (auto* hidden : {SALE, SALE_S, COLLABORATION}) icon->SetLayerDisp(hidden, false);
        }
        big[i]->SetTextBestFit(0, true);
        if (IsDispatchTutorial()) big[i]->SetInOutAnimReq("logo_act", "logo_act");
    }
    m_MapInOut = MenuHomeStack::TownMode ? eMapInOut::IN : eMapInOut::OUT_END;
    m_miniMapInOut = MenuHomeStack::TownMode ? eMapInOut::OUT_END : eMapInOut::IN;

    static constexpr struct {
        Icon icon;
        const char* picture;
        int32_t caption;
        bool onHome;
    } ICONS[] = {
        {Icon::TRAVEL, "btn_home_to_travel_c", 435, true}, {Icon::SHOP, "btn_home_to_store_c", 436, true},
        {Icon::PVP, "btn_home_to_pvp_c", 0, true},         {Icon::SALON, "btn_home_to_club_c", 439, false},
        {Icon::BATTING, "btn_home_to_bat_c", 441, false},  {Icon::HIGH_LEVEL, "btn_home_to_ultimate_c", 0, true},
        {Icon::SHRINE, "btn_home_to_shrine_c", 0, true}};
    for (auto& row : ICONS) {
        const auto index = static_cast<size_t>(row.icon);
        for (auto* icon : {big[index].Get(), mini[index].Get()}) {
            if (icon == mini[index] && !row.onHome) {
                icon->SetActive(false);
                continue;
            }
            std::string picture = row.picture, back = picture + "_bg";
            const char* backView = ICON_BG;
            if (icon == mini[index] && row.icon == Icon::TRAVEL)
                picture = "btn_home_to_travel_s", back = ICON_BG_S, backView = ICON_BG_S;
            for (auto* view : {"btn", "btn_ef"}) icon->SetTextureSlice(view, picture);
            icon->SetTextureSlice(backView, back);
            icon->SetText(0,
                          row.caption && !(icon == mini[index] && row.icon == Icon::TRAVEL) ? ComMes(row.caption) : "");
            m_MenuButton->AddButton(
                icon, {}, [this, i = row.icon](auto&&...) { CallbackIconAnimEnd(i, 0); },
                [this, i = row.icon](auto&&...) {
                    if (i != Icon::PVP || GameUser::m_PvPOpenStatus != 2) CallbackTravelIconClick();
                });
        }
    }
    auto& decks = GameUser::PvpCorps().CorpsList()[GameOwnerPvpCorps::PvpDeckType::RAID].m_CorpsList;
    const bool hasDeck =
        !decks.empty() && std::ranges::any_of(decks[0].m_CharaDbId, [](int64_t id) { return id != 0; });
    const bool pvp = GameUser::m_PvPOpenStatus != 0 && (GameTuto::Instance()->Chk_PvPOpen() || hasDeck);
    big[Icon::PVP]->SetActive(pvp), mini[Icon::PVP]->SetActive(pvp);
    UpdateIcon();
    if (!GameUser::ShrineBoost()) return;
    for (auto* icon : {big[Icon::SHRINE].Get(), mini[Icon::SHRINE].Get()}) {
        icon->SetLayerDisp(SALE, true);
        icon->SetTextureSlice("img_home_store_sale", "img_home_shrine_bonus", "set_home_store_notice");
        icon->SetImageDisp("layer", false, "res_item_icon", "set_home_store_notice");
    }
}

// An image from the server for some views of an icon; the effect over a button shines.
void HomeLayoutRootForm::LoadIconImage(const char* pattern, int32_t id, Ptr<Layout> icon,
                                       std::vector<std::string> places, std::string button) {
    ComImageLoad::SetRequest(Replace(pattern, "{0:00000000}", ToTextPadded(id, 8)),
                             [icon, places = std::move(places), button = std::move(button)](const TexturePtr& image) {
                                 if (!icon || !icon->Root()) return;
                                 const std::string face = button.empty() ? "" : "btn";
                                 for (auto& place : places) {
                                     icon->SetTextureChange(place, image, face, button);
                                     if (place != "btn_ef") continue;
                                     if (auto* effect = icon->GetRawImageEx(place, face, button))
                                         effect->SetMaterial(std::make_shared<Material>("PlainAdd"));
                                 }
                             });
}

void HomeLayoutRootForm::ShowEventIcon(Icon icon, const BannerList& banner, int32_t caption) {
    for (auto* icons : {&m_HomeLayout->m_MapIcon, &m_HomeLayout->m_miniMapIcon}) {
        auto& one = (*icons)[size_t(icon)];
        one->SetText(0, ComMes(caption));
        m_MenuButton->AddButton(
            one, {}, [this, icon, type = banner.tranType](auto&&...) { CallbackIconAnimEnd(icon, type); },
            [this](auto&&...) { CallbackTravelIconClick(); });
        LoadIconImage(EVENT_ICON_PATH, banner.backImgId, one, {"btn", "btn_ef"});
        LoadIconImage(EVENT_ICON_BG_PATH, banner.iconBackImgId, one, {ICON_BG});
    }
}

void HomeLayoutRootForm::InitEventIcons(const std::vector<BannerList>& banners) {
    const BannerList *event = nullptr, *second = nullptr;
    const bool collects = std::ranges::count(banners, int32_t(TranType::SCENE_ITEM_EVENT), &BannerList::tranType) > 0;
    for (auto& banner : banners) {
        const bool hasIcon = banner.iconBackImgId > 0, inHome = banner.displayFlg == eBannerPlace::HOME;
        if (collects) {
            if (banner.tranType == TranType::SCENE_ITEM_EVENT) {
                if (!event && hasIcon && inHome && banner.backImgId > 0) event = &banner;
            } else if (hasIcon && (!second || banner.startDt > second->startDt)) {
                second = &banner;  // the newest
            }
        } else if (banner.tranType == TranType::SCENE_EVENT_QUEST) {
            if (!second && hasIcon) second = &banner;
        } else if (!event && hasIcon && inHome) {
            event = &banner;
        }
    }
    if (event) {
        m_EventTranType = event->tranType;
        ShowEventIcon(Icon::EVENT, *event, collects ? 2466 : 437);
        if (!collects && NetTowerCache::HasInstance())
            NetTowerCache::Instance()->m_IsExistsHomeIcon = event->tranType == TranType::SCENE_TOWER;
    }
    if (second) {
        m_AdventId = second->tranId;
        ShowEventIcon(Icon::EVENT2, *second, collects ? 437 : 440);
    }
    for (auto [banner, icon] : {std::pair{event, Icon::EVENT}, {second, Icon::EVENT2}})
        if (!banner)
            m_HomeLayout->m_MapIcon[size_t(icon)]->SetActive(false),
                m_HomeLayout->m_miniMapIcon[size_t(icon)]->SetActive(false);
}

// --- Banners elsewhere

void HomeLayoutRootForm::InitTownBanner(const std::vector<BannerList>& banners) {
    auto found = std::ranges::find(banners, int32_t{eBannerPlace::BOARD}, &BannerList::displayFlg);
    m_HomeLayout->m_TownBanner->SetActive(found != banners.end());
    if (found == banners.end()) return;
    m_TownBanner = *found;
    ComImageLoad::SetRequest(found->imageFileName, [board = m_HomeLayout->m_BannerLayout](const TexturePtr& image) {
        if (board && board->Root()) board->SetTextureChange("img_home_banner_dummy_00", image);
    });
}

void HomeLayoutRootForm::InitSmallBanners() {
    constexpr int32_t FIRST = 15;
    int32_t slot = FIRST;
    const auto show = [&](const std::string& file) {
        LoadIconImage(file.c_str(), 0, m_HomeLayout->m_RootHomeLayout[Root::BANNER], {"btn", "btn_ef"},
                      "con_btn_" + ToText(slot));
    };
    if (GameTuto::Instance()->Chk_PvEBanner()) show("res_banner_s_0004.png"), ++slot;
    if (m_DispBeginnerIconFlag) {
        if (LegionMgr::IsAssigned()) show(LegionMgr::GetLeaderAchieveBannerImageName(GameUser::m_LegionId));
        ++slot;
    }
    Corner(Root::BANNER).SetLayerDisp("root_home_tl_set_home_banner_s_01", slot > FIRST);
    Corner(Root::BANNER).SetLayerDisp("root_home_tl_set_home_banner_s_02", slot > FIRST + 1);
}

void HomeLayoutRootForm::InitShopBanners(const std::vector<BannerList>& banners) {
    static constexpr int32_t SHOPS[] = {
        TranType::SCENE_SHOP_PAYMENT, TranType::SCENE_SHOP_ITEM,    TranType::SCENE_SHOP_LIMIT,
        TranType::SCENE_SHOP_SALE,    TranType::SCENE_SHOP_EVENT01, TranType::SCENE_SHOP_EVENT02,
        TranType::SCENE_SHOP_EVENT03, TranType::SCENE_SHOP_EVENT04, TranType::SCENE_SHOP_EVENT05,
        TranType::SCENE_SHOP_EVENT06, TranType::SCENE_SHOP_EVENT07};
    if (IsTutoPlaying()) return;
    const BannerList* travel = nullptr;
    for (auto& banner : banners) {
        if (banner.displayFlg != eBannerPlace::ICON) continue;
        const bool guildShop = banner.tranType == TranType::SCENE_SHOP_GUILD && GameUser::m_GuildFlag;
        if (guildShop || std::ranges::count(SHOPS, banner.tranType)) {
            if (!m_ShopTransTab) m_ShopTransTab = banner.tranType;
            if (!guildShop && !banner.backImgId) continue;
            for (auto* icons : {&m_HomeLayout->m_MapIcon, &m_HomeLayout->m_miniMapIcon})
                (*icons)[Icon::SHOP]->SetLayerDisp(SALE, true);
            ShopIconSetting();
        } else if (banner.tranType == TranType::SCENE_DISPATCH) {
            m_HomeLayout->m_miniMapIcon[Icon::TRAVEL]->SetLayerDisp(COLLABORATION, true);
            m_DispatchMapIconDispFlg = true;
            if (!travel) travel = &banner;
        }
    }
    if (!travel) return;
    auto &big = m_HomeLayout->m_MapIcon[Icon::TRAVEL], &mini = m_HomeLayout->m_miniMapIcon[Icon::TRAVEL];
    big->SetText(0, travel->link);
    LoadIconImage(EVENT_ICON_PATH, travel->backImgId, big, {"btn", "btn_ef"});
    LoadIconImage(EVENT_ICON_BG_PATH, travel->iconBackImgId, big, {ICON_BG});
    LoadIconImage(EVENT_ICON_S_PATH, travel->backImgId, mini, {"btn", "btn_ef"});
    LoadIconImage(EVENT_ICON_S_BG_PATH, travel->iconBackImgId, mini, {ICON_BG_S, ICON_BG});
}

void HomeLayoutRootForm::InitMode() {
    if (!MenuHomeStack::TownMode) return SetInOutHomeLayoutAnim(true, false);
    const bool home = DispatchStack::m_DispatchStep == DispatchStack::eDispatchStep::NONE;
    if (m_Camera && home) m_Camera.SetFoV(m_Camera.Places().GetQuestCameraPosition(0).m_FieldOfView);
    AllLayoutInOutAnim(home);
    m_TownBackKey.Set(Late(this, &HomeLayoutRootForm::BackFromTown));
}
