#include "story/GameUiEventScriptChara.h"

#include <algorithm>

#include "story/GameEventScriptPlay.h"
#include "story/GameEventScriptSpineInfo.h"
#include "story/GameUiEventScriptMain.h"

namespace {
using Spine = GameEventScriptSpineInfo;
using Act = Spine::eCharaAnimeType;
using Move = Spine::eMoveDierction;
using Anime = GameEventScriptDefine::eCharaAnimType;
constexpr float DARK = 0.6f, FADE_START = -0.3f;

// What an action plays, of eCharaAnimeType: the second one follows; -1: the first one loops.
struct Action {
    const char* name;
    int32_t first, next;
};
constexpr Action ACTIONS[] = {
    {"ACT_00_WAIT", Act::ACT_00_WAIT, -1},
    {"ACT_01_WAIT_BTL", Act::ACT_01_WAIT_BTL, -1},
    {"ACT_20_ATK_PRE", Act::ACT_20_ATK_PRE, -1},
    {"ACT_40_DOWN", Act::ACT_40_DOWN, -1},
    {"ACT_02_WAIT_TRB", Act::ACT_02_WAIT_TRB, -1},
    {"ACT_41_WAIT_CIG", Act::ACT_41_WAIT_CIG, -1},
    {"ACT_H00_WAIT", Act::ACT_H00_WAIT, -1},
    {"ACT_H01_WAIT_02", Act::ACT_H01_WAIT_02, -1},
    {"ACT_10_ATK", Act::ACT_10_ATK, Act::ACT_00_WAIT},
    {"ACT_30_DMG", Act::ACT_30_DMG, Act::ACT_00_WAIT},
    {"ACT_50_PRV", Act::ACT_50_PRV, Act::ACT_00_WAIT},
    {"ACT_20_PRV", Act::ACT_20_PRV, Act::ACT_01_WAIT_BTL},
    {"ACT_30_SPR", Act::ACT_30_SPR, Act::ACT_00_WAIT},
    {"ACT_40_CIG", Act::ACT_40_CIG, Act::ACT_41_WAIT_CIG},
    {"ACT_H10_JOY", Act::ACT_H10_JOY, Act::ACT_H00_WAIT},
    {"ACT_H11_JOY_02", Act::ACT_H11_JOY2, Act::ACT_H00_WAIT},
    {"ACT_H11_JOY2", Act::ACT_H11_JOY2, Act::ACT_H00_WAIT},
    {"ACT_H20_SRW", Act::ACT_H20_SRW, Act::ACT_H00_WAIT},
    {"ACT_H21_SRW_02", Act::ACT_H21_SRW2, Act::ACT_H00_WAIT},
    {"ACT_H21_SRW2", Act::ACT_H21_SRW2, Act::ACT_H00_WAIT},
    {"ACT_H30_TCH", Act::ACT_H30_TCH, Act::ACT_H00_WAIT},
    {"ACT_H31_TCH2", Act::ACT_H31_TCH2, Act::ACT_H00_WAIT},
    {"ACT_H32_TCH3", Act::ACT_H32_TCH3, Act::ACT_H00_WAIT},
};
}  // namespace

void GameUiEventScriptChara::WorkInit() {
    m_CharaObjData.assign(OBJ_CHARA_MAX, {});
    for (auto& [slot, actor] : std::exchange(m_SpineChara, {})) actor->Destroy();
}

GameEventScriptSpineInfo* GameUiEventScriptChara::Find(int32_t id) const {
    for (auto& [slot, actor] : m_SpineChara)
        if (actor->Id() == id) return actor;
    return nullptr;
}
void GameUiEventScriptChara::SetCamera(Camera* camera) {
    for (auto& [slot, actor] : m_SpineChara) actor->SetCamera(camera);
}

void GameUiEventScriptChara::ContCharaTextureLoad(int32_t slot, int32_t id) {
    if (slot >= 0 && slot < OBJ_CHARA_MAX) m_CharaObjData[static_cast<size_t>(slot)].id = id;
}
void GameUiEventScriptChara::ContCharaSpineLoad(int32_t slot, int32_t model, int32_t code, int32_t fullId,
                                                bool motionStop) {
    if (slot < 0 || slot >= OBJ_CHARA_MAX) return;
    char name[32];
    std::snprintf(name, sizeof(name), "spn%02d%05d", code, model);
    ContCharaTextureLoad(slot, fullId);
    auto& actor = m_SpineChara[slot];
    if (actor) actor->Destroy();
    actor = New<GameEventScriptSpineInfo>(fullId, name, std::string(name) + "_set", 0, m_Main.LayoutType(), motionStop);
}

// --- Commands

bool GameUiEventScriptChara::SetCharaPos(int32_t id, int32_t position, int32_t motionInit) {
    auto* actor = Find(id);
    return !actor || actor->SetPosition(position, motionInit != 0);
}

bool GameUiEventScriptChara::SetCharaAnime(int32_t id, int32_t anime, float scale) {
    auto* actor = Find(id);
    if (actor && !actor->SetScale(scale)) return false;
    auto slot = std::ranges::find(m_CharaObjData, id, &Slot::id);
    if (slot != m_CharaObjData.end()) slot->anime = anime;
    SendSpineAnim(id, anime);
    return true;
}

void GameUiEventScriptChara::SendSpineAnim(int32_t id, int32_t anime) {
    auto* actor = Find(id);
    if (!actor || !actor->Anim()) return;
    auto come = [&](Move from) {
        actor->SetColor(1, 1, 1);
        actor->FadeIn(FADE_START);
        auto& speakers = m_Main.Play().HighlightCharaIdList();
        if (std::ranges::find(speakers, id) == speakers.end()) speakers.push_back(id);
        if (from != Move::NUM) actor->IO_MoveInit(from, true);
    };
    auto leave = [&](Move to) {
        actor->FadeOut(1);
        if (to != Move::NUM) actor->IO_MoveInit(to, false);
    };
    switch (anime) {
        case Anime::DISP_OFF:
            actor->SetAlpha(0);
            actor->DispOff();
            break;
        case Anime::DISP_ON:
            actor->SetColor(1, 1, 1);
            actor->SetAlpha(1);
            break;
        case Anime::DISP_DARK:
            actor->SetColor(DARK, DARK, DARK);
            break;
        case Anime::DISP_BLACK:
            actor->SetColor(0, 0, 0);
            break;
        case Anime::DISP_FADE_IN:
            come(Move::NUM);
            break;
        case Anime::DISP_FADE_IN_LEFT:
            come(Move::RIGHT);
            break;
        case Anime::DISP_FADE_IN_RIGHT:
            come(Move::LEFT);
            break;
        case Anime::DISP_FADE_IN_LOWER:
            come(Move::UP);
            break;
        case Anime::DISP_FADE_IN_UPPER:
            come(Move::DOWN);
            break;
        case Anime::DISP_FADE_OUT:
            leave(Move::NUM);
            break;
        case Anime::DISP_FADE_OUT_LEFT:
            leave(Move::LEFT);
            break;
        case Anime::DISP_FADE_OUT_RIGHT:
            leave(Move::RIGHT);
            break;
        case Anime::DISP_FADE_OUT_LOWER:
            leave(Move::DOWN);
            break;
        case Anime::DISP_FADE_OUT_UPPER:
            leave(Move::UP);
            break;
        default:
            break;
    }
}

bool GameUiEventScriptChara::SetSpineSkin(int32_t id, int32_t skin, const std::string& name) {
    auto* actor = Find(id);
    if (!actor) return true;
    return skin < 0 ? actor->SetSkinName(name) : actor->SetSkin(skin);
}
void GameUiEventScriptChara::SetSpineAnim(int32_t id, int32_t action, const std::string& name,
                                          const std::string& next) {
    auto* actor = Find(id);
    if (!actor) return;
    if (action < 0) {
        actor->SetAnimName(name, next);
        return;
    }
    auto names = GameEventScriptDefine::m_CharaActionType;
    if (static_cast<size_t>(action) >= names.size()) return;
    for (const Action& row : ACTIONS)
        if (std::string_view(row.name) == names[static_cast<size_t>(action)]) actor->SetAnim(row.first, row.next);
}

void GameUiEventScriptChara::SetDispFlag(int32_t id, bool flag) {
    if (auto* actor = Find(id)) actor->SetDispFlag(flag);
    m_Main.m_Bg.EffectStop(false);
}
bool GameUiEventScriptChara::GetDispFlag(int32_t id) const {
    auto* actor = Find(id);
    return actor && actor->DispFlag();
}

void GameUiEventScriptChara::CharaPriority(int32_t id, const std::string& text) {
    int32_t value = text == "UP" ? 1 : text == "DOWN" ? -1 : 0;
    for (auto& [slot, actor] : m_SpineChara) actor->SetPriority(actor->Id() == id ? value : 0);
}
void GameUiEventScriptChara::CharaPriorityUp(const std::vector<int32_t>& list) {
    for (auto& [slot, actor] : m_SpineChara)
        actor->SetPriority(std::ranges::find(list, actor->Id()) != list.end() ? 1 : 0);
}

void GameUiEventScriptChara::SetCharaInEffect(int32_t frame) {
    auto* object = m_Main.m_Bg.GetUiBgObject(frame);
    if (!object) return;
    object->SetActive(true);
    object->SetSibilingLayerAnime("sub_adv_ch_ef_hude_3_2", "go_in", "st_in", false);
}

// --- Every frame

void GameUiEventScriptChara::ContCharaDispUpdate() {
    for (auto& [slot, actor] : m_SpineChara) actor->Update();
    auto& speakers = m_Main.Play().HighlightCharaIdList();
    for (Slot& slot : m_CharaObjData) {
        if (slot.id < 0 || std::ranges::find(speakers, slot.id) != speakers.end()) continue;
        switch (slot.anime) {
            case Anime::DISP_FADE_IN:
            case Anime::DISP_FADE_IN_LEFT:
            case Anime::DISP_FADE_IN_RIGHT:
            case Anime::DISP_FADE_IN_LOWER:
            case Anime::DISP_FADE_IN_UPPER:
                if (auto* actor = Find(slot.id); actor && actor->CheckMove()) break;
                [[fallthrough]];
            case Anime::DISP_ON:
            case Anime::DISP_BLACK:
            case Anime::DISP_FADE_OUT_LEFT:
            case Anime::DISP_FADE_OUT_RIGHT:
            case Anime::DISP_FADE_OUT_LOWER:
            case Anime::DISP_FADE_OUT_UPPER:
            case Anime::SHAKE:
            case Anime::SHAKE_V:
            case Anime::SHAKE_H:
                SetCharaAnime(slot.id, Anime::DISP_DARK, -1);
                break;
            default:
                break;
        }
    }
}
