#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerTown.h"
#include "data/player/VipUtils.h"
#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/scene/SceneObject.h"
#include "features/dispatch/DispatchStack.h"
#include "features/home/HomeLayoutRootForm.h"
#include "features/home/HomePass.h"
#include "features/home/MenuHome2.h"
#include "features/home/MenuHomeStack.h"
#include "features/home/MenuInfoStack.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/shop/MenuShop2Types.h"
#include "features/shop/vip/MenuVipStack.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "story/GameTuto.h"
#include "story/MenuTutoPictureStack.h"
#include "ui/Ask.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/WebViewLayoutStack.h"
#include "ui/home/HomeResource.h"

using TranType = SceneHome::eSceneTranType;

namespace {
constexpr float ICON_ROOM = 80;       // from an icon's middle to the screen's edge
constexpr float BESIDE_FIGURE = -50;  // the player's figure stands to the left of this
void ShowImage(RawImageEx* image, bool shown) {
    if (image) image->SetEnabled(shown);
}
void ShowButton(UiButtonAnimeBase* button, bool shown) {
    if (button) button->SetVisible(shown);
}
}  // namespace

// --- The icons over the town

Vec3 HomeLayoutRootForm::IconPlace(int32_t icon) const {
    static constexpr Vec3 UiPositionList::*PLACES[] = {
        &UiPositionList::m_DispatchIconPosition, &UiPositionList::m_ShopIconPosition,
        &UiPositionList::m_EventIconPosition,    &UiPositionList::m_ExtQuestPosition,
        &UiPositionList::m_PvpTopPosition,       &UiPositionList::m_SalonIconPosition,
        &UiPositionList::m_BattingCagePosition,  &UiPositionList::m_HighLevelQuestPosition,
        &UiPositionList::m_ShirnePosition};
    return m_Camera ? m_Camera.Places().*PLACES[IsDispatchTutorial() ? Icon::TRAVEL : icon] : Vec3();
}

// The nearer ones are larger and cover the others.
void HomeLayoutRootForm::SetIconPosition() {
    if (!m_Camera) return;
    std::vector<std::pair<float, SceneObject*>> order;
    for (int32_t i = 0; i < HomeLayoutRootRes::ICON_NUM; ++i) {
        const Vec3 place = IconPlace(i);
        const Vec2 seen = m_Camera.OnScreen(place);
        const float side = Canvas::Size().x / 2 - ICON_ROOM;  // a narrow screen shows less of the town
        const float distance = (place - m_Camera.Place()).Length();
        for (auto* icons : {&m_HomeLayout->m_MapIcon, &m_HomeLayout->m_miniMapIcon}) {
            auto* object = (*icons)[size_t(i)]->Root();
            const float x = std::clamp(seen.x, MenuHomeStack::TownMode ? -side : BESIDE_FIGURE, side);
            object->SetLocalPosition({x, seen.y, 0});
            object->SetLocalScale(1 - 0.2f * std::clamp((distance - 2.6f) / 0.8f, 0.0f, 1.0f));
            order.emplace_back(distance, object);
        }
    }
    std::ranges::stable_sort(order, std::greater(), [](auto& entry) { return entry.first; });
    for (size_t i = 0; i < order.size(); ++i) order[i].second->SetSiblingIndex(static_cast<int32_t>(i));
}

void HomeLayoutRootForm::ManagerIconLoopAnim() {
    if (GameTuto::Instance()->m_TutoPlayFg || DispatchStack::m_DispatchStep != DispatchStack::eDispatchStep::NONE)
        return;
    PlayIcons(m_HomeLayout->m_MapIcon, m_MapInOut, MenuHomeStack::TownMode);
    if (m_miniMapInOut != eMapInOut::IN || !Corner(Root::FRAME).ChkInOutAnimPlayingAll())
        PlayIcons(m_HomeLayout->m_miniMapIcon, m_miniMapInOut, !MenuHomeStack::TownMode);
}

void HomeLayoutRootForm::PlayIcons(std::array<Ptr<Layout>, HomeLayoutRootRes::ICON_NUM>& icons, eMapInOut& state,
                                   bool in_view) {
    const bool large = &icons == &m_HomeLayout->m_MapIcon;
    for (int32_t i = 0; i < HomeLayoutRootRes::ICON_NUM; ++i) {
        Layout& icon = *icons[size_t(i)];
        if (i == Icon::TRAVEL && !GameUser::m_DispatchFlag) continue;
        if (large && (i == Icon::SALON || i == Icon::BATTING) && !GameUser::m_SalonFlag) continue;
        if (state == eMapInOut::IN)
            icon.SetInOutAnimReq("s_00", "e_00");
        else if (state == eMapInOut::OUT)
            icon.SetInOutAnimReq("s_01", "e_01");
        else if (state != eMapInOut::NONE && m_TranScene == Tab::NONE && !icon.ChkInOutAnimPlayingAll())
            in_view ? icon.SetInOutAnimReq("logo_act", "loen_act", true)
                    : icon.SetInOutAnimReq("st_dummy", "st_dummy", true);
    }
    if (state == eMapInOut::IN) state = eMapInOut::IN_END;
    if (state == eMapInOut::OUT) state = eMapInOut::OUT_END;
}

void HomeLayoutRootForm::CallbackTravelIconClick() {
    if (auto* header = HomeResource::Instance(); header && header->IsMoveBackBtn()) return;
    m_BarsOff.Set(true);
    m_MenuButton->SetEnableTouch(false);
}

void HomeLayoutRootForm::OpenFromIcon(int32_t icon, Tab tab, SceneHome::Argument argument, int32_t tran_type) {
    m_TranScene = tab;
    m_TranArgument = std::move(argument);
    MoveCameraTransit(IconPlace(icon), tran_type);
}

// Store banners name a counter, and the item whose picture the sale's badge shows.
namespace {
struct Counter {
    int32_t tranType;
    ShopLayoutFormTypes::eShopKind kind;
    int32_t item;  // 0: the magic stone
};
const Counter& CounterOf(int32_t tranType) {
    using Kind = ShopLayoutFormTypes::eShopKind;
    static constexpr Counter COUNTERS[] = {{TranType::NONE, Kind::SALE, 0},
                                           {TranType::SCENE_SHOP_PAYMENT, Kind::CHARGE_STONE, 0},
                                           {TranType::SCENE_SHOP_ITEM, Kind::ITEM, 0},
                                           {TranType::SCENE_SHOP_GUILD, Kind::GUILD, 24},
                                           {TranType::SCENE_SHOP_LIMIT, Kind::LIMIT, 0},
                                           {TranType::SCENE_SHOP_EVENT01, Kind::EVENT_01, 0},
                                           {TranType::SCENE_SHOP_EVENT02, Kind::EVENT_02, 0},
                                           {TranType::SCENE_SHOP_EVENT03, Kind::EVENT_03, 241},
                                           {TranType::SCENE_SHOP_EVENT04, Kind::EVENT_04, 206},
                                           {TranType::SCENE_SHOP_EVENT05, Kind::EVENT_05, 212},
                                           {TranType::SCENE_SHOP_EVENT06, Kind::EVENT_06, 231},
                                           {TranType::SCENE_SHOP_SPARE01, Kind::SPARE_01, 247},
                                           {TranType::SCENE_SHOP_EVENT07, Kind::EVENT_07, 231}};
    auto* found = std::ranges::find(COUNTERS, tranType, &Counter::tranType);
    return found == std::end(COUNTERS) ? COUNTERS[0] : *found;
}
}  // namespace

void HomeLayoutRootForm::ShopIconSetting() {
    const int32_t item = CounterOf(m_ShopTransTab).item;
    const int32_t picture =
        GameParam::GetRewardIconFromRewardKind(item ? eRewardKind::ITEM : eRewardKind::MAG_STONE, item);
    for (auto* icons : {&m_HomeLayout->m_MapIcon, &m_HomeLayout->m_miniMapIcon})
        LayoutCache::GetIconItem(
            picture, (*icons)[Icon::SHOP]->GetRawImageEx("layer", "res_item_icon", "set_home_store_notice"));
}

void HomeLayoutRootForm::GoToTown(bool shrine) {
    (MenuHomeStack::TownMode ? m_MapInOut : m_miniMapInOut) = eMapInOut::OUT;
    AllLayoutInOutAnim(false);
    shrine ? MenuHome2::MoveShrineCamera(true) : MenuHome2::MoveDispatchCamera(true);
    if (!shrine && IsDispatchTutorial()) GameTuto::Instance()->SetStepScriptNext();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    m_BarsOff.Set(true);
}

void HomeLayoutRootForm::CallbackIconAnimEnd(int32_t icon, int32_t tran_type) {
    using Quest = MenuQuest2Types;
    if (m_ChkBack_to_Title) return;
    if (auto* header = HomeResource::Instance(); header && header->IsMoveBackBtn()) return;
    switch (icon) {
        case Icon::TRAVEL:
            return GoToTown(false);
        case Icon::SHRINE:
            return GoToTown(true);
        case Icon::SHOP:
            return OpenFromIcon(icon, Tab::SCENE_SHOP,
                                New<MenuShop2Types::sShopTransitionArgument>(CounterOf(m_ShopTransTab).kind));
        case Icon::EVENT:
            return OpenFromIcon(icon, Tab::SCENE_EVENT);
        case Icon::EVENT2:
            if (tran_type != TranType::SCENE_EVENT_QUEST) return OpenFromIcon(icon, Tab::SCENE_EVENT, {}, tran_type);
            return OpenFromIcon(icon, Tab::SCENE_QUEST,
                                New<Quest::QuestArgumentInfo>(Quest::eTabKind::LIMIT_EVENT, "", m_AdventId, 25, false));
        case Icon::PVP:
            if (GameUser::m_PvPOpenStatus != 2) return OpenFromIcon(icon, Tab::SCENE_PVP_TOP);
            return GameUiDialogMain::Instance()->SetDispDialogButton1(eDialogSize::SIZE_S, UiMes(ui_PvpClosed),
                                                                      ComMes(common_DiruzorOriziv_Game_Return), {},
                                                                      UiMes(ui_PvpArena));
        case Icon::SALON:
            if (GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG010))
                GameTuto::Instance()->SetStepScriptNext();
            return OpenFromIcon(icon, Tab::SCENE_GUILD_SALON);
        case Icon::BATTING:
            return OpenFromIcon(icon, Tab::SCENE_BATTING_CAGE);
        case Icon::HIGH_LEVEL:
            return OpenFromIcon(icon, Tab::SCENE_QUEST,
                                New<Quest::QuestArgumentInfo>(Quest::eTabKind::HIGH_LEVEL, "", -1, 0, false));
        default:
            return;
    }
}

void HomeLayoutRootForm::CheckReturnDispatch() {
    using Status = OwnerTown::sDispatchStatus;
    const auto any = [](auto... statuses) {
        return std::ranges::any_of(GameUser::Town().m_DispatchCorp,
                                   [&](auto& corp) { return corp && ((corp->status == statuses) || ...); });
    };
    const bool playing = GameTuto::Instance()->m_TutoPlayFg, back = !playing && any(Status::RETURN, Status::TROUBLE),
               idle = !playing && any(Status::WAIT);
    for (auto& notice : m_DispathNotice) {
        if (!notice) continue;
        if (back || idle) notice->ChangeColor(!back);
        notice->SetMark(back || idle);
    }
    if (!MenuHomeStack::TownMode)
        m_HomeLayout->m_miniMapIcon[Icon::TRAVEL]->SetActive(back || idle || m_DispatchMapIconDispFlg);
}

void HomeLayoutRootForm::UpdateIcon() {
    const bool open = GameUser::EnableShrineVisit();
    m_HomeLayout->m_miniMapIcon[Icon::SHRINE]->SetActive(open);
    for (auto& notice : m_ShrineNotice)
        if (notice) notice->SetMark(open);
}

void HomeLayoutRootForm::SetSalonBoost() {
    if (auto* place =
            FindUnder(&Corner(Root::BANNER),
                      "con_btn_09 (AbsoluteLayout)/set_home_boost_s (AbsoluteLayout)/c_parts_boost_s (AbsoluteLayout)");
        place && !m_BoostLayout[eBoostType::SALON])
        m_BoostLayout[eBoostType::SALON] = UiBoostSLayout::Create(place);
    if (!m_IconBoostLayout[Icon::SALON])
        m_IconBoostLayout[Icon::SALON] =
            UiBoostSLayout::Create("sw_set_home_boost_s_c_parts_boost_s", m_HomeLayout->m_MapIcon[Icon::SALON], "");
}

void HomeLayoutRootForm::SetCheerBtnActive(bool active) {
    m_HomeLayout->m_CheerBtn->SetActive(active && !GameTuto::Instance()->m_TutoPlayFg && GameUser::m_GuildFlag);
}

// --- The guild's next battle

void HomeLayoutRootForm::SetGvGReamingTime(DateTime time, bool is_fighting, int32_t unity_type) {
    static constexpr const char* DIGITS[] = {"img_txt_home_num_00_c", "img_txt_home_num_00_d", "img_txt_home_num_00_e",
                                             "img_txt_home_num_00_f"};
    Layout& corner = Corner(Root::GVG);
    m_GvGTargetTime = time;
    m_IsGvGUnity = unity_type == eUnityType::TOURNAMENT;
    if (DateTimeExtension::isDefaultValue(time)) return corner.SetActive(false);
    const bool league = m_IsGvGUnity && !is_fighting, war = unity_type != eUnityType::NORMAL;
    corner.SetLayerDisp("root_home_bl_set_home_gvg", !league);
    corner.SetLayerDisp("root_home_bl_set_home_gvg_league", league);
    corner.SetInOutLayer(league ? "root_home_bl_set_home_gvg_league" : "root_home_bl_set_home_gvg");
    const char* group = league ? "set_home_gvg_league" : "set_home_gvg";
    m_GvGTimeNumber.clear();
    for (auto* digit : DIGITS) m_GvGTimeNumber.push_back(corner.GetRawImageEx(digit, group));
    const auto both = [&](const char* button, const char* slice) {
        for (auto* view : {"btn", "btn_ef"}) corner.SetTextureSlice(view, slice, "btn", button);
    };
    if (league) {
        both("con_btn_17", "btn_home_menu_gvg_war_off");
        HomeUtil::Digits start;
        for (auto* digit : DIGITS) start.push_back(corner.GetRawImageEx(std::string(digit) + "2", group));
        return HomeUtil::SetNumberImage(start, time.Hour() * 100 + time.Minute(), "img_txt_home_num_{0:00}",
                                        corner.UguiRuntime() ? corner.UguiRuntime()->m_uvMan : nullptr, false);
    }
    corner.SetTextureSlice("img_home_gvg_on", war ? "img_home_gvg_war" : "img_home_gvg_on");
    corner.SetTextureSlice("layer", m_IsGvGUnity ? "btn_home_menu_gvg_war_on" : "btn_home_menu_gvg_on",
                           "btn_home_btn_gvg_on");
    both("con_btn_11", m_IsGvGUnity ? "btn_home_menu_gvg_war_on" : "btn_home_menu_gvg_on");
    both("con_btn_14", m_IsGvGUnity ? "btn_home_menu_gvg_war_off" : "btn_home_menu_gvg_off");
    ShowImage(corner.GetRawImageEx("img_home_league_txt"), m_IsGvGUnity);
    corner.SetTextureSlice("img_txt_home_gvg_00", is_fighting ? "img_txt_home_gvg_00" : "img_txt_home_gvg_01");
    if (is_fighting)
        corner.SetSibilingLayerAnime("sw_anim_home_menu_gvg_btn_home_btn_gvg_on", "logo_act", "loen_act", true);
    corner.SetLayerDisp("sw_set_home_gvg_anim_home_btn_gvg", is_fighting);
    corner.SetLayerDisp("sw_set_home_gvg_anim_home_gauge_gvg", is_fighting);
    ShowButton(Button(Root::GVG, Type::Btn14), !is_fighting);
}

void HomeLayoutRootForm::CheckGvGTime() {
    if (DateTimeExtension::isDefaultValue(m_GvGTargetTime) || !GameUser::m_GuildFlag) return;
    const TimeSpan rest = DateTimeExtension::GetRestTime(m_GvGTargetTime);
    const auto seconds = [](TimeSpan span) { return static_cast<int64_t>(span.TotalSeconds()); };
    if (seconds(rest) == seconds(m_GvGPrevReamingTime)) return;
    Layout& corner = Corner(Root::GVG);
    const bool shown = m_IsGvGUnity || rest < TimeSpan::FromHours(2);
    corner.SetActive(shown);
    ShowImage(corner.GetRawImageEx("img_home_menu_base_gvg"), shown);
    if (shown) {
        HomeUtil::SetNumberImage(m_GvGTimeNumber, std::max(DateTimeExtension::ToIntHHMM(rest), 0),
                                 "img_txt_home_num_{0:00}",
                                 corner.UguiRuntime() ? corner.UguiRuntime()->m_uvMan : nullptr, false);
        for (auto& digit : m_GvGTimeNumber) ShowImage(digit, true);
        if (seconds(rest) < 1) {
            m_GvGTargetTime = DateTime();
            if (UpdateHomeAccess) UpdateHomeAccess();
            return;
        }
    }
    m_GvGPrevReamingTime = rest;
}

// --- Passes, points and times

void HomeLayoutRootForm::SetVipIcon(int32_t duplicateNum) {
    for (auto* view : {"btn", "btn_ef"})
        Corner(Root::PASS).SetTextureSlice(view, "img_c_parts_vip_icon_" + ToTextPadded(duplicateNum, 2), "con_btn_31");
}
void HomeLayoutRootForm::SetVipPassRemainingDays(int32_t remainingDays) {
    Layout& corner = Corner(Root::PASS);
    if (auto* text = corner.GetText(2)) text->SetEnabled(remainingDays >= 0);
    ShowImage(corner.GetRawImageEx("img_home_side_07_bg", "set_home_vippass"), remainingDays >= 0);
    if (remainingDays >= 0) corner.SetText(2, ComMes(common_VipOverlapDays, {remainingDays}));
}
void HomeLayoutRootForm::UpdateVip() {
    static const VipUtils::Effects NONE;
    const auto* vip = GameUser::VipList();
    const VipUtils::Effects& effects = vip ? vip->effect : NONE;
    SetVipIcon(VipUtils::GetOverlapNum(effects));
    SetVipPassRemainingDays(VipUtils::GetMinOverlapDays(effects));
}

void HomeLayoutRootForm::SetLegionButton(int32_t legion) {
    Layout& corner = Corner(Root::MENU);
    corner.SetSibilingLayerAnime("sw_anim_audience_eff_comment_img_m_legion_top_audience_eff_comment_01", "go_in",
                                 "st_in", true);
    auto *usual = Button(Root::MENU, Type::Btn22), *festival = Button(Root::MENU, Type::Btn23);
    const bool open = GameUser::m_LegionFlag, party = open && legion == 1;
    for (auto* button : {usual, festival})
        if (button && !open) button->ForceOffNoEnable(false);
    ShowButton(festival, party);
    ShowButton(usual, !party);
}

void HomeLayoutRootForm::SetLegionPoint() {
    constexpr int32_t LEGION_POINT = 259, POINTS = 42;
    Layout& corner = Corner(Root::MENU);
    const std::string points =
        GameMessage::GetMes(GameMessage::eMesType::LEGION, POINTS,
                            {UtilGame::GetNumberMsgComma(GameUser::GetOwnerItemNumFromDbId(LEGION_POINT))});
    for (int32_t text : {0, 1}) corner.SetText(text, points);
    const int32_t picture = GameParam::GetRewardIconFromRewardKind(eRewardKind::ITEM, LEGION_POINT);
    for (auto [button, group] : {std::pair{"con_btn_22", "set_home_menu_07_pt"}, {"con_btn_23", "set_home_menu_08_pt"}})
        LayoutCache::GetIconItem(picture, corner.GetRawImageEx3("layer", "res_item_icon", group, button));
}

void HomeLayoutRootForm::SetTextLimitTime(TimeSpan limitTime) {
    Layout& corner = Corner(Root::MENU);
    const auto hours = static_cast<int32_t>(limitTime.TotalHours());
    corner.SetText(2, limitTime.ticks < 0 ? ""
                      : hours >= 1        ? ComMes(common_HoursMinutes, {hours, limitTime.Minutes()})
                                          : ComMes(common_MinutesSeconds, {limitTime.Minutes(), limitTime.Seconds()}));
    corner.SetLayerDisp("sw_btn_home_menu_05_sw_set_home_gacha_limit",
                        hours || limitTime.Minutes() || limitTime.Seconds());
}

// --- The buttons in the corners

void HomeLayoutRootForm::CallbackHomeBtnOnClick(int32_t type) {
    const auto blockIcons = [&] {
        SetHomeLayoutRaycast(false);
        for (auto& icon : m_HomeLayout->m_miniMapIcon) icon->SetButtonTouchEnableTempOff();
    };
    if (m_ChkBack_to_Title) return;
    switch (type) {
        case Type::Btn01:
            m_BarsOff.Set(true);
            m_MenuButton->SetTempEnableTouch(false);
            break;
        case Type::Btn04:
        case Type::Btn19:
        case Type::Btn20:
        case Type::Btn21:
            break;
        case Type::Btn05:
            m_OtherBackKey.Set(Late(this, [this] {
                if (m_OtherLayoutStep == eLayoutStep::NONE) CallbackOtherLayoutAnimEnd(Type::Scr);
            }));
            if (m_HomeLayout->m_OtherLayout) return m_HomeLayout->m_OtherLayout->SetInOutAnimInReq();
            m_MenuButton->SetTempEnableTouch(false);
            m_OtherLayoutStep = eLayoutStep::RES_CREATE;
            break;
        case Type::Btn09:
            if (auto* header = HomeResource::Instance()) header->SetButtonActive(false, Type::Btn00);
            blockIcons();
            break;
        case Type::Btn13:
            TapBanner();
            break;
        default:
            if (type > Type::Btn01 && type <= Type::Btn23) blockIcons();
    }
}

void HomeLayoutRootForm::CallbackHomeBtnAnimEnd(int32_t type) {
    using Quest = MenuQuest2Types;
    auto& tuto = *GameTuto::Instance();
    if (m_ChkBack_to_Title) return;
    const auto open = [&](Tab tab, bool back, SceneHome::Argument argument = {}) {
        SceneHome::Transition(tab, std::move(argument), back);
        SetInOutHomeLayoutAnim(false, false);
    };
    static constexpr struct {
        Type button;
        Tab tab;
        bool back;
    } WAYS[] = {{Type::Btn02, Tab::SCENE_MISSION, false},      {Type::Btn03, Tab::SCENE_PRESENT, false},
                {Type::Btn06, Tab::SCENE_CHARACTER_TOP, true}, {Type::Btn07, Tab::SCENE_GUILD, false},
                {Type::Btn08, Tab::SCENE_GACHA, true},         {Type::Btn10, Tab::SCENE_QUEST, true},
                {Type::Btn11, Tab::SCENE_GVG_TOP, true},       {Type::Btn14, Tab::SCENE_GVG_TOP, true},
                {Type::Btn17, Tab::SCENE_GVG_TOP, true},       {Type::Btn18, Tab::SCENE_GVG_TOP, true}};
    if (auto* way = std::ranges::find(WAYS, type, [](auto& one) { return int32_t(one.button); });
        way != std::end(WAYS)) {
        open(way->tab, way->back);
        m_miniMapInOut = eMapInOut::OUT;
        return;
    }
    switch (type) {
        case Type::Btn00:
            return OpenQuestDetailLayout();
        case Type::Btn01:
            return MenuMan::MenuStackPush(New<MenuInfoStack>());
        case Type::Btn09:
            ChangeTownMode(true, false);
            if (!tuto.m_TutoPlayFg) return;
            tuto.SetStepScriptNext();
            if (tuto.ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG010))
                m_HomeLayout->m_MapIcon[Icon::SALON]->SetInOutAnimReq("s_00", "e_00");
            return;
        case Type::Btn12:
            return OpenBannerWindow();
        case Type::Btn15:
            if (!m_DispBeginnerIconFlag || Corner(Root::BANNER).GetLayerDisp("root_home_tl_set_home_banner_s_02"))
                return open(Tab::SCENE_QUEST, false,
                            New<Quest::QuestArgumentInfo>(Quest::eTabKind::SUB, "", -1, 27, false));
            [[fallthrough]];
        case Type::Btn16:
            return open(Tab::SCENE_LEGION_TASK, false);
        case Type::Btn22:
        case Type::Btn23:
            return open(Tab::SCENE_LEGION_TOP, false);
        default:
            return;
    }
}

void HomeLayoutRootForm::CallbackHomeTRLayoutAnimEnd(int32_t type) {
    if (m_ChkBack_to_Title) return;
    switch (type) {
        case Type::Btn17:
            return GameUiDialogMain::Instance()->SetDispDialogTouchScr(
                eDialogSize::SIZE_S, ComMes(common_HomeBeginerEffectMes), {}, ComMes(common_CWinCommonHdText43));
        case Type::Btn20:
            return m_Pass->AskForNewPass();
        case Type::Btn21:
            return m_Pass->AskForPass();
        case Type::Btn31:
            return MenuMan::MenuStackPush(New<MenuVipStack>(Late(this, &HomeLayoutRootForm::UpdateVip)));
        case Type::Btn32:
            if (!m_DispInitBannerList.empty()) MenuMan::MenuStackPush(New<MenuTutoPictureStack>(m_DispInitBannerList));
            return;
        default:
            return;
    }
}

void HomeLayoutRootForm::CallbackOtherLayoutAnimEnd(int32_t type) {
    switch (type) {
        case Type::Close:
        case Type::Scr:
            if (m_HomeLayout->m_OtherLayout) m_HomeLayout->m_OtherLayout->SetInOutAnimOutReq();
            SetHomeLayoutRaycast(true);
            return m_OtherBackKey.Clear();
        case Type::Btn00:
            return SceneHome::Transition(Tab::SCENE_ALL_LIST);
        case Type::Btn01:
            return SceneHome::Transition(Tab::SCENE_FRIEND);
        case Type::Btn02:
            return SceneHome::Transition(Tab::SCENE_NOTE);
        case Type::Btn03:
            return SceneHome::Transition(Tab::SCENE_CONFIG);
        case Type::Btn04:
            return MenuMan::MenuStackPush(
                New<WebViewLayoutStack>(ComMes(common_HowToPlay), UrlDefine::eUrlType::HELP_TOP, true));
        default:
            return;
    }
}
