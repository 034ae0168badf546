#include "features/gvg/battle/GvGBtlDialog.h"

#include "features/gvg/GvGBtlStateContext.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"

void GvGBtlDialog::Setup(ePart part, eBackKey backKey) {
    m_Part = part, m_BackKeyUse = backKey;
    Window().AfterClick(Late(this, [this](eUiBtnType type) {
        if (type == eUiBtnType::Close || type == eUiBtnType::Cancel || type == eUiBtnType::Scr) Close();
    }));
    Window().SetActive(false);
}

void GvGBtlDialog::Show() {
    m_IsOpen = true;
    m_IsClosing = false;
    Window().SetActive(true);
    m_Res->Play(m_Part, "go_in", "st_in");
    GameUpdate::Instance()->SetCanvasRaycastOffReq();
    if (m_BackKeyUse == GOES_BELOW) return;
    if (m_BackKeyUse == CLOSES || !GvGBtlStateContext::IsPvE())
        m_BackKey.Set(Late(this, [this] { Close(); }));
    else
        m_BackKey.Block();
}

void GvGBtlDialog::Close() {
    m_BackKey.Clear();
    if (!std::exchange(m_IsOpen, false)) return;
    m_IsClosing = true;
    m_Res->Play(m_Part, "go_out", "st_out");
    GameUpdate::Instance()->SetCanvasRaycastOffReq();
}

void GvGBtlDialog::Update() {
    if (!m_IsClosing || m_Res->IsPlaying(m_Part)) return;
    m_IsClosing = false;
    Window().SetActive(false);
}

void GvGBtlDialog::SetActive(bool active) {
    if (m_Res) Window().SetRaycastTargetTemp(active);
}
void GvGBtlDialog::Destroy() {
    m_BackKey.Clear();
    m_IsOpen = false;
    GvGBtlForm::Destroy();
}
