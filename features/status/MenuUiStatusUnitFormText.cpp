// The texts and marks of the character window.
#include <cmath>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamSkill.h"
#include "data/master/PvPParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/player/OwnerTown.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "features/events/NetTowerCache.h"
#include "features/status/MenuUiStatusUnit.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "presentation/CardLLayout.h"
#include "ui/GameUiObject.h"

namespace {
enum : int32_t {
    UNIT_LIST_PANEL_LEVEL = 208,
    LEVEL = 209,
    COOL_TIME = 210,
    NEED_POINT = 212,
    VOICE_ACTOR = 213,
    NO_SKILL = 214,
    LEVEL_NOW_MAX = 222,
    NOT_AVAILABLE = 284,
    NOT_ACQUIRED = 2002,
    TOWER_BOOST = 2622
};
std::string Grey(const std::string& text) { return ComMes(NOT_AVAILABLE, {text}); }

// As high as what it says.
void SetLongText(GameUiObject& box, int32_t number, const std::string& text, int32_t most, int32_t least) {
    box.SetText(number, text);
    box.SetTextBestFit(number, true, most, least);
    if (auto* shown = box.GetText(number)) shown->Owner()->GetRect()->SetHeight(shown->PreferredHeight());
}
void SetSteps(GameUiObject& layout, const std::string& image, const std::string& slice, int32_t count) {
    for (int32_t i = 1; i <= 4; ++i)
        layout.SetTextureSlice(image + ToTextPadded(i, 2), slice + (i <= count ? "on" : "off"));
}
}  // namespace

std::string MenuUiStatusUnitForm::Boosted(const std::string& value) const {
    return m_BoostedChara ? ComMes(TOWER_BOOST, {value}) : value;
}

void MenuUiStatusUnitForm::SetUnitInfoText() {
    auto& res = *m_StatusUnitRes;
    auto &head = *Main(Root::STATUS), &page = *res.StatusLayout(), &profile = *res.ProfileLayout();
    const std::string name = m_UnitParam->GetCardName();
    for (auto [text, message] : {std::pair{0, 1072}, {4, 301}, {5, 302}, {6, 303}, {7, 304}})
        page.SetText(text, ComMes(message));
    SetSteps(head, "img_mw_status_star_", "img_mw_status_star_", m_UnitAwake);
    SetSteps(head, "img_c_parts_meter_", "img_c_parts_meter_", m_UnitLimit);
    head.SetText(0, name);
    head.SetTextBestFit(0, true, 32, 18);
    head.SetText(1, ComMes(LEVEL, {Boosted(ToText(m_UnitLevel)), m_UnitMaxLevel}));
    head.SetText(2, m_UnitParam->GetBattleTypaeName());
    page.SetText(2, ComMes(LEVEL_NOW_MAX, {m_UnitLevel, m_UnitMaxLevel}));
    for (auto [text, stat] : {std::pair{8, ParamChara::HP},
                              {9, ParamChara::ATTACK},
                              {10, ParamChara::DEFENSE},
                              {11, ParamChara::ACT_GAUGE_SPEED}})
        page.SetText(text, Boosted(ToText(m_UnitParam->GetParamAddLevel(stat, m_UnitLevel, m_UnitAwake, m_UnitLimit))));

    auto* person = m_UnitParam->GetPerson();
    profile.SetText(0, name);
    profile.SetText(1, ComMes(VOICE_ACTOR, {person ? person->GetVoiceActor() : ""}));
    profile.SetText(2, m_UnitParam->GetFlavorText());

    SetSkillTexts();
    UpDataEquipIcon();
}

// --- Skills

void MenuUiStatusUnitForm::SetSkillTexts() {
    auto& res = *m_StatusUnitRes;
    auto &leader = *res.SubLeaderSkillLayout(), &boss = *res.SubBossSkillLayout();
    auto* ability = GameParam::GetLeaderAbilityFromDataId(SkillId(SkillKind::LEADERSKILL));
    leader.SetText(12, ability->GetName());
    leader.SetText(13, ability->GetContentText(1, false));
    LayoutCache::GetIconSkill(ability->GetIconNo(), leader.GetTexture("img_c_parts_ico_style_a"));

    const int32_t id = m_UnitParam->GetParam(ParamChara::DATA_ID);
    auto* bossRow = id < 1 ? nullptr : GameParam::GetPvPBossCharaFromCharaIdOrNull(id);
    boss.SetText(12, id < 1 || bossRow ? "" : ComMes(NO_SKILL));
    boss.SetText(13, bossRow ? bossRow->GetSkillContentText() : "");

    FillHeatAction(res.SubHeatActionLayout(), SkillKind::HEATACTION);
    FillHeatAction(res.SubHeatAction2_01Layout(), SkillKind::HEATACTION);
    FillHeatAction(res.SubHeatAction2_02Layout(), SkillKind::HEATACTIONB);
    FillOugi(res.SubOugiLayout(), SkillId(SkillKind::OUGI));
    FillOugiFrame();
    FillAbility(res.SubAbilityALayout(), SkillKind::ABILITYA, "img_c_parts_ico_style_d");
    FillAbility(res.SubAbilityBLayout(), SkillKind::ABILITYB, "img_c_parts_ico_style_e");
    FillAbility(res.SubAbilityCLayout(), SkillKind::ABILITYC, "img_c_parts_ico_style_f");
    FillBattleSkill(res.SubBtlSkillLayout());
}

void MenuUiStatusUnitForm::FillHeatAction(GameUiObject* box, SkillKind kind) const {
    const sSkillLevel& level = m_SkillLevel[kind];
    auto* skill = GameParam::GetSkillFromDataId(SkillId(kind));
    box->SetText(14, skill->GetName());
    box->SetText(15, ComMes(UNIT_LIST_PANEL_LEVEL, {level.Shown(), level.Max}));
    box->SetText(16, ComMes(COOL_TIME, {skill->GetParam(ParamSkill::COOL_TIME) / 1000}));
    box->SetText(32, ToInt(std::ceil(static_cast<float>(-skill->GetParam(ParamSkill::HEAT_GAUGE)) / 100)));
    SetLongText(*box, 18, skill->GetContentText(level.Shown()), 20, 18);
    LayoutCache::GetIconSkill(skill->GetIconNo(), box->GetTexture("img_c_parts_ico_style_b"));
}

void MenuUiStatusUnitForm::FillBattleSkill(GameUiObject* box) const {
    const sSkillLevel& level = m_SkillLevel[SkillKind::SKILLATTACK];
    const int32_t id = SkillId(SkillKind::SKILLATTACK);
    const bool none = id < 1;
    auto* skill = GameParam::GetSkillFromDataId(id);
    const std::string content = skill->GetContentText(level.Shown());
    box->SetText(28, none ? Grey(skill->GetName()) : skill->GetName());
    box->SetText(29, none ? "" : ComMes(UNIT_LIST_PANEL_LEVEL, {level.Shown(), level.Max}));
    box->SetText(30, none ? "" : ComMes(COOL_TIME, {skill->GetParam(ParamSkill::COOL_TIME) / 1000}));
    SetLongText(*box, 31, none ? Grey(content) : content, 20, 19);
    LayoutCache::GetIconSkill(none ? 0 : skill->GetIconNo(), box->GetTexture("img_c_parts_ico_style_f"));
}

void MenuUiStatusUnitForm::FillAbility(GameUiObject* box, SkillKind kind, const char* icon) const {
    const int32_t id = SkillId(kind), level = m_SkillLevel[kind].Shown();
    const bool none = id < 1, acquired = level >= 1;
    auto* ability = GameParam::GetAbilityFromDataId(id);
    const std::string name = none ? ComMes(NO_SKILL) : ability->GetName(),
                      content = none ? "" : ability->GetContentText(level, false);
    box->SetText(22, none || acquired ? name : Grey(name));
    box->SetText(23, none       ? ""
                     : acquired ? ComMes(UNIT_LIST_PANEL_LEVEL, {level, m_SkillLevel[kind].Max})
                                : ComMes(NOT_ACQUIRED));
    box->SetText(24, acquired ? content : Grey(content));
    LayoutCache::GetIconSkill(none ? 0 : ability->GetIconNo(), box->GetTexture(icon));
}

// --- Secret skills: one box, or a frame with two of which one is in use

void MenuUiStatusUnitForm::FillOugi(GameUiObject* box, int32_t id) const {
    const bool none = id < 1;
    auto* ougi = GameParam::GetOugiFromDataId(id);
    box->SetText(19, none ? ComMes(NO_SKILL) : ougi->GetName());
    box->SetText(20, none ? "" : ComMes(NEED_POINT, {ougi->GetParamNeedPoint(1)}));
    box->SetText(21, none ? "" : ougi->GetContent2Lines(1));
    box->SetTextBestFit(21, true, 24, 18);
    LayoutCache::GetIconOugi(none ? 0 : ougi->GetParam(ParamOugi::eParam::ICON_NO),
                             box->GetTexture("img_c_parts_ico_style_c"));
}
void MenuUiStatusUnitForm::FillOugiFrame() {
    auto* window = MenuUiStatusUnit::Instance();
    const size_t first = window && window->ActivatingOugi() == -1 ? 2 : 0;
    FillOugi(m_StatusUnitRes->m_SubOugi2Layout[first], SkillId(SkillKind::OUGI));
    FillOugi(m_StatusUnitRes->m_SubOugi2Layout[first + 1], m_UnitParam->GetParam(ParamChara::OUGI_2_ID));
}

void MenuUiStatusUnitForm::SwitchOugiFrame(bool includeOugi2Frame) {
    m_StatusUnitRes->SubOugiFrameLayout()->SetActive(includeOugi2Frame);
    m_StatusUnitRes->SubOugiLayout()->SetActive(!includeOugi2Frame);
}

void MenuUiStatusUnitForm::UpdateOugiFrame() {
    static constexpr const char *FIRST = "sub_mw_status_unit_ougi2_02", *SECOND = "sub_mw_status_unit_ougi2_01";
    auto* window = MenuUiStatusUnit::Instance();
    if (!window) return;
    auto& frame = *m_StatusUnitRes->SubOugiFrameLayout();
    auto& boxes = m_StatusUnitRes->m_SubOugi2Layout;
    for (auto& box : boxes) frame.RemoveLayout(FIRST, box);
    const int32_t now = window->ActivatingOugi(), before = window->ActivatingOugiBackUp();
    if (now != -1 && now != before) {
        // Made without a choice, the second box has the look of the one in use.
        if (before != -1 || now != 1) std::swap(boxes[0], boxes[1]);
        window->SetActivatingOugiBackUp(now);
    }
    const size_t first = now == -1 ? 2 : 0;
    frame.SetAddLayout(FIRST, boxes[first]);
    frame.SetAddLayout(SECOND, boxes[first + 1]);
    if (!m_UnitParam) return;
    FillOugiFrame();
    // What belongs to the first skill follows it into its new box.
    SetExLook();
    auto* card = m_UnitDbId < 1 || m_IsCloseUnitEditBtn ? nullptr : GameUser::GetOwnerCharaFromDbIdOrNull(m_UnitDbId);
    if (!card) return;
    m_StatusUnitRes->SetExSkillButtonVisible(*card);
    SetExButtons();
}

// --- Where the card is used

void MenuUiStatusUnitForm::SetCorpText(bool visible) {
    auto& marks = *Main(Root::CORP);
    const int64_t id = m_UnitDbId;
    const auto show = [&](const std::string& name, bool shown) { marks.SetImageDisp(name, shown); };
    using Side = OwnerGvGCorps::eCorpType;
    bool corps[5]{}, leads[4]{};
    if (visible) {
        auto& gvg = GameUser::GvGCorps();
        auto& own = GameUser::Corps();
        corps[0] = own.CheckCharacterCoop(id);
        corps[1] = gvg.CheckCharacterCoop(Side::ATTACK, id) || gvg.CheckCharacterCoop(Side::DEFENCE, id);
        corps[2] = GameUser::Town().CheckCharacterCoop(id);
        corps[3] = CharacterUtils::IsSetSupportDeck(id);
        corps[4] = id == GameUser::UserHelperId();
        for (int32_t i = 0; i < static_cast<int32_t>(own.CorpsList().size()); ++i)
            leads[0] |= own.GetLeaderDbId(i) == id;
        auto* selected = gvg.Corps();
        leads[1] = selected &&
                   (selected->GetLeaderCharaId(Side::ATTACK) == id || selected->GetLeaderCharaId(Side::DEFENCE) == id);
        for (int32_t i = 0; i < 5; ++i) {
            auto party = GameUser::Town().GetDispatchCorpDbIdList(i);
            leads[2] |= !party.empty() && party[0] == id;
        }
    }
    static constexpr const char* CORPS[] = {"01", "02", "03", "04", "06"};
    for (size_t i = 0; i < std::size(CORPS); ++i) {
        const std::string name = std::string("img_c_parts_org_") + CORPS[i];
        if (visible) marks.SetTextureSlice(name, corps[i] ? name : name + "_off");
        show(name, visible);
    }
    for (size_t i = 0; i < std::size(leads); ++i) show("img_res_card_icon_leader_0" + std::to_string(i + 1), leads[i]);
    const bool tower = visible && GameUser::TowerCorps().CheckCharacterCoop(id);
    const bool raid = visible && GameUser::RaidCorps().CheckCharacterCoop(id);
    auto* event = NetTowerCache::Instance();
    m_StatusUnitRes->m_CardL->SetDispRaidIconFlg(raid && !(tower && event && event->IsDuringEvent()));
    m_StatusUnitRes->m_CardL->SetDispTowerIconFlg(tower);
}
