#include "ui/home/HdRootLayout.h"

#include "assets/SoundTypes.h"
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/SceneObject.h"
#include "features/cards/MenuListStack.h"
#include "features/dispatch/DispatchStack.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/shop/MenuShop2Types.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/TexUVList.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/Stamina.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"

// --- The layouts

void HdRootLayoutRes::ContLoad() {
    const auto create = [&](const char* path, AnchorPosition anchor) {
        return CreateUI(path, eCanvasType::NONE, true, anchor);
    };
    m_UiObject[eRootLayout::MAIN] = create("Layout/hd/root_hd_tc_layout_root", AnchorPosition::CENTER_TOP);
    m_UiObject[eRootLayout::LEFT] = create("Layout/hd/root_hd_tl_layout_root", AnchorPosition::LEFT_TOP);
    m_UiObject[eRootLayout::RIGHT] = create("Layout/hd/root_hd_tr_layout_root", AnchorPosition::RIGHT_TOP);
    for (auto& item : m_ItemLayout) item = New<CardItemLayout>(), item->SetLayout();
}

bool HdRootLayoutRes::IsResReady() {
    for (auto& layout : m_UiObject)
        if (!layout || !layout->ChkInitLayout()) return false;
    for (auto& item : m_ItemLayout)
        if (!item || !item->GetIsReadyLayout() || !item->RootLayout()) return false;
    return HomeResBase::IsResReady();
}

void HdRootLayoutRes::Destroy() {
    HomeResBase::Destroy();
    m_UiObject = {};
    UtilGame::SafeReleaseArray(m_ItemLayout);
}

// --- Setting up

namespace {
using eModeType = HomeResource::eModeType;
using Root = HdRootLayoutRes::eRootLayout;
using Item = HdRootLayoutRes::eItem;

// What the header calls each screen; the picture's name goes on behind "img_hd_cap_".
constexpr const char* CAPTIONS[] = {nullptr,
                                    "enh",
                                    "equ",
                                    "evo",
                                    "enh_sel",
                                    "unit_sel",
                                    "town",
                                    "gacha",
                                    "mission",
                                    "org",
                                    "store",
                                    "present",
                                    "quest",
                                    "quest",
                                    "arena",
                                    "guild",
                                    "club",
                                    "all_list",
                                    "helper",
                                    "option",
                                    "fri",
                                    "gvg_sel",
                                    "gvg",
                                    "gene",
                                    "org_sel",
                                    "enh_mtrl_sel",
                                    "equ_sel",
                                    "event",
                                    "pop",
                                    "note",
                                    "chara",
                                    "enh_mtrl_sel",
                                    "sell_sel",
                                    "org_travel",
                                    "panel",
                                    "ch_dtl",
                                    "user_pl_dtl",
                                    "user_fr_dtl",
                                    "event",
                                    "assault",
                                    "map",
                                    "org_raid",
                                    "equ_enh",
                                    "boss",
                                    "scratch",
                                    "bat",
                                    "m_legion_leader_select",
                                    "m_legion_leader_profile",
                                    "m_legion_leader_top",
                                    "m_legion_rank",
                                    "m_legion_pt_pay",
                                    "m_legion_collection",
                                    "m_legion_leader_task",
                                    "togi",
                                    "org_clear",
                                    "m_pvp_main",
                                    "m_pvp_rank",
                                    "skill_sel",
                                    "shrine",
                                    "sugoroku",
                                    "kyoukaouen",
                                    "support_sel",
                                    "tower",
                                    "tower_sel",
                                    "cropro",
                                    "event",
                                    "favorite"};
static_assert(std::size(CAPTIONS) == eModeType::EDIT_FAVORITE + 1);

constexpr const char* IN_OUT_LAYERS[] = {"root_hd_tc_ef", "root_hd_tl_set_hd_tl", "root_hd_tr_set_hd_tr"};
constexpr const char *NUM = "img_txt_c_parts_num_b_{0:00}", *NUM_OVER = "img_txt_c_parts_num_b_{0:00}_y",
                     *NUM_LEVEL = "img_txt_c_parts_num_a_{0:00}", *GAUGE = "sw_anim_hd_stm_gauge_cover",
                     *GAUGE_OVER = "sw_anim_hd_stm_over_ef_gauge_cover_ef";

TexUVListManager* Pictures(GameUiObject* layout) {
    return layout->UguiRuntime() ? layout->UguiRuntime()->m_uvMan : nullptr;
}
void Show(RawImageEx* image, bool shown) {
    if (image) image->SetEnabled(shown);
}
}  // namespace

HomeUtil::Digits HdRootLayoutForm::FindDigits(const char* name, const char* group,
                                              std::initializer_list<int32_t> numbers) {
    HomeUtil::Digits digits;
    for (int32_t number : numbers) digits.push_back(Main()->GetRawImageEx(name + ToTextPadded(number, 2), group));
    return digits;
}

void HdRootLayoutForm::ContInitStart() {
    auto* header = HomeResource::Instance();
    if (!m_HdLayout || !header) return;
    m_SubHdCap = Left()->GetRawImageEx("img_hd_cap");
    if (HomeBottomButton::IsExist())
        HomeBottomButton::Instance()->ChangeSetCanvas(GameUpdateTypes::eCanvasType::OVER);
    else
        header->SetCanvas(GameUpdateTypes::eCanvasType::OVER);

    for (int32_t i = 0; i < Root::NUM; ++i) {
        GameUiObject* layout = m_HdLayout->m_UiObject[i];
        m_MenuButton->AddButton(
            layout, {}, [this](UiButtonAnimeBase* button, auto&) { CallbackHdLayoutBtnAnimEnd(button->UiBtnType()); },
            [this](UiButtonAnimeBase* button, auto&) { CallbackHdLayoutBtnOnClick(button->UiBtnType()); });
        layout->SetInOutLayer(IN_OUT_LAYERS[i]);
    }
    if (auto* back = Left()->GetButton(eUiBtnType::Btn01)) back->SetOnClickSeReq(eSeSys::CANCEL);
    for (auto arrow : {eUiBtnType::Btn02, eUiBtnType::Btn03})
        if (auto* button = m_HdLayout->Layout(Root::RIGHT)->GetButton(arrow)) button->SetOnClickSeReq(eSeSys::NO_SOUND);
    Main()->SetRaycastTarget("img_hd_pl_info_b_ef", false);

    constexpr const char* DIGIT = "img_txt_c_parts_num_b_00_";
    m_MoneyNumImage = FindDigits(DIGIT, "set_hd_money", {15, 16, 17, 18, 19, 20, 21, 22, 23, 24});
    m_LevelNumImage = FindDigits("img_txt_c_parts_num_a_00_", "set_hd_level", {3, 2, 1});
    m_StoneNumImage = FindDigits(DIGIT, "set_hd_jewel", {1, 2, 3, 4, 5, 6});
    m_StaminaNumImage = FindDigits(DIGIT, "sw_set_hd_stm", {41, 42, 43, 44, 45, 46, 47});
    for (int32_t i = 1; i <= 3; ++i)
        m_MoneyDigitNumImage.push_back(
            Main()->GetRawImageEx("img_txt_c_parts_num_b_comma_" + ToText(i), "set_hd_money"));

    m_PrevMoney = m_DispMoney = std::min(GameUser::m_Money, GameDefine::MaxFunds());
    SetMoneyResource(m_DispMoney);
    header->SetDaimon(GameUser::m_GuildFlag ? GameUser::m_DaimonId : 0);

    if (m_ModeType != eModeType::NONE) {  // made anew inside a feature: out of sight until its mode is applied
        SetRootLayoutInOutAnim(false);
        for (auto& layout : m_HdLayout->m_UiObject) layout->SetInOutAnimReq("st_out", "st_out");
    } else {
        header->ChangeLayout(false);
    }
    for (int32_t i = 0; i < Item::ITEMS; ++i) {
        CardItemLayout& item = *m_HdLayout->m_ItemLayout[i];
        Main()->SetAddLayout("temp_res_card_item_" + ToTextPadded(i, 2), item.RootLayout());
        item.SetRewardItem(i == Item::STONE ? eRewardKind::MAG_STONE : eRewardKind::MONEY, 0);
        item.SetRenderFlgRare(false);
    }
}

void HdRootLayoutForm::SetActive(bool active) {
    if (!m_HdLayout) return;
    const bool touched = active && !(GameTuto::Instance() && GameTuto::Instance()->m_TutoPlayFg);
    for (auto& layout : m_HdLayout->m_UiObject)
        if (layout) layout->SetRaycastTargetTemp(touched);
}

// --- Which header is shown

void HdRootLayoutForm::ForceSetSubLayoutMode(eModeType type) {
    m_ModeType = type;
    ShowCaption();
}

void HdRootLayoutForm::ShowCaption() {
    if (!m_SubHdCap || m_ModeType <= eModeType::NONE || m_ModeType >= static_cast<int32_t>(std::size(CAPTIONS))) return;
    LayoutUGUIUtility::ShowSlice(m_SubHdCap, Pictures(Left()), std::string("img_hd_cap_") + CAPTIONS[m_ModeType]);
}

void HdRootLayoutForm::SetRootLayoutInOutAnim(bool is_in) {
    if (!m_HdLayout) return;
    for (auto& layout : m_HdLayout->m_UiObject) {
        if (!layout || !layout->UiBase() || !layout->UiBase()->AnimInOutAbs()) continue;
        if (is_in) {
            m_ForceChangeFlg = true;
            layout->SetInOutAnimInReq();
        } else if (!layout->ChkInOutAnimOutComp()) {
            layout->SetInOutAnimOutReq();
        }
    }
}

void HdRootLayoutForm::SetRootLayoutInOutAnimReq(const std::string& label_start, const std::string& label_end,
                                                 bool loop) {
    if (!m_HdLayout) return;
    for (auto& layout : m_HdLayout->m_UiObject) {
        if (!layout || !layout->UiBase() || !layout->UiBase()->AnimInOutAbs()) continue;
        m_ForceChangeFlg = true;
        layout->SetInOutAnimReq(label_start, label_end, loop);
    }
}

void HdRootLayoutForm::ContMode() {
    if ((!Left()->ChkInOutAnimPlayingAll() || m_ForceChangeFlg) && m_ReqHdMode != eHdMode::NONE) {
        if (!m_ForceChangeFlg) SetRootLayoutInOutAnim(false);
        m_HdMode = std::exchange(m_ReqHdMode, eHdMode::NONE);
    }
    if (m_ModeType == eModeType::NONE) return;
    const bool out = Main()->ChkInOutAnimOutComp();
    if ((out || m_ForceChangeFlg) && m_HdMode != eHdMode::NONE) {
        if (!m_ForceChangeFlg) SetRootLayoutInOutAnim(true);
        m_ForceChangeFlg = false;
        ShowCaption();
        const bool sub = m_HdMode == eHdMode::SUB;
        Show(m_SubHdCap, sub);
        Show(Left()->GetRawImageEx("img_hd_pl_info_line_a"), sub);
        Left()->SetButtonVisible(eUiBtnType::Btn01, sub);
        m_HdLayout->Layout(Root::RIGHT)->SetButtonVisible(eUiBtnType::Btn06, true);
        Left()->SetLayerDisp("sw_set_hd_tl_set_hd_pl", !sub);
        m_HdLayout->Layout(Root::RIGHT)->SetButtonVisible(eUiBtnType::Btn04, false);
        if (!sub) m_ModeType = eModeType::MAP;
        m_HdMode = eHdMode::NONE;
    } else if (!out && !Main()->ChkInOutAnimPlayingAll()) {
        Main()->SetInOutAnimReq("logo_act_01", "loen_act_01", true);
    }
}

// --- The player's figures

void HdRootLayoutForm::ContWaitMain() {
    if (!m_HdLayout || !m_HdLayout->m_UiObject[Root::MAIN]) return;
    m_ClickWait = false;
    ContMode();
    if (GameUser::m_UserLevel < 0) return;
    ContStaminaTime();
    ContNumbers();
}

void HdRootLayoutForm::ContStaminaTime() {
    const DateTime& recovery = GameUser::m_StaminaRecoverTime;
    const auto show = [&](const std::string& text) {
        Main()->SetText(1, text);
        Main()->SetLayerDisp("hd_stm_time", !text.empty());
    };
    if (DateTimeExtension::isDefaultValue(recovery)) return show("");
    const DateTime now = GameClock::ServerNow();
    if (now == m_PrevTime) return;  // earlier: the clock was set
    m_PrevTime = now;
    const DateTime base = now - TimeSpan::FromSeconds(HD_UPDATE_TIME_MARGINE);
    const TimeSpan left = recovery < base ? TimeSpan() : recovery - base;
    const auto seconds = static_cast<int64_t>(left.TotalSeconds());
    const std::string time = ToText(seconds / 60) + ":" + ToTextPadded(seconds % 60, 2);
    show(GameUser::m_Stamina < GameUser::m_MaxStamina ? ComMes(common_HdStaminaTime, {time}) : "");
    if (seconds < 1) RecoverStamina();
}

void HdRootLayoutForm::ContNumbers() {
    auto* pictures = Pictures(Main());
    if (std::exchange(m_PrevLevel, GameUser::m_UserLevel) != GameUser::m_UserLevel)
        HomeUtil::SetNumberImage(m_LevelNumImage, m_PrevLevel, NUM_LEVEL, pictures, true);
    const int32_t stones = std::min<int32_t>(GameUser::AllStone(), GameDefine::STONE_HAVE_MAX);
    if (std::exchange(m_PrevStone, stones) != stones) {
        HomeUtil::SetNumberImage(m_StoneNumImage, stones, NUM, pictures, false);
        Show(Main()->GetRawImageEx("img_txt_c_parts_num_b_comma_4"), stones > 999);
    }

    const int64_t money = std::min(GameUser::m_Money, GameDefine::MaxFunds());
    if (money != m_PrevMoney) {
        m_AnimMoneyNum = static_cast<float>(money - m_DispMoney) / MONEY_COUNT_ANIM_FRAME;
        m_PrevMoney = money;
        m_MoneyAnimCnt = MONEY_COUNT_ANIM_FRAME - 1;
        SetMoneyResource(m_DispMoney += static_cast<int64_t>(m_AnimMoneyNum));
    } else if (m_MoneyAnimCnt > 0) {
        --m_MoneyAnimCnt;
        SetMoneyResource(m_DispMoney += static_cast<int64_t>(m_AnimMoneyNum));
    } else if (m_MoneyAnimCnt == 0) {
        m_MoneyAnimCnt = -1;
        SetMoneyResource(m_DispMoney = money);
    }

    Left()->SetText(0, GameUser::m_UserName);

    const int32_t stamina = GameUser::m_Stamina, most = GameUser::m_MaxStamina;
    if ((stamina == m_PrevStamina && most == m_PrevMaxStamina) || !SetStaminaGauge(stamina, most)) return;
    m_PrevStamina = stamina, m_PrevMaxStamina = most;
    HomeUtil::SetNumberImage(m_StaminaNumImage, most, NUM, pictures, false);
    const size_t slash = ToText(most).size();
    if (slash >= m_StaminaNumImage.size()) return;
    LayoutUGUIUtility::ShowSlice(m_StaminaNumImage[slash], pictures, "img_txt_c_parts_num_b_slash");
    Show(m_StaminaNumImage[slash], true);
    const auto first = m_StaminaNumImage.begin() + static_cast<ptrdiff_t>(slash) + 1;
    const HomeUtil::Digits current(first, std::min(first + 3, m_StaminaNumImage.end()));
    HomeUtil::SetNumberImage(current, stamina, stamina > most ? NUM_OVER : NUM, pictures, false);
}

bool HdRootLayoutForm::SetStaminaGauge(int32_t now, int32_t max) {
    if (Main()->ChkLayerAnimePlaying(GAUGE)) return false;
    const float part = max > 0 ? std::clamp(static_cast<float>(now) / static_cast<float>(max), 0.0f, 1.0f) : 0;
    const float second = static_cast<float>(static_cast<int32_t>(part * 100)) / 30;
    Main()->SetLayerAnime(GAUGE, second, second, false);
    const bool over = now > max;
    Main()->SetLayerAnime(GAUGE_OVER, over ? "logo_act" : "st_wait", over ? "loen_act" : "st_wait", true);
    return true;
}

void HdRootLayoutForm::SetMoneyResource(int64_t money) {
    HomeUtil::GetRewardTexture(eRewardKind::MONEY, 0, Main()->GetRawImageEx("img_c_parts_ico_money"));
    HomeUtil::SetNumberImage(m_MoneyNumImage, money, NUM, Pictures(Main()), false);
    const size_t separators = money > 0 ? (ToText(money).size() - 1) / 3 : 0;
    for (size_t i = 0; i < m_MoneyDigitNumImage.size(); ++i) Show(m_MoneyDigitNumImage[i], i < separators);
}

// --- Buttons

void HdRootLayoutForm::LeaveScreen() {
    SceneHome::SetPushBackHomeEvent(HomeResource::Instance()->PushBackHomeEvent);
    SetRootLayoutInOutAnim(false);
}

void HdRootLayoutForm::GoBack() {
    auto& header = *HomeResource::Instance();
    IsMoveBackBtn = true;
    if (Left()->ChkInOutAnimPlayingAll() || m_ClickWait || m_IsTransition) return;
    if (auto* bar = HomeBottomButton::Instance(); bar && bar->IsOpen()) {
        bar->SetOpen(false, true);
        m_SkipBtn01AnimEndActFlg = true;
    } else if (!HeaderBack::Newest() && header.PushBackEvent) {
        IsMoveBackBtn = false;
        m_IsTransition = true;
        const auto event = header.PushBackEvent;
        event();
        LeaveScreen();
    }
}

void HdRootLayoutForm::GoHome() {
    SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME, {}, true);
    HomeBottomButton::ResetHomeState();
    LeaveScreen();
}

void HdRootLayoutForm::GoToShop() {
    auto* dialog = GameUiDialogMain::Instance();
    if (dialog && !dialog->GetDialogCloseComp()) return;
    if (SceneHome::GetNowScene() == SceneHome::SceneTab::SCENE_SHOP) {
        if (auto event = HomeResource::Instance()->PushShopPlusUniqueEvent) event();
        return;
    }
    SceneHome::Transition(SceneHome::SceneTab::SCENE_SHOP,
                          New<MenuShop2Types::sShopTransitionArgument>(ShopLayoutFormTypes::eShopKind::CHARGE_STONE));
    LeaveScreen();
}

void HdRootLayoutForm::CallbackHdLayoutBtnOnClick(int32_t type) {
    if (SceneHome::IsTransition()) return;
    auto* bar = HomeBottomButton::Instance();
    switch (type) {
        case eUiBtnType::Btn00:
            if (auto event = HomeResource::Instance()->OpenUnitStatusLayoutEvent) event();
            if (auto* profile = MenuUiStatusPlayerBase::Instance()) profile->Initialize();
            if (bar && bar->IsOpen()) bar->SetOpen(false, true);
            return;
        case eUiBtnType::Btn01:
            return GoBack();
        case eUiBtnType::Btn02:
        case eUiBtnType::Btn03:
            if (bar) bar->SetOpen(type == eUiBtnType::Btn02, true);
            return HomeResource::Instance()->SetArrowLayout(type == eUiBtnType::Btn03);
        case eUiBtnType::Btn05:
            return GoToShop();
        case eUiBtnType::Btn06:
            return GoHome();
        case eUiBtnType::Btn07:
            MenuMan::MenuStackPush(New<MenuUseItemStack>(
                MenuUseItemStack::sArgument{.UseType = MenuUseItemStack::eUseType::STAMINA,
                                            .GetNowValue = [] { return GameUser::m_Stamina; },
                                            .GetMaxValue = [] { return GameUser::m_MaxStamina; },
                                            .CloseAction = HomeResource::Instance()->CloseMiniShopLayoutEvent}));
            return;
        default:
            return;
    }
}

void HdRootLayoutForm::CallbackHdLayoutBtnAnimEnd(int32_t type) {
    if (type != eUiBtnType::Btn01) return;
    IsMoveBackBtn = false;
    if (Left()->ChkInOutAnimPlayingAll() || m_IsTransition || SceneHome::IsTransition() ||
        std::exchange(m_SkipBtn01AnimEndActFlg, false))
        return;
    if (auto event = HeaderBack::Newest()) {
        m_ClickWait = true;
        event();
    }
}

void HdRootLayoutForm::ActPrevButton() {
    auto* back = m_HdLayout && m_HdLayout->m_UiObject[Root::LEFT] ? Left()->GetButton(eUiBtnType::Btn01) : nullptr;
    if (!back || !back->Owner()->ActiveInHierarchy()) return;
    m_IsTransition = false;
    CallbackHdLayoutBtnOnClick(eUiBtnType::Btn01);
    CallbackHdLayoutBtnAnimEnd(eUiBtnType::Btn01);
}
