#include "features/cards/ListPanelUnit01Layout.h"

#include <algorithm>

#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/player/OwnerTown.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/pvp/PvPMgr.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Mode = MenuListStack::eUseListType;
using Tab = MenuListStack::SceneTab;

namespace {
constexpr int32_t NO_SOUND = -1, LEADER_TEXT_LENGTH = 30;

bool IsArena() {
    auto list = MenuListStack::NowArgument();
    return list && list->m_UseTabType == MenuListStack::eUseTabType::SCOUT_ARENA_UNIT_ONLY_MULTI;
}
const OwnerChara* OwnerOf(int64_t dbId) {
    auto* card =
        IsArena() ? ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(dbId) : GameUser::GetOwnerCharaFromDbIdOrNull(dbId);
    return card ? card->POwnerChara() : nullptr;
}
}  // namespace

bool ListPanelUnit01Layout::InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) {
    if (!ListPanelLayout::InitializeFromLayout(layout, uvMan)) return false;
    m_EffImage = Find("img_mw_list_comparison");
    m_EditImage = Find("img_mw_list_edit");
    m_QuestTargetImage = Find("img_mw_list_que");
    Show(m_QuestTargetImage, false);
    for (auto& button : m_ButtonList)
        if (button) button->SetOnClickSeReq(NO_SOUND);
    SetSelectStateClear();
    SetEditImage();
    m_IsReady = true;
    return true;
}

CardGageLayout* ListPanelUnit01Layout::Gage() const { return m_ILayout ? m_ILayout->m_GageLayout : nullptr; }

// --- What it shows

void ListPanelUnit01Layout::SetCardLayout(Ptr<CardILayout> icon) {
    if (!m_ILayout && icon) {
        m_ILayout = std::move(icon);
        Nest(m_ILayout->RootLayout(), "res_card_i");
        m_ILayout->SetPicture();
    }
    Tint();
}
void ListPanelUnit01Layout::Tint(float dark) {
    if (m_ILayout) ListPanelLayout::Tint(m_ILayout->RootLayout(), "sub_res_card_i", m_Enable ? 1.0f : dark);
}

void ListPanelUnit01Layout::SetUnitId(int32_t id, int64_t dbId, int64_t compareDbId) {
    using Leader = CardILayout::eDispLeaderType;
    m_UserId = id;
    m_DbId = dbId;
    Show(m_EffImage, dbId == compareDbId);
    Tint();
    const OwnerChara* owner = OwnerOf(dbId);
    auto list = MenuListStack::NowArgument();
    const CardMarks marks = list ? list->marks : CardMarks{};
    Show(m_QuestTargetImage,
         owner && marks.person >= 0 && owner->GetMasterParam(ParamChara::PERSONAL_ID) == marks.person);
    if (m_IsReady) SetEditImage();
    if (!m_ILayout) return;
    const Mode mode = list ? list->use : Mode::ALL_LIST;
    const Tab next = list ? list->tab : Tab::NONE;
    const Leader leader = next == Tab::SCENE_PVP_TOP    ? Leader::NONE
                          : mode == Mode::GVG_CORP      ? Leader::GVG
                          : mode == Mode::DISPATCH_CORP ? Leader::DISPATCH
                          : mode == Mode::ALL_LIST      ? Leader::ALL
                                                        : Leader::QUEST;
    m_ILayout->SetBoostIconDispFlg(marks.boosts);
    if (IsArena())
        m_ILayout->SetScoutArenaUnitDbid(dbId, leader);
    else
        m_ILayout->SetUnitDbid(dbId, leader);
    if (list && list->tab == Tab::SCENE_PVP_TOP && owner)
        m_ILayout->SetPvPBonusIcon(PvPMgr::Instance()->GetCorpBonusData(owner->DataID()));
}
void ListPanelUnit01Layout::SetUnitId(int32_t id, int64_t dbId) {
    SetUnitId(id, dbId, -1);
    if (!m_ILayout) return;
    m_ILayout->SetBoostIconDispFlg(true);
    m_ILayout->SetUnitDbid(dbId, CardILayout::eDispLeaderType::ALL);
}

void ListPanelUnit01Layout::SetChangeMode() {
    const OwnerChara* owner = OwnerOf(m_DbId);
    auto* chara = owner ? owner->GetMasterParam() : nullptr;
    SetText(0, chara ? chara->GetCardName() : "");
    SetTextBestFit(0, true, 24, 14);
    if (m_BtnTab != MenuListStack::eBtnTab::HELPER_CHANGE || !chara) return;
    for (auto [text, value] : {std::pair{1, GameMessage::GetComMes(common_UnitListPanel001)},
                               {2, ToText(owner->Level())},
                               {3, std::string()},
                               {4, std::string()},
                               {5, UtilGame::GetNumberMsgComma(owner->GetBattlePower(owner->Level(), true))},
                               {6, owner->GetLeaderAbilityContentTextCut(LEADER_TEXT_LENGTH)},
                               {7, GameMessage::GetComMes(common_FightingPower)}})
        SetText(text, value);
    SetTextBestFit(6, true, 20, 19);
}

void ListPanelUnit01Layout::CardUpdate() {
    if (m_ILayout) m_ILayout->SetPicture();
    Tint(0.5f);
}

// --- Its marks

void ListPanelUnit01Layout::SetEditSlice(const char* slice, bool shown) {
    bool found = m_UvList && m_UvList->GetUVData(slice);
    for (auto& image : m_EditImage) LayoutUGUIUtility::ShowSlice(image, m_UvList, slice);
    Show(m_EditImage, shown && found);
}
void ListPanelUnit01Layout::SetEditImage() { SetEditSlice("img_mw_list_edit_00", false); }
void ListPanelUnit01Layout::ChangeSameGroupTexture() { SetEditSlice("img_mw_list_edit_07", m_IsDispEditImage); }
void ListPanelUnit01Layout::SetDispEditImage(bool visible) {
    m_IsDispEditImage = visible;
    Show(m_EditImage, visible);
}
void ListPanelUnit01Layout::SetTargetImage(bool value) {
    m_IsTargetImage = value;
    Show(m_QuestTargetImage, value);
}

// --- Choosing

void ListPanelUnit01Layout::ChangeState(bool flag) { Show(m_SelectCursorImage, flag); }
void ListPanelUnit01Layout::SetSelectStateClear() {
    Show(m_EffImage, false);
    ListPanelLayout::SetSelectStateClear();
}
void ListPanelUnit01Layout::SelectCardNo(int32_t no) {
    ChangeState(no != -1);
    Show(m_Multi_SelectNoImage, true);
    ShowNumber(no);
}
void ListPanelUnit01Layout::SetSelectState(bool flag, bool playSe) {
    if (!flag) m_SelectNo = -1;
    auto list = MenuListStack::NowArgument();
    const bool numbers = list && list->count != 1;
    if (auto ask = SelectUnitAction2) {
        if (flag == m_IsSelect || !ask(m_DbId, flag, playSe, false)) return;
        m_IsSelect = flag;
        if (numbers) ContSelectStateUpdate();
    } else {
        m_IsSelect = flag;
        if (m_IsTargetImage && numbers) ContSelectStateUpdate();
        if (auto tell = SelectUnitAction) tell();
    }
}

void ListPanelUnit01Layout::CheckBtnDecide(eUiBtnType button) {
    auto list = MenuListStack::NowArgument();
    const bool partner = list && list->use == Mode::LIMIT_BREAK;
    auto* dialog = GameUiDialogMain::Instance();
    if (button != eUiBtnType::Btn00 || (partner && dialog && dialog->GetDialogInitialize())) return;
    if (m_Enable) return SetSelectState(!m_IsSelect, true);
    if (!partner) return;
    constexpr int32_t WHY[] = {0, 2424, 2425, 2426, 2427, 2428, 2429, 2430, 2623, 0, 0, 2706};  // by eUseCharaFilter
    const int32_t filter = CallbackUnitSelectFilter(m_DbId);
    if (const int32_t text = filter >= 0 ? WHY[filter] : 0)
        dialog->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, GameMessage::GetComMes(text));
}

ListPanelUnit01Layout::eUseCharaFilter ListPanelUnit01Layout::CallbackUnitSelectFilter(int64_t dbId) {
    using Filter = eUseCharaFilter;
    if (dbId < 0) return Filter::NONE;
    if (GameUser::Corps().CheckCharacterCoop(dbId)) return Filter::STORY_CORPS;
    if (GameUser::GvGCorps().CheckCharacterCoop(dbId)) return Filter::GVG_CORPS;
    if (GameUser::RaidCorps().CheckCharacterCoop(dbId)) return Filter::RAID_CORPS;
    if (GameUser::TowerCorps().CheckCharacterCoop(dbId)) return Filter::TOWER_CORPS;
    if (std::ranges::count(GameUser::m_FavoriteCharaList, dbId)) return Filter::FAVORITE_CHARA;
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(dbId);
    if (!card || CharacterUtils::IsSetSupportDeck(dbId) || CharacterUtils::IsHaveSupportChara(dbId))
        return Filter::NO_FILTER;
    if (card->POwnerChara()->FavoriteFlag() == 1) return Filter::FAVORITE_LOCK;
    if (GameUser::Town().CheckCharacterCoop(dbId)) return Filter::TOWN_CORPS;
    if (GameUser::m_UserAvaterId == dbId) return Filter::AVATER_CHARA;
    if (GameUser::m_UserReserveId == dbId) return Filter::HELPER_CHARA;
    return Filter::NO_FILTER;
}

void ListPanelUnit01Layout::SetCallBackUpdateAction(const UiButtonHandler& update) {
    ListPanelLayout::SetCallBackUpdateAction(update, m_UserId);
}
void ListPanelUnit01Layout::Release() {
    UtilGame::SafeRelease(m_ILayout);
    SelectUnitAction = {};
    SelectUnitAction2 = {};
}
