#include "ui/home/SideModel.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/scene/SceneObject.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/ModSpine.h"
#include "ui/InputManager.h"
#include "ui/home/HomeBar.h"

void SideModel::Load(int32_t spineId, int32_t camera) {
    m_SpineId = spineId;
    m_Placed = m_Covered = false;
    m_Chara = New<GameUiSpine>(camera, true, GameUiSpine::eCategory::Scene);
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(asset, model, m_SpineId);
    m_Chara->InitModelStartAssetbundle(model, asset);
}

bool SideModel::IsReady(const std::string& place) {
    if (!m_Chara) return false;
    if (!m_Chara->IsReady()) m_Chara->ContMain(false);
    if (!m_Chara->IsReady()) return false;
    if (std::exchange(m_Placed, true)) return true;
    auto* blink = GameParam::GetSpineOtherTypeDataString(GameParamEnums::eSpineOtherType::BLINK, m_SpineId);
    auto* object = m_Chara->GetModSpineGameObject();
    if (auto* model = blink && object ? object->Get<ModSpine>() : nullptr)
        model->SetBlinkData({blink->begin(), blink->end()});
    m_Chara->SetNextAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true);
    m_Chara->SetDispPos(m_SpineId, place);
    m_SpineGoalPos = m_Chara->GetPos();
    m_SpinePos = m_SpineInitPos = m_SpineGoalPos + SPINE_POS_INIT;
    m_Chara->SetPos(m_SpinePos);
    m_Chara->ContMain();
    return true;
}

void SideModel::Stand(const std::string& place) {
    if (!m_Chara) return;
    m_Chara->SetDispPos(m_SpineId, place);
    m_SpineMoveState = eSPINE_MOVE::WAIT;
    m_SpineGoalPos = m_SpinePos = m_Chara->GetPos();
    m_SpineInitPos = m_SpineGoalPos + SPINE_POS_INIT;
    m_Chara->SetActiveFg(true);
    m_Chara->ContMain();
}

void SideModel::MoveFrom(eSPINE_MOVE state) {
    if (!m_Chara) return;
    m_SpineMoveState = state;
    m_SpinePos = state == eSPINE_MOVE::IN ? m_SpineInitPos : m_SpineGoalPos;
    if (state == eSPINE_MOVE::IN) m_Chara->SetActiveFg(true);
}

void SideModel::SpineMoveUpdate() {
    if (!m_Chara) return;
    if (const bool covered = FillsScreen::IsAny(); std::exchange(m_Covered, covered) != covered)
        m_Chara->SetCameraEnabled(!covered);  // it would stand before a profile
    if (m_SpineMoveState != eSPINE_MOVE::WAIT) {
        const bool in = m_SpineMoveState == eSPINE_MOVE::IN;
        const float way = MOVE_VALUE * GameUpdate::GetFrameSec(), goal = (in ? m_SpineGoalPos : m_SpineInitPos).x;
        m_SpinePos.x = in ? std::min(m_SpinePos.x + way, goal) : std::max(m_SpinePos.x - way, goal);
        m_Chara->SetPos(m_SpinePos);
        if (m_SpinePos.x == goal) {
            m_SpineMoveState = eSPINE_MOVE::WAIT;
            if (!in) m_Chara->SetActiveFg(false);
        }
    }
    m_Chara->ContMain();
}

void SideModel::React(const std::string& motion, const std::string& skin) {
    if (!m_Chara) return;
    m_Chara->SetAnimeName(motion, false, GameUiSpine::eSpineAnimType::MENU, skin);
    m_Chara->SetNextAnimeName("00_wait", true, GameUiSpine::eSpineAnimType::MENU, "00_nml");
}
bool SideModel::IsTouched() const {
    auto* touch = m_Chara && InputManager::Instance() ? InputManager::Instance()->GetTouchInfo(0) : nullptr;
    return touch && m_Chara->CheckSpineCollider(touch->position);
}
void SideModel::Release() { UtilGame::SafeRelease(m_Chara); }
