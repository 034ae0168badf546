#include "story/TutoGameObjectFinder.h"

#include <cmath>

#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"

bool TutoGameObjectFinderWork::Exec() {
    if (m_Mode == eMode::CreateWait) {
        m_GameObject = ScenePlayer::Find(m_GameObjectName);
        if (m_GameObject) {
            m_GameObjectPos = m_GameObject->Position();
            m_Mode = eMode::StopWait;
            m_StopCnt = 0;
            m_WaitSec = 0;
            return false;
        }
    } else if (m_Mode == eMode::StopWait) {
        if (!m_GameObject) {
            m_Mode = eMode::End;
            return true;
        }
        Vec3 now = m_GameObject->Position();
        if ((now - m_GameObjectPos).Length() <= STOP_DIST) {
            if (++m_StopCnt >= STOP_FRM) m_Mode = eMode::End;
        } else {
            m_StopCnt = 0;
            m_GameObjectPos = now;
        }
    }
    if (IsEnd()) return true;
    m_WaitSec += GameUpdate::GetFrameSec();
    if (m_WaitSec >= (m_Mode == eMode::CreateWait ? CREATE_WAIT_SEC_MAX : STOP_WAIT_SEC_MAX)) m_Mode = eMode::End;
    return IsEnd();
}

TutoGameObjectFinder* TutoGameObjectFinder::Create(const std::string& gameobject_name, Callback p_func) {
    if (gameobject_name.empty() || !p_func) return nullptr;
    return SceneObject::Create("TutoGameObjectFinder")->Add<TutoGameObjectFinder>([&](TutoGameObjectFinder& finder) {
        finder.m_Finder.emplace(gameobject_name);
        finder.m_Callback = std::move(p_func);
    });
}

void TutoGameObjectFinder::Update() {
    if (!m_Finder || !m_Finder->Exec()) return;
    Ref<SceneObject> found = m_Finder->GetGameObject();
    m_Finder.reset();
    if (auto callback = std::exchange(m_Callback, nullptr)) callback(found);
    if (Owner()) Owner()->Destroy();
}

Vec2 TutoGameObjectFinder::GetCanvasLocalPos(const SceneObject* p_obj) {
    auto* canvas = p_obj ? p_obj->GetAbove<Canvas>() : nullptr;
    return canvas ? canvas->Owner()->ToLocal(p_obj->Position()).XY() : Vec2();
}

void TutoGameObjectFinder::ConvertScriptPosParam(const SceneObject* p_base_obj, std::string& param_xx,
                                                 std::string& param_yy) {
    Vec2 at = GetCanvasLocalPos(p_base_obj), half = SystemManager::BaseScreenHalfSize;
    param_xx = ToText(ParseInt(param_xx, -1) + ToInt(std::nearbyint(at.x + half.x)));
    param_yy = ToText(ParseInt(param_yy, -1) + ToInt(std::nearbyint(half.y - at.y)));
}
