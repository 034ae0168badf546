#include "features/cards/CardListLayoutRes.h"

#include <algorithm>

#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "data/player/OwnerItem.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/ScrollArea.h"
#include "features/cards/CardListLayoutForm.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/status/MenuUiStatusUnit.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/UiVariableSizeScrollList.h"

using List = MenuListStack;
using Use = List::eUseTabType;
using Tab = List::SceneTab;

namespace {
const List::sListArgument& Argument() { return *List::NowArgument(); }
std::string Of(int32_t num, int32_t capacity) {
    const auto padded = [](int32_t number) {
        std::string text = ToText(number);
        return text.insert(0, text.size() < 3 ? 3 - text.size() : 0, ' ');
    };
    return padded(num) + "/" + padded(capacity);
}
std::string Path(const char* name) { return std::string("Layout/mw_list/") + name + "_layout_root"; }
bool IsMulti(Use use) {
    return use == Use::UNIT_ONLY_MULTI || use == Use::SCOUT_ARENA_UNIT_ONLY_MULTI || use == Use::FAVORITE_CHARA;
}
}  // namespace

// --- The layouts

void CardListLayoutRes::ContLoad() {
    m_BGLayout = CreateBackground(eCanvasType::UI);
    LoadCorners();
    LoadTables();
    SetList(Argument().count, false);
    HomeResBase::ContLoad();
}

void CardListLayoutRes::LoadCorners() {
    using Anchor = AnchorPosition;
    const auto& list = Argument();
    const Use use = list.m_UseTabType;
    if (use == Use::STRENGTHEN_MATERIAL || use == Use::AWAKE_UNIT) return;
    const bool multi = IsMulti(use), gvg = list.tab == Tab::SCENE_GVG_ORG;
    const struct {
        const char *key, *one, *many;  // none: the use has no such part
        Anchor anchor;
    } corners[] = {
        {"FR", "root_mw_list_all_fr", gvg ? "root_mw_list_sell_org_hg_fr" : "root_mw_list_sell_org_fr",
         Anchor::RIGHT_TOP},
        {"TC", "root_mw_list_all_tc", "root_mw_list_sell_org_tc", Anchor::CENTER_TOP},
        {"TR", "root_mw_list_all_tr", nullptr, Anchor::RIGHT_TOP},
        {"TL", "root_mw_list_all_tl", "root_mw_list_sell_org_tl", Anchor::LEFT_TOP},
        {"BC", "root_mw_list_all_bc", "root_mw_list_all_bc", Anchor::CENTER_BOTTOM},
        {"BR", list.use == List::eUseListType::ALL_LIST ? "root_mw_list_all_br" : nullptr, "root_mw_list_sell_org_br",
         Anchor::RIGHT_BOTTOM},
        {"BL", use == Use::UNIT_ONLY_EQUIP ? nullptr : "root_mw_list_all_bl", nullptr, Anchor::LEFT_BOTTOM},
        {"BL2", use == Use::UNIT_ONLY_EQUIP ? nullptr : "root_mw_list_all_bl2",  // there nothing answers a long press
         list.tab == Tab::SCENE_GVG_ORG ? "root_mw_list_all_bl3" : "root_mw_list_all_bl2", Anchor::LEFT_BOTTOM},
    };
    for (auto& corner : corners)
        if (auto* name = multi ? corner.many : corner.one)
            m_ListLayout[corner.key] =
                CreateUI(Path(name), eCanvasType::UI, true, corner.anchor, corner.key == std::string("FR"));
    m_ListLayout["BC_SUB"] = CreateUI(Path("sub_mw_list_table_base_bc"), eCanvasType::NONE, true);
}

void CardListLayoutRes::ContInit() {
    constexpr auto DOWN = UiScrollListBase::eDirection::V;
    if (auto* list = Root("FR"))
        m_UiScrollList = UiVariableSizeScrollList::Create(list->UguiRuntime(), list->UiBase()->ScrollSp(), DOWN);
    if (auto* rewards = SellRewardLayout())
        m_SellRewardScrollList = UiScrollList::Create(rewards->UguiRuntime(), rewards->UiBase()->ScrollSp(), DOWN);
}

void CardListLayoutRes::LoadTables() {
    const auto& list = Argument();
    const Use use = list.m_UseTabType;
    const int32_t count = list.count;
    const auto table = [this](const char* name, eCanvasType canvas) { return CreateUI(Path(name), canvas, true); };
    if (IsMulti(use)) {
        for (int32_t i = 0; i < count; ++i) {
            m_ILayout.push_back(New<CardILayout>());
            m_ILayout.back()->SetLayout(CreateUI(CardILayout::LAYOUT_PATH, eCanvasType::NONE, true));
        }
        const bool arena = use == Use::SCOUT_ARENA_UNIT_ONLY_MULTI;
        if (auto* status = MenuUiStatusUnit::Instance(); status && arena) status->SetIsCloseUnitEditBtn(true);
        if (count == 5 && (arena || list.tab == Tab::SCENE_DISPATCH))
            m_ConfirmationLayout = table("sub_mw_list_table_org_2", eCanvasType::UI);
        else if (count == 5)
            m_ConfirmationLayout = table("sub_mw_list_table_org_3", eCanvasType::NONE);
        else if (count == 4 && !arena)
            m_ConfirmationLayout = table("sub_mw_list_table_org_1", eCanvasType::UI);
    } else if (use == Use::STRENGTHEN_MATERIAL) {
        m_ConfirmationLayout = table("sub_mw_list_table_enh", eCanvasType::UI);
    } else if (use == Use::UNIT_ITEM) {
        for (int32_t i = 0; i < ITEM_CATEGORY_NUM; ++i)
            m_ItemCategoryTitle.push_back(table("sub_mw_list_cap_item", eCanvasType::NONE));
    }
    if (list.use == List::eUseListType::ALL_LIST) {
        m_SellChangeTableLayout = table("sub_mw_list_table_all", eCanvasType::UI);
        m_SellTableLayout = table("sub_mw_list_table_sell", eCanvasType::UI);
        for (int32_t i = 0; i < 2; ++i) {
            m_ItemLayout.push_back(New<CardItemLayout>());
            m_ItemLayout.back()->SetLayout();
        }
        m_AutoSellChkLayout = CreateUI("Layout/mw_sort/root_mw_sort_set_3_layout_root", eCanvasType::NONE, true);
        m_SellRewardLayout = CreateUI("Layout/c_win/root_c_win_s_layout_root", eCanvasType::NONE, true);
    }
    m_MedalPossessedNumLayout =
        CreateUI("Layout/m_store/root_m_store_br_layout_root", eCanvasType::NONE, false, AnchorPosition::RIGHT_BOTTOM);
}

void CardListLayoutRes::SetList(int32_t limit_num, bool) {
    if (limit_num <= 1 && m_ConfirmationLayout) m_ConfirmationLayout->Root()->SetParent(nullptr);
}

void CardListLayoutRes::Destroy() {
    if (m_UiScrollList) m_UiScrollList->ContReleaseMain();
    if (m_SellRewardScrollList) m_SellRewardScrollList->ContReleaseMain();
    m_UiScrollList = nullptr, m_SellRewardScrollList = nullptr;
    for (auto& icon : std::exchange(m_ILayout, {})) icon->ReleaseLayout();
    for (auto& icon : std::exchange(m_ItemLayout, {})) icon->ReleaseLayout();
    m_Unit01List.clear(), m_ItemList.clear(), m_EquipList.clear(), m_EquipUnitList.clear();
    m_ListLayout.clear(), m_ItemCategoryTitle.clear();
    for (auto* layout : {&m_ConfirmationLayout, &m_SellTableLayout, &m_SellChangeTableLayout, &m_AutoSellChkLayout,
                         &m_SellRewardLayout, &m_BGLayout, &m_MedalPossessedNumLayout, &m_RemovePanel00})
        *layout = nullptr;
    HomeResBase::Destroy();
}

GameUiObject* CardListLayoutRes::Root(const std::string& key) const {
    auto found = m_ListLayout.find(key);
    return found == m_ListLayout.end() ? nullptr : found->second.Get();
}
void CardListLayoutRes::MoveRemovePanel(const char* from, const char* to) {
    if (m_RemovePanel00)
        m_RemovePanel00->SetLayerAnime("sub_mw_list_panel_unit_off_00_set_mw_list_panel_unit_off_00", from, to, false);
}
ListPanelUnit01Layout* CardListLayoutRes::RemovePanel00() const {
    return m_RemovePanel00 ? dynamic_cast<ListPanelUnit01Layout*>(m_RemovePanel00->UiBase()) : nullptr;
}
void CardListLayoutRes::MakeRemovePanel() {
    if (!m_RemovePanel00) m_RemovePanel00 = CreateUI(Path("sub_mw_list_panel_unit_off_00"), eCanvasType::NONE, true);
}

// --- The entries

void CardListLayoutRes::ShowList() {
    GameUiObject* list = Root("FR");
    if (!list) return;
    if (auto* area = m_UiScrollList ? m_UiScrollList->ScrollRect() : nullptr; area && area->m_Content)
        area->m_Content->SetAnchoredPosition({0, 0});
    list->SetActive(true);
}

AllCardListCell::Value CardListLayoutRes::UnitValue(const OwnerChara& chara, int32_t id) const {
    const auto& list = Argument();
    auto value = std::make_shared<AllCardListCell::PanelUnit01Value>();
    value->id = id;
    value->m_DbId = chara.DbId();
    value->m_CompareUnitDbid = list.replaced;
    if (list.m_UseTabType == Use::SCOUT_ARENA_UNIT_ONLY_MULTI) {
        value->m_NewFlag = chara.ScoutArenaNewCharaFlg();
        return value;
    }
    value->m_NewFlag = chara.AcquisitionDt() > GameUser::m_LastCharacterData;
    value->m_Enable = IsEnabled(chara.DbId());
    return value;
}
bool CardListLayoutRes::IsEnabled(int64_t dbid) const {
    const auto& limits = Argument().limits;
    return IsSale ? GameUser::IsEnableSellUnit(dbid)
                  : !limits || CardListLayoutForm::CheckSelectCharacter(limits(dbid));
}

void CardListLayoutRes::SetUnitList() {
    if (!m_Unit01List.empty()) return;
    m_IsListInitReady = false;
    InitUnitList();
}

void CardListLayoutRes::InitUnitList() {
    const auto& list = Argument();
    std::vector<const OwnerChara*> cards;
    const bool arena = list.m_UseTabType == Use::SCOUT_ARENA_UNIT_ONLY_MULTI;
    if (list.m_UseTabType == Use::LIMIT_BREAK) {
        for (int64_t id : list.offered)
            if (auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(id); card && card->POwnerChara()->DataID() != -1)
                cards.push_back(card->POwnerChara());
    } else {
        for (auto& chara : arena ? ScoutArenaGameUser::m_OwnerChara : GameUser::m_OwnerChara)
            if (chara.DataID() != -1) cards.push_back(&chara);
    }
    if (list.mayRemove) {
        MakeRemovePanel();
        m_Unit01List.push_back(std::make_shared<AllCardListCell::PanelUnit01Value>());
    }
    for (auto* chara : cards) m_Unit01List.push_back(UnitValue(*chara, chara->ListID()));
    UpdateCharaNum(arena ? ScoutArenaGameUser::GetHaveCharaNum() : GameUser::GetHaveCharaNum());
    ShowList();
    m_IsListInitReady = m_IsUnitListInitReady = true;
}

void CardListLayoutRes::SetItemList() {
    if (m_ItemList.empty()) {
        m_IsListInitReady = false;
        for (auto& item : GameUser::m_OwnerItem) {
            if (item.GetParam(OwnerItem::DATA_ID) == -1) continue;
            m_ItemList.push_back(std::make_shared<AllItemListCell::PanelItemValue>());
            m_ItemList.back()->id = item.GetParam(OwnerItem::DATA_ID);
        }
        ShowList();
    } else {
        std::erase_if(m_ItemList, [](auto& item) { return item->id < 1; });
        for (auto& item : m_ItemList) item->offset = 0, item->title_obj = nullptr;
    }
    m_IsListInitReady = m_IsItemListInitReady = true;
}

void CardListLayoutRes::SetEquipList() {
    if (m_EquipList.empty()) {
        m_IsListInitReady = false;
        const auto add = [this](int64_t id) {
            m_EquipList.push_back(std::make_shared<AllEquipListCell::PanelItemValue>());
            m_EquipList.back()->id = id;
            m_EquipList.back()->index = static_cast<int32_t>(m_EquipList.size());
        };
        if (Argument().mayRemove) {
            MakeRemovePanel();
            add(0);
        }
        for (auto& equip : GameUser::m_OwnerEquip)
            if (equip.m_userEquipId != -1) add(equip.m_userEquipId);
        ShowList();
    } else {
        std::erase_if(m_EquipList, [](auto& equip) {
            return equip->id < 0 || (equip->id >= 1 && !GameUser::GetOwnerEquipFromDataIdOrNull(equip->id));
        });
        for (auto& equip : m_EquipList) equip->offset = 0;
    }
    m_IsListInitReady = m_IsEquipListInitReady = true;
}

void CardListLayoutRes::SetEquipUnitList() {
    m_IsListInitReady = false;
    m_EquipUnitList.clear();
    for (auto& chara : GameUser::m_OwnerChara) {
        if (chara.DataID() == -1) continue;
        auto value = std::make_shared<AllEquipUnitListCell::PanelEquipUnitValue>();
        value->m_panelUnitValue = UnitValue(chara, chara.ListID());
        for (int32_t place = 0; place < AllEquipUnitListCell::EQUIP_ITEM_NUM; ++place) {
            value->m_panelItemValueList.push_back(std::make_shared<AllEquipListCell::PanelItemValue>());
            value->m_panelItemValueList.back()->id =
                std::max<int64_t>(chara.UserEquipId()[static_cast<size_t>(place)], 0);
        }
        m_EquipUnitList.push_back(std::move(value));
    }
    UpdateCharaNum(GameUser::GetHaveCharaNum());
    ShowList();
    EnablePlusButton2(true);
    UpdatePlusButton2Equip();
    m_IsListInitReady = m_IsEquipUnitListInitReady = true;
}

// --- How many the player has, and may have

void CardListLayoutRes::UpdateCharaNum(int32_t num) {
    if (auto* pages = Root("TR")) CharacterUtils::UpdateCharaHaveNumText(*pages, 1, num);
}
void CardListLayoutRes::UpdateEquipNum() {
    if (auto* pages = Root("TR")) pages->SetText(1, Of(GameUser::GetHaveEquipNum(), GameUser::m_EquipCapacity));
}
void CardListLayoutRes::EnablePlusButton2(bool flg) {
    auto* pages = Root("TR");
    if (!pages) return;
    for (const char* view : {"sw_set_mw_list_all_tr_img_mw_list_capa_back_2", "sw_set_mw_list_all_tr_con_btn_11",
                             "sw_set_mw_list_all_tr_con_txts_00", "sw_set_mw_list_all_tr_img_c_parts_ico_card_2"})
        pages->SetLayerDisp(view, flg);
}
void CardListLayoutRes::UpdatePlusButton2(int32_t num, int32_t capacity, bool icon_equip) {
    auto* pages = Root("TR");
    if (!pages) return;
    pages->SetText(0, Of(num, capacity));
    pages->SetTextureSlice("img_c_parts_ico_card_2", icon_equip ? "img_c_parts_ico_soubi" : "img_c_parts_ico_card");
}
void CardListLayoutRes::UpdatePlusButton2Equip() {
    UpdatePlusButton2(GameUser::GetHaveEquipNum(), GameUser::m_EquipCapacity, true);
}
