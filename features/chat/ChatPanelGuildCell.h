#pragma once
#include "features/chat/ChatCellBase.h"
#include "net/commands/Msg.h"

// What a player said, as text or stamp: the own balloons stand on the right, those of others with their face on the
// left.
class ChatTalkCell : public ChatCellBase {
public:
    static constexpr float PANEL_OTHER_SIZE = 24;
    void Create(const ScrollValue& option) override;  // true: small and dark, over a battle

protected:
    struct Talk {
        bool own;
        const std::string& name;
        const std::string& msg;
        DateTime sendDate;
        int32_t mCharaId, stampId, newFlg;
        const DayHeader& day;
    };
    void SetUp() override;
    void Fill(ScrollArea* scrollRect, const Talk& talk, float x, float y);

    int64_t m_UserId = -1;  // whose profile a touch opens
    bool m_IsGvG = false;

private:
    struct Side {
        Ptr<GameUiObject> panel, stamp;
    };
    Side m_Left, m_Right;
    float m_StampSizeY = 0;
};

// In the rooms of the guild and the legion.
class ChatPanelGuildCell : public ChatTalkCell {
public:
    struct sArgument {
        NetMsgGetMsgList::sGuildList m_List;
        DayHeader m_OverDateString;
    };
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};
