#include "features/pvp/ArenaDeckEdit.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/OwnerChara.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/util/AllReady.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "ui/Ask.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType;

namespace {
constexpr const char* SIDES[] = {"sw_set_m_pvp_deckedit_base01", "sw_set_m_pvp_deckedit_base02"};
}

ArenaDeckEditForm::ArenaDeckEditForm(const Setting& setting) : HomeWindowForm({setting.layout}), m_Setting(setting) {}
ArenaDeckEditForm::~ArenaDeckEditForm() = default;

void ArenaDeckEditForm::Fill() {
    GameUiObject& ui = Window();
    for (auto& cards : m_Cards) cards = New<ArenaCardRow>(m_Setting.arena);
    for (auto [button, sound] : {std::pair{Btn::Btn00, eSeSys::CLOSE},
                                 {Btn::Scr, eSeSys::CLOSE},
                                 {Btn::Btn03, eSeSys::WINDOW_CHANGE},
                                 {Btn::Btn04, eSeSys::WINDOW_CHANGE}})
        if (auto* pressed = ui.GetButton(button)) pressed->SetOnClickSeReq(sound);
    for (Btn hidden : {Btn::Btn05, Btn::Btn06}) ui.SetButtonVisible(hidden, false);  // the defence has one deck
    for (const char* mark : {"sw_anim_m_pvp_boss_img_c_parts_boss", "sw_anim_m_pvp_leader_img_c_parts_leader"})
        ui.SetSibilingLayerAnime(mark, "logo_act", "loen_act", true);
    ui.SetBtnText(Btn::Btn00, UiMes(ui_PvPDeckEditClose));
    for (Btn members : {Btn::Btn11, Btn::Btn13}) ui.SetBtnText(members, UiMes(ui_PvPDeckEditFormation));
    ShowAuto();
    m_HeaderBack.Set(Late(this, &HomeWindowForm::Close));
    m_ChatHidden.Set(true);
    GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
}
bool ArenaDeckEditForm::IsFilled() const { return AllReady(m_Cards); }
void ArenaDeckEditForm::FillList() {
    for (int32_t kind : {eKind::ATTACK, eKind::DEFENCE}) m_Cards[kind]->PutInto(Window(), SIDES[kind]);
    ShowDecks();
}
void ArenaDeckEditForm::ContRelease() {
    m_HeaderBack.Clear();
    for (auto& row : m_Cards) UtilGame::SafeRelease(row);
    HomeWindowForm::ContRelease();
}

// --- What is shown

OwnerChara* ArenaDeckEditForm::Chara(int64_t dbid) const {
    auto* card = m_Setting.arena == eArena::PVP ? GameUser::GetOwnerCharaFromDbIdOrNull(dbid)
                                                : ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(dbid);
    return card ? card->POwnerChara() : nullptr;
}
CorpsData& ArenaDeckEditForm::Corps(eKind kind) const {
    return m_Setting.decks.CorpsList()[kind].CorpsList()[std::clamp(No(kind), 0, PvpDecks::CORPS_LIST_MAX - 1)];
}

std::string ArenaDeckEditForm::LeaderSkill(eKind kind) const {
    constexpr int32_t LENGTH = 25;
    auto* chara = Chara(Corps(kind).m_CharaDbId[0]);
    if (!chara || chara->DataID() < 1) return {};
    const int32_t id =
        chara->GetSkillParam(eSkillKind::EXLEADER, OwnerChara::SKILL_LEVEL) >= 1
            ? Extensions::Id(GameParam::ExSkillParam(), chara->DataID(), GameParamExSkill::Kind::LEADERSKILLID)
            : chara->GetMasterParam(ParamChara::LEADER_SKILL_ID);
    auto* ability = GameParam::GetLeaderAbilityFromDataIdOrNull(id);
    return ability && id >= 1 ? ability->GetContentTextwithLengthCut(1, LENGTH) : std::string();
}

void ArenaDeckEditForm::ShowDecks() {
    for (int32_t kind : {eKind::ATTACK, eKind::DEFENCE}) m_Cards[kind]->ShowOwn(Corps(eKind(kind)).m_CharaDbId, true);
    for (int32_t i = 0; i < PvpDecks::CORPS_LIST_MAX; ++i)
        Window().SetTextureSlice(
            "img_m_pvp_top_deck_indicator_0" + ToText(i + 1),
            i == No(eKind::ATTACK) ? "img_m_pvp_top_deck_indicator_red" : "img_m_pvp_top_deck_indicator_base");
    ShowTexts();
}
void ArenaDeckEditForm::ShowAuto() {
    for (const char* face : {"btn", "btn_ef"})
        Window().SetTextureSlice("btn_btl_hd_menu_03_1",
                                 GameOption::m_BtlAuto == 1 ? "btn_btl_hd_menu_03_1" : "btn_btl_hd_menu_03_3", face,
                                 "con_btn_02");
}

// --- Buttons

void ArenaDeckEditForm::PushBtn(eUiBtnType type) {
    switch (type) {
        case Btn::Btn00:
            return Close();
        case Btn::Btn01:
            return PushSpecialBtn();
        case Btn::Btn02:
            GameOption::SetBtlAuto(GameOption::m_BtlAuto != 1);
            return ShowAuto();
        case Btn::Btn03:
            return Turn(-1);
        case Btn::Btn04:
            return Turn(1);
        case Btn::Btn10:
            return Rename(eKind::ATTACK);
        case Btn::Btn12:
            return Rename(eKind::DEFENCE);
        case Btn::Btn11:
            return ChooseMembers(eKind::ATTACK);
        case Btn::Btn13:
            return ChooseMembers(eKind::DEFENCE);
        default:
            return;
    }
}

void ArenaDeckEditForm::Turn(int32_t by) {
    constexpr int32_t DECKS = PvpDecks::CORPS_LIST_MAX;
    int32_t& no = No(eKind::ATTACK);
    no = (no + by + DECKS) % DECKS;
    ShowDecks();
    if (SwitchDeckTypeTop) SwitchDeckTypeTop();
    AttackDeckSwitched();
}

void ArenaDeckEditForm::Rename(eKind kind) {
    ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), "", ComKeyboard::eHeaderType::INPUT_CORPS_NAME,
                                  Late(this,
                                       [this, kind](const ComKeyboardEventArgs& typed) {
                                           const std::string name = CutUnits(typed.Text, NAME_LENGTH);
                                           if (typed.Canceled || name.empty() || name == Corps(kind).CorpsName())
                                               return;
                                           Corps(kind).SetCorpsName(name);
                                           Save(kind);
                                       }),
                                  NAME_LENGTH, true, ComMes(common_InputDialogComment001),
                                  ComMes(common_InputDialogExp001));
}

// --- The members

int32_t ArenaDeckEditForm::SelectFilter(int64_t dbid) const {
    using Limit = CardListLayoutFormTypes::eLimitType;
    auto* chara = Chara(dbid);
    if (dbid < 0 || (chara && chara->GetMasterParam(ParamChara::CARD_TYPE) != 0)) return Limit::OTHER;
    if (chara && chara->JobType() >= 1) return Limit::AREA_CHARACTER_ANY_JOB;
    return CharacterUtils::IsSetSupportDeck(dbid) ? Limit::SUPPORT : 0;
}
bool ArenaDeckEditForm::OnSelectUnit(const std::vector<int64_t>& chosen, int64_t dbid) const {
    auto* chara = Chara(dbid);
    return chara && std::ranges::none_of(chosen, [&](int64_t id) {
               auto* other = Chara(id);
               return other && other->GetMasterParam(ParamChara::DATA_ID) == chara->GetMasterParam(ParamChara::DATA_ID);
           });
}

void ArenaDeckEditForm::ChooseMembers(eKind kind) {
    const auto members = static_cast<int32_t>(m_Cards[kind]->Count());
    const auto& ids = Corps(kind).m_CharaDbId;
    m_Edited = kind;
    ScoutArenaMgr::Instance()->m_EditingDeckType = kind;
    AskCards({.use = m_Setting.list,
              .tab = m_Setting.tab,
              .count = members,
              .chosen = {ids.begin(), ids.begin() + members},
              .limits = Late(this, &ArenaDeckEditForm::SelectFilter),
              .mayJoin = Late(this, &ArenaDeckEditForm::OnSelectUnit),
              .marks = {.boosts = m_Setting.tab != SceneHomeTypes::SceneTab::SCENE_PVP_TOP}},
             this, &ArenaDeckEditForm::Chosen);
}
void ArenaDeckEditForm::Chosen(const std::vector<int64_t>& cards) {
    if (cards.empty()) return;
    auto& ids = Corps(m_Edited).m_CharaDbId;
    ids.fill(0);
    std::ranges::copy(cards, ids.begin());
    Save(m_Edited);
}

void ArenaDeckEditForm::Cont() {
    if (m_Status.HasClosed()) ShowDecks();
}
