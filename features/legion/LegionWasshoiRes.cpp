#include "features/legion/LegionWasshoiRes.h"

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "features/events/UtilEvent.h"
#include "framework/sys/SystemManager.h"
#include "game/UtilGame.h"

using Btn = eUiBtnType_;
using On = GameUiObject::eCanvasType;
using Part = LegionWasshoiRes::eUiObj;

// --- A panel that falls

float LegionWasshoiRankingPanel::StartDelay(int32_t index) {
    const auto group = static_cast<float>(index / 5);
    return SIDE_SPACE * (group + (index % 5 < 3 ? 1 : 1.5f)) / MOVE_SPEED;
}
void LegionWasshoiRankingPanel::InitUI(int32_t index, const FeverRankingList* entry, bool isMine) {
    static constexpr float PLACES[] = {264, 667, 1100, 450, 883};
    constexpr int32_t LAST_RANK = 30;
    uiObj->SetInOutLayer("sw_anim_m_legion_runk_mov_listA_sw_set_m_legion_runk_mov_listA");
    uiObj->SetInOutAnimReq("s_00", "e_00", true);
    uiObj->SetAnimeSpeed(RandomFloat(1, 4));
    uiObj->SetText(0, LegionMes(legion_Legion_Wasshoi_Rank, {entry ? entry->pointRank : LAST_RANK - index}));
    uiObj->SetText(1, entry ? entry->userName : LegionMes(legion_Legion_Wasshoi_Nobody));
    uiObj->SetText(2, LegionMes(legion_Legion_Wasshoi_Point, {ToTextGrouped(entry ? entry->feverPoint : 0)}));
    if (isMine) uiObj->SetTextureSlice("img_m_legion_runk_mov_listA_01", "img_m_legion_runk_mov_listA_02");
    auto* chara = entry ? GameParam::GetCharaFromDataIdOrNull(entry->mCharaId) : nullptr;
    uiObj->SetImageDisp("res_card_i", chara);
    if (chara) LayoutCache::GetIconChara(chara->GetSpineNo(), uiObj->GetRawImageEx("res_card_i"));
    dispWait = StartDelay(index);
    uiPos = {PLACES[index % 5] + static_cast<float>(10 * RandomInt(0, 7) - 30), -OFFSET_START_POS_Y};
    moveSpeed = MOVE_SPEED * RandomFloat(1, MOVE_SPEED_RAND_RATIO);
}
void LegionWasshoiRankingPanel::UpdatePos() {
    const Vec2 at = uiPos * SystemManager::AdjustScaleValue;
    uiObj->SetObjectLocalPos(at.x, at.y);
}
void LegionWasshoiRankingPanel::Update(float frameSeconds) {
    if (m_IsAnimeEnd) return;
    if (dispWait > 0) {
        dispWait -= frameSeconds;
        if (dispWait > 0) return;
        uiObj->SetCanvasType(On::UI);
        uiObj->SetAnimeSpeed(1);
    }
    uiPos.y += moveSpeed * frameSeconds;
    UpdatePos();
    m_IsAnimeEnd = uiPos.y > SystemManager::BaseScreenSize.y + OFFSET_START_POS_Y;
    if (m_IsAnimeEnd) uiObj->SetActive(false);
}

// --- The characters of the best

void LegionWasshoiSpineCutin::SetLoadData(int32_t charaId) {
    constexpr int32_t FIRST_CAMERA = 2;  // one for each, or it would see the others, too
    auto* chara = GameParam::GetCharaFromDataIdOrNull(charaId);
    const int32_t spineId = chara ? chara->GetSpineNo() : 0;
    auto spine = UtilEvent::SpineCreate(spineId, FIRST_CAMERA + static_cast<int32_t>(modObjList.size()));
    spine->SetCameraEnabled(false);
    modObjList.push_back({spineId, spine});
}
void LegionWasshoiSpineCutin::UpdateLoad() {
    for (auto& model : modObjList)
        if (!model.spine->IsReady()) model.spine->ContMain();
}
void LegionWasshoiSpineCutin::IncIndex() {
    m_Step = 0;
    if (spindIdx + 1 < modObjList.size()) ++spindIdx;
}
void LegionWasshoiSpineCutin::ShowLast() {
    m_Step = 0;
    spindIdx = modObjList.empty() ? 0 : modObjList.size() - 1;
}

void LegionWasshoiSpineCutin::SetMovePos01() {
    auto& model = modObjList[spindIdx];
    model.spine->SetDispPos(model.spineId, "legion_best");
    if (&model == &modObjList.back()) model.spine->SetDepth(9);  // the player is still there when the chest comes
    model.spine->SetAnimeName("10_atk", false, GameUiSpine::eSpineAnimType::BATTLE, "20_ang");
    model.spine->SetNextAnimeName("00_wait", true);
    m_X = model.spine->GetPos().x;
    m_WaitTimer = m_Alpha = 0;
}
// A character that is not there yet, or not at all, passes in his time.
bool LegionWasshoiSpineCutin::AppearCutin(float frameSeconds) {
    constexpr float FADE_IN = 3.13f, SHOWN = 0.6f, SLIDE = 65, FADE_OUT = 7.8f;
    if (spindIdx >= modObjList.size()) return false;
    auto& spine = *modObjList[spindIdx].spine;
    const bool there = spine.IsReady();
    if (m_Step == 0) {
        if (there) SetMovePos01();
        m_WaitTimer = m_Alpha = 0;
        spine.SetCameraEnabled(there);
        m_Step = 1;
    } else if (m_Step == 1) {
        m_Alpha = std::min(m_Alpha + FADE_IN * frameSeconds, 1.0f);
        m_WaitTimer += frameSeconds;
        if (m_WaitTimer >= SHOWN) m_Step = 2;
    } else if (m_Step == 2) {
        m_X -= SLIDE * frameSeconds;
        m_Alpha = std::max(m_Alpha - FADE_OUT * frameSeconds, 0.0f);
        if (m_Alpha <= 0) m_Step = 3;
    } else {
        spine.SetCameraEnabled(false);
        return false;
    }
    if (!there) return true;
    const Vec3 at = spine.GetPos();
    spine.SetPos(m_X, at.y, at.z);
    spine.SetAlpha(m_Alpha);
    spine.ContMain();
    return true;
}
void LegionWasshoiSpineCutin::Destroy() {
    for (auto& model : std::exchange(modObjList, {})) model.spine->SetRelease();
}

// --- The layouts

namespace {
constexpr const char* LIST_B_WAY = "root_m_legion_runk_mov_listB_br_sw_set_m_legion_runk_mov_listB";
constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000001", nullptr, On::BOTTOM},
                             {"m_legion_runk_mov/root_m_legion_runk_mov_board_br",
                              "root_m_legion_runk_mov_board_br_sw_set_m_legion_runk_mov_board", On::NONE},
                             {"m_legion_runk_mov/root_m_legion_runk_mov_case_bc", nullptr, On::NONE},
                             {"m_legion_runk_mov/root_m_legion_runk_mov_listB_br", LIST_B_WAY, On::NONE},
                             {"m_legion_runk_mov/root_m_legion_runk_mov_sk_tr", nullptr, On::OVER, true},
                             {"m_legion_runk_mov/root_m_legion_runk_mov_word_bc", nullptr, On::NONE},
                             {"m_legion_runk_mov/sub_m_legion_runk_mov_case",
                              "sub_m_legion_runk_mov_case_sub_m_legion_runk_mov_case_layout_root", On::UI},
                             {"m_legion_runk_mov/sub_m_legion_runk_mov_tuch",
                              "sub_m_legion_runk_mov_tuch_sw_anim_m_legion_runk_mov_tuch", On::UI, true}};
}  // namespace

LegionWasshoiRes::LegionWasshoiRes() : LegionRes(PARTS) {}
void LegionWasshoiRes::ContLoad() {
    LegionRes::ContLoad();
    for (int32_t i = 0; i < RANKING_PANEL_NUM; ++i)
        rankingPanelList.emplace_back(
            CreateUI("Layout/m_legion_runk_mov/sub_m_legion_runk_mov_listA_layout_root", On::NONE));
    LoadPlace(LegionMgr::GetPtPayBgId(LegionMgr::LegionId()));
    LoadLeader(LegionMgr::LegionId(), LegionMgr::eSpinePosId::RUNK_MOV);
    GameSound::Instance()->LoadAcb(GameSound::AcbType::EVENT, GameSound::SoundCategory::EVENT);
}
bool LegionWasshoiRes::IsResReady() {
    return GameSound::Instance()->IsReadyAcb(GameSound::AcbType::EVENT) && LegionRes::IsResReady();
}
void LegionWasshoiRes::ContInit() {
    LegionRes::ContInit();
    (*this)[Part::SK_TR].SetBtnText(Btn::Btn00, LegionMes(legion_Legion_Wasshoi_Skip));
    (*this)[Part::SUB_TOUCH].SetText(0, LegionMes(legion_Legion_Wasshoi_Touch));
    (*this)[Part::CASE_BC].SetAddLayout("sub_m_legion_runk_mov_case", &(*this)[Part::SUB_CASE]);
    (*this)[Part::WORD_BC].SetAddLayout("sub_m_legion_runk_mov_tuch", &(*this)[Part::SUB_TOUCH]);
}
void LegionWasshoiRes::Destroy() {
    spineCutin.Destroy();
    rankingPanelList.clear();
    GameSound::Instance()->UnloadAcb(GameSound::AcbType::EVENT);
    LegionRes::Destroy();
}

void LegionWasshoiRes::SetupCutinPanel(const FeverRankingList& entry, bool isMine) {
    constexpr int32_t SMALL = 3, LARGE = 0, WIDE = 999;
    auto& panel = (*this)[Part::LIST_B_BR];
    const bool ranked = entry.feverPoint > 0, medal = ranked && entry.pointRank <= 3;
    const std::string rank = medal    ? ""
                             : ranked ? LegionMes(legion_Legion_Wasshoi_Rank, {entry.pointRank})
                                      : ComMes(common_RaidRankingMsg04);
    const bool wide = ranked && entry.pointRank > WIDE;
    panel.SetText(1, entry.userName);
    panel.SetText(2, LegionMes(legion_Legion_Wasshoi_Point, {ToTextGrouped(entry.feverPoint)}));
    panel.SetImageDisp("img_m_rank_1", medal);
    if (medal) panel.SetTextureSlice("img_m_rank_1", "img_m_rank_" + ToText(entry.pointRank));
    panel.SetText(LARGE, wide ? rank : "");
    panel.SetText(SMALL, wide ? "" : rank);
    for (int32_t i = 1; i <= 3; ++i) {
        const std::string name = "img_m_legion_runk_mov_listB_0";
        panel.SetTextureSlice(name + ToText(i), name + ToText(isMine ? i + 3 : i));
    }
}
