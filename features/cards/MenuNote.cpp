#include "features/cards/MenuNote.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Text.h"
#include "features/cards/GetBookCharacterListComAccess.h"
#include "features/cards/SortNoteLayoutRoot.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "scenes/SceneHome.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeResource.h"

using Ui_ = NoteRootLayoutRes::eUi_;

// --- The menu

void MenuNote::ComInsert() {
    ComCreate<GetBookCharacterListComAccess>()->CompTask = [self = Ref<MenuNote>(this)](auto& reply) {
        if (!self) return;
        self->m_lastReleaseCharaId = reply.releasedCharacterIdMax;
        self->m_NoteIdList.emplace(reply.characterList.begin(), reply.characterList.end());
        if (self->m_NoteForm) self->m_NoteForm->SetUnitList(*self->m_NoteIdList, self->m_lastReleaseCharaId);
    };
}
void MenuNote::ResInsert() {
    m_NoteRes = ResCreate<NoteRootLayoutRes>();
    MenuHomeBase::ResInsert();
}
void MenuNote::FormInsert() {
    m_NoteForm = FormCreate<NoteRootLayoutForm>();
    m_NoteForm->SetResBase(m_NoteRes);
    if (m_NoteIdList) m_NoteForm->SetUnitList(*m_NoteIdList, m_lastReleaseCharaId);
}

// --- The layouts

void NoteRootLayoutRes::ContLoad() {
    using Anchor = AnchorPosition;
    m_BgObject = CreateBackground(eCanvasType::UI);
    const struct {
        const char* path;
        Anchor anchor;
        bool adjust;
    } layouts[eUi::NUM] = {{"Layout/m_note/root_m_note_fr_layout_root", Anchor::RIGHT_TOP, true},
                           {"Layout/m_note/root_m_note_cr_layout_root", Anchor::RIGHT_CENTER, true},
                           {"Layout/m_note/root_m_note_bc_layout_root", Anchor::CENTER_BOTTOM, false},
                           {"Layout/m_note/root_m_note_tc_layout_root", Anchor::CENTER_TOP, false},
                           {"Layout/m_note/root_m_note_tl_layout_root", Anchor::LEFT_TOP, false}};
    for (size_t i = 0; i < m_UiObject.size(); ++i)
        m_UiObject[i] = CreateUI(layouts[i].path, eCanvasType::UI, true, layouts[i].anchor, layouts[i].adjust);
}
bool NoteRootLayoutRes::IsResReady() { return AllReady(m_UiObject) && HomeResBase::IsResReady(); }
void NoteRootLayoutRes::Destroy() {
    HomeResBase::Destroy();
    m_BgObject = nullptr;
    m_UiObject = {};
}

// --- The screen

void NoteRootLayoutForm::SetUnitList(std::vector<int32_t> list, int32_t lastReleaseCharaId) {
    m_ComNoteList = std::move(list);
    m_LastReleaseCharaId = lastReleaseCharaId;
    if (auto* sort = SortNoteLayoutRoot::Instance()) sort->SetNoteIdList(m_ComNoteList);
    if (m_NoteLayout && m_NoteLayout->m_UiObject[Ui_::TC])
        Ui(Ui_::TC).SetText(
            1, GameMessage::GetComMes(common_NowAndMax,
                                      {m_ComNoteList.size(), GameParam::GetLastCharaId(lastReleaseCharaId)}));
}
bool NoteRootLayoutForm::IsContainId(int32_t id) const {
    return std::ranges::find(m_ComNoteList, id) != m_ComNoteList.end();
}

void NoteRootLayoutForm::ContInitStart() {
    if (!m_NoteLayout || !m_NoteLayout->m_UiObject[Ui_::FR]) return;
    Ref<NoteRootLayoutForm> self = this;
    for (auto& ui : m_NoteLayout->m_UiObject)
        ui->AfterClick([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
            if (self) self->CallbackBtnAnimEnd(args.BtnType());
        });
    GameUiObject& list = Ui(Ui_::FR);
    m_ScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_ScrollList->Initialize<NoteCardListCell>(LIST_CASH_NUM, LIST_ROW_NUM, 0, 0, 0, 20, self);
    m_Step = eListStep::LOAD;
    m_InitUnitList = SortNoteLayoutRoot::GetReleasedIdList(m_LastReleaseCharaId);

    GameUiObject& order = Ui(Ui_::TL);
    for (auto [type, sound, text] :
         {std::tuple{eUiBtnType::Btn10, eSeSys::NO_SOUND, 12}, {eUiBtnType::Btn14, eSeSys::WINDOW_CHANGE, 13}}) {
        if (auto* button = order.GetButton(type)) button->SetOnClickSeReq(sound);
        order.SetBtnText(type, GameMessage::GetUiMes(text));
    }
    Ui(Ui_::BC).SetInOutLayer("root_m_note_bc_img_m_note_obi_2");
    Ui(Ui_::BC).SetRaycastTarget("band", false);  // faces can be seen and touched through it
    Ui(Ui_::TC).SetInOutLayer("root_m_note_tc_set_m_note_obi_01");
    order.SetInOutLayer("root_m_note_tl_set_m_note_sort");
    m_BarsOff.Set(true);
    if (auto* header = HomeResource::Instance())
        header->PushBackHomeEvent = Late(this, [this] { SetInOutAnim(false); });
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
}

void NoteRootLayoutForm::ContRelease() {
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    m_ScrollList = nullptr;
    m_BarsOff.Set(false);
    HomeFormBase::ContRelease();
}

void NoteRootLayoutForm::ShowList(std::vector<int32_t> list) {
    const auto count = static_cast<int32_t>(list.size());
    m_ScrollList->SetItemList(
        count, [list = std::move(list)](int32_t index) -> ScrollValue { return list[static_cast<size_t>(index)]; },
        true);
    if (count == 0) m_ScrollList->ForceHideCells();
}
void NoteRootLayoutForm::ShowOrder() {
    Ui(Ui_::TL).SetText(3, SortNoteLayoutRoot::GetSortTypeText());
    Ui(Ui_::CR).SetText(0, m_ScrollList->GetItemMaxNum() == 0 ? GameMessage::GetComMes(common_NothingMatches) : "");
}

void NoteRootLayoutForm::ContWaitMain() {
    if (!m_ScrollList) return;
    auto* status = MenuUiStatusUnit::Instance();
    auto* header = HomeResource::Instance();
    switch (m_Step) {
        case eListStep::LOAD:
            if (m_ScrollList->ContLoadMain()) m_Step = eListStep::SET_ITEM;
            break;
        case eListStep::SET_ITEM:
            if (!SceneHome::IsSeen()) break;
            ShowList(SortNoteLayoutRoot::GetNoteIdList(m_UpDownFlg, m_LastReleaseCharaId).value_or(m_InitUnitList));
            ShowOrder();
            if (header) header->SetInOutAnime(true);
            SetInOutAnim(true);
            m_Step = eListStep::RELOAD;
            break;
        case eListStep::RELOAD:
            m_ScrollList->ForceUpdateCells();
            m_Step = eListStep::IN_ANIM;
            break;
        case eListStep::IN_ANIM:
            if (!StepInAnim()) break;
            if (status && status->IsOpen())
                m_Step = eListStep::WAIT_UNIT_STATUS;
            else
                m_Step = eListStep::NONE;
            break;
        case eListStep::WAIT_UNIT_STATUS:
            if (!status || !status->IsOpen()) m_Step = eListStep::NONE;
            break;
        default:
            break;
    }
    m_BarsOff.Set(m_Step < eListStep::WAIT_UNIT_STATUS);
}

// The panels come one after the other.
bool NoteRootLayoutForm::StepInAnim() {
    auto& cells = m_ScrollList->Cells();
    const auto cell = [&](size_t i) { return static_cast<NoteCardListCell*>(cells[i].Get()); };
    m_ScrollList->SetEnableScrollV(false);
    if (m_AnimIndex < cells.size()) {
        cell(m_AnimIndex++)->StartInAnim();
        return false;
    }
    for (size_t i = 0; i < cells.size(); ++i)
        if (cell(i)->isPlayAnim()) return false;
    m_ScrollList->SetEnableScrollV(true);
    return true;
}

void NoteRootLayoutForm::SetInOutAnim(bool is_in) {
    if (!m_NoteLayout) return;
    for (auto& ui : m_NoteLayout->m_UiObject)
        if (ui) ui->SetInOutAnimReq(is_in ? "s_00" : "s_02", is_in ? "e_00" : "e_02");
    if (is_in || !m_ScrollList) return;
    for (auto& cell : m_ScrollList->Cells()) static_cast<NoteCardListCell*>(cell.Get())->StartOutAnim();
}

void NoteRootLayoutForm::CallbackBtnAnimEnd(eUiBtnType type) {
    const auto rebuild = [this] {
        auto list = SortNoteLayoutRoot::GetNoteIdList(m_UpDownFlg, m_LastReleaseCharaId);
        if (list && m_ScrollList) ShowList(std::move(*list));
    };
    if (type == eUiBtnType::Btn14) {
        m_UpDownFlg = !m_UpDownFlg;
        Ui(Ui_::TL).SetBtnText(type, GameMessage::GetUiMes(m_UpDownFlg ? ui_DescendingOrder : ui_AscendingOrder));
        rebuild();
    } else if (auto* sort = SortNoteLayoutRoot::Instance(); sort && type == eUiBtnType::Btn10) {
        sort->SetAnimInReq();
        sort->SetSortCompleteAction([self = Ref<NoteRootLayoutForm>(this), rebuild] {
            if (!self || !self->m_ScrollList) return;
            rebuild();
            self->ShowOrder();
        });
    }
}

void NoteRootLayoutForm::SetActive(bool active) {
    if (!m_NoteLayout) return;
    for (auto& ui : m_NoteLayout->m_UiObject)
        if (ui) ui->SetRaycastTargetTemp(active);
    if (!m_ScrollList) return;
    for (auto& cell : m_ScrollList->Cells()) static_cast<NoteCardListCell*>(cell.Get())->SetBtnActive(active);
}

// --- One panel

namespace {
constexpr const char* PANEL = "sub_m_note_panel_unit_set_m_note_panel_unit";
constexpr int32_t NAME_UNITS = 8;  // longer ones are cut
}  // namespace

void NoteCardListCell::Create(const ScrollValue& option) {
    m_UiObject = CreateUi(UI_PANEL_PATH);
    m_CardILayout = New<CardILayout>();
    m_CardILayout->SetLayout(CreateUi(CardILayout::LAYOUT_PATH));
    m_CardILayout->SetBoostIconDispFlg(false);
    m_CardILayout->SetBtnAct(Late(this, &NoteCardListCell::OpenStatus));
    if (auto* form = option.Get<Ref<NoteRootLayoutForm>>()) m_NoteForm = *form;
    m_SizeVec = UiScrollCell::GetSize();
    m_UiObject->SetImageDisp("col", false);
}

bool NoteCardListCell::IsReady() {
    if (m_InAnim) return true;
    if (!UiScrollCell::IsReady() || !m_CardILayout->GetIsReadyLayout()) return false;
    m_UiObject->SetAddLayout("res_card_i", m_CardILayout->RootLayout());
    m_InAnim = m_UiObject->GetAbsoluteLayer(PANEL);
    if (m_InAnim) m_InAnim->StartSiblingAnimGoStop("s_00", "s_00");
    m_UiObject->SetTextBestFit(0, true);
    return true;
}

void NoteCardListCell::Release() {
    UtilGame::SafeRelease(m_CardILayout);
    UiScrollCell::Release();
}

void NoteCardListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_UnitId = item.Get<int32_t>() ? *item.Get<int32_t>() : -1;
    const ParamChara& chara = *GameParam::GetCharaFromDataId(m_UnitId);
    const bool known = m_NoteForm && m_NoteForm->IsContainId(m_UnitId);
    std::string text = known && SortNoteLayoutRoot::GetSortType() == SortNoteLayoutRoot::eSortType::NAME
                           ? chara.GetCardName()
                           : GameMessage::GetComMes(common_BookNumber, {chara.GetParam(ParamChara::DICTIONALY_NO)});
    if (known && Units(text) > NAME_UNITS) text = CutUnits(text, NAME_UNITS - 1) + "…";
    m_UiObject->SetText(0, text);
    m_UiObject->SetImageDisp("img_m_note_panel_unknown", !known);
    m_CardILayout->RootLayout()->SetActive(known);
    if (known) m_CardILayout->SetUnitId(m_UnitId);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void NoteCardListCell::StartInAnim() {
    if (m_InAnim) m_InAnim->StartSiblingAnimGoStop("s_00", "e_00");
}
void NoteCardListCell::StartOutAnim() {
    if (m_InAnim) m_InAnim->StartSiblingAnimGoStop("s_02", "e_02");
}
bool NoteCardListCell::isPlayAnim() const { return m_InAnim && m_InAnim->IsPlayingAll(); }
void NoteCardListCell::SetBtnActive(bool active) {
    auto* card = m_CardILayout ? m_CardILayout->RootLayout() : nullptr;
    if (card) active ? card->SetButtonTouchEnableTempRecover() : card->SetButtonTouchEnableTempOff();
}

void NoteCardListCell::OpenStatus() {
    MenuUiStatusUnit::Request([id = m_UnitId] {
        auto* window = MenuUiStatusUnit::Instance();
        if (!window) return;
        window->Open(id, 1, GameUpdateTypes::eCanvasType::OVER, 0, 0, false, false);
        window->SetEnablePreviewFlg(true);
    });
}
