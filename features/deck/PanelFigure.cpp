#include "features/deck/PanelFigure.h"

#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamChara.h"
#include "game/UtilGame.h"
#include "ui/GameUiSpine.h"
#include "ui/home/HomeBar.h"

void PanelFigure::Release() {
    UtilGame::SafeRelease(m_Spine);
    m_Loads = false;
    m_Model = 0;
}

void PanelFigure::Show(int32_t model, RawImageEx* image) {
    if (!image || !m_Place) return;
    if (model != m_Model) {
        Release();
        m_Model = model;
        std::string asset, name;
        ParamChara::GetSpineNameFromSpineNo(asset, name, model);
        m_Spine = New<GameUiSpine>(m_Place, GameUiSpine::eCategory::Scene);
        m_Spine->InitModelStartAssetbundle(name, asset);
        m_Spine->SetCameraEnabled(false);
        if (auto* places = RenderTextureMan::Instance()) places->DisableDrawRect(m_Place);
        m_Loads = true;
    }
    m_Spine->SetLayer(image);
    m_Active = true;
}

void PanelFigure::Cont() {
    if (!m_Spine) return;
    m_Spine->SetActiveFg(m_Active && !FillsScreen::IsAny());  // whose figure needs the place
    m_Spine->ContMain(true);
    if (m_Loads) {
        if (m_Spine->IsReady()) Place();
        return;
    }
    constexpr int32_t SETTLED = 4;
    if (m_Frames < SETTLED && ++m_Frames == SETTLED) m_Spine->SetCameraEnabled(true);
}
void PanelFigure::Place() {
    float x = 0, y = 0, rotz = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(x, y, rotz, scale, speed, m_Model, GameParamSpine::eKindType::BASE_FACE);
    m_Spine->SetAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true, GameUiSpine::eSpineAnimType::MENU, true);
    m_Spine->SetRotZ(rotz);
    m_Spine->SetAnimeSpeed(speed);
    const Vec4 place = RenderTextureMan::Instance()->EnableDrawRect(m_Place);
    m_Spine->SetPos(place.x + place.w * x, place.y + place.w * y, place.z);
    m_Spine->SetScale(place.w * scale);
    m_Loads = false;
    m_Frames = 0;
}

bool PanelFigure::IsLoaded() const { return !m_Spine || m_Loads || m_Spine->IsReady(); }
bool PanelFigure::IsReady() const { return !m_Spine || m_Spine->IsReady(); }
