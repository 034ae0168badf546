#include "features/gvg/battle/GvGBtlCells.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/ParamAbility.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/core/GvGCommands.h"
#include "ui/GameUiObject.h"

namespace {
using State = GvGBtlStateContext;
using P = ParamOugi::eParam;
constexpr auto BTN = eUiBtnType::Btn00;
constexpr Color GREY{0.63f, 0.63f, 0.63f, 1};
State& TheState() { return *State::Instance(); }

// Whom an effect serves, on four marks: the guild, the party, attackers, defenders.
void ShowTargets(GameUiObject& ui, const ParamOugi& ougi) {
    enum { PARTY_ALL = 1, GUILD_ALL, PARTY_ATK, PARTY_DEF, GUILD_ATK, GUILD_DEF };
    bool guild = false, party = false, attack = false, defence = false;
    for (int32_t column : {P::EFFECT_TARGET, P::EFFECT2_TARGET}) {
        int32_t target = ougi.GetParam(column);
        guild |= target == GUILD_ALL || target == GUILD_ATK || target == GUILD_DEF;
        party |= target == PARTY_ALL || target == PARTY_ATK || target == PARTY_DEF;
        attack |= target == PARTY_ALL || target == GUILD_ALL || target == PARTY_ATK || target == GUILD_ATK;
        defence |= target == PARTY_ALL || target == GUILD_ALL || target == PARTY_DEF || target == GUILD_DEF;
    }
    ui.SetImageDisp("img_m_gvg_class_01", guild);
    ui.SetImageDisp("img_m_gvg_class_02", party);
    ui.SetTextureSlice("img_m_gvg_class_03", attack ? "img_m_gvg_class_03" : "img_m_gvg_class_03_off");
    ui.SetTextureSlice("img_m_gvg_class_04", defence ? "img_m_gvg_class_04" : "img_m_gvg_class_04_off");
}

// The guild's rank from which on an order of the list may be given.
int32_t NeededRank(int32_t row) {
    enum { RANK, EFFECT_TYPE = 4, MORE_ORDERS = 7 };
    if (row < TheState().UnlockOrderNum) return 1;
    int32_t rank = 1, found = 0;
    for (const auto& entry : GameParam::GetGuildRankAllData()) {
        if (entry[EFFECT_TYPE] != MORE_ORDERS) continue;
        rank = entry[RANK];
        if (++found > row - 2) break;
    }
    return rank;
}
}  // namespace

void GvGBtlCell::Listen(const ScrollValue& item) {
    m_UiObject->AfterClick(Late(this, [this, item](eUiBtnType type) {
        if (type == BTN && m_OnClick) m_OnClick(item);
    }));
}

void MenuGvGBtlCellOugiSelectDialog::ShowOugi(const ScrollValue& item) {
    auto* shown = item.Get<GvG::sOugi>();
    auto* ougi = shown ? GameParam::GetOugiFromDataIdOrNull(shown->ABILITY_ID) : nullptr;
    if (!ougi) return m_UiObject->SetActive(false);
    m_Ougi = *shown;
    Listen(item);
    m_UiObject->SetActive(true);
    m_UiObject->SetText(0, ougi->GetName());
    m_UiObject->SetText(1, ougi->GetContent(m_Ougi.LEVEL));
    m_UiObject->SetBtnText(BTN, ComMes(common_GvGBtlButton_Invocation));
    LayoutCache::GetIconOugi(ougi->GetParam(P::ICON_NO), m_UiObject->GetRawImageEx("res_hg_0000"));
    m_NowState = TheState().IsEnableOugi(m_Ougi) == eOugiEnableState::Enable;
    m_UiObject->SetButtonForceOff(BTN, m_NowState);
}

void MenuGvGBtlCellOugiSelectDialog::UpdateCell() {
    if (m_Ougi.ABILITY_ID == 0 || !m_UiObject) return;
    auto& state = TheState();
    auto answer = state.IsEnableOugi(m_Ougi);
    bool isUsable = answer == eOugiEnableState::Enable;
    if (isUsable != std::exchange(m_NowState, isUsable)) m_UiObject->SetButtonForceOff(BTN, isUsable);
    if (GameParam::IsGoureiOugi(m_Ougi.ABILITY_ID)) return;
    bool isLocked = answer == eOugiEnableState::EnemyDuringCoercionGourei;
    m_UiObject->SetLayerDisp("sub_m_gvg_hg_pnl_r_00_set_m_gvg_hg_btn_lock", isLocked);
    if (!isLocked) return;
    for (auto& during : state.GuildBtlInfoEnemy().OugiDuringMargeListToGuild)
        if (during.ougi.ABILITY_ID == State::COERCION_GOUREI_ID) {
            int64_t rest = std::max<int64_t>(during.ougi.GetTimeLimitSeconds() - State::GetNowUnixTime(), 0);
            m_UiObject->SetText(4, ComMes(common_GvGBtlOugiDialogCell_LockByGourei));
            m_UiObject->SetText(5, ToText(rest / 60) + ":" + ToTextPadded(static_cast<int32_t>(rest % 60), 2));
        }
}

void MenuGvGBtlCellOugi::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_gvg/sub_m_gvg_hg_pnl_r_00_layout_root");
}
void MenuGvGBtlCellOugi::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    constexpr int32_t HIGH_LEVEL = 5;
    ShowOugi(item);
    if (auto* ougi = GameParam::GetOugiFromDataIdOrNull(m_Ougi.ABILITY_ID)) ShowTargets(*m_UiObject, *ougi);
    std::string level = ToText(m_Ougi.LEVEL);
    m_UiObject->SetText(2, ComMes(common_GvGBtlOugiDialogCell_NeedPoint, {m_Ougi.HG}));
    m_UiObject->SetText(3, ComMes(common_GvGBtlOugiDialogCell_Level,
                                  {m_Ougi.LEVEL >= HIGH_LEVEL ? "<color=#fff000>" + level + "</color>" : level}));
    m_UiObject->SetLayerDisp("sub_m_gvg_hg_pnl_r_00_set_m_gvg_hg_btn_lock", false);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void MenuGvGBtlCellGourei::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_gvg/sub_m_gvg_hg_pnl_l_00_layout_root");
}
void MenuGvGBtlCellGourei::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    constexpr const char *PANEL = "sub_m_gvg_hg_pnl_l_00_set_m_gvg_hg_pnl_l_00",
                         *BUTTON = "sw_set_m_gvg_hg_pnl_l_00_con_btn_00";
    ShowOugi(item);
    auto& guild = TheState().GuildBtlInfoOwner();
    int32_t row = GetSize().y > 0 ? ToInt(offsetY / GetSize().y + 0.5f) : 0, rank = NeededRank(row);
    bool isLocked = guild.GuildRank() < rank;
    int32_t post = GameUser::GuildPost();
    bool mayOrder = State::IsPvE() || (post >= 1 && post <= 3);  // the boss and his deputies
    for (const char* lock : {"img_m_gvg_round_rule_l", "img_m_gvg_top_lock"}) m_UiObject->SetImageDisp(lock, isLocked);
    m_UiObject->SetText(4, isLocked ? ToText(rank) : "");
    m_UiObject->SetLayerColor(PANEL, isLocked || !mayOrder ? GREY : Color{1, 1, 1, 1});
    m_UiObject->SetText(2, mayOrder ? "" : ComMes(common_GvGBtlOugiDialogCell_EnablePost));
    m_UiObject->SetText(3, "");
    m_UiObject->SetLayerDisp(BUTTON, mayOrder);
    auto* ougi = GameParam::GetOugiFromDataIdOrNull(m_Ougi.ABILITY_ID);
    int32_t need = ougi ? ougi->GetParamNeedPoint(m_Ougi.LEVEL) : 0;
    m_UiObject->SetText(
        5, std::string(guild.GoreiCount() < need ? "<color=red>" : "<color=#ffe400>") + ToText(need) + "</color>");
    UpdateOffset(scrollRect, offsetX, offsetY);
}

// --- A member

void MenuGvGBtlCellGuildStatusDialog::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_gvg/sub_m_gvg_status_layout_root");
}
void MenuGvGBtlCellGuildStatusDialog::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX,
                                           float offsetY) {
    constexpr const char* STATES[] = {"img_m_gvg_status_01", "img_m_gvg_status_03", "img_m_gvg_status_04",
                                      "img_m_gvg_status_02"};
    auto* shown = item.Get<GvG::GET_SENKYOU::PLAYER>();
    m_UiObject->SetActive(shown);
    if (!shown) return;
    Listen(item);
    bool hasPost = shown->POST >= 1 && shown->POST <= 4;
    m_UiObject->SetImageDisp("img_m_gvg_yaku", hasPost);
    if (hasPost) m_UiObject->SetTextureSlice("img_m_gvg_yaku", "img_m_gvg_yaku_0" + ToText(shown->POST));
    for (auto [image, state] :
         {std::pair{"img_m_gvg_status_1", shown->STATE_OFFENSE}, {"img_m_gvg_status_2", shown->STATE_DEFENSE}}) {
        bool isKnown = state >= 1 && state <= 4;
        m_UiObject->SetImageDisp(image, isKnown);
        if (isKnown) m_UiObject->SetTextureSlice(image, STATES[state - 1]);
    }
    m_UiObject->SetTextureSlice("img_m_gvg_status_05", shown->IS_PROXY ? "img_m_gvg_status_05" : "img_m_gvg_status_fr");
    auto* player = TheState().GetPlayerInfo(shown->USER_ID);
    m_UiObject->SetText(0, player ? player->Name : "");
    m_UiObject->SetText(1, ToText(shown->POINT) + "Pt");
    UpdateOffset(scrollRect, offsetX, offsetY);
}
