#include "features/guild/boss/MenuBossSelect.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "features/cards/GetBookCharacterListComAccess.h"
#include "features/guild/GuildRequests.h"
#include "features/guild/boss/SortBossLayout.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuCreateMissing.h"
#include "presentation/CardILayout.h"
#include "scenes/SceneHome.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using Layer = GameUiObject::eCanvasType;
using At = GameUiObject::AnchorPosition;

namespace {
constexpr const char* CELL = "sub_mw_list_panel_unit_00_set_mw_list_panel_unit_00";
BossSelectCell& Cell(const Ptr<UiScrollCell>& cell) { return static_cast<BossSelectCell&>(*cell); }
}  // namespace

void MenuStackBossSelect::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::BOSS_CHANGE);
    MenuCreate<MenuSortBossLayout>();
    MenuCreateMissing<MenuUiStatusUnit>(*this);
    MenuCreate<MenuBossSelect>();
}

namespace {
constexpr PartRow PARTS[] = {
    {"res_bg/root_res_bg_0000000", nullptr, Layer::BOTTOM},
    {"mw_list/root_mw_list_all_fr", nullptr, Layer::UI, true},
    {"mw_list/root_mw_list_all_tc", nullptr, Layer::UI, true},
    {"mw_list/root_mw_list_all_tl", "root_mw_list_all_tl_set_mw_list_switch_btn", Layer::UI, true},
    {"mw_list/root_mw_list_all_bc", "root_mw_list_all_bc_set_mw_list_all_bc", Layer::UI, true},
    {"mw_list/sub_mw_list_table_base_bc", "sub_mw_list_table_base_bc_img_mw_list_obi_2", Layer::NONE, false,
     At::CENTER_CENTER}};
}  // namespace
BossSelectRes::BossSelectRes() : PartsRes(PARTS) {}

// --- The screen

void MenuBossSelect::ComInsert() {
    ComCreate<GetBookCharacterListComAccess>()->CompTask = Late(this, [this](const auto& reply) {
        for (int32_t id : reply.characterList) {
            auto* chara = GameParam::GetCharaFromDataIdOrNull(id);
            if (chara && chara->GetParam(ParamChara::DICTIONALY_NO) > 0) m_NoteIdList.push_back(id);
        }
    });
}
void MenuBossSelect::ResInsert() {
    m_Res = ResCreate<BossSelectRes>();
    MenuHomeBase::ResInsert();
}
void MenuBossSelect::FormInsert() {
    constexpr int32_t CELLS = 42, COLUMNS = 7;
    auto &area = Ui(ePart::FR), &order = Ui(ePart::TL);
    m_List = UiScrollList::Create(area.UguiRuntime(), area.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_List->Initialize<BossSelectCell>(CELLS, COLUMNS, 0, 0, 0, 0);
    Ui(ePart::TC).SetText(0, ComMes(common_BossSelectMessage002));
    Ui(ePart::BC).SetText(0, ComMes(common_WarningTextColor, {ComMes(common_BossSelectMessage003)}));
    Ui(ePart::BC).SetAddView(&Ui(ePart::BAND), "root_mw_list_all_bc_mw_list_table_base_bc");
    order.SetBtnText(Btn::Btn10, UiMes(ui_Sort));
    for (auto type : {Btn::Btn14, Btn::Btn16}) order.SetButtonVisible(type, false);
    m_MenuButton->AddButton(&order, {}, Late(this, &MenuBossSelect::Pressed), {});
    if (auto* sort = MenuSortBossLayout::Instance()) sort->m_ComNoteIdList = m_NoteIdList;
    if (auto* header = HomeResource::Instance()) header->PushBackHomeEvent = Late(this, [this] { StartAnim(false); });
}

void MenuBossSelect::StartAnim(bool in) {
    if (!m_Res || !m_Res->IsThere()) return;
    m_Res->Move(in ? "s_00" : "s_02", in ? "e_00" : "e_02");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(in);
}
void MenuBossSelect::ShowList() {
    auto* sort = MenuSortBossLayout::Instance();
    auto list = sort ? sort->GetNoteIdList() : m_NoteIdList;
    Ui(ePart::TL).SetText(3, MenuSortBossLayout::GetSortTypeText());
    Ui(ePart::FR).SetText(0, list.empty() ? ComMes(common_BossSelectMessage001) : "");
    const auto count = static_cast<int32_t>(list.size());
    m_List->SetItemList(
        count, [list = std::move(list)](int32_t i) -> ScrollValue { return list[size_t(i)]; }, true);
    if (count == 0) m_List->ForceHideCells();
}

void MenuBossSelect::ContMain() {
    if (m_Shown) return ContCells();
    if (!m_List || !m_List->ContLoadMain() || !SceneHome::IsSeen()) return;
    m_Shown = true;
    m_List->SetOnClickEevnt(Late(this, [this](const ScrollValue& id) { SelectUnitAction(*id.Get<int32_t>()); }));
    ShowList();
    for (auto& cell : m_List->Cells()) Cell(cell).Rest();
    m_List->SetEnableScrollV(false);
    StartAnim(true);
}
// They come in one after the other, and can be scrolled once they stand.
void MenuBossSelect::ContCells() {
    if (m_Scrolls || !m_List) return;
    auto& cells = m_List->Cells();
    if (m_AnimeIndex < cells.size()) return Cell(cells[m_AnimeIndex++]).StartAnime();
    if (std::ranges::any_of(cells, [](auto& cell) { return Cell(cell).IsPlayingAnime(); })) return;
    m_Scrolls = true;
    m_List->SetEnableScrollV(true);
}
void MenuBossSelect::ContRelease() {
    if (m_List) std::exchange(m_List, nullptr)->ContReleaseMain();
    m_Res = nullptr;
}
void MenuBossSelect::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
    MenuHomeBase::SetActive(active);
}

void MenuBossSelect::Pressed(eUiBtnType type) {
    auto* sort = MenuSortBossLayout::Instance();
    if (type != Btn::Btn10 || !sort) return;
    sort->SetSortCompleteAction(Late(this, &MenuBossSelect::ShowList));
    sort->SetAnimInReq();
}

// --- The choice

void MenuBossSelect::SelectUnitAction(int32_t id) {
    if (!m_Shown || m_Decided || SceneHome::IsTransition()) return;
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
    GuildRequest<NetGuildSetBossCharacter>({.mCharaId = id},
                                           Late(this, [this](auto* reply, int32_t code) { Answered(reply, code); }));
}
void MenuBossSelect::Answered(bool success, int32_t code) {
    if (!success && code != eRefusal::POST_CHANGED) return;
    m_Decided = true;
    StartAnim(false);
    if (success) return SceneHome::PrevTransition();
    SceneHome::Transition(SceneHome::SceneTab::SCENE_GUILD, {}, true);
}

// --- A character

void BossSelectCell::Create(const ScrollValue& option) {
    VotePanelCharaCell::Create(option);
    m_CardLayout->SetTouchCharaStatusOpen(true);
}
bool BossSelectCell::IsReady() {
    if (!VotePanelCharaCell::IsReady()) return false;
    for (auto& button : m_UiObject->ButtonList())
        button->SetCallbackUpdate(Late(m_CardLayout.Get(), &CardILayout::CallBackBtnPressDecideUpdate));
    return true;
}
void BossSelectCell::Rest() { m_UiObject->SetLayerAnime(CELL, "s_00", "s_00", false); }
void BossSelectCell::StartAnime() {  // nobody sees those further down
    m_UiObject->SetLayerAnime(CELL, m_UiObject->GetActive() ? "s_00" : "e_00", "e_00", false);
}
bool BossSelectCell::IsPlayingAnime() const {
    return m_UiObject->GetActive() && m_UiObject->ChkLayerAnimePlaying(CELL);
}
