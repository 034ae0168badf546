#include "features/deck/DeckEditRes.h"

#include <algorithm>

#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"

// --- The screen

DeckEditRes* DeckEditRes::Setup(std::string path, DeckEditType type) {
    m_Path = std::move(path), m_EditType = type;
    return this;
}
void DeckEditRes::ContLoad() {
    const bool five = m_EditType == DeckEditType::RAID || m_EditType == DeckEditType::TOWER;
    const char* page = five ? LAYOUT_PATH_DECK_EDIT_SUB_2 : LAYOUT_PATH_DECK_EDIT_SUB;
    m_UiBgObject = CreateUI(ROOT_BG_LAYOUT_PATH, eCanvasType::UI);
    m_UiBgObject->SetImageDisp("lantern", false);  // the curtain's
    m_UiBg2Object = CreateUI(LAYOUT_PATH_DECK_EDIT_BG, eCanvasType::UI);
    m_UiObject = CreateUI(m_Path, eCanvasType::NONE);
    m_UiSubObject = CreateUI(page, eCanvasType::NONE);
    m_UiSubObject2 = CreateUI(page, eCanvasType::NONE);
    m_UiSubLeaderSkillObject = CreateUI(LAYOUT_PATH_DECK_EDIT_LEADER, eCanvasType::NONE);
}
void DeckEditRes::Destroy() {
    HomeResBase::Destroy();
    for (auto* layout :
         {&m_UiObject, &m_UiBg2Object, &m_UiBgObject, &m_UiSubObject, &m_UiSubObject2, &m_UiSubLeaderSkillObject})
        *layout = nullptr;
}

// --- The panels

bool DeckEditPanelRes::ContLoadPart() {
    if (std::ssize(m_UiObject) < m_ObjNum) m_UiObject.push_back(CreateUI(m_Path, eCanvasType::NONE));
    return std::ssize(m_UiObject) >= m_ObjNum;
}
void DeckEditPanelRes::Destroy() {
    HomeResBase::Destroy();
    m_UiObject.clear();
}

DeckEditUnitRes* DeckEditUnitRes::Setup(std::string path, int32_t objNum, int32_t startSpineId) {
    DeckEditPanelRes::Setup(std::move(path), objNum);
    m_StartSpineId = startSpineId;
    return this;
}
bool DeckEditUnitRes::ContLoadPart() {
    if (std::ssize(m_Parts) < m_ObjNum) {
        Parts& parts = m_Parts.emplace_back();
        parts.gage = New<CardGageLayout>();
        parts.gage->SetLayout();
        for (auto* item : parts.Items()) *item = New<CardItemLayout>(), (*item)->SetLayout();
        parts.learnCard = New<CardILayout>();
        parts.learnCard->SetLayout();
        if (m_StartSpineId > 0) parts.spineId = m_StartSpineId++;
    }
    return DeckEditPanelRes::ContLoadPart();
}
bool DeckEditUnitRes::IsResReady() {
    return std::ranges::all_of(m_Parts,
                               [](Parts& parts) {
                                   return parts.gage->GetIsReadyLayout() && parts.learnCard->GetIsReadyLayout() &&
                                          std::ranges::all_of(parts.Items(),
                                                              [](auto* item) { return (*item)->GetIsReadyLayout(); });
                               }) &&
           HomeResBase::IsResReady();
}
void DeckEditUnitRes::Destroy() {
    for (Parts& parts : std::exchange(m_Parts, {})) {
        parts.gage->ReleaseLayout();
        for (auto* item : parts.Items()) (*item)->ReleaseLayout();
        parts.learnCard->ReleaseLayout();
    }
    DeckEditPanelRes::Destroy();
}
