#include "features/status/CardDataUtil.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "data/player/ScoutArenaGameUser.h"
#include "features/events/ScoutArenaMgr.h"
#include "net/Refusal.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

int32_t CardDataUtil::GetExSkillStatus(const GameCardDataAdapter& adapter) {
    if (!adapter.m_HaveExSkill) return -1;
    if (!adapter.m_AnyReleaseExSkill) return 0;
    return adapter.m_AllMaxExSkill ? 2 : 1;
}

std::shared_ptr<GameCardDataAdapter> CardDataUtil::GetUserChara2CardDataAdapter(const UserCharaList& userChara) {
    auto adapter = std::make_shared<GameCardDataAdapter>(std::make_shared<OwnerChara>(0));
    adapter->SetParam(userChara);
    return adapter;
}

UserCharaSkillList CardDataUtil::CreateUserCharaSkillList(int32_t heat_lvl, int32_t heat2_lvl, int32_t skill_lvl,
                                                          int32_t leader_skill_lvl, int32_t ougi_lvl, int32_t abi_a_lvl,
                                                          int32_t abi_b_lvl, int32_t abi_c_lvl) {
    UserCharaSkillList levels;
    levels.heatActionSkillLv = heat_lvl, levels.heatActionSkill2Lv = heat2_lvl, levels.skillAttackLv = skill_lvl;
    levels.leaderAbilityLv = leader_skill_lvl, levels.secretSkillLv = ougi_lvl;
    levels.abilityALv = abi_a_lvl, levels.abilityBLv = abi_b_lvl, levels.abilityCLv = abi_c_lvl;
    levels.abilityDLv = levels.abilityELv = 0;
    return levels;
}
UserCharaEquipList CardDataUtil::CreateEquipList(int32_t equId, int32_t equLv, int32_t eqAbLv) {
    UserCharaEquipList equip;
    equip.userEquipId = -1, equip.mEquipId = equId, equip.equipLevel = equLv, equip.equipAbilityLevel = eqAbLv;
    return equip;
}

std::shared_ptr<GameCardDataAdapter> CardDataUtil::GetReserveUnit2CardDataAdapter(
    const MenuQuest2Types::sReserveUnitList& reserve) {
    UserCharaList unit;
    unit.userCharaId = -1, unit.mCharaId = reserve.mCharaId;
    unit.awaken = reserve.awaken, unit.transcends = reserve.transcends;
    unit.level = reserve.level, unit.levelMax = reserve.levelMax;
    unit.normalSkillList = CreateUserCharaSkillList(reserve.heatActionSkillLv, reserve.heatActionSkill2Lv,
                                                    reserve.skillAttackLv, reserve.leaderAbilityLv, 1,
                                                    reserve.abilityALv, reserve.abilityBLv, reserve.abilityCLv);
    unit.extraSkillList = CreateUserCharaSkillList(reserve.ExHeatActionSkillLv, reserve.ExHeatActionSkill2Lv,
                                                   reserve.ExSkillAttackLv, reserve.ExLeaderAbilityLv, reserve.ExOugiLv,
                                                   reserve.ExAbilityALv, reserve.ExAbilityBLv, reserve.ExAbilityCLv);
    unit.equipId1 = CreateEquipList(reserve.mEquipId1, reserve.equipLevel1, reserve.equipAbilityLevel1);
    unit.equipId2 = CreateEquipList(reserve.mEquipId2, reserve.equipLevel2, reserve.equipAbilityLevel2);
    unit.equipId3 = CreateEquipList(reserve.mEquipId3, reserve.equipLevel3, reserve.equipAbilityLevel3);
    unit.supportCharaList = reserve.supportCharaList;
    return GetUserChara2CardDataAdapter(unit);
}

// --- Boxes of a skill attack

namespace {
using Skill = GameCardDataAdapter::SkillKind;
enum { NAME = 28, LEVEL, TIME, CONTENT };

struct Skilled {
    std::string name, content;
    int32_t level = 0, maxLevel = 0, exLevel = 0, coolTime = 0;  // milliseconds
};

void SetLook(GameUiObject& box, int32_t exLevel) {
    box.SetTextureSlice("img_mw_status_box_b", exLevel > 0 ? "img_mw_status_box_red" : "img_mw_status_box");
    box.SetTextureSlice("img_mw_status_obi_01_g", exLevel > 0 ? "img_mw_status_obi_01a" : "img_mw_status_obi_01");
}
void SetTexts(GameUiObject& box, const std::string& name, const std::string& content = {}) {
    box.SetText(NAME, name);
    box.SetText(LEVEL, std::string());
    box.SetText(TIME, std::string());
    box.SetText(CONTENT, content);
}
void Fill(GameUiObject& box, const Skilled& skill) {
    SetTexts(box, skill.name, skill.content);
    box.SetText(LEVEL, GameMessage::GetComMes(common_UnitListPanel009, {skill.level, skill.maxLevel}));
    box.SetText(TIME, GameMessage::GetComMes(common_UnitListPanel011, {skill.coolTime / 1000}));
    SetLook(box, skill.exLevel);
}
void SetButtons(GameUiObject& box, bool visible) {
    for (auto& button : box.ButtonList())
        if (button) button->SetVisible(visible);
}
// The buttons to open and to raise an extra skill attack.
void SetExButtons(GameUiObject& box, int32_t charaId, bool isRelease) {
    SetButtons(box,
               Extensions::HaveExSkill(GameParam::m_ParamExSkillBuf, charaId, GameParamExSkill::Kind::SKILLATTACKID));
    box.SetButtonForceOff(eUiBtnType::Btn02, isRelease);
}
void Attach(GameUiObject& box, CardILayout* card) {
    if (!card || !card->RootLayout()) return;
    box.SetAddLayout("res_card_i", card->RootLayout());
    card->RootLayout()->SetBtnRaycastTarget("con_btn_00", false);
}
// A skill attack as a card shows it: by its extra level or at its highest.
Skilled Read(const GameCardDataAdapter& card, Skill kind) {
    const auto& now = card.GetCardSkillData(kind, false);
    const int32_t exLevel = card.GetCardExSkillData(kind).Level, level = exLevel >= 1 ? exLevel : now.MaxLevel;
    const auto* skill = GameParam::GetSkillFromDataId(now.Id);
    return {now.Name(), skill->GetContentText(level),          level, now.MaxLevel,
            exLevel,    skill->GetParam(ParamSkill::COOL_TIME)};
}

// What a card has learned, or why it has not.
struct Learned {
    int32_t rarity;
    bool isRelease;
    int32_t charaId;  // below 1: nothing yet
};
bool BeginLearn(GameUiObject& box, CardILayout* card, const Learned& learned) {
    Attach(box, card);
    SetLook(box, 0);
    const bool rare = learned.rarity >= 3;
    if (rare && learned.isRelease && learned.charaId > 0) {
        if (card) card->SetUnitId(learned.charaId);
        return true;
    }
    if (card) card->NoSetUnit(false);
    if (!rare)
        SetTexts(box, GameMessage::GetUiMes(ui_UnitSortOugi003), GameMessage::GetUiMes(ui_LearnSkillRarityLimit));
    else if (!learned.isRelease)
        SetTexts(box, GameMessage::GetComMes(common_SoulBoardMessage018),
                 GameMessage::GetUiMes(ui_NotReleaseeSkillInheritance));
    else
        SetTexts(box, GameMessage::GetUiMes(ui_UnitSortOugi003));
    SetButtons(box, false);
    return false;
}
}  // namespace

CardDataUtil::Box CardDataUtil::SetCurrentLearnSkillLayout(Box obj, int64_t cardId, CardILayout* cardLayout,
                                                           bool visibleBtn) {
    const auto& card = ScoutArenaMgr::IsCardFromArena() ? *ScoutArenaGameUser::GetOwnerCharaFromDbId(cardId)
                                                        : *GameUser::GetOwnerCharaFromDbId(cardId);
    const OwnerChara& owner = *card.POwnerChara();
    const int32_t from = card.m_HaveLearnSkill ? owner.LearnSkillCharaDataId() : 0;
    if (!BeginLearn(*obj, cardLayout, {owner.GetMasterParam(ParamChara::RARITY), card.m_EnebleReleaseLearnSkill, from}))
        return obj;
    Fill(*obj, Read(card, Skill::SKILLATTACK_LEARN));
    if (visibleBtn)
        SetExButtons(*obj, from, card.GetCardExSkillData(Skill::SKILLATTACK_LEARN).IsReleaseSkill);
    else
        SetButtons(*obj, false);
    return obj;
}

CardDataUtil::Box CardDataUtil::SetCurrentLearnSkillLayout(Box obj, CardILayout* cardLayout, bool isRelease,
                                                           int32_t learnCardId, int32_t learnSkillId,
                                                           int32_t learnSkillLv, int32_t exLearnSkillLv,
                                                           int32_t rarity) {
    if (!BeginLearn(*obj, cardLayout, {rarity, isRelease, learnSkillId == -1 ? 0 : learnCardId})) return obj;
    const auto* skill = GameParam::GetSkillFromDataId(learnSkillId);
    const int32_t level = exLearnSkillLv >= 1 ? exLearnSkillLv : learnSkillLv;
    Fill(*obj, {skill->GetName(), skill->GetContentText(level), level, skill->MAXLEVEL(), exLearnSkillLv,
                skill->GetParam(ParamSkill::COOL_TIME)});
    SetButtons(*obj, false);
    return obj;
}

CardDataUtil::Box CardDataUtil::SetNextLearnSkillLayout(Box obj, int64_t cardId, CardILayout* cardLayout,
                                                        bool visibleBtn) {
    const auto& card = *GameUser::GetOwnerCharaFromDbId(cardId);
    Attach(*obj, cardLayout);
    if (cardLayout) cardLayout->SetUnitId(card.POwnerChara()->DataID());
    Fill(*obj, Read(card, Skill::SKILLATTACK));
    for (auto type : {eUiBtnType::Btn01, eUiBtnType::Btn02}) obj->SetButtonVisible(type, visibleBtn);
    return obj;
}

CardDataUtil::Box CardDataUtil::SetCurrentBtlSkillLayout(Box obj, int64_t cardId) {
    const auto& card = *GameUser::GetOwnerCharaFromDbId(cardId);
    const auto &now = card.GetCardSkillData(Skill::SKILLATTACK, false),
               &extra = card.GetCardExSkillData(Skill::SKILLATTACK);
    const auto* skill = GameParam::GetSkillFromDataId(now.Id);
    Fill(*obj,
         {now.Name(), now.ContentText(), now.Level, now.MaxLevel, extra.Level, skill->GetParam(ParamSkill::COOL_TIME)});
    LayoutCache::GetIconSkill(now.Id < 1 ? 0 : skill->GetIconNo(), obj->GetRawImageEx("img_c_parts_ico_style_f"));
    SetExButtons(*obj, card.POwnerChara()->DataID(), extra.IsReleaseSkill);
    return obj;
}

int32_t CardDataUtil::InUseText(int32_t refusal, int32_t story, int32_t tower) {
    using R = eRefusal;
    constexpr int32_t PLACES[] = {R::IN_STORY, R::IN_GUILD_WAR, R::IN_ARENA, R::AWAY, R::IN_EVENT};
    if (refusal == R::IN_TOWER) return tower;
    const auto* place = std::ranges::find(PLACES, refusal == R::IN_QUEST ? R::IN_STORY : refusal);
    return place == std::end(PLACES) ? 0 : story + static_cast<int32_t>(place - PLACES);
}
