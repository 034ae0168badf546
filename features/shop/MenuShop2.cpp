#include "features/shop/MenuShop2.h"

#include <algorithm>
#include <span>

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/FrameRoom.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/shop/MenuShopChargedPurchase.h"
#include "features/shop/MenuShopPurchase.h"
#include "features/shop/ShopCashPanelForm.h"
#include "features/shop/ShopLayoutForm.h"
#include "features/shop/ShopLineupListAccess.h"
#include "features/shop/ShopStoneBreakdown.h"
#include "features/shop/WebPurchaseCare.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusItem.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/AllReady.h"
#include "game/GameUpdate.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/GameUiSpine.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Tab = SceneHome::SceneTab;
using Kind = MenuShop2Types::eShopKind;
using Clerk = ShopLayoutForm::eClerkBehavior;

void MenuShopStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<MenuShop2>();
    MenuCreate<MenuUiStatusItem>();
    MenuCreate<MenuUiStatusUnit>();
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
}

// --- Opening

void MenuShop2::ResInsert() {
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::SHOP);
    m_ShopLayoutRes = ResCreate<ShopTopLayoutRes>();
    MenuHomeBase::ResInsert();
}

void MenuShop2::FormInsert() {
    if (GameSceneBase::ChkErrorAccess()) return;
    m_ShopLayoutForm = FormCreate<ShopLayoutForm>();
    m_ShopLayoutForm->Setup(m_ShopLayoutRes);
    m_ShopLayoutForm->TabChangeReqFunc = Late(this, &MenuShop2::TabChangeReq);
    m_ShopLayoutForm->StoneBreakdownWindowOpen = Late(this, &MenuShop2::StoneBreakdownWindowOpen);

    auto argument = SceneHome::NowSceneArgment();
    if (auto* guild = As<Argument>(argument)) {
        m_NowShopKind = static_cast<Kind>(guild->m_Tab);
        m_GuildId = guild->m_GuildId;
    } else if (auto* opening = As<sShopTransitionArgument>(argument)) {
        m_NowShopKind = opening->shopKind;
    } else if (argument) {
        LogError("MenuShop2::FormInsert arg is null!");
    }
    if (m_NowShopKind < 0 || m_NowShopKind >= Kind::NUM) m_NowShopKind = Kind::CHARGE_STONE;
    SetNowKind(m_NowShopKind);

    auto& scroll = m_ShopLayoutForm->Ui(ShopTopLayoutRes::eRootLayout::SCROLL);
    m_UiScrollList = UiVariableSizeScrollList::Create(scroll.UguiRuntime(), scroll.UiBase()->ScrollSp(),
                                                      UiVariableSizeScrollList::eDirection::V);
    m_Purchase = New<StonePurchase>(StonePurchase::PENDING_IN_SHOP, WAIT_INIT_CNT);
    m_Purchase->Ended = Late(this, &MenuShop2::StonePurchaseEnded);
    if (auto* header = HomeResource::Instance())
        header->PushBackHomeEvent = Late(this, [this] {
            m_ShopLayoutForm->SetInOutAnim(false);
            SetActive(false);
        });
    m_JobMode = JOB_MODE::SHOP_LIST_COM;
}

// --- The first fetch

struct MenuShop2::Load {
    eComStep start;
    std::span<const Kind> kinds;
    enum { ALWAYS, FILLED, EVENT } tab;  // when it gets one; EVENT: all in the order of their ends
    eComStep next;
};

void MenuShop2::ContCom() {
    using S = eComStep;
    static constexpr Kind SALE[] = {Kind::SALE}, CHARGE[] = {Kind::CHARGE_STONE}, ADVENT[] = {Kind::ADVENT},
                          ULTIMATE[] = {Kind::ULTIMATE}, ITEM[] = {Kind::ITEM}, GUILD[] = {Kind::GUILD},
                          VIP[] = {Kind::VIP};
    static constexpr Kind EVENT_ACCESS_ORDER[] = {Kind::EVENT_01, Kind::EVENT_03, Kind::EVENT_04, Kind::EVENT_06,
                                                  Kind::EVENT_05, Kind::EVENT_02, Kind::EVENT_07},
                          SPARE_ACCESS_ORDER[] = {Kind::SPARE_01, Kind::TESSARO,  Kind::TALOSK_EQUIP, Kind::SPARE_02,
                                                  Kind::SPARE_03, Kind::SPARE_04, Kind::SPARE_05};
    static constexpr Load LOADS[] = {{S::SALE_LOAD_START, SALE, Load::ALWAYS, S::CHARGE_LOAD_START},
                                     {S::CHARGE_LOAD_START, CHARGE, Load::ALWAYS, S::ADVENT_LOAD_START},
                                     {S::ADVENT_LOAD_START, ADVENT, Load::EVENT, S::EVENT_LOAD_START},
                                     {S::EVENT_LOAD_START, EVENT_ACCESS_ORDER, Load::EVENT, S::SPARE_LOAD_START},
                                     {S::SPARE_LOAD_START, SPARE_ACCESS_ORDER, Load::EVENT, S::EVENT_LOAD_END},
                                     {S::ULTIMATE_LOAD_START, ULTIMATE, Load::FILLED, S::ITEM_LOAD_START},
                                     {S::ITEM_LOAD_START, ITEM, Load::FILLED, S::GUILD_LOAD_START},
                                     {S::GUILD_LOAD_START, GUILD, Load::ALWAYS, S::VIP_LOAD_START},
                                     {S::VIP_LOAD_START, VIP, Load::FILLED, S::LOAD_END}};
    if (m_ComStep == S::END) return;
    if (m_ComStep == S::LOAD_END) return LoadEnd();
    if (m_ComStep == S::EVENT_LOAD_END) {
        ShopLineups::OrderByEnd(m_EventShopKindList, [this](Kind kind) -> const ShopList& { return List(kind); });
        for (Kind kind : m_EventShopKindList) AddTab(kind);
        m_ComStep = S::ULTIMATE_LOAD_START;
        return;
    }
    const auto& load = *std::ranges::find_if(
        LOADS, [this](auto& one) { return one.start == m_ComStep || one.start + 1 == m_ComStep; });
    const Kind kind = load.kinds[m_ChkIndex];
    const bool skip = kind == Kind::GUILD && !GameUser::m_GuildFlag;
    if (m_ComStep == load.start && !skip) {
        if (!IsComReady()) return;
        if (!m_ShopDataList[kind]) Request(kind, &MenuShop2::ShopDataSet);
        m_ComStep = static_cast<eComStep>(load.start + 1);
    }
    if (!skip && !m_ShopDataList[kind]) return;
    if (!skip) Loaded(load, kind);
    const bool last = ++m_ChkIndex == load.kinds.size();
    if (last) m_ChkIndex = 0;
    m_ComStep = last ? load.next : load.start;
}

void MenuShop2::Loaded(const Load& load, Kind kind) {
    const bool filled = !List(kind).empty();
    if (load.tab == Load::EVENT && filled) m_EventShopKindList.push_back(kind);
    if (load.tab == Load::ALWAYS || (load.tab == Load::FILLED && filled)) AddTab(kind);
}
void MenuShop2::AddTab(Kind kind) {
    using Mark = ShopLayoutForm::eSaleType;
    const bool marked = kind != Kind::CHARGE_STONE && kind != Kind::VIP;
    m_ShopLayoutForm->SetShopKind(kind, marked ? ShopLineups::SaleMark(List(kind)) : Mark::NONE);
}

void MenuShop2::LoadEnd() {
    if (!m_ShopLayoutForm->IsReady()) return;
    if (m_NowShopKind != Kind::CHARGE_STONE && List(m_NowShopKind).empty()) SetNowKind(Kind::CHARGE_STONE);
    m_ShopLayoutForm->InitLayout();
    m_ShopLayoutForm->InitTabLayout();
    m_ComStep = eComStep::END;
    ScrollListInitialize();
    if (m_JobMode == JOB_MODE::SHOP_LIST_COM) m_JobMode = JOB_MODE::LIST_RES_LOAD;
}

void MenuShop2::Request(Kind kind, void (MenuShop2::*set)(const Reply&, eShopKind)) {
    if (m_ShopDataCom) ComRemove(m_ShopDataCom);
    m_ShopDataCom = ComCreate<ShopLineupListAccessCom>();
    m_ShopDataCom->SetShopKind(kind + 1, m_GuildId);
    m_ShopDataCom->SetFunc = [self = Ref(this), set](const Reply& data, int32_t of) {
        if (self && self->m_Purchase) (self.Get()->*set)(data, static_cast<Kind>(of));  // nobody has left meanwhile
    };
}

void MenuShop2::ShopDataSet(const Reply& data, Kind shopKind) {
    auto& slot = m_ShopDataList[shopKind];
    if (!slot) slot = std::make_shared<sShopData>();
    if (shopKind == Kind::CHARGE_STONE)
        m_Purchase->SetList(m_ChargeList = ShopLineups::WithOfferWall(ShopLineups::Kept(data.chargeList)));
    else
        slot->shopList = ShopLineups::Kept(data.shopList, shopKind);
    GameOption::m_UserBirthday = ShopLineups::Birthday(data.birthDate);
    GameUser::SetVipList(&data.vipList);
}
const MenuShop2::ShopList& MenuShop2::List(Kind kind) const {
    static const ShopList NOTHING;
    return m_ShopDataList[kind] ? m_ShopDataList[kind]->shopList : NOTHING;
}

size_t MenuShop2::Count() const {
    return m_NowShopKind == Kind::CHARGE_STONE ? m_ChargeList.size() : List(m_NowShopKind).size();
}

// --- The list of a counter

void MenuShop2::SetNowKind(Kind shopKind) {
    m_ShopLayoutForm->m_NowShopKind = m_NowShopKind = shopKind;
    ScoutArenaMgr::Instance()->SetArenaShopFlg(shopKind);
}

void MenuShop2::TabChangeReq(Kind shopKind) {
    SetNowKind(shopKind);
    if (m_ShopDataList[shopKind]) {
        ScrollListInitialize();
        m_JobMode = JOB_MODE::LIST_RES_LOAD;
    } else {
        Request(shopKind, &MenuShop2::ShopDataSet);
        m_JobMode = JOB_MODE::SHOP_LIST_COM;
    }
}

void MenuShop2::ScrollListInitialize() {
    m_PanelSetIndex = 0;
    m_ListStep = eListStep::LOAD;
    m_UiScrollList->ContReleaseMain();
    m_UiScrollList->ScrollSupport()->RemoveAllView(false);
    for (auto* panels : {&m_ItemPanels, &m_StonePanels})
        for (auto& panel : panels->forms) {
            panel->UiObject()->SetCanvasType(GameUiObject::eCanvasType::NONE);
            if (auto* banner = panel->Banner()) banner->SetCanvasType(GameUiObject::eCanvasType::NONE);
        }
    if (m_NowShopKind == Kind::SALE)
        return m_UiScrollList->Initialize<ShopSalePanelCell>(SALE_CACHE_COUNT_MAX, SALE_SIDE_LINE_UP, 0, 0, 0, 0);
    m_UiScrollList->Initialize<ShopPanelCell>(PANEL_CACHE_COUNT_MAX, NORMAL_SIDE_LINE_UP, 0, 0, 0, 0,
                                              ShopPanelCell::ShopArgument{[self = Ref(this)]() -> ShopPanelBaseForm* {
                                                  if (!self || self->m_PanelSetIndex >= self->NowPanels().forms.size())
                                                      return nullptr;
                                                  return self->NowPanels().forms[self->m_PanelSetIndex++];
                                              }});
}

void MenuShop2::CreatePanelForms() {
    const auto add = [&](Panels& panels, auto panel, void (MenuShop2::*buy)(int32_t)) {
        const size_t i = panels.forms.size();
        panel->Setup(panels.res->m_UiObject[i], panels.res->m_ItemLayout[i], panels.res->m_UnitLayout[i]);
        panel->ShopProductBuyReqFunc = Late(this, buy);
        panels.forms.push_back(std::move(panel));
    };
    for (size_t i = 0; i < PANEL_CACHE_COUNT_MAX; ++i) {
        auto panel = FormCreate<ShopNormalPanelForm>();
        panel->ShopVipBannerCallback = Late(this, &MenuShop2::ShopSaleBuyReq);
        const auto& passes = List(Kind::VIP);
        if (i < passes.size() && passes[i] && passes[i]->vipGoodsType == eVipGoods::BANNER) panel->CreateVipBanner();
        add(m_ItemPanels, panel, &MenuShop2::ShopProductBuyReq);

        auto stones = FormCreate<ShopCashPanelForm>();
        if (i < m_ChargeList.size() && m_ChargeList[i] && m_ChargeList[i]->couponFlag) stones->SetPassportObject();
        add(m_StonePanels, stones, &MenuShop2::ShopStoneBuyReq);
    }
}

void MenuShop2::SizeSet() {
    const auto& panels = NowPanels().forms;
    if (!AllReady(panels)) return;
    constexpr float FIRST_ROW = 120;
    constexpr Vec2 BANNER{100, 310};
    const Vec2 panel = panels[0]->PanelSize();
    const auto isBanner = [this](size_t i) {
        if (m_NowShopKind == Kind::CHARGE_STONE) return m_ChargeList[0] && m_ChargeList[0]->couponFlag;
        const auto& entry = List(m_NowShopKind)[i];
        return entry && entry->vipGoodsType == eVipGoods::BANNER;
    };
    auto& sizes = m_SizeList[m_NowShopKind];
    sizes.assign(Count(), panel);
    for (size_t i = 0; i < std::min<size_t>(Count(), NORMAL_SIDE_LINE_UP); ++i)
        sizes[i] = isBanner(i) ? panel + BANNER : panel + Vec2{0, FIRST_ROW};
    m_JobMode = JOB_MODE::LIST_ADD;
}

void MenuShop2::ListAdd() {
    if (m_ListStep == eListStep::LOAD && m_UiScrollList->ContLoadMain()) m_ListStep = eListStep::SET_ITEM;
    if (m_ListStep == eListStep::SET_ITEM && m_ComStep >= eComStep::LOAD_END) SetItem();
    if (m_ListStep != eListStep::IN_ANIM || ComImageLoad::IsAccess()) return;
    GameUpdate::Instance()->SetCanvasRaycastOffReq();
    if (!ContInAnim()) return;
    m_ListStep = eListStep::END;
    m_JobMode = JOB_MODE::IDLE;
    SetInput();
}

void MenuShop2::BindList(bool resetScroll) {
    auto& sizes = m_SizeList[m_NowShopKind];
    if (!resetScroll && !sizes.empty()) sizes = m_UiScrollList->Sizes();  // as they are shown, so that nothing moves
    if (!sizes.empty()) sizes.resize(Count(), sizes.back());
    m_UiScrollList->SetItemList(
        static_cast<int32_t>(Count()),
        [self = Ref(this), kind = m_NowShopKind](int32_t i) -> ScrollValue {
            const auto at = [i](auto& list) -> ScrollValue {
                return static_cast<size_t>(i) < list.size() ? list[static_cast<size_t>(i)] : ScrollValue();
            };
            if (!self) return {};
            return kind == Kind::CHARGE_STONE ? at(self->m_ChargeList) : at(self->List(kind));
        },
        resetScroll, false, sizes);
    m_ShopLayoutForm->SetScrollText(Count() == 0 ? ComMes(common_ShopNotProduct) : "");
}

void MenuShop2::SetItem() {
    for (auto& panel : NowPanels().forms) {
        panel->UiObject()->SetInOutAnimReq("s_00", "s_00");
        auto* banner = panel->Banner();
        if (!banner || (m_NowShopKind != Kind::VIP && m_NowShopKind != Kind::CHARGE_STONE)) continue;
        m_UiScrollList->ScrollSupport()->AddView(banner->Root(), 0, 0);
        banner->SetInOutAnimReq("s_00", "s_00");
    }
    BindList(true);
    if (m_NowShopKind == Kind::SALE)
        m_UiScrollList->SetOnClickEevnt([self = Ref(this)](const ScrollValue& item) {
            if (auto* index = item.Get<int32_t>(); self && index) self->ShopSaleBuyReq(*index);
        });
    ShowHaveItems();
    m_UiScrollList->SetTouchActive(false);
    if (!std::exchange(m_Greeted, true)) m_ShopLayoutForm->ClerkUpdate(Clerk::START_00);
    m_AnimIndex = 0;
    m_ListStep = eListStep::IN_ANIM;
}

void MenuShop2::ShowHaveItems() {
    constexpr int32_t VIP_POINT_ITEM_ID = 322;
    m_ShopLayoutForm->ClearHaveItem();
    if (m_NowShopKind == Kind::VIP) return m_ShopLayoutForm->InitHaveItem(0, eRewardKind::ITEM, VIP_POINT_ITEM_ID);
    if (m_NowShopKind == Kind::CHARGE_STONE) return m_ShopLayoutForm->InitHaveItem(0, eRewardKind::MAG_STONE, 0);
    int32_t slot = 0;
    for (auto& currency : ShopLineups::Currencies(List(m_NowShopKind)))
        m_ShopLayoutForm->InitHaveItem(slot++, currency.kind, currency.id);
}

bool MenuShop2::ContInAnim() {
    const auto each = [this](auto act) {
        for (auto& cell : m_UiScrollList->Cells())
            if (auto* sale = As<ShopSalePanelCell>(cell))
                act(*sale);
            else if (auto* panel = As<ShopPanelCell>(cell))
                act(*panel);
    };
    const size_t count = std::min(Count(), m_UiScrollList->Cells().size());
    if (m_AnimIndex < count) {
        each([this, i = size_t(0)](auto& cell) mutable {
            if (i++ == m_AnimIndex) cell.StartInAnim();
        });
        ++m_AnimIndex;
        return false;
    }
    bool playing = false;
    each([&](auto& cell) { playing |= cell.isPlayAnim(); });
    return !playing;
}

void MenuShop2::SetScrollActive(bool active) {
    if (m_UiScrollList) m_UiScrollList->SetTouchActive(active);
}
void MenuShop2::SetInput() {
    const bool open = m_Active && m_JobMode == JOB_MODE::IDLE;
    SetScrollActive(open);
    if (open) m_ShopLayoutForm->SetTapEnable(true);
}

void MenuShop2::ShopDataSetAndScrollUpdate(const Reply& data, Kind shopKind) {
    ShopDataSet(data, shopKind);
    if (shopKind == m_NowShopKind) {
        if (shopKind != Kind::SALE)
            for (auto& panel : NowPanels().forms) panel->UiObject()->SetActive(false);
        BindList(false);
        m_UiScrollList->ForceUpdateCells();
    }
    if (m_JobMode != JOB_MODE::PRODUCT_END_COM) return;  // another counter is being opened
    m_JobMode = JOB_MODE::IDLE;
    SetInput();
}

// --- Buying

void MenuShop2::ShopProductBuyReq(int32_t listIndex) {
    const auto& list = List(m_NowShopKind);
    if (m_JobMode != JOB_MODE::IDLE || listIndex < 0 || static_cast<size_t>(listIndex) >= list.size()) return;
    const auto& entry = list[static_cast<size_t>(listIndex)];
    if (!entry || entry->vipGoodsType == eVipGoods::NONE || entry->buyFlag != 0) return ShopSaleBuyReq(listIndex);
    AskForVip();
}
void MenuShop2::AskForVip() {
    Ask({.text = ComMes(common_ShopGotoVIP), .header = ComMes(common_CWinHdText01)}, this, &MenuShop2::GoVip);
    m_JobMode = JOB_MODE::GO_VIP;
}

void MenuShop2::ShopSaleBuyReq(int32_t listIndex) {
    const auto& list = List(m_NowShopKind);
    if (m_JobMode != JOB_MODE::IDLE || listIndex < 0 || static_cast<size_t>(listIndex) >= list.size()) return;
    const auto& entry = list[static_cast<size_t>(listIndex)];
    if (!entry) return;
    m_BuyResult = eBuyResult::NONE;
    MenuMan::MenuStackPush(
        New<MenuShopPurchaseStack>(entry, Late(this, &MenuShop2::ShopPurchaseSuccessCallback), m_GuildId));
    m_ShopLayoutForm->ClerkUpdate(ShopLineups::IsEnableBuy(*entry) ? Clerk::SELECT_ITEM_00 : Clerk::NO_MONEY_00);
}

// What was sold out is asked for again, too: so the panels say so.
void MenuShop2::ShopPurchaseSuccessCallback(const RewardList* rewardList) {
    m_BuyResult = rewardList ? eBuyResult::SUCCESS : eBuyResult::ERROR;
    if (rewardList) m_ShopLayoutForm->DispRewardList(*rewardList);
    m_JobMode = JOB_MODE::PRODUCT_DIALOG;
    SetScrollActive(false);
}

void MenuShop2::ShopStoneBuyReq(int32_t listIndex) {
    if (m_JobMode != JOB_MODE::IDLE || listIndex < 0 || static_cast<size_t>(listIndex) >= m_ChargeList.size()) return;
    const auto entry = m_ChargeList[static_cast<size_t>(listIndex)];
    if (!entry) return;
    if (entry->vipGoodsType != eVipGoods::NONE && entry->buyFlag == 0) return AskForVip();
    const auto answered = [this, entry](eUiBtnType button) {
        if (m_JobMode != JOB_MODE::STONE_BUY_CONFIRMATION) return;  // the player has left
        const bool buys = button == eUiBtnType::Btn00;
        m_JobMode = buys ? JOB_MODE::STONE_BUY_COM : JOB_MODE::IDLE;
        if (buys) m_Purchase->Start(entry);
    };
    MenuMan::MenuStackPush(New<MenuShopChargedPurchaseStack>(entry, Late(this, answered)));
    m_JobMode = JOB_MODE::STONE_BUY_CONFIRMATION;
}

// However it ended, the list is asked for again; but not when the store was never asked.
void MenuShop2::StonePurchaseEnded(eBuyResult result) {
    if (m_ListStep != eListStep::END) return;
    m_BuyResult = result;
    m_JobMode = result == eBuyResult::NONE ? JOB_MODE::IDLE : JOB_MODE::PRODUCT_DIALOG;
    SetInput();
}

void MenuShop2::StoneBreakdownWindowOpen() {
    if (m_JobMode != JOB_MODE::IDLE) return;
    MenuMan::MenuStackPush(New<MenuShopStoneBreakdownStack>());
    m_JobMode = JOB_MODE::STONE_BREAKDOWN;
}

// --- Every frame

void MenuShop2::ContMain() {
    if (m_JobMode == JOB_MODE::NONE || m_JobMode == JOB_MODE::END_VOICE) return;
    if (MenuMan::IsToGo(this)) return Leave();
    if (!m_Purchase->Cont()) return;
    if (m_WaitCnt > 0) {
        --m_WaitCnt;
        return;
    }
    switch (m_JobMode) {
        case JOB_MODE::LIST_RES_LOAD:
            for (auto [panels, path] :
                 {std::pair{&m_StonePanels, UI_CASH_PANEL_PATH}, {&m_ItemPanels, UI_STORE_PANEL_PATH}})
                if (!panels->res) {
                    if (IsFrameFull()) return;
                    panels->res = ResCreate<ShopPanelRes>()->Setup(path, PANEL_CACHE_COUNT_MAX);
                }
            m_JobMode = m_ItemPanels.forms.empty()    ? JOB_MODE::LIST_FORM_LOAD
                        : m_NowShopKind == Kind::SALE ? JOB_MODE::LIST_ADD
                                                      : JOB_MODE::LIST_SIZE_SET;
            break;
        case JOB_MODE::LIST_FORM_LOAD:
            if (!m_StonePanels.res->IsReady() || !m_ItemPanels.res->IsReady()) break;
            CreatePanelForms();
            m_JobMode = m_NowShopKind == Kind::SALE ? JOB_MODE::LIST_ADD : JOB_MODE::LIST_SIZE_SET;
            break;
        case JOB_MODE::LIST_SIZE_SET:
            SizeSet();
            break;
        case JOB_MODE::LIST_ADD:
            ListAdd();
            break;
        case JOB_MODE::PRODUCT_DIALOG:
            if (!GameUiDialogMain::Instance()->GetDialogInitialize() && !m_ShopLayoutForm->IsDispNewCard())
                m_JobMode = JOB_MODE::PRODUCT_END;
            break;
        case JOB_MODE::PRODUCT_END:
            m_WaitCnt = WAIT_INIT_CNT;
            if (m_BuyResult == eBuyResult::SUCCESS) {
                GameSound::Instance()->PlaySeSys(eSeSys::SHOP1);
                m_ShopLayoutForm->ClerkUpdate(Clerk::BUY_IETM_00);
                m_ShopLayoutForm->UpdateHaveItemNum();
            }
            Request(m_NowShopKind, &MenuShop2::ShopDataSetAndScrollUpdate);
            m_JobMode = JOB_MODE::PRODUCT_END_COM;
            break;
        case JOB_MODE::PC_STONE_BUY_CARE:
            if (!m_WebPurchase->IsRunning()) m_JobMode = JOB_MODE::PRODUCT_END;
            break;
        case JOB_MODE::STONE_BREAKDOWN:
            if (m_ShopLayoutForm->IsActive()) m_JobMode = JOB_MODE::IDLE;
            break;
        default:
            break;
    }
    ContCom();
}

void MenuShop2::SetJobMode(JOB_MODE mode) {
    m_JobMode = mode;
    if (mode != JOB_MODE::PC_STONE_BUY_CARE) return;
    m_BuyResult = eBuyResult::NONE;
    m_WebPurchase = New<WebPurchaseCare>([](std::function<void()> counted) {
        if (auto* header = HomeResource::Instance()) header->UpdateHomeList(std::move(counted));
    });
    m_WebPurchase->Start();
    m_WebPurchase->Ask();
}

void MenuShop2::GoVip(eUiBtnType answer) {
    if (m_JobMode != JOB_MODE::GO_VIP) return;  // the player has left
    m_JobMode = JOB_MODE::IDLE;
    if (answer == eUiBtnType::Yes) m_ShopLayoutForm->ShopChangeKind(Kind::SALE);
}

void MenuShop2::SetActive(bool active) {
    m_Active = active;
    MenuHomeBase::SetActive(active);
    if (active && m_ListStep == eListStep::END) m_ShopLayoutForm->UpdateHaveItemNum();
    if (m_ListStep == eListStep::END && m_NowShopKind == Kind::SALE) SetScrollActive(active);
}

// --- Leaving

void MenuShop2::Leave() {
    m_ShopLayoutForm->ClerkUpdate(Clerk::END_00);
    ContRelease();
}
void MenuShop2::ContRelease() {
    m_JobMode = JOB_MODE::END_VOICE;
    m_ComStep = eComStep::END;
    if (m_UiScrollList) m_UiScrollList->ContReleaseMain();
    m_UiScrollList = nullptr;
    if (auto purchase = std::exchange(m_Purchase, nullptr)) purchase->Release();
    if (!m_ShopLayoutRes) return;
    for (auto& part : m_ShopLayoutRes->m_UiObject)
        if (part) part->SetActive(false);
    for (auto& part : m_ShopLayoutRes->m_BgObj)
        if (part) part->SetActive(false);
    if (m_ShopLayoutRes->m_SpineChara) m_ShopLayoutRes->m_SpineChara->SetActiveFg(false);
}
bool MenuShop2::IsFinish() {
    return m_JobMode == JOB_MODE::NONE ||
           (m_JobMode == JOB_MODE::END_VOICE && !GameSound::Instance()->IsEnableVoice(ShopLayoutForm::VOICE_ID));
}
