#pragma once
#include "data/player/ChatLayoutResTypes.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/UiScrollListBase.h"

class ChatWritingForm;
class ComKeyboard;
struct ComKeyboardEventArgs;

// A stamp of the palette; while favourites are chosen it shows its place among them. A touch tells the stamp's item id.
class StampCell : public UiScrollCell {
public:
    static constexpr const char* LAYOUT_L_BASE_PATH = "Layout/ms_chat/sub_ms_chat_stamp_panel_layout_root";
    void Create(const ScrollValue& option) override;
    Vec2 GetSize() override { return UiScrollCell::GetSize() - Vec2{1, 0}; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent handler) override;
    void SetFavoriteMode(bool isFavoriteMode) { m_IsFavoriteSetupMode = isFavoriteMode; }

    int32_t m_StampId = 0, m_StampItemId = -1;
    bool m_IsFavoriteSetupMode = false;

private:
    void ShowFavorite(int32_t hopeOrderNo);
};

// A phrase that is sent by a touch, and the pen with which the player writes it anew. A touch tells its index.
class PhraseCell : public UiScrollCell {
public:
    static constexpr const char* LAYOUT_PANEL_PATH = "Layout/ms_chat/sub_ms_chat_phrase_panel2_layout_root";
    static constexpr int32_t LENGTH_MAX = 10, DEFAULT_MESSAGE = 965;
    static inline Ref<ChatWritingForm> m_ChatForm;  // whose phrases they are

    void Create(const ScrollValue& option) override;
    Vec2 GetSize() override { return UiScrollCell::GetSize() - Vec2{10, 0}; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent handler) override;
    void SetBtnEnable(bool enable);

private:
    void CallbackBtnClick(int32_t type);
    void CallbackKeyboardEvent(const ComKeyboardEventArgs& args);
    ClickEvent OnClickEvent;
    int32_t m_PhraseIndex = 0;
};
