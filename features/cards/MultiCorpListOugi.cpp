#include "features/cards/MultiCorpListOugi.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/canvas/CanvasImage.h"
#include "presentation/CardRank.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

using Res = MultiCorpListOugiLayoutRes;
using Btn = eUiBtnType;

// --- One secret skill

void MultiCorpListOugiCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi(PANEL_LAYOUT_PATH);
    m_LayoutSize = UiScrollCell::GetSize();
    m_UiObject->SetImageDisp("col", false);
    m_resImageList.clear();
    for (const char* button : {"con_btn_00", "con_btn_01"})
        for (const char* part : {"btn", "btn_ef"})
            m_resImageList.push_back(m_UiObject->GetRawImageEx("layer", part, button));
}
void MultiCorpListOugiCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    if (auto* id = item.Get<int32_t>()) m_ougiID = *id;
    m_isOugiAll = m_ougiID == Res::OUGI_ALL_ID;
    m_paramOugi = m_isOugiAll ? nullptr : GameParam::GetOugiFromDataIdOrNull(m_ougiID);
    m_iconNo = m_isOugiAll   ? int32_t(OUGI_ALL_ICON)
               : m_paramOugi ? m_paramOugi->GetParam(ParamOugi::eParam::ICON_NO)
                             : 0;
    for (auto& image : m_resImageList) LayoutCache::GetIconOugi(m_iconNo, image);
    m_UiObject->SetActive(true);
    update_btn_visible();
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void MultiCorpListOugiCell::SetClickEvent(ClickEvent onClickEvent) {
    m_UiObject->AfterClick(
        [self = Ref<MultiCorpListOugiCell>(this), onClickEvent](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
            if (self && onClickEvent) onClickEvent(self);
        });
}
void MultiCorpListOugiCell::update_btn_visible() {
    for (auto [type, active] : {std::pair{Btn::Btn00, false}, {Btn::Btn01, true}})
        m_UiObject->SetButtonVisible(type, active == m_isCellActive);
}
void MultiCorpListOugiCell::InitCellActive(bool active) {
    m_isCellActive = active;
    update_btn_visible();
}
void MultiCorpListOugiCell::SetIsCellActive(bool active) {
    if (active == m_isCellActive) return;
    InitCellActive(active);
    GameOption::m_UnitOugiIdFilterTable[m_ougiID] = active;
    GameOption::ContSave();
}

// --- The layouts

std::vector<int32_t> MultiCorpListOugiLayoutRes::proc_ougi_list() {
    using Card = GameCardDataAdapter;
    std::vector<int32_t> ids;
    for (auto* card : GameUser::GetOwnerCharaAll()) {
        const auto kind = card->POwnerChara()->UseOugi2Skill() ? Card::SkillKind::OUGI2 : Card::SkillKind::OUGI;
        const int32_t id = card->GetCardSkillData(Card::SkillDataKind::CURRENT, kind).Id;
        if (!std::ranges::count(ids, id)) ids.push_back(id);
    }
    std::ranges::stable_sort(ids, {}, [](int32_t id) {
        auto* ougi = GameParam::GetOugiFromDataIdOrNull(id);
        return ougi ? ougi->GetParam(ParamOugi::eParam::NO) : 0;
    });
    ids.insert(ids.begin() + OUGI_ALL_CELL_IDX, OUGI_ALL_ID);
    return ids;
}

void MultiCorpListOugiLayoutRes::ContLoad() {
    m_ougiIdList = proc_ougi_list();
    const auto make = [this](const char* name, eCanvasType canvas, bool adjust = false) {
        return CreateUI("Layout/mw_list/" + std::string(name) + "_layout_root", canvas, false,
                        canvas == eCanvasType::UI ? AnchorPosition::AUTO : AnchorPosition::CENTER_CENTER, adjust);
    };
    m_uiObjArr[eLayout::TL] = make("root_mw_list_sell_org_hg_tl", eCanvasType::UI);
    m_uiObjArr[eLayout::FL] = make("root_mw_list_sell_org_hg_panel_fl", eCanvasType::UI, true);
    m_uiObjArr[eLayout::BL] = make("root_mw_list_sell_org_hg_bl", eCanvasType::UI);
    m_uiPartObjArr = {make("sub_mw_list_hg_base2", eCanvasType::NONE), make("sub_mw_list_hg_info", eCanvasType::NONE),
                      make("sub_mw_list_hg_base", eCanvasType::NONE)};
}

bool MultiCorpListOugiLayoutRes::IsResReady() {
    if (!HomeResBase::IsResReady()) return false;
    if (!m_scrollList) {
        auto& list = *m_uiObjArr[eLayout::FL];
        m_scrollList =
            UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollListBase::eDirection::V);
        if (!m_scrollList) return true;
        m_scrollList->Initialize<MultiCorpListOugiCell>(static_cast<int32_t>(m_ougiIdList.size()), CELL_PER_ROW, 0, 0,
                                                        0, 0);
        for (size_t i = 0; i < m_ougiIdList.size(); ++i)
            static_cast<MultiCorpListOugiCell&>(*m_scrollList->Cells()[i]).SetOugiID(m_ougiIdList[i]);
    }
    return m_scrollList->ContLoadMain();
}
void MultiCorpListOugiLayoutRes::Destroy() {
    if (m_scrollList) m_scrollList->ContReleaseMain();
    m_scrollList = nullptr;
    m_uiObjArr = {}, m_uiPartObjArr = {};
    HomeResBase::Destroy();
}
void MultiCorpListOugiLayoutRes::SetOugiItemList() {
    if (m_scrollList)
        m_scrollList->SetItemList(
            static_cast<int32_t>(m_ougiIdList.size()),
            [ids = m_ougiIdList](int32_t i) -> ScrollValue { return ids[static_cast<size_t>(i)]; }, true);
}
MultiCorpListOugiCell* MultiCorpListOugiLayoutRes::OugiAllCell() const {
    return m_scrollList ? static_cast<MultiCorpListOugiCell*>(m_scrollList->Cells()[OUGI_ALL_CELL_IDX].Get()) : nullptr;
}

// --- The panel

void MultiCorpListOugiLayoutForm::ContInitStart() {
    if (!m_layoutRes || !m_layoutRes->ScrollList()) return;
    const auto part = [this](Res::ePartLayout which) { return m_layoutRes->GetUiObj(which); };
    GameUiObject &lower = *part(Res::ePartLayout::BL_BASE), &upper = *m_layoutRes->GetUiObj(Res::eLayout::TL);
    lower.SetAddLayout("sub_mw_list_hg_info", part(Res::ePartLayout::BL_INFO));
    m_layoutRes->GetUiObj(Res::eLayout::BL)->SetAddLayout("mw_list_hg_base2", &lower);
    upper.SetAddLayout("sub_mw_list_hg", part(Res::ePartLayout::TL_BASE));
    upper.SetAddLayout("sub_mw_list_hg", m_layoutRes->GetUiObj(Res::eLayout::FL));
    lower.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(ui_Close));
    const Ref<MultiCorpListOugiLayoutForm> self = this;
    if (auto* close = lower.GetButton(Btn::Btn00))
        close->SetCallbackAnimEnd([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
            if (self && self->OnCloseBtnClick) self->OnCloseBtnClick();
        });
    m_layoutRes->SetOugiItemList();
    m_layoutRes->ScrollList()->SetOnClickEevnt([self](const ScrollValue& cell) {
        auto* clicked = cell.Get<Ref<MultiCorpListOugiCell>>();
        if (self && clicked && *clicked) self->on_click_ougi_btn(**clicked);
    });
    ShowInfo(nullptr);
    init_all_ougi_cell();
    StartOutAnim(true);
}

// At first only the entry for all is on.
void MultiCorpListOugiLayoutForm::init_all_ougi_cell() {
    bool added = false;
    auto& table = GameOption::m_UnitOugiIdFilterTable;
    for (auto& one : m_layoutRes->ScrollList()->Cells()) {
        auto& cell = static_cast<MultiCorpListOugiCell&>(*one);
        added |= table.emplace(cell.OugiID(), cell.OugiID() == Res::OUGI_ALL_ID).second;
        cell.InitCellActive(table[cell.OugiID()]);
    }
    if (added) GameOption::ContSave();
}

void MultiCorpListOugiLayoutForm::on_click_ougi_btn(MultiCorpListOugiCell& cell) {
    cell.SetIsCellActive(!cell.IsCellActive());
    if (cell.IsCellActive()) {
        for (auto& one : m_layoutRes->ScrollList()->Cells()) {
            auto& other = static_cast<MultiCorpListOugiCell&>(*one);
            if (&other != &cell && (cell.IsOugiAll() || other.IsOugiAll())) other.SetIsCellActive(false);
        }
    }
    ShowInfo(cell.IsCellActive() ? &cell : nullptr);
    if (auto told = OnOugiIconClick) told();
}

void MultiCorpListOugiLayoutForm::ShowInfo(const MultiCorpListOugiCell* cell) {
    using Target = eOugiEffTarget;
    GameUiObject& info = *m_layoutRes->GetUiObj(Res::ePartLayout::BL_INFO);
    const ParamOugi* ougi = cell && !cell->IsOugiAll() && cell->OugiID() >= 1 ? cell->ParamOugiData() : nullptr;
    const auto aims = [ougi](std::initializer_list<int32_t> targets) {
        return ougi && std::ranges::any_of(targets, [ougi](int32_t target) {
                   return ougi->GetParam(ParamOugi::eParam::EFFECT_TARGET) == target ||
                          ougi->GetParam(ParamOugi::eParam::EFFECT2_TARGET) == target;
               });
    };
    ShowImage(info, "res_hg_0001", cell);
    if (cell) LayoutCache::GetIconOugi(cell->IconNo(), info.GetRawImageEx("res_hg_0001"));
    ShowImage(info, "img_m_gvg_class_01", aims({Target::MY_GUILD_ALL, Target::MY_GUILD_ATK, Target::MY_GUILD_DEF}));
    ShowImage(info, "img_m_gvg_class_02", aims({Target::MY_PARTY_ALL, Target::MY_PARTY_ATK, Target::MY_PARTY_DEF}));
    info.SetTextureSlice("img_m_gvg_class_03", aims({Target::MY_PARTY_ATK, Target::MY_GUILD_ATK})
                                                   ? "img_m_gvg_class_03"
                                                   : "img_m_gvg_class_03_off");
    info.SetTextureSlice("img_m_gvg_class_04", aims({Target::MY_PARTY_DEF, Target::MY_GUILD_DEF})
                                                   ? "img_m_gvg_class_04"
                                                   : "img_m_gvg_class_04_off");
    const auto mes = [](int32_t text) { return GameMessage::GetComMes(text); };
    info.SetText(0, !cell ? mes(1568) : cell->IsOugiAll() ? mes(1570) : ougi ? ougi->GetName() : mes(214));
    info.SetText(1, !cell ? mes(1569) : cell->IsOugiAll() ? mes(1571) : ougi ? ougi->GetComment() : mes(1572));
}

// --- Coming and going

void MultiCorpListOugiLayoutForm::SetActive(bool active) {
    if (!m_layoutRes) return;
    for (int32_t i = 0; i < Res::eLayout::NUM; ++i)
        if (auto* layout = m_layoutRes->GetUiObj(static_cast<Res::eLayout>(i))) layout->SetActive(active);
}
void MultiCorpListOugiLayoutForm::Move(const char* from, const char* to, bool comes) {
    if (!m_layoutRes) return;
    for (auto [layout, view] : {std::pair{Res::eLayout::BL, "root_mw_list_sell_org_hg_bl_mw_list_hg_base2"},
                                {Res::eLayout::TL, "root_mw_list_sell_org_hg_tl_sub_mw_list_hg"}})
        if (auto* part = m_layoutRes->GetUiObj(layout)) {
            part->SetNextAnimeClearAll();
            part->SetLayerAnime(view, from, to, false);
            if (comes) part->SetLayerNextAnime(view, "s_01", "e_01", false);
        }
}
void MultiCorpListOugiLayoutForm::StartInAnim() { Move("s_00", "e_00", true); }
void MultiCorpListOugiLayoutForm::StartOutAnim(bool in_isNoAnim) { Move(in_isNoAnim ? "e_02" : "s_02", "e_02", false); }
