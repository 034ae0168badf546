#include "features/chat/ChatPanelGvgLogCell.h"

#include "data/messages/GameMessage.h"
#include "ui/home/HomeUtil.h"

void ChatPanelGvgLogCell::UpdateSize() {
    if (!std::exchange(m_SetHukiAnimFlag, false)) return;
    m_ChatLeftObject->SetText(0, m_Log);  // without its colour
    m_LineNum = HomeUtil::GetTextLineNum(m_ChatLeftObject->GetText(0));
}

void ChatPanelGvgLogCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    static constexpr int32_t COLOURS[] = {994, 995};  // by side
    auto* row = ChatItem<sShowParam>(item);
    if (!row) return;
    m_Log = row->m_Log;
    UpdateSize();
    m_SetHukiAnimFlag = true;
    const bool sided = row->m_Team == 0 || row->m_Team == 1;
    m_ChatLeftObject->SetText(0, sided ? GameMessage::GetComMes(COLOURS[row->m_Team], {m_Log}) : m_Log);
    m_ChatLeftObject->SetActive(true);
    Place(scrollRect, *m_ChatLeftObject, {}, offsetX, offsetY);
}
