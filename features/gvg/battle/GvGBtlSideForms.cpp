#include "features/gvg/battle/GvGBtlSideForms.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "features/guild/GuildData.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtl.h"
#include "ui/GameUiObject.h"

namespace {
using State = GvGBtlStateContext;
State& TheState() { return *State::Instance(); }
std::string NameOf(int64_t player) {
    auto* info = TheState().GetPlayerInfo(player);
    return info ? info->Name : "";
}
constexpr GvGDigits POINTS{"img_m_gvg_combo_num_0_", "abcde", "img_m_gvg_combo_num_"};
constexpr const char *DEFENCE_HIT = "sw_set_main_btn_r_bc_anim_m_gvg_bom",
                     *DEFENCE_WON = "sw_set_main_btn_r_bc_anim_m_gvg_unit_dif_win";
}  // namespace

// --- A strike

bool MenuGvGBtlFormAttackEffect::DefenseAction::Exec() {
    m_WaitTimer -= Clock::FrameSeconds();
    if (m_AnimType != EnAnimType::StartDefence && !std::exchange(m_IsHit, true)) {
        GameSound::Instance()->PlaySeBattle(eSeBattle::ATK_HIT_POSITIVE);
        m_WaitTimer = m_AnimType == EnAnimType::Lose ? 1 : 0;
    }
    if (m_WaitTimer > 0) return false;
    if (m_AnimType == EnAnimType::Lose) GameSound::Instance()->PlaySeBattle(eSeBattle::PARTY_DEAD);
    return true;
}

void MenuGvGBtlFormAttackEffect::StartAttack(int32_t attackerGuild, int64_t attackerID, int64_t defenderID,
                                             int32_t points, int32_t defeated, bool isDefenseSuccess) {
    bool isUser = TheState().PlayerInfoOwner && TheState().PlayerInfoOwner->UserID == defenderID;
    if (defeated < 1 && !isUser) return Skip();
    ePart part = attackerGuild == State::eGuild::OWNER ? GameUiAttackOther : GameUiAttackEnemy;
    auto& ui = Ui(part);
    m_Panel.Start(m_Res, part);
    m_Res->m_ImageCutin1->Show(TheState().GetCharaID(attackerID), ui);
    ui.SetText(0, NameOf(attackerID));
    ui.SetTextureSlice("img_m_gvg_btl_pt_num_s_0", "img_m_gvg_btl_pt_num_s_" + ToText(std::clamp(defeated, 0, 9)));
    SetDigits(ui, POINTS, points);
    if (attackerGuild == State::eGuild::OWNER)
        m_Panel.m_OnOut = [] { State::m_GvGBtlFState = EnGvGBtlFState::BattleResultEnd; };
    if (!isUser) return;
    m_Panel.m_OnIn = [this] {
        Ui(LayoutMainRT_BC).SetSibilingLayerAnime(DEFENCE_HIT, "s_01", "e_01", false);
        float wait = 0;
        for (auto* unit : TheState().Units(OwnerGvGCorps::eCorpType::DEFENCE)) {
            if (unit->BeforeHP > 0) m_DefenseActionList.push_back({DefenseAction::EnAnimType::StartDefence, wait});
            wait += 0.1f;
        }
    };
    m_Panel.m_OnStayed = [this, isDefenseSuccess] {
        StartLoseExplosionAction();
        if (isDefenseSuccess) Ui(LayoutMainRT_BC).SetSibilingLayerAnime(DEFENCE_WON, "s_00", "e_00", false);
    };
}

void MenuGvGBtlFormAttackEffect::StartLoseExplosionAction() {
    using Type = DefenseAction::EnAnimType;
    for (auto* unit : TheState().Units(OwnerGvGCorps::eCorpType::DEFENCE))
        if (unit->BeforeHP != unit->HP)
            m_DefenseActionList.push_back({unit->BeforeHP >= 1 && unit->HP <= 0 ? Type::Lose : Type::Damage});
}
bool MenuGvGBtlFormAttackEffect::ExecuteDefenseAction() {
    std::erase_if(m_DefenseActionList, [](auto& action) { return action.Exec(); });
    return m_DefenseActionList.empty();
}
bool MenuGvGBtlFormAttackEffect::UpdateAttack() {
    bool isOver = m_Panel.Update();
    return ExecuteDefenseAction() && isOver;
}
void MenuGvGBtlFormAttackEffect::Skip() { m_Panel.Skip(); }

// --- Somebody joins, an order is earned

void MenuGvGBtlFormEntryEffect::StartEffect(int32_t guild, int64_t playerID, int32_t charaID, int32_t post) {
    ePart part = guild == State::eGuild::OWNER ? GameUiEntryOther : LayoutEntryEnemy;
    auto& ui = Ui(part);
    m_Panel.Start(m_Res, part);
    m_Res->m_ImageCutin1->Show(charaID, ui);
    ui.SetText(0, NameOf(playerID));
    ui.SetText(1, post == MenuGvGBtl::EnPost::その他 ? ComMes(common_Others) : GuildData::PostName(post));
}

void MenuGvGBtlFormFrontGoreiCount::Start(int32_t guild, int64_t userID, int32_t count) {
    ePart part = guild == State::eGuild::OWNER ? LayoutGoreiUpOwner : LayoutGoreiUpEnemy;
    m_Panel.Start(m_Res, part, true);
    m_Res->m_ImageCutin1->Show(TheState().GetCharaID(userID), Ui(part));
    int32_t step = State::m_SystemGoreiCountUpValue;
    SetDigits(Ui(part), POINTS, step > 0 ? count / step * step : 0);
}

// --- Special moves

void MenuGvGBtlFormOugiEffect::Init() {
    for (auto part : {LayoutOugiEffect, GameUiMissionComplete, GameUiMissionFail}) Ui(part).SetActive(false);
}

void MenuGvGBtlFormOugiEffect::StartEffect(int32_t guild, int64_t playerID, int32_t charaID, int32_t ougiID,
                                           int32_t ougiLevel, bool isOwner, int32_t variation) {
    using P = ParamOugi::eParam;
    m_State = DONE;
    auto* ougi = GameParam::GetOugiFromDataIdOrNull(ougiID);
    if (!ougi || GameParam::IsKachikomiOugi(ougiID)) return;  // raids have a show of their own
    if (variation == MenuGvGBtl::eOugiVariation::お題達成) return StartMission(guild, ougi->GetContent(ougiLevel));
    bool isOrder = ougi->GetParam(P::IS_GOUREI) > 0, isOwn = guild == State::eGuild::OWNER;
    if (!isOwner) {
        ePart part = isOrder ? (isOwn ? LayoutGoreiOther : LayoutGoreiEnemy)
                     : isOwn ? LayoutOugiOther
                             : LayoutOugiEnemy;
        m_Panel.Start(m_Res, part);
        m_Res->m_ImageCutin1->Show(charaID, Ui(part));
        Ui(part).SetText(0, NameOf(playerID));
        Ui(part).SetText(1, ougi->GetName());
        m_State = SIDE;
        return;
    }
    auto& ui = Ui(LayoutOugiEffect);
    m_Res->m_ImageCutin1->Show(charaID, ui);
    ui.SetText(0, ougi->GetName());
    ui.SetText(1, ougi->GetContent(ougiLevel));
    auto* chara = GameParam::GetCharaFromDataIdOrNull(charaID);
    if (auto* person = chara ? chara->GetPerson() : nullptr) {
        constexpr int32_t FEMALE = 1, FIRST_LINE = 1741;
        bool isFemale = person->GetParam(ParamPerson::GENDER) == FEMALE;
        ui.SetText(2, ComMes(FIRST_LINE + 2 * isFemale + std::clamp(person->GetParam(ParamPerson::MSG_PTN), 0, 1)));
    }
    LayoutCache::GetIconOugi(ougi->GetParam(P::ICON_NO), ui.GetRawImageEx("res_hg"));
    for (const char* title : {"img_m_gvg_btl_txt_03_b", "img_m_gvg_btl_txt_03_b_eff"})
        ui.SetTextureSlice("layer", isOrder ? "img_m_gvg_btl_txt_03_b" : "img_m_gvg_btl_txt_03", title);
    m_State = OWN_LOAD;
}

void MenuGvGBtlFormOugiEffect::StartMission(int32_t guild, const std::string& effect) {
    int32_t mission = TheState().CompMissionIndex();
    bool isOwn = guild == State::eGuild::OWNER;
    m_Banner = isOwn ? GameUiMissionComplete : GameUiMissionFail;
    auto& ui = Ui(m_Banner);
    if (isOwn) {
        if (mission >= 0) ui.SetText(0, TheState().GetMissionBody(mission));
        ui.SetText(1, effect);
    } else {
        ui.SetText(0, ComMes(common_EnemyTaskDone));
        ui.SetText(1, "");
    }
    auto* sound = GameSound::Instance();
    sound->PlaySeSys(isOwn ? eSeSys::GVG_MISSION_SUCCEED : eSeSys::GVG_MISSION_FAILED);
    if (!isOwn) sound->PlaySeSys(eSeSys::LEVELDOWN);
    ui.SetActive(true);
    m_Res->Play(m_Banner, "s_00", "e_00");
    m_State = BANNER;
}

bool MenuGvGBtlFormOugiEffect::UpdateEffect() {
    constexpr float STAY_SEC = 0.7f;
    switch (m_State) {
        case SIDE:
            if (m_Panel.Update()) m_State = DONE;
            break;
        case OWN_LOAD:
            if (!m_Res->m_ImageCutin1->IsReady()) break;
            GameSound::Instance()->PlayVoice(eVoice::BTL_OUGI);
            GameSound::Instance()->PlaySeSys(eSeSys::GVG_CUTIN);
            Ui(LayoutOugiEffect).SetActive(true);
            m_Res->Play(LayoutOugiEffect, "s_00", "e_00");
            m_State = OWN_PLAY;
            break;
        case OWN_PLAY:
            if (m_Res->IsPlaying(LayoutOugiEffect)) break;
            m_WaitTimer = 0;
            m_State = OWN_STAY;
            break;
        case OWN_STAY:
            m_WaitTimer += Clock::FrameSeconds();
            if (m_WaitTimer <= STAY_SEC) break;
            State::m_GvGBtlFState = EnGvGBtlFState::OugiExecuteEnd;
            Ui(LayoutOugiEffect).SetActive(false);
            m_State = DONE;
            break;
        case BANNER:
            if (m_Res->IsPlaying(m_Banner)) break;
            Ui(m_Banner).SetActive(false);
            m_State = DONE;
            break;
        default:
            break;
    }
    return m_State == DONE;
}

void MenuGvGBtlFormOugiEffect::Skip() {
    m_Panel.Skip();
    for (auto part : {LayoutOugiEffect, GameUiMissionComplete, GameUiMissionFail}) Ui(part).SetActive(false);
    m_State = DONE;
}
