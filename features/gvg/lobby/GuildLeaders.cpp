#include "features/gvg/lobby/GuildLeaders.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "framework/sys/SystemManager.h"
#include "game/UtilGame.h"
#include "presentation/EffectDefine.h"
#include "presentation/EffectManager.h"
#include "ui/home/HomeBar.h"

namespace {
constexpr float SPINE_MOVE_SEC = 0.2f, ASIDE = 8, FAR_ASIDE = 20;
constexpr Rect HALF[] = {{0.5f, 0, 0.5f, 1}, {0, 0, 0.5f, 1}};

// Which way a side lies, from the middle of the screen.
float Way(int32_t side) { return side == 0 ? 1.f : -1.f; }
float CameraShift() {
    const Vec2 adjust = SystemManager::AdjustScale;
    return adjust.x < adjust.y ? 4.f : adjust.x > adjust.y ? 5.5f : 5.f;
}
}  // namespace

void GuildLeaders::Load(int32_t owner, int32_t enemy) {
    constexpr int32_t CAMERA = 3;
    Release();
    for (int32_t side : {OWNER, ENEMY}) {
        auto* chara = GameParam::GetCharaFromDataIdOrNull(side == OWNER ? owner : enemy);
        if (!chara) continue;
        Leader& leader = m_Leader[side];
        leader.model = chara->GetParam(ParamChara::TEXTURE_NO);
        std::string asset, model;
        ParamChara::GetSpineNameFromSpineNo(asset, model, leader.model);
        leader.spine = New<GameUiSpine>(CAMERA + side, true, GameUiSpine::eCategory::Scene);
        leader.spine->InitModelStartAssetbundle(model, asset);
    }
}

bool GuildLeaders::ContLoad() {
    bool ready = true;
    for (int32_t side : {OWNER, ENEMY}) {
        Leader& leader = m_Leader[side];
        if (!leader.spine || leader.placed) continue;
        leader.spine->ContMain(true);
        leader.placed = leader.spine->IsReady();
        ready &= leader.placed;
        if (!leader.placed) continue;
        leader.spine->SetDispPos(leader.model, side == OWNER ? "gvg_top_right" : "gvg_top_left");
        leader.spine->SetActiveFg(false);  // until it comes in
        leader.spine->ContMain(true);
    }
    TurnCameras();
    return ready;
}
void GuildLeaders::TurnCameras() {
    for (int32_t side : {OWNER, ENEMY})
        if (m_Leader[side].placed) m_Leader[side].spine->SetCameraView(HALF[side], Way(side) * CameraShift());
}
void GuildLeaders::Update() {
    for (auto& leader : m_Leader) {
        if (!leader.spine) continue;
        leader.spine->ContMain(true);
        leader.spine->SetCameraEnabled(!FillsScreen::IsAny());  // they would stand before a profile
    }
}

void GuildLeaders::Slide(bool in) {
    for (int32_t side : {OWNER, ENEMY}) {
        auto& spine = m_Leader[side].spine;
        if (!spine) continue;
        const Vec3 aside{Way(side) * (in && m_FromFar ? FAR_ASIDE : ASIDE), 0, 0};
        if (in) spine->SetActiveFg(true);
        spine->MoveSpineAnim(in ? aside : Vec3(), in ? Vec3() : aside, SPINE_MOVE_SEC, in);
    }
}
void GuildLeaders::SetActive(bool shown) {
    for (auto& leader : m_Leader)
        if (leader.spine) leader.spine->SetActiveFg(shown);
}

void GuildLeaders::Attack() {
    for (auto& leader : m_Leader) {
        if (!leader.spine) continue;
        leader.spine->SetAnimeName("10_atk", false, GameUiSpine::eSpineAnimType::BATTLE, "20_ang");
        leader.spine->SetNextAnimeName("00_wait", true, GameUiSpine::eSpineAnimType::MENU, "00_nml");
    }
}

void GuildLeaders::ShowOutcome(int32_t result) {
    using Outcome = GvGBtlStateTypes::eGvGBtlResult;
    if (result != Outcome::WIN && result != Outcome::LOSE) return;
    const int32_t glad = result == Outcome::WIN ? OWNER : ENEMY;
    for (int32_t side : {OWNER, ENEMY}) {
        auto& spine = m_Leader[side].spine;
        if (!spine) continue;
        spine->SetSkin(side == glad ? "10_sml" : "40_srw");
        if (side == glad)
            EffectManager::SetEffectReq(EffectDefine::EFF_GVG_END_WIN, {spine->GetPos().x, 0, 0});
        else if (side == OWNER)
            EffectManager::SetEffectReqSpine(EffectDefine::EFF_GVG_BG_LOST_EFF, {Way(side) * CameraShift(), 0, 12});
    }
}

void GuildLeaders::Release() {
    for (auto& leader : m_Leader) {
        UtilGame::SafeRelease(leader.spine);
        leader = {};
    }
}
