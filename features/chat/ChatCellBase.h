#pragma once
#include <memory>
#include <optional>

#include "engine/base/DateTime.h"
#include "ui/GameUiObject.h"
#include "ui/UiScrollListBase.h"

class CanvasText;

// A row of the chats: a talk root with its balloon, and above it the border of a new day. It works out its own height
// while it is filled. Rows are handed over as pointers into a list that ChatItems keeps.
class ChatCellBase : public UiScrollCell {
public:
    using DayHeader = std::optional<std::string>;  // "today", above the first message of a day
    static constexpr float LAYOUT_MARGIN_SIZE = 8, ROW_WIDTH = 10, TEXT_WIDTH = 420;
    static constexpr const char *TALK_L = "Layout/ms_chat/sub_ms_chat_talk_l_layout_root",
                                *TALK_R = "Layout/ms_chat/sub_ms_chat_talk_r_layout_root",
                                *DATE_BORDER = "Layout/ms_chat/sub_ms_chat_huki_date_layout_root";

    static DayHeader DayOf(DateTime date, std::optional<DateTime> before);  // of a message after another one

    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override { return {ROW_WIDTH, m_LayoutSizeY + LAYOUT_MARGIN_SIZE}; }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Hide() override;
    virtual void StartDispAnim();

    // The talk root itself, or what the row is without one.
    Ptr<GameUiObject> m_ChatLeftObject, m_ChatRightObject, m_DateBorderLayout;

protected:
    Ptr<GameUiObject> Make(const char* path);
    void MakeDateBorder(const char* path = DATE_BORDER);
    virtual void SetUp() {}  // once, when all parts are there

    static float ColHeight(GameUiObject& part);
    static float BalloonHeight(GameUiObject& balloon);  // without any text
    // Breaks text 2 at `width` and lets the balloon and its button grow downwards with it:
    // the height that the text takes.
    // `below`: what else the balloon holds under it, its part "foot".
    static float FitText(GameUiObject& balloon, const std::string& text, float width, float below = 0);
    static void ShowFace(GameUiObject& part, int32_t mCharaId);
    void Place(ScrollArea* scrollRect, GameUiObject& talk, const DayHeader& day, float x, float y, float margin = 0);

    float m_LayoutSizeY = 0, m_MinSizeY = 0, m_DateBorderSizeY = 0;

private:
    std::vector<Ptr<GameUiObject>> m_Parts;
    bool m_IsInit = false;
};

// A list's rows as it wants them. They live as long as the list shows them, also when the screen has newer ones.
template <class T>
using ChatRows = std::shared_ptr<std::vector<T>>;
template <class T>
UiScrollListBase::GetItemDelegate ChatItems(ChatRows<T> rows) {
    return [rows = std::move(rows)](int32_t index) {
        return ScrollValue(const_cast<const T*>(&(*rows)[static_cast<size_t>(index)]));
    };
}
template <class T>
const T* ChatItem(const ScrollValue& item) {
    auto* row = item.Get<const T*>();
    return row ? *row : nullptr;
}
