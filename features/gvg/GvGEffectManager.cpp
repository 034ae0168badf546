#include "features/gvg/GvGEffectManager.h"

#include "assets/GameSound.h"
#include "presentation/EffectManager.h"
#include "ui/GameUiObject.h"

namespace {
constexpr int32_t EFF_RECOVERY = 159, EFF_GAUGE_DAMAGE = 160;
}

void GvGEffectObjBase::SetEnd() {
    if (m_EffectObj) m_EffectObj->SetDestroy();
    m_EffectObj = nullptr;
    m_End = true;
    m_Step = EnStep::End;
}

void GvGEffectObjBase::Update() {
    if (m_Step == EnStep::Start && IsReady()) {
        m_EffectObj = Request();
        if (m_EffectID == EFF_RECOVERY) GameSound::Instance()->PlaySeBattle(eSeBattle::HEAL);
        m_Step = EnStep::Execute;
    } else if (m_Step == EnStep::Execute && (!m_EffectObj || !m_EffectObj->ChkAlive())) {
        SetEnd();
    }
}

Ptr<EffectObject> GvGEffectOnCanvObj::Request() {
    return EffectManager::SetEffectReqOnCanvas(m_EffectID, m_Pos.x, m_Pos.y, 0, m_Scale);
}

Ptr<EffectObject> GvGEffectObj::Request() { return EffectManager::SetEffectReq(m_EffectID, m_Pos, {}, m_Scale); }

void GvGEffectGaugeExplosionObj::Set(int32_t id, float scale, GameUiObject* header, int32_t type) {
    m_Scale = scale, m_GameUiHeader_TC = header, m_Type = type, m_SetupDelay = 3;
    Begin(id);
}

Ptr<EffectObject> GvGEffectGaugeExplosionObj::Request() {
    Vec2 pos;
    if (m_GameUiHeader_TC)
        pos = m_GameUiHeader_TC->GetLayerAppPos(m_Type == 0 ? "sw_anim_m_gvg_gauge_gvg_r_gage_m_gvg_hp_bar_b"
                                                            : "sw_anim_m_gvg_gauge_gvg_l_gage_m_gvg_hp_bar_b");
    return EffectManager::SetEffectReqOnCanvas(m_EffectID, pos.x, pos.y, 0, m_Scale);
}

// --- All of them

void GvGEffectManager::CreateInstance(bool isBtl) {
    if (!m_Instance) m_Instance = New<GvGEffectManager>();
    m_Instance->isUseBtl = isBtl;
}

void GvGEffectManager::DestroyInstance() {
    if (!m_Instance) return;
    for (auto& obj : m_Instance->m_EffectObjList) obj->SetEnd();
    m_Instance = nullptr;
}

void GvGEffectManager::Update() {
    for (size_t i = 0; i < m_EffectObjList.size(); i++) Ptr(m_EffectObjList[i])->Update();  // one may add another
    std::erase_if(m_EffectObjList, [](const auto& obj) { return obj->End(); });
}

void GvGEffectManager::EndObject(int32_t effectID) {
    for (auto& obj : m_EffectObjList)
        if (obj->EffectID() == effectID) obj->SetEnd();
}

void MenuGvGBtlFormRooEffect::Initialize(GameUiObject* header) {
    m_GameUiHeader_TC = header;
    JobAdd(&MenuGvGBtlFormRooEffect::JobExec);
}

void MenuGvGBtlFormRooEffect::JobExec() {
    if (auto* effects = GvGEffectManager::Instance()) effects->Update();
}

void MenuGvGBtlFormRooEffect::StartGaugeDamage(int32_t guild) {
    if (!m_GameUiHeader_TC || !GvGEffectManager::Instance()) return;
    auto effect = New<GvGEffectGaugeExplosionObj>();
    effect->Set(EFF_GAUGE_DAMAGE, 1, m_GameUiHeader_TC, guild);
    GvGEffectManager::Instance()->Add(effect);
}
