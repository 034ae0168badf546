#include "battle/menu/BtlScreen.h"

#include "battle/scene/SceneBtl.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"

void BtlStepCount::ContStepMain() {
    if (m_StepMain != m_StepMainReq) m_StepMain = m_StepMainReq, m_CntStepMain = -1, m_StepMainSec = 0;
    UtilGame::AddCount(m_CntStepMain);
    m_StepMainSec += GameUpdate::GetFrameSec();
}

Ptr<GameUiObject> BtlScreenRes::Load(const std::string& path, Layer layer, bool raycast, Anchor anchor) {
    return m_LayoutList.emplace_back(GameUiObject::Create("Layout/" + path + "_layout_root", layer, raycast, anchor));
}

void BtlScreenRes::CallbackLayoutInitAll() {
    if (m_StepInit == eStepInit::START) {
        ContInitLayout();
        m_StepInit = eStepInit::WAIT;
    } else if (m_StepInit == eStepInit::WAIT && ChkCards() &&
               std::ranges::all_of(m_LayoutList, [](auto& layout) { return layout->ChkInitLayout(); })) {
        ContInitLayoutAfter();
        m_StepInit = eStepInit::COMPLETE;
    }
}

void BtlScreenRes::Destroy() {
    while (!m_LayoutList.empty()) {  // what stands in others first
        m_LayoutList.back()->SetRelease();
        m_LayoutList.pop_back();
    }
    ResBase::Destroy();
}

void BtlScreenForm::CallbackContUpdate() {
    if (!SceneBtl::CalcMain()) return;  // the battle has ended; the form lives one frame longer
    ContStepMain();
    if (m_StepMain != eStepForm::INIT_START) return ContForm();
    ContInitStart();
    SetStepMainNext();
}
