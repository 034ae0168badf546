#include "features/deck/MenuBaseSupportSelection.h"

#include "features/cards/ListPanelUnit01Layout.h"
#include "features/deck/SlipOnSupportCharacterCom.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/UiMenuBase.h"
#include "ui/UiVariableSizeScrollList.h"

// --- The menu

void MenuBaseSupportSelection::ResInsert() {
    _res = ResCreate<SupportSelectionRes>();
    MenuHomeBase::ResInsert();
}
void MenuBaseSupportSelection::FormInsert() {
    _form = FormCreate<SupportSelectionForm>();
    _form->SetResBase(_res);
    _form->SetBaseCard(_unitDbId);
    _form->SetOpenTab(_openTab);
    _form->SetDecideAction([self = Ref<MenuBaseSupportSelection>(this)](int64_t base, int64_t support, int32_t frame) {
        if (self) self->Decide(base, support, frame);
    });
    _form->SetLongPressAction(_longPressAction);
}

void MenuBaseSupportSelection::Decide(int64_t baseCardId, int64_t supportCardId, int32_t supportFrameIndex) {
    if (m_Request) return;
    _form->SetActive(false);
    m_Request = ComCreate<SlipOnSupportCharacterCom>();
    m_Request->SetParams(baseCardId, supportCardId, supportFrameIndex,
                         Late(this, &MenuBaseSupportSelection::RefreshSupportList));
}
// Also after a refusal the player may choose another one.
void MenuBaseSupportSelection::ContMain() {
    if (!m_Request || !m_Request->IsReady()) return;
    m_Request = nullptr;
    _form->SetActive(true);
}
void MenuBaseSupportSelection::RefreshSupportList() {
    if (_form) _form->Refresh();
}

// --- The layouts

void SupportSelectionRes::ContLoad() {
    using Anchor = AnchorPosition;
    _bg = CreateBackground(eCanvasType::BOTTOM);
    _rootLayouts = {
        CreateUI("Layout/mw_list/root_mw_list_sell_support_tr_layout_root", eCanvasType::UI, true, Anchor::RIGHT_TOP),
        CreateUI("Layout/mw_list/root_mw_list_sell_equ_tl_layout_root", eCanvasType::UI, true, Anchor::LEFT_TOP),
        CreateUI("Layout/mw_list/root_mw_list_sell_equ_fr_layout_root", eCanvasType::UI, true, Anchor::RIGHT_TOP,
                 true)};
    _subLayouts[SubLayout::Set] =
        CreateUI("Layout/mw_list/sub_mw_list_table_support_set_layout_root", eCanvasType::UI, true);
    for (size_t i = 0; i < _cardLayouts.size(); ++i) {
        _subLayouts[i + 1] = CreateUI(CardILayout::LAYOUT_PATH, eCanvasType::UI, true);
        _cardLayouts[i] = New<CardILayout>();
        _cardLayouts[i]->SetLayout(_subLayouts[i + 1]);
    }
}

bool SupportSelectionRes::IsResReady() {
    if (!AllReady(_rootLayouts) || !AllReady(_subLayouts) || !AllReady(_cardLayouts)) return false;
    if (!_supportList) {
        GameUiObject& list = *_rootLayouts[RootLayout::FR];
        _supportList = UiVariableSizeScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(),
                                                        UiScrollListBase::eDirection::V);
        if (!_supportList) return HomeResBase::IsResReady();
        _supportList->Initialize<SupportCharacterCell>(SupportListCacheCount, SupportListColumnCount, 0, 0, 0, 0);
    }
    return _supportList->ContLoadMain() && HomeResBase::IsResReady();
}

void SupportSelectionRes::Destroy() {
    if (_supportList) _supportList->ContReleaseMain();
    _supportList = nullptr;
    UtilGame::SafeReleaseArray(_cardLayouts);
    HomeResBase::Destroy();
    _rootLayouts = {}, _subLayouts = {}, _bg = nullptr;
}

// --- One panel

namespace {
constexpr const char* PANEL = "sub_mw_list_panel_unit_00_set_mw_list_panel_unit_00";
}

void SupportCharacterCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/mw_list/sub_mw_list_panel_unit_00_layout_root");
    _unitLayout = dynamic_cast<ListPanelUnit01Layout*>(m_UiObject->UiBase());
    _cardILayout = New<CardILayout>();
    _cardILayout->SetLayout(CreateUi(CardILayout::LAYOUT_PATH));
    _cardILayout->SetBoostIconDispFlg(false);
    _size = UiScrollCell::GetSize();
    m_UiObject->SetImageDisp("col", false);
}

bool SupportCharacterCell::IsReady() {
    return UiScrollCell::IsReady() && _cardILayout->GetIsReadyLayout() && _unitLayout && _unitLayout->IsReady();
}

void SupportCharacterCell::Release() {
    if (_unitLayout) _unitLayout->Release();
    UtilGame::SafeRelease(_cardILayout);
    UiScrollCell::Release();
}

void SupportCharacterCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) {
    _cardILayout->SetInfoDispFlag(true);
    _cardILayout->SetIsEquipNowIconDispFlg(true);
    _unitLayout->SetCardLayout(_cardILayout);
    UiScrollCell::ConnectScroll(scrollSupport, x, y);
}

void SupportCharacterCell::Show(ScrollArea* scrollRect, const ScrollValue& value, float x, float y) {
    Initialized = true;
    auto* row = value.Get<Row>();
    if (!row || !*row || (*row)->UnitDbId <= 0 || !(*row)->Form) return;
    Data& data = **row;
    CardId = data.UnitDbId;
    data.UnitLayout = _unitLayout;
    _unitLayout->SetEnable(data.Form->OnCheckCardEnabled(CardId));
    _unitLayout->SetUnitId(data.Id, CardId, -1);
    _unitLayout->SelectUnitAction = [row = *row] {
        if (row->Form) row->Form->OnCardSelected(*row);
    };
    _unitLayout->SetCallBackUpdateAction(
        [form = data.Form](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
            if (form) form->OnPressCard(sender, args);
        });
    _unitLayout->SetChangeMode();
    _cardILayout->SetLearnSkillCharaId(data.LearnSkillCharaDataId);
    _cardILayout->SetDispType(data.DispStatusType);
    _cardILayout->SetPicture();
    _cardILayout->SetNewImage(data.New);
    m_UiObject->SetActive(_open);
    SetSelected(data.Selected);
    UpdateOffset(scrollRect, x, y);
}

void SupportCharacterCell::Hide() {
    CardId = -1;
    UiScrollCell::Hide();
}

void SupportCharacterCell::StartInAnimation(bool immediately) {
    m_UiObject->SetLayerAnime(PANEL, immediately ? "e_00" : "s_00", "e_00", false);
    _open = true;
    m_UiObject->SetActive(CardId > 0);
}
bool SupportCharacterCell::IsAnimating() const { return Initialized && m_UiObject->ChkLayerAnimePlaying(PANEL); }
void SupportCharacterCell::SetSelected(bool selected) {
    if (_unitLayout) _unitLayout->ChangeState(selected);
}
