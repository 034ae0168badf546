#include "features/quest/QuestTitlePanelCell.h"

#include "features/quest/QuestSelectPanelForm.h"
#include "features/quest/QuestSelectTitleForm.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"

void QuestTitlePanelCell::Create(const ScrollValue& option) {
    auto* held = option.Get<const QuestTitleArgument*>();
    auto* argument = held ? *held : option.Get<QuestTitleArgument>();
    if (!argument) return;
    m_PanelObject = argument->TitlePanelForm ? argument->TitlePanelForm() : nullptr;
    m_QuestObject = argument->PanelForm ? argument->PanelForm() : nullptr;
    if (m_PanelObject) m_Size = m_PanelObject->Size();
}

void QuestTitlePanelCell::Release() {
    Hide();
    m_PanelObject = nullptr, m_QuestObject = nullptr;
}
void QuestTitlePanelCell::Hide() {
    if (m_PanelObject && m_PanelObject->UiObject()) m_PanelObject->UiObject()->SetActive(false);
    if (m_QuestObject) m_QuestObject->SetHide();
}

void QuestTitlePanelCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    const bool drags = !GameTuto::Instance()->ChkPlay();
    const auto add = [&](GameUiObject* part) {
        if (!part || !part->Root()) return;
        LayoutUGUIUtility::RemoveView(part->Root(), true);
        scrollSupport->AddView(part->Root(), offsetX, offsetY, drags);
    };
    if (m_PanelObject) add(m_PanelObject->UiObject());
    if (!m_QuestObject) return;
    for (auto* part : {m_QuestObject->PanelObj(), m_QuestObject->NoBattleObj(), m_QuestObject->LockObj(),
                       m_QuestObject->AdvanceLockObj()})
        add(part);
}

void QuestTitlePanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    using Types = MenuQuest2Types;
    auto* row = item.Get<std::shared_ptr<Types::sQuestPanelData>>();
    if (!row || !*row || !m_PanelObject) return;
    if ((*row)->m_PanelKind == Types::ePanelKind::FOLDER) {
        m_PanelObject->FolderInfoUpdate(
            std::static_pointer_cast<QuestSelectBaseTitleForm::sPanelData>(*row)->m_FolderData);
        m_PanelObject->SetShow();
        if (m_QuestObject) m_QuestObject->SetHide();
        m_Size = m_PanelObject->Size();
        return UpdateOffset(scrollRect, m_PanelObject->UiObject()->Root(), offsetX, offsetY);
    }
    m_PanelObject->UiObject()->SetActive(false);
    if (!m_QuestObject) return;
    m_QuestObject->InfoUpdate(std::static_pointer_cast<QuestSelectPanelForm::sPanelData>(*row));
    m_QuestObject->SetShow();
    m_Size = m_QuestObject->Size();
    if (auto* part = m_QuestObject->UiObject()) UpdateOffset(scrollRect, part->Root(), offsetX, offsetY);
}
