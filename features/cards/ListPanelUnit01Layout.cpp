#include "features/cards/ListPanelUnit01Layout.h"

#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/canvas/CanvasImage.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr const char *CURSOR = "img_mw_list_cur", *COMPARISON = "img_mw_list_comparison", *EDIT = "img_mw_list_edit";
constexpr int32_t NO_SOUND = -1;
}  // namespace

bool ListPanelUnit01Layout::InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) {
    if (!UiMenuBase::InitializeFromLayout(layout, uvMan)) return false;
    for (auto& button : m_ButtonList) {
        if (!button) continue;
        button->SetCallbackAnimEnd(
            [self = Ref<ListPanelUnit01Layout>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
                if (self) self->CheckBtnDecide(args.BtnType());
            });
        button->SetOnClickSeReq(NO_SOUND);
    }
    SetSelectStateClear();
    SetDispEditImage(false);
    m_IsReady = true;
    return true;
}

void ListPanelUnit01Layout::ShowImages(const char* name, bool shown) {
    for (auto& image : m_RawImageList)
        if (image && image->Owner()->Name() == std::string(name) + " (ImageView)") image->SetEnabled(shown);
}

void ListPanelUnit01Layout::SetCardLayout(Ptr<CardILayout> icon) {
    m_ILayout = std::move(icon);
    Tint();
}
void ListPanelUnit01Layout::Tint() {
    const float light = m_Enable ? 1.0f : 0.6f;
    if (m_ILayout && m_ILayout->RootLayout())
        m_ILayout->RootLayout()->SetLayerColor("sub_res_card_i", {light, light, light, 1});
}

void ListPanelUnit01Layout::SetUnitId(int32_t id, int64_t dbId, int64_t compareDbId) {
    using Mode = MenuListStack::eUseListType;
    using Tab = MenuListStack::SceneTab;
    using Leader = CardILayout::eDispLeaderType;
    m_UserId = id;
    m_DbId = dbId;
    ShowImages(COMPARISON, dbId == compareDbId);
    Tint();
    auto& list = MenuListStack::NowArgument;
    if (!m_ILayout) return;
    const Mode mode = list ? list->m_UseListType : Mode::ALL_LIST;
    const Tab next = list ? list->m_NextSceneTab : Tab::NONE;
    const bool arena = list && list->m_UseTabType == MenuListStack::eUseTabType::SCOUT_ARENA_UNIT_ONLY_MULTI;
    const Leader leader = next == Tab::SCENE_PVP_TOP    ? Leader::NONE
                          : mode == Mode::GVG_CORP      ? Leader::GVG
                          : mode == Mode::DISPATCH_CORP ? Leader::DISPATCH
                          : mode == Mode::ALL_LIST      ? Leader::ALL
                                                        : Leader::QUEST;
    m_ILayout->SetBoostIconDispFlg(mode != Mode::CHANGE_AVATER && mode != Mode::GVG_CORP &&
                                   next != Tab::SCENE_GVG_ORG && next != Tab::SCENE_PVP_TOP &&
                                   MenuListStack::m_BoostDispFlg);
    if (arena)
        m_ILayout->SetScoutArenaUnitDbid(dbId, leader);
    else
        m_ILayout->SetUnitDbid(dbId, leader);
}

void ListPanelUnit01Layout::SetChangeMode() {
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(m_DbId);
    auto* chara = card ? card->POwnerChara()->GetMasterParam() : nullptr;
    SetText(0, chara ? chara->GetCardName() : "");
    SetTextBestFit(0, true, 24, 14);
}
void ListPanelUnit01Layout::SetGauge(int32_t rate) {
    if (m_ILayout && m_ILayout->m_GageLayout) m_ILayout->m_GageLayout->SetGauge(rate);
}
void ListPanelUnit01Layout::SetDispEditImage(bool visible) { ShowImages(EDIT, visible); }

// --- Choosing

void ListPanelUnit01Layout::ChangeState(bool flag) { ShowImages(CURSOR, flag); }
void ListPanelUnit01Layout::SetSelectStateClear() {
    m_IsSelect = false;
    ShowImages(COMPARISON, false);
    ChangeState(false);
}
void ListPanelUnit01Layout::SetSelectState(bool flag, bool playSe) {
    if (auto ask = SelectUnitAction2) {
        if (flag != m_IsSelect && ask(m_DbId, flag, playSe, false)) m_IsSelect = flag;
    } else {
        m_IsSelect = flag;
        if (auto tell = SelectUnitAction) tell();
    }
}
void ListPanelUnit01Layout::CheckBtnDecide(eUiBtnType button) {
    if (button == eUiBtnType::Btn00 && m_Enable) SetSelectState(!m_IsSelect, true);
}

void ListPanelUnit01Layout::SetCallBackUpdateAction(const UiButtonHandler& update) {
    for (auto& button : m_ButtonList)
        if (button) button->SetCallbackUpdate(update, m_UserId);
}
void ListPanelUnit01Layout::Release() {
    if (auto icon = std::exchange(m_ILayout, nullptr)) icon->ReleaseLayout();
    SelectUnitAction = {};
    SelectUnitAction2 = {};
}
