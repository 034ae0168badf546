#include "features/status/MenuUiStatusUnitForm.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "features/cards/MenuListStack.h"
#include "features/skills/learn/SkillInheritance.h"
#include "features/status/MenuCardViewerStack.h"
#include "features/status/MenuUiStatusUnit.h"
#include "features/status/UnitProfileCell.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardLLayout.h"
#include "scenes/SceneHome.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Root = MenuUiStatusUnitRes::eRootLayout;
using Btn = eUiBtnType;
constexpr const char* CARD_PLACE = "sw_temp_res_card_l_res_card_l";

// What a page is as large as.
Vec2 ColumnSize(GameUiObject& layout, const std::string& group) {
    auto* column = layout.GetRawImageEx("col", group);
    if (!column) return {};
    const Vec3 scale = column->Owner()->LocalScale();
    return column->Owner()->GetRect()->Size() * Vec2{scale.x, scale.y};
}
void PlayOnce(GameUiObject* layout, const char* from, const char* to) {
    if (layout) layout->SetInOutAnimReq(from, to);
}
}  // namespace

MenuUiStatusUnitForm::~MenuUiStatusUnitForm() = default;
void MenuUiStatusUnitForm::SetRootLayout(ResBase* res) { m_StatusUnitRes = As<Res>(res); }

// --- Setting up

void MenuUiStatusUnitForm::ContInitStart() {
    SetButtons();
    SetPages();
    m_EndInitFlag = true;
    m_StatusUnitRes->m_CardL->SetBtnCallback([self = Ref<MenuUiStatusUnitForm>(this)] {
        if (self && self->m_EnablePreview && self->m_UnitParam && !MenuMan::FindStackType<MenuCardViewerStack>())
            MenuMan::MenuStackPush(New<MenuCardViewerStack>(self->m_UnitParam->GetParam(ParamChara::DATA_ID)));
    });
    HomeFormBase::ContInitStart();
}

void MenuUiStatusUnitForm::SetButtons() {
    using Sound = UiButtonAnimeBase::SoundCategory;
    static constexpr const char* SIDES[] = {"tc", "bc", "fr", "tr", "br", "bl", "cl", "tl"};
    for (int32_t root = 0; root < Root::NUM; ++root) {
        const std::string side = SIDES[root];
        Main(root)->SetInOutLayer("root_mw_status_unit_" + side + "_set_mw_status_unit_" + side);
        Main(root)->SetButtonCallbackAll(
            {}, [this](UiButtonAnimeBase*, Args args) { CallBackBtnDecideLayout(args); },
            [this](UiButtonAnimeBase*, Args args) { SetStep(static_cast<eStep>(args.BtnType())); });
    }
    m_StatusUnitRes->BgLayout()->SetInOutLayer("root_res_bg_0000000_set_res_bg_0000000");
    const auto sound = [](GameUiObject* layout, Btn type, eSeSys se) {
        if (auto* button = layout->GetButton(type)) button->SetOnClickSeReq(se, Sound::SYSTEM);
    };
    sound(Main(Root::ROCK), Btn::Btn03, eSeSys::CHECKBOX_CHECK);
    for (Btn tab : {Btn::Btn04, Btn::Btn05, Btn::Btn06, Btn::Btn09, Btn::Btn10})
        sound(Main(Root::STATUS), tab, eSeSys::TAB_SELECT);

    static constexpr struct {
        int32_t root;
        Btn button;
        int32_t label;
    } LABELS[] = {{Root::BUTTON, Btn::Btn00, 146}, {Root::BUTTON, Btn::Btn01, 145}, {Root::BUTTON, Btn::Btn07, 147},
                  {Root::BUTTON, Btn::Btn08, 148}, {Root::STATUS, Btn::Btn04, 141}, {Root::STATUS, Btn::Btn05, 144},
                  {Root::STATUS, Btn::Btn06, 143}, {Root::STATUS, Btn::Btn09, 142}, {Root::STATUS, Btn::Btn10, 523}};
    for (auto& [root, button, label] : LABELS) Main(root)->SetBtnText(button, GameMessage::GetUiMes(label));

    auto& sell = *m_StatusUnitRes->SellRewardLayout();
    sell.SetInOutLayer("root_c_win_s_set_c_win_s");
    sell.SetCanvasType(GameUiObject::eCanvasType::OVER);
    for (auto& button : sell.ButtonList())
        if (button && button->UiBtnType() != Btn::Close && button->UiBtnType() != Btn::Yes &&
            button->UiBtnType() != Btn::No)
            button->SetVisible(false);
    sell.SetLayerDisp("panel_rewards", true);
    sell.SetLayerDisp("sw_set_c_win_s_anim_c_win_close", false);
    sell.OnClick([this](UiButtonAnimeBase*, Args args) { CallbackSellListLayoutClick(args); });
    sell.SetText(0, GameMessage::GetComMes(common_ItemSellText001));
    sell.SetText(1, "");
    sell.SetText(2, GameMessage::GetComMes(common_CWinCommonHdText01));
    sell.SetBtnText(Btn::Yes, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_YES));
    sell.SetBtnText(Btn::No, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_NO));
    sell.SetInOutAnimReq("st_out", "st_out");
    sell.SetRaycastTargetTempOff();

    auto& frame = *m_StatusUnitRes->SubOugiFrameLayout();
    frame.SetBtnText(Btn::Btn00, GameMessage::GetComMes(common_ChangeSecretSkill01));
    frame.OnClick([this](UiButtonAnimeBase*, Args args) { CallbackOugi2LayoutOnClick(args); });

    auto& intro = *m_StatusUnitRes->IntroLayout();
    intro.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(ui_UnitStatusNew));
    intro.OnClick([this](UiButtonAnimeBase*, Args args) { CallbackSubLayoutOnClick(args); });
    m_StatusUnitRes->EquipLayout()->AfterClick([this](UiButtonAnimeBase*, Args args) { CallBackBtnEquipLayout(args); });
}

// All pages lie at the top of the scroll area, one above the other; the tabs show one of them.
void MenuUiStatusUnitForm::SetPages() {
    auto& res = *m_StatusUnitRes;
    GameUiObject* categories[] = {res.m_VoiceCategory[0], res.m_VoiceCategory[1]};
    struct Page {
        GameUiObject* layout;
        const char *number, *group;
        Vec2* size;
    };
    Vec2 profile;
    const Page pages[] = {{res.StatusLayout(), "00", "00", &m_StatusContentSize},
                          {res.EquipLayout(), "02", "02", &m_EquipContentSize},
                          {res.SkillLayout(), "03", "03", &m_SkillContentSize},
                          {res.ProfileLayout(), "01", "01", &profile},
                          {res.IntroLayout(), "04", "04", nullptr},
                          {res.VoiceTitleLayout(), "05", "05", nullptr},
                          {res.SupportLayout(), "09", "03", &m_SupportContentSize},
                          {categories[0], "06", "06", nullptr},
                          {categories[1], "06", "06", nullptr}};
    auto* scroll = Main(Root::SCROLL)->UiBase()->ScrollSp();
    for (auto& page : pages) {
        const std::string group = std::string("sw_set_mw_status_unit_") + page.group;
        if (page.size) *page.size = ColumnSize(*page.layout, group);
        page.layout->SetInOutLayer(std::string("sub_mw_status_unit_") + page.number + "_" + group);
        if (scroll) scroll->AddView(page.layout->Root(), 0, 0);
        if (page.layout != res.StatusLayout()) PlayOnce(page.layout, "e_01", "e_01");
    }
    float below = profile.y;
    for (auto* part : {res.IntroLayout(), res.VoiceTitleLayout()}) {
        part->Root()->GetRect()->SetAnchoredPosition({0, -below});
        below += ColumnSize(*part, {}).y;
    }
    if (scroll) {
        res.ProfileScrollList =
            UiScrollList::Create(Main(Root::SCROLL)->UguiRuntime(), scroll, UiScrollList::eDirection::V);
        res.ProfileScrollList->Initialize<UnitProfileCell>(
            10, 1, 0, below, 0, UnitProfileCell::CATEGORY_HEIGHT * Res::VOICE_CATEGORY_NUM, this);
    }

    auto& equip = *res.EquipLayout();
    for (size_t i = 0; i < res.m_EquipIcon.size(); ++i)
        equip.SetAddLayout("res_card_item_0" + std::to_string(i + 1), res.m_EquipIcon[i]->RootLayout());
    auto& skill = *res.SkillLayout();
    skill.SetTextureSlice("img_mw_status_dtl_09", "img_mw_status_dtl_04");
    skill.ResetButtonCallback();
    skill.SetBtnText(Btn::Btn05, GameMessage::GetUiMes(ui_SkillInheritance));
    skill.SetBtnText(Btn::Btn06, GameMessage::GetUiMes(ui_SwitchUseSkill));
    auto& learned = *res.SubLernSkillLayout();
    learned.SetText(28, GameMessage::GetComMes(common_SoulBoardMessage018));
    learned.SetText(29, "");
    learned.SetText(30, "");
    learned.SetText(31, GameMessage::GetUiMes(ui_NotReleaseeSkillInheritance));
    learned.SetTextBestFit(31, true, 20, 19);
    res.m_CardLayout->NoSetUnit(false);
    learned.SetAddLayout("res_card_i", res.m_CardLayout->RootLayout());
    for (size_t i = 0; i < res.m_SupportCardLayouts.size(); ++i) {
        res.m_SubUnitSupportLayouts[i]->SetTextureSlice("img_mw_status_dtl_04",
                                                        "img_mw_status_dtl_" + std::to_string(25 + i));
        res.m_SubUnitSupportLayouts[i]->SetAddLayout("res_card_i", res.m_SupportCardLayouts[i]->RootLayout(),
                                                     "temp_res_card_i");
        res.m_SupportCardLayouts[i]->RootLayout()->SetLayerDisp("img_res_card_icon_ougichange", false, false);
    }
    res.m_CardLayout->RootLayout()->SetLayerDisp("img_res_card_icon_ougichange", false, false);
    Main(Root::STATUS)->SetText(3, "");
    ChangeTabImage(eStep::CHANGE_STATUS);
}

// --- Opening and closing

void MenuUiStatusUnitForm::Initialize() {
    m_OpenFlag = eOpenStep::READY;
    m_BarsOff.Set(true);
    AllButtonTouchSet(true);
}

void MenuUiStatusUnitForm::ContOpen() {
    auto& res = *m_StatusUnitRes;
    if (m_OpenFlag == eOpenStep::READY) {
        if (!res.m_CardL->IsReady()) return;
        if (m_InitFlag) res.BgLayout()->SetCanvasType(GameUiObject::eCanvasType::TOP);
        Main(Root::CARD)->SetAddView(res.m_CardL->RootLayout(), CARD_PLACE);
        Main(Root::STATUS)->SetButtonEnableTouchAndGray(Btn::Btn06, m_EnableEquipFlg);
        Main(Root::STATUS)->SetButtonEnableTouchAndGray(Btn::Btn10, m_EnableSupportFlg);
        m_BarsOff.Set(false);
        RootInOutAnim(true, true);
        GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
        m_OpenFlag = eOpenStep::WAIT;
        if (!std::exchange(m_InitFlag, false)) {
            m_ChkLoadFlg = false;
            if (m_NowDispType == eStep::CHANGE_PROFILE) {
                ChangeTabImage(eStep::CHANGE_STATUS);
                ChangeTabImage(eStep::CHANGE_PROFILE);
            } else {
                ResetScroll();
            }
        }
    } else if (m_OpenFlag == eOpenStep::WAIT && !res.BgLayout()->ChkInOutAnimPlayingAll()) {
        ForMainLayouts([](GameUiObject& layout) { layout.SetCanvasType(GameUiObject::eCanvasType::TOP); });
        for (auto* box : {res.SubLeaderSkillLayout(), res.SubBossSkillLayout()}) box->SetTextBestFit(13, true, 20, 18);
        m_OpenFlag = eOpenStep::END;
        m_IsOpen = true;
    }
}

void MenuUiStatusUnitForm::ContWaitMain() {
    auto& res = *m_StatusUnitRes;
    if (m_SellListStep == eListStep::READY) {
        const bool sell = !res.m_SellRewardScrollList || res.m_SellRewardScrollList->ContLoadMain();
        if ((!res.ProfileScrollList || res.ProfileScrollList->ContLoadMain()) && sell) m_SellListStep = eListStep::END;
    }
    ContOpen();
    if (m_IsOpen) PlayChkAndShowVoiceButton();
    if (m_IsSellWait && m_IsSellComplete) {
        Close();
        m_IsSellWait = m_IsSellComplete = false;
    }
    HomeFormBase::ContWaitMain();
}

void MenuUiStatusUnitForm::Close() {
    m_IsOpen = false;
    SetStep(eStep::NONE);
    RootInOutAnim(false, true);
    auto* window = MenuUiStatusUnit::Instance();
    if (GiveHeaderBack) GiveHeaderBack();
    if (window) window->SetDispEventIconFlg(true);
    Main(Root::CARD)->SetRemoveView(m_StatusUnitRes->m_CardL->RootLayout(), CARD_PLACE);
    m_IsVoicePlay = false;
    HideSpeaker();
    StopVoice();
    SetActive(false);
    if (!window || !window->IsMenuListStackDoubled()) return;
    // A list over a screen that may hold what is not saved yet stays.
    if (auto list = MenuMan::FindStackType<MenuListStack>(); list && !list->IsOver())
        return SceneHome::Transition(SceneHome::GetNowScene(), SceneHome::NowSceneArgment(), true);
    window->SetIsMenuListStackDoubled(false);
}

void MenuUiStatusUnitForm::ContRelease() {
    m_BarsOff.Set(false);
    m_SaleBackKey.Clear();
    if (m_StatusUnitRes) {
        SetActive(false);
        if (auto* sound = GameSound::Instance()) StopVoice(), sound->UnloadVoiceFile(PROFILE_VOICE);
        m_StatusUnitRes = nullptr;
    }
    HomeFormBase::ContRelease();
}

// --- Shown and touched

void MenuUiStatusUnitForm::ForMainLayouts(const std::function<void(GameUiObject&)>& act) const {
    if (!m_StatusUnitRes) return;
    for (auto& layout : m_StatusUnitRes->m_UiMainObject)
        if (layout) act(*layout);
}

void MenuUiStatusUnitForm::SetActive(bool active) {
    const auto set = [active](GameUiObject* layout) {
        if (layout) layout->SetRaycastTargetTemp(active);
    };
    ForMainLayouts([&](GameUiObject& layout) { set(&layout); });
    if (!m_StatusUnitRes) return;
    auto& res = *m_StatusUnitRes;
    for (auto* layout : {res.m_CardL ? res.m_CardL->RootLayout() : nullptr, res.StatusLayout(), res.ProfileLayout(),
                         res.EquipLayout(), res.IntroLayout()})
        set(layout);
}
void MenuUiStatusUnitForm::SetVisible(bool visible) {
    ForMainLayouts([=](GameUiObject& layout) { layout.SetActive(visible); });
    if (m_StatusUnitRes) m_StatusUnitRes->BgLayout()->SetActive(visible);
}
void MenuUiStatusUnitForm::AllButtonTouchSet(bool enable) {
    ForMainLayouts([=](GameUiObject& layout) {
        enable ? layout.SetButtonTouchEnableTempRecover() : layout.SetButtonTouchEnableTempOff();
    });
}

void MenuUiStatusUnitForm::RootInOutAnim(bool isIn, bool withBackground) {
    auto& res = *m_StatusUnitRes;
    if (!isIn) GameSound::Instance()->UnloadVoiceFile(PROFILE_VOICE);
    ForMainLayouts([=](GameUiObject& layout) { isIn ? layout.SetInOutAnimInReq() : layout.SetInOutAnimOutReq(); });
    if (withBackground) isIn ? PlayOnce(res.BgLayout(), "s_00", "e_00") : PlayOnce(res.BgLayout(), "s_02", "e_02");
    if (isIn) ConfKizuna();
    GameUiObject* page = nullptr;
    switch (m_NowDispType) {
        case eStep::CHANGE_STATUS:
            page = res.StatusLayout();
            break;
        case eStep::CHANGE_PROFILE:
            page = res.ProfileLayout();
            break;
        case eStep::EQUIP:
            page = res.EquipLayout();
            break;
        case eStep::SKILL:
            page = res.SkillLayout();
            break;
        case eStep::SUPPORT:
            page = res.SupportLayout();
            break;
    }
    isIn ? PlayOnce(page, "s_00", "e_00") : PlayOnce(page, "s_01", "e_01");
}
