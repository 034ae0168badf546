#pragma once
#include "features/chat/ChatCellBase.h"

// A line of a guild battle's log, in the colour of its side.
class ChatPanelGvgLogCell : public ChatCellBase {
public:
    static constexpr const char* LAYOUT_03_PATH = "Layout/ms_chat/sub_set_ms_chat_gvg_log_03_layout_root";
    static constexpr float LAYOUT_02_HEIGHT = 70, LAYOUT_03_HEIGHT = 90;
    struct sShowParam {
        int32_t m_Id = 0;
        std::string m_Log;
        int32_t m_Team = -1;  // GvGChatLayoutForm::eTeam
    };
    void Create(const ScrollValue&) override {
        m_ChatLeftObject = Make(LAYOUT_03_PATH);
        m_SetHukiAnimFlag = false;
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    Vec2 GetSize() override { return {ROW_WIDTH, m_LineNum < 3 ? LAYOUT_02_HEIGHT : LAYOUT_03_HEIGHT}; }
    void StartDispAnim() override {}
    void UpdateSize();  // a new line is measured when it is shown the second time

private:
    std::string m_Log;
    int32_t m_LineNum = 0;
    bool m_SetHukiAnimFlag = false;
};
