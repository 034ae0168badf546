#include "features/legion/LegionCollectionMenu.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/legion/LegionCollectionWindows.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "net/AskServer.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using On = GameUiObject::eCanvasType;
using Param = ParamLegionCollection::eParam_;
using Part = LegionCollectionRes::eUiObj;
using Type = LegionCollectionTypes::eCollectionType_;

namespace {
constexpr int32_t TABS[] = {Type::PICTURE, Type::BGM, Type::EQUIP};
constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000000", nullptr, On::BOTTOM},
                             {"mw_list/root_mw_list_fri_tr", "root_mw_list_fri_tr_set_mw_list_fri_tr", On::TOP, true},
                             {"mw_list/root_mw_list_legion_collection_bgm_tl", nullptr, On::UI, true},
                             {"mw_list/root_mw_list_legion_collection_filter_tl", nullptr, On::UI, true},
                             {"mw_list/root_mw_list_legion_collection_fr", nullptr, On::UI, true}};
std::string Container(int32_t button) { return "con_btn_" + ToTextPadded(button, 2); }
eUiBtnType Button(int32_t number) { return static_cast<eUiBtnType>(Btn::Btn00 + number); }
}  // namespace

void LegionCollectionMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::LEGION_COLLECTION);
    MenuCreate<LegionCollectionMenu>();
}

// --- The layouts

LegionCollectionRes::LegionCollectionRes() : LegionRes(PARTS) {}
void LegionCollectionRes::ContInit() {
    LegionRes::ContInit();
    auto &header = (*this)[Part::HEADER], &reset = (*this)[Part::LEFT_MENU], &legions = (*this)[Part::LEFT_SELECT];
    for (int32_t tab = 0; tab < std::ssize(TABS); ++tab) {
        header.SetBtnText(Button(tab), LegionMes(28 + tab));
        if (auto* button = header.GetButton(Button(tab))) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    }
    header.SetButtonVisible(Btn::Btn03, false);
    reset.SetBtnText(Btn::Btn10, LegionMes(legion_Legion_Collection_ResetBGMBtn));
    reset.SetText(3, LegionMes(legion_Legion_Collection_ResetBGMTxt));
    reset.SetActive(false);
    auto& all = GameParam::ParamLegionBuf();
    for (int32_t i = 0; i < 3; ++i) {
        const bool there = i < std::ssize(all);
        legions.SetButtonVisible(Button(20 + i), there);
        if (there) legions.SetBtnText(Button(20 + i), all[i].m_LegionName);
    }
}
void LegionCollectionRes::ShowNew(int32_t tab, bool shown) {
    auto& badge = m_NewIcons[static_cast<size_t>(tab)];
    if (!shown) return UtilGame::SafeRelease(badge);
    if (!badge) badge = UiNew02Layout::Create(&(*this)[Part::HEADER], "c_parts_notice_0" + ToText(tab));
}
void LegionCollectionRes::Destroy() {
    UtilGame::SafeReleaseArray(m_NewIcons);
    LegionRes::Destroy();
}

// --- The menu

void LegionCollectionMenu::ComInsert() {
    ComCreate<LegionGetCollectionListCom>()->onSucceeded = Late(this, [this](auto& reply) { m_NetData = reply; });
}
void LegionCollectionMenu::ResInsert() {
    m_Res = ResCreate<LegionCollectionRes>();
    WholeScreen::ResInsert();
}
void LegionCollectionMenu::FormInsert() {
    constexpr int32_t CELLS = 42, PER_ROW = 7;
    WholeScreen::FormInsert();
    m_ActiveLegionId = LegionMgr::LegionId();
    for (auto& legion : m_NetData.collectionLegionList)
        for (auto& group : legion.collectionGroupList)
            for (size_t tab = 0; tab < std::size(TABS); ++tab)
                if (group.groupId == TABS[tab] && group.newFlg == 1) m_TabNewFlagList[tab] = true;
    auto& scroll = (*m_Res)[Part::SCROLL];
    m_ScrollList = UiScrollList::Create(scroll.UguiRuntime(), scroll.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_ScrollList->Initialize<LegionCollectionCell>(CELLS, PER_ROW, 0, 0, 0, 0);
    for (auto [part, pressed] : {std::pair{Part::HEADER, &LegionCollectionMenu::OnClickTab},
                                 {Part::LEFT_SELECT, &LegionCollectionMenu::OnClickLegion},
                                 {Part::LEFT_MENU, &LegionCollectionMenu::ResetHomeBgm}})
        m_MenuButton->AddButton(&(*m_Res)[part], {}, Late(this, pressed), {});
}
void LegionCollectionMenu::ContRelease() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
}
void LegionCollectionMenu::Shown() {
    m_Res->Move("s_00", "e_00");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    LegionMgr::PlayLegionBgm(LegionMgr::eLegionBgmKind::COLLECTION);
}
void LegionCollectionMenu::Cont() {
    if (!m_ScrollList || !m_ScrollList->ContLoadMain()) return;
    if (!std::exchange(m_Listed, true)) Load();
    // A window may have chosen other music.
    if (m_NeedUpdateList && IsIdle()) {
        m_NeedUpdateList = false;
        ShowResetButton();
        m_ScrollList->ForceUpdateCells();
    }
}

bool LegionCollectionMenu::IsOpenCollection(int32_t collectionId) const {
    for (auto& legion : m_NetData.collectionLegionList)
        for (auto& group : legion.collectionGroupList)
            if (legion.legionId == m_ActiveLegionId && group.groupId == m_ActiveType)
                return std::ranges::any_of(group.collectionList,
                                           [&](auto& one) { return one.collectionId == collectionId; });
    return false;
}

void LegionCollectionMenu::Load() {
    m_CollectionValueList.clear();
    for (auto* param : GameParam::GetLegionCollectionList(m_ActiveLegionId, m_ActiveType))
        m_CollectionValueList.push_back({param, param->GetParam(Param::ID), param->GetParam(Param::GROUP_ID),
                                         param->GetParam(Param::ORDER), param->GetParam(Param::REWARD_KIND),
                                         param->GetParam(Param::VALUE), IsOpenCollection(param->GetParam(Param::ID))});
    m_ScrollList->SetOnClickEevnt(Late(this, [this](const ScrollValue& item) {
        if (IsIdle()) OpenWindow(**item.Get<const CollectionValue*>());
    }));
    const auto count = static_cast<int32_t>(m_CollectionValueList.size());
    m_ScrollList->SetItemList(
        count,
        [this](int32_t i) -> ScrollValue {
            return static_cast<const CollectionValue*>(&m_CollectionValueList[static_cast<size_t>(i)]);
        },
        true);
    const auto open = std::ranges::count(m_CollectionValueList, true, &CollectionValue::isOpen);
    (*m_Res)[Part::HEADER].SetText(1, ToText(static_cast<int32_t>(open)) + "/" + ToText(count));
    (*m_Res)[Part::LEFT_MENU].SetActive(m_ActiveType == Type::BGM);
    ShowTabs();
    ShowResetButton();
    CheckNew();
}

void LegionCollectionMenu::ShowTabs() {
    auto &header = (*m_Res)[Part::HEADER], &filter = (*m_Res)[Part::LEFT_SELECT];
    for (int32_t tab = 0; tab < std::ssize(TABS); ++tab) {
        const bool chosen = TABS[tab] == m_ActiveType;
        header.SetTextureSlice("layer", chosen ? "btn_mw_list_tab_on" : "btn_mw_list_tab_off", "btn", Container(tab));
        header.SetButtonEnableTouch(Button(tab), !chosen);
    }
    auto& legions = GameParam::ParamLegionBuf();
    for (int32_t i = 0; i < std::min<int32_t>(3, static_cast<int32_t>(legions.size())); ++i) {
        const bool chosen = legions[static_cast<size_t>(i)].m_Id == m_ActiveLegionId;
        filter.SetButtonEnableTouch(Button(20 + i), !chosen);
        filter.SetLayerDisp("sw_btn_legion_collection_sort_anim_mw_sort_cur", chosen, true,
                            "root_mw_list_legion_collection_filter_tl_" + Container(20 + i));
    }
}
void LegionCollectionMenu::ShowResetButton() {
    (*m_Res)[Part::LEFT_MENU].SetButtonForceOff(Btn::Btn10, GameOption::CustomHomeBGMCollectionId() != 0);
}
// What is looked at is no longer new.
void LegionCollectionMenu::CheckNew() {
    for (int32_t tab = 0; tab < std::ssize(TABS); ++tab) {
        bool& isNew = m_TabNewFlagList[static_cast<size_t>(tab)];
        if (TABS[tab] == m_ActiveType && std::exchange(isNew, false))
            AskServer<NetLegionChkCollection>({.groupId = static_cast<int16_t>(m_ActiveType)}, this, [] {});
        m_Res->ShowNew(tab, isNew);
    }
}

void LegionCollectionMenu::OnClickTab(eUiBtnType type) {
    if (!m_Listed || !IsIdle() || type < Btn::Btn00 || type > Btn::Btn02) return;
    m_ActiveType = TABS[type - Btn::Btn00];
    Load();
}
void LegionCollectionMenu::OnClickLegion(eUiBtnType type) {
    const size_t index = static_cast<size_t>(type - Btn::Btn20);
    if (!m_Listed || !IsIdle() || type < Btn::Btn20 || index >= GameParam::ParamLegionBuf().size()) return;
    m_ActiveLegionId = GameParam::ParamLegionBuf()[index].m_Id;
    Load();
}
void LegionCollectionMenu::ResetHomeBgm(eUiBtnType type) {
    if (type != Btn::Btn10 || !IsIdle()) return;
    GameOption::SetCustomeHomeBGMCollectionId(0);
    m_NeedUpdateList = true;
    AskServer<NetLegionEditBgm>({.collectionId = 0}, this, [] {});
}

void LegionCollectionMenu::OpenWindow(const CollectionValue& item) {
    m_ChoiceOrder = item.order;
    m_NeedUpdateList = m_ActiveType == Type::BGM;
    MenuMan::MenuStackPush(
        New<LegionCollectionWindowStack>(item, m_ActiveType, Late(this, &LegionCollectionMenu::OnClickSlideItem)));
}
void LegionCollectionMenu::OnClickSlideItem(int32_t direction) {
    auto& items = m_CollectionValueList;
    auto shown = std::ranges::find(items, m_ChoiceOrder, &CollectionValue::order);
    if (shown == items.end()) return;
    const size_t count = items.size(), step = direction == 0 ? count - 1 : 1;
    size_t next = static_cast<size_t>(shown - items.begin());
    do next = (next + step) % count;
    while (!items[next].isOpen);
    OpenWindow(items[next]);
}

// --- A place in the list

void LegionCollectionCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_legion_collection_list_icon/sub_legion_collection_item_layout_root");
}
Vec2 LegionCollectionCell::GetSize() {
    auto* frame = m_UiObject->GetRawImageEx("img_res_card_item_fr");
    if (!frame) return UiScrollCell::GetSize();
    const Vec2 size = frame->Owner()->GetRect()->Size(), scale = frame->Owner()->LocalScale().XY();
    return {size.x * scale.x, (size.y + TEXT_SIZE_H) * scale.y};
}
void LegionCollectionCell::SetClickEvent(ClickEvent onClick) {
    m_UiObject->AfterClick(Late(this, [this, onClick] {
        if (m_value && m_value->isOpen) onClick(m_value);
    }));
}

void LegionCollectionCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* value = item.Get<const CollectionValue*>();
    m_value = value ? *value : nullptr;
    if (!m_value) return;
    auto& ui = *m_UiObject;
    ui.SetActive(true);
    for (const char* mark : {"icon_home_bgm", "res_item", "img_c_parts_ico_eq", "img_c_parts_ico_eq_ability"})
        ui.SetImageDisp(mark, false);
    ui.SetTextureSlice("img_res_card_item_fr", "res_card_item_fr_00");
    ui.SetTextureSlice("res_card_item_fr_bg", "res_card_item_fr_00_bg");
    ui.SetText(0, LegionMes(legion_Legion_Collection_Cell_No, {m_value->order}));
    ui.SetImageDisp("img_m_legion_icon_question", !m_value->isOpen);
    ui.SetImageDisp("layer", m_value->isOpen, "img_m_legion_collection_thumbnail");
    ui.SetButtonEnableTouch(Btn::Btn00, m_value->isOpen);
    auto* picture = m_value->isOpen ? ui.GetRawImageEx("layer", "img_m_legion_collection_thumbnail") : nullptr;
    if (picture && (m_value->groupId == Type::EQUIP || m_value->groupId == Type::VEZ_EQUIP)) ShowEquip(*m_value);
    if (picture && m_value->groupId == Type::BGM) {
        LayoutCache::GetLegionCollectionBgm(m_value->param->m_IconFileName, picture);
        ui.SetImageDisp("icon_home_bgm", m_value->id == GameOption::CustomHomeBGMCollectionId());
    }
    if (picture && m_value->groupId == Type::PICTURE)
        LayoutCache::GetLegionCollectionAlbum(m_value->param->m_IconFileName, picture);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void LegionCollectionCell::ShowEquip(const CollectionValue& item) {
    auto* equip = GameParam::GetEquipFromDataIdOrNull(item.prizeId);
    if (!equip) return;
    auto& ui = *m_UiObject;
    LayoutCache::GetIconEquip(equip->GetParam(ParamEquip::ICON_NO),
                              ui.GetRawImageEx("layer", "img_m_legion_collection_thumbnail"));
    const std::string frame = "res_card_item_fr_" + ToTextPadded(equip->GetParam(ParamEquip::RARITY) + 1, 2);
    ui.SetTextureSlice("img_res_card_item_fr", frame);
    ui.SetTextureSlice("res_card_item_fr_bg", frame + "_bg");
    ui.SetImageDisp("img_c_parts_ico_eq", true);
    ui.SetTextureSlice("img_c_parts_ico_eq", "img_c_parts_ico_eq_" + ToText(equip->GetParam(ParamEquip::EQUIP_TYPE)));
    ui.SetImageDisp("img_c_parts_ico_eq_ability",
                    equip->GetEquipAbility() && equip->GetParam(ParamEquip::ABILITY_ID) > 0);
}
