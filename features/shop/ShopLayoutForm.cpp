#include "features/shop/ShopLayoutForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/VipUtils.h"
#include "features/gacha/MenuNewCardGet.h"
#include "features/quest/CharaQuestUnlockDialog.h"
#include "features/shop/MenuShop2.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/Ask.h"
#include "ui/GameUiSpine.h"
#include "ui/InputManager.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/WebViewLayoutStack.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"
#include "ui/home/HomeUtil.h"

using Btn = eUiBtnType_;
using Root = ShopTopLayoutRes::eRootLayout;
using Back = ShopTopLayoutRes::eBGLayout;

namespace {
constexpr int64_t HAVE_MAX = 999999;
constexpr const char* HaveItemFrameName[] = {"img_m_store_res_fr_a", "img_m_store_res_fr_b", "img_m_store_res_fr_c"};

std::string Caption(ShopLayoutFormTypes::eShopKind kind) {
    using K = ShopLayoutFormTypes::eShopKind;
    static constexpr std::pair<int32_t, int32_t> CAPTIONS[] = {
        {K::SALE, 81},     {K::CHARGE_STONE, 82}, {K::ITEM, 83},     {K::GUILD, 84},         {K::EVENT_07, 91},
        {K::ULTIMATE, 92}, {K::ADVENT, 93},       {K::TESSARO, 520}, {K::TALOSK_EQUIP, 521}, {K::VIP, 522}};
    for (auto [of, caption] : CAPTIONS)
        if (of == kind) return UiMes(caption);
    if (kind >= K::SPARE_01 && kind <= K::SPARE_05) return UiMes(94 + kind - K::SPARE_01);
    return UiMes(85 + kind - K::EVENT_01);
}
eUiBtnType TabButton(int32_t slot) { return static_cast<eUiBtnType>(Btn::Btn00 + slot); }
std::string TabView(int32_t slot) { return "con_btn_0" + std::to_string(slot); }
void BlockTouches() {
    if (auto* update = GameUpdate::Instance()) update->SetCanvasRaycastOffReq();
}
}  // namespace

void ShopLayoutForm::Setup(Ptr<ShopTopLayoutRes> res) {
    m_Res = std::move(res);
    for (auto& card : m_ItemLayout) card = New<CardItemLayout>(), card->SetNeedFrame(false), card->SetLayout();
    GameSound::Instance()->UnloadVoiceFile(0);
    GameSound::Instance()->LoadVoice(CV_FILENAME, VOICE_ID);
}

void ShopLayoutForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
    UtilGame::SafeReleaseArray(m_ItemLayout);
    if (std::exchange(m_Res, nullptr)) GameSound::Instance()->UnloadVoiceFile(VOICE_ID);
}

void ShopLayoutForm::JobExec() {
    if (!m_Res || !m_Res->m_SpineChara) return;
    m_Res->m_SpineChara->ContMain();
    if (m_Place.HasTurned(MenuMan::FindStackType<MenuShopStack>()))
        m_Res->m_SpineChara->SetCameraEnabled(!m_Place.IsCovered());  // he would stand before what lies over the shop
    if (m_Mode == MODE::INIT) {
        ForLayouts([&](GameUiObject& part) {
            part.SetButtonCallbackAll({}, Late(this, &ShopLayoutForm::CallBackBtnDecideLayout),
                                      Late(this, &ShopLayoutForm::CallBackBtnOnClick));
        });
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT) {
        if (!std::ranges::all_of(m_ItemLayout, [](auto& card) { return card->RootLayout()->ChkInitLayout(); })) return;
        PanelInitLayout();
        m_Mode = MODE::IDLE;
    } else if (m_Mode == MODE::IDLE) {
        ClerkWait();
        const int32_t stones = GameUser::AllStone();
        if (m_HaveItemKind[0] == eRewardKind::MAG_STONE && std::exchange(m_PrevStoneNum, stones) != stones)
            UpdateHaveItemNum();
    }
}
void ShopLayoutForm::OpenQuestUnlock() {
    m_Mode = m_UnlockUnitList.empty() ? MODE::IDLE : MODE::NEW_QUEST;
    if (m_Mode == MODE::NEW_QUEST)
        MenuMan::MenuStackPush(New<MenuCharaQuestUnlockDialogStack>(std::exchange(m_UnlockUnitList, {}),
                                                                    Late(this, [this] { m_Mode = MODE::IDLE; })));
}

void ShopLayoutForm::PanelInitLayout() {
    using On = GameUiObject::eCanvasType;
    static constexpr std::pair<int32_t, const char*> IN_OUT[] = {{Root::OBI, "root_m_store_bc_img_mw_list_obi_2"},
                                                                 {Root::ITEM, "root_m_store_br_set_m_store_res"},
                                                                 {Root::TAB, "root_m_store_tr_anim_m_store_label_f_1"},
                                                                 {Root::BUTTON, "root_m_store_bl2_con_btn_10"}};
    auto& backgrounds = m_Res->m_BgObj;
    backgrounds[Back::BG]->SetCanvasType(On::BOTTOM);
    backgrounds[Back::OBI]->SetCanvasType(On::UI);
    backgrounds[Back::OBI]->SetInOutLayer("root_m_store_bg_tc_img_mw_list_obi_1");
    ForLayouts([](GameUiObject& part) { part.SetCanvasType(On::UI); });
    for (auto [part, layer] : IN_OUT) m_Res->m_UiObject[static_cast<size_t>(part)]->SetInOutLayer(layer);
    for (int32_t slot = 1; slot <= MAX_TAB_NUM; ++slot)
        Ui(Root::TAB).SetLayerAnime("root_m_store_tr_anim_m_store_label_f_" + std::to_string(slot), "s_00", "e_00",
                                    true);
    Ui(Root::REMAINING_DATE).SetActive(false);
    Ui(Root::BUTTON).SetBtnText(Btn::Btn10, UiMes(ui_ShopTokuSho));
    Ui(Root::BUTTON).SetBtnText(Btn::Btn11, UiMes(ui_ShopUtiwake));
    for (int32_t slot = 0; slot < HAVE_ITEM_DISP_NUM; ++slot)
        Ui(Root::ITEM)
            .SetAddLayout("res_card_item_0" + std::to_string(slot + 1),
                          m_ItemLayout[static_cast<size_t>(slot)]->RootLayout());
    Ui(Root::TAB).SetSibilingLayerAnime("sw_anim_m_store_arrow_con_btn_05", "logo_act", "loen_act", true);

    const auto* vip = GameUser::VipList();
    Ui(Root::BUTTON_BG).SetImageDisp("img_store_vip_cp", vip && VipUtils::HasCampaign(vip->campaign));

    if (auto* header = HomeResource::Instance()) {
        header->PushShopPlusUniqueEvent = Late(this, [this] {
            if (m_NowShopKind != eShopKind::CHARGE_STONE) ShopChangeKind(eShopKind::CHARGE_STONE);
        });
        header->CloseMiniShopLayoutEvent = Late(this, &ShopLayoutForm::UpdateHaveItemNum);
    }
    ClearHaveItem();
    GameSound::Instance()->PlayBgm(eBgm::SHOPPING);
}

// --- Tabs, five a page

void ShopLayoutForm::SetShopKind(eShopKind kind, eSaleType sale, int32_t status) {
    if (kind != eShopKind::SPARE_05) m_ShopKindList.push_back({kind, status, sale});
}
ShopLayoutForm::sTabState* ShopLayoutForm::TabAt(int32_t slot) {
    const auto index = static_cast<size_t>(m_TabIndex * MAX_TAB_NUM + slot);
    return slot < MAX_TAB_NUM && index < m_ShopKindList.size() ? &m_ShopKindList[index] : nullptr;
}
int32_t ShopLayoutForm::TabIndexOf(eShopKind kind) const {
    return static_cast<int32_t>(std::ranges::find(m_ShopKindList, kind, &sTabState::ShopKind) - m_ShopKindList.begin());
}

void ShopLayoutForm::InitLayout() {
    for (int32_t button = Btn::Btn00; button <= Btn::Btn06; ++button)
        if (auto* tab = Ui(Root::TAB).GetButton(static_cast<eUiBtnType>(button)))
            tab->SetOnClickSeReq(eSeSys::TAB_SELECT);
    const int32_t now = TabIndexOf(m_NowShopKind);
    m_TabIndex = now < static_cast<int32_t>(m_ShopKindList.size()) ? now / MAX_TAB_NUM : 0;
}

void ShopLayoutForm::InitTabLayout() {
    auto& bar = Ui(Root::TAB);
    for (int32_t slot = 0; slot < MAX_TAB_NUM; ++slot) {
        auto* tab = TabAt(slot);
        bar.SetButtonVisible(TabButton(slot), tab);
        SetSaleType(slot, tab ? tab->Sale : eSaleType::NONE);
        if (!tab) continue;
        bar.SetBtnText(TabButton(slot), Caption(tab->ShopKind));
        SetShopTab(slot, tab->Status);
        TabOnOff(tab->ShopKind, tab->ShopKind == m_NowShopKind);
    }
    const int32_t last = (static_cast<int32_t>(m_ShopKindList.size()) - 1) / MAX_TAB_NUM;
    bar.SetButtonVisible(Btn::Btn05, m_TabIndex < last);
    bar.SetButtonVisible(Btn::Btn06, m_TabIndex > 0);
}

void ShopLayoutForm::SetShopTab(int32_t slot, int32_t status) {
    auto* tab = TabAt(slot);
    auto* button = tab ? Ui(Root::TAB).GetButton(TabButton(slot)) : nullptr;
    if (!button) return;
    tab->Status = status;
    button->SetVisible(status != eTabStatus::HIDDEN);
    if (status == eTabStatus::NORMAL) button->ForceOffIdle();
    if (status == eTabStatus::DISABLED) button->ForceOffNoEnable(false);
}
void ShopLayoutForm::SetSaleType(int32_t slot, eSaleType sale) {
    const std::string view = "anim_m_store_label_f_" + std::to_string(slot + 1);
    for (const char* part : {"img_m_store_label_f", "img_m_store_label_f_ef"}) {
        Ui(Root::TAB).SetImageDisp("layer", sale != eSaleType::NONE, part, view);
        if (sale != eSaleType::NONE)
            Ui(Root::TAB).SetTextureSlice(
                "layer", sale == eSaleType::SALE ? "img_m_store_label_f_01" : "img_m_store_label_f_00", part, view);
    }
}
void ShopLayoutForm::TabOnOff(eShopKind kind, bool on) {
    for (int32_t slot = 0; auto* tab = TabAt(slot); ++slot) {
        if (tab->ShopKind != kind) continue;
        if (auto* button = Ui(Root::TAB).GetButton(TabButton(slot)))
            button->SetEnableTouch(!on && tab->Status == eTabStatus::NORMAL);
        return Ui(Root::TAB).SetTextureSlice("layer", on ? "btn_m_store_tab_on" : "btn_m_store_tab_off", "btn",
                                             TabView(slot));
    }
}

void ShopLayoutForm::TabChange(eUiBtnType button) {
    BlockTouches();
    for (int32_t slot = 0; auto* tab = TabAt(slot); ++slot) TabOnOff(tab->ShopKind, TabButton(slot) == button);
}
void ShopLayoutForm::TabChangeOnClick(eUiBtnType button) {
    BlockTouches();
    auto* tab = TabAt(button - Btn::Btn00);
    if (!tab) return;
    m_NowShopKind = tab->ShopKind;
    if (TabChangeReqFunc) TabChangeReqFunc(m_NowShopKind);
}
void ShopLayoutForm::TabSlide(bool forward) {
    m_TabIndex += forward ? 1 : -1;
    TabChangeOnClick(Btn::Btn00);
    InitTabLayout();
}
void ShopLayoutForm::ShopChangeKind(eShopKind kind) {
    m_NowShopKind = kind;
    const int32_t index = TabIndexOf(kind);
    if (index / MAX_TAB_NUM != m_TabIndex) {
        m_TabIndex = index / MAX_TAB_NUM;
        InitTabLayout();
    }
    TabChange(TabButton(index % MAX_TAB_NUM));
    if (TabChangeReqFunc) TabChangeReqFunc(kind);
}

// --- Buttons

void ShopLayoutForm::CallBackBtnOnClick(eUiBtnType type) {
    if (!m_TapEnable) return;
    if (type >= Btn::Btn00 && type <= Btn::Btn04) return TabChangeOnClick(type);
    if (type == Btn::Btn05 || type == Btn::Btn06) return TabSlide(type == Btn::Btn05);
    if (type == Btn::Btn10)
        MenuMan::MenuStackPush(
            New<WebViewLayoutStack>(ComMes(common_WebViewTitle002), UrlDefine::eUrlType::TOKU_SHOU, true));
    else if (type == Btn::Btn11 && StoneBreakdownWindowOpen)
        StoneBreakdownWindowOpen();
}
void ShopLayoutForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (!m_TapEnable) return;
    if (type >= Btn::Btn00 && type <= Btn::Btn04) TabChange(type);
}

void ShopLayoutForm::SetActive(bool active) {
    m_Active = active;
    ForLayouts([&](GameUiObject& part) { part.SetRaycastTargetTemp(active); });
}

// --- What the player has

void ShopLayoutForm::SetScrollText(const std::string& text) { Ui(Root::BG).SetText(0, text); }

void ShopLayoutForm::InitHaveItem(int32_t slot, int32_t kind, int32_t id) {
    const auto at = static_cast<size_t>(slot);
    m_HaveItemKind[at] = kind, m_HaveItemValue[at] = id;
    auto& header = Ui(Root::ITEM);
    header.SetImageDisp("img_m_store_res_hd", true);
    header.SetLayerDisp(HaveItemFrameName[at], id >= 0, false);
    m_ItemLayout[at]->RootLayout()->SetActive(id >= 0);
    if (id >= 0) m_ItemLayout[at]->SetRewardItem(kind, id);
    ShowHaveItemNum(slot);
}
void ShopLayoutForm::ClearHaveItem() {
    for (int32_t slot = 0; slot < HAVE_ITEM_DISP_NUM; ++slot) InitHaveItem(slot, eRewardKind::NONE, -1);
    Ui(Root::ITEM).SetImageDisp("img_m_store_res_hd", false);
}
void ShopLayoutForm::ShowHaveItemNum(int32_t slot) {
    const auto at = static_cast<size_t>(slot);
    const int32_t id = m_HaveItemValue[at];
    Ui(Root::ITEM)
        .SetText(slot + 1,
                 id < 0 ? ""
                        : UtilGame::GetNumberMsgCommaPlus(
                              HomeUtil::GetRewardNumNow(static_cast<eRewardKind>(m_HaveItemKind[at]), id), HAVE_MAX));
}
void ShopLayoutForm::UpdateHaveItemNum() {
    for (int32_t slot = 0; slot < HAVE_ITEM_DISP_NUM; ++slot)
        if (m_Res && m_HaveItemValue[static_cast<size_t>(slot)] >= 0) ShowHaveItemNum(slot);
}

// --- The clerk

void ShopLayoutForm::ClerkUpdate(int32_t behaviour) {
    static constexpr struct {
        const char *motion, *skin, *voice;
    } REACTIONS[] = {{"10_atk", "10_sml", "shop_st"},     {"10_atk", "10_sml", "shop_tlk"},
                     {"30_dmg", "20_ang", "shop_tlk"},    {"10_atk", "10_sml", "shop_buy"},
                     {"30_dmg", "10_sml", "shop_tlk"},    {"10_atk", "10_sml", "shop_ed"},
                     {"30_dmg", "10_sml", "shop_select"}, {"10_atk", "30_spr", "shop_no_money"}};
    m_SpineWaitSec = 0;
    if (!m_Res || !m_Res->m_SpineChara) return;
    auto& clerk = *m_Res->m_SpineChara;
    if (behaviour >= 0 && behaviour < eClerkBehavior::NUM) {
        auto& reaction = REACTIONS[behaviour];
        if (behaviour == eClerkBehavior::START_00) SetInOutAnim(true);
        clerk.SetAnimeName(reaction.motion, false, GameUiSpine::eSpineAnimType::MENU, reaction.skin);
        GameSound::Instance()->PlayVoice(reaction.voice, VOICE_ID);
    }
    clerk.SetNextAnimeName("00_wait", true, GameUiSpine::eSpineAnimType::MENU, "00_nml");
}

void ShopLayoutForm::ClerkWait() {
    m_SpineWaitSec += GameUpdate::GetFrameSec();
    auto* touch = m_TapEnable && m_Active && m_SpineWaitSec >= TOUCH_WAIT_SEC && InputManager::Instance()
                      ? InputManager::Instance()->GetTouchInfo(0)
                      : nullptr;
    if (touch && m_Res->m_SpineChara->CheckSpineCollider(touch->position))
        ClerkUpdate(eClerkBehavior::TOUTCH_00);
    else if (m_SpineWaitSec > CLERK_WAIT_SECOND)
        ClerkUpdate(eClerkBehavior::WAIT_00);
}

void ShopLayoutForm::SetInOutAnim(bool in) {
    if (!m_Res || !m_Res->m_SpineChara) return;
    if (auto* header = HomeResource::Instance(); header && in) header->SetInOutAnime(true);
    for (auto* part :
         {&Ui(Root::OBI), &Ui(Root::ITEM), &Ui(Root::TAB), &Ui(Root::BUTTON), m_Res->m_BgObj[Back::OBI].Get()})
        part->SetInOutAnimReq(in ? "s_00" : "s_02", in ? "e_00" : "e_02");
    const Vec3 aside{-8, 0, 0}, place;
    m_Res->m_SpineChara->MoveSpineAnim(in ? aside : place, in ? place : aside, 0.2f, in);
}

// A purchase or not: `onClose` gets the button once; the back key is the second one.
void ShopLayoutForm::DispDialog(const std::string& message, std::function<void(eUiBtnType)> onClose) {
    Ask(
        [&](GameUiDialogMain& dialog) {
            dialog.SetDispDialogButton2(eDialogSize::SIZE_S, message, UiMes(ui_ItemBuy), UiMes(ui_ItemBuyCancel), {},
                                        "img_c_win_hd_04");
            dialog.AndroidBackKeyBtn = eUiBtnType::Btn02;
        },
        this, std::move(onClose));
}

// --- What was bought

void ShopLayoutForm::DispRewardList(const RewardList& rewardList) {
    auto shown = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
    for (auto& reward : rewardList) shown->push_back({reward.rewardKind, reward.rewardValue, reward.rewardCount});
    Ask([&](auto& dialog) { dialog.SetDispDialogRewardList(std::move(shown), ComMes(common_ShopBuySetTitle)); }, this,
        &ShopLayoutForm::ShowNewCards);
    constexpr int32_t CHARA_QUEST = 2;
    m_NewList.clear(), m_UnlockUnitList.clear();
    for (auto& reward : rewardList) {
        if (reward.rewardKind == eRewardKind::CHARA && reward.rewardNewFlg == 1)
            m_NewList.push_back(reward.rewardValue);
        if (reward.rewardNewGroupFlg == 1 &&
            std::ranges::count(reward.questTypeUnlockList, CHARA_QUEST, &QuestTypeUnlockList::questType) > 0)
            m_UnlockUnitList.push_back(reward.rewardValue);
    }
    if (!m_NewList.empty()) m_Mode = MODE::NEW_CARD;
}
void ShopLayoutForm::ShowNewCards() {
    if (m_Mode == MODE::NEW_CARD)
        MenuMan::MenuStackPush(New<MenuGachaNewCardGetStack>(m_NewList, Late(this, &ShopLayoutForm::OpenQuestUnlock)));
}
